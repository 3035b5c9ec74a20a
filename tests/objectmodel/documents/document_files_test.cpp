/*
 * Saves, opens and closes documents by scripts and looks at the outcome from three sides: the text
 * of the image file, the properties of the document that is opened again, and the events in the
 * log. The tests of stored properties run one reading script before saving and after opening and
 * compare both answers, so a property is covered as soon as that script reads it. The files are
 * real ones below the host's path for C:\Temp, and the tests remove them at their end. Message
 * boxes are answered by WindowsDriver, whose answer or handler must be set before the script that
 * asks.
 */
#include "objectmodel/documents/document.h"

#include "standins/windows/files.h"
#include "standins/windows/message_box.h"
#include "standins/windows/windows_driver.h"
#include "tests/objectmodel/script_fixture.h"
#include <fstream>
#include <sstream>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::StartsWith;

namespace {

struct DocumentFiles : ScriptTest
{
    static std::string contentOf(std::u16string_view path)
    {
        // Reads through toHostPath, since the scripts' Windows path is not the host's. A missing
        // file gives an empty string, just like an empty file.
        std::ostringstream text;
        text << std::ifstream(toHostPath(path)).rdbuf();
        return text.str();
    }
};

}

TEST_F(DocumentFiles, AreSavedAndOpened)
{
    EXPECT_EQ(run("var d = activeDocument; d.artLayers.add(); d.saveAs(File('/c/Temp/a.jpg'), "
                  "SaveDocumentType.JPEG);"
                  "[d.name, d.saved, d.fullName.name, d.path.name].join()"),
        "a.jpg,true,a.jpg,Temp");
    EXPECT_THAT(contentOf(u"C:\\Temp\\a.jpg"),
        MatchesRegex("Lumivorex image\n"
                     "size: 504 x 360 pixels, 72 per inch\n"
                     "mode: RGBC, 8 bits\n"
                     "layers: Layer 1, Background\n"
                     "format: JPEG\n"
                     "settings: .*\n"
                     "end: of image\n"));

    // Saving again changes the image and leaves the format.
    EXPECT_EQ(
        run("var d = activeDocument; d.resizeImage('100 px'); var before = d.saved; d.save(); d.close();"
            "d = app.open(File('/c/Temp/a.jpg')); [before, d.name, d.saved, d.width.as('px')].join()"),
        "false,a.jpg,true,100");
    EXPECT_THAT(contentOf(u"C:\\Temp\\a.jpg"), HasSubstr("format: JPEG\n"));
    // The document stays open without its file, and fullName then fails with the same number as
    // for a document that was never saved.
    run("activeDocument.fullName.remove()");
    EXPECT_THAT(errorOf("activeDocument.fullName"), StartsWith("8103: "));
}

// A text editor may have added blanks; an editor that was ended while saving leaves the beginning of a file.
TEST_F(DocumentFiles, AreRefusedOnlyWhenTheyEndTooEarly)
{
    run("activeDocument.saveAs(File('/c/Temp/a.lmx'), (o = new LumivorexSaveOptions, o.layers = false, o));"
        "activeDocument.close()");
    std::string text = contentOf(u"C:\\Temp\\a.lmx");
    // Taken before the blanks go in, so this is the exact start of the saved text and ends in
    // front of the settings.
    const std::string beginning = text.substr(0, text.find("settings: "));
    // Puts a blank behind each comma: "a,b" becomes "a, b". The step of 2 passes the comma and its
    // new blank, as a search from the same place would find the same comma forever.
    for (std::size_t comma = 0; (comma = text.find(',', comma)) != text.npos; comma += 2)
        text.insert(comma + 1, " ");
    const std::string older = text.substr(0, text.find("end: "));

    for (const auto& [content, error] :
        { std::pair { text, "" }, { older, "" }, { beginning, "8800" }, { std::string(), "8800" } }) {
        // The stream is a temporary, so the file is written and closed at the end of this
        // statement, before the script opens it. Content of the previous round is replaced.
        std::ofstream(toHostPath(u"C:\\Temp\\a.lmx")) << content;
        EXPECT_THAT(errorOf("app.open(File('/c/Temp/a.lmx')).close()"), StartsWith(error)) << content;
    }
}

