#include "objectmodel/application/application.h"

#include "exposure/enum_objects.h"
#include "standins/windows/message_box.h"
#include "standins/windows/windows_driver.h"
#include "tests/objectmodel/script_fixture.h"

using Application = ScriptTest;
using host::Descriptor;
using host::Enumerated;
using host::typeID;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(Application, TellsWhatTheEditorIs)
{
    // Some rows leave out "app." because members of the application are also global names. The row
    // that sets app.remark shows the limit: typeof remark stays undefined, so the joined text is 2
    // and "undefined".
    const std::pair<const char*, const char*> cases[] = {
        { "app.name", "Oxbel Lumivorex" },
        { "version", "18.1.1" },
        { "app.scriptingVersion", "18.1.1" },
        { "app.locale", "en_US" },
        { "app.build", "18.1.1" },
        { "app.colorSettings", "Standard" },
        { "app.freeMemory > 0", "true" },
        { "app.path instanceof Folder || app.path.name", "true" },
        { "app.preferencesFolder.name != ''", "true" },
        { "app.windowsFileTypes.slice(0, 4)", "LMX,BMP,RLE,GIF" },
        { "app.macintoshFileTypes[0]", "Lmx3" },
        { "app.recentFiles.length", "0" },
        { "app.currentTool", "moveTool" },
        { "app.typename + app", "Application[Application Oxbel Lumivorex]" },
        { "isQuicktimeAvailable()", "false" },
        { "compareWithNumbers('layer 9', 'layer 10') < 0", "true" },
        // What a script adds to it is no global name.
        { "app.app = 3; app.remark = 'mine'; app.documents.length + typeof remark", "2undefined" },
        { "app.documents.length", "2" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;
}

TEST_F(Application, ChangesSettingsOfTheEditor)
{
    // A name is sent as text and reads back as itself. A file is sent as a path and reads back as
    // "Custom", whatever its name is.
    EXPECT_EQ(run("app.colorSettings = 'Web'; app.colorSettings"), "Web");
    EXPECT_EQ(run("app.colorSettings = File('/c/print.csf'); app.colorSettings"), "Custom");
    // A number is neither a name nor a file and is refused before an event is played, so the log
    // below has no entry for it.
    EXPECT_THAT(errorOf("app.colorSettings = 5"), StartsWith("1220: "));
    EXPECT_EQ(run("app.currentTool = 'brushTool'; app.currentTool"), "brushTool");
    // Four events for three assignments: reading the colour settings plays none, while reading the
    // current tool asks the editor with a "getd". The colour settings go out with dialogs "none",
    // the tool with "errors".
    EXPECT_THAT(log(),
        ElementsAre(
            R"({"play":"setd","dialogs":"none","arguments":[["null","reference",[["property","Prpr","colorSettings"],["enum","capp","Ordn","Trgt"]]],["T   ","object",["colorSettings",[["Nm  ","text","Web"]]]]],"result":0})",
            R"({"play":"setd","dialogs":"none","arguments":[["null","reference",[["property","Prpr","colorSettings"],["enum","capp","Ordn","Trgt"]]],["T   ","object",["colorSettings",[["Usng","path","C:\\print.csf"]]]]],"result":0})",
            R"({"play":"slct","dialogs":"errors","arguments":[["null","reference",[["class","brushTool"]]]],"result":0})",
            R"({"play":"getd","dialogs":"errors","arguments":[["null","reference",[["property","Prpr","Tool"],["enum","capp","Ordn","Trgt"]]]],"result":0})"));
}

TEST_F(Application, PlaysAnyEventUnderTheWantedDialogMode)
{
    // The answer has result 0 and one entry, which the script reads back as 5.
    editor.prepare('Optn', { 0, { { 'Vl  ', 5 } } });
    // The curly quotes are there on purpose: the message that reaches the script has straight
    // ones.
    editor.prepareFailure('Fail', 7, u"It is “closed”.");
    // The mode given to executeAction wins over displayDialogs, which is ALL here and is still ALL
    // at the end. An undefined descriptor counts as no arguments.
    EXPECT_EQ(run(R"(
        app.displayDialogs = DialogModes.ALL;
        var d = new ActionDescriptor(); d.putBoolean(charIDToTypeID('Wth '), true);
        var answer = executeAction(charIDToTypeID('Optn'), d, DialogModes.NO).getInteger(charIDToTypeID('Vl  '));
        var message; try { executeAction(charIDToTypeID('Fail'), undefined, DialogModes.ERROR) } catch (e) { message = e.message }
        [answer, message, app.displayDialogs].join('\n');
    )"),
        "5\nGeneral Lumivorex error occurred. This functionality may not be available in this version of "
        "Lumivorex.\n- It is \"closed\".\nDialogModes.ALL");
    // DialogModes.NO becomes "none" and ERROR becomes "errors". The failed event is logged too,
    // with its result 7.
    EXPECT_THAT(log(),
        ElementsAre(R"({"play":"Optn","dialogs":"none","arguments":[["Wth ","boolean",true]],"result":0})",
            R"({"play":"Fail","dialogs":"errors","arguments":[],"result":7})"));

    // The result -128 has an error number of its own, 8007, and does not become the general error
    // that result 7 led to.
    editor.prepareFailure('Optn', -128);
    EXPECT_THAT(errorOf("executeAction(charIDToTypeID('Optn'))"), StartsWith("8007: "));
    // Null is refused with 1208, although undefined was accepted in the script above.
    EXPECT_THAT(errorOf("executeAction(1, null)"), StartsWith("1208: "));
}

TEST_F(Application, GetsAnyObject)
{
    // The property goes in first and the document that holds it second, so the reference reads
    // from the inside out.
    EXPECT_EQ(run(R"(
        var r = new ActionReference();
        r.putProperty(charIDToTypeID('Prpr'), charIDToTypeID('Ttl '));
        r.putEnumerated(charIDToTypeID('Dcmn'), charIDToTypeID('Ordn'), charIDToTypeID('Trgt'));
        executeActionGet(r).getString(charIDToTypeID('Ttl '));
    )"),
        "Front");
    // A missing reference and an empty one fail with different numbers: the first is a bad
    // argument, the second has no entry to read.
    EXPECT_THAT(errorOf("executeActionGet(null)"), StartsWith("1220: "));
    EXPECT_THAT(errorOf("executeActionGet(new ActionReference())"), StartsWith("8800: "));
}

TEST_F(Application, ConvertsIDs)
{
    // An ID made from a longer name has no four-character form, so the third value is empty and
    // the expected text ends in a comma.
    EXPECT_EQ(
        run("[typeIDToCharID(charIDToTypeID('Lyr ')), typeIDToStringID(stringIDToTypeID('layerSection')),"
            "typeIDToCharID(stringIDToTypeID('layerSection'))].join()"),
        "Lyr ,layerSection,");
    // Three characters are too few, and they are not padded with a space.
    EXPECT_THAT(errorOf("charIDToTypeID('Lyr')"), StartsWith("1220: "));
}

TEST_F(Application, KeepsDescriptorsForScripts)
{
    EXPECT_EQ(run("var d = new ActionDescriptor(); d.putString(1, 'kept'); putCustomOptions('key', d);"
                  "getCustomOptions('key').getString(1)"),
        "kept");
    // A second run finds the descriptor without putting it again, so it outlives the script that
    // stored it.
    EXPECT_EQ(run("getCustomOptions('key').getString(1)"), "kept");
    // After erasing, asking for the key is an error and not an empty descriptor.
    EXPECT_THAT(errorOf("eraseCustomOptions('key'); getCustomOptions('key')"), StartsWith("1302: "));
    EXPECT_THAT(errorOf("putCustomOptions('key', null)"), StartsWith("1208: "));
}

// What a script gets with its job comes back with the job's result.
TEST_F(Application, HandsPlaybackParametersOn)
{
    const Descriptor options = { { 'Nmbr', 1 } };
    // Each row holds a script and the parameters expected back from a job that started with Nmbr =
    // 1. Reading playbackParameters twice gives two objects that write to the same parameters, so
    // Wdth from a and Hght from b both arrive. Assigning a descriptor copies it: p.clear()
    // afterwards does not remove the 5.
    const std::pair<const char16_t*, Descriptor> cases[] = {
        { u"app.playbackParameters.getInteger(charIDToTypeID('Nmbr'))", options },
        { u"app.playbackParameters.putInteger(charIDToTypeID('Nmbr'), 2)", { { 'Nmbr', 2 } } },
        { u"app.playbackParameters.erase(charIDToTypeID('Nmbr'))", {} },
        { u"var a = app.playbackParameters, b = app.playbackParameters;"
          u"a.putInteger(charIDToTypeID('Wdth'), 3); b.putInteger(charIDToTypeID('Hght'), 4); a.count",
            { { 'Nmbr', 1 }, { 'Wdth', 3 }, { 'Hght', 4 } } },
        { u"var p = new ActionDescriptor(); p.putInteger(charIDToTypeID('Nmbr'), 5);"
          u"app.playbackParameters = p; p.clear()",
            { { 'Nmbr', 5 } } },
    };
    for (const auto& [script, result] : cases) {
        // The script travels under 'jsTx' and its parameters under 'jsop', and the changed
        // parameters are read from the answer under the same 'jsop'.
        const auto outcome = editor.play(typeID("OxbelScriptAutomation Scripts"),
            { { 'jsTx', script }, { 'jsop', host::Object { 'cjsp', options } } });
        EXPECT_EQ(outcome.answer.get<host::Object>('jsop').descriptor, result) << host::toUtf8(script);
    }
}

namespace {

// Members that only COM clients know by name.
std::string callApplication(FourCharID method, const VxCore::BasicArray& arguments)
{
    VxCore::Variant result;
    VxCore::Error error;
    // A non-zero return means failure, and the details are then in error. Throwing it lets a test
    // look at code and text.
    if (CLxApplication::get()->call(method, arguments, result, &error))
        throw error;
    return result.toString().toUtf8();
}

}

TEST_F(Application, RunsScriptsWithArgumentsInEnginesOfTheirOwn)
{
    // The array becomes the script's arguments: 20 plus the length 2 gives 22.
    EXPECT_EQ(callApplication('DjxW', { "arguments[0] + arguments.length", VxCore::Array { 20, 1 } }), "22");
    // Without an array the script can still name arguments, but finds no first element.
    EXPECT_EQ(callApplication('DjxW', { "typeof arguments[0]" }), "undefined");
    // The error is caught by hand because both its code and its text are examined. ADD_FAILURE
    // reports the case in which nothing is thrown.
    try {
        callApplication('DjxW', { "1 +" });
        ADD_FAILURE() << "the script has a fault";
    } catch (const VxCore::Error& error) {
        EXPECT_EQ(error.getCode(), 8800);
        EXPECT_THAT(error.getFullText().toUtf8(), testing::HasSubstr("Line: 1"));
    }
}

TEST_F(Application, RunsWorkWithProgress)
{
    // The tasks receive script text and run it. In the first row n++ returns 0, yet the task still
    // counts as done and the && goes on, which is why n ends at 2. The text "cancel" is what makes
    // a task return false. A forced progress ignores even that and returns undefined.
    const std::pair<const char*, const char*> cases[] = {
        { "var n = 0; doProgress('Work', 'doProgressTask(1, \"n++\") && doProgressSubTask(0, 2, \"n++\")'); "
          "n",
            "2" },
        { "doProgressTask(1, '\"cancel\"')", "false" },
        { "doProgressSegmentTask(1, 0, 2, '5')", "true" },
        { "doForcedProgress('Work', '\"cancel\"')", "undefined" },
        { "changeProgressText('More'); updateProgress(1, 2)", "true" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;

    // Of two subtasks the valid indices are 0 and 1, so 2 is out of range.
    EXPECT_THAT(errorOf("doProgressSubTask(2, 2, '1')"), StartsWith("1220: "));
    EXPECT_THAT(errorOf("doProgressTask(1, '')"), StartsWith("1252: "));
    // The innermost error comes out unchanged, through two frames of the editor.
    EXPECT_THAT(
        errorOf("doProgress('Work', 'doProgressTask(1, \"charIDToTypeID(1)\")')"), StartsWith("1220: "));

    // From here the editor reports a cancelled progress, and the same calls that returned true
    // above return false, though the task's script does not ask to cancel.
    editor.settings.isProgressCancelled = true;
    EXPECT_EQ(run("[doProgressTask(1, '5'), updateProgress(1, 2)].join()"), "false,false");
}

TEST_F(Application, LeavesTheToolWhenAskedAboutAnother)
{
    // The tool is read last, after both questions, so a tool switched for the sake of an answer
    // and not restored would show here.
    EXPECT_EQ(
        run("[toolSupportsBrushes('brushTool'), toolSupportsBrushes('moveTool'), app.currentTool].join()"),
        "true,false,moveTool");
}

TEST_F(Application, PlaysTheCommandsOfTheEditor)
{
    // The feature has to be set before the scripts run. Its sibling "Slow" is left out, so that
    // featureEnabled is seen to return false as well.
    editor.settings.features.insert("Lumivorex/Fast");
    // The second string is the middle of a log line, from the event name to the arguments. The
    // loop adds the common start and the result 0.
    const std::pair<const char*, const char*> cases[] = {
        { "doAction('Sharpen', 'Mine')",
            R"("Ply ","dialogs":"errors","arguments":[["null","reference",[["name","Actn","Sharpen"],["name","ASet","Mine"]]]])" },
        { "purge(PurgeTarget.UNDOCACHES)",
            R"("Prge","dialogs":"errors","arguments":[["null","enum",["PrgI","Und "]]])" },
        { "purge(PurgeTarget.ALLCACHES)",
            R"("Prge","dialogs":"errors","arguments":[["null","enum",["PrgI","Al  "]]])" },
        { "refresh()", R"("Wait","dialogs":"errors","arguments":[["Stte","enum",["Stte","RdCm"]]])" },
        { "bringToFront()", R"("bringToFront","dialogs":"errors","arguments":[])" },
        { "togglePalettes()", R"("togglePalettes","dialogs":"errors","arguments":[])" },
        { "runMenuItem(charIDToTypeID('Undo'))",
            R"("slct","dialogs":"errors","arguments":[["null","reference",[["enum","Mn  ","MnIt","Undo"]]]])" },
        { "showColorPicker(false)",
            R"("showColorPicker","dialogs":"errors","arguments":[["T   ","boolean",false]])" },
        { "saveToolBrushToFile(File('/c/a.abr'))",
            R"("saveBrushFile","dialogs":"errors","arguments":[["T   ","path","C:\\a.abr"]])" },
        { "applyToolBrushFromFile(File('/c/a.abr'))",
            R"("applyBrushFile","dialogs":"errors","arguments":[["From","path","C:\\a.abr"]])" },
        { "thumbnailStyleFile(File('/c/a.abr'), File('/c/a.png'), 64)",
            R"("thumbnailStyleFile","dialogs":"errors","arguments":[["From","path","C:\\a.abr"],["thumbnail","path","C:\\a.png"],["thumbnailSize","integer",64]])" },
        { "thumbnailText(File('/c/a.png'), 'Aa', 'DejaVuSans', 24, app.foregroundColor)",
            R"("textThumbnail","dialogs":"errors","arguments":[["T   ","path","C:\\a.png"],["text","text","Aa"],["fontPostScriptName","text","DejaVuSans"],["fontSize","integer",24],["color","object",["RGBC",[["Rd  ","double",0],["Grn ","double",0],["Bl  ","double",0]]]]])" },
        { "makePanojoin([File('/c/a.png'), File('/c/b.png')])",
            R"("OxbelPanojoin0001","dialogs":"errors","arguments":[["flst","list",[["path","C:\\a.png"],["path","C:\\b.png"]]]])" },
    };
    // Exactly one event may be logged per command. Events of earlier rows must be gone by then, or
    // a later row would find more than its own.
    for (const auto& [script, event] : cases) {
        run(script);
        EXPECT_THAT(log(), ElementsAre("{\"play\":" + std::string(event) + ",\"result\":0}")) << script;
    }
    // The exit status of the command is the return value, here as text because run() returns text.
    EXPECT_EQ(run("app.system('exit 3')"), "3");
    EXPECT_EQ(
        run("[featureEnabled('Lumivorex/Fast'), featureEnabled('Lumivorex/Slow')].join()"), "true,false");
    // With no files there is nothing to join, and the call is refused.
    EXPECT_THAT(errorOf("makePanojoin([])"), StartsWith("1220: "));
}

TEST_F(Application, MakesThumbnailsThatDialogsShow)
{
    // The third argument is the edge length in pixels, and the first row shows the default of 64.
    const std::pair<const char*, const char*> cases[] = {
        { "thumbnailText(file, 'Aa')", "64,64" },
        { "activeDocument.artLayers.add().saveStyleFile(File('/c/a.asl'), file, 32)", "32,32" },
        { "thumbnailStyleFile(File('/c/a.asl'), file, 48)", "48,48" },
    };
    // The script writes the thumbnail first, then a dialog loads the same file. The size of the
    // loaded image proves that a readable picture was written and not just an event played.
    for (const auto& [script, size] : cases)
        EXPECT_EQ(run("var file = File('/c/thumbnail.png');" + std::string(script)
                      + "; String(new Window('dialog').add('image', undefined, file).image.size)"),
            size)
            << script;
}

struct ApplicationWithoutDocuments : ScriptTest
{
    // An empty list opens no document, in place of the fixture's default ones.
    ApplicationWithoutDocuments()
        : ScriptTest({})
    {
    }
};

TEST_F(ApplicationWithoutDocuments, PurgesNoUndo)
{
    // Undo states belong to documents. With none open the command ends quietly, where the same
    // call plays "Prge" in the test with documents.
    run("purge(PurgeTarget.UNDOCACHES)");
    EXPECT_THAT(log(), IsEmpty());
}

TEST_F(Application, OpensFiles)
{
    // An empty answer lets the first load succeed.
    editor.prepare('Opn ', {});
    // The file has to exist on disk, since a missing one is refused with an error of its own,
    // 1233.
    run("var f = new File('/c/a.png'); f.open('w'); f.close(); load(f)");
    for (const char* script : { "load(File('/c/a.png'))", "open(File('/c/a.png'))" }) {
        // The failure is prepared anew for each script, and the editor's own text must appear in
        // the error.
        editor.prepareFailure('Opn ', -43, u"It cannot be read.");
        EXPECT_THAT(errorOf(script), HasSubstr("It cannot be read."));
    }
    // The result of remove() is checked too, so that the file is known to be gone from the disk.
    EXPECT_EQ(run("File('/c/a.png').remove()"), "true");
    EXPECT_THAT(errorOf("load(File('/c/none.png'))"), StartsWith("1233: "));
    // With no answer prepared for the dialog the script gets an empty array, not an error.
    EXPECT_EQ(run("openDialog().length"), "0");
    // The editor's answer is a list of paths, which reach the script as files in the same order:
    // index 1 is b.png.
    editor.prepare(typeID("LXOpenFileDialog"),
        { 0, { { 'flst', host::List { { host::Alias { u"C:\\a.png" }, host::Alias { u"C:\\b.png" } } } } } });
    EXPECT_EQ(run("openDialog()[1].name"), "b.png");
}

TEST_F(Application, TellsTheEditorAsWhatToOpenAFile)
{
    run("var f = new File('/c/a.png'); f.open('w'); f.close()");
    // The native method is called directly so that the format can be a null pointer or a value of
    // any type. The event it plays is the last one in the log.
    const auto open = [&](const VxCore::Variant* format) {
        editor.prepare('Opn ', {});
        CLxApplication::get()->openDocument(VxCore::FileSpec("C:\\a.png"), format, false);
        return log().back();
    };
    // Wraps the type as an enumeration value. A bare number is a different kind of value, as the
    // last check shows.
    const auto typed = [](OpenDocumentType type) {
        VxCore::Variant value;
        Plexa::setEnumValue(type, value);
        return value;
    };
    // The format entry, if there is one, stands between these two halves.
    const std::string begin =
        R"({"play":"Opn ","dialogs":"errors","arguments":[["null","path","C:\\a.png"],)";
    const std::string end = R"(["smartObject","boolean",false]],"result":0})";
    const VxCore::Variant pcx = typed(OpenDocumentType::PCX), jpeg = typed(OpenDocumentType::JPEG),
                          number = 5;
    // Without a format the event has no "As  " entry. PCX is passed as text and JPEG as a class,
    // so the way a format is written depends on the format.
    EXPECT_EQ(open(nullptr), begin + end);
    EXPECT_EQ(open(&pcx), begin + R"(["As  ","text","PCX"],)" + end);
    EXPECT_EQ(open(&jpeg), begin + R"(["As  ","class","JPEG"],)" + end);
    // The number 5 is refused because it carries no enumeration type.
    EXPECT_THROW(open(&number), VxCore::Error);
    // Removes the file again so that no later test finds it on the disk.
    run("new File('/c/a.png').remove()");
}
