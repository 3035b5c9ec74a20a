#pragma once

#include "framework/views/menus/menu_item.h"
#include <vector>

namespace Zalmo {

// A section of a menu: items that come and go together. Their entries stand in line with those around them.
class CGroupItem : public CMenuItem
{
public:
    explicit CGroupItem(CObjID id)
        : CMenuItem(id)
    {
    }
    CGroupItem(CGroupItem& parent, CObjID id);
    ~CGroupItem() override;

    // An item leaves the group that it was in. Behind the last one, an index is the end; null is nothing.
    void insertItem(uint32_t index, CMenuItem* item);
    void appendItem(CMenuItem* item) { insertItem(getItemCount(), item); }
    void prependItem(CMenuItem* item) { insertItem(0, item); }
    // The item is the caller's then; null when the group does not have it.
    CMenuItem* removeItem(const CMenuItem* item) { return removeItemAt(indexOfItem(item)); }
    CMenuItem* removeItemAt(uint32_t index);
    void removeItems();
    void deleteItem(const CMenuItem* item) { delete removeItem(item); }
    void deleteItemAt(uint32_t index) { delete removeItemAt(index); }
    void deleteItems();
    // Out of the tree, and without the items.
    void releaseAllItems();
    void removeAllItems();

    // The count when it is none of the group's.
    uint32_t indexOfItem(const CMenuItem* item) const;
    // How many entries stand before an item, in the group and in the menu.
    uint32_t entryOffsetOf(const CMenuItem* item) const;
    uint32_t menuPositionOf(const CMenuItem* item) const { return getMenuPosition() + entryOffsetOf(item); }

    uint32_t getItemCount() const override { return static_cast<uint32_t>(m_items.size()); }
    CMenuItem* getItem(uint32_t index) override { return m_items.at(index); }
    uint32_t getEntryCount() const override;
    CMenu* findMenu(CObjID id) override;
    CMenuItem* findItem(CObjID id) override;
    CMenuItem* findItemAtPosition(uint32_t position) override;
    bool handleKeyCommand(const CKeyboardMessage& message) override;

protected:
    CGroupItem(CObjID id, uint32_t options)
        : CMenuItem(id, options)
    {
    }

    void attachToMenu() override;
    void detachFromMenu() override;
    void updateEntries(const AliveGuard<CMessenger>& target, bool onlyKeyItems) override;
    void applyDefaults() override;

private:
    template <class Found, class Key> Found* findInItems(Found* (CMenuItem::*find)(Key), Key key);

    std::vector<CMenuItem*> m_items;
};

}
