#include "scriptobjects/linkora/msg_handler.h"
#include <benchmark/benchmark.h>
#include <csignal>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

using VxObjects::Linkora;
using VxObjects::ReplyKind;

namespace {

constexpr const char* kServer = "bench-server-1.0";

class Echo : public Linkora::MsgHandler
{
public:
    int32_t handle(ReplyKind, Linkora::Message& message, std::string& replyText) override
    {
        replyText = message.body;
        return 0;
    }
};

class ResultHandler : public Linkora::MsgHandler
{
public:
    explicit ResultHandler(uint32_t serial)
        : m_serial(serial)
    {
    }
    int32_t handle(ReplyKind, Linkora::Message&, std::string&) override { return 0; }
    std::string getType() const override { return "Result"; }
    uint32_t getSerial() const override { return m_serial; }

private:
    uint32_t m_serial;
};

[[noreturn]] void serve()
{
    // Also when the benchmark is killed.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    const Linkora endpoint(kServer, std::make_shared<Echo>(), Linkora::Role::Main);
    for (;;)
        if (!Linkora::pump(Linkora::kPumpIncoming))
            usleep(100);
}

void askAnotherProgram(benchmark::State& state)
{
    const pid_t server = fork();
    if (server == 0)
        serve();
    {
        Linkora endpoint("bench-1.0", nullptr, Linkora::Role::Main);
        while (!Linkora::isRunning(std::string(kServer) + "#thread"))
            usleep(1000);
        for (auto _ : state) {
            Linkora::Message message;
            message.target = kServer;
            message.body = "6*7";
            message.responseRequest = "Result";
            message.serial = Linkora::nextSerial();
            endpoint.addHandler(std::make_shared<ResultHandler>(message.serial));
            if (!endpoint.send(message, Linkora::Launch::No, 10))
                state.SkipWithError("No answer came.");
        }
    }
    kill(server, SIGKILL);
    waitpid(server, nullptr, 0);
}
BENCHMARK(askAnotherProgram)->Unit(benchmark::kMillisecond)->UseRealTime();

}
