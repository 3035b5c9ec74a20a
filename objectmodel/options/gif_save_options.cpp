#include "exposure/arguments.h"
#include "hostactions/enum_ids.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("colors", 'pPCN', Kind::ReadWrite, 'long').names("colors in palette") },
    { property("dither", 'DtTp', Kind::ReadWrite, 'enum', 'e230') },
    { property("ditherAmount", 'DtAm', Kind::ReadWrite, 'long').names("dither amount").range(1, 100), 75 },
    { property("forced", 'PFcl', Kind::ReadWrite, 'enum', 'e200').names("forced colors") },
    { property("interlaced", 'RwOr', Kind::ReadWrite, 'bool'), false },
    { property("matte", 'Mtte', Kind::ReadWrite, 'enum', 'e880') },
    { property("palette", 'PPlt', Kind::ReadWrite, 'enum', 'e210'), Palette::LOCALSELECTIVE },
    { property("preserveExactColors", 'DPex', Kind::ReadWrite, 'bool').names("preserve exact colors") },
    { property("transparency", 'Trpc', Kind::ReadWrite, 'bool') },
};

constexpr HostEnumValue kDithers[] = {
    { Dither::NONE, 0 },
    { Dither::DIFFUSION, 'Dfsn' },
    { Dither::PATTERN, 'Ptrn' },
    { Dither::NOISE, 'Bl  ' },
};
constexpr OptionKey kColorKeys[] = {
    { 'PPlt', 'Plt ', 'ClrP', valueBy<Palette, paletteTypeToID> },
    { 'pPCN', 'Clrs' },
    { 'PFcl', 'FrcC', 'FrcC', valueBy<ForcedColors, forcedColorsToID> },
    { 'Trpc', 'Trns' },
    { 'DtTp', 'Dthr', 'Dthr', valueIn<kDithers> },
};
constexpr OptionKey kDitherAmountKeys[] = { { 'DtAm', 'DthA' } };
constexpr OptionKey kEdgeKeys[] = {
    { 'Mtte', 'MttC', 'MttC', valueBy<MatteType, matteTypeToID> },
    { 'DPex', 'Dthp' },
};
constexpr OptionKey kFormatKeys[] = { { 'RwOr', 'Intr' } };

// The image becomes one with a palette before it is saved.
class CLxGIFSaveOptions : public CLxSaveOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25049;
    static constexpr FourCharID classID = 'cSGF';

    using CLxSaveOptions::CLxSaveOptions;

    SaveDocumentType getDocumentType() const override { return SaveDocumentType::COMPUSERVEGIF; }
    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        CLxHostDescriptor conversion;
        putOptions(kColorKeys, conversion);
        if (isPropertySet('DtTp') && read<EnumArg<Dither>>('DtTp') == Dither::DIFFUSION)
            putOptions(kDitherAmountKeys, conversion);
        putOptions(kEdgeKeys, conversion);
        arguments.putObject('T   ', 'IndC', conversion);

        CLxHostDescriptor format;
        putOptions(kFormatKeys, format);
        arguments.putObject('As  ', 'GFFr', format);
    }
};

const TScriptClass<CLxGIFSaveOptions> kClass(
    { "GIFSaveOptions", "Settings related to saving a GIF document" }, kOptions, kOptionMembers<'cSGF'>);

}
