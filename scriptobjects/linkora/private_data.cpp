#include "scriptobjects/linkora/private_data.h"

#include "scriptobjects/linkora/specifier.h"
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
    auto stream = InterAppStream::openStream(name);
    ObjectLock lock(*this);
    // Under its old name it can still be reached.
    if (!stream && m_stream)
        return;
    m_name = name;
    setStream(std::move(stream));
}

void Linkora::PrivateData::setStream(std::shared_ptr<InterAppStream> stream)
{
    ObjectLock lock(*this);
    // Under the name of another copy it would get that one's answers, and keep its messages.
    Specifier unreachable(m_name);
    unreachable.setInstance("unreachable");
    m_stream = std::move(stream);
    m_name = m_stream ? m_stream->getName() : unreachable.getText();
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
    auto& others = m_handlers[handler->getSerial()];
    const auto found = std::ranges::find(others, handler->getType(), &MsgHandler::getType);
    std::shared_ptr<MsgHandler> replaced;
    if (found != others.end()) {
        replaced = std::move(*found);
        others.erase(found);
    }
    others.push_back(std::move(handler));
    return replaced;
}

std::shared_ptr<Linkora::MsgHandler> Linkora::PrivateData::findHandler(
    std::string_view type, uint32_t serial) const
{
    const auto findFor = [&](uint32_t wanted) -> std::shared_ptr<MsgHandler> {
        const auto entry = m_handlers.find(wanted);
        if (entry != m_handlers.end())
            for (const auto& handler : entry->second | std::views::reverse)
                if (type.empty() || handler->getType() == type)
                    return handler;
        return nullptr;
    };

    ObjectLock lock(*this);
    const auto handler = findFor(serial);
    return handler || type.empty() ? handler : findFor(kAllMessages);
}

std::shared_ptr<Linkora::MsgHandler> Linkora::PrivateData::takeHandler(std::string_view type, uint32_t serial)
{
    ObjectLock lock(*this);
    const auto handler = findHandler(type, serial);
    if (handler)
        removeHandler(handler);
    return handler;
}

void Linkora::PrivateData::removeHandler(const std::shared_ptr<MsgHandler>& handler)
{
    ObjectLock lock(*this);
    const auto entry = m_handlers.find(handler->getSerial());
    if (entry == m_handlers.end())
        return;
    std::erase(entry->second, handler);
    if (entry->second.empty())
        m_handlers.erase(entry);
}

std::vector<std::shared_ptr<Linkora::MsgHandler>> Linkora::PrivateData::takeHandlersOf(uint32_t serial)
{
    ObjectLock lock(*this);
    auto taken = m_handlers.extract(serial);
    return taken ? std::move(taken.mapped()) : std::vector<std::shared_ptr<MsgHandler>>();
}

std::vector<std::pair<VoString, uint32_t>> Linkora::PrivateData::listHandlers() const
{
    ObjectLock lock(*this);
    std::vector<std::pair<VoString, uint32_t>> list;
    for (const auto& [serial, handlers] : m_handlers)
        for (const auto& handler : handlers)
            list.emplace_back(handler->getType(), serial);
    return list;
}

}
