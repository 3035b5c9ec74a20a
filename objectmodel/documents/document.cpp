/*
 * Describes an open document to scripts, COM and the terminology. The tables give the members
 * their ids, names and visibility and, where there is something to carry out, the function for it;
 * kClass joins them and goes to the constructor. Small adapters stand between a table and
 * CLxDocument where a getter or method cannot be bound directly, as for lengths, saveAs and print.
 * The document is known by its id alone, which also leads to its parts and names it to the host.
 */
#include "objectmodel/documents/document.h"

#include "exposure/property_binding.h"
#include "objectmodel/application/application.h"
#include "objectmodel/documents/channel.h"
#include "objectmodel/documents/channels.h"
#include "objectmodel/documents/history_state.h"
#include "objectmodel/documents/history_states.h"
#include "objectmodel/documents/selection.h"
#include "objectmodel/information/document_info.h"
#include "objectmodel/information/document_print_settings.h"
#include "objectmodel/information/measurement_scale.h"
#include "objectmodel/information/xmp_metadata.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/art_layers.h"
#include "objectmodel/layers/layer_comps.h"
#include "objectmodel/layers/layer_sets.h"
#include "objectmodel/layers/layers.h"
#include "objectmodel/marks/color_samplers.h"
#include "objectmodel/marks/count_items.h"
#include "objectmodel/marks/guides.h"
#include "objectmodel/options/document_conversion_options.h"
#include "objectmodel/options/export_options.h"
#include "objectmodel/paths/path_items.h"

using namespace Plexa;
using VxCore::BasicArray;
using VxCore::Variant;
using Doc = CLxDocument;

