/*
 * Puts the pane of each registered pane builder through a list of deeds while things are deleted
 * under it. A Room is the parent of the control, and whatever it paints or hears counts down to a
 * moment at which a hook runs. One test deletes the control or its whole window at that moment and
 * tries later and later moments. The other removes one child of the control and then does all the
 * deeds in turn. Guards in the Scene tell what still exists, so they are asked before anything is
 * used again.
 */
#include "framework/controls/buttons/button_control.h"
#include "framework/controls/sliders/slider_control.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

// Hears all that the control in it says, and paints what lies behind it. At one of these moments it does
// something else.
class Room : public CPane
{
public:
    explicit Room(CView& parent)
        : CPane(parent, { .frame = parent.getContentRect(), .options = kView_Target })
    {
    }
    void draw(const CPaintRecord& record) override
    {
        hear();
        CPane::draw(record);
    }
    bool handleCommand(const CCommandMessage&) override { return hear(); }
    bool handleValue(const CValueMessage&) override { return hear(); }
    bool handleMessage(const CMessage&) override { return hear(); }

    // A moment of 1 is the next thing heard, 2 the one after it, and 0 takes the hook away.
    void at(uint32_t moment, Hook action)
    {
        m_left = moment;
        m_action = std::move(action);
    }

private:
    bool hear()
    {
        // The first test keeps the unsigned count from wrapping below zero. From 2 the first
        // message leaves 1, the second leaves 0 and runs the action; later ones do nothing until
        // at() is called again.
        if (m_left > 0 && --m_left == 0)
            run(m_action);
        // Nothing counts as handled here; the Room only listens.
        return false;
    }

    uint32_t m_left = 0;
    Hook m_action;
};

// What can happen to a control.
using Deed = void (*)(CPane&);
// Disabling and hiding come last because MayDeleteItsParts does all of these to one control in
// this order, and the others need a control that can still be used.
const std::pair<const char*, Deed> kDeeds[] = {
    { "is clicked",
        [](CPane&) {
            // The window is at 200, 100 and the control 60 by 20, so these hit its left part, its
            // middle and its right part at half height.
            for (const INT x : { 5, 30, 55 })
                WindowsDriver::click({ 200 + x, 110 });
            WindowsDriver::drag({ { 230, 110 }, { 240, 110 }, { 220, 115 } });
        } },
    { "is typed into",
        [](CPane& pane) {
            // Typed keys go to the target, so the control has to be that first.
            pane.takeTarget(Resign::Ask);
            WindowsDriver::pressKeys({ VK_DOWN });
            WindowsDriver::type(u"7 \r");
            WindowsDriver::pressKeys({ VK_TAB });
        } },
    { "takes a key", [](CPane& pane) { pane.dispatchKey(CKeyboardMessage(WM_KEYDOWN, VK_DOWN, 0, false)); } },
    { "is pressed",
        [](CPane& pane) {
            // Other controls have no press, and the deed passes without any effect.
            if (auto* button = dynamic_cast<CButtonControl*>(&pane))
                button->press();
        } },
    { "changes",
        [](CPane& pane) {
            if (auto* slider = dynamic_cast<CSliderControl*>(&pane))
                slider->setValueAndNotify(50);
        } },
    { "is dragged by its label",
        [](CPane& pane) {
            // Each commit may delete the pane. The guard is asked before isEditing in every round,
            // since the pane cannot be asked any more once it is gone.
            const AliveGuard edited(pane);
            for (const uint32_t phase :
                { CValueMessage::kTrackingBegan, CValueMessage::kTracked, CValueMessage::kTrackingEnded })
                if (edited && pane.isEditing())
                    pane.commitEdit({}, 5, phase);
        } },
    { "scrolls",
        [](CPane& pane) {
            pane.dispatchWheel({ { 5, 5 }, {}, CTime::now() }, kWheel_Vertical, 1);
        } },
    { "moves",
        [](CPane& pane) {
            pane.setFrame({ 5, 5, 40, 30 });
        } },
    { "is drawn", [](CPane& pane) { pane.redraw(Paint::Now); } },
    { "stops", [](CPane& pane) { pane.disable(); } },
    { "hides", [](CPane& pane) { pane.hide(); } },
};

