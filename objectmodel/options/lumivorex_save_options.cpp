#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = { kSaveAlphaChannels, kSaveLayers, kSaveAnnotations, kSaveSpotColors,
    kEmbedColorProfile };

// For the editor's own format.
class CLxLumivorexSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25047;
    static constexpr FourCharID classID = 'cPSS';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::LUMIVOREX; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        arguments.putClass('As  ', 'Lmx3');
        putCommonOptions(arguments);
    }
};

const TScriptClass<CLxLumivorexSaveOptions> kClass(
    { "LumivorexSaveOptions", "Settings related to saving a Lumivorex document" }, kOptions,
    kOptionMembers<'cPSS'>);

}
