/*
 * Registers scripts as notifiers for events, causes such events and compares what is played, and
 * in which order. A test writes the notifier's text into the folder for C:\Temp, registers it
 * through a script and runs another script that causes the event; the editor's log is then cut
 * down to a list of short names. Further tests look at the file that keeps the notifiers: its
 * text, a restart of the editor, a write that fails and a reader during writing. That file
 * outlives the editor, so the fixture removes it after a test.
 */
#include "objectmodel/application/application.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layers.h"
#include "objectmodel/layers/layer.h"
#include "objectmodel/notifiers/notifier_store.h"
#include "standins/host/folders.h"
#include "standins/windows/files.h"
#include "standins/windows/message_box.h"
#include "standins/windows/windows_driver.h"
#include "tests/objectmodel/script_fixture.h"
#include <csignal>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

using testing::StartsWith;

class Notifiers : public ScriptTest
{
protected:
    // An empty store means that notifiers are off, so they are switched on before the test begins.
    Notifiers() { run("app.notifiersEnabled = true"); }
    // Left in place, the file would hand this test's notifiers to the next one.
    ~Notifiers() override { std::remove(storeFile().c_str()); }

    static std::string storeFile() { return toHostPath(host::preferencesFolder() + u"\\tw0001.dat"); }
    static std::string readStore()
    {
        // A file that cannot be opened gives an empty text instead of an error.
        std::ostringstream text;
        text << std::ifstream(storeFile()).rdbuf();
        return text.str();
    }
    void restart()
    {
        // ASSERT_EQ needs a function that returns void, and its failure leaves only this helper,
        // not the calling test.
        ASSERT_EQ(editor.start(host::Plugin(PluginMain)), 0);
        editor.idle();
    }

    static void writeScript(const std::string& name, const std::string& text)
    {
        // The stream is a temporary that closes at the end of the statement, so the whole text is
        // on disk before an event can run it. Writing the same name again replaces the script.
        std::ofstream(toHostPath(u"C:\\Temp") + '/' + name) << text;
    }

    // What is played while the script runs, in order: the ids of events, what notifiers' scripts say with
    // "doAction", and the names of those scripts when they have ended.
    std::string playedBy(const std::string& script)
    {
        // Empties the log first, so that only the events of this script are listed.
        log();
        EXPECT_EQ(errorOf(script), "no error") << script;
        return namesOf(log());
    }
    static std::string namesOf(const std::vector<std::string>& events)
    {
        std::string played;
        for (const std::string& line : events) {
            // The order matters: the first pattern found decides, and the id of the event is taken
            // only from lines that are neither an action's name nor a script from C:\Temp. The
            // backslashes are doubled because the log escapes them.
            for (const char* begin :
                { R"("name","Actn",")", R"("jsCt","path","C:\\Temp\\)", R"("play":")" }) {
                const std::size_t place = line.find(begin);
                if (place == std::string::npos)
                    continue;
                const std::size_t from = place + std::string_view(begin).size();
                // The name reaches up to the next quotation mark, so a line with "play":"Wait"
                // adds Wait.
                played += (played.empty() ? "" : "; ") + line.substr(from, line.find('"', from) - from);
                break;
            }
        }
        return played;
    }
};

TEST_F(Notifiers, AreObjects)
{
    // The cases build on each other: of the two notifiers added first, one is removed, which
    // leaves 'save' at index 0.
    const std::pair<const char*, const char*> cases[] = {
        { "var a = notifiers.add('Opn ', File('/c/a.jsx')), b = notifiers.add('save', File('/c/b'), 'x');"
          "[a.event, a.eventFile.name, a.eventClass, b.eventClass, a.typename, a.parent === app].join()",
            "Opn ,a.jsx,,x,Notifier,true" },
        { "[notifiers.length, notifiers[1].event, notifiers[1] === notifiers[1]].join()", "2,save,true" },
        { "notifiers[0].remove(); notifiers.length + notifiers[0].event", "1save" },
        { "notifiers.add('save', File('/c/b')); notifiers.removeAll(); notifiers.length", "0" },
        { "app.notifiersEnabled = false; app.notifiersEnabled", "false" },
    };
    for (const auto& [script, value] : cases)
        EXPECT_EQ(run(script), value) << script;

    // A notifier is a duplicate only if event, file and class are all the same, so the second add
    // without a class is accepted and the third is not. That leaves two, which makes index 2
    // invalid. Commas and line breaks are refused in events and classes because they separate the
    // fields and lines of the store. All of this happens while notifiers are off.
    const std::pair<const char*, const char*> mistakes[] = {
        { "notifiers.add('Opn ', File('/c/a'), 'b'); notifiers.add('Opn ', File('/c/a'));"
          "notifiers.add('Opn ', File('/c/a'), 'b')",
            "8008: " },
        { "var gone = notifiers.add('Cls ', File('/c/a')); gone.remove(); gone.remove(); gone.event",
            "1302: " },
        { "notifiers[2]", "1302: " },
        { "notifiers.add('Opn ,', File('/c/c'))", "1220: " },
        { "notifiers.add('Opn ', File('/c/c'), 'a\\nb')", "1220: " },
        { "app.notifiersEnabled = 'yes'", "1228: " },
    };
    for (const auto& [script, error] : mistakes)
        EXPECT_THAT(errorOf(script), StartsWith(error)) << script;
}

