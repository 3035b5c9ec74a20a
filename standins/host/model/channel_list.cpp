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

void ChannelList::setMode(HostID mode)
{
    static const struct
    {
        HostID mode;
        std::vector<const char16_t*> colors;
    } kModes[] = {
        { 'GryX', { u"Gray" } },
        { 'RGBC', { u"Red", u"Green", u"Blue" } },
        { 'ECMY', { u"Cyan", u"Magenta", u"Yellow", u"Black" } },
        { 'LbCl', { u"Lightness", u"a", u"b" } },
        { 'Btmp', { u"Bitmap" } },
        { 'Indl', { u"Index" } },
        { 'Dtn ', { u"Duotone" } },
    };
    const auto row = std::ranges::find(kModes, mode, &std::remove_reference_t<decltype(kModes[0])>::mode);
    // A document of many channels keeps those that it has.
    if (row == std::end(kModes))
        return;

    const auto firstAdded = std::ranges::find_if_not(m_elements, &Channel::isComponent);
    erase(0, firstAdded - m_elements.begin());
    for (std::size_t i = 0; i < row->colors.size(); ++i)
        insert(i, std::make_shared<Channel>(*this, takeID(), row->colors[i]));
    setCurrent(&(*this)[0]);
}

template <class Description> Channel& ChannelList::append(const Description& description)
{
    std::u16string name = u"Alpha " + toUtf16(std::to_string(++m_channelsMade));
    Channel& channel =
        insert(size(), std::make_shared<Channel>(*this, takeID(), std::move(name), description));
    select(channel, Select::Only);
    return channel;
}

Channel& ChannelList::add(const Object& description)
{
    return append(description);
}

Channel& ChannelList::addCopy(const Channel& source)
{
    return append(source);
}

void ChannelList::remove(Channel& channel)
{
    if (size() == 1)
        throw Refusal { kNotAvailable, u"The last channel of a document cannot be deleted." };
    const std::size_t position = positionOf(channel);
    erase(position, position + 1);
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
    // Without a channel that was chosen, painting goes to the colours.
    const bool isAnyThere =
        std::ranges::any_of(m_elements, [&](const auto& channel) { return isTarget(*channel); });
    return isAnyThere ? references(isTarget)
                      : references([](const Channel& channel) { return channel.isComponent(); });
}

Value ChannelList::visible() const
{
    return references([](const Channel& channel) { return channel.isVisible(); });
}

}
