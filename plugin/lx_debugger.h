#pragma once

#include "scriptobjects/linkora/vo_string.h"

namespace VxScript {
class Engine;
}

// Lets the script IDE debug the scripts that it asks for. Others do not notice, and print where they did
// before. Belongs to messaging: set up when that is there, under its name, and freed before it ends.
void setUpDebugger(const VxObjects::VoString& messagingName);
// From now on all engines have it. Their breaks and what they print start the IDE.
void attachDebugger();
void freeDebugger();

// For each new engine. It has the debugger when all have it, or when the IDE waits for a breakpoint.
void debugEngine(VxScript::Engine& engine);

// Does what the IDE asks for while a script waits in a dialog. At other times the engine or a job does.
void attendDebugger();
