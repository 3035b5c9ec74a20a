#include "standins/host/model/comp_list.h"

#include "standins/host/model/layer_list.h"
#include "standins/host/model/type_ids.h"

namespace host {

Comp::Comp(const CompList& list, uint32_t id, const Descriptor& description, List layers)
    : Element(id)
    , m_list(list)
    , m_layers(std::move(layers))
{
    keep('Ttl ', u"Layer Comp");
    keep(typeID("useVisibility"), true);
    keep(typeID("usePosition"), false);
    keep(typeID("useAppearance"), false);
    writeAll(description);
    // A missing side is noticed now, and not when the image is trimmed.
    for (const Value& layer : m_layers.items)
        Layer::boundsIn(layer.as<Object>().descriptor);
}

Comp::Comp(const CompList& list, const Comp& source)
    : Element(source.id())
    , m_list(list)
    , m_layers(source.m_layers)
{
    keepAll(source.kept());
}

std::span<const Element::Rule> Comp::rules() const
{
    static constexpr Rule rules[] = {
        { 'Idnt', reading<&Comp::readID>, writing<&Comp::leaveAsItIs> },
        { 'ItmI', reading<&Comp::readPosition>, writing<&Comp::leaveAsItIs> },
        { 'fsel', reading<&Comp::readIsCurrent>, writing<&Comp::leaveAsItIs> },
    };
    return rules;
}

Value Comp::readPosition() const
{
    return static_cast<int32_t>(m_list.positionOf(*this) + 1);
}

Value Comp::readIsCurrent() const
{
    return m_list.current() == this;
}

void Comp::capture(const LayerList& layers)
{
    remember(m_layers);
    m_layers = layers.describe().get<List>('Lyr ');
}

void Comp::applyTo(LayerList& layers) const
{
    const auto uses = [this](const char* what) { return kept().get<bool>(typeID(what)); };
    for (const Value& item : m_layers.items) {
        const Descriptor& former = item.as<Object>().descriptor;
        // It may have been deleted since.
        Layer* layer = layers.findByID(former.get<int32_t>('LyrI'));
        if (!layer)
            continue;
        if (uses("useVisibility"))
            layer->takeBack(former, { 'Vsbl' });
        if (uses("useAppearance"))
            layer->takeBack(former, { 'Opct', 'Md  ', typeID("fillOpacity") });
        if (uses("usePosition"))
            layer->moveTo(Layer::boundsIn(former));
    }
}

void Comp::changeBounds(const std::function<Rectangle(const Rectangle&)>& change)
{
    remember(m_layers);
    for (Value& item : m_layers.items) {
        Object layer = item.as<Object>();
        if (const Rectangle bounds = Layer::boundsIn(layer.descriptor); !bounds.isEmpty())
            Layer::putBounds(layer.descriptor, change(bounds));
        item = std::move(layer);
    }
}

Comp& CompList::add(const Descriptor& description, const LayerList& layers)
{
    Comp& comp = insert(0, std::make_shared<Comp>(*this, takeID(), description));
    comp.capture(layers);
    setCurrent(&comp);
    return comp;
}

void CompList::remove(const Comp& comp)
{
    const std::size_t position = positionOf(comp);
    erase(position, position + 1);
    if (current() == &comp)
        setCurrent(nullptr);
}

void CompList::apply(Comp& comp, LayerList& layers)
{
    comp.applyTo(layers);
    setCurrent(&comp);
}

void CompList::copyFrom(const CompList& other)
{
    for (std::size_t position = 0; position < other.size(); ++position) {
        Comp& copy = insert(position, std::make_shared<Comp>(*this, other[position]));
        if (other.current() == &other[position])
            setCurrent(&copy);
    }
}

void CompList::changeBounds(const std::function<Rectangle(const Rectangle&)>& change)
{
    for (const auto& comp : m_elements)
        comp->changeBounds(change);
}

Value CompList::describe() const
{
    static const HostID classID = typeID("compsClass");
    List comps;
    comps.items.reserve(size());
    for (const auto& comp : m_elements)
        comps.items.push_back(Object { classID, comp->readAll() });
    return comps;
}

List CompList::save() const
{
    List comps;
    for (const auto& comp : m_elements) {
        Descriptor description = comp->readAll();
        description.put('Lyr ', comp->layers());
        comps.items.push_back(Object { typeID("compsClass"), std::move(description) });
    }
    return comps;
}

void CompList::restore(const List& comps)
{
    for (const Value& item : comps.items) {
        Descriptor description = item.as<Object>().descriptor;
        List layers = description.get<List>('Lyr ');
        description.erase('Lyr ');
        const uint32_t id = description.get<int32_t>('Idnt');
        Comp& comp = insert(size(), std::make_shared<Comp>(*this, id, description, std::move(layers)));
        if (description.get<bool>('fsel'))
            setCurrent(&comp);
    }
}

}
