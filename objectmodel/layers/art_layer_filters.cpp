/*
 * Describes the filters of an art layer as data: each row of the final table joins a script method
 * to a host event and to the rows of its arguments. Choice tables translate the numbers of script
 * enumerations into host ids. Most arguments are described completely by their row, with key, type
 * and default. A few need code because they depend on a neighboring argument, need a length check
 * or yield additional keys, and the put functions cover those.
 */
#include "exposure/arguments.h"
#include "hostactions/errors.h"
#include "hostactions/host_list.h"
#include "objectmodel/layers/art_layer_methods.h"

using namespace Plexa;
using VxCore::BasicArray;
using VxCore::Variant;

namespace {

// In these tables the first value of a pair is the script's number and the second the host id. The
// pairs are matched by number and not by position, so gaps and unusual orders are allowed.
constexpr HostChoices kBlurMethods { 'BlrM', { { 1, 'Spn ' }, { 2, 'Zm  ' } } };
constexpr HostChoices kBlurQualities { 'BlrQ', { { 1, 'Drft' }, { 2, 'Gd  ' }, { 3, 'Bst ' } } };
constexpr HostChoices kSmartBlurQualities { 'SmBQ', { { 1, 'SBQL' }, { 2, 'SBQM' }, { 3, 'SBQH' } } };
constexpr HostChoices kSmartBlurModes { 'SmBM', { { 1, 'SBMN' }, { 2, 'SBME' }, { 3, 'SBMO' } } };
constexpr HostChoices kDisplacements { 'DspM', { { 1, 'StrF' }, { 2, 'Tile' } } };
constexpr HostChoices kUndefinedAreas { 'UndA', { { 1, 'WrpA' }, { 2, 'RptE' } } };
constexpr HostChoices kPolarConversions { 'Cnvr', { { 1, 'RctP' }, { 2, 'PlrR' } } };
constexpr HostChoices kRippleSizes { 'RplS', { { 1, 'Sml ' }, { 2, 'Mdm ' }, { 3, 'Lrg ' } } };
constexpr HostChoices kSpherizeModes { 'SphM', { { 1, 'Nrml' }, { 2, 'HrzO' }, { 3, 'VrtO' } } };
constexpr HostChoices kWaveTypes { 'Wvtp', { { 1, 'WvSn' }, { 2, 'WvTr' }, { 3, 'WvSq' } } };
constexpr HostChoices kZigZags { 'ZZTy', { { 1, 'ArnC' }, { 2, 'OtFr' }, { 3, 'PndR' } } };
constexpr HostChoices kNoises { 'Dstr', { { 1, 'Unfr' }, { 2, 'Gsn ' } } };
// There is no pair for 4: the numbers go from 3 to 5. Renumbering the entries in sequence would
// change what existing scripts select.
constexpr HostChoices kLenses { 'Lns ', { { 1, 'Zm  ' }, { 2, 'Nkn ' }, { 3, 'Nkn1' }, { 5, 'PnVs' } } };
constexpr HostChoices kEliminatedFields { 'IntE', { { 1, 'ElmO' }, { 2, 'ElmE' } } };
constexpr HostChoices kCreatedFields { 'IntC', { { 1, 'CrtD' }, { 2, 'CrtI' } } };
constexpr HostChoices kOffsetAreas { 'FlMd', { { 1, 'Bckg' }, { 2, 'Wrp ' }, { 3, 'Rpt ' } } };
// Starts at 0, and the digits in the ids do not follow the script's numbers: 3 gives 'BeS4' while
// 1 gives 'BeS5'. Sorting the ids would therefore assign the wrong shapes.
constexpr HostChoices kIrisShapes { 'BtIs',
    { { 0, 'BeS3' }, { 1, 'BeS5' }, { 2, 'BeS6' }, { 3, 'BeS4' }, { 4, 'BeS7' }, { 5, 'BeS8' } } };
// Add noise and lens blur both declare their distribution as 'e745' but send different host ids,
// so each needs its own table: 1 is 'Unfr' in kNoises and 'BeNu' here.
constexpr HostChoices kLensNoises { 'BtNt', { { 1, 'BeNu' }, { 2, 'BeNg' } } };
// The numbers 2 and 3 share the id 'BeIt', so the id alone cannot tell them apart. The additional
// key written by putDepthMap does that.
constexpr HostChoices kDepthMaps { 'BtDi', { { 1, 'BeIn' }, { 2, 'BeIt' }, { 3, 'BeIt' }, { 4, 'BeIa' } } };
constexpr HostChoices kTextures { 'TxtT', { { 1, 'TxBl' }, { 2, 'TxCa' }, { 3, 'TxFr' }, { 4, 'TxTL' } } };

// What the tables cannot say.

// Transparency and mask are two channels of one kind of depth map.
void putDepthMap(CLxHostDescriptor& event, const BasicArray& arguments, uint32_t index)
{
    // A missing argument counts as NONE, in agreement with the default named in the kLensBlur row.
    // The two have to be changed together.
    const DepthMapSource source =
        EnumArg<DepthMapSource>(arguments, index, kOptional).valueOr(DepthMapSource::NONE);
    event.putEnumerated('BkDi', kDepthMaps.hostType, kDepthMaps.find(static_cast<int>(source)));
    // The channel key is written only for these two sources. A layer mask adds 'BeCm' and
    // transparency adds 'BeCt'; for other sources 'BkDc' stays out of the event.
    if (source == DepthMapSource::TRANSPARENCYCHANNEL || source == DepthMapSource::LAYERMASK)
        event.putEnumerated('BkDc', 'BtDc', source == DepthMapSource::LAYERMASK ? 'BeCm' : 'BeCt');
}

// A kind of texture, or a file with one.
void putTexture(CLxHostDescriptor& event, const BasicArray& arguments, uint32_t index)
{
    // Reads two arguments, its own and the next one, so the TextureFile row must directly follow
    // the Texture row in kGlass. That second row has no put function, because its value is
    // consumed here.
    const EnumArg<TextureType> kind(arguments, index, kOptional);
    const FileSpecArg file(arguments, index + 1, kOptional);
    if (kind.isMissing() && file.isMissing())
        throwPluginError(Fault::GlassFilterNeedsTexture);
    // A missing kind is treated as FILE, so a script may pass just a file. Any other kind together
    // with a file is refused as contradictory. Since a missing kind never enters this branch,
    // kind.value() below is read only when a kind was given.
    if (kind.valueOr(TextureType::FILE) != TextureType::FILE) {
        if (!file.isMissing())
            throwPluginError(Fault::GlassFilterBothTexturesProvided);
        event.putEnumerated('TxtT', kTextures.hostType, kTextures.find(static_cast<int>(kind.value())));
        return;
    }
    if (file.isMissing())
        throwError(Fault::IllegalArgument, "TextureType.FILE needs a file");
    // The file goes under the same key as the built-in kinds, as a path instead of an enumerated
    // value, so the event holds one or the other.
    event.putPath('TxtT', file.value());
}

void putCurve(CLxHostDescriptor& event, const BasicArray& arguments, uint32_t index)
{
    const VxCore::Array points = ArrayArg(arguments, index).value();
    // A curve needs a start and an end, so empty lists and single points are refused before
    // anything is put into the event.
    if (points.length() < 2)
        throwError(Fault::IllegalArgument, "At least two points expected");
    event.putList('ShrP', hostPoints(points));
}

// From the first point to the last.
void putShearEnds(CLxArtLayer&, const BasicArray& arguments, CLxHostDescriptor& event)
{
    // These two keys have no script argument; they are derived from the number of points in
    // argument 0. Four points give 'ShrS' 0 and 'ShrE' 3. The length is cast before the
    // subtraction, so the arithmetic is done on signed integers.
    event.putInteger('ShrS', 0);
    event.putInteger('ShrE', static_cast<int32_t>(ArrayArg(arguments, 0).value().length()) - 1);
}

void putMatrix(CLxArtLayer&, const BasicArray& arguments, CLxHostDescriptor& event)
{
    constexpr std::size_t kSize = 25;
    const VxCore::Array numbers = ArrayArg(arguments, 0).value();
    // The length must be exactly 25; shorter and longer lists are both refused, with no padding or
    // cutting. The numbers are sent in the order given.
    if (numbers.length() != kSize)
        throwError(Fault::IllegalArgument, "25 numbers expected");
    event.putList('Mtrx', hostIntegers(numbers));
}

// Shared by displace, shear and wave, so that name, key and choices stay the same in all three. A
// change here affects each of them.
constexpr EventArgument undefinedAreas()
{
    return choice("UndefinedAreas", 'UndA', 'e715', kUndefinedAreas);
}

// Used by five filters: Gaussian blur, median, high pass, maximum and minimum. A filter that needs
// another key or default should get its own table instead of a change here.
constexpr EventArgument kRadius[] = { pixels("Radius", 'Rds ').help("in pixels") };
// The script calls the second argument a radius, but the event expects it under 'Dstn', which is
// why kRadius cannot be reused here.
constexpr EventArgument kMotionBlur[] = { integer("Angle", 'Angl'),
    pixels("Radius", 'Dstn').help("in pixels") };
// The center may be left out here, whereas the lens flare table below requires one.
constexpr EventArgument kRadialBlur[] = { integer("Amount", 'Amnt').help("from 0 to 100"),
    choice("BlurMethod", 'BlrM', 'e670', kBlurMethods), choice("BlurQuality", 'BlrQ', 'e675', kBlurQualities),
    center("BlurCenter", 'Cntr').optional() };
// The quality uses its own key and choices, 'SmBQ', although the radial blur has an argument of
// the same name under 'BlrQ'. The two are not interchangeable.
constexpr EventArgument kSmartBlur[] = { number("Radius", 'Rds ').help("range: 0 - 1000"),
    number("Threshold", 'Thsh').help("range: 0 - 1000"),
    choice("BlurQuality", 'SmBQ', 'e680', kSmartBlurQualities),
    choice("Mode", 'SmBM', 'e685', kSmartBlurModes) };
constexpr EventArgument kDiffuseGlow[] = { integer("Graininess", 'Grns').help("range: 0 - 10"),
    integer("GlowAmount", 'GlwA').help("range: 0 - 20"),
    integer("ClearAmount", 'ClrA').help("range: 0 - 20") };
constexpr EventArgument kDisplace[] = { integer("HorizontalScale", 'HrzS'), integer("VerticalScale", 'VrtS'),
    choice("DisplacementType", 'DspM', 'e725', kDisplacements), undefinedAreas(),
    file("DisplacementMapFile", 'DspF') };
// Texture and TextureFile are both optional to the table, but putTexture requires one of them. The
// rule that links them can be found only there.
constexpr EventArgument kGlass[] = { integer("Distortion", 'Dstr').help("range: 0 - 20"),
    integer("Smoothness", 'Smth').help("range: 1 - 15"), integer("Scaling", 'Scln').help("range: 50 - 200"),
    boolean("Invert", 'InvT').orElse("false"),
    own(parameter("Texture", 'TxtT', 'enum', 'e690').optional(), putTexture),
    own(parameter("TextureFile", 'TxtF', 'fss ').optional()) };
constexpr EventArgument kOceanRipple[] = { integer("Size", 'RplS').help("range: 1 - 15"),
    integer("Magnitude", 'RplM').help("range: 0 - 20") };
constexpr EventArgument kPercent[] = { integer("Amount", 'Amnt').help("range: -100 - 100") };
constexpr EventArgument kPolar[] = { choice("Conversion", 'Cnvr', 'e700', kPolarConversions) };
constexpr EventArgument kRipple[] = { integer("Amount", 'Amnt').help("range: -999 - 999"),
    choice("Size", 'RplS', 'e710', kRippleSizes) };
// The Curve row writes the points through putCurve, and putShearEnds, named in kFilters, adds the
// end indices. Both read argument 0, so the curve has to stay the first row.
constexpr EventArgument kShear[] = { own(parameter("Curve", 'ShrP', '****').list(), putCurve),
    undefinedAreas() };
constexpr EventArgument kSpherize[] = { integer("Amount", 'Amnt').help("range: -100 - 100"),
    choice("Mode", 'SphM', 'e720', kSpherizeModes) };
constexpr EventArgument kTwirl[] = { integer("Angle", 'Angl').help("range: -999 - 999") };
constexpr EventArgument kWave[] = { integer("GeneratorNumber", 'NmbG'), integer("MinimumWavelength", 'WLMn'),
    integer("MaximumWavelength", 'WLMx'), integer("MinimumAmplitude", 'AmMn'),
    integer("MaximumAmplitude", 'AmMx'), integer("HorizontalScale", 'SclH'), integer("VerticalScale", 'SclV'),
    choice("WaveType", 'Wvtp', 'e730', kWaveTypes).first(), undefinedAreas(), integer("RandomSeed", 'RndS') };
constexpr EventArgument kZigZag[] = { integer("Amount", 'Amnt'), integer("Ridges", 'NmbR'),
    choice("Style", 'ZZTy', 'e740', kZigZags) };
constexpr EventArgument kAddNoise[] = { percent("Amount", 'Nose'),
    choice("Distribution", 'Dstr', 'e745', kNoises).first(), boolean("Monochromatic", 'Mnch') };
constexpr EventArgument kDustAndScratches[] = { integer("Radius", 'Rds ').help("in pixels"),
    integer("Threshold", 'Thsh') };
constexpr EventArgument kLensFlare[] = { integer("Brightness", 'Brgh').help("range: 10 - 300"),
    center("FlareCenter", 'FlrC'), choice("LensType", 'Lns ', 'e750', kLenses) };
constexpr EventArgument kTextureFill[] = { file("TextureFile", 'TxtF') };
constexpr EventArgument kUnSharpMask[] = { percent("Amount", 'Amnt'), pixels("Radius", 'Rds '),
    integer("Threshold", 'Thsh') };
constexpr EventArgument kDeInterlace[] = { choice("EliminateFields", 'IntE', 'e755', kEliminatedFields),
    choice("CreateFields", 'IntC', 'e760', kCreatedFields) };
// The Characteristics row has no key-driven output of its own; putMatrix reads it as argument 0
// and writes 'Mtrx'. It therefore has to remain first.
constexpr EventArgument kCustomFilter[] = {
    own(parameter("Characteristics", 'Mtrx', 'long').list().help("25 numbers, row by row")),
    integer("Scale", 'Scl '), integer("Offset", 'Ofst')
};
// The distances differ in form by axis, OffsetX and OffsetY, so these rows are built directly. The
// last row cannot use undefinedAreas(): it has the same script name but another key, 'Fl  ', and
// three choices instead of two.
constexpr EventArgument kOffset[] = {
    { parameter("Horizontal", 'Hrzn', 'Ulen'), EventArgument::Form::OffsetX },
    { parameter("Vertical", 'Vrtc', 'Ulen'), EventArgument::Form::OffsetY },
    choice("UndefinedAreas", 'Fl  ', 'e718', kOffsetAreas),
};
// Every argument has a default, so the filter can be called with none. Defaults of choices are
// script numbers and not positions: shape "2" gives 'BeS6', the third pair of kIrisShapes, and
// distribution "1" gives 'BeNu'.
constexpr EventArgument kLensBlur[] = { own(parameter("Source", 'BkDi', 'enum', 'LB00').optional("NONE"),
                                            putDepthMap),
    integer("FocalDistance", 'BkDp').orElse("0"), boolean("InvertDepthMap", 'BkDs').orElse("false"),
    choice("Shape", 'BkIs', 'LB03', kIrisShapes).orElse("2"), integer("Radius", 'BkIb').orElse("15"),
    integer("BladeCurvature", 'BkIc').orElse("0"), integer("Rotation", 'BkIr').orElse("0"),
    integer("Brightness", 'BkSb').orElse("0"), integer("Threshold", 'BkSt').orElse("0"),
    integer("Amount", 'BkNa').orElse("0"), choice("Distribution", 'BkNt', 'e745', kLensNoises).orElse("1"),
    boolean("Monochromatic", 'BkNm').orElse("false") };

// Rows without arguments play their event as it is. Only applyShear and applyCustomFilter name a
// function for the whole event; the special cases of glass and lens blur are attached to single
// argument rows instead. A new filter usually needs just an argument table and a row here.
constexpr PixelEventRow kFilters[] = {
    filter("applyAverage", 'F037', 'Avrg'),
    filter("applyGaussianBlur", 'GBlr', 'GsnB', kArguments<kRadius>),
    filter("applyLensBlur", 'LnBl', 'Bokh', kArguments<kLensBlur>),
    filter("applyBlur", 'F001', 'Blr '),
    filter("applyBlurMore", 'F002', 'BlrM'),
    filter("applyMotionBlur", 'F003', 'MtnB', kArguments<kMotionBlur>),
    filter("applyRadialBlur", 'F004', 'RdlB', kArguments<kRadialBlur>),
    filter("applySmartBlur", 'F005', 'SmrB', kArguments<kSmartBlur>),
    filter("applyDiffuseGlow", 'F006', 'DfsG', kArguments<kDiffuseGlow>),
    filter("applyDisplace", 'F015', 'Dspl', kArguments<kDisplace>),
    filter("applyGlassEffect", 'F007', 'Gls ', kArguments<kGlass>),
    filter("applyOceanRipple", 'F008', 'OcnR', kArguments<kOceanRipple>),
    filter("applyPinch", 'F009', 'Pnch', kArguments<kPercent>),
    filter("applyPolarCoordinates", 'F010', 'Plr ', kArguments<kPolar>),
    filter("applyRipple", 'F011', 'Rple', kArguments<kRipple>),
    filter("applyShear", 'F012', 'Shr ', kArguments<kShear>, putShearEnds),
    filter("applySpherize", 'F013', 'Sphr', kArguments<kSpherize>),
    filter("applyTwirl", 'F014', 'Twrl', kArguments<kTwirl>),
    filter("applyWave", 'F016', 'Wave', kArguments<kWave>),
    filter("applyZigZag", 'F017', 'ZgZg', kArguments<kZigZag>),
    filter("applyAddNoise", 'F018', 'AdNs', kArguments<kAddNoise>),
    filter("applyDespeckle", 'F019', 'Dspc'),
    filter("applyDustAndScratches", 'F020', 'DstS', kArguments<kDustAndScratches>),
    filter("applyMedianNoise", 'F021', 'Mdn ', kArguments<kRadius>),
    filter("applyClouds", 'F031', 'Clds'),
    filter("applyDifferenceClouds", 'F032', 'DfrC'),
    filter("applyLensFlare", 'F033', 'LnsF', kArguments<kLensFlare>),
    filter("applyTextureFill", 'F034', 'TxtF', kArguments<kTextureFill>),
    filter("applySharpen", 'F022', 'Shrp'),
    filter("applySharpenEdges", 'F023', 'ShrE'),
    filter("applySharpenMore", 'F024', 'ShrM'),
    filter("applyUnSharpMask", 'F025', 'UnsM', kArguments<kUnSharpMask>),
    filter("applyDeInterlace", 'F035', 'Dntr', kArguments<kDeInterlace>),
    filter("applyNTSC", 'F036', 'NTSC'),
    filter("applyCustomFilter", 'F026', 'Cstm', kArguments<kCustomFilter>, putMatrix),
    filter("applyHighPass", 'F030', 'HghP', kArguments<kRadius>),
    filter("applyMaximum", 'F027', 'Mxm ', kArguments<kRadius>),
    filter("applyMinimum", 'F028', 'Mnm ', kArguments<kRadius>),
    filter("applyOffset", 'F029', 'Ofst', kArguments<kOffset>),
};

}

// Gives access to the table, which is private to this unit. The span stays valid for the whole
// run, as the array is constant and static.
std::span<const PixelEventRow> artLayerFilters()
{
    return kFilters;
}
