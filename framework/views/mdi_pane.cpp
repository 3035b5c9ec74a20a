#include "framework/views/mdi_pane.h"

#include "framework/drawing/cursor.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/input.h"
#include "standins/windows/mdi.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CMDIPane> builder("CMDIPane");

constexpr uint32_t kClientTag = 'Zmdi';

}

CMDIPane::CMDIPane(CView& parent, const ViewParameters& parameters)
    : CNativePane(parent, parameters.with(kView_InvalidOnActivate, kBind_PortCoordinates))
{
    createClient();
}

CMDIPane::CMDIPane(CView& parent, const CBuildContext& context)
    : CNativePane(parent, context,
        readViewParameters(context, &parent).with(kView_InvalidOnActivate, kBind_PortCoordinates))
{
    createClient();
}

CMDIPane::~CMDIPane()
{
    CMDIPane::dispose();
}

void CMDIPane::dispose()
{
    closeDocuments();
    CNativePane::dispose();
}

void CMDIPane::createClient()
{
    CLIENTCREATESTRUCT documents {};
    const NativeWindow client { u"MDICLIENT", WS_CLIPCHILDREN, kClientTag, &documents };
    if (makeNativeWindow(client, this, &clientProcedure))
        updateNativeWindows();
}

// The system would destroy them with the client, and leave their objects behind.
void CMDIPane::closeDocuments()
{
    const HWND client = getNativeWindow();
    std::vector<AliveGuard<CWindow>> documents;
    for (HWND each = client ? GetWindow(client, GW_CHILD) : nullptr; each;
         each = GetWindow(each, GW_HWNDNEXT))
        documents.emplace_back(CWindow::fromHandle(each));
    for (const AliveGuard<CWindow>& document : documents) {
        if (document)
            document->stop();
        if (document)
            document->close();
    }
}

bool CMDIPane::isMDIClient(HWND window)
{
    return window && static_cast<uint32_t>(GetWindowLongPtrW(window, GWLP_ID)) == kClientTag;
}

CMDIPane* CMDIPane::paneOfMDIClient(HWND window)
{
    return isMDIClient(window) ? reinterpret_cast<CMDIPane*>(GetWindowLongPtrW(window, GWLP_USERDATA))
                               : nullptr;
}

void CMDIPane::updateNativeWindows()
{
    if (getNativeWindow() && isVisible())
        ShowWindow(getNativeWindow(), SW_SHOW);
}

void CMDIPane::adjustCursor(const CPointerEvent&)
{
    CIconCursor::defaultCursor().set();
}

// The client's messages.

LRESULT CMDIPane::clientProcedure(HWND client, UINT message, WPARAM wParam, LPARAM lParam)
{
    return hear(paneOfMDIClient(client), { message, wParam, lParam });
}

LRESULT CMDIPane::handleNativeMessage(const CNativeMessage& message)
{
    if (message.message == WM_DESTROY)
        closeDocuments();
    if (message.message == WM_NCDESTROY)
        return onDestroyed(message);
    if (message.message == WM_SETFOCUS)
        return onSetFocus(message);
    if (message.message >= WM_KEYDOWN && message.message <= WM_SYSDEADCHAR)
        return handleSysKeyMessage(message);
    return callNativeProc(message);
}

// It stays here only without a document.
LRESULT CMDIPane::onSetFocus(const CNativeMessage& message)
{
    const AliveGuard self(*this);
    const LRESULT result = callNativeProc(message);
    if (self && GetFocus() == getNativeWindow())
        becomeTarget(Resign::Force);
    return result;
}

}
