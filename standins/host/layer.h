#pragma once

#include "standins/host/element.h"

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

    bool isBackground() const { return id() == kBackgroundID; }
    Section section() const { return m_section; }
    const std::u16string& name() const { return kept().get<std::u16string>('Nm  '); }

    // The background layer becomes a layer like any other.
    void makeNormal(uint32_t newID, std::u16string name);

private:
    std::span<const Rule> rules() const override;

    Value readID() const { return static_cast<int32_t>(id()); }
    Value readPosition() const;
    Value readIsBackground() const { return isBackground(); }
    Value readSection() const;
    void writeOpacity(const Value& value);
    void writeBlendMode(const Value& value);

    LayerList& m_list;
    Section m_section;
};

}
