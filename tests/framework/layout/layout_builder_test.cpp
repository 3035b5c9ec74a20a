/*
 * Builds panes and windows from layout text and checks frames, variables, ownership and what is
 * left after a failure. Counted and Choosy are registered under their names by the CPaneBuilder
 * objects beside them, so that texts can use them, and Counted::count shows whether a pane was
 * left behind. Three of the panel texts serve twice: they are built in four themes and saved as
 * pictures, and they are taken apart, changed at random and built again.
 */
#include "framework/layout/layout_builder.h"

#include "framework/layout/parser.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/dialog.h"
#include "tests/framework/drawing/plugin_pictures.h"
#include "tests/framework/drawing/window_port_fixture.h"
#include "tests/framework/layout/palette_docks.h"
#include "tests/framework/views/window_fixture.h"
#include <numeric>
#include <random>

namespace Zalmo {
namespace {

// Says how many there are.
class Counted : public CPane
{
public:
    Counted(CView& parent, const CBuildContext& context)
        : CPane(parent, context)
        , m_failsLate(context.getBoolOr("fails_late", false))
    {
        // Throws before counting, because the destructor that would count down does not run for a
        // constructor that fails.
        if (context.getBoolOr("fails", false))
            throw std::runtime_error("no pane");
        ++count;
    }
    ~Counted() override { --count; }
    static void declareConstants(CBuildContext& context) { context.defineConstant("kCountedSize", 30); }
    static void fillDefaults(CBuildContext& context) { context.attributes.setDefaultSize(30, 10); }

    void initialize() override
    {
        // By now the pane exists and is counted, so whoever builds it has to destroy it again. The
        // flag was read in the constructor since there is no context here.
        if (m_failsLate)
            throw std::runtime_error("no beginning");
    }

