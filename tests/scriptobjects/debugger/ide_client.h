#pragma once

#include "tests/scriptobjects/linkora/messaging_fixture.h"
#include <deque>
#include <fcntl.h>
#include <map>

// What a script IDE says to the debugger of "app-1.0", and what it hears.
class IDEClient
{
public:
    using Headers = std::vector<Message::Header>;

    explicit IDEClient(const std::string& name)
        : m_endpoint(name,
            std::make_shared<FunctionHandler>(
                [this](ReplyKind kind, Message& message, std::string&) { return receive(kind, message); }),
            Linkora::Role::Main)
    {
    }

    // The answer to a request, or the error with its code in front.
    std::string ask(const std::string& command, const Headers& headers = {}, const std::string& body = {})
    {
        return answerTo(send(command, headers, body));
    }
    // A request that is an XML element.
    std::string askXML(const std::string& element) { return answerTo(send({}, {}, element)); }

    // The same without waiting. The answer comes later, when a script has to end before.
    uint32_t send(const std::string& command, const Headers& headers, const std::string& body)
    {
        Message message;
        message.target = "app-1.0#cvst";
        message.type = "Debug";
        message.serial = Linkora::nextSerial();
        message.responseRequest = "Result Error";
        message.addHeader("ProtocolVersion", "4.5.6");
        if (!command.empty())
            message.addHeader("Command", command);
        for (const auto& [name, value] : headers)
            message.addHeader(name, value);
        message.body = body;
        m_endpoint.send(message, Linkora::Launch::No);
        return message.serial;
    }
    std::string answerTo(uint32_t serial)
    {
        pumpUntil([&] { return m_answers.contains(serial); });
        return m_answers[serial];
    }

    // A script for the program itself, as any other one sends it.
    void say(const std::string& script)
    {
        Message message;
        message.target = "app-1.0";
        message.body = script;
        m_endpoint.send(message, Linkora::Launch::No);
    }

    // The next notice: its command, what its headers say, and the first line of its text.
    std::string hear()
    {
        pumpUntil([&] { return !m_notices.empty(); });
        if (m_notices.empty())
            return "nothing";
        const Message notice = m_notices.front();
        m_notices.pop_front();
        std::string text = notice.getHeader("Command");
        for (const char* name : { "ScriptID", "CurrentLine", "Frame", "Frames", "ErrorCode", "ErrorMessage" })
            if (notice.hasHeader(name))
                text += " " + notice.getHeader(name);
        return text + " " + notice.body.substr(0, notice.body.find('\n'));
    }

private:
    template <class Condition> static void pumpUntil(Condition isMet)
    {
        for (int i = 0; i < 20'000 && !isMet(); ++i) {
            Linkora::pump(Linkora::kPumpIncoming | Linkora::kPumpOutgoing);
            usleep(1000);
        }
    }

    int32_t receive(ReplyKind kind, Message& message)
    {
        if (kind == ReplyKind::Request)
            m_notices.push_back(message);
        else if (kind == ReplyKind::Error)
            m_answers[message.serial] = message.getHeader("Error-Code") + ": " + message.body;
        else
            m_answers[message.serial] = message.body;
        return 0;
    }

    std::map<uint32_t, std::string> m_answers;
    std::deque<Message> m_notices;
    Linkora m_endpoint;
};

// A process that plays a session as the IDE and notes what it hears. It is there before messaging begins, and
// starts when it is told to.
class IDEProgram
{
public:
    // What the session answers is a transcript.
    using Session = std::function<std::string(IDEClient& ide)>;

    explicit IDEProgram(const Session& session, const std::string& name = "ide-1.0")
    {
        EXPECT_EQ(pipe(m_start), 0);
        EXPECT_EQ(pipe2(m_notes, O_NONBLOCK), 0);
        m_process = fork();
        if (m_process != 0)
            return;
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        char begin;
        if (read(m_start[0], &begin, 1) == 1) {
            IDEClient ide(name);
            const std::string notes = session(ide);
            if (write(m_notes[1], notes.data(), notes.size()) < 0)
                _exit(1);
        }
        _exit(0);
    }
    ~IDEProgram()
    {
        kill(m_process, SIGKILL);
        waitpid(m_process, nullptr, 0);
        for (int end : { m_start[0], m_start[1], m_notes[0], m_notes[1] })
            close(end);
    }

    void start() { EXPECT_EQ(write(m_start[1], "!", 1), 1); }
    bool isRunning() const
    {
        siginfo_t state {};
        return waitid(P_PID, static_cast<id_t>(m_process), &state, WEXITED | WNOHANG | WNOWAIT) == 0
            && state.si_pid == 0;
    }
    // After its end.
    std::string getNotes() const
    {
        std::string notes(65536, '\0');
        const ssize_t length = read(m_notes[0], notes.data(), notes.size());
        notes.resize(static_cast<std::size_t>(std::max<ssize_t>(length, 0)));
        return notes;
    }

private:
    int m_start[2];
    int m_notes[2];
    pid_t m_process;
};
