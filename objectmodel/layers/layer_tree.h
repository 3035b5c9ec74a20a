#pragma once

#include "objectmodel/layers/layer_key.h"
#include "standins/engine/string.h"
#include <array>
#include <optional>
#include <unordered_map>
#include <vector>

enum class LayerFilter { Any, ArtLayers, LayerSets };

// What holds layers: the top level of a document, or a layer set in it.
struct CLxLayerCollectionInfo
{
    uint32_t documentID;
    uint32_t layerSetID = 0; // 0 for the top level.
};

// The layers of a document and how they lie in one another. The editor has them in one flat list, from the
// bottom to the top, in which a layer set is an end marker, its children and the set itself.
class LayerTree
{
public:
    // Read in one pass, and kept until an event may have changed it. The reference is good as long as nothing
    // is played.
    static LayerTree& of(uint32_t documentID);

    enum class Section { ArtLayer, SetStart, SetEnd };

    struct Entry
    {
        CLxLayerKey key;
        Section section;
        // The position in the list, counted from 1 at the bottom, with the background layer.
        uint32_t position;
        // Of a set the position of its end marker, of an art layer its own.
        uint32_t bottom = 0;
        // The set around it; 0 at the top level.
        uint32_t layerSetID = 0;
        // Its place among the art layers or among the layer sets beside it, from 0 at the top.
        uint32_t index = 0;
        // Read when somebody asks for a layer by its name.
        std::optional<VxCore::String> name = {};
    };

    uint32_t size() const { return static_cast<uint32_t>(m_entries.size()); }
    bool hasBackground() const { return m_hasBackground; }

    // Null when the document has no such layer.
    const Entry* find(const CLxLayerKey& key) const;

    // From the top to the bottom.
    const std::vector<Entry*>& childrenOf(uint32_t layerSetID, LayerFilter filter)
    {
        return children(layerSetID, filter).entries;
    }
    // The uppermost one; null when no child has the name.
    const Entry* childNamed(const VxCore::String& name, uint32_t layerSetID, LayerFilter filter);

    explicit LayerTree(uint32_t documentID);

private:
    struct Children
    {
        std::vector<Entry*> entries;
        // Empty until somebody asks for a name.
        std::unordered_map<VxCore::String, const Entry*> byName;
    };

    void arrange();
    void forgetName(uint32_t layerID);
    Children& children(uint32_t layerSetID, LayerFilter filter)
    {
        return m_children[layerSetID][static_cast<std::size_t>(filter)];
    }

    std::vector<Entry> m_entries;
    bool m_hasBackground;
    std::unordered_map<uint32_t, Entry*> m_byID;
    std::unordered_map<uint32_t, std::array<Children, 3>> m_children;
};
