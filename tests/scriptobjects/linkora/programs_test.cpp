#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/diagnostics.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include "tests/scriptobjects/linkora/messaging_fixture.h"
#include <gmock/gmock.h>
#include <sys/resource.h>

using VxObjects::InterAppStream;
using VxObjects::LinkoraContext;

// Two programs that talk to each other.
class ProgramsTest : public MessagingTest
{
protected:
    OtherProgram server;
};

TEST_F(ProgramsTest, AskAndAnswer)
{
    server.start();
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    server.waitUntilRunning();
    EXPECT_EQ(ask(main, request("server-1.0", "6*7")), "Received() Result(42) ");
    EXPECT_EQ(ask(main, request("server-1.0", "6*8")), "Received() Error(no product: 6*8 32) ");
    EXPECT_EQ(ask(main, request("server-1.0#ping", "6*7")), "Received() Result(42) ") << "handed over";
}

TEST_F(ProgramsTest, NoticeWhenOneDies)
{
    server.start();
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    server.waitUntilRunning();
    Message message = request("server-1.0", "die");
    // Time is counted in whole seconds, and the message has to live until it is read.
    message.timeout = 2;
    EXPECT_EQ(ask(main, message), "Received() Timeout() ");
    EXPECT_FALSE(Linkora::isRunning("server-1.0"));
    EXPECT_EQ(ask(main, request("server-1.0", "6*7")), "Error(ERROR: LAUNCHING IS SUPPRESSED 59) ");
}

TEST_F(ProgramsTest, WaitForOneThatIsLaunched)
{
    const TargetTable::Installed installed({ "server-1.0" });
    installed.table->onLaunch = [&] { return server.start(); };
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    EXPECT_EQ(ask(main, request("server", "6*7"), Linkora::Launch::Yes), "Received() Result(42) ");
    EXPECT_EQ(installed.table->launched,
        std::vector<std::string> { "server-1.0: -specifier server-1.0 -nostartupscreen" });
}

TEST_F(ProgramsTest, WaitUntilFilesCanBeOpenedAgain)
{
    server.start();
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    server.waitUntilRunning();
    std::string answer;
    const auto note = [&](ReplyKind, Message& reply, std::string&) { return answer = reply.body, 0; };
    Message message = request("server-1.0", "6*7");
    message.responseRequest = "Result";
    message.serial = Linkora::nextSerial();
    main.addHandler(std::make_shared<FunctionHandler>(note, "Result", message.serial));

    rlimit usual;
    getrlimit(RLIMIT_NOFILE, &usual);
    const int nextFile = dup(STDIN_FILENO);
    close(nextFile);
    const rlimit none { static_cast<rlim_t>(nextFile), usual.rlim_max };
    setrlimit(RLIMIT_NOFILE, &none);
    EXPECT_TRUE(Linkora::isRunning("server-1.0"));
    EXPECT_FALSE(main.send(message, Linkora::Launch::No));
    EXPECT_TRUE(main.hasOutgoing());
    setrlimit(RLIMIT_NOFILE, &usual);

    EXPECT_TRUE(main.waitForReply(message.serial, 10));
    EXPECT_EQ(answer, "42");
}

// The first ones wait for the program, the last ones go straight to it, and two threads send and read.
TEST_F(ProgramsTest, KeepTheOrderOfMessages)
{
    constexpr int kCount = 400;

    const TargetTable::Installed installed({ "server-1.0" });
    installed.table->onLaunch = [&] { return server.start(); };
    int next = 0;
    const auto note = [&](ReplyKind kind, Message& reply, std::string&) {
        if (kind != ReplyKind::Result)
            return 0;
        EXPECT_EQ(reply.body, std::to_string(next++));
        return 0;
    };
    Linkora main("app-1.0", std::make_shared<FunctionHandler>(note), Linkora::Role::Main);
    for (int i = 0; i < kCount; ++i) {
        Message message = request("server-1.0", std::to_string(i));
        message.responseRequest = "Result";
        main.send(message, Linkora::Launch::Yes);
    }
    for (int wait = 0; next < kCount && wait < 10'000; ++wait) {
        Linkora::pump(Linkora::kPumpIncoming | Linkora::kPumpOutgoing);
        usleep(1000);
    }
    EXPECT_EQ(next, kCount);
    EXPECT_EQ(installed.table->launched.size(), 1u);
}

