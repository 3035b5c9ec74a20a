#include "standins/host/events/events.h"
#include "standins/host/model/type_ids.h"
#include <cmath>
#include <numbers>

namespace host {

namespace {

// Colours.

void convertMode(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    if (const Value* mode = event.arguments.find('T   ')) {
        document.write('Md  ', *mode);
        const bool isBitmap = document.read('Md  ')->as<Enumerated>().value == 'Btmp';
        if (isBitmap || *document.read('Dpth') == Value(1))
            document.write('Dpth', isBitmap ? 1 : 8);
    }
    if (const Value* depth = event.arguments.find('Dpth'))
        document.write('Dpth', *depth);
}

void convertProfile(Model& model, Event& event)
{
    Document& document = model.document(event.target());
    if (const Value* profile = event.arguments.find('T   '))
        return document.write(typeID("profile"), *profile);
    document.write('Md  ', event.arguments.at('TMd '));
    document.write(typeID("manage"), true);
}

void assignProfile(Model& model, Event& event)
{
    for (const HostID key : { typeID("manage"), typeID("profile") }) {
        if (const Value* value = event.arguments.find(key))
            model.document(event.target()).write(key, *value);
    }
}

template <bool isOn> void setQuickMask(Model& model, Event& event)
{
    model.set(event.target(), isOn);
}

// Size and shape.

double toPixels(const Document& document, const UnitDouble& length, double whole)
{
    return length.unit == '#Prc' ? whole * length.value / 100 : document.toPixels(length);
}

void resizeCanvas(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    const Rectangle canvas = document.canvas();
    const auto sizeOf = [&](HostID key, double former) {
        const auto* size = event.arguments.getIf<UnitDouble>(key);
        return size ? toPixels(document, *size, former) : former;
    };
    document.resize(sizeOf('Wdth', canvas.right), sizeOf('Hght', canvas.bottom));
}

void resizeImage(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    const Rectangle canvas = document.canvas();
    const auto* width = event.arguments.getIf<UnitDouble>('Wdth');
    const auto* height = event.arguments.getIf<UnitDouble>('Hght');
    const auto* resolution = event.arguments.getIf<UnitDouble>('Rslt');
    const double former = document.read('Rslt')->as<UnitDouble>().value;
    double wanted = resolution ? resolution->value : former;

    // How much larger the image gets. A side that is not given follows the other one, or the resolution.
    double right = wanted / former;
    if (width)
        right = toPixels(document, *width, canvas.right) / canvas.right;
    else if (height)
        right = toPixels(document, *height, canvas.bottom) / canvas.bottom;
    double down = height ? toPixels(document, *height, canvas.bottom) / canvas.bottom : right;

    // Without interpolation the pixels stay, and only their size on paper changes.
    if (!event.arguments.has('Intr')) {
        if (!resolution)
            wanted = former / right;
        right = down = 1;
    }
    document.write('Rslt', UnitDouble { '#Rsl', wanted });
    document.resize(canvas.right * right, canvas.bottom * down);
}

void crop(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    const auto& bounds = event.arguments.get<Object>('T   ').descriptor;
    const auto sizeOf = [&](HostID key, HostID from, HostID to) {
        const auto* wanted = event.arguments.getIf<UnitDouble>(key);
        return wanted && wanted->value > 0
            ? document.toPixels(*wanted)
            : document.toPixels(bounds.get<UnitDouble>(to)) - document.toPixels(bounds.get<UnitDouble>(from));
    };
    document.resize(sizeOf('Wdth', 'Left', 'Rght'), sizeOf('Hght', 'Top ', 'Btom'));
}

void rotate(Model& model, Event& event)
{
    Document& document = model.document(event.target());
    const Rectangle canvas = document.canvas();
    const double angle = event.arguments.get<UnitDouble>('Angl').value * std::numbers::pi / 180;
    const double sine = std::abs(std::sin(angle)), cosine = std::abs(std::cos(angle));
    document.resize(
        canvas.right * cosine + canvas.bottom * sine, canvas.right * sine + canvas.bottom * cosine);
    document.changePixels();
}

void flip(Model& model, Event& event)
{
    model.document(event.target()).changePixels();
}

// Layers.

void flatten(Model& model, Event&)
{
    model.activeDocument().layers().flatten();
}

void mergeVisible(Model& model, Event&)
{
    model.activeDocument().layers().mergeVisible();
}

void rasterizeAll(Model& model, Event&)
{
    Document& document = model.activeDocument();
    for (std::size_t position = 0; position < document.layers().size(); ++position)
        document.layers()[position].setText({});
    document.changePixels();
}

void paste(Model& model, Event&)
{
    model.activeDocument().layers().addLayer(LayerList::Place::Above);
}

}

std::span<const EventRow> imageEvents()
{
    static const EventRow rows[] = {
        { 'CnvM', 0, convertMode },
        { typeID("convertToProfile"), 'Dcmn', convertProfile },
        { typeID("assignProfile"), 'Dcmn', assignProfile },
        { 'setd', 'QucM', setQuickMask<true> },
        { 'Cler', 'QucM', setQuickMask<false> },
        { 'Trap', 0, changePixels },
        { 'CnvS', 0, resizeCanvas },
        { 'ImgS', 0, resizeImage },
        { 'Crop', 0, crop },
        { typeID("trim"), 0, changePixels },
        { 'RvlA', 0, changePixels },
        { 'Rtte', 'Dcmn', rotate },
        { 'Flip', 'Dcmn', flip },
        { 'FltI', 0, flatten },
        { 'MrgV', 0, mergeVisible },
        { typeID("rasterizeAll"), 0, rasterizeAll },
        { 'past', 0, paste },
        { 'PstI', 0, paste },
    };
    return rows;
}

}
