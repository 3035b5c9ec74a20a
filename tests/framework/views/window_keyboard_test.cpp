/*
 * Checks which button, pane or window a key reaches. A test button registers itself with its
 * window and counts its presses, and keys are queued through the driver and then pumped so that
 * they take the same path as real messages. The tests cover Return, Escape, Tab and mnemonics
 * first, then toolbars, palettes and closing by F4. The last ones deal with keys that are held,
 * repeated or lost, where one stroke may not act twice or act in a dialog that it has just opened.
 */
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/dialog.h"
#include "framework/views/floater.h"
#include "framework/views/window_button.h"
#include "standins/windows/window.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

class Button : public CPane, public WindowButton
{
public:
    explicit Button(CWindow& window, std::string name)
        : CPane(window, { .frame = { 0, 0, 20, 10 } })
        , name(std::move(name))
    {
        setTargetOptions(true, true, true);
        // The window keeps a pointer to this button from here on, so dispose() has to take it
        // back.
        window.addButtonPane(this);
    }
    ~Button() override { Button::dispose(); }
    void dispose() override
    {
        // Asks for the present window, since a pane may have been moved from the one that it was
        // built in. There is none if the pane is detached, and then there is nothing to
        // unregister.
        if (CWindow* window = getWindow())
            window->removeButtonPane(this);
        // Comes after the removal, which needs the link to the window.
        CPane::dispose();
    }

    CPane& getPane() override { return *this; }
    bool press() override
    {
        // Counted before the hook runs, because the hook may delete this button. No member is used
        // afterwards.
        ++presses;
        run(onPress);
        return true;
    }
    // A mnemonic asks the pane whether it takes the focus, and this button answers by being
    // pressed.
    bool canTakeFocus(const CKeyboardMessage&) override { return press(); }
    bool isDefault() const override { return isDefaultButton; }
    bool isCancel() const override { return isCancelButton; }
    void setDefault(bool isOn) override { isDefaultButton = isOn; }
    void setCancel(bool isOn) override { isCancelButton = isOn; }
    void setDefaultLook(bool isOn) override { looksDefault = isOn; }

    const std::string name;
    int presses = 0;
    Hook onPress;
    bool isDefaultButton = false;
    bool isCancelButton = false;
    bool looksDefault = false;
};

class WindowKeys : public WindowFixture
{
protected:
    // Which buttons were pressed since the last call.
    std::string pressed()
    {
        // Counts down to zero as it reads, so two presses of one button give its name twice. The
        // names come in the order of the list, not of the presses.
        std::string names;
        for (Button* button : { &ok, &apply, &cancel })
            for (; button->presses; --button->presses)
                names += button->name;
        return names;
    }
    void type(const std::vector<INT>& keys)
    {
        WindowsDriver::pressKeys(keys);
        pump();
    }

    Button& ok = *new Button(*window, "ok");
    Button& apply = *new Button(*window, "apply");
    Button& cancel = *new Button(*window, "cancel");
};

TEST_F(WindowKeys, PressTheButtonsForThem)
{
    window->setDefaultButton(&ok);
    window->setCancelButton(&cancel);
    struct Case
    {
        Button* target;
        INT key;
        const char* pressed;
    };
    for (const Case& given : {
             Case { &ok, VK_RETURN, "ok" },
             Case { &apply, VK_RETURN, "apply" },
             Case { &cancel, VK_RETURN, "cancel" },
             Case { &apply, VK_ESCAPE, "cancel" },
         }) {
        // Return goes to the button that has the keyboard, even if another is the default. Escape
        // goes to the cancel button from wherever the keyboard is.
        given.target->takeTarget(Resign::Ask);
        // The default look moves to the button that Return would press at the moment.
        EXPECT_EQ(apply.looksDefault, given.target == &apply);
        type({ given.key });
        EXPECT_EQ(pressed(), given.pressed);
    }
    // A disabled cancel button swallows no role: Escape then presses nothing at all.
    cancel.disable();
    type({ VK_ESCAPE });
    EXPECT_EQ(pressed(), "");
}

TEST_F(WindowKeys, SwapDefaultAndCancel)
{
    window->setDefaultButton(&ok);
    window->setCancelButton(&cancel);
    // Moved away first, since both buttons start at the same place and a swap could not be seen.
    // The frames change places, so the default button ends at 50.
    cancel.setFrame({ 50, 0, 70, 10 });
    window->swapDefaultAndCancel();
    EXPECT_EQ(ok.getFrame(), CRect(50, 0, 70, 10));
    EXPECT_EQ(cancel.getFrame(), CRect(0, 0, 20, 10));
}

