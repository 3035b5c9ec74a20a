#include "standins/engine/live_collection.h"
#include "tests/standins/engine/script_fixture.h"
#include <new>

using namespace VxCore;

namespace {

// The one that takes this to 0 fails.
thread_local int allocationsLeft = 0;

}

// The linker puts the second one in the place of "operator new".
extern "C" void* __real__Znwm(std::size_t size);
extern "C" void* __wrap__Znwm(std::size_t size)
{
    if (allocationsLeft > 0 && --allocationsLeft == 0)
        throw std::bad_alloc();
    return __real__Znwm(size);
}

namespace {

class ExhaustedMemory : public ScriptTest
{
protected:
    // Again and again, each time with the next allocation failing, until none is left to fail.
    template <class Action> static void failEach(Action action)
    {
        for (int next = 1; allocationsLeft == 0; ++next) {
            allocationsLeft = next;
            action();
        }
        allocationsLeft = 0;
    }
};

}

// The script library is built without exceptions: one that goes through it leaves it in ruins, which shows in
// the next script, at the next collection, or when the process ends.
TEST_F(ExhaustedMemory, IsAnErrorOfTheScript)
{
    const String script = uR"(
        live.self = live;
        live.method = function () { return [live, list] };
        list[0] = live;
        list[1] = 'a text that is too long to do without memory';
        Promise.resolve().then(() => { live.isDone = true });
        collector.now;
        Object.keys(live).join())";
    failEach([&] {
        const int next = std::exchange(allocationsLeft, 0);
        VxScript::Engine* const other = makeEngine();
        LiveObject* const global = other->getService<VxScript::LiveObjectAPI>()->getGlobalObject();
        const auto define = [&](const char* name, LiveObject* object) {
            global->createProperty(name, Ref<LiveObject>::adopt(object), kReadWriteProperty);
        };
        define("live", new LiveObject("Live"));
        define("list", new LiveArray("List", 'leng'));
        define("collector", new Collector);
        Variant result;
        allocationsLeft = next;
        const bool isDone = other->evaluate(script, result);
        EXPECT_TRUE(isDone || other->getError().getCode() == kOutOfMemory) << next;
        other->destroy();
    });
    EXPECT_EQ(run("'fine'"), "fine");
}

TEST_F(ExhaustedMemory, MakesNoEngine)
{
    failEach([] {
        if (VxScript::Engine* const other = makeEngine())
            other->destroy();
    });
    EXPECT_THAT(VxScript::Engine::getAll(), testing::ElementsAre(engine));
}
