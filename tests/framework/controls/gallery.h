/*
 * Builds controls from a table of exhibits, drives them with a simulated mouse and keyboard, and
 * either takes their pictures or destroys things in the middle of a press. For the pictures,
 * showAll opens a window for each theme and scale, visit leads one control after another through
 * its states, and copy puts the results side by side on one sheet. For disturbAll, each press gets
 * a window of its own, with a listener that counts messages so that the deed can strike at a
 * chosen moment. Queued input takes effect while pump runs.
 */
#pragma once

#include "framework/controls/text/static_text.h"
#include "framework/core/values/rect_math.h"
#include "framework/views/tracking/tracker.h"
#include "standins/windows/input.h"
#include "tests/framework/drawing/plugin_pictures.h"
#include "tests/framework/drawing/window_port_fixture.h"
#include "tests/framework/views/window_fixture.h"
#include <span>

namespace Zalmo {

// One control, and what a user can do with it.
struct Exhibit
{
    const char* name;
    CPoint size;
    CPane* (*make)(CView&, const ViewParameters&);
    enum Kind { ToLookAt, ToPress, ToUse } kind = ToLookAt;
};

inline CPane* makeLabel(
    CView& parent, const CRect& place, const char* text, uint32_t options = kStatic_NoOptions)
{
    const CFont font = CDrawTools::instance(true)->getUIFont();
    return new CStaticText(parent, { .frame = place },
        { .text = text, .font = font, .alignY = kAlign_Center, .options = options });
}

// All exhibits in one window, and a picture of it with a column for each state that they can be in.
class Gallery : public testing::Test
{
protected:
    explicit Gallery(std::span<const Exhibit> exhibits)
        : m_exhibits(exhibits)
    {
    }
    ~Gallery() override
    {
        // Members are destroyed after this body, so the process still exists while the services
        // go.
        CService::destroyAll();
        WindowsDriver::reset();
    }

    void pump()
    {
        // At least one event is processed, and the loop goes on until neither the process nor the
        // scripted user has anything left to do.
        do
            m_process.processOneEvent(CProcess::kNeverWait);
        while (m_process.hasPendingWork() || WindowsDriver::isUserBusy());
    }

    CWindow& openWindow(const CRect& place)
    {
        // The new window is made before the assignment destroys one that is still held.
        m_window = std::make_unique<CWindow>(&m_process,
            WindowParameters { .kind = kWin_PlainPopup,
                .features = kWin_CanTabStop,
                .placement = CWindowPlacement::in(kWinState_Normal, place) });
        m_window->start();
        return *m_window;
    }

    void showAll(const std::string& name)
    {
        // Without a person to look at them the lightest and the darkest will do.
        const bool isLookedAt = m_pictures.isLookedAt();
        // That is eight sheets when somebody looks at them, two scales by four themes, and
        // otherwise two.
        for (const int32_t windowScale : isLookedAt ? std::vector { 1, 2 } : std::vector { 1 })
            for (const int32_t theme : isLookedAt ? std::vector { 0, 1, 2, 3 } : std::vector { 0, 3 }) {
                m_process.theme = theme;
                // The scale lasts to the end of the pass, so the window is opened, drawn and
                // closed under the same one.
                const ScopedScale scaled(windowScale);
                open(windowScale);
                for (std::size_t place = 0; place < m_exhibits.size(); ++place)
                    visit(place);
                // One call puts the whole window in the background, so this state is taken for all
                // controls together, after the visits.
                m_window->deactivate();
                for (std::size_t place = 0; place < m_exhibits.size(); ++place)
                    show(place, Background);
                m_pictures.save(
                    m_sheet, name + '-' + std::to_string(theme) + '-' + std::to_string(windowScale));
                // These pointers do not own the panes and would dangle once the window is gone.
                // The next open also counts on an empty list, as visit finds controls by their
                // index in the table.
                m_controls.clear();
                m_window.reset();
            }
    }

