/*
 * Reads and changes the text of one text layer through the editor's descriptors. A getter fetches
 * the layer anew, takes the text out of it and reads one part; most setters fetch that same text,
 * replace one part and send all of it back with a set event. Changing the kind, making a path and
 * converting to a shape go another way: they play events that name the current text layer, while a
 * LayerChange on the parent layer is alive.
 */
#include "objectmodel/text/text_item.h"

#include "hostactions/events.h"
#include "hostactions/set_event.h"
#include "hostactions/targets.h"
#include "hostactions/units.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/layer_change.h"
#include "objectmodel/text/text_members.h"
#include "objectmodel/text/text_style_changer.h"
#include "objectmodel/text/text_units.h"

using namespace Plexa;
using VxCore::String;
using VxCore::Variant;
using TextItem = CLxTextItem;

namespace {

template <HostID side> void readBoxSide(TextItem& item, Variant& value)
{
    readTextLength({ '#Pxl', item.getBoxSide(side) }, item.getDocumentID(), value);
}

// The side is a template argument so that one function can serve the rows for width and height.
// setBoxSide takes a bare number, so the script's value is turned into pixels first.
template <HostID side> void writeBoxSide(TextItem& item, const Variant& value)
{
    item.setBoxSide(
        side, unitValueToHost(UnitValueArg(value).value(), UnitAxis::TypeSize, '#Pxl', item.getDocumentID()));
}

constexpr PropertyRow<TextItem> kProperties[] = {
    { property("contents", 'pcnt', Kind::ReadWrite, 'utxt'), reading<&TextItem::getContents>,
        writingOrTypeError<&TextItem::setContents> },
    { property("kind", 'Kind', Kind::ReadWrite, 'enum', 'e580')
            .help("PARAGRAPHTEXT begins with the size of the text, 0 by 0 while that is empty: set width "
                  "and height, which point text does not have"),
        reading<&TextItem::getKind>, writingOrTypeError<&TextItem::setKind> },
    { property("position", 'Orgn', Kind::ReadWrite, 'UPt ')
            .help("where the baseline of the first line begins (with CENTER its middle), in ruler units; of "
                  "paragraph text the upper left corner"),
        reading<&TextItem::getPosition>, writingOrTypeError<&TextItem::setPosition> },
    { property("width", 'Wdth', Kind::ReadWrite, 'Ulen'), readBoxSide<'Rght'>, writeBoxSide<'Rght'> },
    { property("height", 'Hght', Kind::ReadWrite, 'Ulen'), readBoxSide<'Btom'>, writeBoxSide<'Btom'> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'cCLr').names("container"),
        reading<&TextItem::getParent> },
    { property("", 'TClr', Kind::ReadWrite, '****').names("stroke color").onlyInTerminology() },
};
constexpr MethodRow<TextItem> kMethods[] = {
    { method("createPath", 'CWpt').names("create work path"), bind<&TextItem::createPath> },
    { method("convertToShape", 'Cv2s').names("convert to shape"), bind<&TextItem::convertToShape> },
};
// textMembers() is called while the statics of this file are set up. That works in whatever order
// the files are started, since the table behind it is constexpr.
const TScriptClass<TextItem> kClass(
    { "TextItem", "The text of a text layer" }, kProperties, textMembers(), kMethods, kUsualMembers);

}

CLxTextItem::CLxTextItem(const Key& key)
    : TElementProxy(kClass, key)
{
}

LiveRef<CLxArtLayer> CLxTextItem::getParent() const
{
    return CLxArtLayer::getOrCreate(m_key);
}

// The text as a whole.

namespace {

// A background layer holds no text, so an item with such a key is a mistake inside the program,
// not in the script: hence Fault::Internal.
CLxHostReference referenceToTextOf(const CLxLayerKey& layer)
{
    if (layer.isBackground)
        throwError(Fault::Internal);
    return referenceTo(LayerTarget(layer));
}

// Both the list and its items go by the name of the list.
struct StyledRanges
{
    HostKey list;
    HostKey style;
    IfMissing ifMissing;

