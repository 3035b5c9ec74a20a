#pragma once

#include "framework/core/text/string.h"
#include "framework/core/values/numbers.h"
#include "framework/drawing/graphics_port.h"
#include "framework/drawing/region.h"
#include "framework/platform/brush.h"
#include "framework/platform/font.h"
#include "framework/platform/pen.h"

namespace Zalmo {

class CBasicPixmap;
class CDCStateSaver;
class CIconHandle;
class CPictureImage;
class CSystemBitmap;

// How text is coloured and measured.
enum TextFlag : uint32_t {
    kTextDisabled = 0x02,
    kTextWraps = 0x04, // getTextSize breaks lines at the width
    kTextInBrushColor = 0x08,
    kTextInPenColor = 0x10,
    kTextHasMnemonic = 0x20, // "&" marks one
    kTextHidesMnemonic = 0x40,
};

enum class HorizontalAlignment : int32_t { Left = 1, Center = 2, Right = 3 };
enum class VerticalAlignment : int32_t { Top = 1, Center = 2, Bottom = 3 };

// What of a line lies at the given height; the line includes the font's external leading, the cell does not.
enum class TextAnchor : int32_t { LineTop, CellTop, CellMiddle, Baseline, CellBottom, LineBottom };

// Which part of a text makes room for the ellipsis.
enum class Truncation : int32_t { None, Start, Middle, End };

// Where a picture goes: 0 puts its left or top edge on the point, 0.5 its middle, and 1 its other edge.
struct PictureAnchor
{
    CPoint point;
    double x = 0;
    double y = 0;
    double (*round)(double) = roundToNearest;

    CRect place(CPoint size) const;
};

struct FontMetrics
{
    int32_t ascent = 0;
    int32_t descent = 0;
    int32_t externalLeading = 0;
    int32_t maximumWidth = 0;

    constexpr int32_t lineHeight() const { return ascent + descent + externalLeading; }
};

// Draws over one device context of the system. The port keeps what it draws with: a brush, a pen, a
// background and a font; whatever is drawn with another one makes that the port's own. One draws in logical
// units counted from the port's origin, which is the point that its top left corner stands for.
class CSystemPort : public CGraphicsPort
{
public:
    virtual HDC getDC() = 0;
    // From 0, 0; the drawing bounds are moved by the origin.
    virtual CRect getBounds() = 0;
    virtual CRect getDrawingBounds() = 0;
    virtual CPoint getScreenOrigin() { return {}; }
    // Starts afresh: the whole port, from 0, 0.
    virtual HDC beginDrawing();
    virtual void finishDrawing() { }
    virtual int32_t getDepth() { return 32; }
    bool isColor() { return getDepth() > 1; }
    bool isIndexed() { return getDepth() < 9; }
    float getDeviceScale();

    virtual CPoint getOrigin();
    virtual void setOrigin(CPoint origin);
    void moveOrigin(CPoint delta);
    void moveOriginBack(CPoint delta);
    void resetOrigin() { setOrigin({}); }
    virtual CRegion getClip();
    virtual void setClip(const CRegion& clip);
    void resetClip() { setClip(CRegion(getDrawingBounds())); }
    virtual void setOriginAndClip(CPoint origin, const CRegion& clip);
    void resetOriginAndClip();

    void drawingToLocal(CPoint& point);
    void drawingToLocal(CRect& rect);
    void drawingToLocal(CRegion& region);
    void localToDrawing(CPoint& point);
    void localToDrawing(CRect& rect);
    void localToDrawing(CRegion& region);

    // Takes away what is selected into the context: drawing that goes by the system's colours starts so.
    virtual HDC resetDC();
    virtual void setBrush(const CBrush& brush);
    virtual void setPen(const CPen& pen);
    virtual void setBrushAndPen(const CBrush& brush, const CPen& pen);
    virtual void setBackground(const CBrush& background);
    virtual void setFont(const CFont& font);
    const CBrush& getBrush() const { return m_brush; }
    const CPen& getPen() const { return m_pen; }
    const CFont& getFont() const { return m_font; }
    // Where patterns of 8 x 8 pixels begin.
    virtual void setPatternOrigin(int32_t x, int32_t y);
    virtual void resetPatternOrigin() { setPatternOrigin(0, 0); }

