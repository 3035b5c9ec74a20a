#pragma once

#include "framework/core/messages/message.h"
#include "framework/core/text/string.h"

namespace Zalmo {

class CMenu;

// A key with its modifiers; without a key there is none.
struct MenuShortcut
{
    int32_t keyCode = 0;
    CKeyModifiers modifiers;

    friend bool operator==(MenuShortcut, MenuShortcut) = default;
};

// What a message knows of the menu item that it is about. An item has only some of all this, and does nothing
// about the rest.
class MenuMessageItem : public virtual Guarded
{
public:
    virtual CObjID getID() const { return {}; }
    virtual CMenu* getMenu() { return nullptr; }
    virtual void setEnabled(bool isEnabled) { }
    virtual void setChecked(bool isChecked) { }
    virtual CStr getTitle() const { return {}; }
    virtual void setTitle(const CStr& title) { }
    // A value of the item's own.
    virtual CObjID getTag() const { return {}; }
    virtual void setTag(CObjID tag) { }
    virtual MenuShortcut getShortcut() const { return {}; }
    virtual void setShortcut(MenuShortcut shortcut) { }

protected:
    ~MenuMessageItem() = default;
};

// Sent for each item of a menu that is about to be shown. The handler of the item's command enables, checks
// or renames the item through the message.
class CMenuMessage : public MessageKind<CMenuMessage>
{
public:
    CMenuMessage() = default;
    CMenuMessage(CObjID id, MenuMessageItem* item, bool flag);

    bool dispatchTo(CMessenger& messenger) const override;

    // Only items that have keys of their own ask.
    bool flag() const { return m_flag; }

    // Without an item, or when it is gone, these do nothing and answer nothing.
    void enableItem(bool isEnabled) const;
    void checkItem(bool isChecked) const;
    CStr getItemText() const;
    void setItemText(const CStr& text) const;
    uint32_t getItemValue() const;
    void setItemValue(uint32_t value) const;
    MenuShortcut getShortcut() const;
    void setShortcut(MenuShortcut shortcut) const;

private:
    AliveGuard<MenuMessageItem> m_item;
    bool m_flag = false;
};

// The command of a menu item, which was chosen or whose keys were pressed.
class CMenuCommand : public MessageKind<CMenuCommand, CCommandMessage>
{
public:
    explicit CMenuCommand(MenuMessageItem& item)
        : MessageKind(item.getID())
        , m_item(item)
    {
    }

    // Null when it is gone.
    MenuMessageItem* item() const { return m_item.get(); }

private:
    AliveGuard<MenuMessageItem> m_item;
};

}
