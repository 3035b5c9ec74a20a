#pragma once

#include "scriptobjects/linkora/classes/linkora_live_object.h"
#include "scriptobjects/linkora/msg_handler.h"
#include "standins/engine/engine.h"

namespace VxObjects {

// Hands each message to the script function Linkora.onReceive of an engine, and sends back what it answers.
// An answer that no message waits for goes to Linkora.onResult or the like, if a script has defined it.
class LinkoraLiveObject::CorvaneHandler : public Linkora::MsgHandler
{
public:
    // The engine lives longer.
    explicit CorvaneHandler(VxScript::Engine& engine)
        : m_engine(engine)
    {
    }

    int32_t handle(ReplyKind kind, Linkora::Message& message, VoString& replyText) override;

    // The class as the engine's scripts see it; null when it is not there.
    static VxCore::Ref<VxCore::LiveObject> getClassObject(VxScript::Engine& engine);

protected:
    VxScript::Engine& getEngine() const { return m_engine; }

private:
    VxScript::Engine& m_engine;
};

}