    // Lines. Their last pixel is drawn too.
    virtual void drawLineWithPen(int32_t x1, int32_t y1, int32_t x2, int32_t y2, const CPen& pen);
    void moveTo(int32_t x, int32_t y) { m_penPosition = { x, y }; }
    void moveTo(CPoint point) { m_penPosition = point; }
    void lineTo(int32_t x, int32_t y) { drawLine(m_penPosition, { x, y }); }
    void lineTo(CPoint point) { drawLine(m_penPosition, point); }
    void line(int32_t dx, int32_t dy) { lineTo(m_penPosition.x + dx, m_penPosition.y + dy); }
    void line(CPoint delta) { line(delta.x, delta.y); }
    void drawLine(CPoint from, CPoint to, const CPen& pen);
    void drawLine(CPoint from, CPoint to) { drawLine(from, to, CPen(m_pen)); }
    void drawLine(int32_t x1, int32_t y1, int32_t x2, int32_t y2, const CPen& pen)
    {
        drawLine(CPoint(x1, y1), CPoint(x2, y2), pen);
    }
    void drawLine(int32_t x1, int32_t y1, int32_t x2, int32_t y2)
    {
        drawLine(CPoint(x1, y1), CPoint(x2, y2));
    }

    // Shapes: filled with the brush, outlined with the pen, or else erased. What is missing is left out.
    struct Paint
    {
        const CBrush* brush = nullptr;
        const CPen* pen = nullptr;
        const CBrush* eraser = nullptr;
    };
    struct Corner
    {
        int32_t width;
        int32_t height = -1; // as the width
    };
    virtual void drawRect(const CRect& rect, Paint paint);
    virtual void drawOval(const CRect& rect, Paint paint);
    virtual void drawRoundRect(const CRect& rect, Corner corner, Paint paint);
    virtual void drawRegion(const CRegion& region, Paint paint);

    void fillRect(const CRect& rect, const CBrush& brush) { drawRect(rect, { &brush }); }
    void paintRect(const CRect& rect) { drawRect(rect, own(kBrush)); }
    void frameRect(const CRect& rect, const CPen& pen) { drawRect(rect, { nullptr, &pen }); }
    void frameRect(const CRect& rect) { drawRect(rect, own(kPen)); }
    void drawRect(const CRect& rect, const CBrush& brush, const CPen& pen)
    {
        drawRect(rect, { &brush, &pen });
    }
    void drawRect(const CRect& rect) { drawRect(rect, own(kBrush | kPen)); }
    void eraseRect(const CRect& rect, const CBrush& brush) { drawRect(rect, { nullptr, nullptr, &brush }); }
    void eraseRect(const CRect& rect) { drawRect(rect, own(kBackground)); }
    void invertRect(const CRect& rect) { fillRect(rect, invertingBrush()); }

    void fillOval(const CRect& rect, const CBrush& brush) { drawOval(rect, { &brush }); }
    void paintOval(const CRect& rect) { drawOval(rect, own(kBrush)); }
    void frameOval(const CRect& rect, const CPen& pen) { drawOval(rect, { nullptr, &pen }); }
    void frameOval(const CRect& rect) { drawOval(rect, own(kPen)); }
    void drawOval(const CRect& rect, const CBrush& brush, const CPen& pen)
    {
        drawOval(rect, { &brush, &pen });
    }
    void drawOval(const CRect& rect) { drawOval(rect, own(kBrush | kPen)); }
    void eraseOval(const CRect& rect, const CBrush& brush) { drawOval(rect, { nullptr, nullptr, &brush }); }
    void eraseOval(const CRect& rect) { drawOval(rect, own(kBackground)); }
    void invertOval(const CRect& rect) { fillOval(rect, invertingBrush()); }

    void fillRoundRect(const CRect& rect, Corner corner, const CBrush& brush)
    {
        drawRoundRect(rect, corner, { &brush });
    }
    void paintRoundRect(const CRect& rect, Corner corner) { drawRoundRect(rect, corner, own(kBrush)); }
    void frameRoundRect(const CRect& rect, Corner corner, const CPen& pen)
    {
        drawRoundRect(rect, corner, { nullptr, &pen });
    }
    void frameRoundRect(const CRect& rect, Corner corner) { drawRoundRect(rect, corner, own(kPen)); }
    void drawRoundRect(const CRect& rect, Corner corner, const CBrush& brush, const CPen& pen)
    {
        drawRoundRect(rect, corner, { &brush, &pen });
    }
    void drawRoundRect(const CRect& rect, Corner corner) { drawRoundRect(rect, corner, own(kBrush | kPen)); }
    void eraseRoundRect(const CRect& rect, Corner corner, const CBrush& brush)
    {
        drawRoundRect(rect, corner, { nullptr, nullptr, &brush });
    }
    void eraseRoundRect(const CRect& rect, Corner corner) { drawRoundRect(rect, corner, own(kBackground)); }
    void invertRoundRect(const CRect& rect, Corner corner) { fillRoundRect(rect, corner, invertingBrush()); }

