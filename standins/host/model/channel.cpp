#include "standins/host/model/channel.h"

#include "standins/host/model/channel_list.h"
#include <cmath>

namespace host {

Channel::Channel(const ChannelList& list, uint32_t id, std::u16string name)
    : Element(id)
    , m_list(list)
{
    keep('ChnN', std::move(name));
    keep('Vsbl', true);
}

Channel::Channel(const ChannelList& list, uint32_t id, std::u16string name, const Object& description)
    : Channel(list, id, std::move(name))
{
    static const Object red { 'RGBC', { { 'Rd  ', 255.0 }, { 'Grn ', 0.0 }, { 'Bl  ', 0.0 } } };
    keep('AChn',
        Object { 'AChn', { { 'ClrI', Enumerated { 'MskI', 'MskA' } }, { 'Opct', 50 }, { 'Clr ', red } } });
    describe(description);
}

Channel::Channel(const ChannelList& list, uint32_t id, std::u16string name, const Channel& source)
    : Channel(list, id, std::move(name), Object { 'Chnl', {} })
{
    m_mask = source.mask();
    if (!source.isComponent())
        keep('AChn', source.kept().at('AChn'));
}

std::span<const Element::Rule> Channel::rules() const
{
    static constexpr Rule rules[] = {
        { 'ItmI', reading<&Channel::readPosition> },
        { 'Idnt', reading<&Channel::readID> },
        { 'Hstg', reading<&Channel::histogram> },
        { 'Nm  ', nullptr, writing<&Channel::writeName> },
        { 'Opct', nullptr, writing<&Channel::writeOpacity> },
        { 'ClrI', nullptr, writing<&Channel::writeKind> },
        { 'Clr ', nullptr, writing<&Channel::writeColor> },
    };
    return rules;
}

std::optional<Value> Channel::readID() const
{
    return isComponent() ? std::nullopt : std::optional<Value>(static_cast<int32_t>(id()));
}

Value Channel::readPosition() const
{
    return static_cast<int32_t>(m_list.positionOf(*this) + 1);
}

Value Channel::histogram() const
{
    constexpr int kLevels = 256;
    const auto all = static_cast<int32_t>(m_list.canvas().area());
    const auto white = static_cast<int32_t>(mask().area());
    List histogram { std::vector<Value>(kLevels, 0) };
    histogram.items.front() = all - white;
    histogram.items.back() = white;
    return histogram;
}

void Channel::keepOption(HostID key, Value value)
{
    if (isComponent())
        throw Refusal { kNotAvailable, u"A colour of the mode has no options." };
    Object options = kept().get<Object>('AChn');
    options.descriptor.put(key, std::move(value));
    keep('AChn', std::move(options));
}

void Channel::writeOpacity(const Value& value)
{
    const auto* percent = std::get_if<UnitDouble>(&value);
    keepOption('Opct', percent ? static_cast<int32_t>(std::lround(percent->value)) : value.as<int32_t>());
}

void Channel::describe(const Object& description)
{
    // A spot colour is a class of its own rather than a kind.
    if (description.classID == 'SCch')
        keepOption('ClrI', Enumerated { 'MskI', 'Spot' });
    writeAll(description.descriptor);
}

Region Channel::mask() const
{
    return isComponent() ? Region(m_list.canvas()) : m_mask;
}

void Channel::setMask(Region mask)
{
    remember(m_mask);
    m_mask = std::move(mask);
}

}
