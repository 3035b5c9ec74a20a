#pragma once

#include "scriptobjects/linkora/vo_string.h"

namespace VxObjects {

// The name that the command line gives this program, or else the usual one.
VoString toldName(std::string_view usual);

// Makes the default context for a program of that name, or of the name that the command line gives it. False
// when there is no such name, or messaging is up already.
bool setupNow(std::string_view specifier);
// The same on a thread of its own, while the program starts.
bool startSetup(std::string_view specifier);
bool isSetupPending();
void waitForSetup();

}
