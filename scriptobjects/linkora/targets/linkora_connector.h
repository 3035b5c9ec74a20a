#pragma once

#include "scriptobjects/linkora/targets/target_groups.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/vo_lock.h"

namespace VxObjects {

// Keeps what is installed and answers all questions about it. A subclass knows where to read it.
class LinkoraConnector : public TargetRegistry, private VoLockable
{
public:
    std::vector<VoString> getSpecifiers() override;
    std::optional<LKConnectorAppInfo> find(const Linkora::Specifier& specifier) override;
    // Without a group it is the one of the sender.
    VoString getPreferredApplication(
        std::string_view sender, std::string_view target, std::string_view group = {}) override;
    VoString getGroup(const Linkora::Specifier& specifier) override;
    VoString getGroupVersion(const Linkora::Specifier& specifier) override;
    VoString getSpecifierForGroup(
        std::string_view program, std::string_view group, std::string_view groupVersion) override;
    void registerLaunchPath(std::string_view specifier, std::string_view path) override;
    bool launch(
        const Linkora::Specifier& specifier, std::string_view arguments, Linkora::Activate activate) override;
    void refresh() override;
    void writeDiagnostics(VoString& out, std::string_view prefix) override;

    // How an installer would register the program, or with "groups" all groups. Empty for an unknown program.
    VoString configurationXml(std::string_view specifierOrGroups);

protected:
    struct Targets
    {
        std::vector<LKConnectorAppInfo> programs;
        std::vector<TargetGroup> groups;
        // Why there are none.
        VoString error;
    };

private:
    virtual VoString getName() const = 0;
    // Neither is called again before it has returned.
    virtual Targets load() = 0;
    virtual bool hasChanged() const = 0;

    // They never change: when something does, there are new ones.
    std::shared_ptr<const Targets> getTargets();
    std::shared_ptr<const Targets> read();
    // The installed program that is meant; empty when there is none.
    VoString resolveMember(std::string_view member);
    TargetGroup groupOf(const Linkora::Specifier& specifier);
    void noteProcess(const VoString& specifier, uint32_t processId);

    std::shared_ptr<const Targets> m_targets;
    // Those that have named their place themselves.
    std::vector<LKConnectorAppInfo> m_registered;
};

}
