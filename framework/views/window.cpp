#include "framework/views/window.h"

#include "framework/core/errors/exception.h"
#include "framework/core/errors/reporter.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/window_class.h"
#include "framework/platform/desktop.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/pane.h"
#include "framework/views/tracking/tracker.h"
#include "framework/views/window_pen.h"
#include "standins/windows/device_context.h"
#include "standins/windows/menu.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

const CWindowBuilder<CWindow> builder("CWindow");

// What can have the keyboard can be on the way to it, too.
uint32_t completed(uint32_t features)
{
    if (features & kWin_CanTabStop)
        features |= kWin_CanBullseye;
    if (features & kWin_CanBullseye)
        features |= kWin_CanTarget;
    return features;
}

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
    : CContext(supervisor,
        {
            .options = kView_Invisible | kView_Disabled | kView_InvalidOnActivate,
            .binding = kRootBinding,
            .id = parameters.id,
        })
    , CExecutable(supervisor,
          {
              .startsWithParent = parameters.autoOpen,
              .deletesWhenStopped = (parameters.features & kWin_AutoDelete) != 0,
          })
    , m_kind(parameters.kind)
    , m_features(completed(parameters.features))
    , m_placement(parameters.placement)
{
    CDesktop::get(true);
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
}

void CWindow::dispose()
{
    // Closing alone gives them back to whoever made them.
    destroyChildren();
    closeWindow();
    CContext::dispose();
}

void CWindow::closeWindow()
{
    stop();
    close();
    m_menuBar = nullptr;
}

double CWindow::getUIScale() const
{
    return m_handle ? ZalmoSDKWrapper::instance().getWindowScale(m_handle) : 1;
}

// Opening.

namespace {

struct Look
{
    DWORD style = WS_OVERLAPPED;
    DWORD extendedStyle = 0;
    // Flags of the window beside those that its features give, and those that it does not have whatever they
    // say.
    uint32_t always = 0;
    uint32_t never = 0;
};

}

// What a kind of window looks like.
struct CWindow::Kinds
{
    static constexpr uint32_t kDecorations =
        kSizable | kHasSizeBox | kLiveResize | kHasMaximizeBox | kHasMinimizeBox;

    static uint32_t flagsOf(uint32_t features)
    {
        struct Row
        {
            uint32_t feature;
            uint32_t flag;
        };
        constexpr Row kRows[] = {
            { kWin_CanClose, kClosable },
            { kWin_CanMove, kMovable },
            { kWin_CanSize, kSizable },
            { kWin_CanSize | kWin_HasSizeBox, kHasSizeBox },
            { kWin_CanSize | kWin_LiveResize, kLiveResize },
            { kWin_CanZoom, kHasMaximizeBox },
            { kWin_CanCollapse, kHasMinimizeBox },
            { kWin_DisableOwner, kDisablesOwner },
            { kWin_DropFiles, kDropFiles },
        };
        uint32_t flags = 0;
        for (const Row& row : kRows)
            if ((features & row.feature) == row.feature)
                flags |= row.flag;
        return flags;
    }

    static Look lookOf(int32_t kind, uint32_t flags)
    {
        const bool isSizable = flags & kSizable;
        const bool isMovable = flags & kMovable;
        const DWORD boxes =
            (flags & kHasMaximizeBox ? WS_MAXIMIZEBOX : 0) | (flags & kHasMinimizeBox ? WS_MINIMIZEBOX : 0);
        const DWORD thickFrame = isSizable ? WS_THICKFRAME : 0;
        const DWORD caption = WS_CAPTION | boxes | thickFrame;
        const DWORD closeBox = flags & kClosable ? WS_SYSMENU : 0;
        switch (kind) {
        case kWin_Document:
        case kWin_DocumentSeamless:
            return { caption | WS_SYSMENU | WS_CLIPCHILDREN, isSizable ? 0 : WS_EX_WINDOWEDGE,
                kClosable | kMovable };
        case kWin_Alert:
            return { isMovable ? WS_CAPTION : WS_POPUP | WS_DLGFRAME,
                isMovable ? WS_EX_DLGMODALFRAME | WS_EX_TOPMOST : 0, kModal | kDisablesOwner,
                kClosable | kDecorations };
        case kWin_Dialog:
            if (!isMovable)
                return { WS_POPUP | WS_DLGFRAME, 0, kModal | kDisablesOwner, kClosable | kDecorations };
            return { caption | closeBox, isSizable ? 0 : WS_EX_DLGMODALFRAME, kModal | kDisablesOwner };
        case kWin_Palette:
            return { caption | closeBox, WS_EX_TOOLWINDOW, kFloating | kMovable };
        case kWin_Toolbar:
            return { WS_POPUP | WS_BORDER, 0, kFloating, kClosable | kMovable | kDecorations };
        case kWin_Popup:
            return { WS_POPUP, WS_EX_TOPMOST, kPopup, kClosable | kMovable | kDecorations | kDisablesOwner };
        case kWin_MDIFrame:
            return { caption | WS_SYSMENU, isSizable ? 0 : WS_EX_WINDOWEDGE,
                kMDIFrame | kClosable | kMovable };
        case kWin_MDIDocument:
            return { caption | WS_SYSMENU | WS_CHILD | WS_CLIPSIBLINGS,
                WS_EX_MDICHILD | (isSizable ? 0 : WS_EX_WINDOWEDGE), kMDIDocument | kClosable | kMovable };
        case kWin_Layered:
            return { WS_POPUP, WS_EX_LAYERED | WS_EX_TOOLWINDOW, kLayered };
        case kWin_ToolPopup:
            return { WS_POPUP, WS_EX_TOOLWINDOW };
        case kWin_TopmostTool:
            return { caption | closeBox, WS_EX_TOOLWINDOW | WS_EX_TOPMOST, kTopmostTool | kMovable };
        case kWin_Child:
            return { WS_CHILD | WS_CLIPSIBLINGS, WS_EX_NOACTIVATE | WS_EX_TOOLWINDOW, kChild,
                kClosable | kMovable | kDecorations | kDisablesOwner | kDropFiles };
        case kWin_PlainPopup:
            return { WS_POPUP };
        default:
            return {};
        }
    }
};

