#include "objectmodel/application/application.h"

#include "exposure/property_binding.h"
#include "objectmodel/actions/action_reference.h"
#include "objectmodel/actions/action_values.h"
#include "objectmodel/application/dialog_modes.h"
#include "objectmodel/application/host_window.h"
#include "objectmodel/application/playback.h"
#include "objectmodel/application/preferences.h"
#include "objectmodel/colors/solid_color.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/documents/documents.h"
#include "objectmodel/information/measurement_log.h"
#include "objectmodel/notifiers/notifier_store.h"
#include "objectmodel/notifiers/notifiers.h"
#include "objectmodel/options/command_options.h"
#include "objectmodel/text/font_list.h"
#include "objectmodel/text/text_fonts.h"
#include "standins/engine/localizer.h"

using namespace Plexa;
using VxCore::Variant;
using App = CLxApplication;

// The dialog modes belong to the process and to the job that it runs.

namespace {

DialogModes getDisplayDialogs(App&)
{
    return toScriptDialogMode(applicationDialogMode);
}

void setDisplayDialogs(App&, const Variant& value)
{
    applicationDialogMode = toHostDialogMode(EnumArg<DialogModes>(value).value());
}

DialogModes getPlaybackDialogs(App&)
{
    return toScriptDialogMode(Playback::current().dialogMode);
}

void setPlaybackDialogs(App&, const Variant& value)
{
    Playback::current().dialogMode = toHostDialogMode(EnumArg<DialogModes>(value).value());
}

void setColorSettings(App& application, const Variant& value)
{
    if (const auto* file = value.getFileSpec())
        application.changeColorSettings(*file);
    else if (const auto* name = value.getString())
        application.changeColorSettings(*name);
    else
        throwError(Fault::IllegalArgument, "Name or file expected");
}

// Whatever a script changes in a colour or in the parameters goes to the application.
template <FourCharID member, HostID which> void readColor(App& application, Variant& value)
{
    const auto color = application.getColor(which);
    attachAutostore(application, *color, member);
    value = color;
}

template <HostID which> void writeColor(App& application, const Variant& value)
{
    application.setColor(which, ObjectArg<CLxSolidColor>(value).get());
}

void readPlaybackParameters(App& application, Variant& value)
{
    const auto parameters = application.getPlaybackParameters();
    attachAutostore(application, *parameters, 'pbp ');
    value = parameters;
}

constexpr PropertyRow<App> kProperties[] = {
    { property("colorSettings", 'Cset', Kind::ReadWrite, '****')
            .names("color settings")
            .available(kListed, kAbsent, kListed),
        reading<&App::getColorSettings>, setColorSettings },
    { property("", 'CZCn', Kind::ReadOnly, 'utxt').names(nullptr, "ColorSettings").onlyInCom(),
        reading<&App::getColorSettings> },
    { property("activeDocument", 'pADc', Kind::ReadWrite, 'obj ', 'docu').names("current document"),
        reading<&App::getActiveDocument>, writingOrTypeError<&App::setActiveDocument> },
    { property("", 'pFmt', Kind::ReadOnly, 'bool').names("frontmost").onlyInTerminology() },
    { property("name", 'pnam', Kind::ReadOnly, 'utxt'),
        [](App&, Variant& value) { value = "Oxbel Lumivorex"; } },
    { property("path", 'pPth', Kind::ReadOnly, 'alis').notInTerminology(), reading<&App::getFolder> },
    { property("preferences", 'pPrf', Kind::ReadOnly, 'obj ', 'cPrf').names("settings"),
        [](App&, Variant& value) { value = CLxPreferences::get(); } },
    { property("scriptingVersion", 'pSvs', Kind::ReadOnly, 'utxt').names("scripting version"),
        [](App&, Variant& value) { value = "18.1.1"; } },
    { property("freeMemory", 'pFMM', Kind::ReadOnly, 'doub').names("free memory"),
        reading<&App::getFreeMemory> },
    { property("version", 'vers', Kind::ReadOnly, 'utxt'), reading<&App::getVersion> },
    { property("", 'pUVs', Kind::ReadWrite, 'bool').names(nullptr, "Visible").onlyInCom(),
        [](App&, Variant& value) { value = isHostWindowVisible(); },
        [](App&, const Variant& value) { setHostWindowVisible(BoolArg(value).value()); } },
    { property("displayDialogs", 'AUiL', Kind::ReadWrite, 'enum', 'e050').names("display dialogs"),
        reading<getDisplayDialogs>, setDisplayDialogs },
    { property("", 'FgCr', Kind::ReadWrite, '****').names("foreground color").onlyInTerminology() },
    { property("", 'BgCr', Kind::ReadWrite, '****').names("background color").onlyInTerminology() },
    { property("foregroundColor", 'fgCc', Kind::ReadWrite, 'objD', 'Cvlu')
            .unlistedInTerminology()
            .help("the color itself and no copy: begin another one with new SolidColor()"),
        readColor<'fgCc', 'FrgC'>, writeColor<'FrgC'> },
    { property("backgroundColor", 'bgCc', Kind::ReadWrite, 'objD', 'Cvlu').notInTerminology(),
        readColor<'bgCc', 'BckC'>, writeColor<'BckC'> },
    { property("playbackParameters", 'pbp ', Kind::ReadWrite, 'objD', 'ADtr').onlyInScripts(),
        readPlaybackParameters, writingOrTypeError<&App::setPlaybackParameters> },
    { property("playbackDisplayDialogs", 'pbdd', Kind::ReadWrite, 'enum', 'e050').onlyInScripts(),
        reading<getPlaybackDialogs>, setPlaybackDialogs },
    { property("notifiersEnabled", 'EN06', Kind::ReadWrite, 'bool').names("notifiers enabled"),
        [](App&, Variant& value) { value = NotifierStore::instance().isEnabled(); },
        [](App&, const Variant& value) { NotifierStore::instance().setEnabled(BoolArg(value).value()); } },
    { property("windowsFileTypes", 'wnft', Kind::ReadOnly, 'utxt').names("windows file types").list(),
        reading<&App::getWindowsFileTypes> },
    { property("macintoshFileTypes", 'mtft', Kind::ReadOnly, 'utxt').names("macintosh file types").list(),
        reading<&App::getMacintoshFileTypes> },
    { property("preferencesFolder", 'prfl', Kind::ReadOnly, 'alis')
            .names("preferences folder")
            .host("preferencesFolder") },
    { property("locale", 'lcal', Kind::ReadOnly, 'utxt'),
        [](App&, Variant& value) { value = VxCore::Localizer::currentLocale(); } },
    { elements("documents", 'docu', 'cDCs'),
        [](App& application, Variant& value) { value = CLxDocuments::create(&application); } },
    { elements("fonts", 'cFnt', 'cFCl'),
        [](App& application, Variant& value) { value = CLxTextFonts::forApplication(&application); } },
    { elements("notifiers", 'EN02', 'EN01'),
        [](App& application, Variant& value) { value = CLxNotifiers::create(&application); } },
    { property("scriptingBuildDate", 'sbld', Kind::ReadOnly, 'utxt').names("scripting build date"),
        [](App&, Variant& value) { value = "Apr 25 2017 00:46:55"; } },
    { property("recentFiles", 'rcfl', Kind::ReadOnly, 'alis').names("recent files").list(),
        reading<&App::getRecentFiles> },
    { property("build", 'Bild', Kind::ReadOnly, 'utxt').host("buildNumber") },
    { property("systemInformation", 'SysI', Kind::ReadOnly, 'utxt')
            .names("system information")
            .host("systemInfo") },
    { property("measurementLog", 'ML03', Kind::ReadOnly, 'obj ', 'ML04').notInTerminology(),
        [](App&, Variant& value) { value = CLxMeasurementLog::get(); } },
    { property("currentTool", 'cTol', Kind::ReadWrite, 'utxt').names("current tool"),
        reading<&App::getCurrentTool>, writingOrTypeError<&App::setCurrentTool> },
    { property("", 'CZCm', Kind::ReadOnly, 'utxt')
            .names(nullptr, "WinColorSettings")
            .available(kAbsent, kUnlisted, kAbsent),
        reading<&App::getColorSettings> },
};

}

