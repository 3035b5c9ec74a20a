#pragma once

#include "scriptobjects/linkora/specifier.h"
#include <optional>
#include <vector>

namespace VxObjects {

// What is known about a program that messages can be sent to.
struct LKConnectorAppInfo
{
    VoString specifier;
    // A program, a batch file or an "https://" address.
    VoString path;
    VoString windowClass;
    VoString bundleIdentifier;
    VoString displayName;
    double messagingVersion = 2.0;
    bool allowMultipleInstances = false;
    bool isShellTool = false;
    bool supportsCVST = false;
    // Whether it looks at digests, and whether it writes them.
    bool messageAuthentication = true;
    bool messageDigest = true;
    VoString executableBasename;
    VoString executableExtension = "exe";
    VoString omvDictionary;
    VoString developerInstallPath;
    VoString redirectTo;
    // Not 0 when this process has launched it.
    uint32_t processId = 0;

    friend bool operator==(const LKConnectorAppInfo&, const LKConnectorAppInfo&) = default;
};

// What messaging asks about other programs. Any thread may ask, and may hold locks of messaging meanwhile: a
// registry that asks back, such as whether a program runs, holds none of its own then.
class TargetRegistry
{
public:
    virtual ~TargetRegistry() = default;

    // The programs in their order.
    virtual std::vector<VoString> getSpecifiers() = 0;
    // A copy of a program ("app_2") is found as the program itself unless it has a record of its own.
    virtual std::optional<LKConnectorAppInfo> find(const Linkora::Specifier& specifier) = 0;
    // Which of the programs that fit the target the sender should talk to; empty when it does not matter.
    virtual VoString getPreferredApplication(
        std::string_view sender, std::string_view target, std::string_view group = {}) = 0;
    virtual VoString getGroup(const Linkora::Specifier& specifier) = 0;
    virtual VoString getGroupVersion(const Linkora::Specifier&) { return {}; }
    // The program of that name that belongs to the group.
    virtual VoString getSpecifierForGroup(std::string_view, std::string_view, std::string_view) { return {}; }
    // A program says itself where it lies. What is installed under the name has precedence.
    virtual void registerLaunchPath(std::string_view, std::string_view) { }
    virtual bool launch(
        const Linkora::Specifier& specifier, std::string_view arguments, Linkora::Activate activate) = 0;
    // Called now and then from the main thread's pump.
    virtual void refresh() = 0;
    // What is known here without asking other programs.
    virtual void writeDiagnostics(VoString& out, std::string_view prefix) = 0;
};

// The one of this process; null until it is set.
std::shared_ptr<TargetRegistry> getTargetRegistry();
void setTargetRegistry(std::shared_ptr<TargetRegistry> registry);

// This program checks and writes digests as its record says, and both without a record.
void adoptDigestSettings(const Linkora::Specifier& own);

// Whether a message was written by a program of this user: its digest is right, or its sender is known to
// write none. Any message is when digests are not checked.
bool isAuthentic(const Linkora::Message& message);

}
