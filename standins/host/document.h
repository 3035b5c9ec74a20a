#pragma once

#include "standins/host/layer_list.h"

namespace host {

class Document : public Element
{
public:
    // As the event that makes a document describes it; whatever is missing has a default.
    Document(uint32_t id, const Descriptor& description);

    const std::u16string& name() const { return kept().get<std::u16string>('Ttl '); }
    LayerList& layers() { return m_layers; }

private:
    std::span<const Rule> rules() const override;

    Value readID() const { return static_cast<int32_t>(id()); }
    Value readLayerCount() const { return static_cast<int32_t>(m_layers.count()); }
    Value readHasBackground() const { return m_layers.hasBackground(); }
    void writeName(const Value& value) { keep('Ttl ', value.as<std::u16string>()); }
    void writeMode(const Value& value);
    void writePixelScale(const Value& value);

    LayerList m_layers;
};

// The open documents in the order in which they were opened. The current one is the active document.
class DocumentList : public ElementList<Document>
{
public:
    DocumentList()
        : ElementList(101) // Apart from the ids of layers, so that a mix-up of the two shows.
    {
    }

    // The new document becomes the active one.
    Document& add(const Descriptor& description);
};

}
