#include "standins/host/model/fonts.h"

#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include <algorithm>
#include <filesystem>
#include <ft2build.h>

#include FT_FREETYPE_H

namespace host {

namespace {

class Face
{
public:
    explicit Face(const std::string& file)
    {
        static const FT_Library library = [] {
            FT_Library made = nullptr;
            FT_Init_FreeType(&made);
            return made;
        }();
        if (!library || FT_New_Face(library, file.c_str(), 0, &m_face))
            m_face = nullptr;
    }
    ~Face()
    {
        if (m_face)
            FT_Done_Face(m_face);
    }
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    explicit operator bool() const { return m_face; }
    FT_Face operator->() const { return m_face; }
    operator FT_Face() const { return m_face; }

private:
    FT_Face m_face = nullptr;
};

std::vector<Font> findFonts()
{
    std::vector<Font> fonts;
    std::error_code isMissing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("/usr/share/fonts", isMissing)) {
        const std::string extension = entry.path().extension();
        if (extension != ".ttf" && extension != ".otf")
            continue;
        const Face face(entry.path());
        const char* name = face ? FT_Get_Postscript_Name(face) : nullptr;
        if (name && face->family_name && face->style_name)
            fonts.push_back(
                { entry.path(), toUtf16(name), toUtf16(face->family_name), toUtf16(face->style_name) });
    }
    std::ranges::sort(fonts, {}, &Font::name);
    return fonts;
}

std::optional<std::vector<Font>>& knownFonts()
{
    static auto& fonts = *new std::optional<std::vector<Font>>;
    return fonts;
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
        fonts = findFonts();
    return *fonts;
}

const Font* defaultFont()
{
    if (const Font* usual = findFont(u"DejaVuSans"))
        return usual;
    return installedFonts().empty() ? nullptr : &installedFonts().front();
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
    knownFonts().reset();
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

LineExtent measureLine(const Font& font, std::u16string_view line)
{
    const Face face(font.file);
    LineExtent extent;
    if (!face)
        return extent;
    bool isFirst = true;
    for (const char16_t letter : line) {
        if (FT_Load_Char(face, letter, FT_LOAD_NO_SCALE))
            continue;
        const FT_Glyph_Metrics& metrics = face->glyph->metrics;
        const auto share = [&](FT_Pos length) { return static_cast<double>(length) / face->units_per_EM; };
        if (metrics.width > 0 && metrics.height > 0) {
            const double left = extent.advance + share(metrics.horiBearingX);
            const double top = -share(metrics.horiBearingY);
            if (std::exchange(isFirst, false))
                extent.left = left, extent.top = top, extent.bottom = top;
            extent.top = std::min(extent.top, top);
            extent.right = left + share(metrics.width);
            extent.bottom = std::max(extent.bottom, top + share(metrics.height));
        }
        extent.advance += share(metrics.horiAdvance);
    }
    return extent;
}

}
