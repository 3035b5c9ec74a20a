#pragma once

#include "framework/drawing/picture.h"
#include "toolkit/peers/resource_name_service.h"
#include <optional>

namespace Vantix {

// A picture of the plug-in under a name for scripts.
struct NamedPicture : ResourceDictionary::NamedEntry
{
    uint16_t id;
};

class ZalmoResourceNameService : public ResourceNameService
{
public:
    bool loadResourceText(const ResourceReference&, String&) override { return false; }
    // Nothing for an unknown name, and for one whose picture is missing.
    std::optional<Zalmo::CPicture> getPicture(const String& name) const;
};

}
