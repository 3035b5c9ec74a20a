#pragma once

#include "exposure/component_table.h"
#include "scriptobjects/linkora/message.h"

namespace VxObjects {

class HeaderObject;

// A message as scripts see it. They fill it in, give it functions for the answers, such as "onResult", and
// send it. A received message is shown to them in the same way.
class LinkoraLiveObject : public Plexa::TableObject<LinkoraLiveObject>
{
public:
    // Runs the messages that arrive, and waits for the answers to those that were sent.
    class CorvaneHandler;
    class GenericMsgHandler;

    static constexpr const char* kHelpText =
        "A message to another program: `new Linkora()`. The answer arrives at the functions that the script "
        "gives it as `onResult`, `onError`, `onTimeout` or `onReceived`: while `send(10)` waits for it, at "
        "most ten seconds, or later after `send()`. Without an answer in time, `send` gives `false`.";

    LinkoraLiveObject();
    explicit LinkoraLiveObject(const Linkora::Message& message);
    ~LinkoraLiveObject() override;

    // Takes an address such as "oxbel-linkora:/lumivorex-110.064?body=6*7".
    int initialize(const VxCore::BasicArray& arguments, VxCore::Error* error) override;

    // Calls that function of a script's object with the message. A script that keeps the message object finds
    // it empty afterwards.
    static int showMessage(const Linkora::Message& message, VxCore::LiveObject& receiver,
        const VxCore::String& function, VxCore::Variant& result, VxCore::Error* error);

    // A script that has a receiver, or waits for no answer, wants the messages of others.
    static bool pumpForScript();

private:
    struct Members;

    void clear();
    void readAddress(const VxCore::String& address);

    // The headers object may live longer.
    std::shared_ptr<Linkora::Message> m_message;
    VxCore::Ref<HeaderObject> m_headers;
};

}
