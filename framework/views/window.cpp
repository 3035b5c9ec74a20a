#include "framework/views/window.h"

#include "framework/core/errors/all_steps.h"
#include "framework/core/errors/exception.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/image.h"
#include "framework/drawing/window_class.h"
#include "framework/platform/desktop.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/dragdrop/drop_target.h"
#include "framework/views/pane.h"
#include "framework/views/tracking/tracker.h"
#include "framework/views/window_menu.h"
#include "framework/views/window_pen.h"
#include "standins/windows/device_context.h"
#include "standins/windows/menu.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include <cmath>

namespace Zalmo {

namespace {

const CWindowBuilder<CWindow> builder("CWindow");

WindowParameters readWindowParameters(const CBuildContext& context, int32_t kind)
{
    return {
        .kind = kind,
        .features = readWindowFeatures(context),
        .placement = CWindowPlacement::fromAttributes(context),
        .id = readViewId(context),
        .autoOpen = readWindowAutoOpen(context, false),
    };
}

}

CWindow::CWindow(CExecutable* supervisor, const WindowParameters& parameters)
    : CContext(supervisor ? &supervisor->messenger() : nullptr,
        {
            .options = kView_Invisible | kView_Disabled | kView_InvalidOnActivate,
            .binding = kRootBinding,
            .id = parameters.id,
        })
    , CExecutable(*this, supervisor,
          {
              .startsWithParent = parameters.autoOpen,
              .deletesWhenStopped = (parameters.features & kWin_AutoDelete) != 0,
          })
    , m_kind(parameters.kind)
    , m_placement(parameters.placement)
    , m_pen(std::make_unique<Pen>())
{
    setFeatures(parameters.features);
    CDesktop::get(true);
    // Last, since only the destructor takes it out again.
    linkBefore(nullptr);
}

CWindow::CWindow(CExecutable* supervisor, const CBuildContext& context)
    : CWindow(supervisor, readWindowStyle(context, kWin_Document), context)
{
}

CWindow::CWindow(CExecutable* supervisor, int32_t kind, const CBuildContext& context)
    : CWindow(supervisor, readWindowParameters(context, kind))
{
    readViewTips(context, *this);
}

CWindow::~CWindow()
{
    CWindow::dispose();
    unlink();
}

void CWindow::dispose()
{
    // Closing without deleting leaves them to the code that made them.
    destroyChildren();
    deleteOwnPanes();
    AllSteps steps;
    steps.take([&] { closeWindow(); });
    steps.take([&] { CContext::dispose(); });
    // The destructor gets here, too, and may not throw.
    steps.report();
}

void CWindow::ownPanes(std::vector<AliveGuard<CPane>> panes)
{
    deleteOwnPanes();
    m_ownPanes = std::move(panes);
}

// Those that the program has put elsewhere meanwhile are no longer its own.
void CWindow::deleteOwnPanes()
{
    for (const AliveGuard<CPane>& pane : std::exchange(m_ownPanes, {}))
        if (pane && !pane->getParent())
            delete pane.get();
}

void CWindow::closeWindow()
{
    const CViewKeeper keeper;
    AllSteps steps;
    steps.take([&] { stop(); });
    close();
    m_menuBar = nullptr;
    steps.end();
}

double CWindow::getUIScale() const
{
    return m_handle ? ZalmoSDKWrapper::instance().getWindowScale(m_handle) : 1;
}

void CWindow::open()
{
    if (m_handle)
        return;
    const CViewKeeper keeper;
    setFlag(kClosing, false);
    try {
        realize();
        applyPlacement();
        makeSizeBox();
        createContents();
    } catch (...) {
        close();
        throw;
    }
}

void CWindow::close()
{
    if (!m_handle)
        return;
    const CViewKeeper keeper;
    AllSteps steps;
    steps.take([&] { CTracker::viewIsClosing(*this); });
    setFlag(kClosing, true);
    steps.take([&] { hide(); });
    // The view that became active may have closed it, too.
    if (m_handle) {
        steps.take([&] { setTargetOptions(false, false, false); });
        steps.take([&] { destroyContents(); });
        steps.take([&] { delete findChildById(frameworkIDs().windowSizeBox, Search::OneLevel); });
        steps.take([&] { removeAllChildren(); });
        steps.take([&] { detachFromSupervisor(); });
        steps.take([&] { passOwnedWindowsOn(); });
        steps.take([&] { destroyHandle(); });
    }
    steps.report();
}

// A closed window stays out of sight and inactive: what it is then would still hold when it is opened again.
void CWindow::show()
{
    if (!m_handle || hasFlag(kClosing))
        return;
    const CViewKeeper keeper;
    if (hasFlag(kModal) && !hasFlag(kCountedAsModal)) {
        // First: the handlers that are told may fail, and it counts all the same.
        setFlag(kCountedAsModal, true);
        CDesktop::get(true)->beginModal();
    }
    if (hasFlag(kDisablesOwner))
        disableOwner();
    if (!IsWindowVisible(m_handle)) {
        if (m_placement.state == CWindowPlacement::kFullScreen)
            enterFullScreen(false);
        const bool isPlaced = m_placement.state == kWinState_Minimized
            || m_placement.state == kWinState_Maximized
            || (m_placement.state == kWinState_Normal && (IsZoomed(m_handle) || IsIconic(m_handle)));
        const INT usual = isPlaced      ? m_placement.state
            : IsWindowEnabled(m_handle) ? SW_SHOW
                                        : SW_SHOWNOACTIVATE;
        ShowWindow(m_handle, m_pendingShowCommand.value_or(usual));
    }
    // A handler may have closed or hidden the window.
    if (!m_handle || !(GetWindowLongW(m_handle, GWL_STYLE) & WS_VISIBLE))
        return;
    CContext::show();
    updateNativeWindows();
}

void CWindow::hide()
{
    const CViewKeeper keeper;
    // What the program itself hides stays so when the user comes back, also when it was out of sight already.
    setFlag(kHiddenWithApp, hasFlag(kHidingWithApp));
    setFlag(kHidingWithApp, false);
    AllSteps steps;
    steps.take([&] { enableOwner(); });
    steps.take([&] { setActiveInChain(false); });
    steps.take([&] { setVisibleInChain(false); });
    steps.take([&] { savePlacement(); });
    // The system chooses who is active next, and tells those concerned.
    ShowWindow(m_handle, SW_HIDE);
    // The window that became active may have shown this one again.
    if (IsWindowVisible(m_handle))
        return steps.end();
    steps.take([&] { CContext::hide(); });
    steps.take([&] { deactivate(); });
    steps.take([&] { exitFullScreen(); });
    if (hasFlag(kCountedAsModal)) {
        setFlag(kCountedAsModal, false);
        steps.take([] { CDesktop::get(true)->endModal(); });
    }
    steps.end();
}

namespace {

// The user may have asked the system to open the program's first window in some way of its own. Popups,
// dialogs and palettes are none.
std::optional<int32_t> takeStartupShowCommand()
{
    static bool isFirst = true;
    CProcess* process = CProcess::getCurrent();
    int32_t command = 0;
    if (!std::exchange(isFirst, false) || !process || !process->getStartupShowCommand(command))
        return {};
    return command;
}

}

void CWindow::selectWindow()
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    if (!hasFlag(kPopup | kModal | kFloating))
        m_pendingShowCommand = takeStartupShowCommand();
    const int32_t command = m_pendingShowCommand.value_or(SW_SHOW);
    if (command == SW_SHOWNOACTIVATE || command == SW_SHOWMINNOACTIVE || command == SW_SHOWNA) {
        show();
        m_pendingShowCommand.reset();
        return refresh(Paint::Now);
    }
    show();
    m_pendingShowCommand.reset();
    bringToFront();
    refresh(Paint::Now);
    if (!self || !m_handle || !acceptsFocus() || !isEnabled())
        return;
    if (CView* first = getFirstTabStop())
        first->takeTabFocus(TabDirection::Forward);
    else if (isActiveAndVisible())
        takeTarget(Resign::Ask);
}

