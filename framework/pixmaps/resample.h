#pragma once

#include "framework/pixmaps/pix_buffer.h"
#include "framework/pixmaps/resample_weights.h"

namespace Zalmo {

// Makes the destination of the source, whose first pixel is the one that the first weights begin with.
// Sample is uint8_t, uint16_t or float. Along x the results are rounded to samples, then those along y.
template <class Sample>
void resample(
    const CPixBuffer& destination, const CPixBuffer& source, const ResampleAxis& x, const ResampleAxis& y);

}
