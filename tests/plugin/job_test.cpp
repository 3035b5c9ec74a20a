/*
 * Plays script jobs as the editor would, as a descriptor with a text or a file, and checks the
 * result code and the descriptor that comes back with the outcome under 'jsMs'. The fixture's
 * play() sends the job and file() puts scripts and their companions into the test's home. Later
 * tests look at what outlasts a job: the parameters of an outer job, properties that scripts add
 * to objects, and the engines themselves, which the last two tests handle directly.
 */
#include "plugin/corvane.h"
#include "plugin/kept_engines.h"
#include "standins/engine/init_term.h"
#include "standins/engine/live_object.h"
#include "standins/windows/files.h"
#include "standins/windows/windows_driver.h"
#include "tests/objectmodel/script_fixture.h"
#include <filesystem>
#include <fstream>

using host::Descriptor;
using host::Enumerated;
using host::Object;
using host::typeID;
using testing::IsEmpty;

class JobTest : public ScriptTest
{
protected:
    // Without dialogs by default, so a failure comes back in the result and the answer.
    host::Outcome play(Descriptor job, host::DialogMode mode = host::DialogMode::None)
    {
        return editor.play(typeID("OxbelScriptAutomation Scripts"), std::move(job), mode);
    }

    // The Windows path of a new file in the test's home.
    std::u16string file(const char* name, const char* text)
    {
        std::string path = std::string(getenv("DIRIVO_HOME")) + "/" + name;
        // The stream is a temporary that closes at the end of the statement, so the file is
        // complete before its path is used.
        std::ofstream(path) << text;
        return toWindowsPath(path);
    }
};

TEST_F(JobTest, AnswersEachKindOfJob)
{
    const struct
    {
        const char* what;
        Descriptor job;
        int32_t result;
        // The text and the flags come back beside the new 'jsMs': "6 * 7" returns with "42". The
        // keys 'avur', 'lini' and 'jsAr' do not come back.
        Descriptor answer;
    } cases[] = {
        { "nothing to do", {}, 'STOP', {} },
        { "a text", { { 'jsTx', u"6 * 7" } }, 0, { { 'jsTx', u"6 * 7" }, { 'jsMs', u"42" } } },
        { "cancelled by the script", { { 'jsTx', u"'cancel'" } }, 'STOP', {} },
        { "the fixed answer", { { 'avur', true }, { typeID("dontRecord"), false } }, 0,
            { { 'jsMs', u"Validator code is off." }, { typeID("dontRecord"), false } } },
        { "record flags", { { 'jsTx', u"1" }, { typeID("forceRecording"), true } }, 0,
            { { 'jsTx', u"1" }, { 'jsMs', u"1" }, { typeID("forceRecording"), true } } },
        { "set-up", { { 'lini', true } }, 0, {} },
        { "an argument list from nowhere",
            { { 'jsTx', u"arguments.length" }, { 'jsAr', host::Data { "12345678" } } }, 0,
            { { 'jsTx', u"arguments.length" }, { 'jsMs', u"0" } } },
    };
    for (const auto& [what, job, result, answer] : cases) {
        const host::Outcome outcome = play(job);
        EXPECT_EQ(outcome.pluginResult, result) << what;
        // For 'STOP' the code alone counts, and the answers in those cases are not compared.
        if (result == 0) {
            EXPECT_EQ(outcome.answer, answer) << what;
        }
    }
}

TEST_F(JobTest, RunsFilesWithTheirFolderAsIncludePath)
{
    file("part.jsxinc", "var part = 'included';");
    const std::u16string script = file("whole.jsx", "#include \"part.jsxinc\"\npart;");
    // With both a file and a text, the file runs, and the text is missing from the answer.
    EXPECT_EQ(play({ { 'jsCt', host::Alias { script } }, { 'jsTx', u"'ignored'" } }).answer,
        (Descriptor { { 'jsCt', host::Alias { script } }, { 'jsMs', u"included" } }));
    // A job with a name gets the name back in place of the path.
    EXPECT_EQ(play({ { 'jsCt', host::Alias { script } }, { 'jsNm', u"Whole" } }).answer,
        (Descriptor { { 'jsNm', u"Whole" }, { 'jsMs', u"included" } }));

    // The content would be a syntax error as a script, so an empty answer without a failure shows
    // that it was not run.
    const Descriptor model { { 'jsCt', host::Alias { file("shape.U3D", "nosuch(") } } };
    EXPECT_EQ(play(model).answer, Descriptor()) << "is read, not run";
}

