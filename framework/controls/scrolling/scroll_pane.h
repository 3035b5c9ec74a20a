#pragma once

#include "framework/views/pane.h"

namespace Zalmo {

class CScroller;

// How far one click of an arrow scrolls, and one beside the thumb.
struct ScrollSteps
{
    CPoint line { 1, 1 };
    CPoint page { 10, 10 };
};

// A pane that shows a part of what it holds. It scrolls by the wheel and by the pen, tells its supervisor how
// far it is (CScrollMessage), and works with the scroller that it lies in, which has the bars.
class CScrollPane : public CPane
{
public:
    CScrollPane(CView& parent, const ViewParameters& parameters);
    CScrollPane(CView& parent, const CBuildContext& context);
    CScrollPane(CView& parent, const CBuildContext& context, const ViewParameters& parameters);

    CScroller* findScroller(Search search) const;
    // Makes this the content of the scroller that is its parent. A scroll pane deeper inside is not what the
    // scroller scrolls.
    virtual void attachToScroller();

    virtual ScrollSteps getScrollSteps() const;
    // Before a wheel or the pen scrolls: may change how far it goes and along which axes.
    virtual void adjustScroll(CPoint& delta, uint32_t& axes, int32_t count, CKeyModifiers modifiers) { }
    // Where the Home and End keys go.
    virtual CPoint getScrollHome() const { return {}; }
    virtual CPoint getScrollEnd() const { return getScrollRange(); }

    void draw(const CPaintRecord& record) override { eraseBackground(record); }
    Background getBackgroundBrush() const override;
    void setContentRectEx(const CRect& rect, const Anchor& anchor, bool invalidates) override;
    void scrollPositionChanged(const ScrollState& state) override;
    bool mouseWheel(const CPointerEvent& event, uint32_t axes, int32_t count) override;
    bool scrollByDelta(const CPointerEvent& event, CDoublePoint delta) override;

private:
    bool scrollBySteps(CPoint steps, uint32_t axes, int32_t count, CKeyModifiers modifiers);
};

}
