#include "hostactions/host_descriptor.h"
#include "objectmodel/options/command_options.h"
#include "objectmodel/options/command_values.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("layout", 'PP10', Kind::ReadWrite, 'utxt')
            .help("layout to use to generate the picture package ( default: (2)5x7 )"),
        "(2)5x7" },
    kCommandResolution,
    kCommandMode,
    kFlattenFinal,
    { property("content", 'PG86', Kind::ReadWrite, 'enum', 'PP09')
            .help("content information ( default: PicturePackageTextType.NONE )"),
        PicturePackageTextType::NONE },
    { property("text", 'PG87', Kind::ReadWrite, 'utxt')
            .names("custom text")
            .help("picture package custom text ( default:  )"),
        "" },
    kCommandFont.help("font used for the text ( default: GalleryFontType.ARIAL )"),
    { kFontSize.help("font size used for the caption ( default: 12 )"), 12 },
    kTextOpacity,
    { property("textColor", 'PG82', Kind::ReadWrite, 'objD', 'cRGv').names("text color").help("text color"),
        newColor<0x000000> },
    kTextPosition.help("text position ( default: GallerySecurityTextPositionType.CENTERED )"),
    kTextRotation.help("text rotate ( default: GallerySecurityTextRotateType.ZERO )"),
};

constexpr HostEnumValue kContents[] = {
    { PicturePackageTextType::NONE, 'TxT0' },
    { PicturePackageTextType::USER, 'TxT1' },
    { PicturePackageTextType::FILENAME, 'TxT2' },
    { PicturePackageTextType::COPYRIGHT, 'TxT3' },
    { PicturePackageTextType::CAPTION, 'TxT4' },
    { PicturePackageTextType::CREDIT, 'TxT5' },
    { PicturePackageTextType::ORIGIN, 'TxT6' },
};
constexpr OptionKey kLayoutKeys[] = { { 'PP10', 'Lytt' } };
constexpr OptionKey kPageKeys[] = {
    { 'ResL', 'Rslt', '#Rsl' },
    { 'OMde', 'Md  ', 'ClrS', valueIn<kCommandModes> },
    { 'CS04', 'FltT' },
    { 'PG86', 'TxTy', 'TxTy', valueIn<kContents> },
    { 'PG87', 'Txud' },
    { 'cFnt', 'Font', 'Font', valueIn<kCommandFonts> },
    { 'PG74', 'FtSz' },
    { 'Opct', 'TxOp' },
};
constexpr OptionKey kPlaceKeys[] = {
    { 'PG93', 'TxPo', 'TxPo', valueIn<kTextPositions> },
    { 'PG94', 'TxRo', 'TxRo', valueIn<kTextRotations> },
};

const TScriptClass<CLxPicturePackageOptions> kClass(
    { "PicturePackageOptions", "options for the Picture Package command" }, kOptions, kOptionMembers<'PP01'>);

}

void CLxPicturePackageOptions::buildPicturePackageDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kLayoutKeys, arguments);
    arguments.putEnumerated('SrcU', 'SrcU', 'Src3');
    arguments.putBoolean('InSd', false);
    arguments.putEnumerated('RsUn', 'ReUn', 'PpIn');
    putOptions(kPageKeys, arguments);
    arguments.putEnumerated('TxtC', 'TxtC', 'Txt2');
    const auto color = readObject<CLxRGBColor>('PG82');
    arguments.putDouble('TxtR', color->getRed());
    arguments.putDouble('TxtG', color->getGreen());
    arguments.putDouble('TxtB', color->getBlue());
    putOptions(kPlaceKeys, arguments);
}
