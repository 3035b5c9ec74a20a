#pragma once

#include "framework/core/alive_guard.h"
#include "framework/core/process/key_modifiers.h"
#include "framework/core/values/object_id.h"
#include "framework/core/values/time.h"
#include "standins/windows/types.h"

struct DRAWITEMSTRUCT;
struct MEASUREITEMSTRUCT;

namespace Zalmo {

class CSystemPort;
struct CRect;

// What a window needs of the menu that it has at its top.
class WindowMenu : public virtual Guarded
{
public:
    virtual HMENU getMenuHandle() const = 0;
    // Its items ask for their state: all of them, or those with keys of their own.
    virtual void update(bool onlyKeyItems, bool skip) = 0;
    // The user has chosen an entry. False when it is none of this menu's.
    virtual bool chooseEntry(CObjID id, CKeyModifiers modifiers, CTime time) = 0;

protected:
    ~WindowMenu() = default;
};

// An entry that draws itself, of any menu. It keeps a pointer to this as its data (dwItemData).
class DrawnMenuEntry
{
public:
    // Both sizes are filled in before.
    virtual void measureItem(CSystemPort& port, MEASUREITEMSTRUCT& item) = 0;
    virtual void drawItem(CSystemPort& port, const CRect& rect, const DRAWITEMSTRUCT& item) = 0;

protected:
    ~DrawnMenuEntry() = default;
};

}
