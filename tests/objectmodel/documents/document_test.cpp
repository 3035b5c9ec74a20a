/*
 * Checks a document through its properties, the events that its methods play and the errors that
 * they raise. Each script is run with the names "back" and "front" put before it; back has the id
 * 101 and front 102, and these ids appear in the expected events. eventOf ties a script to its
 * last event, and errorOf turns an exception into text that starts with its number. Tables of
 * cases run on one pair of documents, so a case may depend on those before it. Two tests call
 * CLxDocument directly where a script would not show the form of a name or the handling of
 * options.
 */
#include "objectmodel/documents/document.h"

#include "exposure/script_enums.h"
#include "objectmodel/options/document_conversion_options.h"
#include "objectmodel/options/export_options.h"
#include "tests/objectmodel/script_fixture.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

// "front" is the active document, "back" is not.
struct Document : ScriptTest
{
    // The names stand on the script's first line, without a line break behind them, so line
    // numbers in error messages remain those of the script as the test wrote it.
    std::string run(std::string script) { return ScriptTest::run(kNames + std::move(script)); }
    std::string errorOf(std::string script)
    {
        // Goes past the run above because the names are added here already. The value of the try
        // statement is the result: "no error", or something like "8100: " and the message.
        return ScriptTest::run(kNames + "try { " + std::move(script)
            + "; 'no error' } catch (e) { e.number + ': ' + e.message }");
    }

    // The last event that the script plays, without its frame.
    std::string eventOf(const std::string& script)
    {
        // Fails the test when the script raises an error, and goes on to the log all the same.
        EXPECT_THAT(errorOf(script), "no error") << script;
        // Reading the log also empties it. Earlier events of the same script are dropped, and a
        // script that played nothing gives an empty string.
        const auto events = log();
        constexpr std::string_view begin = "{\"play\":", dialogs = "\"dialogs\":\"errors\",",
                                   end = ",\"result\":0}";
        std::string event = events.empty() ? std::string() : events.back();
        // Turns {"play":"FltI","dialogs":"errors","arguments":[],"result":0} into
        // "FltI","arguments":[]. A part that is not found stays out of it, so an event with other
        // dialogs or another result keeps that text and does not match.
        for (const std::string_view part : { begin, dialogs, end }) {
            if (const auto place = event.find(part); place != std::string::npos)
                event.erase(place, part.size());
        }
        return event;
    }

    inline static const std::string kNames = "var back = documents[0], front = documents[1];";
};

}

