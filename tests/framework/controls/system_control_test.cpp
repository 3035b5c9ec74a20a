/*
 * Puts a native edit control into a scrollable pane and checks that the window which Windows knows
 * agrees with the view of the framework. The tests change the view or its pane and then ask the
 * driver for place, visibility and enabled state, or Windows for focus and region. Others go the
 * opposite way, with clicks, pointer moves and messages that start at the native window. The last
 * one lets a handler throw and closes the window under the control.
 */
#include "framework/controls/system_control.h"

#include "framework/drawing/draw_tools.h"
#include "standins/windows/input.h"
#include "standins/windows/painting.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

class Control : public CSystemControl
{
public:
    Control(CView& parent, const ViewParameters& parameters)
        : CSystemControl(parent, parameters, CFont())
    {
        createNativeWindow({ u"EDIT", 0 });
    }
    LRESULT onOtherMessage(const CNativeMessage& message) override
    {
        // Gives the tests a message whose handler throws, to see what becomes of the exception.
        if (message.message == WM_USER)
            throw std::runtime_error("handler");
        return CSystemControl::onOtherMessage(message);
    }
};

class SystemControls : public WindowFixture
{
protected:
    WindowsDriver::WindowState state() const { return WindowsDriver::stateOf(control.getNativeWindow()); }
    CRect placeInWindow() const
    {
        // The driver reports places on the screen, where the inside of the test window begins at
        // 200, 100.
        const RECT place = state().place;
        return { place.left - 200, place.top - 100, place.right - 200, place.bottom - 100 };
    }
    // What of the control can be seen, in its own coordinates.
    CRect visiblePart() const
    {
        RECT box {};
        GetWindowRgnBox(control.getNativeWindow(), &box);
        return { box.left, box.top, box.right, box.bottom };
    }

    // Declared before the control, since members are made in this order and the control needs its
    // parent.
    CPane& parent = *new CPane(*window,
        { .frame = { 10, 10, 60, 60 },
            .options = kView_Target,
            .binding = kBind_Scrollable,
            .contentSize = CPoint(200, 200) });
    Control& control = *new Control(parent, { .frame = { 10, 10, 50, 30 }, .options = kView_TabStop });
};

TEST_F(SystemControls, AreWhereTheirPaneIs)
{
    struct Case
    {
        CPoint scrolledTo;
        CPoint place;
        CRect part;
    };
    // The pane begins at 10, 10 in the window. Scrolled by 20, 15 the control moves from 20, 20 to
    // 0, 5, so its first 10 columns and 5 rows lie outside the pane and are cut off. Scrolling
    // back must bring the whole region back.
    for (const Case& each : std::initializer_list<Case> {
             { { 0, 0 }, { 20, 20 }, { 0, 0, 40, 20 } },
             { { 20, 15 }, { 0, 5 }, { 10, 5, 40, 20 } },
             { { 0, 0 }, { 20, 20 }, { 0, 0, 40, 20 } },
         }) {
        parent.scrollTo(each.scrolledTo);
        EXPECT_EQ(placeInWindow(), rectAt(each.place, { 40, 20 }));
        EXPECT_EQ(visiblePart(), each.part);
        EXPECT_TRUE(state().isVisible);
    }
    parent.scrollTo({ 0, 100 });
    // Scrolled out of the pane altogether, the native window is hidden and parked far outside.
    EXPECT_EQ(placeInWindow(), rectAt({ 4096, 4096 }, { 40, 20 }));
    EXPECT_FALSE(state().isVisible);
}

TEST_F(SystemControls, FollowTheStateOfTheirPane)
{
    EXPECT_TRUE(state().isEnabled);
    control.disable();
    EXPECT_FALSE(state().isEnabled);
    control.enable();
    window->deactivate();
    EXPECT_TRUE(state().isEnabled) << "a click brings its window back";
    EnableWindow(window->getHandle(), FALSE);
    EXPECT_FALSE(state().isEnabled) << "its window waits";
    EnableWindow(window->getHandle(), TRUE);
    EXPECT_TRUE(state().isEnabled);
    window->activate();
    EXPECT_TRUE(state().isEnabled);

    control.hide();
    // Only the part after the equals sign becomes the text. Setting it must not show a hidden
    // control.
    control.setText("$$$/Test/Key=Brush size");
    EXPECT_EQ(control.getText(), CStr("Brush size"));
    EXPECT_FALSE(state().isVisible);
    control.show();
    EXPECT_TRUE(state().isVisible);
}

TEST_F(SystemControls, TakeTheKeyboardOnlyFromWhoeverGivesIt)
{
    struct Stubborn : CPane
    {
        using CPane::CPane;
        bool allowResignTarget(Resign resign) override { return resign == Resign::Force; }
    };
    auto& other =
        *new Stubborn(*window, ViewParameters { .frame = { 70, 0, 90, 20 }, .options = kView_TabStop });
    click(25, 25);
    EXPECT_TRUE(control.isTarget());
    EXPECT_EQ(GetFocus(), control.getNativeWindow());
    // The control gives up the keyboard when asked, but the new target does not. The click that
    // follows must therefore leave the focus where it is, although a native edit control would
    // take it.
    other.takeTarget(Resign::Ask);
    click(25, 25);
    EXPECT_TRUE(other.isTarget());
    EXPECT_NE(GetFocus(), control.getNativeWindow());
}

TEST_F(SystemControls, HearOfThePointer)
{
    // Over the control, Windows sends mouse messages to the native window, so the framework learns
    // of the pointer only through it.
    const auto viewAt = [&](INT x, INT y) {
        WindowsDriver::moveMouse(onScreen(x, y));
        pump();
        return CView::getMouseOverView();
    };
    EXPECT_EQ(viewAt(15, 15), &parent);
    EXPECT_EQ(viewAt(25, 25), &control);
    EXPECT_EQ(viewAt(90, 70), window.get());
}

TEST_F(SystemControls, SurviveFailuresAndTheirWindow)
{
    // The exception must not leave the window procedure; it ends in one message box.
    SendMessageW(control.getNativeWindow(), WM_USER, 0, 0);
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
    // Kept because the control forgets its handle when the window closes.
    const HWND native = control.getNativeWindow();
    window->close();
    EXPECT_FALSE(IsWindow(native));
    EXPECT_FALSE(control.getNativeWindow());
    // The window has given the panes back.
    delete &parent;
}

}
}
