#pragma once

#include "standins/windows/types.h"
#include <cstdint>

namespace Zalmo {

class CMemoryBlock;

// Copies a module's resources into blocks.
class CResourceLoader
{
public:
    explicit CResourceLoader(HMODULE module)
        : m_module(module)
    {
    }

    uint32_t countNames(const char* type) const;
    // The resource with that place, from 0, in the module's order. Without one the block is emptied.
    bool loadNth(CMemoryBlock& block, const char* type, uint32_t index) const;

private:
    HMODULE m_module;
};

}
