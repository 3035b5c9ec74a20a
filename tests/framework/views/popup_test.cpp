/*
 * Checks how popups open and close and how they share mouse presses with the window below. The
 * fixture keeps two of them open for the control named owner: a at x 400 and b at x 600 on the
 * screen. When one closes, its owner gets a command and adds its id to a log that both controls
 * share; a press on either control adds "!". The log thus gives the order of events: "ba!" means
 * that b closed, then a, and then a control got the press.
 */
#include "framework/views/popup.h"

#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/views/tracking/tracker.h"
#include "standins/windows/input.h"
#include "standins/windows/window_messages.h"
#include "tests/framework/drawing/window_port_fixture.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

// Opens popups and hears when they close. Writes down their ids, and the presses that it gets.
class Control : public CPane
{
public:
    Control(CView& parent, const CRect& frame, std::string& log)
        : CPane(parent, { .frame = frame, .options = kView_TabStop })
        , m_log(log)
    {
    }

    bool handleCommand(const CCommandMessage& message) override
    {
        if (message.id() != frameworkIDs().popupClosed)
            return false;
        m_log += message.source()->getID().getName().toStdString();
        // Runs after the id is in the log, as a hook may look there to see which popup has closed.
        run(onPopupClosed);
        return true;
    }
    void primaryMouseDown(const CMouseEvent& event) override
    {
        m_log += "!";
        CMouseEvent onScreen = event;
        // The popups are placed on the screen, so the press is passed on in screen coordinates and
        // not in those of the control.
        onScreen.position = localToScreen(event.position);
        if (onPress)
            onPress(onScreen);
    }

    Hook onPopupClosed;
    std::function<void(const CMouseEvent& onScreen)> onPress;

private:
    std::string& m_log;
};

struct List : CPopup
{
    List(CView& owner, const char* id)
        : CPopup(owner, { .features = kWin_CanTabStop, .id = id })
    {
    }

    bool passesOutsidePress(CPoint) override { return passesPresses; }
    CPoint getPopupSize() override { return size; }
    bool trackMove(CTracker& tracker, bool, bool) override
    {
        // These are places in the popup itself: with its corner at (300, 300), the screen point
        // (350, 320) is written down as (50, 20).
        places.push_back(CPoint(tracker.getLatestEvent().position));
        run(onMove);
        return true;
    }
    void trackEnd(CTracker&, bool isCancelled) override { wasCancelled = isCancelled; }

    CPoint size { 100, 100 };
    bool passesPresses = true;
    std::vector<CPoint> places;
    Hook onMove;
    bool wasCancelled = false;
};

class Popups : public WindowFixture
{
protected:
    Popups()
    {
        a.openAtPoint({ { 400, 100 } });
        b.openAtPoint({ { 600, 100 } });
    }

    std::string takeLog() { return std::exchange(log, {}); }

    std::string log;
    Control* owner = new Control(*window, { 0, 0, 40, 80 }, log);
    Control* other = new Control(*window, { 50, 0, 100, 80 }, log);
    // The popups are declared after the log and their owner, so they are destroyed first and can
    // still report to both.
    List a { *owner, "a" };
    List b { *owner, "b" };
};

TEST_F(Popups, ComeBackInTheirOrder)
{
    CPopup::hideVisiblePopups();
    EXPECT_TRUE(CPopup::showHiddenPopups());
    EXPECT_EQ(WindowsDriver::topLevelWindows().front(), b.getHandle());
}

TEST_F(Popups, StopWhileTheyAreHidden)
{
    EXPECT_EQ(CPopup::popupAtScreenPoint({ 450, 150 }), &a);
    EXPECT_EQ(CPopup::popupAtScreenPoint({ 250, 150 }), nullptr);
    EXPECT_FALSE(CPopup::stopHiddenPopups(CPopup::UpdateWindows::No));
    // A hidden popup is still open. Only stopping it sends the command, and b, which is visible,
    // is left alone.
    a.hide();
    EXPECT_TRUE(CPopup::stopHiddenPopups(CPopup::UpdateWindows::Yes));
    EXPECT_EQ(takeLog(), "a");
    EXPECT_EQ(CPopup::topPopup(), &b);
}

