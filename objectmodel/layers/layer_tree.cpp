/*
 * Keeps trees of layers by document, built from the editor's flat list, so that questions about
 * children, places and names seldom need the editor. LayerTree::of() lets the cached trees catch
 * up with the changes noted by layerChanges(), and reads a tree only if none is left. To follow an
 * edit, the tree finds the run of entries that came, went or moved, and is dropped when the result
 * does not fit the editor's list. The list, the orders, m_byID and the child lists must agree, so
 * entries enter and leave only through insert() and remove().
 */
#include "objectmodel/layers/layer_tree.h"

#include "hostactions/layer_changes.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/layer_target.h"
#include <algorithm>
#include <map>
#include <ranges>

using Entry = LayerTree::Entry;
using Section = LayerTree::Section;

// By document.
struct LayerTree::Known
{
    std::map<uint32_t, LayerTree> trees;
    uint32_t order = 0;
    uint32_t doubts = 0;
    std::size_t renamed = 0;
    uint32_t askedLast = 0;

    void catchUp();
};

// Goes from coarse to fine: a new order drops all trees, an edit leaves at most one, doubts drop
// those that fail a check, and renames only clear names in the rest.
void LayerTree::Known::catchUp()
{
    LayerChanges& changes = layerChanges();
    if (order != changes.getOrder()) {
        trees.clear();
        order = changes.getOrder();
        renamed = 0;
    }
    if (const auto edit = changes.takeEdit()) {
        // It is unknown which document it was for.
        auto tree = trees.extract(askedLast);
        trees.clear();
        if (tree && tree.mapped().follow(*edit))
            trees.insert(std::move(tree));
    }
    if (doubts != changes.getDoubts()) {
        doubts = changes.getDoubts();
        std::erase_if(trees, [](const auto& tree) { return !tree.second.isStillRight(); });
    }
    for (; renamed < changes.getRenamed().size(); ++renamed) {
        for (auto& [id, tree] : trees)
            tree.forgetName(changes.getRenamed()[renamed]);
    }
}

LayerTree& LayerTree::of(uint32_t documentID)
{
    static auto& known = *new Known;
    layerChanges().setCatchUp([] { known.catchUp(); });
    // Set before catchUp(), which tries a pending edit on this document's tree.
    known.askedLast = documentID;
    known.catchUp();
    return known.trees.try_emplace(documentID, documentID).first->second;
}

namespace {

Section sectionOf(HostID hostValue)
{
    if (hostValue == TypeID("layerSectionContent"))
        return Section::ArtLayer;
    if (hostValue == TypeID("layerSectionStart"))
        return Section::SetStart;
    if (hostValue == TypeID("layerSectionEnd"))
        return Section::SetEnd;
    Plexa::throwError(Fault::Internal);
}

}

LayerTree::LayerTree(uint32_t documentID)
    : m_documentID(documentID)
    , m_hasBackground(documentHasBackgroundLayer(documentID))
{
    const uint32_t count = countHostEntries();
    Entries entries;
    entries.reserve(count);
    while (entries.size() < count)
        entries.push_back(readEntry(entries.size()));
    insert(0, std::move(entries));
}

// Reading. Places count from 0 at the bottom, with the background layer.

uint32_t LayerTree::countHostEntries() const
{
    return CLxActionUtils().getInteger(DocumentTarget(m_documentID), 'NmbL') + m_hasBackground;
}

uint32_t LayerTree::readID(std::size_t place) const
{
    // Without a background layer place 0 is index 1; with one, place 1 is index 1 and place 0 has
    // no index.
    return LayerAtIndex(static_cast<uint32_t>(place) + 1 - m_hasBackground, m_documentID).readID();
}

std::unique_ptr<Entry> LayerTree::readEntry(std::size_t place) const
{
    if (place < m_hasBackground)
        return std::make_unique<Entry>(Entry { { m_documentID, 0, true }, Section::ArtLayer });
    const LayerAtIndex layer(static_cast<uint32_t>(place) + 1 - m_hasBackground, m_documentID);
    const HostID section = CLxActionUtils().getEnumerated(layer, "layerSection", "layerSectionType");
    return std::make_unique<Entry>(Entry { { m_documentID, layer.readID() }, sectionOf(section) });
}

bool LayerTree::isAsInHost(std::size_t place) const
{
    return place < m_hasBackground || readID(place) == m_entries[place]->key.layerId;
}

// Compares the length, the uppermost ID and the background layer, not each entry, so it suits only
// events that keep the order.
bool LayerTree::isStillRight() const
{
    return documentHasBackgroundLayer(m_documentID) == m_hasBackground && countHostEntries() == size()
        && isAsInHost(size() - 1) && isSameBackground();
}

