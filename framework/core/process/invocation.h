#pragma once

#include "framework/core/messages/menu_message.h"

namespace Zalmo {

// How a menu item was called upon. Two are equal when it was done the same way, whenever that was.
class CInvocation
{
public:
    enum Flag : uint32_t { kFromKeyCommand = 1, kIsRepeat = 2 };

    CInvocation() = default;
    CInvocation(MenuMessageItem* item, CKeyModifiers modifiers, CTime time, uint32_t flags = 0)
        : m_item(item)
        , m_modifiers(modifiers)
        , m_time(time)
        , m_flags(flags)
    {
    }

    // Null when it is gone.
    MenuMessageItem* item() const { return m_item.get(); }
    CMenu* menu() const { return m_item ? m_item->getMenu() : nullptr; }
    CKeyModifiers modifiers() const { return m_modifiers; }
    CTime time() const { return m_time; }
    uint32_t flags() const { return m_flags; }

    friend bool operator==(const CInvocation& left, const CInvocation& right)
    {
        return left.item() == right.item() && left.m_modifiers == right.m_modifiers
            && left.m_flags == right.m_flags;
    }

private:
    AliveGuard<MenuMessageItem> m_item;
    CKeyModifiers m_modifiers;
    CTime m_time;
    uint32_t m_flags = 0;
};

}