TEST_F(Notifiers, RunAfterTheEventsThatTheyAreFor)
{
    // Reports the number of arguments, the number of keys in the event's descriptor and the active
    // document. The array becomes the name of an action, which is how it gets into the log.
    writeScript("a", "doAction([arguments.length, arguments[0].count, activeDocument.name], '')");
    const char* addLayer = "activeDocument.artLayers.add()";
    // Built from single keys to make a channel rather than a layer, for the row whose class is
    // 'Chnl'.
    const char* addMask =
        "var id = charIDToTypeID, mask = new ActionDescriptor, at = new ActionReference;"
        "at.putEnumerated(id('Chnl'), id('Chnl'), id('Msk ')); mask.putReference(id('At  '), at);"
        "mask.putClass(id('Nw  '), id('Chnl')); executeAction(id('Mk  '), mask)";
    const char* addDocument = "documents.add(9, 9, 72, 'New')";
    const char* save = "activeDocument.saveAs(File('/c/Temp/saved.img'), undefined, true)";
    // In "Mk  ; 2,2,Front; a" the event comes first, then what the notifier says, then the end of
    // its script. With the class 'saveBegin' the notifier is done before the event, so "save"
    // comes last. The name 'make' does not stand for 'Mk  ', and a class that was not made keeps
    // the notifier from running.
    const struct
    {
        const char* notifier;
        const char* script;
        const char* played;
    } cases[] = {
        { "'Mk  '", addLayer, "Mk  ; 2,2,Front; a" },
        { "'make'", addLayer, "Mk  " },
        { "'Mk  ', 'Lyr '", addLayer, "Mk  ; 2,2,Front; a" },
        { "'Mk  ', 'Dcmn'", addLayer, "Mk  " },
        { "'Mk  ', 'Chnl'", addMask, "Mk  ; 2,2,Front; a" },
        { "'togglePalettes'", "togglePalettes()", "togglePalettes; 2,0,Front; a" },
        { "'save'", save, "save; 2,4,Front; a" },
        { "'save', 'saveBegin'", save, "2,4,Front; a; save" },
        // What the script says is an event, too.
        { "'All '", "refresh(); app.notifiersEnabled = false", "Wait; 2,1,Front; 2,1,Front; a; a" },
        { "'Mk  ', 'Dcmn'", addDocument, "Mk  ; 2,1,New; a" },
    };
    for (const auto& [notifier, script, played] : cases) {
        // Each row starts with its own notifier alone. The array lets a row leave the class out,
        // as wanted[1] is then undefined.
        run("app.notifiersEnabled = true; notifiers.removeAll(); var wanted = [" + std::string(notifier)
            + "]; notifiers.add(wanted[0], File('/c/Temp/a'), wanted[1])");
        EXPECT_EQ(playedBy(script), played) << notifier << ' ' << script;
    }
    run("app.notifiersEnabled = false");
    EXPECT_EQ(playedBy("refresh()"), "Wait");
}

