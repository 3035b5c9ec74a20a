/*
 * Answers plug-ins about the editor around them: properties, file types, the main window,
 * patterns, progress, features and palettes. Most of the state lives in the settings of the
 * current Editor, while patterns come from a fixed table and file types from fileFormats().
 * Functions that may refuse throw inside answer(), which turns the refusal into a result code.
 * interfaceSuites() lists the function tables by name and version for the suite lookup.
 */
#include "standins/engine/dialogs.h"
#include "standins/host/editor.h"
#include "standins/host/model/file_formats.h"
#include "standins/host/suites/suite_calls.h"
#include "standins/host/suites/suite_table.h"

namespace host {

namespace {

constexpr HostID kSignature = 'K7VQ';
constexpr HostID kIsModal = 'msia';

HostResult getProperty(HostID signature, HostID key, int32_t index, int64_t* simple, HostMemoryHandle*)
{
    return answer([&] {
        const auto& properties = Editor::current().settings.properties;
        const auto property = properties.find(key);
        // Even kIsModal must be among the stored properties, because the lookup comes before the
        // question about dialogs. Only index 0 exists.
        if (signature != kSignature || index != 0 || property == properties.end() || !simple)
            throw Refusal { kNoSuchValue };
        // An open modal dialog overrides the stored value with 1; otherwise the stored value is
        // given.
        const bool isModal = key == kIsModal && VxCore::Dialogs::isModal();
        *simple = isModal ? 1 : property->second;
    });
}

// Only simple values can be stored, so a complex one is refused before anything changes. An
// unknown key is created, and getProperty() finds it from then on.
HostResult setProperty(HostID signature, HostID key, int32_t index, int64_t simple, HostMemoryHandle complex)
{
    return answer([&] {
        if (signature != kSignature || index != 0 || complex)
            throw Refusal { kNotAvailable };
        Editor::current().settings.properties[key] = simple;
    });
}

constexpr HostPropertySuite kPropertySuite = { .get = getProperty, .set = setProperty };

// Writes name and patterns in turn, each ended by a null, with one more null after the last. A
// single format "Raw" with "*.raw" takes 4 + 6 + 1 = 11 bytes.
HostResult getWindowsFileTypes(char* buffer, uint32_t capacity)
{
    return answer([&] {
        std::string texts;
        for (const FileFormat& format : fileFormats()) {
            for (std::string_view text : { format.name, format.patterns })
                texts.append(text).push_back('\0');
        }
        texts.push_back('\0');
        // The size already includes the closing null. A buffer that is too small is refused whole
        // and stays unwritten.
        if (texts.size() > capacity)
            throw Refusal { kBadParameter };
        texts.copy(buffer, texts.size());
    });
}

HostResult getMacintoshFileTypes(HostID* types, uint32_t* count)
{
    *count = static_cast<uint32_t>(fileFormats().size());
    // The count is only written, not read as a capacity, so the caller must have room for one type
    // per format.
    std::ranges::transform(fileFormats(), types, &FileFormat::macintoshType);
    return 0;
}

constexpr HostFileListSuite kFileListSuite = {
    .getWindowsFileTypes = getWindowsFileTypes,
    .getMacintoshFileTypes = getMacintoshFileTypes,
};

HWND getMainWindow()
{
    HWND window = nullptr;
    // The result is dropped: on failure the window stays null, which is what the caller gets.
    answer([&] { window = Editor::current().mainWindow(); });
    return window;
}

constexpr HostUIHooksSuite kUIHooksSuite = { .getMainWindow = getMainWindow };

struct Pattern
{
    std::u16string_view name;
    std::string_view identifier;
};

constexpr Pattern kPatterns[] = {
    { u"Dots", "5a1c7e02-93bd-4f6a-8d14-c07e2b9f6a31" },
    { u"Stripes", "e84d20b7-1f5c-42a9-b6e3-7d90c1a5f248" },
    { u"Checks", "0b97f3d6-c2e8-4b15-9a7f-48d16e3c50ba" },
};

// Throws on an index past the end, so it must be called inside answer().
const Pattern& patternAt(uint32_t index)
{
    if (index >= std::size(kPatterns))
        throw Refusal { kNoSuchValue };
    return kPatterns[index];
}

HostResult countPatterns(uint32_t* count)
{
    *count = std::size(kPatterns);
    return 0;
}

// Each call adds a new text handle, which lives until the caller releases it.
HostResult getPatternName(uint32_t index, HostGlossaHandle* name)
{
    return answer([&] { *name = handles().texts.add(std::u16string(patternAt(index).name)); });
}

HostResult getPatternIdentifier(uint32_t index, char (&identifier)[HostPatternsSuite::kIdentifierSize])
{
    return answer([&] {
        const std::string_view text = patternAt(index).identifier;
        // The parameter is a reference to an array, so sizeof gives its full size. One place is
        // kept for the null, and copy() returns where it goes.
        identifier[text.copy(identifier, sizeof identifier - 1)] = '\0';
    });
}

constexpr HostPatternsSuite kPatternsSuite = {
    .getCount = countPatterns,
    .getName = getPatternName,
    .getIdentifier = getPatternIdentifier,
};

// Nothing shows the progress: the work is done, and that is all.

template <class... Measures> HostResult runWork(Measures..., HostProgressSuite::Callback callback, void* data)
{
    // The work runs at once on the calling thread, and its result is passed on unchanged. The
    // measures aren't used; they only make the signature fit.
    return callback(data);
}

HostResult changeText(HostGlossaHandle)
{
    return 0;
}

HostResult update(int32_t, int32_t)
{
    return 0;
}

// Without an editor nothing counts as cancelled. Reading the setting on every call lets running
// work notice a change.
bool isAborted()
{
    const Editor* editor = Editor::currentOrNull();
    return editor && editor->settings.isProgressCancelled;
}

// A parameter pack that isn't last can't be deduced, so each entry spells out its measures.
constexpr HostProgressSuite kProgressSuite = {
    .run = runWork<HostGlossaHandle>,
    .runForced = runWork<HostGlossaHandle>,
    .runTask = runWork<double>,
    .runSegment = runWork<int32_t, int32_t*, int32_t>,
    .changeText = changeText,
    .isAborted = isAborted,
    .update = update,
};

int32_t isFeatureEnabled(const char* feature)
{
    const Editor* editor = Editor::currentOrNull();
    return editor && editor->settings.features.contains(feature);
}

constexpr HostFeatureSuite kFeatureSuite = { .isEnabled = isFeatureEnabled };

void setPalettesHidden(bool hidden)
{
    answer([&] { Editor::current().settings.arePalettesHidden = hidden; });
}

constexpr HostPaletteSuite kPaletteSuite = { .setHidden = setPalettesHidden };

// Only the maker's other applications have a signature here.
HostID getHostSignature()
{
    return 0;
}

constexpr HostHelpSuite kHelpSuite = { .getHostSignature = getHostSignature };

}

std::span<const SuiteRow> interfaceSuites()
{
    // Versions are matched exactly, so each one on offer needs its own row, even where several
    // share a table.
    static constexpr SuiteRow rows[] = {
        { HostPropertySuite::kName, 1, &kPropertySuite },
        { HostFileListSuite::kName, 5, &kFileListSuite },
        { HostUIHooksSuite::kName, 1, &kUIHooksSuite },
        { HostUIHooksSuite::kName, 2, &kUIHooksSuite },
        { HostUIHooksSuite::kName, 3, &kUIHooksSuite },
        { HostUIHooksSuite::kName, 4, &kUIHooksSuite },
        { HostPatternsSuite::kName, 1, &kPatternsSuite },
        { HostProgressSuite::kName, 2, &kProgressSuite },
        { HostFeatureSuite::kName, 1, &kFeatureSuite },
        { HostPaletteSuite::kName, 1, &kPaletteSuite },
        { HostHelpSuite::kName, 1, &kHelpSuite },
        { HostHelpSuite::kName, 2, &kHelpSuite },
    };
    return rows;
}

}
