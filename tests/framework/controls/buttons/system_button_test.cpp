/*
 * Tests push, check and radio buttons by mouse, keyboard and direct press(), and compares the
 * messages their group hears. The fixture stacks buttons in rows of 20, so a click at top + 10
 * hits the one meant. Further tests cover the default and cancel roles, mnemonics and tabbing,
 * deletion from within a message, and the sizes that builders give. Because heard only grows until
 * it is taken, each check also shows that nothing else was reported since the last one.
 */
#include "framework/controls/buttons/check_button.h"
#include "framework/controls/buttons/push_button.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/input.h"
#include "tests/framework/controls/buttons/button_group.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

class SystemButtons : public WindowFixture
{
protected:
    // Further values go to the button's constructor after the title, such as a starting value or a
    // role. The group owns the result.
    template <class Button, class... Values> Button& make(const char* title, int32_t top, Values... values)
    {
        return *new Button(group, { .frame = { 10, top, 90, top + 20 } }, CFont(), title, values...);
    }
    std::vector<std::string> takeHeard() { return std::exchange(group.heard, {}); }
    void press(std::initializer_list<INT> keys)
    {
        WindowsDriver::pressKeys(keys);
        pump();
    }

    ButtonGroup& group = *new ButtonGroup(*window);
};

TEST_F(SystemButtons, SayWhatWasClicked)
{
    make<CPushButton>("OK", 0);
    click(20, 10);
    EXPECT_THAT(takeHeard(), ElementsAre("command"));
    // A double click counts as two clicks.
    click(20, 10, 2);
    EXPECT_THAT(takeHeard(), ElementsAre("command", "command"));

    auto& check = make<CCheckButton>("Preview", 20, kNeutral, true);
    EXPECT_TRUE(check.allowsMixed());
    click(20, 30);
    click(20, 30);
    // From neutral (2) the first click leads to on (1) and the second to off (0). The last number
    // is the value at the start of that click, not the one the button was made with.
    EXPECT_THAT(takeHeard(), ElementsAre("value 1 2 2", "value 0 1 1"));
    EXPECT_EQ(check.getValue(), kOff);

    auto& radio = make<CRadioButton>("Inside", 40);
    click(20, 50);
    EXPECT_THAT(takeHeard(), ElementsAre("command"));
    // A radio button reports the click but doesn't turn itself on; nor does it accept neutral
    // below.
    EXPECT_EQ(radio.getValue(), kOff);
    radio.setValue(kNeutral);
    EXPECT_EQ(radio.getValue(), kOff);

    radio.disable();
    click(20, 50);
    EXPECT_FALSE(radio.press());
    EXPECT_THAT(takeHeard(), IsEmpty());
}

TEST_F(SystemButtons, TakeTheSpaceBar)
{
    make<CPushButton>("OK", 0).takeTarget(Resign::Ask);
    press({ VK_SPACE });
    EXPECT_THAT(takeHeard(), ElementsAre("command"));
    // Static, so it concerns all system buttons and has to be undone before the test ends.
    CSystemButton::suppressSpaceKey();
    press({ VK_SPACE });
    CSystemButton::allowSpaceKey();
    // One allow more than there were suppressions: the space bar must simply work afterwards.
    CSystemButton::allowSpaceKey();
    EXPECT_THAT(takeHeard(), IsEmpty());
    press({ VK_SPACE });
    EXPECT_THAT(takeHeard(), ElementsAre("command"));
}

// Also when the button has the keyboard itself, and its character waits while the button is pressed.
TEST_F(SystemButtons, ArePressedOnceByOneReturn)
{
    auto& ok = make<CPushButton>("OK", 0, CPushButton::Role { .isDefault = true });
    auto& check = make<CCheckButton>("Preview", 20);
    // With the keyboard on the check button, Return still presses OK: the check button itself
    // would have been heard as a "value".
    for (CPane* target : std::initializer_list<CPane*> { &ok, &check }) {
        target->takeTarget(Resign::Ask);
        press({ VK_RETURN });
        EXPECT_THAT(takeHeard(), ElementsAre("command"));
    }
    auto& cancel = make<CPushButton>("Cancel", 40, CPushButton::Role { .isCancel = true });
    // Runs while the command is delivered, so Cancel must have the keyboard before its message
    // goes out.
    group.onMessage = [&] { EXPECT_TRUE(cancel.isTarget()); };
    press({ VK_ESCAPE });
    EXPECT_THAT(takeHeard(), ElementsAre("command"));
    // The two buttons swap roles, and neither may keep its old one.
    cancel.makeDefault();
    ok.makeCancel();
    EXPECT_FALSE(ok.isDefault() || cancel.isCancel());
    EXPECT_TRUE(ok.isPushKind() && !check.isPushKind());
}

