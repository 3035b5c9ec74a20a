/*
 * Checks the text of a layer as scripts read and write it: what each property sends to the editor,
 * what it reads as afterwards, and which values and states are refused. The fixture gives layer
 * "A" a text in the editor's model and puts the variable "text" before each script. Most tests
 * then pair eventsOf, for what was played, with run, for what can be read. Several keep another
 * layer active, because some operations have to select the text layer for a while and must restore
 * the choice.
 */
#include "tests/objectmodel/layers/layer_fixture.h"

using host::typeID;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

// "A" is a text layer; scripts have its text as "text".
class TextItem : public LayerTest
{
protected:
    // Texts are written to the model directly, not by scripts. The layer of the other document
    // gets one too, as some scripts below go to back.layers[0].textItem.
    TextItem()
    {
        write(host::Object { 'TxLr', { { 'Txt ', u"One two" } } });
        layer("A", 0).writeText(host::Object { 'TxLr', { { 'Txt ', u"Other" } } });
    }

    void write(const host::Object& text) { layer("A").writeText(text); }

    // These three hide the versions of LayerTest only to add the variable. A script for which A
    // need not have a text calls LayerTest::run itself.
    std::string run(std::string_view script) { return LayerTest::run(kText + std::string(script)); }
    std::string errorOf(std::string_view script) { return LayerTest::errorOf(kText + std::string(script)); }
    std::vector<std::string> eventsOf(std::string_view script)
    {
        return LayerTest::eventsOf(kText + std::string(script));
    }

private:
    inline static const std::string kText = "var text = A.textItem;";
};

TEST_F(TextItem, KeepsWhatScriptsWrite)
{
    // What is read need not be what was written. An empty text is sent and read as one space, a
    // tracking of 25.9 is cut to 25, and inches become points, 1 to 72. A word length of 0 is sent
    // as 1 and read as 0 again. The position goes out in percent of the document: 126 px as 25 and
    // 36 px as 10, so it is 504 by 360 px.
    const struct
    {
        const char* member;
        const char* value;
        // Only a piece of the event, looked for in the last one played.
        const char* sent;
        // For desiredWordScaling this catches a conversion that cuts: 0.29 * 100 is slightly below
        // 29 in doubles and would read as 28.
        const char* read;
        // Size and baseline shift take two events, the other properties here one.
        std::size_t events = 1;
    } cases[] = {
        { "contents", "'New'", R"(["Txt ","text","New"])", "New" },
        { "contents", "''", R"(["Txt ","text"," "])", " " },
        { "direction", "Direction.VERTICAL", R"(["Ornt","enum",["Ornt","Vrtc"]])", "Direction.VERTICAL" },
        { "antiAliasMethod", "AntiAlias.SHARP", R"(["AntA","enum",["Annt","antiAliasSharp"]])",
            "AntiAlias.SHARP" },
        { "position", "[UnitValue(126, 'px'), UnitValue(36, 'px')]",
            R"(["TxtC","object",["Pnt ",[["Hrzn","unit",["#Prc",25]],["Vrtc","unit",["#Prc",10]]]]])",
            "126 px,36 px" },
        { "warpBend", "-12.5", R"(["warpValue","double",-12.5])", "-12.5" },
        { "font", "'OpenSans-Bold'", R"(["fontPostScriptName","text","OpenSans-Bold"])", "OpenSans-Bold" },
        { "size", "24", R"(["impliedFontSize","unit",["pointsUnit",24]])", "24 pt", 2 },
        { "size", "UnitValue(1, 'in')", R"(["Sz  ","unit",["pointsUnit",72]])", "72 pt", 2 },
        { "baselineShift", "UnitValue(-3, 'px')", R"(["impliedBaselineShift","unit",["pixelsUnit",-3]])",
            "-3 pt", 2 },
        { "tracking", "25.9", R"(["Trck","integer",25])", "25" },
        { "horizontalScale", "80", R"(["HrzS","integer",80])", "80" },
        { "autoKerning", "AutoKernType.OPTICAL", R"(["AtKr","enum",["AtKr","opticalKern"]])",
            "AutoKernType.OPTICAL" },
        { "capitalization", "TextCase.SMALLCAPS", R"(["fontCaps","enum",["fontCaps","smallCaps"]])",
            "TextCase.SMALLCAPS" },
        { "language", "Language.DANISH", R"(["textLanguage","enum",["textLanguage","danishLanguage"]])",
            "Language.DANISH" },
        { "fauxItalic", "true", R"(["syntheticItalic","boolean",true])", "true" },
        { "justification", "Justification.FULLYJUSTIFIED", R"(["Algn","enum",["Alg ","JstA"]])",
            "Justification.FULLYJUSTIFIED" },
        { "leftIndent", "UnitValue(1, 'in')", R"(["startIndent","unit",["pointsUnit",72]])", "72 pt" },
        { "hangingPuntuation", "true", R"(["hangingRoman","boolean",true])", "true" },
        { "textComposer", "TextComposer.OXBELEVERYLINE", R"(["textEveryLineComposer","boolean",true])",
            "TextComposer.OXBELEVERYLINE" },
        { "hyphenateWordsLongerThan", "0", R"(["hyphenateWordSize","integer",1])", "0" },
        { "hyphenationZone", "18", R"(["hyphenationZone","double",18])", "18 pt" },
        { "minimumWordScaling", "80", R"(["justificationWordMinimum","double",0.8])", "80" },
        { "desiredWordScaling", "29", R"(["justificationWordDesired","double",0.29])", "29" },
    };
    for (const auto& [member, value, sent, read, events] : cases) {
        const std::string place = "text." + std::string(member);
        const auto played = eventsOf(place + " = " + value);
        // Has to stop the test on a wrong count, since back() below needs a line.
        ASSERT_THAT(played, SizeIs(events)) << place;
        // The whole text object is set, on layer 7 of document 102, and not the single property.
        EXPECT_THAT(
            played.back(), HasSubstr(R"([["id","Lyr ",7],["id","Dcmn",102]]],["T   ","object",["TxLr")"));
        EXPECT_THAT(played.back(), HasSubstr(sent));
        EXPECT_EQ(run(place), read) << place;
        // Clears what the reading may have logged before the next property has its turn.
        log();
    }
}

