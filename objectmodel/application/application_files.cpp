#include "exposure/enum_objects.h"
#include "hostactions/events.h"
#include "objectmodel/application/application.h"
#include "objectmodel/options/open_formats.h"
#include "objectmodel/options/open_options.h"
#include "standins/engine/array.h"

using VxCore::Array;
using VxCore::FileSpec;
using VxCore::String;

namespace {

void requireExistingFile(const FileSpec& file)
{
    if (!file.isFile())
        Plexa::throwError(1233);
}

}

void CLxApplication::load(const FileSpec& file)
{
    requireExistingFile(file);
    CLxHostDescriptor arguments;
    arguments.putPath('null', file);
    if (HostResult result = tryPlayEvent('Opn ', arguments))
        throwHostErrorNoText(result);
}

namespace {

void putOpenFormat(CLxHostDescriptor& arguments, const VxCore::Variant& format)
{
    if (auto* options = liveCast<CLxOpenOptions>(format.getLiveObject()))
        return putOpenFormat(arguments, options->getDocumentType(), options);
    const Plexa::EnumValueServices* type = Plexa::asEnumValue(format);
    if (!type || type->getTypeID() != Plexa::kEnumTypeID<OpenDocumentType>)
        Plexa::throwError(1220);
    putOpenFormat(arguments, OpenDocumentType(type->getNumber()), nullptr);
}

}

void CLxApplication::openDocument(const FileSpec& file, const VxCore::Variant* format, bool isSmartObject)
{
    requireExistingFile(file);
    CLxHostDescriptor arguments;
    arguments.putPath('null', file);
    if (format)
        putOpenFormat(arguments, *format);
    arguments.putBoolean("smartObject", isSmartObject);

    CLxHostDescriptor answer;
    if (HostResult result = playEventUnchecked(answer, 'Opn ', arguments))
        throwHostErrorNoText(result);
    if (answer.isEmpty())
        throwPluginError(8000);
}

// Whoever cancels the dialog has chosen no files.
Array CLxApplication::openDialog()
{
    CLxHostDescriptor answer;
    playEventUnchecked(answer, "LXOpenFileDialog", {});
    CLxHostList chosen;
    answer.getList('flst', chosen, IfMissing::Ignore);
    Array files;
    for (uint32_t index = 0; index < chosen.getCount(); ++index) {
        FileSpec file;
        chosen.getPath(index, file);
        files.append(file);
    }
    return files;
}

// The commands that work through a list of files.

namespace {

CLxHostList makeFileList(const Array& files)
{
    if (files.isEmpty())
        Plexa::throwError(1220);
    CLxHostList list;
    for (const VxCore::Variant& item : files) {
        const FileSpec* file = item.getFileSpec();
        if (!file)
            Plexa::throwError(1220);
        list.putPath(*file);
    }
    return list;
}

String playFileCommand(TypeID event, const CLxHostDescriptor& arguments)
{
    CLxHostDescriptor answer;
    playEventInto(answer, event, arguments);
    return answer.getString('Msge', IfMissing::Ignore);
}

}

String CLxApplication::makePanojoin(const Array& inputFiles)
{
    CLxHostDescriptor arguments;
    arguments.putList('flst', makeFileList(inputFiles));
    return playFileCommand("OxbelPanojoin0001", arguments);
}
