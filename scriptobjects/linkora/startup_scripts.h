#pragma once

#include "standins/engine/error.h"
#include "standins/engine/file_spec.h"

namespace VxScript {
class Engine;
}

namespace VxObjects {

// All programs share a folder of scripts, "Oxbel/Startup Scripts QV". What lies in its subfolders is there
// for every script: it runs in an engine before anything else does. The scripts beside these folders belong
// to one program each, and run when they are asked for.

// Notes which there are now, so that an engine without any takes no longer to make. False when there is none.
bool findStartupScripts();

struct ScriptFailure
{
    VxCore::FileSpec file;
    VxCore::Error error;
};
// Runs those that were found. The rest run, too, when one fails.
std::vector<ScriptFailure> runStartupScripts(VxScript::Engine& engine);

// The script for messages to that program, if there is one. Answers 0 or the code of its error.
int runAppScript(std::string_view target, VxScript::Engine& engine);

}
