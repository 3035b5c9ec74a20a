/*
 * Turns the script options for TIFF files into the arguments of 'save'. The key tables are split
 * into image, quality and layer keys, so that buildDescriptor can leave out the quality when the
 * compression has no use for it. Two settings fit no table and are worked out by hand: LZW
 * compression and the planar channel order. The finished object goes under 'As  ', and the common
 * options follow outside it.
 */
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
    { property("imageCompression", 'ImCp', Kind::ReadWrite, 'enum', 'e320').names("image compression"),
        TIFFEncoding::NONE },
    { property("jpegQuality", 'PJpg', Kind::ReadWrite, 'long')
            .names("JPEG quality", "JPEGQuality")
            .range(0, 12) },
    { property("byteOrder", 'TfBo', Kind::ReadWrite, 'enum', 'e330').names("byte order"), ByteOrder::IBM },
    { property("saveImagePyramid", 'pPYr', Kind::ReadWrite, 'bool').names("save image pyramid"), false },
    { property("transparency", 'Trpc', Kind::ReadWrite, 'bool') },
    { property("layerCompression", 'LyCp', Kind::ReadWrite, 'enum', 'e325').names("layer compression") },
    { property("interleaveChannels", 'cOdr', Kind::ReadWrite, 'bool').names("interleave channels"), true },
};

constexpr HostEnumValue kByteOrders[] = { { ByteOrder::IBM, 'IBMP' }, { ByteOrder::MACOS, 'Mcnt' } };
// LZW has a key of its own.
constexpr HostEnumValue kCompressions[] = {
    { TIFFEncoding::NONE, 0 },
    { TIFFEncoding::TIFFLZW, 0 },
    { TIFFEncoding::JPEG, 'JPEG' },
    { TIFFEncoding::TIFFZIP, 'ZpEn' },
};
constexpr HostEnumValue kLayerCompressions[] = {
    { LayerCompression::RLE, "RLE" },
    { LayerCompression::ZIP, 'ZpEn' },
};
constexpr OptionKey kImageKeys[] = {
    { 'TfBo', 'BytO', 'Pltf', valueIn<kByteOrders> },
    { 'ImCp', 'Encd', 'Encd', valueIn<kCompressions> },
};
constexpr OptionKey kQualityKeys[] = { { 'PJpg', 'EQlt' } };
constexpr OptionKey kLayerKeys[] = {
    { 'Trpc', "saveTransparency", {}, valueAsNumber },
    { 'LyCp', "layerCompression", 'Encd', valueIn<kLayerCompressions> },
    { 'pPYr', 'SvPy' },
};

class CLxTiffSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25060;
    static constexpr FourCharID classID = 'cSTf';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::TIFF; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        CLxHostDescriptor format;
        putOptions(kImageKeys, format);
        // kCompressions gives 0 for both NONE and TIFFLZW, so the table alone cannot tell them
        // apart; the 'LZWC' flag below does.
        const auto compression = read<EnumArg<TIFFEncoding>>('ImCp');
        if (compression == TIFFEncoding::TIFFLZW)
            format.putBoolean('LZWC', true);
        // A quality of 8 that a script wrote stays out of the descriptor unless the compression is
        // JPEG.
        if (compression == TIFFEncoding::JPEG)
            putOptions(kQualityKeys, format);
        putOptions(kLayerKeys, format);
        // The host key has the opposite sense of the option: interleaveChannels false puts
        // "planar" true, and the default true puts no key at all.
        if (!read<BoolArg>('cOdr'))
            format.putBoolean("planar", true);
        arguments.putObject('As  ', 'TIFF', format);
        putCommonOptions(arguments);
    }
};

const TScriptClass<CLxTiffSaveOptions> kClass(
    { "TiffSaveOptions", "Settings related to saving a TIFF document" }, kOptions, kOptionMembers<'cSTf'>);

}
