#include "exposure/arguments.h"
#include "hostactions/events.h"
#include "objectmodel/application/application.h"
#include "objectmodel/binding/class_factory.h"
#include "objectmodel/options/command_options.h"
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
        Plexa::throwError(Fault::ExistingFileExpected);
}

}

void CLxApplication::load(const FileSpec& file)
{
    requireExistingFile(file);
    CLxHostDescriptor arguments;
    arguments.putPath('null', file);
    CLxHostDescriptor answer;
    if (HostResult result = playEventUnchecked(answer, 'Opn ', arguments))
        throwRefusal(result, answer);
}

namespace {

void putOpenFormat(CLxHostDescriptor& arguments, const VxCore::Variant& format)
{
    if (auto* options = liveCast<CLxOpenOptions>(format.getLiveObject()))
        return putOpenFormat(arguments, options->getDocumentType(), options);
    const Plexa::EnumValueServices* type = Plexa::asEnumValue(format);
    if (!type || type->getTypeID() != Plexa::kEnumTypeID<OpenDocumentType>)
        Plexa::throwError(Fault::IllegalArgument, "Options for opening or OpenDocumentType expected");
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
        throwRefusal(result, answer);
    if (answer.isEmpty())
        throwPluginError(Fault::IllegalOpenOptions);
}

// A user who cancels the dialog has chosen no files.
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

// The commands that work through many files.

namespace {

// At least one, and all of them files: "toFile" says whether an item is one.
template <class ToFile>
CLxHostDescriptor argumentsForFiles(const Array& files, ToFile toFile, int errorForOthers)
{
    if (files.isEmpty())
        Plexa::throwError(errorForOthers, "Files expected");
    CLxHostList list;
    for (const VxCore::Variant& item : files) {
        const auto file = toFile(item);
        if (!file)
            Plexa::throwError(errorForOthers, "Files expected");
        list.putPath(*file);
    }
    CLxHostDescriptor arguments;
    arguments.putList('flst', list);
    return arguments;
}

CLxHostDescriptor argumentsForFiles(const Array& files)
{
    return argumentsForFiles(
        files, [](const VxCore::Variant& item) { return item.getFileSpec(); }, Fault::IllegalArgument);
}

template <class Options> LiveRef<Options> givenOrNew(std::optional<Options*> options)
{
    const LiveRef<Options> chosen =
        options ? *options : liveCast<Options>(createInstance(Options::classID).get());
    if (!chosen)
        Plexa::throwError(Fault::NullPointer);
    return chosen;
}

String playFileCommand(TypeID event, const CLxHostDescriptor& arguments)
{
    CLxHostDescriptor answer;
    playEventInto(answer, event, arguments);
    return answer.getString('Msge', IfMissing::Ignore);
}

}

String CLxApplication::makePDFPresentation(
    const Array& inputFiles, const FileSpec& outputFile, std::optional<CLxPresentationOptions*> options)
{
    CLxHostDescriptor arguments = argumentsForFiles(inputFiles);
    arguments.putPath('T   ', outputFile);
    givenOrNew(options)->buildPresentationDescriptor(arguments);
    return playFileCommand("PDFExport", arguments);
}

String CLxApplication::makePanojoin(const Array& inputFiles)
{
    return playFileCommand("OxbelPanojoin0001", argumentsForFiles(inputFiles));
}

String CLxApplication::makeContactSheet(
    const Array& inputFiles, std::optional<CLxContactSheetOptions*> options)
{
    CLxHostDescriptor arguments = argumentsForFiles(inputFiles);
    givenOrNew(options)->buildContactSheetDescriptor(arguments);
    return playFileCommand("0B71D221-F8CE-11d2-B21B-0008C75B322C", arguments);
}

String CLxApplication::makePicturePackage(
    const Array& inputFiles, std::optional<CLxPicturePackageOptions*> options)
{
    CLxHostDescriptor arguments = argumentsForFiles(inputFiles);
    givenOrNew(options)->buildPicturePackageDescriptor(arguments);
    return playFileCommand("4C1ABF40-DD82-11d2-B20F-0008C75B322C", arguments);
}

String CLxApplication::batch(
    const Array& inputFiles, const String& action, const String& set, std::optional<CLxBatchOptions*> options)
{
    CLxHostDescriptor arguments = argumentsForFiles(inputFiles);
    arguments.putEnumerated('null', "batchSourceType", "fileBrowser");
    CLxHostReference played;
    played.putName('Actn', action);
    played.putName('ASet', set);
    arguments.putReference('Usng', played);
    givenOrNew(options)->buildBatchDescriptor(arguments);
    return playFileCommand('Btch', arguments);
}

namespace {

// A file or a folder, or the path of one.
std::optional<FileSpec> toFile(const VxCore::Variant& value)
{
    if (const FileSpec* file = value.getFileSpec())
        return *file;
    if (const String* path = value.getString())
        return FileSpec(*path);
    return {};
}

CLxHostDescriptor argumentsForGallery(const VxCore::Variant& input)
{
    if (const auto folder = toFile(input)) {
        CLxHostDescriptor arguments;
        arguments.putPath('InpD', *folder);
        return arguments;
    }
    const VxCore::Variant files = Plexa::flattenScriptArray(input);
    if (!files.isArray())
        Plexa::throwError(Fault::IllegalFirstArgument, "Folder or files expected");
    return argumentsForFiles(*files.getArray(), toFile, Fault::IllegalFirstArgument);
}

}

String CLxApplication::makePhotoGallery(
    const VxCore::Variant& input, const FileSpec& outputFolder, std::optional<CLxGalleryOptions*> options)
{
    CLxHostDescriptor arguments = argumentsForGallery(input);
    arguments.putPath('OutD', outputFolder);
    givenOrNew(options)->buildGalleryDescriptor(arguments);
    return playFileCommand("4C1ABF41-DD82-11d2-B20F-0008C75B322C", arguments);
}
