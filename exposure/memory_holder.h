#pragma once

#include "standins/engine/memory.h"

namespace Plexa {

// An object or component that tells the collector what it holds:
//     class ChildrenArray : public Plexa::TMemoryHolder<VxCore::LiveArray>
template <class Base> class TMemoryHolder : public Base, public VxCore::MemoryHolder
{
public:
    using Base::Base;

    using Base::getAs;
    void* getAs(uint32_t number) const override
    {
        return number == MemoryHolder::kInterfaceID
            ? const_cast<MemoryHolder*>(static_cast<const MemoryHolder*>(this))
            : Base::getAs(number);
    }
};

}
