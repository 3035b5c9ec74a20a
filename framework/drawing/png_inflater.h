#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>

struct z_stream_s;

namespace Zalmo {

class CMemoryBlock;

// Unpacks the rows of a PNG file a few at a time, so that they never fill the memory. Damaged data throws the
// decoder's memory error.
class CPNGInflater
{
public:
    // For a picture of that many bytes in all. The packed data must stay until the end.
    CPNGInflater(const CMemoryBlock& packed, std::size_t size);
    ~CPNGInflater();

    void read(uint8_t* bytes, std::size_t count);
    // There must be nothing behind the last byte.
    void finish();

private:
    std::unique_ptr<z_stream_s> m_stream;
};

}
