/*
 * Keeps what is known of one layer and answers for its properties. Most of them lie in the
 * descriptor that Element holds, reached through keep, kept and drop; the text and the link group
 * are members of their own, and their old value goes to remember before they change. The rules
 * connect property keys with the methods that compute or convert a value. The background is told
 * by its id alone: its bounds are those of the canvas, and setBounds leaves it as it is.
 */
#include "standins/host/model/layer.h"

#include "standins/host/model/document.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/model/type_setting.h"
#include <cmath>

namespace host {

namespace {

// Sent in percent, read as 0 to 255.
constexpr const char* kShares[] = { "fillOpacity", "userMaskDensity", "vectorMaskDensity",
    "filterMaskDensity" };

// The rows follow the order of Layer::Mask, whose values serve as the index.
constexpr struct
{
    const char* presence;
    const char* density;
    const char* feather;
} kMasks[] = {
    { "hasUserMask", "userMaskDensity", "userMaskFeather" },
    { "hasVectorMask", "vectorMaskDensity", "vectorMaskFeather" },
    { "hasFilterMask", "filterMaskDensity", "filterMaskFeather" },
};

// Shares outside of 0 to 100 are cut off before rounding. 50 percent gives 127.5 and becomes 128.
int32_t toByte(const Value& share)
{
    const double percent = std::clamp(share.as<UnitDouble>().value, 0.0, 100.0);
    return static_cast<int32_t>(std::lround(percent * 255 / 100));
}

Value toBounds(const Rectangle& rectangle)
{
    const auto pixels = [](double value) { return UnitDouble { '#Pxl', value }; };
    return Object { 'Rctn',
        { { 'Left', pixels(rectangle.left) }, { 'Top ', pixels(rectangle.top) },
            { 'Rght', pixels(rectangle.right) }, { 'Btom', pixels(rectangle.bottom) } } };
}

}

// No bounds are kept yet, which boundsIn takes for an empty rectangle. The shares are stored as
// bytes from the start, so 255 stands for 100 percent.
Layer::Layer(LayerList& list, uint32_t id, Section section, std::u16string name)
    : Element(id)
    , m_list(list)
    , m_section(section)
{
    keep('Nm  ', std::move(name));
    keep('Vsbl', true);
    keep('Opct', 255);
    keep('Md  ', Enumerated { 'BlnM', section == Section::Start ? typeID("passThrough") : 'Nrml' });
    keep('Grup', false);
    keep(typeID("fillOpacity"), 255);
    for (const auto& mask : kMasks)
        keep(typeID(mask.presence), false);
    Descriptor locks;
    for (const char* lock : { "protectTransparency", "protectComposite", "protectPosition", "protectAll" })
        locks.put(typeID(lock), false);
    keep(typeID("layerLocking"), Object { typeID("layerLocking"), std::move(locks) });
}

// Beside the properties that a layer keeps.
constexpr HostID kID = 'LyrI', kSection = 'Sctn', kText = 'Txt ', kLinks = 'LnkL';

// The other constructor first sets the defaults, which stay wherever the description says nothing,
// as with the masks of old files. What the description does say is then merged over them.
Layer::Layer(LayerList& list, Descriptor description)
    : Layer(list, description.get<int32_t>(kID), Section { description.get<int32_t>(kSection) },
        description.get<std::u16string>('Nm  '))
{
    m_linkGroup = description.get<int32_t>(kLinks);
    // Each layer has them, so the file is damaged without one. Old files say nothing of masks.
    for (const HostID key : { HostID('Vsbl'), HostID('Opct'), HostID('Md  '), HostID('Grup'),
             typeID("fillOpacity"), typeID("layerLocking") })
        description.at(key);
    // A missing side is noticed now, and not when the image is trimmed.
    boundsIn(description);
    if (const Value* text = description.find(kText)) {
        m_text = text->as<Object>();
        checkText(m_text->descriptor);
    }
    // These four live in members or are computed. Left in the description, they would end up among
    // the kept properties as well.
    for (const HostID own : { kID, kSection, kText, kLinks })
        description.erase(own);
    for (const Entry& entry : description.entries())
        merge(entry.key, entry.value);
}

// The counterpart of the constructor that takes a description: the kept properties, and beside
// them the four values that it takes out again.
Descriptor Layer::describe() const
{
    Descriptor description = kept();
    description.put(kID, readID());
    description.put(kSection, static_cast<int32_t>(m_section));
    description.put(kLinks, m_linkGroup);
    // A script may have written something of that name, which is no text.
    description.erase(kText);
    if (m_text)
        description.put(kText, *m_text);
    return description;
}

// Each row has a key, a reader and a writer, either of which may be missing. The table is local
// because typeID is to be called on first use and not while the program loads; being static, it
// outlives the span that is returned.
std::span<const Element::Rule> Layer::rules() const
{
    static const Rule rules[] = {
        { 'LyrI', reading<&Layer::readID> },
        { 'ItmI', reading<&Layer::readPosition> },
        { 'Bckg', reading<&Layer::readIsBackground> },
        { typeID("layerSection"), reading<&Layer::readSection> },
        { typeID("layerKind"), reading<&Layer::readKind> },
        { typeID("bounds"), reading<&Layer::readBounds>, writing<&Layer::writeBounds> },
        { typeID("boundsNoEffects"), reading<&Layer::readBounds> },
        { 'Txt ', reading<&Layer::readText> },
        { 'LnkL', reading<&Layer::readLinks> },
        { typeID("channelRestrictions"), reading<&Layer::readEnabledChannels> },
        { 'Opct', nullptr, writing<&Layer::writeOpacity> },
        { 'Md  ', nullptr, writing<&Layer::writeBlendMode> },
        { typeID(kShares[0]), nullptr, writing<&Layer::writeShare<0>> },
        { typeID(kShares[1]), nullptr, writing<&Layer::writeShare<1>> },
        { typeID(kShares[2]), nullptr, writing<&Layer::writeShare<2>> },
        { typeID(kShares[3]), nullptr, writing<&Layer::writeShare<3>> },
    };
    return rules;
}

// Counted from 1 at the bottom of the whole list, with the background and both entries of a group
// included.
Value Layer::readPosition() const
{
    return static_cast<int32_t>(m_list.positionOf(*this) + 1);
}

Value Layer::readSection() const
{
    // In the order of Section, which is the index.
    static const HostID names[] = { typeID("layerSectionContent"), typeID("layerSectionStart"),
        typeID("layerSectionEnd") };
    return Enumerated { typeID("layerSectionType"), names[static_cast<int>(m_section)] };
}

Value Layer::readKind() const
{
    constexpr int32_t kPixels = 1, kText = 3, kGroup = 7, kGroupEnd = 13;
    if (m_section == Section::Content)
        return m_text ? kText : kPixels;
    return m_section == Section::Start ? kGroup : kGroupEnd;
}

// For the start of a group this is the union over the layers in it, at any depth. The end of a
// group has no contents and answers with an empty rectangle.
Value Layer::readBounds() const
{
    Rectangle bounds;
    for (const Layer* layer : m_list.contentsOf(*this))
        bounds = bounds.withContentOf(layer->bounds());
    return toBounds(bounds);
}

Rectangle Layer::bounds() const
{
    if (isBackground())
        return m_list.document().canvas();
    return boundsIn(kept());
}

// Without bounds the result is an empty rectangle. If there are bounds, all four sides are asked
// for.
Rectangle Layer::boundsIn(const Descriptor& description)
{
    const auto* bounds = description.getIf<Object>(typeID("bounds"));
    if (!bounds)
        return {};
    const auto at = [&](HostID side) { return bounds->descriptor.get<UnitDouble>(side).value; };
    return { at('Left'), at('Top '), at('Rght'), at('Btom') };
}

void Layer::putBounds(Descriptor& description, const Rectangle& bounds)
{
    description.put(typeID("bounds"), toBounds(bounds));
}

// An empty rectangle is replaced by the default one, so that no position remains of something that
// covers nothing.
void Layer::setBounds(const Rectangle& bounds)
{
    if (!isBackground())
        keep(typeID("bounds"), toBounds(bounds.isEmpty() ? Rectangle {} : bounds));
}

void Layer::writeBounds(const Value& value)
{
    // Wrapped into a descriptor, the value is read by boundsIn in the same way as one from a file.
    setBounds(boundsIn({ { typeID("bounds"), value.as<Object>() } }));
}

// A property that the description lacks keeps its present value; it is not dropped.
void Layer::takeBack(const Descriptor& description, std::initializer_list<HostID> properties)
{
    for (const HostID key : properties) {
        if (const Value* value = description.find(key))
            keep(key, *value);
    }
}

// Only the upper left corner of the wanted rectangle counts, not its size: from left 10 to left 30
// everything shifts by 20. Going through transform takes the text along. The background stays, and
// so does a layer without bounds.
void Layer::moveTo(const Rectangle& wanted)
{
    const Rectangle now = bounds();
    if (!isBackground() && !now.isEmpty() && !wanted.isEmpty())
        transform(Mapping::moving(wanted.left - now.left, wanted.top - now.top), 1);
}

// An adjustment or a smart object counts as something even if it has no bounds.
bool Layer::isEmpty() const
{
    return !m_text && !kept().has('Adjs') && !isSmartObject() && bounds().isEmpty();
}

// The bounds and the text have to change together, or the text would no longer lie where the
// bounds say.
void Layer::transform(const Mapping& mapping, double growth)
{
    setBounds(mapping(bounds()));
    if (!m_text)
        return;
    remember(m_text);
    transformText(m_text->descriptor, mapping, growth);
}

// A layer without company has no such property at all, rather than an empty list.
std::optional<Value> Layer::readLinks() const
{
    List links;
    for (const Layer* other : m_list.linkedWith(*this))
        links.items.push_back(other->readID());
    return links.items.empty() ? std::nullopt : std::optional<Value>(std::move(links));
}

// Restrictions that were written come first. Otherwise all channels of the document's mode are
// enabled; a mode that is not in the table gives an empty list.
Value Layer::readEnabledChannels() const
{
    if (const Value* restrictions = kept().find(typeID("channelRestrictions")))
        return *restrictions;
    static const std::pair<HostID, std::vector<HostID>> modes[] = {
        { 'RGBC', { 'Rd  ', 'Grn ', 'Bl  ' } },
        { 'ECMY', { 'Cyn ', 'Mgnt', 'Yllw', 'Blck' } },
        { 'LbCl', { 'Lght', 'A   ', 'B   ' } },
    };
    List channels;
    for (const auto& [mode, codes] : modes) {
        for (const HostID code : codes) {
            if (m_list.document().read('Md  ')->as<Enumerated>().value == mode)
                channels.items.push_back(Enumerated { 'Chnl', code });
        }
    }
    return channels;
}

void Layer::writeOpacity(const Value& value)
{
    // Converted before the background is released, so that a value of the wrong kind is noticed
    // while the layer is still unchanged.
    const int32_t opacity = toByte(value);
    m_list.releaseBackground(*this);
    keep('Opct', opacity);
}

namespace {

bool isBlendMode(HostID mode)
{
    static const HostID modes[] = { typeID("passThrough"), 'Nrml', 'Dslv', 'Drkn', 'Mltp', 'CBrn',
        typeID("linearBurn"), 'Lghn', 'Scrn', 'CDdg', typeID("linearDodge"), 'Ovrl', 'SftL', 'HrdL',
        typeID("vividLight"), typeID("linearLight"), typeID("pinLight"), 'Dfrn', 'Xclu', 'H   ', 'Strt',
        'Clr ', 'Lmns', 'Bhnd', 'Clar', typeID("hardMix"), typeID("lighterColor"), typeID("darkerColor"),
        typeID("blendSubtraction"), typeID("blendDivide") };
    return std::ranges::find(modes, mode) != std::end(modes);
}

}

// An unknown mode is refused before anything changes. As with the opacity, writing a mode to the
// background makes an ordinary layer of it, even if the mode is the one it had.
void Layer::writeBlendMode(const Value& value)
{
    const HostID mode = value.as<Enumerated>().value;
    if (!isBlendMode(mode))
        throw Refusal { kBadParameter, u"There is no blend mode " + quoted(mode) + u"." };
    merge('Md  ', value);
    m_list.releaseBackground(*this);
}

// The index is a template argument because a writer is given the value only and not the key. It
// has to match the row in kShares.
template <int index> void Layer::writeShare(const Value& value)
{
    keep(typeID(kShares[index]), toByte(value));
}

void Layer::copyFrom(const Layer& other)
{
    keepAll(other.kept());
    // The background keeps no bounds that count, so its copy is given the canvas explicitly.
    setBounds(other.bounds());
    remember(m_text);
    m_text = other.m_text;
}

// The text is put together in a local copy, and its area is computed from that. If completing or
// measuring it fails, the layer still has its old text and bounds. Keys that were not sent keep
// their values from the present text.
void Layer::writeText(const Value& value)
{
    const auto& sent = value.as<Object>();
    Object text = m_text ? *m_text : Object { 'TxLr', {} };
    text.descriptor.merge(sent.descriptor);
    completeText(text.descriptor, m_list.document());
    setBounds(areaOfText(text.descriptor, m_list.document()));
    remember(m_text);
    m_text = std::move(text);
}

// There must be a text, so ask isText first.
Value Layer::textColor() const
{
    return colorOfText(m_text->descriptor);
}

void Layer::setContent(Object content)
{
    // Clears a text, a smart object or an earlier fill, so that a layer has one kind of content at
    // a time.
    rasterize();
    keep('Adjs', List { { std::move(content) } });
    // A fill needs an area to cover and takes the whole canvas if it has none. An adjustment is
    // left without bounds. The question works only after the content has been kept.
    if (!isAdjustment() && bounds().isEmpty())
        setBounds(m_list.document().canvas());
}

bool Layer::isAdjustment() const
{
    static const HostID fills[] = { typeID("solidColorLayer"), typeID("gradientLayer"),
        typeID("patternLayer") };
    const auto* list = kept().getIf<List>('Adjs');
    // Without a list, or if its first item is no object, the layer is not an adjustment.
    const auto* content = list && !list->items.empty() ? std::get_if<Object>(&list->items.front()) : nullptr;
    return content && std::ranges::find(fills, content->classID) == std::end(fills);
}

void Layer::becomeSmartObject()
{
    // This also drops an old mark of a smart object, so it has to come before the new one is kept.
    rasterize();
    keep(typeID("smartObject"), Object { typeID("smartObject"), {} });
}

bool Layer::isSmartObject() const
{
    return kept().has(typeID("smartObject"));
}

// The bounds stay as they are: the pixels cover what the text or the fill covered.
void Layer::rasterize()
{
    drop('Adjs');
    drop(typeID("smartObject"));
    if (!m_text)
        return;
    remember(m_text);
    m_text.reset();
}

// A property that is missing, or is no boolean, counts as no mask.
bool Layer::hasMask(Mask mask) const
{
    const bool* isThere = kept().getIf<bool>(typeID(kMasks[static_cast<int>(mask)].presence));
    return isThere && *isThere;
}

void Layer::addMask(Mask mask)
{
    const auto& [presence, density, feather] = kMasks[static_cast<int>(mask)];
    keep(typeID(presence), true);
    keep(typeID(density), 255);
    keep(typeID(feather), UnitDouble { '#Pxl', 0 });
}

// The presence stays as false, as in a new layer, while density and feather vanish until addMask
// sets them again.
void Layer::removeMask(Mask mask)
{
    const auto& [presence, density, feather] = kMasks[static_cast<int>(mask)];
    keep(typeID(presence), false);
    drop(typeID(density));
    drop(typeID(feather));
}

void Layer::takeIn(const Layer& other)
{
    rasterize();
    // For the background this changes nothing, as it covers the canvas already.
    setBounds(bounds().withContentOf(other.bounds()));
}

void Layer::setLinkGroup(int group)
{
    remember(m_linkGroup);
    m_linkGroup = group;
}

}
