/*
 * Checks how endpoints exchange messages within a program and between programs: delivery, errors,
 * timeouts, signatures, names, and the queue underneath. What arrives on an InterAppStream waits
 * until Linkora::pump() or processIncoming() passes it to the handler for its type and serial.
 * Several tests write to InterAppStream directly to bring in text that an endpoint would not send.
 * The main endpoint brings the shared LinkoraContext with it and takes it away, so tests that use
 * the context create that endpoint first.
 */
#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/transport/inter_app_stream.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include "scriptobjects/linkora/transport/message_queue.h"
#include "tests/scriptobjects/linkora/messaging_fixture.h"

using VxObjects::InterAppStream;
using VxObjects::LinkoraContext;
using VxObjects::MessageQueue;

using EndpointTest = MessagingTest;

TEST_F(EndpointTest, AnswersWithinAProgram)
{
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    Linkora calculator("app-1.0#work", std::make_shared<FunctionHandler>(calculate));
    // 6*7 comes back as a result and 6*8 as an error with its own code; an exception becomes an
    // error answer too, instead of leaving the endpoint.
    for (const auto& [body, answers] : {
             std::pair { std::string("6*7"), "Received() Result(42) " },
             { "6*8", "Received() Error(no product: 6*8 32) " },
             { "throw", "Received() Error(Exception -29) " },
             // Too large for an answer that quotes it.
             { std::string(Message::kLargestBody, 'x'),
                 "Received() Error(ERROR: CAN'T STREAM MESSAGE TO STRING 32) " },
         })
        EXPECT_EQ(ask(main, request("app-1.0#work", body)), answers);
}

TEST_F(EndpointTest, KeepsItsHandlerWhateverTheSerial)
{
    Linkora main("app-1.0", std::make_shared<FunctionHandler>(calculate), Linkora::Role::Main);
    // Handlers can be forgotten by serial, so a message whose serial equals kAllMessages must not
    // take the general handler with it.
    for (const uint32_t serial : { 0u, 1u, Linkora::kAllMessages }) {
        Message message = request("app-1.0", "1");
        message.serial = serial;
        main.send(message, Linkora::Launch::No);
        while (Linkora::pump(Linkora::kPumpIncoming)) { }
        EXPECT_TRUE(main.hasHandler("Corvane")) << serial;
    }
}

// An answer to a program that has ended would be taken for that to another message.
TEST_F(EndpointTest, SendsItselfOnlyRequestsUnderItsUsualName)
{
    Linkora main("app_p7-1.0", nullptr, Linkora::Role::Main);
    // The endpoint's own name differs from the plain one, so it has to recognise plainName to know
    // that app-1.0 means itself.
    LinkoraContext::getDefault()->plainName = "app-1.0";
    for (const auto& [type, isOwn] : { std::pair { "Result", false }, { "Corvane", true } }) {
        Message message = request("app-1.0", "1");
        message.type = type;
        EXPECT_EQ(main.send(message, Linkora::Launch::No), isOwn) << type;
        EXPECT_EQ(main.hasIncoming(), isOwn) << type;
    }
}

TEST_F(EndpointTest, TellsTheSenderWhyNothingWasSent)
{
    const TargetTable::Installed installed({ "tool-3.0" });
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    EXPECT_EQ(ask(main, request(std::string(300, 'a'), "1")), "Error(ERROR: INVALID SPECIFIER 59) ");
    EXPECT_EQ(ask(main, request("tool", "1")), "Error(ERROR: LAUNCHING IS SUPPRESSED 59) ");
    EXPECT_EQ(ask(main, request("nobody", "1"), Linkora::Launch::Yes),
        "Error(ERROR: TARGET COULD NOT BE LAUNCHED 59) ");
    EXPECT_EQ(ask(main, request("app-1.0", std::string(Message::kLargestBody + 1, '1'))),
        "Error(ERROR: CAN'T STREAM MESSAGE TO STRING 59) ");
    // Nothing refused may stay queued. The empty message to tool is refused before a launch, so
    // the list of launches holds only the try for nobody.
    EXPECT_FALSE(main.hasOutgoing());
    Message empty = request("tool", "");
    EXPECT_FALSE(main.send(empty, Linkora::Launch::Yes));
    EXPECT_EQ(
        installed.table->launched, std::vector<std::string> { "nobody: -specifier nobody -nostartupscreen" });
}

