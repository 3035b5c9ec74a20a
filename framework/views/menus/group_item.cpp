#include "framework/views/menus/group_item.h"

#include "framework/core/messages/messenger.h"
#include <algorithm>
#include <ranges>

namespace Zalmo {

CGroupItem::CGroupItem(CGroupItem& parent, CObjID id)
    : CGroupItem(id)
{
    parent.appendItem(this);
}

CGroupItem::~CGroupItem()
{
    deleteItems();
    detachFromParent();
}

void CGroupItem::insertItem(uint32_t index, CMenuItem* item)
{
    if (!item)
        return;
    // A group cannot stand in itself.
    for (const CMenuItem* above = this; above; above = above->getParent())
        if (above == item)
            return;
    item->detachFromParent();
    m_items.insert(m_items.begin() + std::min(index, getItemCount()), item);
    item->m_parent = this;
    item->attachToMenu();
}

CMenuItem* CGroupItem::removeItemAt(uint32_t index)
{
    if (index >= m_items.size())
        return nullptr;
    CMenuItem* item = m_items[index];
    item->detachFromMenu();
    item->m_parent = nullptr;
    m_items.erase(m_items.begin() + index);
    return item;
}

void CGroupItem::removeItems()
{
    while (!m_items.empty())
        removeItemAt(getItemCount() - 1);
}

void CGroupItem::deleteItems()
{
    while (!m_items.empty())
        deleteItemAt(getItemCount() - 1);
}

void CGroupItem::releaseAllItems()
{
    detachFromParent();
    removeItems();
}

void CGroupItem::removeAllItems()
{
    detachFromParent();
    deleteItems();
}

uint32_t CGroupItem::indexOfItem(const CMenuItem* item) const
{
    return static_cast<uint32_t>(std::ranges::find(m_items, item) - m_items.begin());
}

uint32_t CGroupItem::entryOffsetOf(const CMenuItem* item) const
{
    uint32_t count = 0;
    for (const CMenuItem* each : m_items) {
        if (each == item)
            break;
        count += each->getEntryCount();
    }
    return count;
}

uint32_t CGroupItem::getEntryCount() const
{
    return entryOffsetOf(nullptr);
}

template <class Found, class Key> Found* CGroupItem::findInItems(Found* (CMenuItem::*find)(Key), Key key)
{
    for (CMenuItem* item : m_items)
        if (Found* found = (item->*find)(key))
            return found;
    return nullptr;
}

CMenu* CGroupItem::findMenu(CObjID id)
{
    return findInItems(&CMenuItem::findMenu, id);
}

CMenuItem* CGroupItem::findItem(CObjID id)
{
    if (!id)
        return nullptr;
    return id == getID() ? this : findInItems(&CMenuItem::findItem, id);
}

CMenuItem* CGroupItem::findItemAtPosition(uint32_t position)
{
    return findInItems(&CMenuItem::findItemAtPosition, position);
}

// The entries of those in front are there already, so that each one finds its place.
void CGroupItem::attachToMenu()
{
    for (CMenuItem* item : m_items)
        item->attachToMenu();
}

void CGroupItem::detachFromMenu()
{
    for (CMenuItem* item : std::views::reverse(m_items))
        item->detachFromMenu();
}

void CGroupItem::applyDefaults()
{
    for (CMenuItem* item : m_items)
        item->applyDefaults();
}

namespace {

// For walks during which the items may change.
std::vector<AliveGuard<CMenuItem>> itemsNow(const std::vector<CMenuItem*>& items)
{
    return { items.begin(), items.end() };
}

}

void CGroupItem::updateEntries(const AliveGuard<CMessenger>& target, bool onlyKeyItems)
{
    for (const AliveGuard<CMenuItem>& item : itemsNow(m_items))
        if (target && item && item->getParent() == this)
            item->updateEntries(target, onlyKeyItems);
}

bool CGroupItem::handleKeyCommand(const CKeyboardMessage& message)
{
    for (const AliveGuard<CMenuItem>& item : itemsNow(m_items))
        if (item && item->getParent() == this && item->handleKeyCommand(message))
            return true;
    return false;
}

}
