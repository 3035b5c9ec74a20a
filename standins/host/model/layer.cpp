#include "standins/host/model/layer.h"

#include "standins/host/model/document.h"
#include "standins/host/model/type_ids.h"
#include <cmath>

namespace host {

namespace {

// Sent in percent, read as 0 to 255.
constexpr const char* kShares[] = { "fillOpacity", "userMaskDensity", "vectorMaskDensity",
    "filterMaskDensity" };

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
    Descriptor locks;
    for (const char* lock : { "protectTransparency", "protectComposite", "protectPosition", "protectAll" })
        locks.put(typeID(lock), false);
    keep(typeID("layerLocking"), Object { typeID("layerLocking"), std::move(locks) });
}

// Beside the properties that a layer keeps.
constexpr HostID kID = 'LyrI', kSection = 'Sctn', kText = 'Txt ', kLinks = 'LnkL';

Layer::Layer(LayerList& list, Descriptor description)
    : Element(description.get<int32_t>(kID))
    , m_list(list)
    , m_section(Section { description.get<int32_t>(kSection) })
    , m_linkGroup(description.get<int32_t>(kLinks))
{
    if (const Value* text = description.find(kText))
        m_text = *text;
    for (const HostID own : { kID, kSection, kText, kLinks })
        description.erase(own);
    keepAll(description);
}

Descriptor Layer::describe() const
{
    Descriptor description = kept();
    description.put(kID, readID());
    description.put(kSection, static_cast<int32_t>(m_section));
    description.put(kLinks, m_linkGroup);
    if (m_text)
        description.put(kText, *m_text);
    return description;
}

std::span<const Element::Rule> Layer::rules() const
{
    static const Rule rules[] = {
        { 'LyrI', reading<&Layer::readID> },
        { 'ItmI', reading<&Layer::readPosition> },
        { 'Bckg', reading<&Layer::readIsBackground> },
        { typeID("layerSection"), reading<&Layer::readSection> },
        { typeID("layerKind"), reading<&Layer::readKind> },
        { typeID("bounds"), reading<&Layer::readBounds> },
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

Value Layer::readPosition() const
{
    return static_cast<int32_t>(m_list.positionOf(*this) + 1);
}

Value Layer::readSection() const
{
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

// Only the background layer is known to fill the image. Others are as large as somebody has said.
Value Layer::readBounds() const
{
    if (const Value* bounds = kept().find(typeID("bounds")))
        return *bounds;
    return toBounds(isBackground() ? m_list.document().canvas() : Rectangle {});
}

bool Layer::isEmpty() const
{
    return !isBackground() && !m_text && !kept().has(typeID("bounds"));
}

std::optional<Value> Layer::readLinks() const
{
    List links;
    for (std::size_t position = 0; m_linkGroup && position < m_list.size(); ++position) {
        const Layer& other = m_list[position];
        if (&other != this && other.m_linkGroup == m_linkGroup)
            links.items.push_back(other.readID());
    }
    return links.items.empty() ? std::nullopt : std::optional<Value>(std::move(links));
}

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
    const int32_t opacity = toByte(value);
    m_list.releaseBackground(*this);
    keep('Opct', opacity);
}

void Layer::writeBlendMode(const Value& value)
{
    const Enumerated mode = value.as<Enumerated>();
    m_list.releaseBackground(*this);
    keep('Md  ', mode);
}

template <int index> void Layer::writeShare(const Value& value)
{
    keep(typeID(kShares[index]), toByte(value));
}

void Layer::copyFrom(const Layer& other)
{
    keepAll(other.kept());
    if (other.isBackground() && !isBackground())
        keep(typeID("bounds"), other.readBounds());
    setText(other.m_text);
}

void Layer::setText(std::optional<Value> text)
{
    remember(m_text);
    m_text = std::move(text);
}

void Layer::setLinkGroup(int group)
{
    remember(m_linkGroup);
    m_linkGroup = group;
}

}
