/*
 * Checks the print settings of a document: what each assignment sends, how it reads back, what is
 * read when the document holds nothing, and which changes an inactive document refuses. The
 * settings are spread over several document properties, such as printOutput and
 * printOutputOptions, and a change sends only the property that it belongs to. Expected events are
 * put together by changeOf(), and scripts run through the shared document fixture.
 */
#include "tests/objectmodel/document_part_fixture.h"

using testing::ElementsAre;
using testing::StartsWith;

class DocumentPrintSettings : public DocumentPartTest
{
protected:
    // The change of one of the document's properties: the class of what is sent, and its values.
    static std::string changeOf(const std::string& property, const std::string& sent)
    {
        // The reference is fixed to the document with the id 102, which is front, so this suits
        // changes of front only. The argument sent must be a whole class and value pair, such as
        // ["printCopies",[["printCopies","integer",3]]].
        return R"(setd [["null","reference",[["property","Prpr",")" + property
            + R"("],["id","Dcmn",102]]],["T   ","object",)" + sent + "]]";
    }
};

TEST_F(DocumentPrintSettings, ChangeOneAtATime)
{
    // The order of the rows matters: printSpace = '' sends an empty object and leaves the value
    // alone, so it reads back "Press" from the row before. The border of 1 inch is sent as 72 and
    // read back as 72 px.
    static constexpr struct
    {
        const char* change;
        const char* value;
        const char* property;
        const char* sent;
    } cases[] = {
        { "caption = true", "true", "printOutputOptions",
            R"(["printOutputOptions",[["Cptn","boolean",true]]])" },
        { "registrationMarks = true", "true", "printOutputOptions",
            R"(["printOutputOptions",[["RgsM","boolean",true]]])" },
        { "hardProof = true", "true", "printOutput", R"(["printOutput",[["hardProof","boolean",true]]])" },
        { "printSpace = 'Press'", "Press", "printOutput", R"(["printOutput",[["Nm  ","text","Press"]]])" },
        { "printSpace = ''", "Press", "printOutput", R"(["printOutput",[]])" },
        { "renderIntent = Intent.SATURATION", "Intent.SATURATION", "printOutput",
            R"(["printOutput",[["Inte","enum",["Inte","Grp "]]]])" },
        { "printBorder = UnitValue(1, 'in')", "72 px", "printOutputOptions",
            R"(["PgSt",[["BrdT","unit",["#Rlt",72]]]])" },
        { "colorHandling = PrintColorHandling.SEPARATIONS", "PrintColorHandling.SEPARATIONS",
            "printColorHandling",
            R"(["printColorHandling",[["printColorHandling","enum",["printColorHandling","printSeparations"]]]])" },
        { "copies = 3", "3", "printCopies", R"(["printCopies",[["printCopies","integer",3]]])" },
        { "activePrinter = 'Studio'", "Studio", "printCurrentPrinter",
            R"(["printCurrentPrinter",[["printCurrentPrinter","text","Studio"]]])" },
    };
    for (const auto& [change, value, property, sent] : cases) {
        // The part before the first space is the property without its assignment, which is then
        // read in a run of its own.
        const std::string script = std::string("front.printSettings.") + change;
        EXPECT_THAT(eventsOf(script), ElementsAre(changeOf(property, sent)));
        EXPECT_EQ(run(script.substr(0, script.find(' ')) + ".toString()"), value) << change;
    }
}

TEST_F(DocumentPrintSettings, PlaceThePictureOnThePage)
{
    // The document is 7 x 5 inches, so that half of it is not the same in both directions.
    EXPECT_THAT(eventsOf("front.printSettings.setPagePosition(DocPositionStyle.USERDEFINED, '50%', '50%')"),
        ElementsAre(changeOf("printOutputOptions",
            R"(["PgSt",[["PgPs","enum",["PgPs","userDefined"]],["left","unit",["#Rlt",252]],)"
            R"(["top","unit",["#Rlt",180]],["scale","double",100]]])")));
    // With percent as the ruler unit the position comes back as it was given: 252 of 7 x 72 = 504
    // across and 180 of 5 x 72 = 360 down are both 50. The scale was left out of the call and is
    // 100.
    EXPECT_EQ(run(R"(
        preferences.rulerUnits = Units.PERCENT;
        var settings = front.printSettings;
        [settings.docPosition, settings.posX.value, settings.posY.value, settings.scale].join();
    )"),
        "DocPositionStyle.USERDEFINED,50,50,100");
    // For a style other than USERDEFINED neither the position nor the scale is sent, so the
    // undefined positions and the scale of 0 raise no error here.
    EXPECT_THAT(
        eventsOf("front.printSettings.setPagePosition(DocPositionStyle.SIZETOFIT, undefined, undefined, 0)"),
        ElementsAre(changeOf("printOutputOptions", R"(["PgSt",[["PgPs","enum",["PgPs","StrF"]]]])")));
}

TEST_F(DocumentPrintSettings, FollowTheBackgroundColor)
{
    // Changing one component of the nested color sends the whole color. Green and blue stay at
    // 255, which gives 00FFFF below.
    EXPECT_THAT(eventsOf("front.printSettings.backgroundColor.rgb.red = 0"),
        ElementsAre(changeOf("printOutputOptions",
            R"(["PgSt",[["Bckg","object",["RGBC",[["Rd  ","double",0],["Grn ","double",255],["Bl  ","double",255]]]]]])")));
    EXPECT_EQ(run("front.printSettings.backgroundColor.rgb.hexValue"), "00FFFF");
}

TEST_F(DocumentPrintSettings, HaveDefaultsWhereTheDocumentSaysNothing)
{
    // An empty object takes the place of the print output, so none of its values can be found.
    editor.model.activeDocument().restoreProperties(
        { { host::typeID("printOutput"), host::Object { 'null', {} } } });
    // The printer's name falls back to an empty text, which is why the sum shows the intent alone.
    EXPECT_EQ(run("var settings = front.printSettings; settings.renderIntent + settings.printerName"),
        "Intent.PERCEPTUAL");
    // Not every setting has a default: reading mapBlack fails when the value is absent.
    EXPECT_THAT(errorOf("front.printSettings.mapBlack"), StartsWith("8500: "));
}

TEST_F(DocumentPrintSettings, NeedTheActiveDocumentForWhatIsOnThePage)
{
    // The inactive document refuses its caption, marks, copies and page position but takes the
    // intent and both printer names. The last three rows use front, so their codes are about the
    // value: null, undefined and a missing argument each have their own.
    const std::pair<const char*, const char*> cases[] = {
        { "back.printSettings.caption = true", "8100: " },
        { "back.printSettings.registrationMarks = true", "8100: " },
        { "back.printSettings.copies = 2", "8100: " },
        { "back.printSettings.setPagePosition(DocPositionStyle.SIZETOFIT)", "8100: " },
        { "back.printSettings.renderIntent = Intent.PERCEPTUAL", "no error" },
        { "back.printSettings.printerName = 'Studio'", "no error" },
        { "back.printSettings.activePrinter = 'Studio'", "no error" },
        { "front.printSettings.backgroundColor = null", "1220: " },
        { "front.printSettings.caption = undefined", "1200: " },
        { "front.printSettings.setPagePosition()", "1242: " },
    };
    // For a script that succeeds errorOf() gives "no error", so one comparison serves refused and
    // accepted changes.
    for (const auto& [script, outcome] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(outcome)) << script;
}
