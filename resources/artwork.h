#pragma once

#include "standins/windows/module_registration.h"

// The plug-in's pictures, as resources of its module: the icon index with its data files, and the few that
// stand beside it. They are drawn while the plug-in is built (artwork/).
std::span<const ModuleResource> artworkResources();
