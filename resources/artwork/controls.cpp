#include "resources/artwork/picture.h"
#include "resources/artwork/shapes.h"
#include <algorithm>

// Arrows, and the parts of buttons, sliders, scroll bars and dials.

namespace {

constexpr std::array kGlyphLooks = { Look::Normal, Look::Rollover, Look::Pressed, Look::Dark };
constexpr std::array kPushGlyphLooks = { Look::Normal, Look::Pressed, Look::Dark };
constexpr std::array kPlainGlyphLooks = { Look::Normal, Look::Dark };
constexpr std::array kButtonLooks = { Look::Normal, Look::Rollover, Look::Inactive, Look::Pressed };
constexpr std::array kPushLooks = { Look::Normal, Look::Pressed };

constexpr Color kGroove = 0xFFB4B4B4;
constexpr Color kThumb = 0xFFF0F0F0;
constexpr Color kTrack = 0x60808080;

void drawDisclosureChevron(Canvas& canvas)
{
    canvas.place(drawChevron, 4, 5, 9, 6);
}

void drawDisclosureTriangle(Canvas& canvas)
{
    canvas.place(drawTriangle, 1, 3, 10, 5);
}

// Three lines of a menu and the arrow that opens it.
void drawMenuMark(Canvas& canvas)
{
    const int step = canvas.height > 10 ? 3 : 2;
    const double top = (canvas.height - 2 * step - 1) / 2;
    for (int i = 0; i < 3; ++i)
        canvas.box(1, top + i * step, canvas.width - 9, 1).fill(canvas.palette.ink);
    canvas.place(drawTriangle, canvas.width - 7, (canvas.height - 3) / 2, 6, 3, kDown);
}

// Stands on a bar that is light in every theme, and elsewhere on the theme's own ground.
void drawBarMenuMark(Canvas& canvas)
{
    canvas.palette.ink = canvas.palette.edge;
    drawMenuMark(canvas);
}

// For a dark tab; the other is for a light one.
void drawLightMenuMark(Canvas& canvas)
{
    canvas.palette.ink = kWhite;
    drawMenuMark(canvas);
}

void drawPopupArrows(Canvas& canvas)
{
    drawTile(canvas);
    canvas.place(drawTriangle, 3, 4, 6, 3);
    canvas.place(drawTriangle, 3, 9, 6, 3, kDown);
}

// Points up with its head.
void drawSliderThumb(Canvas& canvas)
{
    const double right = canvas.width - 0.5;
    const double bottom = canvas.height - 0.5;
    const double shoulder = canvas.width / 2;
    canvas
        .polygon({ { canvas.width / 2, 0.7 }, { right, shoulder }, { right, bottom }, { 0.5, bottom },
            { 0.5, shoulder } })
        .fill(canvas.palette.face, canvas.palette.edge);
}

// Grooves and thumbs are put together from a left end, a middle that is stretched, and a right end. What
// would lie in the next piece is cut off.
template <Color Fill> void drawEnd(Canvas& canvas)
{
    const double corner = std::min(canvas.width, canvas.height / 4);
    canvas.box(0.5, 0.5, canvas.width + 20, canvas.height - 1, corner).fill(Fill, canvas.palette.edge);
}

template <Color Fill> void drawMiddle(Canvas& canvas)
{
    canvas.box(-10, 0.5, canvas.width + 20, canvas.height - 1).fill(Fill, canvas.palette.edge);
}

void drawTrack(Canvas& canvas)
{
    canvas.box(0, 0, canvas.width, canvas.height).fill(kTrack);
}

void drawGrip(Canvas& canvas)
{
    for (double x = 0; x < canvas.width; x += 3)
        canvas.box(x, 4, 1, canvas.height - 8).fill(kLine);
}

void drawDial(Canvas& canvas)
{
    const double middle = canvas.width / 2;
    canvas.circle({ middle, middle }, middle - 0.5).fill(canvas.palette.face, canvas.palette.edge);
}

void drawCheckBoxes(Canvas& canvas)
{
    for (const int x : { 0, 14, 28 })
        canvas.place(drawTile, x + 1, 1, 12, 12);
    canvas.line({ { 18, 7 }, { 20, 9.5 }, { 24, 4.5 } }).stroke(canvas.palette.ink, 2);
    canvas.place(drawMinus, 32, 4, 6, 6);
}

void drawRadioButtons(Canvas& canvas)
{
    canvas.place(drawDial, 1, 1, 12, 12);
    canvas.place(drawDial, 15, 1, 12, 12);
    canvas.circle({ 21, 7 }, 3).fill(canvas.palette.ink);
}

void drawEditFrame(Canvas& canvas)
{
    canvas.box(0.5, 0.5, canvas.width - 1, canvas.height - 1).stroke(kLine);
}

constexpr Picture kPictures[] = {
    { "PopupUpArrowLg", 10, 5, drawTriangle, kUp, kGlyphLooks },
    { "PopupUpArrowMd", 8, 4, drawTriangle, kUp, kGlyphLooks },
    { "PopupUpArrowSm", 6, 3, drawTriangle, kUp, kGlyphLooks },
    { "PopupRtArrowLg", 5, 10, drawTriangle, kRight, kGlyphLooks },
    { "PopupRtArrowMd", 4, 8, drawTriangle, kRight, kGlyphLooks },
    { "PopupRtArrowSm", 3, 6, drawTriangle, kRight, kGlyphLooks },
    { "PopupDnArrowLg", 10, 5, drawTriangle, kDown, kGlyphLooks },
    { "PopupDnArrowMd", 8, 4, drawTriangle, kDown, kGlyphLooks },
    { "PopupDnArrowSm", 6, 3, drawTriangle, kDown, kGlyphLooks },
    { "PopupLfArrowLg", 5, 10, drawTriangle, kLeft, kGlyphLooks },
    { "PopupLfArrowMd", 4, 8, drawTriangle, kLeft, kGlyphLooks },
    { "PopupLfArrowSm", 3, 6, drawTriangle, kLeft, kGlyphLooks },
    { "DiscloseChevronDown", 17, 16, drawDisclosureChevron, kDown, kPlainGlyphLooks },
    { "DiscloseChevronUp", 17, 16, drawDisclosureChevron, kUp, kPlainGlyphLooks },
    { "DiscloseDown", 12, 12, drawDisclosureTriangle, kDown, kPlainGlyphLooks },
    { "DiscloseRight", 12, 12, drawDisclosureTriangle, kRight, kPlainGlyphLooks },
    { "ZoomPlus", 10, 10, drawPlus, kUp, kPushGlyphLooks },
    { "ZoomMinus", 10, 10, drawMinus, kUp, kPushGlyphLooks },
    { "FENFlyout", 18, 13, drawMenuMark, kUp, kGlyphLooks },
    { "IconTabFlyout", 14, 7, drawBarMenuMark, kUp, kGlyphLooks },
    { "TabOptionFlyout", 14, 9, drawMenuMark, kUp, kGlyphLooks },
    { "Tb2OptionFlyout", 14, 9, drawMenuMark, kUp, kGlyphLooks },
    { "FenTabFlyoutD", 14, 9, drawMenuMark },
    { "FenTabFlyoutL", 14, 9, drawLightMenuMark },

    { "Plus", 16, 16, drawButton<drawPlus, 8> },
    { "Minus", 16, 16, drawButton<drawMinus, 8> },
    { "Flyout", 16, 16, drawButton<drawTriangle, 8, 4>, kRight },
    { "FlyoutX", 16, 16, drawButton<drawCross, 8> },
    { "UpDnPopupArrows", 12, 16, drawPopupArrows, kUp, kPushLooks },
    { "CheckBoxes", 42, 14, drawCheckBoxes },
    { "RadioButtons", 28, 14, drawRadioButtons },
    { "EditFrame", 16, 16, drawEditFrame },
    { "Dial", 36, 36, drawDial },
    { "DialHub", 8, 8, drawDial },

    { "SliderUpButtonLg", 9, 16, drawSliderThumb, kUp, kButtonLooks },
    { "SliderRtButtonLg", 16, 9, drawSliderThumb, kRight, kButtonLooks },
    { "SliderDnButtonLg", 9, 16, drawSliderThumb, kDown, kButtonLooks },
    { "SliderLfButtonLg", 16, 9, drawSliderThumb, kLeft, kButtonLooks },
    { "SliderUpButtonSm", 7, 11, drawSliderThumb, kUp, kButtonLooks },
    { "SliderRtButtonSm", 11, 7, drawSliderThumb, kRight, kButtonLooks },
    { "SliderDnButtonSm", 7, 11, drawSliderThumb, kDown, kButtonLooks },
    { "SliderLfButtonSm", 11, 7, drawSliderThumb, kLeft, kButtonLooks },
    { "Slider2UpButton", 9, 16, drawTile, kUp, kButtonLooks },
    { "Slider2RtButton", 16, 9, drawTile, kRight, kButtonLooks },
    { "Slider2DnButton", 9, 16, drawTile, kDown, kButtonLooks },
    { "Slider2LfButton", 16, 9, drawTile, kLeft, kButtonLooks },
    { "Slider3UpButton", 13, 12, drawSliderThumb, kUp, kButtonLooks },
    { "Slider3RtButton", 12, 13, drawSliderThumb, kRight, kButtonLooks },
    { "Slider3DnButton", 13, 12, drawSliderThumb, kDown, kButtonLooks },
    { "Slider3LfButton", 12, 13, drawSliderThumb, kLeft, kButtonLooks },

    { "SliderGrooveLeft", 2, 4, drawEnd<kGroove> },
    { "SliderGrooveHMid", 4, 4, drawMiddle<kGroove> },
    { "SliderGrooveRight", 2, 4, drawEnd<kGroove>, kDown },
    { "SliderGrooveTop", 4, 2, drawEnd<kGroove>, kRight },
    { "SliderGrooveVMid", 4, 4, drawMiddle<kGroove>, kRight },
    { "SliderGrooveBottom", 4, 2, drawEnd<kGroove>, kLeft },
    { "Slider2GrooveLeft", 1, 4, drawEnd<kGroove> },
    { "Slider2GrooveHMid", 4, 4, drawMiddle<kGroove> },
    { "Slider2GrooveRight", 1, 4, drawEnd<kGroove>, kDown },
    { "Slider2GrooveTop", 4, 1, drawEnd<kGroove>, kRight },
    { "Slider2GrooveVMid", 4, 4, drawMiddle<kGroove>, kRight },
    { "Slider2GrooveBottom", 4, 1, drawEnd<kGroove>, kLeft },
    { "Slider3GrooveLeft", 3, 6, drawEnd<kGroove> },
    { "Slider3GrooveHMid", 4, 6, drawMiddle<kGroove> },
    { "Slider3GrooveRight", 3, 6, drawEnd<kGroove>, kDown },
    { "Slider3GrooveTop", 6, 3, drawEnd<kGroove>, kRight },
    { "Slider3GrooveVMid", 6, 4, drawMiddle<kGroove>, kRight },
    { "Slider3GrooveBottom", 6, 3, drawEnd<kGroove>, kLeft },

    { "BSB1H_Track", 16, 16, drawTrack },
    { "BSB1H_ThumbLeft", 6, 16, drawEnd<kThumb> },
    { "BSB1H_ThumbMid", 4, 16, drawMiddle<kThumb> },
    { "BSB1H_ThumbRight", 6, 16, drawEnd<kThumb>, kDown },
    { "BSB1H_Grip", 7, 16, drawGrip },
    { "BSB1H_BtnLeft", 16, 16, drawButton<drawTriangle, 8, 4>, kLeft, kButtonLooks },
    { "BSB1H_BtnRight", 16, 16, drawButton<drawTriangle, 8, 4>, kRight, kButtonLooks },
    { "BSB1V_Track", 16, 16, drawTrack },
    { "BSB1V_ThumbTop", 16, 6, drawEnd<kThumb>, kRight },
    { "BSB1V_ThumbMid", 16, 4, drawMiddle<kThumb>, kRight },
    { "BSB1V_ThumbBottom", 16, 6, drawEnd<kThumb>, kLeft },
    { "BSB1V_Grip", 16, 7, drawGrip, kRight },
    { "BSB1V_BtnUp", 16, 16, drawButton<drawTriangle, 8, 4>, kUp, kButtonLooks },
    { "BSB1V_BtnDown", 16, 16, drawButton<drawTriangle, 8, 4>, kDown, kButtonLooks },
    { "SBH_Background", 12, 12, drawTrack },
    { "SBH_ThumbLeft", 4, 12, drawEnd<kThumb> },
    { "SBH_ThumbMid", 4, 12, drawMiddle<kThumb> },
    { "SBH_ThumbRight", 4, 12, drawEnd<kThumb>, kDown },
    { "SBH_BtnLeft", 12, 12, drawButton<drawTriangle, 6, 3>, kLeft, kButtonLooks },
    { "SBH_BtnRight", 12, 12, drawButton<drawTriangle, 6, 3>, kRight, kButtonLooks },
    { "SBV_Background", 12, 12, drawTrack },
    { "SBV_ThumbTop", 12, 4, drawEnd<kThumb>, kRight },
    { "SBV_ThumbMid", 12, 4, drawMiddle<kThumb>, kRight },
    { "SBV_ThumbBottom", 12, 4, drawEnd<kThumb>, kLeft },
    { "SBV_BtnUp", 12, 12, drawButton<drawTriangle, 6, 3>, kUp, kButtonLooks },
    { "SBV_BtnDown", 12, 12, drawButton<drawTriangle, 6, 3>, kDown, kButtonLooks },
};

}

std::span<const Picture> controlPictures()
{
    return kPictures;
}
