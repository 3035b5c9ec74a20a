#pragma once

#include "framework/core/messages/messenger.h"
#include "framework/core/messages/scroll_message.h"
#include "framework/core/text/string.h"
#include "framework/core/values/rect_math.h"
#include "framework/core/view_keeper.h"
#include "framework/drawing/paint_record.h"
#include "framework/platform/brush.h"
#include "framework/platform/font.h"
#include "framework/platform/mouse_event.h"
#include "framework/platform/pen.h"
#include "framework/views/view_parameters.h"
#include <algorithm>
#include <memory>
#include <new>
#include <optional>
#include <vector>

namespace Zalmo {

class CContext;
class CDrop;
class CPane;
class CSystemPort;
class CTip;
class CTracker;
class CWindow;
class CWindowPort;

// The brush behind a view, and where its pattern begins in the view's coordinates.
struct Background
{
    CBrush brush;
    CPoint patternOrigin;
};

// A node in the tree of things that a window shows: the window itself is the root, all below are panes. A
// view draws itself and takes the mouse, and as a messenger it takes keys and messages; those that it leaves
// go up to its parent.
//
// Coordinates are logical units; only the ports and the window procedures deal with pixels. A view's own
// coordinates are those of its bounds, whose corner is the place that it is scrolled to. Child 0 is in front;
// children are drawn, hit and reached by Tab in their order.
//
// A parent owns its children, and any hook may `delete` any view: it leaves the tree at once, and what is
// asked of it does nothing. Each operation that runs hooks holds a CViewKeeper, so that its memory stays.
class CView : public CMessenger
{
public:
    CView(CMessenger* supervisor, CContext* context, const ViewParameters& parameters);
    ~CView() override;

    // What controls usually override. Places are in the view's coordinates, and the port is ready for
    // drawing.
    virtual void draw(const CPaintRecord& record) { eraseBackground(record); }
    virtual CPoint getMinimumSize() const { return {}; }
    virtual CPoint getPreferredSize() const { return getMinimumSize(); }
    virtual void primaryMouseDown(const CMouseEvent& event) { }
    virtual void mouseEnter(const CPointerEvent& event) { }
    virtual void mouseLeave() { }
    // Tab goes to the next tab stop.
    bool handleKey(const CKeyboardMessage& message) override;
    // And what they usually call, beside `paint` of CPane, which draws what lies behind them, and passValue,
    // passCommand and isTarget of CMessenger. A view draws what lies in its content rectangle; it is active
    // together with its window.
    CRect getContentRect() const { return m_contentRect; }
    void redrawSelf(Paint paint);
    bool isVisible() const { return has(kShown) && has(kParentShown); }
    bool isEnabled() const { return has(kEnabled) && has(kParentEnabled); }
    bool isActive() const { return has(kActive); }
    // Whether the user can click into its window. It may be behind the active one, unless it waits for a
    // dialog.
    bool isReachable() const;

    // All that follows is for containers, windows and what works on views as such.

    // A view that is deleted lets go of all that it has and leaves the tree while all of the object is still
    // there. A class that overrides this calls it in its destructor too, and then that of the base; it may
    // run again.
    virtual void dispose();
    void* operator new(std::size_t size);
    void operator delete(void* memory);
    void operator delete(CView* view, std::destroying_delete_t);

    // The tree (view.cpp).
    CContext* getContext() const { return m_context; }
    // Null outside a window, as for all that follows.
    CWindow* getWindow() const;
    virtual CView* getParent() const { return nullptr; }
    uint32_t getChildCount() const { return static_cast<uint32_t>(m_children.size()); }
    bool hasChildren() const { return !m_children.empty(); }
    CPane* getChildAt(uint32_t index) const { return m_children[index]; }
    // The count when it is none.
    uint32_t indexOfChild(const CView* child) const;
    CView* findAncestor(CObjID id, Search search) const;
    // All children are asked before any of theirs.
    CPane* findChildById(CObjID id, Search search) const;
    // The messenger's own search, which takes the first in the order of the tree.
    CMessenger* findChildByID(CObjID id) override;
    // A pane inserts itself when it is made. It leaves its old parent first.
    void insertChild(uint32_t index, CPane* child);
    void appendChild(CPane* child) { insertChild(getChildCount(), child); }
    // The child stays, and is the caller's.
    void removeChild(CPane* child);
    void removeAllChildren();
    void destroyChildren();
    virtual void detachFromSupervisor();
    // After a tree was built: once for each view, the children first.
    virtual void initialize() { }
    void initializeTree();
    bool isInitialized() const { return has(kInitialized); }

