/*
 * Checks what the desktop tells of its monitors, how it counts modal states and popups, and where
 * activation goes when popups end. The monitors and windows come from a Windows driver that the
 * tests set up, and the process and view hooks are replaced by small classes that record or answer
 * calls. Modal states and popups are counted, so begin and end calls come in pairs and the
 * outermost pair has the visible effect.
 */
#include "framework/platform/desktop.h"

#include "framework/core/process/service.h"
#include "framework/core/process/view_hooks.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/window.h"
#include "tests/framework/core/process_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

class Desktop : public testing::Test
{
protected:
    class Process : public CProcess
    {
    public:
        void notifyKeyHandler(bool isKey, bool isStateChange) override
        {
            // Counts the notices that are about a change of state and not about a key, which is
            // how a modal state makes itself known to the process.
            if (!isKey && isStateChange)
                ++changes;
        }
        int changes = 0;
    };

    // The services go first, while the process member and the driver's state still exist. Members
    // are destroyed after this body, so a service that calls the process on its way out still
    // finds it.
    ~Desktop() override
    {
        CService::destroyAll();
        WindowsDriver::reset();
    }

    static CDesktop& desktop() { return *CDesktop::get(true); }

    Process process;
};

// The second monitor is larger and has fewer colours.
class TwoMonitors : public Desktop
{
protected:
    TwoMonitors()
    {
        WindowsDriver::setMonitors({
            { .area = { 0, 0, 1000, 800 }, .workArea = { 0, 0, 1000, 760 } },
            { .area = { 1000, 0, 3000, 1000 },
                .workArea = { 1000, 0, 3000, 1000 },
                .dotsPerInch = { 120, 144 },
                .bitsPerPixel = 8,
                .deviceName = u"Second" },
        });
    }

    // Subtracts addresses, which works because the monitors lie in one array. It needs a reference
    // that came from the desktop, not a copy of a monitor.
    static int indexOf(const CMonitor& monitor)
    {
        return static_cast<int>(&monitor - &desktop().getMonitor(0));
    }
};

TEST_F(TwoMonitors, AreDescribed)
{
    ASSERT_EQ(desktop().getMonitorCount(), 2u);
    const CMonitor& first = desktop().getMonitor(0);
    EXPECT_TRUE(first.isPrimary());
    EXPECT_EQ(first.getBounds(), CRect(0, 0, 1000, 800));
    EXPECT_EQ(first.getWorkBounds(), CRect(0, 0, 1000, 760));
    const CMonitor& second = desktop().getMonitor(1);
    EXPECT_FALSE(second.isPrimary());
    EXPECT_EQ(second.getBitsPerPixel(), 8);
    EXPECT_TRUE(second.isColor());
    EXPECT_EQ(second.getHorizontalResolution(), 120);
    EXPECT_EQ(second.getVerticalResolution(), 144);
    EXPECT_EQ(second.getDeviceName(), "Second");
    EXPECT_EQ(CMonitor().getDeviceName(), "DISPLAY");

    // The least a region type must offer here: an empty one, one made from a rectangle, and a
    // union. It keeps the rectangles apart so that the test can see which ones were put in.
    struct Region
    {
        std::vector<CRect> rects;
        Region() = default;
        explicit Region(const CRect& rect)
            : rects { rect }
        {
        }
        static void unite(const Region& left, const Region& right, Region& both)
        {
            // Gathered in a local list because the result may be the same object as one of the
            // operands.
            std::vector<CRect> rects = left.rects;
            rects.insert(rects.end(), right.rects.begin(), right.rects.end());
            both.rects = rects;
        }
    } region;
    desktop().getWorkRegion(region);
    EXPECT_THAT(region.rects, ElementsAre(CRect(0, 0, 1000, 760), CRect(1000, 0, 3000, 1000)));
    // The same region is used again, and the work areas from the call above must not remain in it.
    desktop().getDesktopRegion(region);
    EXPECT_THAT(region.rects, ElementsAre(CRect(0, 0, 1000, 800), CRect(1000, 0, 3000, 1000)));
    EXPECT_EQ(desktop().getDesktopBounds(), CRect(0, 0, 3000, 1000));
    EXPECT_EQ(desktop().getWorkBounds(), CRect(0, 0, 3000, 1000));
}

// The columns are the monitor with most of the rectangle, the largest one it touches and the one
// with most colours it touches. From 900 to 1001, 100 pixel columns lie on the first monitor and
// one on the second, which is enough to make the larger second one the answer for size.
TEST_F(TwoMonitors, AreFoundForARectangle)
{
    struct Case
    {
        CRect rect;
        int most;
        int largest;
        int deepest;
    };
    for (const auto& [rect, most, largest, deepest] : {
             Case { { 900, 0, 1000, 100 }, 0, 0, 0 },
             Case { { 900, 0, 1001, 100 }, 0, 1, 0 },
             Case { { 960, 0, 1060, 100 }, 1, 1, 0 },
             Case { { 1000, 0, 1100, 100 }, 1, 1, 1 },
             Case { { -50, -50, -10, -10 }, 0, 0, 0 },
         }) {
        EXPECT_EQ(indexOf(desktop().getMonitorForRect(rect)), most) << rect.right;
        EXPECT_EQ(indexOf(desktop().getLargestMonitorFor(rect)), largest) << rect.right;
        EXPECT_EQ(indexOf(desktop().getDeepestMonitorFor(rect)), deepest) << rect.right;
    }
    // With 50 columns on either side the first monitor wins.
    EXPECT_EQ(indexOf(desktop().getMonitorForRect({ 950, 0, 1050, 100 })), 0);
    EXPECT_EQ(desktop().countMonitorsIn({ 999, 0, 1001, 1 }), 2u);
    // An empty rectangle lies on no monitor, even where its edge touches one.
    EXPECT_EQ(desktop().countMonitorsIn({ 1000, 900, 1000, 901 }), 0u);
}

