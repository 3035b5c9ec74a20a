#include "exposure/arguments.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    kSaveAlphaChannels,
    kSaveLayers,
    kSaveAnnotations,
    kSaveSpotColors,
    kEmbedColorProfile,
    // Older scripts write these six; the editor is told nothing of them.
    { property("downgradeColorProfile", 'pDgP', Kind::ReadWrite, 'bool').names("downgrade color profile") },
    { property("transparency", 'Trpc', Kind::ReadWrite, 'bool') },
    { property("interpolation", 'ImIP', Kind::ReadWrite, 'bool').names("image interpolation") },
    { property("vectorData", 'VcDt', Kind::ReadWrite, 'bool').names("vector data") },
    { property("embedFonts", 'EmFt', Kind::ReadWrite, 'bool').names("embed fonts") },
    { property("useOutlines", 'TxOl', Kind::ReadWrite, 'bool').names("use outlines for text") },

    { property("encoding", 'EnCd', Kind::ReadWrite, 'enum', 'e280') },
    { property("jpegQuality", 'PJpg', Kind::ReadWrite, 'long')
            .names("JPEG quality", "JPEGQuality")
            .range(0, 12) },
    { property("presetFile", 'pfil', Kind::ReadWrite, 'utxt').names("presetfile") },
    { property("PDFStandard", 'PD06', Kind::ReadWrite, 'enum', 'PD01').names("PDF standard") },
    { property("PDFCompatibility", 'PD07', Kind::ReadWrite, 'enum', 'PD08').names("PDF compatibility") },
    { property("description", 'PD27', Kind::ReadWrite, 'utxt') },
    { property("preserveEditing", 'PD13', Kind::ReadWrite, 'bool').names("preserve editing") },
    { property("embedThumbnail", 'PD14', Kind::ReadWrite, 'bool').names("embed thumbnail") },
    { property("optimizeForWeb", 'PD26', Kind::ReadWrite, 'bool').names("web optimize") },
    { property("view", 'PDF6', Kind::ReadWrite, 'bool') },
    { property("downSample", 'PD15', Kind::ReadWrite, 'enum', 'PD16').names("down sample") },
    { property("downSampleSize", 'PD28', Kind::ReadWrite, 'doub').names("down sample size") },
    { property("downSampleSizeLimit", 'PD29', Kind::ReadWrite, 'doub').names("down sample limit") },
    { property("tileSize", 'PD20', Kind::ReadWrite, 'long').names("tile size") },
    { property("convertToEightBit", 'PD21', Kind::ReadWrite, 'bool').names("eight convert") },
    { property("colorConversion", 'PD30', Kind::ReadWrite, 'bool')
            .names("color conversion")
            .help("needs destinationProfile, too") },
    { property("destinationProfile", 'PD22', Kind::ReadWrite, 'utxt').names("destination profile") },
    { property("profileInclusionPolicy", 'PD31', Kind::ReadWrite, 'bool').names("profile inclusion policy") },
    { property("outputCondition", 'PD23', Kind::ReadWrite, 'utxt').names("output condition") },
    { property("outputConditionID", 'PD24', Kind::ReadWrite, 'utxt').names("output condition id") },
    { property("registryName", 'PD25', Kind::ReadWrite, 'utxt').names("registry name") },
};

constexpr HostEnumValue kStandards[] = {
    { PDFStandard::NONE, 0 },
    { PDFStandard::PDFX1A2001, "pdfx1a2001" },
    { PDFStandard::PDFX1A2003, "pdfx1a2003" },
    { PDFStandard::PDFX32002, "pdfx32001" }, // The editor names the year before.
    { PDFStandard::PDFX32003, "pdfx32003" },
    { PDFStandard::PDFX42008, "pdfx42008" },
};
constexpr HostEnumValue kCompatibilities[] = {
    { PDFCompatibility::PDF13, "pdf13" },
    { PDFCompatibility::PDF14, "pdf14" },
    { PDFCompatibility::PDF15, "pdf15" },
    { PDFCompatibility::PDF16, "pdf16" },
    { PDFCompatibility::PDF17, "pdf17" },
};
constexpr HostEnumValue kResamples[] = {
    { PDFResample::NONE, "none" },
    { PDFResample::PDFAVERAGE, "average" },
    { PDFResample::PDFSUBSAMPLE, "subsample" },
    { PDFResample::PDFBICUBIC, "bicubic" },
};
constexpr HostEnumValue kCompressions[] = {
    { PDFEncoding::NONE, 1 },
    { PDFEncoding::PDFZIP, 13 },
    { PDFEncoding::JPEG, 7 },
    { PDFEncoding::PDFZIP4BIT, 12 },
    { PDFEncoding::JPEGHIGH, 7 },
    { PDFEncoding::JPEGMEDHIGH, 8 },
    { PDFEncoding::JPEGMED, 9 },
    { PDFEncoding::JPEGMEDLOW, 10 },
    { PDFEncoding::JPEGLOW, 11 },
    { PDFEncoding::JPEG2000HIGH, 14 },
    { PDFEncoding::JPEG2000MEDHIGH, 15 },
    { PDFEncoding::JPEG2000MED, 16 },
    { PDFEncoding::JPEG2000MEDLOW, 17 },
    { PDFEncoding::JPEG2000LOW, 18 },
    { PDFEncoding::JPEG2000LOSSLESS, 19 },
};