    // Geometry (view_geometry.cpp). The frame is in the parent's coordinates. What the view shows of its
    // content is its bounds; how far they can go is the scroll rectangle.
    virtual CRect getFrame() const;
    CRect getBounds() const { return m_bounds; }
    CRect getScrollRect() const { return m_scrollRect; }
    CPoint getSize() const { return { getWidth(), getHeight() }; }
    int32_t getWidth() const { return widthOf(m_bounds); }
    int32_t getHeight() const { return heightOf(m_bounds); }
    void setFrame(const CRect& frame);
    void setSize(int32_t width, int32_t height);
    // By how much each edge moves.
    void changeFrameBy(const CRect& delta);
    void setContentRect(const CRect& rect, bool invalidates);
    // Puts that part of the bounds, from 0 to 1, onto the anchor.
    struct Anchor
    {
        CPoint point;
        double fx = 0;
        double fy = 0;
        double (*round)(double) = [](double value) { return value; };

        CRect place(int32_t width, int32_t height) const;
    };
    virtual void setContentRectEx(const CRect& rect, const Anchor& anchor, bool invalidates);
    // What there is room for in one of the view's parts (see InteriorPart).
    virtual CRect getInteriorRect(int32_t part) const { return m_contentRect; }
    // What the view is bound to: the parent's content.
    virtual CRect getContainerRect() const = 0;
    virtual CPoint getMaximumSize() const { return { INT32_MAX, INT32_MAX }; }
    uint32_t getBinding() const { return m_binding; }
    void setBinding(uint32_t binding) { m_binding = binding; }

    // How a change goes down the tree, edge by edge. It goes down also when nothing has changed: windows of
    // the system inside the views follow by it.
    void parentResized(const CRect& delta);
    void adjustToParent(const CRect& delta);
    virtual void frameChanged(const CRect& delta);
    virtual void setContentRectDelta(const CRect& oldContentRect);
    virtual void updateScrollRect();

    // Where the view's point 0, 0 lies.
    CPoint getOriginInParent() const;
    virtual CPoint getOriginInWindow() const = 0;
    CPoint getOriginOnScreen() const;
    CPoint getContentOrigin() const { return { -m_contentRect.left, -m_contentRect.top }; }
    // Points, rectangles and regions in every number form.
    template <class Shape> Shape localToParent(Shape shape) const
    {
        return moved(shape, getOriginInParent(), 1);
    }
    template <class Shape> Shape parentToLocal(Shape shape) const
    {
        return moved(shape, getOriginInParent(), -1);
    }
    template <class Shape> Shape localToWindow(Shape shape) const
    {
        return moved(shape, getOriginInWindow(), 1);
    }
    template <class Shape> Shape windowToLocal(Shape shape) const
    {
        return moved(shape, getOriginInWindow(), -1);
    }
    template <class Shape> Shape localToScreen(Shape shape) const
    {
        return moved(shape, getOriginOnScreen(), 1);
    }
    template <class Shape> Shape screenToLocal(Shape shape) const
    {
        return moved(shape, getOriginOnScreen(), -1);
    }
    template <class Shape> Shape localToContent(Shape shape) const
    {
        return moved(shape, getContentOrigin(), 1);
    }
    template <class Shape> Shape contentToLocal(Shape shape) const
    {
        return moved(shape, getContentOrigin(), -1);
    }
    // How many pixels a unit covers in the view's window.
    double getWindowScale() const;

