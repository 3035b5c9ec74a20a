/*
 * Checks the editor from both sides: events played directly, and the same calls made through the
 * suites that a plug-in uses. FakePlugin supplies the plug-in, whose script event is played with a
 * job descriptor and comes back as an Outcome. Further tests cover error messages, prepared
 * failures, the log, notifiers, suspended history and the main window's size. Handles made for
 * suite calls are taken back by the tests.
 */
#include "standins/windows/windows_driver.h"
#include "tests/standins/host/fake_plugin.h"
#include "tests/standins/host/suites.h"

using namespace host;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const HostID kScripts = typeID("OxbelScriptAutomation Scripts");

class EditorTest : public SuiteTest
{
protected:
    // The log keeps a reference to lines, so the vector must outlive whatever is played after this
    // call. Reads are left out unless asked for.
    void logTo(std::vector<std::string>& lines, EventLog::Reads reads = EventLog::Reads::LeaveOut)
    {
        editor.log.tell([&lines](const std::string& line) { lines.push_back(line); }, reads);
    }

    Editor editor;
};

// FakePlugin looks for its job text under this key.
Descriptor scriptJob(std::u16string code)
{
    return { { 'jsTx', std::move(code) } };
}

}

TEST_F(EditorTest, LeadsAPluginThroughItsLife)
{
    EXPECT_EQ(editor.start(FakePlugin::plugin()), 0);
    editor.idle();
    editor.play(kScripts, scriptJob(u"1"), DialogMode::All);
    EXPECT_EQ(FakePlugin::lastParameters.playMode, 1u);
    editor.stopPlugin();
    // The list must match in full and in order, so any further call to the plug-in would show up
    // here.
    EXPECT_THAT(FakePlugin::calls,
        ElementsAre("HY Interface/Startup", "Idle", "LX Lumivorex/Do It", "HY Access/Unload"));
    EXPECT_NE(editor.play(kScripts, scriptJob(u"1")).result, 0);

    // FakePlugin::plugin() empties the list of calls. Starting registers the idle notifier again,
    // yet only one Idle follows, so stopping has removed the earlier one.
    EXPECT_EQ(editor.start(FakePlugin::plugin()), 0);
    editor.idle();
    EXPECT_THAT(FakePlugin::calls, ElementsAre("HY Interface/Startup", "Idle"));
}

TEST_F(EditorTest, PlaysTheEventOfThePlugin)
{
    editor.start(FakePlugin::plugin());
    // The result is the editor's, the last column the plug-in's own: both 'STOP' and -80000 become
    // -1, but only the failure brings a message. For "silent" the plug-in leaves its parameters
    // alone, and the job must not come back as the answer.
    const struct
    {
        std::u16string code;
        HostResult result;
        Descriptor answer;
        int32_t pluginResult;
    } cases[] = {
        { u"text", 0, { { 'jsMs', u"text" } }, 0 },
        { u"silent", 0, {}, 0 },
        { u"cancel", -1, {}, 'STOP' },
        { u"fail", -1, { { 'jsMs', u"Error in line 2\rnosuch();" } }, -80000 },
        { u"again inner", 0, { { 'jsMs', u"outer, inner" } }, 0 },
    };
    for (const auto& [code, result, answer, pluginResult] : cases) {
        const Outcome outcome = editor.play(kScripts, scriptJob(code));
        EXPECT_EQ(outcome.result, result);
        EXPECT_EQ(outcome.answer, answer);
        EXPECT_EQ(outcome.pluginResult, pluginResult);
    }
}

TEST_F(EditorTest, ExplainsWhatItCannotPlay)
{
    // The second row has the value that the first one lacks, so the check gets as far as the type
    // of 'null'.
    const std::tuple<HostID, Descriptor, std::u16string> cases[] = {
        { 'setd', {}, u"The value 'T   ' is missing." },
        { 'setd', { { 'T   ', 5 }, { 'null', 5 } }, u"The value 'null' has the wrong type." },
        { 'Frob', {}, u"The editor does not know the event 'Frob'." },
    };
    // Declared outside the loop because the answer to 'Frob', the last row, is compared with what
    // the suite gives below.
    Outcome outcome;
    for (const auto& [event, arguments, message] : cases) {
        outcome = editor.play(event, arguments);
        EXPECT_NE(outcome.result, 0);
        EXPECT_EQ(outcome.answer, (Descriptor { { 'Msge', message } }));
    }

    const auto& actions = acquire<HostActionControlSuite>(6);
    CLxHostDescriptorHandle result = nullptr;
    // A failed play still hands out a descriptor with the message, and the caller has to take it
    // from the handles.
    EXPECT_NE(actions.play(&result, 'Frob', nullptr, 2), 0);
    EXPECT_EQ(handles().descriptors.take(result), outcome.answer);
    EXPECT_NE(actions.play(nullptr, 'Frob', nullptr, 2), 0);
    // The variable still holds the old handle after take(), so the null below shows that a failed
    // get clears it.
    EXPECT_NE(actions.get(&result, nullptr), 0);
    EXPECT_EQ(result, nullptr);
}

