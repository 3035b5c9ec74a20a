#pragma once

#include "standins/host/model/application.h"

namespace host {

// What scripts work on: the application with its open documents.
class Model
{
public:
    Model()
        : application(documents)
    {
    }

    DocumentList documents;
    Application application;
    // What the pixels that were copied last have covered. Empty when there are none.
    Rectangle clipboard = {};

    // Refuses when no document is open.
    Document& activeDocument() const;

    using Items = std::span<const ReferenceItem>;

    // The thing that the items name, from the thing itself outwards to what holds it.
    Element& element(Items items);
    Document& document(Items items);
    Layer& layer(Items items);
    Channel& channel(Items items);
    Path& path(Items items);
    // What the selection, a channel or a path lets through.
    Region mask(Items items);
    // The document that holds what the first item names: the active one unless the further items name it.
    Document& documentAround(Items items);

    // Properties may nest: the first one stands inside the object that the next one holds.
    struct Place
    {
        Element& element;
        Items properties;
    };
    Place locate(const Reference& reference);

    // The property under its key, or all of them when the reference names a thing. A property that is not
    // there gives an answer without it.
    Descriptor get(const Reference& reference);
    // The value of a property, or for a thing an object with some of its properties.
    void set(const Reference& reference, const Value& value);
};

}