    TypeID listKey() const { return toTypeID(list); }
    TypeID styleKey() const { return toTypeID(style); }
    CLxHostList of(const CLxHostDescriptor& text) const
    {
        CLxHostList ranges;
        text.getList(listKey(), ranges, ifMissing);
        return ranges;
    }
};
// The two differ in what a missing list means: characters must have one, paragraphs may lack it.
constexpr StyledRanges kCharacters = { 'Txtt', 'TxtS', IfMissing::Refuse };
constexpr StyledRanges kParagraphs = { "paragraphStyleRange", "paragraphStyle", IfMissing::Ignore };

CLxHostDescriptor firstStyle(const CLxHostDescriptor& text, const StyledRanges& ranges)
{
    const CLxHostList list = ranges.of(text);
    if (list.getCount() == 0)
        throwPluginError(Fault::NoTextOnLayer);
    CLxHostDescriptor range, style;
    list.getObject(0, range);
    range.getObject(ranges.styleKey(), style);
    return style;
}

// Works from the inside out: the changed style goes into its range, the range into a new list, the
// new list into the text. The ranges keep their order, and nothing but the style in them is
// replaced.
void applyToAll(CLxHostDescriptor& text, const StyledRanges& ranges, const CLxStyleChanger& changer)
{
    const CLxHostList list = ranges.of(text);
    CLxHostList changed;
    for (uint32_t index = 0, count = list.getCount(); index < count; ++index) {
        CLxHostDescriptor range, style;
        list.getObject(index, range);
        range.getObject(ranges.styleKey(), style);
        changer.apply(style);
        range.putObject(ranges.styleKey(), ranges.styleKey(), style);
        changed.putObject(ranges.listKey(), range);
    }
    text.putList(ranges.listKey(), changed);
}

// The first range alone stays, and reaches over the whole text.
void stretchFirstRange(CLxHostDescriptor& text, const StyledRanges& ranges, int32_t length)
{
    const CLxHostList list = ranges.of(text);
    if (list.getCount() == 0)
        return;
    CLxHostDescriptor range;
    list.getObject(0, range);
    // With ranges 0 to 3 and 3 to 8 and a new length of 5, one range from 0 to 5 is left, in the
    // style of the first.
    range.putInteger('From', 0);
    range.putInteger('T   ', length);
    CLxHostList stretched;
    stretched.putObject(ranges.listKey(), range);
    text.putList(ranges.listKey(), stretched);
}

}

CLxHostDescriptor CLxTextItem::getTextDescriptor() const
{
    CLxHostDescriptor layer, text;
    getHostObject(referenceToTextOf(m_key), layer);
    if (!layer.hasKey('Txt '))
        throwPluginError(Fault::SpecifiedKeyDoesNotExist);
    layer.getObject('Txt ', text);
    return text;
}

void CLxTextItem::setTextDescriptor(const CLxHostDescriptor& text)
{
    playSetEvent(referenceToTextOf(m_key), 'TxLr', text);
}

CLxHostDescriptor CLxTextItem::getTextStyle() const
{
    return firstStyle(getTextDescriptor(), kCharacters);
}

CLxHostDescriptor CLxTextItem::getParagraphStyle() const
{
    return firstStyle(getTextDescriptor(), kParagraphs);
}

CLxHostDescriptor CLxTextItem::getWarp() const
{
    CLxHostDescriptor warp;
    getTextDescriptor().getObject("warp", warp);
    return warp;
}

void CLxTextItem::applyToText(const CLxStyleChanger& changer)
{
    CLxHostDescriptor text = getTextDescriptor();
    changer.apply(text);
    setTextDescriptor(text);
}

void CLxTextItem::applyCharacterStyle(const CLxStyleChanger& changer)
{
    CLxHostDescriptor text = getTextDescriptor();
    applyToAll(text, kCharacters, changer);
    setTextDescriptor(text);
}

void CLxTextItem::applyParagraphStyle(const CLxStyleChanger& changer)
{
    CLxHostDescriptor text = getTextDescriptor();
    applyToAll(text, kParagraphs, changer);
    setTextDescriptor(text);
}

// One call is one full round of fetch, change and send, so a caller that changes four values of
// the warp in four calls plays four events.
void CLxTextItem::applyWarp(const CLxStyleChanger& changer)
{
    CLxHostDescriptor text = getTextDescriptor();
    CLxHostDescriptor warp;
    text.getObject("warp", warp);
    changer.apply(warp);
    text.putObject("warp", "warp", warp);
    setTextDescriptor(text);
}

// Contents and place.

String CLxTextItem::getContents() const
{
    // 'Txt ' means two things: in the layer it is the text object, in that object the string of
    // letters.
    return getTextDescriptor().getString('Txt ');
}

void CLxTextItem::setContents(const String& contents)
{
    // The editor would lose the style of a text without letters.
    const String letters = contents.isEmpty() ? String(u" ") : contents;
    // The letters and both lists of ranges go out in one descriptor, so that the ranges fit the
    // new length when the editor gets them. The length is that of the string really sent: empty
    // contents become one space and ranges from 0 to 1.
    CLxHostDescriptor text = getTextDescriptor();
    text.putString('Txt ', letters);
    for (const StyledRanges& ranges : { kCharacters, kParagraphs })
        stretchFirstRange(text, ranges, static_cast<int32_t>(letters.length()));
    setTextDescriptor(text);
}

