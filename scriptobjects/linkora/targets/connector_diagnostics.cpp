/*
 * Writes what is known of the installed and running programs as a tree of text entries, and fills
 * in later what other running programs say about themselves. The first pass, writeDiagnostics,
 * asks just the own program for its status and leaves an empty one for the others that run. The
 * second, withWordsOfOthers, goes through such a text, knows those programs by their place and the
 * empty value, and asks each of them. So the paths, the "Status" entry and the empty values are an
 * agreement between the two passes, and a change to one needs the same change in the other.
 */
#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/diagnostics.h"
#include "scriptobjects/linkora/targets/installed_targets.h"
#include "scriptobjects/linkora/targets/linkora_connector.h"
#include <algorithm>
#include <array>
#include <set>

namespace VxObjects {

namespace {

using Specifier = Linkora::Specifier;

// The first pass builds its paths with this, and the second finds the running programs by it.
constexpr const char* kRunning = "/targets/running";

// What a running program says about itself, without what stands here already.
void addOwnWords(VoString& out, const VoString& path, const VoString& specifier)
{
    // These labels are dropped at whatever depth of the answer they stand.
    constexpr std::array kKnown = { "Name", "Path", "Status" };
    constexpr int32_t kPatience = 10;

    // The answer's paths begin with the program's own root, which is cut off and replaced: with
    // the specifier "abc-1", "/abc-1/context/x" becomes path + "/context/x".
    const VoString root = "/" + specifier;
    for (const char* part : { "context", "thread" }) {
        const VoString answer = Linkora::queryStatus(specifier, "INFO", kPatience, part);
        std::string_view entries = answer;
        while (const auto entry = parseEntry(entries)) {
            // The slash belongs to the test: without it "/abc-10/x" would pass as an entry of
            // "abc-1". The entry of the root itself is dropped by it, too.
            if (!entry->path.starts_with(root + "/")
                || std::ranges::find(kKnown, entry->label) != kKnown.end())
                continue;
            const auto add = entry->hasChildren ? addSection : addLeaf;
            add(out, path + entry->path.substr(root.size()), entry->label, entry->value);
        }
    }
}

// There is one record for each member, so the same group comes up repeatedly. The set lets its
// heading be written just the first time: "abc" with version "6" gets one heading "abc6", and its
// members go below that path.
void describeGroups(VoString& out, const VoString& path, const std::vector<TargetGroup>& groups)
{
    if (groups.empty()) {
        addLeaf(out, path, "Groups", "(no groups defined)");
        return;
    }
    addSection(out, path, "Groups", std::to_string(groups.size()));
    std::set<VoString> known;
    for (const TargetGroup& group : groups) {
        const VoString name = group.name + group.version;
        if (known.insert(name).second)
            addSection(out, path + "/" + name, name, "");
        addLeaf(out, path + "/" + name + "/" + group.member, group.member, "");
    }
}

}

void LinkoraConnector::writeDiagnostics(VoString& out, std::string_view prefix)
{
    const auto onOrOff = [](bool on) { return on ? "ON" : "OFF"; };

    // One state of the targets serves the whole report, even if another one takes its place
    // meanwhile.
    const auto targets = getTargets();
    const VoString root = VoString(prefix) + "/targets";
    // How many there are stands before them.
    struct Section
    {
        VoString path;
        const char* label;
        std::size_t count = 0;
        // Collected apart, because the count in the heading is known only after the loop.
        VoString entries = {};
    };
    Section installed { root + "/installed", "Installed" };
    Section running { VoString(prefix) + kRunning, "Running" };
    const LinkoraContext* context = LinkoraContext::getDefault();
    // Empty without a context, and then no program that has a specifier is taken for the own one.
    const VoString own = context ? context->getOwnSpecifier() : VoString();

    for (const LKConnectorAppInfo& program : targets->programs) {
        const Specifier specifier(program.specifier);
        const bool isRunning = specifier.isRunning();
        const bool isOwn = program.specifier == own;
        // The empty text for another program is the mark by which withWordsOfOthers sees that it
        // still has to ask.
        const VoString status = isOwn ? specifier.getStatus() : VoString();
        const VoString group = getGroup(specifier);

        // A reference, so that the count and the entries reach the section itself and not a copy.
        Section& section = isRunning ? running : installed;
        VoString& entries = section.entries;
        ++section.count;
        const VoString path = section.path + "/" + program.specifier;
        addSection(entries, path, program.specifier, status);
        if (!group.empty())
            addLeaf(entries, path + "/group", "Group", group);
        addLeaf(entries, path + "/path", "Path", program.path);
        if (const VoString name = displayNameOf(program); !name.empty())
            addLeaf(entries, path + "/displayname", "Display Name", name);
        addLeaf(
            entries, path + "/authentication", "MsgAuthentication", onOrOff(program.messageAuthentication));
        addLeaf(entries, path + "/digest", "MsgDigest", onOrOff(program.messageDigest));
        addLeaf(entries, path + "/cvst", "CVST", onOrOff(program.supportsCVST));
        if (!program.bundleIdentifier.empty())
            addLeaf(entries, path + "/bundleid", "BundleID", program.bundleIdentifier);
        // For another program that runs this is an empty value, which the second pass replaces.
        // Its own words are put in right after it.
        addLeaf(entries, path + "/status", "Status", isRunning ? status : "(not running)");
        if (isOwn)
            addOwnWords(entries, path, program.specifier);
        if (!program.executableBasename.empty())
            addLeaf(entries, path + "/exename", "ExeName",
                program.executableBasename + "." + program.executableExtension);
    }

    addSection(out, root, "Targets", std::to_string(targets->programs.size()));
    addLeaf(out, root + "/connector", "Connector", getName());
    if (!targets->error.empty())
        addLeaf(out, root + "/error", "Error", targets->error);
    for (const Section& section : { installed, running }) {
        addSection(out, section.path, section.label, std::to_string(section.count));
        out += section.entries;
    }
    describeGroups(out, root + "/groups", targets->groups);
}

// Copies the entries one by one and changes two for each running program whose status is empty:
// its heading and its "Status". It is asked for the status once, at the heading, and the answer is
// kept for the other entry, so the heading has to come first.
VoString withWordsOfOthers(std::string_view entries)
{
    VoString out;
    VoString place;
    VoString status;
    while (!entries.empty()) {
        // Parsing moves the start of the remaining text forward. What it has passed is the entry
        // as it was written, and that is copied unchanged below.
        const std::string_view rest = entries;
        const auto entry = parseEntry(entries);
        // An entry that has a value gets an empty path here, so it matches neither case and is
        // copied. That keeps the own program as the first pass described it.
        const VoString path = entry && entry->value.empty() ? entry->path : VoString();
        // Without its last part the path must end with the place of running programs:
        // ".../targets/running/abc-1" does, ".../targets/running/abc-1/path" does not.
        if (path.substr(0, path.rfind('/')).ends_with(kRunning)) {
            place = path;
            status = Specifier(entry->label).getStatus();
            addSection(out, path, entry->label, status);
        } else if (!place.empty() && path == place + "/status") {
            addLeaf(out, path, entry->label, status);
            addOwnWords(out, place, place.substr(place.rfind('/') + 1));
        } else
            out += rest.substr(0, rest.size() - entries.size());
    }
    return out;
}

}
