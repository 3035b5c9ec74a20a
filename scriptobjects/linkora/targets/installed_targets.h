#pragma once

#include "scriptobjects/linkora/targets/target_registry.h"
#include "standins/engine/variant.h"

namespace VxObjects {

// What scripts ask about the programs that are installed.

// The whole name of one of them; empty when there is none like that. Without a version or a locale it is the
// one that messages would go to.
VoString findInstalled(std::string_view app, std::string_view version, std::string_view locale);

// Names with as much behind them as was asked for. The version is a number, a negative one for all up to it,
// 0 for any, or null for the newest; the locale is a text, or null for any.
std::vector<VoString> listInstalled(const VxCore::Variant& version, const VxCore::Variant& locale);

// What people call it.
VoString displayNameOf(const LKConnectorAppInfo& program);

}
