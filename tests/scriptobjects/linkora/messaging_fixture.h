#pragma once

#include "scriptobjects/linkora/msg_handler.h"
#include "tests/scriptobjects/linkora/target_table.h"
#include <csignal>
#include <functional>
#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

using VxObjects::Linkora;
using VxObjects::ReplyKind;
using Message = Linkora::Message;

// Runs a function for each message.
class FunctionHandler : public Linkora::MsgHandler
{
public:
    using Function = std::function<int32_t(ReplyKind kind, Message& message, std::string& replyText)>;

    explicit FunctionHandler(
        Function function, std::string type = Message::kScriptType, uint32_t serial = Linkora::kAllMessages)
        : m_function(std::move(function))
        , m_type(std::move(type))
        , m_serial(serial)
    {
    }

    int32_t handle(ReplyKind kind, Message& message, std::string& replyText) override
    {
        return m_function(kind, message, replyText);
    }
    std::string getType() const override { return m_type; }
    uint32_t getSerial() const override { return m_serial; }

private:
    Function m_function;
    std::string m_type;
    uint32_t m_serial;
};

// A calculator for tests: it knows numbers and one product, and how to fail.
inline int32_t calculate(ReplyKind kind, Message& message, std::string& replyText)
{
    if (kind != ReplyKind::Request)
        return 0;
    if (message.body == "throw")
        throw std::runtime_error("thrown");
    if (message.body == "die")
        raise(SIGKILL);
    const bool isNumber = message.body.find_first_not_of("0123456789") == std::string::npos;
    const bool isKnown = isNumber || message.body == "6*7";
    replyText = isNumber ? message.body : isKnown ? "42" : "no product: " + message.body;
    return isKnown ? 0 : 32;
}

// Another program, "server-1.0", that calculates. It is there before messaging begins, so that no thread is
// caught in the middle of its work, and starts when it is told to.
class OtherProgram
{
public:
    OtherProgram()
    {
        EXPECT_EQ(pipe(m_pipe), 0);
        m_process = fork();
        if (m_process != 0)
            return;
        // Also when the test is killed.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        close(m_pipe[1]);
        char begin;
        if (read(m_pipe[0], &begin, 1) == 1) {
            const Linkora endpoint(
                "server-1.0", std::make_shared<FunctionHandler>(calculate), Linkora::Role::Main);
            for (;; usleep(1000))
                Linkora::pump(Linkora::kPumpIncoming | Linkora::kPumpOutgoing);
        }
        _exit(0);
    }
    ~OtherProgram()
    {
        kill(m_process, SIGKILL);
        waitpid(m_process, nullptr, 0);
        close(m_pipe[0]);
        close(m_pipe[1]);
    }

    uint32_t start()
    {
        EXPECT_EQ(write(m_pipe[1], "!", 1), 1);
        return static_cast<uint32_t>(m_process);
    }
    // The same for a shell.
    std::string getStartCommand() const
    {
        return "printf '!' > /proc/" + std::to_string(getpid()) + "/fd/" + std::to_string(m_pipe[1]);
    }
    void waitUntilRunning()
    {
        while (!Linkora::isRunning("server-1.0#thread"))
            usleep(1000);
    }

private:
    int m_pipe[2];
    pid_t m_process;
};

inline Message request(const std::string& target, const std::string& body)
{
    Message message;
    message.target = target;
    message.body = body;
    return message;
}

class MessagingTest : public testing::Test
{
protected:
    ~MessagingTest() override { Linkora::shutdown(); }

    // Sends and waits; answers all that came back, each as its kind and its text.
    std::string ask(Linkora& endpoint, Message message, Linkora::Launch launch = Linkora::Launch::No,
        int32_t seconds = 10)
    {
        std::string log;
        message.serial = Linkora::nextSerial();
        for (const char* kind : { "Received", "Result", "Error", "Timeout" }) {
            message.responseRequest += (message.responseRequest.empty() ? "" : " ") + std::string(kind);
            const auto note = [&log, kind](ReplyKind, Message& reply, std::string&) {
                const std::string code = reply.getHeader("Error-Code");
                log += std::string(kind) + "(" + reply.body + (code.empty() ? "" : " " + code) + ") ";
                return 0;
            };
            endpoint.addHandler(std::make_shared<FunctionHandler>(note, kind, message.serial));
        }
        endpoint.send(message, launch, seconds);
        endpoint.waitForReply(message.serial, seconds);
        endpoint.forgetSerial(message.serial);
        return log;
    }
};
