/*
 * Checks the heap that keeps pixmap tiles in memory up to a limit and saves the rest in swap
 * files. Tiles are acquired by size class, get memory when locked, and may lose it again once
 * unlocked; what was marked as changed then comes back from the file. The cases press on this from
 * several sides: a low limit, explicit eviction, failing allocations, a damaged file and the end
 * of the heap while tiles are still in use. The heap is one shared instance, so the fixture
 * replaces it for each test.
 */
#include "framework/pixmaps/virtual_heap.h"

#include "framework/core/errors/exception.h"
#include "framework/core/host/lumivorex_plugin.h"
#include "framework/core/memory/memory.h"
#include "framework/core/process/service.h"
#include "framework/pixmaps/virtual_pixmap.h"
#include "standins/windows/errors.h"
#include "tests/framework/pixmaps/pixmap_fixture.h"
#include <filesystem>

namespace fs = std::filesystem;
using testing::Each;

#if defined(__SANITIZE_ADDRESS__)
// An allocation that is too great fails, as it would without the sanitizer.
extern "C" __attribute__((visibility("default"))) const char* __asan_default_options()
{
    return "allocator_may_return_null=1";
}
#endif

namespace Zalmo {
namespace {

// A size class, not a size: class 0 has slots of 256 bytes, and 256 << 4 is 4096.
constexpr uint8_t k4KiB = 4;

class VirtualHeap : public testing::Test
{
protected:
    ~VirtualHeap() override { endHeap(); }

    static CVirtualHeap& newHeap()
    {
        endHeap();
        return *CVirtualHeap::instance(true);
    }
    // Leaves references to the old heap and its tiles dangling. After this, tests reach a heap
    // through instance(), where false means that none is made if there is none.
    static void endHeap() { CServiceT<CVirtualHeap>::holder().destroy(); }
    static std::vector<fs::path> swapFiles()
    {
        std::vector<fs::path> files;
        // DIRIVO_HOME has to name an existing directory.
        for (const auto& entry : fs::recursive_directory_iterator(std::getenv("DIRIVO_HOME")))
            if (entry.path().string().find("_ZHP_") != std::string::npos)
                files.push_back(entry.path());
        // Directory order is unspecified; sorting keeps index 0 on the same file.
        std::ranges::sort(files);
        return files;
    }

    CVirtualHeap& heap = newHeap();
};

void write(CVirtualTile& tile, uint8_t byte)
{
    std::memset(tile.lock(), byte, tile.size());
    // Marked while still locked, since after unlock() the tile can be evicted, and unmarked
    // changes would be lost.
    tile.markDirty();
    tile.unlock();
}

std::vector<uint8_t> read(CVirtualTile& tile)
{
    const uint8_t* bytes = tile.lock();
    // The bytes are copied before unlocking, as the memory may go to another tile afterwards.
    std::vector<uint8_t> content(bytes, bytes + tile.size());
    tile.unlock();
    return content;
}

TEST_F(VirtualHeap, MakesSlotsInBatchesAndReusesThem)
{
    EXPECT_TRUE(swapFiles().empty());
    CVirtualTile& first = heap.acquireTile(0);
    ASSERT_FALSE(swapFiles().empty());
    EXPECT_LE(swapFiles().size(), 16u);
    EXPECT_EQ(fs::file_size(swapFiles()[0]), 64u << 10);
    // The first batch is 64 KiB, which is 256 slots of 256 bytes, so the file does not grow in
    // this loop.
    for (int i = 1; i < 256; ++i)
        ASSERT_EQ(heap.acquireTile(0).slotOffset(), i * 256u);
    EXPECT_EQ(fs::file_size(swapFiles()[0]), 64u << 10);
    heap.releaseTile(first);
    // A released tile is handed out again as the same object.
    EXPECT_EQ(&heap.acquireTile(0), &first);

    // A slot of another class starts behind the first batch.
    EXPECT_EQ(heap.acquireTile(15).slotOffset(), 64u << 10);
    EXPECT_EQ(heap.growClass(9, 3), 3u);
    // Asking for fewer than there are leaves the count at 3.
    EXPECT_EQ(heap.growClass(9, 2), 3u);
    endHeap();
    EXPECT_TRUE(swapFiles().empty());
}

TEST_F(VirtualHeap, OpensSwapFilesWhereItIsTold)
{
    constexpr uint32_t kDriveC = 3;
    constexpr uint32_t kRemoteDriveZ = 26;
    // Drives that cannot be used are passed over, and C: remains. Opening again below adds no
    // files.
    heap.openSwapFiles({ kRemoteDriveZ, kDriveC, 1000 });
    const std::size_t count = swapFiles().size();
    EXPECT_GE(count, 1u);
    heap.openSwapFiles();
    EXPECT_EQ(swapFiles().size(), count);

    // No drive will do, but there is always the temporary folder.
    newHeap().openSwapFiles({ kRemoteDriveZ });
    ASSERT_EQ(swapFiles().size(), 1u);
    EXPECT_THAT(swapFiles()[0].filename(), testing::MatchesRegex("[0-9]+_[0-9]+_ZHP_0\\.tmp"));
    EXPECT_EQ(swapFiles()[0].parent_path().filename(), "Temp");
}

// In a host whose scratch files lie twice on C:, which makes twice as many of them.
class ScratchPlugin : public CLumivorexPlugin
{
public:
    ~ScratchPlugin() override { stop(); }

