/*
 * Describes the image adjustments of an art layer as a table that pairs each script method with
 * the host event it plays. Where an argument row carries an event key, the row itself says where
 * its value goes. Arguments that have to be regrouped, nested or checked against the document are
 * handled by the put functions, which read the script arguments and write into the event
 * descriptor. Such a function is attached either to one argument row or to the whole adjustment.
 * Argument positions follow the order of the rows, so the tables and the put functions have to
 * change together.
 */
#include "exposure/arguments.h"
#include "hostactions/errors.h"
#include "objectmodel/colors/solid_color.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/art_layer_methods.h"

using namespace Plexa;
using VxCore::BasicArray;
using VxCore::String;
using VxCore::Variant;

namespace {

// Pairs the number a script passes with the host's own id, so 1 becomes 'Rltv' and 2 becomes
// 'Absl' under the type 'CrcM'.
constexpr HostChoices kReferences { 'CrcM', { { 1, 'Rltv' }, { 2, 'Absl' } } };

// One channel that is chosen, or all of them together.
CLxHostReference targetChannels(const CLxArtLayer& layer)
{
    // Zero or one active channel gives the target channel; two or more give the composite. A
    // document with three active channels is therefore adjusted through 'Cmps'.
    const auto document = CLxDocument::getOrCreate(layer.getDocumentID());
    CLxHostReference channels;
    if (document->getActiveChannels().length() < 2)
        channels.putEnumerated('Chnl', 'Ordn', 'Trgt');
    else
        channels.putEnumerated('Chnl', 'Chnl', 'Cmps');
    return channels;
}

// Wraps a single object in a list, because 'Adjs' is written as a list even when there is just one
// adjustment in it.
CLxHostList listOf(FourCharID classID, const CLxHostDescriptor& object)
{
    CLxHostList list;
    list.putObject(classID, object);
    return list;
}

// The key is 0, so the row names no place in the event. A function such as putLevels has to read
// the value and write it under the right key.
constexpr EventArgument plain(const char* name, int type)
{
    return own(parameter(name, 0, type));
}

// An argument by the name of its row.
template <class Argument>
auto read(const BasicArray& arguments, std::span<const EventArgument> rows, std::string_view name)
{
    // The position of the matching row is also the position of the script argument, so reordering
    // a table moves the arguments with it. The name must be spelled exactly as in the table,
    // because the loop stops only at a match. "OutputRangeStart" in kLevels, for example, reads
    // argument 3.
    uint32_t index = 0;
    while (rows[index].description.name != name)
        ++index;
    return valueOf<Argument>(arguments, index, rows[index]);
}

constexpr EventArgument kLevels[] = { plain("InputRangeStart", 'long'), plain("InputRangeEnd", 'long'),
    plain("InputRangeGamma", 'doub'), plain("OutputRangeStart", 'long'), plain("OutputRangeEnd", 'long') };

// Turns five flat arguments into one nested object. The arguments 10, 240, 1.2, 0, 255 become
// 'Inpt' [10, 240], 'Gmm ' 1.2 and 'Otpt' [0, 255], all inside a 'LvlA' object that is the sole
// element of 'Adjs'.
void putLevels(CLxArtLayer& layer, const BasicArray& arguments, CLxHostDescriptor& event)
{
    // Builds a list of two integers, start before end. The order matters since the list elements
    // carry no keys.
    const auto range = [&](const char* start, const char* end) {
        CLxHostList list;
        list.putInteger(read<IntegerArg>(arguments, kLevels, start));
        list.putInteger(read<IntegerArg>(arguments, kLevels, end));
        return list;
    };
    CLxHostDescriptor levels;
    levels.putReference('Chnl', targetChannels(layer));
    levels.putList('Inpt', range("InputRangeStart", "InputRangeEnd"));
    levels.putDouble('Gmm ', read<DoubleArg>(arguments, kLevels, "InputRangeGamma"));
    levels.putList('Otpt', range("OutputRangeStart", "OutputRangeEnd"));
    event.putList('Adjs', listOf('LvlA', levels));
}

// Has the same shape as putLevels, with the points of argument 0 in place of the ranges. The
// object class 'CrvA' has to match the 'Crvs' event that the table plays.
void putCurves(CLxArtLayer& layer, const BasicArray& arguments, CLxHostDescriptor& event)
{
    CLxHostDescriptor curves;
    curves.putReference('Chnl', targetChannels(layer));
    curves.putList('Crv ', hostPoints(ArrayArg(arguments, 0).value()));
    event.putList('Adjs', listOf('CrvA', curves));
}

// The key is a template parameter, so each instance has the plain signature the table expects.
// This lets autoLevels and autoContrast share the 'Lvls' event and differ by one flag, 'Auto' or
// 'AuCo'.
template <FourCharID key> void putTrue(CLxArtLayer&, const BasicArray&, CLxHostDescriptor& event)
{
    event.putBoolean(key, true);
}

// Serves one argument row, whose position arrives as index. A missing list leaves the key out of
// the event, whereas an empty list counts as given and fails the length check. [10, 0, -5] passes;
// [10, 0] throws.
template <FourCharID key>
void putThreeIntegers(CLxHostDescriptor& event, const BasicArray& arguments, uint32_t index)
{
    const ArrayArg numbers(arguments, index, kOptional);
    if (numbers.isMissing())
        return;
    if (numbers.value().length() != 3)
        throwError(Fault::IllegalArgument, "Three numbers expected");
    event.putList(key, hostIntegers(numbers.value()));
}

// Here convert returns 0 on success; any other code is thrown on unchanged, so the script sees the
// original conversion error.
double numberAt(const BasicArray& numbers, std::size_t index)
{
    double number = 0;
    if (const int code = convert(numbers[index], number))
        throwError(code);
    return number;
}

void putSelectedColors(CLxArtLayer&, const BasicArray& arguments, CLxHostDescriptor& event)
{
    // The order must match the color rows of kSelectiveColor. Argument 0 is the selection method,
    // so color i is read from argument i + 1: 'Rds ' from 1 and 'Blks' from 9.
    constexpr FourCharID kColors[] = { 'Rds ', 'Ylws', 'Grns', 'Cyns', 'Bls ', 'Mgnt', 'Whts', 'Ntrl',
        'Blks' };
    constexpr FourCharID kInks[] = { 'Cyn ', 'Mgnt', 'Ylw ', 'Blck' };
    CLxHostList corrections;
    for (uint32_t i = 0; i < std::size(kColors); ++i) {
        const ArrayArg inks(arguments, i + 1, kOptional);
        // A color that is not given adds no correction, while an empty list is an error. If no
        // color is given, the event still gets an empty 'ClrC' list.
        if (inks.isMissing())
            continue;
        if (inks.value().isEmpty())
            throwError(Fault::IllegalArgument, "One to four numbers expected");
        CLxHostDescriptor correction;
        correction.putEnumerated('Clrs', 'Clrs', kColors[i]);
        const VxCore::Array& numbers = inks.value();
        // The bound keeps the index inside both arrays. A short list leaves the remaining inks out
        // of the correction: [10, 20] sets 'Cyn ' to 10 and 'Mgnt' to 20 percent, and no value is
        // written for 'Ylw ' or 'Blck'.
        for (std::size_t ink = 0; ink < std::min(numbers.length(), std::size(kInks)); ++ink)
            correction.putUnitDouble(kInks[ink], '#Prc', numberAt(numbers, ink));
        corrections.putObject('ClrC', correction);
    }
    event.putList('ClrC', corrections);
}

// Each output channel is mixed of all of them and a constant.
void putMixedChannels(CLxArtLayer& layer, const BasicArray& arguments, CLxHostDescriptor& event)
{
    // The constant stands last in both lists, which lets the code count the output channels as
    // size minus one and use the same index for an output and its key.
    constexpr FourCharID kRGB[] = { 'Rd  ', 'Grn ', 'Bl  ', 'Cnst' };
    constexpr FourCharID kCMYK[] = { 'Cyn ', 'Mgnt', 'Ylw ', 'Blck', 'Cnst' };
    const DocumentMode mode = CLxDocument::getOrCreate(layer.getDocumentID())->getMode();
    if (mode != DocumentMode::RGB && mode != DocumentMode::CMYK)
        throwError(Fault::IllegalArgument, "The document is neither RGB nor CMYK");
    const std::span<const FourCharID> keys =
        mode == DocumentMode::RGB ? std::span<const FourCharID>(kRGB) : std::span<const FourCharID>(kCMYK);

    const bool isMonochrome = BoolArg(arguments, 1, kOptional).valueOr(false);
    const VxCore::Array outputs = ArrayArg(arguments, 0).value();
    // An RGB document needs 3 lists of 4 numbers and a CMYK document 4 lists of 5. Monochrome
    // output needs one list, still with 4 or 5 numbers, because every input channel and the
    // constant contribute to the gray.
    const std::size_t count = isMonochrome ? 1 : keys.size() - 1;
    const auto requireCount = [&](bool isRight) {
        if (!isRight)
            throwError(Fault::IllegalArgument,
                String::fromNumber(count) + " x " + String::fromNumber(keys.size()) + " numbers expected");
    };
    requireCount(outputs.length() == count);
    for (std::size_t i = 0; i < outputs.length(); ++i) {
        VxCore::Array parts;
        // The conversion has to come first: parts holds the inner list only once convert has
        // returned 0, and && skips the length test otherwise.
        requireCount(convert(outputs[i], parts) == 0 && parts.length() == keys.size());
        CLxHostDescriptor mix;
        for (std::size_t part = 0; part < keys.size(); ++part)
            mix.putUnitDouble(keys[part], '#Prc', numberAt(parts, part));
        // Without monochrome, i stays below keys.size() - 1, so 'Cnst' is never used as an output
        // channel. The single monochrome mix goes under 'Gry ' instead.
        event.putObject(isMonochrome ? FourCharID { 'Gry ' } : keys[i], 'ChMx', mix);
    }
    if (isMonochrome)
        event.putBoolean('Mnch', true);
}

// Belongs to the FillColor row and gets its position as index. An undefined argument selects a
// default Lab color; a given argument that holds no color object throws NullPointer.
void putFilterColor(CLxHostDescriptor& event, const BasicArray& arguments, uint32_t index)
{
    CLxHostDescriptor color;
    HostID colorClass = 'LbCl';
    if (arguments[index].isUndefined()) {
        // The warming filter that photographers know as 85.
        color.putDouble('Lmnc', 67.06);
        color.putDouble('A   ', 32);
        color.putDouble('B   ', 120);
    } else {
        const ObjectArg<CLxSolidColor> given(arguments, index);
        if (!given)
            throwError(Fault::NullPointer);
        // The class has to come from the color itself, since it must describe the components that
        // were just written to the descriptor. 'LbCl' holds only for the default above.
        colorClass = given->putToDescriptor(color);
    }
    event.putObject('Clr ', colorClass, color);
}

// Every row has a default, so a script may leave out any of them. The names are lookup keys for
// putTones, including the spelling "Raduis"; changing one here without changing it there would
// leave read without a match.
constexpr EventArgument kShadowHighlight[] = { plain("ShadowAmount", 'long').orElse("50"),
    plain("ShadowWidth", 'long').orElse("50"), plain("ShadowRaduis", 'long').orElse("30"),
    plain("HighlightAmount", 'long').orElse("0"), plain("HighlightWidth", 'long').orElse("50"),
    plain("HighlightRaduis", 'long').orElse("30"), plain("ColorCorrection", 'long').orElse("20"),
    plain("MidtoneContrast", 'long').orElse("0"), plain("BlackClip", 'doub').orElse("0.01"),
    plain("WhiteClip", 'doub').orElse("0.01") };

void putTones(CLxArtLayer&, const BasicArray& arguments, CLxHostDescriptor& event)
{
    const auto integerOf = [&](const char* name) {
        return read<IntegerArg>(arguments, kShadowHighlight, name);
    };
    const auto numberOf = [&](const char* name) {
        return read<DoubleArg>(arguments, kShadowHighlight, name);
    };
    // Shadows and highlights have the same structure, so one builder serves both. Amount and width
    // are sent as percentages although they are read as integers; the radius stays a plain
    // integer.
    const auto tones = [&](const char* amount, const char* width, const char* radius) {
        CLxHostDescriptor values;
        values.putUnitDouble('Amnt', '#Prc', integerOf(amount));
        values.putUnitDouble('Wdth', '#Prc', integerOf(width));
        values.putInteger('Rds ', integerOf(radius));
        return values;
    };
    event.putObject('sdwM', "adaptCorrectTones", tones("ShadowAmount", "ShadowWidth", "ShadowRaduis"));
    event.putObject(
        'hglM', "adaptCorrectTones", tones("HighlightAmount", "HighlightWidth", "HighlightRaduis"));
    event.putDouble('BlcC', numberOf("BlackClip"));
    event.putDouble('WhtC', numberOf("WhiteClip"));
    event.putInteger('Cntr', integerOf("MidtoneContrast"));
    event.putInteger('ClrC', integerOf("ColorCorrection"));
}

// Without a put function the list must be read by the adjustment's own function, as
// putSelectedColors does for the nine colors. The color balance rows pass putThreeIntegers
// instead, so each list writes itself.
constexpr EventArgument optionalList(const char* name, EventArgument::Put put = nullptr)
{
    return own(parameter(name, 0, 'long').list().optional(), put);
}

constexpr EventArgument kCurves[] = { own(
    parameter("CurveShape", 0, '****').list().help("number of points must be between 2 and 14")) };
// Both rows carry an event key, so the adjustment needs no put function in kAdjustments. The
// threshold and posterize rows work the same way.
constexpr EventArgument kBrightnessContrast[] = { integer("Brightness", 'Brgh'),
    integer("Contrast", 'Cntr') };
constexpr EventArgument kColorBalance[] = { optionalList("Shadows", putThreeIntegers<'ShdL'>),
    optionalList("Midtones", putThreeIntegers<'MdtL'>), optionalList("Highlights", putThreeIntegers<'HghL'>),
    boolean("PreserveLuminosity", 'PrsL').optional() };
constexpr EventArgument kSelectiveColor[] = { choice("SelectionMethod", 'Mthd', 'e890', kReferences),
    optionalList("Reds"), optionalList("Yellows"), optionalList("Greens"), optionalList("Cyans"),
    optionalList("Blues"), optionalList("Magentas"), optionalList("Whites"), optionalList("Neutrals"),
    optionalList("Blacks") };
constexpr EventArgument kMixChannels[] = {
    own(parameter("OutputChannels", 0, '****')
            .list()
            .help("a list for each channel, with its parts of all channels and a constant, such as [100, 0, "
                  "0, 0] for red")),
    plain("Monochrome", 'bool').orElse("false")
};
constexpr EventArgument kThreshold[] = { integer("Level", 'Lvl ') };
constexpr EventArgument kPosterize[] = { integer("Levels", 'Lvls') };
constexpr EventArgument kPhotoFilter[] = { own(parameter("FillColor", 'Clr ', 'objD', 'Cvlu').optional(),
                                               putFilterColor),
    integer("Density", 'Dnst').orElse("25"), boolean("PreserveLuminosity", 'PrsL').orElse("true") };
constexpr EventArgument kUnnamed[] = { plain("FillColorAE", '****').optional(),
    plain("Density", 'long').optional(), plain("PreserveLuminosity", 'bool').optional() };

// A row gives the script name, the method id, the event, the arguments and, where needed, the
// function that completes the event. Several methods may share an event: adjustLevels, autoLevels
// and autoContrast all play 'Lvls' and differ only in what their functions add.
constexpr PixelEventRow kAdjustments[] = {
    adjustment("adjustLevels", 'Ad01', 'Lvls', kArguments<kLevels>, putLevels),
    adjustment("autoLevels", 'AB01', 'Lvls', {}, putTrue<'Auto'>),
    adjustment("autoContrast", 'Ad02', 'Lvls', {}, putTrue<'AuCo'>),
    adjustment("adjustCurves", 'Ad03', 'Crvs', kArguments<kCurves>, putCurves),
    adjustment("adjustBrightnessContrast", 'Ad04', 'BrgC', kArguments<kBrightnessContrast>),
    adjustment("adjustColorBalance", 'Ad05', 'ClrB', kArguments<kColorBalance>),
    adjustment("desaturate", 'Ad06', 'Dstt'),
    adjustment("selectiveColor", 'Ad07', 'SlcC', kArguments<kSelectiveColor>, putSelectedColors),
    adjustment("mixChannels", 'Ad08', 'ChnM', kArguments<kMixChannels>, putMixedChannels),
    adjustment("invert", 'iVon', 'Invr'),
    adjustment("equalize", 'Ad09', 'Eqlz'),
    adjustment("threshold", 'Ad11', 'Thrs', kArguments<kThreshold>),
    adjustment("posterize", 'Ad10', 'Pstr', kArguments<kPosterize>),
    adjustment("photoFilter", 'Ad12', "photoFilter", kArguments<kPhotoFilter>).notInTerminology(),
    adjustment("shadowHighlight", 'SH01', "adaptCorrect", kArguments<kShadowHighlight>, putTones),
    // Known by its number only.
    adjustment("", 'Ad13', {}, kArguments<kUnnamed>).available(kUndescribed, kAbsent, kAbsent),
};

}

// The span refers to a constant array with static storage, so callers may keep it for as long as
// the program runs.
std::span<const PixelEventRow> artLayerAdjustments()
{
    return kAdjustments;
}
