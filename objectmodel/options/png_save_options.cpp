#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("interlaced", 'RwOr', Kind::ReadWrite, 'bool'), false },
    { property("compression", 'pCmp', Kind::ReadWrite, 'long').range(0, 9), 0 },
};

constexpr HostEnumValue kInterlaces[] = { { false, 'PGIN' }, { true, 'PGIA' } };
constexpr OptionKey kFormatKeys[] = {
    { 'RwOr', 'PGIT', 'PGIT', valueIn<kInterlaces> },
    { 'pCmp', 'Cmpr' },
};

class CLxPNGSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25056;
    static constexpr FourCharID classID = 'cSPG';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::PNG; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        CLxHostDescriptor format;
        putOptions(kFormatKeys, format);
        format.putEnumerated('PNGf', 'PNGf', 'PGAd');
        arguments.putObject('As  ', 'PNGF', format);
    }
};

const TScriptClass<CLxPNGSaveOptions> kClass(
    { "PNGSaveOptions", "Settings related to saving a PNG document" }, kOptions, kOptionMembers<'cSPG'>);

}
