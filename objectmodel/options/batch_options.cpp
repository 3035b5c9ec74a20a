#include "hostactions/host_descriptor.h"
#include "hostactions/host_list.h"
#include "objectmodel/options/command_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("overrideOpen", 'BT03', Kind::ReadWrite, 'bool')
            .names("override open")
            .help("override action open commands ( default: false )"),
        false },
    { property("suppressOpen", 'BT04', Kind::ReadWrite, 'bool')
            .names("suppress open")
            .help("suppress file open options dialogs ( default: false )"),
        false },
    { property("suppressProfile", 'BT05', Kind::ReadWrite, 'bool')
            .help("suppress color profile warnings ( default: false )"),
        false },
    { property("destination", 'BT06', Kind::ReadWrite, 'enum', 'BT14')
            .help("final destination of processed files ( default: BatchDestinationType.NODESTINATION )"),
        BatchDestinationType::NODESTINATION },
    { property("destinationFolder", 'BT37', Kind::ReadWrite, 'alis')
            .names("destination folder")
            .help("folder location when using destination to a folder") },
    { property("overrideSave", 'BT07', Kind::ReadWrite, 'bool')
            .names("override save")
            .help("override save as action steps with destination specified here ( default: false )"),
        false },
    { property("fileNaming", 'BT08', Kind::ReadWrite, 'enum', 'BT17')
            .names("file naming")
            .list()
            .help("list of file naming options 6 max.") },
    { property("startingSerial", 'BT09', Kind::ReadWrite, 'long')
            .help("starting serial number to use ( default: 1 )"),
        1 },
    { property("windowsCompatible", 'BT10', Kind::ReadWrite, 'bool')
            .names("windows compatible")
            .help("make final file name Windows compatible ( default: true )"),
        true },
    { property("macintoshCompatible", 'BT11', Kind::ReadWrite, 'bool')
            .names("macintosh compatible")
            .help("make final file name Macintosh compatible ( default: true )"),
        true },
    { property("unixCompatible", 'BT12', Kind::ReadWrite, 'bool')
            .names("unix compatible")
            .help("make final file name Unix compatible ( default: true )"),
        true },
    { property("errorFile", 'BT13', Kind::ReadWrite, 'alis')
            .names("error file")
            .help("file to log errors encountered, leave this blank to stop for errors") },
};

constexpr HostEnumValue kNameParts[] = {
    { FileNamingType::DOCUMENTNAMEMIXED, 'Nm  ' },
    { FileNamingType::DOCUMENTNAMELOWER, 'LwCs' },
    { FileNamingType::DOCUMENTNAMEUPPER, "upperCase" },
    { FileNamingType::SERIALNUMBER1, "oneDigit" },
    { FileNamingType::SERIALNUMBER2, "twoDigit" },
    { FileNamingType::SERIALNUMBER3, "threeDigit" },
    { FileNamingType::SERIALNUMBER4, "fourDigit" },
    { FileNamingType::SERIALLETTERLOWER, "lowerCaseSerial" },
    { FileNamingType::SERIALLETTERUPPER, "upperCaseSerial" },
    { FileNamingType::MMDDYY, "mmddyy" },
    { FileNamingType::MMDD, "mmdd" },
    { FileNamingType::YYYYMMDD, "yyyymmdd" },
    { FileNamingType::YYMMDD, "yymmdd" },
    { FileNamingType::YYDDMM, "yyddmm" },
    { FileNamingType::DDMMYY, "ddmmyy" },
    { FileNamingType::DDMM, "ddmm" },
    { FileNamingType::EXTENSIONLOWER, "lowerCaseExtension" },
    { FileNamingType::EXTENSIONUPPER, "upperCaseExtension" },
};

constexpr OptionKey kOpenKeys[] = {
    { 'BT03', 'OvrO' },
    { 'BT04', "suppressOpenOptions" },
    { 'BT05', "suppressWarnings" },
};
constexpr OptionKey kSaveKeys[] = { { 'BT07', 'Ovrd' } };
constexpr OptionKey kNamingKeys[] = {
    { 'BT09', 'Strt' },
    { 'BT11', 'Mcnt' },
    { 'BT10', 'Win ' },
    { 'BT12', "unix" },
};

const TScriptClass<CLxBatchOptions> kClass(
    { "BatchOptions", "options for the Batch command" }, kOptions, kOptionMembers<'BT02'>);

FileNamingType readNamePart(const VxCore::Variant& entry)
{
    if (!entry.isLiveObject())
        throwError(Fault::IllegalArgument, "FileNamingType expected");
    const EnumValueServices* part = asEnumValue(entry);
    if (!part)
        throwError(Fault::IllegalSecondArgument, "FileNamingType expected");
    if (part->getTypeID() != kEnumTypeID<FileNamingType>)
        throwError(Fault::IllegalArgument, "FileNamingType expected");
    return FileNamingType(part->getNumber());
}

}

void CLxBatchOptions::buildBatchDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kOpenKeys, arguments);
    switch (read<EnumArg<BatchDestinationType>>('BT06')) {
    case BatchDestinationType::NODESTINATION:
        break;
    case BatchDestinationType::SAVEANDCLOSE:
        arguments.putBoolean('SvAn', true);
        putOptions(kSaveKeys, arguments);
        break;
    case BatchDestinationType::FOLDER:
        arguments.putPath('T   ', read<FileSpecArg>('BT37'));
        putOptions(kSaveKeys, arguments);
        putFileNaming(arguments);
        break;
    }
    if (!isPropertySet('BT13'))
        return;
    const auto errorFile = read<FileSpecArg>('BT13');
    arguments.putPath('Log ', errorFile);
    arguments.putString('Nm  ', errorFile.getName());
}

void CLxBatchOptions::putFileNaming(CLxHostDescriptor& arguments)
{
    CLxHostList parts;
    if (isPropertySet('BT08')) {
        for (const VxCore::Variant& entry : read<ArrayArg>('BT08')) {
            CLxHostDescriptor part;
            part.putEnumerated(
                "component", "fileNamingComponent", toHostValue(kNameParts, readNamePart(entry)));
            parts.putObject("fileNamingComponents", part);
        }
    }
    CLxHostDescriptor rules;
    rules.putList("fileNamingComponents", parts);
    putOptions(kNamingKeys, rules);
    arguments.putObject("fileNamingRules", "fileNamingRules", rules);
}
