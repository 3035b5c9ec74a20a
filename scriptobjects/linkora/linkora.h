#pragma once

#include "framework/core/alive_guard.h"
#include "scriptobjects/linkora/vo_string.h"
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

namespace VxObjects {

class InterAppStream;
class LinkoraContext;
class LinkoraThread;
class MessageQueue;

// One named participant in the messages between programs. It reads the messages that are sent to its name,
// hands it to its handlers on the main thread, and sends messages, answers and errors.
//
// Endpoints are made, used and destroyed on the main thread; the messaging thread only moves their messages.
class Linkora : public Zalmo::Guarded
{
public:
    // A message, a name of a program, and who acts on messages: message.h, specifier.h, msg_handler.h.
    struct Message;
    class Specifier;
    class MsgHandler;

    static constexpr uint32_t kAllMessages = 0xFFFFFFFF;

    // A main endpoint stands for the whole program. The first one starts messaging when it does not run yet.
    // Without a context the endpoint belongs to the default one.
    enum class Role : uint8_t { Main, Other };
    explicit Linkora(std::string_view specifier, std::shared_ptr<MsgHandler> handler = nullptr,
        Role role = Role::Other, LinkoraContext* context = nullptr);
    // Handlers that still wait for a message here are told that it has timed out.
    ~Linkora();
    Linkora(const Linkora&) = delete;
    Linkora& operator=(const Linkora&) = delete;

    // The name under which other programs reach it: that of a second copy of a program ends in "_1".
    VoString getName() const;
    // Nine copies of a program are. A further one can only send.
    bool isReachable() const;
    void listenAs(std::string_view name);
    LinkoraContext* getContext() const;
    void setContext(LinkoraContext* context);

    // A handler of the same type and serial is replaced.
    void addHandler(std::shared_ptr<MsgHandler> handler);
    // The handler for that one message, else the one for all messages of the type. An empty type takes any
    // handler of the serial.
    std::shared_ptr<MsgHandler> findHandler(std::string_view type, uint32_t serial = kAllMessages) const;
    std::shared_ptr<MsgHandler> removeHandler(std::string_view type, uint32_t serial = kAllMessages);
    bool hasHandler(std::string_view type) const { return findHandler(type) != nullptr; }
    // Answers to that message are not waited for any more.
    bool forgetSerial(uint32_t serial);

    // An endpoint without a name of its own gets what is sent to that one while no program has claimed it.
    // One that does so gets all that has not begun here.
    void standInFor(std::string_view name);
    // It ends that, unless a message has come. Then nobody can send one to a program that is about to end.
    bool stopStandingIn();
    // What has arrived in another way, as it was written.
    void accept(std::string_view text);

    // What may be handled now.
    bool hasIncoming() const;
    bool hasOutgoing() const;

    // Its messages and handlers as diagnostics entries. Under "/log" only what is to be logged.
    void describe(VoString& out, std::string_view prefix) const;

    // Fills in what the message lacks: serial, sender, the whole name of the target. A program that does not
    // run may be launched; the message then waits for it. Answers whether the message arrived, or, with a
    // time to wait, whether its answer did.
    enum class Launch : uint8_t { No, Yes };
    bool send(
        Message& message, Launch launch, int32_t waitSeconds = 0, std::string_view launchArguments = {});
    // They answer only what the request asks for in its responseRequest.
    bool sendReply(const Message& request, std::string_view kind);
    bool sendReply(const Message& request, std::string_view kind, Message reply);
    bool sendResult(const Message& request, std::string_view text);
    void sendError(const Message& request, std::string_view text, int32_t code);
    // Pumps until an answer has come.
    bool waitForReply(uint32_t serial, int32_t seconds);

    // Takes in what has arrived, and hands one message to its handler, or with Held also one that waits for
    // the end of the program's own work; answers whether it did.
    enum class Dispatch : uint8_t { No, Yes, Held };
    bool processIncoming(Dispatch dispatch);
    void sendOutgoing();

    // The whole process. Messaging is down until `initialize` or the first main endpoint.
    enum class SetUp : uint8_t { Now, OnThread };
    static bool initialize(std::string_view specifier, SetUp setUp);
    // After the last endpoint; false when messaging was not up.
    static bool shutdown();

    // The main thread's work, from idle time and while it waits. Answers whether there was any.
    static constexpr uint32_t kPumpIncoming = 1;
    static constexpr uint32_t kPumpOutgoing = 2;
    // A script that calls for messages also gets those that wait for the end of the program's own work.
    static constexpr uint32_t kPumpHeld = 4;
    static constexpr uint32_t kPumpAll = kPumpIncoming | kPumpOutgoing | kPumpHeld;
    static bool pump(uint32_t mode, LinkoraContext* context = nullptr);

    // Without a context they mean the default one.
    static Linkora* mainEndpoint(LinkoraContext* context = nullptr);
    static Linkora* findEndpoint(std::string_view name, LinkoraContext* context = nullptr);
    static VoString mainEndpointName();
    static uint32_t nextSerial(LinkoraContext* context = nullptr);

    static bool isRunning(std::string_view specifier);
    // It runs, or one that has given up its name still runs what has come before.
    static bool mayAnswer(std::string_view specifier);
    // Starts the program unless it runs.
    enum class Activate : uint8_t { No, Yes };
    static bool launch(std::string_view specifier, std::string_view arguments, Activate activate,
        LinkoraContext* context = nullptr);
    // With which another program has launched this one.
    static VoString launchParameters();
    static bool startedWithoutStartupScreen();

    // Asks another program for a value such as "STATUS"; the answer may be a word for a failure, such as
    // "Timeout" or "ISNOTRUNNING".
    static VoString queryStatus(
        std::string_view specifier, std::string_view key, int32_t seconds, std::string_view body = {});

    // Whether a message of another program is being run.
    static bool isAnswering();
    // Whether messages wait for programs that may still take them.
    static bool isSending();
    // The targets of messages that were not sent, when nobody has been told yet. Those that still wait are
    // given up when that is wanted.
    enum class GiveUp : uint8_t { No, Yes };
    static std::vector<VoString> takeUnsent(GiveUp waiting);

    // All that is to know about messaging here: one entry a line, or laid out for people.
    enum class Form : uint8_t { Entries, Human };
    static VoString diagnostics(Form form);

private:
    friend LinkoraContext;
    friend LinkoraThread;
    class PrivateData;

    // Looks whether the name is claimed. Answers where questions to the program of that name arrive.
    std::shared_ptr<InterAppStream> standIn();
    void handOver(std::string_view successor);
    void closePlainName();
    // The names of the other endpoints, while it has that of their program.
    void openForOthers();
    void deliverToOthers();
    void closeForOthers();
    // Answers whether there may be more: other programs may write faster than this one reads.
    bool takeIn();
    bool mayRun(const Message& message) const;
    // In the queue of what is to be sent.
    bool isWaiting(const std::function<bool(const Message&)>& isMeant) const;
    void dispatch(const Message& message);
    void finish(const Message& message);
    enum class Delivery : uint8_t { Done, Waits, Failed };
    Delivery deliver(const Message& message, Launch launch, std::string_view launchArguments);
    void receive(const Message& message);
    void answerExpired(MessageQueue& queue);
    void notifyTimeout(const Message& message);
    // For a monitor of this program's messages.
    void forwardNote(const Message& message, const MessageQueue& queue, std::string_view note);
    VoString pathOf(const MessageQueue& queue) const;

    std::unique_ptr<PrivateData> m_data;
};

}