// Whatever the script of one does, the next one gets the event as it was, and the script that caused it goes
// on.
TEST_F(Notifiers, HarmNobody)
{
    // The last figure counts the notifiers that are left when this second script runs.
    writeScript("next", "doAction([arguments[0].count, typeIDToCharID(arguments[1]), notifiers.length], '')");
    // A script with a mistake still ends and is listed, and the next one still runs unless it was
    // removed. In the row that calls refresh(), the first run plays a second Wait, which starts
    // the script again; its refresh() plays a third Wait that starts nobody. Then the inner run
    // ends before the outer one, each followed by "next".
    const std::pair<const char*, const char*> cases[] = {
        { "1 +", "Wait; a; 1,Wait,2; next" },
        { "nobody.knows()", "Wait; a; 1,Wait,2; next" },
        { "notifiers[0].remove()", "Wait; a; 1,Wait,1; next" },
        { "notifiers.removeAll()", "Wait; a" },
        { "notifiers[0].remove(); notifiers.add('Wait', File('/c/Temp/a'))", "Wait; a; 1,Wait,2; next" },
        { "arguments[0].clear()", "Wait; a; 1,Wait,2; next" },
        { "app.displayDialogs = DialogModes.ALL", "Wait; a; 1,Wait,2; next" },
        // Its own event calls it once more, and not for ever.
        { "refresh()", "Wait; Wait; Wait; a; 1,Wait,2; next; a; 1,Wait,2; next" },
        // Its arguments stay while other notifiers get theirs.
        { "notifiers.add('Prge', File('/c/Temp/next')); purge(PurgeTarget.ALLCACHES);"
          "doAction(typeIDToCharID(arguments[1]), '')",
            "Wait; Prge; 1,Prge,3; next; Wait; a; 1,Wait,3; next" },
    };
    for (const auto& [text, played] : cases) {
        writeScript("a", text);
        run("notifiers.removeAll(); notifiers.add('Wait', File('/c/Temp/a'));"
            "notifiers.add('Wait', File('/c/Temp/next'))");
        EXPECT_EQ(playedBy("refresh()"), played) << text;
        // The setting for dialogs must be back even after the row that changed it.
        EXPECT_EQ(run("app.displayDialogs"), "DialogModes.ERROR") << text;
    }
}

// Each changes what all of them wait for. That multiplies, but only once.
TEST_F(Notifiers, DoNotMultiplyWithoutEnd)
{
    run("notifiers.removeAll()");
    for (const std::string name : { "a", "b", "c", "d", "e" }) {
        writeScript(name, "app.runs = (app.runs || 0) + 1; activeDocument.info.title = 'By " + name + "'");
        run("notifiers.add('setd', File('/c/Temp/" + name + "'))");
    }
    // The change of the author runs five scripts. Each changes the title, which runs all five
    // again, and the changes of those runs call nobody any more: 5 + 5 * 5 = 30.
    EXPECT_EQ(run("app.runs = 0; activeDocument.info.author = 'Me'; app.runs"), "30");
}

TEST_F(Notifiers, SayWhyTheirScriptFails)
{
    run("notifiers.add('Wait', File('/c/Temp/a'))");
    for (const auto& [text, line] :
        {
            std::pair { "\nnosuch()", "C:\\Temp\\a: Error 2: nosuch is not defined. Line: 2 ->  nosuch()\n" },
            std::pair { "'cancel'", "" },
            std::pair { "'fine'", "" },
        }) {
        writeScript("a", text);
        // Capturing begins just before the event and ends right after it, so nothing else gets
        // into the compared text.
        testing::internal::CaptureStderr();
        run("refresh()");
        EXPECT_EQ(testing::internal::GetCapturedStderr(), line) << text;
    }
}

// Whatever they select, the script that caused the event goes on with what it had.
TEST_F(Notifiers, LeaveScriptsWhatTheyWorkOn)
{
    for (const char* text : {
             "activeDocument.artLayers.add()",
             "activeDocument.activeLayer = activeDocument.backgroundLayer",
             "activeDocument.activeChannels = [activeDocument.channels[1]]",
             "activeDocument = documents[0]; activeDocument.artLayers.add();"
             "activeDocument.activeChannels = [activeDocument.channels[1]]",
             "activeDocument.activeChannels = [activeDocument.channels[1]]; activeDocument = documents[0]",
         }) {
        writeScript("a", text);
        // The notifiers are removed first because the same event and file would be refused as a
        // duplicate in the next round. The script must get the set that it made, with that set
        // active, three channels active and its own document in front.
        EXPECT_EQ(run("notifiers.removeAll(); notifiers.add('Mk  ', File('/c/Temp/a'));"
                      "var front = activeDocument, made = front.layerSets.add();"
                      "[made.typename, front.activeLayer === made, front.activeChannels.length,"
                      "activeDocument.name].join()"),
            "LayerSet,true,3,Front")
            << text;
    }
}

// Other programs have no script engine that runs meanwhile.
TEST_F(Notifiers, LeaveProgramsTheirLayer)
{
    writeScript("a", "activeDocument.artLayers.add()");
    run("notifiers.add('Mk  ', File('/c/Temp/a'), 'Lyr ')");
    const LiveRef<CLxDocument> document = CLxApplication::get()->getActiveDocument();
    // Added from C++, so no script is running when the notifier adds a layer of its own. The
    // returned layer must still be the active one.
    const LiveRef<CLxLayer> made = CLxArtLayers::forDocument(*document)->add();
    EXPECT_EQ(made, document->getActiveLayer());
    EXPECT_EQ(run("activeDocument.activeLayer.name"), "Layer 1");
}

