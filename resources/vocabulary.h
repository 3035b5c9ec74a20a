#pragma once

#include "standins/windows/module_registration.h"

// What other programs read of the plug-in before they use it: its property list, the terminology of its
// event, and the type library of the script classes. They are made from the class descriptions while the
// plug-in is built (vocabulary/).
std::span<const ModuleResource> vocabularyResources();