TEST_F(TwoMonitors, HaveLogicalPlaces)
{
    ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    // At a scale of 2 the second monitor goes from 1000..3000 to 500..1500. The desktop is
    // refreshed because the scale changes behind its back, and the old scales are put back for the
    // tests that follow.
    const ZalmoSDKWrapper::Scales before = wrapper.overrideScales(2);
    desktop().refresh();
    EXPECT_EQ(desktop().getMonitor(1).getBounds(), CRect(500, 0, 1500, 500));
    wrapper.restoreScales(before);
}

TEST_F(Desktop, CountsModalStates)
{
    // An end without a begin is ignored. If it took the count to -1, the first begin below would
    // not be seen as the outermost one.
    desktop().endModal();
    desktop().beginModal();
    desktop().beginModal();
    EXPECT_EQ(process.changes, 1);
    desktop().endModal();
    EXPECT_TRUE(desktop().isModal());
    EXPECT_EQ(process.changes, 1);
    desktop().endModal();
    EXPECT_FALSE(desktop().isModal());
    EXPECT_EQ(process.changes, 2);
}

// Nested states are counted on their own and as modal states too: after both have ended, the plain
// one still keeps the desktop modal. The hooks log how many changes the process has seen, so 0 and
// 1 show that each hook runs ahead of its notice, and once for the outermost pair.
TEST_F(Desktop, TellsSubclassesOfModalStates)
{
    struct : CDesktop
    {
        void onBeginModal() override { log += "begin" + std::to_string(process->changes) + ' '; }
        void onEndModal() override { log += "end" + std::to_string(process->changes) + ' '; }
        Process* process = nullptr;
        std::string log;
    } own;
    own.process = &process;
    own.endNestedModal();
    own.beginNestedModal();
    own.beginNestedModal();
    own.beginModal();
    own.endNestedModal();
    EXPECT_TRUE(own.isNestedModal());
    own.endNestedModal();
    EXPECT_FALSE(own.isNestedModal());
    EXPECT_TRUE(own.isModal());
    own.endModal();
    EXPECT_FALSE(own.isModal());
    // Before the process.
    EXPECT_EQ(own.log, "begin0 end1 ");
}

// Popups above a window that is none.
class Popups : public Desktop, private ViewHooks
{
protected:
    // The windows below are members and so exist before the hooks are installed. The destructor
    // takes the hooks away before the base class destroys the services, so none of them can call
    // into a half destroyed object.
    Popups() { ViewHooks::install(this); }
    ~Popups() override { ViewHooks::install(nullptr); }

    static HWND makeWindow(HWND owner)
    {
        return CreateWindowExW(
            0, u"STATIC", u"", WS_POPUP | WS_VISIBLE, 0, 0, 50, 50, owner, nullptr, nullptr, nullptr);
    }

    // The order matters: each window is the owner of the next one and has to be made first.
    const HWND window = makeWindow(nullptr);
    const HWND popup = makeWindow(window);
    const HWND popupOfPopup = makeWindow(popup);

private:
    void activateNextWindow() override { SetActiveWindow(window); }
};

TEST_F(Popups, GiveActivationBackToTheWindowBelow)
{
    desktop().beginPopup();
    SetActiveWindow(popupOfPopup);
    desktop().beginPopup();
    // One popup is still open, so activation stays where it is. The next end is the last one and
    // gives it back.
    desktop().endPopup();
    EXPECT_EQ(GetActiveWindow(), popupOfPopup);
    desktop().endPopup();
    EXPECT_EQ(GetActiveWindow(), window);
    EXPECT_FALSE(desktop().isPopupOpen());
}

TEST_F(Popups, RestWhileTheApplicationIsInTheBackground)
{
    desktop().beginPopup();
    SetActiveWindow(popup);
    // Changed behind the desktop's back. The count below shows that the new monitors are known
    // once the application has gone to the background, without a call to refresh.
    WindowsDriver::setMonitors({ {}, {} });
    desktop().setAppActive(false);
    EXPECT_EQ(GetActiveWindow(), window);
    EXPECT_EQ(desktop().getMonitorCount(), 2u);
    SetActiveWindow(popup);
    desktop().setAppActive(true);
    // The popup begun before the switch still counts, so ending it moves activation once more.
    desktop().endPopup();
    EXPECT_EQ(GetActiveWindow(), window);
}

}
}
