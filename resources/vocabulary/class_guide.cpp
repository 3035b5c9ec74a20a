/*
 * Builds one Markdown guide to what scripts can use: the object model, dialogs, helpers and
 * constants. describeForScripts gathers entries into chapters, lets addOwnTexts work on them in
 * place, and then writes the lists of links, the chapters and the goals of the links. The
 * constants are made first, because describeModel leaves out classes whose names they take. They
 * join the chapters last, so that the list of classes does not have them.
 */
#include "resources/vocabulary/class_guide.h"

#include "exposure/enum_table.h"
#include "exposure/lookup.h"
#include "resources/vocabulary/class_sources.h"
#include <algorithm>
#include <cctype>
#include <map>
#include <sstream>

using namespace Plexa;

namespace {

struct Chapter
{
    std::string title;
    std::vector<ClassEntry> entries;
};

// The object model in the order in which people look. A class that is not named here follows the one with the
// number before its own.
constexpr std::pair<const char*, const char*> kModelChapters[] = {
    { "The application", "Application Preferences TextFonts TextFont Notifiers Notifier MeasurementLog" },
    { "Documents and what they hold",
        "Documents Document DocumentInfo DocumentPrintSettings Selection Channels Channel HistoryStates "
        "HistoryState Guides Guide ColorSamplers ColorSampler CountItems CountItem MeasurementScale "
        "xmpMetadata" },
    { "Layers and text", "Layers Layer ArtLayers ArtLayer LayerSets LayerSet TextItem LayerComps LayerComp" },
    { "Paths", "PathItems PathItem SubPathItems SubPathItem PathPoints PathPoint SubPathInfo PathPointInfo" },
    { "Colors", "SolidColor Color" },
    { "Settings for files that are saved", "SaveOptions" },
    { "Settings for files that are opened", "OpenOptions" },
    { "Settings for exports and other modes", "ExportOptions DocumentConversionOptions" },
    { "Settings for many files at once", "BatchOptions PresentationOptions" },
    { "Events of the editor", "ActionDescriptor ActionList ActionReference" },
};

// The sort key of a class in the guide: chapter goes before entry, as the comparison follows the
// order of the fields. The entry number runs on over all chapters, so it is no index into
// Chapter::entries.
struct Place
{
    std::size_t chapter = 0;
    std::size_t entry = 0;
    auto operator<=>(const Place&) const = default;
};

std::map<std::string, Place> placesOfNames()
{
    std::map<std::string, Place> places;
    // The size of the map is the running number. The first chapter has seven names, which get 0 to
    // 6, so "Documents" becomes { 1, 7 }.
    for (std::size_t chapter = 0; chapter < std::size(kModelChapters); ++chapter)
        for (const std::string& name : wordsOf(kModelChapters[chapter].second))
            places[name] = { chapter, places.size() };
    return places;
}

std::vector<ClassEntry> describeConstants()
{
    std::vector<ClassEntry> entries;
    // describeModel checks class names against this result, so an enumeration that JavaScript does
    // not see cannot push out a class of the same name.
    for (const EnumTypeDescription& each : enumTypeTable())
        if (isEnumTypeVisible(each, kJavaScript))
            entries.push_back(entryOf(each));
    std::ranges::sort(entries, {}, &ClassEntry::name);
    return entries;
}

// All layers share the members of Layer, which are told once.
void shortenLayers(std::vector<ClassEntry>& entries)
{
    // There must be an entry named "Layer" here, as the result of the search is used at once.
    // ArtLayer and LayerSet are shortened only if they stand in the same chapter.
    const ClassEntry layer = *std::ranges::find(entries, "Layer", &ClassEntry::name);
    for (ClassEntry& entry : entries) {
        if (entry.name != "ArtLayer" && entry.name != "LayerSet")
            continue;
        leaveOut(layer, entry);
        entry.paragraphs.emplace_back("It has the members of [Layer], and these:");
    }
}

std::vector<Chapter> describeModel(const std::vector<ClassEntry>& constants)
{
    const std::map<std::string, Place> places = placesOfNames();
    // Several classes can have the same place. A multimap keeps equal keys in the order in which
    // they came, so unnamed classes stay in the order of the dictionary.
    std::multimap<Place, const ScriptClass*> classes;
    // Kept from one round to the next, which is how an unnamed class gets the place of the one
    // before it. A named class moves it even if it is then left out itself. Classes ahead of the
    // first named one go to { 0, 0 }, beside "Application".
    Place place;
    for (const ScriptClass* each : classDictionary()) {
        if (const auto named = places.find(each->name); named != places.end())
            place = named->second;
        // To scripts such a name means the constants.
        const bool isTaken = std::ranges::count(constants, each->name, &ClassEntry::name);
        if (each->availability.javaScript != kAbsent && !isTaken)
            classes.emplace(place, each);
    }
    std::vector<Chapter> chapters;
    // Each title gets its chapter before any class is added, so that where.chapter can serve as
    // the index.
    for (const auto& [title, names] : kModelChapters)
        chapters.push_back({ title });
    for (const auto& [where, scriptClass] : classes)
        chapters[where.chapter].entries.push_back(entryOf(*scriptClass));
    // This throws if "Layer" is no longer named in kModelChapters.
    shortenLayers(chapters[places.at("Layer").chapter].entries);
    return chapters;
}

std::string lower(std::string text)
{
    // The letters are taken as unsigned char because tolower is undefined for negative values,
    // which bytes beyond ASCII can have as plain char.
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}

// The place of a heading, as programs that show Markdown name it.
std::string anchorOf(const std::string& heading)
{
    std::string anchor = "#" + lower(heading);
    std::ranges::replace(anchor, ' ', '-');
    return anchor;
}

// Square brackets are links, whose goals stand at the end of the text.
std::string linksTo(std::vector<std::string> headings)
{
    // Compared in lower case, so that "xmpMetadata" stands among the other names and not behind
    // all capitals.
    std::ranges::sort(headings, {}, lower);
    for (std::string& heading : headings)
        heading = "[" + heading + "]";
    return inLines("", headings);
}

std::vector<std::string> namesOf(const Chapter& chapter)
{
    std::vector<std::string> names;
    for (const ClassEntry& entry : chapter.entries)
        names.push_back(entry.name);
    return names;
}

}

