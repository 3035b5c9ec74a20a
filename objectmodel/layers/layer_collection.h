#pragma once

#include "exposure/collection_base.h"
#include "objectmodel/layers/layer_tree.h"

class CLxDocument;
class CLxLayer;
class CLxLayerSet;

// The layers that lie directly in a document or in a layer set, from the top to the bottom: all of them, or
// only those of one class. A collection holds no list; it answers for the layers that are there at the
// moment.
class CLxLayerCollection : public Plexa::LiveCollectionBase
{
public:
    CLxLayerCollection(LayerFilter filter, CLxDocument& document);
    CLxLayerCollection(LayerFilter filter, CLxLayerSet& layerSet);

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;
    LiveRef<VxCore::LiveObject> getByName(const VxCore::String& name) override;

    // At the top; null when the editor has made something else.
    LiveRef<CLxLayer> add();
    // Any layer of the class, wherever it lies.
    void remove(CLxLayer* layer);
    void removeAll();

private:
    CLxLayerCollection(
        LayerFilter filter, const CLxLayerCollectionInfo& container, VxCore::LiveObject& parent);
    bool isElement(const CLxLayer& layer) const;

    const LayerFilter m_filter;
    const CLxLayerCollectionInfo m_container;
};

// Makes the collections of one script class.
template <LayerFilter filter> struct TLayerCollection
{
    static LiveRef<CLxLayerCollection> forDocument(CLxDocument& document)
    {
        return newProxy<CLxLayerCollection>(filter, document);
    }
    static LiveRef<CLxLayerCollection> forLayerSet(CLxLayerSet& layerSet)
    {
        return newProxy<CLxLayerCollection>(filter, layerSet);
    }
};
