/*
 * Picks a face for a font description. findTypeface settles the height, tries an outline face if
 * real fonts are switched on, and otherwise, or if that gives null, takes the built-in one. Both
 * finders keep their faces in maps, so equal requests share one Typeface. Switching real fonts
 * affects later searches, not faces already handed out.
 */
#include "standins/windows/drawing/typeface.h"

#include "standins/windows/drawing/built_in_face.h"
#include "standins/windows/drawing/outline_face.h"
#include "standins/windows/gdi_objects.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <map>
#include <string_view>

namespace {

bool isEveryFontReal = false;

struct Family
{
    // The beginnings of the names that it stands for.
    std::initializer_list<std::u16string_view> names;
    std::string folder;
    // Plain, bold, italic and bold italic.
    std::array<const char*, 4> files;
};

const std::string kFonts = "/usr/share/fonts/";
const Family kMonospaced { { u"Courier", u"Consolas", u"Lucida Console" }, kFonts + "truetype/dejavu/",
    { "DejaVuSansMono.ttf", "DejaVuSansMono-Bold.ttf", "DejaVuSansMono-Oblique.ttf",
        "DejaVuSansMono-BoldOblique.ttf" } };
const Family kSerif { { u"Times", u"Georgia", u"Cambria", u"Garamond" }, kFonts + "truetype/dejavu/",
    { "DejaVuSerif.ttf", "DejaVuSerif-Bold.ttf", "DejaVuSerif-Italic.ttf", "DejaVuSerif-BoldItalic.ttf" } };
// Made for the small letters of interfaces.
const Family kSans { {}, kFonts + "opentype/inter/",
    { "Inter-Regular.otf", "Inter-Bold.otf", "Inter-Italic.otf", "Inter-BoldItalic.otf" } };

const Family& familyOf(const LOGFONTW& description)
{
    // The two lowest bits hold the pitch. It goes before the name, so a fixed-pitch "Times" is
    // monospaced as well.
    if ((description.lfPitchAndFamily & 3) == FIXED_PITCH)
        return kMonospaced;
    const std::u16string_view wanted = description.lfFaceName;
    for (const Family* family : { &kMonospaced, &kSerif })
        if (std::ranges::any_of(family->names, [&](const auto& name) { return wanted.starts_with(name); }))
            return *family;
    return kSans;
}

std::shared_ptr<Typeface> findOutlineFace(const LOGFONTW& description, INT height)
{
    // Bold counts 1 and italic 2, which gives the index in Family::files: bold italic is 3.
    const std::size_t style = (description.lfWeight >= FW_BOLD) + (description.lfItalic ? 2 : 0);
    const Family& family = familyOf(description);
    const std::string file = family.folder + family.files[style];
    // A positive lfHeight is the height of the whole line and has to be converted; a negative one
    // already gives the size of the letters.
    const INT size = description.lfHeight > 0 ? OutlineFace::sizeForLineHeight(file, height) : height;
    static auto& faces = *new std::map<std::pair<std::string, INT>, std::shared_ptr<Typeface>>;
    auto& face = faces[{ file, size }];
    // A null result stays in the map as null, so the file is tried again at the next request.
    if (!face)
        face = OutlineFace::open(file, size);
    return face;
}

std::shared_ptr<Typeface> findBuiltInFace(INT height, bool isBold)
{
    constexpr double kUsualHeight = 11;
    // Rounds to whole multiples of the usual height: 16 gives 1, 17 gives 2, and 5 would give 0
    // but is raised to 1.
    const INT size = std::max(static_cast<INT>(std::lround(height / kUsualHeight)), 1);
    static auto& faces = *new std::map<std::pair<INT, bool>, std::shared_ptr<Typeface>>;
    auto& face = faces[{ size, isBold }];
    if (!face)
        face = std::make_shared<BuiltInFace>(size, isBold);
    return face;
}

}

std::shared_ptr<Typeface> findTypeface(const LOGFONTW& description)
{
    constexpr INT kDefaultHeight = 12;
    constexpr INT kGreatestHeight = 1000;
    // The lower bound is applied before std::abs, because the smallest negative integer has no
    // positive counterpart.
    const INT height = description.lfHeight
        ? std::min(std::abs(std::max(description.lfHeight, -kGreatestHeight)), kGreatestHeight)
        : kDefaultHeight;
    auto real = isEveryFontReal ? findOutlineFace(description, height) : nullptr;
    return real ? real : findBuiltInFace(height, description.lfWeight >= FW_BOLD);
}

bool areFontsReal()
{
    return isEveryFontReal;
}

void setFontsReal(bool areReal)
{
    isEveryFontReal = areReal;
}