    // Scrolling (view_scrolling.cpp). Positions go from 0 to the range.
    bool isXScrollable() const { return m_binding & kBind_XScrollable; }
    bool isYScrollable() const { return m_binding & kBind_YScrollable; }
    // With small ones the bounds move over the content, with big ones the content moves behind the bounds.
    bool hasSmallCoordinates() const { return !hasBigCoordinates(); }
    bool hasBigCoordinates() const { return has(kBigCoordinates); }
    CPoint getScrollPosition() const;
    CPoint getScrollRange() const;
    // Moves there without moving pixels.
    void setScrollPosition(CPoint position);
    void scrollTo(CPoint position, Notify notify = Notify::Yes, PortState state = PortState::OfView);
    void scrollContents(
        double dx, double dy, Notify notify = Notify::Yes, PortState state = PortState::OfView);
    void scrollRectToCenter(
        const CRect& rect, Notify notify = Notify::Yes, PortState state = PortState::OfView);
    void scrollRectIntoView(const CRect& rect, Reveal reveal = Reveal::WhenHidden,
        Notify notify = Notify::Yes, PortState state = PortState::OfView);
    // Scrolls the nearest ancestor that can scroll.
    void revealInAncestors();
    void clampScrollPosition(CPoint& position) const;
    void clampScrollPositionF(CDoublePoint& position) const;
    enum class ScrollMode : uint8_t { Pixel, Chunky, Entire };
    ScrollMode getScrollMode() const;
    void setScrollMode(ScrollMode mode);
    // In the order in which a scroll calls them.
    virtual void scrolledBy(int32_t dx, int32_t dy) { }
    virtual void adjustScrollRegion(CRegion& region, int32_t dx, int32_t dy) { }
    virtual void scrollPositionChanged(const ScrollState& state) { }
    virtual bool needsRedrawAfterScroll(int32_t dx, int32_t dy) { return false; }
    virtual void afterScroll(int32_t dx, int32_t dy) { }

    // What can be seen (view_regions.cpp), in the view's coordinates.
    virtual CRegion getBoundsRegion() const { return CRegion(m_bounds); }
    virtual CRegion getDrawRegion() const { return CRegion(m_bounds); }
    // Without the children.
    CRegion getUncoveredBoundsRegion() const;
    CRegion getUncoveredDrawRegion() const;
    // Takes away the children that are in front of one, or all.
    void excludeChildren(CRegion& region, const CView* stopChild = nullptr) const;
    // Leaves what every ancestor shows of it.
    virtual void clipRegionToAncestors(CRegion& region) const { }

    // Asking for a painting, of all that can be seen or a part of it. "Clipped" leaves out the children.
    virtual void invalidate() { invalidateAll(); }
    void invalidateAll();
    void invalidateRegion(const CRegion& region);
    void invalidateRegionUnclipped(const CRegion& region);
    virtual void invalidateAllClipped();
    virtual void invalidateRegionClipped(const CRegion& region);
    void validateRegion(const CRegion& region);
    // Paints at once what was asked for before.
    void paintRegion(const CRegion& region);
    virtual void refresh(Paint paint = Paint::Now) { update(); }
    virtual void update();
    void updateClipped();
    // Paints at once, or asks for it, with or without the children.
    virtual void redraw(Paint paint) { redrawAll(paint); }
    void redrawAll(Paint paint);
    void redrawRegion(const CRegion& region, Paint paint);
    void redrawSelfRegion(const CRegion& region, Paint paint);
    void redrawContent(Paint paint);
    void redrawContentRegion(const CRegion& region, Paint paint);

    // Drawing (view_drawing.cpp). Controls with "draw parts" override the first two in place of `draw`.
    virtual void drawBackdrop(const CPaintRecord& record) { eraseBackground(record); }
    virtual void drawBorder(const CPaintRecord& record) { eraseBackground(record); }
    void eraseBackground(const CPaintRecord& record);
    void drawTree(const CPaintRecord& record);
    virtual void drawTreeDirect(const CPaintRecord& record);
    void drawSelf(const CPaintRecord& record);
    void drawBody(const CPaintRecord& record);
    // Children are drawn over such a view, and may let it show through. A class that wants it sets the bit.
    bool drawsSelfFirst() const { return has(kDrawsSelfFirst); }
    bool usesDrawBuffer() const { return has(kDrawBuffer) && !drawsSelfFirst(); }
    void setDrawBuffer(bool isOn) { set(kDrawBuffer, isOn); }
    void setDrawParts(bool isOn) { set(kDrawParts, isOn); }
    // Windows of the system inside the view follow what can be seen of it.
    virtual void updateNativeWindows();