namespace {

// The caller says in which unit it wants a length by the value that the result has before.
template <auto Getter> void readLength(Doc& document, Variant& value)
{
    // The value is input and output at once, so its unit has to be taken before the result
    // overwrites it. If it holds a length in centimetres, the getter is handed a length with that
    // unit.
    VxCore::UnitValue length;
    copyUnitOf(value, length);
    (document.*Getter)(length);
    value = length;
}

// A part that has one object for each document.
template <class Part> LiveRef<Part> partOf(Doc& document)
{
    // Fits a part whose whole key is the document's id, such as the info or the selection. A part
    // that is made in another way needs its own reader, as xmpMetadata has.
    return Part::getOrCreate(document.getDocumentID());
}

// The document plays no role, as there is one application for them all. The parameter is there to
// give the function the form that reading takes.
LiveRef<CLxApplication> parentOf(Doc&)
{
    return CLxApplication::get();
}

// There are three sorts of row. One with a reader calls it, and one with host() and no reader
// names the key under which the host has the value, as name does with 'Ttl '. The last two rows
// have neither and only list a name in the terminology. A null reader, as for pixelAspectRatio,
// keeps the writer in its place behind it. A row that is ReadWrite needs a writer. Collections
// come from elements(), which takes the id of the element and then that of the collection.
constexpr PropertyRow<Doc> kProperties[] = {
    { property("name", 'pnam', Kind::ReadOnly, 'utxt').host('Ttl ') },
    { property("id", 'ID  ', Kind::ReadOnly, 'long').names("id", "id").host('DocI') },
    { property("width", 'Wdth', Kind::ReadOnly, 'Ulen'), readLength<&Doc::getWidth> },
    { property("height", 'Hght', Kind::ReadOnly, 'Ulen'), readLength<&Doc::getHeight> },
    { property("resolution", 'ResL', Kind::ReadOnly, 'doub').host('Rslt') },
    { property("mode", 'OMde', Kind::ReadOnly, 'enum', 'e080'), reading<&Doc::getMode> },
    { property("bitsPerChannel", 'DBch', Kind::ReadWrite, 'enum', 'e815').names("bits per channel"),
        reading<&Doc::getBitsPerChannel>, writingOrInternalError<&Doc::setBitsPerChannel> },
    { property("colorProfileType", 'DcpT', Kind::ReadWrite, 'enum', 'e090').names("color profile kind"),
        reading<&Doc::getColorProfileType>, writingOrInternalError<&Doc::setColorProfileType> },
    { property("colorProfileName", 'DcpN', Kind::ReadWrite, 'utxt')
            .names("color profile name")
            .help("cannot be read while colorProfileType is NONE"),
        reading<&Doc::getColorProfileName>, writingOrInternalError<&Doc::setColorProfileName> },
    { property("pixelAspectRatio", 'Di26', Kind::ReadWrite, 'doub')
            .names("pixel aspect ratio")
            .host("pixelScaleFactor"),
        nullptr, writingOrInternalError<&Doc::setPixelAspectRatio> },
    { property("quickMaskMode", 'QMMd', Kind::ReadWrite, 'bool').names("quick mask mode").host('QucM'),
        nullptr, writingOrInternalError<&Doc::setQuickMaskMode> },
    { property("fullName", 'Dpth', Kind::ReadOnly, 'alis').names("file path"), reading<&Doc::getFullName> },
    { property("path", 'DPth', Kind::ReadOnly, 'alis')
            .notInTerminology()
            .help("fails until the document has been saved, as fullName and save() do"),
        reading<&Doc::getPath> },
    { property("saved", 'DSvd', Kind::ReadOnly, 'bool')
            .notInTerminology()
            .help("true for a new document, too, until it is changed; showing or hiding a layer leaves it "
                  "true and is no step of the history, so call save() in any case"),
        reading<&Doc::isSaved> },
    { property("managed", 'dMgd', Kind::ReadOnly, 'bool'), reading<&Doc::isManaged> },
    { property("histogram", 'Hist', Kind::ReadOnly, 'long').list(), reading<&Doc::getHistogram> },
    { kIndexMember, reading<&Doc::getIndex> },

    { property("backgroundLayer", 'DbLr', Kind::ReadOnly, 'obj ', 'cCLr')
            .names("background layer")
            .help("fails with \"No such element\" when there is none"),
        reading<&Doc::getBackgroundLayer> },
    { property("activeLayer", 'crLr', Kind::ReadWrite, 'obj ', 'cLyr').names("current layer"),
        reading<&Doc::getActiveLayer>, writingOrInternalError<&Doc::setActiveLayer> },
    { property("activeChannels", 'DCnl', Kind::ReadWrite, 'obj ', 'cCHn').names("current channels").list(),
        reading<&Doc::getActiveChannels>, writingOrInternalError<&Doc::setActiveChannels> },
    { property("componentChannels", 'CCps', Kind::ReadOnly, 'obj ', 'cCHn')
            .names("component channels")
            .list(),
        reading<&Doc::getComponentChannels> },
    { property("activeHistoryState", 'DChs', Kind::ReadWrite, 'obj ', 'cHst')
            .names("current history state")
            .help("an earlier one undoes what came after it; preferences.numberOfHistoryStates says how many "
                  "are kept"),
        reading<&Doc::getActiveHistoryState>, writingOrInternalError<&Doc::setActiveHistoryState> },
    { property("activeHistoryBrushSource", 'DCbr', Kind::ReadWrite, 'obj ', 'cHst')
            .names("current history brush source"),
        reading<&Doc::getActiveHistoryBrushSource>,
        writingOrInternalError<&Doc::setActiveHistoryBrushSource> },

    { property("info", 'Dinf', Kind::ReadOnly, 'obj ', 'cDnf'), reading<partOf<CLxDocumentInfo>> },
    { property("printSettings", 'dPSt', Kind::ReadOnly, 'obj ', 'PSet').onlyInScripts(),
        reading<partOf<CLxDocumentPrintSettings>> },
    { property("selection", 'sele', Kind::ReadOnly, 'obj ', 'csel')
            .help(
                "works only while the document is active, as guides, historyStates and what is in pathItems"),
        reading<partOf<CLxSelection>> },
    { property("xmpMetadata", 'cXMd', Kind::ReadOnly, 'obj ', 'cXMd').names("XMP metadata"),
        [](Doc& document, Variant& value) {
            // Made by forDocument instead of getOrCreate, so partOf does not fit here.
            value = CLxXMPMetadata::forDocument(document.getDocumentID());
        } },
    { property("measurementScale", 'cMSc', Kind::ReadOnly, 'obj ', 'cMSc').names("measurement scale"),
        reading<partOf<CLxMeasurementScale>> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'capp').unlistedInTerminology(), reading<parentOf> },

