#include "framework/core/process/executable.h"

#include "framework/core/process/process_event.h"
#include "tests/framework/core/process_fixture.h"

namespace Zalmo {
namespace {

class TestExecutable : public CExecutableMessenger
{
public:
    TestExecutable(CExecutable* parent, char name, std::string& log, ExecutableOptions options = {})
        : CExecutableMessenger(parent, CObjID(std::string(1, name).c_str()), { true, true }, options)
        , m_name(name)
        , m_log(log)
    {
    }
    ~TestExecutable() override
    {
        stopForGood();
        run(onGone);
        m_log += "~";
        m_log += m_name;
    }

    void onStartHook() override
    {
        (m_log += "+") += m_name;
        run(onStart);
    }
    void onStopHook() override
    {
        (m_log += "-") += m_name;
        run(onStop);
    }
    void onChildStopped(CExecutable&) override { m_log += "."; }
    bool canQuit() override { return quits; }

    bool quits = true;
    Hook onStart;
    Hook onStop;
    Hook onGone;

private:
    char m_name;
    std::string& m_log;
};

class FunctionEvent : public CProcessEvent
{
public:
    explicit FunctionEvent(Hook work)
        : m_work(std::move(work))
    {
    }
    void execute() override { m_work(); }

private:
    Hook m_work;
};

class Executable : public ProcessFixture
{
protected:
    void later(Hook work) { process.postEvent(std::make_unique<FunctionEvent>(std::move(work))); }

