/*
 * Finds a table of functions by its name and exact version, and gives plug-ins the two calls for
 * it. The editor's withheld names are checked first, then suites added by plug-ins, then the
 * editor's own.
 */
#include "standins/host/suites/suite_table.h"

#include "standins/host/editor.h"
#include "standins/host/suites/suite_calls.h"

namespace host {

namespace {

const void* findSuite(std::string_view name, int32_t version)
{
    const auto isWanted = [&](const auto& row) { return row.name == name && row.version == version; };
    if (const Editor* editor = Editor::currentOrNull()) {
        // Withholding goes by name alone, so it hides every version, added ones included. Without
        // an editor nothing is withheld.
        if (editor->settings.withheldSuites.contains(name))
            return nullptr;
    }
    // An added suite wins over one of the editor's own with the same name and version.
    const auto added = std::ranges::find_if(addedSuites(), isWanted);
    if (added != addedSuites().end())
        return added->functions;
    for (auto subject : { valueSuites, referenceSuites, actionSuites, textSuites, memorySuites,
             interfaceSuites, colorSuites }) {
        const auto rows = subject();
        const auto row = std::ranges::find_if(rows, isWanted);
        if (row != rows.end())
            return row->functions;
    }
    return nullptr;
}

int32_t acquire(const char* name, int32_t version, const void** suite)
{
    *suite = findSuite(name, version);
    return *suite ? 0 : kNotAvailable;
}

// Nothing is counted, so releasing only tells whether the suite can be found.
int32_t release(const char* name, int32_t version)
{
    return findSuite(name, version) ? 0 : kNotAvailable;
}

}

std::vector<AddedSuite>& addedSuites()
{
    static auto& suites = *new std::vector<AddedSuite>;
    return suites;
}

const HostBasicSuite& basicSuite()
{
    static constexpr HostBasicSuite suite = { acquire, release };
    return suite;
}

}
