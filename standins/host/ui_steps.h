#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace host {

// One thing that a user does, as a line of the file for --ui says it.
struct UiStep
{
    int line;
    std::string text;
    // Answers false when it cannot be done yet.
    std::function<bool()> begin;
};

// Throws CommandLine::WrongUsage, with the number of the line, where there is no step.
std::vector<UiStep> readUiSteps(const std::string& file, std::string_view text);
std::string uiStepsHelp();

}
