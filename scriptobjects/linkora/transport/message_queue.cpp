#include "scriptobjects/linkora/transport/message_queue.h"

#include "scriptobjects/linkora/platform.h"
#include <algorithm>
#include <limits>

namespace VxObjects {

namespace {

using Message = Linkora::Message;

constexpr double kNever = std::numeric_limits<double>::infinity();

// The time stamp says how old the message is, in whole seconds: it may be almost one younger. From then on
// the clock's settings do not matter.
double expiryOf(const Message& message)
{
    const double age = static_cast<double>(nowSeconds()) - static_cast<double>(message.timestamp) - 1;
    return nowMilliseconds() + 1000 * (static_cast<double>(message.timeout) - std::max(age, 0.0));
}

std::size_t sizeOf(const Message& message)
{
    std::size_t size = sizeof message + message.target.size() + message.sender.size() + message.type.size()
        + message.responseRequest.size() + message.body.size();
    for (const Message::Header& header : message.headers)
        size += sizeof header + header.name.size() + header.value.size();
    return size;
}

}

bool MessageQueue::add(Message message)
{
    if (message.target.empty() || message.sender.empty())
        return false;
    if (message.timestamp == 0)
        message.timestamp = nowSeconds();
    if (message.timeout == 0)
        message.timeout = Message::kUsualTimeout;
    message.expiry = expiryOf(message);
    ObjectLock lock(*this);
    m_nextExpiry = std::min(m_nextExpiry, message.expiry);
    if (message.type == Message::kPlaceholderType) {
        m_placeholders[message.serial] = std::move(message);
    } else {
        m_size += sizeOf(message);
        m_messages.push_back(std::move(message));
    }
    return true;
}

std::optional<Message> MessageQueue::pick(const MayGo& mayGo)
{
    const double now = nowMilliseconds();
    ObjectLock lock(*this);
    const auto found = std::ranges::find_if(m_messages,
        [&](const Message& message) { return now < message.expiry && (!mayGo || mayGo(message)); });
    if (found == m_messages.end())
        return {};
    Message message = std::move(*found);
    m_messages.erase(found);
    m_size -= sizeOf(message);
    return message;
}

MessageQueue::Messages MessageQueue::takeExpired()
{
    const double now = nowMilliseconds();
    Messages expired;
    ObjectLock lock(*this);
    if (now < m_nextExpiry)
        return expired;
    m_nextExpiry = kNever;
    const auto takeIfExpired = [&](Message& message) {
        if (now < message.expiry) {
            m_nextExpiry = std::min(m_nextExpiry, message.expiry);
            return false;
        }
        expired.push_back(std::move(message));
        return true;
    };
    std::erase_if(m_messages, takeIfExpired);
    for (const Message& message : expired)
        m_size -= sizeOf(message);
    for (auto entry = m_placeholders.begin(); entry != m_placeholders.end();)
        entry = takeIfExpired(entry->second) ? m_placeholders.erase(entry) : std::next(entry);
    return expired;
}

MessageQueue::Messages MessageQueue::takeAll()
{
    ObjectLock lock(*this);
    m_size = 0;
    Messages all = std::exchange(m_messages, {});
    for (auto& [serial, placeholder] : std::exchange(m_placeholders, {}))
        all.push_back(std::move(placeholder));
    return all;
}

void MessageQueue::removePlaceholder(uint32_t serial)
{
    ObjectLock lock(*this);
    m_placeholders.erase(serial);
}

bool MessageQueue::isEmpty() const
{
    ObjectLock lock(*this);
    return m_messages.empty() && m_placeholders.empty();
}

bool MessageQueue::isFull() const
{
    constexpr std::size_t kMost = 2 * Message::kLargestBody;

    ObjectLock lock(*this);
    return m_size > kMost;
}

bool MessageQueue::hasMessage(const MayGo& mayGo) const
{
    ObjectLock lock(*this);
    return mayGo ? std::ranges::any_of(m_messages, mayGo) : !m_messages.empty();
}

bool MessageQueue::hasMessageFor(std::string_view target) const
{
    ObjectLock lock(*this);
    return std::ranges::find(m_messages, target, &Message::target) != m_messages.end();
}

MessageQueue::Messages MessageQueue::getAll() const
{
    ObjectLock lock(*this);
    Messages all = m_messages;
    for (const auto& [serial, placeholder] : m_placeholders)
        all.push_back(placeholder);
    return all;
}

}
