/*
 * Runs script calls for filters, adjustments, styles and the clipboard on a layer and compares the
 * events that the editor gets, or the error that the script ends with. One helper turns a script's
 * events into a line of text that is compared as a whole, so the order of keys, the blanks in ids
 * and the type of a value count. The other runs scripts that must fail and checks that at most
 * selecting was played. Rows of a test share its documents, so a row starts with what earlier rows
 * left.
 */
#include "standins/engine/file.h"
#include "tests/objectmodel/layers/layer_fixture.h"

// Filters and adjustments: a script and all that the editor gets.

namespace {

class PixelEvents : public LayerTest
{
protected:
    // The event's name and arguments.
    std::string eventOf(std::string_view script)
    {
        std::string event;
        for (std::string line : eventsOf(script)) {
            // Selecting is left out, so the expected text is the same whether or not the script's
            // layer had to be selected first.
            if (line.find(R"("play":"slct")") != line.npos)
                continue;
            // The 8 and the 12 below are the lengths of the searched keys, so both places point
            // just behind them.
            const std::size_t name = line.find(R"("play":")") + 8;
            const std::size_t arguments = line.find(R"("arguments":)") + 12;
            // The end is searched from the back, so an argument that held the same text would not
            // cut the list short. An id with a trailing blank keeps it: "Blr " with no arguments
            // becomes "Blr  []". Nothing separates two events.
            event += line.substr(name, line.find('"', name) - name) + " "
                + line.substr(arguments, line.rfind(R"(,"result")") - arguments);
        }
        return event;
    }
    void expectEvents(std::initializer_list<std::pair<const char*, const char*>> cases)
    {
        for (const auto& [script, event] : cases)
            EXPECT_EQ(eventOf(script), event) << script;
    }
    void expectErrors(std::initializer_list<std::pair<const char*, const char*>> cases)
    {
        for (const auto& [script, code] : cases) {
            EXPECT_THAT(errorOf(script), testing::StartsWith(code)) << script;
            // This also holds for an empty log, so a script may fail before or after its layer was
            // selected, but not after an event that changes pixels.
            EXPECT_THAT(log(), testing::Each(testing::HasSubstr(R"("play":"slct")"))) << script;
        }
    }
};

}

