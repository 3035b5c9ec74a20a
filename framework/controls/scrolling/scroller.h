#pragma once

#include "framework/controls/axis.h"
#include "framework/controls/frames/frame_pane.h"
#include "framework/controls/scrolling/scroll_pane.h"

namespace Zalmo {

class CScrollbarControl;
class CSizeBox;

// A frame with scroll bars around one scroll pane, its content: moving a bar scrolls the content, and the
// bars follow the content. It takes the keys and the wheel for it, too.
class CScroller : public CFramePane
{
public:
    struct Look
    {
        // ScrollerAttribute bits.
        uint32_t attributes = kScroller_AllControls;
        int32_t barStyle = kScrollbarStyle_Default;
        uint32_t frameStyle = kFrameEmpty;
        CRect insets = {};
        // What stays free at the ends of the bars: at the left and right ones of the horizontal bar, and at
        // the top and bottom ones of the vertical one.
        CRect gaps = {};
    };

    CScroller(CView& parent, const ViewParameters& parameters, const Look& look);
    CScroller(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    // The content is found by its id among the children.
    void setContentId(CObjID id);
    CScrollPane* getContentPane() const;
    CScrollbarControl* getHorizontalBar() const { return getBar({ .isVertical = false }); }
    CScrollbarControl* getVerticalBar() const { return getBar({ .isVertical = true }); }
    CSizeBox* getSizeBox() const;
    // Puts the bars where the content is.
    virtual void updateScrollBars();

    void lineUp() { scrollBy(&ScrollSteps::line, -1); }
    void lineDown() { scrollBy(&ScrollSteps::line, 1); }
    void pageUp() { scrollBy(&ScrollSteps::page, -1); }
    void pageDown() { scrollBy(&ScrollSteps::page, 1); }
    void scrollHome();
    void scrollEnd();

    CRect getInteriorRect(int32_t part) const override;
    void frameChanged(const CRect& delta) override;
    bool mouseWheel(const CPointerEvent& event, uint32_t axes, int32_t count) override;
    bool scrollByDelta(const CPointerEvent& event, CDoublePoint delta) override;
    bool handleKey(const CKeyboardMessage& message) override;
    bool handleValue(const CValueMessage& message) override;
    bool handleMessage(const CMessage& message) override;

private:
    CScroller(CView& parent, const CBuildContext& context, const Look& look);

    bool has(uint32_t attribute) const { return m_look.attributes & attribute; }
    CRect getFrameInterior() const { return CFramePane::getInteriorRect(kInterior_FrameInterior); }
    CScrollbarControl* getBar(Axis axis) const;
    CRect getBarRect(Axis axis) const;
    void makeControls();
    void makeBar(Axis axis);
    CPoint getScrollRange(const CScrollPane& content) const;
    bool updateBar(Axis axis);
    bool hideOrShowBar(Axis axis);
    void giveRoom(Axis axis, int32_t thickness);
    void scrollBy(CPoint ScrollSteps::*steps, int32_t count);

    Look m_look;
    CObjID m_contentId;
    // Of the horizontal and of the vertical bar.
    bool m_isHidden[2] = {};
    bool m_isHiding = false;
};

}
