#pragma once

#include "standins/engine/xml.h"

namespace VxScript {

using StaticRequest = VxCore::XML(const VxCore::XML& request);

// What DebugAPI::executeStaticXML does for a request of that name; null for an unknown one.
StaticRequest* findStaticRequest(const VxCore::String& name);

}
