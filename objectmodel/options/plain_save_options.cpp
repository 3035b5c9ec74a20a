#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

// Formats without settings of their own: only what is saved of the document can be chosen.

namespace {

constexpr OptionMember kPixarOptions[] = { kSaveAlphaChannels };
constexpr OptionMember kOptions[] = { kSaveAlphaChannels, kSaveSpotColors };

class CLxPixarSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25055;
    static constexpr FourCharID classID = 'cSPi';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::PIXAR; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        arguments.putString('As  ', "Pixar");
        putCommonOptions(arguments);
    }
};

class CLxRawSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25057;
    static constexpr FourCharID classID = 'cSRw';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::RAW; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        arguments.putClass('As  ', 'Rw  ');
        putCommonOptions(arguments);
    }
};

class CLxSGIRGBSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25058;
    static constexpr FourCharID classID = 'cSGG';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::SGIRGB; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        arguments.putString('As  ', "SGI RGB");
        putCommonOptions(arguments);
    }
};

const TScriptClass<CLxPixarSaveOptions> kPixarClass(
    { "PixarSaveOptions", "Settings related to saving a Pixar document" }, kPixarOptions,
    kOptionMembers<'cSPi'>);
const TScriptClass<CLxRawSaveOptions> kRawClass(
    { "RawSaveOptions", "Settings related to saving a document in raw format" }, kOptions,
    kOptionMembers<'cSRw'>);
const TScriptClass<CLxSGIRGBSaveOptions> kSGIRGBClass(
    { "SGIRGBSaveOptions", "Settings related to saving a document in the SGI RGB format" }, kOptions,
    kOptionMembers<'cSGG'>);

}
