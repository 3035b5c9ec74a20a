/*
 * Maps the preferences that scripts see onto the editor's grouped settings. Each row of the main
 * table names a property and, where the editor has the setting, its group, key, type or unit and
 * enumeration values. A property access arrives through the row functions near the end, which call
 * the read or write function that the row holds. Most rows use the shared readPreference and
 * writePreference; the functions at the top serve settings that are nested, stored in another form
 * or tied to a second value. Nothing is kept here: an ordinary read fetches the group again, and
 * an ordinary write plays a set event at once.
 */
#include "objectmodel/application/preference_table.h"

#include "exposure/property_binding.h"
#include "exposure/script_enums.h"
#include "objectmodel/application/application.h"
#include "objectmodel/application/preferences.h"

using namespace Plexa;
using VxCore::FileSpec;
using VxCore::Variant;

// Settings that are more than one value of the editor, or another one.

namespace {

// The picker lies one level deeper than the other settings, in an object under 'Clrr' of the
// general group. getPreference therefore gets that inner object instead of the group.
void readColorPicker(const CLxPreferences& preferences, const Preference& preference, Variant& value)
{
    CLxHostDescriptor picker;
    readPreferenceGroup(preferences, preference).getObject('Clrr', picker);
    getPreference(preference, picker, value);
}

// Builds the same nesting from the inside out. putPreference runs before the event, so a value
// that kColorPickers does not know throws while the editor's setting is still untouched.
void writeColorPicker(const CLxPreferences& preferences, const Preference& preference, const Variant& value)
{
    CLxHostDescriptor picker;
    putPreference(preference, value, picker);
    CLxHostDescriptor general;
    general.putObject('Clrr', 'Clrk', picker);
    writePreferenceGroup(preferences, preference, general);
}

// The editor keeps a boolean here and no enumeration, so the row has no value table, and the
// lookup in getPreference could not serve it. True reads as TRADITIONAL, false as POSTSCRIPT.
void readPointSize(const CLxPreferences& preferences, const Preference& preference, Variant& value)
{
    const bool isTraditional = readPreferenceGroup(preferences, preference).getBoolean('ExcP');
    setEnumValue(isTraditional ? PointType::TRADITIONAL : PointType::POSTSCRIPT, value);
}

void writePointSize(const CLxPreferences& preferences, const Preference& preference, const Variant& value)
{
    CLxHostDescriptor units;
    // The reverse of readPointSize: TRADITIONAL is put as true, any other accepted value as false.
    units.putBoolean('ExcP', EnumArg<PointType>(value).value() == PointType::TRADITIONAL);
    writePreferenceGroup(preferences, preference, units);
}

// The size counts only while previews are shown. With showFontPreviews false the script gets NONE,
// whatever size the group still holds.
void readFontPreviewSize(const CLxPreferences& preferences, const Preference& preference, Variant& value)
{
    const CLxHostDescriptor type = readPreferenceGroup(preferences, preference);
    if (type.getBoolean("showFontPreviews"))
        getPreference(preference, type, value);
    else
        setEnumValue(FontPreviewType::NONE, value);
}

// Takes up to two set events, the switch first and then the size. LARGE sends showFontPreviews =
// true and after it 'Lrg '; NONE sends false and no size.
void writeFontPreviewSize(
    const CLxPreferences& preferences, const Preference& preference, const Variant& value)
{
    const bool isShown = EnumArg<FontPreviewType>(value).value() != FontPreviewType::NONE;
    CLxHostDescriptor visibility;
    visibility.putBoolean("showFontPreviews", isShown);
    writePreferenceGroup(preferences, preference, visibility);
    // Has to come before putPreference, which would throw for NONE because no row of the table
    // stands for it.
    if (!isShown)
        return;
    CLxHostDescriptor size;
    putPreference(preference, value, size);
    writePreferenceGroup(preferences, preference, size);
}

void readLogFile(const CLxPreferences& preferences, const Preference& preference, Variant& value)
{
    // A failure to fetch the group or the path reaches the script as a generic file error, not as
    // the engine's own error.
    try {
        FileSpec file;
        readPreferenceGroup(preferences, preference).getPath('File', file);
        value = file;
    } catch (const VxCore::Error&) {
        throwPluginError(Fault::GenericFileError);
    }
}

// There has to be a log that goes to a file.
void writeLogFile(const CLxPreferences& preferences, const Preference& preference, const Variant& value)
{
    const FileSpecArg file(value);
    // The present state is needed twice: to decide whether a file may be set at all, and to send
    // the log target back unchanged. With the log on, "textFile" and "both" pass, while "metadata"
    // is refused; with the log off, every target is refused.
    const CLxHostDescriptor current = readPreferenceGroup(preferences, preference);
    const TypeID targetType = "saveHistoryToType";
    const TypeID target = current.getEnumeratedOfType("saveHistoryTo", targetType);
    if (!current.getBoolean("historyLog") || (target != TypeID("textFile") && target != TypeID("both")))
        throwError(Fault::Internal, "There is no log file: useHistoryLog or saveLogItems says so");

    // The path goes out in one object with the switch and the target. Those two repeat what was
    // just read, so a target of "both" stays "both".
    CLxHostDescriptor general;
    general.putBoolean("historyLog", true);
    general.putBoolean('Log ', true);
    general.putEnumerated("saveHistoryTo", targetType, target);
    general.putPath('File', file.value());
    writePreferenceGroup(preferences, preference, general);
}

}

