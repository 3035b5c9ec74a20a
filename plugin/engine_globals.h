#pragma once

namespace VxScript {
class Engine;
}

namespace Plexa {

// Registers the classes that scripts create, and makes the Application's members global names of the engines
// to come.
void initializeExposureLayer();
void terminateExposureLayer();

// Gives an engine its globals: "app", the Application's members, the enumeration types and the plain dialogs.
void installEngineGlobals(VxScript::Engine& engine);

}
