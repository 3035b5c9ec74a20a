/*
 * Times text sent between two sockets of this machine, with both ends served in turn by one
 * thread.
 */
#include "scriptobjects/network/socket.h"
#include "standins/engine/error.h"
#include <benchmark/benchmark.h>

namespace {

// From one end to the other through this machine, as scripts read and write it.
void SocketCarriesAMegabyte(benchmark::State& state)
{
    VxObjects::Socket listener, sender, receiver;
    int port = 42000;
    // Tries ports upwards from 42000 until one can be listened on.
    while (listener.listen(port) != VxCore::kDone)
        ++port;
    sender.open(VxCore::String("127.0.0.1:" + std::to_string(port)));
    while (!listener.accept(receiver)) { }

    const VxCore::String block(std::u16string(10000, u'x'));
    constexpr std::size_t kMegabyte = 1000000;
    for (auto _ : state) {
        // Blocks of 10,000 characters make 100 rounds of write and read for each iteration.
        for (std::size_t received = 0; received < kMegabyte; received += block.length()) {
            int sent = 0;
            VxCore::String text;
            sender.write(block, sent);
            receiver.read(text, VxObjects::Socket::Amount::Characters, block.length());
        }
    }
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * kMegabyte));
}
BENCHMARK(SocketCarriesAMegabyte)->Unit(benchmark::kMillisecond);

}
