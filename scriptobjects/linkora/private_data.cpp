#include "scriptobjects/linkora/private_data.h"

#include <algorithm>
#include <ranges>

namespace VxObjects {

Linkora::PrivateData::PrivateData(std::string_view name)
{
    reopenStream(name);
}

VoString Linkora::PrivateData::getName() const
{
    ObjectLock lock(*this);
    return m_name;
}

std::shared_ptr<InterAppStream> Linkora::PrivateData::getStream() const
{
    ObjectLock lock(*this);
    return m_stream;
}

void Linkora::PrivateData::reopenStream(std::string_view name)
{
    const auto stream = InterAppStream::openStream(name);
    ObjectLock lock(*this);
    // Under its old name it can still be reached.
    if (!stream && m_stream)
        return;
    m_stream = stream;
    m_name = stream ? stream->getName() : VoString(name);
}

LinkoraContext* Linkora::PrivateData::getContext() const
{
    ObjectLock lock(*this);
    return m_context;
}

void Linkora::PrivateData::setContext(LinkoraContext* context)
{
    ObjectLock lock(*this);
    m_context = context;
}

std::shared_ptr<Linkora::MsgHandler> Linkora::PrivateData::addHandler(std::shared_ptr<MsgHandler> handler)
{
    ObjectLock lock(*this);
    const auto found = std::ranges::find_if(m_handlers, [&](const auto& other) {
        return other->getType() == handler->getType() && other->getSerial() == handler->getSerial();
    });
    std::shared_ptr<MsgHandler> replaced;
    if (found != m_handlers.end()) {
        replaced = std::move(*found);
        m_handlers.erase(found);
    }
    m_handlers.push_back(std::move(handler));
    return replaced;
}

std::shared_ptr<Linkora::MsgHandler> Linkora::PrivateData::findHandler(
    std::string_view type, uint32_t serial) const
{
    ObjectLock lock(*this);
    std::shared_ptr<MsgHandler> general;
    for (const auto& handler : m_handlers | std::views::reverse) {
        if (!type.empty() && handler->getType() != type)
            continue;
        if (handler->getSerial() == serial)
            return handler;
        if (!type.empty() && handler->getSerial() == kAllMessages)
            general = handler;
    }
    return general;
}

std::shared_ptr<Linkora::MsgHandler> Linkora::PrivateData::takeHandler(std::string_view type, uint32_t serial)
{
    ObjectLock lock(*this);
    const auto handler = findHandler(type, serial);
    std::erase(m_handlers, handler);
    return handler;
}

void Linkora::PrivateData::removeHandler(const std::shared_ptr<MsgHandler>& handler)
{
    ObjectLock lock(*this);
    std::erase(m_handlers, handler);
}

std::vector<std::shared_ptr<Linkora::MsgHandler>> Linkora::PrivateData::takeHandlersOf(uint32_t serial)
{
    ObjectLock lock(*this);
    std::vector<std::shared_ptr<MsgHandler>> taken;
    std::ranges::copy_if(m_handlers, std::back_inserter(taken),
        [&](const auto& handler) { return handler->getSerial() == serial; });
    std::erase_if(m_handlers, [&](const auto& handler) { return handler->getSerial() == serial; });
    return taken;
}

std::vector<std::pair<VoString, uint32_t>> Linkora::PrivateData::listHandlers() const
{
    ObjectLock lock(*this);
    std::vector<std::pair<VoString, uint32_t>> list;
    for (const auto& handler : m_handlers)
        list.emplace_back(handler->getType(), handler->getSerial());
    return list;
}

}
