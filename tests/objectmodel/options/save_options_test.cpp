/*
 * Checks the save options that scripts make from two sides: the descriptor they put into the
 * arguments of a save, and the errors that wrong values raise. Both describe helpers have
 * putSaveFormat fill a fresh descriptor and return it as a plain value that can be compared with
 * an expected one. failureOf builds on the script version and turns a thrown VxCore::Error into
 * its number. The last two tests go straight to the C++ side, for creation by format and for
 * cloning.
 */
#include "objectmodel/options/save_options.h"

#include "exposure/arguments.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/export_options.h"
#include "objectmodel/options/save_formats.h"
#include "plugin/engine_holder.h"
#include "tests/objectmodel/script_fixture.h"

using host::ClassID;
using host::Descriptor;
using host::Enumerated;
using host::Object;

// Scripts given to describe run in the engine held here and leave their result as a live object.
// The inherited run and errorOf go through the editor's script event instead and give back text.
class SaveOptionsTest : public ScriptTest
{
protected:
    // What the options that a script makes tell the editor.
    Descriptor describe(const std::string& script)
    {
        // The variant holds the options object and made is only a bare pointer to it, so the
        // variant has to stay in scope until putSaveFormat is done.
        VxCore::Variant options;
        // The value of the script's last expression is what arrives here, hence the closing "o" in
        // the scripts below.
        m_engine.getEngine().evaluate(script, options);
        auto* made = liveCast<CLxSaveOptions>(options.getLiveObject());
        CLxHostDescriptor arguments;
        // The format is taken from the options themselves, so the two cannot disagree.
        putSaveFormat(arguments, made->getDocumentType(), made);
        return host::valueOf(arguments.getHandle());
    }

    Descriptor describe(SaveDocumentType format)
    {
        CLxHostDescriptor arguments;
        // With no options object, the descriptor has to come from the format alone.
        putSaveFormat(arguments, format, nullptr);
        return host::valueOf(arguments.getHandle());
    }

    // Gives 0 when nothing is thrown, so a wrong value that is accepted shows up as 0 against the
    // expected code. It does not tell whether the script or the describing raised the error.
    int failureOf(const std::string& script)
    {
        try {
            describe(script);
            return 0;
        } catch (const VxCore::Error& error) {
            return error.getCode();
        }
    }

private:
    EngineHolder m_engine { "options" };
};

namespace {

// The type is given apart from the value because it can differ from the key: 'Plt ' below holds a
// value of type 'ClrP'.
Enumerated value(HostID type, HostID value)
{
    return { type, value };
}

}

