/*
 * Gives a layer its starting properties and answers for those that need more than a stored value.
 * The rules tie property keys to member functions: some values are computed on reading, while
 * opacity and blend mode are converted or checked on writing and then kept. Both writers first let
 * the list release the background layer.
 */
#include "standins/host/layer.h"

#include "standins/host/layer_list.h"
#include "standins/host/type_ids.h"
#include <cmath>

namespace host {

Layer::Layer(LayerList& list, uint32_t id, Section section, std::u16string name)
    : Element(id)
    , m_list(list)
    , m_section(section)
{
    keep('Nm  ', std::move(name));
    keep('Vsbl', true);
    keep('Opct', 255);
    // The start entry of a group carries the blend mode of the group, which begins as pass
    // through.
    keep('Md  ', Enumerated { 'BlnM', section == Section::Start ? typeID("passThrough") : 'Nrml' });
}

std::span<const Element::Rule> Layer::rules() const
{
    static const Rule rules[] = {
        { 'LyrI', reading<&Layer::readID> },
        { 'ItmI', reading<&Layer::readPosition> },
        { 'Bckg', reading<&Layer::readIsBackground> },
        { typeID("layerSection"), reading<&Layer::readSection> },
        { 'Opct', nullptr, writing<&Layer::writeOpacity> },
        { 'Md  ', nullptr, writing<&Layer::writeBlendMode> },
    };
    return rules;
}

Value Layer::readPosition() const
{
    // Positions are counted from 0 in the list and from 1 in the answer.
    return static_cast<int32_t>(m_list.positionOf(*this) + 1);
}

Value Layer::readSection() const
{
    // Indexed by the number of the section, so the order has to follow Layer::Section.
    static const HostID names[] = { typeID("layerSectionContent"), typeID("layerSectionStart"),
        typeID("layerSectionEnd") };
    return Enumerated { typeID("layerSectionType"), names[static_cast<int>(m_section)] };
}

void Layer::writeOpacity(const Value& value)
{
    // Sent in percent, read as 0 to 255.
    const double percent = std::clamp(value.as<UnitDouble>().value, 0.0, 100.0);
    m_list.releaseBackground(*this);
    // 50 percent is 127.5 and is kept as 128; anything above 100 percent has been clamped and
    // gives 255.
    keep('Opct', static_cast<int32_t>(std::lround(percent * 255 / 100)));
}

void Layer::writeBlendMode(const Value& value)
{
    const Enumerated mode = value.as<Enumerated>();
    m_list.releaseBackground(*this);
    keep('Md  ', mode);
}

void Layer::makeNormal(uint32_t newID, std::u16string name)
{
    // isBackground compares the ID, so this alone ends the layer's role as background. The new ID
    // must differ from kBackgroundID.
    m_id = newID;
    keep('Nm  ', std::move(name));
}

}
