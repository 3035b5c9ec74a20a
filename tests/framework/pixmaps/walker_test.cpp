/*
 * Checks how an accessor steps through the tiles of one pixmap and how a walker leads several
 * pixmaps through pieces that lie in a single tile of each. A pixmap that counts locks and records
 * dirty tiles stands at the centre: its lock count must be back at 0 when a walk ends, is stopped
 * or throws. The walker hands itself to a kernel, whose result says whether to go on.
 */
#include "framework/pixmaps/pix_walker.h"

#include "framework/core/errors/exception.h"
#include "framework/pixmaps/virtual_pixmap.h"
#include "tests/framework/pixmaps/pixmap_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

// A pixmap whose tiles only count how they are used.
class CountingPixmap : public CPixmap
{
public:
    // The depth is 8 bits, so a row of a tile has as many bytes as pixels. One buffer serves all
    // tiles, which is enough because no test here looks at the pixels in it.
    CountingPixmap(CPoint size, CPoint tileSize, int32_t planeCount = 1)
        : CPixmap(8, planeCount)
        , m_bytes(tileSize.x * tileSize.y)
    {
        m_size = size;
        m_tileSize = tileSize;
        m_rowBytes = tileSize.x;
    }

    void setSize(CPoint) override { }
    uint8_t* lockTile(const Tile& tile) override
    {
        // With one plane this fails at column 1, after the first tile of a row was had. With two
        // planes it already fails at plane 1 of column 0, while plane 0 is locked. The throw comes
        // before the count goes up, so a failed lock needs no unlock.
        if (failing && tile.column + tile.plane == 1)
            throw CSystemError(1);
        ++locked;
        return m_bytes.data();
    }
    void unlockTile(const Tile&) override { --locked; }
    void markTileDirty(const Tile& tile) override { dirty.emplace_back(tile.column, tile.row); }

    int locked = 0;
    bool failing = false;
    std::vector<std::pair<int, int>> dirty;

private:
    std::vector<uint8_t> m_bytes;
};

TEST(PixAccessor, WalksTileByTile)
{
    CountingPixmap pixmap({ 300, 200 }, { 128, 128 });
    // The rectangle reaches past the 300 * 200 pixmap and is cut to it. The cells then break at
    // the multiples of 128 and come row by row.
    CPixAccessor accessor(pixmap, { 100, 50, 400, 250 });
    EXPECT_EQ(accessor.getArea(), CRect(100, 50, 300, 200));
    std::vector<CRect> cells;
    while (accessor.next()) {
        EXPECT_EQ(pixmap.locked, 1);
        cells.push_back(accessor.getCell());
    }
    EXPECT_THAT(cells,
        ElementsAre(CRect(100, 50, 128, 128), CRect(128, 50, 256, 128), CRect(256, 50, 300, 128),
            CRect(100, 128, 128, 200), CRect(128, 128, 256, 200), CRect(256, 128, 300, 200)));
    // Asking again after the end is allowed and locks nothing.
    EXPECT_FALSE(accessor.next());
    EXPECT_EQ(pixmap.locked, 0);

    CMemoryPixmap block(8, 300, 200, 1);
    EXPECT_TRUE(CPixAccessor(block, { 100, 50, 400, 250 }).isSingleCell());
    // The rectangle begins at the right edge, so nothing is left after the cut.
    EXPECT_FALSE(CPixAccessor(block, { 300, 0, 400, 250 }).hasCells());
}

TEST(PixAccessor, LetsGoOfTilesWhenOneCannotBeHad)
{
    CountingPixmap pixmap({ 300, 200 }, { 128, 128 });
    pixmap.failing = true;
    CPixWalker walker;
    walker.add(pixmap, pixmap.getBounds());
    EXPECT_THROW(walker.run([](CPixWalker&) { return true; }), CSystemError);
    EXPECT_EQ(pixmap.locked, 0);

    CountingPixmap planes({ 300, 200 }, { 128, 128 }, 2);
    planes.failing = true;
    CPixAccessor accessor(planes, planes.getBounds());
    EXPECT_THROW(accessor.next(), CSystemError);
    EXPECT_EQ(planes.locked, 0);
    // A failed step leaves an empty cell and does not move on: once locking works again, the next
    // call gives the first cell.
    EXPECT_EQ(accessor.getCell(), CRect());
    planes.failing = false;
    EXPECT_TRUE(accessor.next());
    EXPECT_EQ(accessor.getCell(), CRect(0, 0, 128, 128));
}

