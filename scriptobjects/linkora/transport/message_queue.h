#pragma once

#include "scriptobjects/linkora/message.h"
#include "scriptobjects/linkora/vo_lock.h"
#include <deque>
#include <functional>
#include <map>

namespace VxObjects {

// The messages that wait at an endpoint, in their order. A message of the type "Ignore" holds the place of an
// answer: it is never picked, and when it expires the answer has not come. There may be thousands of them.
class MessageQueue : public VoLockable
{
public:
    using Messages = std::deque<Linkora::Message>;

    // False without a target or a sender. A message that never expires gets ten minutes.
    bool add(Linkora::Message message);
    // The first one that is neither expired nor a placeholder, and that may go now.
    using MayGo = std::function<bool(const Linkora::Message&)>;
    std::optional<Linkora::Message> pick(const MayGo& mayGo = {});
    // They go, so that their senders can be told.
    Messages takeExpired();
    Messages takeAll();
    void removePlaceholder(uint32_t serial);

    bool isEmpty() const;
    // Whether what waits takes so much memory that no more should come from outside.
    bool isFull() const;
    // Whether there is one to pick.
    bool hasMessage(const MayGo& mayGo = {}) const;
    bool hasMessageFor(std::string_view target) const;
    Messages getAll() const;

private:
    Messages m_messages;
    // What they take, in bytes.
    std::size_t m_size = 0;
    // By their serials.
    std::map<uint32_t, Linkora::Message> m_placeholders;
    // No message expires before.
    double m_nextExpiry = 0;
};

}
