/*
 * Holds the table of the editor's suites that the other code calls through, along with the basic
 * suite and plug-in reference of the newest call. Acquiring goes through one table of rows and
 * either fills every pointer or clears those it had set; releasing goes through the same table.
 * Until acquiring has succeeded the pointers may be null, so nothing that uses hostSuites() may
 * run before it.
 */
#include "hostactions/host_suites.h"

#include "hostactions/event_count.h"
#include "hostactions/layer_changes.h"
#include <iterator>
#include <type_traits>

namespace {

HostSuites theSuites;
bool hasAllSuites = false;
const HostBasicSuite* theBasicSuite = nullptr;
HostPluginRef thePluginRef = nullptr;

}

namespace {

struct HostSuiteRow
{
    const char* name;
    int32_t version;
    void (*set)(const void* suite);
    bool (*isSet)();
};

// Derives a row from a member of HostSuites: the suite's name comes from the member's type, so
// only the version is given by hand. The lambdas capture nothing and thus become plain function
// pointers, which lets the table be constexpr.
template <auto Member> constexpr HostSuiteRow row(int32_t version)
{
    using Pointer = std::remove_reference_t<decltype(theSuites.*Member)>;
    return { std::remove_pointer_t<Pointer>::kName, version,
        [](const void* suite) { theSuites.*Member = static_cast<Pointer>(suite); },
        [] { return theSuites.*Member != nullptr; } };
}

// In the order in which they are acquired.
constexpr HostSuiteRow HostSuiteTable[] = {
    row<&HostSuites::handle>(2),
    row<&HostSuites::property>(1),
    row<&HostSuites::actionControl>(6),
    row<&HostSuites::descriptor>(5),
    row<&HostSuites::reference>(3),
    row<&HostSuites::list>(3),
    row<&HostSuites::buffer>(2),
    row<&HostSuites::descriptorRegistry>(1),
    row<&HostSuites::glossa>(1),
    row<&HostSuites::utilities>(2),
    row<&HostSuites::fileList>(5),
    row<&HostSuites::uiHooks>(4),
    row<&HostSuites::patterns>(1),
    row<&HostSuites::progress>(2),
};

}

const HostSuites& hostSuites()
{
    return theSuites;
}

int32_t acquireHostSuites(const HostBasicSuite* basicSuite)
{
    hasAllSuites = false;
    for (const HostSuiteRow* row = HostSuiteTable; row != std::end(HostSuiteTable); ++row) {
        const void* suite = nullptr;
        const int32_t result = basicSuite->acquire(row->name, row->version, &suite);
        if (result == 0) {
            row->set(suite);
            continue;
        }
        // Goes back over the rows before the refused one, newest first. If the row at index 2
        // fails, those at 1 and 0 are released; if the first fails, none is.
        while (row-- != HostSuiteTable) {
            row->set(nullptr);
            basicSuite->release(row->name, row->version);
        }
        return result;
    }
    hasAllSuites = true;
    return 0;
}

int32_t releaseHostSuites(const HostBasicSuite* basicSuite)
{
    // After a failed acquisition everything has been given back already.
    if (!hasAllSuites)
        return 0;
    for (const HostSuiteRow& row : HostSuiteTable) {
        if (!row.isSet())
            continue;
        // Cleared before the release, so a suite is not used again even if the editor refuses. A
        // refusal ends the loop, and another call then skips the cleared rows and goes on with the
        // rest.
        row.set(nullptr);
        if (const int32_t result = basicSuite->release(row.name, row.version))
            return result;
    }
    return 0;
}

void setHostCall(const HostBasicSuite* basicSuite, HostPluginRef pluginRef)
{
    theBasicSuite = basicSuite;
    thePluginRef = pluginRef;
    // The editor may have done anything since the last call.
    EventCount::get().addEnd();
    layerChanges().forgetOrder();
}

const HostBasicSuite* getBasicSuite()
{
    return theBasicSuite;
}

HostPluginRef getPluginRef()
{
    return thePluginRef;
}
