#include "exposure/arguments.h"
#include "hostactions/errors.h"
#include "objectmodel/colors/solid_color.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/art_layer_methods.h"

using namespace Plexa;
using VxCore::BasicArray;
using VxCore::Variant;

namespace {

constexpr HostChoices kReferences { 'CrcM', { { 1, 'Rltv' }, { 2, 'Absl' } } };

// One channel that is chosen, or all of them together.
CLxHostReference targetChannels(const CLxArtLayer& layer)
{
    const auto document = CLxDocument::getOrCreate(layer.getDocumentID());
    CLxHostReference channels;
    if (document->getActiveChannels().length() < 2)
        channels.putEnumerated('Chnl', 'Ordn', 'Trgt');
    else
        channels.putEnumerated('Chnl', 'Chnl', 'Cmps');
    return channels;
}

CLxHostList listOf(FourCharID classID, const CLxHostDescriptor& object)
{
    CLxHostList list;
    list.putObject(classID, object);
    return list;
}

void putLevels(CLxArtLayer& layer, const BasicArray& arguments, CLxHostDescriptor& event)
{
    const auto range = [&](uint32_t first) {
        CLxHostList list;
        list.putInteger(IntegerArg(arguments, first).value());
        list.putInteger(IntegerArg(arguments, first + 1).value());
        return list;
    };
    CLxHostDescriptor levels;
    levels.putReference('Chnl', targetChannels(layer));
    levels.putList('Inpt', range(0));
    levels.putDouble('Gmm ', DoubleArg(arguments, 2).value());
    levels.putList('Otpt', range(3));
    event.putList('Adjs', listOf('LvlA', levels));
}

void putCurves(CLxArtLayer& layer, const BasicArray& arguments, CLxHostDescriptor& event)
{
    CLxHostDescriptor curves;
    curves.putReference('Chnl', targetChannels(layer));
    curves.putList('Crv ', hostPoints(ArrayArg(arguments, 0).value()));
    event.putList('Adjs', listOf('CrvA', curves));
}

template <FourCharID key> void putTrue(CLxArtLayer&, const BasicArray&, CLxHostDescriptor& event)
{
    event.putBoolean(key, true);
}

template <FourCharID key>
void putThreeIntegers(CLxHostDescriptor& event, const BasicArray& arguments, uint32_t index)
{
    const ArrayArg numbers(arguments, index, kOptional);
    if (numbers.isMissing())
        return;
    if (numbers.value().length() != 3)
        throwError(1220);
    event.putList(key, hostIntegers(numbers.value()));
}

double numberAt(const BasicArray& numbers, std::size_t index)
{
    double number = 0;
    if (const int code = convert(numbers[index], number))
        throwError(code);
    return number;
}

void putSelectedColors(CLxArtLayer&, const BasicArray& arguments, CLxHostDescriptor& event)
{
    constexpr FourCharID kColors[] = { 'Rds ', 'Ylws', 'Grns', 'Cyns', 'Bls ', 'Mgnt', 'Whts', 'Ntrl',
        'Blks' };
    constexpr FourCharID kInks[] = { 'Cyn ', 'Mgnt', 'Ylw ', 'Blck' };
    CLxHostList corrections;
    for (uint32_t i = 0; i < std::size(kColors); ++i) {
        const ArrayArg inks(arguments, i + 1, kOptional);
        if (inks.isMissing())
            continue;
        if (inks.value().isEmpty())
            throwError(1220);
        CLxHostDescriptor correction;
        correction.putEnumerated('Clrs', 'Clrs', kColors[i]);
        const VxCore::Array& numbers = inks.value();
        for (std::size_t ink = 0; ink < std::min(numbers.length(), std::size(kInks)); ++ink)
            correction.putUnitDouble(kInks[ink], '#Prc', numberAt(numbers, ink));
        corrections.putObject('ClrC', correction);
    }
    event.putList('ClrC', corrections);
}

// Each output channel is mixed of all of them and a constant.
void putMixedChannels(CLxArtLayer& layer, const BasicArray& arguments, CLxHostDescriptor& event)
{
    constexpr FourCharID kRGB[] = { 'Rd  ', 'Grn ', 'Bl  ', 'Cnst' };
    constexpr FourCharID kCMYK[] = { 'Cyn ', 'Mgnt', 'Ylw ', 'Blck', 'Cnst' };
    const DocumentMode mode = CLxDocument::getOrCreate(layer.getDocumentID())->getMode();
    if (mode != DocumentMode::RGB && mode != DocumentMode::CMYK)
        throwError(1220);
    const std::span<const FourCharID> keys =
        mode == DocumentMode::RGB ? std::span<const FourCharID>(kRGB) : std::span<const FourCharID>(kCMYK);

    const bool isMonochrome = BoolArg(arguments, 1, kOptional).valueOr(false);
    const VxCore::Array outputs = ArrayArg(arguments, 0).value();
    if (outputs.length() != (isMonochrome ? 1 : keys.size() - 1))
        throwError(1220);
    for (std::size_t i = 0; i < outputs.length(); ++i) {
        VxCore::Array parts;
        if (convert(outputs[i], parts) != 0 || parts.length() != keys.size())
            throwError(1220);
        CLxHostDescriptor mix;
        for (std::size_t part = 0; part < keys.size(); ++part)
            mix.putUnitDouble(keys[part], '#Prc', numberAt(parts, part));
        event.putObject(isMonochrome ? FourCharID { 'Gry ' } : keys[i], 'ChMx', mix);
    }
    if (isMonochrome)
        event.putBoolean('Mnch', true);
}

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
            throwError(1208);
        colorClass = given->putToDescriptor(color);
    }
    event.putObject('Clr ', colorClass, color);
}

