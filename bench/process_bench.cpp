/*
 * Times the event queue and the passing of messages: an event posted and run, a command posted to
 * a messenger, and a command dispatched directly at the end of a chain of supervisors.
 */
#include "framework/core/messages/message.h"
#include "framework/core/messages/message_event.h"
#include "framework/core/process/process.h"
#include "framework/core/process/process_event.h"
#include <benchmark/benchmark.h>

namespace {

using namespace Zalmo;

struct Nothing : CProcessEvent
{
    void execute() override { }
};

// Among as many events as the argument says.
void postAndRunEvent(benchmark::State& state)
{
    CProcess process;
    for (int64_t i = 0; i < state.range(0); ++i)
        process.postEvent(std::make_unique<Nothing>());
    // Each pass posts one event and runs one, so the backlog made above keeps its length.
    for (auto _ : state) {
        process.postEvent(std::make_unique<Nothing>());
        process.runOneEvent();
    }
}
BENCHMARK(postAndRunEvent)->Arg(0)->Arg(1000);

void pumpPostedMessage(benchmark::State& state)
{
    CProcess process;
    CMessenger receiver;
    const CCommandMessage command("bench/command");
    for (auto _ : state) {
        postMessageEvent(command, &receiver);
        process.processOneEvent(CProcess::kNeverWait);
    }
}
BENCHMARK(pumpPostedMessage);

void sendMessageUpTenMessengers(benchmark::State& state)
{
    CMessenger chain[10];
    // Each messenger gets the one before it as supervisor, so a message from chain[9] has chain[0]
    // at the top.
    for (int i = 1; i < 10; ++i)
        chain[i].setSupervisor(&chain[i - 1]);
    const CCommandMessage command("bench/command");
    for (auto _ : state)
        benchmark::DoNotOptimize(chain[9].dispatchMessage(command));
}
BENCHMARK(sendMessageUpTenMessengers);

} // namespace