TEST_F(PixelEvents, OfFilters)
{
    // Values are converted on their way to the event. Offsets become whole pixels, with halves
    // rounded away from zero (10.5 gives 11, -10.5 gives -11), and '1e20 px' stops at 2147483647,
    // the largest 32-bit integer. The centre of the radial blur becomes fractions of the
    // document's size: half the width gives 0.5, a quarter of the height 0.25. Without a centre
    // the key is missing, while applyLensBlur() sends a default for each key.
    expectEvents({
        { "B.applyBlur()", "Blr  []" },
        { "B.applyGaussianBlur(2.5)", R"(GsnB [["Rds ","unit",["#Pxl",2.5]]])" },
        { "B.applyRadialBlur(10, RadialBlurMethod.ZOOM, RadialBlurQuality.BEST)",
            R"(RdlB [["Amnt","integer",10],["BlrM","enum",["BlrM","Zm  "]],["BlrQ","enum",["BlrQ","Bst "]]])" },
        { "B.applyRadialBlur(10, RadialBlurMethod.SPIN, RadialBlurQuality.GOOD, [front.width / 2, "
          "front.height / 4])",
            R"(RdlB [["Amnt","integer",10],["BlrM","enum",["BlrM","Spn "]],["BlrQ","enum",["BlrQ","Gd  "]],["Cntr","object",["Pnt ",[["Hrzn","double",0.5],["Vrtc","double",0.25]]]]])" },
        { "B.applyAddNoise(12, NoiseDistribution.GAUSSIAN, true)",
            R"(AdNs [["Dstr","enum",["Dstr","Gsn "]],["Nose","unit",["#Prc",12]],["Mnch","boolean",true]])" },
        { "B.applyWave(1, 2, 3, 4, 5, 6, 7, WaveType.SQUARE, UndefinedAreas.WRAPAROUND, 8)",
            R"(Wave [["Wvtp","enum",["Wvtp","WvSq"]],["NmbG","integer",1],["WLMn","integer",2],["WLMx","integer",3],["AmMn","integer",4],["AmMx","integer",5],["SclH","integer",6],["SclV","integer",7],["UndA","enum",["UndA","WrpA"]],["RndS","integer",8]])" },
        { "B.applyShear([[0, 1], [2, 3], [4, 5]], UndefinedAreas.REPEATEDGEPIXELS)",
            R"(Shr  [["ShrP","list",[["object",["Pnt ",[["Hrzn","double",0],["Vrtc","double",1]]]],["object",["Pnt ",[["Hrzn","double",2],["Vrtc","double",3]]]],["object",["Pnt ",[["Hrzn","double",4],["Vrtc","double",5]]]]]],["UndA","enum",["UndA","RptE"]],["ShrS","integer",0],["ShrE","integer",2]])" },
        { "B.applyOffset(new UnitValue(10.5, 'px'), new UnitValue(-10.5, 'px'), "
          "OffsetUndefinedAreas.WRAPAROUND)",
            R"(Ofst [["Hrzn","integer",11],["Vrtc","integer",-11],["Fl  ","enum",["FlMd","Wrp "]]])" },
        { "B.applyOffset('1e20 px', 0, OffsetUndefinedAreas.WRAPAROUND)",
            R"(Ofst [["Hrzn","integer",2147483647],["Vrtc","integer",0],["Fl  ","enum",["FlMd","Wrp "]]])" },
        { "B.applyLensBlur()",
            R"(Bokh [["BkDi","enum",["BtDi","BeIn"]],["BkDp","integer",0],["BkDs","boolean",false],["BkIs","enum",["BtIs","BeS6"]],["BkIb","integer",15],["BkIc","integer",0],["BkIr","integer",0],["BkSb","integer",0],["BkSt","integer",0],["BkNa","integer",0],["BkNt","enum",["BtNt","BeNu"]],["BkNm","boolean",false]])" },
        { "B.applyGlassEffect(1, 2, 50, true, TextureType.CANVAS)",
            R"(Gls  [["Dstr","integer",1],["Smth","integer",2],["Scln","integer",50],["InvT","boolean",true],["TxtT","enum",["TxtT","TxCa"]]])" },
    });
    // A missing argument (1242) differs from one with a bad value (1220), such as a shear curve of
    // a single point. The texture file must fit the texture type: a file given with CANVAS ends in
    // 8476, FILE without a file in 1220. The last row names a layer of a document that is not
    // active.
    expectErrors({
        { "B.applyGaussianBlur()", "1242: " },
        { "B.applyWave()", "1242: " },
        { "B.applyCustomFilter()", "1242: " },
        { "B.applyGlassEffect(1, 2, 50)", "8475: " },
        { "B.applyGlassEffect(1, 2, 50, false, TextureType.CANVAS, File('/c/x.psd'))", "8476: " },
        { "B.applyGlassEffect(1, 2, 50, false, TextureType.FILE)", "1220: " },
        { "B.applyShear([[0, 1]], UndefinedAreas.WRAPAROUND)", "1220: " },
        { "B.applyCustomFilter([1, 2, 3], 1, 0)", "1220: " },
        { "back.artLayers[0].applyBlur()", "8100: " },
    });
    // The calls above worked on B, yet A must be the active layer again.
    EXPECT_EQ(run("front.activeLayer.name"), "A");
}

TEST_F(PixelEvents, OfAdjustments)
{
    // Arguments that are left out either vanish or get defaults. The skipped list of
    // selectiveColor has no entry, [10] sends a single ink, and of five values the fifth is
    // dropped. shadowHighlight(60) fills in the rest. The levels are set for the composite
    // channels, but once a single channel is active the curves are set for the target channel.
    expectEvents({
        { "B.invert()", "Invr []" },
        { "B.autoContrast()", R"(Lvls [["AuCo","boolean",true]])" },
        { "B.adjustLevels(0, 255, 1.2, 10, 240)",
            R"(Lvls [["Adjs","list",[["object",["LvlA",[["Chnl","reference",[["enum","Chnl","Chnl","Cmps"]]],["Inpt","list",[["integer",0],["integer",255]]],["Gmm ","double",1.2],["Otpt","list",[["integer",10],["integer",240]]]]]]]]])" },
        { "front.activeChannels = [front.channels[1]]; B.adjustCurves([[0, 0], [128, 140]])",
            R"(Crvs [["Adjs","list",[["object",["CrvA",[["Chnl","reference",[["enum","Chnl","Ordn","Trgt"]]],["Crv ","list",[["object",["Pnt ",[["Hrzn","double",0],["Vrtc","double",0]]]],["object",["Pnt ",[["Hrzn","double",128],["Vrtc","double",140]]]]]]]]]]]])" },
        { "B.adjustColorBalance([1, 2, 3], undefined, undefined, true)",
            R"(ClrB [["ShdL","list",[["integer",1],["integer",2],["integer",3]]],["PrsL","boolean",true]])" },
        { "B.selectiveColor(AdjustmentReference.RELATIVE, [10], undefined, [1, 2, 3, 4, 5])",
            R"(SlcC [["Mthd","enum",["CrcM","Rltv"]],["ClrC","list",[["object",["ClrC",[["Clrs","enum",["Clrs","Rds "]],["Cyn ","unit",["#Prc",10]]]]],["object",["ClrC",[["Clrs","enum",["Clrs","Grns"]],["Cyn ","unit",["#Prc",1]],["Mgnt","unit",["#Prc",2]],["Ylw ","unit",["#Prc",3]],["Blck","unit",["#Prc",4]]]]]]]])" },
        { "B.mixChannels([[40, 40, 20, 0]], true)",
            R"(ChnM [["Gry ","object",["ChMx",[["Rd  ","unit",["#Prc",40]],["Grn ","unit",["#Prc",40]],["Bl  ","unit",["#Prc",20]],["Cnst","unit",["#Prc",0]]]]],["Mnch","boolean",true]])" },
        { "B.photoFilter()",
            R"(photoFilter [["Clr ","object",["LbCl",[["Lmnc","double",67.06],["A   ","double",32],["B   ","double",120]]]],["Dnst","integer",25],["PrsL","boolean",true]])" },
        { "B.shadowHighlight(60)",
            R"(adaptCorrect [["sdwM","object",["adaptCorrectTones",[["Amnt","unit",["#Prc",60]],["Wdth","unit",["#Prc",50]],["Rds ","integer",30]]]],["hglM","object",["adaptCorrectTones",[["Amnt","unit",["#Prc",0]],["Wdth","unit",["#Prc",50]],["Rds ","integer",30]]]],["BlcC","double",0.01],["WhtC","double",0.01],["Cntr","integer",0],["ClrC","integer",20]])" },
    });
    // Monochrome is off in the mixChannels row, and its two lists are refused. The null of
    // photoFilter is an error, although leaving the argument out is not.
    expectErrors({
        { "B.adjustColorBalance([1, 2])", "1220: " },
        { "B.selectiveColor(AdjustmentReference.ABSOLUTE, [])", "1220: " },
        { "B.mixChannels([[1, 2, 3, 4], [1, 2, 3, 4]])", "1220: " },
        { "B.photoFilter(null)", "1208: " },
    });
}

TEST_F(PixelEvents, TakeAVisibleLayerAndMaybeText)
{
    run("A.kind = LayerKind.TEXT; B.visible = false");
    // Drops the events of the preparation, so they cannot count as events of the scripts below.
    log();
    EXPECT_EQ(eventOf("front.artLayers[0].applySharpen()"), "Shrp []");
    // The visible text layer took a filter above but refuses an adjustment with 8195. The hidden
    // layer refuses both with 8194.
    expectErrors({
        { "front.artLayers[0].invert()", "8195: " },
        { "B.invert()", "8194: " },
        { "B.applyBlur()", "8194: " },
    });
}

TEST_F(PixelEvents, OfStylesAndTheClipboard)
{
    EXPECT_EQ(eventOf("B.applyStyle('Glass')"),
        R"(ASty [["null","reference",[["name","Styl","Glass"]]],["T   ","reference",[["enum","Lyr ","Ordn","Trgt"]]]])");
    // The path reaches the editor in Windows form, and the last three arguments leave no trace in
    // the event.
    EXPECT_EQ(eventOf("B.saveStyleFile(File('/c/a.asl'), undefined, 64, 0.5)"),
        R"(saveStyleFile [["T   ","path","C:\\a.asl"],["null","reference",[["enum","Lyr ","Ordn","Trgt"]]]])");
    // Without a selection the whole layer is meant, so everything is selected first. As eventOf()
    // puts nothing between events, the joined text below also proves that the copying or clearing
    // follows directly.
    const std::string all =
        R"(setd [["null","reference",[["property","Chnl","fsel"]]],["T   ","enum",["Ordn","Al  "]]])";
    EXPECT_THAT(eventOf("B.copy()"), testing::HasSubstr(all + "copy []"));
    EXPECT_THAT(eventOf("B.copy(true)"), testing::HasSubstr(all + "CpyM []"));
    EXPECT_THAT(eventOf("B.clear()"), testing::HasSubstr(all + "Dlt  []"));
    // The selection is what it was.
    EXPECT_EQ(run("front.selection.select([[1, 1], [9, 1], [9, 9], [1, 9]]); var before = "
                  "String(front.selection.bounds);"
                  "B.cut(); String(front.selection.bounds) == before"),
        "true");
    EXPECT_EQ(run("front.activeLayer.name"), "A");
}
