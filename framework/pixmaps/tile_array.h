#pragma once

#include "framework/core/link.h"
#include <cstddef>
#include <cstdint>
#include <vector>

namespace Zalmo {

class CVirtualTile;

// The tiles of a virtual pixmap. An entry gets its tile when it is first locked.
class CTileArray : public CLink<CTileArray>
{
public:
    explicit CTileArray(uint8_t tileClass);
    // A copy has as many entries, and no tiles.
    CTileArray(const CTileArray& other);
    CTileArray& operator=(const CTileArray& other);
    ~CTileArray();

    std::size_t size() const { return m_tiles.size(); }
    void resize(std::size_t count);
    void acquireAll();

    uint8_t* lock(std::size_t entry);
    void unlock(std::size_t entry);
    void markDirty(std::size_t entry);

    // The heap goes, and with it the tiles of all arrays.
    static void forgetAllTiles();

private:
    std::vector<CVirtualTile*> m_tiles;
    uint8_t m_class;
};

}
