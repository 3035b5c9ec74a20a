#include "standins/host/model/type_setting.h"

#include "standins/host/model/document.h"
#include "standins/host/model/fonts.h"
#include "standins/host/model/type_ids.h"
#include <cmath>

namespace host {

namespace {

Enumerated choice(std::string_view type, std::string_view value)
{
    return { typeID(type), typeID(value) };
}

Value points(double length)
{
    return UnitDouble { typeID("pointsUnit"), length };
}

const Descriptor& newCharacterStyle()
{
    static const Descriptor style {
        { 'Sz  ', points(12) },
        { typeID("impliedFontSize"), points(12) },
        { 'HrzS', 100 },
        { 'VrtS', 100 },
        { typeID("syntheticBold"), false },
        { typeID("syntheticItalic"), false },
        { typeID("autoLeading"), true },
        { 'Ldng', points(14.4) },
        { 'Trck', 0 },
        { 'Bsln', points(0) },
        { 'AtKr', choice("AtKr", "metricsKern") },
        { typeID("fontCaps"), choice("fontCaps", "Nrml") },
        { 'Undl', choice("Undl", "underlineOff") },
        { typeID("strikethrough"), choice("strikethrough", "strikethroughOff") },
        { typeID("ligature"), true },
        { typeID("altligature"), false },
        { typeID("oldStyle"), false },
        { typeID("noBreak"), false },
        { typeID("textLanguage"), choice("textLanguage", "englishLanguage") },
        { 'Clr ', Object { 'RGBC', { { 'Rd  ', 0.0 }, { 'Grn ', 0.0 }, { 'Bl  ', 0.0 } } } },
        { 'Fl  ', true },
        { 'Strk', false },
    };
    return style;
}

const Descriptor& newParagraphStyle()
{
    static const Descriptor style {
        { 'Algn', choice("Alg ", "Left") },
        { typeID("firstLineIndent"), points(0) },
        { typeID("startIndent"), points(0) },
        { typeID("endIndent"), points(0) },
        { typeID("spaceBefore"), points(0) },
        { typeID("spaceAfter"), points(0) },
        { typeID("autoLeadingPercentage"), 1.2 },
        { typeID("hyphenate"), true },
        { typeID("hyphenateWordSize"), 6 },
        { typeID("hyphenatePreLength"), 2 },
        { typeID("hyphenatePostLength"), 2 },
        { typeID("hyphenateLimit"), 2 },
        { typeID("hyphenationZone"), 36.0 },
        { typeID("hyphenateCapitalized"), true },
        { typeID("justificationWordMinimum"), 0.8 },
        { typeID("justificationWordDesired"), 1.0 },
        { typeID("justificationWordMaximum"), 1.33 },
        { typeID("justificationLetterMinimum"), 0.0 },
        { typeID("justificationLetterDesired"), 0.0 },
        { typeID("justificationLetterMaximum"), 0.0 },
        { typeID("justificationGlyphMinimum"), 1.0 },
        { typeID("justificationGlyphDesired"), 1.0 },
        { typeID("justificationGlyphMaximum"), 1.0 },
        { typeID("hangingRoman"), false },
        { typeID("textEveryLineComposer"), false },
    };
    return style;
}

Value pointAt(Point place)
{
    const HostID unit = typeID("pixelsUnit");
    return Object { 'Pnt ',
        { { 'Hrzn', UnitDouble { unit, place.x } }, { 'Vrtc', UnitDouble { unit, place.y } } } };
}

const Descriptor& newText()
{
    static const Descriptor text {
        { 'Txt ', u" " },
        { 'TxtC', pointAt({}) },
        { 'Ornt', choice("Ornt", "Hrzn") },
        { 'AntA', choice("Annt", "AnCr") },
        { typeID("textGridding"), choice("textGridding", "None") },
        { typeID("textShape"),
            List { { Object { typeID("textShape"), { { 'TEXT', choice("TEXT", "Pnt ") } } } } } },
        { typeID("warp"),
            Object { typeID("warp"),
                {
                    { typeID("warpStyle"), choice("warpStyle", "warpNone") },
                    { typeID("warpValue"), 0.0 },
                    { typeID("warpPerspective"), 0.0 },
                    { typeID("warpPerspectiveOther"), 0.0 },
                    { typeID("warpRotate"), choice("Ornt", "Hrzn") },
                } } },
    };
    return text;
}

void putMissing(Descriptor& properties, const Descriptor& usual)
{
    for (const Entry& entry : usual.entries()) {
        if (!properties.has(entry.key))
            properties.put(entry.key, entry.value);
    }
}

// The font is known by either of its names.
void completeFont(Descriptor& style)
{
    const HostID postScriptName = typeID("fontPostScriptName");
    const auto* name = style.getIf<std::u16string>(postScriptName);
    const auto* family = style.getIf<std::u16string>('FntN');
    const auto* face = style.getIf<std::u16string>('FntS');
    const Font* font = name ? findFont(*name) : family && face ? findFont(*family, *face) : nullptr;
    if (!name && !font)
        font = &defaultFont();
    if (!font)
        return;
    style.put(postScriptName, font->postScriptName);
    style.put('FntN', font->family);
    style.put('FntS', font->style);
    style.put('Scrp', 0);
    style.put('FntT', 1);
}

void completeCharacterStyle(Descriptor& style)
{
    completeFont(style);
    putMissing(style, newCharacterStyle());
}

void completeParagraphStyle(Descriptor& style)
{
    putMissing(style, newParagraphStyle());
}

struct Ranges
{
    HostID list;
    HostID style;
    void (*complete)(Descriptor& style);
};

std::span<const Ranges> rangesOfText()
{
    static const Ranges ranges[] = {
        { 'Txtt', 'TxtS', completeCharacterStyle },
        { typeID("paragraphStyleRange"), typeID("paragraphStyle"), completeParagraphStyle },
    };
    return ranges;
}

// The last range goes on to the end of the text.
void completeRanges(Descriptor& text, const Ranges& ranges)
{
    const auto length = static_cast<int32_t>(text.get<std::u16string>('Txt ').size());
    List complete, sent;
    if (const auto* list = text.getIf<List>(ranges.list))
        sent = *list;
    if (sent.items.empty())
        sent.items.push_back(Object { ranges.list, { { 'From', 0 } } });
    for (const Value& item : sent.items) {
        Object range = item.as<Object>();
        if (!complete.items.empty() && range.descriptor.get<int32_t>('From') >= length)
            break;
        const auto* given = range.descriptor.getIf<Object>(ranges.style);
        Object style = given ? *given : Object { ranges.style, {} };
        ranges.complete(style.descriptor);
        range.descriptor.put(ranges.style, std::move(style));
        complete.items.push_back(std::move(range));
    }
    std::get<Object>(complete.items.back()).descriptor.put('T   ', length);
    text.put(ranges.list, std::move(complete));
}

// Scripts and files can hold a text with an empty list, which cannot be drawn.
const Descriptor& firstIn(const Descriptor& text, HostID list)
{
    const std::vector<Value>& items = text.get<List>(list).items;
    if (items.empty())
        throw Refusal { kBadParameter, u"The text has an empty list " + quoted(list) + u"." };
    return items.front().as<Object>().descriptor;
}

const Descriptor& firstStyle(const Descriptor& text, const Ranges& ranges)
{
    return firstIn(text, ranges.list).get<Object>(ranges.style).descriptor;
}

void completePlace(Descriptor& text, const Document& document)
{
    const Descriptor& place = text.get<Object>('TxtC').descriptor;
    const Rectangle canvas = document.canvas();
    text.put('TxtC',
        pointAt({ document.toPixels(place.get<UnitDouble>('Hrzn'), canvas.right),
            document.toPixels(place.get<UnitDouble>('Vrtc'), canvas.bottom) }));
}

Point placeOf(const Descriptor& text)
{
    const Descriptor& place = text.get<Object>('TxtC').descriptor;
    return { place.get<UnitDouble>('Hrzn').value, place.get<UnitDouble>('Vrtc').value };
}

// Only a text in a box has one.
std::optional<Rectangle> boxOf(const Descriptor& text)
{
    const Descriptor& shape = firstIn(text, typeID("textShape"));
    const auto* bounds = shape.getIf<Object>(typeID("bounds"));
    if (shape.get<Enumerated>('TEXT').value != typeID("box") || !bounds)
        return std::nullopt;
    const auto side = [&](HostID key) { return bounds->descriptor.get<double>(key); };
    return Rectangle { side('Left'), side('Top '), side('Rght'), side('Btom') };
}

void putBox(Descriptor& text, double width, double height)
{
    List shapes = text.get<List>(typeID("textShape"));
    const Object bounds { 'Rctn',
        { { 'Left', 0.0 }, { 'Top ', 0.0 }, { 'Rght', width }, { 'Btom', height } } };
    std::get<Object>(shapes.items.front()).descriptor.put(typeID("bounds"), bounds);
    text.put(typeID("textShape"), std::move(shapes));
}

// From the place of the text, in pixels. The first letter's style counts for all.
Rectangle areaOfLetters(const Descriptor& text, const Document& document)
{
    const Descriptor& style = firstStyle(text, rangesOfText()[0]);
    const Descriptor& paragraph = firstStyle(text, rangesOfText()[1]);
    const Font* font = findFont(style.get<std::u16string>(typeID("fontPostScriptName")));
    if (!font)
        font = &defaultFont();
    const double size = document.toPixels(style.get<UnitDouble>('Sz  '));
    const double lineHeight = style.get<bool>(typeID("autoLeading"))
        ? size * paragraph.get<double>(typeID("autoLeadingPercentage"))
        : document.toPixels(style.get<UnitDouble>('Ldng'));
    const HostID alignment = paragraph.get<Enumerated>('Algn').value;
    const double shift = alignment == 'Cntr' ? 0.5 : alignment == 'Rght' ? 1 : 0;

    LineMeter& meter = meterOf(*font);
    Rectangle area;
    const std::u16string& letters = text.get<std::u16string>('Txt ');
    double baseLine = 0;
    for (std::size_t start = 0; start <= letters.size(); baseLine += lineHeight) {
        const std::size_t end = std::min(letters.find_first_of(u"\r\n\x03", start), letters.size());
        const LineExtent line = meter.measure(std::u16string_view(letters).substr(start, end - start));
        const double left = -line.advance * shift;
        area = area.withContentOf({ size * (left + line.left), baseLine + size * line.top,
            size * (left + line.right), baseLine + size * line.bottom });
        start = end + 1;
    }
    return area.isEmpty() ? Rectangle {} : area;
}

void growLengths(Value& value, double pixelGrowth, double paperGrowth)
{
    static const HostID points = typeID("pointsUnit"), percent = typeID("percentUnit");
    if (auto* length = std::get_if<UnitDouble>(&value); length && length->unit != percent)
        length->value *= length->unit == points ? paperGrowth : pixelGrowth;
    changeParts(value, [&](Value& part) { growLengths(part, pixelGrowth, paperGrowth); });
}

}

void completeText(Descriptor& text, const Document& document)
{
    putMissing(text, newText());
    completePlace(text, document);
    for (const Ranges& ranges : rangesOfText())
        completeRanges(text, ranges);

    const Descriptor& shape = firstIn(text, typeID("textShape"));
    if (shape.get<Enumerated>('TEXT').value == typeID("box") && !shape.has(typeID("bounds"))) {
        const Rectangle letters = areaOfLetters(text, document);
        putBox(text, std::ceil(letters.right), std::ceil(letters.bottom - letters.top));
    }
}

void checkText(const Descriptor& text)
{
    placeOf(text);
    boxOf(text);
    for (const Ranges& ranges : rangesOfText())
        firstStyle(text, ranges);
}

Rectangle areaOfText(const Descriptor& text, const Document& document)
{
    const auto [x, y] = placeOf(text);
    const std::optional<Rectangle> box = boxOf(text);
    const Rectangle area = box ? *box : areaOfLetters(text, document);
    if (area.isEmpty())
        return {};
    return { std::floor(x + area.left), std::floor(y + area.top), std::ceil(x + area.right),
        std::ceil(y + area.bottom) };
}

Value colorOfText(const Descriptor& text)
{
    return firstStyle(text, rangesOfText()[0]).at('Clr ');
}

void transformText(Descriptor& text, const Mapping& mapping, double growth)
{
    for (const Ranges& ranges : rangesOfText()) {
        Value list = text.at(ranges.list);
        growLengths(list, mapping.growth(), growth);
        text.put(ranges.list, std::move(list));
    }
    if (const std::optional<Rectangle> box = boxOf(text))
        putBox(text, box->right * mapping.growth(), box->bottom * mapping.growth());
    text.put('TxtC', pointAt(mapping(placeOf(text))));
}

}
