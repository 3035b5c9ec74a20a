#pragma once

#include "standins/engine/string.h"
#include "standins/engine/variant.h"
#include "standins/engine/xml.h"
#include <vector>

// The lines in which the IDE reads lists and values: fields with commas between.
namespace VxObjects {

// A field keeps its commas, backslashes and line feeds. One that is too long is cut and ends in "...".
VxCore::String escapeField(const VxCore::String& text, std::size_t maximum = std::u16string_view::npos);

// The fields of the next line, as they were before; the line is taken off the text.
std::vector<VxCore::String> takeFields(std::u16string_view& text);

// A list of engines, each a name and a state, as the element "engines".
VxCore::XML describeEngines(std::u16string_view list);

// "number", "string" and the like; the class of an object, and whether it has become invalid.
VxCore::String typeNameOf(const VxCore::Variant& value);

}
