/*
 * Runs the process's loop one step at a time, on a clock that moves only when the test or a wait
 * moves it, and checks what gets its turn and in which order. Events, window messages and the undo
 * and key handlers append letters to logs, which the tests compare as strings. Views answers for
 * the views by installing itself as ViewHooks, and Follower receives the pointer samples of
 * trackerStep. The tests with EditingProcess make a process of their own and share its static log.
 */
#include "framework/core/process/process.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/messages/message_event.h"
#include "framework/core/process/idler.h"
#include "framework/core/process/key_handler.h"
#include "framework/core/process/pointer_event.h"
#include "framework/core/process/pointer_follower.h"
#include "framework/core/process/process_event.h"
#include "framework/core/process/undo_handler.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/framework_ids.h"
#include "tests/framework/core/process_fixture.h"
#include <thread>

using testing::ElementsAre;

namespace Zalmo {
namespace {

class NamedEvent : public CProcessEvent
{
public:
    NamedEvent(int8_t priority, char name, std::string& log)
        : CProcessEvent(priority)
        , m_name(name)
        , m_log(log)
    {
    }
    void execute() override { m_log += m_name; }

private:
    char m_name;
    std::string& m_log;
};

// The window procedure below captures nothing and so reaches the log through this pointer. Pump's
// constructor body sets it after the window has been opened, which is early enough because only
// WM_USER uses it.
std::string* messageLog = nullptr;

// Everything that happens goes into one log; messages are upper-case letters.
class Pump : public ProcessFixture
{
protected:
    Pump() { messageLog = &log; }

    void post(int8_t priority, char name)
    {
        process.postEvent(std::make_unique<NamedEvent>(priority, name, log));
    }
    void postMessage(char name) { PostMessageW(window, WM_USER, name, 0); }
    bool step(uint32_t flags = 0) { return process.processOneEvent(CProcess::kNeverWait | flags); }