TEST_F(ProgramsTest, TellEachOtherHowTheyAre)
{
    const TargetTable::Installed installed({ "app-1.0", "tool-1.0" });
    server.start();
    const Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    server.waitUntilRunning();
    for (const auto& [target, key, answer] : {
             std::tuple { "server-1.0", "", "ECHO_RESPONSE" },
             { "server-1.0#any", "NOTHING", "UNDEFINED" },
             { "server-1.0", "FWDMESSAGES=app-1.0", "app-1.0" },
             { "server-1.0", "FWDMESSAGES", "app-1.0" },
             { "server-1.0", "COLOR=red", "Timeout" },
             { "app-1.0", "STATUS", "IDLE" },
             { "app-1.0", "MAIN", "MAIN" },
             { "app-1.0", "COLOR=red", "Timeout" },
             { "tool-1.0", "STATUS", "ISNOTRUNNING" },
             { "nobody-1.0", "STATUS", "ISNOTINSTALLED" },
             { "", "STATUS", "INVALIDSPEC" },
         })
        EXPECT_EQ(Linkora::queryStatus(target, key, 1), answer) << target << " " << key;

    const std::string info = Linkora::queryStatus("server-1.0", "INFO", 2, "thread");
    EXPECT_TRUE(info.starts_with("/server-1.0;1;server-1.0;")) << info;
    EXPECT_NE(info.find("/server-1.0/thread/ping/FWDMESSAGES;1;FWDMESSAGES;app-1.0;\n"), info.npos) << info;
}

