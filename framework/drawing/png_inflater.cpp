/*
 * Unpacks the compressed pixels of a PNG file with zlib, piece by piece. The constructor points
 * the stream at the packed bytes, read fills one buffer after another, and finish checks that the
 * stream ends there.
 */
#include "framework/drawing/png_inflater.h"

#include "framework/core/errors/exception.h"
#include "framework/core/memory/block.h"
#include <zlib.h>

namespace Zalmo {

namespace {

void require(bool isGood)
{
    if (!isGood)
        throw CError("$$$/Zalmo/CPNGDecoder/Error/MemoryError=PNG Decoder Memory Error.");
}

}

CPNGInflater::CPNGInflater(const CMemoryBlock& packed, std::size_t size)
    : m_stream(std::make_unique<z_stream>())
{
    // No packed byte gives more, so that a small file cannot ask for the memory of a large picture.
    constexpr std::size_t kMostFromOneByte = 1032;
    // With 1000 packed bytes a picture may take up to 1,033,031. A division cannot overflow, as a
    // product could.
    require(size / kMostFromOneByte <= packed.size());
    m_stream->next_in = const_cast<Bytef*>(packed.data());
    m_stream->avail_in = static_cast<uInt>(packed.size());
    require(inflateInit(m_stream.get()) == Z_OK);
}

CPNGInflater::~CPNGInflater()
{
    inflateEnd(m_stream.get());
}

void CPNGInflater::read(uint8_t* bytes, std::size_t count)
{
    m_stream->next_out = bytes;
    m_stream->avail_out = static_cast<uInt>(count);
    inflate(m_stream.get(), Z_SYNC_FLUSH);
    // Data that stops too early shows here, as room that was not filled.
    require(m_stream->avail_out == 0);
}

void CPNGInflater::finish()
{
    // Room for one byte too many, which has to stay unused.
    Bytef more;
    m_stream->next_out = &more;
    m_stream->avail_out = sizeof(more);
    require(inflate(m_stream.get(), Z_FINISH) == Z_STREAM_END && m_stream->avail_out == sizeof(more));
}

}
