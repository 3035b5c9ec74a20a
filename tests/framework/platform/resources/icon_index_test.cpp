/*
 * Checks how icon images are found by name, state and resolution in an index file, and how a
 * resource loader asks that index before the resources of a module. makeIndex builds a valid index
 * field by field, and Index passes it to parseIndex and serves two data files of nine bytes. The
 * tests compare the slices that come back, change the index to see it refused, and damage it to
 * see that answers stay within the data. The loader tests run in child processes and register the
 * same kind of index as a module resource.
 */
#include "framework/platform/resources/icon_index.h"

#include "framework/core/process/environment.h"
#include "framework/platform/resources/resource_conversion_thunk.h"
#include "framework/platform/resources/resource_data_provider.h"
#include "framework/platform/resources/resource_loader.h"
#include "standins/windows/module_registration.h"
#include "tests/framework/platform/damaged_samples.h"
#include <cstring>
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

using Bytes = std::vector<uint8_t>;

struct Image
{
    const char* name;
    // For resolution 0; the next one has all doubled.
    CPoint size;
    CPoint hotSpot;
    uint32_t state;
    uint32_t offset;
    uint32_t length;
};

void append(Bytes& bytes, std::string_view text, std::size_t size)
{
    // Zeros fill the field, since the length after the insertion is the old one plus `size`. A
    // text as long as its field, such as the 48 letters of kLongName, is left without a zero at
    // its end.
    bytes.insert(bytes.end(), text.begin(), text.end());
    bytes.resize(bytes.size() + size - text.size());
}

Bytes makeIndex(const std::vector<Image>& images)
{
    Bytes index;
    append(index, "Lumivorex Icon Resource Index 1.0\n", 34);
    for (const char* name : { "Low.dat", "High.dat", "Missing.dat", "" })
        append(index, name, 128);
    for (const Image& image : images) {
        append(index, image.name, 48);
        // Widths start at 0, heights at 4 and hot spots at 8 and 12, with a place for each of four
        // resolutions. Offsets start at 16 and lengths at 48, with eight states per resolution:
        // state 4 at resolution 1 has its offset at 16 + 8 + 4 = 28 and its length at 60.
        // Resolutions 2 and 3 stay zero.
        std::array<uint32_t, 80> numbers {};
        for (const uint32_t resolution : { 0, 1 }) {
            numbers[resolution] = image.size.x << resolution;
            numbers[4 + resolution] = image.size.y << resolution;
            numbers[8 + resolution] = image.hotSpot.x << resolution;
            numbers[12 + resolution] = image.hotSpot.y << resolution;
            numbers[16 + resolution * 8 + image.state] = image.offset;
            numbers[48 + resolution * 8 + image.state] = image.length;
        }
        append(index, { reinterpret_cast<const char*>(numbers.data()), sizeof(numbers) }, sizeof(numbers));
    }
    return index;
}

const std::string kLongName(48, 'n');
// Offsets count into the nine bytes of a data file. Plus takes bytes 4 to 6 and Behind starts just
// past the end. TooLong ends at 8 + 0xFFFFFFFF, which wraps to 7 in 32 bits and would then seem to
// fit.
const Bytes kIndex = makeIndex({
    { "Plus", { 9, 7 }, { 1, 2 }, 0, 4, 3 },
    { "Alpha_26019", { 16, 16 }, { 8, 9 }, 0, 7, 2 },
    { "Pressed", { 5, 5 }, {}, 4, 4, 1 },
    { "Empty", { 5, 5 }, {}, 0, 4, 0 },
    { "Behind", { 5, 5 }, {}, 0, 9, 1 },
    { "TooLong", { 5, 5 }, {}, 0, 8, 0xFFFFFFFF },
    { kLongName.c_str(), { 1, 1 }, {}, 0, 4, 1 },
});

class Index : public ResourceDataProvider
{
public:
    explicit Index(const Bytes& bytes)
    {
        CMemoryBlock block;
        block.setData(bytes.data(), 0, bytes.size());
        m_isRead = parseIndex(block);
    }

