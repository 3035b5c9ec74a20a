#include "hostactions/host_descriptor.h"
#include "objectmodel/options/command_options.h"
#include "objectmodel/options/command_values.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("width", 'Wdth', Kind::ReadWrite, 'long')
            .help("width of the resulting document in pixels ( default: 576 )"),
        576 },
    { property("height", 'Hght', Kind::ReadWrite, 'long')
            .help("height of the resulting document in pixels ( default: 720 )"),
        720 },
    kCommandResolution,
    kCommandMode,
    kFlattenFinal,
    { property("acrossFirst", 'CS02', Kind::ReadWrite, 'bool')
            .names("across first")
            .help("place the images horizontally first ( default: true )"),
        true },
    { property("useAutoSpacing", 'CS03', Kind::ReadWrite, 'bool')
            .names("auto spacing")
            .help("auto space the images in the contact sheet ( default: true )"),
        true },
    { property("columnCount", 'PG77', Kind::ReadWrite, 'long')
            .names("column count")
            .help("contact sheet columns ( default: 5 )"),
        5 },
    { property("rowCount", 'PG78', Kind::ReadWrite, 'long')
            .names("row count")
            .help("contact sheet rows ( default: 6 )"),
        6 },
    { property("vertical", 'VtOz', Kind::ReadWrite, 'long')
            .names("vertical offset")
            .help("vertical spacing between images in pixels ( default: 1 )"),
        1 },
    { property("horizontal", 'HrOz', Kind::ReadWrite, 'long')
            .names("horizontal offset")
            .help("horizontal spacing between images in pixels ( default: 1 )"),
        1 },
    { property("bestFit", 'CS05', Kind::ReadWrite, 'bool')
            .names("best fit")
            .help("rotate images for best fit ( default: false )"),
        false },
    { property("caption", 'Di01', Kind::ReadWrite, 'bool')
            .help("use the filename as a caption for the image ( default: true )"),
        true },
    kCommandFont.help("font used for the caption ( default: GalleryFontType.ARIAL )"),
    { kFontSize.help("font size used for the caption ( default: 12 )"), 12 },
};

constexpr OptionKey kSheetKeys[] = {
    { 'Wdth', 'Wdth', '#Rlt' },
    { 'Hght', 'Hght', '#Rlt' },
    { 'ResL', 'Rslt', '#Rlt' },
    { 'OMde', 'Md  ', 'ClrS', valueIn<kCommandModes> },
    { 'CS04', 'FltT' },
    { 'CS02', 'RowO' },
    { 'PG77', 'Cols' },
    { 'PG78', 'Rows' },
};
constexpr OptionKey kSpacingKeys[] = { { 'VtOz', 'VtSp' }, { 'HrOz', 'HzSp' } };
constexpr OptionKey kPictureKeys[] = {
    { 'CS05', 'Rfbf' },
    { 'Di01', 'IndN' },
    { 'cFnt', 'Font', 'Font', valueIn<kCommandFonts> },
    { 'PG74', 'FtSz' },
};

const TScriptClass<CLxContactSheetOptions> kClass(
    { "ContactSheetOptions", "Options for the Contact Sheet command" }, kOptions, kOptionMembers<'CS01'>);

}

void CLxContactSheetOptions::buildContactSheetDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kSheetKeys, arguments);
    if (read<BoolArg>('CS03'))
        arguments.putBoolean('UAS ', true);
    else
        putOptions(kSpacingKeys, arguments);
    putOptions(kPictureKeys, arguments);
}
