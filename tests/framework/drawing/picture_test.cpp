#include "framework/drawing/picture.h"

#include "framework/core/errors/exception.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/process.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "resources/artwork.h"
#include "standins/windows/module_registration.h"
#include "tests/framework/platform/files/file_fixture.h"
#include <zlib.h>

using testing::ElementsAre;

namespace Zalmo {
namespace {

void appendChunk(std::string& file, const std::string& typeAndData)
{
    const auto size = static_cast<char>(typeAndData.size() - 4);
    file += std::string { 0, 0, 0, size } + typeAndData + std::string(4, '\0');
}

// One pixel of grey, half transparent. Nobody looks at the checksums.
std::string makePng(uint8_t gray)
{
    const Bytef row[] = { 0, gray, 128 };
    std::string packed(compressBound(sizeof row), '\0');
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, row, sizeof row);
    std::string file = "\x89PNG\r\n\x1A\n";
    appendChunk(file, std::string("IHDR\0\0\0\1\0\0\0\1\x8\x4\0\0\0", 17));
    appendChunk(file, "IDAT" + packed.substr(0, size));
    appendChunk(file, "IEND");
    return file;
}

class ThemeProcess : public CProcess
{
public:
    int32_t getUIBrightness() override { return theme; }

    int32_t theme = 0;
};

// A module with images whose grey tells them apart. The icon index, which the process reads once, has others.
class Pictures : public FileTest
{
protected:
    Pictures() { setModuleHandles(m_registration.module()); }
    ~Pictures() override { setModuleHandles(m_before); }

    // Grey and alpha of the six states.
    static std::vector<std::pair<int, int>> pixelsOf(
        const CPicture& picture, Resolution resolution = Resolution::Standard)
    {
        std::vector<std::pair<int, int>> pixels;
        for (int state = 0; state < 6; ++state) {
            const CPictureImage& image = picture.getStateImage(PictureState(state));
            if (CMemoryPixmap* pixmap = image.getPixmap(resolution))
                pixels.emplace_back(*pixmap->lockTile({ 0, 0, 0 }), *pixmap->lockTile({ 0, 0, 1 }));
        }
        return pixels;
    }

    static constexpr std::pair kNormal { 10, 128 };
    static constexpr std::pair kPale { 10, 51 };
    ThemeProcess process;

private:
    static std::span<const ModuleResource> resources()
    {
        static std::vector<std::string> files;
        static const std::vector<ModuleResource> all = [] {
            for (uint8_t gray = 0; gray < 100; gray += 10)
                files.push_back(makePng(gray));
            const auto bytes = [](std::size_t file) { return std::as_bytes(std::span(files[file])); };
            const auto artwork = artworkResources();
            std::vector<ModuleResource> list(artwork.begin(), artwork.end());
            list.insert(list.end(),
                { { "PICn", 1, bytes(1) }, { "PICn", 2, bytes(1) }, { "PIND", 2, bytes(2) },
                    { "PICp", 2, bytes(3) }, { "PICr", 2, bytes(4) }, { "PICd", 2, bytes(5) },
                    { "PICn", 0, bytes(1), "Named" }, { "PICr", 0, bytes(4), "Named" },
                    { "HICn", 1, bytes(6) }, { "PICn", 3, bytes(0).first(30) } });
            return list;
        }();
        return all;
    }

