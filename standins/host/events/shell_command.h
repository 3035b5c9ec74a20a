#pragma once

#include <optional>
#include <string>

namespace host {

// Runs the command in a shell, and answers its exit status when it has ended by itself. The user stops the
// whole run with Ctrl+C, not only the command that has just begun.
std::optional<int> runShellCommand(const std::string& command);

}
