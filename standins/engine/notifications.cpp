#include "standins/engine/notifications.h"
#include <algorithm>
#include <utility>

namespace VxCore {

Message::~Message() = default;

Listener::~Listener()
{
    for (Broadcaster* broadcaster : m_broadcasters)
        broadcaster->forget(*this);
}

bool Listener::notify(Broadcaster*, Message&)
{
    return false;
}

Broadcaster::~Broadcaster()
{
    if (m_destroyed)
        *m_destroyed = true;
    for (const Entry& entry : m_entries)
        if (entry.listener)
            leave(*entry.listener);
}

void Broadcaster::addListener(Listener& listener, uint32_t code)
{
    for (const Entry& entry : m_entries)
        if (entry.listener == &listener && entry.code == code)
            return;
    // Each knows of the other, or neither does when memory ends here.
    m_entries.push_back({ nullptr, code });
    auto& broadcasters = listener.m_broadcasters;
    if (std::find(broadcasters.begin(), broadcasters.end(), this) == broadcasters.end())
        broadcasters.push_back(this);
    m_entries.back().listener = &listener;
}

void Broadcaster::removeListener(Listener& listener, uint32_t code)
{
    bool stays = false;
    for (Entry& entry : m_entries) {
        if (entry.listener != &listener)
            continue;
        if (code == 0 || entry.code == code)
            entry.listener = nullptr;
        else
            stays = true;
    }
    if (!stays)
        leave(listener);
    removeVacated();
}

bool Broadcaster::send(Message& message)
{
    // A listener may destroy this broadcaster, also from within a message sent by another listener.
    bool destroyed = false;
    bool* outer = std::exchange(m_destroyed, &destroyed);
    bool handled = false;
    ++m_sending;
    for (std::size_t i = 0, count = m_entries.size(); i < count; ++i) {
        Entry entry = m_entries[i];
        if (!entry.listener || (entry.code != 0 && entry.code != message.code))
            continue;
        try {
            handled |= entry.listener->notify(this, message);
        } catch (...) {
            // The others hear it all the same: they may have to forget the object.
        }
        if (!destroyed)
            continue;
        if (outer)
            *outer = true;
        return handled;
    }
    --m_sending;
    m_destroyed = outer;
    removeVacated();
    return handled;
}

void Broadcaster::forget(Listener& listener)
{
    for (Entry& entry : m_entries)
        if (entry.listener == &listener)
            entry.listener = nullptr;
    removeVacated();
}

void Broadcaster::leave(Listener& listener)
{
    auto& broadcasters = listener.m_broadcasters;
    broadcasters.erase(std::remove(broadcasters.begin(), broadcasters.end(), this), broadcasters.end());
}

void Broadcaster::removeVacated()
{
    if (m_sending == 0)
        std::erase_if(m_entries, [](const Entry& entry) { return !entry.listener; });
}

}
