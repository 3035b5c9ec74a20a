#pragma once

#include "framework/core/com_pointer.h"
#include "framework/core/process/pointer_event.h"
#include "standins/windows/drag_drop.h"

namespace Zalmo {

class CDrag;
class CView;

enum class DropAction : uint32_t { None, Move, Copy, Link };

// What is dragged over a view at one moment, and what becomes of it there. It comes with each call of the
// view's hooks for dragging (acceptsDrop, dragEnter, dragWithin, dragLeave, drop) and is over with it.
//
// What is dragged is either the source of a drag of our own, whose class the view knows, or the data object
// of any program. The view answers by the action, which is why that can be set on a drop that is const.
class CDrop
{
public:
    CDrop() = default;
    // A drag within the program.
    CDrop(CDrag& source, const CPointerEvent& pointer);
    // A drag of the system; the keys and effects are in its own numbers. If one of our drags is the source,
    // the drop knows it, too.
    CDrop(IDataObject* data, uint32_t keyState, CDoublePoint screenPoint, uint32_t allowedEffects);
    virtual ~CDrop() = default;

    // Null for what another program drags: `dynamic_cast<CTabDrag*>(drop.getSource())`.
    CDrag* getSource() const { return m_source; }
    // Null for a drag within the program.
    IDataObject* getDataObject() const { return m_data.get(); }

    // The place is on the screen.
    const CPointerEvent& getPointer() const { return m_pointer; }
    CDoublePoint getPointIn(const CView& view) const;

    // The action that the source allows and the keys ask for: Shift moves, Control copies, both make a link.
    virtual void chooseAction(DropAction wanted) const;
    virtual void setAction(DropAction action) const { m_action = action; }
    DropAction getAction() const { return m_action; }
    uint32_t getDropEffect() const;

    uint32_t getAllowedEffects() const { return m_allowedEffects; }
    bool canCopy() const { return m_allowedEffects & DROPEFFECT_COPY; }
    bool canMove() const { return m_allowedEffects & DROPEFFECT_MOVE; }
    bool canLink() const { return m_allowedEffects & DROPEFFECT_LINK; }

    // The source goes on while its data are taken.
    bool supportsAsyncDrop() const;
    // Files that exist, and files that the source makes when they are asked for, such as those of a mail.
    enum FileFormat : uint32_t { kExistingFiles = 1, kPromisedFiles = 2 };
    // Looks until all that were wanted are found; `found` may hold further formats.
    bool hasFileFormats(uint32_t wanted, uint32_t& found) const;

private:
    CDrag* m_source = nullptr;
    ComPointer<IDataObject> m_data;
    CPointerEvent m_pointer;
    uint32_t m_keyState = 0;
    uint32_t m_allowedEffects = 0;
    mutable DropAction m_action = DropAction::None;
};

}