    const HostBasicSuite* getBasicSuite() override
    {
        // The suites and the data are static because the caller keeps pointers to them; the
        // lambdas capture nothing and so convert to plain function pointers.
        static constexpr uint8_t kVolumes[] = { 0, 0, 0, 3, 0, 0, 0, 3 };
        static constexpr HostPropertySuite properties {
            .get = [](HostID, HostID key, int32_t, int64_t*, HostMemoryHandle* complex) -> HostResult {
                if (key != 'svls')
                    return -1;
                *complex = reinterpret_cast<HostMemoryHandle>(&handles);
                ++handles;
                return 0;
            },
        };
        static constexpr HostHandleSuite memory {
            .dispose = [](HostMemoryHandle) { --handles; },
            .lock = [](HostMemoryHandle) { return const_cast<void*>(static_cast<const void*>(kVolumes)); },
            .unlock = [](HostMemoryHandle) {},
            .getSize = [](HostMemoryHandle) -> int32_t { return sizeof kVolumes; },
        };
        static constexpr HostBasicSuite basic {
            .acquire = [](const char* name, int32_t, const void** suite) -> int32_t {
                *suite = std::string_view(name) == HostPropertySuite::kName
                    ? static_cast<const void*>(&properties)
                    : std::string_view(name) == HostHandleSuite::kName ? &memory
                                                                       : nullptr;
                return *suite ? 0 : -1;
            },
            .release = [](const char*, int32_t) -> int32_t { return 0; },
        };
        return &basic;
    }

