#pragma once

#include "standins/host/model/element.h"
#include "standins/host/model/region.h"

namespace host {

class ChannelList;

// A colour of the document's mode, or a channel that was added: a mask or a spot colour. Only an added one
// has options and, for the outside, an id.
class Channel : public Element
{
public:
    // A colour of the mode.
    Channel(const ChannelList& list, uint32_t id, std::u16string name);
    // An added channel, as the event that makes it describes it. Whatever is missing has a default.
    Channel(const ChannelList& list, uint32_t id, std::u16string name, const Object& description);
    // A copy, which is always an added channel.
    Channel(const ChannelList& list, uint32_t id, std::u16string name, const Channel& source);

    const std::u16string& name() const { return kept().get<std::u16string>('ChnN'); }
    bool isComponent() const { return !kept().has('AChn'); }
    bool isVisible() const { return kept().get<bool>('Vsbl'); }

    // Only the keys sent change.
    void describe(const Object& description);

    // What the channel lets through when it is used as a mask: where it is white, as a new image is.
    Region mask() const;
    Value histogram() const;
    void setMask(Region mask);

private:
    std::span<const Rule> rules() const override;

    std::optional<Value> readID() const;
    Value readPosition() const;
    void writeName(const Value& value) { keep('ChnN', value.as<std::u16string>()); }
    void writeOpacity(const Value& value);
    void writeKind(const Value& value) { keepOption('ClrI', value.as<Enumerated>()); }
    void writeColor(const Value& value) { keepOption('Clr ', value.as<Object>()); }
    void keepOption(HostID key, Value value);

    const ChannelList& m_list;
    Region m_mask;
};

}
