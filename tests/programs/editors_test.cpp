/*
 * Runs several editors as separate programs and checks how they find, ask, start and outlive each
 * other by the messages of their scripts. Most tests keep one editor running, wait until it has
 * its name, and then let short-lived editors ask it and compare what these print. The editors
 * share a home folder, the one in DIRIVO_HOME unless a test gives its own, and with it their
 * names: the first gets "lumivorex-110.064", the next "lumivorex_1-110.064". So a test has to know
 * who holds a name before it sends, and has to remove the files and end the editors that it leaves
 * behind.
 */
#include "tests/programs/running_editor.h"
#include <chrono>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <set>
#include <unistd.h>

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

namespace {

// Runs one editor to its end, so what it did to names and files is done when this returns.
std::string outputOf(const std::string& arguments)
{
    return RunningEditor(arguments).readAll();
}

// Those that an editor has started for its message: they work in this program's home folder, and no program
// waits for them.
int endStartedEditors()
{
    // In the form in which the environment of a process lists it, so that whole entries can be
    // compared.
    const std::string home = std::string("DIRIVO_HOME=") + std::getenv("DIRIVO_HOME");
    int count = 0;
    std::error_code gone;
    // Processes may end during the walk. With an error code, reading the link of one that is gone
    // gives an empty path, which is not the editor, instead of an exception.
    for (const auto& entry : std::filesystem::directory_iterator("/proc", gone)) {
        const std::string number = entry.path().filename();
        // The test for a digit comes first, because /proc has entries that are no processes and
        // std::stoi would throw on their names.
        if (!std::isdigit(static_cast<unsigned char>(number.front())) || std::stoi(number) == getpid()
            || std::filesystem::read_symlink(entry.path() / "exe", gone) != kEditor)
            continue;
        // The entries in this file are separated by null characters, not by line ends.
        std::ifstream environment(entry.path() / "environ");
        bool isStarted = false;
        for (std::string variable; std::getline(environment, variable, '\0');)
            isStarted |= variable == home;
        // Counts those that could be told to end. The signal is sent just to editors with this
        // home folder, since && skips kill() for the others.
        count += isStarted && kill(std::stoi(number), SIGTERM) == 0;
        // One that is about to end may still get a message.
        while (isStarted && std::filesystem::read_symlink(entry.path() / "exe", gone) == kEditor)
            usleep(1000);
    }
    return count;
}

TEST(Editors, AskEachOther)
{
    // Each send(40) waits, so the answers are heard in the order of the questions. The "let" gives
    // every handler its own kind; with "var" all three would say "Timeout". The last question
    // works for four seconds against a timeout of one, and it comes last because the server stays
    // busy with it.
    const std::string script = R"text(-e '
        var heard = [];
        function ask(body, target, seconds) {
            var message = new Linkora();
            message.target = target || "lumivorex-110.064";
            message.body = body;
            message.timeout = seconds || 30;
            for (let kind of ["Result", "Error", "Timeout"])
                message["on" + kind] = answer => heard.push(kind + ": " + answer.body);
            message.send(40);
        }
        ask("6*7");
        ask("nosuch()");
        ask("1", "nobody-1.0");
        ask("for (var end = Date.now() + 4000; Date.now() < end;);", null, 1);
        heard.join("\n")')text";
    RunningEditor server("--serve -e Linkora.appSpecifier");
    EXPECT_EQ(server.readLine(), "lumivorex-110.064");
    EXPECT_EQ(outputOf(script),
        "Result: 42\nError: Error 2: nosuch is not defined.\rLine: 1\r->  nosuch()\nError: ERROR: TARGET "
        "COULD NOT BE LAUNCHED\nTimeout: \n");
}

// Makes a script whose value is the answer, or "none" when no result comes in time. The body lands
// between double quotes, and the whole between the single quotes of a shell argument, so it can
// have neither; strings in it are written with backquotes.
std::string askFor(const std::string& target, const std::string& body)
{
    return R"text(
        var answer = "none", message = new Linkora();
        message.target = ")text"
        + target + R"text(";
        message.body = ")text"
        + body + R"text(";
        message.onResult = result => answer = result.body;
        message.send(30);
        answer)text";
}

// Asks from a new editor, which ends afterwards. The answer has the line end of the printed result
// behind it.
std::string ask(const std::string& target, const std::string& body)
{
    return outputOf("-e '" + askFor(target, body) + "'");
}