    std::string log;
};

constexpr ExecutableOptions kStarts { .startsWithParent = true };
constexpr ExecutableOptions kOwned { .deletesWhenStopped = true };

TEST_F(Executable, StartsAndStopsWithItsParent)
{
    TestExecutable parent(&process, 'p', log);
    TestExecutable first(&parent, 'a', log, kStarts);
    TestExecutable second(&parent, 'b', log, kStarts);
    new TestExecutable(&parent, 'c', log, kOwned);

    parent.start();
    parent.setQuitRequested(true);
    parent.start();
    EXPECT_FALSE(parent.isQuitting());
    EXPECT_EQ(log, "+p+a+b");
    EXPECT_EQ(process.findChildByID("b"), &second);

    log.clear();
    parent.toggleRunning();
    EXPECT_EQ(log, "~c-b.-a.-p");
    EXPECT_TRUE(first.isStopped());
    parent.toggleRunning();
    EXPECT_TRUE(first.isRunning());
}

TEST_F(Executable, FailedStartStops)
{
    TestExecutable executable(&process, 'e', log);
    executable.onStart = [] { throw 1; };
    EXPECT_THROW(executable.execute(), int);
    EXPECT_TRUE(executable.isStopped());
    EXPECT_EQ(log, "+e");
}

TEST_F(Executable, DeletesWhatItOwnsWithoutHavingRun)
{
    auto parent = std::make_unique<TestExecutable>(&process, 'p', log);
    TestExecutable guest(parent.get(), 'g', log);
    (new TestExecutable(parent.get(), 'o', log))->selfExecutable()->setDeletesWhenStopped(true);
    parent.reset();
    EXPECT_EQ(log, "~o~p");
    EXPECT_EQ(guest.getParentExecutable(), nullptr);
    EXPECT_EQ(guest.getSupervisor(), nullptr);
}

TEST_F(Executable, LoopEndsWhenItIsStopped)
{
    TestExecutable outer(&process, 'o', log);
    TestExecutable inner(&process, 'i', log);
    later([&] {
        later([&] {
            EXPECT_EQ(CExecutable::getCurrentExecutable(), &inner);
            inner.stop();
        });
        inner.execute();
        EXPECT_EQ(CExecutable::getCurrentExecutable(), &outer);
        outer.stop();
    });
    outer.execute();
    EXPECT_EQ(log, "+o+i-i-o");
    EXPECT_EQ(CExecutable::getCurrentExecutable(), nullptr);
}

TEST_F(Executable, LoopDoesNotWaitWhenTheStartHasEndedIt)
{
    TestExecutable dialog(&process, 'd', log);
    for (const Hook& end : { Hook([&] { dialog.stop(); }), Hook([&] { dialog.setQuitRequested(true); }) }) {
        dialog.onStart = end;
        dialog.execute();
    }
    EXPECT_EQ(log, "+d-d+d-d");
}

TEST_F(Executable, QuitNeedsEverybodysConsent)
{
    TestExecutable dialog(&process, 'd', log);
    TestExecutable child(&dialog, 'c', log, kStarts);
    child.quits = false;
    int turns = 0;
    later([&] {
        child.requestQuit(true);
        EXPECT_TRUE(dialog.isQuitting());
        later([&] {
            EXPECT_FALSE(dialog.isQuitting());
            EXPECT_FALSE(child.isQuitting());
            ++turns;
            child.quits = true;
            dialog.requestQuit(true);
        });
    });
    dialog.execute();
    EXPECT_EQ(turns, 1);
    EXPECT_EQ(log, "+d+c-c.-d");
}

TEST_F(Executable, InnerLoopLeavesTheRequestToAnOuterOne)
{
    TestExecutable outer(&process, 'o', log);
    TestExecutable inner(&outer, 'i', log);
    bool isLost = false;
    later([&] {
        later([&] {
            outer.requestQuit(true);
            later([&] { inner.stop(); });
        });
        inner.execute();
        later([&] {
            isLost = true;
            outer.stop();
        });
    });
    outer.execute();
    EXPECT_FALSE(isLost);
}

TEST_F(Executable, EndOfTheProgramEndsAllLoopsAndGoesOn)
{
    TestExecutable outer(&process, 'o', log);
    TestExecutable inner(&process, 'i', log);
    later([&] {
        PostQuitMessage(3);
        inner.execute();
    });
    outer.execute();
    MSG message;
    EXPECT_TRUE(PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE));
    EXPECT_EQ(message.message, WM_QUIT);
    EXPECT_EQ(message.wParam, 3u);
}

TEST_F(Executable, FailureInAnEventIsReportedAndTheLoopGoesOn)
{
    TestExecutable dialog(&process, 'd', log);
    later([] { throw 1; });
    later([&] { dialog.stop(); });
    dialog.execute();
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
}

TEST_F(Executable, FailureOfItsOwnEndsTheLoop)
{
    struct Failing : TestExecutable
    {
        using TestExecutable::TestExecutable;
        bool canQuit() override { throw 1; }
    } dialog(&process, 'd', log);
    later([&] { dialog.requestQuit(true); });
    EXPECT_THROW(dialog.execute(), int);
    EXPECT_EQ(log, "+d-d");
    EXPECT_EQ(CExecutable::getCurrentExecutable(), nullptr);
}

TEST_F(Executable, MayBeDeletedInItsOwnLoop)
{
    auto dialog = std::make_unique<TestExecutable>(&process, 'd', log);
    later([&] { dialog.reset(); });
    dialog->execute();
    EXPECT_EQ(log, "+d-d~d");
    EXPECT_EQ(CExecutable::getCurrentExecutable(), nullptr);
}

TEST_F(Executable, ParentWaitsForAChildsLoop)
{
    TestExecutable parent(&process, 'p', log);
    parent.start();
    auto* dialog = new TestExecutable(&parent, 'd', log, kOwned);
    later([&] { parent.stop(); });
    dialog->execute();
    EXPECT_EQ(log, "+p+d-d.-p");
    EXPECT_TRUE(dialog->isStopped());
    pump();
    EXPECT_EQ(log, "+p+d-d.-p~d");
}

TEST_F(Executable, HooksMayDeleteAnybody)
{
    auto parent = std::make_unique<TestExecutable>(&process, 'p', log);
    auto first = std::make_unique<TestExecutable>(parent.get(), 'a', log, kStarts);
    TestExecutable second(parent.get(), 'b', log, kStarts);
    new TestExecutable(parent.get(), 'c', log, kOwned);
    parent->start();
    second.onStop = [&] { first.reset(); };
    first->onStop = [&] { parent.reset(); };
    parent->stop();
    EXPECT_EQ(parent, nullptr);
    EXPECT_EQ(first, nullptr);
    EXPECT_TRUE(second.isStopped());
}

TEST_F(Executable, OwnerMayStopWhileAChildStopsOrGoes)
{
    enum class Way { Stop, Delete, DeleteAndTell };
    for (auto [way, expected] : {
             std::pair { Way::Stop, "+p+c-c.-p~c~p" },
             { Way::Delete, "+p+c-c.-p~c~p" },
             { Way::DeleteAndTell, "+p+c-c-p~c~p" },
         }) {
        log.clear();
        {
            TestExecutable parent(&process, 'p', log);
            auto* child = new TestExecutable(&parent, 'c', log, kOwned);
            parent.start();
            child->start();
            (way == Way::DeleteAndTell ? child->onGone : child->onStop) = [&] {
                parent.stop();
                pump();
            };
            if (way == Way::Stop)
                child->stop();
            else
                delete child;
            pump();
        }
        EXPECT_EQ(log, expected);
    }
}

TEST_F(Executable, FailureWhileItGoesIsReported)
{
    {
        TestExecutable executable(&process, 'e', log);
        executable.start();
        executable.onStop = [] { throw 1; };
    }
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
}

TEST_F(Executable, StopHookMayStopAndRunItAgain)
{
    TestExecutable executable(&process, 'e', log);
    executable.onStop = [&] {
        executable.stop();
        later([] {});
        executable.execute();
    };
    executable.start();
    executable.stop();
    EXPECT_EQ(log, "+e-e");
}

}
}
