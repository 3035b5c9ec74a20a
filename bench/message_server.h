/*
 * Runs a second process that answers messages, for benchmarks that need a partner. The constructor
 * forks; the child stays in serve() and pumps messages for good, while the parent goes on, calls
 * waitUntilReady() before it sends anything, and kills the child in the destructor.
 */
#pragma once

#include "scriptobjects/linkora/msg_handler.h"
#include <csignal>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

// Another program, which sends each message's own text back.
class MessageServer
{
public:
    static constexpr const char* kName = "bench-server-1.0";

    // The process that asks must not have any messaging yet.
    MessageServer()
        : m_process(fork())
    {
        // In the child fork() returns 0, and serve() never returns, so the child does not run the
        // benchmark a second time.
        if (m_process == 0)
            serve();
    }
    ~MessageServer()
    {
        kill(m_process, SIGKILL);
        // Collects the killed child, which would otherwise remain as a zombie.
        waitpid(m_process, nullptr, 0);
    }
    // A copy would kill and wait for the same process again.
    MessageServer(const MessageServer&) = delete;
    MessageServer& operator=(const MessageServer&) = delete;

    void waitUntilReady() const
    {
        while (!VxObjects::Linkora::isRunning(std::string(kName) + "#thread"))
            usleep(1000);
    }

private:
    class Echo : public VxObjects::Linkora::MsgHandler
    {
    public:
        int32_t handle(
            VxObjects::ReplyKind, VxObjects::Linkora::Message& message, std::string& replyText) override
        {
            replyText = message.body;
            return 0;
        }
    };

    [[noreturn]] static void serve()
    {
        // Also when the benchmark is killed.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        using VxObjects::Linkora;
        // Made in the child, after the fork, so the messaging belongs to this process alone.
        const Linkora endpoint(kName, std::make_shared<Echo>(), Linkora::Role::Main);
        for (;;)
            if (!Linkora::pump(Linkora::kPumpIncoming))
                usleep(100);
    }

    const pid_t m_process;
};
