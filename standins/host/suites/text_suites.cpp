/*
 * Serves text to plug-ins: strings behind handles, translations, file paths as aliases and a
 * comparison that understands numbers. Strings and aliases live in the shared handle tables until
 * the plug-in frees them, while translations come from the current Editor's settings. Functions
 * that fill a caller's buffer differ in what they do when it is short: some cut the text, others
 * refuse.
 */
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/suites/handles.h"
#include "standins/host/suites/suite_calls.h"
#include "standins/host/suites/suite_table.h"
#include "standins/windows/files.h"
#include <algorithm>

namespace host {

namespace {

HostResult makeText(const char16_t* text, uint32_t length, HostGlossaHandle* out)
{
    return answer([&] { *out = handles().texts.add(std::u16string(text, length)); });
}

HostResult getLength(HostGlossaHandle text, uint32_t* length)
{
    return answer([&] { *length = static_cast<uint32_t>(valueOf(text).size()); });
}

HostResult copyText(HostGlossaHandle text, char16_t* out, uint32_t capacity)
{
    return answer([&] {
        // Text that is too long is cut to capacity - 1 units and still ends in a null. With a
        // capacity of 0 nothing is written and the handle isn't even looked at.
        if (capacity > 0)
            out[valueOf(text).copy(out, capacity - 1)] = u'\0';
    });
}

constexpr HostGlossaSuite kGlossaSuite = {
    .make = makeText,
    .release = freeHandle,
    .getLength = getLength,
    .copy = copyText,
};

// Only what the editor really translates is known here; defaults are for the other two ways.
HostResult lookUpText(HostPluginRef, const char* key, HostGlossaHandle* out)
{
    return answer([&] {
        const std::string_view text = key;
        const auto& translations = Editor::current().settings.translations;
        // Only the part before "=" is the key: "Open=Open file" looks up "Open". Without "=", find
        // gives npos and the whole text is used.
        const auto known = translations.find(std::string(text.substr(0, text.find('='))));
        if (known == translations.end())
            throw Refusal { kNoSuchValue };
        *out = handles().texts.add(known->second);
    });
}

constexpr HostGlossaDictionarySuite kDictionarySuite = { .make = lookUpText };

// Throws when there is no translation, so it must be called inside answer().
std::u16string translated(std::string_view text)
{
    if (auto translation = Editor::current().settings.translate(text))
        return *std::move(translation);
    throw Refusal { kNoSuchValue };
}

HostResult pathToAlias(const char16_t* path, HostAliasHandle* out)
{
    // Kept apart from failures because a missing file still gives an alias. The caller then gets
    // kFileNotFound together with a live handle, which it has to free.
    HostResult result = 0;
    const HostResult failure = answer([&] {
        if (!path || !*path)
            throw Refusal { kBadParameter };
        *out = handles().aliases.add({ path });
        if (GetFileAttributesW(path) == INVALID_FILE_ATTRIBUTES)
            result = kFileNotFound;
    });
    return failure ? failure : result;
}

HostResult aliasToPath(HostAliasHandle alias, char16_t* out, uint32_t capacity)
{
    return answer([&] {
        const std::u16string& path = valueOf(alias).path;
        // Refuses instead of cutting, as part of a path would name something else. A path of 10
        // units needs a capacity of 11 for the null.
        if (path.size() >= capacity)
            throw Refusal { kBadParameter };
        out[path.copy(out, path.size())] = u'\0';
    });
}

// The key starts with a byte for its length. The returned count includes the null: a key without a
// translation gives 1, and a capacity of 0 or a failure gives 0. Longer text is cut.
uint32_t localize(const uint8_t* key, uint32_t capacity, char16_t* out)
{
    uint32_t written = 0;
    answer([&] {
        if (capacity == 0)
            return;
        const std::string_view text(reinterpret_cast<const char*>(key + 1), *key);
        const auto translation = Editor::current().settings.translate(text).value_or(std::u16string());
        written = static_cast<uint32_t>(translation.copy(out, capacity - 1));
        out[written++] = u'\0';
    });
    return written;
}

HostResult getTranslationLength(const char* key, uint32_t* length)
{
    return answer([&] { *length = static_cast<uint32_t>(translated(key).size()); });
}

bool getTranslation(const char* key, char16_t* out, uint32_t capacity, bool terminate)
{
    return answer([&] {
        const std::u16string text = translated(key);
        // The null needs room only if it was asked for, so without it a text may fill the buffer
        // exactly.
        if (text.size() + terminate > capacity)
            throw Refusal { kBadParameter };
        char16_t* end = std::ranges::copy(text, out).out;
        if (terminate)
            *end = u'\0';
    }) == 0;
}

bool isDigit(char16_t unit)
{
    return unit >= u'0' && unit <= u'9';
}

// Takes the digits at the front, without leading zeros.
std::u16string_view takeNumber(std::u16string_view& text)
{
    const auto end = std::ranges::find_if_not(text, isDigit) - text.begin();
    std::u16string_view digits = text.substr(0, end);
    text.remove_prefix(end);
    // For a number of zeros only, the search gives npos, and min turns that into the whole length.
    // So "0" and "000" both become empty and compare as equal.
    digits.remove_prefix(std::min(digits.find_first_not_of(u'0'), digits.size()));
    return digits;
}

// Runs of digits compare by value and everything else unit by unit, so case matters. "img9" comes
// before "img10", while "a01" and "a1" are equal. Only the sign of the result has a meaning.
int32_t compareWithNumbers(const char16_t* first, const char16_t* second)
{
    std::u16string_view left = first, right = second;
    while (!left.empty() && !right.empty()) {
        if (isDigit(left.front()) && isDigit(right.front())) {
            const auto leftNumber = takeNumber(left), rightNumber = takeNumber(right);
            // Without leading zeros the longer number is the larger, and equal lengths compare
            // like text. No number is computed, so long runs of digits can't overflow.
            if (leftNumber.size() != rightNumber.size())
                return leftNumber.size() < rightNumber.size() ? -1 : 1;
            if (const int order = leftNumber.compare(rightNumber))
                return order;
            continue;
        }
        if (left.front() != right.front())
            return left.front() < right.front() ? -1 : 1;
        left.remove_prefix(1);
        right.remove_prefix(1);
    }
    // One side has run out: the shorter text comes first, and if both are empty they are equal.
    return left.empty() ? -int32_t { !right.empty() } : 1;
}

constexpr HostUtilitiesSuite kUtilitiesSuite = {
    .pathToAlias = pathToAlias,
    .aliasToPath = aliasToPath,
    .localize = localize,
    .getTranslationLength = getTranslationLength,
    .getTranslation = getTranslation,
    .compareWithNumbers = compareWithNumbers,
};

constexpr HostGlanceviewSuite kGlanceviewSuite = { .localize = localize };

}

std::span<const SuiteRow> textSuites()
{
    static constexpr SuiteRow rows[] = {
        { HostGlossaSuite::kName, 1, &kGlossaSuite },
        { HostGlossaDictionarySuite::kName, 1, &kDictionarySuite },
        { HostUtilitiesSuite::kName, 1, &kUtilitiesSuite },
        { HostUtilitiesSuite::kName, 2, &kUtilitiesSuite },
        { HostGlanceviewSuite::kName, 3, &kGlanceviewSuite },
    };
    return rows;
}

}
