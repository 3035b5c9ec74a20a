#pragma once

#include <cstdint>
#include <exception>

namespace Plexa::InitTerm {

class MException : public std::exception
{
public:
    const char* what() const noexcept override { return "Wrong version of VxCore library found"; }
};

// Checks the version of the engine's core library, as far as the mask asks, and puts the exposure layer's
// error texts under all other localizers.
void Init(uint32_t mask);

}
