#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"
#include <optional>

class CLxDocument;
class CLxSolidColor;
enum class ChannelType;

// Names a channel to the proxies. Only channels that the user has added have an id; a colour of the
// document's mode is known by its position, counted from 1.
struct CLxChannelKey
{
    uint32_t documentID = 0;
    uint32_t channelID = 0;
    uint32_t itemIndex = 0;
    bool byIndex = true;

    friend auto operator<=>(const CLxChannelKey&, const CLxChannelKey&) = default;
};

// What the editor tells about a channel. The index counts from 1.
CLxHostDescriptor getChannelDescriptor(uint32_t documentID, uint32_t index);
bool isComponentChannelDescriptor(const CLxHostDescriptor& channel);

// A channel of a document: one colour of its mode (a component channel), a mask, or a spot colour.
class CLxChannel : public TElementProxy<CLxChannel, CLxChannelKey>, public CLxDocumentObjectBase
{
    using String = VxCore::String;

public:
    static constexpr ClassNumber kClassNumber = 25009;
    static constexpr FourCharID classID = 'cCHn';

    static LiveRef<CLxChannel> fromDescriptor(uint32_t documentID, const CLxHostDescriptor& channel);
    explicit CLxChannel(const Key& key);

    uint32_t getDocumentID() const override { return m_key.documentID; }
    // Position in the document, from 1 on as the editor counts.
    uint32_t getItemIndex() const;
    // Names the channel to an event. The document is not named, so it has to be the active one.
    void putReference(CLxHostReference& reference) const;

    // Position as scripts count, from 0 on.
    int32_t getIndex() const;
    VxCore::Array getHistogram() const;
    String getName() const;
    void setName(const String& name);
    ChannelType getKind() const;
    void setKind(ChannelType kind);
    double getOpacity() const;
    void setOpacity(double percent);
    bool isVisible() const;
    void setVisible(bool isVisible);
    LiveRef<CLxSolidColor> getColor() const;
    void setColor(const CLxSolidColor* color);

    LiveRef<CLxChannel> duplicate(std::optional<CLxDocument*> target);
    // This object stands for no channel any more after either of these.
    void remove();
    void mergeSpotChannel();

private:
    CLxHostDescriptor getDescriptor() const;
    void refuseComponent() const;
};
