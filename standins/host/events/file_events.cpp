/*
 * Carries out the events that load and save styles, brushes, thumbnails and annotations. An event
 * that loads checks first that its source path can be read; for a style or annotations it then
 * becomes a change of pixels, while for a brush the check is all. An event that saves writes a
 * short text with the subject and the settings of the event, or a thumbnail made from such a text.
 */
#include "standins/host/events/events.h"
#include "standins/host/model/json.h"
#include "standins/host/model/own_file.h"
#include "standins/host/model/thumbnail.h"
#include "standins/host/model/type_ids.h"

namespace host {

namespace {

void requireFile(const Event& event, HostID key)
{
    requireReadable(event.arguments.get<Alias>(key).path);
}

// Says what was saved, and how.
void writeFile(const Event& event, HostID key, OwnFile kind, const std::string& subject)
{
    Descriptor settings = event.arguments;
    // The key holds the destination, which is no setting. Only this one key goes: when a style is
    // saved with a thumbnail, each of the two texts still has the other's argument.
    settings.erase(key);
    std::string text = std::string(firstLineOf(kind)) + subject + "\nsettings: " + toJson(settings) + '\n';
    // The finished text is what the thumbnail is made from, so this comes after it is put
    // together. The size is 64 unless the event gives one.
    if (kind == OwnFile::Thumbnail) {
        const auto* side = settings.getIf<int32_t>(typeID("thumbnailSize"));
        text = makeThumbnail(side ? *side : 64, text);
    }
    writeOwnFile(event.arguments.get<Alias>(key).path, text);
}

void applyStyle(Model& model, Event& event)
{
    requireFile(event, 'From');
    changePixels(model, event);
}

// How a layer is blended with what lies below.
void saveStyle(Model& model, Event& event)
{
    const Layer& layer = model.layer(event.target());
    Descriptor style;
    for (const HostID key : { HostID('Md  '), HostID('Opct'), typeID("fillOpacity") }) {
        // A property that the layer does not have is left out of the style.
        if (auto value = layer.read(key))
            style.put(key, *std::move(value));
    }
    const std::string subject = "style: " + toJson(style);
    writeFile(event, 'T   ', OwnFile::Style, subject);
    if (event.arguments.has(typeID("thumbnail")))
        writeFile(event, typeID("thumbnail"), OwnFile::Thumbnail, subject);
}

void applyBrush(Model&, Event& event)
{
    requireFile(event, 'From');
}

void saveBrush(Model& model, Event& event)
{
    const HostID tool = model.application.read('Tool')->as<Enumerated>().type;
    writeFile(event, 'T   ', OwnFile::Brush, "tool: " + toJson(tool));
}

void saveStyleThumbnail(Model&, Event& event)
{
    requireFile(event, 'From');
    writeFile(event, typeID("thumbnail"), OwnFile::Thumbnail, "of: a style");
}

void saveTextThumbnail(Model&, Event& event)
{
    writeFile(event, 'T   ', OwnFile::Thumbnail, "of: a text");
}

void importAnnotations(Model& model, Event& event)
{
    requireFile(event, 'Usng');
    changePixels(model, event);
}

}

std::span<const EventRow> fileEvents()
{
    // The span only points at the rows, so they have to outlive the call.
    static const EventRow rows[] = {
        { typeID("applyStyleFile"), 'Lyr ', applyStyle },
        { typeID("saveStyleFile"), 'Lyr ', saveStyle },
        { typeID("applyBrushFile"), 0, applyBrush },
        { typeID("saveBrushFile"), 0, saveBrush },
        { typeID("thumbnailStyleFile"), 0, saveStyleThumbnail },
        { typeID("textThumbnail"), 0, saveTextThumbnail },
        { typeID("importAnnots"), 0, importAnnotations },
    };
    return rows;
}

}
