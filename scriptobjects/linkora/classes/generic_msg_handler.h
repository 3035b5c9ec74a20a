#pragma once

#include "framework/core/alive_guard.h"
#include "scriptobjects/linkora/classes/linkora_live_object.h"
#include "scriptobjects/linkora/msg_handler.h"
#include "standins/engine/engine.h"
#include <unordered_map>
#include <unordered_set>

namespace VxObjects {

// Waits for one kind of answer to one message, and hands it to a function of the script's message object. It
// goes with the answer, with its endpoint, or with the engine of the script.
class LinkoraLiveObject::GenericMsgHandler : public Linkora::MsgHandler
{
public:
    GenericMsgHandler(Linkora& endpoint, VxScript::Engine& engine, LinkoraLiveObject& object,
        VxCore::String function, VoString kind, const Linkora::Message& request, int32_t waitSeconds);
    ~GenericMsgHandler() override;

    // How many answers the scripts of an engine still wait for. Those whose time has passed do not count.
    static std::size_t countOf(const VxScript::Engine& engine);
    // Whether the program should go on for one of them.
    static bool areAwaitedIn(const VxScript::Engine& engine);
    // Whether one would still be heard. It may come late.
    static bool areHeardIn(const VxScript::Engine& engine);

    // Hands an answer to that function of the object. Its failure is shown to the user, since there is no
    // caller that would get it.
    static int32_t hearAnswer(
        const Linkora::Message& answer, VxCore::LiveObject& receiver, const VxCore::String& function);

    int32_t handle(ReplyKind kind, Linkora::Message& message, VoString& replyText) override;
    VoString getType() const override { return m_kind; }
    uint32_t getSerial() const override { return m_serial; }

private:
    class Waiting;
    static std::unordered_map<const VxScript::Engine*, Waiting>& waitingEngines();
    static const std::unordered_set<const GenericMsgHandler*>& handlersOf(const VxScript::Engine& engine);

    bool isAwaited() const;

    const Zalmo::AliveGuard<Linkora> m_endpoint;
    const VxScript::Engine& m_engine;
    const VxCore::Ref<LinkoraLiveObject> m_object;
    const VxCore::String m_function;
    const VoString m_kind;
    const uint32_t m_serial;
    const VoString m_receiver;
    // In milliseconds: when the message was sent, when its time is over, and when the script's patience is.
    const double m_sentAt;
    const double m_deadline;
    const double m_awaitedUntil;
    // Whether no other answer follows.
    const bool m_isLast;
};

}