TEST_F(DocumentFiles, KeepTheirLayersInTheirOwnFormat)
{
    // Run before saving and after opening. The opacity is compared with a bound, so a value that
    // comes back slightly below 30 still passes.
    const char* layers =
        "var d = activeDocument, g = d.layerSets[0];"
        "[g.name, g.layers[0].name, g.layers[0].opacity > 29, g.layers[0].visible, d.layers.length,"
        " d.artLayers[0].linkedLayers, d.activeLayer.name, d.activeLayer.kind].join()";
    // The script sees \n inside the name, so the name holds a real line break, which must survive
    // in a file that is made of lines. The text layer is added last and is therefore the current
    // one. The layer comp is made while Inner is hidden, which the check further down relies on.
    run("var d = activeDocument, g = d.layerSets.add(); g.name = 'Two\\nlines'; var inner = "
        "g.artLayers.add();"
        "inner.name = 'Inner'; inner.opacity = 30; inner.visible = false;"
        "var text = d.artLayers.add(); text.kind = LayerKind.TEXT; text.name = 'Top'; text.link(inner);"
        "d.layerComps.add('Hidden', 'For print')");
    const std::string before = run(layers);
    EXPECT_EQ(before, "Two\nlines,Inner,true,false,3,[ArtLayer Inner],Top,LayerKind.TEXT");

    const host::Value information = host::Object { 'FlIn', { { 'ObjN', u"Sea" } } };
    // Written straight into the model and not by a script, to show that the file keeps this
    // property as well.
    editor.model.activeDocument().write('FlIn', information);
    // Uses d and file, so it has to follow a script that declares both. Closing without saving
    // keeps the question to the user away and makes sure that what is read later comes from the
    // file.
    const char* reopen = "d.close(SaveOptions.DONOTSAVECHANGES); open(file); ";
    run(std::string("var d = activeDocument, file = File('/c/Temp/a.lmx'); d.saveAs(file);") + reopen);
    EXPECT_EQ(run(layers), before);
    EXPECT_EQ(editor.model.activeDocument().read('FlIn'), information);
    EXPECT_EQ(run("activeDocument.historyStates.length + ' ' + recentFiles"), "1 /c/Temp/a.lmx");
    // Inner is made visible first, so that only applying the stored comp can hide it again.
    EXPECT_EQ(run("var d = activeDocument, inner = d.layerSets[0].layers[0], comp = d.layerComps[0];"
                  "inner.visible = true; comp.apply(); [comp.name, comp.comment, inner.visible].join()"),
        "Hidden,For print,false");
    EXPECT_EQ(
        run(std::string("var d = activeDocument, file = File('/c/Temp/b.lmx');"
                        "var flat = new LumivorexSaveOptions; flat.layers = false; d.saveAs(file, flat);")
            + reopen + "activeDocument.layers.length"),
        "1");
    // The document has one layer by now. One more is added before saveAs and another before save,
    // which gets no options: 1 + 1 + 1 = 3 layers come back, so save goes on using the layers
    // option of the earlier saveAs.
    EXPECT_EQ(
        run(std::string("var d = activeDocument, file = File('/c/Temp/a.tif'); d.artLayers.add();"
                        "var layered = new TiffSaveOptions; layered.layers = true; d.saveAs(file, layered);"
                        "d.artLayers.add(); d.save();")
            + reopen + "file.remove(); activeDocument.layers.length"),
        "3");
    run("File('/c/Temp/a.lmx').remove(); File('/c/Temp/b.lmx').remove()");
}

