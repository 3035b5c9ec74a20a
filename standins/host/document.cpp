/*
 * Gives a new document its properties: the constructor keeps defaults first and then writes the
 * entries of the description over them. The rules name the keys that are computed when read or
 * converted when written. The fill is not kept as a property; it only decides what the bottom of
 * the layer list is.
 */
#include "standins/host/document.h"

#include "standins/host/text.h"
#include "standins/host/type_ids.h"

namespace host {

namespace {

LayerList::Bottom bottomOf(const Descriptor& description)
{
    const auto* fill = description.getIf<Enumerated>('Fl  ');
    // A missing fill, or one other than 'Trns', gives a background.
    return fill && fill->value == 'Trns' ? LayerList::Bottom::Layer : LayerList::Bottom::Background;
}

}

Document::Document(uint32_t id, const Descriptor& description)
    : Element(id)
    , m_layers(bottomOf(description))
{
    // Ids of documents start at 101, so the first is Untitled-1 and id 103 gives Untitled-3.
    keep('Ttl ', u"Untitled-" + toUtf16(std::to_string(id - 100)));
    keep('Wdth', UnitDouble { '#Rlt', 504 });
    keep('Hght', UnitDouble { '#Rlt', 360 });
    keep('Rslt', UnitDouble { '#Rsl', 72 });
    keep('Md  ', Enumerated { 'ClrS', 'RGBC' });
    keep('Dpth', 8);
    keep(typeID("pixelScaleFactor"), UnitDouble { '#Prc', 1 });
    keep('IsDr', false);
    keep('QucM', false);
    for (const Entry& entry : description.entries()) {
        if (entry.key != 'Fl  ')
            write(entry.key, entry.value);
    }
}

std::span<const Element::Rule> Document::rules() const
{
    static const Rule rules[] = {
        { 'DocI', reading<&Document::readID> },
        { 'NmbL', reading<&Document::readLayerCount> },
        { typeID("hasBackgroundLayer"), reading<&Document::readHasBackground> },
        { 'Nm  ', nullptr, writing<&Document::writeName> },
        { 'Md  ', nullptr, writing<&Document::writeMode> },
        { typeID("pixelScaleFactor"), nullptr, writing<&Document::writePixelScale> },
    };
    return rules;
}

void Document::writeMode(const Value& value)
{
    // Sent as a class, read as a value.
    static constexpr std::pair<HostID, HostID> modes[] = {
        { 'Grys', 'GryX' },
        { 'RGBM', 'RGBC' },
        { 'CMYM', 'ECMY' },
        { 'LbCM', 'LbCl' },
        { 'BtmM', 'Btmp' },
    };
    const HostID sent = value.as<ClassID>().id;
    const auto mode = std::ranges::find(modes, sent, &std::pair<HostID, HostID>::first);
    // Refused before anything is kept, so the old mode stays. A known one is translated: 'CMYM' is
    // kept as 'ECMY'.
    if (mode == std::end(modes))
        throw Refusal { kBadParameter, u"There is no document mode " + quoted(sent) + u"." };
    keep('Md  ', Enumerated { 'ClrS', mode->second });
}

void Document::writePixelScale(const Value& value)
{
    // The scale comes either inside an object, under "value", or bare; both are kept in the same
    // form.
    const auto* object = std::get_if<Object>(&value);
    const double scale = object ? object->descriptor.get<double>(typeID("value")) : value.as<double>();
    keep(typeID("pixelScaleFactor"), UnitDouble { '#Prc', scale });
}

Document& DocumentList::add(const Descriptor& description)
{
    Document& document = insert(size(), std::make_unique<Document>(takeID(), description));
    setCurrent(&document);
    return document;
}

}