TEST_F(EditorTest, FailsWhenItWasToldTo)
{
    // Prepared failures for the same event are used up in the order they were added, one for each
    // play. The third play then works as usual.
    editor.prepareFailure('getd', kCancelled);
    editor.prepareFailure('getd', -7, u"Not today.");
    const Descriptor arguments { { 'null', Reference { ReferenceItem::target('capp') } } };

    EXPECT_EQ(editor.play('getd', arguments).result, kCancelled);
    const Outcome second = editor.play('getd', arguments);
    EXPECT_EQ(second.result, -7);
    EXPECT_EQ(second.answer, (Descriptor { { 'Msge', u"Not today." } }));
    EXPECT_EQ(editor.play('getd', arguments).result, 0);
}

TEST_F(EditorTest, LogsEventsAndReads)
{
    std::vector<std::string> lines;
    logTo(lines, EventLog::Reads::Tell);

    // A reference goes from the inside out: first the property, then the application that has it.
    const Reference target { ReferenceItem::property(typeID("colorSettings")),
        ReferenceItem::target('capp') };
    editor.play('setd',
        { { 'null', target }, { 'T   ', Object { typeID("colorSettings"), { { 'Nm  ', u"\"Web\"\n" } } } } },
        DialogMode::ErrorsOnly);
    editor.get(target);
    // The editor does not know this event, but it is logged all the same with its failing result.
    // The arguments show how different types are written; 5,000,000,000 does not fit into 32 bits
    // and so appears as "large", and the two bytes of data become the hex digits 01ff.
    editor.play('Frob',
        {
            { 'a   ', 1 },
            { 'b   ', int64_t { 5'000'000'000 } },
            { 'c   ', 0.5 },
            { 'd   ', true },
            { 'e   ', UnitDouble { '#Prc', 50 } },
            { 'f   ', Enumerated { 'BlnM', typeID("linearBurn") } },
            { 'g   ', ClassID { 'RGBM' } },
            { 'h   ', Alias { u"C:\\a.png" } },
            { 'i   ', Data { "\x01\xff" } },
            { 'j   ', List { { 1, u"two" } } },
        });
    editor.get({
        ReferenceItem::byID('Lyr ', 3),
        ReferenceItem::byIndex('Lyr ', 2),
        ReferenceItem::byName('Lyr ', u"Sky"),
        ReferenceItem::byOffset('Lyr ', -1),
        ReferenceItem::ofClass('capp'),
    });

    // Adjacent raw strings join into one line, and a comma outside them starts the next. Four
    // lines are expected, one for each call.
    EXPECT_THAT(lines,
        ElementsAre(
            R"({"play":"setd","dialogs":"errors","arguments":[)"
            R"(["null","reference",[["property","Prpr","colorSettings"],["enum","capp","Ordn","Trgt"]]],)"
            R"(["T   ","object",["colorSettings",[["Nm  ","text","\"Web\"\n"]]]]],"result":0})",
            R"({"get":[["property","Prpr","colorSettings"],["enum","capp","Ordn","Trgt"]],"result":0})",
            R"({"play":"Frob","dialogs":"none","arguments":[["a   ","integer",1],["b   ","large",5000000000],)"
            R"(["c   ","double",0.5],["d   ","boolean",true],["e   ","unit",["#Prc",50]],)"
            R"(["f   ","enum",["BlnM","linearBurn"]],["g   ","class","RGBM"],["h   ","path","C:\\a.png"],)"
            R"(["i   ","data","01ff"],["j   ","list",[["integer",1],["text","two"]]]],"result":4})",
            R"({"get":[["id","Lyr ",3],["index","Lyr ",2],["name","Lyr ","Sky"],["offset","Lyr ",-1],)"
            R"(["class","capp"]],"result":3})"));
}

TEST_F(EditorTest, LogsAnEventBehindThoseInsideIt)
{
    editor.start(FakePlugin::plugin());
    std::vector<std::string> lines;
    logTo(lines);
    editor.play(kScripts, scriptJob(u"again inner"));
    // The result is part of the line, so the outer event can be written only after the inner one
    // has ended. The opening quote in the first pattern keeps it from matching "again inner".
    EXPECT_THAT(lines, ElementsAre(testing::HasSubstr(R"("inner")"), testing::HasSubstr(R"("again inner")")));
}