TEST_F(Document, TellsWhatItIsLike)
{
    // Nearly all of these are asked of the document that is not active, to show that reading needs
    // no switch. Sums save cases: 1 layer + 1 art layer + 0 sets make 2, and 3 component channels
    // + 3 channels make 6.
    const std::pair<const char*, const char*> cases[] = {
        { "back.name + back", "Back[Document Back]" },
        { "back.id", "101" },
        { "back.width", "504 px" },
        { "back.height.as('px')", "360" },
        { "back.resolution", "72" },
        { "back.mode", "DocumentMode.RGB" },
        { "back.bitsPerChannel", "BitsPerChannelType.EIGHT" },
        { "back.colorProfileType", "ColorProfile.WORKING" },
        { "back.pixelAspectRatio", "1" },
        { "back.quickMaskMode", "false" },
        { "back.saved", "true" },
        { "back.managed", "false" },
        { "back.histogram.length", "256" },
        { "back.parent == app", "true" },
        { "back.backgroundLayer.name", "Background" },
        { "back.activeLayer == back.backgroundLayer", "true" },
        { "back.layers.length + back.artLayers.length + back.layerSets.length", "2" },
        { "back.componentChannels.length + back.channels.length", "6" },
        { "back.activeChannels.length", "3" },
        { "back.selection == back.selection && back.selection != front.selection", "true" },
        { "front.historyStates.length", "1" },
        { "front.activeHistoryState == front.activeHistoryBrushSource", "true" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;
}

TEST_F(Document, SavesUnderOneNameInEachForm)
{
    const LiveRef<CLxDocument> document = CLxDocument::getOrCreate(101);
    // One name has a different id in either form: "save" is 'save' in the terminology and 'PCSv'
    // in JavaScript, so the form has to reach the lookup.
    for (const auto& [form, command] :
        { std::pair { Plexa::kTerminology, 'save' }, { Plexa::kJavaScript, 'PCSv' } }) {
        uint32_t id = 0, kind = 0;
        EXPECT_EQ(document->getIDForName("save", id, kind, form), VxCore::kDone);
        EXPECT_EQ(id, static_cast<uint32_t>(command));
    }
}

TEST_F(Document, ChangesItsProperties)
{
    // The profile events name the document by its id, so they work on back without making it
    // active. The other properties are set on the current document. Quick mask mode is switched on
    // by setd but off by Cler, and it is on when the last case begins.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        { "front.bitsPerChannel = BitsPerChannelType.SIXTEEN; front.bitsPerChannel",
            "BitsPerChannelType.SIXTEEN", R"("CnvM","arguments":[["Dpth","integer",16]])" },
        { "back.colorProfileType = ColorProfile.NONE; back.colorProfileType", "ColorProfile.NONE",
            R"("assignProfile","arguments":[["null","reference",[["id","Dcmn",101]]],["manage","boolean",false]])" },
        { "back.colorProfileName = 'Press'; back.colorProfileName + back.colorProfileType",
            "PressColorProfile.CUSTOM",
            R"("assignProfile","arguments":[["null","reference",[["id","Dcmn",101]]],["profile","text","Press"]])" },
        { "front.pixelAspectRatio = 2; front.pixelAspectRatio", "2",
            R"("setd","arguments":[["null","reference",[["property","Prpr","pixelScaleFactor"],["enum","Dcmn","Ordn","Trgt"]]],["T   ","object",["null",[["value","double",2]]]]])" },
        { "front.quickMaskMode = true; front.quickMaskMode", "true",
            R"("setd","arguments":[["null","reference",[["property","Prpr","QucM"],["enum","Dcmn","Ordn","Trgt"]]]])" },
        { "front.quickMaskMode = false; front.quickMaskMode", "false",
            R"("Cler","arguments":[["null","reference",[["property","Prpr","QucM"],["enum","Dcmn","Ordn","Trgt"]]]])" },
    };
    for (const auto& [script, value, event] : cases) {
        EXPECT_EQ(run(script), value);
        // Runs the script a second time. The event of the first run is still in the log, so one is
        // found even if setting the same value again plays nothing.
        EXPECT_EQ(eventOf(script), event);
    }
}

