/*
 * Holds the table of text properties that scripts read and write, with the conversions behind
 * them. A row joins a description, the part of the text where the value lies and a kind of value.
 * To read, the kind calls the part's getter, checks that the key is there and makes a script value
 * of the entry. To write, it makes a style changer of the script value, and the part's other
 * function runs that over the text and sends it back. No state is kept here between calls.
 */
#include "objectmodel/text/text_members.h"

#include "hostactions/units.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/colors/solid_color.h"
#include "objectmodel/text/text_font.h"
#include "objectmodel/text/text_style_changer.h"
#include "objectmodel/text/text_units.h"
#include <cmath>

using namespace Plexa;
using VxCore::String;
using VxCore::Variant;
using TextItem = CLxTextItem;

namespace {

// A part pairs a getter of CLxTextItem with the function that changes the same place. The two must
// belong together, or a property would be read from one descriptor and written to another.
constexpr TextPart kText = { &TextItem::getTextDescriptor, &TextItem::applyToText };
constexpr TextPart kWarp = { &TextItem::getWarp, &TextItem::applyWarp };
constexpr TextPart kCharacters = { &TextItem::getTextStyle, &TextItem::applyCharacterStyle };
constexpr TextPart kParagraphs = { &TextItem::getParagraphStyle, &TextItem::applyParagraphStyle };

// Rows give the key as a four-letter code such as 'Sz  ' or as a name such as "autoLeading"; both
// become a TypeID here.
TypeID keyOf(const TextMember& member)
{
    return toTypeID(member.description.hostKey);
}

// Returns the descriptor around the value, not the value, so that each kind can read the entry
// with the getter for its own type. The key is checked here once for all of them: a missing one
// becomes an error for the script.
CLxHostDescriptor valuesAround(const TextItem& item, const TextMember& member)
{
    CLxHostDescriptor values = (item.*member.part.get)();
    if (!values.hasKey(keyOf(member)))
        throwPluginError(Fault::SpecifiedKeyDoesNotExist);
    return values;
}

void change(TextItem& item, const TextMember& member, const CLxStyleChanger& changer)
{
    (item.*member.part.change)(changer);
}

// Plain values.

constexpr TextValue kBoolean = {
    [](TextItem& item, const TextMember& member, Variant& value) {
        value = valuesAround(item, member).getBoolean(keyOf(member));
    },
    [](TextItem& item, const TextMember& member, const Variant& value) {
        // The argument is converted before change() is entered, so a value that BoolArg refuses
        // ends the call before the text is fetched. The other kinds keep the same order.
        change(item, member, CLxStyleChanger_Boolean(keyOf(member), BoolArg(value).value()));
    },
};

void readInteger(TextItem& item, const TextMember& member, Variant& value)
{
    value = valuesAround(item, member).getInteger(keyOf(member));
}

constexpr TextValue kInteger = {
    readInteger,
    [](TextItem& item, const TextMember& member, const Variant& value) {
        change(item, member, CLxStyleChanger_Integer(keyOf(member), IntegerArg(value).value()));
    },
};

// Scripts may write any number; what follows the point is lost.
constexpr TextValue kWholeNumber = {
    readInteger,
    [](TextItem& item, const TextMember& member, const Variant& value) {
        // A script that writes 12.7 reads 12 back, since the entry is an integer.
        change(
            item, member, CLxStyleChanger_Integer(keyOf(member), VxCore::toInt32(DoubleArg(value).value())));
    },
};

// The editor counts one letter more.
constexpr TextValue kLongerThan = {
    [](TextItem& item, const TextMember& member, Variant& value) {
        value = valuesAround(item, member).getInteger(keyOf(member)) - 1;
    },
    [](TextItem& item, const TextMember& member, const Variant& value) {
        const int32_t letters = IntegerArg(value).value();
        // The upper limit leaves room for the one that is added below: INT32_MAX + 1 would
        // overflow a signed number. A script's 0 is stored as 1, and a stored 6 is read as 5.
        requireRange(letters, 0, INT32_MAX - 1);
        change(item, member, CLxStyleChanger_Integer(keyOf(member), letters + 1));
    },
};

// 0.29 * 100 is a little less than the 29 that was written: of the numbers around, the one with few decimals.
double numberBehind(double quotient, int factor)
{
    constexpr double kDecimals = 1e8;
    // 0.29 * 100 gives 28.999999999999996, which rounds to 29 at eight decimals. Dividing 29 by
    // 100 gives 0.29 again, just as the writer did, so 29 is the answer. One third gives
    // 33.33333333 after rounding; divided by 100 that is no longer the same quotient, so the
    // product is returned unrounded.
    const double product = quotient * factor, rounded = std::round(product * kDecimals) / kDecimals;
    return rounded / factor == quotient ? rounded : product;
}

template <int factor>
constexpr TextValue kNumberTimes = {
    [](TextItem& item, const TextMember& member, Variant& value) {
        value = numberBehind(valuesAround(item, member).getDouble(keyOf(member)), factor);
    },
    [](TextItem& item, const TextMember& member, const Variant& value) {
        change(item, member, CLxStyleChanger_Float(keyOf(member), DoubleArg(value).value() / factor));
    },
};
// With factor 1 a number passes unchanged, whatever its decimals. With factor 100 a script's 80 is
// stored as 0.8 and read as 80.
constexpr TextValue kNumber = kNumberTimes<1>;
constexpr TextValue kPercent = kNumberTimes<100>;

// An object of the font list stands for its font.
String readFontName(const Variant& value)
{
    // The cast gives null when the value holds no CLxTextFont, and the value is then taken as a
    // string. That string is not looked up among the fonts, so an unknown name goes on to the
    // text.
    const CLxTextFont* font = liveCast<CLxTextFont>(value.getLiveObject());
    return font ? font->readEntry("fontPostScriptName") : StringArg(value).value();
}

constexpr TextValue kFont = {
    [](TextItem& item, const TextMember& member, Variant& value) {
        value = valuesAround(item, member).getString(keyOf(member));
    },
    [](TextItem& item, const TextMember& member, const Variant& value) {
        change(item, member, CLxStyleChanger_String(keyOf(member), readFontName(value)));
    },
};

// Whatever a script changes in the colour goes to the text.
constexpr TextValue kColor = {
    [](TextItem& item, const TextMember& member, Variant& value) {
        CLxHostDescriptor components;
        // The components mean little without their colour class, so the two are taken from the
        // entry together. The writer below sends them together as well.
        const HostID colorClass = valuesAround(item, member).getObject(keyOf(member), components);
        const auto color = createSolidColorFromDescriptor(components, colorClass);
        // The id of the property goes along because the colour object alone does not tell which
        // member of the item it came from.
        attachAutostore(item, *color, member.description.id);
        value = color;
    },
    [](TextItem& item, const TextMember& member, const Variant& value) {
        const ObjectArg<CLxSolidColor> color(value);
        CLxHostDescriptor components;
        const HostID colorClass = requireObject(color.get()).putToDescriptor(components);
        change(item, member, CLxStyleChanger_Color(components, colorClass));
    },
};

// Lengths.

void readLength(TextItem& item, const TextMember& member, Variant& value)
{
    readTextLength(getTextLength(valuesAround(item, member), keyOf(member)), item.getDocumentID(), value);
}

// The key is passed apart from the member because changeBoth writes the same length under a second
// key that no row of the table names.
void changeLength(TextItem& item, const TextMember& member, TypeID key, HostUnitDouble length)
{
    change(item, member, CLxStyleChanger_UnitFloat(key, toTextUnit(length.unit), length.value));
}

// The document is needed because pixels and points are related through its resolution.
HostUnitDouble inPoints(const TextItem& item, const Variant& value)
{
    return { '#Rlt',
        unitValueToHost(UnitValueArg(value).value(), UnitAxis::TypeSize, '#Rlt', item.getDocumentID()) };
}

// Reads a length in the unit in which the editor holds it, but writes points whatever unit the
// script used.
constexpr TextValue kPoints = {
    readLength,
    [](TextItem& item, const TextMember& member, const Variant& value) {
        changeLength(item, member, keyOf(member), inPoints(item, value));
    },
};

// The editor keeps these points without their unit.
constexpr TextValue kPlainPoints = {
    [](TextItem& item, const TextMember& member, Variant& value) {
        const double points = valuesAround(item, member).getDouble(keyOf(member));
        // The unit that the entry lacks is added here, so that the rest of the reading is the same
        // as for other lengths.
        readTextLength({ '#Rlt', points }, item.getDocumentID(), value);
    },
    [](TextItem& item, const TextMember& member, const Variant& value) {
        change(item, member, CLxStyleChanger_Float(keyOf(member), inPoints(item, value).value));
    },
};

// The editor has these lengths twice: as the user sees them, and as they were before the text was scaled.
void changeBoth(TextItem& item, const TextMember& member, TypeID impliedKey, HostUnitDouble length)
{
    // These are two full rounds, each with its own fetch. The second starts from the text that the
    // first has sent, and so keeps the first change. Both entries get the same length; writing
    // just one would leave the pair out of step.
    changeLength(item, member, keyOf(member), length);
    changeLength(item, member, impliedKey, length);
}

template <const auto& impliedKey>
constexpr TextValue kLengthWith = {
    readLength,
    [](TextItem& item, const TextMember& member, const Variant& value) {
        changeBoth(
            item, member, impliedKey, toHostUnitDouble(UnitValueArg(value).value(), UnitAxis::TypeSize));
    },
};
// These keys are named arrays because a template argument taken by reference needs an object with
// static storage, and a string literal is not allowed there.
constexpr char kImpliedFontSize[] = "impliedFontSize";
constexpr char kImpliedBaselineShift[] = "impliedBaselineShift";

constexpr TextValue kLeading = {
    [](TextItem& item, const TextMember& member, Variant& value) {
        // Under auto leading the stored number does not set the distance of the lines, so reading
        // it is refused. Writing makes no such check and leaves autoLeading as it is.
        if (item.getTextStyle().getBoolean("autoLeading"))
            throwPluginError(Fault::CharacterHasAutoleading);
        readLength(item, member, value);
    },
    [](TextItem& item, const TextMember& member, const Variant& value) {
        changeBoth(item, member, "impliedLeading", inPoints(item, value));
    },
};

// Enumerations. Most have their key as their type.

int32_t getChoice(
    const TextItem& item, const TextMember& member, std::span<const HostEnumValue> values, HostID type)
{
    // A type of 0 means that the key is the type too. The direction has 'Ornt' for both, while
    // antiAliasMethod has the key 'AntA' and the type 'Annt'. changeChoice must follow the same
    // rule, or it would write a type that this does not read.
    return fromHostValue(values,
        valuesAround(item, member).getEnumeratedOfType(keyOf(member), type ? TypeID(type) : keyOf(member)));
}

int32_t readChoiceFromScript(const TextMember& member, const Variant& value)
{
    return readEnumNumber(value, member.description.valueClass);
}

void changeChoice(TextItem& item, const TextMember& member, std::span<const HostEnumValue> values,
    HostID type, int32_t number)
{
    const TypeID key = keyOf(member);
    change(item, member,
        CLxStyleChanger_Enumerated(key, type ? TypeID(type) : key, toHostValue(values, number)));
}

// The lambdas capture nothing, so the table of values and the type reach them as template
// arguments.
template <const auto& values, HostID type = 0>
constexpr TextValue kChoice = {
    [](TextItem& item, const TextMember& member, Variant& value) {
        setEnumValue(member.description.valueClass, getChoice(item, member, values, type), value);
    },
    [](TextItem& item, const TextMember& member, const Variant& value) {
        changeChoice(item, member, values, type, readChoiceFromScript(member, value));
    },
};

// The editor keeps a yes or no where scripts see an enumeration: true is OXBELEVERYLINE, false
// OXBELSINGLELINE. In writing, whatever is not OXBELEVERYLINE becomes false.
constexpr TextValue kComposer = {
    [](TextItem& item, const TextMember& member, Variant& value) {
        const bool isForAllLines = valuesAround(item, member).getBoolean(keyOf(member));
        setEnumValue(isForAllLines ? TextComposer::OXBELEVERYLINE : TextComposer::OXBELSINGLELINE, value);
    },
    [](TextItem& item, const TextMember& member, const Variant& value) {
        const auto composer = Argument<TextComposer>(value).value();
        change(
            item, member, CLxStyleChanger_Boolean(keyOf(member), composer == TextComposer::OXBELEVERYLINE));
    },
};

// The tables from here on are used in both directions: getChoice looks for the editor's value,
// changeChoice for the script's number. Neither side may therefore occur twice in a table, or one
// of the two lookups would have two answers.
constexpr HostEnumValue kDirections[] = {
    { Direction::HORIZONTAL, 'Hrzn' },
    { Direction::VERTICAL, 'Vrtc' },
};
constexpr HostEnumValue kAntiAliasing[] = {
    { AntiAlias::NONE, 'Anno' },
    { AntiAlias::SHARP, "antiAliasSharp" },
    { AntiAlias::CRISP, 'AnCr' },
    { AntiAlias::STRONG, 'AnSt' },
    { AntiAlias::SMOOTH, 'AnSm' },
};
constexpr HostEnumValue kKerning[] = {
    { AutoKernType::MANUAL, "manual" },
    { AutoKernType::METRICS, "metricsKern" },
    { AutoKernType::OPTICAL, "opticalKern" },
};
constexpr HostEnumValue kCapitals[] = {
    { TextCase::NORMAL, 'Nrml' },
    { TextCase::ALLCAPS, "allCaps" },
    { TextCase::SMALLCAPS, "smallCaps" },
};
constexpr HostEnumValue kStrikes[] = {
    { StrikeThruType::STRIKEOFF, "strikethroughOff" },
    { StrikeThruType::STRIKEHEIGHT, "xHeightStrikethroughOn" },
    { StrikeThruType::STRIKEBOX, "eMBoxStrikethroughOn" },
};
// RIGHT and LEFT are sides of a vertical line of text, as the editor's names say.
constexpr HostEnumValue kUnderlines[] = {
    { UnderlineType::UNDERLINEOFF, "underlineOff" },
    { UnderlineType::UNDERLINERIGHT, "underlineOnRightInVertical" },
    { UnderlineType::UNDERLINELEFT, "underlineOnLeftInVertical" },
};
constexpr HostEnumValue kLanguages[] = {
    { Language::ENGLISHUSA, "englishLanguage" },
    { Language::ENGLISHUK, "ukenglishLanguage" },
    { Language::FRENCH, "standardFrenchLanguage" },
    { Language::CANADIANFRENCH, "canadianFrenchLanguage" },
    { Language::FINNISH, "finnishLanguage" },
    { Language::GERMAN, "standardGermanLanguage" },
    { Language::OLDGERMAN, "oldGermanLanguage" },
    { Language::SWISSGERMAN, "swissGermanLanguage" },
    { Language::ITALIAN, "italianLanguage" },
    { Language::NORWEGIAN, "bokmalNorwegianLanguage" },
    { Language::NYNORSKNORWEGIAN, "nynorskNorwegianLanguage" },
    { Language::PORTUGUESE, "standardPortugueseLanguage" },
    { Language::BRAZILLIANPORTUGUESE, "brazilianPortugueseLanguage" },
    { Language::SPANISH, "spanishLanguage" },
    { Language::SWEDISH, "swedishLanguage" },
    { Language::DUTCH, "dutchLanguage" },
    { Language::DANISH, "danishLanguage" },
};
// 'Left' and 'Rght' are values of the type 'Alg ' here. CLxTextItem uses the same codes as keys
// for the edges of the box, so the place decides what they mean.
constexpr HostEnumValue kAlignments[] = {
    { Justification::LEFT, 'Left' },
    { Justification::CENTER, 'Cntr' },
    { Justification::RIGHT, 'Rght' },
    { Justification::LEFTJUSTIFIED, "justifyLeft" },
    { Justification::CENTERJUSTIFIED, "justifyCenter" },
    { Justification::RIGHTJUSTIFIED, "justifyRight" },
    { Justification::FULLYJUSTIFIED, 'JstA' },
};
constexpr HostEnumValue kWarps[] = {
    { WarpStyle::NONE, "warpNone" },
    { WarpStyle::ARC, "warpArc" },
    { WarpStyle::ARCLOWER, "warpArcLower" },
    { WarpStyle::ARCUPPER, "warpArcUpper" },
    { WarpStyle::ARCH, "warpArch" },
    { WarpStyle::BULGE, "warpBulge" },
    { WarpStyle::SHELLLOWER, "warpShellLower" },
    { WarpStyle::SHELLUPPER, "warpShellUpper" },
    { WarpStyle::FLAG, "warpFlag" },
    { WarpStyle::WAVE, "warpWave" },
    { WarpStyle::FISH, "warpFish" },
    { WarpStyle::RISE, "warpRise" },
    { WarpStyle::FISHEYE, "warpFisheye" },
    { WarpStyle::INFLATE, "warpInflate" },
    { WarpStyle::SQUEEZE, "warpSqueeze" },
    { WarpStyle::TWIST, "warpTwist" },
};

// A new warp bends the text by half.
constexpr TextValue kWarpStyle = {
    kChoice<kWarps>.read,
    [](TextItem& item, const TextMember& member, const Variant& value) {
        constexpr int32_t kNone = static_cast<int32_t>(WarpStyle::NONE);
        const int32_t style = readChoiceFromScript(member, value);
        // Must be asked before the style is written, since afterwards the old one is gone. Just
        // the step from NONE to a real style counts as new: from ARC to FLAG the bend stays, and a
        // change to NONE resets nothing and does not even read the old style.
        const bool isNew = style != kNone && getChoice(item, member, kWarps, 0) == kNone;
        changeChoice(item, member, kWarps, 0, style);
        if (!isNew)
            return;
        // These values replace whatever stood there. A script that sets warpBend to 20 and then
        // goes from NONE to ARC ends with 50, so it has to set warpStyle first. With the style
        // itself that makes five events.
        item.applyWarp(CLxStyleChanger_Float("warpValue", 50));
        item.applyWarp(CLxStyleChanger_Enumerated("warpRotate", 'Ornt', 'Hrzn'));
        item.applyWarp(CLxStyleChanger_Float("warpPerspective", 0));
        item.applyWarp(CLxStyleChanger_Float("warpPerspectiveOther", 0));
    },
};

// The terminology is null for the members that scripts see but the terminology leaves out; their
// rows add notInTerminology(). The last argument is the enumeration of an 'enum' and, for the
// colour, the class of the object.
constexpr MemberDescription writable(
    const char* name, int id, const char* terminology, int type, HostKey key, int enumeration = 0)
{
    return property(name, id, Kind::ReadWrite, type, enumeration).names(terminology).host(key);
}

// The part and the kind of value in a row must fit the host key: the part has to be the descriptor
// that holds the key, and the kind has to read the type stored there. The compiler checks neither,
// as a 'bool' row with kInteger would build too. Rows may share a key, as the two spellings of
// hanging punctuation do, and then show the same value. The ranges of -100 to 100 stand in the
// descriptions; kNumber has no check of its own.
constexpr TextMember kMembers[] = {
    { writable("direction", 'TDir', "text direction", 'enum', 'Ornt', 'e140'), kText, kChoice<kDirections> },
    { writable("antiAliasMethod", 'AAtp', "antialias method", 'enum', 'AntA', 'e530'), kText,
        kChoice<kAntiAliasing, 'Annt'> },

    { writable("warpStyle", 'WStl', "warp style", 'enum', "warpStyle", 'e600'), kWarp, kWarpStyle },
    { writable("warpDirection", 'WDir', "warp direction", 'enum', "warpRotate", 'e140'), kWarp,
        kChoice<kDirections, 'Ornt'> },
    { writable("warpBend", 'WBnd', "warp bend", 'doub', "warpValue").range(-100, 100), kWarp, kNumber },
    { writable("warpHorizontalDistortion", 'WHDs', "horizontal warp distortion", 'doub', "warpPerspective")
            .range(-100, 100),
        kWarp, kNumber },
    { writable("warpVerticalDistortion", 'WVDs', "vertical warp distortion", 'doub', "warpPerspectiveOther")
            .range(-100, 100),
        kWarp, kNumber },

    { writable("font", 'cFnt', "font", 'utxt', "fontPostScriptName")
            .help("a name that no font has is taken without an error"),
        kCharacters, kFont },
    { writable("size", 'ptsz', "size", 'Ulen', 'Sz  '), kCharacters, kLengthWith<kImpliedFontSize> },
    { writable("leading", 'TLdg', "leading", 'Ulen', 'Ldng').help("set useAutoLeading = false first"),
        kCharacters, kLeading },
    { writable("baselineShift", 'Blsh', "baseline shift", 'Ulen', 'Bsln'), kCharacters,
        kLengthWith<kImpliedBaselineShift> },
    { writable("useAutoLeading", 'Aldg', "auto leading", 'bool', "autoLeading"), kCharacters, kBoolean },
    { writable("tracking", 'Trkn', "tracking", 'doub', 'Trck'), kCharacters, kWholeNumber },
    { writable("verticalScale", 'VtSc', "vertical scale", 'long', 'VrtS'), kCharacters, kInteger },
    { writable("horizontalScale", 'HrSc', "horizontal scale", 'long', 'HrzS'), kCharacters, kInteger },
    { writable("autoKerning", 'Akrn', "auto kerning", 'enum', 'AtKr', 'e980'), kCharacters,
        kChoice<kKerning> },
    { writable("capitalization", 'Caps', "capitalization", 'enum', "fontCaps", 'e540'), kCharacters,
        kChoice<kCapitals> },
    { writable("strikeThru", 'PTru', "strike thru", 'enum', "strikethrough", 'e990'), kCharacters,
        kChoice<kStrikes> },
    { writable("underline", 'Ulin', "underline", 'enum', 'Undl', 'eA00'), kCharacters, kChoice<kUnderlines> },
    { writable("language", 'Lang', "language", 'enum', "textLanguage", 'e560'), kCharacters,
        kChoice<kLanguages> },
    { writable("ligatures", 'Ltrs', "ligatures", 'bool', "ligature"), kCharacters, kBoolean },
    { writable("alternateLigatures", 'ALts', "alternate ligatures", 'bool', "altligature"), kCharacters,
        kBoolean },
    { writable("oldStyle", 'OdSt', "old style", 'bool', "oldStyle"), kCharacters, kBoolean },
    { writable("fauxBold", 'FxBl', "faux bold", 'bool', "syntheticBold"), kCharacters, kBoolean },
    { writable("fauxItalic", 'FxIt', "faux italic", 'bool', "syntheticItalic"), kCharacters, kBoolean },
    { writable("noBreak", 'Nobk', "no break", 'bool', "noBreak"), kCharacters, kBoolean },
    { writable("color", 'TClC', nullptr, 'objD', 'Clr ', 'Cvlu')
            .notInTerminology()
            .help("an RGBColor is refused, as by app.foregroundColor"),
        kCharacters, kColor },

    { writable("justification", 'pjst', "justification", 'enum', 'Algn', 'e520'), kParagraphs,
        kChoice<kAlignments, 'Alg '> },
    { writable("leftIndent", 'TLid', "left indent", 'Ulen', "startIndent"), kParagraphs, kPoints },
    { writable("firstLineIndent", 'TFid', "first line indent", 'Ulen', "firstLineIndent"), kParagraphs,
        kPoints },
    { writable("rightIndent", 'TRid', "right indent", 'Ulen', "endIndent"), kParagraphs, kPoints },
    { writable("spaceBefore", 'TSBf', "space before", 'Ulen', "spaceBefore"), kParagraphs, kPoints },
    { writable("spaceAfter", 'TSaf', "space after", 'Ulen', "spaceAfter"), kParagraphs, kPoints },
    // The first spelling has been there too long to go.
    { writable("hangingPuntuation", 'HPct', "Roman hanging punctuation", 'bool', "hangingRoman"), kParagraphs,
        kBoolean },
    { writable("hangingPunctuation", 'HPcc', nullptr, 'bool', "hangingRoman").notInTerminology(), kParagraphs,
        kBoolean },
    { writable("textComposer", 'TCps', "text composer", 'enum', "textEveryLineComposer", 'e590'), kParagraphs,
        kComposer },
    { writable("hyphenation", 'UHph', "hyphenation", 'bool', "hyphenate"), kParagraphs, kBoolean },
    { writable(
          "hyphenateCapitalWords", 'HCps', "hyphenate capitalized words", 'bool', "hyphenateCapitalized"),
        kParagraphs, kBoolean },
    { writable(
          "hyphenateWordsLongerThan", 'HLtn', "hyphenate words longer than", 'long', "hyphenateWordSize"),
        kParagraphs, kLongerThan },
    { writable("hyphenateAfterFirst", 'HAft', "hyphenate after first", 'long', "hyphenatePreLength"),
        kParagraphs, kInteger },
    { writable("hyphenateBeforeLast", 'HBfr', "hyphenate before last", 'long', "hyphenatePostLength"),
        kParagraphs, kInteger },
    { writable("hyphenLimit", 'HLmt', "hyphen limit", 'long', "hyphenateLimit"), kParagraphs, kInteger },
    { writable("hyphenationZone", 'HZne', "hyphenation zone", 'Ulen', "hyphenationZone"), kParagraphs,
        kPlainPoints },
    { writable("minimumGlyphScaling", 'MiGs', "minimum glyph scaling", 'doub', "justificationGlyphMinimum"),
        kParagraphs, kPercent },
    { writable("desiredGlyphScaling", 'DsGs', "desired glyph scaling", 'doub', "justificationGlyphDesired"),
        kParagraphs, kPercent },
    { writable("maximumGlyphScaling", 'MsGs', "maximum glyph scaling", 'doub', "justificationGlyphMaximum"),
        kParagraphs, kPercent },
    { writable(
          "minimumLetterScaling", 'MiLs', "minimum letter scaling", 'doub', "justificationLetterMinimum"),
        kParagraphs, kPercent },
    { writable(
          "desiredLetterScaling", 'DsLs', "desired letter scaling", 'doub', "justificationLetterDesired"),
        kParagraphs, kPercent },
    { writable(
          "maximumLetterScaling", 'MaLs', "maximum letter scaling", 'doub', "justificationLetterMaximum"),
        kParagraphs, kPercent },
    { writable("minimumWordScaling", 'MiWs', "minimum word scaling", 'doub', "justificationWordMinimum"),
        kParagraphs, kPercent },
    { writable("desiredWordScaling", 'DsWs', "desired word scaling", 'doub', "justificationWordDesired"),
        kParagraphs, kPercent },
    { writable("maximumWordScaling", 'MaWs', "maximum word scaling", 'doub', "justificationWordMaximum"),
        kParagraphs, kPercent },
    { writable("autoLeadingAmount", 'AlaM', "auto leading amount", 'doub', "autoLeadingPercentage"),
        kParagraphs, kPercent },
};

}

// Gives a view of the table, not a copy. The table is constexpr and lasts as long as the program,
// so the class of CLxTextItem can take the span during start-up and keep it.
std::span<const TextMember> textMembers()
{
    return kMembers;
}
