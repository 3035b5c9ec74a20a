#pragma once

#include "framework/core/alive_guard.h"
#include "framework/core/process/key_modifiers.h"
#include "framework/core/values/object_id.h"
#include "framework/core/values/time.h"
#include <memory>

namespace Zalmo {

class CMessenger;

// Tells a messenger that something happened. A message is made on the stack and sent up the chain of
// messengers; to arrive later it is copied into an event (see CMessageEvent). A new kind derives from
// MessageKind.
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

    // Null when it was none, and when it is gone.
    CMessenger* source() const { return m_source.get(); }
    CKeyModifiers modifiers() const { return m_modifiers; }
    CTime time() const { return m_time; }
    // What happened: a command, a kind of message or a menu.
    CObjID id() const { return m_id; }

    // Whether it came through the event queue.
    bool isPosted() const { return m_isPosted; }
    void setPosted(bool isPosted) { m_isPosted = isPosted; }
    void forgetSource(const CMessenger& messenger);

private:
    AliveGuard<CMessenger> m_source;
    CKeyModifiers m_modifiers;
    CTime m_time;
    CObjID m_id;
    bool m_isPosted = false;
};

// Base of each kind of message: copies it as what it is.
template <class Kind, class Base = CMessage> class MessageKind : public Base
{
public:
    using Base::Base;

    std::unique_ptr<CMessage> clone() const override
    {
        return std::make_unique<Kind>(static_cast<const Kind&>(*this));
    }
};

// A command was chosen.
class CCommandMessage : public MessageKind<CCommandMessage>
{
public:
    using MessageKind::MessageKind;

    bool dispatchTo(CMessenger& messenger) const override;
};

// Something happened to a control's value; the number says what.
class CValueMessage : public MessageKind<CValueMessage>
{
public:
    enum Change : uint32_t {
        kEditingBegan = 1,
        kChanged,
        kStepped,
        kTextChanged,
        // The text was accepted, or a double click brought the default back.
        kSettled,
        kTrackingBegan,
        kTracked,
        kTrackingEnded,
        kTrackingTick,
    };

    CValueMessage() = default;
    CValueMessage(CMessenger* source, CObjID id, uint32_t value);
    CValueMessage(CMessenger* source, CKeyModifiers modifiers, CTime time, CObjID id, uint32_t value);

    bool dispatchTo(CMessenger& messenger) const override;

    uint32_t value() const { return m_value; }

private:
    uint32_t m_value = kEditingBegan;
};

// Before and after a change. `start` is the value that it had when the user took hold of the control.
template <class Value> struct ValueChange
{
    Value now {};
    Value previous {};
    Value start {};

    friend bool operator==(const ValueChange&, const ValueChange&) = default;
};

// What sliders, scroll bars and number fields hold.
using CNumber = double;

// A control's value changed from one to another. Handlers tell the type of value by a dynamic_cast.
template <class Value> class CValMsg : public MessageKind<CValMsg<Value>, CValueMessage>
{
public:
    CValMsg(CMessenger* source, CObjID id, uint32_t change, const ValueChange<Value>& values)
        : MessageKind<CValMsg, CValueMessage>(source, id, change)
        , m_values(values)
    {
    }
    CValMsg(CMessenger* source, CObjID id, uint32_t change, const Value& value)
        : CValMsg(source, id, change, { value, value, value })
    {
    }
    CValMsg(CMessenger* source, CKeyModifiers modifiers, CTime time, CObjID id, uint32_t change,
        const ValueChange<Value>& values)
        : MessageKind<CValMsg, CValueMessage>(source, modifiers, time, id, change)
        , m_values(values)
    {
    }

    const ValueChange<Value>& values() const { return m_values; }

private:
    ValueChange<Value> m_values;
};

// Whether the keyboard writes into a text at the moment.
bool currentTargetIsTextControl();

}
