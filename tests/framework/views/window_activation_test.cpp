/*
 * Checks how windows that belong together share activation, being enabled and the keyboard. Two
 * documents run, one of them with two palettes, and the tests switch between them through Windows
 * calls or the window methods and compare both the framework's view and that of the system.
 * Dialogs are opened over a document, a palette or the process to see who is disabled and who owns
 * them. Later tests act from within activation callbacks, where windows are hidden, shown or
 * deleted, and follow the focus through native fields.
 */
#include "framework/platform/keyboard_message.h"
#include "framework/views/dialog.h"
#include "framework/views/floater.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

const CWindowPlacement kSmall = CWindowPlacement::at(kMonitor_Main, { 100, 80 }, {});

// Two documents; the first has two palettes.
class WindowGroups : public WindowFixture
{
protected:
    WindowGroups()
    {
        // The fixture's own window would be one more candidate for activation, so it goes before
        // the four start.
        window.reset();
        for (CWindow* each :
            { &document, &other, static_cast<CWindow*>(&layers), static_cast<CWindow*>(&colors) })
            each->start();
    }

    // A letter for each that looks active: document, other, layers, colors.
    std::string active() const
    {
        // The letters come in the fixed order of the list below, whatever was activated first.
        std::string letters;
        for (const auto& [each, letter] : { std::pair<const CWindow*, char> { &document, 'd' },
                 { &other, 'o' }, { &layers, 'l' }, { &colors, 'c' } })
            if (each->isActive())
                letters += letter;
        return letters;
    }

    // The palettes are given the address of this document, so it is declared before them and
    // destroyed after them.
    CWindow document { &process, { .features = kWin_CanTabStop, .placement = kSmall } };
    CWindow other { &process, { .features = kWin_CanTabStop, .placement = kSmall } };
    CFloater layers { &document, { .placement = kSmall } };
    CFloater colors { &document, { .placement = kSmall } };
};

TEST_F(WindowGroups, LookActiveTogether)
{
    std::vector<std::string> looks;
    for (const CWindow* each :
        std::initializer_list<const CWindow*> { &document, &layers, &colors, &other, &layers }) {
        // Activating any one of the group makes all three look active, and activating the other
        // document makes all three look inactive.
        SetActiveWindow(each->getHandle());
        looks.push_back(active());
    }
    EXPECT_THAT(looks, ElementsAre("dlc", "dlc", "dlc", "o", "dlc"));
}

TEST_F(WindowGroups, GiveActivationToTheDocumentOfAPalette)
{
    EXPECT_TRUE(layers.hasFloatingStyle());
    SetActiveWindow(layers.getHandle());
    // From a palette this leads to its document and not to the other one, and a second call stays
    // there.
    CWindow::activateNextWindow();
    EXPECT_EQ(GetActiveWindow(), document.getHandle());
    CWindow::activateNextWindow();
    EXPECT_EQ(GetActiveWindow(), document.getHandle());
}

TEST_F(WindowGroups, WaitForTheirDialog)
{
    const auto areEnabled = [&] {
        return IsWindowEnabled(document.getHandle()) && IsWindowEnabled(layers.getHandle());
    };
    CDialog dialog(&document, { .placement = kSmall });
    dialog.start();
    EXPECT_FALSE(areEnabled());
    EXPECT_TRUE(IsWindowEnabled(other.getHandle()));
    {
        // A second dialog finds the document disabled already. When it stops it must restore that
        // state and not simply enable the document, since the first dialog is still open.
        CDialog inner(&document, { .placement = kSmall });
        inner.start();
        inner.stop();
        EXPECT_FALSE(areEnabled()) << "it was disabled before";
    }
    dialog.stop();
    EXPECT_TRUE(areEnabled());
    EXPECT_EQ(GetActiveWindow(), document.getHandle());

    // The document waits for the dialog of its palette, too, and for the one that is closed last.
    CDialog first(&layers, { .placement = kSmall });
    CDialog second(&layers, { .placement = kSmall });
    first.start();
    second.start();
    // The dialogs are stopped in the order in which they opened, so the document may not be
    // enabled by the first one that goes.
    first.stop();
    EXPECT_FALSE(areEnabled());
    EXPECT_EQ(GetActiveWindow(), second.getHandle());
    second.stop();
    EXPECT_TRUE(areEnabled());
}

// Scripts may let their user go on in a window that a dialog belongs to.
TEST_F(WindowGroups, AreNotMinimisedAwayWithTheirDialog)
{
    CDialog dialog(&layers, { .placement = kSmall });
    dialog.start();
    // The dialog has disabled the document. Enabling it by hand makes sure that it is the open
    // dialog which prevents the minimising.
    document.enable();
    SendMessageW(document.getHandle(), WM_SYSCOMMAND, SC_MINIMIZE, 0);
    EXPECT_TRUE(IsWindowVisible(dialog.getHandle()));
    dialog.stop();
    SendMessageW(document.getHandle(), WM_SYSCOMMAND, SC_MINIMIZE, 0);
    EXPECT_TRUE(document.isCollapsed());
}

