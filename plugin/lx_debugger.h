#pragma once

#include "scriptobjects/linkora/vo_string.h"

namespace VxScript {
class Debugger;
}

// Lets the script IDE debug all scripts of the plug-in. Belongs to messaging: set up when that is there,
// under its name, and freed before it ends.
void setUpDebugger(const VxObjects::VoString& messagingName);
void freeDebugger();

// For each new engine; null before the set-up.
VxScript::Debugger* getDebugger();
