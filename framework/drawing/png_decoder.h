#pragma once

#include <cstdint>
#include <memory>

namespace Zalmo {

class CContainer;
class CMemoryPixmap;

// Reads PNG files into planar pixmaps of 8 bits a sample: grey, or red, green and blue, and then alpha when
// the picture has any transparency. Damaged files throw a CError with a text for the user; checksums do not
// count.
class CPNGDecoder
{
public:
    // Looks at the next 8 bytes.
    static bool isPNG(CContainer& file);

    // Null when the file has a colour type that there is not. The file is read as big-endian from then on.
    std::unique_ptr<CMemoryPixmap> decode(CContainer& file) const;
    // From the start of the file.
    std::unique_ptr<CMemoryPixmap> decodeFrom(CContainer& file) const;
};

}
