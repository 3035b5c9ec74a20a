/*
 * Stands in for the registry of installed programs with records held in memory, so tests need no
 * program files. Lookups and launches work on the same records: a launch stores a process id that
 * a later find returns. Tests change the public fields directly to steer the answers.
 */
#pragma once

#include "scriptobjects/linkora/targets/target_registry.h"
#include <functional>

// A registry that is a list. Launches are only noted.
class TargetTable : public VxObjects::TargetRegistry
{
public:
    explicit TargetTable(const std::vector<std::string>& specifiers)
    {
        // The specifier app-9.0 gets the path C:\app-9.0.exe; fields not named here keep their
        // defaults.
        for (const std::string& specifier : specifiers)
            records.push_back({ .specifier = specifier, .path = "C:\\" + specifier + ".exe" });
    }

    // Installs one for a test.
    class Installed
    {
    public:
        explicit Installed(const std::vector<std::string>& specifiers)
            : table(std::make_shared<TargetTable>(specifiers))
        {
            // The registry shares ownership with the member, so a test can still alter the table
            // while it is in use.
            VxObjects::setTargetRegistry(table);
        }
        ~Installed() { VxObjects::setTargetRegistry(nullptr); }

        const std::shared_ptr<TargetTable> table;
    };

    std::vector<std::string> getSpecifiers() override
    {
        std::vector<std::string> specifiers;
        for (const auto& record : records)
            specifiers.push_back(record.specifier);
        return specifiers;
    }
    std::optional<VxObjects::LKConnectorAppInfo> find(const VxObjects::Linkora::Specifier& specifier) override
    {
        // The whole text is compared, so app_2-9.0 does not find app-9.0.
        for (const auto& record : records)
            if (record.specifier == specifier.getText())
                return record;
        return {};
    }
    std::string getPreferredApplication(std::string_view, std::string_view, std::string_view) override
    {
        return preferred;
    }
    std::string getGroup(const VxObjects::Linkora::Specifier&) override { return "suite"; }
    bool launch(const VxObjects::Linkora::Specifier& specifier, std::string_view arguments,
        VxObjects::Linkora::Activate) override
    {
        // Noted before the lookup, so a launch that fails is in the list too.
        launched.push_back(specifier.getText() + ": " + std::string(arguments));
        for (auto& record : records)
            if (record.specifier == specifier.getText()) {
                // onLaunch must be set before a listed program is launched, since calling an empty
                // std::function throws.
                record.processId = onLaunch();
                return true;
            }
        return false;
    }
    void refresh() override { }
    void writeDiagnostics(std::string& out, std::string_view prefix) override
    {
        out += std::string(prefix) + "/targets;1;Targets;" + std::to_string(records.size()) + ";\n";
    }

    std::vector<VxObjects::LKConnectorAppInfo> records;
    std::string preferred;
    std::vector<std::string> launched;
    // Answers the id of the process.
    std::function<uint32_t()> onLaunch;
};