    { elements("layers", 'cLyr', 'cLCs'), reading<CLxLayers::forDocument> },
    { elements("layerSets", 'cLZt', 'cLzC').names("layer sets"), reading<CLxLayerSets::forDocument> },
    { elements("artLayers", 'cCLr', 'cAlC').names("art layers"), reading<CLxArtLayers::forDocument> },
    { elements("layerComps", 'LC01', 'LC00').names("layer comps"), reading<CLxLayerComps::forDocument> },
    { elements("channels", 'cCHn', 'cChC'), reading<CLxChannels::create> },
    { elements("guides", 'cGid', 'cGCo').onlyInScripts(), reading<CLxGuides::create> },
    { elements("countItems", 'CT03', 'CT04').names("count items"), reading<CLxCountItems::create> },
    { elements("colorSamplers", 'CSS0', 'CSS4').names("color samplers"), reading<CLxColorSamplers::create> },
    { elements("historyStates", 'cHst', 'cHsC').names("history states"), reading<CLxHistoryStates::create> },
    { elements("pathItems", 'PT03', 'PT01').names("path items"), reading<CLxPathItems::create> },

    { property("", 'Dmdf', Kind::ReadOnly, 'bool').names("modified").onlyInTerminology() },
    { property("", 'DiFl', Kind::ReadOnly, 'enum', 'e110').names("initial fill").onlyInTerminology() },
};

}

// The parameters of the methods.

