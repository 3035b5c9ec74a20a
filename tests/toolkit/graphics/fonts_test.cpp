/*
 * Checks how a font is read from a description such as Arial-Bold:12, from separate arguments,
 * from an object or from another font, and how names registered by the application stand for a
 * whole description. The script function show passes its arguments on to newFont and joins the
 * resulting members into one line. The C++ part follows a font as it changes to its substitute.
 */
#include "tests/toolkit/graphics/graphics_fixture.h"

using namespace Vantix;

namespace {

class Fonts : public GraphicsTest
{
protected:
    Fonts()
    {
        run("function show() { var f = toolkit.newFont.apply(toolkit, arguments);"
            "  return [f.family, f.substitute, f.style, f.size].join(';'); }");
    }
};

TEST_F(Fonts, AreReadFromDescriptions)
{
    // With both a style and a size given, the name is taken as it stands, so Arial-Narrow stays
    // whole; with a size alone its style is still read. A size left out becomes 10. Zero is
    // accepted as an argument, but refused inside a description.
    expectAnswers({
        { "show(' Arial-Bold:12 ')", "Arial;;Bold;12" },
        { "show('Arial:9.5pt')", "Arial;;;9.5" },
        { "show('Arial-italic')", "Arial;;Italic;10" },
        { "show('Arial')", "Arial;;;10" },
        { "show('Arial||Helvetica-BoldItalic:12')", "Arial;Helvetica;BoldItalic;12" },
        { "show('Arial-Narrow||Sans:1', 'BOLD', 12)", "Arial-Narrow;Sans:1;Bold;12" },
        { "show('Arial-Bold', 0)", "Arial;;Bold;0" },
        { "show('Arial', toolkit.FontStyle.BOLDITALIC, 8)", "Arial;;BoldItalic;8" },
        { "show({ family: 'Arial', substitute: 'Sans', style: 'bold', size: 7 })", "Arial;Sans;Bold;7" },
        { "show(toolkit.newFont('Arial-Bold:12'))", "Arial;;Bold;12" },
        { "toolkit.newFont()", "20" },
        { "toolkit.newFont(5)", "19" },
        { "toolkit.newFont({ size: 7 })", "19" },
        { "toolkit.newFont('Arial:0')", "19" },
        { "toolkit.newFont('Arial:abc')", "19" },
        { "toolkit.newFont('Arial', -1)", "19" },
        { "toolkit.newFont('Arial-Bold Italic')", "511: Invalid font style 'BOLD ITALIC'" },
        { "toolkit.newFont('Arial', 4, 10)", "511: Invalid font style '4'" },
        { "toolkit.newFont('Arial', 0.5, 10)", "41" },
        { "toolkit.newFont('arial-Bold:12')", "Arial-Bold:12.0" },
    });
}

TEST_F(Fonts, MayBeTheApplications)
{
    toolkit->registerApplicationFont("Small", "Arial-Bold:8", nullptr);
    toolkit->registerApplicationFont("dialog", "Sans:11", nullptr);
    // Registered names match in either case, and what the description adds replaces that part
    // alone: small-Italic keeps the 8, small:20 keeps Bold. palette is not registered and takes
    // the font of dialog.
    expectAnswers({
        { "show('SMALL')", "Arial;;Bold;8" },
        { "show('small-Italic')", "Arial;;Italic;8" },
        { "show('small:20')", "Arial;;Bold;20" },
        { "show('palette')", "Sans;;;11" },
        // Not the dialogs' font: the system may have this one.
        { "show('Unknown')", "Unknown;;;10" },
    });

    const auto font = newObject<RecordingFont>(BasicArray { "Missing||Small-Italic:20" });
    // The substitute is itself a registered name: Small leads to Arial, while Italic and 20
    // replace its Bold and 8. There is one substitute, so a second try returns false.
    EXPECT_TRUE(font->retryWithSubstitute());
    EXPECT_EQ(font->getFullName(), "Arial-Italic");
    EXPECT_EQ(font->getFontSize(), 20);
    EXPECT_FALSE(font->retryWithSubstitute());
    EXPECT_EQ(newObject<RecordingFont>(*font)->getFullName(), "Arial-Italic");
    // An empty style and a size of 0 count as not given, so the registered Bold stays.
    EXPECT_EQ(newObject<RecordingFont>("Small", "", 0)->getFullName(), "Arial-Bold");
}

}