TEST_F(SystemButtons, AreReachedByTheirMnemonicAndByTab)
{
    auto& first = make<CPushButton>("&Save", 0);
    auto& off = make<CRadioButton>("&Off", 20);
    auto& on = make<CRadioButton>("O&n", 40, kOn);
    first.takeTarget(Resign::Ask);
    press({ VK_TAB });
    // Tab passes over the radio button that is off and stops at the one that is on.
    EXPECT_TRUE(on.isTarget());
    EXPECT_EQ(off.getMnemonic(), U'O');
    // Alt and the letter both move the keyboard to the button and press it.
    press({ VK_MENU, 'S' });
    EXPECT_TRUE(first.isTarget());
    EXPECT_THAT(takeHeard(), ElementsAre("command"));
}

TEST_F(SystemButtons, MayBeRemovedByTheirOwnMessage)
{
    // Ignores its argument and relies on each button here being made at the top, where (20, 10)
    // hits it.
    const auto clickIt = [&](CSystemButton&) { click(20, 10); };
    const auto pressIt = [&](CSystemButton& button) { button.press(); };
    const auto typeSpace = [&](CSystemButton& button) {
        button.takeTarget(Resign::Ask);
        press({ VK_SPACE });
    };
    const auto typeReturn = [&](CSystemButton& button) {
        button.takeTarget(Resign::Ask);
        press({ VK_RETURN });
    };
    const auto removeBy = [&](const std::function<void(CSystemButton&)>& act, CSystemButton& button) {
        // Set anew for every button, since the earlier hook refers to one that is deleted.
        group.onMessage = [&] { delete &button; };
        act(button);
        EXPECT_EQ(group.getChildCount(), 0u);
    };
    for (const std::function<void(CSystemButton&)>& act :
        std::initializer_list<std::function<void(CSystemButton&)>> { clickIt, pressIt, typeSpace }) {
        removeBy(act, make<CPushButton>("OK", 0));
        removeBy(act, make<CCheckButton>("Preview", 0));
        removeBy(act, make<CRadioButton>("Inside", 0, kOn));
    }
    // Return is tried on the push button alone; the other two kinds don't answer to it.
    removeBy(typeReturn, make<CPushButton>("OK", 0));
    make<CPushButton>("Close", 0);
    group.onMessage = [&] { window.reset(); };
    click(20, 10);
    EXPECT_FALSE(window);
}

TEST_F(SystemButtons, HaveNothingToShowForWhatTheyHaveInCommon)
{
    const auto* builder = dynamic_cast<const CPaneBuilderBase*>(findBuilder("CSystemButton"));
    ASSERT_TRUE(builder);
    // The builder for the common base can be found, but it creates nothing.
    EXPECT_FALSE(builder->create(group, CBuildContext()));
}

TEST_F(SystemButtons, AreAsLargeAsTheirLabelNeeds)
{
    // Each letter is 7 wide, each line 13 high.
    struct Case
    {
        const char* className;
        CPoint size;
        CPoint preferred;
    };
    // "&Save" counts as four letters, as the ampersand isn't shown: 4 * 7 + 26 = 54 by 13 + 12 =
    // 25 for the push button. Its preferred width is 80, while the other two prefer just what they
    // need, 28 + 21 = 49.
    for (const Case& each : { Case { "CPushButton", { 4 * 7 + 26, 13 + 12 }, { 80, 25 } },
             Case { "CCheckButton", { 4 * 7 + 21, 16 }, { 49, 16 } },
             Case { "CRadioButton", { 4 * 7 + 21, 16 }, { 49, 16 } } }) {
        CBuildContext context;
        context.define("button_label", "&Save").define("button_value", kOn);
        const auto* builder = dynamic_cast<const CPaneBuilderBase*>(findBuilder(each.className));
        ASSERT_TRUE(builder);
        // Must come before create(), which builds the button from the context prepared here.
        builder->preLayout(&group, context);
        const CPane* button = builder->create(group, context);
        EXPECT_EQ(button->getSize(), each.size) << each.className;
        EXPECT_EQ(button->getMinimumSize(), each.size) << each.className;
        EXPECT_EQ(button->getPreferredSize(), each.preferred) << each.className;
        delete button;
    }
}

}
}