TEST_F(WindowKeys, GoAroundWithTab)
{
    const auto tab = [&](const std::vector<INT>& keys) {
        type(keys);
        const auto* button = dynamic_cast<Button*>(CMessenger::getCurrentTarget());
        return button ? button->name : "";
    };
    window->setTargetOptions(true, true, false);
    ok.takeTarget(Resign::Ask);
    // Tab skips the disabled button and wraps around at the end, from ok to cancel and back to ok,
    // and with Shift it wraps the other way.
    apply.disable();
    EXPECT_EQ(tab({ VK_TAB }), "cancel");
    EXPECT_EQ(tab({ VK_TAB }), "ok");
    EXPECT_EQ(tab({ VK_SHIFT, VK_TAB }), "cancel");
    cancel.setNoTabNavigate(true);
    window->setNoTabNavigate(true);
    // With Tab navigation off for both the button and the window, the keyboard stays where it is.
    EXPECT_EQ(tab({ VK_TAB }), "cancel");
}

TEST_F(WindowKeys, CallPanesByTheirMnemonic)
{
    apply.setMnemonic(U'a');
    window->showAccelerators(false);
    type({ 'A' });
    EXPECT_EQ(pressed(), "");
    // A plain letter does nothing while accelerators are hidden. With Alt it presses the button
    // and also shows them, which is why the plain letter works further down.
    type({ VK_MENU, 'A' });
    EXPECT_EQ(pressed(), "apply");
    EXPECT_TRUE(window->areAcceleratorsShown());
    for (const bool areShown : { false, true }) {
        window->showFocusRects(areShown);
        EXPECT_EQ(window->areFocusRectsShown(), areShown);
    }
    type({ 'A' });
    EXPECT_EQ(pressed(), "apply");
    // A letter with Control is no mnemonic, even while accelerators are shown.
    type({ VK_CONTROL, 'A' });
    EXPECT_EQ(pressed(), "");

    // The handler may remove further panes.
    cancel.setMnemonic(U'a');
    apply.onPress = [&] {
        delete &cancel;
        delete &apply;
    };
    WindowsDriver::pressKeys({ 'A' });
    pump();
}

TEST_F(WindowKeys, FollowAPaneIntoAnotherWindow)
{
    CDialog dialog(&process, { .features = kWin_CanTabStop });
    dialog.open();
    apply.setMnemonic(U'a');
    dialog.appendChild(&apply);
    // Shown here too, so that the letter is ignored because the pane has left and not because
    // accelerators are hidden.
    window->showAccelerators(true);
    window->selectWindow();
    type({ 'A' });
    EXPECT_EQ(pressed(), "");
    dialog.selectWindow();
    dialog.showAccelerators(true);
    type({ 'A' });
    EXPECT_EQ(pressed(), "apply");
}

// Palettes that cannot have the keyboard leave it where the user types.
TEST_F(WindowKeys, AreNotForWhatIsLeftForAnotherWindow)
{
    struct Canvas : CPane
    {
        using CPane::CPane;
        bool handleKey(const CKeyboardMessage&) override { return isUsed = true; }
        bool isUsed = false;
    };
    for (const auto& [features, isUsed] :
        { std::pair { 0u, true }, { uint32_t { kWin_CanTabStop }, false } }) {
        // A new pane for each round starts out unused, so the rounds cannot affect each other.
        auto& canvas = *new Canvas(*window, { .frame = { 0, 0, 20, 10 } });
        canvas.setTargetOptions(true, true, true);
        window->selectWindow();
        canvas.takeTarget(Resign::Ask);
        CFloater palette(window.get(), { .features = features });
        palette.start();
        // The palette is in front in both rounds. Without any features it lets the key through to
        // the canvas, and as a tab stop it keeps the key from it.
        ASSERT_EQ(GetActiveWindow(), palette.getHandle());
        type({ VK_DOWN });
        EXPECT_EQ(canvas.isUsed, isUsed);
        delete &canvas;
    }
}

TEST_F(WindowKeys, PressTheDefaultButtonOfAToolbarThatGivesTheKeyboardBack)
{
    window->setDefaultButton(&ok);
    CToolbar toolbar(window.get(), { .features = kWin_CanTarget });
    toolbar.start();
    auto& go = *new Button(toolbar, "go");
    toolbar.setDefaultButton(&go);
    go.takeTarget(Resign::Ask);
    // The toolbar gives the keyboard back after this press, and the same Return must not go on to
    // the default button of the window.
    type({ VK_RETURN });
    EXPECT_EQ(go.presses, 1);
    EXPECT_EQ(pressed(), "");
    EXPECT_FALSE(toolbar.isInTargetChain());
}

