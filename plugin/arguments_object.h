#pragma once

#include "standins/engine/live_collection.h"

namespace Plexa {

// The global "arguments" of a script run. It has a copy of the list, since an engine that is kept for its
// message handlers keeps this object too.
class ArgumentsObject : public VxCore::LiveCollection
{
public:
    explicit ArgumentsObject(const VxCore::BasicArray& arguments);

    using LiveObject::put;
    int put(uint32_t id, const VxCore::Variant& value, VxCore::Error* error) override;
    int getLength(uint32_t& length, VxCore::Error* error) override;
    int putLength(uint32_t length, VxCore::Error* error) override;
    int getByIndex(uint32_t index, VxCore::Variant& value, VxCore::Error* error) override;
    int putByIndex(uint32_t index, const VxCore::Variant& value, VxCore::Error* error) override;

private:
    VxCore::Array m_arguments;
};

}
