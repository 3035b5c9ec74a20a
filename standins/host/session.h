#pragma once

#include "standins/host/command_line.h"
#include "standins/host/plugin.h"
#include <iosfwd>

namespace host {

enum class ExitStatus { Succeeded = 0, Failed = 1, Cancelled = 2, WrongUsage = 64 };

// One run of the program: the editor starts with its plug-in, runs the scripts and ends.
ExitStatus runSession(const CommandLine& line, Plugin plugin, std::ostream& out, std::ostream& errors);

}