HostID compressionForQuality(int32_t quality)
{
    if (quality <= 2)
        return 6;
    if (quality <= 4)
        return 5;
    if (quality <= 7)
        return 4;
    return quality <= 9 ? 3 : 2;
}

constexpr OptionKey kQualityKeys[] = { { 'PJpg', "pdfCompressionType", {}, compressionForQuality } };
constexpr OptionKey kPixelKeys[] = {
    { 'PD20', "pdfTileSize" },
    { 'PD21', "pdfConvert16To8" },
};

void putColorConversion(CLxHostDescriptor& format, const char* conversion)
{
    format.putEnumerated("pdfColorConversion", "pdfColorConversion", conversion);
}

void putDestinationProfile(CLxHostDescriptor& format, const VxCore::String& profile)
{
    if (profile == u"Working RGB")
        return putColorConversion(format, "workingRGB");
    if (profile == u"Working CMYK")
        return putColorConversion(format, "workingCMYK");
    putColorConversion(format, "name");
    format.putString("pdfDestinationProfileDescription", profile);
}

class CLxPDFSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25052;
    static constexpr FourCharID classID = 'cSPF';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::LUMIVOREXPDF; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        // Each of the two has an older option that counts as long as the newer one is not set.
        const FourCharID editing = isPropertySet('PD13') ? 'PD13' : 'pSLr';
        const FourCharID profile = isPropertySet('PD31') ? 'PD31' : 'pSEP';

        const OptionKey contentKeys[] = {
            { 'pfil', "pdfPresetFilename" },
            { 'PD06', "pdfxStandard", "pdfxStandard", valueIn<kStandards> },
            { 'PD07', "pdfCompatibilityLevel", "pdfCompatibilityLevel", valueIn<kCompatibilities> },
            { 'PD27', "description" },
            { editing, "pdfPreserveEditing" },
            { 'PD14', "pdfEmbedThumbnails" },
            { 'PD26', "pdfOptimizeForWeb" },
            { 'PDF6', "pdfViewAfterSave" },
            { 'PD15', "pdfDownSample", "pdfDownSample", valueIn<kResamples> },
            { 'PD28', "pdfDownsampleResolution", '#Rsl' },
            { 'PD29', "pdfThresholdResolution", '#Rsl' },
            { 'EnCd', "pdfCompressionType", {}, valueIn<kCompressions> },
        };
        const OptionKey outputKeys[] = {
            { profile, "pdfIncludeProfile" },
            { 'PD23', "pdfOutputCondition" },
            { 'PD24', "pdfOutputConditionIdentifier" },
            { 'PD25', "pdfRegistryName" },
        };
        const OptionKey documentKeys[] = {
            { 'pSAc', 'AlpC' },
            { 'pSAn', "annotType" },
            { profile, 'EmbP' },
            { editing, 'Lyrs' },
            { 'pSSs', 'Spot' },
        };

        CLxHostDescriptor format;
        putOptions(contentKeys, format);
        if (isPropertySet('EnCd') && read<EnumArg<PDFEncoding>>('EnCd') == PDFEncoding::JPEG)
            putOptions(kQualityKeys, format);
        putOptions(kPixelKeys, format);
        putColors(format);
        putOptions(outputKeys, format);
        if (format.isEmpty())
            arguments.putClass('As  ', 'LmxP');
        else
            arguments.putObject('As  ', 'LmxP', format);
        putOptions(documentKeys, arguments);
    }

private:
    // A destination profile converts even where "colorConversion" says no.
    void putColors(CLxHostDescriptor& format)
    {
        const bool hasProfile = isPropertySet('PD22');
        if (isPropertySet('PD30')) {
            if (!read<BoolArg>('PD30'))
                putColorConversion(format, "none");
            else if (!hasProfile)
                throwError(Fault::IllegalArgument, "colorConversion needs a destinationProfile");
        }
        if (hasProfile)
            putDestinationProfile(format, read<StringArg>('PD22'));
    }
};

const TScriptClass<CLxPDFSaveOptions> kClass(
    { "PDFSaveOptions", "Settings related to saving a pdf document" }, kOptions, kOptionMembers<'cSPF'>);

}