TEST_F(SaveOptionsTest, TellTheEditorWhatTheScriptHasWritten)
{
    // A new BMPSaveOptions sends platform and depth although the script sets neither; compression
    // and alpha channels appear only in the case that sets them.
    const Descriptor bmp = { { 'Pltf', value('Pltf', 'Win ') }, { 'BtDp', value('BtDp', 'BD24') } };
    const Descriptor noInterlace = { { 'Intr', false } };
    // Most properties are written only once a script has set them, but some come along unasked:
    // JPEG sends quality 3, and PNG sends 'Cmpr' 0 beside the interlacing. One value can also
    // depend on another: Dither.DIFFUSION brings the amount 75 with it, while Dither.NONE leaves
    // no trace in the descriptor. GIF is described in two places, the color table under 'T   ' and
    // the format under 'As  '.
    const std::pair<const char*, Descriptor> cases[] = {
        { "new LumivorexSaveOptions", { { 'As  ', ClassID { 'Lmx3' } } } },
        { "o = new LumivorexSaveOptions; o.spotColors = true; o.layers = false; o.annotations = true; o",
            { { 'As  ', ClassID { 'Lmx3' } }, { host::typeID("annotType"), true }, { 'Lyrs', false },
                { 'Spot', true } } },
        { "new BMPSaveOptions", { { 'As  ', Object { 'BMPF', bmp } } } },
        { "o = new BMPSaveOptions; o.depth = BMPDepthType.BMP_A1R5G5B5; o.osType = OperatingSystem.OS2;"
          "o.rleCompression = false; o.alphaChannels = true; o",
            { { 'As  ',
                  Object { 'BMPF',
                      { { 'Pltf', value('Pltf', 'OS2 ') }, { 'BtDp', value('BtDp', '1565') },
                          { 'Cmpr', false } } } },
                { 'AlpC', true } } },
        { "new GIFSaveOptions",
            { { 'T   ', Object { 'IndC', { { 'Plt ', value('ClrP', 'Sele') } } } },
                { 'As  ', Object { 'GFFr', noInterlace } } } },
        { "o = new GIFSaveOptions; o.preserveExactColors = true; o.matte = MatteType.NETSCAPE;"
          "o.dither = Dither.DIFFUSION; o.transparency = true; o.forced = ForcedColors.WEB; o.colors = 64; o",
            { { 'T   ',
                  Object { 'IndC',
                      { { 'Plt ', value('ClrP', 'Sele') }, { 'Clrs', 64 }, { 'FrcC', value('FrcC', 'Web ') },
                          { 'Trns', true }, { 'Dthr', value('Dthr', 'Dfsn') }, { 'DthA', 75 },
                          { 'MttC', value('MttC', 'NsGr') }, { 'Dthp', true } } } },
                { 'As  ', Object { 'GFFr', noInterlace } } } },
        { "o = new GIFSaveOptions; o.dither = Dither.NONE; o",
            { { 'T   ', Object { 'IndC', { { 'Plt ', value('ClrP', 'Sele') } } } },
                { 'As  ', Object { 'GFFr', noInterlace } } } },
        { "new JPEGSaveOptions", { { 'As  ', Object { 'JPEG', { { 'EQlt', 3 } } } } } },
        { "o = new JPEGSaveOptions; o.formatOptions = FormatOptions.OPTIMIZEDBASELINE; o.quality = 12;"
          "o.embedColorProfile = true; o",
            { { 'As  ', Object { 'JPEG', { { 'EQlt', 12 }, { 'Optm', true } } } }, { 'EmbP', true } } },
        { "o = new JPEGSaveOptions; o.formatOptions = FormatOptions.PROGRESSIVE; o.scans = 4;"
          "o.matte = MatteType.WHITE; o",
            { { 'As  ',
                Object { 'JPEG', { { 'EQlt', 3 }, { 'Scns', 4 }, { 'MttC', value('MttC', 'Wht ') } } } } } },
        { "o = new PNGSaveOptions; o.interlaced = true; o",
            { { 'As  ',
                Object { 'PNGF',
                    { { 'PGIT', value('PGIT', 'PGIA') }, { 'Cmpr', 0 },
                        { 'PNGf', value('PNGf', 'PGAd') } } } } } },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(describe(script), expected) << script;
}

TEST_F(SaveOptionsTest, FindWrongValuesWhenTheyAreUsed)
{
    // For one and the same property the code depends on what is wrong: a plain number as depth
    // gives 1226, a member of another enumeration 1227. The last case has no wrong value at all;
    // progressive JPEG needs scans, and none were set.
    const std::pair<const char*, int> cases[] = {
        { "o = new BMPSaveOptions; o.depth = 24; o", 1226 },
        { "o = new BMPSaveOptions; o.depth = Dither.NONE; o", 1227 },
        { "o = new BMPSaveOptions; o.flipRowOrder = 'yes'; o", 1228 },
        { "o = new GIFSaveOptions; o.colors = 'many'; o", 1224 },
        { "o = new PNGSaveOptions; o.interlaced = null; o", 1238 },
        { "o = new JPEGSaveOptions; o.formatOptions = FormatOptions.PROGRESSIVE; o", 1280 },
    };
    for (const auto& [script, code] : cases)
        EXPECT_EQ(failureOf(script), code) << script;

    // Here the assignment is the whole script, so the range is checked at once. 12 is still
    // accepted as quality in the test above and 13 is too large (1239); -1 is too small (1240).
    EXPECT_THAT(errorOf("new JPEGSaveOptions().quality = 13"), testing::StartsWith("1239: "));
    EXPECT_THAT(errorOf("new PNGSaveOptions().compression = -1"), testing::StartsWith("1240: "));
    // scans has no default to fall back on, so reading it unset is an error, whereas quality reads
    // as 3.
    EXPECT_THAT(errorOf("new JPEGSaveOptions().scans"), testing::StartsWith("1280: "));
    EXPECT_EQ(run("var o = new JPEGSaveOptions(); [o.quality, o.formatOptions, o.typename]"),
        "3,FormatOptions.STANDARDBASELINE,JPEGSaveOptions");
    // A forgotten "new" changes no later object.
    EXPECT_EQ(run("JPEGSaveOptions.quality = 11; [new JPEGSaveOptions().quality, JPEGSaveOptions().quality]"),
        "3,3");
    // A later script must not see the 11 that was written to the constructor either.
    EXPECT_EQ(run("new JPEGSaveOptions().quality"), "3");
}

TEST_F(SaveOptionsTest, AreMadeForEachFormat)
{
    // Two of these formats are told by class ID, but ElectricImage by its name as text.
    EXPECT_EQ(describe(SaveDocumentType::LUMIVOREX), (Descriptor { { 'As  ', ClassID { 'Lmx3' } } }));
    EXPECT_EQ(describe(SaveDocumentType::SCITEXCT), (Descriptor { { 'As  ', ClassID { 'Sctx' } } }));
    EXPECT_EQ(describe(SaveDocumentType::ELECTRICIMAGE), (Descriptor { { 'As  ', u"ElectricImage" } }));
    // PCX is a format without an options object and gives an empty result. The numbers in the loop
    // are refused with an error, so callers have to be ready for both outcomes.
    EXPECT_FALSE(CLxSaveOptions::createForFormat(SaveDocumentType::PCX));
    for (int number : { 0, 5, 9, 20 })
        EXPECT_THROW(CLxSaveOptions::createForFormat(SaveDocumentType(number)), VxCore::Error) << number;
    EXPECT_THROW(CLxExportOptions::createForType(ExportType(3)), VxCore::Error);
}

TEST_F(SaveOptionsTest, AreCopiedWithWhatIsSet)
{
    const auto original = CLxSaveOptions::createForFormat(SaveDocumentType::BMP);
    // Set to 5 before the cloning and to 6 after it: the copy must still say 5, which shows that
    // the two share no storage.
    original->put(u"depth", 5);
    VxCore::LiveObject* clone = nullptr;
    ASSERT_EQ(original->clone(clone), 0);
    // clone hands its caller a reference, and adopt takes that one over, so the copy is released
    // at the end of the test.
    const auto copy = LiveRef<VxCore::LiveObject>::adopt(clone);
    original->put(u"depth", 6);
    auto* options = liveCast<CLxSaveOptions>(clone);
    // The property that scripts call depth is stored under 'DBsm'.
    EXPECT_EQ(options->read<Plexa::IntegerArg>('DBsm'), 5);
    // The copy also keeps what is not set. If cloning filled in values here, the copy would later
    // send properties that no script has written.
    EXPECT_FALSE(options->isPropertySet('pTOS'));
    EXPECT_TRUE(clone->getAs(25048));
    EXPECT_FALSE(clone->getAs(25052));
}