    bool isRead() const { return m_isRead; }
    std::string image(const std::string& name, uint32_t resolution = 0, uint32_t state = 0)
    {
        const std::span<const uint8_t> data = getImageData(name, resolution, state);
        return { data.begin(), data.end() };
    }

protected:
    bool loadIndex() override { return m_isRead; }
    std::span<const uint8_t> getDataFile(uint32_t resolution) override
    {
        // The answer is a span that merely points to the bytes, so they must outlive the call.
        static const Bytes files[] = { { 't', 'a', 'g', 's', 'P', 'N', 'G', '1', '9' },
            { 'T', 'A', 'G', 'S', 'H', 'I', 'G', 'H', '!' } };
        return resolution < 2 ? files[resolution] : std::span<const uint8_t>();
    }

private:
    bool m_isRead;
};

TEST(IconIndex, FindsImagesAndTheirSizes)
{
    Index index(kIndex);
    ASSERT_TRUE(index.isRead());
    EXPECT_EQ(index.getDataFileName(1), "High.dat");
    EXPECT_EQ(index.image("Plus"), "PNG");
    EXPECT_EQ(index.image("Plus", 1), "HIG");
    // Alpha_26019 also answers to the number after its underscore; bytes 7 and 8 of the low file
    // are "19".
    EXPECT_EQ(index.image("26019"), "19");
    EXPECT_EQ(index.image("Pressed", 0, 4), "P");
    EXPECT_EQ(index.image(kLongName), "P");
    EXPECT_EQ(index.getImageSize("Plus", 1, 0), CPoint(18, 14));
    EXPECT_EQ(index.getHotSpot("26019"), CPoint(8, 9));

    // The sum is empty if its parts are: case counts in names, Pressed has no image in state 0,
    // and Plus has none at resolution 2.
    EXPECT_EQ(index.image("plus") + index.image("Pressed") + index.image("Plus", 2), "");
    EXPECT_EQ(index.image("Empty") + index.image("Behind") + index.image("TooLong"), "");
    // A record has places for four resolutions and eight states. Taken unchecked, state 8 would
    // read place 16 + 8 = 24, which is the offset for resolution 1.
    EXPECT_EQ(index.image("Plus", 9, 0) + index.image("Plus", 0, 8), "");
    // A size of 5 x 5 is on record, but a state without an image gives none.
    EXPECT_FALSE(index.getImageSize("Pressed", 0, 0));
    EXPECT_FALSE(index.getHotSpot("none"));
}

TEST(IconIndex, RefusesOtherFiles)
{
    Bytes longer = kIndex;
    longer.push_back(0);
    Bytes other = kIndex;
    other[0] = 'l';
    EXPECT_FALSE(Index(longer).isRead());
    EXPECT_FALSE(Index(other).isRead());
    // The heading of 34 bytes and four names of 128 make 546, the shortest index, which lists no
    // images. After that come whole records of 48 + 320 bytes, so a single extra byte is refused
    // too.
    EXPECT_FALSE(Index(Bytes(kIndex.begin(), kIndex.begin() + 545)).isRead());
    EXPECT_FALSE(Index(Bytes()).isRead());
    EXPECT_TRUE(Index(Bytes(kIndex.begin(), kIndex.begin() + 546)).isRead());
}

TEST(IconIndex, TakesDamagedFiles)
{
    tryDamaged({ kIndex }, [](const Bytes& bytes) {
        Index index(bytes);
        for (const char* name : { "Plus", "26019", "Behind", "TooLong", "" })
            for (uint32_t resolution = 0; resolution < 4; ++resolution) {
                // Every byte of it can be read.
                const std::string image = index.image(name, resolution);
                EXPECT_LE(image.size(), 9u);
                index.getImageSize(name, resolution, 0);
                index.getHotSpot(name);
            }
    });
}

