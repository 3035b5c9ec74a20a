/*
 * Checks which image a picture shows in each of its six states, and how images change and measure
 * themselves. The fixture's greys identify the source: a state either has an image of its own or
 * borrows the normal one, paler where the control is inactive or disabled. Pictures come from
 * resource numbers, names or files, and the tests fix which failures throw and which leave the
 * picture empty.
 */
#include "tests/framework/drawing/picture_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

TEST_F(Pictures, MakeUpForMissingStates)
{
    const CPicture picture(1);
    // Resource 1 has just a normal image, so three states share it and the other three take it
    // with the alpha lowered from 128 to 51.
    EXPECT_THAT(pixelsOf(picture), ElementsAre(kNormal, kNormal, kNormal, kPale, kPale, kPale));
    EXPECT_THAT(pixelsOf(picture, Resolution::High),
        ElementsAre(std::pair(60, 128), std::pair(60, 128), std::pair(60, 128), std::pair(60, 51),
            std::pair(60, 51), std::pair(60, 51)));
    // By name only the normal image counts: a PICr called Named exists with grey 40, yet no state
    // shows it.
    EXPECT_THAT(
        pixelsOf(CPicture(CStr("Named"))), ElementsAre(kNormal, kNormal, kNormal, kPale, kPale, kPale));
    EXPECT_THAT(pixelsOf(CPicture(99)), ElementsAre());
}

TEST_F(Pictures, HaveAnotherImageOnDark)
{
    for (process.theme = 0; process.theme < 5; ++process.theme) {
        // Themes 2 and 3 take the PIND image, grey 20. The pale fourth state is derived from
        // whichever normal image was chosen, while the states with images of their own stay the
        // same.
        const int normal = process.theme == 2 || process.theme == 3 ? 20 : 10;
        EXPECT_THAT(pixelsOf(CPicture(2)),
            ElementsAre(std::pair(normal, 128), std::pair(30, 128), std::pair(40, 128), std::pair(normal, 51),
                std::pair(50, 128), std::pair(50, 128)));
    }
}

TEST_F(Pictures, ComeFromFiles)
{
    write("good.png", makePng(10));
    // Cuts the file off 7 bytes into its second chunk: signature and header take the first 33.
    write("bad.png", makePng(10).substr(0, 40));
    const auto at = [&](const char* name) { return CFile(folder, name, IfMissing::Create); };
    EXPECT_THAT(
        pixelsOf(CPicture(at("good.png"))), ElementsAre(kNormal, kNormal, kNormal, kPale, kPale, kPale));
    const CPicture high(at("good.png"), Resolution::High);
    EXPECT_THAT(
        pixelsOf(high, Resolution::High), ElementsAre(kNormal, kNormal, kNormal, kPale, kPale, kPale));
    // An image loaded for high resolution does not stand in for the standard one.
    EXPECT_THAT(pixelsOf(high), ElementsAre());
    // A damaged file leaves the picture empty, whereas a damaged resource throws.
    EXPECT_THAT(pixelsOf(CPicture(at("bad.png"))), ElementsAre());
    EXPECT_THAT(pixelsOf(CPicture(CFile())), ElementsAre());
}

TEST_F(Pictures, RefuseDamagedResources)
{
    // Resource 3 is cut to 30 bytes, within the header. A missing number, such as 99 above, is no
    // error.
    EXPECT_THROW(CPicture(3), CError);
}

TEST(PictureStates, FollowTheInterface)
{
    // Disabled outranks inactive, which outranks pressed, which outranks rollover.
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
        // Each call starts from a fresh copy of the same image. If a change reached the shared
        // pixels, the later results would no longer start from 100.
        CPictureImage copy = image;
        (copy.*change)(factor);
        std::vector<int> samples;
        for (int32_t plane = 0; plane < 4; ++plane)
            samples.push_back(*copy.getPixmap(Resolution::Standard)->lockTile({ 0, 0, plane }));
        return samples;
    };
    EXPECT_THAT(changed(&CPictureImage::setOpacity, 0.4), ElementsAre(100, 100, 100, 40));
    // Factors above 1 count as 1, so opacity never rises.
    EXPECT_THAT(changed(&CPictureImage::setOpacity, 7), ElementsAre(100, 100, 100, 100));
    EXPECT_THAT(changed(&CPictureImage::setBrightness, 0.5), ElementsAre(50, 50, 50, 100));
    // 100 * 3 is capped at 255, and the alpha is left alone.
    EXPECT_THAT(changed(&CPictureImage::setBrightness, 3), ElementsAre(255, 255, 255, 100));
    EXPECT_THAT(changed(&CPictureImage::setBrightness, 1), ElementsAre(100, 100, 100, 100));
}

TEST(PictureImage, CountsInStandardPixels)
{
    const CRect bounds { 2, 4, 13, 11 };
    const CPictureImage high(nullptr, std::make_unique<CMemoryPixmap>(bounds, 8, 1));
    // 11 by 7 high pixels are halved and rounded down to 5 by 3. The corner 2, 4 becomes 1, 2.
    EXPECT_EQ(high.getSize(), CPoint(5, 3));
    EXPECT_EQ(high.getBounds(), CRect(1, 2, 6, 5));
    EXPECT_EQ(CPictureImage().getBounds(), CRect());
}

}
}
