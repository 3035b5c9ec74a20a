/*
 * Checks the way of an event through nested elements: down from the outside, at the target, and up
 * again if it bubbles. The fixture makes inner within outer, and its script functions log who
 * heard what in which phase, so one string shows the whole way. Other tests send events from the
 * C++ side, where listeners come first and the script's own onChange handler after them.
 */
#include "tests/toolkit/toolkit_test.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/events/event_objects.h"

using namespace Vantix;

namespace {

class Events : public ToolkitTest
{
protected:
    Events()
    {
        toolkit = newObject<VantixBase>();
        registerEventsProperties(*toolkit);
        define("toolkit", toolkit);
        // note writes the element, the type and the phase, so "outer:x1" is outer hearing x on the
        // way down. take empties the log as it reads it, which keeps the checks apart. Events from
        // make can be cancelled.
        run("var log = []; function note(e) {"
            "  log.push((this === outer ? 'outer:' : 'inner:') + e.type + e.eventPhase); }"
            "function take() { return log.splice(0).join(' '); }"
            "function make(type, bubbles) { var e = toolkit.events.createEvent('Event');"
            "  e.initEvent(type, bubbles, true); return e; }"
            "var outer = root.add('group');"
            "var inner = outer.add('group');");
    }
    Ref<VantixBase> toolkit;
};

}

TEST_F(Events, GoDownToTheTargetAndUpAgain)
{
    // The same function may listen twice on outer, since one of the two is for the way down. The
    // repeated call on inner adds nothing and answers false.
    EXPECT_EQ(run("outer.addEventListener('x', note, true); outer.addEventListener('x', note);"
                  "inner.addEventListener('x', note); inner.addEventListener('x', note)"),
        "false");
    // Phase 1 is the way down, 2 the target, 3 the way up. After the dispatch the phase is back to
    // 0 and the target is empty, so the event holds on to nothing.
    EXPECT_EQ(run("var e = make('x', true); [inner.dispatchEvent(e), take(), e.eventPhase, e.target].join()"),
        "true,outer:x1 inner:x2 outer:x3,0,");
    // An event that does not bubble still goes down.
    EXPECT_EQ(run("inner.dispatchEvent(make('x', false)); take()"), "outer:x1 inner:x2");
    // The false is the answer of dispatchEvent after preventDefault. The stopped event never gets
    // to "outer:x3".
    EXPECT_EQ(run("inner.addEventListener('x', function (e) { e.preventDefault(); e.stopPropagation(); });"
                  "inner.dispatchEvent(make('x', true)) + take()"),
        "falseouter:x1 inner:x2");
}

TEST_F(Events, LetListenersTakeAwayWhatTheyBelongTo)
{
    // once removes both listeners, its element and the script's last reference to it. inner is
    // heard once, so the removed note is not called, yet outer hears the way up although inner is
    // no longer its child. The 0 at the end is the number of children left.
    EXPECT_EQ(run("function once(e) { note.call(this, e); inner.removeEventListener('x', once);"
                  "  inner.removeEventListener('x', note); outer.remove(inner); inner = null; }"
                  "inner.addEventListener('x', once); inner.addEventListener('x', note);"
                  "outer.addEventListener('x', note);"
                  "inner.dispatchEvent(make('x', true)); take() + outer.children.length"),
        "inner:x2 outer:x30");
}

// What a listener changes after the way down is there for the next event's way up.
TEST_F(Events, TakeChangesBetweenTheWays)
{
    run("function late(e) { log.push('late' + e.eventPhase); }"
        "function once() { outer.addEventListener('x', late, true); inner.removeEventListener('x', once); }"
        "inner.addEventListener('x', once); outer.addEventListener('x', note, true);");
    // late is added at the target of the first event, but the second still goes down without it;
    // only the third has "late1". The "true" shows that once had really been removed and can be
    // added for the next round.
    for (const char* heard : { "outer:x1 true", "outer:x1 true", "outer:x1 late1 true" })
        EXPECT_EQ(
            run("inner.dispatchEvent(make('x', false)); take() + ' ' + inner.addEventListener('x', once)"),
            heard);
}

TEST_F(Events, GoOnWhenTheirElementIsRemoved)
{
    run("inner.onChange = function () { log.push('handler'); };"
        "inner.addEventListener('change', function () { log.push('heard'); });"
        "outer.addEventListener('change', function () { outer.remove(outer.children[0]); "
        "log.push('removed'); }, true);");
    // Taken before the script lets go of its variable; from then on outer's list of children is
    // how the test reaches the element.
    ElementBase& inner = *childAt(0).getChildren().at(0);
    run("inner = null");
    // The listener on outer removes the target on the way down. The target's listener is still
    // called, but its onChange handler is not.
    EXPECT_EQ(inner.notify("onChange"), 0);
    EXPECT_EQ(run("take()"), "removed heard");
}

