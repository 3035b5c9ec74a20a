#pragma once

#include "standins/host/types.h"
#include <map>
#include <optional>
#include <set>
#include <string>

namespace host {

// What the editor tells plug-ins beside its model; the command line and tests set it.
struct Settings
{
    // Numbers such as 'UIBR', the brightness of the interface.
    std::map<HostID, int64_t> properties = {
        { 'vers', 0x00120101 },
        { 'msia', 0 }, // No modal dialog is open.
        { 'stay', 1 }, // It goes on after the scripts of its command line.
        { 'scrs', 0 }, // None of those is left.
        { 'tltp', 1 },
        { 'TSiz', 16384 },
        { 'plip', 0 },
        { 'UIBR', 2 },
        { 'HLCR', 0 },
        { 'LGTB', 0 },
        { 'HDPI', 0 },
    };
    std::set<std::string> features;
    // By the key alone, such as "$$$/Locale/ISO".
    std::map<std::string, std::u16string> translations;
    // Names of suites that plug-ins do not get.
    std::set<std::string, std::less<>> withheldSuites;
    bool isProgressCancelled = false;
    bool arePalettesHidden = false;
    bool isWindowVisible = true;

    // The translation of a text such as "$$$/Locale/ISO=en_US", else what stands behind the "=".
    std::optional<std::u16string> translate(std::string_view text) const;
};

}
