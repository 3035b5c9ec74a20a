/*
 * Follows windows through their whole life: native styles and system menu, opening, showing,
 * activation, closing and opening again, also when panes throw or a hook ends the window half-way.
 * Most tests set up parameters, call start, and then compare the framework's view with what
 * WindowsDriver or the system calls report. Contents are made in createContents at each start and
 * taken down in destroyContents, so a window object can be opened several times. Modal dialogs are
 * checked through their owner, which is disabled while they are open and has to be enabled again
 * afterwards.
 */
#include "framework/core/memory/memory_container.h"
#include "framework/core/values/framework_ids.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/dialog.h"
#include "framework/views/document.h"
#include "framework/views/document_window.h"
#include "framework/views/floater.h"
#include "framework/views/window_menu.h"
#include "standins/windows/menu.h"
#include "standins/windows/window.h"
#include "tests/framework/views/window_fixture.h"
#include <stdexcept>

using testing::ElementsAre;

namespace Zalmo {
namespace {

class Windows : public WindowFixture
{
protected:
    // Replaces whatever placement the caller gave with 100 x 80 on the main monitor, so that cases
    // differ only in kind and features. The caller owns the window, which goes when the pointer
    // does.
    std::unique_ptr<CWindow> open(WindowParameters parameters)
    {
        parameters.placement = CWindowPlacement::at(kMonitor_Main, { 100, 80 }, {});
        auto opened = std::make_unique<CWindow>(&process, parameters);
        opened->start();
        return opened;
    }
};

TEST_F(Windows, OpenWhereTheyArePlaced)
{
    EXPECT_EQ(window->getInnerFrame(), CRect(200, 100, 300, 180));
    EXPECT_EQ(window->getSize(), CPoint(100, 80));
    EXPECT_TRUE(window->isVisible());
    EXPECT_TRUE(window->isActive());
    EXPECT_TRUE(window->isEnabled());
    EXPECT_TRUE(WindowsDriver::stateOf(window->getHandle()).isVisible);
}

TEST_F(Windows, LookAsTheirKindAndFeaturesSay)
{
    struct Case
    {
        int32_t kind;
        uint32_t features;
        DWORD style;
        DWORD extendedStyle;
    };
    constexpr uint32_t kBoxes = kWin_CanZoom | kWin_CanCollapse;
    // Features count only where the kind allows them. A dialog that may be sized and zoomed but
    // not moved gets the same style as an alert with no features at all.
    for (const Case& given : {
             Case { kWin_Document, 0, 0x02c80000, 0x100 },
             Case { kWin_Document, kWin_CanSize | kBoxes, 0x02cf0000, 0 },
             Case { kWin_Alert, 0, 0x80400000, 0 },
             Case { kWin_Alert, kWin_CanMove | kWin_CanClose, 0x00c00000, 0x9 },
             Case { kWin_Dialog, kWin_CanClose | kWin_CanSize | kBoxes, 0x80400000, 0 },
             Case { kWin_Dialog, kWin_CanMove | kWin_CanClose, 0x00c80000, 0x1 },
             Case { kWin_Dialog, kWin_CanMove | kWin_CanSize | kWin_CanZoom, 0x00c50000, 0 },
             Case { kWin_Palette, kWin_CanClose, 0x00c80000, 0x80 },
             Case { kWin_Toolbar, kWin_AllFeatures, 0x80800000, 0 },
             Case { kWin_Popup, kWin_AllFeatures, 0x80000000, 0x8 },
             Case { kWin_TopmostTool, 0, 0x00c00000, 0x88 },
         }) {
        // Opened hidden, since only the styles matter and nothing has to be shown.
        const auto opened = open({ .kind = given.kind, .features = given.features | kWin_OpenHidden });
        const auto state = WindowsDriver::stateOf(opened->getHandle());
        // All cases share these two lines, so kind and features are printed to tell which one
        // failed.
        EXPECT_EQ(state.style, given.style) << given.kind << "/" << given.features;
        EXPECT_EQ(state.extendedStyle, given.extendedStyle) << given.kind << "/" << given.features;
    }
}

TEST_F(Windows, OfferWhatTheyCanDoInTheSystemMenu)
{
    // Gives the command ids in the order of the menu, without the separators. They are copied
    // before the window goes at the end of the call.
    const auto commandsOf = [&](uint32_t features) {
        const auto opened = open({ .kind = kWin_Document, .features = features | kWin_OpenHidden });
        std::vector<UINT> ids;
        // FALSE asks for the window's own system menu; TRUE would reset it to the standard one.
        for (const auto& item : WindowsDriver::itemsOf(GetSystemMenu(opened->getHandle(), FALSE)))
            if (!item.isSeparator)
                ids.push_back(item.id);
        return ids;
    };
    EXPECT_THAT(commandsOf(0), ElementsAre(SC_MOVE, SC_CLOSE));
    EXPECT_THAT(commandsOf(kWin_CanZoom), ElementsAre(SC_RESTORE, SC_MOVE, SC_MAXIMIZE, SC_CLOSE));
}

TEST_F(Windows, OpenAgain)
{
    struct Content : CWindow
    {
        using CWindow::CWindow;
        void createContents() override
        {
            // Thrown before the pane is made, so pane stays null and there is nothing to take
            // down.
            if (fails)
                throw std::runtime_error("test");
            pane = new CPane(*this, { .frame = { 0, 0, 10, 10 } });
        }
        // Leaves a null pointer behind, so a second call deletes nothing, and the next opening
        // makes a new pane.
        void destroyContents() override { delete std::exchange(pane, nullptr); }
        CPane* pane = nullptr;
        bool fails = false;
    } content(&process, { .kind = kWin_Dialog, .features = kWin_CanMove | kWin_CanSize | kWin_HasSizeBox });
    // Two rounds with different places show that each opening builds the contents anew and each
    // closing stores the latest position, not the first.
    for (const int32_t left : { 10, 50 }) {
        content.start();
        EXPECT_TRUE(content.isOpen());
        EXPECT_TRUE(content.pane->isVisible());
        content.moveInnerTo({ left, 70 });
        content.stop();
        EXPECT_FALSE(content.isOpen());
        EXPECT_EQ(content.getPlacement().lastRect.left, left);
    }
    content.fails = true;
    // The exception must come out of start to the caller, and the window must count as closed
    // afterwards.
    EXPECT_THROW(content.start(), std::runtime_error);
    EXPECT_FALSE(content.isOpen());
}

TEST_F(Windows, CloseWhateverTheirPanesDo)
{
    struct Failing : CPane
    {
        using CPane::CPane;
        // Throws in just the pane whose id was chosen for this round, from each of the three
        // callbacks below.
        void fail() const
        {
            if (getID() == failing)
                throw std::runtime_error("pane");
        }
        void onHide() override { fail(); }
        void onDeactivate() override { fail(); }
        void onDeactivated() override { fail(); }
        CObjID failing;
    };
    CDialog dialog(window.get(), { .features = kWin_CanMove | kWin_CanTarget });
    const HWND owner = window->getHandle();
    // Each of the two panes fails once, so that a failure is met both before and after a pane that
    // behaves.
    for (const char* name : { "first", "second" }) {
        // Opened but not yet started, so that the panes can be added before the dialog is shown
        // and activated.
        dialog.open();
        std::vector<std::unique_ptr<Failing>> panes;
        for (const char* id : { "first", "second" }) {
            panes.push_back(std::make_unique<Failing>(
                dialog, ViewParameters { .frame = { 0, 0, 9, 9 }, .options = kView_TabStop, .id = id }));
            panes.back()->failing = name;
        }
        dialog.start();
        EXPECT_TRUE(dialog.isVisible() && !IsWindowEnabled(owner));
        dialog.stop();
        // Having no children left means that the panes were detached and not deleted; the vector
        // still owns them and frees them at the end of the round.
        EXPECT_FALSE(dialog.isOpen() || dialog.isRunning() || dialog.hasChildren());
        EXPECT_TRUE(IsWindowEnabled(owner));
        // The exceptions don't leave stop but end up as message boxes. Taking them also empties
        // the list for the next round.
        EXPECT_FALSE(WindowsDriver::takeShownMessageBoxes().empty());
    }
}

// Scripts close a dialog as soon as it shows itself, and open it again later.
TEST_F(Windows, MayGoWhileTheyOpen)
{
    struct Fleeting : CDialog
    {
        using CDialog::CDialog;
        void createContents() override
        {
            // The pane is made before the hook runs, so a hook that stops or deletes the dialog
            // meets finished contents.
            pane = new CPane(*this, { .frame = { 0, 0, 10, 10 }, .options = kView_TabStop });
            run(onCreate);
        }
        void destroyContents() override { delete std::exchange(pane, nullptr); }
        void onShow() override
        {
            // The base class does its part first. The hook comes last, because the dialog may be
            // gone when it returns.
            CDialog::onShow();
            run(onShown);
        }
        void onActivate() override
        {
            CDialog::onActivate();
            run(onActivated);
        }
        CPane* pane = nullptr;
        Hook onCreate;
        Hook onShown;
        Hook onActivated;
    };
    // Pointers to members let the same steps run for each of the three moments of opening:
    // creation, showing and activation.
    for (Hook Fleeting::*hook : { &Fleeting::onCreate, &Fleeting::onShown, &Fleeting::onActivated }) {
        // Held by a plain pointer, because the hook set further down deletes the dialog from
        // inside its own start.
        auto* dialog = new Fleeting(window.get(), { .features = kWin_CanMove | kWin_CanTarget });
        dialog->*hook = [&] { dialog->stop(); };
        dialog->start();
        EXPECT_FALSE(dialog->isOpen() || dialog->isVisible() || dialog->isActive());

        dialog->*hook = nullptr;
        // Without the hook the same object must open fully, so the broken-off opening may leave
        // nothing behind that hinders it.
        dialog->start();
        EXPECT_TRUE(dialog->pane->isVisible() && dialog->pane->isActive() && dialog->pane->isTarget());
        dialog->stop();

        dialog->*hook = [&] { delete dialog; };
        // Deleting doesn't change the pointer itself, so the guard is what tells that the dialog
        // has gone.
        const AliveGuard alive(dialog);
        dialog->start();
        EXPECT_FALSE(alive);
        // The owner must not stay disabled when its modal dialog vanishes in the middle of
        // opening.
        EXPECT_TRUE(IsWindowEnabled(window->getHandle()));
    }
}

TEST_F(Windows, GiveTheirPanesBackWhenTheyClose)
{
    auto* group = new CPane(*window, { .frame = { 0, 0, 50, 50 } });
    auto& inGroup = *new CPane(*group, { .frame = { 0, 0, 20, 20 } });
    inGroup.setMnemonic(U'a');
    // Stopping takes the panes out of the window without deleting them. They can therefore outlive
    // it and move to another one below.
    window->stop();
    EXPECT_EQ(inGroup.getWindow(), nullptr);
    EXPECT_FALSE(inGroup.isVisible());

    const auto next = open({ .kind = kWin_PlainPopup });
    window.reset();
    // Only the group is added; the pane inside follows as its child and gets the new window and
    // its visibility back.
    next->appendChild(group);
    EXPECT_EQ(inGroup.getWindow(), next.get());
    EXPECT_TRUE(inGroup.isVisible());
}

TEST_F(Windows, ChangeTheirFeaturesWhileTheyAreOpen)
{
    const auto opened = open({ .kind = kWin_Document });
    // Keeps just the two style bits that the features here can change, together with the whole
    // extended style.
    const auto styles = [&] {
        const auto state = WindowsDriver::stateOf(opened->getHandle());
        return std::pair(state.style & (WS_THICKFRAME | WS_MAXIMIZEBOX), state.extendedStyle);
    };
    opened->setFeatures(kWin_CanSize | kWin_CanZoom | kWin_CanTabStop);
    // Asking for tab stops alone switches on the whole of kWin_AllTargeting, so the value read
    // back is wider than the one set.
    EXPECT_EQ(opened->getFeatures(), kWin_CanSize | kWin_CanZoom | kWin_AllTargeting);
    EXPECT_EQ(styles(), std::pair(WS_THICKFRAME | WS_MAXIMIZEBOX, DWORD { 0 }));
    opened->setFeatures(0);
    // Without a sizing border the window gets WS_EX_WINDOWEDGE; with one, the extended style was
    // 0.
    EXPECT_EQ(styles(), std::pair(DWORD { 0 }, WS_EX_WINDOWEDGE));

    opened->acceptDroppedFiles(true);
    // Accepting files shows in both places, as a feature and as a native style, and leaves the
    // edge as it was.
    EXPECT_EQ(opened->getFeatures(), static_cast<uint32_t>(kWin_DropFiles));
    EXPECT_EQ(styles().second, WS_EX_WINDOWEDGE | WS_EX_ACCEPTFILES);
}

TEST_F(Windows, StayAsTheyWereMadeWheneverTheyOpen)
{
    CDialog question(window.get(), { .features = kWin_CanMove });
    CFloater palette(window.get(), WindowParameters());
    // Each is set against the other's usual behaviour: the dialog leaves its owner enabled and the
    // floater disables it. The second round shows that closing doesn't undo these settings.
    question.setModal(false);
    palette.setModal(true);
    palette.setDrawBuffered(true);
    for (int time = 0; time < 2; ++time) {
        question.start();
        EXPECT_TRUE(IsWindowEnabled(window->getHandle()));
        palette.start();
        EXPECT_FALSE(IsWindowEnabled(window->getHandle()));
        EXPECT_TRUE(palette.isModal() && palette.isDrawBuffered() && !question.isModal());
        // Closed in reverse order, so the modal floater goes before the dialog that was opened
        // under it.
        palette.stop();
        question.stop();
    }
}

TEST_F(Windows, ShowTheirIcons)
{
    // Plain numbers made into handles. They name no icons, which is enough because they are only
    // handed back and compared.
    const auto icon = [](UINT_PTR number) { return reinterpret_cast<HICON>(number); };
    window->setBigIcon(icon(1));
    window->setSmallIcon(icon(2));
    EXPECT_EQ(SendMessageW(window->getHandle(), WM_GETICON, ICON_BIG, 0), 1);
    EXPECT_EQ(SendMessageW(window->getHandle(), WM_GETICON, ICON_SMALL, 0), 2);
}

TEST_F(Windows, ShowTheirTitle)
{
    // The part after the equals sign is the text used when the key before it has no translation.
    // The native title must show that text too, as the search below checks.
    window->setTitle("$$$/Test/Title=Layers");
    EXPECT_EQ(window->getTitle().toStdString(), "Layers");
    EXPECT_EQ(WindowsDriver::findWindow(u"Layers"), window->getHandle());
}

class Menu final : public WindowMenu, public DrawnMenuEntry
{
public:
    Menu()
    {
        const MENUITEMINFOW entry { .cbSize = sizeof entry,
            .fMask = MIIM_ID | MIIM_FTYPE | MIIM_DATA,
            .fType = MFT_OWNERDRAW,
            .wID = 40000,
            .dwItemData = reinterpret_cast<UINT_PTR>(static_cast<DrawnMenuEntry*>(this)) };
        InsertMenuItemW(m_menu, 0, TRUE, &entry);
    }
    ~Menu() { DestroyMenu(m_menu); }

