#pragma once

#include "standins/host/suites.h"

// The editor's suites, as long as the plug-in is started.
struct HostSuites
{
    const HostHandleSuite* handle = nullptr;
    const HostPropertySuite* property = nullptr;
    const HostActionControlSuite* actionControl = nullptr;
    const HostDescriptorSuite* descriptor = nullptr;
    const HostReferenceSuite* reference = nullptr;
    const HostListSuite* list = nullptr;
    const HostBufferSuite* buffer = nullptr;
    const HostDescriptorRegistrySuite* descriptorRegistry = nullptr;
    const HostGlossaSuite* glossa = nullptr;
    const HostUtilitiesSuite* utilities = nullptr;
    const HostFileListSuite* fileList = nullptr;
    const HostUIHooksSuite* uiHooks = nullptr;
    const HostPatternsSuite* patterns = nullptr;
    const HostProgressSuite* progress = nullptr;
};

const HostSuites& hostSuites();

// All of them, or none and the editor's code for the one that it refused.
int32_t acquireHostSuites(const HostBasicSuite* basicSuite);
int32_t releaseHostSuites(const HostBasicSuite* basicSuite);

// What the editor's newest call brought; the plug-in's entry sets it.
void setHostCall(const HostBasicSuite* basicSuite, HostPluginRef pluginRef);
const HostBasicSuite* getBasicSuite();
HostPluginRef getPluginRef();
