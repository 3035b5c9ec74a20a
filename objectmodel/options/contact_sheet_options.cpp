#include "hostactions/host_descriptor.h"
#include "objectmodel/options/command_options.h"
#include "objectmodel/options/command_values.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("width", 'Wdth', Kind::ReadWrite, 'long'), 576 },
    { property("height", 'Hght', Kind::ReadWrite, 'long'), 720 },
    kCommandResolution,
    kCommandMode,
    kFlattenFinal,
    { property("acrossFirst", 'CS02', Kind::ReadWrite, 'bool').names("across first"), true },
    { property("useAutoSpacing", 'CS03', Kind::ReadWrite, 'bool').names("auto spacing"), true },
    { property("columnCount", 'PG77', Kind::ReadWrite, 'long').names("column count"), 5 },
    { property("rowCount", 'PG78', Kind::ReadWrite, 'long').names("row count"), 6 },
    { property("vertical", 'VtOz', Kind::ReadWrite, 'long').names("vertical offset"), 1 },
    { property("horizontal", 'HrOz', Kind::ReadWrite, 'long').names("horizontal offset"), 1 },
    { property("bestFit", 'CS05', Kind::ReadWrite, 'bool').names("best fit"), false },
    { property("caption", 'Di01', Kind::ReadWrite, 'bool'), true },
    kCommandFont,
    { kFontSize, 12 },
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

const TScriptClass<CLxContactSheetOptions> kClass("ContactSheetOptions", kOptions, kOptionMembers<'CS01'>);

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