TEST_F(JobTest, TranslatesTheTextsOfAScriptWithTheFileBesideIt)
{
    std::filesystem::create_directory(std::string(getenv("DIRIVO_HOME")) + "/tool");
    // Found through the script's own name: tool.jsx looks in the folder tool for tool_en_US.dat.
    // Its text has to win over the default "Tool" that the key carries after the equals sign.
    file("tool/tool_en_US.dat", "$$$/tool/name=Resize all\n");
    const std::u16string script = file("tool.jsx", R"(
        var key = '$$$/tool/name=Tool', w = new Window('dialog', key), shown = [w.text],
            types = ['statictext', 'edittext', 'button', 'checkbox', 'radiobutton', 'panel', 'tab'];
        for (var i = 0; i < types.length; i++)
            shown.push((types[i] == 'tab' ? w.add('tabbedpanel') : w).add(types[i], undefined, key).text);
        shown.push(w.add('listbox', undefined, [key]).items[0].text);
        w.helpTip = key;
        shown.push(w.helpTip);
        alert(key);
        alert(shown.join()))");
    play({ { 'jsCt', host::Alias { script } } });
    // The first box shows the key passed to alert directly. The second joins ten texts: the window
    // title, seven kinds of elements, a list item and the help tip.
    const auto boxes = WindowsDriver::takeShownMessageBoxes();
    ASSERT_EQ(boxes.size(), 2u);
    EXPECT_EQ(boxes[0].text, u"Resize all");
    std::u16string ten = u"Resize all";
    for (int i = 1; i < 10; ++i)
        ten += u",Resize all";
    EXPECT_EQ(boxes[1].text, ten);
}

TEST_F(JobTest, ReportsFailuresByTheWayItWasPlayed)
{
    const Descriptor job { { 'jsTx', u"var a;\nnosuch()" } };
    const Descriptor answer { { 'jsMs', u"Error 2: nosuch is not defined.\rLine: 2\r->  nosuch()" } };
    host::Outcome outcome = play(job);
    EXPECT_EQ(outcome.pluginResult, -80000);
    EXPECT_EQ(outcome.answer, answer);

    // The script itself succeeds, but turning its value into text throws. That counts as a failure
    // of the job too.
    outcome = play({ { 'jsTx', u"({ toString() { throw new Error('No text') } })" } });
    EXPECT_EQ(outcome.pluginResult, -80000);
    EXPECT_THAT(host::toUtf8(outcome.answer.get<std::u16string>('jsMs')),
        testing::StartsWith("Error 1: No text.\rLine: 1\r->  ({ toString"));

    // With dialogs the code changes to -128, while the answer still carries the same message.
    outcome = play(job, host::DialogMode::All);
    EXPECT_EQ(outcome.pluginResult, -128) << "the user has been told";
    EXPECT_EQ(outcome.answer, answer);
}

TEST_F(JobTest, HasATextForAnyResult)
{
    // Values that are awkward to turn into text: an object without a prototype has no toString,
    // and joining an array that holds a symbol throws. The run still has to end with a text.
    const std::pair<const char*, const char*> cases[] = {
        { "Object.create(null)", "[object Object]" },
        { "Symbol('a')", "Symbol(\"a\")" },
        { "[Symbol('a')]", "[object Array]" },
        { "var d = documents.add(9, 9); d.close(SaveOptions.DONOTSAVECHANGES); [d]", "[object Array]" },
    };
    for (const auto& [script, text] : cases)
        EXPECT_EQ(run(script), text) << script;
}

TEST_F(JobTest, EndsAMessageWithOneFullStop)
{
    // A stop is added to "No document". Messages that end in a full stop, or in a question mark
    // and a space, stay as they are.
    const std::pair<const char16_t*, const char16_t*> cases[] = {
        { u"No document", u"No document." },
        { u"Please open a document.", u"Please open a document." },
        { u"Is it open? ", u"Is it open? " },
    };
    for (const auto& [message, shown] : cases) {
        const std::u16string script = std::u16string(u"throw '") + message + u"'";
        EXPECT_EQ(play({ { 'jsTx', script } }).answer.get<std::u16string>('jsMs'),
            std::u16string(u"Error 1: ") + shown + u"\rLine: 1\r->  " + script);
    }
}

