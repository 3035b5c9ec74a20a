#pragma once

#include "framework/core/values/rect.h"
#include "framework/drawing/graphics_port.h"
#include "framework/drawing/region.h"
#include "framework/platform/brush.h"
#include <cstdint>

namespace Zalmo {

struct CPaintRecord;

// The styles of frames, by the numbers that descriptions of layouts use.
enum FrameStyle : uint32_t {
    kFrameEmpty,
    kFramePrimaryGroup,
    kFrameSecondaryGroup,
    kFrameSolidDark,
    kFrameSolidGray,
    kFrameSolidLight,
    kFrameActiveBorder,
    kFrameDimBorder,
    kFrameOut3D,
    kFrameIn3D,
    kFrameScrollerWell,
    kFrameEtched,
    kFrameTargetRing,
    kFramePlacard,
    // Lines along the sides.
    kDividerLeft = 50,
    kDividerTop,
    kDividerRight,
    kDividerBottom,
    kDividerLeftRight,
    kDividerTopBottom,
    kDividerLeftUIB = 60,
    kDividerTopUIB,
    kDividerRightUIB,
    kDividerBottomUIB,
};

// A frame, a well, a separator or a focus ring around what lies in a rectangle. An unknown style, such as 0,
// draws nothing and takes no room.
class CFrameGraphic : public CGraphic
{
public:
    CFrameGraphic(const CRect& rect, uint32_t style)
        : m_rect(rect)
        , m_style(style)
    {
    }

    void draw(CSystemPort& port) override;
    // Some frames take two pixels and draw one: what lies behind has to be drawn first.
    bool needsBackdrop() const;
    CRect getInteriorRect() const { return insetRect(m_rect, m_style); }

    // Of the dividers that go by the interface: a little away from its brightness.
    static CBrush getLineBrush();
    // How much room a style takes on each side.
    static CRect getStyleInsets(uint32_t style);
    static CRect insetRect(const CRect& rect, uint32_t style);
    static CRect outsetRect(const CRect& rect, uint32_t style);

private:
    CRect m_rect;
    uint32_t m_style;
};

// What a border needs of the pane that it is around: what lies behind it.
class BorderedPane
{
public:
    virtual void paint(const CPaintRecord& record) = 0;

protected:
    ~BorderedPane() = default;
};

// Something around the frame of a pane. The pane sets itself as the owner of its border.
class CBorder
{
public:
    virtual ~CBorder() = default;

    // With what it is around.
    virtual CRegion getOuterRegion(const CRect& frame) const = 0;
    virtual CRegion getInnerRegion(const CRect& frame) const = 0;
    virtual CRegion getBorderRegion(const CRect& frame) const = 0;
    virtual void draw(const CPaintRecord& record, const CRect& frame) = 0;

    void setOwner(BorderedPane* owner) { m_owner = owner; }

protected:
    BorderedPane* owner() const { return m_owner; }

private:
    BorderedPane* m_owner = nullptr;
};

class CFrameBorder : public CBorder
{
public:
    explicit CFrameBorder(uint32_t style)
        : m_style(style)
    {
    }

    CRegion getOuterRegion(const CRect& frame) const override;
    CRegion getInnerRegion(const CRect& frame) const override { return CRegion(frame); }
    CRegion getBorderRegion(const CRect& frame) const override;
    void draw(const CPaintRecord& record, const CRect& frame) override;

private:
    uint32_t m_style;
};

}
