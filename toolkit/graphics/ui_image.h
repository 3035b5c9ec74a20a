#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// A picture of up to four states. The back end makes the native one.
class UIImage : public LiveObject
{
public:
    static constexpr uint32_t kInterfaceID = 'Uimg';

    void* getAs(uint32_t number) const override
    {
        return number == kInterfaceID ? const_cast<UIImage*>(this) : LiveObject::getAs(number);
    }
    using LiveObject::getAs;

protected:
    UIImage()
        : LiveObject("VantixImage")
    {
    }
};

}