// Who sends something meanwhile answers itself.
TEST(Editors, AnswerOnlyWhenTheyAreToStay)
{
    // Its first script asks for messages and has the name for that time. The second never ends and
    // asks for none, so the editor is still running when the name must be free again.
    RunningEditor batch("--new 9x9 -e 'Linkora.pump(); for (var end = Date.now() + 300; Date.now() < end;);"
                        "Linkora.appSpecifier' -e 'while (true);'");
    EXPECT_EQ(batch.readLine(), "lumivorex-110.064");
    // What its first script has asked for ends with that.
    for (int i = 0; i < 100 && outputOf("-e Linkora.appSpecifier") != "lumivorex-110.064\n"; ++i) { }
    // The batch editor has a document, so an answer of 0 shows that it was not the one asked.
    EXPECT_EQ(ask("lumivorex-110.064", "app.documents.length"), "0\n");
    EXPECT_EQ(outputOf("-e 'Linkora.appSpecifier = \"mine-1.0\"; Linkora.appSpecifier'"), "mine-1.0\n");
    // Also while it listens to others.
    EXPECT_EQ(outputOf("--new 9x9 -e 'Linkora.launch(\"lumivorex\"); Linkora.pump(); "
                       "for (var end = Date.now() + 300; Date.now() < end;);"
                  + askFor("lumivorex-110.064", "app.documents.length") + "'"),
        "1\n");
}

// However long it works in between.
TEST(Editors, AnswerWhenTheirScriptAsksForMessages)
{
    // Pumps once in about three seconds. The value of the assignment in onReceive is also what the
    // sender gets as its result, so both sides end up with "hello".
    RunningEditor listener("-e 'print(1); Linkora.onReceive = m => got = m.body; var got; Linkora.pump();"
                           "for (var end = Date.now() + 20000; !got && Date.now() < end; Linkora.pump())"
                           "for (var next = Date.now() + 3000; Date.now() < next;); got'");
    listener.readLine();
    // The message is then sent in the middle of a stretch of work and has to wait for the next
    // pump.
    sleep(2);
    EXPECT_EQ(ask("lumivorex-110.064", "hello"), "hello\n");
    EXPECT_EQ(listener.readAll(), "hello\n");
}

