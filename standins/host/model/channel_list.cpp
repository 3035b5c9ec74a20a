#include "standins/host/model/channel_list.h"

#include "standins/host/model/document.h"
#include "standins/host/model/text.h"

namespace host {

ChannelList::ChannelList(const Document& document)
    : ElementList(1)
    , m_document(document)
{
}

Rectangle ChannelList::canvas() const
{
    return m_document.canvas();
}

std::size_t ChannelList::countColors() const
{
    return std::ranges::find_if_not(m_elements, &Channel::isComponent) - m_elements.begin();
}

void ChannelList::setColors(const std::vector<const char16_t*>& names)
{
    // Without any, the first channels are taken for them.
    const std::size_t former = countColors();
    erase(0, former ? former : std::min(names.size(), size()));
    for (std::size_t i = 0; i < names.size(); ++i)
        insert(i, std::make_shared<Channel>(*this, takeID(), names[i]));
    setCurrent(&(*this)[0]);
}

void ChannelList::separateColors()
{
    for (std::size_t i = 0, count = countColors(); i < count; ++i) {
        const std::shared_ptr<Channel> color = m_elements[i];
        erase(i, i + 1);
        insert(i, std::make_shared<Channel>(*this, takeID(), color->name(), *color))
            .write('ClrI', Enumerated { 'MskI', 'Spot' });
    }
    setCurrent(&(*this)[0]);
}

template <class Description> Channel& ChannelList::append(const Description& description)
{
    std::u16string name = u"Alpha " + toUtf16(std::to_string(++m_channelsMade));
    return insert(size(), std::make_shared<Channel>(*this, takeID(), std::move(name), description));
}

Channel& ChannelList::add(const Object& description)
{
    Channel& channel = append(description);
    select(channel, Select::Only);
    return channel;
}

Channel& ChannelList::addAside(const Object& description)
{
    return append(description);
}

Channel& ChannelList::addCopy(const Channel& source)
{
    Channel& channel = append(source);
    select(channel, Select::Only);
    return channel;
}

void ChannelList::remove(Channel& channel)
{
    if (size() == 1)
        throw Refusal { kNotAvailable, u"The last channel of a document cannot be deleted." };
    const bool wasCurrent = current() == &channel;
    const std::size_t position = positionOf(channel);
    erase(position, position + 1);
    if (wasCurrent)
        setCurrent(&(*this)[0]);
}

void ChannelList::select(Channel& channel, Select how)
{
    if (how == Select::Only)
        m_targets.clear();
    m_targets.push_back(channel.id());
    setCurrent(&channel);
}

namespace {

List describe(const Region& mask)
{
    List parts;
    for (const auto& [left, top, right, bottom] : mask.parts()) {
        parts.items.push_back(
            Object { 'Rctn', { { 'Left', left }, { 'Top ', top }, { 'Rght', right }, { 'Btom', bottom } } });
    }
    return parts;
}

Region toRegion(const List& parts)
{
    Region region;
    for (const Value& item : parts.items) {
        const Descriptor& sides = item.as<Object>().descriptor;
        region.add(Region({ sides.get<double>('Left'), sides.get<double>('Top '), sides.get<double>('Rght'),
            sides.get<double>('Btom') }));
    }
    return region;
}

}

List ChannelList::save() const
{
    List channels;
    for (const auto& channel : m_elements) {
        if (channel->isComponent())
            continue;
        channels.items.push_back(Object { 'Chnl',
            { { 'Nm  ', channel->name() }, { 'Vsbl', channel->isVisible() },
                { 'AChn', *channel->read('AChn') }, { 'Msk ', describe(channel->mask()) } } });
    }
    return channels;
}

void ChannelList::restore(const List& channels)
{
    if (!channels.items.empty())
        erase(countColors(), size());
    for (const Value& item : channels.items) {
        Object description = item.as<Object>();
        const Region mask = toRegion(description.descriptor.get<List>('Msk '));
        description.descriptor.erase('Msk ');
        add(description).setMask(mask);
    }
    m_targets.clear();
    setCurrent(m_elements.empty() ? nullptr : m_elements.front().get());
}

template <class Predicate> Value ChannelList::references(Predicate isMeant) const
{
    List list;
    for (std::size_t i = 0; i < size(); ++i) {
        if (isMeant((*this)[i]))
            list.items.push_back(Reference { ReferenceItem::byIndex('Chnl', i + 1) });
    }
    return list;
}

Value ChannelList::targets() const
{
    const auto isTarget = [this](const Channel& channel) {
        return std::ranges::find(m_targets, channel.id()) != m_targets.end();
    };
    // Without a channel that was chosen, painting goes to the colours, or to all when there are none.
    const bool isAnyThere =
        std::ranges::any_of(m_elements, [&](const auto& channel) { return isTarget(*channel); });
    if (isAnyThere)
        return references(isTarget);
    const bool hasColors = countColors() > 0;
    return references([&](const Channel& channel) { return !hasColors || channel.isComponent(); });
}

Value ChannelList::visible() const
{
    return references([](const Channel& channel) { return channel.isVisible(); });
}

}