    CWindowPort* getWindowPort() const;
    void focusPort();
    void clipPortToDrawRegion();
    void clipPortToUncoveredDrawRegion();
    void clipPortToVisibleContent();

    // Looks. A view without its own ones has those of its parent.
    virtual Background getBackgroundBrush() const;
    CPen getFramePen() const;
    // Gives the port the background.
    void applyBackground();
    // Without one the view has that of its parent again.
    void setBackgroundBrush(const std::optional<CBrush>& brush, ForState state);
    void setFramePen(const std::optional<CPen>& pen, ForState state);
    bool hasBackgroundBrush(ForState state) const;
    bool hasFramePen(ForState state) const;
    virtual CFont getTextFont() const;
    virtual CFont getBoldFont() const;
    virtual CFont getLabelFont() const;
    virtual CFont getTitleFont() const;

    // The mouse (view_mouse.cpp): the hooks for all that primaryMouseDown, mouseEnter and mouseLeave leave
    // out.
    virtual void contextMouseDown(const CMouseEvent& event) { }
    virtual void tertiaryMouseDown(const CMouseEvent& event) { }
    virtual void backwardMouseDown(const CMouseEvent& event) { }
    virtual void forwardMouseDown(const CMouseEvent& event) { }
    virtual void primaryMouseUp(const CMouseEvent& event) { }
    virtual void contextMouseUp(const CMouseEvent& event) { }
    virtual void tertiaryMouseUp(const CMouseEvent& event) { }
    virtual void backwardMouseUp(const CMouseEvent& event) { }
    virtual void forwardMouseUp(const CMouseEvent& event) { }
    // The second click and those after it. False makes it a click like any other.
    virtual bool primaryMultiClick(const CMouseEvent& event, uint32_t count) { return false; }
    virtual bool contextMultiClick(const CMouseEvent& event, uint32_t count) { return false; }
    virtual bool tertiaryMultiClick(const CMouseEvent& event, uint32_t count) { return false; }
    virtual bool backwardMultiClick(const CMouseEvent& event, uint32_t count) { return false; }
    virtual bool forwardMultiClick(const CMouseEvent& event, uint32_t count) { return false; }
    virtual void mouseMoved(const CPointerEvent& event) { }
    virtual void mouseHover(const CPointerEvent& event) { }
    virtual void adjustCursor(const CPointerEvent& event);
    virtual void adjustTrackingCursor(const CPointerEvent& event);
    // True when the view has scrolled. The count is signed, down and to the right.
    virtual bool mouseWheel(const CPointerEvent& event, uint32_t axes, int32_t count) { return false; }
    virtual bool scrollByDelta(const CPointerEvent& event, CDoublePoint delta) { return false; }

    // How the window's events find their view.
    virtual CView* findViewAt(CDoublePoint point);
    static CView* findViewAtScreenPoint(CDoublePoint point);
    void handleMouseMoved(const CPointerEvent& event);
    void handleMouseDown(const CMouseEvent& event);
    void handleMouseUp(const CMouseEvent& event);
    virtual bool dispatchWheel(const CPointerEvent& event, uint32_t axes, int32_t count);
    virtual bool dispatchScrollDelta(const CPointerEvent& event, CDoublePoint delta);
    bool acceptsMouseEvents() const { return !has(kIgnoreMouseEvents); }
    bool isNoFocusOnClick() const { return has(kNoFocusOnClick); }
    void setIgnoreMouseEvents(bool isOn) { set(kIgnoreMouseEvents, isOn); }
    void setMultiOnMouseUp(bool isOn) { set(kMultiOnMouseUp, isOn); }
    void setNoFocusOnClick(bool isOn) { set(kNoFocusOnClick, isOn); }
    void setContextClick(bool isOn) { set(kContextClick, isOn); }

