#include "framework/pixmaps/blend_table.h"

#include "framework/core/process/service.h"

namespace Zalmo {

CBlendTable::CBlendTable()
    : CMemoryBlock(256 * 256)
{
    for (int index = 0; index < 256 * 256; ++index)
        data()[index] = static_cast<uint8_t>(multiplyBytes(index / 256, index % 256));
}

const CBlendTable* CBlendTable::instance(bool create)
{
    return CServiceT<CBlendTable>::get(create);
}

}