    std::string log;
    const HWND window = openTestWindow([](HWND, UINT message, WPARAM name, LPARAM) -> LRESULT {
        if (message == WM_USER)
            *messageLog += static_cast<char>(name);
        return 0;
    });
};

TEST_F(Pump, RunsEventsByPriorityThenAge)
{
    post(0, 'a');
    post(5, 'b');
    post(0, 'c');
    process.postEvent(nullptr);
    EXPECT_TRUE(process.hasPendingWork());
    pump();
    EXPECT_EQ(log, "bac");
    EXPECT_FALSE(process.hasPendingWork());
}

// Messages weigh as much as events of priority 0, and among equals the older goes first. So 'c'
// with priority 1 overtakes all, 'a' from time 0 precedes the messages from 10, 'b' from 20
// follows them, and 'd' with -1 comes last.
TEST_F(Pump, WeighsEventsAgainstMessages)
{
    post(0, 'a');
    clock.advance(10);
    postMessage('M');
    postMessage('N');
    clock.advance(10);
    post(0, 'b');
    post(1, 'c');
    post(-1, 'd');
    pump();
    EXPECT_EQ(log, "caMNbd");
}

TEST_F(Pump, WaitsForAMessageOnlyWithNothingElseToDo)
{
    const DWORD start = GetTickCount();
    EXPECT_FALSE(process.processOneEvent());
    // The process's own timer.
    EXPECT_EQ(GetTickCount() - start, 100u);
    // A running idler is a reason not to wait, so the clock stays at 100; with kNoIdlers it does
    // not count, and the call waits for the next tick at 200.
    CIdler idler;
    idler.start();
    EXPECT_FALSE(process.processOneEvent());
    EXPECT_EQ(GetTickCount() - start, 100u);
    EXPECT_FALSE(process.processOneEvent(CProcess::kNoIdlers));
    EXPECT_EQ(GetTickCount() - start, 200u);
}

TEST_F(Pump, TakesEventsFromOtherThreads)
{
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([this] {
            for (int n = 0; n < 250; ++n)
                post(1, 'x');
        });
    // Events run on this thread alone, so the log needs no lock. The loop ends once all 4 * 250
    // letters are there; until then a step may find the queue empty.
    while (log.size() < 1000)
        step();
    for (std::thread& thread : threads)
        thread.join();
    EXPECT_EQ(log.size(), 1000u);
}

TEST_F(Pump, FailedEventIsReportedAndGone)
{
    struct Failing : CProcessEvent
    {
        void execute() override { throw 1; }
    };
    process.postEvent(std::make_unique<Failing>());
    EXPECT_TRUE(step());
    // The event has left the queue although it threw; otherwise it would fail again at each step.
    EXPECT_EQ(process.peekEvent(), nullptr);
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
}

class Receiver : public CMessenger
{
public:
    explicit Receiver(std::vector<std::pair<CMessenger*, bool>>& received)
        : m_received(received)
    {
    }
    bool handleCommand(const CCommandMessage& message) override
    {
        m_received.emplace_back(message.source(), message.isPosted());
        return true;
    }

private:
    std::vector<std::pair<CMessenger*, bool>>& m_received;
};

TEST_F(Pump, DeliversPostedMessagesToThoseWhoAreLeft)
{
    std::vector<std::pair<CMessenger*, bool>> received;
    Receiver receiver(received);
    Receiver target(received);
    target.setSupervisor(&process);
    target.setActiveInChain(true);
    target.setVisibleInChain(true);
    target.becomeTarget(Resign::Ask);
    auto gone = std::make_unique<Receiver>(received);

    const CCommandMessage fromGone(gone.get(), "test/go");
    // Without a receiver the default route leads nowhere and posting fails; with ToCurrentTarget
    // below, a null receiver is enough.
    EXPECT_FALSE(postMessageEvent(fromGone, nullptr));
    EXPECT_TRUE(postMessageEvent(fromGone, gone.get()));
    EXPECT_TRUE(postMessageEvent(fromGone, nullptr, Route::ToCurrentTarget));
    EXPECT_TRUE(postMessageEvent(CCommandMessage(&target, "test/go"), &receiver));
    EXPECT_FALSE(fromGone.isPosted());

    // Of the three messages that were posted, the one to this receiver is dropped. The one it sent
    // to the current target still arrives, with nullptr as its source instead of a dangling
    // pointer.
    gone.reset();
    pump();
    EXPECT_THAT(received, ElementsAre(std::pair(nullptr, true), std::pair(&target, true)));
}

struct Views : ViewHooks
{
    Views() { install(this); }
    ~Views() { install(nullptr); }

    bool pointerIsAt(const CPointerEvent& event) override
    {
        log += "at" + std::to_string(static_cast<int>(event.position.x)) + ' ';
        run(onPointer);
        return takesPointer;
    }
    void clearMouseOverView() override { log += "clear "; }
    bool isPopupOpen() override { return popupIsOpen; }
    bool pressWithOpenPopup(const MSG&) override
    {
        log += "press ";
        // False keeps the press from the window, as filterMessage then returns false too.
        return false;
    }
    void setAppActive(bool isActive) override { log += isActive ? "front " : "back "; }
    bool isModal() override { return modal; }
    std::string take() { return std::exchange(log, {}); }

