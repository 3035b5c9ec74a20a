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
#include "framework/controls/text/static_text.h"
#include "framework/core/process/environment.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/popup.h"
#include "framework/views/tracking/tracker.h"
#include "resources/artwork.h"
#include "standins/windows/input.h"
#include "standins/windows/module_registration.h"
#include "tests/framework/drawing/window_port_fixture.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

using Picture = WindowsDriver::Picture;

CPane* makeLabel(CView& parent, const CRect& place, const char* text, uint32_t options = kStatic_NoOptions)
{
    const CFont font = CDrawTools::instance(true)->getUIFont();
    return new CStaticText(parent, { .frame = place },
        { .text = text, .font = font, .alignY = kAlign_Center, .options = options });
}

template <uint32_t kind, EButtonValue value = kOff>
CPane* makeCustomButton(CView& parent, const ViewParameters& parameters)
{
    CBuildContext context;
    context.define("button_label", "&Apply");
    return new CCustomButton(parent, context, parameters, kind, value);
}

template <bool isDefault> CPane* makePushButton(CView& parent, const ViewParameters& parameters)
{
    const CFont font = CDrawTools::instance(true)->getUIFont();
    return new CPushButton(parent, parameters, font, "&Cancel", { .isDefault = isDefault });
}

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
    auto& text =
        static_cast<CStaticText&>(*makeLabel(parent, parameters.frame, "Summer holidays 2019, Norway"));
    text.setTrim(kTrim_Middle, Paint::Later);
    return &text;
}

CPane* makeImage(CView& parent, const ViewParameters& parameters)
{
    return new CStaticImage(
        parent, parameters, CDrawTools::instance(true)->getPicture(kPicture_Plus), kFrameSolidGray);
}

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
    for (const char* title : { "Normal", "Dissolve", "Multiply" })
        combo.appendItem(title);
    combo.setSelectedIndex(2);
    return &combo;
}

