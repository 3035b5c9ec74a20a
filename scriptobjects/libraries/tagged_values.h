#pragma once

#include "scriptobjects/libraries/library_interface.h"
#include "standins/engine/variant.h"

namespace VxObjects {

// Whether an object of a library comes with a reference that the system gives back.
enum class ObjectReference { Shared, Given };
// A text to evaluate runs in the current engine, and what it throws is thrown here. A value of no known type
// is undefined.
VxCore::Variant toVariant(const TaggedData& value, ObjectReference objects);

TaggedData taggedInteger(TaggedData::Type type, int32_t value);
TaggedData taggedNumber(double value);

bool holdsText(const TaggedData& value);

}