// The table.

namespace {

// The first id serves to read a group and to address it in the set event; the second is the class
// of the object that carries the new values. They differ only for kHistory and kFileSaving: file
// settings are read under 'FlSP' but written in an object of class 'FlSv'.
constexpr PreferenceGroup kGeneral { 'GnrP', 'GnrP' };
constexpr PreferenceGroup kType { "typePreferences", "typePreferences" };
constexpr PreferenceGroup kInterface { "interfacePrefs", "interfacePrefs" };
constexpr PreferenceGroup kHistory { 'HstP', 'CHsP' };
constexpr PreferenceGroup kFileSaving { 'FlSP', 'FlSv' };
constexpr PreferenceGroup kDisplay { 'DspP', 'DspP' };
constexpr PreferenceGroup kTransparency { 'TrnP', 'TrnP' };
constexpr PreferenceGroup kUnits { 'UntP', 'UntP' };
constexpr PreferenceGroup kGuides { 'GdPr', 'GdPr' };
constexpr PreferenceGroup kCache { 'CchP', 'CchP' };

// Row order matters for reading. WINDOWS and APPLE are both written as 'SysP', and 'SysP' is read
// as WINDOWS because that row comes first, even after a script has written APPLE.
constexpr HostEnumValue kColorPickers[] = { { ColorPicker::OXBEL, 'Lmxk' }, { ColorPicker::WINDOWS, 'SysP' },
    { ColorPicker::APPLE, 'SysP' }, { ColorPicker::PLUGIN, 'PlgP' } };
// An id of 0 marks a value that the script enumeration has but this preference cannot take. Its
// row lets toHostValue succeed, so that putPreference can report an illegal argument instead of an
// internal error. BICUBIC goes out as 'Bcbc'; writing NONE ends in that error.
constexpr HostEnumValue kInterpolations[] = { { ResampleMethod::NONE, 0 },
    { ResampleMethod::NEARESTNEIGHBOR, 'Nrst' }, { ResampleMethod::BILINEAR, 'Blnr' },
    { ResampleMethod::BICUBIC, 'Bcbc' }, { ResampleMethod::BICUBICSHARPER, "bicubicSharper" },
    { ResampleMethod::BICUBICSMOOTHER, "bicubicSmoother" },
    { ResampleMethod::BICUBICAUTOMATIC, "bicubicAutomatic" }, { ResampleMethod::AUTOMATIC, 0 },
    { ResampleMethod::PRESERVEDETAILS, 0 } };
constexpr HostEnumValue kTextFontSizes[] = { { FontSize::SMALL, "preferSmallPaletteFontType" },
    { FontSize::MEDIUM, "preferMediumPaletteFontType" }, { FontSize::LARGE, "preferLargePaletteFontType" } };
constexpr HostEnumValue kSaveBehaviors[] = { { SaveBehavior::NEVERSAVE, 'QurN' },
    { SaveBehavior::ALWAYSSAVE, 'QurA' }, { SaveBehavior::ASKWHENSAVING, 'Qurl' } };
// The same three host ids as in kSaveBehaviors, but with the numbers of another script
// enumeration. A row must use the table that fits the enumeration named in its choice().
constexpr HostEnumValue kQueryStates[] = { { QueryStateType::ALWAYS, 'QurA' },
    { QueryStateType::ASK, 'Qurl' }, { QueryStateType::NEVER, 'QurN' } };
constexpr HostEnumValue kPaintingCursors[] = { { PaintingCursors::STANDARD, 'Std ' },
    { PaintingCursors::PRECISE, 'Prc ' }, { PaintingCursors::BRUSHSIZE, 'BrsS' } };
constexpr HostEnumValue kOtherCursors[] = { { OtherPaintingCursors::STANDARDOTHER, 'Std ' },
    { OtherPaintingCursors::PRECISEOTHER, 'Prc ' } };
constexpr HostEnumValue kGridSizes[] = { { GridSize::NONE, 'None' }, { GridSize::SMALL, 'Sml ' },
    { GridSize::MEDIUM, 'Mdim' }, { GridSize::LARGE, 'Lrg ' } };
constexpr HostEnumValue kRulerUnits[] = { { Units::PIXELS, 'RrPx' }, { Units::INCHES, 'RrIn' },
    { Units::CM, 'RrCm' }, { Units::MM, "rulerMm" }, { Units::POINTS, 'RrPt' }, { Units::PICAS, 'RrPi' },
    { Units::PERCENT, 'RrPr' } };
// Narrower than kRulerUnits, though both go with the type 'RlrU'. Should the editor report 'RrIn'
// for the type units, reading throws, since there is no row for it here.
constexpr HostEnumValue kTypeUnits[] = { { TypeUnits::PIXELS, 'RrPx' }, { TypeUnits::MM, "rulerMm" },
    { TypeUnits::POINTS, 'RrPt' } };
constexpr HostEnumValue kGuideStyles[] = { { GuideLineStyle::SOLID, 'Lns ' },
    { GuideLineStyle::DASHED, 'DshL' } };
constexpr HostEnumValue kGridStyles[] = { { GridLineStyle::SOLID, 'Lns ' }, { GridLineStyle::DASHED, 'DshL' },
    { GridLineStyle::DOTTED, 'Dts ' } };
// writeLogFile compares with "textFile" and "both" by name, so a change to these ids has to be
// made there as well.
constexpr HostEnumValue kLogTargets[] = { { SaveLogItemsType::METADATA, "metadata" },
    { SaveLogItemsType::LOGFILE, "textFile" }, { SaveLogItemsType::LOGFILEANDMETADATA, "both" } };
constexpr HostEnumValue kLogItems[] = { { EditLogItemsType::SESSIONONLY, "session" },
    { EditLogItemsType::CONCISE, "concise" }, { EditLogItemsType::DETAILED, "detailed" } };
// NONE has no row, so readFontPreviewSize and writeFontPreviewSize must deal with it before these
// rows are searched.
constexpr HostEnumValue kFontPreviewSizes[] = { { FontPreviewType::SMALL, 'Sml ' },
    { FontPreviewType::MEDIUM, 'Mdim' }, { FontPreviewType::LARGE, 'Lrg ' },
    { FontPreviewType::EXTRALARGE, "extraLarge" }, { FontPreviewType::HUGE, "huge" } };

// The value type selects the branch in getPreference and putPreference, which handle 'bool',
// 'long', 'doub' and 'enum'. A row of another type, such as 'alis', needs functions of its own,
// because those switches would pass it by without reading or putting a value.
constexpr MemberDescription setting(const char* name, int id, int valueType, HostKey key = {})
{
    return property(name, id, Kind::ReadWrite, valueType).host(key);
}
// The enumType is the script's enumeration and becomes the valueClass of the member. The editor's
// enumeration type is a separate thing, given in the type field of the row.
constexpr MemberDescription choice(const char* name, int id, int enumType, HostKey key)
{
    return property(name, id, Kind::ReadWrite, 'enum', enumType).host(key);
}

// Scripts may write the value, but it means nothing.
constexpr const char* kFormer = "setting it does nothing";
// Builds the argument holder from the value and drops it again, so nothing is sent to the editor.
template <class Holder> void onlyCheck(const CLxPreferences&, const Preference&, const Variant& value)
{
    Holder { value };
}
// These rows have no group, so they must not use the shared functions, which dereference it.
// Reading gives a fixed answer: pixelDoubling is true even after a script has written false.
template <bool is> constexpr Preference formerSwitch(const char* name, int id)
{
    return { .description = setting(name, id, 'bool').help(kFormer),
        .read = [](const CLxPreferences&, const Preference&, Variant& value) { value = is; },
        .write = onlyCheck<BoolArg> };
}

// A row gives the description, group, type or unit, value table, and read and write functions;
// what is left out takes the defaults of Preference. For gridSize, reading fetches the group
// 'TrnP', takes the enumeration under 'TrnG' and turns 'Sml ' into GridSize.SMALL. For maxRAMuse,
// writing 70 passes the range of 5 to 100 and puts 70 with the unit '#Prc' under 'MmrU', in an
// object of class 'CchP'. A plain 'long' or 'bool' needs no type, but a 'doub' row must name its
// unit, since it is put as a unit value.
constexpr Preference kPreferences[] = {
    { choice("colorPicker", 'CPkr', 'e360', 'Pckr'), &kGeneral, 'PckK', kColorPickers, readColorPicker,
        writeColorPicker },
    { choice("interpolation", 'Ipla', 'e175', 'IntM'), &kGeneral, 'Intp', kInterpolations },
    { setting("exportClipboard", 'Pr01', 'bool', 'ExpC'), &kGeneral },
    { setting("showToolTips", 'Pr03', 'bool', 'ShwT'), &kGeneral },
    { setting("keyboardZoomResizesWindows", 'Pr43', 'bool', 'RWOZ'), &kGeneral },
    { setting("autoUpdateOpenDocuments", 'Pr04', 'bool', 'AtUp'), &kGeneral },
    { setting("showAsianTextOptions", 'Pr05', 'bool', "showCJKFeatures"), &kType },
    { setting("beepWhenDone", 'Pr06', 'bool', 'BpWh'), &kGeneral },
    { setting("dynamicColorSliders", 'Pr07', 'bool', 'DnmC'), &kGeneral },
    formerSwitch<true>("savePaletteLocations", 'Pr08'),
    { setting("showEnglishFontNames", 'Pr09', 'bool', 'ShwE'), &kType },
    { setting("useShiftKeyForToolSwitch", 'Pr10', 'bool', 'ShKT'), &kGeneral },
    { choice("textFontSize", 'Pr57', 'UF00', "paletteEnhancedFontTypeKey"), &kInterface, "paletteFontType",
        kTextFontSizes },
    { setting("numberOfHistoryStates", 'Pr11', 'long', 'MxmS'), &kHistory },
    { setting("createFirstSnapshot", 'Pr39', 'bool', 'SnpI'), &kHistory },
    { setting("nonLinearHistory", 'Pr40', 'bool', 'NnLn'), &kHistory },
    { setting("smartQuotes", 'Pr41', 'bool', "smartQuotes"), &kType },
    { choice("imagePreviews", 'Pr12', 'e400', 'PrvQ'), &kFileSaving, 'QurS', kSaveBehaviors },
    { setting("iconPreview", 'IcPr', 'bool', 'PrvI'), &kFileSaving },
    { setting("fullSizePreview", 'FzPr', 'bool', 'PrvF'), &kFileSaving },
    { setting("macOSThumbnail", 'McTb', 'bool', 'PrvM'), &kFileSaving },
    // The editor decides about this itself.
    { setting("windowsThumbnail", 'WnTb', 'bool', 'PrvW'), &kFileSaving, {}, {}, readPreference,
        onlyCheck<BoolArg> },
    { choice("appendExtension", 'Pr13', 'e400', 'ExtQ'), &kFileSaving, 'QurS', kSaveBehaviors },
    { setting("useLowerCaseExtension", 'pSLc', 'bool', 'LwCs'), &kFileSaving },
    { setting("askBeforeSavingLayeredTIFF", 'Pr14', 'bool', "askLayeredTIFF"), &kFileSaving },
    { choice("maximizeCompatibility", 'pMxC', 'MX00', "maximizeCompatibility"), &kFileSaving, 'QurS',
        kQueryStates },
    { setting("recentFileListLength", 'Pr15', 'long', 'Rcnf'), &kFileSaving },
    { setting("colorChannelsInColor", 'Pr16', 'bool', 'Clrh'), &kDisplay },
    formerSwitch<true>("useDiffusionDither", 'Pr17'),
    formerSwitch<true>("pixelDoubling", 'Pr18'),
    { choice("paintingCursors", 'Pr19', 'e410', 'PntC'), &kDisplay, 'CrsK', kPaintingCursors },
    { choice("otherCursors", 'Pr20', 'e415', 'OthC'), &kDisplay, 'CrsK', kOtherCursors },
    { choice("gridSize", 'Pr21', 'e420', 'TrnG'), &kTransparency, 'TrnG', kGridSizes },
    formerSwitch<true>("useVideoAlpha", 'Pr23'),
    { setting("gamutWarningOpacity", 'Pr24', 'doub', 'Opct'), &kTransparency, '#Prc' },
    { choice("rulerUnits", 'Pr25', 'e440', 'RlrU')
            .help("stays for the scripts that the same editor runs later: put the old value back at the end"),
        &kUnits, 'RlrU', kRulerUnits },
    { choice("typeUnits", 'Pr26', 'e445', "typeUnits"), &kUnits, 'RlrU', kTypeUnits },
    { setting("columnWidth", 'Pr27', 'doub', 'ClmW'), &kUnits, '#Rlt' },
    { setting("columnGutter", 'Pr28', 'doub', 'GttW'), &kUnits, '#Rlt' },
    { choice("pointSize", 'Pr29', 'e450', 'ExcP'), &kUnits, {}, {}, readPointSize, writePointSize },
    { choice("guideStyle", 'Pr30', 'e464', 'GdsS'), &kGuides, 'GdGS', kGuideStyles },
    { choice("gridStyle", 'Pr31', 'e460', 'GrdS'), &kGuides, 'GdGS', kGridStyles },
    { setting("gridSubDivisions", 'Pr33', 'long', 'Grdn'), &kGuides },
    { setting("showSliceNumber", 'Pr34', 'bool', "showSliceNumbers"), &kGuides },
    formerSwitch<false>("useAdditionalPluginFolder", 'Pr42'),
    { .description = setting("additionalPluginFolder", 'Pr35', 'alis').help(kFormer),
        .read = [](const CLxPreferences&, const Preference&, Variant& value) { value = FileSpec(); },
        .write = onlyCheck<FileSpecArg> },
    { setting("imageCacheLevels", 'Pr37', 'long', 'NCch'), &kCache },
    formerSwitch<false>("imageCacheForHistograms", 'Pr38'),
    { setting("maxRAMuse", 'Pr44', 'long', 'MmrU').range(5, 100), &kCache, '#Prc' },
    { setting("useHistoryLog", 'Pr45', 'bool', "historyLog"), &kGeneral },
    { choice("saveLogItems", 'Pr46', 'Pr49', "saveHistoryTo"), &kGeneral, "saveHistoryToType", kLogTargets },
    { choice("editLogItems", 'Pr47', 'Pr53', "editLogItems"), &kGeneral, "editLogItemsType", kLogItems },
    { setting("saveLogItemsFile", 'Pr48', 'alis', 'File')
            .help("set useHistoryLog = true and saveLogItems = SaveLogItemsType.LOGFILE first"),
        &kGeneral, {}, {}, readLogFile, writeLogFile },
    { choice("fontPreviewSize", 'FP04', 'FP00', "fontPreviewsSize"), &kType, "fontPreviewsSize",
        kFontPreviewSizes, readFontPreviewSize, writeFontPreviewSize },
};

// Kept apart from the settings because it has no group or key in the editor: the getter ignores
// the preferences object and asks for the application object.
constexpr PropertyRow<CLxPreferences> kParent[] = {
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'capp').unlistedInTerminology(),
        [](CLxPreferences&, Variant& value) { value = CLxApplication::get(); } },
};

}

// The class machinery passes rows as untyped pointers, so these casts hold only as long as
// Preference rows are used in the class of CLxPreferences. Both functions return true whenever the
// row's function comes back; failures leave them as exceptions.
template <>
constexpr RowFunctions Plexa::kRowFunctions<Preference> = {
    .read =
        [](const void* row, VxCore::LiveObject& object, Variant& value) {
            const auto& preference = *static_cast<const Preference*>(row);
            // The row is handed to its own function because the shared ones serve many rows and
            // learn the group, key and type only from it.
            preference.read(static_cast<CLxPreferences&>(object), preference, value);
            return true;
        },
    .write =
        [](const void* row, VxCore::LiveObject& object, const Variant& value) {
            const auto& preference = *static_cast<const Preference*>(row);
            preference.write(static_cast<CLxPreferences&>(object), preference, value);
            return true;
        },
};

// The row tables are constexpr, so they are ready whenever this static object is constructed. It
// keeps the settings, the parent and the usual members in separate tables.
const TScriptClass<CLxPreferences> CLxPreferences::kClass(
    { "Preferences", "The settings that the user makes in the preferences dialog" }, kPreferences, kParent,
    kUsualMembers);
