/*
 * Decides from kind and features what a window looks like, and makes, changes and destroys the
 * system window behind it. realize() turns the features into flags, lets the kind add or forbid
 * some, and has createHandle() make the window; destroyHandle() undoes this but leaves the
 * features and the kept flags for another realize(). The flags must be complete before the handle
 * is made, because its class and parent depend on them.
 */
#include "framework/core/errors/exception.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/service.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/window_class.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/dragdrop/drop_target.h"
#include "framework/views/mdi_frame.h"
#include "framework/views/pane.h"
#include "framework/views/window.h"
#include "framework/views/window_menu.h"
#include "standins/windows/device_context.h"
#include "standins/windows/menu.h"
#include "standins/windows/painting.h"
#include "standins/windows/shell.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

// What a window is made of by its kind and its features.

namespace Zalmo {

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

template <class Class> const CWinClass& sharedClass()
{
    return *CServiceT<Class>::get(true);
}

}

// What a kind of window looks like.
struct CWindow::Kinds
{
    static constexpr uint32_t kDecorations =
        kSizable | kHasSizeBox | kLiveResize | kHasMaximizeBox | kHasMinimizeBox;

    // A row gives its flag only when all its feature bits are set. With kWin_LiveResize but not
    // kWin_CanSize, one of the two bits is missing and kLiveResize stays off.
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

    // The styles follow from the flags that the features give. What the kind forces or keepFlag()
    // has kept is applied afterwards by realize() and does not alter them, so a kind that is
    // always closable names WS_SYSMENU itself.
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
            // Without a caption there is no place for a close box or the other boxes, so their
            // flags go too. A dialog with kWin_CanMove and kWin_CanClose gets WS_CAPTION,
            // WS_SYSMENU and the modal frame instead, and stays closable.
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

// Sets the flags now and for later handles. The bits enter one mask and leave the other, so the
// last call wins: keepFlag(kClosable, false) takes kClosable from a document although its kind
// adds it.
void CWindow::keepFlag(uint32_t flags, bool isOn)
{
    setFlag(flags, isOn);
    m_keptOn = isOn ? m_keptOn | flags : m_keptOn & ~flags;
    m_keptOff = isOn ? m_keptOff & ~flags : m_keptOff | flags;
}

void CWindow::realize()
{
    const uint32_t flags = Kinds::flagsOf(m_features);
    const Look look = Kinds::lookOf(m_kind, flags);
    // Kept flags come last and so override the kind. This has to precede createHandle(), which
    // reads kMDIDocument, kLayered and kChild.
    m_flags = (((flags | look.always) & ~look.never) | m_keptOn) & ~m_keptOff;
    createHandle(look.style, look.extendedStyle);
    if (isDrawBuffered())
        setDrawBuffered(true);
    setTargetOptions(
        m_features & kWin_CanTarget, m_features & kWin_CanBullseye, m_features & kWin_CanTabStop);
}

void CWindow::createHandle(DWORD style, DWORD extendedStyle)
{
    set(kEnabled | kParentShown | kParentEnabled | kInvalidOnActivate, true);
    m_mnemonicPanes.clear();
    m_buttonPanes.clear();
    m_nativePanes.clear();

    m_parentHandle = getOwnerWindowHandle();
    const CMDIFrame* frame = hasFlag(kMDIDocument) ? getMDIFrame(getParentExecutable()) : nullptr;
    // kInMDIClient is set only when there is a client to live in. It then selects the class below
    // and the way of destruction in destroyHandle().
    if (const HWND client = frame ? frame->getMDIClient() : nullptr) {
        m_parentHandle = client;
        setFlag(kInMDIClient, true);
    }
    const CWinClass& windowClass = hasFlag(kLayered) ? sharedClass<CLayeredWindowClass>()
        : hasFlag(kInMDIClient)                      ? sharedClass<CMDIDocClass>()
        : hasFlag(kChild)                            ? sharedClass<CChildWindowClass>()
                                                     : sharedClass<CWindowClass>();
    const ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    // Out of sight until it has its place.
    m_handle = wrapper.CreateWindowExW(extendedStyle, windowClass.getName(), u"", style, 10000, 10000, 100,
        100, m_parentHandle, m_menuBar ? m_menuBar->getMenuHandle() : nullptr, getProcessModuleHandle(),
        nullptr);
    // Checked before another system call can overwrite the last error.
    OSThrowLastNull(m_handle);
    if (!(style & WS_THICKFRAME))
        trimSystemMenu(style);
    m_deviceContext = wrapper.GetDC(m_handle);
    // Nothing could ever be drawn in it.
    OSThrowLastNull(m_deviceContext);
    updateFrameInsets();
    ShowWindow(m_handle, SW_HIDE);
    // Until both values are stored fromHandle() gives null, so messages that arrive during
    // creation do not find this object by their handle.
    SetWindowLongPtrW(m_handle, GWLP_USERDATA, handleKindTag(TagKind::Window));
    SetWindowLongPtrW(m_handle, 0, reinterpret_cast<LONG_PTR>(this));
    m_dropTarget = ComPointer<CWinDragTarget>::adopt(new CWinDragTarget(*this));
    if (acceptsDroppedFiles())
        DragAcceptFiles(m_handle, TRUE);
}

void CWindow::trimSystemMenu(DWORD style)
{
    const HMENU menu = GetSystemMenu(m_handle, FALSE);
    const auto remove = [menu](
                            WPARAM command) { DeleteMenu(menu, static_cast<UINT>(command), MF_BYCOMMAND); };
    // The caller comes here only without WS_THICKFRAME, so sizing goes in any case. A closable
    // palette with neither box loses restore, maximize, minimize and size, and keeps move and
    // close.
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
        // Making the window may have failed before there was one.
        if (m_dropTarget)
            m_dropTarget->detach();
        m_dropTarget = {};
        // Cleared before the destruction, so that messages sent during it no longer find this
        // object through fromHandle().
        SetWindowLongPtrW(handle, GWLP_USERDATA, 0);
        SetWindowLongPtrW(handle, 0, 0);
        // A layered window cannot have a device context of its own, so the one from GetDC goes
        // back while the handle is still valid.
        if (hasFlag(kLayered))
            ReleaseDC(handle, m_deviceContext);
        // An MDI client keeps track of its children and has to destroy them itself; DestroyWindow
        // would bypass it.
        if (hasFlag(kInMDIClient)) {
            SendMessageW(m_parentHandle, WM_MDIDESTROY, reinterpret_cast<WPARAM>(handle), 0);
        } else {
            // DestroyWindow would also destroy an attached menu, which the menu bar still refers
            // to.
            SetMenu(handle, nullptr);
            DestroyWindow(handle);
        }
    }
    m_handle = m_parentHandle = nullptr;
    m_deviceContext = nullptr;
    m_pendingShowCommand.reset();
    // The flags were needed up to here to choose the way of destruction. realize() builds them
    // anew from m_features and the kept masks.
    m_flags = 0;
    m_frameInsets = {};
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
    // The box fills the bottom right corner: in a window of 300 by 200 it starts at 284, 184.
    context.attributes.left = getWidth() - kSize;
    context.attributes.top = getHeight() - kSize;
    context.attributes.width = context.attributes.height = kSize;
    sizeBox->create(*this, context);
}

