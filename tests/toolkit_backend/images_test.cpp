/*
 * Checks which picture an image object or a resource name leads to. Every test picture is a plain
 * gray whose value tells where it came from, and `show` turns the six states of the result into
 * six digits. Files are written and the theme and scale are set first, as these decide which
 * variant is taken on loading.
 */
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/engine/init_term.h"
#include "tests/framework/drawing/picture_fixture.h"
#include "toolkit/runtime_error.h"
#include "toolkit_backend/graphics/zalmo_image.h"
#include "toolkit_backend/resource_names.h"

using namespace Vantix;
using Zalmo::makePng;

namespace {

// The engine runs for the length of one test, since the values and image objects need it.
class Images : public Zalmo::Pictures
{
protected:
    Images() { VxCore::InitTerm::init(); }
    ~Images() override { VxCore::InitTerm::exit(); }

    static Variant file(const std::string& name) { return VxCore::FileSpec("C:\\Temp\\Test\\" + name); }

    // One digit for the image of each state, "-" without one. The sign says that they are for fine screens.
    static std::string show(const Zalmo::CPicture& picture)
    {
        std::string states;
        for (int state = 0; state < 6; ++state) {
            Zalmo::CMemoryPixmap* pixmap =
                picture.getStateImage(Zalmo::PictureState(state)).getPixmap(Zalmo::Resolution::High);
            // A gray of 20 is shown as "2". Reading the first byte is enough, because all colors
            // of a gray pixel are equal.
            states += pixmap ? std::to_string(*pixmap->lockTile({ 0, 0, 0 }) / 10) : "-";
        }
        return states + (picture.getNormalImage().getPixmap(Zalmo::Resolution::Standard) ? "" : "@");
    }
    // Or the code of the error.
    static std::string show(const BasicArray& values)
    {
        // Both making the object and asking it for its picture may throw, so both are inside. A
        // failure reads "509", for example.
        try {
            return show(ZalmoUIImage::pictureOf(*newObject<ZalmoUIImage>(values)));
        } catch (const RuntimeError& error) {
            return std::to_string(error.getError());
        }
    }
};

}

// The base file is 0, "@2X" 1, "@Dark" 2 and "@2X@Dark" 3. Themes 2 and 3 take dark variants, 1
// and 4 do not. At scale 2 in theme 3, "@2X" is taken if there is no file for both, and "@Dark" if
// that is the only one. A damaged variant is an error, with no way back to the base file.
TEST_F(Images, HaveVariantsForFineScreensAndDarkThemes)
{
    const struct
    {
        double scale;
        int theme;
        std::string variants;
        const char* shown;
    } kCases[] = {
        { 1, 1, "@2X @Dark @2X@Dark", "000000" },
        { 1, 2, "@2X @Dark @2X@Dark", "222222" },
        { 2, 1, "@2X @Dark @2X@Dark", "111111@" },
        { 2, 3, "@2X @Dark @2X@Dark", "333333@" },
        { 2, 3, "@2X", "111111@" },
        { 2, 3, "@Dark", "222222" },
        { 2, 4, "@Dark", "000000" },
        { 2, 1, "@2X broken", "509" },
    };
    for (const auto& each : kCases) {
        SCOPED_TRACE(each.variants);
        // A variant left from the case before would be found again.
        std::filesystem::remove_all(place);
        write("icon.png", makePng(0));
        uint8_t gray = 0;
        for (const std::string mark : { "@2X", "@Dark", "@2X@Dark" }) {
            // Goes up for files that are not written, too, so that a digit means the same variant
            // in each case.
            gray += 10;
            // The blanks keep "@2X" from being found in "@2X@Dark".
            if ((' ' + each.variants + ' ').find(' ' + mark + ' ') != std::string::npos)
                write("icon" + mark + ".png", each.variants.ends_with("broken") ? "text" : makePng(gray));
        }
        process.theme = each.theme;
        const auto before = ZalmoSDKWrapper::instance().overrideScales(each.scale);
        EXPECT_EQ(show({ file("icon.png") }), each.shown);
        ZalmoSDKWrapper::instance().restoreScales(before);
    }
}

TEST_F(Images, ShowTheirStates)
{
    for (uint8_t gray : { 10, 20, 30, 40 })
        write(std::to_string(gray / 10) + ".png", makePng(gray));
    // Begins like a picture but breaks off after 40 bytes.
    write("cut.png", makePng(10).substr(0, 40));
    const auto data = [](const std::string& bytes) { return VxCore::Encoder::fromBinary(bytes); };
    // The second file serves states 3 to 5, the third state 1 and the fourth state 2. Where one is
    // left out, the first takes its place, as the next line shows.
    EXPECT_EQ(show({ file("1.png"), file("2.png"), file("3.png"), file("4.png") }), "134222");
    EXPECT_EQ(show({ file("1.png"), {}, file("3.png") }), "131111");
    EXPECT_EQ(show({ file("cut.png") }), "509");
    EXPECT_EQ(show({ data(makePng(50)) }), "555555");
    EXPECT_EQ(show({ data(makePng(50).substr(0, 40)) }), "509");
    EXPECT_EQ(show({ data("\xFF\xD8\xFF\xE0") }), "-33");
    // Making the object works with these bytes. The error of the line before comes when the
    // picture is asked for.
    EXPECT_EQ(newObject<ZalmoUIImage>(BasicArray { data("\xFF\xD8\xFF\xE0") })->getImageSize(0).width, 0);
}

TEST_F(Images, HaveNames)
{
    constexpr ResourceDictionary::Row kRows[] = { { "Plain", 1 }, { "Rich", 2 }, { "Damaged", 3 },
        { "Named", 98 }, { "Missing", 99 }, {} };
    const ResourceDictionary kNames { .resourceIds = kRows };
    ZalmoResourceNameService service;
    service.addNameTable(kNames);
    // The digits for themes 0 and 1, then for 2 and 3. An empty text stands for no picture, which
    // is the answer for a name outside the table as well as for one whose resource cannot be used.
    for (const auto& [name, light, dark] : std::initializer_list<std::array<const char*, 3>> {
             { "Plain", "666666", "666666" },
             { "Rich", "134151", "234252" },
             { "Named", "114111", "114111" },
             { "Damaged", "", "" },
             { "Missing", "", "" },
             { "Unknown", "", "" },
         })
        for (process.theme = 0; process.theme < 4; ++process.theme) {
            const std::optional<Zalmo::CPicture> picture = service.getPicture(name);
            EXPECT_EQ(picture ? show(*picture) : "", process.theme < 2 ? light : dark) << name;
        }
}