// The methods that play one event.
TEST_F(Document, PlaysEvents)
{
    // The order counts. INDEXEDCOLOR needs no options here because the case before has made the
    // document gray, and the third case returns to RGB, which gives channels[1] its name Green
    // near the end. Converting to 'Press' plays nothing the second time, as back has that profile
    // by then. A working profile such as 'Working CMYK' is passed as a class under "TMd ", any
    // other as text. The 5 in the list of data points is left out of the event.
    const std::pair<const char*, const char*> cases[] = {
        { "front.changeMode(ChangeMode.GRAYSCALE)",
            R"("CnvM","arguments":[["T   ","object",["Grys",[["Rt  ","integer",1]]]],["Fltt","boolean",false]])" },
        { "front.changeMode(ChangeMode.INDEXEDCOLOR)",
            R"("CnvM","arguments":[["T   ","class","IndC"],["Fltt","boolean",false]])" },
        { "front.changeMode(ChangeMode.RGB)",
            R"("CnvM","arguments":[["T   ","class","RGBM"],["Fltt","boolean",false]])" },
        { "back.convertProfile('Working CMYK', Intent.SATURATION)",
            R"("convertToProfile","arguments":[["null","reference",[["id","Dcmn",101]]],["TMd ","class","CMYM"],["Inte","enum",["Inte","Grp "]],["Dthr","boolean",true],["Fltt","boolean",false]])" },
        { "back.convertProfile('Press', Intent.PERCEPTUAL, true, false)",
            R"("convertToProfile","arguments":[["null","reference",[["id","Dcmn",101]]],["T   ","text","Press"],["Inte","enum",["Inte","Img "]],["Dthr","boolean",false],["MpBl","boolean",true],["Fltt","boolean",false]])" },
        { "back.convertProfile('Press', Intent.PERCEPTUAL)", "" },
        { "front.trim(TrimType.TRANSPARENT, true, false)",
            R"("trim","arguments":[["trimBasedOn","enum",["trimBasedOn","Trns"]],["Top ","boolean",true],["Btom","boolean",true],["Left","boolean",false],["Rght","boolean",true]])" },
        { "back.flipCanvas(Direction.VERTICAL)",
            R"("Flip","arguments":[["null","reference",[["id","Dcmn",101]]],["Axis","enum",["Ornt","Vrtc"]]])" },
        { "front.trap(2)", R"("Trap","arguments":[["Wdth","unit",["#Pxl",2]]])" },
        { "front.flatten()", R"("FltI","arguments":[])" },
        { "front.mergeVisibleLayers()", R"("MrgV","arguments":[])" },
        { "front.revealAll()", R"("RvlA","arguments":[])" },
        { "front.rasterizeAllLayers()", R"("rasterizeAll","arguments":[])" },
        { "front.paste(true)", R"("PstI","arguments":[["AntA","enum",["Annt","Anno"]]])" },
        { "front.recordMeasurements(MeasurementSource.MEASURERULERTOOL, ['angle', 5])",
            R"("recordMeasurements","arguments":[["source","enum",["measurementSource","rulerTool"]],["dataPoints","list",[["enum",["measurementDataPoint","angle"]]]]])" },
        { "front.autoCount(front.channels[1], 200)",
            R"("countAuto","arguments":[["Thsh","integer",200],["ChnN","text","Green"]])" },
        { "front.print(SourceSpaceType.PROOF, 'Press')", R"("printOneCopy","arguments":[])" },
        { "var file = File('/c/a.pdf'); file.open('w'); file.close(); front.importAnnotations(file)",
            R"("importAnnots","arguments":[["Usng","path","C:\\a.pdf"]])" },
    };
    // An expected empty string means that the script plays no event at all.
    for (const auto& [script, event] : cases)
        EXPECT_EQ(eventOf(script), event) << script;
}

TEST_F(Document, ChangesItsSize)
{
    // The event, and the size in pixels with the resolution afterwards; always from 504 x 360 at 72.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        { "resizeImage(UnitValue(252, 'px'))",
            R"("ImgS","arguments":[["Wdth","unit",["#Pxl",252]],["CnsP","boolean",true],["Intr","enum",["Intp","Bcbc"]]])",
            "252x180@72" },
        { "resizeImage('7 in', '50%', 144, ResampleMethod.PRESERVEDETAILS, 30)",
            R"("ImgS","arguments":[["Wdth","unit",["#Rlt",1008]],["Hght","unit",["#Prc",100]],["Rslt","unit",["#Rsl",144]],["CnsP","boolean",false],["Intr","enum",["Intp","preserveDetailsUpscale"]],["Nose","integer",30]])",
            "1008x360@144" },
        { "resizeImage(undefined, undefined, 300, ResampleMethod.NONE)",
            R"("ImgS","arguments":[["Rslt","unit",["#Rsl",300]]])", "504x360@300" },
        { "resizeImage(front.width, undefined, undefined, ResampleMethod.NONE)",
            R"("ImgS","arguments":[["Wdth","unit",["#Rlt",504]]])", "504x360@72" },
        { "resizeImage(3.5)",
            R"("ImgS","arguments":[["Wdth","unit",["#Rlt",252]],["CnsP","boolean",true],["Intr","enum",["Intp","Bcbc"]]])",
            "252x180@72" },
        { "resizeImage('50%', undefined, undefined, ResampleMethod.NONE)",
            R"("ImgS","arguments":[["Wdth","unit",["#Rlt",252]]])", "504x360@144" },
        { "resizeCanvas()",
            R"("CnvS","arguments":[["Vrtc","enum",["VrtL","Cntr"]],["Hrzn","enum",["HrzL","Cntr"]]])",
            "504x360@72" },
        { "resizeCanvas('100 px', '50%', AnchorPosition.BOTTOMLEFT)",
            R"("CnvS","arguments":[["Wdth","unit",["#Pxl",100]],["Hght","unit",["#Prc",50]],["Vrtc","enum",["VrtL","Bttm"]],["Hrzn","enum",["HrzL","Left"]]])",
            "100x180@72" },
        { "crop(['10%', '1 in', '50%', '100 px'])",
            R"("Crop","arguments":[["T   ","object",["Rctn",[["Top ","unit",["#Rlt",72]],["Left","unit",["#Rlt",50.4]],["Btom","unit",["#Rlt",100]],["Rght","unit",["#Rlt",252]]]]],["Angl","unit",["#Ang",0]],["Wdth","unit",["#Pxl",0]],["Hght","unit",["#Pxl",0]],["Rslt","unit",["#Rsl",0]]])",
            "202x28@72" },
        { "rotateCanvas(90)",
            R"("Rtte","arguments":[["null","reference",[["id","Dcmn",102]]],["Angl","unit",["#Ang",90]]])",
            "360x504@72" },
    };
    // With inches, the plain 3.5 means 3.5 x 72 = 252. In the case with 144 per inch, '7 in' is 7
    // x 144 = 1008, and the height of '50%' is meant in print: half the inches at twice the
    // resolution are as many pixels as before, so the event says 100 percent.
    run("preferences.rulerUnits = Units.INCHES");
    // Without resampling the pixels stay and the resolution gives way: 504 pixels on half the
    // width make 144 per inch. The corners of crop come as left, top, right, bottom, so 10% to 50%
    // of 504 runs from 50.4 to 252, and 1 inch to 100 px from 72 to 100.
    for (const auto& [script, event, size] : cases) {
        EXPECT_EQ(eventOf("front." + std::string(script)), event) << script;
        // Rounded because a crop can leave a fraction: 252 - 50.4 = 201.6 is expected as 202.
        EXPECT_EQ(run("[Math.round(front.width.as('px')), 'x', Math.round(front.height.as('px')), '@', "
                      "front.resolution].join('')"),
            size)
            << script;
        // Returns to the first state, so that the next case starts from 504 x 360 at 72 again.
        run("front.activeHistoryState = front.historyStates[0]");
        // Takes out what the return has played, or a next case without an event of its own would
        // be given this one.
        log();
    }

    // A plain number is meant in the unit of the rulers.
    run("preferences.rulerUnits = Units.PIXELS");
    EXPECT_EQ(eventOf("front.resizeImage(400, undefined, 144)"),
        R"("ImgS","arguments":[["Wdth","unit",["#Pxl",400]],["Rslt","unit",["#Rsl",144]],["CnsP","boolean",true],["Intr","enum",["Intp","Bcbc"]]])");
}

TEST_F(Document, RefusesWhatDoesNotGo)
{
    run("back.bitsPerChannel");
    // The first group fails because back is not active, even where the new value equals the
    // present one. The second group is about arguments and modes. Arguments are looked at first:
    // back.activeHistoryState = null gives 1220 and not 8100. Without resampling, resizeImage
    // takes no second dimension (8108) and no width in pixels (8109), since the number of pixels
    // is fixed then. INDEXEDCOLOR without options is refused here because front is in RGB.
    const std::pair<const char*, const char*> cases[] = {
        { "back.bitsPerChannel = BitsPerChannelType.EIGHT", "8100: " },
        { "back.changeMode(ChangeMode.GRAYSCALE)", "8100: " },
        { "back.quickMaskMode = true", "8100: " },
        { "back.pixelAspectRatio = 1", "8100: " },
        { "back.activeLayer = back.layers[0]", "8100: " },
        { "back.activeChannels = [back.channels[0]]", "8100: " },
        { "back.activeHistoryState", "8100: " },
        { "back.crop([0, 0, 1, 1])", "8100: " },
        { "back.resizeCanvas(1)", "8100: " },
        { "back.resizeImage(1)", "8100: " },
        { "back.trim()", "8100: " },
        { "back.trap(1)", "8100: " },
        { "back.paste()", "8100: " },
        { "back.flatten()", "8100: " },
        { "back.splitChannels()", "8100: " },
        { "back.saveAs(File('/c/a.lmx'))", "8100: " },
        { "back.save()", "8100: " },
        { "back.printOneCopy()", "8100: " },

        { "front.bitsPerChannel = BitsPerChannelType.ONE", "8106: " },
        { "front.colorProfileType = ColorProfile.CUSTOM", "8101: " },
        { "front.activeLayer = back.layers[0]", "8102: " },
        { "front.activeLayer = null", "1208: " },
        { "front.activeChannels = [front]", "1220: " },
        { "back.activeHistoryState = null", "1220: " },
        { "front.fullName", "8103: " },
        { "front.save()", "8103: " },
        { "front.quickMaskMode = undefined", "1200: " },
        { "front.pixelAspectRatio = undefined", "1224: " },

        { "front.changeMode(ChangeMode.GRAYSCALE, null)", "1220: " },
        { "front.changeMode(ChangeMode.BITMAP)",
            "1220: Illegal Argument\n- BITMAP needs BitmapConversionOptions" },
        { "front.changeMode(ChangeMode.BITMAP, null)", "1208: " },
        { "front.changeMode(ChangeMode.INDEXEDCOLOR)", "8107: " },
        { "front.resizeImage()", "1220: " },
        { "front.resizeImage(1, 1, undefined, ResampleMethod.NONE)", "8108: " },
        { "front.resizeImage('5 px', undefined, undefined, ResampleMethod.NONE)", "8109: " },
        { "front.resizeImage(1, 1, 1, ResampleMethod.BICUBIC, 101)", "1239: " },
        { "front.autoCount(front.channels[0], -1)", "1240: " },
        { "front.saveAs(File('/c/a.lmx'), 5)", "1243: " },
        { "front.flipCanvas()", "1242: " },
        { "front.suspendHistory('Step', '')", "1252: " },
    };
    // Empties the log, so that an event found in the loop comes from the case at hand.
    log();
    for (const auto& [script, error] : cases) {
        EXPECT_THAT(errorOf(script), StartsWith(error)) << script;
        // A refusal has to come before anything is played. This also keeps the documents
        // unchanged, so the cases do not influence each other.
        EXPECT_THAT(log(), IsEmpty()) << script;
    }
    // Stands outside the table because the change to CMYK plays an event before the depth is
    // refused.
    EXPECT_THAT(
        errorOf("front.changeMode(ChangeMode.CMYK); front.bitsPerChannel = BitsPerChannelType.THIRTYTWO"),
        StartsWith("8110: "));
    EXPECT_THAT(
        errorOf("back.colorProfileType = ColorProfile.NONE; back.colorProfileName"), StartsWith("1302: "));
}

// Options that say as little as possible.
template <class Base> struct Options : Base
{
    // Every instantiation has a class object of its own, which the constructor hands to the base.
    inline static const Plexa::ScriptClass kClass { "Options", 'Optn', 0 };
    Options()
        : Base(kClass)
    {
    }
    // Writes one entry, which makes it easy to find in the expected events, next to what the
    // document adds itself.
    void buildDescriptor(CLxHostDescriptor& arguments) override { arguments.putClass('T   ', 'IndC'); }
};
struct WebOptions : Options<CLxExportOptions>
{
    ExportType getDocumentType() const override { return ExportType::SAVEFORWEB; }
};

TEST_F(Document, HandsOptionsToTheEditor)
{
    // Called from C++ because the option classes of this test are not known to scripts.
    const LiveRef<CLxDocument> front = CLxDocument::getOrCreate(102);
    // The proxy is a temporary that lives until the end of the statement, and so for the whole
    // call.
    front->changeMode(ChangeMode::INDEXEDCOLOR, newProxy<Options<CLxDocumentConversionOptions>>().get());
    const VxCore::FileSpec file("C:\\Temp\\web.png");
    front->exportDocument(file, ExportType::SAVEFORWEB, newProxy<WebOptions>().get());
    // The image is flattened by an event of its own before the conversion, which then says false
    // for Fltt. In the export, the entry of the options stands beside the path, inside the object
    // of Usng.
    EXPECT_THAT(log(),
        ElementsAre(R"({"play":"FltI","dialogs":"errors","arguments":[],"result":0})",
            R"({"play":"CnvM","dialogs":"errors","arguments":[["T   ","class","IndC"],["Fltt","boolean",false]],"result":0})",
            R"({"play":"Expr","dialogs":"errors","arguments":[["Usng","object",["SaveForWeb",[["In  ","path","C:\\Temp\\web.png"],["T   ","class","IndC"]]]]],"result":0})"));
    // The export leaves a file behind, which is why the next line removes it.
    EXPECT_TRUE(file.exists());
    run("new File('/c/Temp/web.png').remove()");
}

TEST_F(Document, HasACurrentLayer)
{
    EXPECT_EQ(run("front.artLayers.add(); front.activeLayer.name"), "Layer 1");
    // The background is selected by a property of its document, not by a number among the layers.
    // Selecting it again below plays nothing, as it is the current layer already.
    EXPECT_EQ(eventOf("front.activeLayer = front.backgroundLayer"),
        R"("slct","arguments":[["null","reference",[["property","Lyr ","Bckg"],["id","Dcmn",102]]]])");
    EXPECT_EQ(eventOf("front.activeLayer = front.backgroundLayer"), "");
    EXPECT_EQ(run("back.activeLayer.name + front.activeLayer.name"), "BackgroundBackground");
}

TEST_F(Document, LooksForItsSelectionWithoutATrace)
{
    // Fetches the document anew on each call, so the answer does not hang on an object from before
    // the selection was made.
    const auto hasSelection = [&] { return CLxDocument::getOrCreate(102)->hasSelection(); };
    EXPECT_FALSE(hasSelection());
    run("front.selection.selectAll()");
    // Drops the events of selectAll, so that the check at the end sees only what asking has
    // played.
    log();
    EXPECT_TRUE(hasSelection());
    EXPECT_THAT(log(), IsEmpty());
}

TEST_F(Document, IsWhatItsModeAllows)
{
    // The expected text lists mode, depth, number of layers, number of channels and profile,
    // starting from a CMYK document with 2 layers. The mode follows the profile it is converted
    // to. Indexed color and bitmap leave one layer, and indexed color goes from 16 bits back to 8.
    // Removing a component makes the document multichannel, with one layer and no profile: after
    // add and remove, 4 + 1 - 1 = 4 channels remain.
    const std::pair<const char*, const char*> cases[] = {
        { "", "CMYK,EIGHT,2,4,Coated CMYK" },
        { "d.convertProfile('sRGB IEC61966-2.1', Intent.PERCEPTUAL)", "RGB,EIGHT,2,3,sRGB IEC61966-2.1" },
        { "d.convertProfile('Lab Color', Intent.PERCEPTUAL)", "LAB,EIGHT,2,3,Lab Color" },
        { "d.convertProfile('Press', Intent.PERCEPTUAL)", "CMYK,EIGHT,2,4,Press" },
        { "d.colorProfileName = 'Press'; d.changeMode(ChangeMode.GRAYSCALE)",
            "GRAYSCALE,EIGHT,2,1,Gray Gamma 2.2" },
        { "d.changeMode(ChangeMode.GRAYSCALE); d.bitsPerChannel = BitsPerChannelType.SIXTEEN;"
          "d.changeMode(ChangeMode.INDEXEDCOLOR)",
            "INDEXEDCOLOR,EIGHT,1,1,sRGB IEC61966-2.1" },
        { "d.changeMode(ChangeMode.BITMAP, new BitmapConversionOptions);"
          "d.bitsPerChannel = BitsPerChannelType.ONE",
            "BITMAP,ONE,1,1,Gray Gamma 2.2" },
        { "d.channels.add(); d.channels[0].remove()", "MULTICHANNEL,EIGHT,1,4," },
        { "d.channels[0].remove(); d = d.duplicate()", "MULTICHANNEL,EIGHT,1,3," },
        { "d.channels[0].remove(); d.changeMode(ChangeMode.RGB)", "RGB,EIGHT,1,3,sRGB IEC61966-2.1" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run("var d = documents.add(9, 9, 72, 'Press', NewDocumentMode.CMYK); d.artLayers.add();"
                      + std::string(script)
                      + "; [d.mode, d.bitsPerChannel, d.layers.length, d.channels.length, "
                        "d.colorProfileName].join()"
                        ".replace(/[A-Z][a-z]\\w+\\./g, '')"),
            expected)
            << script;
    const std::string bitmap = "documents.add(9, 9, 72, 'Fax', NewDocumentMode.BITMAP);";
    EXPECT_EQ(run(bitmap + "activeDocument.bitsPerChannel"), "BitsPerChannelType.ONE");
    // These fail with 8800, the number for an event that did not succeed, and not with one of the
    // 81xx numbers for what a document refuses beforehand.
    for (const char* script :
        { "activeDocument.artLayers.add()", "activeDocument.bitsPerChannel = BitsPerChannelType.EIGHT",
            "activeDocument.colorProfileName = 'sRGB IEC61966-2.1'" })
        EXPECT_THAT(errorOf(bitmap + script), StartsWith("8800: ")) << script;
}

TEST_F(Document, BecomesOthers)
{
    // Without a name the copy is called after its original, and it counts as unsaved. It also
    // becomes the active document.
    EXPECT_EQ(run("front.artLayers.add().name = 'Logo'; var copy = front.duplicate(undefined, false);"
                  "[copy == activeDocument, copy.name, copy.layers[0].name, copy.saved].join()"),
        "true,Front copy,Logo,false");
    EXPECT_EQ(run("front.duplicate('Flat', true).layers.length"), "1");

    // front must be made active again, since the duplicates took its place and splitChannels
    // refuses other documents. Splitting closes front: of the 4 documents 3 remain, and 3 channels
    // make 3 new ones, 6 in all.
    EXPECT_EQ(run("activeDocument = front; var parts = front.splitChannels(), names = [];"
                  "for (var i = 0; i < parts.length; ++i) names.push(parts[i].name + parts[i].mode);"
                  "names.join() + documents.length"),
        "Front_RedDocumentMode.GRAYSCALE,Front_GreenDocumentMode.GRAYSCALE,"
        "Front_BlueDocumentMode.GRAYSCALE6");
}

TEST_F(Document, MakesOneStepOfAScript)
{
    // Both layers are added under one new state, so the history grows from 1 to 2 while the layers
    // grow from 1 to 3.
    EXPECT_EQ(run("front.suspendHistory('Two layers', 'activeDocument.artLayers.add(); "
                  "activeDocument.artLayers.add()');"
                  "[front.historyStates.length, front.activeHistoryState.name, front.layers.length].join()"),
        "2,Two layers,3");
    EXPECT_THAT(errorOf("front.suspendHistory('Bad', 'documents[9]')"), StartsWith("1302: "));
    // A text whose value is "cancel" ends quietly, unlike the failing one above, whose error
    // reaches the caller with its own number.
    EXPECT_EQ(errorOf("front.suspendHistory('Cancelled', '\"cancel\"')"), "no error");
    // However many steps there were, an error tells the line that has failed, or the call of a text of its
    // own.
    EXPECT_THAT(run("function work() {\n    nosuch() }\n"
                    "for (var i = 0; i < 60; i++) front.suspendHistory('Step', 'i');\n"
                    "front.suspendHistory('Last', 'work()')"),
        EndsWith("Line: 2\r->      nosuch() }"));
    // Here the failing call exists only in the text that is passed in, so the message shows the
    // line of suspendHistory, which is the second because the script begins with a line break.
    EXPECT_THAT(run("\nfront.suspendHistory('Last', '\\nnosuch()')"),
        EndsWith("Line: 2\r->  front.suspendHistory('Last', '\\nnosuch()')"));
}
