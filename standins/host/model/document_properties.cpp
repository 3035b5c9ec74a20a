/*
 * Supplies what a document says of itself when nobody has told it: the default properties, the
 * lines of EXIF text and the XMP packet. The defaults are one shared descriptor, which the
 * constructor of Document copies entry by entry. Both descriptions are built from the current
 * state of the document at each call and store nothing; Document calls them only while no text of
 * that kind has been written. File information passes through textsIn, which picks the usable
 * texts, and escaped, which makes them fit for XML.
 */
#include "standins/host/model/document_properties.h"

#include "standins/host/model/application.h"
#include "standins/host/model/document.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include <cstdio>

namespace host {

const Descriptor& newDocumentProperties()
{
    // Key and class are the same here, which marks the object as a group of its own.
    // Element::merge then refuses to replace it with an object of another class.
    const auto named = [](const char* name, Descriptor properties) {
        return Entry { typeID(name), Object { typeID(name), std::move(properties) } };
    };
    const auto choice = [](const char* type, HostID value) { return Enumerated { typeID(type), value }; };
    const auto points = [](double length) { return UnitDouble { '#Rlt', length }; };
    // Built at the first call and shared afterwards. The types matter as much as the values, since
    // Element::merge holds later writes to them: printCopies is an integer, so 2 is accepted and
    // 2.0 refused. Document::setMode relies on the depth and on manage being present.
    static const Descriptor properties {
        { 'Dpth', 8 },
        { typeID("manage"), choice("manage", typeID("workingSpaceCode")) },
        { typeID("pixelScaleFactor"), UnitDouble { '#Prc', 1 } },
        { 'QucM', false },
        named("workflow", { { typeID("workflowIsManaged"), false } }),
        named("measurementScale",
            { named("to",
                {
                    { typeID("name"), u"Default" },
                    { typeID("pixelLength"), 1 },
                    { typeID("logicalLength"), 1.0 },
                    { typeID("logicalUnits"), u"pixels" },
                }) }),
        named("printOutputOptions",
            {
                { 'Cptn', false },
                { 'Lbls', false },
                { 'CrnC', false },
                { 'CntC', false },
                { 'Clbr', false },
                { 'RgsM', false },
                { 'Ngtv', false },
                { 'EmlD', false },
                { 'Intr', false },
                { typeID("vectorData"), true },
                { typeID("pagePosition"), choice("pagePosition", 'PgPC') },
                { typeID("left"), points(0) },
                { typeID("top"), points(0) },
                { typeID("scale"), 100.0 },
                { 'BrdT', points(0) },
                { 'Bld ', points(0) },
                { 'Bckg', Object { 'RGBC', { { 'Rd  ', 255.0 }, { 'Grn ', 255.0 }, { 'Bl  ', 255.0 } } } },
            }),
        named("printOutput",
            {
                { typeID("hardProof"), false },
                { typeID("mapBlack"), true },
                { 'Inte', choice("Inte", 'Clrm') },
            }),
        { typeID("printColorHandling"), choice("printColorHandling", typeID("printerManaged")) },
        { typeID("printCopies"), 1 },
        { typeID("printCurrentPrinter"), u"Print to File" },
        { typeID("printerList"), List { { u"Print to File" } } },
    };
    return properties;
}

namespace {

std::u16string decimal(double number)
{
    char text[32];
    // Six significant digits without trailing zeros: 72 gives "72" and 72.5 gives "72.5". The
    // longest side, 30000, has five digits and so is never written with an exponent.
    std::snprintf(text, sizeof text, "%g", number);
    return toUtf16(text);
}

}

std::u16string describeOrigin(const Document& document)
{
    // The optional can be read without a test because the constructor of Document keeps a
    // resolution and the rule for 'Rslt' has no reader that could answer nothing.
    const std::u16string resolution = decimal(document.read('Rslt')->as<UnitDouble>().value);
    const std::pair<int, std::u16string> tags[] = {
        { 282, resolution },
        { 283, resolution },
        { 296, u"inches" },
        { 305, kProgramVersion },
        { 40962, decimal(document.canvas().right) },
        { 40963, decimal(document.canvas().bottom) },
    };
    // Lines are parted by a carriage return, with none before the first or after the last. Tag
    // numbers are padded to five digits, so at 72 pixels per inch the text begins with "EXIF
    // 100282 72", and tag 40962 is written as 140962.
    std::u16string text;
    for (const auto& [tag, value] : tags) {
        char line[32];
        // The digit before the number says that it follows.
        std::snprintf(line, sizeof line, "%sEXIF 1%05d ", text.empty() ? "" : "\r", tag);
        text += toUtf16(line) + value;
    }
    return text;
}

namespace {

// XML has no place for most control characters, nor for one half of a pair.
std::u16string escaped(const std::u16string& text)
{
    // Quotation marks are missing because the texts are placed between tags and not in attributes.
    static constexpr std::pair<char16_t, const char16_t*> escapes[] = {
        { u'<', u"&lt;" },
        { u'>', u"&gt;" },
        { u'&', u"&amp;" },
        // As it is, it would be read as a line feed.
        { u'\r', u"&#13;" },
    };
    std::u16string result;
    // UTF-8 has no form for half of a surrogate pair, hence the way there and back before the
    // letters are looked at. Of the control characters below the space, tab and line feed pass,
    // the carriage return is escaped and the others are dropped.
    for (const char16_t letter : toUtf16(toUtf8(text))) {
        const auto escape = std::ranges::find(escapes, letter, &std::pair<char16_t, const char16_t*>::first);
        if (escape != std::end(escapes))
            result += escape->second;
        else if ((letter >= u' ' && letter < u'\xFFFE') || letter == u'\t' || letter == u'\n')
            result += letter;
    }
    return result;
}

// Of a text or of a list of them, those that say something.
std::vector<std::u16string> textsIn(const Value& value)
{
    std::vector<std::u16string> texts;
    const auto* list = std::get_if<List>(&value);
    // A single value is treated as a list of one. Both branches give a temporary vector, which
    // lives as long as the loop.
    for (const Value& item : list ? list->items : std::vector { value }) {
        const auto* text = std::get_if<std::u16string>(&item);
        if (text && !text->empty())
            texts.push_back(*text);
    }
    return texts;
}

}

std::u16string describeAsXMP(const Document& document)
{
    // The packet follows the order of this table, not that of the file information. Each text gets
    // its own item between begin and end, so two keywords become two items in one bag.
    static constexpr struct
    {
        HostID key;
        const char16_t* begin;
        const char16_t* item;
        const char16_t* end;
    } kFields[] = {
        { 'ObjN', u"<dc:title><rdf:Alt>", u"<rdf:li xml:lang=\"x-default\">", u"</rdf:Alt></dc:title>\n" },
        { 'Byln', u"<dc:creator><rdf:Seq>", u"<rdf:li>", u"</rdf:Seq></dc:creator>\n" },
        { 'Cptn', u"<dc:description><rdf:Alt>", u"<rdf:li xml:lang=\"x-default\">",
            u"</rdf:Alt></dc:description>\n" },
        { 'Kywd', u"<dc:subject><rdf:Bag>", u"<rdf:li>", u"</rdf:Bag></dc:subject>\n" },
        { 'CprN', u"<dc:rights><rdf:Alt>", u"<rdf:li xml:lang=\"x-default\">", u"</rdf:Alt></dc:rights>\n" },
    };
    std::u16string packet =
        u"<?xpacket begin=\"\uFEFF\" id=\"W5M0MpCehiHzreSzNTczkc9d\"?>\n"
        u"<rdf:RDF xmlns:rdf=\"http://www.w3.org/1999/02/22-rdf-syntax-ns#\">\n"
        u"<rdf:Description rdf:about=\"\" xmlns:dc=\"http://purl.org/dc/elements/1.1/\">\n"
        u"<dc:format>application/vnd.oxbel.lumivorex</dc:format>\n";
    // Held in a variable up to the end, since information and the values found in it point into
    // this copy.
    const std::optional<Value> written = document.read('FlIn');
    const auto* information = written ? std::get_if<Object>(&*written) : nullptr;
    for (const auto& [key, begin, item, end] : kFields) {
        const Value* value = information ? information->descriptor.find(key) : nullptr;
        const auto texts = value ? textsIn(*value) : std::vector<std::u16string>();
        // A field without a usable text is left out whole, so the packet has no empty containers.
        if (texts.empty())
            continue;
        packet += begin;
        for (const std::u16string& text : texts)
            packet += item + escaped(text) + u"</rdf:li>";
        packet += end;
    }
    return packet + u"</rdf:Description>\n</rdf:RDF>\n<?xpacket end=\"w\"?>";
}

}
