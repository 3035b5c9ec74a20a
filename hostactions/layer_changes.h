#pragma once

#include "standins/host/types.h"
#include <optional>
#include <unordered_set>
#include <utility>
#include <vector>

class CLxHostDescriptor;

// The background layer of every document has this id, and no other layer has.
inline constexpr uint32_t kBackgroundLayerID = 1;

// An event that makes, copies, deletes or moves one layer or layer set, and does nothing else to the list.
struct LayerEdit
{
    HostID event;
    // What is made.
    HostID classID = 0;
    // What is moved, or has become a text layer.
    uint32_t layerID = 0;

    friend bool operator==(const LayerEdit&, const LayerEdit&) = default;
};

// What events have done to the layers of the open documents since the lists of layers were read, so that a
// list can be kept and brought up to date instead of being read again.
class LayerChanges
{
public:
    enum class Played { Next, Already };
    void addEvent(HostID event, const CLxHostDescriptor& arguments, Played played) noexcept;
    // The lists have to be read again.
    void forgetOrder();
    // A filter or an adjustment, which leaves the lists as they are.
    void addPixelEvent(HostID event) { m_pixelEvents.insert(event); }
    // The text layer that was just made has taken the place of this layer.
    void setReplaced(uint32_t layerID);

    // Goes up when the lists have to be read again.
    uint32_t getOrder() const { return m_order; }
    // Goes up when the background layer may have become a normal one, or the only one because the image was
    // flattened. Otherwise all are where they were.
    uint32_t getDoubts() const { return m_doubts; }
    // The one edit of a list since the last call. Notifiers may have played the same event more than once.
    std::optional<LayerEdit> takeEdit() { return std::exchange(m_edit, std::nullopt); }
    // The ids of renamed layers, in one document or another.
    const std::vector<uint32_t>& getRenamed() const { return m_renamed; }
    // Called before an edit is played while an earlier one has not been taken.
    void setCatchUp(void (*catchUp)()) { m_catchUp = catchUp; }

private:
    void addEdit(const std::optional<LayerEdit>& next, Played played);
    void addWithoutTarget(HostID event, Played played);

    uint32_t m_order = 0;
    uint32_t m_doubts = 0;
    std::optional<LayerEdit> m_edit;
    std::vector<uint32_t> m_renamed;
    std::unordered_set<HostID> m_pixelEvents;
    void (*m_catchUp)() = nullptr;
};

// The events that the plug-in plays are added by playEvent.
LayerChanges& layerChanges();

// Counts the events of the user and of other plug-ins too, until the plug-in is unloaded.
void countAllEvents();