TEST_F(Popups, CloseWhenTheyCannotBePainted)
{
    struct Unpaintable : List
    {
        using List::List;
        void refresh(Paint) override { throw std::bad_alloc(); }
    };
    Unpaintable popup(*owner, "unpaintable");
    // The error reaches the caller, but the popup must not stay half open, and its owner still
    // hears that it has closed.
    EXPECT_THROW(popup.openAtPoint({ { 500, 300 } }), std::bad_alloc);
    EXPECT_FALSE(popup.isOpen());
    EXPECT_EQ(takeLog(), "unpaintable");
}

TEST_F(Popups, OpenWithAPartOfThemAtThePoint)
{
    struct Case
    {
        CView::Anchor anchor;
        CRect frame;
    };
    const auto up = [](double value) { return std::ceil(value); };
    // The popup is 101 wide, so half of it is 50.5. The usual rounding puts the left edge at 250;
    // with up the offset becomes 51 and the edge 249. In the last case 1900 + 101 exceeds 1920, so
    // the popup moves back to 1819.
    const Case cases[] = {
        { { { 300, 200 } }, { 300, 200, 401, 300 } },
        { { { 300, 200 }, 0.5, 1 }, { 250, 100, 351, 200 } },
        { { { 300, 200 }, 0.5, 1, up }, { 249, 100, 350, 200 } },
        // Never beyond the edges of the screen.
        { { { 1900, 1030 } }, { 1819, 940, 1920, 1040 } },
    };
    List popup(*owner, "c");
    popup.size = { 101, 100 };
    for (const auto& [anchor, frame] : cases) {
        popup.openAtPoint(anchor);
        EXPECT_EQ(popup.getInnerFrame(), frame);
        EXPECT_EQ(CPopup::topPopup(), &popup);
        // Opening a popup that is already open does not move it.
        popup.openAtPoint({ { 0, 0 } });
        EXPECT_EQ(popup.getInnerFrame(), frame);
        popup.stop();
        EXPECT_EQ(CPopup::popupCount(), 2u);
    }
}

TEST_F(Popups, CloseWhenSomebodyPressesElsewhere)
{
    WindowsDriver::openWindow({ .className = u"Foreign", .place = { 800, 500, 900, 600 } });
    struct Case
    {
        POINT place;
        const char* closed;
    };
    const Case cases[] = {
        { { 650, 150 }, "" }, // in the newest one
        { { 450, 150 }, "b" }, // in the one below
        { { 270, 150 }, "ba!" }, // in the window
        { { 210, 110 }, "!" }, // on the control that has opened one
        { { 850, 550 }, "ba" }, // in a window of somebody else's
    };
    for (const auto& [place, closed] : cases) {
        // Opens again what the round before has closed. This has no effect on a popup that is
        // still open.
        a.openAtPoint({ { 400, 100 } });
        b.openAtPoint({ { 600, 100 } });
        WindowsDriver::click(place);
        pump();
        EXPECT_EQ(takeLog(), closed) << place.x;
    }
}

TEST_F(Popups, KnowTheirControlOnAFineScreen)
{
    const ScopedScale scale(2);
    // In pixels. At scale 2 this is x 30, on the owner, which ends at 40. The next click is at 45,
    // in the gap before the other control, so the popups close and nobody logs a press.
    click(60, 20);
    EXPECT_EQ(takeLog(), "!");
    click(90, 20);
    EXPECT_EQ(takeLog(), "ba");
}

TEST_F(Popups, MayKeepThePressThatClosesThem)
{
    b.passesPresses = false;
    click(70, 40);
    // The press ends with b: neither a nor the control below gets it. The second click finds a on
    // top, which closes and lets the press through.
    EXPECT_EQ(takeLog(), "b");
    click(70, 40);
    EXPECT_EQ(takeLog(), "a!");
}

