/*
 * Reads which channels are targeted or visible as lists of positions, and puts such lists back by
 * playing events. Both readers ask the current layer of the current document for a list of
 * references and take the index from each. An empty list selects nothing new, but hides every
 * channel when it is set as the visible ones.
 */
#include "hostactions/target_channels.h"

#include "hostactions/events.h"
#include "hostactions/host_list.h"
#include "hostactions/targets.h"

namespace {

CLxHostReference channelAt(uint32_t index)
{
    CLxHostReference channel;
    channel.putIndex('Chnl', index);
    return channel;
}

ChannelIndices readChannelIndexList(TypeID key)
{
    CLxHostReference reference;
    reference.putPropertyKey(key);
    reference.putTarget('Lyr ');
    reference.putTarget('Dcmn');
    CLxHostDescriptor answer;
    getHostObject(reference, answer);
    CLxHostList list;
    answer.getList(key, list);

    ChannelIndices channels(list.getCount());
    for (uint32_t i = 0; i < channels.size(); ++i) {
        CLxHostReference channel;
        list.getReference(i, channel);
        channels[i] = channel.getIndex();
    }
    return channels;
}

}

ChannelIndices readTargetChannels()
{
    return readChannelIndexList("targetChannels");
}

ChannelIndices readVisibleChannels()
{
    return readChannelIndexList("visibleChannels");
}

void selectChannels(const ChannelIndices& channels)
{
    for (const uint32_t& channel : channels) {
        CLxHostDescriptor arguments = argumentsFor(channelAt(channel));
        if (&channel != &channels.front())
            arguments.putBoolean('Extd', true);
        playEvent('slct', arguments);
    }
}

void setVisibleChannels(const ChannelIndices& channels)
{
    const auto play = [](HostID event, uint32_t channel) {
        playEvent(event, argumentsFor(channelAt(channel)));
    };
    const auto count = static_cast<uint32_t>(CLxActionUtils().getInteger(CurrentTarget('Dcmn'), 'NmbO'));
    uint32_t next = 1;
    // Hides the positions not yet dealt with, up to the given one. With 4 channels and 2 and 3
    // wanted: shows 2, hides 1, shows 3, hides 4.
    const auto hideUpTo = [&](uint32_t last) {
        for (; next <= std::min(last, count); ++next)
            play('Hd  ', next);
    };
    for (const uint32_t channel : channels) {
        // Comes before the hiding, so that a wanted channel is already visible by then.
        play('Shw ', channel);
        hideUpTo(channel - 1);
        next = channel + 1;
    }
    hideUpTo(count);
}
