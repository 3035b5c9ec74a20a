#include "objectmodel/application/preference_table.h"

#include "exposure/class_dictionary.h"
#include "exposure/script_enums.h"
#include "objectmodel/application/preferences.h"
#include <algorithm>
#include <array>

using namespace Plexa;

namespace {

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

constexpr HostEnumValue kColorPickers[] = { { ColorPicker::OXBEL, 'Lmxk' }, { ColorPicker::WINDOWS, 'SysP' },
    { ColorPicker::APPLE, 'SysP' }, { ColorPicker::PLUGIN, 'PlgP' } };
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
constexpr HostEnumValue kTypeUnits[] = { { TypeUnits::PIXELS, 'RrPx' }, { TypeUnits::MM, "rulerMm" },
    { TypeUnits::POINTS, 'RrPt' } };
constexpr HostEnumValue kGuideStyles[] = { { GuideLineStyle::SOLID, 'Lns ' },
    { GuideLineStyle::DASHED, 'DshL' } };
constexpr HostEnumValue kGridStyles[] = { { GridLineStyle::SOLID, 'Lns ' }, { GridLineStyle::DASHED, 'DshL' },
    { GridLineStyle::DOTTED, 'Dts ' } };
constexpr HostEnumValue kLogTargets[] = { { SaveLogItemsType::METADATA, "metadata" },
    { SaveLogItemsType::LOGFILE, "textFile" }, { SaveLogItemsType::LOGFILEANDMETADATA, "both" } };
constexpr HostEnumValue kLogItems[] = { { EditLogItemsType::SESSIONONLY, "session" },
    { EditLogItemsType::CONCISE, "concise" }, { EditLogItemsType::DETAILED, "detailed" } };
constexpr HostEnumValue kFontPreviewSizes[] = { { FontPreviewType::SMALL, 'Sml ' },
    { FontPreviewType::MEDIUM, 'Mdim' }, { FontPreviewType::LARGE, 'Lrg ' },
    { FontPreviewType::EXTRALARGE, "extraLarge" }, { FontPreviewType::HUGE, "huge" } };

constexpr MemberDescription setting(const char* name, int id, int valueType, HostKey key = {})
{
    return property(name, id, Kind::ReadWrite, valueType).host(key);
}
constexpr MemberDescription choice(const char* name, int id, int enumType, HostKey key)
{
    return property(name, id, Kind::ReadWrite, 'enum', enumType).host(key);
}

constexpr Preference kPreferences[] = {
    { choice("colorPicker", 'CPkr', 'e360', 'Pckr'), &kGeneral, 'PckK', kColorPickers },
    { choice("interpolation", 'Ipla', 'e175', 'IntM'), &kGeneral, 'Intp', kInterpolations },
    { setting("exportClipboard", 'Pr01', 'bool', 'ExpC'), &kGeneral },
    { setting("showToolTips", 'Pr03', 'bool', 'ShwT'), &kGeneral },
    { setting("keyboardZoomResizesWindows", 'Pr43', 'bool', 'RWOZ'), &kGeneral },
    { setting("autoUpdateOpenDocuments", 'Pr04', 'bool', 'AtUp'), &kGeneral },
    { setting("showAsianTextOptions", 'Pr05', 'bool', "showCJKFeatures"), &kType },
    { setting("beepWhenDone", 'Pr06', 'bool', 'BpWh'), &kGeneral },
    { setting("dynamicColorSliders", 'Pr07', 'bool', 'DnmC'), &kGeneral },
    { setting("savePaletteLocations", 'Pr08', 'bool') },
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
    { setting("windowsThumbnail", 'WnTb', 'bool', 'PrvW'), &kFileSaving },
    { choice("appendExtension", 'Pr13', 'e400', 'ExtQ'), &kFileSaving, 'QurS', kSaveBehaviors },
    { setting("useLowerCaseExtension", 'pSLc', 'bool', 'LwCs'), &kFileSaving },
    { setting("askBeforeSavingLayeredTIFF", 'Pr14', 'bool', "askLayeredTIFF"), &kFileSaving },
    { choice("maximizeCompatibility", 'pMxC', 'MX00', "maximizeCompatibility"), &kFileSaving, 'QurS',
        kQueryStates },
    { setting("recentFileListLength", 'Pr15', 'long', 'Rcnf'), &kFileSaving },
    { setting("colorChannelsInColor", 'Pr16', 'bool', 'Clrh'), &kDisplay },
    { setting("useDiffusionDither", 'Pr17', 'bool') },
    { setting("pixelDoubling", 'Pr18', 'bool') },
    { choice("paintingCursors", 'Pr19', 'e410', 'PntC'), &kDisplay, 'CrsK', kPaintingCursors },
    { choice("otherCursors", 'Pr20', 'e415', 'OthC'), &kDisplay, 'CrsK', kOtherCursors },
    { choice("gridSize", 'Pr21', 'e420', 'TrnG'), &kTransparency, 'TrnG', kGridSizes },
    { setting("useVideoAlpha", 'Pr23', 'bool') },
    { setting("gamutWarningOpacity", 'Pr24', 'doub', 'Opct'), &kTransparency, '#Prc' },
    { choice("rulerUnits", 'Pr25', 'e440', 'RlrU'), &kUnits, 'RlrU', kRulerUnits },
    { choice("typeUnits", 'Pr26', 'e445', "typeUnits"), &kUnits, 'RlrU', kTypeUnits },
    { setting("columnWidth", 'Pr27', 'doub', 'ClmW'), &kUnits, '#Rlt' },
    { setting("columnGutter", 'Pr28', 'doub', 'GttW'), &kUnits, '#Rlt' },
    { choice("pointSize", 'Pr29', 'e450', 'ExcP'), &kUnits },
    { choice("guideStyle", 'Pr30', 'e464', 'GdsS'), &kGuides, 'GdGS', kGuideStyles },
    { choice("gridStyle", 'Pr31', 'e460', 'GrdS'), &kGuides, 'GdGS', kGridStyles },
    { setting("gridSubDivisions", 'Pr33', 'long', 'Grdn'), &kGuides },
    { setting("showSliceNumber", 'Pr34', 'bool', "showSliceNumbers"), &kGuides },
    { setting("useAdditionalPluginFolder", 'Pr42', 'bool') },
    { setting("additionalPluginFolder", 'Pr35', 'alis') },
    { setting("imageCacheLevels", 'Pr37', 'long', 'NCch'), &kCache },
    { setting("imageCacheForHistograms", 'Pr38', 'bool') },
    { setting("maxRAMuse", 'Pr44', 'long', 'MmrU').range(5, 100), &kCache, '#Prc' },
    { setting("useHistoryLog", 'Pr45', 'bool', "historyLog"), &kGeneral },
    { choice("saveLogItems", 'Pr46', 'Pr49', "saveHistoryTo"), &kGeneral, "saveHistoryToType", kLogTargets },
    { choice("editLogItems", 'Pr47', 'Pr53', "editLogItems"), &kGeneral, "editLogItemsType", kLogItems },
    { setting("saveLogItemsFile", 'Pr48', 'alis', 'File'), &kGeneral },
    { choice("fontPreviewSize", 'FP04', 'FP00', "fontPreviewsSize"), &kType, "fontPreviewsSize",
        kFontPreviewSizes },
};

constexpr auto kMembers = [] {
    const MemberDescription common[] = {
        property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'capp').available(4, 1, 1),
        kApplicationMember,
        kBestTypeMember,
        kDefaultTypeMember,
        kClassMember,
        kTypenameMember,
    };
    std::array<MemberDescription, std::size(kPreferences) + std::size(common)> members;
    auto place = members.begin();
    for (const Preference& preference : kPreferences)
        *place++ = preference.description;
    std::copy(std::begin(common), std::end(common), place);
    return members;
}();

}

constexpr ClassDescription kPreferencesClass { "Preferences", CLxPreferences::classID,
    CLxPreferences::kClassNumber, kMembers };
namespace {

const ClassEntry kEntry(kPreferencesClass);

}

const Preference* findPreference(FourCharID id)
{
    const auto* found =
        std::ranges::find(kPreferences, id, [](const auto& row) { return row.description.id; });
    return found == std::end(kPreferences) ? nullptr : found;
}
