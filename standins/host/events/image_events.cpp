/*
 * Carries out the events that concern a whole image: its mode and profile, its size and shape, and
 * its layers taken together. Changes of shape end in one of two calls: transform takes a mapping
 * and the new size, and reframe takes a new frame in the coordinates of the present canvas. The
 * canvas is taken to start at 0, 0, so its right and bottom edges serve as width and height.
 * Factors are worked out from the former canvas and resolution, so these are read before anything
 * is written.
 */
#include "standins/host/events/events.h"
#include "standins/host/model/type_ids.h"
#include <cmath>

namespace host {

namespace {

// Colours.

// The size on paper stays.
void resample(Document& document, const UnitDouble& resolution)
{
    const Rectangle canvas = document.canvas();
    // Needs the former resolution, so it comes before the write. From 72 to 144 the growth is 2,
    // and 300 by 200 pixels become 600 by 400.
    const double growth = resolution.value / document.read('Rslt')->as<UnitDouble>().value;
    document.write('Rslt', resolution);
    document.transform(Mapping::scaling(growth, growth), canvas.right * growth, canvas.bottom * growth, 1);
}

void convertMode(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    // Mode and depth are both optional, and the depth comes second because it has to suit the new
    // mode.
    if (const Value* mode = event.arguments.find('T   ')) {
        document.write('Md  ', *mode);
        // Bitmaps have a resolution of their own.
        const auto* object = std::get_if<Object>(mode);
        // Only a mode sent as an object can bring a resolution; one sent as a plain value skips
        // this.
        if (const auto* resolution = object ? object->descriptor.getIf<UnitDouble>('Rslt') : nullptr)
            resample(document, *resolution);
    }
    const Value* depth = event.arguments.find('Dpth');
    if (!depth)
        return;
    document.write('Dpth', *depth);
    // The write alone does not tell whether the mode has such a depth, so the depth is read back
    // and compared.
    if (*document.read('Dpth') != *depth)
        throw Refusal { kNotAvailable, u"The document mode does not have channels of that depth." };
}

void convertProfile(Model& model, Event& event)
{
    Document& document = model.document(event.target());
    if (const Value* profile = event.arguments.find('T   ')) {
        // A profile that belongs to no known mode leaves the mode as it is.
        if (const ColorMode* mode = modeOfProfile(profile->as<std::u16string>()))
            document.setMode(mode->id);
        return document.write(typeID("profile"), *profile);
    }
    // Without a profile the event has to name the mode to convert to, and the document becomes a
    // managed one.
    document.write('Md  ', event.arguments.at('TMd '));
    document.write(typeID("manage"), true);
}

void assignProfile(Model& model, Event& event)
{
    // Either key can be missing, and what is missing stays as it was.
    for (const HostID key : { typeID("manage"), typeID("profile") }) {
        if (const Value* value = event.arguments.find(key))
            model.document(event.target()).write(key, *value);
    }
}

template <bool isOn> void setQuickMask(Model& model, Event& event)
{
    // The value comes from the row and not from the event: 'setd' switches the mask on and 'Cler'
    // switches it off. The general row for 'setd' would look for a value in 'T   '.
    model.set(event.target(), isOn);
}

// Size and shape.

void resizeCanvas(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    const Rectangle canvas = document.canvas();
    const auto sizeOf = [&](HostID key, double former) {
        const auto* size = event.arguments.getIf<UnitDouble>(key);
        return size ? document.toPixels(*size, former) : former;
    };
    // How much of the new space, or of what is cut off, lies on the left or above.
    const auto shareBefore = [&](HostID key) {
        const auto* side = event.arguments.getIf<Enumerated>(key);
        // Without an anchor the change is shared evenly between both sides.
        const HostID anchor = side ? side->value : 'Cntr';
        return anchor == 'Left' || anchor == 'Top ' ? 0 : anchor == 'Cntr' ? 0.5 : 1;
    };
    const double width = sizeOf('Wdth', canvas.right), height = sizeOf('Hght', canvas.bottom);
    // A negative result adds space before the image, a positive one cuts some off. From 100 to 151
    // wide around the middle, -51 * 0.5 is -25.5 and becomes -25, so the frame runs from -25 to
    // 126 and the odd pixel goes to the right. With the anchor on the left, the frame starts at 0.
    const double left = std::trunc((canvas.right - width) * shareBefore('Hrzn'));
    const double top = std::trunc((canvas.bottom - height) * shareBefore('Vrtc'));
    document.reframe({ left, top, left + width, top + height });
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
    // A width of 400 for an image of 800 by 600 gives 0.5, which also holds for the height if none
    // is given, so the image becomes 400 by 300. With only a resolution, from 72 to 144, both
    // factors are 2.
    if (width)
        right = document.toPixels(*width, canvas.right) / canvas.right;
    else if (height)
        right = document.toPixels(*height, canvas.bottom) / canvas.bottom;
    double down = height ? document.toPixels(*height, canvas.bottom) / canvas.bottom : right;

    // Without interpolation the pixels stay, and only their size on paper changes.
    if (!event.arguments.has('Intr')) {
        // Twice the width with the same pixels means half the resolution: 72 becomes 36. A
        // resolution in the event goes before the sides. This has to happen before the factors are
        // set to 1.
        if (!resolution)
            wanted = former / right;
        right = down = 1;
    }
    document.write('Rslt', UnitDouble { '#Rsl', wanted });
    // The last argument is the growth on paper: the growth in pixels divided by that of the
    // resolution. Twice the pixels at the same resolution give 2; the same pixels with 144 in
    // place of 72 give 0.5.
    document.transform(
        Mapping::scaling(right, down), canvas.right * right, canvas.bottom * down, down * former / wanted);
}

}

Rectangle toRectangle(const Document& document, const Descriptor& sides)
{
    const Rectangle canvas = document.canvas();
    // Left and right are worked out against the width of the canvas, top and bottom against its
    // height.
    return { document.toPixels(sides.get<UnitDouble>('Left'), canvas.right),
        document.toPixels(sides.get<UnitDouble>('Top '), canvas.bottom),
        document.toPixels(sides.get<UnitDouble>('Rght'), canvas.right),
        document.toPixels(sides.get<UnitDouble>('Btom'), canvas.bottom) };
}

namespace {

void crop(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    const Rectangle frame = toRectangle(document, event.arguments.get<Object>('T   ').descriptor);
    const double width = frame.right - frame.left, height = frame.bottom - frame.top;
    const auto sizeOf = [&](HostID key, double whole) {
        const auto* wanted = event.arguments.getIf<UnitDouble>(key);
        // A size that is missing or zero means that of the frame.
        return wanted && wanted->value > 0 ? document.toPixels(*wanted, whole) : whole;
    };
    const double newWidth = sizeOf('Wdth', width), newHeight = sizeOf('Hght', height);

    // The frame is turned, so the image turns the other way.
    const auto* angle = event.arguments.getIf<UnitDouble>('Angl');
    // The turn comes first, as its centre is given in the coordinates of the former canvas. Then
    // the corner of the frame moves to 0, 0, so that the scaling leaves it there. Without a turn,
    // a frame from 100, 50 to 300, 150 that is to become 400 by 200 sends its far corner to 200,
    // 100 and then to 400, 200.
    Mapping mapping = Mapping::turning(angle ? -angle->value : 0)
                          .about({ (frame.left + frame.right) / 2, (frame.top + frame.bottom) / 2 })
                          .then(Mapping::moving(-frame.left, -frame.top));
    // A frame without width or height cannot be scaled, as that would divide by zero.
    if (width > 0 && height > 0)
        mapping = mapping.then(Mapping::scaling(newWidth / width, newHeight / height));
    document.transform(mapping, newWidth, newHeight);
    // The canvas is read after the transformation, so layers are cut to the new size and not to
    // the former one.
    const auto cut = [canvas = document.canvas()](const Rectangle& area) { return area.intersect(canvas); };
    for (std::size_t position = 0; position < document.layers().size(); ++position) {
        Layer& layer = document.layers()[position];
        layer.setBounds(cut(layer.bounds()));
    }
    // The bounds that the comps hold are cut in the same way as those of the layers.
    document.comps().changeBounds(cut);
}

// What can be seen on the layers.
Rectangle visibleArea(Document& document)
{
    Rectangle area;
    // Layers can reach beyond the canvas, so the result can too. The callers combine it with the
    // canvas as they need.
    for (const Layer* layer : document.layers().visible())
        area = area.withContentOf(layer->bounds());
    return area;
}

// The color of the corners is the same all over the image, so only transparency can be trimmed.
void trim(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    const Rectangle area = visibleArea(document);
    // Where nothing can be seen there is no area to trim to, and the event counts only as a change
    // of pixels.
    if (event.arguments.get<Enumerated>(typeID("trimBasedOn")).value != 'Trns' || area.isEmpty())
        return document.changePixels();
    // A side is trimmed unless its flag is there and false. With a canvas from 0 to 500, content
    // from 40 to 460 and 'Left' false, the result runs from 0 to 460.
    const auto side = [&](HostID key, double Rectangle::*edge) {
        const bool* isTrimmed = event.arguments.getIf<bool>(key);
        return isTrimmed && !*isTrimmed ? document.canvas().*edge : area.*edge;
    };
    // The intersection keeps the image from growing where a layer reaches beyond the canvas.
    document.reframe(document.canvas().intersect({ side('Left', &Rectangle::left),
        side('Top ', &Rectangle::top), side('Rght', &Rectangle::right), side('Btom', &Rectangle::bottom) }));
}

void revealAll(Model& model, Event&)
{
    Document& document = model.activeDocument();
    // Starting from the canvas, the frame can grow but not shrink.
    document.reframe(document.canvas().withContentOf(visibleArea(document)));
    document.changePixels();
}

void rotate(Model& model, Event& event)
{
    Document& document = model.document(event.target());
    const Rectangle canvas = document.canvas();
    const Mapping turn = Mapping::turning(event.arguments.get<UnitDouble>('Angl').value);
    // The turn can take the image off 0, 0, so the area that it covers afterwards is measured and
    // moved back there. A quarter turn makes 200 by 300 out of 300 by 200.
    const Rectangle turned = turn(canvas);
    document.transform(turn.then(Mapping::moving(-turned.left, -turned.top)), turned.right - turned.left,
        turned.bottom - turned.top);
    document.changePixels();
}

void flip(Model& model, Event& event)
{
    Document& document = model.document(event.target());
    const Rectangle canvas = document.canvas();
    const bool isSideways = event.arguments.get<Enumerated>('Axis').value == 'Hrzn';
    const Mapping mirror = Mapping::scaling(isSideways ? -1 : 1, isSideways ? 1 : -1);
    // Mirroring about the middle keeps the canvas where it is: with a width of 300, what was at 10
    // lands at 290.
    document.transform(mirror.about({ canvas.right / 2, canvas.bottom / 2 }), canvas.right, canvas.bottom);
    document.changePixels();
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
    for (std::size_t position = 0; position < document.layers().size(); ++position) {
        Layer& layer = document.layers()[position];
        // An adjustment has no pixels to turn into.
        if (!layer.isAdjustment())
            layer.rasterize();
    }
    document.changePixels();
}

// Into the middle of what is selected, or of the image.
void paste(Model& model, Event&)
{
    Document& document = model.activeDocument();
    // A mode without layers cannot take a new one, so the paste counts only as a change of pixels.
    if (!document.mode().hasLayers)
        return document.changePixels();
    Layer& layer = document.layers().addLayer(LayerList::Place::Above);
    const Rectangle around =
        document.selection().isEmpty() ? document.canvas() : document.selection().bounds();
    const auto [left, top, right, bottom] = model.clipboard;
    // The distance between the two middles, rounded down to whole pixels. A clipboard from 20 to
    // 120 in an image 301 wide gives (301 - 120 - 20) / 2 = 80.5, so it moves by 80 and lies from
    // 100 to 200.
    layer.setBounds(Mapping::moving(std::floor((around.left + around.right - right - left) / 2),
        std::floor((around.top + around.bottom - bottom - top) / 2))(model.clipboard));
}

}

std::span<const EventRow> imageEvents()
{
    // Both paste events share one function, and trapping has no effect beyond the change of
    // pixels.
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
        { typeID("trim"), 0, trim },
        { 'RvlA', 0, revealAll },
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
