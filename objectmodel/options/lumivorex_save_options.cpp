#include "exposure/class_dictionary.h"
#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = { kSaveAlphaChannels, kSaveLayers, kSaveAnnotations, kSaveSpotColors,
    kEmbedColorProfile };
constexpr auto kMembers = optionMembers('cPSS', kOptions);
constexpr ClassDescription kClass { "LumivorexSaveOptions", 'cPSS', 25047, kMembers };

// For the editor's own format.
class CLxLumivorexSaveOptions : public CLxSaveOptions
{
public:
    CLxLumivorexSaveOptions()
        : CLxSaveOptions(kClass, kOptions)
    {
    }
    SaveDocumentType getDocumentType() const override { return SaveDocumentType::LUMIVOREX; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        arguments.putClass('As  ', 'Lmx3');
        putCommonOptions(arguments);
    }
};

const ClassEntry kEntry(kClass, create<CLxLumivorexSaveOptions>);

}