TEST_F(EndpointTest, HearsWhenTimeIsOver)
{
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    // Accepts messages that nobody reads, so only the timeout can end the wait.
    const InterAppStream deaf("deaf-1.0");
    Message message = request("deaf-1.0", "1");
    message.timeout = 1;
    EXPECT_EQ(ask(main, message), "Timeout() ");
    // app-1.0 itself runs but has no such endpoint; that too ends as a timeout, not as a failed
    // launch.
    message.target = "app-1.0#nobody";
    EXPECT_EQ(ask(main, message, Linkora::Launch::Yes), "Timeout() ");
}

TEST_F(EndpointTest, GivesUpOnAProgramThatNeverListens)
{
    const TargetTable::Installed installed({ "tool-3.0" });
    // The test's own process stands for the launched program: it is alive but never serves
    // tool-3.0.
    installed.table->onLaunch = [] { return getpid(); };
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    Message message = request("tool-3.0", "1");
    // The stamp makes the message look as if it had been queued for 600 seconds, so the endpoint
    // gives up without a real wait.
    message.addHeader("QUEUESTAMP", std::to_string(VxObjects::nowSeconds() - 600));
    EXPECT_EQ(ask(main, message, Linkora::Launch::Yes), "Timeout() ");
    EXPECT_FALSE(main.hasOutgoing());

    // One that ends as soon as it is launched.
    installed.table->onLaunch = [] {
        // _exit() ends the child without running the test program's cleanup, and waitpid() makes
        // sure that the child has ended before its process id is returned.
        const pid_t process = fork();
        if (process == 0)
            _exit(1);
        waitpid(process, nullptr, 0);
        return process;
    };
    // Without the old stamp, the timeout of 1 second has to end the wait.
    message.removeHeader("QUEUESTAMP");
    message.timeout = 1;
    EXPECT_EQ(ask(main, message, Linkora::Launch::Yes), "Timeout() ");

    // Nor does it wait for other answers to what was never sent.
    message.addHeader("QUEUESTAMP", std::to_string(VxObjects::nowSeconds() - 600));
    message.serial = Linkora::nextSerial();
    // The handler waits for a result under this serial. The failed send has to release it, or
    // waitForReply() would still have something to wait for.
    main.addHandler(std::make_shared<FunctionHandler>(calculate, "Result", message.serial));
    EXPECT_FALSE(main.send(message, Linkora::Launch::Yes));
    EXPECT_TRUE(main.waitForReply(message.serial, 10));
}

// An unsigned message reaches no handler; its sender learns that.
TEST_F(EndpointTest, RefusesWhatIsNotSigned)
{
    const TargetTable::Installed installed({ "old-1.0" });
    // This record says that old-1.0 signs nothing, so its unsigned message is accepted.
    installed.table->records[0].messageDigest = false;
    std::string log;
    const auto note = [&](ReplyKind kind, Message& message, std::string&) {
        log += message.sender + ":" + message.body + message.getHeader("Error-Code") + " ";
        return 0;
    };
    Linkora main("app-1.0", std::make_shared<FunctionHandler>(note), Linkora::Role::Main);

    Message message = request("app-1.0", "1");
    message.responseRequest = "Error";
    for (const char* sender : { "app-1.0", "old-1.0" }) {
        message.sender = sender;
        const std::string text = *message.toText();
        // The signature is the first line. The first text lacks it; the second keeps it but has
        // its body changed from 1 to 2, so the two no longer fit.
        InterAppStream::send("app-1.0", text.substr(text.find('\n') + 1));
        InterAppStream::send("app-1.0", text.substr(0, text.size() - 1) + "2");
    }
    while (Linkora::pump(Linkora::kPumpIncoming)) { }
    // Both texts from app-1.0 are refused, and the two errors come back behind the messages
    // already waiting. The changed one from old-1.0 does not appear with its body 2 either.
    EXPECT_EQ(log, "old-1.0:1 app-1.0:ERROR: MESSAGE REJECTED53 app-1.0:ERROR: MESSAGE REJECTED53 ");
}

