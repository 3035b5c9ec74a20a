#pragma once

#include "framework/core/memory/block.h"
#include "framework/drawing/png_format.h"
#include <memory>
#include <optional>

namespace Zalmo {

class CContainer;
class CMemoryPixmap;

// Reads PNG files into planar pixmaps of 8 bits a sample: grey, or red, green and blue, and then alpha when
// the picture has any transparency. Damaged files throw a CError with a text for the user; checksums do not
// count. A subclass can read the chunks that do not matter for the pixels, such as the resolution:
//
//     bool readpHYs(CContainer& chunk, uint32_t) override
//     {
//         chunk.readU32(m_pixelsPerMeter);
//         return true;
//     }
class CPNGDecoder
{
public:
    virtual ~CPNGDecoder() = default;

    // Looks at the next 8 bytes.
    static bool isPNG(CContainer& file);

    // Null when the file has a colour type that there is not. The file is read as big-endian from then on.
    std::unique_ptr<CMemoryPixmap> decode(CContainer& file);
    // From the start of the file.
    std::unique_ptr<CMemoryPixmap> decodeFrom(CContainer& file);

protected:
    // What the header and the chunks so far say; there is none before the first chunk.
    const CPNGFormat& getFormat() const { return *m_format; }

    // Gives each chunk between the header and the end of the picture to its reader. A reader gets the chunk's
    // bytes and their number, and need not read them all. After false the rest of the file does not count.
    virtual bool dispatchChunk(CContainer& chunk, uint32_t type, uint32_t length);
    virtual bool readIDAT(CContainer& chunk, uint32_t length);
    virtual bool readPLTE(CContainer& chunk, uint32_t length);
    virtual bool readtRNS(CContainer& chunk, uint32_t length);
    virtual bool readcHRM(CContainer&, uint32_t) { return true; }
    virtual bool readgAMA(CContainer&, uint32_t) { return true; }
    virtual bool readiCCP(CContainer&, uint32_t) { return true; }
    virtual bool readsBIT(CContainer&, uint32_t) { return true; }
    virtual bool readsRGB(CContainer&, uint32_t) { return true; }
    virtual bool readbKGD(CContainer&, uint32_t) { return true; }
    virtual bool readhIST(CContainer&, uint32_t) { return true; }
    virtual bool readpHYs(CContainer&, uint32_t) { return true; }
    virtual bool readsPLT(CContainer&, uint32_t) { return true; }
    virtual bool readtIME(CContainer&, uint32_t) { return true; }
    virtual bool readiTXt(CContainer&, uint32_t) { return true; }
    virtual bool readtEXt(CContainer&, uint32_t) { return true; }
    virtual bool readzTXt(CContainer&, uint32_t) { return true; }
    virtual bool readUnknownChunk(CContainer&, uint32_t /*type*/, uint32_t /*length*/) { return true; }

private:
    void readChunks(CContainer& file);

    std::optional<CPNGFormat> m_format;
    // The compressed pixels, which grow in steps.
    CMemoryBlock m_packed { 0, 65536 };
};

}
