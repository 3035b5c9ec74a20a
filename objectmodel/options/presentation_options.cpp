#include "hostactions/host_descriptor.h"
#include "objectmodel/options/command_options.h"
#include "objectmodel/options/save_options.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("presentation", 'PDF5', Kind::ReadWrite, 'bool')
            .help("true if the file type is presentation false for Multi-Page document ( default: false )"),
        false },
    { property("autoAdvance", 'PDF7', Kind::ReadWrite, 'bool')
            .names("auto advance")
            .help("auto advance when viewing ( default: true )"),
        true },
    { property("interval", 'PDF8', Kind::ReadWrite, 'long')
            .help("time in seconds before auto advancing the view ( default: 5 )"),
        5 },
    { property("loop", 'PDF9', Kind::ReadWrite, 'bool').help("loop after last page ( default: false )"),
        false },
    { property("transition", 'PDFa', Kind::ReadWrite, 'enum', 'PDFb')
            .help("transition type when switching to the next document ( default: TransitionType.NONE )"),
        TransitionType::NONE },
    { property("magnification", 'PDFu', Kind::ReadWrite, 'enum', 'PDFx')
            .help("magnification type when viewing the image ( default: MagnificationType.ACTUALSIZE )"),
        MagnificationType::ACTUALSIZE },
    { property("includeFilename", 'PG61', Kind::ReadWrite, 'bool')
            .names("include file name")
            .help("include file name for image ( default: false )"),
        false },
    { property("PDFFileOptions", 'PDFt', Kind::ReadWrite, 'objD', 'cSPF')
            .names("PDF options")
            .help("Options used when creating the PDF file"),
        newObject },
};

constexpr HostEnumValue kTransitions[] = {
    { TransitionType::BLINDSHORIZONTAL, "blindsHorz" },
    { TransitionType::BLINDSVERTICAL, "blindsVert" },
    { TransitionType::DISSOLVE, "dissolve" },
    { TransitionType::BOXIN, "boxIn" },
    { TransitionType::BOXOUT, "boxOut" },
    { TransitionType::GLITTERDOWN, "glitterDown" },
    { TransitionType::GLITTERRIGHT, "glitterRight" },
    { TransitionType::GLITTERRIGHTDOWN, "glitterRDown" },
    { TransitionType::NONE, "none" },
    { TransitionType::RANDOM, "random" },
    { TransitionType::SPLITHORIZONTALIN, "splitHorizontalIn" },
    { TransitionType::SPLITHORIZONTALOUT, "splitHorizontalOut" },
    { TransitionType::SPLITVERTICALIN, "splitVerticalIn" },
    { TransitionType::SPLITVERTICALOUT, "splitVerticalOut" },
    { TransitionType::WIPEDOWN, "wipeDown" },
    { TransitionType::WIPELEFT, "wipeLeft" },
    { TransitionType::WIPERIGHT, "wipeRight" },
    { TransitionType::WIPEUP, "wipeUp" },
};
constexpr HostEnumValue kMagnifications[] = {
    { MagnificationType::ACTUALSIZE, "actualSize" },
    { MagnificationType::FITPAGE, "fitPage" },
};
constexpr OptionKey kKeys[] = {
    { 'PDF5', "presentation" },
    { 'PDF7', "autoAdvance" },
    { 'PDF8', "autoAdvanceSeconds" },
    { 'PDF9', "loop" },
    { 'PDFa', "transition", "transition", valueIn<kTransitions> },
    { 'PDFu', "magnification", "magnification", valueIn<kMagnifications> },
    { 'PG61', "includeFilename" },
};

const TScriptClass<CLxPresentationOptions> kClass(
    { "PresentationOptions", "options for the PDF presentation command" }, kOptions, kOptionMembers<'PDF4'>);

}

void CLxPresentationOptions::buildPresentationDescriptor(CLxHostDescriptor& arguments)
{
    putOptions(kKeys, arguments);
    const auto fileOptions = readObject<CLxSaveOptions>('PDFt');
    if (fileOptions->getObjectID() != 'cSPF')
        throwError(Fault::Internal, "PDFSaveOptions expected");
    fileOptions->buildDescriptor(arguments);
}