TEST_F(Events, ComeBeforeTheScriptsOwnHandler)
{
    run("inner.onChange = function () { log.push('handler'); };"
        "outer.addEventListener('change', note);");
    ElementBase& inner = *childAt(0).getChildren().at(0);
    // "onChange" goes out as the event 'change', and outer hears it on the way up before the
    // handler runs.
    EXPECT_EQ(inner.notify("onChange"), 0);
    EXPECT_EQ(run("take()"), "outer:change3 handler");
    // One that fails does not stand in its way.
    run("inner.addEventListener('change', function () { nothing(); });");
    Error error;
    Variant result;
    EXPECT_EQ(inner.notifyWithArgs("onChange", {}, result, &error), 0);
    // The listener's failure does not become the caller's error. Only the handler is logged this
    // time, not outer.
    EXPECT_TRUE(error.isEmpty());
    EXPECT_EQ(run("take()"), "handler");
    // Preventing the default silences the handler, while the event still climbs to outer.
    run("inner.addEventListener('change', function (e) { e.preventDefault(); });");
    EXPECT_EQ(inner.notify("onChange"), 0);
    EXPECT_EQ(run("take()"), "outer:change3");
    // An empty name stands for the default event, whose listeners hear nothing of it.
    inner.setDefaultEventName("onChange");
    // The listener that prevents the default is still there, yet the handler runs.
    EXPECT_EQ(inner.notify({}), 0);
    EXPECT_EQ(run("take()"), "handler");
}

TEST_F(Events, TellOfKeysAndTheMouse)
{
    run("function tell(e) { log.push([e.type, e.keyName, e.keyIdentifier, e.ctrlKey, e.detail].join()); }"
        "for (var type of ['keydown', 'mousemove', 'click']) inner.addEventListener(type, tell);");
    ElementBase& inner = *childAt(0).getChildren().at(0);
    const auto down = KeyState::EventID::KeyDown;
    // The event is sent while the temporary notifier is built. 3 is Shift and Ctrl, hence the true
    // for ctrlKey; the identifier is the character's code in hexadecimal. The next key, Shift
    // itself, has no character and leaves ctrlKey empty.
    KeyboardEventNotifier(KeyState('A', u'A', 3, 0, down), &inner);
    KeyboardEventNotifier(KeyState(16, 0, 3, 0, down), &inner);
    MouseState mouse { .type = MouseState::EventType::MouseMove, .detail = 2, .target = &inner };
    // The 2 is Ctrl. A move leaves detail empty although the state says 2; the click below passes
    // it on.
    MouseEventNotifier(mouse, 2, 0);
    mouse.type = MouseState::EventType::Click;
    MouseEventNotifier(mouse, 0, 0);
    EXPECT_EQ(
        run("take()"), "keydown,A,U+0041,true,1 keydown,Shift,Shift,,1 mousemove,,,true, click,,,false,2");
    // After the four coordinates come Ctrl, Alt, Shift and Meta in this order, so the third flag
    // is the one that sets shiftKey.
    EXPECT_EQ(run("var m = toolkit.events.createEvent('MouseEvent');"
                  "m.initMouseEvent('click', true, true, inner, 3, 1, 2, 3, 4, true, false, true, false, 0);"
                  "[m.detail, m.ctrlKey, m.shiftKey, m.altKey, m.clientY, m.button].join()"),
        "3,true,true,false,4,0");
    // The names of event classes mind the case.
    EXPECT_EQ(run("toolkit.events.createEvent('keyboardevent')").substr(0, 3), "19:");
    // 7 + 2: both are numbers, otherwise the answer would be "72".
    EXPECT_EQ(run("new UIEvent('x', true, false, inner, 7).detail + Event.AT_TARGET"), "9");
    // The phases can be listed on both classes, in the order of their values.
    for (const char* type : { "Event", "UIEvent" })
        EXPECT_EQ(run((std::string("var names = []; for (var name in ") + type
                      + ") names.push(name);"
                        "names.join()")
                          .c_str()),
            "NOT_DISPATCHING,CAPTURING_PHASE,AT_TARGET,BUBBLING_PHASE");
}
