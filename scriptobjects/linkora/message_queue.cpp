#include "scriptobjects/linkora/message_queue.h"

#include "scriptobjects/linkora/platform.h"
#include <algorithm>

namespace VxObjects {

namespace {

using Message = Linkora::Message;

bool isPlaceholder(const Message& message)
{
    return message.type == Message::kPlaceholderType;
}

}

bool MessageQueue::add(Message message)
{
    constexpr uint64_t kUsualTimeout = 600;

    if (message.target.empty() || message.sender.empty())
        return false;
    if (message.timestamp == 0)
        message.timestamp = nowSeconds();
    if (message.timeout == 0)
        message.timeout = kUsualTimeout;
    ObjectLock lock(*this);
    m_messages.push_back(std::move(message));
    return true;
}

std::optional<Message> MessageQueue::pick()
{
    const int64_t now = nowSeconds();
    ObjectLock lock(*this);
    const auto found = std::ranges::find_if(m_messages,
        [&](const Message& message) { return !isPlaceholder(message) && !message.isExpired(now); });
    if (found == m_messages.end())
        return {};
    Message message = std::move(*found);
    m_messages.erase(found);
    return message;
}

MessageQueue::Messages MessageQueue::takeExpired()
{
    const int64_t now = nowSeconds();
    Messages expired;
    ObjectLock lock(*this);
    std::erase_if(m_messages, [&](Message& message) {
        if (!message.isExpired(now))
            return false;
        expired.push_back(std::move(message));
        return true;
    });
    return expired;
}

MessageQueue::Messages MessageQueue::takeAll()
{
    ObjectLock lock(*this);
    return std::exchange(m_messages, {});
}

void MessageQueue::removePlaceholder(uint32_t serial)
{
    ObjectLock lock(*this);
    std::erase_if(m_messages,
        [&](const Message& message) { return isPlaceholder(message) && message.serial == serial; });
}

bool MessageQueue::isEmpty() const
{
    ObjectLock lock(*this);
    return m_messages.empty();
}

bool MessageQueue::hasMessage() const
{
    ObjectLock lock(*this);
    return !std::ranges::all_of(m_messages, isPlaceholder);
}

bool MessageQueue::hasMessageFor(std::string_view target) const
{
    ObjectLock lock(*this);
    return std::ranges::find(m_messages, target, &Message::target) != m_messages.end();
}

MessageQueue::Messages MessageQueue::getAll() const
{
    ObjectLock lock(*this);
    return m_messages;
}

}
