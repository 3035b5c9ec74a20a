#pragma once

#include "framework/core/com_object.h"
#include "framework/views/dragdrop/drop.h"

namespace Zalmo {

class CWindow;

// Brings what is dragged over a window to its views. The system keeps it while something is dragged, also
// when the window closes meanwhile.
class CWinDragTarget final : public ComObject<IDropTarget, IID_IDropTarget>
{
public:
    // The window is open.
    explicit CWinDragTarget(CWindow& window);
    // The window closes.
    void detach();

    HRESULT DragEnter(IDataObject* data, DWORD keys, POINTL place, DWORD* effect) override;
    HRESULT DragOver(DWORD keys, POINTL place, DWORD* effect) override;
    HRESULT DragLeave() override;
    HRESULT Drop(IDataObject* data, DWORD keys, POINTL place, DWORD* effect) override;

private:
    enum class Step { Enter, Over, Drop };
    HRESULT take(Step step, DWORD keys, POINTL place, DWORD* effect);
    void follow(Step step, const CDrop& drop);
    void tellHelper(Step step, DWORD allowedEffects);
    CDrop makeDrop(DWORD allowedEffects) const;
    // The view of this window that takes what is dragged.
    CView* currentView() const;
    void forgetDrag();

    CWindow* m_window;
    // Draws what is dragged; null in a system that has none.
    ComPointer<IDropTargetHelper> m_helper;

    ComPointer<IDataObject> m_data;
    DWORD m_keys = 0;
    POINTL m_place {};
    DWORD m_effect = DROPEFFECT_NONE;
};

}
