#include "framework/views/dragdrop/drop_target.h"

#include "framework/platform/desktop.h"
#include "standins/windows/input.h"
#include "tests/framework/views/window_fixture.h"
#include "tests/standins/windows/foreign_program.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

constexpr WORD kFileList = CF_HDROP;

TEST(Drops, ChooseWhatTheKeysAskFor)
{
    constexpr DWORD kCopy = DROPEFFECT_COPY;
    constexpr DWORD kMove = DROPEFFECT_MOVE;
    constexpr DWORD kLink = DROPEFFECT_LINK;
    constexpr DWORD kBoth = MK_CONTROL | MK_SHIFT;
    struct Case
    {
        DWORD allowed;
        DWORD keys;
        DropAction wanted;
        DWORD effect;
    };
    for (const auto& [allowed, keys, wanted, effect] : {
             Case { kCopy | kMove, 0, DropAction::None, kMove },
             { kCopy | kMove, MK_CONTROL, DropAction::None, kCopy },
             { kCopy | kMove, MK_SHIFT, DropAction::Copy, kMove },
             { kCopy | kMove, kBoth, DropAction::None, kCopy },
             { kCopy | kMove | kLink, kBoth, DropAction::None, kLink },
             { kLink, kBoth, DropAction::None, kLink },
             { kLink, 0, DropAction::None, kLink },
             { kCopy | kMove, 0, DropAction::Link, kLink },
             { 0, kBoth, DropAction::None, 0 },
             { 0, 0, static_cast<DropAction>(9), 0 },
         }) {
        const CDrop drop(nullptr, keys, {}, allowed);
        drop.chooseAction(wanted);
        EXPECT_EQ(drop.getDropEffect(), effect) << allowed << " " << keys;
        EXPECT_EQ(drop.getAllowedEffects(), allowed);
    }
}

TEST(Drops, KnowWhetherThereAreFiles)
{
    const auto promised = static_cast<WORD>(RegisterClipboardFormatW(u"FileGroupDescriptorW"));
    struct Case
    {
        std::vector<WORD> offered;
        uint32_t wanted;
        uint32_t found;
    };
    for (const Case& files :
        {
            Case { { 1, kFileList, promised }, CDrop::kExistingFiles, CDrop::kExistingFiles },
            { { promised, kFileList }, CDrop::kExistingFiles, CDrop::kExistingFiles | CDrop::kPromisedFiles },
            { { 1, 13 }, CDrop::kExistingFiles | CDrop::kPromisedFiles, 0 },
            { { kFileList }, 0, 0 },
        }) {
        ForeignProgram::Data data(files.offered);
        data.isEndless = true;
        uint32_t found = 99;
        {
            const CDrop drop(&data, 0, {}, 0);
            const CDrop copy = drop;
            EXPECT_EQ(copy.hasFileFormats(files.wanted, found), files.found != 0);
            EXPECT_FALSE(copy.supportsAsyncDrop());
        }
        EXPECT_EQ(found, files.found);
        EXPECT_EQ(data.references, 1U);
    }
}

// What another program drags over our windows.
class ForeignDrags : public WindowFixture
{
protected:
    struct View : CPane
    {
        View(ForeignDrags& test, const char* name, const CRect& frame)
            : CPane(*test.window, { .frame = frame })
            , test(test)
            , name(name)
        {
        }

        CView* acceptsDrop(const CDrop&) override
        {
            if (closingStep == "accept")
                test.window->close();
            return accepts ? this : nullptr;
        }
        bool keepsDropTarget(const CDrop&) override { return !isSticky; }
        void dragEnter(const CDrop& drop) override { note("enter", drop); }
        void dragWithin(const CDrop& drop) override { note("within", drop); }
        void dragLeave(const CDrop& drop) override { note("leave", drop); }
        void drop(const CDrop& drop) override
        {
            note("drop", drop);
            run(onDrop);
        }

        void note(const std::string& step, const CDrop& drop)
        {
            const CPoint point(drop.getPointIn(*this));
            test.log.push_back(name + step + std::to_string(point.x));
            EXPECT_EQ(CDesktop::get(true)->getDragWindow(), test.window.get());
            if (step == failingStep)
                throw std::runtime_error("broken");
            if (step == closingStep)
                test.window->close();
        }

        ForeignDrags& test;
        std::string name;
        bool accepts = true;
        bool isSticky = false;
        std::string failingStep;
        std::string closingStep;
        Hook onDrop;
    };

    // Starts outside the window.
    DWORD drag(const std::vector<POINT>& way)
    {
        std::vector<POINT> places { { 20, 20 } };
        for (const POINT place : way)
            places.push_back(onScreen(place.x, place.y));
        WindowsDriver::drag(places);
        for (MSG message {}; message.message != WM_LBUTTONDOWN; DispatchMessageW(&message))
            GetMessageW(&message, nullptr, 0, 0);
        log.clear();
        DWORD effect = 0;
        DoDragDrop(&data, &source, DROPEFFECT_COPY | DROPEFFECT_MOVE, &effect);
        EXPECT_EQ(data.references, 1U);
        EXPECT_EQ(CView::getDropTargetView(), nullptr);
        return effect;
    }

