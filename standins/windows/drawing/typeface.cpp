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
    // Plain, bold, italic and bold italic.
    std::array<const char*, 4> files;
};

const Family kMonospaced { { u"Courier", u"Consolas", u"Lucida Console" },
    { "DejaVuSansMono", "DejaVuSansMono-Bold", "DejaVuSansMono-Oblique", "DejaVuSansMono-BoldOblique" } };
const Family kSerif { { u"Times", u"Georgia", u"Cambria", u"Garamond" },
    { "DejaVuSerif", "DejaVuSerif-Bold", "DejaVuSerif-Italic", "DejaVuSerif-BoldItalic" } };
// The letters of interfaces are narrow.
const Family kSans { {},
    { "DejaVuSansCondensed", "DejaVuSansCondensed-Bold", "DejaVuSansCondensed-Oblique",
        "DejaVuSansCondensed-BoldOblique" } };

const Family& familyOf(const LOGFONTW& description)
{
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
    const std::size_t style = (description.lfWeight >= FW_BOLD) + (description.lfItalic ? 2 : 0);
    const std::string file =
        std::string("/usr/share/fonts/truetype/dejavu/") + familyOf(description).files[style] + ".ttf";
    const INT size = description.lfHeight > 0 ? OutlineFace::sizeForLineHeight(file, height) : height;
    static auto& faces = *new std::map<std::pair<std::string, INT>, std::shared_ptr<Typeface>>;
    auto& face = faces[{ file, size }];
    if (!face)
        face = OutlineFace::open(file, size);
    return face;
}

std::shared_ptr<Typeface> findBuiltInFace(INT height, bool isBold)
{
    constexpr double kUsualHeight = 11;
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
