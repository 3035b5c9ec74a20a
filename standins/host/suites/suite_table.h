#pragma once

#include "standins/host/suites.h"
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace host {

struct SuiteRow
{
    std::string_view name;
    int32_t version;
    const void* functions;
};

// The editor's own suites, by subject.
std::span<const SuiteRow> valueSuites();
std::span<const SuiteRow> referenceSuites();
std::span<const SuiteRow> actionSuites();
std::span<const SuiteRow> textSuites();
std::span<const SuiteRow> memorySuites();
std::span<const SuiteRow> interfaceSuites();
std::span<const SuiteRow> colorSuites();

// Those of plug-ins. They stay when the plug-in is unloaded, as long as the process lives.
struct AddedSuite
{
    std::string name;
    int32_t version;
    const void* functions;
};
std::vector<AddedSuite>& addedSuites();

// Where plug-ins get every suite by its name and version: the editor's own and those that plug-ins have
// added.
const HostBasicSuite& basicSuite();

}
