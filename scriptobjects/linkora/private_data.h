#pragma once

#include "scriptobjects/linkora/msg_handler.h"
#include "scriptobjects/linkora/transport/inter_app_stream.h"
#include "scriptobjects/linkora/transport/message_queue.h"
#include <map>
#include <set>

namespace VxObjects {

// What an endpoint keeps. Its own lock guards all but the queues, which have theirs.
class Linkora::PrivateData : public VoLockable
{
public:
    explicit PrivateData(std::string_view name);

    // That of the mailslot that could be opened, or an unused one.
    VoString getName() const;
    std::shared_ptr<InterAppStream> getStream() const;
    void reopenStream(std::string_view name);
    // Without one it has no name either.
    void setStream(std::shared_ptr<InterAppStream> stream);
    LinkoraContext* getContext() const;
    void setContext(LinkoraContext* context);

    // Answers the handler that went. It is dropped by the caller, without the lock: it may call back.
    std::shared_ptr<MsgHandler> addHandler(std::shared_ptr<MsgHandler> handler);
    std::shared_ptr<MsgHandler> findHandler(std::string_view type, uint32_t serial) const;
    std::shared_ptr<MsgHandler> takeHandler(std::string_view type, uint32_t serial);
    void removeHandler(const std::shared_ptr<MsgHandler>& handler);
    std::vector<std::shared_ptr<MsgHandler>> takeHandlersOf(uint32_t serial);
    // The types and serials of all handlers. The messaging thread asks, and the handlers belong to the main
    // one.
    std::vector<std::pair<VoString, uint32_t>> listHandlers() const;

    MessageQueue incoming;
    MessageQueue outgoing;

    // Held from taking a message to putting it where it belongs, so that two threads do not mix up the order.
    struct Order : VoLockable
    {
    };
    Order receiving;
    Order sending;

    // The name for which it stands in, and the questions to the program of that name while it does so.
    // Guarded by `receiving`.
    VoString plainName;
    std::shared_ptr<InterAppStream> questions;
    // The same for the other endpoints of that program, such as that of its debugger.
    std::vector<std::shared_ptr<InterAppStream>> forOthers;
    // Served once it has given the name up, while some of what came there is still to be run. Nobody sends
    // anything there: it tells senders that their answers may come.
    std::shared_ptr<InterAppStream> answers;

    // The targets of messages that could not be sent, and of which no handler was told. By their serials, and
    // guarded by `sending`.
    std::map<uint32_t, VoString> unsent;
    // The serials of messages that still wait, though their script has been told that no answer came in time.
    std::set<uint32_t> givenUp;

private:
    VoString m_name;
    std::shared_ptr<InterAppStream> m_stream;
    LinkoraContext* m_context = nullptr;
    // By their serials: a script may wait for thousands of answers.
    std::map<uint32_t, std::vector<std::shared_ptr<MsgHandler>>> m_handlers;
};

}
