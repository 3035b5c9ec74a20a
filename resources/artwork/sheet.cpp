/*
 * Lays out the pictures in rows on one sheet per theme and saves each sheet in the folder. For
 * each picture the looks are first narrowed to those that suit the ground, then pasted from left
 * to right. Positions are counted before scaling.
 */
#include "resources/artwork/sheet.h"
#include <algorithm>

namespace {

struct Theme
{
    const char* file;
    Color ground;
    Look normal;
};

constexpr Theme kThemes[] = {
    { "lightest.png", 0xFFF0F0F0, Look::Normal },
    { "light.png", 0xFFB8B8B8, Look::Normal },
    { "dark.png", 0xFF535353, Look::Dark },
    { "darkest.png", 0xFF323232, Look::Dark },
};

constexpr int kWidth = 640;
constexpr int kHeight = 330;
constexpr int kGap = 5;

// Only the fitting one of the looks for a light and for a dark ground.
std::vector<Look> looksIn(const Theme& theme, const Picture& picture)
{
    std::vector<Look> looks(picture.looks.begin(), picture.looks.end());
    // On a dark ground a picture with a dark look loses its normal one; without a dark look it
    // keeps the normal one as a stand-by. Rollover, inactive and pressed stay either way.
    if (std::ranges::count(looks, theme.normal))
        std::erase_if(looks,
            [&](Look look) { return look != theme.normal && (look == Look::Normal || look == Look::Dark); });
    else
        std::erase(looks, Look::Dark);
    return looks;
}

Canvas drawSheet(const Theme& theme, const std::vector<Picture>& pictures, int scale)
{
    Canvas sheet(kWidth, kHeight, scale, {});
    sheet.box(0, 0, kWidth, kHeight).fill(theme.ground);
    int x = kGap;
    int y = kGap;
    int rowHeight = 0;
    for (const Picture& picture : pictures) {
        for (const Look look : looksIn(theme, picture)) {
            // The gap at the right edge counts too: a picture 16 wide fits up to x = 619, as 619 +
            // 16 + 5 = 640. The new row starts below the tallest picture of the last.
            if (x + picture.width + kGap > kWidth) {
                x = kGap;
                y += rowHeight + kGap;
                rowHeight = 0;
            }
            sheet.paste(picture.draw(look, scale), x, y);
            x += picture.width + kGap;
            rowHeight = std::max(rowHeight, picture.height);
        }
    }
    return sheet;
}

}

void writeSheets(const std::string& folder, const std::vector<Picture>& pictures, int scale)
{
    for (const Theme& theme : kThemes)
        drawSheet(theme, pictures, scale).save(folder + "/" + theme.file);
}
