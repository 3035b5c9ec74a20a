#pragma once

#include "scriptobjects/linkora/specifier.h"

namespace VxObjects {

// Questions to other programs that are no messages for their scripts: their messaging threads answer them.
constexpr const char* kPingType = "ping";

// An answer that stands in the body.
constexpr const char* kSeeBody = "SEE BODY";

// The mailslot of a program to which the answers come. Its existence tells other programs that this one runs,
// and claims the name: who stands in for it hands over there what it has got.
VoString pingStreamName(std::string_view specifier);
// Answers the name that it could claim: that of a further copy ends in "_1".
VoString openPingStream(std::string_view specifier);
void closePingStream();
bool hasClaimed(std::string_view specifier);
// What has been handed over goes to that endpoint. Other programs may also ask with a message there whether
// this one runs, and want no answer.
void takePings(Linkora& main);

bool isTargetRunning(const Linkora::Specifier& specifier);

// The answer, or a word for what went wrong. "allRunningApps" asks all and has the last answer.
VoString queryTargets(std::string_view target, std::string_view key, int32_t seconds, std::string_view body);

}
