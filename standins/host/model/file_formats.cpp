/*
 * Answers from one fixed table which format a save or export event asks for and which extension
 * its file gets. formatIn() reduces the arguments of the event to the name of a format, and
 * withExtension() looks that name up among the rows.
 */
#include "standins/host/model/file_formats.h"

#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"

namespace host {

namespace {

// A lookup takes the first row that matches. Rows without a fourth value have 0 there and are
// matched by name. Patterns begin with "*." and are parted by semicolons, on which the cutting in
// withExtension() relies.
constexpr FileFormat kFormats[] = {
    { "Lumivorex", "*.LMX", 'Lmx3', 'Lmx3' },
    { "BMP", "*.BMP;*.RLE", 'BMPf', 'BMPF' },
    { "GIF", "*.GIF", 'GIFf', 'GFFr' },
    { "JPEG", "*.JPG;*.JPEG;*.JPE", 'JPEG', 'JPEG' },
    { "PNG", "*.PNG;*.PNS", 'PNGf', 'PNGF' },
    { "TIFF", "*.TIF;*.TIFF", 'TIFF', 'TIFF' },
    { "PDF", "*.PDF", 'PDF ', 'LmxP' },
    { "EPS", "*.EPS", 'EPSF', 'LmxE' },
    { "DCS 1.0", "*.EPS", 'EPSF', 'LvD1' },
    { "DCS 2.0", "*.DCS", 'EPSF', 'LvD2' },
    { "PICT File", "*.PCT;*.PICT", 'PICT', 'PICF' },
    { "PICT Resource", "*.RSR", 'RSRC', 'PICR' },
    { "Targa", "*.TGA", 'TPIC', 'TrgF' },
    { "Raw", "*.RAW", 'RAW ', 'Rw  ' },
    { "Scitex CT", "*.SCT", '..CT', 'Sctx' },
    { "PCX", "*.PCX", 'PCX ' },
    { "Pixar", "*.PXR", 'PXR ' },
    { "SGI RGB", "*.SGI;*.RGB", 'SGI ' },
    { "Alias PIX", "*.PIX", 'PIX ' },
    { "ElectricImage", "*.IMG", 'EIDI' },
    { "Portable Bit Map", "*.PBM;*.PGM;*.PPM", 'PPGM' },
    { "Wavefront RLA", "*.RLA", 'RLA ' },
    { "SoftImage", "*.PIC", 'SI  ' },
    { "Wireless Bitmap", "*.WBM;*.WBMP", 'WBMP' },
};

std::string toLowerCase(std::string_view text)
{
    std::string lower(text);
    for (char& letter : lower) {
        if (letter >= 'A' && letter <= 'Z')
            letter += 'a' - 'A';
    }
    return lower;
}

// With that of another format the name may be that of another file, such as the one that a copy is made from.
bool hasExtensionOf(const FileFormat& format, const std::u16string& path)
{
    // If a separator comes last, the dot belongs to a folder: in "a.b/c" the search stops at the
    // slash, so there is no extension.
    const std::size_t dot = path.find_last_of(u".\\/");
    if (dot == path.npos || path[dot] != u'.')
        return false;
    // The semicolon on both sides lets only whole extensions match: ".jp;" is not in
    // "*.jpg;*.jpeg;*.jpe;", though ".jp" would be.
    const std::string extension = toLowerCase(toUtf8(path.substr(dot))) + ';';
    return (toLowerCase(format.patterns) + ';').find(extension) != std::string::npos;
}

}

std::span<const FileFormat> fileFormats()
{
    return kFormats;
}

std::string formatIn(const Descriptor& arguments)
{
    // What is exported says it in another way than what is saved.
    const Value* format = arguments.find(arguments.has('Usng') ? 'Usng' : 'As  ');
    if (!format)
        return displayName('Lmx3');
    if (const auto* name = std::get_if<std::u16string>(format))
        return toUtf8(*name);
    const auto* settings = std::get_if<Object>(format);
    return displayName(settings ? settings->classID : format->as<ClassID>().id);
}

std::u16string withExtension(const std::u16string& path, const Descriptor& arguments, bool isLowerCase)
{
    const std::string wanted = formatIn(arguments);
    const auto* format = std::ranges::find_if(kFormats, [&](const FileFormat& each) {
        return each.savedAs ? displayName(each.savedAs) == wanted : each.name == wanted;
    });
    if (format == std::end(kFormats) || hasExtensionOf(*format, path))
        return path;
    // In "*.JPG;*.JPEG;*.JPE" the semicolon is at 5, so four characters from 1 on give ".JPG".
    // Without a semicolon the count is huge and substr() stops at the end: "*.GIF" gives ".GIF".
    const std::string_view extension = format->patterns.substr(1, format->patterns.find(';') - 1);
    return path + toUtf16(isLowerCase ? toLowerCase(extension) : extension);
}

}
