#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/open_options.h"

using namespace Plexa;

namespace {

// The name under which the editor knows its converter for the raw files of cameras.
constexpr const char* kConverter = "Camera RAW";

constexpr OptionMember kOptions[] = {
    { property("colorSpace", 'ClSp', Kind::ReadWrite, 'enum', 'CR46').names("color space") },
    { property("bitsPerChannel", 'DBch', Kind::ReadWrite, 'enum', 'e815').names("bits per channel") },
    { property("size", 'ptsz', Kind::ReadWrite, 'enum', 'CR34') },
    { property("resolution", 'ResL', Kind::ReadWrite, 'doub') },
    { property("settings", 'pPrf', Kind::ReadWrite, 'enum', 'CR02'), CameraRAWSettingsType::CAMERA },
    { property("whiteBalance", 'CR14', Kind::ReadWrite, 'enum', 'CR05').names("white balance") },
    { property("temperature", 'CR15', Kind::ReadWrite, 'long') },
    { property("tint", 'CR16', Kind::ReadWrite, 'long') },
    { property("exposure", 'CR17', Kind::ReadWrite, 'doub') },
    { property("shadows", 'A501', Kind::ReadWrite, 'long') },
    { property("brightness", 'Bhtn', Kind::ReadWrite, 'long') },
    { property("contrast", 'CR19', Kind::ReadWrite, 'long') },
    { property("saturation", 'pSat', Kind::ReadWrite, 'long') },
    { property("sharpness", 'CR20', Kind::ReadWrite, 'long') },
    { property("luminanceSmoothing", 'CR21', Kind::ReadWrite, 'long').names("luminance smoothing") },
    { property("colorNoiseReduction", 'CR22', Kind::ReadWrite, 'long').names("color noise reduction") },
    { property("chromaticAberrationRC", 'CR23', Kind::ReadWrite, 'long').names("chromatic aberration rc") },
    { property("chromaticAberrationBY", 'CR24', Kind::ReadWrite, 'long').names("chromatic aberration by") },
    { property("vignettingAmount", 'CR25', Kind::ReadWrite, 'long').names("vignetting amount") },
    { property("vignettingMidpoint", 'CR26', Kind::ReadWrite, 'long').names("vignetting midpoint") },
    { property("shadowTint", 'CR27', Kind::ReadWrite, 'long').names("shadow tint") },
    { property("redHue", 'CR28', Kind::ReadWrite, 'long').names("red hue") },
    { property("redSaturation", 'CR29', Kind::ReadWrite, 'long').names("red saturation") },
    { property("greenHue", 'CR30', Kind::ReadWrite, 'long').names("green hue") },
    { property("greenSaturation", 'CR31', Kind::ReadWrite, 'long').names("green saturation") },
    { property("blueHue", 'CR32', Kind::ReadWrite, 'long').names("blue hue") },
    { property("blueSaturation", 'CR33', Kind::ReadWrite, 'long').names("blue saturation") },
};

constexpr HostEnumValue kSettings[] = {
    { CameraRAWSettingsType::CAMERA, 'Defa' },
    { CameraRAWSettingsType::SELECTEDIMAGE, 'Img ' },
    { CameraRAWSettingsType::CUSTOM, 'Cst ' },
};
constexpr HostEnumValue kWhiteBalances[] = {
    { WhiteBalanceType::ASSHOT, 'AsSh' },
    { WhiteBalanceType::AUTO, 'Auto' },
    { WhiteBalanceType::DAYLIGHT, 'Dayl' },
    { WhiteBalanceType::CLOUDY, 'Clou' },
    { WhiteBalanceType::SHADE, 'Shad' },
    { WhiteBalanceType::TUNGSTEN, 'Tung' },
    { WhiteBalanceType::FLUORESCENT, 'Fluo' },
    { WhiteBalanceType::FLASH, 'Flas' },
    { WhiteBalanceType::CUSTOM, 'Cst ' },
};
constexpr HostEnumValue kColorSpaces[] = {
    { ColorSpaceType::OXBELRGB, 'SMPT' },
    { ColorSpaceType::COLORMATCHRGB, 'ClMt' },
    { ColorSpaceType::PROPHOTORGB, 'ProP' },
    { ColorSpaceType::SRGB, 'SRGB' },
};
constexpr HostEnumValue kDepths[] = {
    { BitsPerChannelType::ONE, 'BD8 ' },
    { BitsPerChannelType::EIGHT, 'BD8 ' },
    { BitsPerChannelType::SIXTEEN, 'BD16' },
    { BitsPerChannelType::THIRTYTWO, 'BD8 ' },
};
// Pixels of the long side.
constexpr HostEnumValue kSizes[] = {
    { CameraRAWSize::MINIMUM, 1536 },
    { CameraRAWSize::SMALL, 2048 },
    { CameraRAWSize::MEDIUM, 3072 },
    { CameraRAWSize::LARGE, 4096 },
    { CameraRAWSize::EXTRALARGE, 5120 },
    { CameraRAWSize::MAXIMUM, 6144 },
};

constexpr OptionKey kKeys[] = {
    { 'pPrf', 'Sett', 'Sett', valueIn<kSettings> },
    { 'CR14', 'WBal', 'WBal', valueIn<kWhiteBalances> },
    { 'CR15', 'Temp' },
    { 'CR16', 'Tint' },
    { 'CR17', 'Exps' },
    { 'A501', 'Shad' },
    { 'Bhtn', 'Brgh' },
    { 'CR19', 'Cntr' },
    { 'pSat', 'Strt' },
    { 'CR20', 'Shrp' },
    { 'CR21', 'LNR ' },
    { 'CR22', 'CNR ' },
    { 'CR23', 'CA1 ' },
    { 'CR24', 'CA2 ' },
    { 'CR25', 'VigA' },
    { 'CR26', 'VigM' },
    { 'CR27', 'BlkB' },
    { 'CR28', 'RHue' },
    { 'CR29', 'RSat' },
    { 'CR30', 'GHue' },
    { 'CR31', 'GSat' },
    { 'CR32', 'BHue' },
    { 'CR33', 'BSat' },
    { 'ClSp', 'ClrS', 'ClrS', valueIn<kColorSpaces> },
    { 'DBch', 'BtDp', 'BtDp', valueIn<kDepths> },
    { 'ptsz', 'Sz  ', {}, valueIn<kSizes> },
    { 'ResL', 'Rslt' },
};

class CLxCameraRAWOpenOptions : public CLxOpenOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25045;
    static constexpr FourCharID classID = 'CR01';

    using CLxOpenOptions::CLxOpenOptions;

    OpenDocumentType getDocumentType() const override { return OpenDocumentType::CAMERARAW; }
    FourCharID getFormatClassID() const override { return toTypeID(kConverter); }
    void buildDescriptor(CLxHostDescriptor& values) override
    {
        // Without any settings the converter is to take its own, not the default that scripts read.
        const std::span<const OptionKey> keys = kKeys;
        putOptions(isPropertySet('pPrf') ? keys : keys.subspan(1), values);
        if (isPropertySet('ResL'))
            values.putEnumerated('ReUn', 'ReUn', 'PpIn');
    }
};

const TScriptClass<CLxCameraRAWOpenOptions> kClass(
    { "CameraRAWOpenOptions", "Settings related to opening a camera RAW document" }, kOptions,
    kOptionMembers<'CR01'>);

}