TEST_F(WindowGroups, FindAMnemonicInTheirPalettes)
{
    struct Named : CPane
    {
        using CPane::CPane;
        bool canTakeFocus(const CKeyboardMessage&) override
        {
            if (fails)
                throw std::runtime_error("pane");
            // The assignment is also the result: the pane notes the call and accepts the letter.
            return wasCalled = true;
        }
        bool wasCalled = false;
        bool fails = false;
    }& pane = *new Named(layers, ViewParameters { .frame = { 0, 0, 10, 10 } });
    pane.setMnemonic(U'a');
    SetActiveWindow(document.getHandle());
    layers.showAccelerators(true);
    const CKeyboardMessage letter(WM_CHAR, 'a', 0);
    // Only the document that the palette belongs to searches it, so the other document finds
    // nothing.
    EXPECT_FALSE(other.findFloaterForMnemonic(letter));
    EXPECT_TRUE(document.findFloaterForMnemonic(letter));
    EXPECT_TRUE(pane.wasCalled);
    // An exception from the pane must not leave the search. It counts as not found and shows one
    // message box.
    pane.fails = true;
    EXPECT_FALSE(document.findFloaterForMnemonic(letter));
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
}

// It is owned by the window that is active when it opens, whomever it belongs to.
TEST_F(WindowGroups, OutliveTheDialogThatTheyWereOpenedFrom)
{
    SetActiveWindow(document.getHandle());
    // Both dialogs belong to the process, so their owner follows from the active window: the
    // document for the first, and the first for the second.
    CDialog first(&process, { .placement = kSmall });
    CDialog second(&process, { .placement = kSmall });
    first.start();
    second.start();
    EXPECT_EQ(second.getOwnerWindow(), &first);
    first.stop();
    EXPECT_TRUE(WindowsDriver::stateOf(second.getHandle()).isVisible);
    // Windows destroys owned windows together with their owner, so the second dialog has to pass
    // to the document when the first one goes. The document stays disabled until the second has
    // stopped too.
    EXPECT_EQ(second.getOwnerWindow(), &document);
    EXPECT_FALSE(IsWindowEnabled(document.getHandle()));
    second.stop();
    EXPECT_TRUE(IsWindowEnabled(document.getHandle()));
}

struct Listener : CWindow
{
    using CWindow::CWindow;
    void onActivate() override
    {
        // The hook comes last because it may delete this window, and no member is used after it.
        CWindow::onActivate();
        run(whenActive);
    }
    Hook whenActive;
};

TEST_F(WindowGroups, MayHideOrDeleteAWindowThatComesUp)
{
    for (void (CWindow::*bringUp)() :
        { &CWindow::activate, &CWindow::bringToFront, &CWindow::selectWindow }) {
        auto deleted = std::make_unique<Listener>(&process, WindowParameters { .placement = kSmall });
        deleted->start();
        // Takes the activation away again, so that bringing the window up really activates it. The
        // hook is set only afterwards, or it would run too early.
        document.selectWindow();
        // The window is deleted inside its own member function, which still has to return without
        // touching it.
        deleted->whenActive = [&] { deleted.reset(); };
        (deleted.get()->*bringUp)();
        EXPECT_FALSE(deleted);
    }

    Listener hidden(&process, { .placement = kSmall });
    hidden.start();
    document.selectWindow();
    // Bringing a window to the front must not make it active again after its handler has hidden
    // it.
    hidden.whenActive = [&] { hidden.hide(); };
    hidden.bringToFront();
    EXPECT_FALSE(hidden.isActive());
}

TEST_F(WindowGroups, MayShowAWindowAgainThatHides)
{
    Listener next(&process, { .placement = kSmall });
    CWindow going(&process, { .placement = kSmall });
    next.start();
    // This window comes up when the other one leaves, and then tries to show that one while it is
    // still leaving.
    next.whenActive = [&] { going.show(); };
    for (const auto& [leave, stays] :
        { std::pair { &CWindow::hide, true }, { &CWindow::closeWindow, false } }) {
        going.start();
        going.selectWindow();
        (going.*leave)();
        EXPECT_EQ(going.isVisible(), stays);
        EXPECT_EQ(IsWindowVisible(going.getHandle()), stays);
    }
}

TEST_F(WindowGroups, HidePalettesWithTheApplication)
{
    SetActiveWindow(document.getHandle());
    WindowsDriver::switchApplication(false);
    // The palettes are looked at after the waiting messages are handled, both when leaving the
    // application and when coming back.
    pump();
    EXPECT_EQ(active(), "");
    EXPECT_FALSE(layers.isVisible());
    EXPECT_TRUE(document.isVisible());
    WindowsDriver::switchApplication(true);
    pump();
    EXPECT_EQ(active(), "dlc");
    EXPECT_TRUE(layers.isVisible());
}

