#pragma once

#include "framework/core/process/key_modifiers.h"
#include "framework/core/values/object_id.h"
#include "framework/core/values/time.h"
#include <memory>

namespace Zalmo {

class CMessenger;

// Tells a messenger that something happened. A message is made on the stack and sent up the chain of
// messengers; to arrive later it is copied into an event (see CMessageEvent).
class CMessage
{
public:
    CMessage();
    explicit CMessage(CObjID id);
    CMessage(CMessenger* source, CObjID id);
    CMessage(CKeyModifiers modifiers, CTime time, CObjID id);
    CMessage(CMessenger* source, CKeyModifiers modifiers, CTime time, CObjID id);
    // A copy was not posted, whatever the other was.
    CMessage(const CMessage& other);
    CMessage& operator=(const CMessage& other);
    virtual ~CMessage() = default;

    virtual std::unique_ptr<CMessage> clone() const = 0;
    // Calls the messenger's dispatch operation for this kind of message.
    virtual bool dispatchTo(CMessenger& messenger) const;

    CMessenger* source() const { return m_source; }
    CKeyModifiers modifiers() const { return m_modifiers; }
    CTime time() const { return m_time; }
    // What happened: a command, a kind of message or a menu.
    CObjID id() const { return m_id; }

    // Whether it came through the event queue.
    bool isPosted() const { return m_isPosted; }
    void setPosted(bool isPosted) { m_isPosted = isPosted; }
    void forgetSource(const CMessenger& messenger);

private:
    CMessenger* m_source;
    CKeyModifiers m_modifiers;
    CTime m_time;
    CObjID m_id;
    bool m_isPosted = false;
};

// A command was chosen.
class CCommandMessage : public CMessage
{
public:
    using CMessage::CMessage;
    CCommandMessage() = default;

    std::unique_ptr<CMessage> clone() const override;
    bool dispatchTo(CMessenger& messenger) const override;
};

// A control's value changed; the number says how.
class CValueMessage : public CMessage
{
public:
    CValueMessage() = default;
    CValueMessage(CMessenger* source, CObjID id, uint32_t value);
    CValueMessage(CMessenger* source, CKeyModifiers modifiers, CTime time, CObjID id, uint32_t value);

    std::unique_ptr<CMessage> clone() const override;
    bool dispatchTo(CMessenger& messenger) const override;

    uint32_t value() const { return m_value; }

private:
    uint32_t m_value = 1;
};

// Whether the keyboard writes into a text at the moment.
bool currentTargetIsTextControl();

}
