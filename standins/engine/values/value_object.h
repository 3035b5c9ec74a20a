#pragma once

#include "standins/engine/variant.h"

namespace VxScript {

// A live object in which scripts see a native value. Native code gets the value in its place.
class ValueObject
{
public:
    virtual VxCore::Variant toValue() const = 0;

protected:
    ~ValueObject() = default;
};

}
