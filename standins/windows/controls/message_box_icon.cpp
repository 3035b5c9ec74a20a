/*
 * Draws the icon of a message box as a filled circle or triangle with a bold sign written over it.
 * The style picks a row of the table, GDI+ fills the shape with smooth edges, and GDI writes the
 * sign afterwards, since the shape would cover it.
 */
#include "standins/windows/controls/message_box_icon.h"

#include "standins/windows/device_context.h"
#include "standins/windows/gdiplus.h"
#include "standins/windows/message_box.h"
#include "standins/windows/text_drawing.h"
#include <algorithm>
#include <iterator>

namespace {

struct IconLook
{
    UINT style;
    ARGB color;
    COLORREF signColor;
    const WCHAR* sign;
    bool isTriangle;
};

constexpr IconLook kLooks[] = {
    { MB_ICONERROR, 0xFFC42B1C, RGB(255, 255, 255), u"\u00D7", false },
    { MB_ICONQUESTION, 0xFF0067C0, RGB(255, 255, 255), u"?", false },
    { MB_ICONWARNING, 0xFFFFC83D, RGB(0, 0, 0), u"!", true },
    { MB_ICONINFORMATION, 0xFF0067C0, RGB(255, 255, 255), u"i", false },
};

void fillShape(HDC context, const IconLook& look, const RECT& place)
{
    const float left = place.left, top = place.top, right = place.right, bottom = place.bottom;
    GpGraphics* graphics = nullptr;
    GpSolidFill* brush = nullptr;
    GdipCreateFromHDC(context, &graphics);
    GdipSetSmoothingMode(graphics, SmoothingModeAntiAlias);
    GdipCreateSolidFill(look.color, &brush);
    // Slanted shapes lie in the middle of pixels; this base is to be sharp.
    const float base = bottom - 0.5F;
    const GpPointF triangle[] = { { (left + right) / 2, top }, { right, base }, { left, base } };
    if (look.isTriangle)
        GdipFillPolygon(graphics, brush, triangle, 3, FillModeAlternate);
    else
        GdipFillEllipse(graphics, brush, left, top, right - left, bottom - top);
    GdipDeleteBrush(brush);
    GdipDeleteGraphics(graphics);
}

}

void drawMessageBoxIcon(HDC context, UINT style, const RECT& place)
{
    // The icon is a number in these four bits and not a set of flags: MB_ICONWARNING is 0x30 and
    // contains the bit of MB_ICONERROR, 0x10. So the whole value is compared.
    const auto look = std::ranges::find(kLooks, style & 0xF0, &IconLook::style);
    if (look == std::end(kLooks))
        return;
    fillShape(context, *look, place);

    // A negative height asks for the height of the characters instead of the whole line. A place
    // 32 high gives -24.
    const LOGFONTW description { .lfHeight = (place.top - place.bottom) * 3 / 4, .lfWeight = FW_BOLD };
    const HFONT font = CreateFontIndirectW(&description);
    const HGDIOBJ before = SelectObject(context, font);
    SetTextColor(context, look->signColor);
    SetBkMode(context, TRANSPARENT);
    TEXTMETRICW metrics = {};
    GetTextMetricsW(context, &metrics);
    RECT line = place;
    // The sign is centred by the height of its line. A triangle has more room near its base, so
    // its sign stands 3 pixels lower.
    line.top += (place.bottom - place.top - metrics.tmHeight) / 2 + (look->isTriangle ? 3 : 0);
    DrawTextW(context, look->sign, -1, &line, DT_CENTER | DT_SINGLELINE | DT_NOPREFIX);
    // The context has to let go of the font before it can be deleted.
    SelectObject(context, before);
    DeleteObject(font);
}
