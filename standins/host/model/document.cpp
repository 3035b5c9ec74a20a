/*
 * Models an open image document that has no pixels: its properties, size, color mode, selection
 * and history, along with the list of open documents. Values that are sent arrive through Element,
 * which looks up their key in the table of rules and calls the writer found there, or else merges
 * them into the kept properties. The writers of the sides turn points and percentages into whole
 * pixels before anything is kept. Changes gather in one log, shared with the layers, channels,
 * paths and marks, until finishStep makes a history step of them or undoUnfinished takes them
 * back.
 */
#include "standins/host/model/document.h"

#include "standins/host/model/document_properties.h"
#include "standins/host/model/marks.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include <cmath>

namespace host {

namespace {

LayerList::Bottom bottomOf(const Descriptor& description)
{
    const auto* fill = description.getIf<Enumerated>('Fl  ');
    return fill && fill->value == 'Trns' ? LayerList::Bottom::Layer : LayerList::Bottom::Background;
}

// In whole pixels, and never without any.
double sideOf(double pixels)
{
    // Asked this way round, the test refuses NaN as well. It comes before the rounding, so 30000.4
    // is refused, while 0.3 rounds to 0 and is raised to 1.
    if (!(pixels <= kLongestSide))
        throw Refusal { kBadParameter, u"An image cannot be larger than 30000 x 30000 pixels." };
    return std::max(std::round(pixels), 1.0);
}

double requirePositive(double factor)
{
    // NaN fails this comparison too and is refused like 0 and negative factors.
    if (!(factor > 0))
        throw Refusal { kBadParameter, u"The value must be greater than 0." };
    return factor;
}

}

// m_savedState can ask m_history for its state because it is declared after it. A new document
// therefore starts as unchanged.
Document::Document(uint32_t id, const Descriptor& description, const HistoryPreferences& preferences)
    : Element(id)
    , m_layers(*this, bottomOf(description))
    , m_channels(*this)
    , m_history(preferences)
    , m_savedState(m_history.current()->id())
{
    // DocumentList hands out ids from 101, so the first document is Untitled-1.
    keep('Ttl ', u"Untitled-" + toUtf16(std::to_string(id - 100)));
    keep('Wdth', UnitDouble { '#Pxl', 504 });
    keep('Hght', UnitDouble { '#Pxl', 360 });
    keep('Rslt', UnitDouble { '#Rsl', 72 });
    // setMode reads the kept depth and color management, so these defaults have to be there before
    // it runs.
    keepAll(newDocumentProperties());
    setMode('RGBC');
    for (const Entry& entry : description.entries()) {
        // How many pixels a length on paper has is known when the resolution is.
        if (entry.key == 'Wdth' || entry.key == 'Hght')
            keep(entry.key, entry.value);
        else if (entry.key != 'Fl  ')
            write(entry.key, entry.value);
    }
    // Both sides turn into pixels now that the resolution is settled: 144 points at 300 pixels per
    // inch become 600. A percentage has no whole here and ends as 1 pixel.
    resize(canvas().right, canvas().bottom);

    // Recording starts last, so that the defaults and the description do not become changes that
    // could be undone.
    recordIn(m_changeLog);
    m_layers.recordIn(m_changeLog);
    m_channels.recordIn(m_changeLog);
    m_paths.recordIn(m_changeLog);
    m_guides.recordIn(m_changeLog);
    m_comps.recordIn(m_changeLog);
    m_colorSamplers.recordIn(m_changeLog);
    m_countedThings.recordIn(m_changeLog);
}

// A saved rule needs both a reader and a writer, since properties and restoreProperties call them
// without asking whether they are there.
template <RecordedList<Value> Document::*marks> Element::Rule Document::ruleForMarks(const char* name)
{
    return { .key = typeID(name),
        .read = reading<&Document::readMarks<marks>>,
        .write = writing<&Document::writeMarks<marks>>,
        .isSaved = true };
}

std::span<const Element::Rule> Document::rules() const
{
    // The table is static because ruleFor gives out pointers into it. Where the reader is nullptr,
    // reading falls back on the kept property.
    static const Rule rules[] = {
        { 'DocI', reading<&Document::readID> },
        { 'NmbL', reading<&Document::readLayerCount> },
        { typeID("hasBackgroundLayer"), reading<&Document::readHasBackground> },
        { 'NmbO', reading<&Document::readChannelCount> },
        { 'NmbP', reading<&Document::readPathCount> },
        { typeID("numberOfGuides"), reading<&Document::readGuideCount> },
        { typeID("targetChannels"), reading<&Document::readTargetChannels> },
        { typeID("visibleChannels"), reading<&Document::readVisibleChannels> },
        { 'Hstg', reading<&Document::readHistogram> },
        { 'fsel', reading<&Document::readSelection> },
        { typeID("compsList"), reading<&Document::readComps> },
        ruleForMarks<&Document::m_colorSamplers>("colorSamplerList"),
        ruleForMarks<&Document::m_countedThings>("countClass"),
        { typeID("EXIF"), reading<&Document::readOrigin>, writing<&Document::writeOrigin> },
        { typeID("XMPMetadataAsUTF8"), reading<&Document::readXMP>, writing<&Document::writeXMP> },
        { 'PgSt', reading<&Document::readPageSetup>, writing<&Document::writePageSetup> },
        { typeID("printOutputOptions"), nullptr, writing<&Document::writePageSetup> },
        { typeID("measurementScale"), nullptr, writing<&Document::writeMeasurementScale> },
        { 'FlIn', nullptr, writing<&Document::writeInformation> },
        { typeID("solid"), reading<&Document::readIsSolid> },
        { 'IsDr', reading<&Document::readIsDirty>, writing<&Document::writeIsDirty> },
        { 'Nm  ', nullptr, writing<&Document::writeName> },
        { 'FilR', nullptr, writing<&Document::writeFile> },
        { 'Wdth', nullptr, writing<&Document::writeSide<'Wdth'>> },
        { 'Hght', nullptr, writing<&Document::writeSide<'Hght'>> },
        { 'Rslt', nullptr, writing<&Document::writeResolution> },
        { 'Md  ', nullptr, writing<&Document::writeMode> },
        { 'Dpth', nullptr, writing<&Document::writeDepth> },
        { typeID("pixelScaleFactor"), nullptr, writing<&Document::writePixelScale> },
        { typeID("manage"), nullptr, writing<&Document::writeManagement> },
        { typeID("profile"), nullptr, writing<&Document::writeProfile> },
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
        { 'IndC', 'Indl' },
        { 'MltC', 'Mlth' },
    };
    // Settings come as an object whose class names the mode, a bare mode as a class id. Either way
    // 'Grys' is found in the first column and setMode gets 'GryX'.
    const auto* settings = std::get_if<Object>(&value);
    const HostID sent = settings ? settings->classID : value.as<ClassID>().id;
    const auto mode = std::ranges::find(modes, sent, &std::pair<HostID, HostID>::first);
    if (mode == std::end(modes))
        throw Refusal { kBadParameter, u"There is no document mode " + quoted(sent) + u"." };
    setMode(mode->second);
}

// The mode is kept before the rest follows, because writeManagement asks mode() for the working
// profile. Setting the mode that a document already has changes nothing, so its profile stays.
void Document::setMode(HostID id)
{
    const ColorMode& wanted = colorMode(id);
    const auto* former = kept().getIf<Enumerated>('Md  ');
    if (former && former->value == id)
        return;
    keep('Md  ', Enumerated { 'ClrS', id });
    if (wanted.channels.empty())
        m_channels.separateColors();
    else
        m_channels.setColors(wanted.channels);
    keep('Dpth', wanted.depth(kept().get<int32_t>('Dpth')));
    if (!wanted.hasLayers)
        m_layers.flatten();
    // A managed document moves to the working profile of the new mode, even if it had a custom
    // one. An unmanaged one stays unmanaged.
    if (kept().get<Enumerated>(typeID("manage")).value != 'None')
        writeManagement(true);
}

template <HostID key> void Document::writeSide(const Value& value)
{
    // A percentage is taken of the side as it was: 50 percent of 504 pixels gives 252. Layers and
    // selection do not follow; transform changes them along with the size.
    const double former = toPixels(kept().get<UnitDouble>(key));
    keep(key, UnitDouble { '#Pxl', sideOf(toPixels(value.as<UnitDouble>(), former)) });
}

void Document::writeResolution(const Value& value)
{
    keep('Rslt', UnitDouble { '#Rsl', requirePositive(value.as<UnitDouble>().value) });
}

void Document::writePixelScale(const Value& value)
{
    const auto* object = std::get_if<Object>(&value);
    const double scale = object ? object->descriptor.get<double>(typeID("value")) : value.as<double>();
    keep(typeID("pixelScaleFactor"), UnitDouble { '#Prc', requirePositive(scale) });
}

// Sent as whether there is a profile at all, or as the name of one.
void Document::writeManagement(const Value& value)
{
    const bool isManaged = value.as<bool>();
    keep(typeID("manage"), Enumerated { typeID("manage"), isManaged ? typeID("workingSpaceCode") : 'None' });
    keep(typeID("profile"), isManaged ? mode().workingProfile : u"");
}

void Document::writeProfile(const Value& value)
{
    const auto& name = value.as<std::u16string>();
    // A name that belongs to no known mode gives null and is accepted. A known one must lead to
    // the same mode as the current working profile, and is refused before anything is kept.
    const ColorMode* wanted = modeOfProfile(name);
    if (wanted && wanted != modeOfProfile(mode().workingProfile))
        throw Refusal { kNotAvailable, u"The profile is for another document mode." };
    keep(typeID("manage"), Enumerated { typeID("manage"), 'Cst ' });
    keep(typeID("profile"), name);
}

Value Document::readOrigin() const
{
    const Value* written = kept().find(typeID("EXIF"));
    // A text that was written wins. Until there is one, the description is made anew at each read
    // and so follows the size and the resolution.
    return written ? *written : describeOrigin(*this);
}

void Document::writeOrigin(const Value& value)
{
    keep(typeID("EXIF"), value.as<std::u16string>());
}

Value Document::readXMP() const
{
    const Value* written = kept().find(typeID("XMPMetadataAsUTF8"));
    return written ? *written : describeAsXMP(*this);
}

void Document::writeXMP(const Value& value)
{
    keep(typeID("XMPMetadataAsUTF8"), value.as<std::u16string>());
}

template <RecordedList<Value> Document::*marks> std::optional<Value> Document::readMarks() const
{
    // An empty list answers nothing, so properties has no entry for it.
    return (this->*marks).empty() ? std::nullopt : std::optional<Value>(List { (this->*marks).items() });
}

template <RecordedList<Value> Document::*marks> void Document::writeMarks(const Value& value)
{
    (this->*marks).replace(0, (this->*marks).size(), value.as<List>().items);
}

// The print options go by two names.
std::optional<Value> Document::readPageSetup() const
{
    return kept().at(typeID("printOutputOptions"));
}

void Document::writePageSetup(const Value& value)
{
    static const HostID options = typeID("printOutputOptions"), position = typeID("pagePosition");
    Descriptor sent = value.as<Object>().descriptor;
    if (const auto* place = sent.getIf<Enumerated>('PgPs')) {
        // Copied before the erase, since place points into the descriptor that loses the entry.
        const HostID value = place->value;
        sent.erase('PgPs');
        // The defaults hold this choice under the type pagePosition, and merge refuses a choice of
        // another type.
        sent.put(position, Enumerated { position, value });
    }
    // The object gets the class of the kept options, whatever class was sent, as merge would
    // refuse another. Options that were not sent keep their values.
    merge(options, Object { options, std::move(sent) });
}

void Document::writeMeasurementScale(const Value& value)
{
    static const HostID name = typeID("measurementScale"), to = typeID("to");
    // The parts sent go into the inner object "to". Sending a pixelLength of 10 leaves the name
    // and the logical units as they were.
    Object scale = kept().get<Object>(name);
    Object measures = scale.descriptor.get<Object>(to);
    measures.descriptor.merge(value.as<Object>().descriptor);
    scale.descriptor.put(to, std::move(measures));
    keep(name, std::move(scale));
}

// Its parts may change their type: an urgency is a word or a number.
void Document::writeInformation(const Value& value)
{
    const auto* former = kept().getIf<Object>('FlIn');
    // Merged on the descriptor itself, because Element::merge refuses a part whose type has
    // changed.
    Object information = former ? *former : Object { 'FlIn', {} };
    information.descriptor.merge(value.as<Object>().descriptor);
    keep('FlIn', std::move(information));
}

double Document::toPixels(const UnitDouble& length, double whole) const
{
    static const HostID points = typeID("pointsUnit"), percent = typeID("percentUnit");
    // With 72 points to an inch, 36 points at 300 pixels per inch are 150 pixels. Percentages need
    // a whole, which is 0 unless the caller gives one; a value in another unit is taken as pixels.
    if (length.unit == '#Rlt' || length.unit == points)
        return length.value * kept().get<UnitDouble>('Rslt').value / 72;
    return length.unit == '#Prc' || length.unit == percent ? whole * length.value / 100 : length.value;
}

Rectangle Document::canvas() const
{
    return { 0, 0, std::round(toPixels(kept().get<UnitDouble>('Wdth'))),
        std::round(toPixels(kept().get<UnitDouble>('Hght'))) };
}

void Document::resize(double width, double height)
{
    // Both sides are checked before either is kept, so a refused height leaves the width as it
    // was.
    const double right = sideOf(width), bottom = sideOf(height);
    keep('Wdth', UnitDouble { '#Pxl', right });
    keep('Hght', UnitDouble { '#Pxl', bottom });
}

void Document::transform(const Mapping& mapping, double width, double height, double growth)
{
    for (std::size_t position = 0; position < m_layers.size(); ++position)
        m_layers[position].transform(mapping, growth);
    // The new size has to be kept before the selection is mapped, since select cuts the region to
    // the canvas. With the former size, an enlarged image would lose part of its selection.
    resize(width, height);
    transformMarks(*this, mapping, growth);
    if (!m_selection.isEmpty())
        select(mapping(m_selection));
}

void Document::reframe(const Rectangle& frame)
{
    // A frame from 100, 50 to 400, 250 moves everything by -100, -50 and makes the image 300 x 200
    // pixels.
    transform(Mapping::moving(-frame.left, -frame.top), frame.right - frame.left, frame.bottom - frame.top);
}

void Document::select(Region region)
{
    region.intersect(Region(canvas()));
    // Has to come before the assignment, while m_selection still holds the former region.
    remember(m_selection);
    m_selection = std::move(region);
}

std::optional<Value> Document::readSelection() const
{
    if (m_selection.isEmpty())
        return std::nullopt;
    // Only the bounds are answered, whatever the shape; readIsSolid tells whether the selection is
    // a rectangle.
    const auto [left, top, right, bottom] = m_selection.bounds();
    return Object { 'Rctn',
        { { 'Left', UnitDouble { '#Pxl', left } }, { 'Top ', UnitDouble { '#Pxl', top } },
            { 'Rght', UnitDouble { '#Pxl', right } }, { 'Btom', UnitDouble { '#Pxl', bottom } } } };
}

std::optional<Value> Document::readIsSolid() const
{
    return m_selection.isEmpty() ? std::nullopt : std::optional<Value>(m_selection.isRectangle());
}

void Document::writeIsDirty(const Value& value)
{
    // A document is dirty while its current history state is not the saved one. Writing true
    // therefore stores an id that no state may have, and writing false takes the current state as
    // saved.
    constexpr uint32_t kNone = 0;
    m_savedState = value.as<bool>() ? kNone : m_history.current()->id();
}

void Document::finishStep(std::u16string name)
{
    if (!m_changeLog.isEmpty())
        m_history.add(std::move(name), m_changeLog.take());
}

void Document::undoUnfinished()
{
    m_changeLog.take().undo();
}

Descriptor Document::properties() const
{
    Descriptor properties = kept();
    for (const HostID own : { 'Ttl ', 'FilR' })
        properties.erase(own);
    // The marks live in lists of their own and are added from there. Computed answers, such as the
    // number of layers, have rules that are not saved and stay out.
    for (const Rule& rule : rules()) {
        if (!rule.isSaved)
            continue;
        if (auto value = rule.read(*this))
            properties.put(rule.key, *std::move(value));
    }
    return properties;
}

void Document::restoreProperties(Descriptor properties)
{
    // Saved keys go through their writers into the lists and are then erased, or keepAll would
    // keep them a second time as plain properties. What remains is kept without rules, so a mode
    // among it does not adapt the channels.
    for (const Rule& rule : rules()) {
        if (!rule.isSaved)
            continue;
        if (const Value* value = properties.find(rule.key))
            rule.write(*this, *value);
        properties.erase(rule.key);
    }
    keepAll(properties);
}

void Document::copyFrom(const Document& other)
{
    // Has to come before the properties: once they have put the mode in place, setMode would
    // return at once and the channels would not follow. The depth and profile it picks are then
    // replaced by those of the other document.
    setMode(other.kept().get<Enumerated>('Md  ').value);
    restoreProperties(other.properties());

    m_layers.restore(other.m_layers.describe());
    m_channels.restore(other.m_channels.save());
    m_paths.restore(other.m_paths.save());
    m_guides.copyFrom(other.m_guides);
    m_comps.copyFrom(other.m_comps);
}

Document& DocumentList::add(const Descriptor& description)
{
    Document& document =
        insert(size(), std::make_unique<Document>(takeID(), description, historyPreferences));
    setCurrent(&document);
    return document;
}

void DocumentList::close(const Document& document)
{
    // Asked before the erase, after which the reference may no longer be used. If the active
    // document goes, the last one in the list takes over, or none if the list is empty.
    const bool wasCurrent = current() == &document;
    const std::size_t position = positionOf(document);
    erase(position, position + 1);
    if (wasCurrent)
        setCurrent(size() ? &(*this)[size() - 1] : nullptr);
}

}