// Shadows and highlights, each with three numbers.
void putTones(CLxArtLayer&, const BasicArray& arguments, CLxHostDescriptor& event)
{
    const auto integerAt = [&](uint32_t index, int32_t other) {
        return IntegerArg(arguments, index, kOptional).valueOr(other);
    };
    const auto tones = [&](uint32_t first, int32_t amount) {
        CLxHostDescriptor values;
        values.putUnitDouble('Amnt', '#Prc', integerAt(first, amount));
        values.putUnitDouble('Wdth', '#Prc', integerAt(first + 1, 50));
        values.putInteger('Rds ', integerAt(first + 2, 30));
        return values;
    };
    event.putObject('sdwM', "adaptCorrectTones", tones(0, 50));
    event.putObject('hglM', "adaptCorrectTones", tones(3, 0));
    event.putDouble('BlcC', DoubleArg(arguments, 8, kOptional).valueOr(0.01));
    event.putDouble('WhtC', DoubleArg(arguments, 9, kOptional).valueOr(0.01));
    event.putInteger('Cntr', integerAt(7, 0));
    event.putInteger('ClrC', integerAt(6, 20));
}

constexpr EventArgument plain(const char* name, int type)
{
    return own(parameter(name, 0, type));
}
constexpr EventArgument optionalPlain(const char* name, int type, const char* defaultValue = nullptr)
{
    return own(parameter(name, 0, type).optional(defaultValue));
}
constexpr EventArgument optionalList(const char* name, EventArgument::Put put = nullptr)
{
    return own(parameter(name, 0, 'long').list().optional(), put);
}

constexpr EventArgument kLevels[] = { plain("InputRangeStart", 'long'), plain("InputRangeEnd", 'long'),
    plain("InputRangeGamma", 'doub'), plain("OutputRangeStart", 'long'), plain("OutputRangeEnd", 'long') };
constexpr EventArgument kCurves[] = { own(parameter("CurveShape", 0, '****').list()) };
constexpr EventArgument kBrightnessContrast[] = { integer("Brightness", 'Brgh'),
    integer("Contrast", 'Cntr') };
constexpr EventArgument kColorBalance[] = { optionalList("Shadows", putThreeIntegers<'ShdL'>),
    optionalList("Midtones", putThreeIntegers<'MdtL'>), optionalList("Highlights", putThreeIntegers<'HghL'>),
    boolean("PreserveLuminosity", 'PrsL').optional() };
constexpr EventArgument kSelectiveColor[] = { choice("SelectionMethod", 'Mthd', 'e890', kReferences),
    optionalList("Reds"), optionalList("Yellows"), optionalList("Greens"), optionalList("Cyans"),
    optionalList("Blues"), optionalList("Magentas"), optionalList("Whites"), optionalList("Neutrals"),
    optionalList("Blacks") };
constexpr EventArgument kMixChannels[] = { own(parameter("OutputChannels", 0, '****').list()),
    optionalPlain("Monochrome", 'bool', "false") };
constexpr EventArgument kThreshold[] = { integer("Level", 'Lvl ') };
constexpr EventArgument kPosterize[] = { integer("Levels", 'Lvls') };
constexpr EventArgument kPhotoFilter[] = { own(parameter("FillColor", 'Clr ', 'objD', 'Cvlu').optional(),
                                               putFilterColor),
    integer("Density", 'Dnst').orElse(25), boolean("PreserveLuminosity", 'PrsL').orElse(true) };
constexpr EventArgument kShadowHighlight[] = { optionalPlain("ShadowAmount", 'long', "50"),
    optionalPlain("ShadowWidth", 'long', "50"), optionalPlain("ShadowRaduis", 'long', "30"),
    optionalPlain("HighlightAmount", 'long', "0"), optionalPlain("HighlightWidth", 'long', "50"),
    optionalPlain("HighlightRaduis", 'long', "30"), optionalPlain("ColorCorrection", 'long', "20"),
    optionalPlain("MidtoneContrast", 'long', "0"), optionalPlain("BlackClip", 'doub', "0.01"),
    optionalPlain("WhiteClip", 'doub', "0.01") };
constexpr EventArgument kUnnamed[] = { optionalPlain("FillColorAE", '****'), optionalPlain("Density", 'long'),
    optionalPlain("PreserveLuminosity", 'bool') };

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
    adjustment("photoFilter", 'Ad12', "photoFilter", kArguments<kPhotoFilter>).available(2, 1, 1),
    adjustment("shadowHighlight", 'SH01', "adaptCorrect", kArguments<kShadowHighlight>, putTones),
    // Known by its number only.
    adjustment("", 'Ad13', {}, kArguments<kUnnamed>).available(4, 2, 2),
};

}

std::span<const PixelEventRow> artLayerAdjustments()
{
    return kAdjustments;
}
