#include "exposure/arguments.h"
#include "hostactions/enum_ids.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/document_conversion_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("palette", 'PPlt', Kind::ReadWrite, 'enum', 'e210'), Palette::EXACT },
    { property("colors", 'pPCN', Kind::ReadWrite, 'long').names("colors in palette") },
    { property("forced", 'PFcl', Kind::ReadWrite, 'enum', 'e200').names("forced colors") },
    { property("transparency", 'Trpc', Kind::ReadWrite, 'bool') },
    { property("dither", 'DtTp', Kind::ReadWrite, 'enum', 'e230').help("DIFFUSION needs ditherAmount, too") },
    { property("ditherAmount", 'DtAm', Kind::ReadWrite, 'long').names("dither amount").range(1, 100) },
    { property("preserveExactColors", 'DPex', Kind::ReadWrite, 'bool').names("preserve exact colors") },
    { property("matte", 'Mtte', Kind::ReadWrite, 'enum', 'e880') },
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
    { 'Mtte', 'MttC', 'MttC', valueBy<MatteType, matteTypeToID> },
    { 'DtTp', 'Dthr', 'Dthr', valueIn<kDithers> },
};
constexpr OptionKey kExactColorKeys[] = { { 'DPex', 'Dthp' } };

class CLxIndexedConversionOptions : public CLxDocumentConversionOptions
{
public:
    static constexpr ClassNumber kClassNumber = 25069;
    static constexpr FourCharID classID = 'cIxC';

    using CLxDocumentConversionOptions::CLxDocumentConversionOptions;

    void buildDescriptor(CLxHostDescriptor& arguments) override
    {
        CLxHostDescriptor colors;
        putOptions(kColorKeys, colors);
        if (isPropertySet('DtTp') && read<EnumArg<Dither>>('DtTp') == Dither::DIFFUSION)
            colors.putInteger('DthA', read<IntegerArg>('DtAm'));
        putOptions(kExactColorKeys, colors);
        arguments.putObject('T   ', 'IndC', colors);
    }
};

const TScriptClass<CLxIndexedConversionOptions> kClass(
    { "IndexedConversionOptions", "Settings related to changing the document mode to Indexed" }, kOptions,
    kOptionMembers<'cIxC'>);

}