TEST_F(EndpointTest, WaitsOnWhenAnAnswerIsForged)
{
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    // The :: is needed because the new variable already hides the function request() in its own
    // initialiser. The message is never sent; only its serial is used.
    Message request = ::request("app-1.0#deaf", "1");
    request.serial = Linkora::nextSerial();
    main.addHandler(std::make_shared<FunctionHandler>(calculate, "Result", request.serial));
    for (const char* type : { "Result", "Error", "Timeout", "Processed" }) {
        Message forged = ::request("app-1.0", "1");
        forged.sender = "app-1.0#deaf";
        forged.type = type;
        forged.serial = request.serial;
        const std::string text = *forged.toText();
        InterAppStream::send("app-1.0", text.substr(text.find('\n') + 1));
    }
    while (Linkora::pump(Linkora::kPumpIncoming)) { }
    EXPECT_TRUE(main.findHandler("Result", request.serial));
}

TEST_F(EndpointTest, KeepsItsNameWhenTheNewOneIsTaken)
{
    Linkora first("app_1-1.0");
    Linkora second("app-1.0", nullptr, Linkora::Role::Main);
    // A taken name and an empty one leave the endpoint as it was, still served under the old name.
    for (const char* name : { "app_1-1.0", "" }) {
        second.listenAs(name);
        EXPECT_EQ(second.getName(), "app-1.0");
        EXPECT_TRUE(InterAppStream::isServed("app-1.0"));
    }
    second.listenAs("other-1.0");
    EXPECT_EQ(second.getName(), "other-1.0");
    // A name comes with these three streams, and renaming has to move them together.
    for (const std::string part : { "", "#ping", "#thread" }) {
        EXPECT_FALSE(InterAppStream::isServed("app-1.0" + part)) << part;
        EXPECT_TRUE(InterAppStream::isServed("other-1.0" + part)) << part;
    }
}

TEST_F(EndpointTest, KeepsOneHandlerForATypeAndASerial)
{
    const auto handler = [](const char* type, uint32_t serial) {
        return std::make_shared<FunctionHandler>(calculate, type, serial);
    };
    Linkora endpoint("app-1.0");
    const auto all = handler("Corvane", Linkora::kAllMessages);
    const auto seven = handler("Corvane", 7);
    endpoint.addHandler(all);
    // Without a handler for serial 7, the one for all messages serves. Once there is one, it goes
    // first, and an empty type finds it by the serial alone.
    EXPECT_EQ(endpoint.findHandler("Corvane", 7), all);
    endpoint.addHandler(seven);
    EXPECT_EQ(endpoint.findHandler("Corvane", 7), seven);
    EXPECT_EQ(endpoint.findHandler("", 7), seven);
    EXPECT_EQ(endpoint.findHandler("Corvane"), all);
    EXPECT_EQ(endpoint.findHandler("Debug"), nullptr);

    const auto other = handler("Corvane", Linkora::kAllMessages);
    endpoint.addHandler(other);
    EXPECT_EQ(endpoint.findHandler("Corvane"), other);
    // Only the local variable still holds the replaced handler, so the endpoint has let go of it.
    EXPECT_EQ(all.use_count(), 1);
    EXPECT_FALSE(endpoint.forgetSerial(Linkora::kAllMessages));
    EXPECT_TRUE(endpoint.forgetSerial(7));
    EXPECT_EQ(endpoint.findHandler("Corvane", 7), other);
}

TEST_F(EndpointTest, MayGoWhileItHandlesAMessage)
{
    auto main = std::make_unique<Linkora>("app-1.0", nullptr, Linkora::Role::Main);
    int handled = 0;
    main->addHandler(std::make_shared<FunctionHandler>([&](ReplyKind, Message&, std::string&) {
        // The handler destroys its own endpoint and then still uses its captures, so the caller
        // must keep the handler alive until it returns.
        main.reset();
        return ++handled;
    }));
    for (int i = 0; i < 2; ++i) {
        Message message = request("app-1.0", "1");
        message.responseRequest = "Error Result";
        main->send(message, Linkora::Launch::No);
    }
    EXPECT_TRUE(Linkora::pump(Linkora::kPumpIncoming));
    // The second message waits behind the first and goes with the endpoint.
    EXPECT_EQ(handled, 1);
    // Messaging began with it and went with it.
    EXPECT_EQ(LinkoraContext::getDefault(), nullptr);
    const Linkora next("app-1.0", nullptr, Linkora::Role::Main);
    EXPECT_EQ(Linkora::mainEndpointName(), "app-1.0");
}