TEST_F(Notifiers, LeaveScriptsWhatTheyHaveMade)
{
    writeScript("a",
        "activeDocument.guides.add(Direction.VERTICAL, 1); activeDocument.colorSamplers.add([1, 1]);"
        "activeDocument.countItems.add([1, 1]); activeDocument.layerComps.add('Of the notifier')");
    run("for (var event of ['newGuide', 'countAdd', 'Mk  ']) notifiers.add(event, File('/c/Temp/a'))");
    // The notifier makes an object of the same kind while each call is still under way. Each call
    // must return its own object, at 5, 6 and 7 px and named 'Mine', not the notifier's at 1.
    EXPECT_EQ(run("var front = activeDocument;"
                  "[front.guides.add(Direction.VERTICAL, '5 px').coordinate,"
                  "front.colorSamplers.add(['6 px', 0]).position[0],"
                  "front.countItems.add(['7 px', 0]).position[0]].map(x => x.as('px')).join()"
                  " + front.layerComps.add('Mine').name"),
        "5,6,7Mine");
}

TEST_F(Notifiers, WorkOnTheDocumentThatWasOpened)
{
    // The first notifier goes to another document and the second tells which one it finds. It must
    // find the opened one, whatever the first has chosen.
    writeScript("a", "activeDocument = documents[0]");
    writeScript("b", "doAction(activeDocument.name, '')");
    run("activeDocument.saveAs(File('/c/Temp/opened.lmx'), undefined, true);"
        "notifiers.add('Opn ', File('/c/Temp/a')); notifiers.add('Opn ', File('/c/Temp/b'))");
    // The script that opens it goes on with it, too.
    EXPECT_EQ(playedBy("doAction(open(File('/c/Temp/opened.lmx')).name, '')"),
        "Opn ; slct; a; slct; opened.lmx; b; opened.lmx");

    // The user has to do with the document that a notifier has chosen.
    run("activeDocument.close()");
    log();
    // Played by the editor itself, with no script waiting for the result.
    editor.play('Opn ', { { 'null', host::Alias { u"C:\\Temp\\opened.lmx" } } });
    // The start is as above: the opened document is selected again before the second notifier
    // runs. The last "slct" then goes to the document that the first one chose.
    EXPECT_EQ(namesOf(log()), "Opn ; slct; a; slct; opened.lmx; b; slct");
    EXPECT_EQ(run("activeDocument.name"), "Back");
}

TEST_F(Notifiers, PutNoOtherDocumentIntoTheFile)
{
    run("notifiers.add('save', File('/c/Temp/a'), 'saveBegin')");
    // The notifier runs before the file is written. In the first round it turns to Back, but the
    // document that was being saved gets the new name. In the second it closes that document, and
    // Back must neither be saved in its place nor renamed.
    for (const auto& [text, documents] : {
             std::pair { "activeDocument = documents[0]", "Back,saved.lmx" },
             std::pair { "activeDocument.close(SaveOptions.DONOTSAVECHANGES)", "Back" },
         }) {
        writeScript("a", text);
        editor.play('save', { { 'In  ', host::Alias { u"C:\\Temp\\saved.lmx" } } });
        EXPECT_EQ(run("var names = []; for (var i = 0; i < documents.length; ++i)"
                      "names.push(documents[i].name); names.join()"),
            documents);
    }
}

TEST_F(Notifiers, GoWhenTheirFileIsGoneAndTheUserAgrees)
{
    run("notifiers.add('Wait', File('/c/Temp/gone.jsx'))");
    // "No" has to come first, because "Yes" removes the notifier and leaves nothing to ask about.
    for (const auto& [answer, left] : { std::pair { IDNO, "1" }, { IDYES, "0" } }) {
        // The answer must be waiting before the event, since the question appears while refresh()
        // runs.
        WindowsDriver::answerNextMessageBox(answer);
        EXPECT_EQ(run("refresh(); notifiers.length"), left);
        const auto questions = WindowsDriver::takeShownMessageBoxes();
        // Stops the test here, as the lines below read the first question.
        ASSERT_EQ(questions.size(), 1u);
        EXPECT_EQ(questions[0].caption, u"File not found");
        EXPECT_EQ(questions[0].text,
            u"The file C:\\Temp\\gone.jsx does not exist. Do you want me to remove the notifier?");
    }
}

