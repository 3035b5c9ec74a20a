/*
 * Finds what a reference names, then reads or writes it. get and set both go through locate, which
 * splits a reference into its leading properties and the thing behind them. For a thing, element
 * looks up its class in one table and calls the finder that stands there. Most finders take the
 * first item as the thing and search the further items for its document, falling back to the
 * active one. What cannot be found ends in a Refusal, except a property that get misses.
 */
#include "standins/host/model/model.h"

#include "standins/host/model/type_ids.h"
#include <ranges>

namespace host {

namespace {

// Ties a class to the function that finds its objects. The finders capture nothing, so plain
// function pointers will do.
struct ElementClass
{
    HostID classID;
    Element& (*find)(Model&, Model::Items);
};

std::span<const ElementClass> elementClasses()
{
    // Filled at the first call, since some classes get their number from typeID while the program
    // runs. A class that is to be reachable by reference needs a row here.
    static const ElementClass classes[] = {
        { 'capp', [](Model& model, Model::Items) -> Element& { return model.application; } },
        { 'Dcmn', [](Model& model, Model::Items items) -> Element& { return model.document(items); } },
        { 'Lyr ', [](Model& model, Model::Items items) -> Element& { return model.layer(items); } },
        { 'BckL', [](Model& model, Model::Items items) -> Element& { return model.layer(items); } },
        { 'TxLr', [](Model& model, Model::Items items) -> Element& { return model.layer(items); } },
        { 'Chnl', [](Model& model, Model::Items items) -> Element& { return model.channel(items); } },
        { 'Path', [](Model& model, Model::Items items) -> Element& { return model.path(items); } },
        { 'Gd  ',
            [](Model& model, Model::Items items) -> Element& {
                return model.documentAround(items).guides().find(firstOf(items));
            } },
        { 'HstS',
            [](Model& model, Model::Items items) -> Element& {
                return model.documentAround(items).history().find(firstOf(items));
            } },
        { typeID("compsClass"),
            [](Model& model, Model::Items items) -> Element& {
                return model.documentAround(items).comps().find(firstOf(items));
            } },
    };
    return classes;
}

}

Document& Model::activeDocument() const
{
    if (Document* active = documents.current())
        return *active;
    throw Refusal { kNoSuchObject, u"No document is open." };
}

Element& Model::element(Items items)
{
    // The first item alone decides the class; those behind it only say where to look.
    const HostID classID = firstOf(items).classID;
    for (const ElementClass& row : elementClasses()) {
        if (row.classID == classID)
            return row.find(*this, items);
    }
    throw Refusal { kNoSuchObject, u"The editor has no objects of class " + quoted(classID) + u"." };
}

Document& Model::document(Items items)
{
    return documents.find(firstOf(items));
}

Layer& Model::layer(Items items)
{
    const LayerList& layers = documentAround(items).layers();
    return firstOf(items).isBackgroundLayer() ? layers.background() : layers.find(firstOf(items));
}

Channel& Model::channel(Items items)
{
    return documentAround(items).channels().find(firstOf(items));
}

Path& Model::path(Items items)
{
    return documentAround(items).paths().find(firstOf(items));
}

Region Model::mask(Items items)
{
    if (firstOf(items).classID == 'Path')
        return path(items).area(documentAround(items));
    // Any property stands for the selection here, whichever it is; what is neither a path nor a
    // property is looked up as a channel.
    return firstOf(items).isProperty() ? documentAround(items).selection() : channel(items).mask();
}

Document& Model::documentAround(Items items)
{
    // The first item is the thing itself, so the search starts at the second. Of several documents
    // the innermost counts.
    for (const ReferenceItem& item : items | std::views::drop(1)) {
        if (item.classID == 'Dcmn')
            return documents.find(item);
    }
    return activeDocument();
}

// The place holds a view of the reference's items, so the reference must outlive it.
Model::Place Model::locate(const Reference& reference)
{
    const Items items = reference;
    // Properties come first in a reference; the first item that is not one is the thing they
    // belong to.
    const auto thing = std::ranges::find_if_not(items, &ReferenceItem::isProperty);
    const Items properties = items.first(thing - items.begin());
    // Asked of a layer, yet the same for all layers of a document.
    static const HostID channels[] = { typeID("targetChannels"), typeID("visibleChannels") };
    // The outermost property decides, and this has to come before the thing is looked up, or the
    // layer would be asked instead of its document.
    if (!properties.empty() && std::ranges::find(channels, properties.back().value) != std::end(channels))
        return { documentAround(items), properties };
    if (thing != items.end())
        return { element(items.subspan(properties.size())), properties };
    if (properties.empty())
        throw Refusal { kBadParameter, u"The reference is empty." };
    // The class of a lone property tells whose it is.
    const HostID owner = properties.back().classID;
    if (owner == 'Clr ' || owner == 'capp')
        return { application, properties };
    return { activeDocument(), properties };
}

Descriptor Model::get(const Reference& reference)
{
    const auto [element, properties] = locate(reference);
    if (properties.empty())
        return element.readAll();

    // Properties are walked from the outermost inwards. Of a, b, c, the element is asked for c,
    // then b is looked up in it and a in that. As soon as one is missing or its holder is no
    // object, the walk ends without a value.
    std::optional<Value> value = element.read(properties.back().value);
    for (std::size_t inner = properties.size() - 1; value && inner > 0; --inner) {
        const auto* object = std::get_if<Object>(&*value);
        const Value* found = object ? object->descriptor.find(properties[inner - 1].value) : nullptr;
        // The optional copies what was found before the assignment replaces the object that holds
        // it.
        value = found ? std::optional(*found) : std::nullopt;
    }
    Descriptor answer;
    // The answer carries the key of the innermost property, the one that was asked for.
    if (value)
        answer.put(properties.front().value, *std::move(value));
    return answer;
}

void Model::set(const Reference& reference, const Value& value)
{
    const auto [element, properties] = locate(reference);
    if (properties.size() > 1)
        throw Refusal { kNotAvailable, u"A property inside another one cannot be set." };
    if (!properties.empty())
        return element.write(properties.front().value, value);
    // With no property named, the value must be an object, whose entries are written to the thing.
    element.writeAll(value.as<Object>().descriptor);
}

}
