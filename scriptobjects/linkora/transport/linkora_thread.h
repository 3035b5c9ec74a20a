#pragma once

#include "scriptobjects/linkora/message.h"
#include "scriptobjects/linkora/transport/inter_app_stream.h"
#include "scriptobjects/linkora/transport/thread.h"

namespace VxObjects {

// Moves messages between the mailslots and the queues of a context's endpoints, ten times a second, so that
// they flow while the main thread is busy. It also answers what other programs ask about this one ("STATUS",
// "INFO" ...), in a mailslot of its own; most answers are values of a table.
class LinkoraThread : public Thread
{
public:
    // The mailslot in which a program answers questions.
    static VoString threadStreamName(std::string_view specifier);

    LinkoraThread(LinkoraContext& context, std::string_view specifier);
    // False when it does not end; then it must be left alone.
    bool stop();

    // Held while the thread works on the endpoints. Code that takes one away from the context holds it too.
    const VoLockable& getPass() const { return m_pass; }

    VoString getStreamName() const;
    // For questions to the program of that name. The former one is free then.
    void listenAs(std::string_view specifier);

    // An empty value removes the entry. "STATUS" is set by the main thread when it starts and ends to pump,
    // and reads "BUSY" when it has not done so for long.
    void setValue(std::string_view name, std::string_view value);
    VoString getValue(std::string_view name) const;
    void setTimeout(std::string_view name, int64_t seconds);

    // Answers the questions for that name in the place of a value: on this thread, or on the main one when
    // the program asks itself. Nothing is sent back after an error or for an empty answer. The one named
    // "Idle" is called with each pass in which the main thread has nothing to do. False without a name.
    bool setHandler(std::string_view name, std::shared_ptr<Linkora::MsgHandler> handler);
    std::shared_ptr<Linkora::MsgHandler> handlerOf(std::string_view name) const;

    // What another program gets for its question. Some answers need a text, which replaces the question's
    // body. Nothing is sent back for an empty one.
    VoString answer(Linkora::Message& question);

    void writeInfo(VoString& out, std::string_view prefix) const;

private:
    using Answer = VoString (LinkoraThread::*)(Linkora::Message& question);
    class OwnHandler;

    struct PingData
    {
        VoString name;
        VoString value;
        std::shared_ptr<Linkora::MsgHandler> handler = nullptr;
        // Seconds since 1970; 0 is never.
        int64_t expiry = 0;
    };

    void run() override;
    void pumpPass();
    std::shared_ptr<InterAppStream> getStream() const;
    void answerQuestions(InterAppStream* stream);
    void callWhenIdle();
    void dropExpiredValues();

    VoString answerLaunched(Linkora::Message& question);
    VoString answerDiagnostics(Linkora::Message& question);
    VoString answerInfo(Linkora::Message& question);
    VoString forwardTo(std::string_view type, std::string_view monitor);

    PingData* find(std::string_view name);
    void notePumping(std::string_view status);
    bool isBusy() const;

    struct Pass : VoLockable
    {
    };

    LinkoraContext& m_context;
    std::shared_ptr<InterAppStream> m_stream;
    std::atomic<bool> m_stopRequested = false;
    Pass m_pass;
    std::vector<PingData> m_values;
    // Milliseconds; 0 when not known yet.
    double m_averagePump = 0;
    double m_lastPump = 0;
};

}
