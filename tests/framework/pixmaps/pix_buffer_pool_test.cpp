/*
 * Checks that released pixel buffers come back from the pool with their storage, and that a copied
 * buffer has pixels of its own. Buffers move into release() and out of acquire(), so raw pointers
 * are noted beforehand to recognise them later.
 */
#include "framework/pixmaps/pix_buffer_pool.h"

#include "tests/framework/pixmaps/pixmap_fixture.h"

namespace Zalmo {
namespace {

TEST(PixBufferPool, GivesTheNewestBufferOfTheKindAgain)
{
    CPixBufferPool pool;
    auto older = pool.acquire(16, 3);
    auto newer = pool.acquire(16, 3);
    newer->setSize({ 40, 30 });
    const CPooledPixBuffer* const expected = newer.get();
    const uint8_t* const pixels = newer->getView().getPlane(0);
    pool.release(std::move(older));
    pool.release(std::move(newer));

    EXPECT_NE(pool.acquire(8, 3).get(), expected);
    const auto again = pool.acquire(16, 3);
    EXPECT_EQ(again.get(), expected);
    again->setSize({ 20, 10 });
    EXPECT_EQ(again->getView().getPlane(0), pixels) << "no new storage for less";

    // Kinds that are rarely asked for are not kept.
    pool.release(pool.acquire(8, 9));
    pool.release(nullptr);
}

TEST(PixBufferPool, CopiesLookAtTheirOwnPixels)
{
    CPooledPixBuffer first(8, 2, 4, 0), second(8, 1, 4, 0);
    first.setSize({ 3, 1 });
    setSamples(first.getPixmap(), { 1, 2, 3 }, 1);
    // The view starts at column 1 of plane 1, so writing at its start changes the middle sample of
    // the copy.
    first.lock({ 1, 0, 3, 1 }, { 1, 1 });
    second = first;
    second.getView().getRow(0, 0)[0] = 9;
    EXPECT_THAT(samplesOf(first.getPixmap(), 1), testing::ElementsAre(1, 2, 3));
    EXPECT_THAT(samplesOf(second.getPixmap(), 1), testing::ElementsAre(1, 9, 3));
}

}
}