TEST_F(EndpointTest, GivesACopyOfAProgramANameOfItsOwn)
{
    std::vector<std::unique_ptr<Linkora>> copies;
    std::string names;
    for (int i = 0; i < 10; ++i) {
        // The copies stay in the vector so that their names stay taken. After the plain name and
        // eight numbered ones, the tenth copy gets a name under which nobody can reach it.
        copies.push_back(std::make_unique<Linkora>("app-1.0"));
        names += copies.back()->getName() + " ";
    }
    EXPECT_EQ(names,
        "app-1.0 app_1-1.0 app_2-1.0 app_3-1.0 app_4-1.0 app_5-1.0 app_6-1.0 app_7-1.0 app_8-1.0 "
        "app_unreachable-1.0 ");
    EXPECT_FALSE(copies.back()->isReachable());
}

// What has begun stays, and so do answers.
TEST_F(EndpointTest, HandsOverTheNameForWhichItStandsIn)
{
    const auto waitUntil = [](const auto& isSo) {
        for (int wait = 0; wait < 5000 && !isSo(); ++wait)
            usleep(1000);
        return isSo();
    };
    const auto isServed = [] { return InterAppStream::isServed("app-1.0"); };
    const auto send = [](const char* body) {
        Message message = request("app-1.0", body);
        message.sender = "other-1.0";
        message.responseRequest = "Received Result";
        return InterAppStream::send("app-1.0", *message.toText());
    };
    std::string heard;
    const auto note = [&heard](ReplyKind, Message& message, std::string&) {
        heard += message.body + " ";
        return 0;
    };
    const Linkora main("app_p7-1.0", nullptr, Linkora::Role::Main);
    Linkora standIn("", std::make_shared<FunctionHandler>(note));
    standIn.standInFor("app-1.0");
    EXPECT_FALSE(isServed()) << "it works for nobody";
    LinkoraContext::getDefault()->staysForOthers = true;
    EXPECT_TRUE(waitUntil(isServed));
    EXPECT_EQ(Linkora::queryStatus("app-1.0", "STATUS", 2), "IDLE");
    for (const char* body : { "first", "second" }) {
        EXPECT_TRUE(send(body));
        // Taken in without being handled. The later Dispatch::Yes then handles only "first" and
        // leaves "second" waiting.
        standIn.processIncoming(Linkora::Dispatch::No);
    }
    standIn.processIncoming(Linkora::Dispatch::Yes);

    auto claim = std::make_unique<InterAppStream>("app-1.0#ping");
    // Runs until a send fails because app-1.0 is no longer served. Several copies of "third" may
    // get through, so the loop below adds a body only when it differs from the last.
    while (send("third")) { }
    std::string handedOver;
    EXPECT_TRUE(waitUntil([] { return !InterAppStream::isServed("app-1.0#thread"); }));
    while (const auto text = claim->readOne()) {
        Message message;
        message.fromText(*text);
        EXPECT_EQ(message.target + message.sender + message.digestStatus, "app-1.0other-1.0");
        if (!handedOver.ends_with(message.body))
            handedOver += " " + message.body;
    }
    EXPECT_EQ(handedOver, " second third");
    claim.reset();
    EXPECT_TRUE(waitUntil(isServed));
    EXPECT_TRUE(send("fourth"));
    EXPECT_FALSE(standIn.stopStandingIn()) << "there is something to do";
    standIn.processIncoming(Linkora::Dispatch::Yes);
    EXPECT_EQ(heard, "first fourth ");
    EXPECT_TRUE(standIn.stopStandingIn());
    EXPECT_FALSE(isServed());
}

