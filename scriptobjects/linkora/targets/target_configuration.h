#pragma once

#include "scriptobjects/linkora/targets/target_groups.h"
#include "scriptobjects/linkora/targets/target_registry.h"

namespace VxCore {
class XML;
}

namespace VxObjects {

// What installers register about their programs:
//
//   <Configuration>
//       <Payload><Data key="LinkoraCode">/oxbel/linkora/app-1.0</Data></Payload>
//       <Other oxbelCode="/oxbel/linkora/app-1.0"><Data key="DisplayName">App</Data></Other>
//   </Configuration>
//
// A payload tells where an installed product is, the other elements which programs and groups there are.

std::vector<LKConnectorAppInfo> readPrograms(const VxCore::XML& configuration);
std::vector<TargetGroup> readGroups(const VxCore::XML& configuration);

VoString writeConfiguration(const LKConnectorAppInfo& program);
VoString writeConfiguration(const std::vector<TargetGroup>& groups);

}
