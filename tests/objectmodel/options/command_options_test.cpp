/*
 * Runs scripts that call the commands working on many files, such as contact sheets, batches and
 * photo galleries, and compares the event each one plays with an expected text. The helpers pass
 * their scripts through failureOf, which declares the files and the folder. From there toldBy cuts
 * the one logged event into its arguments, wholeEventOf joins them for the test of defaults, and
 * expectChanges keeps those that differ from a run with untouched options. Reading the log empties
 * it, so it has to be read once before a script to drop older events.
 */
#include "tests/objectmodel/script_fixture.h"

using testing::IsEmpty;
using testing::StartsWith;

// The commands that work through many files. Scripts have "files", "folder", and options as "o".
class CommandOptions : public ScriptTest
{
protected:
    // Gives the text of the error that the script raises, or "no error" when it runs through,
    // which toldBy relies on. The declarations in front let a script use files, two File objects,
    // and folder, a Folder, without creating them.
    std::string failureOf(const std::string& script)
    {
        return errorOf(
            "var files = [File('/c/a.png'), File('/c/b.png')], folder = Folder('/c/out'); " + script);
    }

    // The arguments of the one event that the script plays, each as the log has it.
    std::vector<std::string> toldBy(const std::string& script)
    {
        // Without this the events of earlier scripts would be counted below.
        log();
        EXPECT_EQ(failureOf(script), "no error") << script;
        const std::vector<std::string> events = log();
        // With no event, or with several, there is no single list of arguments to cut, so the
        // failure is recorded with the count and the caller goes on with an empty list.
        if (events.size() != 1) {
            ADD_FAILURE() << script << " plays " << events.size() << " events";
            return {};
        }
        std::vector<std::string> items;
        int depth = 0;
        // The 13 is the length of the text searched for, up to and including its bracket, so begin
        // lies just inside the list. The end is searched from the back, because the result follows
        // the arguments.
        const std::size_t begin = events[0].find(R"("arguments":[)") + 13;
        // Splits the list by the depth of its brackets. In ["a",["b"]],["c"] the first bracket
        // starts an item, the inner one only raises the depth to 2, and the comma between the
        // items falls at depth 0 and is dropped, which leaves ["a",["b"]] and ["c"]. Brackets
        // within texts count too, so the values in a script must keep them balanced.
        for (const char character : events[0].substr(begin, events[0].rfind(R"(],"result")") - begin)) {
            // The increment runs only for an opening bracket, and the comparison sees the depth
            // from before it, so nested brackets are counted without starting an item.
            if (character == '[' && depth++ == 0)
                items.emplace_back();
            if (depth > 0)
                items.back() += character;
            // Lowered after the copy, so that the closing bracket still belongs to its item.
            depth -= character == ']';
        }
        return items;
    }

    // Ends each argument with a line break, which is the form of the raw strings in HaveDefaults.
    std::string wholeEventOf(const std::string& script)
    {
        std::string told;
        for (const std::string& item : toldBy(script))
            told += item + '\n';
        return told;
    }

    // The statements that change the options, without a final semicolon, and the arguments that
    // they should bring, joined without a separator in the order of the event.
    struct Case
    {
        const char* options;
        const char* told;
    };
    // What is told otherwise than with new options.
    void expectChanges(
        const std::string& optionsClass, std::span<const Case> cases, const std::string& command)
    {
        // Both runs create the options in the same way, so they differ only by the statements of
        // the case.
        const std::string made = "var o = new " + optionsClass + "; ";
        const std::vector<std::string> usual = toldBy(made + command);
        for (const Case& each : cases) {
            std::string changes;
            for (const std::string& item : toldBy(made + each.options + "; " + command)) {
                // Arguments are compared as whole texts, so a changed value counts as a new
                // argument. One that drops out adds nothing: with useAutoSpacing off, the UAS item
                // is gone and only the two spacings are left to report.
                if (std::ranges::find(usual, item) == usual.end())
                    changes += item;
            }
            EXPECT_EQ(changes, each.told) << each.options;
        }
    }
};

