#include "framework/platform/resources/resource_conversion_thunk.h"
#include <string_view>

namespace Zalmo {

namespace {

struct ImageKind
{
    const char* standardType;
    const char* highResolutionType;
    uint32_t state;
};

constexpr ImageKind kImageKinds[] = {
    { "PNGf", "HNGf", 0 },
    { "PICn", "HICn", 0 },
    { "PIND", "HIND", 6 },
    { "PICr", "HICr", 0 },
    { "PICp", "HICp", 4 },
    { "PICi", "HICi", 2 },
    { "PICd", "HICd", 2 },
    { "PICx", "HICx", 2 },
};

const ImageKind* findKind(const char* ImageKind::*type, std::string_view wanted)
{
    for (const ImageKind& kind : kImageKinds)
        if (kind.*type == wanted)
            return &kind;
    return nullptr;
}

}

std::optional<ResourceConversionThunk::Place> ResourceConversionThunk::toStateAndResolution(const char* type)
{
    if (const ImageKind* kind = findKind(&ImageKind::standardType, type))
        return Place { kind->state, 0 };
    if (const ImageKind* kind = findKind(&ImageKind::highResolutionType, type))
        return Place { kind->state, 1 };
    return std::nullopt;
}

const char* ResourceConversionThunk::toHighResolutionType(const char* type)
{
    const ImageKind* kind = findKind(&ImageKind::standardType, type);
    return kind ? kind->highResolutionType : nullptr;
}

const char* ResourceConversionThunk::toStandardType(const char* type)
{
    const ImageKind* kind = findKind(&ImageKind::highResolutionType, type);
    return kind ? kind->standardType : nullptr;
}

CStr ResourceConversionThunk::stripPngExtension(const CStr& name)
{
    constexpr const char* kExtension = ".png";
    CStr stripped(name);
    if (stripped.endsWith(kExtension, CStr::Case::Ignore))
        stripped.truncate(stripped.length() - CStr(kExtension).length());
    return stripped;
}

}