// The store.

TEST_F(Notifiers, OutliveTheEditor)
{
    run("notifiers.add('Opn ', File('/c/Temp/Kopf, Fuß.jsx'), 'x'); notifiers.add('make', "
        "File('/c/b'))");
    // The first line tells whether notifiers are on; each further line holds event, file and
    // class. A comma in the file's name is written as %2C, so it cannot be taken for a separator,
    // and an empty class leaves the comma at the end.
    EXPECT_EQ(readStore(), "true\nOpn ,/c/Temp/Kopf%2C%20Fu%C3%9F.jsx,x\nmake,/c/b,\n");
    restart();
    EXPECT_EQ(run("[app.notifiersEnabled, notifiers.length, notifiers[0].eventFile.name, "
                  "notifiers[0].eventClass, notifiers[1].eventClass].join()"),
        "true,2,Kopf, Fuß.jsx,x,");

    // Only the exact word "true" switches notifiers on, so "TRUE" does not. Lines without a comma
    // and empty lines are skipped, a missing class is read as empty, and whatever follows the
    // second comma belongs to the class, even another comma.
    const std::pair<const char*, const char*> stores[] = {
        { "TRUE\nOpn ,/c/a\nno notifier\n\nsave,/c/b,x,y", "false,2,Opn ,/c/a,,save,/c/b,x,y" },
        { "", "false,0" },
    };
    for (const auto& [store, notifiers] : stores) {
        // The stream closes within this statement, so the restarted editor reads the complete
        // text.
        std::ofstream(storeFile()) << store;
        restart();
        EXPECT_EQ(
            run("var all = [app.notifiersEnabled, notifiers.length]; for (var i = 0; i < all[1]; ++i)"
                "all.push(notifiers[i].event, notifiers[i].eventFile.fullName, notifiers[i].eventClass);"
                "all.join()"),
            notifiers);
    }
}

// What cannot be kept does not happen, and the script hears of it.
TEST_F(Notifiers, StayAsTheyWereWhenTheirFileCannotBeWritten)
{
    run("notifiers.add('Opn ', File('/c/a'))");
    const std::string before = readStore();
    const std::string aside = storeFile() + ".aside";
    for (const char* change : { "notifiers.add('save', File('/c/b'))", "notifiers.removeAll()",
             "notifiers[0].remove()", "app.notifiersEnabled = false" }) {
        // A folder has its name.
        std::filesystem::rename(storeFile(), aside);
        // A folder in the place of the file makes writing fail even for a user who may write
        // anywhere, which taking away permissions would not.
        std::filesystem::create_directory(storeFile());
        EXPECT_THAT(errorOf(change), StartsWith("52: ")) << change;
        // The folder must go before the real file can have its name again for the next change.
        std::filesystem::remove(storeFile());
        std::filesystem::rename(aside, storeFile());
        EXPECT_EQ(readStore(), before);
        // The list in memory must not have run ahead of the file: still one notifier, and still
        // switched on.
        EXPECT_EQ(run("[notifiers.length, app.notifiersEnabled].join()"), "1,true");
    }
}

// What another process reads at any moment is what would be left if the writing one were killed then.
TEST_F(Notifiers, AreWholeWhileTheyAreWritten)
{
    std::string text = "true\n";
    // Makes about 60 KB, so that a file written in place would often be caught half done.
    for (int i = 0; i < 2000; ++i)
        text += "Opn ,/c/Temp/notifier" + std::to_string(i) + ".jsx,\n";
    std::ofstream(storeFile()) << text;
    restart();

    // The child starts with a copy of the notifiers that the restart has loaded. It sets what is
    // already set, so each file it writes must equal the text above.
    const pid_t writer = fork();
    if (writer == 0) {
        alarm(5); // In case that nobody kills it.
        for (;;)
            NotifierStore::instance().setEnabled(true);
    }
    int wholeReads = 0;
    // Stops at the first text that differs, which is then seen in the count.
    while (wholeReads < 300 && readStore() == text)
        ++wholeReads;
    // The writer is stopped before the result is checked, so a failure does not leave it running.
    // It may be hit in the middle of writing, which the restart below puts to the test.
    kill(writer, SIGKILL);
    // Waits until the writer is really gone, so it cannot touch the file during the restart.
    waitpid(writer, nullptr, 0);
    EXPECT_EQ(wholeReads, 300);
    restart();
    EXPECT_EQ(run("notifiers.length"), "2000");
}
