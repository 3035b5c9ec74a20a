#include "framework/views/system_pane.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/work_mark.h"
#include "framework/drawing/cursor.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/window.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include <algorithm>

namespace Zalmo {

namespace {

const CPaneBuilder<CSystemPane> builder("CSystemPane");

constexpr uint32_t kOptions = kView_Target | kView_Bullseye | kView_InvalidOnActivate;
bool isEditCommand(CObjID id)
{
    const FrameworkIDs& ids = frameworkIDs();
    const CObjID commands[] = { ids.undoCommand, ids.redoCommand, ids.cutCommand, ids.copyCommand,
        ids.pasteCommand, ids.clearCommand, ids.selectAllCommand, ids.selectNoneCommand };
    return std::ranges::find(commands, id) != std::end(commands);
}

}

CSystemPane::CSystemPane(CView& parent, const ViewParameters& parameters)
    : CNativePane(parent, parameters.with(kOptions | kView_NoFocusOnClick, kBind_PortCoordinates))
{
}

CSystemPane::CSystemPane(CView& parent, const CBuildContext& context)
    : CNativePane(parent, context, readViewParameters(context, &parent).with(kOptions, kBind_PortCoordinates))
{
}

void CSystemPane::createHost()
{
    const NativeWindow host { u"STATIC", WS_CLIPCHILDREN,
        CWindow::handleKindTag(CWindow::TagKind::SystemPane) };
    // It may be scrolled half out of sight already.
    if (makeNativeWindow(host, this, &hostProcedure))
        placeNativeWindow();
}

bool CSystemPane::isSystemPaneHost(HWND window)
{
    return window
        && static_cast<uint32_t>(GetWindowLongPtrW(window, GWLP_ID))
        == CWindow::handleKindTag(CWindow::TagKind::SystemPane);
}

CSystemPane* CSystemPane::systemPaneOfHost(HWND window)
{
    return isSystemPaneHost(window) ? reinterpret_cast<CSystemPane*>(GetWindowLongPtrW(window, GWLP_USERDATA))
                                    : nullptr;
}

void CSystemPane::draw(const CPaintRecord&)
{
    // No window means all of them to the system, and so this one without end.
    if (getNativeWindow())
        RedrawWindow(getNativeWindow(), nullptr, nullptr,
            RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_UPDATENOW | RDW_FRAME);
}

void CSystemPane::adjustCursor(const CPointerEvent&)
{
    CIconCursor::defaultCursor().set();
}

// State.

void CSystemPane::onActivate()
{
    CNativePane::onActivate();
    if (getNativeWindow() && m_onActivation)
        m_onActivation(true);
}

void CSystemPane::onDeactivate()
{
    enableNativeWindow();
    if (getNativeWindow() && m_onActivation)
        m_onActivation(false);
    CNativePane::onDeactivate();
}

// The keyboard.

bool CSystemPane::isTabStop() const
{
    return CNativePane::isTabStop() || (m_isTabStop && m_isTabStop());
}

bool CSystemPane::takeTabFocus(TabDirection direction)
{
    const AliveGuard self(*this);
    return becomeTarget(Resign::Ask) && self && m_takeFocus && m_takeFocus(direction);
}

bool CSystemPane::tabInto(TabDirection direction)
{
    const CViewKeeper keeper;
    CView* next = findAdjacentTabStop(nullptr, direction);
    if (!next)
        return false;
    const WorkMark mark(*this, &CSystemPane::m_isMovingFocus);
    if (!next->isTarget())
        return next->takeTarget(Resign::Ask);
    // Once around: as if it had just come.
    const AliveGuard again(next);
    next->onEnterTargetChain();
    if (again)
        next->onBecameTarget();
    if (again)
        next->onTargetTaken();
    return true;
}

void CSystemPane::onResignedTarget()
{
    if (getNativeWindow() && !m_isMovingFocus && m_onResign)
        m_onResign();
    CNativePane::onResignedTarget();
}

bool CSystemPane::handleCommand(const CCommandMessage& message)
{
    return (isTarget() && isEditCommand(message.id())) || CNativePane::handleCommand(message);
}

bool CSystemPane::handleMenu(const CMenuMessage& message)
{
    if (!isTarget() || !isEditCommand(message.id()))
        return CNativePane::handleMenu(message);
    message.enableItem(false);
    return true;
}

// The host's messages.

LRESULT CSystemPane::hostProcedure(HWND host, UINT message, WPARAM wParam, LPARAM lParam)
{
    return hear(systemPaneOfHost(host), { message, wParam, lParam });
}

}