// The parameters of the methods.

namespace {

constexpr ParameterDescription kFile[] = { parameter("File", 0, 'fss ') };
constexpr ParameterDescription kKey[] = { parameter("Key", 0, 'utxt') };
constexpr ParameterDescription kName[] = { parameter("Name", 0, 'utxt') };
constexpr ParameterDescription kTool[] = { parameter("Tool", 0, 'utxt') };
constexpr ParameterDescription kTypeID[] = { parameter("TypeID", 0, 'long') };

constexpr ParameterDescription kStyleThumbnail[] = {
    parameter("File", 0, 'fss '),
    parameter("Dest", 0, 'fss '),
    parameter("ThumbnailSize", 0, 'long').optional(),
    parameter("BackgroundValue", 0, 'doub').optional(),
};
constexpr ParameterDescription kTextThumbnail[] = {
    parameter("Dest", 0, 'fss '),
    parameter("Text", 0, 'utxt').optional(),
    parameter("Font", 0, 'utxt').optional(),
    parameter("Size", 0, 'long').optional(),
    parameter("Color", 0, 'objD', 'Cvlu').optional(),
};

constexpr ParameterDescription kProgressText[] = { parameter("ProgressString", 0, 'utxt') };
constexpr ParameterDescription kProgress[] = { parameter("ProgressString", 0, 'utxt'),
    parameter("JavaScriptString", 0, 'utxt') };
constexpr ParameterDescription kProgressTask[] = { parameter("TaskLength", 0, 'doub'),
    parameter("JavaScriptString", 0, 'utxt') };
constexpr ParameterDescription kProgressSegment[] = {
    parameter("SegmentLength", 0, 'long'),
    parameter("Done", 0, 'long'),
    parameter("Total", 0, 'long'),
    parameter("JavaScriptString", 0, 'utxt'),
};
constexpr ParameterDescription kProgressPart[] = { parameter("Index", 0, 'long'),
    parameter("Limit", 0, 'long'), parameter("JavaScriptString", 0, 'utxt') };
constexpr ParameterDescription kProgressUpdate[] = { parameter("Done", 0, 'long'),
    parameter("Total", 0, 'long') };

constexpr ParameterDescription kAction[] = { parameter("Action", '----', 'utxt'),
    parameter("From", 'from', 'utxt') };
constexpr ParameterDescription kPurge[] = { parameter("Target", '----', 'enum', 'e150') };

constexpr ParameterDescription kScriptText[] = {
    parameter("JavaScriptCode", 0, 'utxt'),
    parameter("Arguments", 0, '****').list().optional(),
    parameter("ExecutionMode", 0, 'enum', 'e940').optional("NEVER"),
};
constexpr ParameterDescription kScriptFile[] = {
    parameter("JavaScriptFile", 0, 'fss '),
    parameter("Arguments", 0, '****').list().optional(),
    parameter("ExecutionMode", 0, 'enum', 'e940').optional("NEVER"),
};

constexpr ParameterDescription kCustomOptions[] = {
    parameter("Key", 0, 'utxt'),
    parameter("CustomObject", 0, 'objD', 'ADtr'),
    parameter("Persistent", 0, 'bool').optional("true"),
};
constexpr ParameterDescription kMenuItem[] = { parameter("MenuID", 0, 'long') };
constexpr ParameterDescription kSystemCall[] = { parameter("CallString", 0, 'utxt') };
constexpr ParameterDescription kPlay[] = {
    parameter("EventID", 0, 'long'),
    parameter("Descriptor", 0, 'objD', 'ADtr').optional(),
    parameter("DisplayDialogs", 0, 'enum', 'e050').optional(),
};
constexpr ParameterDescription kReference[] = { parameter("Reference", 0, 'objD', 'ARfr') };
constexpr ParameterDescription kStringID[] = { parameter("StringID", 0, 'utxt') };
constexpr ParameterDescription kCharID[] = { parameter("CharID", 0, 'utxt') };
constexpr ParameterDescription kColorSettings[] = { parameter("Name", 0, 'utxt').optional(),
    parameter("File", 0, 'fss ').optional() };
constexpr ParameterDescription kColorPicker[] = { parameter("PickForeground", 0, 'bool').optional("true") };
constexpr ParameterDescription kStrings[] = { parameter("FirstString", 0, 'utxt'),
    parameter("SecondString", 0, 'utxt') };

constexpr ParameterDescription kDocument[] = { parameter("Document", '----', 'fss ') };
constexpr ParameterDescription kOpen[] = {
    parameter("Document", '----', 'fss '),
    parameter("As", 0, '****').optional(),
    parameter("AsSmartObject", 'asso', 'bool').optional("false"),
};

constexpr ParameterDescription kInputFiles = parameter("InputFiles", 'PDF2', 'fss ').list();
constexpr ParameterDescription options(int optionsClass)
{
    return parameter("Options", 'FmOp', 'objD', optionsClass).optional();
}
constexpr ParameterDescription kPhotoGallery[] = { parameter("InputFolder", 'PG35', '****'),
    parameter("OutputFolder", 'PG36', 'fss '), options('PG95') };
constexpr ParameterDescription kPresentation[] = { kInputFiles, parameter("OutputFile", 'PDF3', 'fss '),
    options('PDF4') };
constexpr ParameterDescription kPanojoin[] = { kInputFiles };
constexpr ParameterDescription kContactSheet[] = { kInputFiles, options('CS01') };
constexpr ParameterDescription kPicturePackage[] = { kInputFiles, options('PP01') };
constexpr ParameterDescription kBatch[] = { kInputFiles, parameter("Action", '----', 'utxt'),
    parameter("From", 'from', 'utxt'), options('BT02') };

// The format may be an object or an enumeration value.
void open(App& application, const VxCore::BasicArray& arguments, VxCore::Variant& document)
{
    const FileSpecArg file(arguments, 0);
    const VariantArg format(arguments, 1, kOptional);
    const BoolArg asSmartObject(arguments, 2, kOptional);
    application.openDocument(file.value(), format.get(), asSmartObject.valueOr(false));
    document = application.getActiveDocument();
}

// The input may be of several kinds.
void makePhotoGallery(App& application, const VxCore::BasicArray& arguments, VxCore::Variant& message)
{
    const VariantArg input(arguments, 0);
    const FileSpecArg outputFolder(arguments, 1);
    const ParameterValue<std::optional<CLxGalleryOptions*>> options(arguments, 2);
    message = application.makePhotoGallery(*input.get(), outputFolder.value(), options.get());
}

// Only in the terminology, and not carried out.
constexpr MemberDescription terminologyCommand(const char* name, int id)
{
    return method("", id).names(name).onlyInTerminology();
}

constexpr MethodRow<App> kMethods[] = {
    { method("toolSupportsBrushes", 'TlBr', kTool).onlyInScripts().returns('bool'),
        bind<&App::toolSupportsBrushes> },
    { method("saveToolBrushToFile", 'SvBF', kFile).onlyInScripts(), bind<&App::saveToolBrushToFile> },
    { method("applyToolBrushFromFile", 'ApBf', kFile).onlyInScripts(), bind<&App::applyToolBrushFromFile> },
    { method("thumbnailStyleFile", 'TbSF', kStyleThumbnail).onlyInScripts(), bind<&App::thumbnailStyleFile> },
    { method("thumbnailText", 'TbTx', kTextThumbnail).onlyInScripts(), bind<&App::thumbnailText> },
    { method("doProgress", 'PrDo', kProgress).onlyInScripts(), bind<&App::doProgress> },
    { method("doForcedProgress", 'PrDF', kProgress).onlyInScripts(), bind<&App::doForcedProgress> },
    { method("changeProgressText", 'PrCt', kProgressText).onlyInScripts(), bind<&App::changeProgressText> },
    { method("doProgressTask", 'PrDt', kProgressTask).onlyInScripts().returns('bool'),
        bind<&App::doProgressTask> },
    { method("doProgressSegmentTask", 'PrSg', kProgressSegment).onlyInScripts().returns('bool'),
        bind<&App::doProgressSegmentTask> },
    { method("doProgressSubTask", 'PrSb', kProgressPart).onlyInScripts().returns('bool'),
        bind<&App::doProgressSubTask> },
    { method("updateProgress", 'PrUp', kProgressUpdate).onlyInScripts().returns('bool'),
        bind<&App::updateProgress> },
    { method("togglePalettes", 'TglP').onlyInScripts(), bind<&App::togglePalettes> },
    { method("doAction", 'DoAc', kAction).names("do action"), bind<&App::doAction> },
    { method("purge", 'Purg', kPurge), bind<&App::purge> },
    { method("", 'DjxW', kScriptText).names(nullptr, "DoJavaScript").onlyInCom().returns('utxt'),
        bind<&App::doJavaScript> },
    { method("", 'DjfW', kScriptFile).names(nullptr, "DoJavaScriptFile").onlyInCom().returns('utxt'),
        bind<&App::doJavaScriptFile> },
    { method("bringToFront", 'BRTF').onlyInScripts(), bind<&App::bringToFront> },
    { method("", 'quit').names("quit", "Quit").available(kListed, kListed, kAbsent), bind<&App::quit> },
    { method("refresh", 'Rfsh'), bind<&App::refresh> },
    { method("refreshFonts", 'RfFL').onlyInScripts(),
        [](App&, const VxCore::BasicArray&, Variant&) { refreshFontList(); } },
    { method("putCustomOptions", 'pcop', kCustomOptions)
            .onlyInScripts()
            .help("they stay for later runs, unless persistent is false"),
        bind<&App::putCustomOptions> },
    { method("getCustomOptions", 'gcop', kKey)
            .onlyInScripts()
            .returns('objD', 'ADtr')
            .help("fails for a key that is not there"),
        bind<&App::getCustomOptions> },
    { method("eraseCustomOptions", 'ecop', kKey).onlyInScripts(), bind<&App::eraseCustomOptions> },
    { method("featureEnabled", 'ften', kName).names("feature enabled").returns('bool'),
        bind<&App::featureEnabled> },
    { method("runMenuItem", 'RMnu', kMenuItem).onlyInScripts(), bind<&App::runMenuItem> },
    { method("system", 'SysC', kSystemCall).onlyInScripts().returns('long'), bind<&App::system> },
    { method("executeAction", 'Play', kPlay).notInTerminology().returns('objD', 'ADtr'),
        bind<&App::executeAction> },
    { method("executeActionGet", 'AGet', kReference).notInTerminology().returns('objD', 'ADtr'),
        bind<&App::executeActionGet> },
    { method("stringIDToTypeID", 'Ar01', kStringID).notInTerminology().returns('long'),
        bind<&App::stringIDToTypeID> },
    { method("typeIDToStringID", 'Ar02', kTypeID).notInTerminology().returns('utxt'),
        bind<&App::typeIDToStringID> },
    { method("charIDToTypeID", 'Ar03', kCharID).notInTerminology().returns('long'),
        bind<&App::charIDToTypeID> },
    { method("typeIDToCharID", 'Ar04', kTypeID).notInTerminology().returns('utxt'),
        bind<&App::typeIDToCharID> },
    { method("beep", 'Beep').onlyInScripts(), bind<&App::beep> },
    { method("", 'ChCz', kColorSettings).names(nullptr, "ChangeColorSettings").onlyInCom(),
        bind<&App::changeNamedColorSettings> },
    { method("isQuicktimeAvailable", 'QTCk').onlyInScripts().returns('bool'),
        bind<&App::isQuicktimeAvailable> },
    { method("showColorPicker", 'SHCp', kColorPicker).onlyInScripts().returns('bool'),
        bind<&App::showColorPicker> },
    { method("compareWithNumbers", 'cwno', kStrings).onlyInScripts().returns('long'),
        bind<&App::compareWithNumbers> },

    { method("load", 'LdSl', kDocument), bind<&App::load> },
    { method("open", 'LxCO', kOpen)
            .unlistedInTerminology()
            .returns('obj ', 'docu')
            .help("a file that is already open gives its document with all changes, not what is on the disk"),
        open },
    { method("openDialog", 'lxop').names("Lumivorex open dialog").returns('alis').list(),
        bind<&App::openDialog> },
    { method("makePhotoGallery", 'wwpg', kPhotoGallery).names("create photo gallery").returns('utxt'),
        makePhotoGallery },
    { method("makePDFPresentation", 'PDF1', kPresentation).names("create PDF presentation").returns('utxt'),
        bind<&App::makePDFPresentation> },
    { method("makePanojoin", 'ptmg', kPanojoin).names("create panojoin").returns('utxt'),
        bind<&App::makePanojoin> },
    { method("makeContactSheet", 'CTSH', kContactSheet).names("create contact sheet").returns('utxt'),
        bind<&App::makeContactSheet> },
    { method("makePicturePackage", 'PTPK', kPicturePackage).names("create picture package").returns('utxt'),
        bind<&App::makePicturePackage> },
    { method("batch", 'BT01', kBatch).returns('utxt'), bind<&App::batch> },

    { terminologyCommand("clear", 'delo') },
    { terminologyCommand("copy", 'copy') },
    { terminologyCommand("copy merged", 'kMrg') },
    { terminologyCommand("cut", 'cut ') },
    { terminologyCommand("paste", 'past') },
    { terminologyCommand("open", 'odoc') },
    { terminologyCommand("print", 'pdoc') },
    { terminologyCommand("do javascript", 'DjxM') },
    { terminologyCommand("convert color", 'CvCl') },
    { terminologyCommand("web safe color", 'FWcl') },
    { terminologyCommand("equal colors", 'ClEq') },
};

const TScriptClass<App> kClass(
    { "Application", "The Lumivorex application" }, kProperties, kMethods, kUsualMembers);

}

CLxApplication::CLxApplication()
    : TProxyBase(kClass)
{
    setApplicationObject(this);
}

CLxApplication* CLxApplication::get()
{
    static auto* application = new CLxApplication;
    return application;
}

CLxApplication* getApplicationObject()
{
    return CLxApplication::get();
}

void CLxApplication::addTarget(CLxHostReference& reference) const
{
    reference.putTarget(classID);
}
