#pragma once

#include "standins/host/model/element.h"
#include "standins/host/model/element_list.h"
#include "standins/host/model/region.h"
#include <functional>

namespace host {

class CompList;
class LayerList;

// What the layers of a document were like when the comp was made, and which part of that counts.
class Comp : public Element
{
public:
    Comp(const CompList& list, uint32_t id, const Descriptor& description, List layers = {});
    // The same comp in another document.
    Comp(const CompList& list, const Comp& source);

    const std::u16string& name() const { return kept().get<std::u16string>('Ttl '); }
    const List& layers() const { return m_layers; }

    void capture(const LayerList& layers);
    void applyTo(LayerList& layers) const;
    void changeBounds(const std::function<Rectangle(const Rectangle&)>& change);

private:
    std::span<const Rule> rules() const override;

    Value readID() const { return static_cast<int32_t>(id()); }
    Value readPosition() const;
    Value readIsCurrent() const;
    // Plug-ins send a comp back as a whole, with all that they have read.
    void leaveAsItIs(const Value&) { }

    const CompList& m_list;
    List m_layers;
};

// The newest one stands first. The current one is that which was captured or applied last.
class CompList : public ElementList<Comp>
{
public:
    CompList()
        : ElementList(701) // Apart from the ids of documents, layers and paths.
    {
    }

    Comp& add(const Descriptor& description, const LayerList& layers);
    void remove(const Comp& comp);
    void apply(Comp& comp, LayerList& layers);
    void copyFrom(const CompList& other);
    // Of the layers as the comps know them, when the image has changed.
    void changeBounds(const std::function<Rectangle(const Rectangle&)>& change);

    // As documents answer it.
    Value describe() const;
    // As files keep it: each comp with its layers.
    List save() const;
    void restore(const List& comps);
};

}
