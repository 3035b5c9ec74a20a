/*
 * Times a message to another process and the answer to it. The server is started first and stays
 * for all iterations; each iteration sends a message with a new serial number and a handler of its
 * own, and waits for the result.
 */
#include "bench/message_server.h"
#include <benchmark/benchmark.h>

using VxObjects::Linkora;
using VxObjects::ReplyKind;

namespace {

class ResultHandler : public Linkora::MsgHandler
{
public:
    explicit ResultHandler(uint32_t serial)
        : m_serial(serial)
    {
    }
    // The answer's content does not matter here, only that it comes.
    int32_t handle(ReplyKind, Linkora::Message&, std::string&) override { return 0; }
    std::string getType() const override { return "Result"; }
    uint32_t getSerial() const override { return m_serial; }

private:
    uint32_t m_serial;
};

void askAnotherProgram(benchmark::State& state)
{
    // Must stay above the endpoint, as the fork has to happen before this process has messaging.
    const MessageServer server;
    Linkora endpoint("bench-1.0", nullptr, Linkora::Role::Main);
    server.waitUntilReady();
    for (auto _ : state) {
        Linkora::Message message;
        message.target = MessageServer::kName;
        message.body = "6*7";
        message.responseRequest = "Result";
        message.serial = Linkora::nextSerial();
        // In place before the message is sent, so that the answer cannot come too early. Type and
        // serial are those the message carries.
        endpoint.addHandler(std::make_shared<ResultHandler>(message.serial));
        if (!endpoint.send(message, Linkora::Launch::No, 10))
            state.SkipWithError("No answer came.");
    }
}
BENCHMARK(askAnotherProgram)->Unit(benchmark::kMillisecond)->UseRealTime();

}