TEST_F(WindowGroups, GetTheKeyboardBackFromAToolbar)
{
    CToolbar toolbar(&document, { .features = kWin_CanTarget, .placement = kSmall });
    toolbar.start();
    auto& field = *new CPane(toolbar, { .frame = { 0, 0, 20, 20 } });
    field.setTargetOptions(true, true, true);
    // The document has the keyboard first, so that there is somewhere for it to return to.
    document.takeTarget(Resign::Ask);
    field.takeTarget(Resign::Ask);
    EXPECT_TRUE(field.isTarget());
    // Return in the toolbar's field hands the keyboard back to the document and takes the toolbar
    // out of the target chain.
    toolbar.dispatchKeyMessage({ WM_KEYDOWN, VK_RETURN, 1 }, CWindow::KeySource::Window);
    EXPECT_FALSE(toolbar.isInTargetChain());
    EXPECT_TRUE(document.isTarget());
}

// A field of the system, which is disabled while its window is not active.
class Field : public CPane
{
public:
    explicit Field(CWindow& window)
        : CPane(window, { .frame = { 0, 0, 50, 20 } })
        , field(WindowsDriver::openWindow({ .parent = window.getHandle(), .place = { 0, 0, 50, 20 } }))
    {
        setTargetOptions(true, true, true);
    }
    HWND getFocusWindowHandle() override { return field; }
    void onActivate() override
    {
        // Enabled before the base class runs, because Windows does not give the focus to a
        // disabled window.
        EnableWindow(field, TRUE);
        CPane::onActivate();
    }
    void onDeactivate() override
    {
        EnableWindow(field, FALSE);
        CPane::onDeactivate();
    }

    const HWND field;
};

TEST_F(WindowGroups, MayCloseWhoeverGetsTheKeyboardThen)
{
    auto& field = *new Field(document);
    SetActiveWindow(document.getHandle());
    field.takeTarget(Resign::Ask);
    CFloater palette(&document, { .features = kWin_CanTarget, .placement = kSmall });
    palette.start();
    SetActiveWindow(palette.getHandle());
    auto& own = *new Field(palette);
    own.takeTarget(Resign::Ask);
    EXPECT_TRUE(own.isTarget());
    // Agreeing to quit makes the palette's field give up the keyboard, which goes back to the
    // field in the document.
    EXPECT_TRUE(palette.canQuit());
    EXPECT_TRUE(field.isTarget());
}

TEST_F(WindowGroups, MayTakeTheKeyboardWithTheActivation)
{
    SetActiveWindow(document.getHandle());
    document.takeTarget(Resign::Ask);
    other.activateAndFocus();
    EXPECT_TRUE(other.isTarget());
}

TEST_F(WindowGroups, KeepTheFocusInTheirField)
{
    auto& field = *new Field(document);
    field.takeTarget(Resign::Ask);
    EXPECT_EQ(GetFocus(), field.field);

    SetActiveWindow(other.getHandle());
    // This document has no native field, so its own window gets the focus.
    EXPECT_EQ(GetFocus(), other.getHandle());
    SetActiveWindow(document.getHandle());
    EXPECT_EQ(GetFocus(), field.field);

    // The focus has to be back without pumping messages in the test.
    WindowsDriver::switchApplication(false);
    WindowsDriver::switchApplication(true);
    EXPECT_EQ(GetFocus(), field.field);

    // Those that belong to the window stand between it and its field in the target chain.
    CFloater palette(&document, { .features = kWin_CanTabStop, .placement = kSmall });
    palette.start();
    auto& inPalette = *new Field(palette);
    inPalette.takeTarget(Resign::Ask);
    EXPECT_EQ(GetFocus(), inPalette.field);
    // The target is in the palette at this point, yet activating the document must find the
    // document's own field again.
    SetActiveWindow(document.getHandle());
    EXPECT_EQ(GetFocus(), field.field);
    CDialog dialog(&document, { .features = kWin_CanTabStop, .placement = kSmall });
    dialog.start();
    // The dialog takes the target when it starts and returns it when it stops, along with the
    // focus.
    EXPECT_TRUE(dialog.isTarget());
    dialog.stop();
    EXPECT_TRUE(field.isTarget());
    EXPECT_EQ(GetFocus(), field.field);

    // As controls do while they change their text.
    ShowWindow(field.field, SW_HIDE);
    // The field is shown without being activated, and nothing here asks for the focus, which must
    // be in it all the same.
    ShowWindow(field.field, SW_SHOWNOACTIVATE);
    EXPECT_EQ(GetFocus(), field.field);
}

}
}
