#include "exposure/arguments.h"
#include "hostactions/enum_ids.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    kEmbedColorProfile,
    { property("formatOptions", 'JPOp', Kind::ReadWrite, 'enum', 'e270')
            .names("format options")
            .help("PROGRESSIVE needs scans, too"),
        FormatOptions::STANDARDBASELINE },
    { property("matte", 'Mtte', Kind::ReadWrite, 'enum', 'e880') },
    { property("scans", 'Scns', Kind::ReadWrite, 'long').range(3, 5) },
    { property("quality", 'Qlty', Kind::ReadWrite, 'long').range(0, 12), 3 },
};

constexpr OptionKey kQualityKeys[] = { { 'Qlty', 'EQlt' } };
constexpr OptionKey kMatteKeys[] = { { 'Mtte', 'MttC', 'MttC', valueBy<MatteType, matteTypeToID> } };

class CLxJPEGSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25051;
    static constexpr FourCharID classID = 'cSJP';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::JPEG; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        CLxHostDescriptor format;
        putOptions(kQualityKeys, format);
        const auto formatOptions = read<EnumArg<FormatOptions>>('JPOp');
        if (formatOptions == FormatOptions::OPTIMIZEDBASELINE)
            format.putBoolean('Optm', true);
        if (formatOptions == FormatOptions::PROGRESSIVE)
            format.putInteger('Scns', read<IntegerArg>('Scns'));
        putOptions(kMatteKeys, format);
        arguments.putObject('As  ', 'JPEG', format);
        putCommonOptions(arguments);
    }
};

const TScriptClass<CLxJPEGSaveOptions> kClass(
    { "JPEGSaveOptions", "Settings related to saving a JPEG document" }, kOptions, kOptionMembers<'cSJP'>);

}
