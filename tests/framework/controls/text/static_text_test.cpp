#include "framework/controls/text/static_text.h"

#include "framework/core/messages/message.h"
#include "framework/views/builders/build_context.h"
#include "standins/windows/input.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;
using testing::Pair;

namespace Zalmo {
namespace {

class Field : public CPane
{
public:
    Field(CView& parent, CObjID id, int32_t top)
        : CPane(parent, { .frame = { 50, top, 90, top + 15 }, .options = kView_TabStop, .id = id })
    {
    }
    bool isEditing() const override { return true; }
    void commitEdit(const CMouseEvent&, double delta, uint32_t phase) override
    {
        steps.emplace_back(phase, delta);
        run(onStep);
    }

    std::vector<std::pair<uint32_t, double>> steps;
    Hook onStep;
};

class StaticTexts : public WindowFixture
{
protected:
    CStaticText& makeLabel(const char* text, CStaticText::Targets targets = {}, uint32_t options = 0)
    {
        return *new CStaticText(*window, { .frame = { 0, 0, 40, 15 }, .id = "label" },
            { .text = text, .options = options }, targets);
    }
    void typeMnemonic(INT key)
    {
        WindowsDriver::pressKeys({ VK_MENU, key });
        pump();
    }
};

TEST_F(StaticTexts, GiveTheKeyboardToWhatTheyAreFor)
{
    CStaticText& label = makeLabel("Width");
    Field next(*window, "next", 0);
    Field named(*window, "named", 20);
    label.setText("&Number", Paint::Later);
    typeMnemonic('N');
    EXPECT_TRUE(next.isTarget()) << "the pane after the label";

    label.setHotkeyId("named", Paint::Later);
    label.setText("&Height", Paint::Later);
    typeMnemonic('H');
    EXPECT_TRUE(named.isTarget()) << "a new text keeps the pane that was set";

    next.takeTarget(Resign::Ask);
    label.setHotkeyId({}, Paint::Later);
    typeMnemonic('H');
    EXPECT_TRUE(next.isTarget()) << "no longer a mnemonic";

    CStaticText& other = makeLabel("Depth", { .hotkey = "label" });
    other.setID("other");
    label.setHotkeyId("other", Paint::Later);
    typeMnemonic('H');
    EXPECT_TRUE(next.isTarget()) << "both labels are for each other";
}

TEST_F(StaticTexts, ChangeANumberWhenTheyAreDragged)
{
    CStaticText& label = makeLabel("Width", { .scrub = "field" });
    Field& field = *new Field(*window, "field", 0);
    const auto drag = [&] {
        WindowsDriver::drag({ onScreen(10, 5), onScreen(14, 5), onScreen(14, 9), onScreen(11, 9) });
        pump();
        return std::exchange(field.steps, {});
    };
    EXPECT_THAT(drag(), ElementsAre(Pair(6, 0), Pair(7, 4), Pair(7, -3), Pair(8, 0)));
    field.disable();
    EXPECT_THAT(drag(), ElementsAre());
    field.enable();
    field.onStep = [&] {
        delete &label;
        window->removeAllChildren();
    };
    EXPECT_THAT(drag(), ElementsAre(Pair(6, 0), Pair(8, 0)));
    delete &field;
}

// The built-in face is 7 wide and 13 high.
TEST_F(StaticTexts, NeedTheRoomOfTheirText)
{
    EXPECT_EQ(makeLabel("Width").getMinimumSize(), CPoint(37, 13));
    EXPECT_EQ(makeLabel("&Width", { .hotkey = "field" }).getMinimumSize(), CPoint(37, 13));
    CStaticText& label = makeLabel("Width");
    label.setText("R&&D", Paint::Later);
    EXPECT_EQ(label.getMinimumSize(), CPoint(23, 13)) << "\"R&D\"";
    CStaticText& wrapped = makeLabel("one two");
    EXPECT_EQ(wrapped.getMinimumSize().y, 13);
    wrapped.setWrap(true, Paint::Later);
    EXPECT_EQ(wrapped.getMinimumSize().y, 26);
    wrapped.setSize(80, 15);
    EXPECT_EQ(wrapped.getMinimumSize(), CPoint(51, 13));
    wrapped.setSize(18, 15);
    EXPECT_EQ(wrapped.getMinimumSize(), CPoint(51, 13)) << "no room yet";
}

TEST_F(StaticTexts, AreBuiltAsLargeAsTheirText)
{
    struct Case
    {
        int32_t width;
        uint32_t options;
        CPoint size;
    };
    for (const Case& each : std::initializer_list<Case> {
             { kKelUndefined, kStatic_NoOptions, { 51, 13 } },
             { 40, kStatic_NoOptions, { 40, 13 } },
             { 40, kStatic_Wrap, { 40, 26 } },
             { 10, kStatic_Wrap, { 10, 13 } },
         }) {
        CBuildContext context;
        context.define("text", "one two").define("static_options", static_cast<int32_t>(each.options));
        context.attributes.width = each.width;
        CStaticText::fillDefaults(context);
        EXPECT_EQ(CPoint(context.attributes.width, context.attributes.height), each.size) << each.width;
    }
}

}
}
