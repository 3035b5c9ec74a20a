/*
 * Splits a command line into its parts, joins parts into a line and offers both through the
 * Windows calls. GetCommandLineW joins the arguments of the process once and keeps the line;
 * CommandLineToArgvW splits the line it is given by the same quoting rules.
 */
#include "standins/windows/kernel/command_line.h"

#include "standins/windows/kernel/utf8.h"
#include "standins/windows/memory.h"
#include "standins/windows/processes.h"
#include <algorithm>
#include <cstdlib>
#include <fstream>

namespace {

bool isBlank(char16_t unit)
{
    return unit == u' ' || unit == u'\t';
}

}

std::vector<std::u16string> splitCommandLine(std::u16string_view line)
{
    std::vector<std::u16string> parts;
    bool isInPart = false;
    bool isQuoted = false;
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (isBlank(line[i]) && !isQuoted) {
            isInPart = false;
            continue;
        }
        // The part begins before the quotation mark is looked at, so "" gives an empty part. A
        // mark in the middle only toggles the quoting: a"b c"d is the one part ab cd.
        if (!isInPart)
            parts.emplace_back();
        isInPart = true;
        if (line[i] == u'"') {
            isQuoted = !isQuoted;
            continue;
        }
        // Skips the backslash, so the mark is added as text. A backslash before anything else
        // stays.
        if (line.substr(i, 2) == u"\\\"")
            ++i;
        parts.back() += line[i];
    }
    return parts;
}

std::u16string joinCommandLine(const std::vector<std::u16string>& parts)
{
    std::u16string line;
    for (const std::u16string& part : parts) {
        if (&part != parts.data())
            line += u' ';
        // Without quotes an empty part would vanish when the line is split again.
        const bool isQuoted = part.empty() || std::ranges::any_of(part, isBlank);
        if (isQuoted)
            line += u'"';
        for (const char16_t unit : part) {
            if (unit == u'"')
                line += u'\\';
            line += unit;
        }
        if (isQuoted)
            line += u'"';
    }
    return line;
}

const WCHAR* GetCommandLineW()
{
    // The string is never deleted, so the pointer stays valid until the process ends.
    static const std::u16string& line = *new std::u16string([] {
        std::ifstream file("/proc/self/cmdline", std::ios::binary);
        std::vector<std::u16string> parts;
        for (std::string part; std::getline(file, part, '\0');)
            parts.push_back(widenName(part));
        return joinCommandLine(parts);
    }());
    return line.c_str();
}

WCHAR** CommandLineToArgvW(const WCHAR* commandLine, INT* count)
{
    const std::vector<std::u16string> parts = splitCommandLine(commandLine);
    std::size_t units = 0;
    // Each text counts its terminator. For a and bc that makes 5 units after 3 pointers, the last
    // of them null. One block holds everything, so one free releases it.
    for (const std::u16string& part : parts)
        units += part.size() + 1;

    // The pointers, then the texts.
    auto* pointers =
        static_cast<WCHAR**>(std::malloc((parts.size() + 1) * sizeof(WCHAR*) + units * sizeof(WCHAR)));
    if (!pointers)
        return nullptr;
    auto* text = reinterpret_cast<WCHAR*>(pointers + parts.size() + 1);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        pointers[i] = text;
        text = std::copy_n(parts[i].c_str(), parts[i].size() + 1, text);
    }
    pointers[parts.size()] = nullptr;
    *count = static_cast<INT>(parts.size());
    return pointers;
}
