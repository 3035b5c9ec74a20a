#pragma once

#include "framework/core/messages/message.h"

namespace Zalmo {

class CMenu;
class CStr;

// A key with its modifiers; without a key there is none.
struct MenuShortcut
{
    int32_t keyCode = 0;
    CKeyModifiers modifiers;

    friend bool operator==(MenuShortcut, MenuShortcut) = default;
};

// What a menu message asks of the item it is about. The menu and the position are those of the message.
class MenuMessageItem
{
public:
    virtual void setEnabled(bool isEnabled, CMenu* menu, uint32_t position) = 0;
    virtual void setChecked(bool isChecked, CMenu* menu, uint32_t position) = 0;
    virtual CStr getText() const = 0;
    virtual void setText(const CStr& text, CMenu* menu, uint32_t position) = 0;
    virtual uint32_t getValue() const = 0;
    virtual void setValue(uint32_t value, CMenu* menu, uint32_t position) = 0;
    // Only items with a text have one.
    virtual MenuShortcut getShortcut() const { return {}; }
    virtual void setShortcut(MenuShortcut, CMenu* menu, uint32_t position) { }

protected:
    ~MenuMessageItem() = default;
};

// Sent for each item of a menu that is about to be shown. Whoever carries out the item's command enables,
// checks or renames the item through the message.
class CMenuMessage : public CMessage
{
public:
    CMenuMessage() = default;
    CMenuMessage(CObjID id, MenuMessageItem* item, bool flag);
    CMenuMessage(CObjID id, MenuMessageItem* item, CMenu* menu, uint32_t position, bool flag);

    std::unique_ptr<CMessage> clone() const override;
    bool dispatchTo(CMessenger& messenger) const override;

    bool flag() const { return m_flag; }

    // Without an item these do nothing and answer nothing.
    void enableItem(bool isEnabled) const;
    void checkItem(bool isChecked) const;
    CStr getItemText() const;
    void setItemText(const CStr& text) const;
    uint32_t getItemValue() const;
    void setItemValue(uint32_t value) const;
    MenuShortcut getShortcut() const;
    void setShortcut(MenuShortcut shortcut) const;

private:
    MenuMessageItem* m_item = nullptr;
    CMenu* m_menu = nullptr;
    uint32_t m_position = 0;
    bool m_flag = false;
};

}
