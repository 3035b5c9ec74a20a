/*
 * Answers questions about targets from one shared state that is read at the first need. A state is
 * constant: registering a path, refreshing or noting a process puts a new one in its place under
 * the lock, while readers go on with the one they hold. Questions about groups find a member and
 * turn it into an installed program through resolveMember. Launching finds the record, starts the
 * program unless it is starting already, and notes its process in a new state.
 */
#include "scriptobjects/linkora/targets/linkora_connector.h"

#include "framework/core/process/program_turn.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/targets/launched_programs.h"
#include "scriptobjects/linkora/targets/target_configuration.h"
#include "standins/engine/error.h"
#include "standins/engine/file.h"
#include <algorithm>

namespace VxObjects {

namespace {

using Specifier = Linkora::Specifier;

Specifier completed(std::string_view text)
{
    return Specifier::completed(text, Specifier::Preference::Ignore);
}

// The program that a file of the old kind starts: its path stands at a fixed place.
VoString readProgramInformation(const VxCore::FileSpec& file)
{
    // A shorter file counts as none of this kind and gives an empty path. In a long enough one the
    // path runs from its offset to the first null character.
    constexpr std::size_t kShortest = 369;
    constexpr std::size_t kPathOffset = 36;

    VxCore::File information(file);
    VxCore::String bytes;
    if (information.open("rb", u"BINARY") != VxCore::kDone
        || information.read(bytes, kShortest) != VxCore::kDone || bytes.length() < kShortest)
        return {};
    const std::u16string_view path = bytes.view().substr(kPathOffset);
    return toUTF8(path.substr(0, path.find(u'\0')));
}

// Who develops a program puts a link beside the installed one, and that is started in its place.
VoString developersOwn(const VoString& path)
{
    // A path without a folder has nothing beside it and stays as it is.
    const std::size_t folderEnd = path.rfind('\\');
    if (folderEnd == path.npos)
        return path;
    const VoString besideIt = path.substr(0, folderEnd + 1) + "DeveloperApp";
    const VoString link = besideIt + ".lnk";
    const VoString linked = resolveShortcut(link);
    // An unchanged answer means that there was no link to follow. A link comes before the ".pif"
    // file, but only if what it points to exists.
    if (linked != link && VxCore::FileSpec(VxCore::String(linked)).isFile())
        return linked;
    const VoString program = readProgramInformation(VxCore::FileSpec(VxCore::String(besideIt + ".pif")));
    return program.empty() ? path : program;
}

}

// Whoever gets the pointer may use it without the lock, since it keeps that state alive after
// another has replaced it.
std::shared_ptr<const LinkoraConnector::Targets> LinkoraConnector::getTargets()
{
    ObjectLock lock(*this);
    if (!m_targets)
        m_targets = read();
    return m_targets;
}

// Puts the registered programs behind those of the configuration, which wins when both have the
// same specifier. This happens at each reading, so registered ones survive a refresh. The callers
// hold the lock.
std::shared_ptr<const LinkoraConnector::Targets> LinkoraConnector::read()
{
    Targets targets = load();
    for (const LKConnectorAppInfo& program : m_registered)
        if (std::ranges::find(targets.programs, program.specifier, &LKConnectorAppInfo::specifier)
            == targets.programs.end())
            targets.programs.push_back(program);
    return std::make_shared<const Targets>(std::move(targets));
}

void LinkoraConnector::registerLaunchPath(std::string_view specifier, std::string_view path)
{
    const Specifier name(specifier);
    ObjectLock lock(*this);
    m_registered.push_back(
        { .specifier = name.getText(), .path = VoString(path), .windowClass = name.getName() });
    m_targets = read();
}

void LinkoraConnector::refresh()
{
    ObjectLock lock(*this);
    // When nothing has been read yet there is nothing to renew: the first question will read the
    // current file anyway.
    if (!m_targets || !hasChanged())
        return;
    // At once, since this is the main thread: what is wrong with them is said in the editor's words.
    const auto former = std::exchange(m_targets, read());
    // What is on its way is not launched a second time.
    for (const LKConnectorAppInfo& program : former->programs)
        if (isProcessAlive(program.processId))
            noteProcess(program.specifier, program.processId);
}

std::vector<VoString> LinkoraConnector::getSpecifiers()
{
    const auto targets = getTargets();
    std::vector<VoString> specifiers;
    for (const LKConnectorAppInfo& program : targets->programs)
        specifiers.push_back(program.specifier);
    return specifiers;
}

// The endpoint plays no part. A record for the very instance comes first, then the one of the
// program without an instance. The result is a copy, and changing it leaves the state as it is.
std::optional<LKConnectorAppInfo> LinkoraConnector::find(const Specifier& specifier)
{
    const auto targets = getTargets();
    Specifier copy = specifier;
    copy.setEndpoint({});
    Specifier program = copy;
    program.setInstance({});
    for (const Specifier& wanted : { copy, program }) {
        const auto found =
            std::ranges::find(targets->programs, wanted.getText(), &LKConnectorAppInfo::specifier);
        if (found != targets->programs.end())
            return *found;
    }
    return {};
}

TargetGroup LinkoraConnector::groupOf(const Specifier& specifier)
{
    const auto targets = getTargets();
    // Without groups the name need not even be completed. No match gives a group whose name and
    // version are empty.
    const TargetGroup* group =
        targets->groups.empty() ? nullptr : findGroupOf(targets->groups, completed(specifier.getText()));
    return group ? *group : TargetGroup();
}

VoString LinkoraConnector::getGroup(const Specifier& specifier)
{
    return groupOf(specifier).name;
}

VoString LinkoraConnector::getGroupVersion(const Specifier& specifier)
{
    return groupOf(specifier).version;
}

// Takes a member that can be launched as it is. One whose version ends with the wildcard is
// completed to a version first, and then gives way to a running program of the same name and major
// version. Anything else gives an empty text.
VoString LinkoraConnector::resolveMember(std::string_view member)
{
    Specifier found = completed(member);
    if (found.hasLaunchInfo())
        return found.getText();
    VoString version = found.getVersion();
    if (!version.ends_with(TargetGroup::kWildcard))
        return {};
    version.resize(version.size() - TargetGroup::kWildcard.size());
    // With "16" left after the wildcard is cut off, "-16.99" is asked for.
    if (!found.completeVersion("-" + version + ".99"))
        return {};

    // "16.4" gives "16", and a version without a point is taken whole.
    const auto majorVersion = [](const Specifier& specifier) {
        const VoString whole = specifier.getVersion();
        return whole.substr(0, whole.find('.'));
    };
    // The first that fits in the order of the list is taken, even if the one found above has
    // another minor version.
    for (const VoString& text : getSpecifiers())
        if (const Specifier other(text); other.getName() == found.getName()
            && majorVersion(other) == majorVersion(found) && other.isRunning())
            return text;
    return found.getText();
}

VoString LinkoraConnector::getSpecifierForGroup(
    std::string_view program, std::string_view group, std::string_view groupVersion)
{
    // Held to the end of the function, because the group found below points into it.
    const auto targets = getTargets();
    const TargetGroup* found = findMember(targets->groups, program, group, groupVersion);
    // A wildcard need not be launchable as it stands, since resolveMember looks for its version.
    // Without a usable member the program itself is resolved.
    const bool isInstalled = found
        && (found->member.ends_with(TargetGroup::kWildcard) || completed(found->member).hasLaunchInfo());
    return resolveMember(isInstalled ? found->member : program);
}

VoString LinkoraConnector::getPreferredApplication(
    std::string_view sender, std::string_view target, std::string_view group)
{
    const auto targets = getTargets();
    const Specifier from(sender);
    // Partners are looked for only if there are groups and the sender is known. Otherwise, or
    // without a partner, the target itself is resolved.
    const TargetGroup* partner = targets->groups.empty() || from.isEmpty()
        ? nullptr
        : findPartner(targets->groups, from, Specifier(target), group.empty() ? getGroup(from) : group);
    return resolveMember(partner ? partner->member : target);
}

bool LinkoraConnector::launch(
    const Specifier& specifier, std::string_view arguments, Linkora::Activate activate)
{
    const auto program = find(specifier);
    if (!program || program->path.empty())
        return false;
    // Several programs may want the same one at the same moment.
    const Zalmo::ProgramTurn turn("launch");
    // Looked up after the turn has come. If it were done before, two programs could both find
    // nothing and both launch.
    auto processId = findLaunched(specifier.getText());
    if (!processId) {
        processId = launchApplication(developersOwn(program->path), arguments, activate);
        if (processId)
            noteLaunched(specifier.getText(), *processId);
    }
    // Also for a process that another program has launched, so that this connector knows it from
    // now on.
    if (processId)
        noteProcess(specifier.getText(), *processId);
    return processId.has_value();
}

// Some callers hold the lock already, and find takes it again, so the same thread must be able to
// take it more than once.
void LinkoraConnector::noteProcess(const VoString& specifier, uint32_t processId)
{
    ObjectLock lock(*this);
    auto program = find(Specifier(specifier));
    if (!program)
        return;
    // Changed in a copy, because others may be reading the current state.
    Targets targets = *getTargets();
    // A further copy of a program has a record of its own from now on.
    auto record = std::ranges::find(targets.programs, specifier, &LKConnectorAppInfo::specifier);
    // The record found above may be the one of the program without an instance. Then it is copied
    // under the full specifier, and the program's own record keeps its process.
    if (record == targets.programs.end()) {
        program->specifier = specifier;
        record = targets.programs.insert(record, *program);
    }
    record->processId = processId;
    m_targets = std::make_shared<const Targets>(std::move(targets));
}

VoString LinkoraConnector::configurationXml(std::string_view specifierOrGroups)
{
    // This word is taken before any program is looked for.
    if (specifierOrGroups == "groups")
        return writeConfiguration(getTargets()->groups);
    const auto program = find(Specifier(specifierOrGroups));
    return program ? writeConfiguration(*program) : VoString();
}

}
