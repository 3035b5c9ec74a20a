#pragma once

#include "scriptobjects/libraries/library_interface.h"
#include "standins/engine/variant.h"

namespace VxObjects {

// A text to evaluate runs in the current engine, and what it throws is thrown here. A value of no known type
// is undefined.
VxCore::Variant toVariant(const TaggedData& value);

TaggedData taggedInteger(TaggedData::Type type, int32_t value);
TaggedData taggedNumber(double value);

bool holdsText(const TaggedData& value);

}