    // Clicks are counted for all views together.
    void resetClickCount();
    void setLastClick(const CMouseEvent& event);
    static void clearClickRecord();
    // The view that the pointer is over, and the one that something is dragged over.
    static CView* getMouseOverView();
    static void setMouseOverView(CView* view, const CPointerEvent& event);
    static void clearMouseOverView();
    static void clearMouseOverViewIf(const CView& view);
    static CView* getDropTargetView();
    static void setDropTargetView(CView* view);

    // Following the mouse from a press to the release (see CViewTracker). False ends it, or refuses to begin.
    virtual void trackPrepare(CTracker& tracker) { }
    virtual bool trackBegin(CTracker& tracker) { return true; }
    virtual bool trackMove(CTracker& tracker, bool hasMoved, bool haveModifiersChanged) { return true; }
    virtual bool trackKey(CTracker& tracker, const CKeyboardMessage& message) { return true; }
    virtual bool trackMouseDown(CTracker& tracker, const CMouseEvent& event) { return true; }
    virtual bool trackTick(CTracker& tracker, CTime now) { return true; }
    virtual void trackEnd(CTracker& tracker, bool isCancelled) { }
    virtual void trackFinish(CTracker& tracker) { }
    // Whether a tracker scrolls the view for a pointer that is there.
    virtual bool isOutside(CDoublePoint point) const;
    // True when the mouse is dragged that far, on one of the axes, before it is released.
    bool waitForDrag(const CMouseEvent& event, CPoint threshold);
    bool hasTrackingFlag() const { return has(kTrackingFlag); }
    virtual void setTrackingFlag() { set(kTrackingFlag, true); }

    // Something is dragged over the view. The view that takes it, which may be another one, or null.
    virtual CView* acceptsDrop(const CDrop& drop) { return nullptr; }
    virtual void dragEnter(const CDrop& drop) { }
    virtual void dragWithin(const CDrop& drop) { }
    virtual void dragLeave(const CDrop& drop) { }
    virtual void drop(const CDrop& drop) { }
    // Over a place that no view takes: false keeps this one.
    virtual bool keepsDropTarget(const CDrop& drop) { return true; }

    // Tips (view_tips.cpp). The kind says for which state of the view a tip is.
    enum TipKind : uint32_t {
        kTip_Any = 0,
        kTip_Plain = 1,
        kTip_Enabled = 2,
        kTip_Disabled = 3,
        kHelp_Any = 10,
        kHelp_Enabled = 11,
        kHelp_Disabled = 12,
    };
    void addTip(const CStr& text, uint32_t kind) { addTipAt(text, {}, 0, kind); }
    void addTipForRect(const CStr& text, const CRect& rect, uint32_t kind) { addTipAt(text, rect, 0, kind); }
    void addTipWithTool(const CStr& text, uint32_t tool, uint32_t kind) { addTipAt(text, {}, tool, kind); }
    void addAttachment(std::unique_ptr<CTip> tip);
    void deleteAttachments();
    // The newest of the kind, or else the oldest of the other one.
    CTip* findAttachment(uint32_t kind, uint32_t fallbackKind) const;
    virtual void showTip(const CPointerEvent& event);
    void updateHelpText(const CPointerEvent& event);
    // For tips that have no rectangle or no text of their own.
    virtual CRect getTipRect(const CTip& tip) const { return m_bounds; }
    virtual CStr getTipText(const CTip& tip) { return {}; }
    virtual CStr getHelpText(const CTip& tip) { return {}; }

