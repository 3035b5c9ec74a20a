/*
 * Gathers the value arrays of the included headers into one constant table with a row for each
 * enumeration type, and hands that table out as a span. A row ties together the script name, the
 * ID that kEnumTypeID gives for the enum, the values, and where needed the terminology name, the
 * COM name and the availability. The rows are built by the template type, which makes the compiler
 * compare the stated number of values with the array, and an assertion after the table does the
 * same for the number of rows. All of it is constant data, so nothing has to be registered or
 * called before the table is used.
 */
#include "exposure/enum_table.h"

#include "exposure/enum_values/actions.h"
#include "exposure/enum_values/application.h"
#include "exposure/enum_values/automation.h"
#include "exposure/enum_values/colors_and_paths.h"
#include "exposure/enum_values/documents.h"
#include "exposure/enum_values/filters.h"
#include "exposure/enum_values/formats.h"
#include "exposure/enum_values/layers.h"
#include "exposure/enum_values/text.h"

namespace Plexa {

namespace {

// Each row says how many values its type has.
template <ScriptEnum E, std::size_t count>
constexpr EnumTypeDescription type(const char* name, const EnumValueDescription (&values)[count],
    const char* terminologyName = nullptr, const char* comName = nullptr, Availability availability = {})
{
    // The array parameter carries its length in its type, so type<SaveOptions, 3> compiles only
    // while kSaveOptions has exactly three elements. Whoever adds a fourth must also change the
    // row to 4, which makes an accidental gain or loss of a value stop the build. The enum itself
    // supplies nothing but the ID: the values are plain EnumValueDescription records, so the
    // compiler does not notice when a row pairs one enum with the array of another of equal
    // length. The initializers go by position, and the two optional names have the same type, so a
    // swap of them would compile as well.
    return { name, kEnumTypeID<E>, values, terminologyName, comName, availability };
}

// The optional arguments go by position: terminology name, COM name, availability. Palette gives
// both names, while DocPositionStyle needs only an availability and fills the two places before it
// with nullptr. Some notions take two rows because the interfaces do not share one type: Preview
// with six values is kNotInCom and PreviewType with three is kOnlyInCom. Extension and
// ExtensionType are split the same way, and ColorModelType and ColorModel are split between
// terminology and the rest. Look at both rows of such a pair before changing either, and keep
// their availabilities complementary, or an interface would see both types or neither.
constexpr EnumTypeDescription kTypes[] = {
    type<ElementPlacement, 5>("ElementPlacement", kElementPlacement),
    type<OpenDocumentType, 32>("OpenDocumentType", kOpenDocumentType),
    type<SaveDocumentType, 24>("SaveDocumentType", kSaveDocumentType, "document type"),
    type<SaveOptions, 3>("SaveOptions", kSaveOptions),
    type<DialogModes, 3>("DialogModes", kDialogModes),
    type<DocPositionStyle, 3>("DocPositionStyle", kDocPositionStyle, nullptr, nullptr, kOnlyInScripts),
    type<PrintColorHandling, 3>("PrintColorHandling", kPrintColorHandling, nullptr, nullptr, kOnlyInScripts),
    type<DocumentMode, 8>("DocumentMode", kDocumentMode),
    type<ChangeMode, 7>("ChangeMode", kChangeMode),
    type<ColorProfile, 3>("ColorProfile", kColorProfile),
    type<DocumentFill, 3>("DocumentFill", kDocumentFill),
    type<Urgency, 9>("Urgency", kUrgency),
    type<Orientation, 2>("Orientation", kOrientation, "orientation"),
    type<Intent, 4>("Intent", kIntent),
    type<Direction, 2>("Direction", kDirection),
    type<PurgeTarget, 4>("PurgeTarget", kPurgeTarget),
    type<AnchorPosition, 9>("AnchorPosition", kAnchorPosition),
    type<ResampleMethod, 9>("ResampleMethod", kResampleMethod),
    type<OperatingSystem, 2>("OperatingSystem", kOperatingSystem, "operating system type"),
    type<ForcedColors, 4>("ForcedColors", kForcedColors, "forced colors type"),
    type<Palette, 12>("Palette", kPalette, "palette type", "PaletteType"),
    type<Dither, 4>("Dither", kDither, "dither type", "DitherType"),
    type<Preview, 6>("Preview", kPreview, "preview value type", nullptr, kNotInCom),
    type<PreviewType, 3>("", kPreviewType, nullptr, "PreviewType", kOnlyInCom),
    type<SaveEncoding, 6>("SaveEncoding", kSaveEncoding, "save encoding type"),
    type<FormatOptions, 3>("FormatOptions", kFormatOptions, "JPEG format options type"),
    type<PDFEncoding, 15>("PDFEncoding", kPDFEncoding, "PDF encoding type"),
    type<PDFStandard, 6>("PDFStandard", kPDFStandard, "PDF standard type"),
    type<PDFCompatibility, 5>("PDFCompatibility", kPDFCompatibility, "PDF compatibility type"),
    type<PDFResample, 4>("PDFResample", kPDFResample, "PDF resample type"),
    type<PICTCompression, 5>("PICTCompression", kPICTCompression, "PICT compression type"),
    type<Extension, 3>("Extension", kExtension, nullptr, nullptr, kNotInCom),
    type<ExtensionType, 2>("", kExtensionType, nullptr, "ExtensionType", kOnlyInCom),
    type<TIFFEncoding, 4>("TIFFEncoding", kTIFFEncoding, "TIFF encoding type"),
    type<LayerCompression, 2>("LayerCompression", kLayerCompression, "TIFF layer encoding type"),
    type<ByteOrder, 2>("ByteOrder", kByteOrder, "byte order encoding type", "ByteOrderType"),
    type<DCSType, 3>("DCSType", kDCSType, "DCS type"),
    type<TrimType, 3>("TrimType", kTrimType),
    type<ColorPicker, 4>("ColorPicker", kColorPicker),
    type<ResetTarget, 3>("ResetTarget", kResetTarget),
    type<SaveBehavior, 3>("SaveBehavior", kSaveBehavior),
    type<PaintingCursors, 3>("PaintingCursors", kPaintingCursors),
    type<OtherPaintingCursors, 2>("OtherPaintingCursors", kOtherPaintingCursors),
    type<GridSize, 4>("GridSize", kGridSize),
    type<Units, 7>("Units", kUnits),
    type<TypeUnits, 3>("TypeUnits", kTypeUnits),
    type<PointType, 2>("PointType", kPointType),
    type<GridLineStyle, 3>("GridLineStyle", kGridLineStyle),
    type<GuideLineStyle, 2>("GuideLineStyle", kGuideLineStyle),
    type<BlendMode, 28>("BlendMode", kBlendMode),
    type<ColorBlendMode, 29>("ColorBlendMode", kColorBlendMode),
    type<RasterizeType, 6>("RasterizeType", kRasterizeType),
    type<Justification, 7>("Justification", kJustification),
    type<AntiAlias, 5>("AntiAlias", kAntiAlias),
    type<TextCase, 3>("TextCase", kTextCase),
    type<Language, 17>("Language", kLanguage),
    type<TextType, 2>("TextType", kTextType),
    type<WarpStyle, 16>("WarpStyle", kWarpStyle),
    type<TextComposer, 2>("TextComposer", kTextComposer),
    type<AutoKernType, 3>("AutoKernType", kAutoKernType),
    type<StrikeThruType, 3>("StrikeThruType", kStrikeThruType),
    type<UnderlineType, 3>("UnderlineType", kUnderlineType),
    type<SelectionType, 4>("SelectionType", kSelectionType),
    type<ExportType, 2>("ExportType", kExportType, "export type"),
    type<GravielPathType, 3>("GravielPathType", kGravielPathType, "Graviel path type"),
    type<ChannelType, 4>("ChannelType", kChannelType),
    type<RadialBlurMethod, 2>("RadialBlurMethod", kRadialBlurMethod),
    type<RadialBlurQuality, 3>("RadialBlurQuality", kRadialBlurQuality),
    type<SmartBlurQuality, 3>("SmartBlurQuality", kSmartBlurQuality),
    type<SmartBlurMode, 3>("SmartBlurMode", kSmartBlurMode),
    type<TextureType, 5>("TextureType", kTextureType),
    type<PolarConversionType, 2>("PolarConversionType", kPolarConversionType),
    type<RippleSize, 3>("RippleSize", kRippleSize),
    type<UndefinedAreas, 2>("UndefinedAreas", kUndefinedAreas),
    type<OffsetUndefinedAreas, 3>("OffsetUndefinedAreas", kOffsetUndefinedAreas),
    type<SpherizeMode, 3>("SpherizeMode", kSpherizeMode),
    type<DisplacementMapType, 2>("DisplacementMapType", kDisplacementMapType),
    type<WaveType, 3>("WaveType", kWaveType),
    type<ZigZagType, 3>("ZigZagType", kZigZagType),
    type<NoiseDistribution, 2>("NoiseDistribution", kNoiseDistribution),
    type<LensType, 4>("LensType", kLensType),
    type<EliminateFields, 2>("EliminateFields", kEliminateFields),
    type<CreateFields, 2>("CreateFields", kCreateFields),
    type<PhotoCDSize, 6>("PhotoCDSize", kPhotoCDSize, "Photo CD pixel size type"),
    type<BitsPerChannelType, 4>("BitsPerChannelType", kBitsPerChannelType, "bits per channel type"),
    type<PICTBitsPerPixels, 5>("PICTBitsPerPixels", kPICTBitsPerPixels, "PICT bits per pixel"),
    type<TargaBitsPerPixels, 3>("TargaBitsPerPixels", kTargaBitsPerPixels, "Targa bits per pixel"),
    type<DescValueType, 13>("DescValueType", kDescValueType),
    type<ReferenceFormType, 7>("ReferenceFormType", kReferenceFormType),
    type<BMPDepthType, 14>("BMPDepthType", kBMPDepthType, "bmp depth type"),
    type<CopyrightedType, 3>("CopyrightedType", kCopyrightedType),
    type<BitmapConversionType, 5>("BitmapConversionType", kBitmapConversionType, "Bitmap conversion type"),
    type<BitmapHalfToneType, 6>("BitmapHalfToneType", kBitmapHalfToneType, "Bitmap halftone type"),
    type<MatteType, 7>("MatteType", kMatteType, "matte type"),
    type<AdjustmentReference, 2>("AdjustmentReference", kAdjustmentReference),
    type<OpenDocumentMode, 4>("OpenDocumentMode", kOpenDocumentMode),
    type<NewDocumentMode, 5>("NewDocumentMode", kNewDocumentMode, "new document mode type"),
    type<PhotoCDColorSpace, 4>("PhotoCDColorSpace", kPhotoCDColorSpace, "Photo CD color space type"),
    type<StrokeLocation, 3>("StrokeLocation", kStrokeLocation),
    type<ColorModelType, 6>("", kColorModelType, "color model type", nullptr, kOnlyInTerminology),
    type<ColorModel, 6>("ColorModel", kColorModel, nullptr, nullptr, kNotInTerminology),
    type<JavaScriptExecutionMode, 3>("JavaScriptExecutionMode", kJavaScriptExecutionMode),
    type<SourceSpaceType, 2>("SourceSpaceType", kSourceSpaceType),
    type<LayerKind, 24>("LayerKind", kLayerKind),
    type<LayerType, 2>("", kLayerType, nullptr, "LayerType", kOnlyInCom),
    type<TransitionType, 18>("TransitionType", kTransitionType, "presentation transition"),
    type<GalleryFontType, 4>("GalleryFontType", kGalleryFontType, "web photo font"),
    type<GalleryConstrainType, 3>("GalleryConstrainType", kGalleryConstrainType, "web photo constrain"),
    type<GalleryThumbSizeType, 4>("GalleryThumbSizeType", kGalleryThumbSizeType, "web photo thumb size"),
    type<GallerySecurityType, 7>("GallerySecurityType", kGallerySecurityType, "web photo security"),
    type<PicturePackageTextType, 7>(
        "PicturePackageTextType", kPicturePackageTextType, "picture package text"),
    type<GallerySecurityTextColorType, 3>(
        "GallerySecurityTextColorType", kGallerySecurityTextColorType, "web photo security text color"),
    type<GallerySecurityTextPositionType, 5>("GallerySecurityTextPositionType",
        kGallerySecurityTextPositionType, "web photo security text position"),
    type<GallerySecurityTextRotateType, 5>(
        "GallerySecurityTextRotateType", kGallerySecurityTextRotateType, "web photo security text rotation"),
    type<QueryStateType, 3>("QueryStateType", kQueryStateType),
    type<SaveLogItemsType, 3>("SaveLogItemsType", kSaveLogItemsType),
    type<EditLogItemsType, 3>("EditLogItemsType", kEditLogItemsType),
    type<PathKind, 5>("PathKind", kPathKind),
    type<ShapeOperation, 4>("ShapeOperation", kShapeOperation),
    type<PointKind, 2>("PointKind", kPointKind),
    type<ToolType, 16>("ToolType", kToolType),
    type<BatchDestinationType, 3>("BatchDestinationType", kBatchDestinationType, "batch destination type"),
    type<FileNamingType, 18>("FileNamingType", kFileNamingType, "file naming type"),
    type<DepthMapSource, 4>("DepthMapSource", kDepthMapSource),
    type<Geometry, 6>("Geometry", kGeometry),
    type<ColorReductionType, 9>("ColorReductionType", kColorReductionType, "color reduction type"),
    type<CameraRAWSettingsType, 3>("CameraRAWSettingsType", kCameraRAWSettingsType, "camera RAW"),
    type<WhiteBalanceType, 9>("WhiteBalanceType", kWhiteBalanceType, "white balance type"),
    type<ColorSpaceType, 4>("ColorSpaceType", kColorSpaceType, "color space type"),
    type<CameraRAWSize, 6>("CameraRAWSize", kCameraRAWSize, "camera RAW pixel size type"),
    type<MagnificationType, 2>("MagnificationType", kMagnificationType, "magnification type"),
    type<CropToType, 6>("CropToType", kCropToType, "crop to type"),
    type<FontPreviewType, 6>("FontPreviewType", kFontPreviewType),
    type<FontSize, 3>("FontSize", kFontSize),
    type<MeasurementSource, 3>("MeasurementSource", kMeasurementSource),
    type<MeasurementRange, 2>("MeasurementRange", kMeasurementRange),
};

}
// Does for the rows what the count in each row does for its values: a row lost or doubled while
// this long list is edited stops the build. One new type means 137 here, changed together with the
// table. Only the number is compared, so replacing one row by another, or entering one type twice
// while dropping a different one, still passes; such an edit has to be checked by eye. The test
// costs nothing at run time, since the size of the array is part of its type.
static_assert(std::size(kTypes) == 136);

// The only way to the rows from other source files, since kTypes is in an unnamed namespace. The
// rows are constant and last as long as the program, so a caller may keep a pointer to a row or to
// its name without owning anything. The rows stand in the order of the list above and are not
// sorted by name or ID, so a search has to look at them one after another.
std::span<const EnumTypeDescription> enumTypeTable()
{
    // The array turns into a span without a copy of the rows. The length comes from the array's
    // type, so a new row reaches the callers with no count to adjust in this function.
    return kTypes;
}

}