// Press, drag to the choice and release; or click, and click again.
TEST_F(Popups, FollowThePressThatOpensThem)
{
    List popup(*owner, "c");
    std::optional<bool> isChosen;
    owner->onPress = [&](const CMouseEvent& event) { isChosen = popup.openAt(event, { { 300, 300 } }); };
    // The clock advances with both moves, so the button is held for 200 or 4000 milliseconds. Only
    // the long press counts as a choice; after the short one the popup waits for another click.
    for (const DWORD time : { 100, 2000 }) {
        popup.onMove = [&] { clock.advance(time); };
        WindowsDriver::drag({ onScreen(10, 10), { 350, 320 }, { 360, 340 } });
        pump();
        EXPECT_EQ(isChosen, time == 2000);
        EXPECT_THAT(popup.places, testing::ElementsAre(CPoint(50, 20), CPoint(60, 40)));
        EXPECT_FALSE(popup.wasCancelled);
        EXPECT_TRUE(popup.isOpen());
        popup.places.clear();
        popup.stop();
    }

    popup.onMove = [&] { popup.stop(); };
    WindowsDriver::drag({ onScreen(10, 10), { 350, 320 }, { 360, 340 } });
    pump();
    // Stopping the popup ends the tracking at once, so the second move is not reported.
    EXPECT_EQ(popup.places.size(), 1u);
    EXPECT_FALSE(popup.isOpen());
}

TEST_F(Popups, EndByTheirKeys)
{
    for (const INT key : { VK_RETURN, VK_ESCAPE, VK_SPACE }) {
        b.openAtPoint({ { 600, 100 } });
        b.becomeTarget(Resign::Force);
        WindowsDriver::pressKeys({ key });
        pump();
        bool quit = false;
        // Also closes popups that are only hidden so far, so the log is complete after this call.
        window->continueRunning(quit);
        EXPECT_EQ(takeLog(), key == VK_SPACE ? "" : "b") << key;
    }
}

TEST_F(Popups, CloseWhenTheUserTurnsToSomethingElse)
{
    WindowsDriver::switchApplication(false);
    pump();
    EXPECT_EQ(takeLog(), "ba");
    WindowsDriver::switchApplication(true);
    pump();

    // They are still in use, perhaps, so they close in their turn.
    a.openAtPoint({ { 400, 100 } });
    b.openAtPoint({ { 600, 100 } });
    // Sent and not posted, so the popups are hidden when the call returns. They close only in
    // continueRunning.
    SendMessageW(window->getHandle(), WM_CANCELMODE, 0, 0);
    EXPECT_FALSE(a.isVisible() || b.isVisible());
    EXPECT_EQ(CPopup::popupCount(), 2u);
    bool quit = false;
    window->continueRunning(quit);
    EXPECT_EQ(takeLog(), "ba");
}

// What hears of the end of a popup may delete it, and end the other popups.
TEST_F(Popups, BearReceiversThatCloseOthers)
{
    auto c = std::make_unique<List>(*owner, "c");
    auto d = std::make_unique<List>(*owner, "d");
    c->openAtPoint({ { 400, 300 } });
    d->openAtPoint({ { 600, 300 } });
    // The newest popup, d, closes first and is deleted while it is still reporting. Stopping b
    // runs this hook again, which does no harm because both resets then find nothing.
    owner->onPopupClosed = [&] {
        d.reset();
        c.reset();
        b.stop();
    };
    EXPECT_TRUE(CPopup::closeAllPopups(CPopup::UpdateWindows::Yes));
    EXPECT_FALSE(CPopup::anyPopupOpen());

    // Two that follow each other are not closed for ever.
    a.openAtPoint({ { 400, 100 } });
    // Each popup opens the other when it closes, so there is always one left to close.
    // closeAllPopups has to give up at some point, with one still open.
    owner->onPopupClosed = [&] { (log.back() == 'a' ? b : a).openAtPoint({ { 400, 100 } }); };
    EXPECT_TRUE(CPopup::closeAllPopups(CPopup::UpdateWindows::No));
    EXPECT_EQ(CPopup::popupCount(), 1u);
    // One popup is still open and closes when the fixture goes. With the hook in place it could
    // open the other one again.
    owner->onPopupClosed = nullptr;
}

}
}