TEST_F(TextItem, TakesAFontOfTheList)
{
    // A font object is accepted in place of a name, but what is read back is its PostScript name
    // as a string.
    EXPECT_EQ(run("text.font = app.fonts[2]; text.font === app.fonts[2].postScriptName"), "true");
}

// Letters and paragraphs of different looks: the first one is read, all are written, and new contents look
// like the first.
TEST_F(TextItem, ChangesAllStyles)
{
    // A range starts at "from" and ends before "to". In the seven characters of "One\rtwo", 0 to 4
    // covers the first line with its break and 4 to 7 the second.
    const auto letters = [](int from, int to, double size) {
        const host::Object style { 'TxtS', { { 'Sz  ', host::UnitDouble { typeID("pointsUnit"), size } } } };
        return host::Object { 'Txtt', { { 'From', from }, { 'T   ', to }, { 'TxtS', style } } };
    };
    const HostID range = typeID("paragraphStyleRange");
    const auto paragraph = [&](int from, int to) {
        return host::Object { range, { { 'From', from }, { 'T   ', to } } };
    };
    write({ 'TxLr',
        { { 'Txt ', u"One\rtwo" }, { 'Txtt', host::List { { letters(0, 4, 10), letters(4, 7, 20) } } },
            { range, host::List { { paragraph(0, 4), paragraph(4, 7) } } } } });
    const auto count = [](std::string_view line, std::string_view part) {
        int found = 0;
        for (std::size_t at = line.find(part); at != line.npos; at = line.find(part, at + 1))
            ++found;
        return found;
    };

    // The letters have 10 and 20 points; the first range decides what is read.
    EXPECT_EQ(run("text.size"), "10 pt");
    // Two hits mean that both ranges were written: those of the letters for tracking and color,
    // those of the paragraphs for the space after.
    EXPECT_EQ(count(eventsOf("text.tracking = 30").at(0), R"(["Trck","integer",30])"), 2);
    EXPECT_EQ(count(eventsOf("text.spaceAfter = 5").at(0), R"(["spaceAfter","unit",["pointsUnit",5]])"), 2);
    EXPECT_EQ(count(eventsOf("text.color.rgb.red = 255").at(0), R"(["Rd  ","double",255])"), 2);

    const std::string event = eventsOf("text.contents = 'Three'").at(0);
    // "Three" has five letters, so one range of letters and one of paragraphs run from 0 to 5. The
    // next line makes sure that none of the old ranges is left.
    EXPECT_EQ(count(event, R"(["From","integer",0],["T   ","integer",5])"), 2);
    EXPECT_EQ(count(event, R"(["From")"), 2);
    EXPECT_EQ(run("[text.size, text.tracking, text.color.rgb.hexValue]"), "10 pt,30,FF0000");
}