// Also while a script waits for an answer. Only the editor that it asks may ask back.
TEST(Editors, RunMessagesAfterTheirOwnScripts)
{
    // The busy editor asks this one, which works for two seconds and then asks back. In that time
    // the test sends its own message to the busy one.
    RunningEditor asked("--serve -e Linkora.appSpecifier");
    EXPECT_EQ(asked.readLine(), "lumivorex-110.064");
    // Adding a function to a string gives its source text, so the inner function runs in the asked
    // editor and sees none of the variables around it here.
    RunningEditor busy(R"text(--serve --new 9x9:Mine -e Linkora.appSpecifier -e ')text"
                       R"text(
        var answer = "none", message = new Linkora();
        message.target = "lumivorex-110.064";
        message.body = "(" + function () {
            var answer = "none", back = new Linkora();
            back.target = "lumivorex_1-110.064";
            back.body = "app.activeDocument.name";
            back.onResult = result => answer = result.body;
            for (var end = Date.now() + 2000; Date.now() < end;);
            back.send(20);
            return answer;
        } + ")()";
        message.onResult = result => answer = result.body;
        message.send(30);
        answer' -e app.activeDocument.name)text");
    EXPECT_EQ(busy.readLine(), "lumivorex_1-110.064");
    // This arrives while the second script waits for its answer, and may run when the third is
    // through. Run earlier, it would make "Other" the active document, and a "Mine" below would
    // fail.
    EXPECT_EQ(ask("lumivorex_1-110.064", "app.documents.add(5, 5, 72, `Other`).name"), "Other\n");
    // First the name that the asked editor got by asking back, then that of the last script.
    EXPECT_EQ(busy.readLine(), "Mine");
    EXPECT_EQ(busy.readLine(), "Mine");
}

// The 0 marks an editor without documents, such as one that was started for a message.
const std::string kTellName = "app.documents.length ? app.documents[0].name : 0";

// Whether they count, or have been told their names.
TEST(Editors, KeepTheirNamesWhenOthersStartAnew)
{
    // Once with names that are given by counting, once with names from the command line.
    for (const auto& [first, second] : { std::pair { "--serve", "--serve" },
             { "-specifier lumivorex-110.064", "-specifier lumivorex_1-110.064" } }) {
        // The document is called like the editor, without the version, so an answer with a
        // document's name shows which editor gave it.
        const auto start = [](const std::string& document, const std::string& how) {
            auto editor = std::make_unique<RunningEditor>(
                "--new 9x9:" + document + " " + how + " -e Linkora.appSpecifier");
            EXPECT_EQ(editor->readLine(), document + "-110.064");
            return editor;
        };
        // Not const, because this one ends and is started again while the other keeps running.
        auto one = start("lumivorex", first);
        const auto other = start("lumivorex_1", second);
        one.reset();
        // Nobody has the name now, so the message starts an editor, which has no document.
        EXPECT_EQ(ask("lumivorex-110.064", kTellName), "0\n") << "an editor that stands in";
        one = start("lumivorex", first);
        EXPECT_EQ(ask("lumivorex-110.064", kTellName), "lumivorex\n");
        EXPECT_EQ(ask("lumivorex_1-110.064", kTellName), "lumivorex_1\n");
        endStartedEditors();
    }
}

// However long its start-up scripts take.
TEST(Editors, HaveTheirNamesFromTheStartOn)
{
    // A home folder of its own keeps the slow start-up script away from the other tests.
    const RunningEditor::Place place { .home = std::string(std::getenv("DIRIVO_HOME")) + "/slow" };
    const std::filesystem::path scripts =
        place.home + "/Program Files/Common Files/Oxbel/Startup Scripts QV/Mine";
    std::filesystem::create_directories(scripts);
    // Both editors run this script, but the asker has no document and is not held up by it.
    std::ofstream(scripts / "slow.jsx")
        << "if (app.documents.length) for (var end = Date.now() + 2000; Date.now() < end;);";
    RunningEditor server("--new 9x9:Slow --serve --log " + place.home + "/Automation.log", place);
    // Half a second into the two seconds of the script, the server is still starting when the
    // asker comes.
    usleep(500'000);
    RunningEditor asker(
        "-e '" + askFor("lumivorex-110.064", "[Linkora.appSpecifier, app.documents[0].name].join()") + "'",
        place);
    // "Slow" is the server's document, so the name led to the server and not to the asker.
    EXPECT_EQ(asker.readAll(), "lumivorex-110.064,Slow\n");
}

// One that a message has started has the name while none has that is to stay. It keeps its documents, and
// finds its sender under any name.
TEST(Editors, StandInForOneThatIsToStay)
{
    // The asker puts its own name into the body before it sends. The receiver then asks that name
    // for 6*7 while the asker still waits, and hands the 42 back.
    const auto askBack = [](const std::string& target) {
        return outputOf(R"text(-e '
            var answer = "none", message = new Linkora();
            message.target = ")text"
            + target + R"text(";
            message.body = "var answer = `none`, back = new Linkora(); back.target = `" + Linkora.appSpecifier
                + "`; back.body = `6*7`; back.onResult = result => answer = result.body; back.send(5); answer";
            message.onResult = result => answer = result.body;
            message.send(20);
            answer')text");
    };
    // As a debugger does.
    const auto debug = [](const std::string& body) {
        // The answer to an Eval has the type before the value, as in "string,Mine".
        return outputOf(R"text(-e '
            var answer = "none", message = new Linkora();
            message.target = "lumivorex-110.064#cvst";
            message.type = "Debug";
            message.headers.Command = "Eval";
            message.headers.Engine = "main";
            message.onResult = result => answer = result.body;
            message.body = ")text"
            + body + R"text(";
            message.send(5);
            answer')text");
    };
    RunningEditor standIn("-specifier lumivorex-110.064 -nostartupscreen");
    while (outputOf("-e Linkora.appSpecifier") == "lumivorex-110.064\n") { }
    EXPECT_EQ(ask("lumivorex-110.064", "app.documents.add(9, 9, 72, `Unsaved`).artLayers.add(); 1"), "1\n");
    EXPECT_EQ(askBack("lumivorex-110.064"), "42\n");
    EXPECT_EQ(debug(kTellName), "string,Unsaved\n");
    {
        // While this one lives, the name belongs to it, for questions and for the debugger's. At
        // the end of the block it is gone.
        RunningEditor server("--new 9x9:Mine --serve -e Linkora.appSpecifier");
        EXPECT_EQ(server.readLine(), "lumivorex-110.064");
        EXPECT_EQ(debug(kTellName), "string,Mine\n");
        EXPECT_EQ(ask("lumivorex-110.064", kTellName), "Mine\n");
        EXPECT_EQ(askBack("lumivorex-110.064"), "42\n");
    }
    EXPECT_EQ(ask("lumivorex-110.064", kTellName), "Unsaved\n");
}

TEST(Editors, EndWhenTheirMessagesHaveLeft)
{
    // The message makes this file, so its presence shows that the message has been run, whatever
    // the sender printed.
    const std::filesystem::path sent = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "Temp/sent";
    // The argument of send(), what the script does next, and how the output begins. The empty
    // beginning of the last fits any output, since there just the arrival matters after the throw.
    for (const auto& [time, rest, output] :
        { std::tuple { "10", "", "true\n" }, { "", "", "false\n" }, { "", "; throw 1", "" } }) {
        EXPECT_THAT(
            outputOf(
                std::string("-e 'var m = new Linkora(); m.target = \"lumivorex_5-110.064\"; m.body = \"new "
                            "File(Folder.temp + `/sent`).open(`w`)\"; m.send(")
                + time + ")" + rest + "'"),
            testing::StartsWith(output));
        // Waits at least ten seconds before giving up, since the receiver must first be started.
        for (int wait = 0; wait < 10'000 && !std::filesystem::exists(sent); ++wait)
            usleep(1000);
        // Gives false when there was no file, and clears the way for the next round when there
        // was.
        EXPECT_TRUE(std::filesystem::remove(sent)) << time << rest;
        // Nobody had the name lumivorex_5, so each round starts exactly one editor for it.
        EXPECT_EQ(endStartedEditors(), 1);
    }
}

// Sends without waiting for a result; "true" tells that the message was taken, not that it has
// been run. The body stands in the same quotes as that of askFor().
std::string tell(const std::string& body)
{
    return outputOf(
        "-e 'var m = new Linkora(); m.target = \"lumivorex-110.064\"; m.body = \"" + body + "\"; m.send()'");
}

// Keeps a script busy until outputOnceTold() makes the file, so a test decides when the script
// ends instead of guessing a time.
const char* const kWorkUntilTold = "while (!File(Folder.temp + `/told`).exists);";

// What an editor still says when its script has been told.
std::string outputOnceTold(RunningEditor& editor)
{
    // The file is removed after the output has ended: before that the script might miss it, and if
    // it stayed, the next script that waits for it would not wait at all.
    const std::filesystem::path told = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "Temp/told";
    std::ofstream { told };
    const std::string output = editor.readAll();
    std::filesystem::remove(told);
    return output;
}

// For so long that the next message is not run together with this one.
const std::string kWork = "for (var end = Date.now() + 600; Date.now() < end;);";

// The three messages come in while the script is still working, so each "done" must stand behind
// the 1 that the script gives at its end. Other lines may stand between them.
TEST(Editors, RunWhatTheyHaveGotBeforeTheyEnd)
{
    RunningEditor listener(std::string("-e 'Linkora.pump(); ") + kWorkUntilTold + " 1'");
    while (outputOf("-e Linkora.appSpecifier") == "lumivorex-110.064\n") { }
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(tell(kWork + "print(`done`)"), "true\n");
    EXPECT_THAT(
        outputOnceTold(listener), testing::ContainsRegex("1\n(.*\n)?done\n(.*\n)?done\n(.*\n)?done\n"));
}

// Also when their first messages keep them busy.
TEST(Editors, TellWhatTheyLeaveUndone)
{
    // The first message holds the server up, so the two behind it are still waiting when it is
    // interrupted.
    RunningEditor server("--serve -e Linkora.appSpecifier");
    server.readLine();
    for (const std::string& body : { kWork + kWorkUntilTold, std::string("1"), std::string("2") })
        EXPECT_EQ(tell(body), "true\n");
    // The interrupt has to come before the file. The other way round, the server might go on to
    // the waiting messages, and fewer than two would be left.
    server.interrupt();
    EXPECT_EQ(outputOnceTold(server), "Messages that were not run, and whose senders do not hear of it: 2\n");
    EXPECT_EQ(server.finish(), 0);
}

// The first one waits for a program that reads nothing.
TEST(Editors, GiveUpTheirNamesBeforeTheirLastMessagesHaveLeft)
{
    const RunningEditor::Place place { .home = std::string(std::getenv("DIRIVO_HOME")) + "/mute" };
    const std::filesystem::path folder = place.home + "/Program Files/Common Files/Oxbel/Linkora";
    std::filesystem::create_directories(folder);
    // Stays for six seconds without reading its input, which keeps the sender waiting.
    std::ofstream(folder / "mute") << "#!/bin/sh\nexec sleep 6";
    std::filesystem::permissions(folder / "mute", std::filesystem::perms::owner_all);
    // Makes the script known as the program for mute-1.0. Z: stands before a path from the root of
    // the file system.
    std::ofstream(folder / "Targets.xml")
        << "<Configuration><Other oxbelCode='/oxbel/linkora/mute-1.0'><Data key='Path'>Z:"
        << (folder / "mute").string() << "</Data></Other></Configuration>";

    RunningEditor first(
        "--serve -e 'var m = new Linkora(); m.target = \"mute-1.0\"; m.body = \"1\"; m.send(); "
        "Linkora.appSpecifier'",
        place);
    EXPECT_EQ(first.readLine(), "lumivorex-110.064");
    // The pending message does not keep the editor from answering others.
    EXPECT_EQ(RunningEditor("-e '" + askFor("lumivorex-110.064", "1") + "'", place).readAll(), "1\n");
    first.interrupt();
    RunningEditor next("--serve -e Linkora.appSpecifier", place);
    EXPECT_EQ(next.readLine(), "lumivorex-110.064");
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(first.readAll(), "A message to mute-1.0 could not be sent.\n");
    // Measured from when the next one had the name: more than a second of waiting shows that the
    // first was still running then, and had given the name up before its end.
    EXPECT_GT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
    // That of its debugger, and the one that all editors have in common.
    RunningEditor asker("-e '[\"lumivorex-110.064#cvst\", \"zerudezadorad-1.0\"].map(name => "
                        "Linkora.isRunning(name)).join()'",
        place);
    EXPECT_EQ(asker.readAll(), "true,true\n");
}

TEST(Editors, DoNotSeemToRunUnderTheNameOfOthers)
{
    // An editor with a number in its name must not count as the one without.
    RunningEditor copy("-specifier lumivorex_3-110.064 -nostartupscreen");
    // Asks until the copy can be seen, as otherwise the "false" below might just mean that it is
    // still starting.
    while (outputOf("-e 'Linkora.isRunning(\"lumivorex_3-110.064\")'") != "true\n") { }
    RunningEditor other("-specifier other-1.0 -e 'Linkora.isRunning(\"lumivorex-110.064\")'");
    EXPECT_EQ(other.readLine(), "false");
}

TEST(Editors, SleepWhileNobodyAsksThem)
{
    // An editor that looked for messages every 10 ms would sleep 100 times in a second and fail.
    constexpr int kMostInASecond = 100;

    RunningEditor server("--serve -e Linkora.appSpecifier");
    server.readLine();
    // Leaves the work of starting out of the count.
    sleep(1);
    const int before = server.countSleeps();
    sleep(1);
    // Without this, a counter that stays at zero would pass as well.
    EXPECT_GT(before, 0);
    EXPECT_LT(server.countSleeps() - before, kMostInASecond);
}

// Also those of one whose own script has ended, and which has given up the name since.
TEST(Editors, HearAnswersAfterTheirScripts)
{
    // The second editor stops listening when its script ends, and the asker's script ends it by
    // making the file. The message, which takes two seconds, is run after that.
    for (const std::string& arguments :
        { std::string("--serve"), "-e 'Linkora.pump(); " + std::string(kWorkUntilTold) + "'" }) {
        RunningEditor asked(arguments);
        while (outputOf("-e Linkora.appSpecifier") == "lumivorex-110.064\n") { }
        // send() does not wait here, so "sent" is printed first. The asker then has to stay until
        // the handler has shown the 42.
        EXPECT_EQ(outputOf(R"text(-e '
            var message = new Linkora();
            message.target = "lumivorex-110.064";
            message.body = "for (var end = Date.now() + 2000; Date.now() < end;); 6*7";
            message.onResult = answer => alert(answer.body);
            message.send();
            new File(Folder.temp + "/told").open("w");
            "sent"')text"),
            "sent\nWaiting for answers to the messages of a script. Ctrl+C ends it.\n42\n")
            << arguments;
        // If it stayed, the script of the second editor would end at once.
        std::filesystem::remove(std::string(std::getenv("DIRIVO_HOME")) + "/Temp/told");
    }
}

// Each asks an editor that never answers.
TEST(Editors, GiveUpWhenTheirScriptsDo)
{
    // The message never ends, so no result can come; what is given as "rest" decides how long the
    // asker waits.
    const auto asking = [](const std::string& rest) {
        return R"text(-e '
            var message = new Linkora();
            message.target = "lumivorex-110.064";
            message.body = "while (true);";
            message.onResult = answer => alert(answer.body);)text"
            + rest + "'";
    };
    // This one has had the name, and nobody has asked it.
    RunningEditor listener("-e 'Linkora.pump(); " + kWork + "' -e 'print(1); while (true);'");
    // The 1 comes from its second script, so the first is over and the name is free for the
    // server.
    listener.readLine();
    // Held by a pointer, so that it can be ended while an asker still waits for it.
    auto server = std::make_unique<RunningEditor>("--serve -e Linkora.appSpecifier");
    server->readLine();
    EXPECT_EQ(outputOf(asking("message.send(1)")), "false\n");
    // Nobody listens there, and the program goes on.
    EXPECT_EQ(outputOf(asking("message.target += \"#nobody\"; message.send(1)")),
        "false\nA message to lumivorex-110.064#nobody could not be sent.\n");
    // The server is stuck, so the timeout has to come from the asker itself, after its script has
    // ended.
    EXPECT_THAT(
        outputOf(asking("message.timeout = 2; message.onTimeout = () => alert(\"over\"); message.send()")),
        EndsWith("\nover\n"));

    RunningEditor asker(asking("message.send()"));
    EXPECT_EQ(asker.readLine(), "true");
    // The asker has no timeout of its own here. The end of the server must be enough to end it,
    // and without an error.
    server.reset();
    asker.readAll();
    EXPECT_EQ(asker.finish(), 0);
}

// The answer to the first one is still to come.
TEST(Editors, HearNoAnswersToOthers)
{
    // Takes the place of the function with the same name, because here the time for send()
    // matters.
    const auto ask = [](const std::string& body, const std::string& seconds) {
        return outputOf(R"text(-e '
            var heard = "nothing", message = new Linkora();
            message.target = "lumivorex-110.064";
            message.body = ")text"
            + body + R"text(";
            message.onResult = answer => heard = answer.body;
            message.send()text"
            + seconds + R"text();
            heard')text");
    };
    RunningEditor server("--serve -e Linkora.appSpecifier");
    EXPECT_EQ(server.readLine(), "lumivorex-110.064");
    // The handler just sets a variable, so an answer that comes after "nothing" was printed adds
    // no output.
    EXPECT_EQ(ask("for (var end = Date.now() + 3000; Date.now() < end;); 1", "0"),
        "nothing\nWaiting for answers to the messages of a script. Ctrl+C ends it.\n");
    // The first message gives 1. Hearing that here would mean that an answer went to the wrong
    // asker.
    EXPECT_EQ(ask("2", "20"), "2\n");
}

// The library's threads may still collect what the script has left. When that went wrong, it did once in
// thirty runs.
TEST(Editors, EndWellWhileTheyAreBusy)
{
    // At one failure in thirty, a hundred runs miss it in about 3 of 100 cases, three runs in
    // about 90.
    const int runs = kRelease ? 100 : 3;
    for (int run = 0; run < runs; ++run) {
        // About two thousand reads of a layer and its name leave many objects to collect when the
        // script ends.
        RunningEditor editor(R"text(-e '
            var d = app.documents.add(100, 100), s = "";
            for (var i = 0; i < 100; i++) d.artLayers.add().name = "L" + i;
            for (var k = 0; k < 20; k++) for (i = 0; i < d.artLayers.length; i++) s += d.artLayers[i].name;
            "done"')text");
        EXPECT_EQ(editor.readAll(), "done\n");
        // Asked after the output, since a crash at the very end can follow a correct "done".
        ASSERT_EQ(editor.finish(), 0) << run;
    }
}

TEST(Editors, WriteWholeLinesIntoOneFile)
{
    constexpr int kEditors = 4;
    constexpr int kScripts = 50;

    const std::string home = std::getenv("DIRIVO_HOME");
    const std::string log = home + "/log", results = home + "/results";
    // Each script gives 9000 characters as its result, long enough to show when the lines of
    // several editors get mixed.
    std::string arguments = "--new 9x9 --log " + shellWord(log);
    for (int i = 0; i < kScripts; ++i)
        arguments += " -e 'activeDocument.info.caption = \"x\".repeat(9000)'";
    {
        std::vector<std::unique_ptr<RunningEditor>> editors;
        // All of them start before the first is waited for. The output is appended to one file, so
        // nothing is left to read from the editors themselves.
        for (int i = 0; i < kEditors; ++i)
            editors.push_back(std::make_unique<RunningEditor>(arguments + " >> " + shellWord(results)));
        for (const auto& editor : editors)
            EXPECT_EQ(editor->readAll(), "");
    }
    // Counts the lines that are whole. A search from the second character finds another beginning
    // in the same line: 9000 times x has none, but two results run together, 18000 times x, have
    // one and are not counted.
    const auto countLines = [](const std::string& file, const std::string& begin, const std::string& end) {
        std::ifstream in(file);
        int count = 0;
        for (std::string line; std::getline(in, line);)
            count += line.starts_with(begin) && line.ends_with(end) && line.find(begin, 1) == line.npos;
        return count;
    };
    // Each script is an event, and so is what it does; one more starts the plug-in.
    EXPECT_EQ(countLines(log, "{\"play\"", "\"result\":0}"), kEditors * (2 * kScripts + 1));
    EXPECT_EQ(countLines(results, std::string(9000, 'x'), ""), kEditors * kScripts);
}

TEST(Editors, KeepEachOthersNotifiers)
{
    std::vector<std::unique_ptr<RunningEditor>> editors;
    // All add to the same list at about the same time. An editor that wrote back an older list
    // would lose the entry of another, and the count below would be less than 6.
    for (int i = 0; i < 6; ++i)
        editors.push_back(std::make_unique<RunningEditor>(
            "-e 'notifiers.add(\"Opn \", File(\"/c/" + std::to_string(i) + "\")); 1'"));
    for (const auto& editor : editors)
        EXPECT_EQ(editor->readAll(), "1\n");
    // The count is taken before the list is emptied, which leaves nothing for later tests.
    EXPECT_EQ(outputOf("-e 'var count = notifiers.length; notifiers.removeAll(); count'"), "6\n");
}

// One message, also from code that would like to keep something there or to receive messages.
TEST(Editors, RunWithoutAHomeFolder)
{
    // /dev/null is no folder, so nothing can be made in it, whoever runs the test.
    RunningEditor editor(
        "-e 'Linkora.appSpecifier; notifiersEnabled = true; 6 * 7'", { .home = "/dev/null/home" });
    EXPECT_EQ(editor.readLine(),
        "Nothing can be kept, and there is no drive C: /dev/null/home cannot be made: Not a "
        "directory. DIRIVO_HOME can name another folder.");
    // Nothing but the result is left, so the message came once although the script touches both
    // names and notifiers.
    EXPECT_EQ(editor.readAll(), "42\n");
    EXPECT_EQ(editor.finish(), 0);

    // Nobody could reach an editor that was started for a message.
    RunningEditor asker(R"text(-e '
        var message = new Linkora();
        message.target = "lumivorex";
        message.body = "1";
        message.onError = answer => alert(answer.body);
        message.send(20)')text",
        { .home = "/dev/null/home" });
    EXPECT_THAT(asker.readAll(), EndsWith("\nERROR: TARGET COULD NOT BE LAUNCHED\nfalse\n"));
    RunningEditor copy("-specifier lumivorex-110.064 -nostartupscreen", { .home = "/dev/null/home" });
    // It has to end by itself, for nothing here tells it to.
    copy.readAll();
    EXPECT_EQ(copy.finish(), 0);
}

// Also for the first time at all.
TEST(Editors, FindEachOtherWhenTheyStartAtOnce)
{
    const std::filesystem::path home = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "new";
    const std::string command = "--serve -e Linkora.appSpecifier";
    RunningEditor editors[] = { { command, { .home = home } }, { command, { .home = home } },
        { command, { .home = home } } };
    // A set, because it is open which editor gets which name. Two with the same name would leave
    // fewer than three, and "-" sorts before "_", so the one without a number comes first.
    std::set<std::string> names;
    for (RunningEditor& editor : editors)
        names.insert(editor.readLine());
    EXPECT_THAT(names, ElementsAre("lumivorex-110.064", "lumivorex_1-110.064", "lumivorex_2-110.064"));
}

// Several want the same one at the same moment.
TEST(Editors, StartEachOther)
{
    const std::filesystem::path shared =
        std::filesystem::path(std::getenv("DIRIVO_HOME")) / "Program Files/Common Files/Oxbel";
    std::filesystem::create_directories(shared / "Startup Scripts QV" / "Mine");
    // The script notes the name that the editor has while starting, and defines a function for the
    // message to use.
    std::ofstream(shared / "Startup Scripts QV" / "Mine" / "twice.jsx")
        << "var here = Linkora.appSpecifier; function twice(x) { return 2 * x; }";

    // "true" means that the name was there before the start-up script ran, and 42 that the message
    // was run after it, as twice() was known.
    const std::string ask = R"text(-e '
        var answer = "none", message = new Linkora();
        message.target = "lumivorex_7";
        message.body = "[here == Linkora.appSpecifier, twice(21)].join()";
        message.onResult = result => answer = result.body;
        message.send(20);
        answer')text";
    RunningEditor askers[] = { RunningEditor(ask), RunningEditor(ask), RunningEditor(ask) };
    for (RunningEditor& asker : askers)
        EXPECT_EQ(asker.readAll(), "true,42\n");
    // Three askers, but one editor for all of them.
    EXPECT_EQ(endStartedEditors(), 1);
    // This is the common home folder, and the script would otherwise run in the editors of later
    // tests.
    std::filesystem::remove_all(shared);
}

TEST(Editors, CanBeReachedAfterTheirHomeWasDeleted)
{
    const std::filesystem::path home = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "deleted";
    // Counts 0 when the folder is not there, since the iterator is then at its end at once.
    const auto countMailslots = [&] {
        std::error_code none;
        return std::ranges::distance(std::filesystem::directory_iterator(home / "Mailslots", none));
    };
    RunningEditor server("--new 9x9:Here --serve -e Linkora.appSpecifier", { .home = home });
    server.readLine();
    // The one for its own questions comes back with the next question.
    const auto count = countMailslots() - 1;
    // The editor may make its mailslots again while the rest is being deleted.
    std::error_code isBusy;
    std::filesystem::remove_all(home, isBusy);
    // Waits until the server has made its mailslots again. An asker that came earlier might find
    // nobody and start another editor.
    for (int wait = 0; wait < 10'000 && countMailslots() < count; ++wait)
        usleep(1000);
    RunningEditor asker(R"text(-e '
        var answer = "none", message = new Linkora();
        message.target = "lumivorex";
        message.body = "app.activeDocument.name";
        message.onResult = result => answer = result.body;
        message.send(20);
        answer')text",
        { .home = home });
    // "Here" is the document of the first editor, so no new one has answered.
    EXPECT_EQ(asker.readAll(), "Here\n");
}

// By the script IDE, another program, for which a script stands in here.
TEST(Editors, CanBeStoppedWhileAScriptRuns)
{
    const RunningEditor::Place place { .home = std::string(std::getenv("DIRIVO_HOME")) + "/stopped" };
    const std::filesystem::path scripts =
        place.home + "/Program Files/Common Files/Oxbel/Startup Scripts QV/Mine";
    std::filesystem::create_directories(scripts);
    // Every editor with this home prints this line, the asking ones too. That is why their answers
    // are compared by how they end.
    std::ofstream(scripts / "told.jsx") << "print(`started`)";
    RunningEditor busy("--serve -e 'while (true) {}'", place);

    // Whichever of the two has the name without a number.
    const char* const halt = R"text(-e '
        var names = ["lumivorex-110.064", "lumivorex_1-110.064"], answer = "";
        var other = names[Linkora.appSpecifier == names[0] ? 1 : 0], message = new Linkora();
        message.target = other + "#cvst";
        message.type = "Debug";
        message.headers.Command = "Halt";
        message.headers.Engine = "main";
        message.onResult = () => answer = "stopped";
        if (Linkora.isRunning(other))
            message.send(20);
        answer')text";
    std::string answer;
    // The busy editor may not have started when the first asker looks. Then isRunning() gives
    // false, the answer stays empty, and the next one tries again.
    for (int tries = 0; tries < 100 && !answer.ends_with("stopped\n"); ++tries)
        answer = RunningEditor(halt, place).readAll();
    EXPECT_THAT(answer, EndsWith("stopped\n"));
    EXPECT_THAT(busy.readAll(), testing::StartsWith("started\nstarted\nError -34: "))
        << "start-up scripts do not run beneath another one";
}

TEST(Editors, HandWorkToEachOther)
{
    const std::string handOver =
        "--new 3000x2000:Harbour --new 2000x3000:Tower " + shellWord(EXAMPLES "/hand_over.jsx");
    // With no server running, the script has to say how to start one.
    EXPECT_THAT(outputOf(handOver), HasSubstr("Start one with ./run --serve"));

    RunningEditor server("--serve -e Linkora.appSpecifier");
    EXPECT_EQ(server.readLine(), "lumivorex-110.064");
    // Both come out 300 pixels high: 3000 x 2000 becomes 450 x 300, and 2000 x 3000 becomes 200 x
    // 300.
    EXPECT_EQ(outputOf(handOver), "Harbour.jpg: 450 x 300 pixels\nTower.jpg: 200 x 300 pixels\n");
    server.interrupt();
    EXPECT_EQ(server.readAll(), "");
    EXPECT_EQ(server.finish(), 0);
}

TEST(Editors, ShowTheirImagesInABrowser)
{
    // The name has an ampersand, so that the page must show it as &amp;.
    RunningEditor server("--new '900x600:Fish & Chips' " + shellWord(EXAMPLES "/status_page.jsx"));
    std::string port = server.readLine();
    // Takes what is between the last colon and the last slash: of a line that ends in ":8080/" the
    // four characters "8080".
    port = port.substr(port.rfind(':') + 1, port.rfind('/') - port.rfind(':') - 1);
    // Another editor plays the browser. The empty line ends its request, and it reads until the
    // server closes the connection. The doubled backslashes leave the line ends to the script.
    const auto visit = [&](const std::string& path) {
        return outputOf("-e 'var socket = new Socket(), text = \"\"; socket.open(\"localhost:" + port
            + "\", \"UTF-8\"); socket.write(\"GET " + path
            + " HTTP/1.0\\r\\n\\r\\n\"); while (socket.connected) text += socket.read(); text'");
    };
    EXPECT_THAT(visit("/"), HasSubstr("<td>Fish &amp; Chips<td>900 x 600<td>"));
    EXPECT_THAT(visit("/stop"), EndsWith("Stopped.\n"));
    // The visit to "/stop" counts too, so the first page and this one make 2.
    EXPECT_EQ(server.readAll(), "2 visits\n");
    EXPECT_EQ(server.finish(), 0);
}

}
