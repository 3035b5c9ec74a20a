/*
 * Saves a document as lines of text, a name and a value in each, and fills a document from them.
 * The constructor reads the lines of an existing file, and write() and read() work from what it
 * found. Layers and the other parts go into one hexadecimal line; where they are not kept, a
 * shorter line holds the file information and metadata. A closing line tells a complete file from
 * one that was cut off.
 */
#include "standins/host/model/image_file.h"

#include "standins/host/model/descriptor_stream.h"
#include "standins/host/model/file_formats.h"
#include "standins/host/model/json.h"
#include "standins/host/model/own_file.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "standins/windows/files.h"
#include <fstream>
#include <sstream>

namespace host {

namespace {

// The constructor splits it like the other lines, so isCutShort() finds "of image" under the name
// "end".
constexpr std::string_view kLastLine = "end: of image\n";

// The editor's own format keeps the layers apart unless a script says no, others only when it says yes.
bool keepsLayers(const std::string& format, const Descriptor& arguments)
{
    const bool* wantsLayers = arguments.getIf<bool>('Lyrs');
    return wantsLayers ? *wantsLayers : format == displayName('Lmx3');
}

// From the top, as people see them.
std::string namesOf(const LayerList& layers)
{
    std::string names;
    for (std::size_t position = layers.size(); position-- > 0;) {
        if (layers[position].section() != Layer::Section::End)
            names += (names.empty() ? "" : ", ") + toUtf8(layers[position].name());
    }
    // A line break within a name would end the line early, and the rest could be taken for another
    // line of the file.
    std::ranges::replace(names, '\n', ' ');
    return names;
}

// Everything but what only the session knows, such as the selection and the history.
Descriptor contentsOf(Document& document)
{
    // The keys put here are those that putContents() looks for, so a part added to one has to be
    // added to the other.
    Descriptor contents = document.layers().describe();
    contents.put('Dcmn', Object { 'Dcmn', document.properties() });
    contents.put('Chnl', document.channels().save());
    contents.put('Path', document.paths().save());
    List guides;
    for (std::size_t position = 0; position < document.guides().size(); ++position)
        guides.items.push_back(Object { 'Gd  ', document.guides()[position].readAll() });
    contents.put('Gd  ', std::move(guides));
    contents.put(typeID("compsList"), document.comps().save());
    return contents;
}

// What every format has room for.
Descriptor informationOn(const Document& document)
{
    const Descriptor properties = document.properties();
    Descriptor information;
    for (const HostID key : { HostID('FlIn'), typeID("XMPMetadataAsUTF8") }) {
        if (const Value* value = properties.find(key))
            information.put(key, *value);
    }
    // Keys that the document lacks are left out, so write() can tell from an empty result that no
    // line is needed.
    return information;
}

void putContents(Document& document, const Descriptor& contents)
{
    // The layers are restored from the whole descriptor. The parts below are optional, and one
    // that is absent leaves the document as it is.
    document.layers().restore(contents);
    if (const auto* properties = contents.getIf<Object>('Dcmn')) {
        // Size and mode stand in lines of their own, which have been read and checked.
        Descriptor others = properties->descriptor;
        for (const HostID known : { 'Wdth', 'Hght', 'Rslt', 'Md  ', 'Dpth' })
            others.erase(known);
        document.restoreProperties(others);
    }
    // Older files have it beside the layers, and no other property.
    if (const Value* information = contents.find('FlIn'))
        document.write('FlIn', *information);
    if (const auto* channels = contents.getIf<List>('Chnl'))
        document.channels().restore(*channels);
    if (const auto* paths = contents.getIf<List>('Path'))
        document.paths().restore(*paths);
    if (const auto* guides = contents.getIf<List>('Gd  ')) {
        for (const Value& guide : guides->items)
            document.guides().add(guide.as<Object>().descriptor);
    }
    if (const auto* comps = contents.getIf<List>(typeID("compsList")))
        document.comps().restore(*comps);
}

}

ImageFile::ImageFile(const std::u16string& path)
    : m_path(path)
{
    const std::string_view firstLine = firstLineOf(OwnFile::Image);
    std::ifstream in(toExactHostPath(path));
    std::string text(firstLine.size(), '\0');
    in.read(text.data(), static_cast<std::streamsize>(text.size()));
    text.resize(static_cast<std::size_t>(in.gcount()));
    // True also for an empty file or one that stops within the first line, since what was read is
    // then a beginning of it. A foreign file differs and is not taken for one cut short.
    m_beginsLikeOurs = firstLine.starts_with(text);
    if (text != firstLine)
        return;
    while (std::getline(in, text)) {
        // Splits at the first colon with a space, so a value may contain more of them: "layers: a:
        // b" gives "a: b" for "layers". Of two lines with the same name the later one counts.
        if (const std::size_t colon = text.find(": "); colon != std::string::npos)
            m_lines[text.substr(0, colon)] = text.substr(colon + 2);
    }
}

std::string ImageFile::line(const char* name) const
{
    // A line that is absent and one without a value look the same to the callers.
    const auto line = m_lines.find(name);
    return line != m_lines.end() ? line->second : std::string();
}

// An editor that was interrupted while saving has left one that ends too early, or is empty. Older files have
// no last line: in those the layers are missing, though the settings ask for them.
bool ImageFile::isCutShort() const
{
    constexpr std::string_view kWithoutLayers = R"(["Lyrs","boolean",false])";

    if (!m_beginsLikeOurs || !line("end").empty())
        return false;
    std::string settings = line("settings");
    // The settings are compared as text, so spaces must not make a difference.
    std::erase(settings, ' ');
    return settings.empty()
        || (line("format") == displayName('Lmx3') && settings.find(kWithoutLayers) == settings.npos);
}

void ImageFile::write(Document& document, Descriptor arguments) const
{
    // Without arguments the file is saved as it was, with its former format and settings. This is
    // tested before 'In  ' is erased: arguments with nothing but that key still count as a new
    // save.
    const bool isAsBefore = arguments.isEmpty() && !m_lines.empty();
    arguments.erase('In  ');
    const std::string format = isAsBefore ? line("format") : formatIn(arguments);
    const Rectangle canvas = document.canvas();
    std::ostringstream out;
    // read() takes the size and mode lines apart with fixed patterns, so wording and order must
    // stay the same in both places.
    out << firstLineOf(OwnFile::Image) << "size: " << canvas.right << " x " << canvas.bottom << " pixels, "
        << document.read('Rslt')->as<UnitDouble>().value << " per inch\n"
        << "mode: " << nameOf(document.read('Md  ')->as<Enumerated>().value) << ", "
        << document.read('Dpth')->as<int32_t>() << " bits\n"
        << "layers: " << namesOf(document.layers()) << '\n'
        << "format: " << format << '\n'
        << "settings: " << (isAsBefore ? line("settings") : toJson(arguments)) << '\n';
    // The arguments are empty when saving as before, and keepsLayers() would then say no for a
    // TIFF that was first saved with 'Lyrs' true. The line in the file shows that it had layers.
    const bool hadLayers = isAsBefore && !line("contents").empty();
    if (hadLayers || keepsLayers(format, arguments))
        out << "contents: " << toHexadecimal(toStream(contentsOf(document))) << '\n';
    else if (const Descriptor information = informationOn(document); !information.isEmpty())
        out << "information: " << toHexadecimal(toStream(information)) << '\n';
    // Has to come last, since its presence stands for the completeness of all before it.
    out << kLastLine;
    writeOwnFile(m_path, out.view());
}

void ImageFile::read(Document& document) const
{
    double width = 0, height = 0, resolution = 0;
    // Unless all three numbers are there and the resolution is positive, the document keeps the
    // size and resolution it has.
    if (std::sscanf(line("size").c_str(), "%lf x %lf pixels, %lf per inch", &width, &height, &resolution) == 3
        && resolution > 0) {
        document.write('Rslt', UnitDouble { '#Rsl', resolution });
        document.resize(width, height);
    }
    // "%4c" takes four characters, spaces included, and adds no zero at the end. The fifth, zeroed
    // element ends the string for typeID().
    char mode[5] = {};
    int depth = 0;
    if (std::sscanf(line("mode").c_str(), "%4c, %d bits", mode, &depth) == 2) {
        document.setMode(typeID(mode));
        document.write('Dpth', depth);
    }
    // A file without contents is refused if it was cut short. One that was saved without layers on
    // purpose passes, and gives the document its size, mode and information.
    if (const std::string contents = line("contents"); !contents.empty())
        putContents(document, fromStream(fromHexadecimal(contents)));
    else if (isCutShort())
        throw Refusal { kNotAvailable };
    if (const std::string information = line("information"); !information.empty())
        document.restoreProperties(fromStream(fromHexadecimal(information)));
}

}
