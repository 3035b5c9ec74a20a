#include "exposure/init_term.h"

#include "exposure/error_localizer.h"
#include "standins/engine/init_term.h"

namespace Plexa::InitTerm {

void Init(uint32_t mask)
{
    constexpr uint32_t kWantedVersion = 0x40506;
    constexpr uint32_t kVersionBits = 0x7FFFFFF;
    if ((mask & kWantedVersion) != (VxCore::getVersion() & mask & kVersionBits))
        throw MException();

    static ErrorLocalizer localizer;
    VxCore::Localizer::set(&localizer);
}

}
