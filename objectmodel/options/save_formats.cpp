#include "objectmodel/options/save_formats.h"

#include "exposure/script_enums.h"
#include "hostactions/errors.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/binding/class_factory.h"
#include "objectmodel/options/save_options.h"
#include <algorithm>

namespace {

// A format has a class of options, or the editor knows it by a class or a name alone.
struct SaveFormat
{
    SaveDocumentType type;
    FourCharID optionsClass = 0;
    HostID hostClass = 0;
    const char* name = nullptr;
};

constexpr SaveFormat kFormats[] = {
    { .type = SaveDocumentType::LUMIVOREX, .optionsClass = 'cPSS' },
    { .type = SaveDocumentType::BMP, .optionsClass = 'cSBP' },
    { .type = SaveDocumentType::COMPUSERVEGIF, .optionsClass = 'cSGF' },
    { .type = SaveDocumentType::LUMIVOREXEPS, .optionsClass = 'cSSP' },
    { .type = SaveDocumentType::JPEG, .optionsClass = 'cSJP' },
    { .type = SaveDocumentType::LUMIVOREXPDF, .optionsClass = 'cSPF' },
    { .type = SaveDocumentType::PICTFileFORMAT, .optionsClass = 'cSPt' },
    { .type = SaveDocumentType::PICTRESOURCEFORMAT, .optionsClass = 'cSPr' },
    { .type = SaveDocumentType::PIXAR, .optionsClass = 'cSPi' },
    { .type = SaveDocumentType::PNG, .optionsClass = 'cSPG' },
    { .type = SaveDocumentType::RAW, .optionsClass = 'cSRw' },
    { .type = SaveDocumentType::TARGA, .optionsClass = 'cSTg' },
    { .type = SaveDocumentType::TIFF, .optionsClass = 'cSTf' },
    { .type = SaveDocumentType::LUMIVOREXDCS_1, .optionsClass = 'cSD1' },
    { .type = SaveDocumentType::LUMIVOREXDCS_2, .optionsClass = 'cSD2' },
    { .type = SaveDocumentType::SGIRGB, .optionsClass = 'cSGG' },

    { .type = SaveDocumentType::SCITEXCT, .hostClass = 'Sctx' },

    { .type = SaveDocumentType::PCX, .name = "PCX" },
    { .type = SaveDocumentType::ALIASPIX, .name = "Alias PIX" },
    { .type = SaveDocumentType::ELECTRICIMAGE, .name = "ElectricImage" },
    { .type = SaveDocumentType::PORTABLEBITMAP, .name = "Portable Bit Map" },
    { .type = SaveDocumentType::WAVEFRONTRLA, .name = "Wavefront RLA" },
    { .type = SaveDocumentType::SOFTIMAGE, .name = "SoftImage" },
    { .type = SaveDocumentType::WIRELESSBITMAP, .name = "Wireless Bitmap" },
};

}

namespace {

const SaveFormat& findFormat(SaveDocumentType type)
{
    const auto* format = std::ranges::find(kFormats, type, &SaveFormat::type);
    if (format == std::end(kFormats))
        throwPluginError(Fault::FormatNotSupportedForSave);
    return *format;
}

}

LiveRef<CLxSaveOptions> CLxSaveOptions::createForFormat(SaveDocumentType type)
{
    const SaveFormat& format = findFormat(type);
    if (!format.optionsClass)
        return {};
    auto options = createInstance(format.optionsClass);
    if (!options)
        throwPluginError(Fault::FormatNotSupportedForSave);
    return liveCast<CLxSaveOptions>(options.get());
}

void putSaveFormat(CLxHostDescriptor& arguments, SaveDocumentType type, CLxSaveOptions* options)
{
    if (options)
        return options->buildDescriptor(arguments);
    if (auto defaults = CLxSaveOptions::createForFormat(type))
        return defaults->buildDescriptor(arguments);
    const SaveFormat& format = findFormat(type);
    if (format.name)
        arguments.putString('As  ', format.name);
    else
        arguments.putClass('As  ', format.hostClass);
}
