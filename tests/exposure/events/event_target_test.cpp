/*
 * Adds event listeners from scripts and from C++ dispatches events to them. The fixture gives the
 * scripts a target, which is a plain object with an EventTarget component, and an event to send.
 * The tests cover functions and texts as listeners, listeners in two engines, and how long
 * listeners keep their target alive. Scripts record what they hear in a global variable that the
 * test then reads.
 */
#include "exposure/events/event_target.h"

#include "tests/standins/engine/script_fixture.h"

using namespace VxCore;
using VxObjects::EventObject;
using VxObjects::EventTarget;

namespace {

class EventTargets : public ScriptTest
{
protected:
    EventTargets()
    {
        define("target", makeSource());
        define("event", Ref<EventObject>::adopt(new EventObject("Event")));
    }
    // The object takes a reference to the component, whose temporary one ends with the statement.
    static Ref<LiveObject> makeSource()
    {
        auto source = Ref<LiveObject>::adopt(new LiveObject("Source"));
        source->addComponent(Ref<EventTarget>::adopt(new EventTarget).get());
        return source;
    }
};

}

TEST_F(EventTargets, RunFunctionsAndTexts)
{
    run("var log = []; function note(e) { log.push(e.type + ' ' + e.eventPhase); }");
    // The elements are evaluated in order, so the log is filled before join reads it. Adding the
    // same function twice gives false, and it is heard once. In a text, this is the target. After
    // the dispatch the phase is "none" and the target is empty, hence the comma at the end.
    EXPECT_EQ(run("[target.addEventListener('event', note), target.addEventListener('event', note),"
                  " target.addEventListener('event', 'log.push(this === target)'),"
                  " target.dispatchEvent(event), log, event.eventPhase, event.target].join()"),
        "true,false,true,true,event target,true,none,");
    // The second removal finds nothing left to remove.
    EXPECT_EQ(
        run("[target.removeEventListener('event', note), target.removeEventListener('event', note)].join()"),
        "true,false");
    // Only the code in front of the message is compared: 20 for a missing argument, 2 for an
    // object that is no event.
    EXPECT_EQ(run("target.removeEventListener('event')").substr(0, 3), "20:");
    EXPECT_EQ(run("target.dispatchEvent(target)").substr(0, 2), "2:");
    // The last listener's error is that of the dispatch.
    EXPECT_NE(run("target.addEventListener('event', function () { nothing(); }); target.dispatchEvent(event)")
                  .find("nothing"),
        std::string::npos);
}

// Functions that were made by the same one have the same text.
TEST_F(EventTargets, TellFunctionsApart)
{
    run("var log = []; function saying(text) { return function () { log.push(text) } }"
        "var a = saying('a'), b = saying('b'), c = saying('c');"
        "[a, b, c].forEach(function (each) { target.addEventListener('event', each) })");
    // The rows run in order on one list. Null removes nothing and b leaves a and c. Removing b
    // again, when it is gone, takes a, which has the same text, so only c is left.
    for (const auto& [removed, left] : { std::pair { "null", "a,b,c" }, { "b", "a,c" }, { "b", "c" } })
        EXPECT_EQ(run((std::string("log = []; target.removeEventListener('event', ") + removed
                      + "); target.dispatchEvent(event); log.join()")
                          .c_str()),
            left);
}

TEST_F(EventTargets, AreHeardInOneEngineOrInAll)
{
    VxScript::Engine* const other = makeEngine();
    other->setName(u"other");
    const Ref<LiveObject> source = makeSource();
    // Both engines get the same source object, so one dispatch can reach listeners in each.
    for (VxScript::Engine* each : { engine, other }) {
        each->getService<VxScript::LiveObjectAPI>()->getGlobalObject()->createProperty(
            "target", source, kReadWriteProperty);
        run(*each, "var heard = 0; target.addEventListener('event', function () { ++heard; })");
    }
    const auto event = Ref<EventObject>::adopt(new EventObject("Event"));
    // Each call dispatches once and then returns the two counts side by side, the fixture's engine
    // first.
    const auto heard = [&] {
        EXPECT_EQ(event->dispatchTo(*source, nullptr), kDone);
        return run("heard") + run(*other, "heard");
    };
    EXPECT_EQ(heard(), "11");
    // Only the engine of that name hears this event: 11 becomes 12.
    event->setEngineFilter(u"other");
    EXPECT_EQ(heard(), "12");
    event->setEngineFilter({});
    // With the filter cleared, the other engine stays at 2 because its listeners are gone: 12
    // becomes 22.
    EventTarget::getEventTargetOf(*source)->removeEngineListeners(u"other");
    EXPECT_EQ(heard(), "22");
    other->destroy();
}

// An object that only its listeners hold goes when scripts can no longer hear it.
TEST_F(EventTargets, LetGoOfTheirObjectWithTheLastListener)
{
    // Three ways to end the hearing: the script removes its listeners, the engine is destroyed
    // with them in place, or the object is invalidated first.
    for (const char* end : { "remove", "engine", "invalid" }) {
        VxScript::Engine* other = makeEngine();
        Ref<LiveObject> object = makeSource();
        struct Watch : Listener
        {
            bool notify(Broadcaster*, Message&) override { return isGone = true; }
            bool isGone = false;
        } watch;
        object->getBroadcaster().addListener(watch, kObjectDeleted);
        other->getService<VxScript::LiveObjectAPI>()->getGlobalObject()->createProperty(
            "target", object, kReadWriteProperty);
        run(*other,
            "function hear() {} target.addEventListener('a', hear); target.addEventListener('b', 'hear()')");
        // Kept as a bare pointer so that the test itself holds no reference; it is used only while
        // the script side still keeps the object alive.
        LiveObject* address = object.get();
        object.reset();
        if (end == std::string("remove"))
            run(*other, "target.removeEventListener('a', hear); target.removeEventListener('b', 'hear()')");
        if (end == std::string("invalid"))
            address->invalidate();
        // The engine's global variable still refers to the object, so it must survive until the
        // engine is destroyed.
        EXPECT_FALSE(watch.isGone) << end;
        other->destroy();
        EXPECT_TRUE(watch.isGone) << end;
    }
}