class ControlHooks : public WindowFixture
{
protected:
    // One control of that class in a window of its own.
    struct Scene
    {
        Scene(CProcess& process, const CPaneBuilderBase& builder)
            : window(new CWindow(&process,
                { .kind = kWin_PlainPopup,
                    .features = kWin_CanTabStop,
                    .placement = CWindowPlacement::in(kWinState_Normal, { 200, 100, 300, 180 }) }))
        {
            window->start();
            room = new Room(*window.get());
            CBuildContext context;
            context.define("view_id", "it").define("slider_maximum", 100).define("number_maximum", 100);
            context.attributes.left = context.attributes.top = 0;
            context.attributes.width = 60;
            context.attributes.height = 20;
            // Done before create(), as it may still change the context from which the control is
            // made.
            builder.preLayout(window.get(), context);
            // May be null for some builders, so the tests look at the guard before they go on.
            control = builder.create(*room.get(), context);
            window->initializeTree();
        }
        // The window may have been deleted by the hook; the guard is then empty and deleting null
        // does nothing.
        ~Scene() { delete window.get(); }

        const AliveGuard<CWindow> window;
        AliveGuard<Room> room;
        AliveGuard<CPane> control;
    };

    ControlHooks()
    {
        forEachBuilder([&](const char* name, const CViewBuilderBase& builder) {
            // Builders of other things are left out, as a Scene needs a pane to put into its Room.
            if (const auto* pane = dynamic_cast<const CPaneBuilderBase*>(&builder))
                builders.emplace_back(name, pane);
            return true;
        });
    }

    std::vector<std::pair<std::string, const CPaneBuilderBase*>> builders;
};

class ControlDeeds : public ControlHooks, public testing::WithParamInterface<std::pair<const char*, Deed>>
{
};
INSTANTIATE_TEST_SUITE_P(All, ControlDeeds, testing::ValuesIn(kDeeds));

TEST_P(ControlDeeds, MayEndWithTheControlDeleted)
{
    enum class Victim : uint8_t { Control, Window };
    // False when there is no such moment.
    const auto deleteAt = [&](const CPaneBuilderBase& builder, Deed act, Victim victim, uint32_t moment) {
        // A new scene for each moment, because the last one lost its control or its window.
        Scene scene(process, builder);
        if (!scene.control)
            return false;
        // Lets the messages of the creation pass before counting starts, so that moment 1 belongs
        // to the deed.
        pump();
        bool isDone = false;
        scene.room->at(moment, [&] {
            isDone = true;
            if (victim == Victim::Window)
                delete scene.window.get();
            else
                delete scene.control.get();
        });
        act(*scene.control.get());
        pump();
        // The hook refers to locals of this call, and the scene may still paint or send something
        // while it is taken down. If the Room went with its window there is nothing to disarm.
        if (scene.room)
            scene.room->at(0, {});
        return isDone;
    };
    // A limit for controls that say a lot, such as those that paint many times during one deed.
    constexpr uint32_t kMost = 4;
    const auto& [deed, act] = GetParam();
    for (const auto& [name, builder] : builders)
        for (const Victim victim : { Victim::Control, Victim::Window })
            for (uint32_t moment = 1; moment <= kMost; ++moment) {
                SCOPED_TRACE(name + ' ' + deed + ", " + std::to_string(moment));
                // If a deed is heard twice, moments 1 and 2 delete something and 3 finds nothing.
                // Later moments would find nothing either.
                if (!deleteAt(*builder, act, victim, moment))
                    break;
            }
}

TEST_F(ControlHooks, MayDeleteItsParts)
{
    // The inner loop has no end of its own. A control with two children is built three times: for
    // part 0, for part 1, and once more to see that there is no part 2.
    for (const auto& [name, builder] : builders)
        for (uint32_t part = 0;; ++part) {
            SCOPED_TRACE(name + ' ' + std::to_string(part));
            Scene scene(process, *builder);
            if (!scene.control || part >= scene.control->getChildCount())
                break;
            // The control is not told beforehand. Its sizes, its layout and each of the deeds must
            // then cope with the gap.
            delete scene.control->getChildAt(part);
            scene.control->getMinimumSize();
            scene.control->getPreferredSize();
            scene.control->getInteriorRect(0);
            for (const auto& [deed, act] : kDeeds) {
                act(*scene.control.get());
                pump();
            }
        }
}

}
}
