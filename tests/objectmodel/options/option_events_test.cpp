/*
 * Runs scripts that create an options object, change it and hand it to a save, open, mode change
 * or export, then compares the arguments in the editor's log with an expected text. The fixture
 * saves the active document to a file first, so that the open commands find one, and removes it at
 * the end. expect builds each script, and toldBy runs it and trims the logged event down to the
 * part that depends on the options. Scripts that must fail go to failureOf directly, and the log
 * has to stay empty after them.
 */
#include "tests/objectmodel/script_fixture.h"

using testing::StartsWith;

// Scripts that use options, and what the editor's log says of them.
class OptionEvents : public ScriptTest
{
protected:
    // Runs before each test, so there is a real file to open. Its own save is logged as well,
    // which is one reason to empty the log before a script is checked.
    OptionEvents() { failureOf("activeDocument.saveAs(file)"); }
    // The derived destructor runs before that of ScriptTest, so scripts can still be run here.
    ~OptionEvents() override { failureOf("file.remove()"); }

    // Declares file ahead of the script, with the same path that toldBy looks for when it trims an
    // event. The two have to be changed together.
    std::string failureOf(const std::string& script)
    {
        return errorOf("var file = new File('/c/Temp/options.lmx'); " + script);
    }

    // The arguments of the event that the script ends with, without those that every such event has.
    std::string toldBy(const std::string& script)
    {
        // Empties the log, so that its last line cannot come from an earlier script.
        log();
        const std::string error = failureOf(script);
        const std::vector<std::string> lines = log();
        // A failed script gives its error text in place of the arguments, so the comparison in
        // expect shows the reason. If nothing was logged at all, "no error" is returned.
        if (error != "no error" || lines.empty())
            return error;
        // Only the last event counts, so a script may play others on its way, for example while it
        // prepares the options.
        std::string told = lines.back();
        // Cuts the front in two steps, first up to the list of arguments and then past the path of
        // the file. A mode change has no path, so the second step finds nothing and leaves the
        // text alone.
        for (const char* start : { R"("arguments":[)", R"("path","C:\\Temp\\options.lmx"])" }) {
            if (const std::size_t place = told.find(start); place != std::string::npos)
                told.erase(0, place + std::string_view(start).size());
        }
        // Cuts the tail at the first of the arguments that come after those of the options. The
        // last pattern is for an export, which nests its settings in an object: the four brackets
        // close the settings, the object, its argument and the whole list. A pattern that is not
        // found gives npos, which std::min turns into the size, so nothing is erased.
        for (const char* end : { R"(["Cpy ")", R"(["smartObject")", R"(["Fltt")", R"(]]]],"result")" })
            told.erase(std::min(told.find(end), told.size()));
        // The cuts leave the comma that separated the options from the arguments around them.
        if (told.starts_with(','))
            told.erase(0, 1);
        if (told.ends_with(','))
            told.pop_back();
        return told;
    }

    // The options hold a class name, and after it the statements that change the new object. The
    // other text is what toldBy should return.
    struct Case
    {
        const char* options;
        const char* told;
    };
    // The class name comes right after new, so a case without a semicolon tests the untouched
    // object. The statement in use then passes o to a command.
    void expect(std::span<const Case> cases, const std::string& use)
    {
        for (const Case& each : cases)
            EXPECT_EQ(toldBy("var o = new " + std::string(each.options) + "; " + use), each.told)
                << each.options;
    }
};