// An answer that comes to where questions are answered would be answered, too, and so on.
TEST_F(ProgramsTest, DoNotTalkToThemselves)
{
    const Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    Message question = request("app-1.0#thread", "");
    question.sender = question.target;
    question.type = "ping";
    question.addHeader("ECHO_REQUEST", "STATUS");
    EXPECT_TRUE(InterAppStream::send(question.target, *question.toText()));
    // Each answer has a number.
    const uint32_t serial = Linkora::nextSerial();
    usleep(300'000);
    EXPECT_EQ(Linkora::nextSerial(), serial + 1);
}

TEST_F(ProgramsTest, LetOthersWatchTheirMessages)
{
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    InterAppStream monitor("monitor-1.0");
    EXPECT_EQ(Linkora::queryStatus("app-1.0", "FWDMESSAGES=monitor-1.0", 1), "monitor-1.0");
    Message message = request("app-1.0", "1");
    main.send(message, Linkora::Launch::No);
    EXPECT_EQ(Linkora::queryStatus("app-1.0", "FWDMESSAGES=", 1), "Timeout");
    main.send(message, Linkora::Launch::No);

    Message note;
    note.fromText(monitor.readOne().value_or(""));
    EXPECT_EQ(note.getHeader("Command"), "FWDMESSAGES");
    EXPECT_EQ(note.getHeader("MsgRoot"), "/messages/app-1.0/app-1.0/in");
    EXPECT_TRUE(note.body.ends_with("];added;\n")) << note.body;
    EXPECT_FALSE(monitor.hasPending());
}

TEST_F(ProgramsTest, LetOthersWatchWhatWaits)
{
    const TargetTable::Installed installed({ "server-1.0" });
    installed.table->onLaunch = [&] { return server.start(); };
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    InterAppStream monitor("monitor-1.0");
    EXPECT_EQ(Linkora::queryStatus("app-1.0", "FWDMESSAGES=monitor-1.0", 1), "monitor-1.0");
    EXPECT_EQ(ask(main, request("server-1.0", "6*7"), Linkora::Launch::Yes), "Received() Result(42) ");

    std::string notes;
    while (const auto text = monitor.readOne()) {
        Message note;
        note.fromText(*text);
        if (note.getHeader("MsgRoot").ends_with("/out"))
            notes += note.body.substr(note.body.rfind("];") + 2);
    }
    // The program may listen before the message is tried again. That is another thread's note.
    EXPECT_THAT(notes, testing::MatchesRegex("(added;\n|added;\nrequeued;\n|requeued;\nadded;\n)picked;\n"));
}

TEST_F(ProgramsTest, AreBusyWhenTheyHaveNotPumpedForLong)
{
    const Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    const auto status = [] { return Linkora::queryStatus("app-1.0", "STATUS", 1); };
    for (int i = 0; i < 3; ++i) {
        usleep(12'000);
        EXPECT_FALSE(Linkora::pump(Linkora::kPumpIncoming));
    }
    EXPECT_EQ(status(), "IDLE");
    for (int wait = 0; wait < 5'000 && status() != "BUSY"; ++wait)
        usleep(1000);
    EXPECT_EQ(status(), "BUSY");
}

TEST_F(ProgramsTest, DescribeThemselves)
{
    Linkora main("app-1.0", std::make_shared<FunctionHandler>(calculate), Linkora::Role::Main);
    Message message = request("app-1.0", "first;line\nsecond");
    message.addHeader("Colour", "red");
    message.addHeader("a;b", "c\nd");
    main.send(message, Linkora::Launch::No);
    const std::string entries = Linkora::diagnostics(Linkora::Form::Entries);
    const std::string path = "/app-1.0/instances/app-1.0";
    for (const std::string& line : {
             path + ";1;app-1.0;(main, init() hasn't been called);\n",
             path + "/in/msg" + std::to_string(message.serial) + "/headers/Colour;0;Colour;red;\n",
             path + "/handler/Corvane;0;Corvane;for all messages;\n",
         })
        EXPECT_NE(entries.find(line), entries.npos) << line << entries;
    const std::string text = Linkora::diagnostics(Linkora::Form::Human);
    EXPECT_NE(text.find("\n\t\t\t\t\t\tText = first\n"), text.npos) << text;
    EXPECT_NE(text.find("\n\n\tInstances: 1\n"), text.npos) << text;
    EXPECT_NE(text.find("\t\t\t\t\t\ta b = c d\n"), text.npos) << text;
}

TEST_F(ProgramsTest, StartOnAThreadOfTheirOwn)
{
    const TargetTable::Installed installed({ "app-1.0" });
    EXPECT_TRUE(Linkora::initialize("app", Linkora::SetUp::OnThread));
    EXPECT_FALSE(Linkora::initialize("app", Linkora::SetUp::OnThread));
    const Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    EXPECT_EQ(LinkoraContext::getDefault()->getThread().getStreamName(), "app-1.0#thread");
    EXPECT_TRUE(Linkora::queryStatus("app-1.0", "SETUPTIME", 1).starts_with("thread="));
}

TEST(DiagnosticsEntry, IsReadOrRefused)
{
    std::string_view text = "/ctx/name;0;Name;app;\n/a;1;Label;cut;off\n/b;2;No;x;\n";
    const auto first = VxObjects::parseEntry(text);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->path + first->label + first->value, "/ctx/nameNameapp");
    EXPECT_FALSE(first->hasChildren);
    EXPECT_EQ(VxObjects::parseEntry(text)->value, "cut");
    for (std::string_view refused : { text, std::string_view("/b;0;No"), std::string_view(";0;No;x;"),
             std::string_view("/b;0;;x;"), std::string_view() })
        EXPECT_FALSE(VxObjects::parseEntry(refused));
}
