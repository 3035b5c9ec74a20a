#pragma once

#include "standins/windows/types.h"
#include <cstdint>
#include <string>
#include <vector>

namespace Zalmo {

class CMemoryBlock;

// Copies a module's resources into blocks. Types and names are found without regard to letter case; "#123" is
// the number 123. Without a resource the block is emptied.
class CModuleResources
{
public:
    explicit CModuleResources(HMODULE module)
        : m_module(module)
    {
    }

    bool read(CMemoryBlock& block, const char* type, const char* name) const;

    // In the module's order, from 0.
    uint32_t countNames(const char* type) const { return static_cast<uint32_t>(namesOf(type).size()); }
    bool loadNth(CMemoryBlock& block, const char* type, uint32_t index) const;
    uint32_t countTypes() const { return static_cast<uint32_t>(types().size()); }
    // Empty behind the last one.
    std::string getNthType(uint32_t index) const;

private:
    std::vector<std::string> namesOf(const char* type) const;
    std::vector<std::string> types() const;

    HMODULE m_module;
};

}
