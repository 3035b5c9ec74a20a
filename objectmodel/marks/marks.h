#pragma once

#include "exposure/unit_values.h"
#include "hostactions/host_descriptor.h"
#include <functional>

// Colour samplers, counted things and layer comps are lists that a document keeps. The first two are known by
// their positions alone: an object that a script holds means whatever stands at its position now.
struct CLxMarkKey
{
    uint32_t position = 0;
    uint32_t documentID = 0;

    friend auto operator<=>(const CLxMarkKey&, const CLxMarkKey&) = default;
};

inline constexpr char kColorSamplerList[] = "colorSamplerList";
inline constexpr char kCountItemList[] = "countClass";

uint32_t countMarks(uint32_t documentID, const char* list);
// Plays the event that adds one at the end, and answers its position. Notifiers may add more.
uint32_t addMark(uint32_t documentID, const char* list, TypeID event, const CLxHostDescriptor& arguments);
// Plays the event that removes this one.
void removeMark(const CLxMarkKey& key, const char* list, TypeID event, const CLxHostDescriptor& arguments);
// Plays an event that changes this mark alone, and leaves all of them in their places: the others are not
// read again.
void changeMark(const CLxMarkKey& key, const char* list, const std::function<void()>& play);
// Error 1302 when the list ends before that position.
CLxHostDescriptor getMark(const CLxMarkKey& key, const char* list);

// The place under "Hrzn" and "Vrtc", in points.
CLxHostDescriptor describePlace(const Plexa::UnitPoint& place, uint32_t documentID);
