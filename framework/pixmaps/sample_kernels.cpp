/*
 * Replaces 8 bit samples by their entries in a table, row by row, from one view into another or in
 * place.
 */
#include "framework/pixmaps/sample_kernels.h"

namespace Zalmo {

void applyTable8(const CPixBuffer& destination, const CPixBuffer& source, const uint8_t* table)
{
    forEachRow<uint8_t>(
        [table](uint8_t* to, const uint8_t* from, int32_t width) {
            std::transform(from, from + width, to, [table](uint8_t value) { return table[value]; });
        },
        destination, source);
}

void applyTable8(const CPixBuffer& view, const uint8_t* table)
{
    applyTable8(view, view, table);
}

void applyTableRow8(const CPixBuffer& view, const uint8_t* tables, uint8_t row)
{
    // Tables are 256 bytes apart, so table 3 begins at byte 768.
    applyTable8(view, tables + 256 * row);
}

}