UnitPoint CLxTextItem::getPosition() const
{
    CLxHostDescriptor position;
    getTextDescriptor().getObject('TxtC', position);
    return UnitPoint::get(hostDoublesToUnitPoint(
        getTextLength(position, 'Hrzn'), getTextLength(position, 'Vrtc'), getDocumentID()));
}

// The place is sent in percent, and each coordinate needs its own axis for that. In a document of
// 800 by 400 pixels, 200 pixels are 25 percent across but 50 percent down.
void CLxTextItem::setPosition(const UnitPoint& position)
{
    CLxHostDescriptor place;
    place.putUnitDouble(
        'Hrzn', '#Prc', unitValueToHost(position.x, UnitAxis::Horizontal, '#Prc', getDocumentID()));
    place.putUnitDouble(
        'Vrtc', '#Prc', unitValueToHost(position.y, UnitAxis::Vertical, '#Prc', getDocumentID()));
    CLxHostDescriptor text = getTextDescriptor();
    text.putObject('TxtC', 'Pnt ', place);
    setTextDescriptor(text);
}

// Point text and paragraph text.

namespace {

constexpr HostEnumValue kKinds[] = {
    { TextType::POINTTEXT, 'Pnt ' },
    { TextType::PARAGRAPHTEXT, "box" },
};

}

CLxHostDescriptor CLxTextItem::getTextShape() const
{
    CLxHostList shapes;
    getTextDescriptor().getList("textShape", shapes);
    CLxHostDescriptor shape;
    shapes.getObject(0, shape);
    return shape;
}

void CLxTextItem::setTextShape(const CLxHostDescriptor& shape)
{
    CLxHostList shapes;
    shapes.putObject("textShape", shape);
    CLxHostDescriptor text = getTextDescriptor();
    text.putList("textShape", shapes);
    setTextDescriptor(text);
}

TextType CLxTextItem::getKind() const
{
    return TextType(fromHostValue(kKinds, getTextShape().getEnumeratedOfType('TEXT', 'TEXT')));
}

void CLxTextItem::setKind(TextType kind)
{
    const LiveRef<CLxArtLayer> layer = getParent();
    // Must live until the event is played, for the event names the current text layer and not this
    // item. Having a name keeps it alive to the end of the function.
    const LayerChange change(*layer);
    // A text that already has the wanted kind is left alone, so a paragraph text keeps the size of
    // its box.
    if (kind == getKind())
        return;
    CLxHostDescriptor arguments = argumentsFor(referenceTo(CurrentTarget('TxLr'), 'TEXT'));
    arguments.putEnumerated('T   ', 'TEXT', toHostValue(kKinds, kind));
    playEvent('setd', arguments);
}

// Reading and writing a box side both begin here, so point text is refused before anything is
// sent.
CLxHostDescriptor CLxTextItem::getParagraphBounds() const
{
    if (getKind() != TextType::PARAGRAPHTEXT)
        throwPluginError(Fault::NotParagraphText);
    CLxHostDescriptor bounds;
    getTextShape().getObject("bounds", bounds);
    return bounds;
}

double CLxTextItem::getBoxSide(HostID side) const
{
    return getParagraphBounds().getDouble(side);
}

void CLxTextItem::setBoxSide(HostID side, double pixels)
{
    CLxHostDescriptor bounds = getParagraphBounds();
    // The near edge moves to 0 so that the far edge is the length itself: a box from 10 to 110
    // that gets a width of 200 then reaches from 0 to 200. The edges of the other direction stay
    // as they were.
    bounds.putDouble(side == 'Rght' ? 'Left' : 'Top ', 0);
    bounds.putDouble(side, pixels);
    CLxHostDescriptor shape = getTextShape();
    shape.putObject("bounds", 'Rctn', bounds);
    setTextShape(shape);
}

// What else letters can become. The editor does it with the current layer.

void CLxTextItem::createPath()
{
    const LiveRef<CLxArtLayer> layer = getParent();
    const LayerChange change(*layer);
    CLxHostDescriptor arguments = argumentsFor(ClassTarget('Path'));
    arguments.putReference('From', referenceTo(CurrentTarget('TxLr')));
    playEvent('Mk  ', arguments);
}

void CLxTextItem::convertToShape()
{
    const LiveRef<CLxArtLayer> layer = getParent();
    const LayerChange change(*layer);
    // Unlike createPath, which names the text layer under 'From', this event takes it under
    // 'Usng'.
    CLxHostDescriptor arguments = argumentsFor(ClassTarget("contentLayer"));
    arguments.putReference('Usng', referenceTo(CurrentTarget('TxLr')));
    playEvent('Mk  ', arguments);
}
