#pragma once

#include "framework/core/text/string.h"
#include <cstdint>
#include <optional>

namespace Zalmo {

// The resource types of images. Each kind has a type for standard and one for high resolution, and a place in
// the icon index.
class ResourceConversionThunk
{
public:
    struct Place
    {
        uint32_t state;
        uint32_t resolution;
    };

    static std::optional<Place> toStateAndResolution(const char* type);
    // Null for a type that is not of the other resolution.
    static const char* toHighResolutionType(const char* type);
    static const char* toStandardType(const char* type);
    // The name without a last ".png" in any letter case.
    static CStr stripPngExtension(const CStr& name);
};

}