void CWindow::bringToFront()
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    if (!isVisible())
        show();
    // One that is disabled stays behind whatever it waits for. A minimised one could not be seen to be
    // active.
    if (!self || !isVisible() || !IsWindowEnabled(m_handle) || IsIconic(m_handle))
        return;
    if (hasFlag(kInMDIClient))
        SendMessageW(m_parentHandle, WM_MDIACTIVATE, reinterpret_cast<WPARAM>(m_handle), 0);
    else
        BringWindowToTop(m_handle);
}

void CWindow::showInactive()
{
    m_pendingShowCommand = SW_SHOWNA;
    show();
    m_pendingShowCommand.reset();
}

void CWindow::showAbove()
{
    const CViewKeeper keeper;
    showInactive();
    setOrder(HWND_TOP);
}

CStr CWindow::getTitle() const
{
    std::u16string text(static_cast<std::size_t>(GetWindowTextLengthW(m_handle)) + 1, u'\0');
    text.resize(
        static_cast<std::size_t>(GetWindowTextW(m_handle, text.data(), static_cast<INT>(text.size()))));
    return text;
}

void CWindow::setTitle(const CStr& title)
{
    if (m_handle)
        SetWindowTextW(m_handle, CStr(title).localize().wstring().c_str());
}

void CWindow::setBigIcon(HICON icon)
{
    SendMessageW(m_handle, WM_SETICON, ICON_BIG, reinterpret_cast<LPARAM>(icon));
}

void CWindow::setSmallIcon(HICON icon)
{
    SendMessageW(m_handle, WM_SETICON, ICON_SMALL, reinterpret_cast<LPARAM>(icon));
}

void CWindow::setDrawBuffered(bool isOn)
{
    const CViewKeeper keeper;
    keepFlag(kDrawBuffered, isOn);
    if (!m_handle)
        return;
    // Windows of the system in it show themselves: the image must not cover them.
    if (isOn)
        SetWindowLongW(m_handle, GWL_STYLE, GetWindowLongW(m_handle, GWL_STYLE) | WS_CLIPCHILDREN);
    if (!IsWindowVisible(m_handle))
        return;
    invalidate();
    RedrawWindow(m_handle, nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_UPDATENOW | RDW_FRAME);
    refresh(Paint::Now);
}

