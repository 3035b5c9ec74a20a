/*
 * Turns the system's calls for a window into hooks of its views. DragEnter, DragOver and Drop all
 * pass through take, which records keys and place, tells the helper that draws, lets follow find
 * the view and call its hooks, and writes the effect back. The view that is the target is kept in
 * CView for all windows, so it is checked against this window before use. Hooks may close the
 * window or let another drag begin, so state is tested again after them.
 */
#include "framework/views/dragdrop/drop_target.h"

#include "framework/core/process/mouse.h"
#include "framework/platform/desktop.h"
#include "framework/views/dragdrop/system_answer.h"
#include "framework/views/window.h"

namespace Zalmo {

CWinDragTarget::CWinDragTarget(CWindow& window)
    : m_window(&window)
{
    void* helper = nullptr;
    if (SUCCEEDED(CoCreateInstance(
            CLSID_DragDropHelper, nullptr, CLSCTX_INPROC_SERVER, IID_IDropTargetHelper, &helper)))
        m_helper = ComPointer<IDropTargetHelper>::adopt(static_cast<IDropTargetHelper*>(helper));
    RegisterDragDrop(window.getHandle(), this);
}

void CWinDragTarget::detach()
{
    // RevokeDragDrop gives up the system's reference, which may be the last one. Without `self`
    // the lines below could touch a deleted object.
    const ComPointer self(this);
    RevokeDragDrop(m_window->getHandle());
    forgetDrag();
    m_helper = {};
    // From here on take answers late calls with DROPEFFECT_NONE.
    m_window = nullptr;
}

HRESULT CWinDragTarget::DragEnter(IDataObject* data, DWORD keys, POINTL place, DWORD* effect)
{
    const ComPointer self(this);
    // A program that went away in the midst has not ended its drag.
    if (currentView())
        DragLeave();
    m_data = ComPointer(data);
    return take(Step::Enter, keys, place, effect);
}

HRESULT CWinDragTarget::DragOver(DWORD keys, POINTL place, DWORD* effect)
{
    return take(Step::Over, keys, place, effect);
}

HRESULT CWinDragTarget::Drop(IDataObject* data, DWORD keys, POINTL place, DWORD* effect)
{
    const ComPointer self(this);
    // Held until the comparison below, so that no new data object can get the same address
    // meanwhile.
    const ComPointer dropped(data);
    m_data = dropped;
    take(Step::Drop, keys, place, effect);
    // The view may have asked the user something, and the next thing is dragged here meanwhile.
    if (m_data.get() == data)
        forgetDrag();
    return S_OK;
}

HRESULT CWinDragTarget::DragLeave()
{
    const ComPointer self(this);
    answerSystem(S_OK, [&] {
        if (m_helper)
            m_helper->DragLeave();
        if (CView* left = currentView()) {
            CView::setDropTargetView(nullptr);
            // The system gives no keys or place on leaving, so those of the last step serve, and
            // the last effect stands for the allowed ones.
            left->dragLeave(makeDrop(m_effect));
        }
        return S_OK;
    });
    forgetDrag();
    return S_OK;
}

// A refusal is an effect too, and so is a failure.
HRESULT CWinDragTarget::take(Step step, DWORD keys, POINTL place, DWORD* effect)
{
    const ComPointer self(this);
    m_keys = keys;
    m_place = place;
    // This stays the answer when the window is gone or the steps below do not reach their end.
    m_effect = DROPEFFECT_NONE;
    answerSystem(S_OK, [&] {
        if (!m_window)
            return S_OK;
        // The value comes in as a mask and goes out as one effect: 3, copy or move, becomes 2,
        // move, if a view accepts without keys and leaves the action alone.
        const DWORD allowed = effect ? *effect : DROPEFFECT_NONE;
        const CDrop drop = makeDrop(allowed);
        tellHelper(step, allowed);
        if (step == Step::Enter)
            CDesktop::get(true)->setDragWindow(m_window);
        follow(step, drop);
        m_effect = drop.getDropEffect();
        return S_OK;
    });
    if (effect)
        *effect = m_effect;
    return S_OK;
}

void CWinDragTarget::follow(Step step, const CDrop& drop)
{
    // Hooks can destroy views, so old and target are guarded and tested before each further use.
    const AliveGuard old(CView::getDropTargetView());
    // The view finds a default from the keys when it is asked, and can set another action.
    drop.chooseAction(DropAction::None);
    CView* pointed = m_window->findViewAt(drop.getPointIn(*m_window));
    AliveGuard target(pointed ? pointed->acceptsDrop(drop) : nullptr);
    if (step == Step::Over && !target && currentView() && !old->keepsDropTarget(drop) && old) {
        drop.chooseAction(DropAction::None);
        target = old->acceptsDrop(drop);
    }

    const bool isNew = old.get() != target.get();
    CView::setDropTargetView(nullptr);
    if (isNew && old)
        old->dragLeave(drop);
    // A hook may have closed the window.
    if (!m_window)
        target = nullptr;
    // At a drop no target is set again, so the drag no longer has one when the view's hook runs,
    // however long that takes.
    if (step != Step::Drop)
        CView::setDropTargetView(target.get());
    // The action that the view leaves becomes the effect. No dragWithin or dragLeave follows.
    if (target && step == Step::Drop)
        return target->drop(drop);
    if (isNew && target)
        target->dragEnter(drop);
    if (target)
        target->dragWithin(drop);
    // chooseAction may have left Move although nobody takes the drop. Reported as it is, that
    // could make the source delete its data.
    if (!target || !m_window)
        drop.setAction(DropAction::None);
}

// It draws in pixels.
void CWinDragTarget::tellHelper(Step step, DWORD allowedEffects)
{
    POINT place { m_place.x, m_place.y };
    if (!m_helper)
        return;
    if (step == Step::Enter)
        m_helper->DragEnter(m_window->getHandle(), m_data.get(), &place, allowedEffects);
    else if (step == Step::Over)
        m_helper->DragOver(&place, allowedEffects);
    else
        m_helper->Drop(m_data.get(), &place, allowedEffects);
}

CDrop CWinDragTarget::makeDrop(DWORD allowedEffects) const
{
    return { m_data.get(), m_keys, screenPointFromPixel({ m_place.x, m_place.y }), allowedEffects };
}

CView* CWinDragTarget::currentView() const
{
    CView* view = CView::getDropTargetView();
    return view && m_window && view->getWindow() == m_window ? view : nullptr;
}

// m_data tells whether this window still has the drag. A second call finds none and leaves the
// shared target view and drag window as they are.
void CWinDragTarget::forgetDrag()
{
    // It may be over another window.
    if (!m_data)
        return;
    CView::setDropTargetView(nullptr);
    CDesktop::get(true)->setDragWindow(nullptr);
    m_data = {};
    m_keys = 0;
    m_place = {};
    m_effect = DROPEFFECT_NONE;
}

}