void CWindow::realize()
{
    const uint32_t flags = Kinds::flagsOf(m_features);
    const Look look = Kinds::lookOf(m_kind, flags);
    m_flags = (flags | look.always) & ~look.never;
    createHandle(look.style, look.extendedStyle);
    setTargetOptions(
        m_features & kWin_CanTarget, m_features & kWin_CanBullseye, m_features & kWin_CanTabStop);
}

void CWindow::createHandle(DWORD style, DWORD extendedStyle)
{
    set(kEnabled | kParentShown | kParentEnabled | kInvalidOnActivate, true);
    m_mnemonicPanes.clear();
    m_buttonPanes.clear();
    m_nativePanes.clear();

    const CWinClass& windowClass = hasFlag(kLayered) ? *CServiceT<CLayeredWindowClass>::get(true)
        : hasFlag(kChild)                            ? *CServiceT<CChildWindowClass>::get(true)
                                                     : *CServiceT<CWindowClass>::get(true);
    const ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    m_parentHandle = getOwnerWindowHandle();
    // Out of sight until it has its place.
    m_handle = wrapper.CreateWindowExW(extendedStyle, windowClass.getName(), u"", style, 10000, 10000, 100,
        100, m_parentHandle, nullptr, getProcessModuleHandle(), nullptr);
    OSThrowLastNull(m_handle);
    if (!(style & WS_THICKFRAME))
        trimSystemMenu(style);
    m_deviceContext = wrapper.GetDC(m_handle);
    updateFrameInsets();
    ShowWindow(m_handle, SW_HIDE);
    SetWindowLongPtrW(m_handle, GWLP_USERDATA, handleKindTag(TagKind::Window));
    SetWindowLongPtrW(m_handle, 0, reinterpret_cast<LONG_PTR>(this));
}

void CWindow::trimSystemMenu(DWORD style)
{
    const HMENU menu = GetSystemMenu(m_handle, FALSE);
    const auto remove = [menu](
                            WPARAM command) { DeleteMenu(menu, static_cast<UINT>(command), MF_BYCOMMAND); };
    if (!(style & WS_MAXIMIZEBOX)) {
        remove(SC_RESTORE);
        remove(SC_MAXIMIZE);
    }
    if (!(style & WS_MINIMIZEBOX))
        remove(SC_MINIMIZE);
    remove(SC_SIZE);
}

void CWindow::destroyHandle()
{
    m_mnemonicPanes.clear();
    m_buttonPanes.clear();
    m_nativePanes.clear();
    if (const HWND handle = m_handle) {
        SetWindowLongPtrW(handle, GWLP_USERDATA, 0);
        SetWindowLongPtrW(handle, 0, 0);
        if (hasFlag(kLayered))
            ReleaseDC(handle, m_deviceContext);
        SetMenu(handle, nullptr);
        DestroyWindow(handle);
    }
    m_handle = m_parentHandle = nullptr;
    m_deviceContext = nullptr;
    m_pendingShowCommand.reset();
    m_flags = 0;
    m_frameInsets = {};
}

