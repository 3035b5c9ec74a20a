/*
 * Fills the gallery with the framework's controls and runs three tests on it. The makers turn the
 * parent and parameters of an exhibit into a finished control, and the table pairs each maker with
 * a name, a size and what a user can do with it. One test takes pictures of the whole table and
 * another disturbs presses on it. The third uses two makers directly, to check that a setting made
 * with Paint::Now shows at once and can be taken back without a trace.
 */
#include "framework/controls/buttons/check_button.h"
#include "framework/controls/buttons/custom_button.h"
#include "framework/controls/buttons/icon_button_drop_down.h"
#include "framework/controls/buttons/push_button.h"
#include "framework/controls/frames/frame_insert.h"
#include "framework/controls/frames/group_pane.h"
#include "framework/controls/frames/static_image.h"
#include "framework/controls/lists/combo_box.h"
#include "framework/controls/lists/list_box.h"
#include "framework/controls/progress_bar.h"
#include "framework/controls/scrolling/custom_scrollbar.h"
#include "framework/controls/scrolling/scroll_bar.h"
#include "framework/controls/scrolling/scroller.h"
#include "framework/controls/scrolling/size_box.h"
#include "framework/controls/sliders/oxbel_slider.h"
#include "framework/controls/text/edit_string.h"
#include "framework/views/builders/build_context.h"
#include "tests/framework/controls/gallery.h"

