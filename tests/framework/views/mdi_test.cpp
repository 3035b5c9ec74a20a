#include "framework/core/messages/message.h"
#include "framework/core/process/service.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/document_window.h"
#include "framework/views/mdi_frame.h"
#include "framework/views/mdi_pane.h"
#include "standins/windows/input.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include "tests/framework/core/process_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

// A frame whose documents have all but a strip of 20 at the top.
class MDIFrames : public ProcessFixture
{
protected:
    struct Frame : CMDIFrame
    {
        using CMDIFrame::CMDIFrame;

        void createContents() override
        {
            pane = new CMDIPane(*this,
                { .frame = { 0, 20, getWidth(), getHeight() },
                    .options = kView_Target | kView_Bullseye,
                    .binding = kBind_Sizeable,
                    .id = frameworkIDs().mdiPane });
        }
        void destroyContents() override { delete std::exchange(pane, nullptr); }
        bool handleKey(const CKeyboardMessage& message) override
        {
            keys += message.isChar('a');
            return CMDIFrame::handleKey(message);
        }

        CMDIPane* pane = nullptr;
        int keys = 0;
    };

    MDIFrames() { frame->start(); }
    ~MDIFrames() override
    {
        frame.reset();
        CService::destroyAll();
    }

    std::unique_ptr<CDocumentWindow> makeDocument(const CRect& place)
    {
        auto document = std::make_unique<CDocumentWindow>(frame.get(),
            WindowParameters {
                .features = kWin_CanTabStop | kWin_CanSize | kWin_CanZoom,
                .placement = CWindowPlacement::in(kWinState_Normal, place),
            });
        document->start();
        return document;
    }

    std::unique_ptr<Frame> frame = std::make_unique<Frame>(&process,
        WindowParameters {
            .features = kWin_CanSize | kWin_CanTarget,
            .placement = CWindowPlacement::in(kWinState_Normal, { 200, 100, 600, 400 }),
        },
        frameworkIDs().mdiPane);
};

TEST_F(MDIFrames, HaveTheirDocumentsInside)
{
    const HWND client = frame->getMDIClient();
    ASSERT_TRUE(CMDIPane::isMDIClient(client));
    const auto place = [](HWND window) { return WindowsDriver::stateOf(window).place; };
    EXPECT_EQ(place(client), (RECT { 200, 120, 600, 400 }));

    const auto first = makeDocument({ 10, 40, 110, 140 });
    EXPECT_EQ(first->getKind(), kWin_MDIDocument);
    EXPECT_EQ(GetParent(first->getHandle()), client);
    EXPECT_EQ(first->getInnerFrame(), CRect(10, 40, 110, 140));
    EXPECT_EQ(first->getWorkArea(), CRect(0, 0, 400, 280));
    EXPECT_EQ(WindowsDriver::stateOf(first->getHandle()).clientArea, (RECT { 210, 160, 310, 260 }));

    frame->setInnerSize(500, 320);
    EXPECT_EQ(place(client), (RECT { 200, 120, 700, 420 }));
    first->maximize();
    EXPECT_EQ(place(first->getHandle()), place(client));
    first->restore();
    EXPECT_EQ(first->getInnerFrame(), CRect(10, 40, 110, 140));
    first->moveOuterTo({ 900, 0 });
    first->fitOnScreen(CWindow::Resize::No);
    EXPECT_EQ(first->getOuterFrame().right, 500);
}

TEST_F(MDIFrames, HaveOneActiveDocument)
{
    const auto first = makeDocument({ 10, 40, 110, 140 });
    const auto second = makeDocument({ 150, 40, 250, 140 });
    const auto active = [&] { return std::pair(first->isActive(), second->isActive()); };
    EXPECT_EQ(active(), std::pair(false, true));
    WindowsDriver::click({ 250, 200 });
    pump();
    EXPECT_EQ(active(), std::pair(true, false));
    EXPECT_EQ(GetFocus(), first->getHandle());
    second->selectWindow();
    EXPECT_EQ(active(), std::pair(false, true));

    const HWND closed = second->getHandle();
    second->closeWindow();
    EXPECT_FALSE(IsWindow(closed));
    EXPECT_EQ(active(), std::pair(true, false));
}

TEST_F(MDIFrames, LeaveTheActiveDocumentItsCloseKey)
{
    CDocumentWindow document(frame.get(),
        WindowParameters {
            .features = kWin_CanTabStop | kWin_CanClose,
            .placement = CWindowPlacement::in(kWinState_Normal, { 10, 40, 110, 140 }),
        });
    document.start();
    WindowsDriver::pressKeys({ VK_CONTROL, VK_F4 });
    pump();
    EXPECT_TRUE(document.isQuitting());
    EXPECT_FALSE(frame->isQuitting());
}

TEST_F(MDIFrames, TakeTheirDocumentsAlong)
{
    const auto document = makeDocument({ 10, 40, 110, 140 });
    delete std::exchange(frame->pane, nullptr);
    EXPECT_FALSE(document->isOpen());
    EXPECT_EQ(frame->getMDIPane(), nullptr);

    // Without the pane the documents are right in the frame.
    document->start();
    const HWND inFrame = document->getHandle();
    EXPECT_EQ(GetParent(inFrame), frame->getHandle());
    EXPECT_EQ(document->getInnerFrame(), CRect(10, 40, 110, 140));
    document->closeWindow();
    EXPECT_FALSE(IsWindow(inFrame));

    frame->close();
    frame->open();
    document->start();
    EXPECT_EQ(GetParent(document->getHandle()), frame->getMDIClient());
    frame.reset();
    EXPECT_FALSE(document->isOpen());
}

TEST_F(MDIFrames, EndTheProgram)
{
    process.start();
    frame->dispatchCommand(CCommandMessage(frame.get(), frameworkIDs().windowCloseBox));
    EXPECT_TRUE(process.isQuitting());
    EXPECT_TRUE(frame->isOpen());
}

TEST_F(MDIFrames, HearTheKeysOfAnEmptyClient)
{
    SetFocus(frame->getHandle());
    EXPECT_EQ(GetFocus(), frame->getMDIClient());
    WindowsDriver::type(u"a");
    pump();
    EXPECT_EQ(frame->keys, 1);
}

TEST_F(MDIFrames, AreBuiltFromAttributes)
{
    CBuildContext context;
    context.define("mdi_id", "documents");
    CMDIFrame built(&process, context);
    built.open();
    EXPECT_EQ(built.getKind(), kWin_MDIFrame);
    EXPECT_EQ(built.getMDIPane(), nullptr);
    CBuildContext place;
    place.define("view_id", "documents").define("view_disabled", true);
    const CMDIPane pane(built, place);
    EXPECT_EQ(built.getMDIPane(), &pane);
    EXPECT_FALSE(IsWindowEnabled(pane.getNativeWindow()));

    CDocumentWindow document(&built, WindowParameters {});
    document.start();
    built.close();
    EXPECT_FALSE(document.isOpen());
    EXPECT_EQ(pane.getNativeWindow(), nullptr);
}

TEST_F(MDIFrames, HideAndDisableTheDocumentsWithThePane)
{
    const HWND client = frame->getMDIClient();
    frame->pane->disable();
    EXPECT_FALSE(IsWindowEnabled(client));
    frame->pane->enable();
    frame->pane->hide();
    EXPECT_TRUE(IsWindowEnabled(client));
    EXPECT_FALSE(IsWindowVisible(client));
    frame->pane->show();
    EXPECT_TRUE(IsWindowVisible(client));
}

}
}
