/*
 * Measures and writes text with the font of a device context. Each call finds its context, checks
 * its arguments, and takes the widths from the typeface, so that measuring and drawing agree.
 * Drawing ends in writeLine(), which gets each line with its width and a point on the base line;
 * DrawTextW has a TextLayout split the text first.
 */
#include "standins/windows/text_drawing.h"

#include "standins/windows/drawing/text_painter.h"

BOOL GetTextMetricsW(HDC handle, TEXTMETRICW* metrics)
{
    const ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    if (!metrics)
        return refuse();
    // Weight, style and character set are those the font was described with; the sizes come from
    // the typeface.
    const LOGFONTW& font = context->state.font.object->description();
    const auto& [ascent, descent, averageWidth, greatestWidth] =
        context->state.font.object->typeface().measures();
    *metrics = { .tmHeight = ascent + descent,
        .tmAscent = ascent,
        .tmDescent = descent,
        .tmAveCharWidth = averageWidth,
        .tmMaxCharWidth = greatestWidth,
        .tmWeight = font.lfWeight,
        .tmDigitizedAspectX = 96,
        .tmDigitizedAspectY = 96,
        .tmFirstChar = u' ',
        .tmLastChar = 0xFFFD,
        .tmDefaultChar = 0xFFFD,
        .tmBreakChar = u' ',
        .tmItalic = font.lfItalic,
        .tmUnderlined = font.lfUnderline,
        .tmStruckOut = font.lfStrikeOut,
        .tmPitchAndFamily = font.lfPitchAndFamily,
        .tmCharSet = font.lfCharSet };
    return TRUE;
}

BOOL GetTextExtentPoint32W(HDC handle, const WCHAR* text, INT length, SIZE* size)
{
    const ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    if (length < 0 || (length && !text) || !size)
        return refuse();
    // The height is that of a line, whatever the letters are, so an empty text has a height too.
    Typeface& typeface = context->state.font.object->typeface();
    const Typeface::Measures& measures = typeface.measures();
    *size = { widthOf({ text, static_cast<std::size_t>(length) }, typeface),
        measures.ascent + measures.descent };
    return TRUE;
}

BOOL TextOutW(HDC handle, INT x, INT y, const WCHAR* text, INT length)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    if (length < 0 || (length && !text))
        return refuse();
    Typeface& typeface = context->state.font.object->typeface();
    const std::u16string_view shown(text, static_cast<std::size_t>(length));
    const INT width = widthOf(shown, typeface);
    // Nothing can be seen farther away, and the text needs room.
    x = pixelAt(x);
    y = pixelAt(y);
    const UINT alignment = context->state.textAlignment;
    // TA_CENTER includes the bit of TA_RIGHT, so it has to be compared as a whole and first. At
    // 100, a text 40 wide begins at 80 when centred and at 60 when aligned right.
    if ((alignment & TA_CENTER) == TA_CENTER)
        x -= width / 2;
    else if (alignment & TA_RIGHT)
        x -= width;
    // TA_BASELINE includes the bit of TA_BOTTOM and serves as the mask for both. The point moves
    // to the base line: with top alignment, 50 and an ascent of 12 give 62.
    if ((alignment & TA_BASELINE) == TA_TOP)
        y += typeface.measures().ascent;
    else if ((alignment & TA_BASELINE) == TA_BOTTOM)
        y -= typeface.measures().descent;
    // An ampersand is an ordinary character here, so no letter is marked as a mnemonic.
    writeLine(*context, { shown, width, std::nullopt }, { x, y });
    return TRUE;
}

INT DrawTextW(HDC handle, const WCHAR* text, INT length, RECT* rectangle, UINT format)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return 0;
    // A length of -1 stands for a text that ends with a zero. A null text is accepted only with
    // length 0.
    if (length < -1 || (length && !text) || !rectangle)
        return refuse();
    Typeface& typeface = context->state.font.object->typeface();
    const auto& measures = typeface.measures();
    const INT lineHeight = measures.ascent + measures.descent;
    const INT width = rectangle->right - rectangle->left;
    const std::u16string_view whole =
        length < 0 ? std::u16string_view(text) : std::u16string_view(text, static_cast<std::size_t>(length));
    const TextLayout layout(whole, format, width, typeface);
    const INT height = static_cast<INT>(layout.lines().size()) * lineHeight;
    // Only measures: the left and top stay, the other two sides move to fit the text, and nothing
    // is drawn. The old width has already served for wrapping.
    if (format & DT_CALCRECT) {
        rectangle->right = rectangle->left + layout.width();
        rectangle->bottom = rectangle->top + height;
        return height;
    }
    const INT left = pixelAt(rectangle->left);
    INT y = pixelAt(rectangle->top) + measures.ascent;
    for (const TextLayout::Line& line : layout.lines()) {
        // This is negative for a line wider than the rectangle. 120 in 100 gives -20, so a centred
        // line begins 10 to the left and sticks out on both sides.
        const INT rest = width - line.width;
        const INT indent = format & DT_CENTER ? rest / 2 : format & DT_RIGHT ? rest : 0;
        writeLine(*context, line, { left + indent, y }, rectangle);
        y += lineHeight;
    }
    return height;
}