// Calls the commands without options and compares the entire event, the order of its arguments
// included. A changed default has to be caught here, since expectChanges would take it into its
// own baseline.
TEST_F(CommandOptions, HaveDefaults)
{
    // The raw strings continue at the left margin because spaces there would become part of the
    // expected text. A path such as /c/a.png is told in its Windows form, with the backslash
    // doubled by the log.
    const std::pair<const char*, const char*> cases[] = {
        { "makeContactSheet(files)",
            R"(["flst","list",[["path","C:\\a.png"],["path","C:\\b.png"]]]
["Wdth","unit",["#Rlt",576]]
["Hght","unit",["#Rlt",720]]
["Rslt","unit",["#Rlt",72]]
["Md  ","enum",["ClrS","RGBC"]]
["FltT","boolean",true]
["RowO","boolean",true]
["Cols","integer",5]
["Rows","integer",6]
["UAS ","boolean",true]
["Rfbf","boolean",false]
["IndN","boolean",true]
["Font","enum",["Font","Aril"]]
["FtSz","integer",12]
)" },
        { "makePicturePackage(files)",
            R"(["flst","list",[["path","C:\\a.png"],["path","C:\\b.png"]]]
["Lytt","text","(2)5x7"]
["SrcU","enum",["SrcU","Src3"]]
["InSd","boolean",false]
["RsUn","enum",["ReUn","PpIn"]]
["Rslt","unit",["#Rsl",72]]
["Md  ","enum",["ClrS","RGBC"]]
["FltT","boolean",true]
["TxTy","enum",["TxTy","TxT0"]]
["Txud","text",""]
["Font","enum",["Font","Aril"]]
["FtSz","integer",12]
["TxOp","integer",100]
["TxtC","enum",["TxtC","Txt2"]]
["TxtR","double",0]
["TxtG","double",0]
["TxtB","double",0]
["TxPo","enum",["TxPo","ScCt"]]
["TxRo","enum",["TxRo","ScRn"]]
)" },
        { "makePDFPresentation(files, File('/c/show.pdf'))",
            R"(["flst","list",[["path","C:\\a.png"],["path","C:\\b.png"]]]
["T   ","path","C:\\show.pdf"]
["presentation","boolean",false]
["autoAdvance","boolean",true]
["autoAdvanceSeconds","integer",5]
["loop","boolean",false]
["transition","enum",["transition","none"]]
["magnification","enum",["magnification","actualSize"]]
["includeFilename","boolean",false]
["As  ","class","LmxP"]
)" },
        { "batch(files, 'Sharpen', 'Mine')",
            R"(["flst","list",[["path","C:\\a.png"],["path","C:\\b.png"]]]
["null","enum",["batchSourceType","fileBrowser"]]
["Usng","reference",[["name","Actn","Sharpen"],["name","ASet","Mine"]]]
["OvrO","boolean",false]
["suppressOpenOptions","boolean",false]
["suppressWarnings","boolean",false]
)" },
        { "makePhotoGallery('/c/photos', folder)",
            R"(["InpD","path","C:\\photos"]
["OutD","path","C:\\out"]
["Stln","text","Centered Frame 1 - Basic"]
["emil","text",""]
["Extn","enum",["Exsn","ehtm"]]
["utf8","boolean",false]
["prmd","boolean",false]
["InSd","boolean",true]
["WdHt","boolean",true]
["Stnm","text","Oxbel Web Photo Gallery"]
["Ptgf","text",""]
["CtIf","text",""]
["Date","text",""]
["BnFt","enum",["Font","Aril"]]
["BnFs","enum",["FtSz","Fts3"]]
["NmLk","boolean",true]
["RsIm","boolean",true]
["ImDm","integer",350]
["kCst","enum",["Cstr","CsBt"]]
["QEdt","integer",5]
["ImBr","integer",0]
["NaIm","boolean",true]
["CtIm","boolean",false]
["CrIm","boolean",false]
["TlIm","boolean",false]
["CpIm","boolean",false]
["FtIm","enum",["Font","Aril"]]
["FzIm","enum",["FtSz","Fts3"]]
["IndN","boolean",false]
["InCp","boolean",false]
["InCr","boolean",false]
["InTl","boolean",false]
["InCT","boolean",false]
["CnFt","enum",["Font","Aril"]]
["CnFs","enum",["FtSz","Fts3"]]
["ThSz","enum",["ThSz","ThCt"]]
["ThDm","unit",["#Pxl",75]]
["NmCl","integer",5]
["NmRw","integer",3]
["TbBr","integer",0]
["BgCl","text","#FFFFFF"]
["BnCl","text","#F0F0F0"]
["TxCl","text","#000000"]
["ALCl","text","#FF0000"]
["LkCl","text","#0000FF"]
["VLCl","text","#800080"]
["kSTt","enum",["ScTy","ScNn"]]
["kSdt","text",""]
["kSft","enum",["Font","Aril"]]
["kSfs","integer",36]
["kTRd","integer",255]
["kTGn","integer",255]
["kTBl","integer",255]
["kTOp","integer",100]
["kStp","enum",["ScTp","ScCt"]]
["kStr","enum",["ScTr","ScRn"]]
)" },
    };
    for (const auto& [script, event] : cases)
        EXPECT_EQ(wholeEventOf(script), event) << script;
}

