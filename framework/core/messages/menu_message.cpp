/*
 * Carries the calls of a command handler on to the menu item that the message is about. The item
 * is held by a guard and tested at each call, because it may go while the message still exists;
 * setters then do nothing and getters return an empty value.
 */
#include "framework/core/messages/menu_message.h"

#include "framework/core/messages/messenger.h"

namespace Zalmo {

CMenuMessage::CMenuMessage(CObjID id, MenuMessageItem* item, bool flag)
    : MessageKind(id)
    , m_item(item)
    , m_flag(flag)
{
}

bool CMenuMessage::dispatchTo(CMessenger& messenger) const
{
    return messenger.dispatchMenu(*this);
}

void CMenuMessage::enableItem(bool isEnabled) const
{
    if (m_item)
        m_item->setEnabled(isEnabled);
}

void CMenuMessage::checkItem(bool isChecked) const
{
    if (m_item)
        m_item->setChecked(isChecked);
}

CStr CMenuMessage::getItemText() const
{
    return m_item ? m_item->getTitle() : CStr();
}

void CMenuMessage::setItemText(const CStr& text) const
{
    if (m_item)
        m_item->setTitle(text);
}

uint32_t CMenuMessage::getItemValue() const
{
    // A 0 can mean a tag of 0 as well as no item, so callers can't tell the two apart.
    return m_item ? m_item->getTag().number() : 0;
}

void CMenuMessage::setItemValue(uint32_t value) const
{
    if (m_item)
        m_item->setTag(CObjID::fromNumber(value));
}

MenuShortcut CMenuMessage::getShortcut() const
{
    return m_item ? m_item->getShortcut() : MenuShortcut();
}

void CMenuMessage::setShortcut(MenuShortcut shortcut) const
{
    if (m_item)
        m_item->setShortcut(shortcut);
}

}
