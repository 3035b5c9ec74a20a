/*
 * Turns a numeric error code of the plug-in into a text that can still be translated. The codes
 * and their texts sit in one constant table. The only function open to other files searches that
 * table for the code, takes the text of the row it finds or a general text when there is none, and
 * puts a common prefix in front. What comes out is a key path, an equals sign and the English
 * words, so the caller still has to have it translated before a user sees it. Nothing here changes
 * while the program runs, so calls may come in any order.
 */
#include "hostactions/plugin_error_texts.h"

#include <algorithm>
#include <iterator>

namespace {

// Pairs a code with its text. The text is a single string: the part before the equals sign is the
// last piece of the translation key, and the part after it is the English wording, so a new row
// needs both. Rows are filled by position, the code first and then the text, so the order of the
// two members has to match the braces in the table. The pointer refers to a string literal, which
// lives as long as the program; nobody has to free it, and a row costs no allocation.
struct ErrorRow
{
    // What the search compares. Each code stands in the table once; a second row with the same
    // code would never be reached, because the search stops at the first match. The rows ascend
    // with gaps, for example from 8002 straight to 8004 and from 8200 to 8250, so a code can't be
    // turned into a position by subtracting 8000. The search does not depend on the ascending
    // order, but keeping it makes a duplicate easy to spot when a row is added.
    uint32_t code;
    // A key of the editor's translations and the English text.
    const char* text;
};

// clang-format off
constexpr ErrorRow kErrors[] = {
    { 8000, "IllegalOpenOptions=Cannot open the file because the open options are incorrect" },
    { 8001, "MissingOpenFormatSpecifications=Cannot open the file because the format options are missing" },
    { 8002, "ApplicationNotFrontmost=Lumivorex must be the front application when trying to cut, copy or paste" },
    { 8004, "PrefPIFolderDoesNotExist=The specified folder for location of extra plug-ins does not exist." },
    { 8005, "PrefPIPathNotFolder=The specified path for location of extra plug-ins is not a folder." },
    { 8006, "WinColorSettingsTooManyArgs=You may not specify both a Color Settings name and a Color Settings file." },
    { 8007, "UserCancelled=User cancelled the operation" },
    { 8008, "NotifierAlreadyInstalled=Notifier already installed" },
    { 8100, "NotFrontmost=The requested action requires that the target document is the frontmost document." },
    { 8101, "DontSetColorProfileCustom=To set the document to custom color management, assign the name of the desired color profile to the 'color profile name' property" },
    { 8102, "TryingToSetCurrentLayerToNonDocLayer=You cannot set the current layer to a layer that is not part of the document." },
    { 8103, "DocumentNotYetSaved=The document has not yet been saved." },
    { 8104, "ActiveHistorystateDocMismatch=The provided history state belongs to a different document than the target document." },
    { 8105, "ChangeToColorSpaceNotSupported=This version of Dirivo does not support changing the document mode to duotone." },
    { 8106, "CannotSetDepthTo1Bit=You cannot set the bit depth property to one bit. To change a document to one bit, change the document mode to Bitmap." },
    { 8107, "ConvertToIndexedRequiresOptions=The specified conversion to indexed color mode requires conversion options." },
    { 8108, "ResizeWResampleNoneTooManyArgs=If you don't resample, you may only specify one of 'width', 'height' or 'resolution'" },
    { 8109, "ResizeWResampleNonePixels=You may use pixels to specify 'height' and 'width' only when resampling" },
    { 8110, "CannotSetDepthTo32Bit=You cannot set the bit depth property to thirty two bit. To change a document to thirty two bit, change the document mode to Grayscale or RGB." },
    { 8150, "FillSelectionNoType=You must specify either a fill color, the name of a pattern, or a history state when filling a selection." },
    { 8151, "FIllSelectionTooManyTypes=You may only specify one of the following when applying a fill: fill color, fill pattern, or history state." },
    { 8152, "NoSelection=The document does not contain a selection" },
    { 8175, "PassThroughOnlyAvailableForLayerSets=The 'Pass Through' blend mode is only available for layer sets." },
    { 8176, "TryingToLinkLayersAcrossDocuments=You cannot link to a layer that is in a different document." },
    { 8177, "LayerNotTextLayer=Layer is not a text layer." },
    { 8178, "CannotMoveBackgroundLayer=A background layer cannot be moved." },
    { 8179, "TryingToMoveLayersBetweenDocuments=You cannot move layers between different documents." },
    { 8180, "CannotNestLayerSets=cannot move a layer set into another layer set" },
    { 8181, "BgLayerCannotContainText=Background layers cannot contain text." },
    { 8182, "LayerCannotBeConvertedToText=The layer cannot contain text." },
    { 8183, "LayerSetDoesNotSupportCCCP=You cannot clear, copy, cut or paste when a layer set is active." },
    { 8184, "DocumentAlreadyHasBgLayer=There is already a background layer in the document." },
    { 8185, "DuplicateToDocumentPosWrong=When duplicating a layer to a document, you may only specify 'to beginning' or 'to end'." },
    { 8186, "DuplicateLayerSetInsideLayerSet=You cannot duplicate a layer set to inside another layer set." },
    { 8187, "DuplicateToInsideArtLayer=You cannot duplicate to inside an art layer." },
    { 8188, "CannotUnlockPixelsOnTextLayers=You cannot unlock pixels or transparent pixels on text layers." },
    { 8189, "CannotDeleteAllTopLevelLayers=You cannot delete all top level layers." },
    { 8190, "EnabledChannelsNotSupportedForMode=Enabled channels are only available for RGB, CMYK and Lab documents." },
    { 8191, "EnabledChannelsRequiresComponents=Enabled channels can only be set to component channels." },
    { 8192, "DuplicateDocumentNotFrontmost=You can only duplicate layers from the frontmost document." },
    { 8193, "CanOnlyChangeBetweenNormalAndTextLayer=You can only change the layer's kind to text or normal." },
    { 8194, "CannotFilterOrAdjustHiddenLayer=You cannot apply a filter or an adjustment to a hidden layer" },
    { 8195, "CannotAdjustTextLayer=You cannot apply an adjustment to a text layer" },
    { 8196, "TargetDocumentDifferentFromCurrent=The specified target object belongs to a different document than the current action is invoked on" },
    { 8197, "CannotChangeLayerMaskParams=You cannot change layer mask parameters without the layer mask" },
    { 8198, "CannotChangeVectorMaskParams=You cannot change vector mask parameters without the vector mask" },
    { 8199, "CannotChangeFilterMaskParrams=You cannot change filter mask parameters without the filter mask" },
    { 8200, "MissingRAWOpenOptions=You must specify width, height, number of channels, interleave channels and bits per channel when opening a raw format image" },
    { 8250, "CannotChangeModel=You cannot change the color model." },
    { 8351, "NotAvailableOnWindows=Functionality is not available when running on Windows." },
    { 8352, "FormatNotSupportedForSave=Format is not supported for save." },
    { 8354, "SaveAsCopyErrorNoFile=You must specify a filename when saving as a copy." },
    { 8355, "PICTResolutionMissing=Resolution parameter is missing." },
    { 8356, "BMPMustSpecifyBitDepth=You must specify bit depth when saving as BMP" },
    { 8357, "EPSMustSpecifyPreview=You must specify preview type when saving as EPS" },
    { 8365, "ColorUninitialized=Color object is not initialized." },
    { 8366, "ColorBookColorNotSupported=This version of the Dirivo does not support custom colors such as PANTONE^R colors." },
    { 8367, "ColorCannotChangeColorModel=You cannot change the color model of color with a color model that is different from 'none'." },
    { 8375, "GvExportNameAndNoNamedPath=You may not specify a path name unless you are exporting a named path." },
    { 8376, "ExportOptionsAreMissing=You must specify either an export type or export options." },
    { 8400, "CharacterHasAutokerning=The text is set to auto-kerning and has no special kerning value." },
    { 8401, "CharacterHasAutoleading=The text is set to auto-leading and has no special leading value." },
    { 8402, "NoTextOnLayer=The layer contains no text." },
    { 8403, "NotParagraphText=The requested operation is only applicable for paragraph text." },
    { 8450, "NotValidForComponentChannel=The operation is not valid for channels of type component." },
    { 8451, "ChannelDuplicateToDocumentPosWrong=You may only duplicate a channel to the end of a document." },
    { 8452, "YouCanOnlyMergeSpotChannels=Only spot channels can be merged." },
    { 8453, "HistogramRequiresVisible=You can only get a histogram for visible channels." },
    { 8454, "CannotDeleteLastChannel=You cannot delete the last channel in a document." },
    { 8475, "GlassFilterNeedsTexture=You must specify either a texture kind or a texture file." },
    { 8476, "GlassFilterBothTexturesProvided=You may only specify either a texture kind or a texture file (not both)." },
    { 8500, "SpecifiedKeyDoesNotExist=The requested property does not exist." },
    { 8501, "PropertyIsWriteOnly=The property is write only and its value cannot be obtained." },
    { 8502, "PropertyNotSet=You must set the value of this property before reading it." },
    { 8503, "GenericFileError=Some file related error occurred." },
    { 8600, "EventKeyIsMissing=You must provide either an event code or an event string." },
    { 8601, "EventKeyDefinedTwice=You can only provide either an event code or an event string (not both)." },
    { 8602, "ValueTypeMissing='value type' property is missing." },
    { 8603, "ValueMissing='value' property is missing." },
    { 8604, "ValueTypeAndValueMismatch=The provided value does not match with the corresponding 'value type'" },
    { 8605, "BothCodeAndStringDefined=Both 'key string' and 'key code' were provided. You may only provide one of these properties." },
    { 8606, "NeitherCodeOrStringDefined=Neither 'key string' nor 'key code' was provided." },
    { 8607, "EnumTypeBothCodeAndStringDefined=Both 'key string' and 'key code' were provided for the type of an enumeration. You may only provide one of these properties." },
    { 8608, "EnumTypeNeitherCodeOrStringDefined=Neither 'key string' nor 'key code' was provided for the type of an enumeration." },
    { 8609, "EnumValueBothCodeAndStringDefined=Both 'value string' and 'value code' were provided for the value of an enumeration. You may only provide one of these properties." },
    { 8610, "EnumValueNeitherCodeOrStringDefined=Neither 'key string' nor 'key code' was provided for the value of an enumeration." },
    { 8611, "UnitTypeBothCodeAndStringDefined=Both 'value string' and 'value code' were provided for the type of a unit value. You may only provide one of these properties." },
    { 8612, "UnitTypeNeitherCodeOrStringDefined=Neither 'key string' nor 'key code' was provided for the type of a unit value." },
    { 8613, "ClassTypeBothCodeAndStringDefined=Both 'value string' and 'value code' were provided for the class type. You may only provide one of these properties." },
    { 8614, "ClassTypeNeitherCodeOrStringDefined=Neither 'key string' nor 'key code' was provided for the class type." },
    { 8615, "ObjectTypeBothCodeAndStringDefined=Both 'value string' and 'value code' were provided for the object type. You may only provide one of these properties." },
    { 8616, "ObjectTypeNeitherCodeOrStringDefined=Neither 'key string' nor 'key code' was provided for the object type." },
    { 8617, "ValueMissingInListItem=Value is missing from the action list item." },
    { 8618, "ValueTypeMissingInListItem='value type' is missing from the action list item." },
    { 8619, "RefTypeBothCodeAndStringDefined=Both 'value string' and 'value code' were provided for the reference type. You may only provide one of these properties." },
    { 8620, "RefTypeNeitherCodeOrStringDefined=Neither 'key string' nor 'key code' was provided for the reference type." },
    { 8621, "ActionReferenceTypeMissing='value type' is missing from the action reference item." },
    { 8622, "ActionReferenceValueMissing='value' is missing from the action reference item." },
    { 8623, "RefPropBothCodeAndStringDefined=Both 'value string' and 'value code' were provided for the action reference property type. You may only provide one of these properties." },
    { 8624, "RefPropNeitherCodeOrStringDefined=Neither 'key string' nor 'key code' was provided for the action reference property type." },
    { 8650, "XMPUnknownPropertyFormatErr=An XMP property with an unknow format was encountered." },
    { 8651, "XMPStructuredValueFormatErr=an XMP structured value must be a list containing a name and value string." },
    { 8652, "XMPValueListExpected=Expected an XMP value list." },
    { 8653, "XMPAlternatsValueListExpected=Expected an XMP alternates value." },
    { 8654, "XMPOrderedValueListExpected=Expected an XMP orderd value." },
    { 8655, "XMPUnorderedValueListExpected=Expected an XMP unordered value." },
    { 8656, "XMPValuesMustBeStrings=XMP values must be strings" },
    { 8659, "XMPInternalXMPError=Unexpected internal XMP error." },
    { 8800, "GeneralError=General Lumivorex error occurred. This functionality may not be available in this version of Lumivorex." },
};
// clang-format on

}