    HMENU getMenuHandle() const override { return m_menu; }
    void update(bool, bool skip) override { calls.push_back(skip ? "skip" : "update"); }
    bool chooseEntry(CObjID id, CKeyModifiers, CTime) override
    {
        calls.push_back("choose " + std::to_string(id.number()));
        return true;
    }
    // Logs the width it was offered and then asks for 50, which drawItem checks against the
    // rectangle it gets.
    void measureItem(CSystemPort&, MEASUREITEMSTRUCT& item) override
    {
        calls.push_back("measure " + std::to_string(item.itemWidth));
        item.itemWidth = 50;
    }
    void drawItem(CSystemPort&, const CRect& rect, const DRAWITEMSTRUCT&) override
    {
        calls.push_back(widthOf(rect) >= 50 ? "draw" : "draw less");
    }

    std::vector<std::string> calls;

private:
    HMENU m_menu = CreatePopupMenu();
};

TEST_F(Windows, HaveAMenuAtTheirTop)
{
    auto menu = std::make_unique<Menu>();
    window->setMenuBar(menu.get());
    SendMessageW(window->getHandle(), WM_INITMENU, 0, 0);
    // The low word holds the entry's id; a high word and an lParam of 0 mark the command as coming
    // from a menu.
    SendMessageW(window->getHandle(), WM_COMMAND, 40000, 0);
    EXPECT_THAT(menu->calls, ElementsAre("update", "choose 40000"));

    // The menu goes while the window still has it as its menu bar. The command sent next must find
    // no one, and removing the bar afterwards must work as well.
    menu.reset();
    SendMessageW(window->getHandle(), WM_COMMAND, 40000, 0);
    window->removeMenuBar();
}

TEST_F(Windows, LetMenuEntriesDrawThemselves)
{
    Menu menu;
    // The click is put in beforehand, because TrackPopupMenuEx returns only when the menu is done
    // with.
    WindowsDriver::click(onScreen(50, 50));
    TrackPopupMenuEx(menu.getMenuHandle(), TPM_RETURNCMD, 210, 110, window->getHandle(), nullptr);
    // Asserted, because the next lines read by index. The entry may be drawn more than once, so no
    // exact count is asked for.
    ASSERT_GE(menu.calls.size(), 2u);
    EXPECT_EQ(menu.calls[0], "measure 200");
    EXPECT_EQ(menu.calls[1], "draw");
}

TEST_F(Windows, ReadTheirAttributes)
{
    CBuildContext context;
    // The kind isn't defined here and falls back to a document window. The single tab stop
    // attribute turns into all the targeting features, as it does with setFeatures.
    context.define("window_can_tabstop", true).define("window_size_x", 120).define("window_size_y", 90);
    CWindow built(&process, context);
    EXPECT_EQ(built.getKind(), kWin_Document);
    EXPECT_EQ(built.getFeatures(), static_cast<uint32_t>(kWin_AllTargeting));
    EXPECT_FALSE(built.startsWithParent());
    built.start();
    EXPECT_EQ(built.getSize(), CPoint(120, 90));
    EXPECT_TRUE(built.isActive());
}

TEST_F(Windows, LeaveClosingToTheirDocument)
{
    // Declared before its window, so that it is destroyed after it.
    CDocument document(&process);
    CDocumentWindow ofDocument(&document, WindowParameters());
    CDocumentWindow alone(&process, WindowParameters());
    document.start();
    ofDocument.start();
    alone.start();
    for (const CWindow* closing : { static_cast<CWindow*>(&ofDocument), static_cast<CWindow*>(&alone) })
        SendMessageW(closing->getHandle(), WM_CLOSE, 0, 0);
    // A window that belongs to a document passes the closing on: the document quits, while the
    // window itself stays open for now. The window made directly under the process has no document
    // to ask and quits itself.
    EXPECT_TRUE(document.isQuitting());
    EXPECT_FALSE(ofDocument.isQuitting());
    EXPECT_TRUE(alone.isQuitting());
    EXPECT_TRUE(ofDocument.isOpen());
}

}
}
