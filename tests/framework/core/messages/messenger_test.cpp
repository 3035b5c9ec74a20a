#include "framework/core/messages/messenger.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/messages/message.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/framework_ids.h"
#include "tests/framework/core/process_fixture.h"

namespace Zalmo {
namespace {

class TestMessenger : public CMessenger
{
public:
    explicit TestMessenger(CMessenger* supervisor, MessengerState state = { true, true })
    {
        setSupervisor(supervisor);
        initState(state);
    }

    bool allowResignTarget(Resign) override { return mayResign; }
    void onResignedTarget() override { run(onResigned); }
    bool handleCommand(const CCommandMessage&) override
    {
        const bool isHandled = handles;
        run(onCommand);
        return isHandled;
    }
    bool handleMenu(const CMenuMessage&) override { return handles; }

    bool mayResign = true;
    bool handles = false;
    Hook onResigned;
    Hook onCommand;
};

class Messenger : public ProcessFixture
{
protected:
    TestMessenger window { &process };
    TestMessenger pane { &window };
    TestMessenger left { &pane };
    TestMessenger right { &pane };
};

TEST_F(Messenger, TargetMovesAlongTheChain)
{
    EXPECT_EQ(CMessenger::getCurrentTarget(), &process);
    EXPECT_TRUE(left.takeTarget(Resign::Ask));
    EXPECT_EQ(CMessenger::getCurrentTarget(), &left);
    EXPECT_EQ(process.getSubTarget(), &window);
    EXPECT_EQ(pane.getSubTarget(), &left);
    EXPECT_FALSE(process.isTarget());

    EXPECT_TRUE(right.becomeTarget(Resign::Ask));
    EXPECT_FALSE(left.isInTargetChain());
    EXPECT_TRUE(window.isInTargetChain());
    EXPECT_EQ(CMessenger::getCurrentTarget(), &right);
}

TEST_F(Messenger, TargetCanRefuseUnlessForced)
{
    left.becomeTarget(Resign::Ask);
    left.mayResign = false;
    EXPECT_FALSE(CMessenger::currentTargetAllowsResign(Resign::Ask));
    EXPECT_FALSE(right.becomeTarget(Resign::Ask));
    EXPECT_TRUE(left.isTarget());
    EXPECT_TRUE(right.becomeTarget(Resign::Force));
    EXPECT_TRUE(right.isTarget());
}

TEST_F(Messenger, HiddenOneAsksTheDeepestThatCanBeSeen)
{
    TestMessenger hidden(&window, { .isActive = true });
    EXPECT_FALSE(hidden.becomeTarget(Resign::Ask));
    EXPECT_EQ(CMessenger::getCurrentTarget(), &process);

    left.becomeTarget(Resign::Ask);
    process.becomeTarget(Resign::Ask);
    pane.setVisibleInChain(false);
    EXPECT_TRUE(pane.becomeTarget(Resign::Ask));
    EXPECT_EQ(CMessenger::getCurrentTarget(), &left);
}

TEST_F(Messenger, TargetThatIsSwitchedOffGoesUp)
{
    left.becomeTarget(Resign::Ask);
    pane.setActiveInChain(false);
    EXPECT_EQ(CMessenger::getCurrentTarget(), &window);
    window.setVisibleInChain(false);
    EXPECT_EQ(CMessenger::getCurrentTarget(), &process);
}

TEST_F(Messenger, DeletedTargetLeavesNone)
{
    {
        TestMessenger field(&pane);
        field.becomeTarget(Resign::Ask);
    }
    EXPECT_EQ(pane.getSubTarget(), nullptr);
    EXPECT_EQ(CMessenger::getCurrentTarget(), &process);
}

TEST_F(Messenger, ChildrenOfADeletedOneCanHaveTheTargetAgain)
{
    auto frame = std::make_unique<TestMessenger>(&window);
    TestMessenger field(frame.get());
    field.becomeTarget(Resign::Ask);
    frame.reset();
    EXPECT_FALSE(field.isTarget() || field.isInTargetChain());
    field.setSupervisor(&pane);
    EXPECT_TRUE(field.becomeTarget(Resign::Ask));
    EXPECT_EQ(pane.getSubTarget(), &field);
}

TEST_F(Messenger, NewestMoveOfTheTargetCounts)
{
    TestMessenger elsewhere(&window);
    TestMessenger* const fields[] = { &left, &right, &elsewhere };
    for (TestMessenger* wanted : fields) {
        left.becomeTarget(Resign::Ask);
        left.onResigned = [&] {
            left.onResigned = nullptr;
            EXPECT_TRUE(wanted->becomeTarget(Resign::Ask));
        };
        EXPECT_EQ(right.becomeTarget(Resign::Ask), wanted == &right);
        EXPECT_EQ(CMessenger::getCurrentTarget(), wanted);
        for (const TestMessenger* field : fields) {
            EXPECT_EQ(field->isTarget(), field == wanted);
            EXPECT_EQ(field->isInTargetChain(), field == wanted);
        }
    }
}

TEST_F(Messenger, TargetComesBackFromOneThatCannotTakeIt)
{
    left.becomeTarget(Resign::Ask);
    left.onResigned = [&] { right.setActiveInChain(false); };
    EXPECT_FALSE(right.becomeTarget(Resign::Ask));
    EXPECT_EQ(CMessenger::getCurrentTarget(), &left);
}

TEST_F(Messenger, HooksMayDeleteWhoeverMovesTheTarget)
{
    auto next = std::make_unique<TestMessenger>(&pane);
    left.becomeTarget(Resign::Ask);
    left.onResigned = [&] { next.reset(); };
    EXPECT_FALSE(next->becomeTarget(Resign::Ask));
    EXPECT_EQ(CMessenger::getCurrentTarget(), &left);

    auto field = std::make_unique<TestMessenger>(&pane);
    field->becomeTarget(Resign::Ask);
    field->onResigned = [&] { field.reset(); };
    field->setActiveInChain(false);
    EXPECT_EQ(CMessenger::getCurrentTarget(), &pane);
}

TEST_F(Messenger, MessageGoesUpUntilSomebodyTakesIt)
{
    std::string way;
    left.onCommand = [&] { way += 'l'; };
    pane.onCommand = [&] { way += 'p'; };
    window.onCommand = [&] { way += 'w'; };
    const CCommandMessage command(&left, "test/go");
    EXPECT_FALSE(left.dispatchMessage(command));
    EXPECT_EQ(way, "lpw");
    pane.handles = true;
    EXPECT_TRUE(left.sendToSupervisor(command));
    EXPECT_EQ(way, "lpwp");
    EXPECT_FALSE(left.dispatchMessage(CValueMessage(&left, "test/go", 1)));
    EXPECT_EQ(way, "lpwp");
    EXPECT_TRUE(left.passMenu(CMenuMessage()));
    EXPECT_FALSE(pane.passMenu(CMenuMessage()));
}

TEST_F(Messenger, MessageStopsWhereItsWayOrItsSourceIsGone)
{
    bool arrived = false;
    window.onCommand = [&] { arrived = true; };

    auto button = std::make_unique<TestMessenger>(&pane);
    button->onCommand = [&] { button.reset(); };
    EXPECT_FALSE(button->dispatchMessage(CCommandMessage("test/go")));

    auto source = std::make_unique<TestMessenger>(&pane);
    pane.onCommand = [&] { source.reset(); };
    const CCommandMessage command(source.get(), "test/go");
    EXPECT_FALSE(source->dispatchMessage(command));
    EXPECT_FALSE(arrived);
    pane.dispatchMessage(command);
    EXPECT_TRUE(arrived);
}

TEST_F(Messenger, MayBeATextControl)
{
    struct OneTextControl : ViewHooks
    {
        bool isTextControl(const CMessenger& messenger) override { return &messenger == field; }
        const CMessenger* field = nullptr;
    } views;
    views.field = &left;
    ViewHooks::install(&views);
    left.becomeTarget(Resign::Ask);
    EXPECT_TRUE(currentTargetIsTextControl());
    right.becomeTarget(Resign::Ask);
    EXPECT_FALSE(currentTargetIsTextControl());
    ViewHooks::install(nullptr);
}

TEST_F(Messenger, IsFoundById)
{
    left.setID("test/left");
    EXPECT_EQ(left.findByID("test/left"), &left);
    EXPECT_EQ(left.findByID("test/right"), nullptr);
}

TEST_F(Messenger, TakesTheKeyboardWithItsWindow)
{
    struct Framed : TestMessenger
    {
        using TestMessenger::TestMessenger;
        HWND handle = openTestWindow();
        HWND getFocusWindowHandle() override { return handle; }
        HWND getWindowHandle() override { return handle; }
    } frame(&process);
    TestMessenger field(&frame);
    const HWND other = openTestWindow();

    SetFocus(other);
    field.becomeTarget(Resign::Ask);
    EXPECT_EQ(GetFocus(), frame.handle);
    SetFocus(other);
    process.refocusTarget();
    EXPECT_EQ(GetFocus(), frame.handle);
    EXPECT_EQ(field.getOwnerWindowHandle(), frame.handle);
    EXPECT_EQ(field.getExecutable(), &process);
}

TEST(FrameworkIDs, LieInTheirSpaces)
{
    const FrameworkIDs& ids = frameworkIDs();
    EXPECT_TRUE(ids.quitCommand.isCommandID());
    EXPECT_TRUE(ids.fileMenu.isMenuID());
    EXPECT_TRUE(ids.alertOk.isObjectID());
    EXPECT_EQ(CObjID("zalmo/command/quit"), ids.quitCommand);
    EXPECT_EQ(CObjID("zalmo/tab/pane", 100, 99) - ids.tabPanes, 99u);
    EXPECT_GE(ids.tabStacks - ids.tabPanes, 100u);
}

}
}
