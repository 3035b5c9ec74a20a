#pragma once

#include "hostactions/targets.h"
#include "objectmodel/layers/layer_key.h"

// A layer that is read or named without a script object for it.
class LayerTarget : public CLxTargetGenerator
{
public:
    explicit LayerTarget(const CLxLayerKey& key)
        : m_key(key)
    {
    }

    // Without the document, for events that have no use for it.
    void addLayer(CLxHostReference& reference) const
    {
        if (m_key.isBackground)
            reference.putProperty('BckL', 'Bckg');
        else
            reference.putIdentifier('Lyr ', m_key.layerId);
    }
    void addTarget(CLxHostReference& reference) const override
    {
        addLayer(reference);
        reference.putIdentifier('Dcmn', m_key.documentId);
    }

private:
    CLxLayerKey m_key;
};

// A layer by its index in the editor's list, which begins with 1 at the bottom and leaves the background
// layer out.
class LayerAtIndex : public DocumentTarget
{
public:
    LayerAtIndex(uint32_t index, uint32_t documentID)
        : DocumentTarget(documentID)
        , m_index(index)
    {
    }
    void addTarget(CLxHostReference& reference) const override
    {
        reference.putIndex('Lyr ', m_index);
        DocumentTarget::addTarget(reference);
    }

    uint32_t readID() const { return static_cast<uint32_t>(CLxActionUtils().getInteger(*this, 'LyrI')); }

private:
    uint32_t m_index;
};