CPane* makeList(CView& parent, const ViewParameters& parameters)
{
    auto& scroller = *new CScroller(parent, parameters,
        { .attributes = kScroller_YBar | kScroller_WellFrame, .barStyle = kScrollbarStyle_Ferrymark });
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

constexpr SliderValues kThird { 33, 0, 100 };

template <class Bar, int32_t style> CPane* makeScrollBar(CView& parent, const ViewParameters& parameters)
{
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

struct Exhibit
{
    const char* name;
    CPoint size;
    CPane* (*make)(CView&, const ViewParameters&);
    enum Kind { ToLookAt, ToPress, ToUse } kind = ToLookAt;
};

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

constexpr const char* kStates[] = { "Normal", "Pointer", "Pressed", "Keyboard", "Disabled", "Background" };
enum State { Normal, Pointer, Pressed, Keyboard, Disabled, Background };

constexpr int32_t kNameWidth = 100;
constexpr int32_t kCellWidth = 124;
constexpr int32_t kMargin = 6;

// All controls in one window, and a picture of it with a column for each state that they can be in.
// DIRIVO_PICTURES names a folder that gets the pictures, for a person to look at.
class Gallery : public testing::Test
{
protected:
    Gallery()
    {
        setModuleHandles(m_pictures.module());
        WindowsDriver::useRealFonts(folder != nullptr);
    }
    ~Gallery() override
    {
        CService::destroyAll();
        setModuleHandles(m_moduleBefore);
        WindowsDriver::useRealFonts(false);
        WindowsDriver::reset();
    }

    void pump()
    {
        do
            process.processOneEvent(CProcess::kNeverWait);
        while (process.hasPendingWork() || WindowsDriver::isUserBusy());
    }

    void openWindow(const CRect& place)
    {
        window = std::make_unique<CWindow>(&process,
            WindowParameters { .kind = kWin_PlainPopup,
                .features = kWin_CanTabStop,
                .placement = CWindowPlacement::in(kWinState_Normal, place) });
        window->start();
    }
    void open(int32_t windowScale)
    {
        scale = windowScale;
        int32_t height = kMargin + 20;
        for (const Exhibit& exhibit : kExhibits)
            height += exhibit.size.y + 2 * kMargin;
        openWindow({ 10, 10, 10 + kNameWidth + kCellWidth, 10 + height });
        // Somewhere for the keyboard to be.
        rest = new CPane(*window, { .frame = { 0, 0, 1, 1 }, .options = kView_TabStop });
        int32_t top = kMargin + 20;
        for (const Exhibit& exhibit : kExhibits) {
            const CRect place = rectAt({ kNameWidth + kMargin, top }, exhibit.size);
            makeLabel(*window, { kMargin, top, kNameWidth, top + 18 }, exhibit.name);
            controls.push_back(exhibit.make(*window,
                { .frame = place,
                    .options = exhibit.kind == Exhibit::ToUse ? uint32_t { kView_TabStop } : 0 }));
            top += exhibit.size.y + 2 * kMargin;
        }
        pump();
        sheet = { .width = scale * (kNameWidth + kCellWidth * static_cast<int32_t>(std::size(kStates))),
            .height = scale * height };
        sheet.pixels.assign(static_cast<std::size_t>(sheet.width * sheet.height), 0xFF000000);
        copy({ 0, 0, kNameWidth, height }, 0);
        for (int32_t state = 0; state < static_cast<int32_t>(std::size(kStates)); ++state) {
            CPane* title =
                makeLabel(*window, { kNameWidth + kMargin, 0, kNameWidth + kCellWidth, 20 }, kStates[state]);
            pump();
            copy({ kNameWidth, 0, kNameWidth + kCellWidth, height }, state * kCellWidth);
            delete title;
        }
    }
    void close()
    {
        controls.clear();
        window.reset();
    }

    // What is there in the window now goes to the sheet, so much further to the right.
    std::vector<uint32_t> copy(const CRect& area, int32_t dx)
    {
        window->update();
        Picture picture = WindowsDriver::pictureOf(window->getHandle(),
            RECT { area.left * scale, area.top * scale, area.right * scale, area.bottom * scale });
        for (int32_t y = 0; y < picture.height; ++y)
            std::copy_n(picture.pixels.begin() + y * picture.width, picture.width,
                sheet.pixels.begin() + (area.top * scale + y) * sheet.width + (area.left + dx) * scale);
        return std::move(picture.pixels);
    }

    // A control and what it may draw around itself, as it looks now.
    std::vector<uint32_t> show(std::size_t place, State state)
    {
        const CRect frame = controls[place]->getFrame();
        return copy({ kNameWidth, frame.top - kMargin, kNameWidth + kCellWidth, frame.bottom + kMargin },
            state * kCellWidth);
    }

    void visit(std::size_t place)
    {
        const Exhibit& exhibit = kExhibits[place];
        CPane& control = *controls[place];
        const CRect onScreen = control.localToScreen(control.getBounds());
        const POINT middle { scale * (onScreen.left + onScreen.right) / 2,
            scale * (onScreen.top + onScreen.bottom) / 2 };
        const auto normal = show(place, Normal);
        if (exhibit.kind != Exhibit::ToLookAt) {
            WindowsDriver::moveMouse(middle);
            pump();
            show(place, Pointer);
            WindowsDriver::afterThat([] { WindowsDriver::pressButton(VK_LBUTTON); });
            WindowsDriver::afterThat([&] { show(place, Pressed); });
            WindowsDriver::afterThat([] { WindowsDriver::releaseButton(VK_LBUTTON); });
            pump();
            if (CPopup::topPopup())
                WindowsDriver::pressKeys({ VK_ESCAPE });
            WindowsDriver::moveMouse({ 0, 0 });
            pump();
        }
        if (exhibit.kind == Exhibit::ToUse) {
            control.takeTarget(Resign::Ask);
            pump();
            EXPECT_TRUE(show(place, Keyboard) != normal)
                << exhibit.name << " does not show that it has the keyboard in theme " << process.theme;
            rest->takeTarget(Resign::Ask);
        }
        control.disable();
        pump();
        const auto disabled = show(place, Disabled);
        EXPECT_TRUE(exhibit.kind == Exhibit::ToLookAt || disabled != normal)
            << exhibit.name << " looks the same when it is disabled in theme " << process.theme;
        control.enable();
        pump();
    }

    void save(const std::string& name) const
    {
        EXPECT_TRUE(!folder || WindowsDriver::writePng(sheet, std::string(folder) + '/' + name));
    }

    WindowsDriver::FrozenClock clock;
    ThemedProcess process;
    std::unique_ptr<CWindow> window;
    std::vector<CPane*> controls;
    CPane* rest = nullptr;
    int32_t scale = 1;
    Picture sheet;

    const char* const folder = std::getenv("DIRIVO_PICTURES");

private:
    const HINSTANCE m_moduleBefore = getInstanceHandle();
    const ModuleRegistration m_pictures { this, artworkResources() };
};

TEST_F(Gallery, ShowsEveryControlInEachOfItsStates)
{
    // Without a person to look at them the lightest and the darkest will do.
    for (const int32_t scale : folder ? std::vector { 1, 2 } : std::vector { 1 })
        for (const int32_t theme : folder ? std::vector { 0, 1, 2, 3 } : std::vector { 0, 3 }) {
            process.theme = theme;
            const ScopedScale scaled(scale);
            open(scale);
            for (std::size_t place = 0; place < std::size(kExhibits); ++place)
                visit(place);
            window->deactivate();
            for (std::size_t place = 0; place < std::size(kExhibits); ++place)
                show(place, Background);
            save("controls-" + std::to_string(theme) + '-' + std::to_string(scale) + ".png");
            close();
        }
}

// Hears all that the control in it says.
class Listener : public CPane
{
public:
    explicit Listener(CView& parent)
        : CPane(parent, { .frame = parent.getContentRect(), .options = kView_Target })
    {
    }
    bool handleValue(const CValueMessage&) override { return hear(); }
    bool handleCommand(const CCommandMessage&) override { return hear(); }

    Hook onMessage;

private:
    bool hear()
    {
        run(onMessage);
        return true;
    }
};

class DisturbedPress : public Gallery
{
protected:
    using Deed = std::function<void(CPane&)>;
    static constexpr int kWhileItIsDown = 0;

    // The deed is done while the button is down, or when so many messages have come.
    void press(const Exhibit& exhibit, int moment, const Deed& deed)
    {
        openWindow({ 10, 10, 210, 110 });
        const AliveGuard listener(new Listener(*window));
        const AliveGuard control(exhibit.make(
            *listener.get(), { .frame = rectAt({ 10, 10 }, exhibit.size), .id = "test/control" }));
        int heard = 0;
        const auto actAt = [&](int now) {
            if (now == moment && control)
                deed(*control.get());
        };
        listener->onMessage = [&] { actAt(++heard); };
        const POINT middle { 20 + exhibit.size.x / 2, 20 + exhibit.size.y / 2 };
        WindowsDriver::moveMouse(middle);
        WindowsDriver::pressButton(VK_LBUTTON);
        WindowsDriver::afterThat([&] { WindowsDriver::moveMouse({ middle.x + 5, middle.y }); });
        WindowsDriver::afterThat([&] { actAt(kWhileItIsDown); });
        WindowsDriver::afterThat([] { WindowsDriver::releaseButton(VK_LBUTTON); });
        pump();
        WindowsDriver::click(middle);
        pump();
        EXPECT_FALSE(CTracker::getCurrent() || GetCapture()) << exhibit.name << " at " << moment;
        heard = INT32_MIN;
        // A window that closes gives its panes back.
        delete listener.get();
        window.reset();
    }
};

TEST_F(DisturbedPress, HarmsNoControl)
{
    const Deed deeds[] = {
        [](CPane& control) { delete &control; },
        [](CPane& control) { delete control.getParent(); },
        [&](CPane&) { window->stop(); },
        [&](CPane&) { window.reset(); },
    };
    for (const Exhibit& exhibit : kExhibits)
        for (const Deed& deed : deeds)
            for (const int moment : { kWhileItIsDown, 1, 2 })
                if (exhibit.kind != Exhibit::ToLookAt)
                    press(exhibit, moment, deed);
}

}
}