std::string describeForScripts()
{
    const std::vector<ClassEntry> constants = describeConstants();
    std::vector<Chapter> chapters = describeModel(constants);
    chapters.push_back({ "Dialogs", describeElements() });
    chapters.push_back({ "Drawing, layout and events in dialogs", describeElementObjects() });
    chapters.push_back({ "Files, messages and functions", describeHelpers() });
    std::vector<ClassEntry*> entries;
    // The pointers lead into the chapters, so addOwnTexts changes the very entries that are
    // written below. No entry may be added to a chapter while they are in use.
    for (Chapter& chapter : chapters)
        for (ClassEntry& entry : chapter.entries)
            entries.push_back(&entry);
    addOwnTexts(entries);
    std::vector<std::string> names;
    for (const Chapter& chapter : chapters)
        std::ranges::copy(namesOf(chapter), std::back_inserter(names));
    chapters.push_back({ "Constants", constants });

    std::ostringstream out;
    out << "## All classes\n\n"
        << linksTo(names) << "\n## All constants\n\n"
        << linksTo(namesOf(chapters.back())) << '\n';
    for (const Chapter& chapter : chapters) {
        out << "## " << chapter.title << "\n\n";
        for (const ClassEntry& entry : chapter.entries)
            writeEntry(out, entry);
    }
    // The goals for both lists and for links within texts, such as "[Layer]". "Global functions"
    // gives "[Global functions]: #global-functions".
    for (const Chapter& chapter : chapters)
        for (const std::string& name : namesOf(chapter))
            out << "[" << name << "]: " << anchorOf(name) << '\n';
    return out.str();
}