    // State (view_state.cpp). What a view is comes from its own setting and from its parent.
    bool isShownSelf() const { return has(kShown); }
    bool isParentShown() const { return has(kParentShown); }
    void setShown(bool isShown) { isShown ? show() : hide(); }
    virtual void show();
    virtual void hide();
    void setParentShown(bool isShown);
    bool isEnabledSelf() const { return has(kEnabled); }
    bool isParentEnabled() const { return has(kParentEnabled); }
    void setEnabled(bool isEnabled) { isEnabled ? enable() : disable(); }
    virtual void enable();
    virtual void disable();
    void setParentEnabled(bool isEnabled);
    void setActive(bool isActive) { isActive ? activate() : deactivate(); }
    virtual void activate();
    virtual void deactivate();
    void setInvalidOnActivate(bool isOn) { set(kInvalidOnActivate, isOn); }
    // As their window is minimised or maximised.
    bool isCollapsed() const { return has(kCollapsed); }
    bool isZoomed() const { return has(kZoomed); }
    bool isNormalState() const { return !isCollapsed() && !isZoomed(); }
    void setNormalState();
    void setCollapsedState();
    void setZoomedState();
    // Hooks; each runs on a real change only. Overrides call the base.
    virtual void onShow() { }
    virtual void onHide() { }
    virtual void onEnable() { }
    virtual void onDisable() { }
    virtual void onActivate() { }
    virtual void onDeactivate() { }
    virtual void onNormalState() { }
    virtual void onCollapsed() { }
    virtual void onZoomed() { }

    // The keyboard (view_targets.cpp). A target may be in the target chain, a bullseye can have the keyboard,
    // and a tab stop gets it by Tab. Each is the one before, too.
    bool canTarget() const { return has(kCanTarget); }
    bool canBullseye() const { return has(kCanBullseye); }
    virtual bool isTabStop() const { return has(kTabStop); }
    bool hasTargetRing() const { return has(kTargetRing); }
    void setTargetOptions(bool isTarget, bool isBullseye, bool isTabStop);
    // The window keeps in mind that the user is going there.
    bool becomeTarget(Resign resign) override;
    // Also when its window is disabled or hidden: it has the keyboard when that comes back.
    void takeTargetSoon();
    // To the window. The keyboard does not come back by itself.
    void leaveTarget();
    // For a view that gets the keyboard only after it has used the mouse. A field tells its change now, on
    // the way there, and may ask the user something. False when that has sent him elsewhere.
    bool letFieldGo();
    // Tells the messenger whether it may be in the chain and have the keyboard.
    void checkTarget();
    virtual bool acceptsTabFocus() const;
    CView* getFirstTabStop() { return findFirstTabStop(); }
    CView* findFirstTabStop();
    CView* findLastTabStop();
    virtual CView* findAdjacentTabStop(const CView* fromChild, TabDirection direction);
    virtual bool takeTabFocus(TabDirection direction);
    virtual bool tabInto(TabDirection direction);
    bool isNoTabNavigate() const { return has(kNoTabNavigate); }
    void setNoTabNavigate(bool isOn) { set(kNoTabNavigate, isOn); }
    // Such a view forces the keyboard from the target that has it.
    bool isSupressSurrenders() const { return has(kSupressSurrenders); }
    void setSupressSurrenders(bool isOn) { set(kSupressSurrenders, isOn); }
    // The keyboard writes text there.
    virtual bool isTextControl() const { return false; }
    // Whether the key is a new line in that text, and not for the window.
    virtual bool isNewLine(const CKeyboardMessage&) const { return false; }

protected:
    enum StateBit : uint32_t {
        kShown = 0x1,
        kParentShown = 0x2,
        kEnabled = 0x4,
        kParentEnabled = 0x8,
        kActive = 0x10,
        kCollapsed = 0x20,
        kZoomed = 0x40,
        kCanTarget = 0x80,
        kCanBullseye = 0x100,
        kTabStop = 0x200,
        kTargetRing = 0x400,
        kInvalidOnActivate = 0x800,
        kDrawBuffer = 0x1000,
        kDrawParts = 0x2000,
        kChunkyScroll = 0x4000,
        kEntireScroll = 0x8000,
        kBigCoordinates = 0x10000,
        kContextClick = 0x20000,
        kIgnoreMouseEvents = 0x40000,
        kMultiOnMouseUp = 0x80000,
        kNoFocusOnClick = 0x100000,
        kNoTabNavigate = 0x200000,
        kSupressSurrenders = 0x400000,
        kInitialized = 0x800000,
        kDrawsSelfFirst = 0x1000000,
        kTrackingFlag = 0x2000000,
        // What a view has from its parent.
        kInherited = kParentShown | kParentEnabled | kActive | kCollapsed | kZoomed,
    };
    bool has(StateBit bit) const { return m_state & bit; }
    void set(uint32_t bits, bool isOn) { m_state = isOn ? m_state | bits : m_state & ~bits; }