TEST_F(DocumentFiles, KeepWhatElseBelongsToTheImage)
{
    // ResampleMethod.NONE changes the resolution to 144 and leaves the pixels, so the places below
    // stay valid in pixels. The selection serves twice, for the path and for the mask. A new
    // channel becomes the active one, so the four components are made active again before the
    // state is compared.
    run("var d = activeDocument; d.changeMode(ChangeMode.CMYK);"
        "d.bitsPerChannel = BitsPerChannelType.SIXTEEN;"
        "d.resizeImage(undefined, undefined, 144, ResampleMethod.NONE); d.layerComps.add('Plain');"
        "d.selection.select([[10, 10], [50, 10], [50, 50], [10, 50]]);"
        "d.selection.makeWorkPath(); d.pathItems[0].name = 'Square'; var mask = d.channels.add();"
        "mask.name = 'Mask'; mask.opacity = 30; d.selection.store(mask); d.activeChannels = "
        "d.componentChannels;"
        "d.guides.add(Direction.VERTICAL, '5 px'); d.colorSamplers.add(['6 px', '7 px']);"
        "d.countItems.add(['8 px', '9 px']); d.measurementScale.name = 'Map'; d.printSettings.copies = 3;"
        "d.xmpMetadata.rawData = '<x/>'");
    // Loads the selection from the mask before asking for its bounds, so the right edge of 50 px
    // proves that the pixels of the channel were kept and not just its name and opacity.
    const char* contents =
        "var d = activeDocument, mask = d.channels.getByName('Mask'); d.selection.load(mask);"
        "[d.pathItems[0].name, d.pathItems[0].subPathItems[0].pathPoints.length, mask.opacity,"
        "d.selection.bounds[2].as('px'), d.activeChannels.length, d.guides[0].coordinate.as('px'),"
        "d.colorSamplers[0].position[1].as('px'), d.countItems[0].position[1].as('px'),"
        "d.measurementScale.name, d.printSettings.copies, d.xmpMetadata.rawData, d.mode,"
        "d.bitsPerChannel, d.resolution, d.layerComps[0].name].join()";
    const std::string before = run(contents);
    EXPECT_EQ(
        before, "Square,4,30,50,4,5,7,9,Map,3,<x/>,DocumentMode.CMYK,BitsPerChannelType.SIXTEEN,144,Plain");
    // The duplicate becomes the active document, so the reading script looks at the copy here, and
    // the copy is also what gets saved next.
    EXPECT_EQ(run(std::string("activeDocument.duplicate();") + contents), before);
    run("var d = activeDocument, file = File('/c/Temp/a.lmx'); d.saveAs(file);"
        "d.close(SaveOptions.DONOTSAVECHANGES); open(file)");
    EXPECT_EQ(run(contents), before);
    run("File('/c/Temp/a.lmx').remove()");

    // JPEG keeps the title and the metadata but no paths, hence the 0. The file is removed before
    // the properties are read, so they come from the open document.
    EXPECT_EQ(run("var d = activeDocument, file = File('/c/Temp/a.jpg'); d.info.title = 'Sea';"
                  "d.saveAs(file, new JPEGSaveOptions); d.close(); d = open(file); file.remove();"
                  "[d.info.title, d.xmpMetadata.rawData, d.pathItems.length].join()"),
        "Sea,<x/>,0");
}

TEST_F(DocumentFiles, StayClosedWhenTheyAreDamaged)
{
    const char* damages[] = {
        "/contents: .*/, 'contents: 4c58'",
        // Cut short.
        "/contents: [^]*/, ''",
        "/format: [^]*/, ''",
        "/size: [^]*/, ''",
        "/image[^]*/, ''",
        "/[^]*/, ''",
        // Numbers after their keys: the current layer, and the kind of the first one.
        "/(54726774676e6f6c).{8}/, '$1ff000000'",
        "/(5363746e676e6f6c).{8}/, '$1ff000000'",
    };
    for (const std::string damage : damages) {
        // Saved as a copy, so the document itself is left alone and every round damages a fresh,
        // complete file.
        run("var d = activeDocument, f = File('/c/Temp/a.lmx'); d.saveAs(f, undefined, true); f.open('r');"
            "var text = f.read(); f.close(); f.open('w'); f.write(text.replace("
            + damage + ")); f.close()");
        const std::string before = run("documents.length + activeDocument.name");
        EXPECT_THAT(errorOf("open(File('/c/Temp/a.lmx'))"), HasSubstr("8800: ")) << damage;
        // A failed opening must leave neither a half-read document in the list nor another
        // document active.
        EXPECT_EQ(run("documents.length + activeDocument.name"), before) << damage;
        run("File('/c/Temp/a.lmx').remove()");
    }
}

TEST_F(DocumentFiles, AreNotOverwrittenWhenSomebodyElseMadeThem)
{
    // Written by the script's own File object, so the file does not come from a document being
    // saved.
    run("var f = new File('/c/Temp/photo.png'); f.open('w'); f.write('pixels'); f.close()");
    EXPECT_THAT(errorOf("activeDocument.saveAs(new File('/c/Temp/photo.png'), SaveDocumentType.PNG)"),
        HasSubstr("was not made by this editor"));
    EXPECT_EQ(contentOf(u"C:\\Temp\\photo.png"), "pixels");
    run("new File('/c/Temp/photo.png').remove()");
}

TEST_F(DocumentFiles, AreSavedInAnyFormatAndAsCopies)
{
    run("var d = activeDocument; d.saveAs(File('/c/Temp/a.pcx'), SaveDocumentType.PCX, true);"
        "d.saveAs(File('/c/Temp/a.bmp'), new BMPSaveOptions, true)");
    EXPECT_THAT(log(),
        ElementsAre(
            R"({"play":"save","dialogs":"errors","arguments":[["In  ","path","C:\\Temp\\a.pcx"],["As  ","text","PCX"],["Cpy ","boolean",true]],"result":0})",
            HasSubstr(R"(["As  ","object",["BMPF",)")));
    // A copy does not tie the document to its file: the name stays, and there is still no
    // fullName.
    EXPECT_EQ(run("activeDocument.name"), "Front");
    EXPECT_THAT(errorOf("activeDocument.fullName"), StartsWith("8103: "));
    run("new File('/c/Temp/a.pcx').remove(); new File('/c/Temp/a.bmp').remove()");
}