    std::vector<std::string> log;
    ForeignProgram::Data data;
    ForeignProgram::Source source;
    HWND ground = WindowsDriver::openWindow({ .className = u"Ground", .place = { 0, 0, 100, 50 } });
    View* left = new View(*this, "left ", { 0, 0, 40, 80 });
    View* right = new View(*this, "right ", { 60, 0, 100, 80 });
};

TEST_F(ForeignDrags, ReachTheViewsOfAWindow)
{
    EXPECT_EQ(drag({ { 10, 10 }, { 50, 10 }, { 20, 10 }, { 70, 10 } }), DROPEFFECT_MOVE);
    EXPECT_THAT(log,
        ElementsAre("left enter10", "left within10", "left leave50", "left enter20", "left within20",
            "left leave70", "right enter10", "right within10", "right drop10"));

    // Out of the window again.
    EXPECT_EQ(drag({ { 10, 10 }, { 300, 10 } }), DROPEFFECT_NONE);
    EXPECT_THAT(log, ElementsAre("left enter10", "left within10", "left leave10"));
    EXPECT_EQ(CDesktop::get(true)->getDragWindow(), nullptr);
}

TEST_F(ForeignDrags, StayWithAViewThatHoldsThem)
{
    left->isSticky = true;
    EXPECT_EQ(drag({ { 10, 10 }, { 50, 10 } }), DROPEFFECT_NONE);
    EXPECT_THAT(log, ElementsAre("left enter10", "left within10", "left within50", "left leave50"));
    right->accepts = false;
    drag({ { 10, 10 }, { 70, 10 }, { 20, 10 } });
    EXPECT_THAT(
        log, ElementsAre("left enter10", "left within10", "left within70", "left within20", "left drop20"));
}

TEST_F(ForeignDrags, OutlastTheWindow)
{
    left->failingStep = "enter";
    EXPECT_EQ(drag({ { 10, 10 } }), DROPEFFECT_NONE);
    EXPECT_THAT(log, ElementsAre("left enter10", "left leave10"));
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1U);

    delete left;
    delete right;
    for (const auto& [step, last] :
        { std::pair { "accept", "" }, { "within", "new within10" }, { "drop", "new drop20" } }) {
        window->open();
        window->selectWindow();
        const std::unique_ptr<View> view(new View(*this, "new ", { 0, 0, 100, 80 }));
        view->closingStep = step;
        drag({ { 10, 10 }, { 20, 10 } });
        EXPECT_EQ(log.empty() ? "" : log.back(), last);
        EXPECT_FALSE(window->isOpen());
    }
}

TEST_F(ForeignDrags, MayBeFollowedByOthersAtAnyTime)
{
    const auto target = ComPointer<CWinDragTarget>::adopt(new CWinDragTarget(*window));
    const POINT corner = onScreen(0, 0);
    const POINTL place { corner.x + 10, corner.y + 10 };
    DWORD effect = DROPEFFECT_COPY;
    ForeignProgram::Data next;

    // The first program has gone without a word.
    target->DragEnter(&data, MK_LBUTTON, place, &effect);
    target->DragEnter(&next, MK_LBUTTON, place, &effect);
    EXPECT_THAT(
        log, ElementsAre("left enter10", "left within10", "left leave10", "left enter10", "left within10"));
    EXPECT_EQ(data.references, 1U);

    log.clear();
    left->onDrop = [&] { target->DragEnter(&data, MK_LBUTTON, place, &effect); };
    target->Drop(&next, 0, place, &effect);
    EXPECT_EQ(next.references, 1U);
    EXPECT_EQ(data.references, 2U);
    target->DragLeave();
    EXPECT_THAT(log, ElementsAre("left drop10", "left enter10", "left within10", "left leave10"));
    target->detach();
    EXPECT_EQ(data.references, 1U);
}

TEST_F(ForeignDrags, AreDrawnByTheShellInPixels)
{
    struct Helper : ForeignProgram::Object<IDropTargetHelper, IID_IDropTargetHelper>
    {
        HRESULT note(const char* step, const POINT& place)
        {
            steps.push_back(step + std::to_string(place.x));
            return S_OK;
        }
        HRESULT DragEnter(HWND, IDataObject*, POINT* place, DWORD) override { return note("enter", *place); }
        HRESULT DragLeave() override { return note("leave", {}); }
        HRESULT DragOver(POINT* place, DWORD) override { return note("over", *place); }
        HRESULT Drop(IDataObject*, POINT* place, DWORD) override { return note("drop", *place); }
        HRESULT Show(BOOL) override { return S_OK; }

        std::vector<std::string> steps;
    } helper;
    const ForeignProgram::OfferedClass offered(CLSID_DragDropHelper, helper);
    delete left;
    delete right;
    window->close();
    window->open();
    window->selectWindow();
    drag({ { 10, 10 }, { 20, 10 }, { 300, 10 } });
    EXPECT_THAT(helper.steps, ElementsAre("enter210", "over220", "leave0"));
    window->close();
    EXPECT_EQ(helper.references, 1U);
}

}
}
