#pragma once

#include "standins/host/model/channel.h"
#include "standins/host/model/element_list.h"

namespace host {

class Document;

// The channels of a document: the colours of its mode, then those that were added. Painting goes to one or
// more of them, the targets.
class ChannelList : public ElementList<Channel>
{
public:
    explicit ChannelList(const Document& document);

    // The image that the channels belong to.
    Rectangle canvas() const;

    // Replaces the colours by those of another mode.
    void setColors(const std::vector<const char16_t*>& names);
    // Each colour becomes a spot colour, for a mode without any of its own.
    void separateColors();

    // A new channel comes after all existing ones and becomes the only target.
    Channel& add(const Object& description);
    Channel& addCopy(const Channel& source);
    // The targets stay.
    Channel& addAside(const Object& description);
    // The last channel of a document is refused.
    void remove(Channel& channel);

    enum class Select { Only, Too };
    void select(Channel& channel, Select how);

    // As references by index.
    Value targets() const;
    Value visible() const;

    // Those that were added, as files keep them.
    List save() const;
    // In place of those that there are. Painting goes to the colours then.
    void restore(const List& channels);

private:
    // They come before the added ones.
    std::size_t countColors() const;
    template <class Predicate> Value references(Predicate isMeant) const;
    template <class Description> Channel& append(const Description& description);

    const Document& m_document;
    // Ids, since the history may take a channel away.
    std::vector<uint32_t> m_targets;
    int m_channelsMade = 0;
};

}