TEST_F(EndpointTest, TellsTheSenderWhatItLeavesUndone)
{
    InterAppStream ear("ear-1.0");
    auto main = std::make_unique<Linkora>("app-1.0", nullptr, Linkora::Role::Main);
    Message message = request("app-1.0", "1");
    message.sender = "ear-1.0";
    message.responseRequest = "Result Error";
    EXPECT_TRUE(InterAppStream::send("app-1.0", *message.toText()));
    main.reset();
    Message answer;
    // Without an answer the text is empty and the comparison fails, instead of an empty optional
    // being read.
    answer.fromText(ear.readOne().value_or(""));
    EXPECT_EQ(answer.type + " " + answer.body, "Error ERROR: TARGET HAS ENDED");
}

TEST_F(EndpointTest, LetsRequestsWaitForTheWorkOfItsProgram)
{
    std::string heard;
    const auto note = [&heard](ReplyKind, Message& message, std::string&) {
        heard += message.body + " ";
        return 0;
    };
    Linkora main("app-1.0", std::make_shared<FunctionHandler>(note), Linkora::Role::Main);
    bool isWorking = true;
    main.getContext()->holdsRequests = [&isWorking] { return isWorking; };
    const auto send = [&](const char* body, const char* type) {
        Message message = request("app-1.0", body);
        message.type = type;
        main.send(message, Linkora::Launch::No);
    };
    send("first", "Corvane");
    send("own", "Mine");
    send("answer", "Result");
    EXPECT_TRUE(main.hasIncoming());
    // The program is at work, so only the answer passes; the two held requests no longer count as
    // incoming.
    Linkora::pump(Linkora::kPumpIncoming);
    EXPECT_EQ(heard, "answer ");
    EXPECT_FALSE(main.hasIncoming());
    // Dispatch::Held lets "first" through during the work, but "own" waits until the work is over.
    main.processIncoming(Linkora::Dispatch::Held);
    EXPECT_EQ(heard, "answer first ");
    isWorking = false;
    Linkora::pump(Linkora::kPumpIncoming);
    EXPECT_EQ(heard, "answer first own ");
}

TEST_F(EndpointTest, OnlySendsWhatNeedsNoAnswerWithoutAName)
{
    const TargetTable::Installed installed({ "tool-3.0" });
    // A shared_ptr cannot be made from 9, so the braces give nine empty pointers. Once opened, the
    // nine streams use up app-1.0 and its eight numbered variants, and main is left without a
    // name.
    std::vector<std::shared_ptr<InterAppStream>> others { 9 };
    for (auto& stream : others)
        stream = InterAppStream::openStream("app-1.0");
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    const InterAppStream ear("ear-1.0");
    Message message = request("ear-1.0", "1");
    EXPECT_EQ(ask(main, message), "Error(ERROR: SENDER CANNOT BE REACHED 59) ");
    EXPECT_FALSE(ear.hasPending());
    EXPECT_EQ(ask(main, request("tool-3.0", "1"), Linkora::Launch::Yes),
        "Error(ERROR: TARGET COULD NOT BE LAUNCHED 59) ");
    EXPECT_TRUE(installed.table->launched.empty());
    // This message asks for no answer, so it may go out without a name to answer to.
    EXPECT_TRUE(main.send(message, Linkora::Launch::No));
    EXPECT_TRUE(ear.hasPending());
}

TEST_F(EndpointTest, KnowsHowItsProgramWasLaunched)
{
    const Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    for (const auto& [parameters, isQuiet] :
        { std::pair { "-specifier app-1.0 -nostartupscreen", true }, { "-specifier app-1.0", false } }) {
        LinkoraContext::getDefault()->getThread().setValue("LAUNCHPARAMS", parameters);
        EXPECT_EQ(Linkora::launchParameters(), parameters);
        EXPECT_EQ(Linkora::startedWithoutStartupScreen(), isQuiet) << parameters;
    }
}

