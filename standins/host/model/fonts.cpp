/*
 * Finds the fonts in a folder, looks them up by name and measures lines of text with them. The
 * sorted list of fonts and the meters are shared by the whole process: the list is made at the
 * first request, a meter when its font is first measured. describeFonts() throws both away and
 * searches again, so pointers and references to fonts or meters must not be kept across it.
 */
#include "standins/host/model/fonts.h"

#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include <algorithm>
#include <filesystem>

namespace host {

std::vector<Font> findFonts(const std::string& folder)
{
    std::vector<Font> fonts;
    std::error_code isMissing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, isMissing)) {
        const std::string extension = entry.path().extension();
        if (extension != ".ttf" && extension != ".otf")
            continue;
        const auto file = openFontFile(entry.path());
        // A file that cannot be opened gets empty names here, and the next check leaves it out.
        const auto [name, family, style] = file ? file->names() : FontFile::Names();
        if (!name.empty() && !family.empty() && !style.empty())
            fonts.push_back({ entry.path(), toUtf16(name), toUtf16(family), toUtf16(style) });
    }
    // Keeps the list from ever being empty, which defaultFont() needs for its front().
    if (fonts.empty())
        fonts.push_back({ "", u"BuiltIn-Regular", u"Built-in", u"Regular" });
    std::ranges::sort(fonts, {}, &Font::name);
    return fonts;
}

namespace {

std::optional<std::vector<Font>>& knownFonts()
{
    // Allocated and not freed, so that the list can still be used while other static objects are
    // destroyed at exit.
    static auto& fonts = *new std::optional<std::vector<Font>>;
    return fonts;
}

using Meters = std::unordered_map<std::string, LineMeter>;

// By file.
Meters& knownMeters()
{
    static auto& meters = *new Meters;
    return meters;
}

template <class Predicate> const Font* findFontWhere(Predicate isMeant)
{
    const auto font = std::ranges::find_if(installedFonts(), isMeant);
    return font != installedFonts().end() ? &*font : nullptr;
}

}

const std::vector<Font>& installedFonts()
{
    auto& fonts = knownFonts();
    if (!fonts)
        fonts = findFonts("/usr/share/fonts");
    return *fonts;
}

const Font& defaultFont()
{
    const Font* usual = findFont(u"DejaVuSans");
    return usual ? *usual : installedFonts().front();
}

const Font* findFont(std::u16string_view postScriptName)
{
    return findFontWhere([&](const Font& font) { return font.postScriptName == postScriptName; });
}

const Font* findFont(std::u16string_view family, std::u16string_view style)
{
    return findFontWhere([&](const Font& font) { return font.family == family && font.style == style; });
}

Value describeFonts()
{
    // Without the reset, installedFonts() below would return the old list. The meters go too, as
    // they hold font files opened earlier.
    knownFonts().reset();
    knownMeters().clear();
    List names, postScriptNames, families, styles;
    for (const Font& font : installedFonts()) {
        names.items.push_back(font.name());
        postScriptNames.items.push_back(font.postScriptName);
        families.items.push_back(font.family);
        styles.items.push_back(font.style);
    }
    return Object { typeID("fontList"),
        { { typeID("fontName"), std::move(names) },
            { typeID("fontPostScriptName"), std::move(postScriptNames) },
            { typeID("fontFamilyName"), std::move(families) },
            { typeID("fontStyleName"), std::move(styles) } } };
}

FontFile::Extent LineMeter::extentOf(char16_t letter) const
{
    if (m_font)
        return m_font->extentOf(letter);
    // The built-in letters are 7 wide at size 11, so at size 22 ten of them advance by 10 * 7 / 11
    // * 22 = 140.
    constexpr double kSize = 11, kAdvance = 7 / kSize;
    return letter == u' ' ? FontFile::Extent { 0, 0, 0, 0, kAdvance }
                          : FontFile::Extent { 1 / kSize, -7 / kSize, 6 / kSize, 0, kAdvance };
}

LineExtent LineMeter::measure(std::u16string_view line)
{
    LineExtent extent;
    bool isFirst = true;
    for (const char16_t unit : line) {
        const auto [found, isNew] = m_letters.try_emplace(unit);
        const FontFile::Extent& letter = found->second;
        if (isNew)
            found->second = extentOf(unit);
        if (!letter.isBlank()) {
            // The first letter that is not blank sets the edges; starting from 0 would count the
            // base line in. With the built-in face, " A" has its left edge at 7/11 + 1/11 = 8/11,
            // its right one at 13/11, and an advance of 14/11. A line of blanks has nothing but an
            // advance.
            if (std::exchange(isFirst, false))
                extent.left = extent.advance + letter.left, extent.top = extent.bottom = letter.top;
            extent.top = std::min(extent.top, letter.top);
            extent.right = extent.advance + letter.right;
            extent.bottom = std::max(extent.bottom, letter.bottom);
        }
        extent.advance += letter.advance;
    }
    return extent;
}

LineMeter& meterOf(const Font& font)
{
    constexpr std::size_t kMostOpen = 20;
    Meters& meters = knownMeters();
    const auto known = meters.find(font.file);
    if (known != meters.end())
        return known->second;
    // All meters go at once, which ends the references handed out before. It happens ahead of the
    // insertion, so the new meter stays.
    if (meters.size() >= kMostOpen)
        meters.clear();
    return meters.emplace(font.file, font).first->second;
}

}