TEST_F(JobTest, NamesTheIncludedFileThatFailed)
{
    const std::u16string part = file("broken.jsxinc", "\nnosuch()");
    const std::u16string script = file("uses_broken.jsx", "1;\n2;\n#include \"broken.jsxinc\"");
    EXPECT_EQ(play({ { 'jsCt', host::Alias { script } } }).answer.get<std::u16string>('jsMs'),
        u"Error 2: nosuch is not defined.\rLine: 2\r->  nosuch()\rFile: " + part);
}

TEST_F(JobTest, GivesTheOuterJobBackWhatAnInnerOneHad)
{
    // The inner job has no 'jsop', so it counts 0 parameters although the outer one has 1.
    // Afterwards the outer script must see its own parameter and dialog mode again, not the ALL of
    // the inner call.
    const host::Outcome outcome = play({
        { 'jsTx', uR"(
            var inner = new ActionDescriptor();
            inner.putString(charIDToTypeID('jsTx'), 'app.playbackParameters.count');
            var answer = executeAction(stringIDToTypeID('OxbelScriptAutomation Scripts'), inner, DialogModes.ALL);
            answer.getString(charIDToTypeID('jsMs')) + ' ' + app.playbackParameters.count + ' '
                + app.playbackDisplayDialogs)" },
        { 'jsop', Object { 'cjsp', { { 'Nm  ', u"outer" } } } },
    });
    EXPECT_EQ(outcome.answer.get<std::u16string>('jsMs'), u"0 1 DialogModes.NO");
    EXPECT_EQ(outcome.answer.get<Object>('jsop'), (Object { 'cjsp', { { 'Nm  ', u"outer" } } }));
}

TEST_F(JobTest, KeepsWhatScriptsAddToObjects)
{
    // So many objects give the garbage collector reason to run before the note is read again.
    EXPECT_EQ(run("app.note = 'kept'; app.activeDocument.note = 'here';"
                  "for (var i = 0; i < 100000; i++) new SolidColor(); app.activeDocument.note"),
        "here")
        << "nobody but the script knew the document";
    // 40 buffers of 16 MiB, 640 MiB in all, press for a collection. The WeakMap finds its entry
    // only if the layer is still the same script object.
    EXPECT_EQ(run("var marks = new WeakMap();"
                  "(function () { marks.set(app.activeDocument.layers[0], 'marked') })();"
                  "for (var i = 0; i < 40; i++) new ArrayBuffer(1 << 24);"
                  "marks.get(app.activeDocument.layers[0])"),
        "marked");
    // A later run still sees the note on app but not the one on the document. Restarting the
    // plug-in clears the note on app too.
    EXPECT_EQ(run("app.note + app.activeDocument.note"), "keptundefined");
    editor.stopPlugin();
    EXPECT_EQ(editor.start(host::Plugin(PluginMain)), 0);
    editor.idle();
    EXPECT_EQ(run("typeof app.note"), "undefined");
}

TEST_F(JobTest, FinishesAScriptWhoseEngineIsGivenBack)
{
    struct Wait : VxCore::LiveObject
    {
        Wait()
            : LiveObject("Wait")
        {
        }
        int apply(const VxCore::BasicArray&, VxCore::Variant& result, VxCore::Error*) override
        {
            // Gives up the kept engines while one of them is in the middle of this very call.
            KeptEngines::instance().prune();
            result = u"done";
            return VxCore::kDone;
        }
    };
    auto holder = std::make_unique<EngineHolder>(u"DV main");
    // Stays valid when the holder moves, since only the pointer to the holder changes hands. It
    // must not be used after runScript, when the engine is gone.
    VxScript::Engine& engine = holder->getEngine();
    KeptEngines::instance().keep(std::move(holder));
    engine.getService<VxScript::LiveObjectAPI>()->addClass(VxCore::Ref<Wait>::adopt(new Wait).get());
    VxCore::String message;
    // The script finishes with its result, so the engine was not freed under it. The empty list
    // afterwards shows that it was freed once the script had ended.
    EXPECT_FALSE(getCorvaneSingleton().runScript(&engine, u"Wait()", {}, 0, {}, message));
    EXPECT_EQ(message, u"done");
    EXPECT_TRUE(VxScript::Engine::getAll().empty());
}

TEST_F(JobTest, GivesEachEngineANameOfItsOwn)
{
    // Has to stay alive during the comparison, because the second engine gets the added 1 only
    // while the plain name is taken.
    const EngineHolder first(u"DV main");
    EXPECT_EQ(EngineHolder(u"DV main").getEngine().getName(), u"DV main1");
}
