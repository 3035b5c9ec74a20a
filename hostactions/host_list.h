#pragma once

#include "hostactions/typed_values.h"

namespace VxCore {
class Array;
class BasicArray;
}

// A sequence of typed values.
class CLxHostList : public TypedValues<CLxHostListHandle, uint32_t>
{
public:
    // Appends the numbers, as integers, and the strings of the array.
    void putScriptArray(const VxCore::BasicArray& array);
    // Sets the array to the list's integers and strings; items of other types stay undefined.
    void toScriptArray(VxCore::Array& array) const;

    void copyTo(CLxHostList& target) const;
};