// The extension is a preference of the user, who gets it back, also when the file cannot be saved.
TEST_F(DocumentFiles, BorrowThePreferencesForTheExtension)
{
    // Builds the event that sets one file saving preference. The value comes as ready JSON with
    // its type in front, such as "boolean",false.
    const auto preference = [](const char* key, const char* value) {
        return R"({"play":"setd","dialogs":"errors","arguments":[["null","reference",[["property","Prpr","FlSP"],["enum","capp","Ordn","Trgt"]]],["T   ","object",["FlSv",[[")"
            + std::string(key) + R"(",)" + value + R"(]]]]],"result":0})";
    };
    run("preferences.appendExtension = SaveBehavior.NEVERSAVE");
    // Drops the event of the line above, so that the log below begins with what saveAs plays.
    log();
    editor.prepareFailure('save', 7, u"The disk is full.");
    EXPECT_THAT(
        errorOf("activeDocument.saveAs(File('/c/Temp/a.lmx'), undefined, false, Extension.UPPERCASE)"),
        HasSubstr("The disk is full."));
    // Two preferences are set for the requested extension, the save fails, and both are set back:
    // ExtQ to QurN, which stands for the NEVERSAVE from above, and LwCs to true.
    EXPECT_THAT(log(),
        ElementsAre(preference("ExtQ", R"("enum",["QurS","QurA"])"), preference("LwCs", R"("boolean",false)"),
            HasSubstr("\"save\""), preference("ExtQ", R"("enum",["QurS","QurN"])"),
            preference("LwCs", R"("boolean",true)")));
}

TEST_F(DocumentFiles, LeaveThePreferencesAsTheyWere)
{
    // All four pairs are tried, so the borrowed value is once the same as the user's and once the
    // opposite, for either setting.
    for (const std::string isLowerCase : { "true", "false" }) {
        for (const std::string extension : { "LOWERCASE", "UPPERCASE" })
            EXPECT_EQ(run("preferences.useLowerCaseExtension = " + isLowerCase
                          + "; var file = File('/c/Temp/a.lmx');"
                            "activeDocument.saveAs(file, undefined, false, Extension."
                          + extension + "); file.remove(); preferences.useLowerCaseExtension"),
                isLowerCase)
                << extension;
    }
}

TEST_F(DocumentFiles, GetTheExtensionOfTheirFormat)
{
    // An extension is added unless the name already ends in one of the format. "x.tif" is not a
    // JPEG name and becomes "x.tif.jpg", the ".2" of "Version 1.2" does not count, and "x.Jpeg"
    // keeps its spelling even when upper case is asked for. The last case is the only one that is
    // not a copy, so it must stay last for the document's name below.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        { "'x'", "new JPEGSaveOptions, true, Extension.LOWERCASE", "x.jpg" },
        { "'x.tif'", "new JPEGSaveOptions, true, Extension.LOWERCASE", "x.tif.jpg" },
        { "'x'", "new PNGSaveOptions, true, Extension.UPPERCASE", "x.PNG" },
        { "'x'", "SaveDocumentType.PCX, true", "x.pcx" },
        { "'Version 1.2'", "undefined, true", "Version 1.2.lmx" },
        { "'x.Jpeg'", "new JPEGSaveOptions, true, Extension.UPPERCASE", "x.Jpeg" },
        { "'x'", "undefined, false", "x.lmx" },
    };
    for (const auto& [name, arguments, saved] : cases) {
        // Lists the whole folder, so a second file under another name would show up as well. The
        // files go before their folder, and their names can still be read afterwards.
        EXPECT_EQ(run("var folder = new Folder('/c/Temp/extensions'); folder.create();"
                      "activeDocument.saveAs(new File(folder + '/' + "
                      + std::string(name) + "), " + arguments
                      + "); var files = folder.getFiles(); for (const file of files) file.remove();"
                        "folder.remove(); files.map(file => file.name).join()"),
            saved);
    }
    EXPECT_EQ(run("activeDocument.name"), "x.lmx");
    // With NEVERSAVE the name is used as it stands: remove answers true because there is a file
    // called plain "x".
    EXPECT_EQ(run("preferences.appendExtension = SaveBehavior.NEVERSAVE; var file = new File('/c/Temp/x');"
                  "activeDocument.saveAs(file, undefined, true); file.remove()"),
        "true");
}

