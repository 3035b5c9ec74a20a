/*
 * Builds and copies messages and picks the dispatch operation for each kind. The constructors end
 * in the one that takes all values. Each dispatchTo override calls the messenger's function for
 * its own kind, and the base sends the rest to dispatchOther.
 */
#include "framework/core/messages/message.h"

#include "framework/core/messages/messenger.h"
#include "framework/core/process/view_hooks.h"

namespace Zalmo {

CMessage::CMessage()
    : CMessage(nullptr, CObjID())
{
}

CMessage::CMessage(CObjID id)
    : CMessage(nullptr, id)
{
}

// Without a given time the message is stamped with the moment of its making.
CMessage::CMessage(CMessenger* source, CObjID id)
    : CMessage(source, CKeyModifiers(), CTime::now(), id)
{
}

CMessage::CMessage(CKeyModifiers modifiers, CTime time, CObjID id)
    : CMessage(nullptr, modifiers, time, id)
{
}

CMessage::CMessage(CMessenger* source, CKeyModifiers modifiers, CTime time, CObjID id)
    : m_source(source)
    , m_modifiers(modifiers)
    , m_time(time)
    , m_id(id)
{
}

// Keeps the original's time, but leaves m_isPosted at its default of false.
CMessage::CMessage(const CMessage& other)
    : CMessage(other.source(), other.m_modifiers, other.m_time, other.m_id)
{
}

CMessage& CMessage::operator=(const CMessage& other)
{
    m_source = other.m_source;
    m_modifiers = other.m_modifiers;
    m_time = other.m_time;
    m_id = other.m_id;
    m_isPosted = false;
    return *this;
}

bool CMessage::dispatchTo(CMessenger& messenger) const
{
    return messenger.dispatchOther(*this);
}

void CMessage::forgetSource(const CMessenger& messenger)
{
    // Other sources stay, so this can be called on a message whatever messenger is going.
    if (source() == &messenger)
        m_source = nullptr;
}

bool CCommandMessage::dispatchTo(CMessenger& messenger) const
{
    return messenger.dispatchCommand(*this);
}

CValueMessage::CValueMessage(CMessenger* source, CObjID id, uint32_t value)
    : MessageKind(source, id)
    , m_value(value)
{
}

CValueMessage::CValueMessage(
    CMessenger* source, CKeyModifiers modifiers, CTime time, CObjID id, uint32_t value)
    : MessageKind(source, modifiers, time, id)
    , m_value(value)
{
}

bool CValueMessage::dispatchTo(CMessenger& messenger) const
{
    return messenger.dispatchValue(*this);
}

bool currentTargetIsTextControl()
{
    // Without a target this is the process, so null is left for the case that there is no process
    // either.
    const CMessenger* target = CMessenger::getCurrentTarget();
    return target && ViewHooks::current().isTextControl(*target);
}

}