TEST_F(EndpointTest, HasQuestionsAnsweredByItsApplication)
{
    const Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    VxObjects::LinkoraThread& thread = LinkoraContext::getDefault()->getThread();
    EXPECT_TRUE(thread.setHandler("PRODUCT", std::make_shared<FunctionHandler>(calculate)));
    EXPECT_FALSE(thread.setHandler("", std::make_shared<FunctionHandler>(calculate)));
    // An error and an exception both look like a missing answer to the one who asks: Timeout.
    for (const auto& [body, answer] :
        { std::pair { "6*7", "42" }, { "6*8", "Timeout" }, { "throw", "Timeout" } })
        EXPECT_EQ(Linkora::queryStatus("app-1.0", "PRODUCT", 1, body), answer) << body;

    // Written on the messaging thread and read here, hence atomic.
    std::atomic<int> idleTimes = 0;
    const auto count = [&](ReplyKind kind, Message& message, std::string&) {
        idleTimes += kind == ReplyKind::Idle && message.type == "Idle";
        return 0;
    };
    thread.setHandler("Idle", std::make_shared<FunctionHandler>(count));
    while (idleTimes < 2)
        usleep(1000);
    // Setting a value replaces the handler. That handler refers to idleTimes, which is destroyed
    // before main, so it has to go before the test ends.
    thread.setValue("Idle", "");
    EXPECT_EQ(thread.handlerOf("Idle"), nullptr);
}

TEST_F(EndpointTest, TellsItsMonitorOnceThatAMessageWaits)
{
    const TargetTable::Installed installed({ "tool-3.0" });
    // A live process that never listens keeps the message waiting, so it goes back into the queue.
    installed.table->onLaunch = [] { return getpid(); };
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    std::atomic<int> notes = 0;
    const auto count = [&](ReplyKind, Message& note, std::string&) {
        notes += note.body.ends_with(";requeued;\n");
        return 0;
    };
    main.addHandler(std::make_shared<FunctionHandler>(count, "FWDMESSAGES"));
    Message message = request("tool-3.0", "1");
    main.send(message, Linkora::Launch::Yes);
    while (notes == 0)
        usleep(1000);
    for (int pass = 0; pass < 3; ++pass)
        main.sendOutgoing();
    EXPECT_EQ(notes, 1);
    // The handler refers to notes, which is destroyed before main.
    main.removeHandler("FWDMESSAGES");
}

TEST(MessageQueue, GivesMessagesInOrderWhileTheyLive)
{
    MessageQueue queue;
    Message message;
    EXPECT_FALSE(queue.add(message));
    message.target = message.sender = "a";
    const auto add = [&](const char* type, uint64_t timeout, int64_t age) {
        message.type = type;
        message.timeout = timeout;
        message.timestamp = VxObjects::nowSeconds() - age;
        ++message.serial;
        queue.add(message);
    };
    // The serials run from 1 to 4. Number 2 is 6 seconds old with a timeout of 5 and has expired;
    // number 3 has timeout 0 and does not expire even after 500 seconds. Number 1 is a placeholder
    // that pick() passes over.
    add("Ignore", 100, 0);
    add("Corvane", 5, 6);
    add("Corvane", 0, 500);
    add("Corvane", 5, 0);
    EXPECT_EQ(queue.pick()->serial, 3u);
    EXPECT_EQ(queue.pick()->serial, 4u);
    EXPECT_FALSE(queue.pick());
    const auto expired = queue.takeExpired();
    ASSERT_EQ(expired.size(), 1u);
    EXPECT_EQ(expired[0].serial, 2u);
    // The placeholder keeps the queue from being empty without counting as a message.
    EXPECT_FALSE(queue.hasMessage());
    queue.removePlaceholder(1);
    EXPECT_TRUE(queue.isEmpty());
}

// The next second may begin just after a message was sent.
TEST(MessageQueue, GivesMessagesTheirWholeTime)
{
    MessageQueue queue;
    Message message = request("app-1.0", "1");
    message.sender = "app-1.0";
    message.timeout = 1;
    // Stamps are whole seconds: a message sent at 10.9 bears 10 and looks a second old at 11.0.
    // Counted from the stamp, its time would be over at once, so the expiry has to lie a full
    // second after it was added.
    message.timestamp = VxObjects::nowSeconds() - 1;
    const double start = VxObjects::nowMilliseconds();
    queue.add(std::move(message));
    EXPECT_GE(queue.getAll().front().expiry, start + 1000);
}

TEST(MessageQueue, IsFullWhileItsMessagesTakeTooMuchMemory)
{
    MessageQueue queue;
    Message large = request("app-1.0", std::string(2 * Message::kLargestBody, ' '));
    large.sender = "app-1.0";
    queue.add(std::move(large));
    EXPECT_TRUE(queue.isFull());
    queue.pick();
    EXPECT_FALSE(queue.isFull());
}