// Checks that options are told in the order and form of their format, and that those without
// effect on the chosen format are left out.
TEST_F(OptionEvents, Save)
{
    // Some options only count together with others. For PDF, layers set to true is still told as
    // false once preserveEditing is false. A TIFF quality of 8 is told with JPEG but not with LZW,
    // and interleaveChannels set to false is told the other way round, as planar true. A
    // destination profile called 'Working CMYK' has a value of its own, while 'Press' is told as a
    // name with its description. Values such as EmbP and Lyrs stand beside the format and not
    // within it.
    const Case cases[] = {
        { "EPSSaveOptions",
            R"(["As  ","object",["LmxE",[["Prvw","enum",["EPSP","TIFF"]],["Dpth","enum",["Dpth","OnBt"]],)"
            R"(["Encd","enum",["Encd","Bnry"]],["HlfS","boolean",false],["TrnF","boolean",false],)"
            R"(["ClMg","boolean",false],["Intr","boolean",false]]]])" },
        { "EPSSaveOptions; o.preview = Preview.MACOSJPEG; o.encoding = SaveEncoding.JPEGHIGH;"
          "o.embedColorProfile = true; o.transparentWhites = o.vectorData = true",
            R"(["As  ","object",["LmxE",[["Encd","enum",["Encd","JPEG"]],["Qlty","enum",["Qlty","Hgh "]],)"
            R"(["HlfS","boolean",false],["TrnF","boolean",false],["ClMg","boolean",false],)"
            R"(["vectorData","boolean",true],["TrnW","boolean",true],["Intr","boolean",false]]]],)"
            R"(["EmbP","boolean",true])" },
        { "DCS1_SaveOptions; o.preview",
            R"(["As  ","object",["LvD1",[["Prvw","enum",["EPSP","TIFF"]],["Dpth","enum",["Dpth","OnBt"]],)"
            R"(["DCS ","enum",["DCS ","72Cl"]],["Encd","enum",["Encd","Bnry"]],["HlfS","boolean",false],)"
            R"(["TrnF","boolean",false],["Intr","boolean",false],["ClMg","boolean",false]]]])" },
        { "DCS2_SaveOptions; o.preview = Preview.NONE; o.multiFileDCS = true; o.spotColors = false;"
          "o.dCS = DCSType.GRAYSCALECOMPOSITE; o.embedColorProfile = true",
            R"(["As  ","object",["LvD2",[["DCS ","enum",["DCS ","72GM"]],["Encd","enum",["Encd","Bnry"]],)"
            R"(["HlfS","boolean",false],["TrnF","boolean",false],["Intr","boolean",false],)"
            R"(["ClMg","boolean",false]]]],["EmbP","boolean",true],["Spot","boolean",false])" },

        { "PDFSaveOptions; o.PDFStandard = PDFStandard.NONE; o.vectorData = true",
            R"(["As  ","class","LmxP"])" },
        { "PDFSaveOptions; o.encoding = PDFEncoding.JPEG; o.jpegQuality = 10; o.layers = true;"
          "o.preserveEditing = false; o.embedColorProfile = true; o.colorConversion = false;"
          "o.destinationProfile = 'Working CMYK'; o.downSampleSize = 300; o.tileSize = 128",
            R"(["As  ","object",["LmxP",[["pdfPreserveEditing","boolean",false],)"
            R"(["pdfDownsampleResolution","unit",["#Rsl",300]],["pdfCompressionType","integer",2],)"
            R"(["pdfTileSize","integer",128],)"
            R"(["pdfColorConversion","enum",["pdfColorConversion","workingCMYK"]],)"
            R"(["pdfIncludeProfile","boolean",true]]]],["EmbP","boolean",true],["Lyrs","boolean",false])" },
        { "PDFSaveOptions; o.PDFStandard = PDFStandard.PDFX32002; o.encoding = PDFEncoding.JPEGHIGH;"
          "o.PDFCompatibility = PDFCompatibility.PDF17; o.jpegQuality = 10; o.colorConversion = true;"
          "o.destinationProfile = 'Press'; o.registryName = 'R'",
            R"(["As  ","object",["LmxP",[["pdfxStandard","enum",["pdfxStandard","pdfx32001"]],)"
            R"(["pdfCompatibilityLevel","enum",["pdfCompatibilityLevel","pdf17"]],)"
            R"(["pdfCompressionType","integer",7],["pdfColorConversion","enum",["pdfColorConversion","name"]],)"
            R"(["pdfDestinationProfileDescription","text","Press"],["pdfRegistryName","text","R"]]]])" },

        { "TiffSaveOptions",
            R"(["As  ","object",["TIFF",[["BytO","enum",["Pltf","IBMP"]],["SvPy","boolean",false]]]])" },
        { "TiffSaveOptions; o.imageCompression = TIFFEncoding.JPEG; o.jpegQuality = 8; o.layers = true;"
          "o.transparency = true; o.layerCompression = LayerCompression.ZIP; o.interleaveChannels = false",
            R"(["As  ","object",["TIFF",[["BytO","enum",["Pltf","IBMP"]],["Encd","enum",["Encd","JPEG"]],)"
            R"(["EQlt","integer",8],["saveTransparency","integer",1],)"
            R"(["layerCompression","enum",["Encd","ZpEn"]],["SvPy","boolean",false],)"
            R"(["planar","boolean",true]]]],["Lyrs","boolean",true])" },
        { "TiffSaveOptions; o.imageCompression = TIFFEncoding.TIFFLZW; o.jpegQuality = 8;"
          "o.byteOrder = ByteOrder.MACOS",
            R"(["As  ","object",["TIFF",[["BytO","enum",["Pltf","Mcnt"]],["LZWC","boolean",true],)"
            R"(["SvPy","boolean",false]]]])" },

        { "PICTFileSaveOptions; o.resolution = PICTBitsPerPixels.EIGHT; o.alphaChannels = true;"
          "o.compression = PICTCompression.JPEGHIGHPICT",
            R"(["JPEQ","enum",["Qlty","Hgh "]],["As  ","object",["PICF",[["Rslt","enum",["DpDp","EghB"]]]]],)"
            R"(["AlpC","boolean",true])" },
        { "PICTResourceSaveOptions; o.resolution = PICTBitsPerPixels.TWO",
            R"(["As  ","object",["PICR",[["RsrI","integer",128],["Nm  ","text","\"\""],)"
            R"(["Rslt","enum",["DpDp","2Bts"]]]]])" },
        { "TargaSaveOptions; o.rleCompression = false",
            R"(["As  ","object",["TrgF",[["BtDp","integer",24],["Cmpr","integer",0]]]])" },
        { "PixarSaveOptions", R"(["As  ","text","Pixar"])" },
        { "SGIRGBSaveOptions; o.spotColors = true", R"(["As  ","text","SGI RGB"],["Spot","boolean",true])" },
        { "RawSaveOptions; o.alphaChannels = false", R"(["As  ","class","Rw  "],["AlpC","boolean",false])" },
    };
    // The third argument asks for a copy, which the log tells as Cpy, one of the places where
    // toldBy cuts.
    expect(cases, "activeDocument.saveAs(file, o, true)");
}