namespace {

struct Heard
{
    HostID event;
    Descriptor arguments;
};

// Notifiers are plain functions without captures, so what they hear is kept in a global that the
// test clears between steps.
std::vector<Heard> g_heard;

// Plays another event from inside the notification, to show that this is possible and is reported
// too. Without the check for 'slct' each notification would cause the next, without end.
void hear(HostID event, CLxHostDescriptorHandle arguments, uint32_t, void*)
{
    g_heard.push_back({ event, valueOf(arguments) });
    // It is told of that as well.
    if (event != 'slct')
        Editor::current().play(
            'slct', { { 'null', Reference { ReferenceItem::ofClass(typeID("brushTool")) } } });
}

}

TEST_F(EditorTest, TellsNotifiersWhatWasPlayed)
{
    g_heard.clear();
    const auto& actions = acquire<HostActionControlSuite>(6);
    actions.addNotifier(nullptr, 'All ', hear, nullptr);
    const Descriptor arguments { { 'Nw  ', Object { 'Dcmn', {} } } };
    editor.play('Mk  ', arguments);
    editor.play('Frob');

    // 'Mk  ' and the 'slct' played by hear() make two. The failed 'Frob' is not reported.
    ASSERT_EQ(g_heard.size(), 2u);
    EXPECT_EQ(g_heard[0].event, 'Mk  ');
    EXPECT_EQ(g_heard[0].arguments, arguments);
    EXPECT_EQ(g_heard[1].event, 'slct');

    g_heard.clear();
    // Unlike 'Frob', a save that fails is heard, as it reports its stages: one at the beginning
    // and one for the outcome. The loop passes over the 'slct' events that hear() adds in between.
    editor.play('save', { { 'In  ', Alias { u"C:\\nowhere\\a.lmx" } } });
    std::vector<Value> stages;
    for (const Heard& heard : g_heard) {
        if (heard.event == 'save')
            stages.push_back(heard.arguments.at(typeID("saveStage")));
    }
    const auto stage = [](const char* name) {
        return Value(Enumerated { typeID("saveStageType"), typeID(name) });
    };
    EXPECT_THAT(stages, ElementsAre(stage("saveBegin"), stage("saveFailed")));
    g_heard.clear();

    EXPECT_EQ(actions.removeNotifier(nullptr, 'All ', hear, nullptr), 0);
    // The notifier was registered once, so a second removal finds nothing and must fail.
    EXPECT_NE(actions.removeNotifier(nullptr, 'All ', hear, nullptr), 0);
    editor.play('Mk  ', arguments);
    EXPECT_THAT(g_heard, IsEmpty());
}

TEST_F(EditorTest, RunsACallbackWhileHistoryIsSuspended)
{
    editor.model.documents.add({});
    const auto& actions = acquire<HostActionControlSuite>(6);
    const auto document = handles().references.add({ ReferenceItem::target('Dcmn') });
    const auto name = handles().texts.add(u"One step");
    int runs = 0;
    // The suite takes a function and a data pointer, so the counter travels through data.
    const auto cancel = [](void* data) {
        ++*static_cast<int*>(data);
        return HostResult { -128 };
    };
    // The callback's own result comes back unchanged. Without a document the call fails before the
    // callback runs, which is why runs stays at 1.
    EXPECT_EQ(actions.suspendHistory(document, cancel, &runs, name), -128);
    EXPECT_NE(actions.suspendHistory(nullptr, cancel, &runs, name), 0);
    EXPECT_EQ(runs, 1);
    handles().references.take(document);
    handles().texts.take(name);
}

// Dialogs are still on the screen after it has become smaller.
TEST_F(EditorTest, FillsTheScreenThatThereIs)
{
    const HWND window = editor.mainWindow();
    const HWND dialog = WindowsDriver::openWindow({ .place = { 1500, 500, 1800, 700 } });
    EXPECT_EQ(WindowsDriver::stateOf(window).place, (RECT { 0, 0, 1920, 1040 }));
    // The dialog keeps its size of 300 by 200 and is moved just far enough to fit: 800 - 300 gives
    // 500 and 560 - 200 gives 360. The main window takes the new work area as a whole.
    WindowsDriver::setMonitors({ { .area = { 0, 0, 800, 600 }, .workArea = { 0, 0, 800, 560 } } });
    EXPECT_EQ(WindowsDriver::stateOf(window).place, (RECT { 0, 0, 800, 560 }));
    EXPECT_EQ(WindowsDriver::stateOf(dialog).place, (RECT { 500, 360, 800, 560 }));
    // Windows and monitors belong to the driver and not to the editor, so the test puts them back
    // itself.
    WindowsDriver::closeWindow(dialog);
    WindowsDriver::setMonitors({});
}
