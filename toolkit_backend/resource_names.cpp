#include "toolkit_backend/resource_names.h"

namespace Vantix {

std::optional<Zalmo::CPicture> ZalmoResourceNameService::getPicture(const String& name) const
{
    const void* tag = nullptr;
    const auto* entry = static_cast<const NamedPicture*>(findNamedEntry(name, tag));
    if (!entry)
        return {};
    const Zalmo::CPicture picture(entry->id);
    return picture.getNormalImage().isEmpty() ? std::nullopt : std::optional(picture);
}

}