    const HINSTANCE m_before = getInstanceHandle();
    const ModuleRegistration m_registration { this, resources() };
};

TEST_F(Pictures, MakeUpForMissingStates)
{
    const CPicture picture(1);
    EXPECT_THAT(pixelsOf(picture), ElementsAre(kNormal, kNormal, kNormal, kPale, kPale, kPale));
    EXPECT_THAT(pixelsOf(picture, Resolution::High),
        ElementsAre(std::pair(60, 128), std::pair(60, 128), std::pair(60, 128), std::pair(60, 51),
            std::pair(60, 51), std::pair(60, 51)));
    EXPECT_THAT(
        pixelsOf(CPicture(CStr("Named"))), ElementsAre(kNormal, kNormal, kNormal, kPale, kPale, kPale));
    EXPECT_THAT(pixelsOf(CPicture(99)), ElementsAre());
}

TEST_F(Pictures, HaveAnotherImageOnDark)
{
    for (process.theme = 0; process.theme < 5; ++process.theme) {
        const int normal = process.theme == 2 || process.theme == 3 ? 20 : 10;
        EXPECT_THAT(pixelsOf(CPicture(2)),
            ElementsAre(std::pair(normal, 128), std::pair(30, 128), std::pair(40, 128), std::pair(normal, 51),
                std::pair(50, 128), std::pair(50, 128)));
    }
}

TEST_F(Pictures, ComeFromFiles)
{
    write("good.png", makePng(10));
    write("bad.png", makePng(10).substr(0, 40));
    const auto at = [&](const char* name) { return CFile(folder, name, IfMissing::Create); };
    EXPECT_THAT(
        pixelsOf(CPicture(at("good.png"))), ElementsAre(kNormal, kNormal, kNormal, kPale, kPale, kPale));
    const CPicture high(at("good.png"), Resolution::High);
    EXPECT_THAT(
        pixelsOf(high, Resolution::High), ElementsAre(kNormal, kNormal, kNormal, kPale, kPale, kPale));
    EXPECT_THAT(pixelsOf(high), ElementsAre());
    EXPECT_THAT(pixelsOf(CPicture(at("bad.png"))), ElementsAre());
    EXPECT_THAT(pixelsOf(CPicture(CFile())), ElementsAre());
}

TEST_F(Pictures, RefuseDamagedResources)
{
    EXPECT_THROW(CPicture(3), CError);
}

TEST(PictureStates, FollowTheInterface)
{
    for (const auto& [state, expected] : std::initializer_list<std::pair<InterfaceState, PictureState>> {
             { {}, PictureState::Normal },
             { { .isRollover = true }, PictureState::Rollover },
             { { .isPressed = true, .isRollover = true }, PictureState::Pressed },
             { { .isActive = false, .isPressed = true }, PictureState::Inactive },
             { { .isEnabled = false, .isPressed = true }, PictureState::Disabled },
             { { .isEnabled = false, .isActive = false }, PictureState::DisabledInactive },
         })
        EXPECT_EQ(pictureStateIndex(state), expected);
}

TEST(PictureImage, ChangesItsOwnPixelsOnly)
{
    auto pixmap = std::make_unique<CMemoryPixmap>(8, 1, 1, 4);
    for (int32_t plane = 0; plane < 4; ++plane)
        *pixmap->lockTile({ 0, 0, plane }) = 100;
    const CPictureImage image(std::move(pixmap), nullptr);
    const auto changed = [&](auto change, double factor) {
        CPictureImage copy = image;
        (copy.*change)(factor);
        std::vector<int> samples;
        for (int32_t plane = 0; plane < 4; ++plane)
            samples.push_back(*copy.getPixmap(Resolution::Standard)->lockTile({ 0, 0, plane }));
        return samples;
    };
    EXPECT_THAT(changed(&CPictureImage::setOpacity, 0.4), ElementsAre(100, 100, 100, 40));
    EXPECT_THAT(changed(&CPictureImage::setOpacity, 7), ElementsAre(100, 100, 100, 100));
    EXPECT_THAT(changed(&CPictureImage::setBrightness, 0.5), ElementsAre(50, 50, 50, 100));
    EXPECT_THAT(changed(&CPictureImage::setBrightness, 3), ElementsAre(255, 255, 255, 100));
    EXPECT_THAT(changed(&CPictureImage::setBrightness, 1), ElementsAre(100, 100, 100, 100));
}

TEST(PictureImage, CountsInStandardPixels)
{
    const CRect bounds { 2, 4, 13, 11 };
    const CPictureImage high(nullptr, std::make_unique<CMemoryPixmap>(bounds, 8, 1));
    EXPECT_EQ(high.getSize(), CPoint(5, 3));
    EXPECT_EQ(high.getBounds(), CRect(1, 2, 6, 5));
    EXPECT_EQ(CPictureImage().getBounds(), CRect());
}

}
}