TEST_F(DocumentFiles, AreClosed)
{
    EXPECT_EQ(
        run("var back = documents[0]; back.close(SaveOptions.DONOTSAVECHANGES);"
            "var error; try { back.name } catch (e) { error = e.number } [error, documents.length].join()"),
        "45,1");
    // The document to be closed is not the active one, so it is selected by its id first.
    // DONOTSAVECHANGES becomes the "N   " of Svng.
    EXPECT_THAT(log(),
        ElementsAre(
            R"({"play":"slct","dialogs":"errors","arguments":[["null","reference",[["id","Dcmn",101]]]],"result":0})",
            R"({"play":"Cls ","dialogs":"errors","arguments":[["Svng","enum",["YsN ","N   "]]],"result":0})"));

    // The user may be asked, and may want to go on.
    WindowsDriver::answerNextMessageBox(IDCANCEL);
    // The added layer leaves something to save, which is why the user is asked. Cancelling raises
    // 8007 and keeps the document open, so it can be closed in the next line.
    EXPECT_THAT(errorOf("activeDocument.artLayers.add(); activeDocument.close()"), StartsWith("8007: "));
    EXPECT_EQ(run("activeDocument.close(); documents.length"), "0");
    EXPECT_THAT(log().back(), HasSubstr(R"("Cls ","dialogs":"all","arguments":[])"));
    // One box for each of the two attempts to close the changed document. The one closed with
    // DONOTSAVECHANGES asked nothing.
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 2u);
}

// While the user reads the question, a palette's handler may select another document or close this one.
TEST_F(DocumentFiles, AreTheOnesThatTheUserIsAskedAbout)
{
    // Both documents get a file and then one more layer, so that either would ask when it is
    // closed. The front one is active again at the end.
    run("activeDocument.saveAs(File('/c/Temp/front.lmx')); activeDocument.artLayers.add();"
        "activeDocument = documents[0]; activeDocument.saveAs(File('/c/Temp/back.lmx'));"
        "activeDocument.artLayers.add(); activeDocument = documents[1]");
    std::string handler = "activeDocument = documents[0]";
    INT answer = IDYES;
    // The lambda refers to handler and answer, so the assignments further down change what the
    // next box does without setting it again.
    WindowsDriver::setMessageBoxHandler([&](const WindowsDriver::ShownMessageBox&) {
        run(handler);
        return answer;
    });
    // The handler makes the other document active while the question is open, yet the first one is
    // saved and closed. The other remains, still unsaved.
    EXPECT_EQ(
        run("activeDocument.close(); [documents.length, activeDocument.name, activeDocument.saved].join()"),
        "1,back.lmx,false");
    EXPECT_THAT(contentOf(u"C:\\Temp\\front.lmx"), HasSubstr("layers: Layer 1, Background\n"));

    // Now the handler closes the very document that is asked about. After Yes there is nothing
    // left to save, which is an error; after No the document was to go anyway, so the script
    // simply continues.
    handler = "activeDocument.close(SaveOptions.DONOTSAVECHANGES)";
    EXPECT_THAT(errorOf("activeDocument.close()"), HasSubstr("The document has been closed."));
    answer = IDNO;
    EXPECT_EQ(
        run("var d = open(File('/c/Temp/back.lmx')); d.artLayers.add(); d.close(); documents.length"), "0");
    // Must come before the end of the test, as the handler holds references to its local
    // variables.
    WindowsDriver::setMessageBoxHandler({});
    run("File('/c/Temp/front.lmx').remove(); File('/c/Temp/back.lmx').remove()");
}

TEST_F(DocumentFiles, BecomeSmartObjects)
{
    // The third argument of open places the file as a smart object in a new, unsaved document,
    // which takes its name from the file without the extension. The file is gone before the layer
    // is read, so the layer does not depend on it.
    EXPECT_EQ(
        run("var f = File('/c/Temp/photo.lmx'); activeDocument.artLayers.add(); activeDocument.saveAs(f);"
            "var d = open(f, undefined, true), layer = d.activeLayer; f.remove();"
            "[d.name, d.saved, d.layers.length, layer.name, layer.kind].join()"),
        "photo,false,1,photo,LayerKind.SMARTOBJECT");
    EXPECT_THAT(errorOf("activeDocument.save()"), StartsWith("8103: "));
    // The density is read before rasterizing, which turns the smart object into a normal layer.
    EXPECT_EQ(run("var layer = activeDocument.activeLayer; layer.applyBlur(); layer.filterMaskDensity = 100;"
                  "var density = layer.filterMaskDensity; layer.rasterize(RasterizeType.ENTIRELAYER);"
                  "density + String(layer.kind)"),
        "100LayerKind.NORMAL");
}