TEST(ImageTypes, ComeInTwoResolutions)
{
    using Thunk = ResourceConversionThunk;
    EXPECT_STREQ(Thunk::toHighResolutionType("PIND"), "HIND");
    EXPECT_STREQ(Thunk::toStandardType("HNGf"), "PNGf");
    // A type that is standard already gives an empty answer, not itself.
    EXPECT_FALSE(Thunk::toStandardType("PNGf"));
    EXPECT_FALSE(Thunk::toHighResolutionType("picn"));
    EXPECT_FALSE(Thunk::toStateAndResolution("Glos"));
    const auto place = Thunk::toStateAndResolution("HICp");
    ASSERT_TRUE(place);
    EXPECT_EQ(std::pair(place->state, place->resolution), std::pair(4u, 1u));
    EXPECT_EQ(Thunk::stripPngExtension("Plus.PNG"), "Plus");
    EXPECT_EQ(Thunk::stripPngExtension("Plus.gif"), "Plus.gif");
}

// The process has one provider, which reads its index once.
template <class Test> void expectInNewProcess(Test test)
{
    // In this style the child starts the test program afresh, so it has no provider left from
    // earlier tests. _Exit hands over the result without running destructors.
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    EXPECT_EXIT(std::_Exit(test() ? 0 : 1), testing::ExitedWithCode(0), "");
}

std::string load(const char* type, const char* name)
{
    // The block starts with three bytes to show that loading an empty resource sets its size to 0.
    CMemoryBlock block(3);
    const CResourceLoader loader;
    const bool isFound = name[0] == '#' ? loader.load(block, type, static_cast<uint16_t>(std::atoi(name + 1)))
                                        : loader.loadByName(block, type, name);
    return isFound ? std::string(block.as<char>(), block.size()) : "none";
}

bool loadsFromIndexThenModule(const Bytes& index)
{
    const auto bytes = [](const auto& data) { return std::as_bytes(std::span(data.data(), data.size())); };
    static const std::string_view low = "tagsPNG19";
    static const std::string_view inModule = "module";
    // Number 26019 is here and in the index, so the bytes that come back tell which was asked
    // first. High.dat is left out, so the high types find no image.
    const ModuleResource resources[] = {
        { "IDXF", 0, bytes(index), "IconResources.idx" },
        { "IDXD", 0, bytes(low), "LOW.DAT" },
        { "PICN", 5, bytes(inModule) },
        { "PNGf", 26019, bytes(inModule) },
        { "PNGf", 6, {} },
        { "KELf", 0, bytes(inModule), "Window" },
    };
    const ModuleRegistration registration(resources, resources);
    // This must come before the first load, because the index is itself a resource of this module.
    setModuleHandles(registration.module());
    // The address tells the two calls apart: one passes kIndex itself, the other a temporary of
    // 100 bytes, too short to be an index.
    const bool hasIndex = &index == &kIndex;
    const CResourceLoader loader;
    // An empty resource counts as found and gives "", while a number that is not there gives
    // "none". The hot spot for the high type is still 8, 9 and not the doubled 16, 18.
    return load("PNGf", "#26019") == (hasIndex ? "19" : "module")
        && load("PICr", "Plus.png") == (hasIndex ? "PNG" : "none") && load("HICn", "Plus") == "none"
        && load("PICn", "#5") == "module" && load("PNGf", "#6") == "" && load("PNGf", "#7") == "none"
        && load("KELf", "window") == "module" && load("IDXD", "Low.dat") == low
        && CResourceDataProvider::instance().getHotSpotFor("HNGf", 26019)
        == (hasIndex ? std::optional(CPoint(8, 9)) : std::nullopt)
        && loader.countTypes() == 5 && loader.getNthType(2) == "PICN" && loader.countNames("pngf") == 2;
}

TEST(ResourceLoader, LooksIntoTheIndexFirst)
{
    expectInNewProcess([] { return loadsFromIndexThenModule(kIndex); });
    expectInNewProcess([] { return loadsFromIndexThenModule(Bytes(100)); });
}

}
}
