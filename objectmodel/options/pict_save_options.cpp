#include "exposure/script_enums.h"
#include "hostactions/errors.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kResolution = {
    property("resolution", 'ResL', Kind::ReadWrite, 'enum', 'e840').help("has to be set")
};
constexpr OptionMember kCompression = { property("compression", 'pCmp', Kind::ReadWrite, 'enum', 'e290'),
    PICTCompression::NONE };

constexpr HostEnumValue kResolutions[] = {
    { PICTBitsPerPixels::TWO, '2Bts' },
    { PICTBitsPerPixels::FOUR, '4Bts' },
    { PICTBitsPerPixels::EIGHT, 'EghB' },
    { PICTBitsPerPixels::SIXTEEN, '16Bt' },
    { PICTBitsPerPixels::THIRTYTWO, '32Bt' },
};
constexpr HostEnumValue kQualities[] = {
    { PICTCompression::NONE, 0 },
    { PICTCompression::JPEGLOWPICT, 'Lw  ' },
    { PICTCompression::JPEGMEDIUMPICT, 'Mdm ' },
    { PICTCompression::JPEGHIGHPICT, 'Hgh ' },
    { PICTCompression::JPEGMAXIMUMPICT, 'Mxm ' },
};
constexpr OptionKey kFormatKeys[] = {
    { 'PtRD', 'RsrI' },
    { 'pnam', 'Nm  ' },
    { 'ResL', 'Rslt', 'DpDp', valueIn<kResolutions> },
};
constexpr OptionKey kQualityKeys[] = { { 'pCmp', 'JPEQ', 'Qlty', valueIn<kQualities> } };

class PICTSaveOptions : public CLxSaveOptions
{
protected:
    using CLxSaveOptions::CLxSaveOptions;

    void putFormat(CLxHostDescriptor& arguments, HostID formatClass)
    {
        if (!isPropertySet('ResL'))
            throwPluginError(Fault::PICTResolutionMissing);
        CLxHostDescriptor format;
        putOptions(kFormatKeys, format);
        putOptions(kQualityKeys, arguments);
        arguments.putObject('As  ', formatClass, format);
        putCommonOptions(arguments);
    }
};

constexpr OptionMember kFileOptions[] = { kSaveAlphaChannels, kEmbedColorProfile, kResolution, kCompression };

class CLxPICTFileSaveOptions : public PICTSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25053;
    static constexpr FourCharID classID = 'cSPt';

    using PICTSaveOptions::PICTSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::PICTFileFORMAT; }
    void buildDescriptor(CLxHostDescriptor& arguments) override { putFormat(arguments, 'PICF'); }
};

const TScriptClass<CLxPICTFileSaveOptions> kFileClass(
    { "PICTFileSaveOptions", "Settings related to saving a PICT document" }, kFileOptions,
    kOptionMembers<'cSPt'>);

constexpr OptionMember kResourceOptions[] = {
    kSaveAlphaChannels,
    kEmbedColorProfile,
    kResolution,
    kCompression,
    { property("resourceID", 'PtRD', Kind::ReadWrite, 'long').names("resource id"), 128 },
    // No empty text: the name consists of two quotation marks.
    { property("name", 'pnam', Kind::ReadWrite, 'utxt'), "\"\"" },
};

class CLxPICTResourceSaveOptions : public PICTSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25054;
    static constexpr FourCharID classID = 'cSPr';

    using PICTSaveOptions::PICTSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::PICTRESOURCEFORMAT; }
    void buildDescriptor(CLxHostDescriptor& arguments) override { putFormat(arguments, 'PICR'); }
};

// Not known to COM clients.
const TScriptClass<CLxPICTResourceSaveOptions> kResourceClass(
    { "PICTResourceSaveOptions", "Settings related to saving a PICT resource file" }, kNotInCom,
    kResourceOptions, kOptionMembers<'cSPr'>);

}
