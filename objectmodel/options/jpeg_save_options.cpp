#include "exposure/arguments.h"
#include "exposure/class_dictionary.h"
#include "hostactions/enum_ids.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    kEmbedColorProfile,
    { property("formatOptions", 'JPOp', Kind::ReadWrite, 'enum', 'e270').names("format options"),
        FormatOptions::STANDARDBASELINE },
    { property("matte", 'Mtte', Kind::ReadWrite, 'enum', 'e880') },
    { property("scans", 'Scns', Kind::ReadWrite, 'long').range(3, 5) },
    { property("quality", 'Qlty', Kind::ReadWrite, 'long').range(0, 12), 3 },
};
constexpr auto kMembers = optionMembers('cSJP', kOptions);
constexpr ClassDescription kClass { "JPEGSaveOptions", 'cSJP', 25051, kMembers };

constexpr OptionKey kQualityKeys[] = { { 'Qlty', 'EQlt' } };
constexpr OptionKey kMatteKeys[] = { { 'Mtte', 'MttC', 'MttC', valueBy<MatteType, matteTypeToID> } };

class CLxJPEGSaveOptions : public CLxSaveOptions
{
public:
    CLxJPEGSaveOptions()
        : CLxSaveOptions(kClass, kOptions)
    {
    }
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

const ClassEntry kEntry(kClass, create<CLxJPEGSaveOptions>);

}
