#pragma once

#include "standins/host/types.h"

// What the editor hands to plug-ins of other kinds than automation: a parameter block, and records of
// routines.

using HostBufferHandle = struct HostBufferRecord*;

struct HostParameterBlock
{
    struct WindowRecord* mainWindow;
    const HostBasicSuite* basicSuite;
};

// The head of a record; the pointers to its routines follow.
struct alignas(void*) HostRoutineRecord
{
    int16_t version;
    int16_t count;
};

// Pixels of 32 bits: blue, green, red, alpha. Version 1 has no alpha.
struct HostPixels
{
    int32_t version;
    int32_t width;
    int32_t height;
    int32_t rowBytes;
    const void* data;
};

// Draws them with their top left corner at that place. The editor shows in its own way what is transparent.
using HostDisplayPixels = HostResult (*)(
    const HostPixels* pixels, int32_t x, int32_t y, struct DeviceContextRecord* context);