// Walks the given parts together and returns the rectangles of the pixmap with the index shown, in
// that pixmap's own coordinates. Along the way it checks that the views are equally wide in each
// piece.
std::vector<CRect> piecesOf(std::initializer_list<std::pair<CPixmap*, CRect>> parts, std::size_t shown = 0)
{
    CPixWalker walker;
    for (const auto& [pixmap, rect] : parts)
        walker.add(*pixmap, rect);
    std::vector<CRect> pieces;
    walker.run([&](CPixWalker& pixmaps) {
        for (std::size_t i = 0; i < pixmaps.getCount(); ++i)
            EXPECT_EQ(pixmaps[i].getView().getWidth(), pixmaps[0].getView().getWidth());
        pieces.push_back(pixmaps[shown].getView().getRect());
        return true;
    });
    return pieces;
}

TEST(PixWalker, StaysInOneTileOfEachPixmap)
{
    CMemoryPixmap block(8, 30, 10, 1);
    CountingPixmap tiled({ 30, 10 }, { 20, 10 });
    CountingPixmap sameTiles({ 30, 10 }, { 20, 10 });
    CountingPixmap otherTiles({ 30, 10 }, { 16, 8 });
    const CRect all = block.getBounds();

    EXPECT_THAT(piecesOf({ { &block, all } }), ElementsAre(all));
    // The tile border at x = 20 lies 20 pixels into the second rectangle. In the block, which
    // starts at 5, the cut is therefore at 25.
    EXPECT_THAT(piecesOf({ { &block, { 5, 0, 30, 5 } }, { &tiled, { 0, 5, 25, 10 } } }),
        ElementsAre(CRect(5, 0, 25, 5), CRect(25, 0, 30, 5)));
    EXPECT_EQ(piecesOf({ { &tiled, all }, { &sameTiles, all } }).size(), 2u);
    // The tiles of the first pixmap set the outer order: x from 0 to 20 is finished, with cuts at
    // x = 16 and y = 8 from the second, before 20 to 30 begins.
    EXPECT_THAT(piecesOf({ { &tiled, all }, { &otherTiles, all }, { &block, all } }, 2),
        ElementsAre(CRect(0, 0, 16, 8), CRect(16, 0, 20, 8), CRect(0, 8, 16, 10), CRect(16, 8, 20, 10),
            CRect(20, 0, 30, 8), CRect(20, 8, 30, 10)));
    EXPECT_EQ(tiled.locked + sameTiles.locked + otherTiles.locked, 0);
}

TEST(PixWalker, LeavesOutWhatDoesNotFit)
{
    CountingPixmap tiled({ 30, 10 }, { 20, 10 });
    CountingPixmap second({ 30, 10 }, { 16, 8 });
    CountingPixmap third({ 30, 10 }, { 8, 8 });
    const CRect all = tiled.getBounds();
    CPixWalker walker;
    walker.add(tiled, { 50, 50, 60, 60 });
    EXPECT_EQ(walker.getCount(), 0u);
    // With nothing added the kernel must not be called, or its throw would end the test.
    walker.run([](CPixWalker&) -> bool { throw 1; });
    walker.add(tiled, all);
    // One pixel narrower than the first rectangle, so it is not taken.
    walker.add(second, { 0, 0, 29, 10 });
    EXPECT_EQ(walker.getCount(), 1u);
    walker.add(second, all);
    // The size fits, but a third pixmap with yet another tile grid is left out. The test before
    // this one shows that a block with a single cell can still be the third.
    walker.add(third, all);
    EXPECT_EQ(walker.getCount(), 2u);
}

TEST(PixWalker, StopsWhenTold)
{
    CountingPixmap tiled({ 30, 30 }, { 10, 10 });
    CPixWalker walker;
    walker.add(tiled, tiled.getBounds());
    int pieces = 0;
    // Nine tiles are there. The fourth call returns false, which ends the walk and still has to
    // unlock that tile.
    walker.run([&](CPixWalker&) { return ++pieces < 4; });
    EXPECT_EQ(pieces, 4);
    EXPECT_EQ(tiled.locked, 0);
}

TEST(PixWalker, MarksWhatAKernelHasWritten)
{
    CMemoryPixmap block(8, 30, 10, 1);
    CountingPixmap tiled({ 30, 10 }, { 20, 10 });
    // The list is cleared first, so the result counts the marks of this one action. Being the
    // source of a copy must add none.
    const auto dirtyAfter = [&](auto work) {
        tiled.dirty.clear();
        work();
        return tiled.dirty.size();
    };
    EXPECT_EQ(dirtyAfter([&] { copyPixmap(tiled, block); }), 2u);
    EXPECT_EQ(dirtyAfter([&] { copyPixmap(block, tiled); }), 0u);
    EXPECT_EQ(dirtyAfter([&] { swapPixmaps(block, tiled); }), 2u);
    // x from 25 to 30 lies wholly in the second tile, so one mark is enough.
    EXPECT_EQ(dirtyAfter([&] { fillPixmapRect(tiled, { 25, 0, 30, 1 }, nullptr); }), 1u);
}

}
}
