#pragma once

#include "framework/core/module_resources.h"

namespace Zalmo {

class CStr;

// The resources of a module, with the icon index of the plug-in in front of them: a type of image comes from
// there, when it has one.
class CResourceLoader : public CModuleResources
{
public:
    // Of the plug-in's own module.
    CResourceLoader();
    using CModuleResources::CModuleResources;

    bool load(CMemoryBlock& block, const char* type, uint16_t id) const;
    bool loadByName(CMemoryBlock& block, const char* type, const CStr& name) const;
};

}
