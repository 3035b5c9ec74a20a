#pragma once

#include "framework/views/menus/menu_item.h"

struct MENUITEMINFOW;

namespace Zalmo {

// One entry of a menu.
class CSoloItem : public CMenuItem
{
public:
    ~CSoloItem() override;

    uint32_t getItemCount() const override { return 1; }
    uint32_t getEntryCount() const override { return 1; }
    CMenuItem* getItem(uint32_t index) override { return this; }
    CMenuItem* findItemAtPosition(uint32_t position) override;

protected:
    using CMenuItem::CMenuItem;

    // Where the item stands, in the menu of the system. Nothing outside of a menu.
    void insertEntry(const MENUITEMINFOW& info);
    void changeEntry(const MENUITEMINFOW& info);
    void detachFromMenu() override;
};

// A line between the entries.
class CSeparatorItem : public CSoloItem
{
public:
    CSeparatorItem()
        : CSoloItem(CObjID(), kItem_NoOptions)
    {
    }
    explicit CSeparatorItem(CGroupItem& parent);

    CMenuItem* findItem(CObjID id) override { return nullptr; }

protected:
    void attachToMenu() override;
};

}
