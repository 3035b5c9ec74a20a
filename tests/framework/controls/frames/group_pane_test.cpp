/*
 * Plays clicks and arrow keys to a group of two radio buttons and a push button, then checks which
 * button is on, where the keyboard went and what the group told its parent. The window holds the
 * listener, the listener holds the group, and the group holds its buttons. Messages go the other
 * way: the listener records selection changes and can run a hook while one is being delivered.
 */
#include "framework/controls/frames/group_pane.h"

#include "framework/controls/buttons/custom_button.h"
#include "framework/core/messages/message.h"
#include "standins/windows/input.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

using Change = CValMsg<CObjID>;

class Listener : public CPane
{
public:
    explicit Listener(CView& parent)
        : CPane(parent, { .frame = { 0, 0, 100, 80 }, .options = kView_Target })
    {
    }
    bool handleValue(const CValueMessage& message) override
    {
        // Other value messages still run the hook, but only selection changes are recorded.
        if (const auto* change = dynamic_cast<const Change*>(&message))
            heard.push_back(change->values());
        run(onMessage);
        return true;
    }

    std::vector<ValueChange<CObjID>> heard;
    Hook onMessage;
};

class GroupPanes : public WindowFixture
{
protected:
    CCustomButton& makeButton(const char* id, int32_t top, uint32_t kind = kRadioButton)
    {
        return *new CCustomButton(
            group, { .frame = { 0, top, 60, top + 15 }, .options = kView_TabStop, .id = id }, kind);
    }
    void press(INT key)
    {
        WindowsDriver::pressKeys({ key });
        pump();
    }

    // The group needs the listener, and makeButton needs the group, so the order of these members
    // counts.
    Listener& listener = *new Listener(*window);
    CGroupPane& group =
        *new CGroupPane(listener, { .frame = { 10, 10, 90, 80 }, .id = "group" }, kFrameEmpty);
    CCustomButton& first = makeButton("first", 0);
    CCustomButton& second = makeButton("second", 20);
    CCustomButton& other = makeButton("other", 40, kPushButton);
};

TEST_F(GroupPanes, HaveOneButtonOn)
{
    // The group starts at 10, 10, so this point is 10, 10 inside it, on the first button. The
    // point 20, 40 becomes 10, 30, on the second.
    click(20, 20);
    EXPECT_EQ(group.getSelectedId(), CObjID("first"));
    EXPECT_THAT(listener.heard, IsEmpty()) << "none was on before";
    click(20, 40);
    // The button is already on, so this click brings no second message and one entry is expected
    // below.
    click(20, 40);
    EXPECT_TRUE(first.isOff() && second.isOn());
    EXPECT_THAT(listener.heard, ElementsAre(ValueChange<CObjID> { "second", "first", "first" }));

    listener.heard.clear();
    group.setSelectedId("none of them");
    EXPECT_TRUE(first.isOff() && second.isOff());
    EXPECT_THAT(listener.heard, IsEmpty());
}

TEST_F(GroupPanes, LeaveTheButtonsOfInnerPanesAlone)
{
    group.setSelectedId("first");
    auto& inner = *new CPane(group, { .frame = { 0, 0, 80, 70 }, .options = kView_Target });
    auto& button = *new CCustomButton(inner, { .id = "inner" }, kRadioButton);
    button.sendClick({}, {});
    EXPECT_EQ(group.getSelectedId(), CObjID("first"));
}

TEST_F(GroupPanes, LetTheArrowsGoRound)
{
    first.takeTarget(Resign::Ask);
    struct Step
    {
        INT key;
        const CCustomButton& target;
    };
    // The order is first, second, other, and it wraps at both ends: down from other gives first,
    // up from first gives other.
    for (const Step& step : std::initializer_list<Step> { { VK_DOWN, second }, { VK_RIGHT, other },
             { VK_DOWN, first }, { VK_UP, other }, { VK_LEFT, second } }) {
        press(step.key);
        EXPECT_TRUE(step.target.isTarget()) << step.key;
    }
    EXPECT_EQ(group.lastButton(), &other);
    other.hide();
    press(VK_DOWN);
    EXPECT_TRUE(first.isTarget());
    EXPECT_EQ(group.firstButton(), &first);
    EXPECT_EQ(group.lastButton(), &second);
    EXPECT_EQ(group.getSelectedId(), CObjID()) << "the keys only move the keyboard";
}

TEST_F(GroupPanes, MayBeRemovedByTheirOwnMessage)
{
    // Going from no button to one sends no change, so one has to be on before the click.
    group.setSelectedId("first");
    listener.onMessage = [this] { delete &group; };
    click(20, 40);
    EXPECT_FALSE(listener.hasChildren());
}

}
}
