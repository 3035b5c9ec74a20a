#pragma once

#include "scriptobjects/linkora/message.h"

namespace VxObjects {

// Messaging describes itself in entries, a line each: where it belongs, whether there are entries below it, a
// label and a value, with ";" behind each.
struct DiagnosticsEntry
{
    VoString path;
    bool hasChildren = false;
    VoString label;
    VoString value;
};

void addSection(VoString& out, std::string_view path, std::string_view label, std::string_view value);
void addLeaf(VoString& out, std::string_view path, std::string_view label, std::string_view value);
// Reads the first entry and takes its line off the text. Nothing when the line is no entry.
std::optional<DiagnosticsEntry> parseEntry(std::string_view& text);

void describeMessage(VoString& out, std::string_view path, const Linkora::Message& message);
VoString describeMessaging(LinkoraContext& context);
// Puts in what other running programs say about themselves. Only the program that was asked by its user does
// that: one that asks others before it answers may ask one that waits for its answer.
VoString withWordsOfOthers(std::string_view entries);
// Entries for people.
VoString layOut(std::string_view entries);

}
