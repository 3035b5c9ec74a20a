#include "toolkit_backend/resource_names.h"

#include "framework/core/errors/exception.h"
#include "toolkit_backend/conversions.h"

namespace Vantix {

using namespace Zalmo;

namespace {

// States without an image of their own look like the normal one. Nothing without that.
template <class Key> std::optional<CPicture> readPicture(const Key& key)
{
    const CPictureImage normal = CPicture(key).getNormalImage();
    if (normal.isEmpty())
        return {};
    const auto read = [&](const char* type) {
        const CPictureImage image(key, type);
        return image.isEmpty() ? normal : image;
    };
    return CPicture({ normal, read("PICp"), read("PICr"), read("PICi"), read("PICd"), read("PICx") });
}

}

std::optional<CPicture> ZalmoResourceNameService::getPicture(const String& name) const
{
    ResourceReference resource;
    if (!findResourceByName(name, resource))
        return {};
    try {
        const auto numbered = readPicture(static_cast<uint16_t>(resource.id));
        return numbered ? numbered : readPicture(toFrameworkString(name));
    } catch (const CException&) {
        // A damaged one is none.
        return {};
    }
}

}