// As a view.

void CWindow::enable()
{
    const CViewKeeper keeper;
    EnableWindow(m_handle, TRUE);
    CTracker::goOnIn(*this);
    CContext::enable();
    // When an alert or a palette closed meanwhile, there was no window that could become active.
    const CProcess* process = CProcess::getCurrent();
    if (!GetActiveWindow() && isVisible() && acceptsFocus() && process && process->isAppActive())
        SetActiveWindow(m_handle);
    // It may have been disabled while the user worked in it, and lost the keyboard.
    if (isActive() && acceptsFocus() && GetActiveWindow() == m_handle)
        requestTargetFromChain(Resign::Force);
}

void CWindow::disable()
{
    const CViewKeeper keeper;
    CTracker::pauseIn(*this);
    // The system first: it must not go on with this window when the target leaves it.
    EnableWindow(m_handle, FALSE);
    CContext::disable();
}

Background CWindow::getBackgroundBrush() const
{
    return { CDrawTools::instance(true)->getBrush(kBrush_Window), {} };
}

void CWindow::drawTreeDirect(const CPaintRecord& record)
{
    if (!isDrawBuffered())
        return CContext::drawTreeDirect(record);
    const double scale = getWindowScale();
    const CRect bounds = port().getBounds();
    const auto scaled = [scale](int32_t length) { return truncateToInt32(std::ceil(length * scale)); };
    CImage image(ImagePalette::None, 32, scaled(widthOf(bounds)), scaled(heightOf(bounds)));
    const stSetTemporaryGDIMatrix matrix(image.getDC(), scale);
    image.setOriginAndClip(port().getOrigin(), record.region);

    const AliveGuard self(*this);
    {
        // All panes draw through the window's port.
        const struct Redirection
        {
            const AliveGuard<CWindow>& window;
            HDC previous;
            ~Redirection()
            {
                if (window)
                    window->m_imageContext = previous;
            }
        } redirection { self, std::exchange(m_imageContext, image.getDC()) };
        CContext::drawTreeDirect(record);
    }
    if (self && m_handle)
        port().copyBits(image, record.getBounds(), record.getBounds());
}

void CWindow::onShow()
{
    CContext::onShow();
    updateDefaultHighlight();
}

void CWindow::onEnable()
{
    CContext::onEnable();
    updateMenuBar(false, true);
}

void CWindow::onDisable()
{
    CContext::onDisable();
    updateMenuBar(false, true);
}

void CWindow::onActivate()
{
    CContext::onActivate();
    updateMenuBar(false, true);
}

void CWindow::onDeactivate()
{
    CContext::onDeactivate();
    updateMenuBar(false, true);
}

// As a messenger.

CMessenger* CWindow::findChildByID(CObjID id)
{
    CMessenger* view = CView::findChildByID(id);
    return view ? view : findExecutableByID(id);
}

HWND CWindow::getFocusWindowHandle()
{
    return m_handle ? m_handle : CMessenger::getFocusWindowHandle();
}

HWND CWindow::getWindowHandle()
{
    return m_handle ? m_handle : CMessenger::getWindowHandle();
}

void CWindow::onLeaveTargetChain()
{
    CMessenger::onLeaveTargetChain();
    updateDefaultHighlight();
}

void CWindow::onNotifyHook1()
{
    CMessenger::onNotifyHook1();
    m_hasReachedTarget |= m_chosenTarget && m_chosenTarget->isTarget();
    updateDefaultHighlight();
    updateMenuBar(false, true);
}

// As an executable.

bool CWindow::canQuit()
{
    const AliveGuard self(*this);
    // Its owner may pass the keyboard on, so the answer says only who has it now.
    return passTargetUp(Resign::Ask) || (self && !isInTargetChain());
}

void CWindow::onStartHook()
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    try {
        CExecutable::onStartHook();
        open();
        if (m_handle && !isInitialized())
            initializeTree();
        // Its contents may have closed it.
        if (!m_handle)
            return;
        const CWindow* owner = isFloating() ? getOwnerWindow() : nullptr;
        if (owner)
            showAccelerators(owner->areAcceleratorsShown());
        if (!(m_features & kWin_OpenHidden))
            selectWindow();
    } catch (...) {
        if (self)
            onStopHook();
        throw;
    }
}

void CWindow::onStopHook()
{
    close();
    CExecutable::onStopHook();
}

// The application goes to the back.
void CWindow::onChildrenNotifiedHook()
{
    if (m_handle && !hasFlag(kTopmostTool)) {
        deactivate();
        if (isFloating() && isVisible()) {
            setFlag(kHidingWithApp, true);
            hide();
        }
    }
    CExecutable::onChildrenNotifiedHook();
}

// It comes to the front again.
void CWindow::onBroadcastHook(bool flag)
{
    CExecutable::onBroadcastHook(flag);
    if (!m_handle || hasFlag(kTopmostTool))
        return;
    const bool wasHidden = hasFlag(kHiddenWithApp);
    setFlag(kHiddenWithApp, false);
    if (wasHidden)
        showInactive();
}

}
