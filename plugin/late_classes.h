#pragma once

#include <span>
#include <string_view>

namespace VxScript {
class Engine;
}

// For script classes that take a while to set up and that few scripts use: the function is called each time a
// script of the engine looks up one of these names and does not know it yet. It registers the classes.
void offerLateClasses(VxScript::Engine& engine, std::span<const std::u16string_view> names, void (*setUp)());
