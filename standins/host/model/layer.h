#pragma once

#include "standins/host/model/element.h"
#include "standins/host/model/mapping.h"

namespace host {

class LayerList;

// One entry of a document's layer list: an art layer, or one of the two entries of a group.
class Layer : public Element
{
public:
    // No other layer ever has this id.
    static constexpr uint32_t kBackgroundID = 1;

    enum class Section { Content, Start, End };

    Layer(LayerList& list, uint32_t id, Section section, std::u16string name);
    // The same layer again, from what describe has told.
    Layer(LayerList& list, Descriptor description);
    Descriptor describe() const;

    bool isBackground() const { return id() == kBackgroundID; }
    Section section() const { return m_section; }
    const std::u16string& name() const { return kept().get<std::u16string>('Nm  '); }

    void setName(std::u16string name) { keep('Nm  ', std::move(name)); }
    bool isVisible() const { return kept().get<bool>('Vsbl'); }
    // Everything but the links.
    void copyFrom(const Layer& other);

    // What its pixels or its text cover. The background layer fills the image.
    Rectangle bounds() const;
    void setBounds(const Rectangle& bounds);
    // From what describe has told.
    static Rectangle boundsIn(const Descriptor& description);
    static void putBounds(Descriptor& description, const Rectangle& bounds);
    void takeBack(const Descriptor& description, std::initializer_list<HostID> properties);
    // Its upper left corner, as it is.
    void moveTo(const Rectangle& bounds);
    // Whether there is nothing on it, be it pixels, a text or an adjustment.
    bool isEmpty() const;
    // Lengths on paper, such as font sizes, grow by a factor of their own.
    void transform(const Mapping& mapping, double growth);

    bool isText() const { return m_text.has_value(); }
    // Of an object of class 'TxLr' only the keys sent change.
    void writeText(const Value& text);
    // Of the first letter.
    Value textColor() const;
    // A fill or an adjustment, by its class.
    void setContent(Object content);
    // Changes what lies below, and has no pixels of its own.
    bool isAdjustment() const;
    // All that was on it is in there now.
    void becomeSmartObject();
    bool isSmartObject() const;
    // Whatever is on it becomes pixels.
    void rasterize();
    // The pixels of another layer go onto this one.
    void takeIn(const Layer& other);

    // A new mask shows everything.
    enum class Mask { User, Vector, Filter };
    bool hasMask(Mask mask) const;
    void addMask(Mask mask);
    void removeMask(Mask mask);

    // Layers with the same number move together; 0 is for those that have no company.
    int linkGroup() const { return m_linkGroup; }
    void setLinkGroup(int group);

private:
    std::span<const Rule> rules() const override;

    Value readID() const { return static_cast<int32_t>(id()); }
    Value readPosition() const;
    Value readIsBackground() const { return isBackground(); }
    Value readSection() const;
    Value readKind() const;
    Value readBounds() const;
    void writeBounds(const Value& value);
    std::optional<Value> readText() const { return m_text; }
    std::optional<Value> readLinks() const;
    Value readEnabledChannels() const;
    void writeOpacity(const Value& value);
    void writeBlendMode(const Value& value);
    template <int index> void writeShare(const Value& value);

    LayerList& m_list;
    Section m_section;
    std::optional<Object> m_text;
    int m_linkGroup = 0;
};

}
