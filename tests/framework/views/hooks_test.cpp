#include "framework/core/messages/menu_message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/tracking/view_tracker.h"
#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "tests/framework/views/window_fixture.h"
#include <stdexcept>

namespace Zalmo {
namespace {

// Does something in the hook of that name, once.
struct Listener
{
    std::string hook;
    Hook action;
    uint32_t count = 0;

    void hear(const std::string& name)
    {
        if (name == hook && count++ == 0)
            action();
    }
};

// Tells of each hook, and goes on with what the base does, as every override does.
class Hooked : public CPane
{
public:
    Hooked(CView& parent, const ViewParameters& parameters, Listener& listener)
        : CPane(parent, parameters)
        , m_listener(listener)
    {
    }

#define TELLS(result, hook, parameters, ...)                                                                 \
    result hook parameters override                                                                          \
    {                                                                                                        \
        tell(#hook);                                                                                         \
        return CPane::hook(__VA_ARGS__);                                                                     \
    }
    TELLS(void, initialize, ())
    TELLS(void, onShow, ())
    TELLS(void, onHide, ())
    TELLS(void, onEnable, ())
    TELLS(void, onDisable, ())
    TELLS(void, onActivate, ())
    TELLS(void, onDeactivate, ())
    TELLS(void, onNormalState, ())
    TELLS(void, onCollapsed, ())
    TELLS(void, onZoomed, ())
    TELLS(void, onEnterWindow, (CWindow & window), window)
    TELLS(void, onActivated, ())
    TELLS(void, onDeactivated, ())
    TELLS(void, onShownActive, ())
    TELLS(void, onHiddenActive, ())
    TELLS(void, onEnterTargetChain, ())
    TELLS(void, onLeaveTargetChain, ())
    TELLS(void, onTargetChainHook1, ())
    TELLS(void, onBecameTarget, ())
    TELLS(void, onResignedTarget, ())
    TELLS(void, onTargetTaken, ())
    TELLS(void, onNotifyHook1, ())
    TELLS(void, onNotifyHook2, ())
    TELLS(void, onNotifyUp, (CMenu * menu, bool onlyKeyItems), menu, onlyKeyItems)
    TELLS(bool, allowResignTarget, (Resign resign), resign)
    TELLS(void, frameChanged, (const CRect& delta), delta)
    TELLS(void, setContentRectDelta, (const CRect& before), before)
    TELLS(void, scrolledBy, (int32_t dx, int32_t dy), dx, dy)
    TELLS(void, adjustScrollRegion, (CRegion & region, int32_t dx, int32_t dy), region, dx, dy)
    TELLS(void, scrollPositionChanged, (const ScrollState& state), state)
    TELLS(bool, needsRedrawAfterScroll, (int32_t dx, int32_t dy), dx, dy)
    TELLS(void, afterScroll, (int32_t dx, int32_t dy), dx, dy)
    TELLS(void, draw, (const CPaintRecord& record), record)
    TELLS(void, drawBackdrop, (const CPaintRecord& record), record)
    TELLS(void, primaryMouseDown, (const CMouseEvent& event), event)
    TELLS(bool, primaryMultiClick, (const CMouseEvent& event, uint32_t count), event, count)
    TELLS(void, primaryMouseUp, (const CMouseEvent& event), event)
    TELLS(void, borderMouseDown, (const CMouseEvent& event), event)
    TELLS(void, setBorderCursor, (const CPointerEvent& event), event)
    TELLS(void, mouseEnter, (const CPointerEvent& event), event)
    TELLS(void, mouseMoved, (const CPointerEvent& event), event)
    TELLS(void, mouseLeave, ())
    TELLS(void, adjustCursor, (const CPointerEvent& event), event)
    TELLS(bool, mouseWheel, (const CPointerEvent& event, uint32_t axes, int32_t count), event, axes, count)
    TELLS(bool, scrollByDelta, (const CPointerEvent& event, CDoublePoint delta), event, delta)
    TELLS(void, trackPrepare, (CTracker & tracker), tracker)
    TELLS(bool, trackBegin, (CTracker & tracker), tracker)
    TELLS(bool, handleCommand, (const CCommandMessage& message), message)
    TELLS(bool, handleValue, (const CValueMessage& message), message)
    TELLS(bool, handleKey, (const CKeyboardMessage& message), message)
    TELLS(bool, handleMenu, (const CMenuMessage& message), message)
    TELLS(bool, handleMessage, (const CMessage& message), message)
#undef TELLS

private:
    void tell(const char* hook)
    {
        m_listener.hear(hook);
        ++m_told;
    }

    Listener& m_listener;
    uint32_t m_told = 0;
};

// A pane in a pane in a window, which any hook may take away.
class Hooks : public WindowFixture
{
protected:
    struct Scene
    {
        explicit Scene(CWindow& window, Listener& listener)
            : window(window)
            , parent(*new Hooked(window,
                  { .frame = { 10, 10, 90, 70 }, .options = kView_Target, .binding = kBind_Sizeable },
                  listener))
            , pane(*new Hooked(parent,
                  { .frame = { 10, 10, 60, 40 },
                      .options = kView_TabStop,
                      .binding = kBind_Sizeable | kBind_Scrollable,
                      .contentSize = CPoint(200, 200) },
                  listener))
        {
        }

