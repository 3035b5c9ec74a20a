/*
 * Checks the selection from two sides: the exact events its methods play, and the bounds and
 * errors that scripts see afterwards. An expected event is its name followed by its arguments as
 * JSON, put together from shared fragments, so a change in the order of arguments fails a test as
 * much as a wrong value does. Scripts in one test share the editor's state, and many entries need
 * the selection that an earlier one left. Some tests also make the editor fail, to see what is put
 * back.
 */
#include "tests/objectmodel/document_part_fixture.h"

using Selection = DocumentPartTest;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

// The target argument of events that act on the selection. It is a complete array element, so what
// follows it has to begin with a comma or the closing bracket.
const std::string kSelection = R"(["null","reference",[["property","Chnl","fsel"]]])";

}

TEST_F(Selection, PlaysWhatItIsTold)
{
    // Several of the methods below need something selected. The entry for deselect is followed by
    // one for selectAll for the same reason.
    run("selection.selectAll()");
    // The units differ by method: half an inch for selectBorder is turned into 0.5 * 72 = 36
    // pixels, while expand passes on one inch as a length of 72.
    const std::pair<const char*, std::string> cases[] = {
        { "select([[0, 0], [100, 0], [100, 50]], SelectionType.EXTEND, 2, false)",
            "AddT [" + kSelection
                + R"(,["T   ","object",["Plgn",[["Pts ","list",[)"
                  R"(["object",["Pnt ",[["Hrzn","unit",["#Pxl",0]],["Vrtc","unit",["#Pxl",0]]]]],)"
                  R"(["object",["Pnt ",[["Hrzn","unit",["#Pxl",100]],["Vrtc","unit",["#Pxl",0]]]]],)"
                  R"(["object",["Pnt ",[["Hrzn","unit",["#Pxl",100]],["Vrtc","unit",["#Pxl",50]]]]]]]]]],)"
                  R"(["Fthr","unit",["#Pxl",2]],["AntA","boolean",false]])" },
        { "deselect()", "setd [" + kSelection + R"(,["T   ","enum",["Ordn","None"]]])" },
        { "selectAll()", "setd [" + kSelection + R"(,["T   ","enum",["Ordn","Al  "]]])" },
        { "selectBorder('0.5 in')", R"(Brdr [["Wdth","unit",["#Pxl",36]]])" },
        { "contract(5)", R"(Cntc [["By  ","unit",["#Pxl",5]]])" },
        { "expand(UnitValue(1, 'in'))", R"(Expn [["By  ","unit",["#Rlt",72]]])" },
        { "feather('3 px')", R"(Fthr [["Rds ","unit",["#Pxl",3]]])" },
        { "smooth(100)", R"(Smth [["Rds ","unit",["#Pxl",100]]])" },
        { "grow(255, true)", "Grow [" + kSelection + R"(,["Tlrn","integer",255],["AntA","boolean",true]])" },
        { "similar(256, true)",
            "Smlr [" + kSelection + R"(,["Tlrn","integer",256],["AntA","boolean",true]])" },
        { "copy()", "copy []" },
        { "copy(true)", "CpyM []" },
        { "cut()", "cut  []" },
        { "clear()", "Dlt  []" },
        { "stroke(app.backgroundColor, 3, StrokeLocation.OUTSIDE, ColorBlendMode.SCREEN, 40, true)",
            R"(Strk [["Wdth","integer",3],["Lctn","enum",["StrL","Otsd"]],["Md  ","enum",["BlnM","Scrn"]],)"
            R"(["Opct","unit",["#Prc",40]],["Clr ","object",["RGBC",[["Rd  ","double",255],["Grn ","double",255],)"
            R"(["Bl  ","double",255]]]],["PrsT","boolean",true]])" },
        { "invert()", "Invs []" },
    };
    // ElementsAre with one matcher also demands that the call plays nothing besides this event.
    for (const auto& [script, event] : cases)
        EXPECT_THAT(eventsOf("selection." + std::string(script)), ElementsAre(event)) << script;
}

TEST_F(Selection, HasBounds)
{
    // The first three entries make their own selection, and each later one starts from the result
    // of the entry before it. 12.5% is taken of the width of 504, also for the vertical edges: 63
    // pixels turn 70 to 80 into 7 to 143. A border of 4 pixels lies half on either side of the
    // edge, hence 68 to 82. Moving the left edge from 15 by -20 would give -5, which is cut off at
    // 0.
    const std::pair<const char*, const char*> cases[] = {
        { "selection.select([[70, 70], [80, 70], [80, 80], [70, 80]]); selection.expand('12.5%')",
            "7 px,7 px,143 px,143 px,true" },
        { "selection.select([[70, 70], [80, 70], [80, 80], [70, 80]]); selection.selectBorder('4 px')",
            "68 px,68 px,82 px,82 px,false" },
        { "selection.select([[10, 20], [110, 20], [110, 220], [10, 220]])",
            "10 px,20 px,110 px,220 px,true" },
        { "selection.expand(5)", "5 px,15 px,115 px,225 px,true" },
        { "selection.contract(10)", "15 px,25 px,105 px,215 px,true" },
        { "selection.translateBoundary(-20, '10 px')", "0 px,35 px,85 px,225 px,true" },
        { "selection.select([[85, 35], [95, 35], [95, 45], [85, 45]], SelectionType.EXTEND)",
            "0 px,35 px,95 px,225 px,false" },
        { "selection.select([[50, 0], [95, 0], [95, 360], [50, 360]], SelectionType.DIMINISH)",
            "0 px,35 px,50 px,225 px,true" },
        { "selection.select([[40, 0], [95, 0], [95, 360], [40, 360]], SelectionType.INTERSECT)",
            "40 px,35 px,50 px,225 px,true" },
        { "selection.invert()", "0 px,0 px,504 px,360 px,false" },
    };
    // The fifth value is solid: it is false as soon as the selection does not fill its bounds, as
    // with a border, an added piece outside or an inverted rectangle.
    for (const auto& [script, bounds] : cases)
        EXPECT_EQ(run(script + std::string("; selection.bounds.concat(selection.solid).join()")), bounds)
            << script;
    // Moving everything off the canvas leaves no selection, so its bounds raise the error for a
    // missing element instead of giving an empty rectangle.
    EXPECT_EQ(errorOf("selection.translateBoundary(1e300); selection.bounds"), "1302: No such element");
}

TEST_F(Selection, IsKeptInChannels)
{
    // Gives each document a fourth channel, so that channels[3] exists in both, and ends with
    // front active again, as the selection belongs to it.
    run("selection.select([[10, 20], [110, 20], [110, 220]]); front.channels.add();"
        "activeDocument = back; back.channels.add(); activeDocument = front");
    // Scripts count channels from 0 and events from 1, so channels[3] is index 4 here.
    const std::string channel = R"("reference",[["index","Chnl",4]]])",
                      selection = R"("reference",[["property","Chnl","fsel"]]])";
    // Replacing names what is changed first and its source second. The combining events have an
    // order of their own: extending a channel names the selection first, while subtracting and
    // intersecting name the channel first, even though the selection is what changes.
    const std::pair<const char*, std::string> cases[] = {
        { "store(front.channels[3])", R"(setd [["null",)" + channel + R"(,["T   ",)" + selection + "]" },
        { "store(front.channels[3], SelectionType.EXTEND)",
            R"(Add  [["null",)" + selection + R"(,["T   ",)" + channel + "]" },
        { "load(front.channels[3])",
            R"(setd [["null",)" + selection + R"(,["T   ",)" + channel + R"(,["Invr","boolean",false]])" },
        { "load(front.channels[3], SelectionType.DIMINISH, true)",
            R"(Sbtr [["null",)" + channel + R"(,["From",)" + selection + R"(,["Invr","boolean",true]])" },
        { "load(front.channels[3], SelectionType.INTERSECT)",
            R"(Intr [["null",)" + channel + R"(,["With",)" + selection + R"(,["Invr","boolean",false]])" },
    };
    for (const auto& [script, event] : cases)
        EXPECT_THAT(eventsOf("selection." + std::string(script)), ElementsAre(event)) << script;
    // The entries above combine the triangle only with itself, so the channel still holds it and
    // gives back its bounds.
    EXPECT_EQ(run("selection.deselect(); selection.load(front.channels[3]); selection.bounds.join()"),
        "10 px,20 px,110 px,220 px");
    // The triangle touches no edge of the canvas, so its inverse reaches all four.
    EXPECT_EQ(run("selection.load(front.channels[3], SelectionType.REPLACE, true); selection.bounds.join()"),
        "0 px,0 px,504 px,360 px");

    // The other document is active only while its channel is looked up.
    const auto select = [](int document) {
        return R"(slct [["null","reference",[["id","Dcmn",)" + std::to_string(document) + "]]]]";
    };
    // Back has the ID 101 and front 102. By the time of the store, front is active again, so the
    // channel's reference must also name its document; the index alone would mean a channel of
    // front.
    EXPECT_THAT(eventsOf("selection.store(back.channels[3])"),
        ElementsAre(select(101), select(102),
            R"(setd [["null","reference",[["index","Chnl",4],["id","Dcmn",101]]],["T   ",)" + selection
                + "]"));

    // Without a way back, the other document would be the one that changes.
    run("back.channels[3]; selection.deselect()");
    // Setting the failure from the log's callback lets the switch to the other document succeed
    // first, so that it is the switch back that fails.
    editor.log.tell([this](const std::string&) { editor.prepareFailure('slct', 5); });
    EXPECT_THAT(errorOf("selection.load(back.channels[3])"), StartsWith("8100: "));
}

TEST_F(Selection, FillsWithoutChangingTheUsersColor)
{
    // The text in more goes before the closing bracket, so it has to bring its own leading comma.
    const auto fill = [](const char* with, const char* more = "") {
        return R"(Fl   [["Usng","enum",["FlCn",")" + std::string(with)
            + R"("]],["Md  ","enum",["BlnM","Nrml"]],["Opct","unit",["#Prc",100]])" + more + "]";
    };
    run("app.foregroundColor.rgb.hexValue = '102030'");
    const std::string color = "var red = new SolidColor; red.rgb.hexValue = 'FF0000';";
    // The event can only name the foreground color, so red is set as that color, used for the fill
    // and replaced by the old one.
    EXPECT_THAT(eventsOf(color + "selection.fill(red)"),
        ElementsAre(StartsWith("setd "), fill("FrgC"), StartsWith("setd ")));
    // The old color has to return even when the fill itself fails, or the user would be left with
    // red.
    editor.prepareFailure('Fl  ', 5);
    EXPECT_THAT(errorOf(color + "selection.fill(red)"), StartsWith("8800: "));
    EXPECT_EQ(run("app.foregroundColor.rgb.hexValue"), "102030");

    const auto setBrush = [](int state) {
        return R"(setd [["null","reference",[["property","HstS","HstB"]]],["T   ","reference",[["id","HstS",)"
            + std::to_string(state) + "]]]]";
    };
    // A fill from history borrows the history brush in the same way: its source moves to the state
    // with ID 2 and afterwards back to ID 1. The last argument adds PrsT, which is absent from the
    // event above, where it was left out.
    EXPECT_THAT(eventsOf("selection.fill(front.historyStates[1], ColorBlendMode.NORMAL, 100, false)"),
        ElementsAre(setBrush(2), fill("Sved", R"(,["PrsT","boolean",false])"), setBrush(1)));
}

TEST_F(Selection, TransformsOnlyWhatIsSelected)
{
    // Both calls have to come before selectAll, since they check the error for having nothing
    // selected.
    EXPECT_THAT(errorOf("selection.rotate(45)"), StartsWith("8152: "));
    EXPECT_THAT(errorOf("selection.makeWorkPath()"), StartsWith("8152: "));
    run("selection.selectAll()");
    // Both sizes are sent even when only the angle or the position changes. The fragment for the
    // middle has a comma at each end, as it stands between two arguments.
    const std::string size = R"(["Wdth","unit",["#Prc",100]],["Hght","unit",["#Prc",100]])",
                      middle = R"(,["FTcs","enum",["QCSt","Qcsa"]],)";
    // Rotating and translating act on the target layer, the methods for the boundary on the
    // selection alone.
    const std::string layer = R"(Trnf [["null","reference",[["enum","Lyr ","Ordn","Trgt"]]])",
                      boundary = "Trnf [" + kSelection;
    // Without arguments, translate sends no offset at all, but one given distance is enough to
    // send both, with 0 for the other. An undefined height counts as 100 percent.
    const std::pair<const char*, std::string> cases[] = {
        { "rotate(45)", layer + middle + size + R"(,["Angl","unit",["#Ang",45]]])" },
        { "translate()", layer + middle + size + "]" },
        { "translateBoundary(3)",
            boundary + middle
                + R"(["Ofst","object",["Ofst",[["Hrzn","unit",["#Rlt",3]],["Vrtc","unit",["#Rlt",0]]]]],)"
                + size + "]" },
        { "resizeBoundary(50, undefined, AnchorPosition.TOPLEFT)",
            boundary
                + R"(,["FTcs","enum",["QCSt","Qcs0"]],["Wdth","unit",["#Prc",50]],["Hght","unit",["#Prc",100]]])" },
        { "makeWorkPath(2)",
            R"(Mk   [["null","reference",[["class","Path"]]],["From","reference",[["property","csel","fsel"]]],["Tlrn","unit",["#Pxl",2]]])" },
    };
    for (const auto& [script, event] : cases)
        EXPECT_THAT(eventsOf("selection." + std::string(script)), ElementsAre(event)) << script;
}

TEST_F(Selection, RefusesWhatItCannotDo)
{
    // Nothing is selected here, and no entry changes that. A fill with a wrong kind of value
    // therefore gives 1220 and one with a proper color 8365, which shows that the argument is
    // checked before the selection. The tolerance of 256 is too large for grow, though similar
    // accepts it above. Front stays active throughout, so the selection of back is out of reach.
    const std::pair<const char*, const char*> cases[] = {
        { "selection.bounds", "1302" },
        { "selection.solid", "1302" },
        { "selection.select([[0, 0, 5]])", "1220" },
        { "selection.select([5])", "1220" },
        { "selection.select()", "1242" },
        { "selection.grow(256, true)", "1239" },
        { "selection.smooth(-1)", "1240" },
        { "selection.fill(null)", "1220" },
        { "selection.fill('red')", "1220" },
        { "selection.fill(front)", "1220" },
        { "selection.fill(new SolidColor)", "8365" },
        { "selection.stroke(front.historyStates[0], 1)", "1220" },
        { "selection.store(null)", "1220" },
        { "selection.expand(1)", "8800" },
        { "back.selection.selectAll()", "8100" },
        { "back.selection.solid", "8100" },
    };
    for (const auto& [script, code] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
}
