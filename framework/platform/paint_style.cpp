#include "framework/platform/paint_style.h"

#include "standins/windows/device_context.h"

namespace Zalmo {

PatternRows patternToBitmapRows(Pattern pattern)
{
    PatternRows rows;
    for (int row = 0; row < 8; ++row) {
        const uint32_t half = row < 4 ? pattern.top : pattern.bottom;
        rows[row] = static_cast<uint16_t>(0xFF00 | (~(half >> (3 - row % 4) * 8) & 0xFF));
    }
    return rows;
}

Pattern bitmapRowsToPattern(const PatternRows& rows)
{
    Pattern pattern { 0, 0 };
    for (int row = 0; row < 8; ++row) {
        uint32_t& half = row < 4 ? pattern.top : pattern.bottom;
        half = half << 8 | (~rows[row] & 0xFF);
    }
    return pattern;
}

INT transferModeToGdi(TransferMode mode)
{
    switch (mode) {
    case TransferMode::Or:
    case TransferMode::NotBitClear:
        return R2_MERGEPEN;
    case TransferMode::Xor:
        return R2_NOTXORPEN;
    case TransferMode::BitClear:
    case TransferMode::NotOr:
        return R2_MERGENOTPEN;
    case TransferMode::NotCopy:
        return R2_NOTCOPYPEN;
    case TransferMode::NotXor:
        return R2_XORPEN;
    case TransferMode::Copy:
        break;
    }
    return R2_COPYPEN;
}

INT backModeToGdi(BackMode mode)
{
    return mode == BackMode::Opaque ? OPAQUE : TRANSPARENT;
}

}