// Checks the options for opening, where several classes tell only the values that the script has
// touched.
TEST_F(OptionEvents, Open)
{
    // Camera RAW options are told as a bare class until one is used, and merely reading o.settings
    // is enough to have its default told. The values follow the order of the format and not that
    // of the script, so the resolution set first comes last. A width of 5 inches becomes 5 x 72 =
    // 360, while 50 percent stays a percentage. The PhotoCD resolution of 299.9 is cut to 299. A
    // PDF height set as a plain 3 is not told.
    const Case cases[] = {
        { "CameraRAWOpenOptions; o.resolution = 300; o.size = CameraRAWSize.MAXIMUM; o.tint = -5;"
          "o.bitsPerChannel = BitsPerChannelType.THIRTYTWO; o.whiteBalance = WhiteBalanceType.CUSTOM",
            R"(["As  ","object",["Camera RAW",[["WBal","enum",["WBal","Cst "]],["Tint","integer",-5],)"
            R"(["BtDp","enum",["BtDp","BD8 "]],["Sz  ","integer",6144],["Rslt","double",300],)"
            R"(["ReUn","enum",["ReUn","PpIn"]]]]])" },
        { "CameraRAWOpenOptions", R"(["As  ","class","Camera RAW"])" },
        { "CameraRAWOpenOptions; o.settings",
            R"(["As  ","object",["Camera RAW",[["Sett","enum",["Sett","Defa"]]]]])" },
        { "DICOMOpenOptions", R"(["As  ","class","Dicm"])" },
        { "DICOMOpenOptions; o.reverse = true; o.rows = 3",
            R"(["As  ","object",["Dicm",[["RoWs","integer",3],["RvsE","boolean",true]]]])" },
        { "EPSOpenOptions; o.width = UnitValue(5, 'in'); o.height = UnitValue(50, '%');"
          "o.mode = OpenDocumentMode.CMYK",
            R"(["As  ","object",["EPSG",[["Wdth","unit",["#Rlt",360]],["Hght","unit",["#Prc",50]],)"
            R"(["Md  ","enum",["ClrS","ECMY"]]]]])" },
        // A plain number is meant in the unit of the rulers.
        { "EPSOpenOptions; preferences.rulerUnits = Units.PIXELS; o.width = 400",
            R"(["As  ","object",["EPSG",[["Wdth","unit",["#Pxl",400]]]]])" },
        { "PDFOpenOptions", R"(["As  ","object",["PDFG",[["PgNm","integer",1]]]])" },
        { "PDFOpenOptions; o.usePageNumber = o.use3DObjectNumber = true; o.page = 4;"
          "o.bitsPerChannel = BitsPerChannelType.SIXTEEN; o.cropPage = CropToType.TRIMBOX; o.height = 3",
            R"(["As  ","object",["PDFG",[["PgNm","integer",4],["depth","integer",16],)"
            R"(["selection","enum",["pdfSelection","3dobject"]],["crop","enum",["cropTo","trimBox"]]]]])" },
        { "PhotoCDOpenOptions; o.pixelSize = PhotoCDSize.MAXIMUM; o.resolution = 299.9;"
          "o.colorSpace = PhotoCDColorSpace.LAB8; o.orientation = Orientation.PORTRAIT",
            R"(["As  ","object",["Eastman Kodak Company PhotoCD",[["pxsz","text","2048x3072"],)"
            R"(["tgrs","integer",299],["tgcs","text","LAB 8 Bits/Channel"],["kior","text","Portrait"]]]])" },
        { "RawFormatOpenOptions; o.width = 4; o.height = 3; o.channelNumber = 1; o.bitsPerChannel = 8;"
          "o.interleaveChannels = false; o.byteOrder = ByteOrder.MACOS",
            R"(["As  ","object",["Rw  ",[["Wdth","integer",4],["Hght","integer",3],["Chns","integer",1],)"
            R"(["ChnI","boolean",false],["Dpth","integer",8],["BytO","enum",["Pltf","Mcnt"]]]]])" },
    };
    // The file has to exist for this, which the constructor has seen to.
    expect(cases, "open(file, o)");
}

// Checks the options of conversions to bitmap and indexed colour, and for bitmaps also what
// becomes of the document.
TEST_F(OptionEvents, ChangeTheMode)
{
    // Frequency, angle and shape belong to the halftone screen and are told only with that method.
    // For a custom pattern the script gives just a name. The event adds the pattern's identifier,
    // so a pattern called Stripes has to be known to the fixture.
    const Case bitmaps[] = {
        { "BitmapConversionOptions",
            R"(["T   ","object",["BtmM",[["Rslt","unit",["#Rsl",72]],["Mthd","enum",["Mthd","DfnD"]]]]])" },
        { "BitmapConversionOptions; o.method = BitmapConversionType.HALFTONESCREEN; o.frequency = 53;"
          "o.angle = 45; o.shape = BitmapHalfToneType.CROSS",
            R"(["T   ","object",["BtmM",[["Rslt","unit",["#Rsl",72]],["Mthd","enum",["Mthd","HlfS"]],)"
            R"(["Frqn","unit",["#Rsl",53]],["Angl","unit",["#Ang",45]],["Shp ","enum",["Shp ","Crs "]]]]])" },
        { "BitmapConversionOptions; o.method = BitmapConversionType.CUSTOMPATTERN; o.patternName = "
          "'Stripes'",
            R"(["T   ","object",["BtmM",[["Rslt","unit",["#Rsl",72]],["Mthd","enum",["Mthd","Cstm"]],)"
            R"(["Ptrn","object",["Ptrn",[["Nm  ","text","Stripes"],)"
            R"(["Idnt","text","e84d20b7-1f5c-42a9-b6e3-7d90c1a5f248"]]]]]]])" },
    };
    expect(bitmaps, "activeDocument.changeMode(ChangeMode.BITMAP, o)");
    // The new resolution applies to the document as well. Its pixels grow in step: 1008 pixels at
    // 144 cover the same length as 504 at 72.
    EXPECT_EQ(run("var o = new BitmapConversionOptions; o.resolution = 144;"
                  "activeDocument.changeMode(ChangeMode.BITMAP, o);"
                  "[activeDocument.resolution, activeDocument.width.as('px')].join()"),
        "144,1008");

    // Without dithering, neither Dthr nor an amount is told. With DIFFUSION the type, the amount
    // of 75 and the protection of exact colours are told together.
    const Case indexed[] = {
        { "IndexedConversionOptions; o.dither = Dither.NONE",
            R"(["T   ","object",["IndC",[["Plt ","enum",["ClrP","Exct"]]]]])" },
        { "IndexedConversionOptions; o.dither = Dither.DIFFUSION; o.ditherAmount = 75; o.colors = 16;"
          "o.preserveExactColors = true; o.matte = MatteType.WHITE",
            R"(["T   ","object",["IndC",[["Plt ","enum",["ClrP","Exct"]],["Clrs","integer",16],)"
            R"(["MttC","enum",["MttC","Wht "]],["Dthr","enum",["Dthr","Dfsn"]],["DthA","integer",75],)"
            R"(["Dthp","boolean",true]]]])" },
    };
    expect(indexed, "activeDocument.changeMode(ChangeMode.INDEXEDCOLOR, o)");
}

// Checks both kinds of export, whose settings lie one level deeper in the event than those of a
// save.
TEST_F(OptionEvents, Export)
{
    // A named path is told as AllP together with a reference to the path. The reference is what
    // sets it apart from an export of all paths.
    const Case paths[] = {
        { "ExportOptionsGraviel", R"(["PthS","enum",["PtSl","DcBn"]])" },
        { "ExportOptionsGraviel; o.path = GravielPathType.NAMEDPATH; o.pathName = 'Star'",
            R"(["PthS","enum",["PtSl","AllP"]],["WhcP","reference",[["name","Path","Star"]]])" },
    };
    expect(paths, "activeDocument.exportDocument(file, ExportType.GRAVIELPATHS, o)");

    // Setting PNG8 to false turns the format into PN24. A matte colour switches Mtt to true and
    // adds its three parts, which are cut and not rounded: 200.7 becomes 200 and 127.5 becomes
    // 127. GRAYSCALE is told as a fixed palette, by its name in FBPl and by FlBs as the reduction.
    const Case web[] = {
        { "ExportOptionsSaveForWeb",
            R"(["Op  ","enum",["SWOp","OpSa"]],["Fmt ","enum",["IRFm","GIFf"]],)"
            R"(["RedA","enum",["IRRd","Sltv"]],["RChT","boolean",false],["RChV","boolean",false],)"
            R"(["AuRd","boolean",false],["NCol","integer",256],["Dthr","enum",["IRDt","Dfsn"]],)"
            R"(["DthA","integer",100],["WebS","integer",0],["TDth","enum",["IRDt","None"]],)"
            R"(["TDtA","integer",100],["Loss","integer",0],["Trns","boolean",true],["Mtt ","boolean",false],)"
            R"(["Optm","boolean",true],["Qlty","integer",60],["EICC","boolean",false],["blur","double",0])" },
        { "ExportOptionsSaveForWeb; o.format = SaveDocumentType.PNG; o.PNG8 = false; o.interlaced = true; "
          "var c = new RGBColor;"
          "c.red = 200.7; c.green = 0; c.blue = 127.5; o.matteColor = c;"
          "o.colorReduction = ColorReductionType.GRAYSCALE",
            R"(["Op  ","enum",["SWOp","OpSa"]],["Fmt ","enum",["IRFm","PN24"]],["FBPl","text","Grayscale"],)"
            R"(["RedA","enum",["IRRd","FlBs"]],["RChT","boolean",false],["RChV","boolean",false],)"
            R"(["AuRd","boolean",false],["NCol","integer",256],["Dthr","enum",["IRDt","Dfsn"]],)"
            R"(["DthA","integer",100],["WebS","integer",0],["TDth","enum",["IRDt","None"]],)"
            R"(["TDtA","integer",100],["Loss","integer",0],["Trns","boolean",true],["Mtt ","boolean",true],)"
            R"(["MttR","integer",200],["MttG","integer",0],["MttB","integer",127],)"
            R"(["Optm","boolean",true],["Qlty","integer",60],["EICC","boolean",false],["blur","double",0],)"
            R"(["Intr","boolean",true])" },
    };
    expect(web, "activeDocument.exportDocument(file, ExportType.SAVEFORWEB, o)");
}

// Options that lack a needed value, or contradict each other, have to stop the command before it
// plays its event.
TEST_F(OptionEvents, AreNotPlayedWithoutWhatTheyNeed)
{
    // Each ending begins with a semicolon that closes the last statement of a case, so a case may
    // also be just a class name.
    const std::string save = "; activeDocument.saveAs(file, o, true)";
    const std::string convert = "; activeDocument.changeMode(ChangeMode.BITMAP, o)";
    const std::string exportPaths = "; activeDocument.exportDocument(file, ExportType.GRAVIELPATHS, o)";
    const std::string exportWeb = "; activeDocument.exportDocument(file, ExportType.SAVEFORWEB, o)";
    // The path type and the name must agree: a name with ALLPATHS gives 8375, and NAMEDPATH
    // without a name gives 1280. A halftone screen without its settings and DIFFUSION with nothing
    // else set give 1280 too. The pattern 'x' is refused because it cannot be found, unlike
    // Stripes above. A dither amount of 101 fails at the assignment, so that entry needs no
    // command, and the raw format entry brings its own open.
    const std::pair<std::string, const char*> cases[] = {
        { "PICTFileSaveOptions" + save, "8355: " },
        { "PDFSaveOptions; o.colorConversion = true" + save, "1220: " },
        { "RawFormatOpenOptions; o.width = o.height = o.channelNumber = 1; open(file, o)", "8200: " },
        { "BitmapConversionOptions; o.method = BitmapConversionType.HALFTONESCREEN" + convert, "1280: " },
        { "BitmapConversionOptions; o.method = BitmapConversionType.CUSTOMPATTERN; o.patternName = 'x'"
                + convert,
            "1220: " },
        { "IndexedConversionOptions; o.dither = Dither.DIFFUSION" + convert, "1280: " },
        { "IndexedConversionOptions; o.ditherAmount = 101", "1239: " },
        { "ExportOptionsGraviel; o.path = GravielPathType.ALLPATHS; o.pathName = 'x'" + exportPaths,
            "8375: " },
        { "ExportOptionsGraviel; o.path = GravielPathType.NAMEDPATH" + exportPaths, "1280: " },
        { "ExportOptionsSaveForWeb; o.matteColor = null" + exportWeb, "1208: " },
    };
    // Drops the save that the constructor played, which would otherwise fail the first check for
    // an empty log.
    log();
    for (const auto& [script, error] : cases) {
        EXPECT_THAT(failureOf("var o = new " + script), StartsWith(error)) << script;
        // The error alone would not show whether the editor had already been asked, so the log is
        // checked after every script.
        EXPECT_THAT(log(), testing::IsEmpty()) << script;
    }
}
