/*
 * Runs the example scripts in a real editor process and compares what it prints with a stored
 * text. Each row of kExamples becomes one test, which copies the examples to a scratch folder
 * under DIRIVO_HOME, starts the editor there through RunningEditor and reads until its output
 * ends. The exit status isn't compared, so a failing script shows up here through its output.
 */
#include "tests/programs/running_editor.h"
#include <filesystem>
#include <gmock/gmock.h>

namespace {

struct Example
{
    // As they are typed in the folder above the examples.
    const char* arguments;
    // The whole text, last newline included. Standard error comes through the same pipe, so an
    // extra warning fails the test too.
    const char* output;
};

// What the test is called.
void PrintTo(const Example& example, std::ostream* out)
{
    *out << example.arguments;
}

// Scripts named in one row share an editor and run in order: rename_layers.jsx turns Layer 2 into
// Photo, which replace_in_names.jsx then turns into Picture.
constexpr Example kExamples[] = {
    { "examples/hello.jsx", "Hello from Oxbel Lumivorex 18.1.1, scripting version 18.1.1\n" },

    // Dialogs, and what their users do.
    { "--new 900x600:Harbour --ui examples/resize.steps examples/resize.jsx",
        "Harbour is 640 x 427 pixels\n" },
    { "--new 3000x2000:Harbour --new 2000x3000:Tower examples/export_all.jsx",
        "2 of 2 images are in C:\\Temp\\web\n" },
    { "--new 900x600:Beach --ui examples/export_all.steps examples/export_all.jsx",
        "0 of 1 images are in C:\\Temp\\web\n" },
    { "--new 900x600 --ui examples/replace_in_names.steps examples/rename_layers.jsx "
      "examples/replace_in_names.jsx",
        "Layer 3 -> Title\nLayer 2 -> Photo\nLayer 1 -> Frame\nPhoto -> Picture\n" },
    { "--new 900x600:Harbour --ui examples/sign.steps examples/sign.jsx",
        "Harbour, 2026 in Sans, top left\n" },
    { "--new 900x600:Harbour --ui examples/add_border.steps examples/add_border.jsx",
        "Harbour is 1000 x 700 pixels, TOPLEFT\n" },

    // Documents and files.
    { "--new 900x600:Harbour --new 600x900:Tower examples/captions.jsx",
        "Harbour: The harbour at dawn, before the first boats leave (29 px)\n"
        "Tower: Two hundred and twelve steps to the top (23 px)\n" },
    { "--new 3000x2000:Harbour examples/export_sizes.jsx examples/contact_sheet.jsx",
        "Harbour-2000.jpg: saved\nHarbour-1000.jpg: saved\nHarbour-250.jpg: saved\n"
        "3 pictures in C:\\Temp\\exports\nexports-sheet-1.jpg: Harbour-250.jpg to Harbour-2000.jpg\n" },
    { "--new 900x600:Poster examples/export_comps.jsx",
        "Without note (For print) -> Without note.png\nWith note -> With note.png\n" },
    { "--new 900x600 examples/grid_guides.jsx",
        "Vertical guides at 40, 300, 320, 580, 600, 860\nHorizontal guides at 40, 290, 310, 560\n" },
    { "--new 900x600:Poster -e 'preferences.rulerUnits = Units.PERCENT; \"\"' examples/star.jsx "
      "examples/paths_to_svg.jsx",
        "Star with 10 corners in Poster\n1 paths written to C:\\Temp\\Poster.svg\n" },
    { "--new 800x600:Beach --new 600x800:Tower examples/watermark.jsx",
        "Beach (800 x 600)\nTower (600 x 800)\n" },
};

// Each is a test of its own, for an editor takes its time to start.
class Examples : public testing::TestWithParam<Example>
{
};

TEST_P(Examples, DoWhatTheySay)
{
    // A copy, for some leave files beside them.
    const std::filesystem::path folder = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "checkout";
    std::filesystem::create_directory(folder);
    // Throws if files of an earlier run are still there, as nothing here allows overwriting.
    std::filesystem::copy(EXAMPLES, folder / "examples", std::filesystem::copy_options::recursive);
    // The editor is a temporary, so its process has ended before the folder is removed below.
    EXPECT_EQ(RunningEditor(GetParam().arguments, { .folder = folder }).readAll(), GetParam().output);
    // Reached after a mismatch too, since EXPECT_EQ lets the test go on.
    std::filesystem::remove_all(folder);
}

// Tests are numbered by their place in the array, so a row put in the middle renumbers those after
// it.
INSTANTIATE_TEST_SUITE_P(All, Examples, testing::ValuesIn(kExamples));

}
