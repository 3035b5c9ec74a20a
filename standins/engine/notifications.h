#pragma once

#include "standins/export.h"
#include <cstdint>
#include <vector>

namespace VxCore {

// What is told to listeners; the code says what happened.
class STANDIN_API Message
{
public:
    explicit Message(uint32_t code, void* object = nullptr)
        : code(code)
        , object(object)
    {
    }
    virtual ~Message();

    const uint32_t code;
    void* const object;
};

template <class T> class DataMessage : public Message
{
public:
    DataMessage(uint32_t code, T data)
        : Message(code)
        , data(std::move(data))
    {
    }
    T data;
};

class Broadcaster;

class STANDIN_API Listener
{
public:
    Listener() = default;
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;
    virtual ~Listener();

    // Answers whether the message was handled.
    virtual bool notify(Broadcaster* sender, Message& message);

private:
    friend class Broadcaster;
    std::vector<Broadcaster*> m_broadcasters;
};

// Forgets its listeners as they go, and they it. A listener may leave, or delete other listeners, while it is
// notified.
class STANDIN_API Broadcaster
{
public:
    Broadcaster() = default;
    Broadcaster(const Broadcaster&) = delete;
    Broadcaster& operator=(const Broadcaster&) = delete;
    ~Broadcaster();

    // Code 0 stands for every message.
    void addListener(Listener& listener, uint32_t code = 0);
    void removeListener(Listener& listener, uint32_t code = 0);

    // True when a listener handled the message.
    bool send(Message& message);

private:
    friend class Listener;
    struct Entry
    {
        Listener* listener;
        uint32_t code;
    };
    void forget(Listener& listener);
    void leave(Listener& listener);
    void removeVacated();

    // While messages are sent, an entry that leaves is only vacated, so that positions stay.
    std::vector<Entry> m_entries;
    int m_sending = 0;
    bool* m_destroyed = nullptr;
};

}