    inline static int count = 0;

private:
    const bool m_failsLate;
};
const CPaneBuilder<Counted> counted("Counted");

// Wide ones are disabled, unless the description says otherwise.
class Choosy : public CPane
{
public:
    using CPane::CPane;
    static void fillDefaults(CBuildContext& context)
    {
        // The text's width is already known here. The question is whether the name is there, not
        // what its value is, so an explicit view_disabled: 0 counts as an answer and stays.
        if (context.attributes.width > 50 && !context.find("view_disabled"))
            context.defineNodeVariable("view_disabled", 1);
    }
};
const CPaneBuilder<Choosy> choosy("Choosy");

class LayoutBuilderTest : public WindowFixture
{
protected:
    static std::string frameOf(const CView* view)
    {
        if (!view)
            return "none";
        const CRect frame = view->getFrame();
        std::string text;
        for (const int32_t edge : { frame.left, frame.top, frame.right, frame.bottom })
            text += std::to_string(edge) + ' ';
        return text;
    }
    CPane* find(const char* id) { return window->findChildById(CObjID(id), Search::AllLevels); }
    static int countWindows()
    {
        int count = 0;
        for (CWindow* each = CWindow::first(); each; each = each->next())
            ++count;
        return count;
    }
};

TEST_F(LayoutBuilderTest, PanesStandWhereTheTextPutsThem)
{
    // size is 30 + 10 = 40. The first child starts at the margin, 4, and ends at 14; two units of
    // spacing put the second at 16 to 26, and the margin makes 30. The width is 4 + 40 + 4 = 48.
    // left: 5 does not move the outermost pane.
    CPane* pane = buildPaneFromText("CPane(view_id: 'outer', left: 5, margin: 4, spacing: 2)"
                                    "{"
                                    "  size = kCountedSize + 10;"
                                    "  Counted(view_id: 'first');"
                                    "  Counted(view_id: 'Save', width: size, view_disabled: 1);"
                                    "}",
        *window);
    ASSERT_TRUE(pane);
    EXPECT_EQ(pane->getParent(), window.get());
    EXPECT_TRUE(pane->isInitialized());
    EXPECT_EQ(frameOf(pane), "0 0 48 30 ");
    EXPECT_EQ(frameOf(find("first")), "4 4 34 14 ");
    // A name of four letters is a name all the same.
    EXPECT_EQ(frameOf(find("Save")), "4 16 44 26 ");
    EXPECT_FALSE(find("Save")->isEnabled());

    // Margins on both sides make 3 + 30 + 3 = 36 and 3 + 10 + 3 = 16, packed into one number.
    const CPoint size = measureFromText("CPane(margin: 3) { Counted(); }", *window);
    EXPECT_EQ(size.x * 1000 + size.y, 36'016);
    EXPECT_EQ(measureFromText("CPane(", *window).x, 0);
    // The pane survives removeChild, so it can serve as a parent without a window and then be put
    // back.
    window->removeChild(pane);
    EXPECT_EQ(measureFromText("Counted();", *pane).x, 0) << "outside of a window";
    window->appendChild(pane);
    // The two from the built text; measuring has left none behind.
    EXPECT_EQ(Counted::count, 2);
}

TEST_F(LayoutBuilderTest, BuildersGiveVariablesToOneView)
{
    const CPane* pane = buildPaneFromText("CPane()"
                                          "{"
                                          "  Choosy(width: 60) { Choosy(view_id: 'inner', width: 40); }"
                                          "  Choosy(view_id: 'told', width: 60, view_disabled: 0);"
                                          "  Choosy(view_id: 'next', width: 40);"
                                          "}",
        *window);
    ASSERT_TRUE(pane);
    // isEnabledSelf leaves the parents out of account, so 'inner' can count as enabled inside a
    // disabled pane.
    EXPECT_FALSE(pane->getChildAt(0)->isEnabledSelf());
    for (const char* id : { "inner", "told", "next" })
        EXPECT_TRUE(find(id)->isEnabledSelf()) << id;
}

TEST_F(LayoutBuilderTest, WindowsAreBuiltAndFilled)
{
    const std::unique_ptr<CWindow> dialog(buildWindowFromText(
        "CDialog(window_title: 'Size', width: 200, height: 90) { Counted(view_id: 'in it'); }"));
    ASSERT_TRUE(dialog);
    EXPECT_TRUE(dialog->isOpen() && dynamic_cast<CDialog*>(dialog.get()));
    EXPECT_TRUE(dialog->getTitle() == "Size");
    EXPECT_EQ(dialog->getInnerSize().x * 1000 + dialog->getInnerSize().y, 200'090);
    EXPECT_TRUE(dialog->findChildById("in it", Search::AllLevels));

    CWindow mine(&process,
        WindowParameters {
            .kind = kWin_Dialog, .placement = CWindowPlacement::at(kMonitor_Main, { 0, 0 }, { 9, 9 }) });
    // The CDialog of the text describes mine itself: its width replaces the 9 given above.
    mine.buildFromText("CDialog(width: 120, height: 40) { Counted(view_id: 'mine'); }");
    EXPECT_TRUE(mine.isOpen());
    EXPECT_EQ(mine.getInnerSize().x, 120);
    EXPECT_TRUE(mine.findChildById("mine", Search::AllLevels));
}

TEST_F(LayoutBuilderTest, NothingIsLeftOfAWindowThatHasRun)
{
    const int windows = countWindows();
    // Has to be arranged beforehand, since runWindowFromText returns when the window has ended.
    // The check inside sees both panes alive, the nested one included.
    WindowsDriver::afterThat([] {
        EXPECT_EQ(Counted::count, 2);
        CWindow::fromHandle(GetActiveWindow())->setQuitRequested(true);
    });
    runWindowFromText("CDialog(width: 120, height: 40) { Counted(); CPane() { Counted(); } }");
    EXPECT_EQ(Counted::count, 0);
    EXPECT_EQ(countWindows(), windows);
}

TEST_F(LayoutBuilderTest, PanesGoWithTheirWindow)
{
    static constexpr std::string_view kText = "CDialog(width: 120, height: 40) { Counted(view_id: 'mine'); }";
    const auto bytes = std::as_bytes(std::span(kText));
    // One resource is found by its number and the other by its name. Number 129, asked for below,
    // is not among them.
    const ModuleResource resources[] { { "KELf", 128, bytes }, { "KELf", 0, bytes, "Size" } };
    const HINSTANCE moduleBefore = getInstanceHandle();
    const ModuleRegistration registration(resources, resources);
    setModuleHandles(registration.module());
    {
        CDialog dialog(&process, WindowParameters());
        const std::pair<Hook, bool> sources[] {
            { [&] { dialog.buildFromString(CStr(std::string(kText).c_str())); }, true },
            { [&] { dialog.buildFromResourceId(128); }, true },
            { [&] { dialog.buildFromResourceName("Size"); }, true },
            { [&] { dialog.buildFromResourceId(129); }, false },
        };
        for (const auto& [build, hasPane] : sources) {
            build();
            EXPECT_TRUE(dialog.isOpen());
            const AliveGuard pane(dialog.findChildById("mine", Search::AllLevels));
            EXPECT_EQ(static_cast<bool>(pane), hasPane);
            dialog.stop();
            EXPECT_EQ(static_cast<bool>(pane), hasPane) << "can be asked for what was entered";
            // stop leaves the pane alive, and the next successful build replaces it. Number 129
            // gives the dialog no pane to find, yet the one from the build before still counts; it
            // goes with the dialog.
            EXPECT_EQ(Counted::count, 1);
        }
    }
    EXPECT_EQ(Counted::count, 0);
    // Put back while registration still lives, so the handle in use does not outlast its module.
    setModuleHandles(moduleBefore);
}

TEST_F(LayoutBuilderTest, WhatIsNotWantedIsGone)
{
    const int windows = countWindows();
    const CStr title = window->getTitle();
    const std::string place = frameOf(window.get());
    // For a text whose outermost name is unknown, such as Nobody: both calls give null and do not
    // throw, whatever stands inside.
    const auto build = [&](const char* text) {
        EXPECT_EQ(buildPaneFromText(text, *window), nullptr) << text;
        EXPECT_EQ(buildWindowFromText(text), nullptr) << text;
    };
    // Neither a pane of its own nor a window.
    build("Nobody(width: 10) { CDialog(window_title: 'Inner') { Counted(); } }");
    // The kind asked for has to match the outermost name: a window gives no pane and a pane no
    // window.
    EXPECT_EQ(buildPaneFromText("CDialog(window_title: 'Other', width: 9) { Counted(); }", *window), nullptr);
    EXPECT_EQ(buildWindowFromText("Counted() { CDialog() { Counted(); } }"), nullptr);
    for (const char* failing : { "CDialog() { Counted(); Counted(fails: 1); }", "CDialog() { Counted(); ",
             "Counted() { Counted(fails: 1); }", "CDialog() { Counted(); Counted(fails_late: 1); }",
             "Counted() { Counted(fails_late: 1); }" }) {
        // One throw from either call is enough. The second runs if the first has returned, as it
        // did with null for the pane above.
        EXPECT_ANY_THROW(buildWindowFromText(failing); buildPaneFromText(failing, *window)) << failing;
    }
    // A window that the caller made survives the failure, closed; it is the one more that the
    // count below allows.
    const auto mine = std::make_unique<CDialog>(&process, WindowParameters());
    EXPECT_ANY_THROW(mine->buildFromText("CDialog() { Counted(); Counted(fails_late: 1); }"));
    EXPECT_FALSE(mine->isOpen());
    EXPECT_EQ(Counted::count, 0);
    EXPECT_EQ(countWindows(), windows + 1);
    // Titles and widths in the texts must not reach the window the panes were meant for.
    EXPECT_TRUE(window->getTitle() == title && frameOf(window.get()) == place);
}

TEST_F(LayoutBuilderTest, KnowsTheNamesOfTheFramework)
{
    CExpressionScope scope;
    CBuildContext context;
    // The constants land in the top scope, so it has to be set first.
    context.topScope = &scope;
    declareLayoutConstants(context);
    // The exact number notices a constant that is lost or added, so it changes with the list.
    EXPECT_EQ(scope.getVariables().size(), 320u);
    EXPECT_EQ(
        evaluateExpression("kBind_ScrollBottomRight + kView_Invisible + kView_Disabled", scope), 13'059);
}

// The outer pane has four direct children, a number that LayoutPictures expects; the words also
// feed DamagedTextsDoNoHarm.
constexpr char kBrushPanel[] = R"(
    gSpace = 8;
    CPane (margin: 14, child_horizontal: align_fill)
    {
        CPane (placement: place_row, child_vertical: align_center)
        {
            CStaticText (text: 'Name:', width: 60);
            CEditString (view_id: 'name', width: 150);
        }
        CPane (placement: place_row, child_vertical: align_center)
        {
            CStaticText (text: 'Size:', width: 60);
            COxbelSlider (slider_value: 30, slider_maximum: 100, width: 150, height: 20);
        }
        CGroupPane (frame_style: kFramePrimaryGroup, margin: 10, child_horizontal: align_fill)
        {
            CCheckButton (button_label: 'Airbrush', width: 120, height: 18, button_value: kOn);
            CCheckButton (button_label: 'Smooth edges', width: 120, height: 18);
        }
        CPane (placement: place_row, child_horizontal: align_right)
        {
            CPushButton (button_label: 'Cancel', width: 80, height: 25);
            CPushButton (button_label: 'OK', width: 80, height: 25, default_button: 1);
        }
    }
)";

// Five direct children. The last row repeats controls from above in a disabled pane, so that the
// pictures show both looks.
constexpr char kValuePanel[] = R"(
    gSpace = 8;
    CPane (margin: 14, child_horizontal: align_fill)
    {
        CPane (placement: place_row, child_vertical: align_center)
        {
            CStaticText (text: 'Radius:', width: 60);
            CEditNumber (number_value: '2.5', number_format: kNumber_Decimal, width: 60);
            CPopupSlider (slider_maximum: 100, width: 22, height: 22);
        }
        CPane (placement: place_row, child_vertical: align_center)
        {
            CStaticText (text: 'Opacity:', width: 60);
            CEditPopupSlider (slider_value: 80, slider_maximum: 100);
            CAngleSlider (slider_value: 45, slider_maximum: 360);
        }
        CPane (placement: place_row, child_vertical: align_center)
        {
            CStaticText (text: 'Colour:', width: 60);
            CWellPopup (width: 60, height: 22);
            CRadioPopup (width: 90);
        }
        CEditSlider (view_id: 'flow', slider_value: 30, slider_maximum: 100, text_digits: 3, width: 220)
        {
            CStaticText (text: 'Flow:', frame_interior: 1);
        }
        CPane (placement: place_row, view_disabled: 1, child_vertical: align_center)
        {
            CStaticText (text: 'Angle:', width: 60);
            CEditPopupSlider (slider_value: 80, slider_maximum: 100);
            CAngleSlider (slider_value: 45, slider_maximum: 360);
            CWellPopup (width: 60, height: 22);
        }
    }
)";

constexpr char kDocumentPanel[] = R"(
    gSpace = 6;
    CPane (margin: 8, child_horizontal: align_fill)
    {
        CPane (placement: place_row, child_vertical: align_center)
        {
            CStaticText (text: 'Layers', width: 150);
            CFlyoutPopup ();
        }
        CZoomPane (view_bounds_width: 400, view_bounds_height: 240, fit_in_view: 1, fit_in_view_cushion: 10,
            view_binding: kBind_Scrollable, view_draw_parts: 1, width: 232, height: 120);
        CZoomProgressCombo (in_scroll_gap: 1);
        CZoomPanel ();
    }
)";

const CPaneBuilder<PaletteDocks> paletteDocks("PaletteDocks");
// The size bar names its neighbours by view_id, so the ids have to agree; 'picture' comes after
// the bar that refers to it. This text is not among those damaged below.
constexpr char kPalettes[] = R"(
    CPane (placement: place_row, spacing: 0, child_vertical: align_fill)
    {
        PaletteDocks (view_id: 'palettes', width: 220, height: 240);
        CVerticalSizeBar (left_id: 'palettes', right_id: 'picture', left_min: 120, limit_kind: kSizeBar_LimitHard);
        CPane (view_id: 'picture', width: 100);
    }
)";

TEST(LayoutPictures, PanelsAsPeopleWriteThem)
{
    const PluginPictures pictures;
    for (const auto& [name, text, rows] :
        { std::tuple { "brush", kBrushPanel, 4u }, { "values", kValuePanel, 5u },
            { "document", kDocumentPanel, 4u }, { "palettes", kPalettes, 3u } }) {
        ThemedProcess process;
        for (const int32_t theme : { 0, 1, 2, 3 }) {
            process.theme = theme;
            CWindow window(&process,
                WindowParameters { .kind = kWin_PlainPopup,
                    .placement = CWindowPlacement::in(kWinState_Normal, { 0, 0, 300, 260 }) });
            window.start();
            // The size given above is provisional: the text is measured in the window, which is
            // then fitted before the panel is built.
            const CPoint size = measureFromText(text, window);
            window.setInnerSize(size.x, size.y);
            const CPane* panel = buildPaneFromText(text, window);
            ASSERT_TRUE(panel);
            EXPECT_EQ(panel->getChildCount(), rows);
            window.update();
            pictures.save(WindowsDriver::pictureOf(window.getHandle(), RECT { 0, 0, size.x, size.y }),
                std::string(name) + "-" + std::to_string(theme));
        }
    }
    CService::destroyAll();
    WindowsDriver::reset();
}

// Words and signs of the text.
std::vector<std::string> splitText(std::string_view text)
{
    const auto isWord = [](char character) {
        return std::isalnum(static_cast<unsigned char>(character)) || character == '_';
    };
    // A sign or space is a piece of its own, so joining the pieces gives the text again: "width:
    // 60" becomes width, a colon, a space and 60.
    std::vector<std::string> pieces;
    for (const char character : text)
        if (!pieces.empty() && isWord(character) && isWord(pieces.back().back()))
            pieces.back() += character;
        else
            pieces.push_back({ character });
    return pieces;
}

TEST_F(LayoutBuilderTest, DamagedTextsDoNoHarm)
{
    const auto build = [this](const std::string& text) {
        SCOPED_TRACE(text);
        // CKelError is the accepted way to refuse a text; another exception fails the test. If the
        // pane is refused, the dialog is not tried.
        try {
            buildPaneFromText(text.c_str(), *window);
            // Drawing has to cope with the values too, not just building.
            window->update();
            delete buildWindowFromText(("CDialog() {" + text + "}").c_str());
        } catch (const CKelError&) {
        }
        window->destroyChildren();
    };
    // 2147483647 is the largest int32_t, so adding a margin of 14 to it would overflow.
    for (const char* text : {
             "CPane(width: 2147483647, height: 2147483647, margin: 14) { CPane(); }",
             "CStaticText(text: 'Name', pad_width: 2147483647, pad_height: 2147483647);",
             "CSystemPane(width: 20, height: 20);",
             "CEditPopupSlider(slider_maximum: '1e999', slider_value: 'nan');",
         })
        build(text);
    // The smallest int32_t is written as a difference because 2147483648 itself does not fit.
    // Deleting null does nothing, so it does not matter whether a window comes back.
    delete buildWindowFromText("CDialog(window_position_x: -2147483647 - 1);");

    // Other words in the texts above, and words that are missing.
    std::vector<std::string> words { "0", "-1", "7", "2147483647", "-2147483647", "'nan'", "'-1e999'", "';'",
        "{ CPane(); }", "left" };
    forEachBuilder([&](const char* name, const CViewBuilderBase&) {
        words.emplace_back(name);
        return true;
    });
    const std::vector<std::string> texts[] { splitText(kBrushPanel), splitText(kValuePanel),
        splitText(kDocumentPanel) };
    // Pieces of one character, mostly signs, stay out. Repeated words stay repeated and so are
    // drawn more often.
    for (const auto& text : texts)
        std::ranges::copy_if(
            text, std::back_inserter(words), [](const auto& piece) { return piece.size() > 1; });
    // A fixed seed gives the same numbers in each run, so a failure can be repeated.
    std::mt19937 random(7);
    for (int round = 0; round < 100; ++round) {
        std::vector<std::string> pieces = texts[random() % std::size(texts)];
        for (auto changes = 1 + random() % 4; changes > 0; --changes) {
            // Searches onward from a random piece for one longer than a character; if there is
            // none up to the end, the change is skipped.
            const auto place = std::find_if(pieces.begin() + random() % pieces.size(), pieces.end(),
                [](const std::string& piece) { return piece.size() > 1; });
            // One time in eight the word is removed instead of replaced.
            if (place != pieces.end())
                *place = random() % 8 ? words[random() % words.size()] : "";
        }
        build(std::accumulate(pieces.begin(), pieces.end(), std::string()));
    }
}

}
}