TEST_F(TextItem, RefusesWrongValues)
{
    // Some codes depend on the state and not on the value: the text is not in a box, so it has
    // neither width nor height (8403), and its leading is automatic and has no number to read
    // (8401). The last two scripts change a text whose document is not active.
    const std::pair<const char*, const char*> cases[] = {
        { "text.font = ''", "1220" },
        { "text.contents = null", "1238" },
        { "text.position = 5", "1236" },
        { "text.size = true", "1235" },
        { "text.color = null", "1220" },
        { "text.justification = TextCase.NORMAL", "1227" },
        { "text.hyphenateWordsLongerThan = -1", "1240" },
        { "text.width", "8403" },
        { "text.height = 20", "8403" },
        { "text.leading", "8401" },
        { "back.layers[0].textItem.kind = TextType.PARAGRAPHTEXT", "8100" },
        { "back.layers[0].textItem.createPath()", "8100" },
    };
    for (const auto& [script, code] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
    // The unit is checked before the state: width and height give this error here, although the
    // text has no box and a plain number gave 8403 above.
    for (const std::string length : { "size", "baselineShift", "leading", "leftIndent", "width", "height" })
        EXPECT_EQ(
            errorOf("text." + length + " = '80 %'"), "1200: Internal error\n- Texts have no sizes in percent")
            << length;
    // Every refusal comes before anything is played, so the document stays as it was.
    EXPECT_THAT(log(), IsEmpty());
}

TEST_F(TextItem, AnswersForItsOwnLayer)
{
    // Contents can be written while the other document is active, unlike the kind of the text,
    // which gives 8100 there.
    EXPECT_EQ(run("var other = back.layers[0].textItem; other.contents = 'New';"
                  "[other.contents, text.contents, text === A.textItem, text.parent === A, text.typename]"),
        "New,One two,true,true,TextItem");
    // The one event names document 101, so the text of the active document, 102, is not touched.
    EXPECT_THAT(log(), ElementsAre(HasSubstr(R"(["id","Dcmn",101])")));
    // The object outlives the text it stands for. It has to raise an error then; which one is left
    // open.
    EXPECT_THAT(errorOf("A.kind = LayerKind.NORMAL; text.contents"), testing::Not(StartsWith("no error")));
}

TEST_F(TextItem, HasLeadingOfItsOwn)
{
    // A leading can be set while the automatic one is on, and does not turn it off. The number is
    // kept and can be read once a script has turned the automatic one off, here in a second run.
    EXPECT_EQ(run("text.leading = 20; text.useAutoLeading"), "true");
    EXPECT_EQ(run("text.useAutoLeading = false; text.leading"), "20 pt");
}

TEST_F(TextItem, FlowsInABox)
{
    // B is the active layer throughout and has to be so at the end, though the changes are made to
    // A.
    EXPECT_EQ(run("front.activeLayer = B; text.kind = TextType.PARAGRAPHTEXT;"
                  "text.width = UnitValue(200, 'px'); text.height = 50;"
                  "[text.kind, text.width, text.height, front.activeLayer.name]"),
        "TextType.PARAGRAPHTEXT,200 pt,50 pt,B");
    log();
    EXPECT_THAT(eventsOf("A.textItem.kind = TextType.PARAGRAPHTEXT"), SizeIs(2));
    EXPECT_EQ(run("text.kind = TextType.POINTTEXT; text.kind"), "TextType.POINTTEXT");
}

TEST_F(TextItem, BendsWhenItGetsAWarp)
{
    // The first warp takes five events and leaves the text with a bend of 50, horizontal and
    // undistorted, although the script names only the style.
    EXPECT_THAT(eventsOf("text.warpStyle = WarpStyle.ARC"), SizeIs(5));
    const std::string warp = "[text.warpStyle, text.warpBend, text.warpDirection, "
                             "text.warpHorizontalDistortion, text.warpVerticalDistortion].join()";
    EXPECT_EQ(run(warp), "WarpStyle.ARC,50,Direction.HORIZONTAL,0,0");
    run("text.warpBend = 10; text.warpDirection = Direction.VERTICAL; text.warpVerticalDistortion = 5");
    log();
    // A text that is already warped needs one event for a new style, and its bend, direction and
    // distortion stay: resetting them would lose the 10, VERTICAL and 5 set above.
    EXPECT_THAT(eventsOf("text.warpStyle = WarpStyle.FLAG"), SizeIs(1));
    EXPECT_EQ(run(warp), "WarpStyle.FLAG,10,Direction.VERTICAL,0,5");
    log();
    EXPECT_THAT(eventsOf("text.warpStyle = WarpStyle.NONE"), SizeIs(1));
}

TEST_F(TextItem, BecomesAPathOrAShape)
{
    // Builds the whole log line of a 'Mk  ' event from the class that is made and the key under
    // which its source stands.
    const auto play = [](const std::string& made, const std::string& source) {
        return R"({"play":"Mk  ","dialogs":"errors","arguments":[["null","reference",[["class",")" + made
            + R"("]]],[")" + source + R"(","reference",[["enum","TxLr","Ordn","Trgt"]]]],"result":0})";
    };
    run("front.activeLayer = B");
    log();
    // The event means the text layer that is active, not one by number. So A has to be selected
    // before it and B again after it, which makes three events with the wanted one in the middle.
    EXPECT_THAT(eventsOf("text.createPath()"),
        ElementsAre(StartsWith(R"({"play":"slct")"), play("Path", "From"), StartsWith(R"({"play":"slct")")));
    EXPECT_THAT(eventsOf("text.convertToShape()").at(1), play("contentLayer", "Usng"));
    // Goes past the fixture's own run, since A is now a fill layer and the scripts there start by
    // asking for its text.
    EXPECT_EQ(LayerTest::run("[A.kind, front.activeLayer.name]"), "LayerKind.SOLIDFILL,B");
}