// Moves options away from their defaults and checks that these changes, and no other new values,
// arrive in the event.
TEST_F(CommandOptions, ReachTheEditor)
{
    // The text '800.9' is taken as a number and cut to 800. The spacings count only when automatic
    // spacing is off, where a vertical of 4 is told along with a horizontal of 1. While it is on,
    // even a vertical of 'none' raises no error.
    const Case sheets[] = {
        { "o.mode = NewDocumentMode.GRAYSCALE; o.font = GalleryFontType.TIMESNEWROMAN; o.width = '800.9'",
            R"(["Wdth","unit",["#Rlt",800]]["Md  ","enum",["ClrS","Grys"]]["Font","enum",["Font","TnRm"]])" },
        { "o.useAutoSpacing = false; o.vertical = 4", R"(["VtSp","integer",4]["HzSp","integer",1])" },
        { "o.vertical = 'none'; o.mode = NewDocumentMode.BITMAP", "" },
    };
    expectChanges("ContactSheetOptions", sheets, "makeContactSheet(files, o)");

    // The red of 127.6 keeps its fraction here. It is set through o.textColor, so that property
    // has to hand out the colour the options hold and not a copy.
    const Case packages[] = {
        { "o.content = PicturePackageTextType.USER; o.text = 'Proof'; o.textColor.red = 127.6;"
          "o.textRotate = GallerySecurityTextRotateType.COUNTERCLOCKWISE90",
            R"(["TxTy","enum",["TxTy","TxT1"]]["Txud","text","Proof"]["TxtR","double",127.6])"
            R"(["TxRo","enum",["TxRo","90cc"]])" },
    };
    expectChanges("PicturePackageOptions", packages, "makePicturePackage(files, o)");

    // Untouched file options are told as a bare class. Setting the description turns that into an
    // object which holds this one value and no defaults.
    const Case presentations[] = {
        { "o.transition = TransitionType.GLITTERRIGHTDOWN; o.magnification = MagnificationType.FITPAGE;"
          "o.PDFFileOptions.description = 'Show'",
            R"(["transition","enum",["transition","glitterRDown"]])"
            R"(["magnification","enum",["magnification","fitPage"]])"
            R"(["As  ","object",["LmxP",[["description","text","Show"]]]])" },
    };
    expectChanges("PresentationOptions", presentations, "makePDFPresentation(files, File('/c/s.pdf'), o)");

    // File naming matters only for the FOLDER destination, so with SAVEANDCLOSE a fileNaming of 5
    // passes without an error. With FOLDER the naming rules are told even if no component is
    // given, as an empty list with a start of 1. In the last case each naming type becomes an
    // object of its own within the list, and the error file is told both as a path and by its
    // name.
    const Case batches[] = {
        { "o.destination = BatchDestinationType.SAVEANDCLOSE; o.fileNaming = 5",
            R"(["SvAn","boolean",true]["Ovrd","boolean",false])" },
        { "o.destination = BatchDestinationType.FOLDER; o.destinationFolder = folder; o.overrideSave = true",
            R"(["T   ","path","C:\\out"]["Ovrd","boolean",true]["fileNamingRules","object",["fileNamingRules",)"
            R"([["fileNamingComponents","list",[]],["Strt","integer",1],["Mcnt","boolean",true],)"
            R"(["Win ","boolean",true],["unix","boolean",true]]]])" },
        { "o.destination = BatchDestinationType.FOLDER; o.destinationFolder = folder; o.startingSerial = 7;"
          "o.fileNaming = [FileNamingType.DOCUMENTNAMELOWER, FileNamingType.YYMMDD]; o.unixCompatible = "
          "false;"
          "o.errorFile = File('/c/errors.txt')",
            R"(["T   ","path","C:\\out"]["Ovrd","boolean",false]["fileNamingRules","object",["fileNamingRules",)"
            R"([["fileNamingComponents","list",[["object",["fileNamingComponents",)"
            R"([["component","enum",["fileNamingComponent","LwCs"]]]]],["object",["fileNamingComponents",)"
            R"([["component","enum",["fileNamingComponent","yymmdd"]]]]]]],["Strt","integer",7],)"
            R"(["Mcnt","boolean",true],["Win ","boolean",true],["unix","boolean",false]]]])"
            R"(["Log ","path","C:\\errors.txt"]["Nm  ","text","errors.txt"])" },
    };
    expectChanges("BatchOptions", batches, "batch(files, 'Sharpen', 'Mine', o)");

    // Colours are told in two ways. The link colour is rounded into hex digits, so a red of 127.6
    // becomes 128, the 80 in #8000FF. The security text colour goes to the nearest multiple of 51:
    // 200 becomes 204, 100 becomes 102 and 30 becomes 51. The last case changes the banner after
    // assigning it, so the gallery options must keep that same object.
    const Case galleries[] = {
        { "o.useShortExtension = false; o.bannerOptions.siteName = 'Harbours'; o.bannerOptions.fontSize = 7",
            R"(["Extn","enum",["Exsn","html"]]["Stnm","text","Harbours"]["BnFs","enum",["FtSz","Fts7"]])" },
        { "o.imagesOptions.resizeConstraint = GalleryConstrainType.CONSTRAINWIDTH; o.imagesOptions.border = "
          "99;"
          "o.thumbnailOptions.size = GalleryThumbSizeType.LARGE; o.thumbnailOptions.dimension = 120",
            R"(["kCst","enum",["Cstr","CsWt"]]["ImBr","integer",99]["ThDm","unit",["#Pxl",120]])" },
        { "o.customColorOptions.linkColor.red = 127.6; o.securityOptions.content = GallerySecurityType.TITLE;"
          "var c = o.securityOptions.textColor; c.red = 200; c.green = 100; c.blue = 30",
            R"(["LkCl","text","#8000FF"]["kSTt","enum",["ScTy","ScTl"]]["kTRd","integer",204])"
            R"(["kTGn","integer",102]["kTBl","integer",51])" },
        { "var banner = new GalleryBannerOptions; o.bannerOptions = banner; banner.date = 'May'",
            R"(["Date","text","May"])" },
    };
    // Although one case sets the thumbnail size to LARGE, no new ThSz is expected, only the
    // dimension of 120 that it sets next.
    expectChanges("GalleryOptions", galleries, "makePhotoGallery(folder, folder, o)");
}

// Both properties must give back the kind of object that was assigned. For a path that names
// nothing yet, the disk could not tell a folder from a file.
TEST_F(CommandOptions, KeepAFolderThatIsNotThereYet)
{
    EXPECT_EQ(run("var o = new BatchOptions; o.destinationFolder = new Folder('/c/nowhere');"
                  "o.errorFile = new File('/c/errors.txt');"
                  "[o.destinationFolder instanceof Folder, o.errorFile instanceof File].join()"),
        "true,true");
}

TEST_F(CommandOptions, InputIsAFolderOrFiles)
{
    const char* folder = R"(["InpD","path","C:\\photos"])";
    // A single path, as text or as a Folder, is told as the input folder. An array becomes a list
    // of files, and may mix texts with File objects.
    const std::pair<const char*, const char*> cases[] = {
        { "'/c/photos'", folder },
        { "Folder('/c/photos')", folder },
        { "['/c/a.png', File('/c/b.png')]",
            R"(["flst","list",[["path","C:\\a.png"],["path","C:\\b.png"]]])" },
    };
    // The input is the first argument of the event, so the rest can be left out of the comparison.
    for (const auto& [input, told] : cases)
        EXPECT_EQ(toldBy("makePhotoGallery(" + std::string(input) + ", folder)").front(), told) << input;
    // An empty array is refused just like a wrong type, as it names no input at all.
    for (const char* input : { "[]", "[5]", "5", "null" })
        EXPECT_THAT(failureOf("makePhotoGallery(" + std::string(input) + ", folder)"), StartsWith("1242: "))
            << input;
}

// A command has to check all it was given before it plays its event, so that a wrong option leaves
// the editor untouched.
TEST_F(CommandOptions, AreCheckedBeforeAnythingIsPlayed)
{
    // These are the endings and the one common beginning of the scripts below. An ending starts
    // with a semicolon, as the statement before it is left open.
    const std::string sheet = "; makeContactSheet(files, o)", batch = "; batch(files, 'Sharpen', 'Mine', o)",
                      gallery = "; makePhotoGallery(folder, folder, o)",
                      presentation = "; makePDFPresentation(files, File('/c/s.pdf'), o)",
                      toFolder = "BatchOptions; o.destination = BatchDestinationType.FOLDER; ";
    // Entries without a command at the end must fail at the assignment itself, such as a banner
    // font size of 8, one above the 7 accepted earlier. Plain texts in the array are refused for
    // contact sheets, though makePhotoGallery takes them. For the FOLDER destination the errors
    // differ by cause: 1280 without a folder, 1230 for a folder given as text, 1229 for naming
    // that is no array, and 1220 or 1243 for a wrong element within the array.
    const std::pair<std::string, const char*> cases[] = {
        { "ContactSheetOptions; makeContactSheet([], o)", "1220: " },
        { "ContactSheetOptions; makeContactSheet(['/c/a.png'], o)", "1220: " },
        { "ContactSheetOptions; makeContactSheet(files, null)", "1208: " },
        { "BatchOptions" + sheet, "1243: " },
        { "ContactSheetOptions; o.columnCount = 'many'" + sheet, "1224: " },
        { "ContactSheetOptions; o.mode = 2" + sheet, "1226: " },
        { "ContactSheetOptions; o.font = NewDocumentMode.RGB" + sheet, "1227: " },
        { toFolder + batch, "1280: " },
        { toFolder + "o.destinationFolder = '/c/out'" + batch, "1230: " },
        { toFolder + "o.destinationFolder = folder; o.fileNaming = FileNamingType.MMDD" + batch, "1229: " },
        { toFolder + "o.destinationFolder = folder; o.fileNaming = [5]" + batch, "1220: " },
        { toFolder + "o.destinationFolder = folder; o.fileNaming = [o]" + batch, "1243: " },
        { toFolder + "o.destinationFolder = folder; o.fileNaming = [Units.CM]" + batch, "1220: " },
        { "GalleryOptions; o.securityOptions = null" + gallery, "1208: " },
        { "GalleryOptions; o.securityOptions = o.bannerOptions" + gallery, "1200: " },
        { "GalleryOptions; o.customColorOptions.textColor = new SolidColor" + gallery, "1200: " },
        { "GalleryOptions; o.bannerOptions = o", "1220: " },
        { "GalleryOptions; o.bannerOptions.date = o", "1220: " },
        { "GalleryBannerOptions; o.fontSize = 8", "1239: " },
        { "GallerySecurityOptions; o.fontSize = 0", "1240: " },
        { "PresentationOptions; o.PDFFileOptions = null" + presentation, "1208: " },
        { "PresentationOptions; o.PDFFileOptions = new JPEGSaveOptions" + presentation, "1200: " },
    };
    // Clears the log once, so the check in the loop sees only what the scripts below play.
    log();
    for (const auto& [script, error] : cases) {
        EXPECT_THAT(failureOf("var o = new " + script), StartsWith(error)) << script;
        EXPECT_THAT(log(), IsEmpty()) << script;
    }
}

TEST_F(CommandOptions, AnswerIsWhatTheEditorSays)
{
    // The prepared message answers one Btch event only. The first call returns it, and the second,
    // with nothing prepared, returns an empty text instead of undefined.
    editor.prepare('Btch', { 0, { { 'Msge', u"2 files" } } });
    EXPECT_EQ(run("batch([File('/c/a.png')], 'Sharpen', 'Mine')"), "2 files");
    EXPECT_EQ(run("batch([File('/c/a.png')], 'Sharpen', 'Mine') === ''"), "true");
    // A failure of the editor with -128 has to reach the script as error 8007.
    editor.prepareFailure('Btch', -128);
    EXPECT_THAT(errorOf("batch([File('/c/a.png')], 'Sharpen', 'Mine')"), StartsWith("8007: "));
}

TEST_F(CommandOptions, OfContactSheetsMakeDocuments)
{
    // Two columns and one row hold 2 images, so 5 files need 3 sheets, the last one half full. The
    // loop starts at index 2 to pass over the two documents that are open before the command runs.
    // The last sheet becomes the active document and counts as unsaved.
    EXPECT_EQ(
        run("var o = new ContactSheetOptions, files = [], sheets = [];"
            "o.width = 300; o.height = 200; o.columnCount = 2; o.rowCount = 1;"
            "o.mode = NewDocumentMode.GRAYSCALE;"
            "for (var i = 0; i < 5; ++i) files.push(File('/c/' + i + '.png'));"
            "makeContactSheet(files, o);"
            "for (i = 2; i < documents.length; ++i) sheets.push(documents[i].name);"
            "[sheets, activeDocument.width.as('px'), activeDocument.mode, activeDocument.saved].join()"),
        "ContactSheet-1,ContactSheet-2,ContactSheet-3,300,DocumentMode.GRAYSCALE,false");
    // Without rows a sheet has no place for an image, so the command fails instead of making
    // documents.
    EXPECT_THAT(errorOf("o = new ContactSheetOptions; o.rowCount = 0; makeContactSheet([File('/c/a')], o)"),
        StartsWith("8800: "));
}