// Has an answer for any number, so callers need not check a code before they ask. A known code
// gives its own text: 8007 becomes "$$$/Dirivo/Error/UserCancelled=User cancelled the operation".
// The caller gets a new string of its own, not a pointer into the table, and may change or keep
// it. An unknown code is not reported as a failure; it shows only in the general wording, and the
// number itself is not part of the text, so a caller that wants to show the number has to add it.
std::string pluginErrorText(uint32_t code)
{
    // The last argument is a projection: it makes the search compare the code of each row with the
    // number, so no row has to be built just to look for one. The search goes through the rows one
    // after another from the top. For an array the result is a plain pointer, either to the
    // matching row or to the place just behind the last one. For 8003, which has no row, it passes
    // 8002 and 8004 and goes on to the end, since it does not stop at a larger code.
    const ErrorRow* row = std::ranges::find(kErrors, code, &ErrorRow::code);
    // The pointer behind the last row must not be read, so it is compared with the end before its
    // text is used. It is not null when nothing is found, and a test for null would let the
    // missing row through. The general text has the same form as those in the table, a key, an
    // equals sign and English words, so that the next line can treat both alike: 8003 and 0 both
    // end up as "$$$/Dirivo/Error/Unknown=Unknown scripting error occurred."
    const char* text = row != std::end(kErrors) ? row->text : "Unknown=Unknown scripting error occurred.";
    // One side has to be a std::string, because two character pointers can't be joined with a plus
    // sign. The prefix ends in a slash and the rows start directly with their key, so the two fit
    // together without anything in between. The prefix belongs to the key of each text, the
    // general one included: changing it here renames all the keys at once, and the translations
    // have to be renamed along with them.
    return std::string("$$$/Dirivo/Error/") + text;
}
