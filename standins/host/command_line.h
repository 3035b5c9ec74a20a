#pragma once

#include "standins/host/events/event.h"
#include <map>
#include <span>
#include <stdexcept>

namespace host {

// What the program was called with.
struct CommandLine
{
    // Its text is one line for the user.
    struct WrongUsage : std::runtime_error
    {
        using std::runtime_error::runtime_error;
    };

    struct Script
    {
        enum Kind { File, Text } kind;
        std::string content;
    };

    std::vector<Script> scripts;
    std::vector<Descriptor> documents;
    DialogMode dialogMode = DialogMode::None;
    std::string logFile;
    bool logsReads = false;
    std::map<HostID, int64_t> hostProperties;
    std::string stepsFile;
    bool wantsDisplay = false;
    bool waitsForMessages = false;
    // What is shown in place of running anything.
    std::string answer;

    static CommandLine parse(std::span<const char* const> arguments);
    static std::string help();
};

}
