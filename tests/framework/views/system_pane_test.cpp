/*
 * Checks a pane that carries a native host window, in which other native windows can live. The
 * fixture puts the pane into a scrollable frame, creates the host and a window in it, and logs the
 * callbacks for activation, focus and resigning. The tests scroll, hide and disable the frame and
 * see that the host follows, then move the keyboard between the pane and a field outside the
 * frame.
 */
#include "framework/views/system_pane.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/input.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

// A field that may refuse to give the keyboard away.
class Field : public CPane
{
public:
    explicit Field(CView& parent)
        : CPane(parent, { .frame = { 0, 0, 100, 10 }, .options = kView_TabStop })
    {
    }

    // An invalid field refuses to give the keyboard up unless it is forced to.
    bool allowResignTarget(Resign resign) override { return isValid || resign == Resign::Force; }

    bool isValid = true;
};

struct Pane : CSystemPane
{
    using CSystemPane::CSystemPane;

    LRESULT callNativeProc(const CNativeMessage& message) override
    {
        // Counts only the presses that get as far as the native procedure of the host. One that is
        // held back before does not show here.
        presses += message.message == WM_LBUTTONDOWN;
        return CSystemPane::callNativeProc(message);
    }

    int presses = 0;
};

class SystemPanes : public WindowFixture
{
protected:
    SystemPanes()
    {
        pane->createHost();
        // The host has to exist by now, since it is the parent of this window.
        hosted = WindowsDriver::openWindow(
            { .className = u"Hosted", .parent = pane->getHostWindow(), .place = { 0, 0, 40, 20 } });
        pane->setActivationCallback([this](bool isActive) { log += isActive ? "active;" : "inactive;"; });
        pane->setFocusCallback([this](TabDirection direction) {
            log += direction == TabDirection::Forward ? "forward;" : "backward;";
            SetFocus(hosted);
            return true;
        });
        pane->setResignCallback([this] { log += "resigned;"; });
    }

    // On the screen, in pixels.
    CRect hostPlace() const
    {
        const RECT place = WindowsDriver::stateOf(pane->getHostWindow()).place;
        return { place.left, place.top, place.right, place.bottom };
    }
    // What can be seen of the host, from its corner.
    CRect hostRegion() const
    {
        RECT box {};
        GetWindowRgnBox(pane->getHostWindow(), &box);
        return { box.left, box.top, box.right, box.bottom };
    }
    bool isHostVisible() const { return IsWindowVisible(pane->getHostWindow()); }

    Field* field = new Field(*window);
    CPane* frame = new CPane(*window,
        { .frame = { 10, 20, 60, 60 },
            .options = kView_Target,
            .binding = kBind_YScrollable,
            .contentSize = CPoint(50, 200) });
    Pane* pane = new Pane(*frame, { .frame = { 0, 0, 50, 30 } });
    HWND hosted;
    std::string log;
};

TEST_F(SystemPanes, KeepTheirHostWhereTheyAre)
{
    EXPECT_EQ(hostPlace(), CRect(210, 120, 260, 150));
    EXPECT_EQ(hostRegion(), CRect(0, 0, 50, 30));

    frame->scrollTo({ 0, 10 });
    EXPECT_EQ(hostPlace(), CRect(210, 110, 260, 140));
    // The host has moved up by 10, and its region leaves out the 10 rows that now lie above the
    // frame.
    EXPECT_EQ(hostRegion(), CRect(0, 10, 50, 30));

    frame->scrollTo({ 0, 100 });
    // The pane is 30 high, so after 100 nothing of it can be seen. The host is not hidden but put
    // 4096 pixels away from the corner of the window, at its full size.
    EXPECT_EQ(hostPlace(), CRect(200 + 4096, 100 + 4096, 200 + 4096 + 50, 100 + 4096 + 30));

    frame->scrollTo({ 0, 0 });
    EXPECT_TRUE(isHostVisible());
    frame->hide();
    EXPECT_FALSE(isHostVisible());
    frame->show();
    EXPECT_TRUE(isHostVisible());
    frame->disable();
    EXPECT_FALSE(IsWindowEnabled(pane->getHostWindow()));
    frame->enable();
    EXPECT_TRUE(IsWindowEnabled(pane->getHostWindow()));
}

TEST_F(SystemPanes, PassTheKeyboardOn)
{
    EXPECT_FALSE(pane->isTabStop());
    pane->setTabStopCallback([] { return true; });
    field->becomeTarget(Resign::Force);
    WindowsDriver::pressKeys({ VK_TAB });
    pump();
    EXPECT_TRUE(pane->isTarget());
    EXPECT_EQ(GetFocus(), hosted);
    EXPECT_EQ(std::exchange(log, {}), "forward;");

    for (const auto& [id, isTaken] :
        { std::pair { frameworkIDs().copyCommand, true }, { frameworkIDs().saveCommand, false } }) {
        // The pane takes the copy command but leaves the save command to others. The menu has to
        // get the same answer as the command itself.
        EXPECT_EQ(pane->handleCommand(CCommandMessage(id)), isTaken);
        EXPECT_EQ(pane->handleMenu(CMenuMessage(id, nullptr, false)), isTaken);
    }

    EXPECT_TRUE(pane->tabInto(TabDirection::Backward));
    EXPECT_TRUE(field->isTarget());
    // Tabbing out of the pane runs neither the focus nor the resign callback.
    EXPECT_EQ(log, "");
    pane->becomeTarget(Resign::Force);
    field->becomeTarget(Resign::Force);
    // Becoming the target directly does not call the focus callback either, so only the loss of
    // the keyboard is logged.
    EXPECT_EQ(log, "resigned;");
}

TEST_F(SystemPanes, RespectAFieldThatKeepsTheKeyboard)
{
    for (const bool isValid : { false, true }) {
        field->becomeTarget(Resign::Force);
        // Set after the field has become the target, so that the press and the tab below both meet
        // its refusal in the first round.
        field->isValid = isValid;
        pane->presses = 0;
        // In screen coordinates, inside the host, which reaches from (210, 120) to (260, 150).
        WindowsDriver::putMouseMessage(pane->getHostWindow(), WM_LBUTTONDOWN, 0, { 255, 145 });
        pump();
        EXPECT_EQ(pane->presses, isValid);
        EXPECT_EQ(pane->takeTabFocus(TabDirection::Forward), isValid);
        EXPECT_EQ(field->isTarget(), !isValid);
    }
}

// Closing a window takes the host along; the pane can have another one when it opens again.
TEST_F(SystemPanes, OutliveTheirWindow)
{
    const auto before = WindowsDriver::liveObjects().windows;
    window->close();
    EXPECT_EQ(pane->getHostWindow(), nullptr);
    window->open();
    // The views have survived the closing but are added to the window again here. The pane comes
    // along in its frame.
    window->appendChild(frame);
    window->appendChild(field);
    pane->createHost();
    EXPECT_TRUE(CSystemPane::isSystemPaneHost(pane->getHostWindow()));
    EXPECT_EQ(CSystemPane::systemPaneOfHost(pane->getHostWindow()), pane);
    const HWND host = pane->getHostWindow();
    delete pane;
    EXPECT_FALSE(IsWindow(host));
    // The two that are missing are the first host and the window in it. The second host was
    // created and destroyed in between and does not count.
    EXPECT_EQ(WindowsDriver::liveObjects().windows, before - 2);
}

}
}