    // Also while the hooks that are called remove children or add some. The second begins with the last.
    template <class Visit> void forEachChild(Visit visit);
    template <class Visit> void forEachChildFromBack(Visit visit);

    // The nearest one among the children beside that one; null stands before the first.
    CView* findTabStopBeside(const CView* fromChild, TabDirection direction) const;

    // For panes that are put into another tree, and for the root view itself.
    void setContext(CContext* context);
    void moveOrigin(int32_t dx, int32_t dy) { m_origin = { m_origin.x + dx, m_origin.y + dy }; }

private:
    template <class Shape> static Shape moved(Shape shape, CPoint offset, int32_t sign)
    {
        const int32_t dx = sign * offset.x;
        const int32_t dy = sign * offset.y;
        if constexpr (requires { shape.offset(dx, dy); }) {
            shape.offset(dx, dy);
            return shape;
        } else if constexpr (requires { shape.left; }) {
            return { shape.left + dx, shape.top + dy, shape.right + dx, shape.bottom + dy };
        } else {
            return { shape.x + dx, shape.y + dy };
        }
    }

    uint32_t findChild(const CPane* child) const;
    void addTipAt(const CStr& text, const CRect& rect, uint32_t tool, uint32_t kind);
    void mouseDownCounted(const CMouseEvent& event);
    void mouseUpByButton(const CMouseEvent& event);
    void routeMouse(const CMouseEvent& event, void (CPane::*toChild)(const CMouseEvent&),
        void (CView::*toSelf)(const CMouseEvent&));
    void forgetMouse();
    bool askForTarget();

    void drawNow(const CRegion& region, void (CView::*drawing)(const CPaintRecord&));
    void drawByParts(const CPaintRecord& record);
    void callDraw(const CPaintRecord& record);
    void callDrawBackdrop(const CPaintRecord& record);
    void callDrawBorder(const CPaintRecord& record);
    CRegion getVisibleContentRegion() const;

    void scrollVisible(int32_t dx, int32_t dy, PortState state);
    void notifyScrolled(int32_t dx, int32_t dy);
    bool collectRedrawAfterScroll(int32_t dx, int32_t dy);
    void moveContents(int32_t dx, int32_t dy);

    CContext* m_context = nullptr;
    // What the view draws into: its window's port, or an image that is put together first.
    CSystemPort* m_port = nullptr;
    CPoint m_origin;
    CRect m_bounds;
    CRect m_scrollRect;
    CRect m_contentRect;
    std::vector<CPane*> m_children;
    uint32_t m_state = 0;
    uint32_t m_binding = 0;
    bool m_isDeleted = false;
    // The newest first.
    std::vector<std::unique_ptr<CTip>> m_tips;

    // Few views have any of their own.
    struct Style;
    std::unique_ptr<Style> m_style;
};

template <class Visit> void CView::forEachChild(Visit visit)
{
    const CViewKeeper keeper;
    for (uint32_t index = 0; index < m_children.size();) {
        CPane* child = m_children[index];
        visit(*child);
        const uint32_t place =
            index < m_children.size() && m_children[index] == child ? index : findChild(child);
        index = place < m_children.size() ? place + 1 : index;
    }
}

template <class Visit> void CView::forEachChildFromBack(Visit visit)
{
    const CViewKeeper keeper;
    for (std::size_t left = m_children.size(); left > 0;) {
        CPane* child = m_children[left - 1];
        visit(*child);
        const std::size_t place = findChild(child);
        left = place < m_children.size() ? place : std::min(left - 1, m_children.size());
    }
}

}
