#pragma once

#include "scriptobjects/linkora/specifier.h"
#include <optional>
#include <vector>

namespace VxObjects {

// A program that belongs to a suite, in one version of the suite: "suite/3/app-9.5". A program's version that
// ends in ".*" stands for all that begin like it.
struct TargetGroup
{
    static constexpr std::string_view kWildcard = ".*";

    static std::optional<TargetGroup> parse(std::string_view path);

    VoString name;
    VoString version;
    VoString member;
};

// The questions walk the groups from the last one to the first. Null is the answer to all that is unknown.

// The highest version of a suite to which the program belongs.
const TargetGroup* findGroupOf(const std::vector<TargetGroup>& groups, const Linkora::Specifier& program);
const TargetGroup* findMember(const std::vector<TargetGroup>& groups, std::string_view program,
    std::string_view name, std::string_view version);
// The target that belongs to the same version of the suite as the sender, or else its last one there.
const TargetGroup* findPartner(const std::vector<TargetGroup>& groups, const Linkora::Specifier& sender,
    const Linkora::Specifier& target, std::string_view name);

}