    void fillRegion(const CRegion& region, const CBrush& brush) { drawRegion(region, { &brush }); }
    void paintRegion(const CRegion& region) { drawRegion(region, own(kBrush)); }
    void frameRegion(const CRegion& region, const CPen& pen) { drawRegion(region, { nullptr, &pen }); }
    void frameRegion(const CRegion& region) { drawRegion(region, own(kPen)); }
    void drawRegion(const CRegion& region, const CBrush& brush, const CPen& pen)
    {
        drawRegion(region, { &brush, &pen });
    }
    void drawRegion(const CRegion& region) { drawRegion(region, own(kBrush | kPen)); }
    void eraseRegion(const CRegion& region, const CBrush& brush)
    {
        drawRegion(region, { nullptr, nullptr, &brush });
    }
    void eraseRegion(const CRegion& region) { drawRegion(region, own(kBackground)); }
    void invertRegion(const CRegion& region) { fillRegion(region, invertingBrush()); }

    // The band between a rectangle and the one that the insets leave of it. A missing brush leaves its part
    // out.
    struct BorderBrushes
    {
        const CBrush* left = nullptr;
        const CBrush* topLeft = nullptr;
        const CBrush* top = nullptr;
        const CBrush* topRight = nullptr;
        const CBrush* right = nullptr;
        const CBrush* bottomRight = nullptr;
        const CBrush* bottom = nullptr;
        const CBrush* bottomLeft = nullptr;
    };
    void fillBorderParts(const CRect& rect, const CRect& insets, const BorderBrushes& brushes);
    struct EdgeBrushes
    {
        const CBrush* left = nullptr;
        const CBrush* top = nullptr;
        const CBrush* right = nullptr;
        const CBrush* bottom = nullptr;
    };
    // Whose colour the corners get: with TopLeft the left edge wins both of its corners and the top edge the
    // other upper one, with BottomRight the right edge both of its own and the bottom edge the other lower
    // one.
    enum class WinningEdges { TopLeft, BottomRight };
    void fillEdges(const CRect& rect, const CRect& insets, const EdgeBrushes& brushes, WinningEdges winning);
    void fillFrame(const CRect& rect, const CRect& insets, const CBrush& brush);

    // Text.
    FontMetrics getFontMetrics(const CFont& font);
    FontMetrics getFontMetrics() { return getFontMetrics(CFont(m_font)); }
    int32_t getTextWidth(const CStr& text, const CFont& font, uint32_t flags = 0);
    int32_t getTextWidth(const CStr& text, uint32_t flags = 0)
    {
        return getTextWidth(text, CFont(m_font), flags);
    }
    // Lines break at the width with kTextWraps.
    CPoint getTextSize(const CStr& text, const CFont& font, int32_t width, uint32_t flags = 0);
    void truncateText(CStr& text, const CFont& font, int32_t width, Truncation mode, uint32_t flags = 0);
    void truncateText(CStr& text, int32_t width, Truncation mode, uint32_t flags = 0)
    {
        truncateText(text, CFont(m_font), width, mode, flags);
    }
    virtual void drawText(const CStr& text, CPoint point, const CFont& font, HorizontalAlignment horizontal,
        TextAnchor anchor, uint32_t flags = 0);
    void drawText(
        const CStr& text, CPoint point, HorizontalAlignment horizontal, TextAnchor anchor, uint32_t flags = 0)
    {
        drawText(text, point, CFont(m_font), horizontal, anchor, flags);
    }
    void drawAlignedText(const CStr& text, const CRect& rect, const CFont& font,
        HorizontalAlignment horizontal, VerticalAlignment vertical, uint32_t flags = 0);
    void drawAlignedText(const CStr& text, const CRect& rect, HorizontalAlignment horizontal,
        VerticalAlignment vertical, uint32_t flags = 0)
    {
        drawAlignedText(text, rect, CFont(m_font), horizontal, vertical, flags);
    }
    virtual void drawWrappedText(const CStr& text, const CRect& rect, const CFont& font,
        const CBrush& background, HorizontalAlignment horizontal, uint32_t flags = 0);
    void drawWrappedText(const CStr& text, const CRect& rect, const CFont& font,
        HorizontalAlignment horizontal, uint32_t flags = 0)
    {
        drawWrappedText(text, rect, font, CBrush(m_background), horizontal, flags);
    }
    void drawWrappedText(
        const CStr& text, const CRect& rect, HorizontalAlignment horizontal, uint32_t flags = 0)
    {
        drawWrappedText(text, rect, CFont(m_font), horizontal, flags);
    }

