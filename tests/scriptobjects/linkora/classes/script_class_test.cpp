/*
 * Checks the Linkora class that scripts use to send messages, read addresses and headers, and list
 * installed programs. A message to app-1.0 goes to main's handler, which has the engine run it
 * through Linkora.onReceive, and the answer returns to the functions set on the message. Messages
 * to app-1.0#ear end in heard instead, where C++ can inspect what was really sent. After a send
 * that does not wait, a test pumps until nothing is left before it looks at heard.
 */
#include "scriptobjects/linkora/classes/corvane_handler.h"
#include "scriptobjects/linkora/classes/linkora_classes.h"
#include "standins/windows/windows_driver.h"
#include "tests/scriptobjects/linkora/messaging_fixture.h"
#include "tests/standins/engine/script_fixture.h"

namespace {

// A program that runs scripts, and an endpoint "app-1.0#ear" that keeps the last message it got.
class LinkoraClass : public ScriptTest
{
protected:
    LinkoraClass()
    {
        VxObjects::initLinkoraClasses("app-1.0", Linkora::SetUp::Now);
        main = std::make_unique<Linkora>("app-1.0",
            std::make_shared<VxObjects::LinkoraLiveObject::CorvaneHandler>(*engine), Linkora::Role::Main);
        ear = std::make_unique<Linkora>("app-1.0#ear",
            std::make_shared<FunctionHandler>([this](ReplyKind, Message& message, std::string&) {
                heard = message;
                return 0;
            }));
        // onReceive evaluates a message's body, and its value becomes the answer. In ask(), the
        // handlers run while send(5) waits, so what send() returns is pushed last: 'Result', '42',
        // undefined and true join to "Result 42  true", with two spaces where the error code is
        // missing.
        run(R"(
            Linkora.onReceive = function (message) { return eval(message.body); };
            function message(target, body, type) {
                var made = new Linkora();
                made.target = target;
                made.body = body;
                made.type = type || '';
                return made;
            }
            // What comes back for the message.
            function ask(message) {
                var log = [];
                for (let kind of ['Result', 'Error'])
                    message['on' + kind] = function (answer) {
                        log.push(kind, answer.body, answer.headers['Error-Code']);
                    };
                log.push(message.send(5));
                return log.join(' ');
            })");
    }
    ~LinkoraClass() override
    {
        // ear's handler writes to heard, which is declared last and would be destroyed first. So
        // the endpoints go here, before the classes are shut down.
        ear.reset();
        main.reset();
        VxObjects::exitLinkoraClasses();
    }