namespace {

// The parameters stand in the order in which the bound function takes them, here as in the lists
// that follow. If one is moved or added, the function has to change with it.
constexpr ParameterDescription kClose[] = {
    parameter("Saving", 'savo', 'enum', 'savo').optional("PromptToSaveChanges")
};
// Defaults are given as text, whatever the type: "true" for a boolean here, "0" for a number in
// kCrop. BlackPointCompensation may be left out too, but has no default in its description.
constexpr ParameterDescription kConvertProfile[] = {
    parameter("DestinationProfile", 'DsPf', 'utxt'),
    parameter("Intent", 'Itnt', 'enum', 'e130'),
    parameter("BlackPointCompensation", 'BpCp', 'bool').optional(),
    parameter("Dither", 'pDtr', 'bool').optional("true"),
};
// The mode to change to is of the enumeration 'e089', while the mode property reads as 'e080'. For
// scripts these are two types, so a mode that was read is not simply an argument for this.
constexpr ParameterDescription kChangeMode[] = {
    parameter("DestinationMode", 'to  ', 'enum', 'e089'),
    parameter("Options", 'FmOp', 'objD', 'cBCO').optional(),
};
// Only the bounds are required. Width and Height are optional separately and have no default, so
// crop has to cope with one of them alone.
constexpr ParameterDescription kCrop[] = {
    parameter("Bounds", 'Bnds', 'URct'),
    parameter("Angle", 'Angl', 'doub').optional("0"),
    parameter("Width", 'Wdth', 'Ulen').optional(),
    parameter("Height", 'Hght', 'Ulen').optional(),
};
constexpr ParameterDescription kExport[] = {
    parameter("ExportIn", 'kfil', 'fss '),
    parameter("ExportAs", 'fltp', 'enum', 'e640').optional("GravielPaths"),
    parameter("Options", 'FmOp', 'objD', 'EOB ').optional(),
};
constexpr ParameterDescription kFlip[] = { parameter("Direction", 'Drtn', 'enum', 'e140') };
constexpr ParameterDescription kImport[] = { parameter("File", 'from', 'fss ') };
// The id is 0, as for the parameters of print, saveAs and suspendHistory. None of these methods is
// listed in the terminology. A parameter of a method that is listed there needs an id of its own.
constexpr ParameterDescription kPaste[] = { parameter("IntoSelection", 0, 'bool').optional("false") };
// Shared by PrintOut for COM and print for scripts. The four entries match the four parameters
// that the print function has after the document.
constexpr ParameterDescription kPrint[] = {
    parameter("SourceSpace", 0, 'enum', 'e945').optional("Document"),
    parameter("PrintSpace", 0, 'utxt').optional(),
    parameter("Intent", 0, 'enum', 'e130').optional("RelativeColorimetric"),
    parameter("BlackPointCompensation", 0, 'bool').optional("true"),
};
// Both may be left out, and neither has a default, so the method has to tell a missing list from
// one that was given.
constexpr ParameterDescription kRecordMeasurements[] = {
    parameter("Source", 'Di12', 'enum', 'ME00').optional(),
    parameter("DataPoints", 'ME05', 'utxt').list().optional(),
};
constexpr ParameterDescription kRotate[] = { parameter("Angle", 'Angl', 'doub') };
// Either length may be missing, so a call can change one side alone. Anchor has a default and
// matters only together with a new size.
constexpr ParameterDescription kResizeCanvas[] = {
    parameter("Width", 'Wdth', 'Ulen').optional(),
    parameter("Height", 'Hght', 'Ulen').optional(),
    parameter("Anchor", 'Achr', 'enum', 'e160').optional("MiddleCenter"),
};
// Each of the five can be left out, so a call may give a resolution without a size. That case is
// the one that the help text of resizeImage warns about.
constexpr ParameterDescription kResizeImage[] = {
    parameter("Width", 'Wdth', 'Ulen').optional(),
    parameter("Height", 'Hght', 'Ulen').optional(),
    parameter("Resolution", 'ResL', 'doub').optional(),
    parameter("ResampleMethod", 'RzMt', 'enum', 'e175').optional("Bicubic"),
    parameter("Amount", 'Amnt', 'long').optional("0"),
};
// One list for two rows that differ in the enumeration of the last parameter: 'e304' for COM and
// 'e300' for scripts. The saveAs function below reads the arguments by these positions, 0 to 3, so
// the order must be the same in both places.
template <int extensionType>
constexpr ParameterDescription kSaveAs[] = {
    parameter("SaveIn", 0, 'fss '),
    parameter("Options", 0, '****').optional(),
    parameter("AsCopy", 0, 'bool').optional(),
    parameter("ExtensionType", 0, 'enum', extensionType).optional(),
};
constexpr ParameterDescription kSuspendHistory[] = { parameter("HistoryString", 0, 'utxt'),
    parameter("JavaScriptString", 0, 'utxt') };
// The id is that of the other widths, but the type is a whole number and not a length, so no unit
// comes with it.
constexpr ParameterDescription kTrap[] = { parameter("Width", 'Wdth', 'long') };
// Each side has its own switch with the default true. To keep the top edge, a call passes false
// for Top and can leave the rest out.
constexpr ParameterDescription kTrim[] = {
    parameter("Type", 'TrPx', 'enum', 'e350').optional("TopLeft"),
    parameter("Top", 'TrTp', 'bool').optional("true"),
    parameter("Left", 'TrLf', 'bool').optional("true"),
    parameter("Bottom", 'TrBt', 'bool').optional("true"),
    parameter("Right", 'TrRt', 'bool').optional("true"),
};
constexpr ParameterDescription kDuplicate[] = { parameter("Name", 'pnam', 'utxt').optional(),
    parameter("MergeLayersOnly", 'MLON', 'bool').optional() };
// Neither is optional, so autoCount needs both the channel and the threshold.
constexpr ParameterDescription kAutoCount[] = { parameter("Channel", 'from', 'obj ', 'cCHn'),
    parameter("Threshold", 'Thld', 'long') };

// The format may be an object or an enumeration value; scripts and COM have an enumeration each for how the
// extension is written.
template <class ExtensionEnum> void saveAs(Doc& document, const BasicArray& arguments, Variant&)
{
    // The file is the one argument that must be there. All four are unpacked into named objects
    // before the document's own saveAs starts, and they live until it returns.
    const FileSpecArg file(arguments, 0);
    const VariantArg format(arguments, 1, kOptional);
    const BoolArg asCopy(arguments, 2, kOptional);
    const EnumArg<ExtensionEnum> extension(arguments, 3, kOptional);
    // A missing asCopy counts as false. A missing extension is passed on as nullopt, so that the
    // method can tell it from a choice. The cast takes over the bare number, so a value of
    // ExtensionType must have the same number as its counterpart in Extension.
    document.saveAs(file.value(), format.get(), asCopy.valueOr(false),
        extension.isMissing() ? std::nullopt : std::optional(Extension(extension.value())));
}

// The document's print settings count; the arguments only have to be right.
void print(Doc& document, std::optional<SourceSpaceType>, const std::optional<VxCore::String>&,
    std::optional<Intent>, std::optional<bool>)
{
    // PrintOut and print both end here and so do the same as printOneCopy, whatever the arguments
    // are.
    document.printOneCopy();
}

// Only in the terminology, and not carried out.
constexpr MemberDescription terminologyCommand(const char* name, int id)
{
    // The script name is empty, and rows built from this bind no function. The description is
    // returned by value, so a row can still add to it, as "save" does with returns().
    return method("", id).names(name).onlyInTerminology();
}

// A row joins a description with its function, and the parameter list named in it has to match
// that function. Where script and COM differ, there are two rows with an id each: 'SvAs' runs
// saveAs with ExtensionType, 'SAsJ' the same template with Extension. A null first argument of
// names() leaves the terminology without a name and gives only the one for COM. For duplicate,
// 'dcdu' does the work, while 'clon' further down is there for the terminology alone.
constexpr MethodRow<Doc> kMethods[] = {
    { method("close", 'clos', kClose)
            .help("without an argument a changed document asks whether to save; where nobody can answer, the "
                  "changes are lost"),
        bind<&Doc::close> },
    { method("convertProfile", 'CvPr', kConvertProfile).names("convert"), bind<&Doc::convertProfile> },
    { method("changeMode", 'ChCs', kChangeMode).names("change mode"), bind<&Doc::changeMode> },
    { method("crop", 'Crop', kCrop).help("width without height does not keep the proportions: give both"),
        bind<&Doc::crop> },
    { method("exportDocument", 'Expr', kExport).names("export", "Export"), bind<&Doc::exportDocument> },
    { method("flipCanvas", 'FlCv', kFlip).names("flip canvas"), bind<&Doc::flipCanvas> },
    { method("importAnnotations", 'IpAn', kImport).names("import annotations"),
        bind<&Doc::importAnnotations> },
    { method("flatten", 'Fltn'), bind<&Doc::flatten> },
    { method("mergeVisibleLayers", 'Mvsb').names("merge visible layers"), bind<&Doc::mergeVisibleLayers> },
    { method("paste", 'past', kPaste).unlistedInTerminology().returns('obj ', 'cCLr'), bind<&Doc::paste> },
    { method("", 'LxCP', kPrint).names(nullptr, "PrintOut").onlyInCom(), bind<print> },
    { method("print", 'LxJP', kPrint).available(kUndescribed, kUndescribed, kListed), bind<print> },
    { method("printOneCopy", 'LxPO').available(kUndescribed, kUndescribed, kListed),
        bind<&Doc::printOneCopy> },
    { method("revealAll", 'RvAl').names("reveal all"), bind<&Doc::revealAll> },
    { method("rasterizeAllLayers", 'RzAl').notInTerminology(), bind<&Doc::rasterizeAllLayers> },
    { method("recordMeasurements", 'ME04', kRecordMeasurements).names("record measurements"),
        bind<&Doc::recordMeasurements> },
    { method("rotateCanvas", 'RtCv', kRotate).names("rotate canvas"), bind<&Doc::rotateCanvas> },
    { method("resizeCanvas", 'RzCv', kResizeCanvas).names("resize canvas"), bind<&Doc::resizeCanvas> },
    { method("resizeImage", 'RzIm', kResizeImage)
            .names("resize image")
            .help("a new resolution alone changes the number of pixels, too: ResampleMethod.NONE keeps them"),
        bind<&Doc::resizeImage> },
    { method("splitChannels", 'SpCh')
            .names("split channels")
            .returns('obj ', 'docu')
            .list()
            .help("closes the document"),
        bind<&Doc::splitChannels> },
    // Before the method of scripts: the first row with a name counts.
    { terminologyCommand("save", 'save').returns('obj ', 'docu') },
    { method("save", 'PCSv').unlistedInTerminology(), bind<&Doc::save> },
    { method("", 'SvAs', kSaveAs<'e304'>).names(nullptr, "SaveAs").onlyInCom(), saveAs<ExtensionType> },
    { method("saveAs", 'SAsJ', kSaveAs<'e300'>)
            .available(kAbsent, kUndescribed, kListed)
            .help("the document goes on under the new name, unless asCopy is true; a Folder gives a file "
                  "beside that folder; Extension.NONE is the same as LOWERCASE"),
        saveAs<Extension> },
    { method("suspendHistory", 'susp', kSuspendHistory)
            .onlyInScripts()
            .help("the text does not see the variables of the function that calls it, nor do the tasks of "
                  "app.doProgress"),
        bind<&Doc::suspendHistory> },
    { method("trap", 'Trap', kTrap), bind<&Doc::trap> },
    { method("trim", 'Trim', kTrim), bind<&Doc::trim> },
    { method("duplicate", 'dcdu', kDuplicate)
            .names("doc duplicate")
            .returns('obj ', 'docu')
            .help("the copy is the active document afterwards"),
        bind<&Doc::duplicate> },
    { method("autoCount", 'CT05', kAutoCount).names("auto count"), bind<&Doc::autoCount> },

    { terminologyCommand("select all", 'ScAl') },
    { terminologyCommand("deselect", 'Dslt') },
    { terminologyCommand("select", 'slct') },
    { terminologyCommand("duplicate", 'clon').returns('obj ', 'docu') },
};

// The constructor passes this one description to each document object, so it holds nothing that
// belongs to a single document.
const TScriptClass<Doc> kClass({ "Document", "An open document" }, kProperties, kMethods, kUsualMembers);

}

// The id is the whole key, so two open documents with the same title stay apart.
CLxDocument::CLxDocument(Key documentID)
    : TElementProxy(kClass, documentID)
{
}

void CLxDocument::forget()
{
    // Goes by the document's id, so it comes first, while this object is still attached and can
    // give it.
    InstanceRegistryBase::forgetAllOf(getDocumentID());
    detach();
    // Comes last, after the objects that depend on the document's id and the link to the document
    // itself have been dealt with.
    invalidate();
}

// Names the document by its id and not by its place among the open ones, so the reference stays
// right when another document comes to the front. CLxChannels::addTarget and getChannelDescriptor
// name it in the same way.
void CLxDocument::addTarget(CLxHostReference& reference) const
{
    reference.putIdentifier('Dcmn', getDocumentID());
}
