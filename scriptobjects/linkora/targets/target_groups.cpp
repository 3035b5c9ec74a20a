#include "scriptobjects/linkora/targets/target_groups.h"

#include <ranges>

namespace VxObjects {

namespace {

using Specifier = Linkora::Specifier;

// "app-9.5" is a member as itself and as "app-9.*".
bool isMember(const VoString& program, std::string_view member)
{
    if (!member.ends_with(TargetGroup::kWildcard))
        return member == program;
    member.remove_suffix(TargetGroup::kWildcard.size());
    return member == program.substr(0, program.rfind('.'));
}

}

std::optional<TargetGroup> TargetGroup::parse(std::string_view path)
{
    const std::size_t first = path.find('/');
    const std::size_t last = path.rfind('/');
    if (first == last)
        return {};
    return TargetGroup { VoString(path.substr(0, first)), VoString(path.substr(first + 1, last - first - 1)),
        VoString(path.substr(last + 1)) };
}

const TargetGroup* findGroupOf(const std::vector<TargetGroup>& groups, const Specifier& program)
{
    const VoString version = program.getVersion();
    const VoString wanted = program.getName() + "-" + (version.empty() ? "1.0" : version);
    const TargetGroup* highest = nullptr;
    for (const TargetGroup& group : groups | std::views::reverse)
        if (isMember(wanted, group.member)
            && (!highest || versionNumber(group.version) > versionNumber(highest->version)))
            highest = &group;
    return highest;
}

const TargetGroup* findMember(const std::vector<TargetGroup>& groups, std::string_view program,
    std::string_view name, std::string_view version)
{
    for (const TargetGroup& group : groups | std::views::reverse)
        if (group.name == name && group.version == version && Specifier(group.member).getName() == program)
            return &group;
    return nullptr;
}

const TargetGroup* findPartner(const std::vector<TargetGroup>& groups, const Specifier& sender,
    const Specifier& target, std::string_view name)
{
    const TargetGroup* last = nullptr;
    const TargetGroup* partner = nullptr;
    const TargetGroup* former = nullptr;
    bool isSenderThere = false;
    for (const TargetGroup& group : groups | std::views::reverse) {
        if (group.name != name)
            continue;
        if (!former || former->version != group.version) {
            partner = nullptr;
            isSenderThere = false;
        }
        former = &group;

        const Specifier member(group.member);
        const bool isOldEnough = sender.getVersion().empty()
            || versionNumber(member.getVersion()) <= versionNumber(sender.getVersion());
        if (member.getName() == sender.getName() && isOldEnough) {
            if (partner)
                return partner;
            isSenderThere = true;
        }
        if (member.getName() != target.getName())
            continue;
        if (isSenderThere)
            return &group;
        partner = partner ? partner : &group;
        last = last ? last : &group;
    }
    return last;
}

}