    // The control, the pane that it is in, or the window goes while the user holds the button, or with one of
    // the first messages.
    void disturbAll()
    {
        const Deed deeds[] = {
            [](CPane& control) { delete &control; },
            [](CPane& control) { delete control.getParent(); },
            [&](CPane&) { m_window->stop(); },
            [&](CPane&) { m_window.reset(); },
        };
        // Four deeds at three moments make twelve presses for each exhibit that can be pressed.
        for (const Exhibit& exhibit : m_exhibits)
            for (const Deed& deed : deeds)
                for (const int moment : { kWhileItIsDown, 1, 2 })
                    if (exhibit.kind != Exhibit::ToLookAt)
                        press(exhibit, moment, deed);
    }

private:
    // The value is also the column on the sheet and the index in kStates, so both lists must keep
    // the same order.
    enum State { Normal, Pointer, Pressed, Keyboard, Disabled, Background };
    static constexpr const char* kStates[] = { "Normal", "Pointer", "Pressed", "Keyboard", "Disabled",
        "Background" };
    // These lengths are in unscaled units; copy multiplies them by the scale.
    static constexpr int32_t kNameWidth = 100;
    static constexpr int32_t kCellWidth = 124;
    static constexpr int32_t kMargin = 6;

    using Deed = std::function<void(CPane&)>;
    // Messages are counted from 1, so 0 can never be mistaken for one of them.
    static constexpr int kWhileItIsDown = 0;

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

    // Makes one row for each exhibit and fills every column of the sheet with the look at the
    // start. States that visit skips, such as Pointer for an exhibit to look at, therefore keep
    // the normal picture. Exhibits 18 and 42 high give a height of 26 + 30 + 54 = 110, with their
    // tops at 26 and 56.
    void open(int32_t windowScale)
    {
        m_scale = windowScale;
        int32_t height = kMargin + 20;
        for (const Exhibit& exhibit : m_exhibits)
            height += exhibit.size.y + 2 * kMargin;
        openWindow({ 10, 10, 10 + kNameWidth + kCellWidth, 10 + height });
        // Somewhere for the keyboard to be.
        m_rest = new CPane(*m_window, { .frame = { 0, 0, 1, 1 }, .options = kView_TabStop });
        int32_t top = kMargin + 20;
        for (const Exhibit& exhibit : m_exhibits) {
            const CRect place = rectAt({ kNameWidth + kMargin, top }, exhibit.size);
            makeLabel(*m_window, { kMargin, top, kNameWidth, top + 18 }, exhibit.name);
            m_controls.push_back(exhibit.make(*m_window,
                { .frame = place,
                    .options = exhibit.kind == Exhibit::ToUse ? uint32_t { kView_TabStop } : 0 }));
            top += exhibit.size.y + 2 * kMargin;
        }
        pump();
        m_sheet = { .width = m_scale * (kNameWidth + kCellWidth * static_cast<int32_t>(std::size(kStates))),
            .height = m_scale * height };
        // The sheet needs its full size now, because copy writes into it by index.
        m_sheet.pixels.assign(static_cast<std::size_t>(m_sheet.width * m_sheet.height), 0xFF000000);
        copy({ 0, 0, kNameWidth, height }, 0);
        // The window has a single column of controls, which is copied once for each state under a
        // different title. The strips copied later start at 20 or below, since the first control
        // is at 26 and its margin is 6, so the titles stay.
        for (int32_t state = 0; state < static_cast<int32_t>(std::size(kStates)); ++state) {
            CPane* title = makeLabel(
                *m_window, { kNameWidth + kMargin, 0, kNameWidth + kCellWidth, 20 }, kStates[state]);
            pump();
            copy({ kNameWidth, 0, kNameWidth + kCellWidth, height }, state * kCellWidth);
            // Otherwise the next title would lie on top of this one.
            delete title;
        }
    }

    // What is there in the window now goes to the sheet, so much further to the right.
    std::vector<uint32_t> copy(const CRect& area, int32_t dx)
    {
        // Pending painting has to be done first, or the picture would show the state before.
        m_window->update();
        WindowsDriver::Picture picture = WindowsDriver::pictureOf(m_window->getHandle(),
            RECT { area.left * m_scale, area.top * m_scale, area.right * m_scale, area.bottom * m_scale });
        // Rows are copied one by one because the sheet is wider than the area. At scale 2, a left
        // edge of 100 with dx 124 lands at pixel 448 of the row.
        for (int32_t y = 0; y < picture.height; ++y)
            std::copy_n(picture.pixels.begin() + y * picture.width, picture.width,
                m_sheet.pixels.begin() + (area.top * m_scale + y) * m_sheet.width
                    + (area.left + dx) * m_scale);
        // A member of a local variable is not moved by a plain return, so without this the pixels
        // would be copied.
        return std::move(picture.pixels);
    }

    // A control and what it may draw around itself, as it looks now.
    std::vector<uint32_t> show(std::size_t place, State state)
    {
        const CRect frame = m_controls[place]->getFrame();
        return copy({ kNameWidth, frame.top - kMargin, kNameWidth + kCellWidth, frame.bottom + kMargin },
            state * kCellWidth);
    }