    // Goes up for each handle given out and down when it is disposed of, so anything but 0 at the
    // end is a leak.
    static inline int handles = 0;
};

TEST_F(VirtualHeap, IsSetUpByThePlugInWithTheFirstPixmap)
{
    // Counts the files for one mention of C: first. The heap then has to end, so that the pixmap
    // makes a new one with the plug-in present.
    heap.openSwapFiles({ 3 });
    const std::size_t count = swapFiles().size();
    endHeap();

    ScratchPlugin plugin;
    // Making the tiles at once means the heap is already set up when the constructor returns.
    const CVirtualPixmap pixmap(3, 100, 100, 1, CVirtualPixmap::kTiles64, CVirtualPixmap::Order::Planar,
        CVirtualPixmap::Tiles::AtOnce);
    EXPECT_EQ(swapFiles().size(), std::min<std::size_t>(2 * count, 16));
    EXPECT_EQ(ScratchPlugin::handles, 0);
    EXPECT_GE(CVirtualHeap::instance(false)->getLimit(), 32u << 20);
    EXPECT_LE(CVirtualHeap::instance(false)->getLimit(), 512u << 20);
}

TEST_F(VirtualHeap, SavesTheTilesThatWereNotUsedForLongest)
{
    // Room for 16 tiles of 4 KiB, which the loop fills exactly.
    heap.setLimit(64 << 10);
    std::vector<CVirtualTile*> tiles;
    for (int i = 0; i < 16; ++i) {
        tiles.push_back(&heap.acquireTile(k4KiB));
        write(*tiles[i], static_cast<uint8_t>(i));
    }
    // Tile 0 is oldest but locked, and reading tile 1 makes it recent. So the seventeenth tile
    // takes the memory of tile 2.
    tiles[0]->lock();
    read(*tiles[1]);
    write(heap.acquireTile(k4KiB), 99);
    EXPECT_EQ(heap.getAllocated(), 64u << 10);
    EXPECT_TRUE(tiles[1]->isEvictable());
    EXPECT_FALSE(tiles[2]->isEvictable());
    tiles[0]->unlock();

    // There are more tiles than fit, so some of these contents have to come back from the swap
    // file.
    for (int i = 15; i >= 0; --i)
        EXPECT_THAT(read(*tiles[i]), Each(i));
}

TEST_F(VirtualHeap, KeepsLockedTilesAboveTheLimit)
{
    heap.setLimit(4 << 10);
    CVirtualTile& first = heap.acquireTile(k4KiB);
    CVirtualTile& second = heap.acquireTile(k4KiB);
    uint8_t* bytes = first.lock();
    second.lock();
    // Neither tile may be evicted while locked, so the heap goes to 8 KiB despite its limit of 4.
    // Once they are unlocked, a limit of 0 takes both.
    EXPECT_EQ(heap.getAllocated(), 8u << 10);
    bytes[0] = 1;
    first.unlock();
    second.unlock();
    heap.setLimit(0);
    EXPECT_EQ(heap.getAllocated(), 0u);
}

TEST_F(VirtualHeap, KeepsWhatWasWrittenAfterATileCameBack)
{
    CVirtualTile& tile = heap.acquireTile(k4KiB);
    write(tile, 1);
    tile.evict();
    // The saved copy still holds 1. Being marked again after the reload is what makes the next
    // eviction save the 2 over it.
    write(tile, 2);
    EXPECT_THAT(read(tile), Each(2));
    tile.evict();
    EXPECT_THAT(read(tile), Each(2));
}

TEST_F(VirtualHeap, LeavesATileWithoutMemoryAlone)
{
    CVirtualTile& tile = heap.acquireTile(k4KiB);
    // Marking a tile that has no memory must not take effect, whether it was never locked or was
    // evicted; otherwise the next eviction would have nothing valid to save.
    tile.markDirty();
    write(tile, 1);
    tile.evict();
    tile.markDirty();
    tile.evict();
    // Stays locked, so 4 KiB remain at a limit of 0.
    heap.acquireTile(k4KiB).lock();
    heap.setLimit(0);
    EXPECT_EQ(heap.getAllocated(), 4u << 10);
    EXPECT_THAT(read(tile), Each(1));
}

TEST_F(VirtualHeap, DoesNotTrustMemoryThatCouldNotBeRead)
{
    CVirtualTile& tile = heap.acquireTile(k4KiB);
    write(tile, 1);
    tile.evict();
    const uint64_t size = fs::file_size(swapFiles()[0]);
    fs::resize_file(swapFiles()[0], 0);
    EXPECT_THROW(tile.lock(), CSystemError);
    // The second try must read again instead of handing out what the failed one left behind.
    EXPECT_THROW(tile.lock(), CSystemError);
    // Growing the file fills it with zeros, so reading 0 shows that the content came from the
    // file.
    fs::resize_file(swapFiles()[0], size);
    EXPECT_THAT(read(tile), Each(0));
}

TEST_F(VirtualHeap, MakesRoomForOthers)
{
    struct Case
    {
        uint64_t size, freed;
    };
    // Whole tiles are freed, and more than the bare minimum: 10,000 bytes would fit in three of 4
    // KiB, but four go. 260 tiles are 1,064,960 bytes.
    for (const Case& c :
        { Case { 10'000, 16 << 10 }, { 1'000'000, 260 * 4096 }, { 2'000'000, 505 * 4096 } }) {
        std::vector<CVirtualTile*> tiles;
        for (int i = 0; i < 600; ++i) {
            tiles.push_back(&heap.acquireTile(k4KiB));
            // Locking gives the tile its memory, and unlocking lets it be taken away.
            tiles[i]->lock();
            tiles[i]->unlock();
        }
        const uint64_t before = heap.getAllocated();
        heap.makeRoom(c.size);
        EXPECT_EQ(before - heap.getAllocated(), c.freed);
        for (CVirtualTile* tile : tiles)
            heap.releaseTile(*tile);
    }
}

TEST_F(VirtualHeap, IsAskedWhenAnAllocationFails)
{
    CVirtualTile& tile = heap.acquireTile(k4KiB);
    write(tile, 3);
    // No allocation of 2^62 bytes can succeed. Before it fails for good, the heap gives up its
    // memory, saving the changed tile.
    EXPECT_THROW(allocMemory(std::size_t { 1 } << 62), CSystemError);
    EXPECT_EQ(heap.getAllocated(), 0u);
    EXPECT_THAT(read(tile), Each(3));
    endHeap();
    // A failing allocation must not create a heap just to ask it for memory.
    EXPECT_THROW(allocMemory(std::size_t { 1 } << 62), CSystemError);
    EXPECT_EQ(CVirtualHeap::instance(false), nullptr);
}

// Gives out only so much memory at a time.
class SmallAllocator : public CTileAllocator
{
public:
    explicit SmallAllocator(std::size_t room)
        : m_room(room)
    {
    }
    void* allocate(std::size_t size) override
    {
        if (size > m_room)
            return nullptr;
        m_room -= size;
        // The size goes into a word in front of the memory, where free() finds it. Sizes should be
        // multiples of that word, as 4096 is, because the division drops the rest.
        return new std::size_t[1 + size / sizeof(std::size_t)] { size } + 1;
    }
    void free(void* memory) override
    {
        const std::size_t* start = static_cast<std::size_t*>(memory) - 1;
        m_room += *start;
        delete[] start;
    }

private:
    std::size_t m_room;
};

TEST_F(VirtualHeap, EvictsWhenMemoryRunsOut)
{
    // Two tiles fit, so from the third on memory must be taken from an earlier tile.
    setTileAllocator(std::make_unique<SmallAllocator>(8 << 10));
    std::vector<CVirtualTile*> tiles;
    for (int i = 0; i < 5; ++i) {
        tiles.push_back(&heap.acquireTile(k4KiB));
        write(*tiles[i], static_cast<uint8_t>(i));
    }
    // Memory goes back to where it came from.
    setTileAllocator(nullptr);
    for (int i = 0; i < 5; ++i)
        EXPECT_THAT(read(*tiles[i]), Each(i));

    setTileAllocator(std::make_unique<SmallAllocator>(0));
    EXPECT_THROW(heap.acquireTile(15).lock(), CSystemError);
    // Puts the usual allocator back, which later tests need.
    setTileAllocator(nullptr);
}

TEST_F(VirtualHeap, TakesTilesAlongWhenItEnds)
{
    CVirtualPixmap pixmap(3, 100, 100, 2, CVirtualPixmap::kTiles64, CVirtualPixmap::Order::Planar,
        CVirtualPixmap::Tiles::AtOnce);
    const uint32_t values[] = { 5, 6 };
    fillPixmap(pixmap, values);
    endHeap();
    EXPECT_EQ(CVirtualHeap::instance(false), nullptr);
    {
        // Copying and destroying a pixmap whose tiles are gone must not bring the heap back;
        // writing to the pixmap below does.
        const CVirtualPixmap gone = pixmap;
    }
    EXPECT_EQ(CVirtualHeap::instance(false), nullptr);
    fillPixmap(pixmap, values);
    EXPECT_THAT(samplesOf(pixmap, 1), Each(6u));
}

}
}