    std::unique_ptr<Linkora> main;
    std::unique_ptr<Linkora> ear;
    Message heard;
};

TEST_F(LinkoraClass, RunsMessagesAndHearsTheirResults)
{
    // What sendResult() sends is the only answer; the final 1 is not sent as well. A script error
    // arrives as the body of an Error answer, cut here at its first line break. A message kept
    // beyond its handling has lost its body, so join() leaves only the comma.
    const std::pair<const char*, const char*> cases[] = {
        { "ask(message('app-1.0', '6*7'))", "Result 42  true" },
        { "ask(message('app-1.0', \"'Größe: 😀'\"))", "Result Größe: 😀  true" },
        { "ask(message('app-1.0', 'message.sendResult(5); 1'))", "Result 5  true" },
        { "ask(message('app-1.0', '\"a.tif\".replace(/\\\\.tif$/, \"\")'))", "Result a  true" },
        { "ask(message('app-1.0', '\"1\\\\\\\\2\"'))", "Result 1\\2  true" },
        { "ask(message('app-1.0', 'message.sendResult(\"1\\\\\\\\2\")'))", "Result 1\\2  true" },
        { "ask(message('app-1.0', 'nosuch')).split('\\r')[0]", "Error Error 2: nosuch is not defined." },
        { "ask(message('app-1.0', '({ toString() { throw new Error(\"No text\") } })')).split('\\r')[0]",
            "Error Error 1: No text." },
        { "ask(message('nobody-1.0', '1'))", "Error ERROR: TARGET COULD NOT BE LAUNCHED 59 false" },
        { "var m = message('app-1.0', '1'); m.sender = 'nobody'; ask(m)", "false" },
        { "var kept; ask(message('app-1.0', 'kept = message; 1')); [kept.body, kept.headers.x].join()", "," },
    };
    for (const auto& [script, result] : cases)
        EXPECT_EQ(run(script), result) << script;
}

TEST_F(LinkoraClass, AsksOnlyForAnswersThatHaveAFunction)
{
    // The first script sets the body to a, one backslash, b. As a Corvane message it goes out with
    // the backslash doubled, as MyType it goes out unchanged, and m.body itself stays the same.
    // Once the type is MyType, onResult no longer counts and only onResultMyType asks for a
    // result.
    const struct
    {
        const char* script;
        const char* type;
        const char* body;
        const char* request;
    } cases[] = {
        { "var m = message('app-1.0#ear', 'a\\\\b'); m.send(); m.body", "Corvane", "a\\\\b", "" },
        { "m.onResult = function () {}; m.send(5)", "Corvane", "a\\\\b", "Result Processed" },
        { "m.onError = m.onReceived = m.onResult; m.send(5)", "Corvane", "a\\\\b",
            "Received Result Error Processed" },
        { "m.type = 'MyType'; m.send(5)", "MyType", "a\\b", "" },
        { "m.onResultMyType = m.onResult; m.send(5)", "MyType", "a\\b", "Result Processed" },
    };
    for (const auto& [script, type, body, request] : cases) {
        run(script);
        while (Linkora::pump(Linkora::kPumpIncoming)) { }
        EXPECT_EQ(heard.type, type) << script;
        EXPECT_EQ(heard.body, body) << script;
        EXPECT_EQ(heard.responseRequest, request) << script;
    }
    EXPECT_EQ(run("m.body"), "a\\b");
}

// An engine lives as long as its scripts wait for answers.
TEST_F(LinkoraClass, WaitsOnlyForAnswersThatMayCome)
{
    // When send(5) returns, the count of pending responses has to be 0, also for functions whose
    // answer never came, or the engine would be kept alive for nothing. The first entry names its
    // type so that the braces after it can be read as tuples.
    for (const auto& [made, answers, sent] : {
             std::tuple { "message('app-1.0', '')", "Result Error Timeout", "false" },
             { "message('nobody-1.0', '1')", "Result Timeout", "false" },
             { "message('nobody-1.0', '1')", "Result Error Timeout", "false" },
             { "message('app-1.0#ear', '1', 'Debug')", "Result Error Timeout", "true" },
             { "message('app-1.0', '1')", "Received Result Error Timeout Launched", "true" },
         }) {
        const std::string script = "var m = " + std::string(made) + "; for (let kind of '" + answers
            + "'.split(' ')) m['on' + kind] = function () {}; m.send(5) + ' ' + Linkora.pendingResponses";
        EXPECT_EQ(run(script.c_str()), sent + std::string(" 0")) << script;
    }
}

// Some are started by a process that ends at once.
TEST_F(LinkoraClass, WaitsForProgramsThatStart)
{
    const TargetTable::Installed installed({ "tool-1.0" });
    installed.table->onLaunch = [] { return 0; };
    run("var m = message('tool-1.0', '1'); m.onResult = function () {}; m.send()");
    EXPECT_EQ(installed.table->launched.size(), 1u);
    EXPECT_TRUE(VxObjects::areResponsesAwaited(*engine));
}

TEST_F(LinkoraClass, ReadsAddressesAndHeaders)
{
    // The path's second part goes behind "#" in the target, and body fills the message instead of
    // a header. The other parameters are split at the first equals sign, so sum is "a=b". An
    // address of another scheme leaves the body empty, but text that is no address throws.
    const std::pair<const char*, const char*> cases[] = {
        { "var m = new Linkora('oxbel-linkora:/app-1.0/2?body=x&Colour=red&sum=a=b'); [m.target, "
          "m.body].join()",
            "app-1.0#2,x" },
        { "var names = []; for (var name in m.headers) names.push(name + '=' + m.headers[name]); "
          "names.sort().join()",
            "Colour=red,sum=a=b" },
        { "delete m.headers.Colour; m.headers.New = 5; ['Colour' in m.headers, m.headers.New, "
          "m.headers.none].join()",
            "false,5," },
        { "m.headers === m.headers", "true" },
        { "new Linkora('http://example.org/?body=x').body", "" },
        { "try { new Linkora('no address') } catch (e) { e.number }", "19" },
        { "m.timeout = -5; m.timeout", "0" },
    };
    for (const auto& [script, result] : cases)
        EXPECT_EQ(run(script), result) << script;
    run("m.target = 'app-1.0#ear'; m.send()");
    while (Linkora::pump(Linkora::kPumpIncoming)) { }
    EXPECT_EQ(heard.getHeader("New"), "5");
    EXPECT_FALSE(heard.hasHeader("Colour"));
}

TEST_F(LinkoraClass, ListsInstalledPrograms)
{
    const TargetTable::Installed installed(
        { "app-9.0-en_us", "app-10.0-de_de", "app-9.0-de_de", "tool-3.0", "plain", "tool-1.0" });
    // Versions compare as numbers, so 10.0 is newer than 9.0. null picks the newest, 0 takes all
    // versions, 9 only that one, and a negative number sets an upper limit: -5 drops app 9.0 and
    // 10.0, -9 still includes 9.0. A second argument adds the locale, compared without regard to
    // case; with null, the newest is found for each locale. "plain" has no version and is not
    // listed.
    const std::pair<const char*, const char*> cases[] = {
        { "Linkora.getTargets()", "app,tool" },
        { "Linkora.getTargets(null)", "app-10.0,tool-3.0" },
        { "Linkora.getTargets(0)", "app-9.0,app-10.0,tool-3.0,tool-1.0" },
        { "Linkora.getTargets(-5)", "tool-3.0,tool-1.0" },
        { "Linkora.getTargets(9, null)", "app-9.0-en_us,app-9.0-de_de" },
        { "Linkora.getTargets(null, null)", "app-9.0-en_us,app-10.0-de_de,tool-3.0" },
        { "Linkora.getTargets(-9, 'DE_de')", "app-9.0-de_de" },
        { "Linkora.getSpecifier('app', 9, 'de_DE')", "app-9.0-de_de" },
        { "Linkora.getSpecifier('app', 8)", "null" },
        { "Linkora.getSpecifier('tool')", "tool-3.0" },
        { "Linkora.getDisplayName('tool-3.0')", "tool-3.0" },
        { "[Linkora.isInstalled('tool'), Linkora.isInstalled('none')].join()", "true,false" },
    };
    for (const auto& [script, result] : cases)
        EXPECT_EQ(run(script), result) << script;
}

TEST_F(LinkoraClass, HearsAnswersThatNoMessageWaitsFor)
{
    // The question is sent from C++ and has no function of its own, so the answer 42 goes to the
    // function set on the class.
    run("var heard = ''; Linkora.onResult = function (answer) { heard = answer.body; };");
    Message question = request("app-1.0", "6*7");
    question.responseRequest = "Result Error";
    main->send(question, Linkora::Launch::No);
    while (Linkora::pump(Linkora::kPumpIncoming)) { }
    EXPECT_EQ(run("heard"), "42");
}

TEST_F(LinkoraClass, TellsTheUserWhenAnAnswerMeetsAnError)
{
    // The answer did arrive, so send() still returns true; the error in the function goes to a
    // message box.
    EXPECT_EQ(
        run("var m = message('app-1.0', '1'); m.onResult = function () { nosuch(); }; m.send(5)"), "true");
    const auto boxes = WindowsDriver::takeShownMessageBoxes();
    ASSERT_EQ(boxes.size(), 1u);
    EXPECT_THAT(
        VxCore::String(boxes[0].text).toUtf8(), testing::StartsWith("Error 2: nosuch is not defined"));
}

// There is no engine left that could get the answer.
TEST_F(LinkoraClass, ForgetsAnswersOfAnEngineThatIsGone)
{
    VxScript::Engine* other = makeEngine();
    run(*other,
        "var m = new Linkora(); m.target = 'app-1.0#ear'; m.body = '1';"
        "m.onResult = m.onTimeout = function () {}; m.send()");
    // onResult and onTimeout each count as one pending response, and the count belongs to the
    // engine that sent.
    EXPECT_EQ(run(*other, "Linkora.pendingResponses"), "2");
    EXPECT_EQ(run("Linkora.pendingResponses"), "0");
    EXPECT_TRUE(VxObjects::hasPendingResponses(*other));
    other->destroy();
    EXPECT_FALSE(main->hasHandler("Result"));
    // The message itself was already sent and still reaches the ear.
    while (Linkora::pump(Linkora::kPumpIncoming)) { }
    EXPECT_EQ(heard.body, "1");
}

}