    // Pictures. They fill the rectangle; without a picture nothing is drawn.
    void drawIcon(const CIconHandle& icon, const CRect& rect);
    void drawIcon(const CIconHandle& icon, const PictureAnchor& anchor);
    // In the resolution of the device.
    void drawPictureImage(const CPictureImage& image, const CRect& rect);
    void drawPictureImage(const CPictureImage& image, const PictureAnchor& anchor);
    void drawBitmap(const CSystemBitmap& bitmap, const CRect& rect);
    void drawBitmap(const CSystemBitmap& bitmap, const PictureAnchor& anchor);
    void drawPixmap(CBasicPixmap& pixmap, const CRect& sourceRect, const CRect& targetRect);

    // The brush where the picture covers something, or with Outside where it does not: its last plane tells.
    enum class Covered { Inside, Outside };
    void drawPictureMask(const CPictureImage& image, const CRect& rect, const CBrush& brush, Covered);
    void drawPictureMask(
        const CPictureImage& image, const PictureAnchor& anchor, const CBrush& brush, Covered);
    void drawPixmapMask(
        CBasicPixmap& pixmap, const CRect& sourceRect, const CRect& targetRect, const CBrush& brush, Covered);

    void drawGraphic(CGraphic& graphic) { graphic.draw(*this); }
    // Answers what has to be drawn again.
    virtual CRegion scroll(const CRect& rect, int32_t dx, int32_t dy);
    virtual void copyBits(CSystemPort& source, const CRect& sourceRect, const CRect& targetRect);
    // For rectangles of one window that overlap.
    void copyBitsViaOffscreen(CSystemPort& source, const CRect& sourceRect, const CRect& targetRect);

private:
    enum OwnTool : uint32_t { kBrush = 1, kPen = 2, kBackground = 4 };
    Paint own(uint32_t tools) const
    {
        return { tools & kBrush ? &m_brush : nullptr, tools & kPen ? &m_pen : nullptr,
            tools & kBackground ? &m_background : nullptr };
    }
    static const CBrush& invertingBrush();
    // False when there is nothing to draw with.
    bool select(Paint paint);
    template <class Draw> void paintInStyleOf(const CPen& pen, Draw draw);
    void selectTextColor(HDC context, uint32_t flags);
    void alignPatterns(HDC context, CPoint windowOrigin);

    CPoint m_penPosition;
    CPoint m_patternOrigin;
    CBrush m_brush;
    CPen m_pen;
    CBrush m_background { kWhite };
    CFont m_font;
};

// Gives the context of a port back what was selected into it.
class CDCStateSaver
{
public:
    explicit CDCStateSaver(CSystemPort& port);
    CDCStateSaver(const CDCStateSaver&) = delete;
    CDCStateSaver& operator=(const CDCStateSaver&) = delete;
    ~CDCStateSaver();

private:
    CSystemPort& m_port;
    HGDIOBJ m_brush;
    HGDIOBJ m_pen;
    HGDIOBJ m_font;
    DWORD m_textColor;
    DWORD m_backColor;
    POINT m_brushOrigin;
    INT m_mixMode;
    INT m_backMode;
};

// Gives a port back its origin and clip.
class CPortStateSaver
{
public:
    explicit CPortStateSaver(CSystemPort& port)
        : m_port(port)
        , m_origin(port.getOrigin())
        , m_clip(port.getClip())
    {
    }
    CPortStateSaver(const CPortStateSaver&) = delete;
    CPortStateSaver& operator=(const CPortStateSaver&) = delete;
    ~CPortStateSaver() { m_port.setOriginAndClip(m_origin, m_clip); }

private:
    CSystemPort& m_port;
    CPoint m_origin;
    CRegion m_clip;
};

}