namespace {

// What can have the keyboard can be on the way to it, too.
uint32_t completed(uint32_t features)
{
    // The order matters: kWin_CanTabStop alone first adds kWin_CanBullseye, and that adds
    // kWin_CanTarget. The other way round the last bit would be missing.
    if (features & kWin_CanTabStop)
        features |= kWin_CanBullseye;
    if (features & kWin_CanBullseye)
        features |= kWin_CanTarget;
    return features;
}

void changeBits(HWND window, INT index, DWORD bits, bool isOn)
{
    const auto style = static_cast<DWORD>(GetWindowLongW(window, index));
    SetWindowLongW(window, index, static_cast<LONG>(isOn ? style | bits : style & ~bits));
}

}

void CWindow::setFeatures(uint32_t features)
{
    // Taken before the old features are overwritten, and from the completed form, so that an
    // implied bit that was already there does not count as a change.
    const uint32_t changed = m_features ^ completed(features);
    m_features = completed(features);
    // Without a handle the features just wait for realize(). On a living window sizing, zoom and
    // the size box are brought up to date below.
    if (!m_handle)
        return;
    const bool isSizable = m_features & kWin_CanSize;
    const bool canZoom = m_features & kWin_CanZoom;
    setFlag(kSizable, isSizable);
    setFlag(kHasSizeBox, m_features & kWin_HasSizeBox);
    setFlag(kHasMaximizeBox, canZoom);
    if (changed & kWin_CanSize) {
        changeBits(m_handle, GWL_STYLE, WS_THICKFRAME, isSizable);
        changeBits(m_handle, GWL_EXSTYLE, WS_EX_WINDOWEDGE, !isSizable);
    }
    if (changed & kWin_CanZoom)
        changeBits(m_handle, GWL_STYLE, WS_MAXIMIZEBOX, canZoom);
    if (!(changed & kWin_HasSizeBox))
        return;
    if (hasFlag(kHasSizeBox))
        makeSizeBox();
    else
        delete findChildById(frameworkIDs().windowSizeBox, Search::OneLevel);
}

void CWindow::acceptDroppedFiles(bool accepts)
{
    // The flag alone would be lost at the next realize(), which computes the flags anew; the
    // feature carries the choice over.
    setFlag(kDropFiles, accepts);
    m_features = accepts ? m_features | kWin_DropFiles : m_features & ~kWin_DropFiles;
    if (m_handle)
        DragAcceptFiles(m_handle, accepts);
}

}
