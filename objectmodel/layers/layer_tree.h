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

// The tree of a document's layers and layer sets. The editor has only a flat list, from the bottom to the
// top, in which a layer set is an end marker, its children and the set itself.
class LayerTree
{
public:
    // The tree is cached, and follows the events that change single layers; after any other event it is read
    // anew. The reference is valid until the next event.
    static LayerTree& of(uint32_t documentID);

    enum class Section { ArtLayer, SetStart, SetEnd };

    struct Entry
    {
        CLxLayerKey key;
        Section section;
        // Rises from the bottom to the top, in steps of 1, from any number on.
        int32_t order = 0;
        // The set that contains it; 0 at the top level. An end marker is in its own set.
        uint32_t layerSetID = 0;
        // The end marker of a set; an art layer itself.
        const Entry* lowest = nullptr;
        // Read when a layer is first looked up by its name.
        std::optional<VxCore::String> name = {};
    };

    uint32_t size() const { return static_cast<uint32_t>(m_entries.size()); }
    bool hasBackground() const { return m_hasBackground; }

    // The position in the list, counted from 1 at the bottom, with the background layer.
    uint32_t positionOf(const Entry& entry) const { return entry.order - m_entries.front()->order + 1; }
    // The position of a set's end marker, or of an art layer itself.
    uint32_t bottomOf(const Entry& entry) const { return positionOf(*entry.lowest); }

    // Null when the document has no such layer.
    const Entry* find(const CLxLayerKey& key) const;

    uint32_t countChildren(uint32_t layerSetID, LayerFilter filter)
    {
        return static_cast<uint32_t>(children(layerSetID, filter).entries.size());
    }
    // From 0 at the top; null when there are not so many.
    const Entry* childAt(uint32_t position, uint32_t layerSetID, LayerFilter filter);
    // The index among its siblings of the same class, from 0 at the top.
    uint32_t indexOf(const Entry& entry);
    // The uppermost child with the name, or null.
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

    // Updates the tree after one edit. False when the editor's list does not match that edit.
    bool follow(const LayerEdit& edit);
    bool followMove(uint32_t layerID);
    bool followReplacement(uint32_t layerID);
    bool takeNew(std::size_t count);
    bool dropLost(std::size_t count);

    uint32_t countHostEntries() const;
    uint32_t readID(std::size_t place) const;
    std::unique_ptr<Entry> readEntry(std::size_t place) const;
    bool isAsInHost(std::size_t place) const;
    // After events that leave the layers in their order.
    bool isStillRight() const;
    bool isSameBackground() const;
    std::size_t findFirstChange(std::size_t end) const;

    void insert(std::size_t first, Entries entries);
    Entries remove(std::size_t first, std::size_t count);
    void arrange(std::size_t first, std::size_t end);
    // Gives orders to the new entries from `first` up to `end`. The two are equal after entries were removed
    // there.
    void number(std::size_t first, std::size_t end);

    void forgetName(uint32_t layerID);
    Children& children(uint32_t layerSetID, LayerFilter filter)
    {
        return m_children[layerSetID][static_cast<std::size_t>(filter)];
    }
    // The lists that contain it: all siblings, and those of its class.
    std::array<Children*, 2> listsWith(const Entry& entry);

    const uint32_t m_documentID;
    const bool m_hasBackground;
    // From the bottom to the top. In a deque an insertion moves only the shorter side.
    std::deque<std::unique_ptr<Entry>> m_entries;
    std::unordered_map<uint32_t, Entry*> m_byID;
    std::unordered_map<uint32_t, std::array<Children, 3>> m_children;
};