    std::string log;
    Hook onPointer;
    bool takesPointer = true;
    bool popupIsOpen = false;
    bool modal = false;
};

TEST_F(Pump, TellsViewsWhereThePointerIs)
{
    Views views;
    WindowsDriver::moveCursor({ 3, 4 });
    step();
    EXPECT_EQ(views.take(), "at3 ");
    views.takesPointer = false;
    step();
    EXPECT_EQ(views.take(), "at3 clear ");
    // Without the pointer, the views are not asked where it is, but the mouse-over view is still
    // cleared.
    step(CProcess::kNoPointer);
    EXPECT_EQ(views.take(), "clear ");
    EXPECT_EQ(process.getIntervalByActivity(false), 1);
    // The first call reports the change and clears, the second only clears, for the process is
    // already inactive. activateTree below likewise reports once.
    process.deactivateTree();
    process.deactivateTree();
    EXPECT_EQ(process.getIntervalByActivity(false), 2);
    EXPECT_EQ(views.take(), "back clear clear ");
    step();
    EXPECT_EQ(views.take(), "clear ");
    process.activateTree(false);
    process.activateTree(false);
    EXPECT_EQ(views.take(), "front ");
}

TEST_F(Pump, MessagesDoNotTellWhereThePointerIs)
{
    Views views;
    WindowsDriver::moveCursor({ 3, 4 });
    postMessage('M');
    // The posted message keeps the cursor position of its posting, x = 3; the views must hear
    // where the cursor is now, x = 8.
    WindowsDriver::moveCursor({ 8, 4 });
    step();
    EXPECT_EQ(log, "M");
    EXPECT_EQ(views.take(), "at8 ");
}

TEST_F(Pump, ViewThatThePointerEntersMayRunEvents)
{
    Views views;
    // A nested call inside the step; whichever of the two takes the event, 'a' must be run once
    // and not twice.
    views.onPointer = [this] { process.runOneEvent(); };
    post(1, 'a');
    step();
    EXPECT_EQ(log, "a");
}

TEST_F(Pump, ClickBesideAPopupDoesNotReachItsWindow)
{
    Views views;
    const auto isKept = [&](UINT message) {
        const MSG msg { window, message, 0, 0, 0, {} };
        return !process.filterMessage(msg);
    };
    EXPECT_FALSE(isKept(WM_LBUTTONDOWN));
    views.popupIsOpen = true;
    std::vector<UINT> kept;
    for (UINT message = 0; message < WM_USER; ++message)
        if (isKept(message))
            kept.push_back(message);
    // The button presses and double clicks of Windows, first those outside the client area from
    // WM_NCLBUTTONDOWN = 161, then those inside it from WM_LBUTTONDOWN = 513. Releases such as 514
    // are not among them and pass.
    EXPECT_THAT(
        kept, ElementsAre(161, 163, 164, 166, 167, 169, 171, 173, 513, 515, 516, 518, 519, 521, 523, 525));
}

struct Follower : PointerFollower
{
    CObjID getButton() const override { return frameworkIDs().primaryButton; }
    bool handleEvent(const CPointerEvent& sample) override
    {
        log += std::to_string(static_cast<int>(sample.position.x)) + ' ';
        // True from x = 2 on; in the test below, the sample 3 queued behind it does not show up in
        // the log.
        return sample.position.x > 1;
    }
    bool wantsTicks() const override { return true; }
    void dispatchTick(CTime) override { log += "tick "; }
    void stop() override { log += "stop "; }

    std::string log;
};

TEST_F(Pump, FollowsThePointerWhileAButtonIsHeld)
{
    Follower follower;
    WindowsDriver::putMouseMessage(window, WM_LBUTTONDOWN, 0, { 1, 0 });
    EXPECT_TRUE(process.trackerStep(follower));
    post(0, 'e');
    EXPECT_FALSE(process.trackerStep(follower));
    EXPECT_EQ(log, "e");

    for (int x : { 1, 2, 3 })
        CPointerEvent::queuePush({ CPoint(x, 0), {}, CTime::now() });
    // Key messages older than the mouse move go first, hence the millisecond between them. Each
    // takes a step of its own, WM_CHAR being what the translation of WM_KEYDOWN yields.
    WindowsDriver::pressKey('A');
    clock.advance(1);
    WindowsDriver::putMouseMessage(window, WM_MOUSEMOVE, 0, { 9, 0 });
    EXPECT_TRUE(process.trackerStep(follower));
    EXPECT_EQ(process.getLastMessage().message, WM_KEYDOWN);
    EXPECT_TRUE(process.trackerStep(follower));
    EXPECT_EQ(process.getLastMessage().message, WM_CHAR);
    EXPECT_TRUE(process.trackerStep(follower));
    WindowsDriver::putMouseMessage(window, WM_LBUTTONUP, 0, { 9, 0 });
    EXPECT_TRUE(process.trackerStep(follower));
    EXPECT_EQ(follower.log, "1 1 tick 1 2 9 stop ");
}

TEST_F(Pump, QuitCommandAsksTheLoopThatRuns)
{
    const CCommandMessage quit(frameworkIDs().quitCommand);
    CExecutableMessenger dialog(&process);
    postMessageEvent(quit, &process);
    // The quit command, though posted to the process, is run by the dialog's loop and stops that
    // loop. Sent below without such a loop, it makes the process itself quit.
    dialog.execute();
    EXPECT_TRUE(dialog.isStopped());

    process.start();
    EXPECT_TRUE(process.dispatchMessage(quit));
    EXPECT_TRUE(process.isQuitting());
    EXPECT_FALSE(process.dispatchMessage(CCommandMessage(frameworkIDs().undoCommand)));
}

struct UndoLog : CUndoHandler
{
    explicit UndoLog(std::string& log)
        : log(log)
    {
    }
    bool canUndo() override { return true; }
    bool canRedo() override { return false; }
    CStr getUndoText() override { return "Undo Move"; }
    CStr getRedoText() override { return {}; }
    bool isUndoNext() override { return true; }
    void undo() override { log += 'u'; }
    void redo() override { log += 'r'; }
    void undoOrRedo() override { log += 't'; }