// An image that was flattened has a new background layer, which only its name tells from the former one.
bool LayerTree::isSameBackground() const
{
    const Entry& lowest = *m_entries.front();
    return !m_hasBackground || !lowest.name
        || *lowest.name == CLxActionUtils().getString(LayerTarget(lowest.key), 'Nm  ');
}

// Following what an event has done.

bool LayerTree::follow(const LayerEdit& edit)
{
    // Each index depends on m_hasBackground, which is const, so a change of it needs a new tree.
    if (documentHasBackgroundLayer(m_documentID) != m_hasBackground)
        return false;
    const uint32_t count = countHostEntries();
    if (edit.event == 'move')
        return count == size() && followMove(edit.layerID);
    if (count > size())
        return takeNew(count - size());
    if (edit.classID == 'TxLr')
        return count == size() && followReplacement(edit.layerID);
    // Any other edit that leaves the count alone is taken to have left the list alone too.
    return count == size() || dropLost(size() - count);
}

// Takes the layer out with all that is in it and puts it back where the editor has it now.
// Positions count from 1 and places from 0: a set of 3 entries with the new position 7 fills
// places 4 to 6.
bool LayerTree::followMove(uint32_t layerID)
{
    const Entry* layer = find({ m_documentID, layerID });
    if (!layer)
        return false;
    const std::size_t position = positionOf(*layer), bottom = bottomOf(*layer);
    const std::size_t count = position + 1 - bottom;
    const std::size_t end = CLxActionUtils().getInteger(LayerTarget(layer->key), 'ItmI');
    if (end == position)
        return true;
    if (end < count + m_hasBackground || end > size())
        return false;
    insert(end - count, remove(bottom - 1, count));
    return isAsInHost(end - count) && isAsInHost(end - 1);
}

bool LayerTree::followReplacement(uint32_t layerID)
{
    if (!find({ m_documentID, layerID }))
        return false;
    Entry& layer = *m_byID.extract(layerID).mapped();
    layer.key.layerId = readID(positionOf(layer) - 1);
    m_byID[layer.key.layerId] = &layer;
    forgetName(layer.key.layerId);
    // The children's lists are still under a set's old ID, so for a set the tree is given up.
    return layer.section == Section::ArtLayer;
}

// Where something has come or gone, all that lies above has another place.
std::size_t LayerTree::findFirstChange(std::size_t end) const
{
    // A binary search: below the change the IDs match, from it on they do not. With 5, 8, 9 here
    // and 5, 7, 8, 9 in the editor, the result is 1. The end must not be beyond the editor's list,
    // as each place tried is read there.
    const auto places = std::views::iota(std::size_t { m_hasBackground }, end);
    return m_hasBackground + (std::ranges::partition_point(places, [this](std::size_t place) {
        return isAsInHost(place);
    }) - places.begin());
}

namespace {

// One art layer, or a set with all that is in it.
bool isOneLayer(auto first, auto end)
{
    // From the top down a start opens a set and an end closes it; the depth may first be 0 only at
    // the last entry. A set with one child goes 1, 1, 0 and passes; two art layers are at 0 too
    // early.
    int open = 0;
    while (end != first) {
        const Section section = (*--end)->section;
        open += (section == Section::SetStart) - (section == Section::SetEnd);
        if (open <= 0)
            return open == 0 && end == first;
    }
    return false;
}

}

bool LayerTree::takeNew(std::size_t count)
{
    const std::size_t first = findFirstChange(size());
    Entries entries;
    while (entries.size() < count)
        entries.push_back(readEntry(first + entries.size()));
    if (!isOneLayer(entries.begin(), entries.end()))
        return false;
    insert(first, std::move(entries));
    // The former neighbour above must now be count places higher, or more than this run has
    // changed.
    return first + count == size() || isAsInHost(first + count);
}

bool LayerTree::dropLost(std::size_t count)
{
    const std::size_t first = findFirstChange(size() - count);
    const auto lost = m_entries.begin() + first;
    if (!isOneLayer(lost, lost + count))
        return false;
    remove(first, count);
    return first == size() || isAsInHost(first);
}

// The list.

void LayerTree::insert(std::size_t first, Entries entries)
{
    const std::size_t end = first + entries.size();
    m_entries.insert(m_entries.begin() + first, std::make_move_iterator(entries.begin()),
        std::make_move_iterator(entries.end()));
    // number() comes first because arrange() sorts by order.
    number(first, end);
    arrange(first, end);
}

