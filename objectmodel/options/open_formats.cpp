#include "objectmodel/options/open_formats.h"

#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/binding/class_factory.h"
#include "objectmodel/options/open_options.h"
#include <algorithm>

namespace {

// Each format has one of the three.
struct OpenFormat
{
    OpenDocumentType type;
    HostID hostClass = 0;
    const char* name = nullptr;
    FourCharID optionsClass = 0;
};

constexpr OpenFormat kFormats[] = {
    { .type = OpenDocumentType::LUMIVOREX, .hostClass = 'Lmx3' },
    { .type = OpenDocumentType::BMP, .hostClass = 'BMPF' },
    { .type = OpenDocumentType::COMPUSERVEGIF, .hostClass = 'GFFr' },
    { .type = OpenDocumentType::LUMIVOREXEPS, .hostClass = 'LmxE' },
    { .type = OpenDocumentType::JPEG, .hostClass = 'JPEG' },
    { .type = OpenDocumentType::LUMIVOREXPDF, .hostClass = 'LmxP' },
    { .type = OpenDocumentType::PICTFILEFORMAT, .hostClass = 'PICF' },
    { .type = OpenDocumentType::PICTRESOURCEFORMAT, .hostClass = 'PICR' },
    { .type = OpenDocumentType::PNG, .hostClass = 'PNGF' },
    { .type = OpenDocumentType::SCITEXCT, .hostClass = 'Sctx' },
    { .type = OpenDocumentType::TARGA, .hostClass = 'TrgF' },
    { .type = OpenDocumentType::TIFF, .hostClass = 'TIFF' },
    { .type = OpenDocumentType::LUMIVOREXDCS_1, .hostClass = 'LmD1' },
    { .type = OpenDocumentType::LUMIVOREXDCS_2, .hostClass = 'LmD2' },
    { .type = OpenDocumentType::EPSPICTPREVIEW, .hostClass = 'EPSC' },
    { .type = OpenDocumentType::EPSTIFFPREVIEW, .hostClass = 'EPST' },

    { .type = OpenDocumentType::FILMSTRIP, .name = "Filmstrip" },
    { .type = OpenDocumentType::PCX, .name = "PCX" },
    { .type = OpenDocumentType::PIXAR, .name = "Pixar" },
    { .type = OpenDocumentType::ALIASPIX, .name = "Alias PIX" },
    { .type = OpenDocumentType::ELECTRICIMAGE, .name = "ElectricImage" },
    { .type = OpenDocumentType::PORTABLEBITMAP, .name = "Portable Bit Map" },
    { .type = OpenDocumentType::WAVEFRONTRLA, .name = "Wavefront RLA" },
    { .type = OpenDocumentType::SGIRGB, .name = "SGI RGB" },
    { .type = OpenDocumentType::SOFTIMAGE, .name = "SoftImage" },
    { .type = OpenDocumentType::WIRELESSBITMAP, .name = "Wireless Bitmap" },

    { .type = OpenDocumentType::CAMERARAW, .optionsClass = 'CR01' },
    { .type = OpenDocumentType::DICOM, .optionsClass = 'cDCM' },
    { .type = OpenDocumentType::EPS, .optionsClass = 'cGES' },
    { .type = OpenDocumentType::PDF, .optionsClass = 'cGPF' },
    { .type = OpenDocumentType::PHOTOCD, .optionsClass = 'cPCD' },
    { .type = OpenDocumentType::RAW, .optionsClass = 'cRwF' },
};

}

namespace {

LiveRef<CLxOpenOptions> makeDefaultOptions(FourCharID optionsClass)
{
    const auto options = createInstance(optionsClass);
    if (!options)
        Plexa::throwError(Fault::NullPointer);
    return liveCast<CLxOpenOptions>(options.get());
}

void putFormatWithOptions(CLxHostDescriptor& arguments, CLxOpenOptions& options)
{
    CLxHostDescriptor values;
    options.buildDescriptor(values);
    if (values.isEmpty())
        arguments.putClass('As  ', options.getFormatClassID());
    else
        arguments.putObject('As  ', options.getFormatClassID(), values);
}

}

void putOpenFormat(CLxHostDescriptor& arguments, OpenDocumentType type, CLxOpenOptions* options)
{
    const auto* format = std::ranges::find(kFormats, type, &OpenFormat::type);
    if (format == std::end(kFormats))
        Plexa::throwError(Fault::NotImplemented);
    if (format->optionsClass) {
        if (!options)
            return putFormatWithOptions(arguments, *makeDefaultOptions(format->optionsClass));
        if (options->getObjectID() != format->optionsClass)
            Plexa::throwError(Fault::IllegalArgument, "The options are for another format");
        return putFormatWithOptions(arguments, *options);
    }
    if (format->name)
        return arguments.putString('As  ', format->name);
    if (options)
        throwPluginError(Fault::IllegalOpenOptions);
    arguments.putClass('As  ', format->hostClass);
}
