#pragma once

#include "framework/drawing/frame_graphic.h"
#include "framework/views/view.h"

namespace Zalmo {

class CBuildContext;

// A view inside a window: the base of every control. It always lives under a parent, which owns it; whatever
// it is in comes from there. Beside the view's operations it has a border around its bounds, which shows that
// it has the keyboard, and a mnemonic, the character that moves the keyboard to it.
//
// A pane puts itself into its parent when it is made, as the last child: the hooks that run then are those of
// CPane, for the class that derives from it does not exist yet.
//
// Each class has two constructors, (parent, parameters, own values) and (parent, context), which reads both
// from a description of a layout. Those that are base classes have a third, (parent, context, parameters).
class CPane : public CView, private BorderedPane
{
public:
    CPane(CView& parent, const ViewParameters& parameters);
    // In front of the child that has the index.
    CPane(CView& parent, uint32_t index, const ViewParameters& parameters);
    CPane(CView& parent, const CBuildContext& context);
    // Only the tips are read.
    CPane(CView& parent, const CBuildContext& context, const ViewParameters& parameters);
    ~CPane() override;

    // Tells the supervisor (disposePane of the framework's ids), so that no supervisor keeps a pointer to the
    // pane, deletes the children, and leaves the parent.
    void dispose() override;

    CView* getParent() const override { return m_parent; }
    uint32_t getIndexInParent() const;

    // What a press of Alt and a character does. Zero is none.
    char32_t getMnemonic() const { return m_mnemonic; }
    bool hasMnemonic() const { return m_mnemonic != 0; }
    void setMnemonic(char32_t mnemonic);
    // The mnemonic was typed: takes the keyboard, or presses a button. True when that was all there is to do.
    virtual bool canTakeFocus(const CKeyboardMessage& message);

    // A label can be dragged to change the number in the pane that it belongs to. Whether the pane has a
    // number that can be changed so:
    virtual bool isEditing() const { return false; }
    // The label is dragged. Phases are those of value messages: 6 at the press, 7 for each move, 8 at the
    // release.
    virtual void commitEdit(const CMouseEvent& event, double horizontalDelta, uint32_t phase) { }

    void setBorder(std::unique_ptr<CBorder> border, Paint paint);

    // Regions, in the pane's coordinates: the bounds and the border, the border alone, and what the parent
    // shows of the pane.
    CRegion getOuterRegion() const;
    CRegion getBorderRegion() const;
    CRegion getParentClipRegion() const;
    CRegion getVisibleOuterRegion() const { return clippedToParent(getOuterRegion()); }
    CRegion getVisibleBorderRegion() const { return clippedToParent(getBorderRegion()); }
    // Without a border.
    virtual CRegion defaultBoundsRegion() const { return CRegion(getBounds()); }
    virtual CRegion defaultOuterRegion() const { return CRegion(getBounds()); }

    // With the border or the border alone, as the view's operations for the rest.
    void invalidateInWindow();
    void invalidateRegionInWindow(const CRegion& region);
    void invalidateOuterInWindow();
    void invalidateOuterRegionInWindow(const CRegion& region);
    void invalidateBorderInWindow();
    void invalidateBorderRegionInWindow(const CRegion& region);
    void paintNowInWindow();
    void paintOuterNowInWindow();
    void paintBorderNowInWindow();
    void drawOuterNow(Paint paint);
    void drawOuterRegionNow(const CRegion& region, Paint paint);
    void drawBorderNow(Paint paint);
    void drawBorderRegionNow(const CRegion& region, Paint paint);

    // What the parent calls. A tracker that follows the mouse in the pane comes in between.
    void drawWithBorder(const CPaintRecord& record);
    void drawBorderRing(const CPaintRecord& record);
    void drawPaneAndBorder(const CPaintRecord& record);
    void drawBorderPart(const CPaintRecord& record);
    // What lies behind the pane: the parent draws itself there.
    void paint(const CPaintRecord& record) override;
    void paintThroughRoot(const CPaintRecord& record);
    // The same, unless it is there already.
    void paintUnlessParentDrawsFirst(const CPaintRecord& record);

    // The mouse in the pane or on its border. The parent calls these.
    void mouseMovedInWindow(const CPointerEvent& event);
    void mouseDownInWindow(const CMouseEvent& event);
    void mouseUpInWindow(const CMouseEvent& event);
    virtual void borderMouseDown(const CMouseEvent& event) { }
    virtual void borderMouseUp(const CMouseEvent& event) { }
    virtual void setBorderCursor(const CPointerEvent& event);

    CPoint getOriginInWindow() const override;
    CRect getContainerRect() const override;
    CRegion getBoundsRegion() const override;
    CRegion getDrawRegion() const override;
    void clipRegionToAncestors(CRegion& region) const override;
    void invalidate() override { invalidateOuterInWindow(); }
    void refresh(Paint paint = Paint::Now) override { paintOuterNowInWindow(); }
    void redraw(Paint paint) override { drawOuterNow(paint); }
    void draw(const CPaintRecord& record) override { paintUnlessParentDrawsFirst(record); }
    Background getBackgroundBrush() const override;
    CFont getTextFont() const override;
    CFont getBoldFont() const override;
    CFont getLabelFont() const override;
    CFont getTitleFont() const override;
    CView* findViewAt(CDoublePoint point) override;
    CView* findAdjacentTabStop(const CView* fromChild, TabDirection direction) override;
    CView* acceptsDrop(const CDrop& drop) override;
    bool dispatchWheel(const CPointerEvent& event, uint32_t axes, int32_t count) override;
    bool dispatchScrollDelta(const CPointerEvent& event, CDoublePoint delta) override;
    void onActivate() override;
    void onDeactivate() override;
    void onEnterTargetChain() override;
    void onLeaveTargetChain() override;

protected:
    // The pane was put into a tree again, and so into a window. For those that their window has to know.
    virtual void onEnterWindow(CWindow& window) { }

private:
    // Children come and go by insertChild and removeChild.
    friend CView;
    void setParent(CView* parent);

    CRegion clippedToParent(CRegion region) const;
    void invalidateVisible(const CRegion& region);
    void paintVisible(const CRegion& region);
    void drawVisible(const CRegion& region, void (CPane::*drawing)(const CPaintRecord&));
    void showTargetRing();
    void paintBehind(const CPaintRecord& record, CView& view, CPoint offset);
    bool isOnBorder(CDoublePoint point) const;
    void routeToPart(const CMouseEvent& event, void (CPane::*toBounds)(const CMouseEvent&),
        void (CPane::*toBorder)(const CMouseEvent&));

    CView* m_parent = nullptr;
    std::unique_ptr<CBorder> m_border;
    char32_t m_mnemonic = 0;
};

}