TEST_F(WindowKeys, CloseWindows)
{
    const auto closes = [&](CExecutable& supervisor, const std::vector<INT>& keys) {
        CWindow closable(&supervisor,
            { .kind = kWin_Document,
                .features = kWin_CanClose | kWin_CanTabStop,
                .placement = CWindowPlacement::at(kMonitor_Main, { 100, 80 }, {}) });
        closable.start();
        type(keys);
        return closable.isQuitting();
    };
    const std::vector<INT> withAlt { VK_MENU, VK_F4 };
    const std::vector<INT> withControl { VK_CONTROL, VK_F4 };
    // Control with F4 closes a window that belongs to another window, and Alt with F4 closes one
    // that belongs to the process. F4 alone closes neither.
    EXPECT_TRUE(closes(*window, withControl));
    EXPECT_FALSE(closes(*window, { VK_F4 }));
    // Without another window to belong to.
    window->hide();
    EXPECT_TRUE(closes(process, withAlt));
    EXPECT_FALSE(closes(process, withControl));

    // Held since another window was in front.
    WindowsDriver::pressKey(VK_MENU);
    // Both keys are down before the new window exists, so F4 there is only a repetition and must
    // not close it, although Alt is still held.
    WindowsDriver::pressKey(VK_F4);
    pump();
    EXPECT_FALSE(closes(process, { VK_F4 }));
    WindowsDriver::releaseKey(VK_MENU);
    pump();
}

TEST_F(WindowKeys, OneReturnPressesOneButtonOnce)
{
    window->setDefaultButton(&ok);
    // One stroke brings several messages, key and character, but counts as one press. A second
    // stroke counts again.
    type({ VK_RETURN });
    EXPECT_EQ(ok.presses, 1);
    type({ VK_RETURN });
    EXPECT_EQ(ok.presses, 2);

    // Held until it repeats itself.
    WindowsDriver::pressKey(VK_RETURN);
    // Going down twice without a release is a repetition, so the count rises from 2 to 3 only.
    WindowsDriver::pressKey(VK_RETURN);
    WindowsDriver::releaseKey(VK_RETURN);
    pump();
    EXPECT_EQ(ok.presses, 3);

    // Native controls hand in what they get, characters too.
    for (const UINT message : { WM_KEYDOWN, WM_CHAR, WM_KEYUP })
        window->dispatchKeyMessage({ message, VK_RETURN, 1 }, CWindow::KeySource::Control);
    EXPECT_EQ(ok.presses, 4);
}

TEST_F(WindowKeys, PressNothingWhileTheyAreHeld)
{
    window->setDefaultButton(&ok);
    window->setCancelButton(&cancel);
    apply.setMnemonic(U'a');
    window->showAccelerators(true);
    for (const auto& [key, button] : {
             std::pair { VK_RETURN, "ok" },
             { VK_ESCAPE, "cancel" },
             { INT { 'A' }, "apply" },
         }) {
        // Presses without releasing, so more than one time means a key that repeats itself.
        const auto press = [&](int times) {
            for (int i = 0; i < times; ++i)
                WindowsDriver::pressKey(key);
        };
        // One press and two repetitions make a single press of the button.
        press(3);
        pump();
        EXPECT_EQ(pressed(), button);
        // It is released, and goes down once more, while a message box is in front.
        WindowsDriver::releaseKey(key);
        press(1);
        // Throws the messages away, as a foreign message loop would. The window sees neither the
        // release nor the new press, so the two that follow must still count as repetitions.
        for (MSG message; PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE);) { }
        press(2);
        pump();
        EXPECT_EQ(pressed(), "");
        WindowsDriver::releaseKey(key);
        for (MSG message; PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE);) { }
        // The window has not seen the release this time either, yet this is a fresh stroke and has
        // to press the button.
        press(1);
        WindowsDriver::releaseKey(key);
        pump();
        EXPECT_EQ(pressed(), button);
    }
}

TEST_F(WindowKeys, ReturnDoesNotReachTheDialogThatItOpens)
{
    window->setDefaultButton(&ok);
    int presses = 0;
    // Starts at -1 so that a callback which never ran differs from one that counted 0 presses.
    int pressesBefore = -1;
    ok.onPress = [&] {
        CDialog dialog(&process, { .features = kWin_CanTabStop });
        dialog.start();
        auto& close = *new Button(dialog, "close");
        dialog.setDefaultButton(&close);
        close.onPress = [&] {
            ++presses;
            dialog.setQuitRequested(true);
        };
        // The queue holds what is left of the Return that pressed ok, then this callback, then a
        // new Return. The count taken in between must be 0, or the first stroke has reached the
        // dialog.
        WindowsDriver::afterThat([&] { pressesBefore = presses; });
        WindowsDriver::pressKeys({ VK_RETURN });
        // Runs inside the press of the first button until the close button asks the dialog to
        // quit.
        dialog.runLoop();
        delete &close;
    };
    type({ VK_RETURN });
    EXPECT_EQ(pressesBefore, 0);
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(ok.presses, 1);
}

}
}
