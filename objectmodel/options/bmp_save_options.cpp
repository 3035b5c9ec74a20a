#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    kSaveAlphaChannels,
    { property("osType", 'pTOS', Kind::ReadWrite, 'enum', 'e191').names("target operating system", "OSType"),
        OperatingSystem::WINDOWS },
    { property("depth", 'DBsm', Kind::ReadWrite, 'enum', 'e820').names("bits per sample"),
        BMPDepthType::TWENTYFOUR },
    { property("rleCompression", 'pRLE', Kind::ReadWrite, 'bool')
            .names("RLE compression", "RLECompression") },
    { property("flipRowOrder", 'FpRo', Kind::ReadWrite, 'bool').names("flipped row order") },
};

constexpr HostEnumValue kSystems[] = {
    { OperatingSystem::OS2, 'OS2 ' },
    { OperatingSystem::WINDOWS, 'Win ' },
};
constexpr HostEnumValue kDepths[] = {
    { BMPDepthType::ONE, 'BD1 ' },
    { BMPDepthType::FOUR, 'BD4 ' },
    { BMPDepthType::EIGHT, 'BD8 ' },
    { BMPDepthType::SIXTEEN, 'BD16' },
    { BMPDepthType::TWENTYFOUR, 'BD24' },
    { BMPDepthType::THIRTYTWO, 'BD32' },
    { BMPDepthType::BMP_X1R5G5B5, 'BD16' },
    { BMPDepthType::BMP_A1R5G5B5, '1565' },
    { BMPDepthType::BMP_R5G6B5, 'x565' },
    { BMPDepthType::BMP_X4R4G4B4, 'x444' },
    { BMPDepthType::BMP_A4R4G4B4, '4444' },
    { BMPDepthType::BMP_R8G8B8, 'BD24' },
    { BMPDepthType::BMP_X8R8G8B8, 'x888' },
    { BMPDepthType::BMP_A8R8G8B8, 'BD32' },
};
constexpr OptionKey kFormatKeys[] = {
    { 'pTOS', 'Pltf', 'Pltf', valueIn<kSystems> },
    { 'DBsm', 'BtDp', 'BtDp', valueIn<kDepths> },
    { 'pRLE', 'Cmpr' },
    { 'FpRo', 'FlpV' },
};

class CLxBMPSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25048;
    static constexpr FourCharID classID = 'cSBP';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::BMP; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        CLxHostDescriptor format;
        putOptions(kFormatKeys, format);
        arguments.putObject('As  ', 'BMPF', format);
        putCommonOptions(arguments);
    }
};

const TScriptClass<CLxBMPSaveOptions> kClass(
    { "BMPSaveOptions", "Settings related to saving a BMP document" }, kOptions, kOptionMembers<'cSBP'>);

}
