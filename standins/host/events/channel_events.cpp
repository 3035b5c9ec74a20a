#include "standins/host/events/events.h"

namespace host {

namespace {

void makeChannel(Model& model, Event& event)
{
    model.activeDocument().channels().add(event.arguments.get<Object>('Nw  '));
}

void selectChannel(Model& model, Event& event)
{
    const bool* extends = event.arguments.getIf<bool>('Extd');
    model.documentAround(event.target())
        .channels()
        .select(model.channel(event.target()),
            extends && *extends ? ChannelList::Select::Too : ChannelList::Select::Only);
}

void setChannel(Model& model, Event& event)
{
    Channel& channel = model.channel(event.target());
    // The selection can be kept in a channel.
    if (const auto* source = event.arguments.getIf<Reference>('T   '))
        return channel.setMask(model.mask(*source));
    channel.describe(event.arguments.get<Object>('T   '));
}

void duplicateChannel(Model& model, Event& event)
{
    const Channel& source = model.channel(event.target());
    const auto* target = event.arguments.getIf<Reference>('T   ');
    Document& document = target ? model.document(*target) : model.documentAround(event.target());
    document.channels().addCopy(source);
}

void deleteChannel(Model& model, Event& event)
{
    Document& document = model.documentAround(event.target());
    Channel& channel = model.channel(event.target());
    const bool wasColor = channel.isComponent();
    document.channels().remove(channel);
    // No other mode can do without one of its colours.
    if (wasColor)
        document.setMode('Mlth');
}

// Its colour goes into the colour channels.
void mergeSpotChannel(Model& model, Event&)
{
    ChannelList& channels = model.activeDocument().channels();
    if (channels.current()->isComponent())
        throw Refusal { kNotAvailable, u"A colour of the mode cannot be merged." };
    channels.remove(*channels.current());
}

}

std::span<const EventRow> channelEvents()
{
    static constexpr EventRow rows[] = {
        { 'Mk  ', 'Chnl', makeChannel },
        { 'Mk  ', 'SCch', makeChannel },
        { 'slct', 'Chnl', selectChannel },
        { 'setd', 'Chnl', setChannel },
        { 'Dplc', 'Chnl', duplicateChannel },
        { 'Dlt ', 'Chnl', deleteChannel },
        { 'MSpt', 0, mergeSpotChannel },
    };
    return rows;
}

}