namespace Zalmo {
namespace {

// The variants are template arguments because Exhibit::make is a plain function pointer: each
// instantiation is a function of its own with the right signature, and nothing has to be captured.
template <uint32_t kind, EButtonValue value = kOff>
CPane* makeCustomButton(CView& parent, const ViewParameters& parameters)
{
    CBuildContext context;
    // This constructor takes no text, so the label is handed over in the context.
    context.define("button_label", "&Apply");
    return new CCustomButton(parent, context, parameters, kind, value);
}

template <bool isDefault> CPane* makePushButton(CView& parent, const ViewParameters& parameters)
{
    const CFont font = CDrawTools::instance(true)->getUIFont();
    return new CPushButton(parent, parameters, font, "&Cancel", { .isDefault = isDefault });
}

// Check and radio buttons are constructed with the same arguments, so one template serves both.
// The value is the mark that they start with.
template <class Button, EButtonValue value>
CPane* makeMarkedButton(CView& parent, const ViewParameters& parameters)
{
    return new Button(parent, parameters, CDrawTools::instance(true)->getUIFont(), "Preview", value, true);
}

template <class Button, int32_t style> CPane* makeIconButton(CView& parent, const ViewParameters& parameters)
{
    const CIconButton::Icon icon { CDrawTools::instance(true)->getPicture(kPicture_FolderOpen) };
    return new Button(parent, parameters, icon, style);
}

// Only the frame is passed on, here and in the two makers below; the options and id in the
// parameters are not used for labels.
CPane* makeText(CView& parent, const ViewParameters& parameters)
{
    return makeLabel(parent, parameters.frame, "Feather radius:");
}

CPane* makeLongText(CView& parent, const ViewParameters& parameters)
{
    return makeLabel(parent, parameters.frame, "Changes apply to all layers of the group.", kStatic_Wrap);
}

CPane* makeShortenedText(CView& parent, const ViewParameters& parameters)
{
    // The cast holds because makeLabel always creates a CStaticText.
    auto& text =
        static_cast<CStaticText&>(*makeLabel(parent, parameters.frame, "Summer holidays 2019, Norway"));
    // Nothing has to be painted here, as the gallery updates the window before it takes a picture.
    text.setTrim(kTrim_Middle, Paint::Later);
    return &text;
}

CPane* makeImage(CView& parent, const ViewParameters& parameters)
{
    return new CStaticImage(
        parent, parameters, CDrawTools::instance(true)->getPicture(kPicture_Plus), kFrameSolidGray);
}

// Returns the group, with its title and content as children that go with it. In a frame 110 wide
// the title insert reaches from 8 to 102 and the inner label from 10 to 100.
template <uint32_t style> CPane* makeGroup(CView& parent, const ViewParameters& parameters)
{
    auto& group = *new CGroupPane(parent, parameters, style);
    const int32_t width = widthOf(parameters.frame);
    auto& title = *new CFrameInsert(group, { .frame = { 8, 0, width - 8, 16 } }, CFrameInsert::kTop);
    makeLabel(title, { 2, 0, 50, 16 }, "Blending");
    makeLabel(group, { 10, 18, width - 10, 34 }, "Knockout");
    return &group;
}

template <class Bar, int percent> CPane* makeProgress(CView& parent, const ViewParameters& parameters)
{
    auto& bar = *new Bar(parent, parameters);
    // The divisor is a double because whole numbers would turn 60 / 100 into 0. The table's 60
    // becomes 0.6, and the -100 of the busy bar becomes -1.
    bar.setValue(percent / 100.0, Paint::Later);
    return &bar;
}

template <uint32_t options> CPane* makeEdit(CView& parent, const ViewParameters& parameters)
{
    auto& field =
        *new CEditString(parent, parameters, CDrawTools::instance(true)->getUIFont(), { .options = options });
    field.setEditText("Background copy");
    return &field;
}

template <uint32_t options> CPane* makeCombo(CView& parent, const ViewParameters& parameters)
{
    auto& combo =
        *new CComboBox(parent, parameters, CDrawTools::instance(true)->getUIFont(), { .options = options });
    // The items go in before the selection, which names one of them by its index.
    for (const char* title : { "Normal", "Dissolve", "Multiply" })
        combo.appendItem(title);
    combo.setSelectedIndex(2);
    return &combo;
}

// Returns the scroller and not the list, so the gallery photographs and disables the outer pane
// together with the list inside it. The tab stop belongs to the list, and the table has this
// exhibit as one to look at.
CPane* makeList(CView& parent, const ViewParameters& parameters)
{
    auto& scroller = *new CScroller(parent, parameters,
        { .attributes = kScroller_YBar | kScroller_WellFrame, .barStyle = kScrollbarStyle_Ferrymark });
    // The list takes the interior of the scroller, which leaves room for the frame and the bar.
    auto& list = *new CListBox(scroller,
        { .frame = scroller.getInteriorRect(kInterior_ScrollerPane),
            .options = kView_TabStop,
            .binding = kBind_Sizeable | kBind_Scrollable | kBind_LimitTopLeft,
            .id = "list" },
        { .font = CDrawTools::instance(true)->getUIFont() });
    for (const char* title : { "Background", "Sky", "Layer 1 copy", "Frame", "Logo" })
        list.appendTitle(title, Paint::Later);
    list.selectNumber(2, Paint::Later);
    return &scroller;
}

// Scroll bars and sliders share these values. At 33 of 100 the thumb is neither at an end nor in
// the middle, so a wrong direction or origin would show in the picture.
constexpr SliderValues kThird { 33, 0, 100 };

template <class Bar, int32_t style> CPane* makeScrollBar(CView& parent, const ViewParameters& parameters)
{
    // The two kinds of bar have different constructors. With a plain if, both branches would have
    // to compile for each Bar; here the other one is dropped. A CScrollBar ignores the style, so
    // the table passes 0 for it.
    if constexpr (std::is_same_v<Bar, CCustomScrollbar>)
        return new Bar(parent, parameters, { .style = style }, kThird, 20);
    else
        return new Bar(parent, parameters, kSlider_AutoOrient, kThird, 20);
}

template <int32_t style> CPane* makeSlider(CView& parent, const ViewParameters& parameters)
{
    return new COxbelSlider(parent, parameters, { .style = style }, kThird);
}

CPane* makeSizeBox(CView& parent, const ViewParameters& parameters)
{
    return new CSizeBox(parent, parameters);
}

// The order here is the order of the rows, and a name with dots is a variant of the one above it.
// An entry without a kind is ToLookAt: it gets no mouse, no keyboard and no presses, and may look
// the same when disabled. The 32 heights add up to 741, so with 12 of margin for each and 26 at
// the top the window is 1151 high. The widest exhibits, at 110, leave 6 on the left of their
// column of 124 and 8 on the right.
const Exhibit kExhibits[] = {
    { "Static text", { 110, 18 }, makeText },
    { "... on lines", { 110, 42 }, makeLongText },
    { "... shortened", { 110, 18 }, makeShortenedText },
    { "Image", { 26, 22 }, makeImage },
    { "Group", { 110, 42 }, makeGroup<kFramePrimaryGroup> },
    { "Etched group", { 110, 42 }, makeGroup<kFrameEtched> },
    { "Progress", { 110, 14 }, makeProgress<CProgressBar, 60> },
    { "Dialog progress", { 110, 14 }, makeProgress<CSystemProgress, 60> },
    { "... busy", { 110, 14 }, makeProgress<CSystemProgress, -100> },
    { "Edit string", { 110, 21 }, makeEdit<0>, Exhibit::ToUse },
    { "... on lines", { 110, 44 }, makeEdit<kEdit_MultiLine>, Exhibit::ToUse },
    { "Combo box", { 110, 21 }, makeCombo<0>, Exhibit::ToUse },
    { "... editable", { 110, 21 }, makeCombo<kCombo_Editable>, Exhibit::ToUse },
    { "List box", { 110, 60 }, makeList },
    { "Scroll bar", { 110, 16 }, makeScrollBar<CScrollBar, 0>, Exhibit::ToPress },
    { "... default", { 110, 16 }, makeScrollBar<CCustomScrollbar, kScrollbarStyle_Default>,
        Exhibit::ToPress },
    { "... outline", { 110, 16 }, makeScrollBar<CCustomScrollbar, kScrollbarStyle_Outline>,
        Exhibit::ToPress },
    { "... ferrymark", { 110, 15 }, makeScrollBar<CCustomScrollbar, kScrollbarStyle_Ferrymark>,
        Exhibit::ToPress },
    { "... small", { 110, 12 }, makeScrollBar<CCustomScrollbar, kScrollbarStyle_FerrymarkMini>,
        Exhibit::ToPress },
    { "Slider", { 110, 18 }, makeSlider<kSlider_Standard>, Exhibit::ToPress },
    { "... block", { 110, 22 }, makeSlider<kSlider_Block>, Exhibit::ToPress },
    { "... brightvale", { 110, 22 }, makeSlider<kSlider_Brightvale>, Exhibit::ToPress },
    { "Size box", { 16, 16 }, makeSizeBox },
    { "Push button", { 80, 25 }, makePushButton<false>, Exhibit::ToUse },
    { "... default", { 80, 25 }, makePushButton<true>, Exhibit::ToUse },
    { "Check button", { 80, 18 }, makeMarkedButton<CCheckButton, kOn>, Exhibit::ToUse },
    { "... mixed", { 80, 18 }, makeMarkedButton<CCheckButton, kNeutral>, Exhibit::ToUse },
    { "Radio button", { 80, 18 }, makeMarkedButton<CRadioButton, kOn>, Exhibit::ToUse },
    { "Icon button", { 26, 23 }, makeIconButton<CIconButton, kButtonStyle_Default>, Exhibit::ToPress },
    { "... tool", { 26, 23 }, makeIconButton<CIconButton, kButtonStyle_Tool>, Exhibit::ToPress },
    { "... with a menu", { 42, 23 }, makeIconButton<CIconButtonDropDown, kButtonStyle_Default>,
        Exhibit::ToPress },
    { "Custom button", { 80, 22 }, makeCustomButton<kPushButton>, Exhibit::ToUse },
};

// TEST_F needs a fixture that can be made without arguments, so this one supplies the table. The
// table has static storage and outlives the span that the base class keeps.
class ControlGallery : public Gallery
{
protected:
    ControlGallery()
        : Gallery(kExhibits)
    {
    }
};

TEST_F(ControlGallery, ShowsEachInAllItsStates)
{
    // Without a person to look, the sheets are controls-0-1 and controls-3-1, for the first and
    // last theme at scale 1.
    showAll("controls");
}

// And is as it was when the setting is taken back.
TEST_F(ControlGallery, ShowsASettingAtOnce)
{
    CWindow& window = openWindow({ 10, 10, 210, 110 });
    CDrawTools& tools = *CDrawTools::instance(true);
    // Both casts rely on what the makers create, a CStaticText and a CIconButton.
    auto& text = static_cast<CStaticText&>(*makeText(window, { .frame = { 0, 0, 190, 40 } }));
    auto& button = static_cast<CIconButton&>(
        *makeIconButton<CIconButton, kButtonStyle_Push>(window, { .frame = { 0, 50, 40, 80 } }));
    // Each pair holds a change and the way back. The second half has to restore what the maker
    // chose, such as the centred alignY from makeLabel and the open folder from makeIconButton. If
    // a maker changes, the values here must follow.
    const std::pair<Hook, Hook> settings[] {
        { [&] { text.setAlignX(kAlign_Right, Paint::Now); },
            [&] { text.setAlignX(kAlign_Default, Paint::Now); } },
        { [&] { text.setAlignY(kAlign_Bottom, Paint::Now); },
            [&] { text.setAlignY(kAlign_Center, Paint::Now); } },
        { [&] { text.setGroupTitle(true, Paint::Now); }, [&] { text.setGroupTitle(false, Paint::Now); } },
        { [&] {
             button.setIconOffset({ 3, 2 }, Paint::Now);
         },
            [&] { button.setIconOffset({}, Paint::Now); } },
        { [&] { button.setIcon(tools.getPicture(kPicture_Plus), Paint::Now); },
            [&] { button.setIcon(tools.getPicture(kPicture_FolderOpen), Paint::Now); } },
    };
    // The first painting has to be over before the picture that all others are compared with.
    pump();
    // Takes the pixels as they are, without a pump or an update in between. A setting that only
    // asked for a later painting would leave the picture unchanged and fail the first check below.
    const auto picture = [&] { return WindowsDriver::pictureOf(window.getHandle()).pixels; };
    const auto before = picture();
    for (std::size_t index = 0; index < std::size(settings); ++index) {
        settings[index].first();
        EXPECT_TRUE(picture() != before) << index;
        settings[index].second();
        // As every setting is taken back before the next one, each starts from the same picture
        // and the index names the one at fault.
        EXPECT_TRUE(picture() == before) << index;
    }
}

TEST_F(ControlGallery, BearsWhateverHappensDuringAPress)
{
    // The table has 21 exhibits to press or use, so this makes 252 presses, each in a window of
    // its own. A press passes when no tracker and no mouse capture is left after it.
    disturbAll();
}

}
}
