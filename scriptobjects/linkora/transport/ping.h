#pragma once

#include "scriptobjects/linkora/specifier.h"

namespace VxObjects {

// Questions to other programs that are no messages for their scripts: their messaging threads answer them.
constexpr const char* kPingType = "ping";

// An answer that stands in the body.
constexpr const char* kSeeBody = "SEE BODY";

// The mailslot of this program to which the answers come. Its existence tells other programs that this one
// runs.
void openPingStream(std::string_view specifier);
// For a program that gets the name of one that has ended. Otherwise the next one to start would take it, and
// the name would seem to be served for as long as that runs.
void takePingName(std::string_view specifier);
void closePingStream();
// Other programs may ask with a message there whether this one runs, and want no answer.
void dropPings();

bool isTargetRunning(const Linkora::Specifier& specifier);

// The answer, or a word for what went wrong. "allRunningApps" asks all and has the last answer.
VoString queryTargets(std::string_view target, std::string_view key, int32_t seconds, std::string_view body);

}
