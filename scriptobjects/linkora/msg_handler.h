#pragma once

#include "scriptobjects/linkora/message.h"

namespace VxObjects {

// Acts on the messages of one type, on the main thread. It lives as long as its endpoint keeps it and until a
// message that it handles is done.
class Linkora::MsgHandler
{
public:
    virtual ~MsgHandler() = default;

    // The endpoint was made with this handler.
    virtual void attached(Linkora&) { }
    // Answers 0 or an error code; the text is sent back as the result or as the message of the error.
    virtual int32_t handle(ReplyKind kind, Message& message, VoString& replyText) = 0;
    virtual VoString getType() const { return Message::kScriptType; }
    // A handler of one serial waits for the answer to that message and goes with it.
    virtual uint32_t getSerial() const { return kAllMessages; }
};

}