void CWindow::open()
{
    if (m_handle)
        return;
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

// The panes are built on the windows, so their builder makes it.
void CWindow::makeSizeBox()
{
    constexpr int32_t kSize = 16;
    const auto* sizeBox = dynamic_cast<const CPaneBuilderBase*>(findBuilder("CSizeBox"));
    if (!hasFlag(kHasSizeBox) || !sizeBox)
        return;
    CBuildContext context;
    context.define("view_id", LayoutValue(static_cast<int32_t>(frameworkIDs().windowSizeBox.number())))
        .define("view_binding", static_cast<int32_t>(kBind_FixedBottomRight))
        .define("size_live", hasFlag(kLiveResize));
    context.attributes.left = getWidth() - kSize;
    context.attributes.top = getHeight() - kSize;
    context.attributes.width = context.attributes.height = kSize;
    sizeBox->create(*this, context);
}

void CWindow::close()
{
    if (!m_handle)
        return;
    const CViewKeeper keeper;
    CTracker::viewIsClosing(*this);
    hide();
    setTargetOptions(false, false, false);
    destroyContents();
    removeAllChildren();
    detachFromSupervisor();
    destroyHandle();
}

void CWindow::show()
{
    if (hasFlag(kModal) && !hasFlag(kCountedAsModal)) {
        CDesktop::get(true)->beginModal();
        setFlag(kCountedAsModal, true);
    }
    if (hasFlag(kDisablesOwner))
        disableOwner();
    if (m_placement.state == CWindowPlacement::kFullScreen)
        enterFullScreen(false);
    if (!IsWindowVisible(m_handle)) {
        const bool isPlaced =
            m_placement.state == kWinState_Minimized || m_placement.state == kWinState_Maximized;
        const INT usual = isPlaced      ? m_placement.state
            : IsWindowEnabled(m_handle) ? SW_SHOW
                                        : SW_SHOWNOACTIVATE;
        ShowWindow(m_handle, m_pendingShowCommand.value_or(usual));
    }
    CContext::show();
    updateNativeWindows();
}

void CWindow::hide()
{
    const CViewKeeper keeper;
    enableOwner();
    setActiveInChain(false);
    setVisibleInChain(false);
    savePlacement();
    if (IsWindowVisible(m_handle)) {
        if (!hasFlag(kMDIDocument) && isActive() && isEnabled() && m_parentHandle)
            SetActiveWindow(m_parentHandle);
        ShowWindow(m_handle, SW_HIDE);
    }
    CContext::hide();
    deactivate();
    exitFullScreen();
    if (!hasFlag(kCountedAsModal))
        return;
    setFlag(kCountedAsModal, false);
    CDesktop::get(true)->endModal();
}

void CWindow::selectWindow()
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    activate();
    show();
    bringToFront();
    refresh(Paint::Now);
    if (!self || !acceptsFocus() || !isEnabled())
        return;
    if (CView* first = getFirstTabStop())
        first->takeTabFocus(TabDirection::Forward);
    else if (isActiveAndVisible())
        takeTarget(Resign::Ask);
}

void CWindow::bringToFront()
{
    if (!isVisible())
        show();
    BringWindowToTop(m_handle);
    enable();
    activate();
}

void CWindow::activateAndFocus()
{
    activate();
    if (acceptsFocus() && isVisible() && isEnabled())
        requestTargetFromChain(Resign::Force);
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
    m_title = title;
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
    setFlag(kDrawBuffered, isOn);
    if (!m_handle || !IsWindowVisible(m_handle))
        return;
    invalidate();
    RedrawWindow(m_handle, nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_UPDATENOW | RDW_FRAME);
    refresh(Paint::Now);
}

// As a view.

void CWindow::enable()
{
    EnableWindow(m_handle, TRUE);
    CContext::enable();
}

void CWindow::disable()
{
    CContext::disable();
    EnableWindow(m_handle, FALSE);
}

Background CWindow::getBackgroundBrush() const
{
    return { CDrawTools::instance(true)->getBrush(kBrush_Window), {} };
}

void CWindow::drawTreeDirect(const CPaintRecord& record)
{
    isDrawBuffered() ? drawSelf(record) : CContext::drawTreeDirect(record);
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
    return view ? view : CExecutable::findChildByID(id);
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
    updateDefaultHighlight();
    updateMenuBar(false, true);
}

// As an executable.

bool CWindow::canQuit()
{
    return passTargetUp(Resign::Ask);
}

void CWindow::onStartHook()
{
    try {
        CExecutable::onStartHook();
        open();
        if (!isInitialized())
            initializeTree();
        const CWindow* owner = isFloating() ? getOwnerWindow() : nullptr;
        if (owner)
            showAccelerators(owner->areAcceleratorsShown());
        if (!(m_features & kWin_OpenHidden))
            selectWindow();
    } catch (...) {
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
        setFlag(kActiveBeforeApp, isActive());
        deactivate();
        if (isFloating() && isVisible()) {
            setFlag(kHiddenWithApp, true);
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
    const bool wasActive = hasFlag(kActiveBeforeApp);
    setFlag(kHiddenWithApp | kActiveBeforeApp, false);
    if (wasHidden)
        show();
    if (wasActive)
        activate();
}

}
