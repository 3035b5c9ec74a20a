#include "framework/views/menus/solo_item.h"

#include "framework/views/menus/menu.h"
#include "standins/windows/menu.h"

namespace Zalmo {

// While it still has its entry.
CSoloItem::~CSoloItem()
{
    detachFromParent();
}

CMenuItem* CSoloItem::findItemAtPosition(uint32_t position)
{
    return position == getMenuPosition() ? this : nullptr;
}

void CSoloItem::insertEntry(const MENUITEMINFOW& info)
{
    if (const CMenu* menu = getMenu())
        InsertMenuItemW(menu->getMenuHandle(), getMenuPosition(), TRUE, &info);
}

void CSoloItem::changeEntry(const MENUITEMINFOW& info)
{
    if (const CMenu* menu = getMenu())
        SetMenuItemInfoW(menu->getMenuHandle(), getMenuPosition(), TRUE, &info);
}

void CSoloItem::detachFromMenu()
{
    if (const CMenu* menu = getMenu())
        RemoveMenu(menu->getMenuHandle(), getMenuPosition(), MF_BYPOSITION);
}

CSeparatorItem::CSeparatorItem(CGroupItem& parent)
    : CSeparatorItem()
{
    parent.appendItem(this);
}

void CSeparatorItem::attachToMenu()
{
    insertEntry({ .cbSize = sizeof(MENUITEMINFOW), .fMask = MIIM_TYPE, .fType = MFT_SEPARATOR });
}

}