    // Each state is undone before the next is shown, so that a picture holds one state at a time
    // and the control ends as it began.
    void visit(std::size_t place)
    {
        const Exhibit& exhibit = m_exhibits[place];
        CPane& control = *m_controls[place];
        const CRect onScreen = control.localToScreen(control.getBounds());
        // Multiplying before halving keeps the half unit: edges 117 and 138 at scale 2 give 255,
        // not 254.
        const POINT middle { m_scale * (onScreen.left + onScreen.right) / 2,
            m_scale * (onScreen.top + onScreen.bottom) / 2 };
        const auto normal = show(place, Normal);
        if (exhibit.kind != Exhibit::ToLookAt) {
            WindowsDriver::moveMouse(middle);
            pump();
            show(place, Pointer);
            // These steps are queued and run within the pump below, which puts the picture between
            // press and release. They may refer to locals because the pump ends before this method
            // does.
            WindowsDriver::afterThat([] { WindowsDriver::pressButton(VK_LBUTTON); });
            WindowsDriver::afterThat([&] { show(place, Pressed); });
            WindowsDriver::afterThat([] { WindowsDriver::releaseButton(VK_LBUTTON); });
            pump();
            // What it has opened closes.
            WindowsDriver::pressKeys({ VK_ESCAPE });
            // The window starts at 10, 10, so the pointer is outside it and leaves no trace in the
            // keyboard picture.
            WindowsDriver::moveMouse({ 0, 0 });
            pump();
        }
        if (exhibit.kind == Exhibit::ToUse) {
            control.takeTarget(Resign::Ask);
            pump();
            EXPECT_TRUE(show(place, Keyboard) != normal)
                << exhibit.name << " does not show that it has the keyboard in theme " << m_process.theme;
            // Without this the control would still have the keyboard in the pictures that follow.
            m_rest->takeTarget(Resign::Ask);
        }
        control.disable();
        pump();
        const auto disabled = show(place, Disabled);
        EXPECT_TRUE(exhibit.kind == Exhibit::ToLookAt || disabled != normal)
            << exhibit.name << " looks the same when it is disabled in theme " << m_process.theme;
        control.enable();
        pump();
    }

    // The deed is done while the button is down, or when so many messages have come.
    void press(const Exhibit& exhibit, int moment, const Deed& deed)
    {
        openWindow({ 10, 10, 210, 110 });
        // The deed may delete either pane, so both are reached through guards and the control is
        // tested before it is used.
        const AliveGuard listener(new Listener(*m_window));
        const AliveGuard control(exhibit.make(
            *listener.get(), { .frame = rectAt({ 10, 10 }, exhibit.size), .id = "test/control" }));
        int heard = 0;
        const auto actAt = [&](int now) {
            if (now == moment && control)
                deed(*control.get());
        };
        listener->onMessage = [&] { actAt(++heard); };
        // The window and the listener's content put the control at 20, 20 on the screen. A size of
        // 110 by 18 gives 75, 29.
        const POINT middle { 20 + exhibit.size.x / 2, 20 + exhibit.size.y / 2 };
        WindowsDriver::moveMouse(middle);
        WindowsDriver::pressButton(VK_LBUTTON);
        WindowsDriver::afterThat([&] { WindowsDriver::moveMouse({ middle.x + 5, middle.y }); });
        WindowsDriver::afterThat([&] { actAt(kWhileItIsDown); });
        WindowsDriver::afterThat([] { WindowsDriver::releaseButton(VK_LBUTTON); });
        pump();
        // The messages of this click are counted on from the first press, so a deed waiting for
        // the second message may happen here.
        WindowsDriver::click(middle);
        pump();
        EXPECT_FALSE(CTracker::getCurrent() || GetCapture()) << exhibit.name << " at " << moment;
        // Closing may send messages too. From here the count is far below zero, so none of them
        // can set off the deed.
        heard = INT32_MIN;
        // A window that closes gives its panes back.
        delete listener.get();
        m_window.reset();
    }

    // A span does not own its exhibits, so the table must outlive the fixture.
    std::span<const Exhibit> m_exhibits;
    const PluginPictures m_pictures;
    WindowsDriver::FrozenClock m_clock;
    ThemedProcess m_process;
    // Declared after the process, so it is destroyed before it.
    std::unique_ptr<CWindow> m_window;
    std::vector<CPane*> m_controls;
    CPane* m_rest = nullptr;
    int32_t m_scale = 1;
    WindowsDriver::Picture m_sheet;
};

}
