#pragma once

namespace VxCore {
class String;
}
namespace VxScript {
class Engine;
}

// For script classes that take a while to set up and that few scripts use: the function is called each time a
// script of the engine looks up one of their names and does not know it yet. It registers the classes.
void offerLateClasses(VxScript::Engine& engine, bool (*isClassName)(const VxCore::String&), void (*setUp)());
