#pragma once

namespace Zalmo {

class CStr;

// Carries out the undo and redo commands of a process.
class CUndoHandler
{
public:
    virtual ~CUndoHandler() = default;
    virtual bool canUndo() = 0;
    virtual bool canRedo() = 0;
    // The texts of the menu items; an empty one leaves the item as it is.
    virtual CStr getUndoText() = 0;
    virtual CStr getRedoText() = 0;
    // What the undo-or-redo command does next.
    virtual bool isUndoNext() = 0;
    virtual void undo() = 0;
    virtual void redo() = 0;
    virtual void undoOrRedo() = 0;
};

}
