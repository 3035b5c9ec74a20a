#pragma once

#include "objectmodel/layers/layer_key.h"
#include "standins/engine/string.h"
#include <array>
#include <deque>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

struct LayerEdit;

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
    // Read in one pass, and kept as long as it is known what events have done to it. The reference is good as
    // long as nothing is played.
    static LayerTree& of(uint32_t documentID);

    enum class Section { ArtLayer, SetStart, SetEnd };

    struct Entry
    {
        CLxLayerKey key;
        Section section;
        // Greater than that of all entries below. The first one need not have 0.
        int32_t order = 0;
        // The set around it; 0 at the top level. An end marker lies in its set.
        uint32_t layerSetID = 0;
        // Of a set its end marker, of an art layer the layer itself.
        const Entry* lowest = nullptr;
        // Read when a layer is first looked up by its name.
        std::optional<VxCore::String> name = {};
    };

    uint32_t size() const { return static_cast<uint32_t>(m_entries.size()); }
    bool hasBackground() const { return m_hasBackground; }

    // The position in the list, counted from 1 at the bottom, with the background layer.
    uint32_t positionOf(const Entry& entry) const { return entry.order - m_entries.front()->order + 1; }
    // Of a set the position of its end marker, of an art layer its own.
    uint32_t bottomOf(const Entry& entry) const { return positionOf(*entry.lowest); }

    // Null when the document has no such layer.
    const Entry* find(const CLxLayerKey& key) const;

    uint32_t countChildren(uint32_t layerSetID, LayerFilter filter)
    {
        return static_cast<uint32_t>(children(layerSetID, filter).entries.size());
    }
    // From 0 at the top; null when there are not so many.
    const Entry* childAt(uint32_t position, uint32_t layerSetID, LayerFilter filter);
    // The place among the art layers or among the layer sets beside it, from 0 at the top.
    uint32_t indexOf(const Entry& entry);
    // The uppermost one; null when no child has the name.
    const Entry* childNamed(const VxCore::String& name, uint32_t layerSetID, LayerFilter filter);

    explicit LayerTree(uint32_t documentID);

private:
    struct Known;
    using Entries = std::vector<std::unique_ptr<Entry>>;
    struct Children
    {
        // From the bottom to the top.
        std::vector<Entry*> entries;
        // Empty until a layer is looked up by its name.
        std::unordered_map<VxCore::String, const Entry*> byName;
    };

    // False when something else has happened than the edit tells.
    bool follow(const LayerEdit& edit);
    bool followMove(uint32_t layerID);
    bool takeNew(std::size_t count);
    bool dropLost(std::size_t count);

    uint32_t countHostEntries() const;
    uint32_t readID(std::size_t place) const;
    std::unique_ptr<Entry> readEntry(std::size_t place) const;
    bool isAsInHost(std::size_t place) const;
    std::size_t findFirstChange(std::size_t end) const;

    void insert(std::size_t first, Entries entries);
    Entries remove(std::size_t first, std::size_t count);
    void arrange(std::size_t first, std::size_t end);
    // The entries from the first up to the end are new; it is the end when some have gone from there.
    void number(std::size_t first, std::size_t end);

    void forgetName(uint32_t layerID);
    Children& children(uint32_t layerSetID, LayerFilter filter)
    {
        return m_children[layerSetID][static_cast<std::size_t>(filter)];
    }
    // All those beside it, and those of its class.
    std::array<Children*, 2> listsWith(const Entry& entry);

    const uint32_t m_documentID;
    const bool m_hasBackground;
    // Changes cost as much as there is above or below, whichever is less.
    std::deque<std::unique_ptr<Entry>> m_entries;
    std::unordered_map<uint32_t, Entry*> m_byID;
    std::unordered_map<uint32_t, std::array<Children, 3>> m_children;
};