// The run must be one layer, since only its uppermost entry is taken from the lists around it, and
// must leave out the background layer, whose ID 0 is also the key of the top level's lists.
LayerTree::Entries LayerTree::remove(std::size_t first, std::size_t count)
{
    const auto begin = m_entries.begin() + first, end = begin + count;
    const Entry& layer = *end[-1];
    for (Children* beside : listsWith(layer)) {
        beside->entries.erase(std::ranges::lower_bound(beside->entries, layer.order, {}, &Entry::order));
        beside->byName.clear();
    }
    for (const auto& entry : std::ranges::subrange(begin, end)) {
        m_byID.erase(entry->key.layerId);
        m_children.erase(entry->key.layerId);
    }
    Entries removed(std::make_move_iterator(begin), std::make_move_iterator(end));
    m_entries.erase(begin, end);
    number(first, first);
    return removed;
}

// Renumbers only the side with fewer entries, so orders can fall below 0. An entry inserted at
// place 1 of a list with orders 0 to 4 gets 0, the one below it gets -1, and those above keep 1 to
// 4.
void LayerTree::number(std::size_t first, std::size_t end)
{
    if (first < size() - end) {
        for (std::size_t place = end; place-- > 0;)
            m_entries[place]->order = m_entries[place + 1]->order - 1;
        return;
    }
    for (std::size_t place = first; place < size(); ++place)
        m_entries[place]->order = place ? m_entries[place - 1]->order + 1 : 0;
}

void LayerTree::arrange(std::size_t first, std::size_t end)
{
    // The entry below shows the container: a sibling is in the same set, and an end marker counts
    // as inside the set it closes.
    const uint32_t around = first ? m_entries[first - 1]->layerSetID : 0;
    std::vector<Entry*> openSets;
    for (std::size_t place = end; place-- > first;) {
        Entry& entry = *m_entries[place];
        m_byID[entry.key.layerId] = &entry;
        entry.lowest = &entry;
        entry.layerSetID = openSets.empty() ? around : openSets.back()->key.layerId;
        if (entry.section == Section::SetStart)
            openSets.push_back(&entry);
        if (entry.section != Section::SetEnd)
            continue;
        if (openSets.empty())
            Plexa::throwError(Fault::Internal);
        openSets.back()->lowest = &entry;
        openSets.pop_back();
    }
    for (std::size_t place = first; place < end; ++place) {
        Entry& entry = *m_entries[place];
        if (entry.section == Section::SetEnd)
            continue;
        for (Children* beside : listsWith(entry)) {
            auto& entries = beside->entries;
            // Renumbering never changes which of two entries is higher, so the lists stay sorted
            // by order.
            entries.insert(std::ranges::lower_bound(entries, entry.order, {}, &Entry::order), &entry);
            beside->byName.clear();
        }
    }
}

// Questions.

const Entry* LayerTree::find(const CLxLayerKey& key) const
{
    const auto entry = m_byID.find(key.isBackground ? 0 : key.layerId);
    return entry != m_byID.end() && entry->second->key == key ? entry->second : nullptr;
}

std::array<LayerTree::Children*, 2> LayerTree::listsWith(const Entry& entry)
{
    const bool isSet = entry.section == Section::SetStart;
    return { &children(entry.layerSetID, LayerFilter::Any),
        &children(entry.layerSetID, isSet ? LayerFilter::LayerSets : LayerFilter::ArtLayers) };
}

const Entry* LayerTree::childAt(uint32_t position, uint32_t layerSetID, LayerFilter filter)
{
    const auto& entries = children(layerSetID, filter).entries;
    return position < entries.size() ? entries.rbegin()[position] : nullptr;
}

uint32_t LayerTree::indexOf(const Entry& entry)
{
    // Counts the siblings above: with orders 2, 5 and 9, the entry with 5 has one above it and
    // gets index 1.
    const auto& entries = listsWith(entry).back()->entries;
    return static_cast<uint32_t>(
        entries.end() - std::ranges::upper_bound(entries, entry.order, {}, &Entry::order));
}

const Entry* LayerTree::childNamed(const VxCore::String& name, uint32_t layerSetID, LayerFilter filter)
{
    auto& [entries, byName] = children(layerSetID, filter);
    if (byName.empty()) {
        for (Entry* entry : entries) {
            if (!entry->name)
                entry->name = CLxActionUtils().getString(LayerTarget(entry->key), 'Nm  ');
        }
        // emplace() keeps the first entry for a name, so going from the top down lets the
        // uppermost win.
        for (const Entry* entry : entries | std::views::reverse)
            byName.emplace(*entry->name, entry);
    }
    const auto found = byName.find(name);
    return found != byName.end() ? found->second : nullptr;
}

void LayerTree::forgetName(uint32_t layerID)
{
    const auto entry = m_byID.find(layerID);
    if (entry == m_byID.end())
        return;
    entry->second->name.reset();
    for (Children& beside : m_children[entry->second->layerSetID])
        beside.byName.clear();
}
