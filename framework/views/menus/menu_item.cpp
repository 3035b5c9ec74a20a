#include "framework/views/menus/menu_item.h"

#include "framework/core/messages/messenger.h"
#include "framework/views/menus/group_item.h"

namespace Zalmo {

uint32_t CMenuItem::getIndex() const
{
    return m_parent ? m_parent->indexOfItem(this) : 0;
}

CMenu* CMenuItem::getMenu()
{
    return m_parent ? m_parent->getMenu() : nullptr;
}

CMessenger* CMenuItem::getTarget()
{
    return m_parent ? m_parent->getTarget() : nullptr;
}

uint32_t CMenuItem::getMenuPosition() const
{
    return m_parent ? m_parent->menuPositionOf(this) : 0;
}

void CMenuItem::detachFromParent()
{
    if (m_parent)
        m_parent->removeItem(this);
}

void CMenuItem::update(bool onlyKeyItems, bool skip)
{
    if (skip || !getMenu())
        return;
    if (const AliveGuard target(getTarget()); target)
        updateEntries(target, onlyKeyItems);
    else
        applyDefaults();
}

void CMenuItem::resetToDefaults()
{
    if (getMenu())
        applyDefaults();
}

bool CMenuItem::askForState(CMessenger& target, bool onlyKeyItems)
{
    const AliveGuard self(*this);
    set(kAllWereSet, false);
    target.dispatchMenu(CMenuMessage(m_id, this, onlyKeyItems));
    return bool { self };
}

}
