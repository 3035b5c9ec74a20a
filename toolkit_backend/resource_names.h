#pragma once

#include "framework/drawing/picture.h"
#include "toolkit/peers/resource_name_service.h"
#include <optional>

namespace Vantix {

// The names under which scripts know pictures of the plug-in.
class ZalmoResourceNameService : public ResourceNameService
{
public:
    bool loadResourceText(const ResourceReference&, String&) override { return false; }
    // Nothing for an unknown name, and for one whose picture is missing or damaged.
    std::optional<Zalmo::CPicture> getPicture(const String& name) const;
};

}
