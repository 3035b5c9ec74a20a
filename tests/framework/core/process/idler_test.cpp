/*
 * Lets idlers run in small steps and checks the order of their turns through a log shared by the
 * idlers of a test. Each turn writes the idler's letter and each stop a dot, so a string such as
 * "cc.aba" shows who ran, when, and who has finished. Turns come from the process's loop through
 * step, from CIdler::runNext or from runUntilDone.
 */
#include "framework/core/process/idler.h"

#include "tests/framework/core/process_fixture.h"

namespace Zalmo {
namespace {

class TestIdler : public CIdler
{
public:
    TestIdler(int16_t priority, char name, std::string& log, int pieces = 1000)
        : CIdler(priority)
        , m_name(name)
        , m_log(log)
        , m_pieces(pieces)
    {
    }

    bool idle() override
    {
        m_log += m_name;
        // Worked out before the hook runs, which may delete this idler; after run only the local
        // is used. With one piece left, --m_pieces gives 0 and the idler is done.
        const bool goesOn = --m_pieces > 0;
        run(onIdle);
        return goesOn;
    }
    void onStop() override { m_log += "."; }

    Hook onIdle;

private:
    char m_name;
    std::string& m_log;
    int m_pieces;
};

class Idler : public ProcessFixture
{
protected:
    void step(int count)
    {
        while (count-- > 0)
            process.processOneEvent(CProcess::kNeverWait);
    }

    std::string log;
};

TEST_F(Idler, HighestPriorityGoesFirstAndEqualsTakeTurns)
{
    TestIdler low(0, 'a', log);
    TestIdler other(0, 'b', log);
    TestIdler high(5, 'c', log, 2);
    low.start();
    other.start();
    high.start();
    step(5);
    EXPECT_EQ(log, "cc.aba");

    // After the last turn of 'a' the next of the equals is 'b'; First puts 'd' before it.
    TestIdler first(0, 'd', log);
    first.start(CIdler::AmongEquals::First);
    step(2);
    EXPECT_EQ(log, "cc.abadb");
    process.processOneEvent(CProcess::kNeverWait | CProcess::kNoIdlers);
    EXPECT_EQ(log, "cc.abadb");
}

TEST_F(Idler, WorkMayDeleteItsIdler)
{
    auto idler = std::make_unique<TestIdler>(0, 'a', log, 1);
    idler->onIdle = [&] { delete idler.release(); };
    idler->start();
    CIdler::runNext();
    EXPECT_EQ(idler, nullptr);
    EXPECT_FALSE(CIdler::hasIdlers());
}

TEST_F(Idler, FailureIsReportedAndTheIdlerStays)
{
    TestIdler idler(0, 'a', log);
    idler.onIdle = [] { throw 1; };
    idler.start();
    EXPECT_TRUE(CIdler::runNext());
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
    EXPECT_THROW(idler.runUntilDone(), int);
    idler.setRunning(false);
    EXPECT_EQ(log, "aa.");
}

TEST_F(Idler, WorkThatRunsALoopLeavesItToOthers)
{
    TestIdler idler(0, 'a', log);
    TestIdler other(0, 'b', log, 3);
    idler.onIdle = [&] {
        // Only 'b' gets turns here, three and then its dot, as 'a' is still at work; the last two
        // steps find nobody.
        step(5);
        EXPECT_FALSE(CIdler::hasIdlers()) << "a loop may wait for messages";
    };
    idler.start();
    other.start();
    step(1);
    EXPECT_EQ(log, "abbb.");
    EXPECT_TRUE(CIdler::hasIdlers());
}

TEST_F(Idler, CanBeFinishedAtOnce)
{
    TestIdler idler(0, 'a', log, 3);
    idler.runUntilDone();
    idler.start();
    idler.runUntilDone();
    EXPECT_EQ(log, "aaa.");
    EXPECT_FALSE(CIdler::runNext());
}

}
}
