#pragma once

#include <cstddef>
#include <cstdint>

// What the editor and its plug-ins hand to each other.

// 0 success, -128 cancelled by the user, -43 file not found, any other value an error.
using HostResult = int16_t;

// Four-character codes stand for themselves; other ids are given out by the editor for a text.
using HostID = uint32_t;

using CLxHostDescriptorHandle = struct HostDescriptorRecord*;
using CLxHostReferenceHandle = struct HostReferenceRecord*;
using CLxHostListHandle = struct HostListRecord*;
using HostMemoryHandle = struct HostMemoryRecord*;
using HostAliasHandle = struct HostAliasRecord*;
using HostGlossaHandle = struct HostGlossaRecord*;
using HostPluginRef = struct HostPluginRecord*;

// The editor's basic suite; it stays valid as long as the plug-in is loaded.
struct HostBasicSuite
{
    int32_t (*acquire)(const char* name, int32_t version, const void** suite);
    int32_t (*release)(const char* name, int32_t version);
};

struct HostMessage
{
    void* reserved;
    HostPluginRef pluginRef;
    void* hostData;
    const HostBasicSuite* basicSuite;
};

// How an event is played on a plug-in. The plug-in puts its own descriptor in the place of the one it got and
// sets the record mode to 0; the editor owns what it finds there afterwards.
struct HostActionParameters
{
    uint32_t playMode; // 0 don't display, 1 display, 2 silent
    uint32_t recordMode;
    CLxHostDescriptorHandle descriptor;
};

// The message of "LX Lumivorex"/"Do It".
struct HostActionMessage
{
    HostMessage header;
    HostActionParameters* parameters;
};

// The plug-in's one export.
using HostPluginEntry = int32_t (*)(const char* caller, const char* selector, HostMessage* message);