        CWindow& window;
        Hooked& parent;
        Hooked& pane;
    };

    static CPointerEvent at(double x, double y) { return { { x, y }, {}, CTime::now() }; }
    static CMouseEvent pressAt(double x, double y)
    {
        return { at(x, y), frameworkIDs().primaryButton, frameworkIDs().mouseDown };
    }
};

TEST_F(Hooks, MayDeleteAnyView)
{
    struct Row
    {
        const char* hook;
        void (*act)(Scene&);
        void (*prepare)(Scene&) = [](Scene&) {};
    };
    constexpr auto takeOut = [](Scene& scene) { scene.parent.removeChild(&scene.pane); };
    constexpr auto putIn = [](Scene& scene) { scene.parent.appendChild(&scene.pane); };
    constexpr auto focus = [](Scene& scene) { scene.pane.takeTarget(Resign::Ask); };
    constexpr auto scroll = [](Scene& scene) { scene.pane.scrollTo({ 5, 5 }); };
    constexpr auto press = [](Scene& scene) { scene.window.handleMouseDown(pressAt(30, 30)); };
    constexpr auto move = [](Scene& scene) { scene.window.handleMouseMoved(at(30, 30)); };
    constexpr auto track = [](Scene& scene) { CViewTracker(scene.pane, 0).track(pressAt(30, 30)); };
    constexpr auto putBorder = [](Scene& scene) {
        scene.pane.setBorder(std::make_unique<CFrameBorder>(kFrameTargetRing), Paint::Later);
    };
    const Row rows[] = {
        { "initialize", [](Scene& scene) { scene.window.initializeTree(); } },
        { "onEnterWindow", putIn, takeOut },
        { "frameChanged", putIn, takeOut },
        { "frameChanged",
            [](Scene& scene) {
                scene.pane.setFrame({ 0, 0, 30, 30 });
            } },
        { "frameChanged", [](Scene& scene) { scene.pane.adjustToParent({}); } },
        { "frameChanged",
            [](Scene& scene) {
                scene.window.setInnerFrame({ 0, 0, 200, 150 });
            } },
        { "frameChanged",
            [](Scene& scene) {
                scene.window.setOuterFrame({ 0, 0, 200, 150 });
            } },
        { "frameChanged", [](Scene& scene) { scene.window.enterFullScreen(false); } },
        { "setContentRectDelta",
            [](Scene& scene) {
                scene.pane.setContentRect({ 0, 0, 90, 90 }, true);
            } },
        { "setContentRectDelta",
            [](Scene& scene) {
                scene.pane.setScrollPosition({ 5, 5 });
            } },
        { "onShow", [](Scene& scene) { scene.pane.show(); }, [](Scene& scene) { scene.pane.hide(); } },
        { "onShow", [](Scene& scene) { scene.window.show(); }, [](Scene& scene) { scene.window.hide(); } },
        { "onHide", [](Scene& scene) { scene.pane.hide(); } },
        { "onHide", [](Scene& scene) { scene.window.hide(); } },
        { "onHide", [](Scene& scene) { scene.window.stop(); } },
        { "onEnable", [](Scene& scene) { scene.pane.enable(); }, [](Scene& scene) { scene.pane.disable(); } },
        { "onEnable", [](Scene& scene) { scene.window.enable(); },
            [](Scene& scene) { scene.window.disable(); } },
        { "onDisable", [](Scene& scene) { scene.pane.disable(); } },
        { "onDisable", [](Scene& scene) { scene.window.disable(); } },
        { "onActivate", [](Scene& scene) { scene.window.activate(); },
            [](Scene& scene) { scene.window.deactivate(); } },
        { "onDeactivate", [](Scene& scene) { scene.window.deactivate(); } },
        { "onNormalState", [](Scene& scene) { scene.window.setNormalState(); },
            [](Scene& scene) { scene.window.setZoomedState(); } },
        { "onCollapsed", [](Scene& scene) { scene.window.setCollapsedState(); } },
        { "onZoomed", [](Scene& scene) { scene.window.setZoomedState(); } },
        { "onActivated", putIn, takeOut },
        { "onDeactivated", takeOut },
        { "onShownActive", [](Scene& scene) { scene.pane.setTargetOptions(true, true, true); },
            [](Scene& scene) { scene.pane.setTargetOptions(true, false, false); } },
        { "onHiddenActive", [](Scene& scene) { scene.pane.setTargetOptions(true, false, false); } },
        { "onEnterTargetChain", focus },
        { "onLeaveTargetChain", [](Scene& scene) { scene.window.takeTarget(Resign::Ask); }, focus },
        { "onLeaveTargetChain", [](Scene&) { CProcess::getCurrent()->becomeTarget(Resign::Force); }, focus },
        { "onTargetChainHook1", focus },
        { "onBecameTarget", focus },
        { "onTargetTaken", focus },
        { "onNotifyHook1", focus },
        { "onNotifyHook2", focus },
        { "onResignedTarget", [](Scene& scene) { scene.pane.hide(); }, focus },
        { "allowResignTarget", [](Scene& scene) { scene.window.takeTarget(Resign::Ask); }, focus },
        { "allowResignTarget", [](Scene&) { CMessenger::currentTargetAllowsResign(Resign::Ask); }, focus },
        { "onNotifyUp", [](Scene& scene) { scene.pane.notifyUp(nullptr, false); } },
        { "scrolledBy", scroll },
        { "adjustScrollRegion", scroll },
        { "scrollPositionChanged", scroll },
        { "needsRedrawAfterScroll", scroll },
        { "afterScroll", scroll },
        { "draw", [](Scene& scene) { scene.pane.redraw(Paint::Now); } },
        { "draw", [](Scene& scene) { scene.window.update(); },
            [](Scene& scene) { scene.window.invalidate(); } },
        { "drawBackdrop", [](Scene& scene) { scene.pane.redrawSelf(Paint::Now); },
            [](Scene& scene) { scene.pane.setDrawParts(true); } },
        { "primaryMouseDown", press },
        { "primaryMouseDown", [](Scene& scene) { scene.pane.handleMouseDown(pressAt(10, 10)); } },
        { "primaryMultiClick", press, press },
        { "primaryMouseUp", [](Scene& scene) { scene.window.handleMouseUp(pressAt(30, 30)); } },
        { "borderMouseDown", [](Scene& scene) { scene.window.handleMouseDown(pressAt(19, 19)); }, putBorder },
        { "setBorderCursor", [](Scene& scene) { scene.window.handleMouseMoved(at(19, 19)); }, putBorder },
        { "mouseEnter", move },
        { "mouseMoved", move },
        { "adjustCursor", move },
        { "mouseLeave", [](Scene&) { CView::clearMouseOverView(); }, move },
        { "mouseWheel", [](Scene& scene) { scene.pane.dispatchWheel(at(5, 5), kWheel_Vertical, 1); } },
        { "scrollByDelta",
            [](Scene& scene) {
                scene.pane.dispatchScrollDelta(at(5, 5), { 0, 1 });
            } },
        { "trackPrepare", track },
        { "trackBegin", track },
        { "handleCommand",
            [](Scene& scene) { scene.pane.dispatchCommand(CCommandMessage(&scene.pane, "c")); } },
        { "handleCommand", [](Scene& scene) { delete &scene.pane; } },
        { "handleValue", [](Scene& scene) { scene.pane.dispatchValue(CValueMessage(&scene.pane, "v", 2)); } },
        { "handleKey",
            [](Scene& scene) { scene.pane.dispatchKey(CKeyboardMessage(WM_KEYDOWN, VK_TAB, 0, false)); } },
        { "handleMenu", [](Scene& scene) { scene.pane.dispatchMenu(CMenuMessage("m", nullptr, false)); } },
    };
    using Victim = CView& (*)(Scene&);
    const std::pair<const char*, Victim> victims[] = {
        { "the pane", [](Scene& scene) -> CView& { return scene.pane; } },
        { "its parent", [](Scene& scene) -> CView& { return scene.parent; } },
        { "the window", [](Scene& scene) -> CView& { return scene.window; } },
    };
    for (const Row& row : rows)
        for (const auto& [name, victimOf] : victims) {
            SCOPED_TRACE(std::string(row.hook) + " deletes " + name);
            Listener listener;
            const AliveGuard opened(*new CWindow(&process,
                { .kind = kWin_PlainPopup,
                    .features = kWin_CanTabStop,
                    .placement = CWindowPlacement::in(kWinState_Normal, { 200, 100, 300, 180 }) }));
            opened->start();
            Scene scene(*opened.get(), listener);
            row.prepare(scene);
            const AliveGuard parent(scene.parent);
            const AliveGuard victim(victimOf(scene));
            listener = { row.hook, [&] { delete victim.get(); } };
            row.act(scene);
            EXPECT_GT(listener.count, 0u);
            EXPECT_FALSE(victim);
            pump();
            // A window that was closed has given it back.
            delete parent.get();
            delete opened.get();
        }
}

TEST_F(Hooks, MayFailWhenAPaneGoes)
{
    Listener listener;
    Scene scene(*window, listener);
    const AliveGuard pane(scene.pane);
    listener = { "handleCommand", [] { throw std::runtime_error("not now"); } };
    delete pane.get();
    EXPECT_FALSE(pane);
    EXPECT_FALSE(scene.parent.hasChildren());
    EXPECT_EQ(listener.count, 1u) << "it is told once";
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
}

}
}
