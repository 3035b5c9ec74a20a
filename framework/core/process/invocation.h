#pragma once

#include "framework/core/messages/messenger.h"
#include "framework/core/process/key_modifiers.h"
#include "framework/core/values/time.h"

namespace Zalmo {

// How a menu item, or something like it, was called upon. Two are equal when it was done the same way,
// whenever that was.
class CInvocation
{
public:
    enum Flag : uint32_t { kFromItem = 1, kCallersFlag = 2 };

    CInvocation() = default;
    CInvocation(CMessenger* item, CKeyModifiers modifiers, CTime time, uint32_t flags)
        : m_item(item)
        , m_itemID(item ? item->getID() : CObjID())
        , m_modifiers(modifiers)
        , m_time(time)
        , m_flags(flags)
    {
    }

    CMessenger* item() const { return m_item; }
    CObjID itemID() const { return m_itemID; }
    CKeyModifiers modifiers() const { return m_modifiers; }
    CTime time() const { return m_time; }
    uint32_t flags() const { return m_flags; }

    friend bool operator==(const CInvocation& left, const CInvocation& right)
    {
        return left.m_item == right.m_item && left.m_modifiers == right.m_modifiers
            && left.m_flags == right.m_flags;
    }

private:
    CMessenger* m_item = nullptr;
    CObjID m_itemID;
    CKeyModifiers m_modifiers;
    CTime m_time;
    uint32_t m_flags = 0;
};

}