    std::string& log;
};

struct KeyLog : CKeyHandler
{
    explicit KeyLog(std::string& log)
        : log(log)
    {
    }
    void notify(bool isKey, bool) override { log += isKey ? 'k' : 's'; }
    bool handleKey(const MSG&) override { return true; }

    std::string& log;
};

struct EditingProcess : CProcess
{
    std::unique_ptr<CUndoHandler> makeUndoHandler() override { return std::make_unique<UndoLog>(log); }
    std::unique_ptr<CKeyHandler> makeKeyHandler() override { return std::make_unique<KeyLog>(log); }

    // Static and so carried over from one test to the next, each of which has to clear it.
    static inline std::string log;
};

struct MenuItem : MenuMessageItem
{
    void setEnabled(bool isEnabled) override { enabled = isEnabled; }
    void setTitle(const CStr& title) override { text = title; }

    bool enabled = false;
    CStr text = "-";
};

TEST(EditingProcess, CarriesOutUndoCommands)
{
    EditingProcess process;
    Views views;
    const FrameworkIDs& ids = frameworkIDs();
    struct Case
    {
        CObjID command;
        const char* done;
        bool offered;
        const char* text;
    };
    // Redo is not possible here, so its two commands are handled yet do nothing, and their items
    // stay disabled with the title untouched. The undo-redo command takes the undo text because
    // isUndoNext is true; the step commands set no title.
    const Case cases[] = {
        { ids.undoCommand, "u", true, "Undo Move" },
        { ids.redoCommand, "", false, "-" },
        { ids.undoRedoCommand, "t", true, "Undo Move" },
        { ids.stepBackwardCommand, "u", true, "-" },
        { ids.stepForwardCommand, "", false, "-" },
    };
    for (const Case& c : cases) {
        EditingProcess::log.clear();
        EXPECT_TRUE(process.dispatchMessage(CCommandMessage(c.command)));
        EXPECT_EQ(EditingProcess::log, c.done);
        MenuItem item;
        EXPECT_EQ(process.dispatchMessage(CMenuMessage(c.command, &item, false)), c.offered);
        EXPECT_EQ(item.enabled, c.offered);
        EXPECT_EQ(item.text, c.text);
    }
    views.modal = true;
    EXPECT_FALSE(process.dispatchMessage(CMenuMessage(ids.undoCommand, nullptr, false)));
}

TEST(EditingProcess, SeesKeysFirst)
{
    EditingProcess process;
    EditingProcess::log.clear();
    EXPECT_TRUE(process.translateKey({ nullptr, WM_SYSKEYDOWN, 'A', 0, 0, {} }));
    EXPECT_FALSE(process.translateKey({ nullptr, WM_KEYUP, 'A', 0, 0, {} }));
    // One 'k' for two messages: the handler hears of the key going down, not of its release.
    EXPECT_EQ(EditingProcess::log, "k");
}

}
}
