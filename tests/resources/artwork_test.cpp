#include "resources/artwork.h"

#include "framework/core/process/environment.h"
#include "framework/platform/resources/resource_data_provider.h"
#include "framework/platform/resources/resource_loader.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace Zalmo {
namespace {

uint32_t bigEndian(std::span<const uint8_t> bytes)
{
    return bytes[0] << 24 | bytes[1] << 16 | bytes[2] << 8 | bytes[3];
}

// From the header of a PNG file that goes on to its end mark; (0, 0) for anything else.
CPoint sizeOfPng(std::span<const uint8_t> png)
{
    constexpr std::string_view kStart = "\x89PNG\r\n\x1A\n";
    const std::string_view text(reinterpret_cast<const char*>(png.data()), png.size());
    if (!text.starts_with(kStart) || text.size() < 45 || text.substr(text.size() - 8, 4) != "IEND")
        return {};
    return { static_cast<int32_t>(bigEndian(png.subspan(16))),
        static_cast<int32_t>(bigEndian(png.subspan(20))) };
}

class Artwork : public testing::Test
{
protected:
    Artwork() { setModuleHandles(registration.module()); }
    ~Artwork() override { setModuleHandles(before); }

    std::vector<std::string> namesInIndex() const
    {
        constexpr std::size_t kHeader = 546;
        constexpr std::size_t kEntry = 368;
        CMemoryBlock index;
        EXPECT_TRUE(CResourceLoader().loadByName(index, "IDXF", "IconResources.idx"));
        std::vector<std::string> names;
        for (std::size_t entry = kHeader; entry < index.size(); entry += kEntry)
            names.emplace_back(index.as<char>() + entry);
        return names;
    }

    const HINSTANCE before = getInstanceHandle();
    const ModuleRegistration registration { this, artworkResources() };
    CResourceDataProvider icons;
};

TEST_F(Artwork, HasEveryIconInBothResolutions)
{
    std::array<int, ResourceDataProvider::kStates> iconsWithState = {};
    for (const std::string& name : namesInIndex()) {
        for (uint32_t state = 0; state < ResourceDataProvider::kStates; ++state) {
            const CPoint size = icons.getImageSize(name, 0, state).value_or(CPoint());
            const CPoint highSize = icons.getImageSize(name, 1, state).value_or(CPoint());
            EXPECT_EQ(highSize, CPoint(2 * size.x, 2 * size.y)) << name;
            EXPECT_EQ(sizeOfPng(icons.getImageData(name, 0, state)), size) << name;
            EXPECT_EQ(sizeOfPng(icons.getImageData(name, 1, state)), highSize) << name;
            iconsWithState[state] += size != CPoint();
        }
    }
    // Normal, under the mouse, inactive, pressed, normal on dark.
    EXPECT_THAT(iconsWithState, ElementsAre(222, 40, 25, 0, 44, 0, 22, 0));
}

TEST_F(Artwork, FitsWhereControlsPutIt)
{
    for (const auto& [name, size] : std::initializer_list<std::pair<const char*, CPoint>> {
             { "SliderUpButtonSm.png", { 7, 11 } }, { "SliderLfButtonLg.png", { 16, 9 } },
             { "Slider3GrooveTop.png", { 6, 3 } }, { "Tb2BackRight.png", { 28, 17 } },
             { "Tb2FrontLeftFill.png", { 17, 18 } }, { "FENFlyout.png", { 18, 13 } },
             { "IconTabFlyout.png", { 14, 7 } }, { "DiscloseChevronDown.png", { 17, 16 } } })
        EXPECT_EQ(icons.getImageSizeForName("PICn", name), size) << name;
}

TEST_F(Artwork, PointsWithTheHotSpot)
{
    EXPECT_EQ(icons.getHotSpotFor("PNGf", 26000), CPoint(0, 0));
    EXPECT_EQ(icons.getHotSpotFor("PNGf", 26004), CPoint(12, 12));
    EXPECT_EQ(icons.getImageSizeFor("PNGf", 26004), CPoint(25, 25));
}

TEST_F(Artwork, HasPicturesOutsideTheIndex)
{
    const CResourceLoader loader;
    CMemoryBlock picture;
    EXPECT_TRUE(loader.load(picture, "PICn", 16100));
    EXPECT_EQ(sizeOfPng({ picture.data(), picture.size() }), CPoint(32, 32));
    EXPECT_TRUE(loader.loadByName(picture, "HICn", "InfoIcon"));
    EXPECT_EQ(sizeOfPng({ picture.data(), picture.size() }), CPoint(64, 64));
    EXPECT_TRUE(loader.load(picture, "HNGf", 26046));
    EXPECT_EQ(sizeOfPng({ picture.data(), picture.size() }), CPoint(50, 50));
}

}
}
