#pragma once

#include "standins/host/types.h"
#include <optional>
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
    // What is moved.
    uint32_t layerID = 0;

    friend bool operator==(const LayerEdit&, const LayerEdit&) = default;
};

// Tells what may have happened to the layers of the open documents, whoever did it, so that what has been
// read about them can be kept as long as it is right.
struct LayerChanges
{
    // Goes up with every event.
    uint32_t events = 0;
    // Goes up when anything may have been done to the lists of layers.
    uint32_t order = 0;
    // What was done to one of them since somebody looked here last, and took it. Others may have played the
    // same event more than once.
    std::optional<LayerEdit> edit;
    // Whoever keeps lists gets the time to look before the next edit is played.
    void (*lookNow)() = nullptr;
    // The ids of those that have got another name since then, in one document or another.
    std::vector<uint32_t> renamed;

    // One of our own counts twice: before it is played, and when the editor tells of it.
    bool hasPlayedOneSince(uint32_t formerEvents) const { return events - formerEvents <= 2; }

    enum class Played { Next, Already };
    void addEvent(HostID event, const CLxHostDescriptor& arguments, Played played) noexcept;
    void addUnknown()
    {
        ++events;
        forgetOrder();
    }

private:
    void addEdit(const std::optional<LayerEdit>& next, Played played);
    void forgetOrder()
    {
        ++order;
        edit.reset();
        renamed.clear();
    }
};

// Whatever the plug-in plays counts by itself.
LayerChanges& layerChanges();

// Events that others play count too, from now on until the plug-in is unloaded.
void countLayerChangesOfOthers();
