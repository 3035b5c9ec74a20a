/*
 * Types into a CEditNumber and checks its text, its value and the messages its listener hears.
 * makeField() gives the new field the keyboard, so type() and press() reach it without naming it.
 * A message is a code and three numbers, the new value before the earlier ones: typing 42 over a 0
 * gives "4: 4 0 0" and "4: 42 4 4". Code 4 comes while typing, and code 5 when Return or the end
 * of the field settles the number.
 */
#include "framework/panes/values/edit_number.h"

#include "framework/drawing/draw_tools.h"
#include "standins/windows/input.h"
#include "tests/framework/controls/value_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

class EditNumbers : public ValueControls
{
protected:
    CEditNumber& makeField(const CEditNumber::Number& number)
    {
        auto& field = *new CEditNumber(listener, { .frame = { 0, 0, 90, 24 }, .id = "test/number" },
            CDrawTools::instance(true)->getUIFont(), {}, number);
        field.takeTarget(Resign::Ask);
        takeHeard();
        return field;
    }
    std::vector<std::string> type(std::u16string_view text)
    {
        WindowsDriver::type(text);
        pump();
        return takeHeard();
    }
    static std::string textOf(const CEditNumber& field) { return field.getEditText().utf8(); }
};

TEST_F(EditNumbers, ShowTheirFormat)
{
    const struct
    {
        uint32_t flags;
        int32_t digits;
        double value;
        const char* text;
    } cases[] = {
        { kNumber_Integer, 2, 2.5, "3" },
        { kNumber_Integer, 2, -2.5, "-3" },
        { kNumber_Integer, 2, -0.3, "0" },
        { kNumber_Integer, 2, 4e9, "4000000000" },
        { kNumber_Decimal, 2, 1.006, "1.01" },
        { kNumber_Decimal, 2, 1.5, "1.5" },
        { kNumber_Decimal | kNumber_FixedDecimal, 2, 1.5, "1.50" },
        { kNumber_PadInteger, 3, 7, "007" },
        { kNumber_PadInteger, 3, -7, "-007" },
        { kNumber_PadInteger, 3, 1234, "1234" },
        { kNumber_PadInteger | kNumber_ShowPlus, 3, 7, "+007" },
    };
    CEditNumber& field = makeField({ .values = { 0, -1e10, 1e10 } });
    // Halves are rounded away from zero, and -0.3 loses its sign with its decimals. Decimals
    // appear only as far as needed unless kNumber_FixedDecimal fills them up. With
    // kNumber_PadInteger the digits count the places before the point; longer numbers such as 1234
    // are not cut.
    for (const auto& [flags, digits, value, text] : cases) {
        field.setFormat({ flags, digits });
        field.setValue(value);
        EXPECT_EQ(textOf(field), text);
        // Half a unit of play covers values such as 2.5, whose text reads 3.
        EXPECT_NEAR(field.getValue(), value, 0.5) << text;
    }
    for (const char16_t* text : { u"nan", u"inf", u"", u"abc" })
        EXPECT_EQ(CEditNumber::textToValue(text), 0);
    // These are the full-width digits 4 and 2, which count like plain ones.
    EXPECT_EQ(CEditNumber::textToValue(u"\xFF14\xFF12"), 42);
}

TEST_F(EditNumbers, ChangeOneSettingAndKeepTheOthers)
{
    CEditNumber& field =
        makeField({ .values = { 1.26, 0, 360 }, .format = { kNumber_Decimal | kNumber_WrapAround, 2 } });
    field.setDecimalDigits(1);
    EXPECT_EQ(textOf(field), "1.3");
    // The field still wraps: 359 + 2 is 361, and one lap less is 1.
    EXPECT_EQ(field.stepValue(359, 2), 1);
    field.setFormatBit(kNumber_ShowPlus, true);
    EXPECT_EQ(textOf(field), "+1.3");
    field.setFormatBit(kNumber_Decimal, false);
    EXPECT_EQ(textOf(field), "+1");
    EXPECT_EQ(field.getFormat(), (CEditNumber::Format { kNumber_WrapAround | kNumber_ShowPlus, 1 }));
    // The lower limit moves while the upper one is still 360, so the two stay in order. The value
    // has to follow from 1.26 to 20.
    field.setMinimum(20);
    field.setMaximum(30);
    EXPECT_EQ(textOf(field), "+20");
    EXPECT_TRUE(field.getMinimum() == 20 && field.getMaximum() == 30);
}

TEST_F(EditNumbers, CanHaveOtherTextsForNumbers)
{
    CEditNumber& field = makeField({ .values = { 5, 0, 10 } });
    // An empty optional from either function leaves the number to the field's own rules, so 6
    // stays "6". The parser has to match the formatter, or "Most" could not be read back as 7.
    field.setFormatter([](double value) { return value == 7 ? std::optional<CStr>("Most") : std::nullopt; });
    field.setParser([](const CStr& text) { return text == "Most" ? std::optional(7.0) : std::nullopt; });
    for (const auto& [value, text] : { std::pair(7, "Most"), { 6, "6" } }) {
        field.setValue(value);
        EXPECT_EQ(textOf(field), text);
        EXPECT_EQ(field.getValue(), value);
    }
}

TEST_F(EditNumbers, TakeOnlyWhatANumberHas)
{
    CEditNumber& field = makeField({ .values = { 0, 0, 999 } });
    // Without decimals, a plus sign or a negative limit, only the digits get through.
    EXPECT_THAT(type(u"-4a.2+"), ElementsAre("4: 4 0 0", "4: 42 4 4"));
    EXPECT_EQ(textOf(field), "42");
    field.setFormat({ kNumber_Decimal | kNumber_ShowPlus, 2 });
    field.setRange(-10, 10);
    field.selectAll();
    // Now signs and the point pass and only x is refused. Characters are not judged by their
    // place, so "-+4.2" stands.
    type(u"-+4.2x");
    EXPECT_EQ(textOf(field), "-+4.2");
}

TEST_F(EditNumbers, StepWithinTheirLimitsOrAround)
{
    CEditNumber& field = makeField({ .values = { 95, 0, 100 }, .steps = { 2, 10 } });
    EXPECT_THAT(press(VK_UP), ElementsAre("3: 97 95 95"));
    // Shift takes the larger step, and 97 + 10 is held at 100. A further step there changes
    // nothing and sends nothing.
    WindowsDriver::pressKeys({ VK_SHIFT, VK_UP });
    pump();
    EXPECT_THAT(takeHeard(), ElementsAre("3: 100 97 97"));
    EXPECT_THAT(press(VK_UP), IsEmpty());
    // From what was typed, also when no message is sent.
    field.setID({});
    field.selectAll();
    type(u"42");
    EXPECT_THAT(press(VK_UP), ElementsAre("3: 44 42 42"));

    field.setFormat({ kNumber_WrapAround, 0 });
    field.setRange(0, 360);
    // The upper limit falls together with the lower one, so 359 + 1 gives 0. Of long steps only
    // the remainder counts: 1e12 leaves 280 of 360, so going down from 0 ends at 80.
    for (const auto& [value, delta, result] : { std::tuple { 359.0, 1.0, 0.0 }, { 0.0, -1.0, 359.0 },
             { 0.0, -1e12, 360 - std::fmod(1e12, 360) }, { 10.0, 365.0, 15.0 } })
        EXPECT_EQ(field.stepValue(value, delta), result) << value << ' ' << delta;
    // The same with the limits the other way round.
    field.setValues({ 300, 360, 0 });
    EXPECT_THAT(press(VK_UP), ElementsAre("3: 302 300 300"));
}

TEST_F(EditNumbers, AcceptTheNearestValueInside)
{
    CEditNumber& field = makeField({ .values = { 5, 0, 100 }, .format = { kNumber_Decimal, 2 } });
    // With two decimals this is rounded to 100, which lies inside, so no alert comes.
    type(u"100.004\r");
    EXPECT_THAT(WindowsDriver::takeShownMessageBoxes(), IsEmpty());

    field.selectAll();
    // The limits hold for the values told while typing, too: 250 is already told as 100 before
    // Return.
    EXPECT_THAT(type(u"250\r"), ElementsAre("4: 2 100 100", "4: 25 2 2", "4: 100 25 25", "5: 100 100 100"));
    const auto boxes = WindowsDriver::takeShownMessageBoxes();
    ASSERT_EQ(boxes.size(), 1u);
    EXPECT_EQ(boxes[0].text, u"A value between 0 and 100 is\rrequired. Closest value inserted.");
    EXPECT_EQ(boxes[0].caption, u"Out of Range");
    EXPECT_EQ(textOf(field), "100");

    // No other pane gets the keyboard before the user has seen that.
    CPane other(listener, { .frame = { 0, 30, 10, 40 }, .options = kView_TabStop });
    type(u"700");
    // The first attempt shows the alert, corrects the number and keeps the keyboard; the second
    // finds nothing to complain about and succeeds.
    EXPECT_FALSE(other.takeTarget(Resign::Ask));
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
    EXPECT_TRUE(other.takeTarget(Resign::Ask));

    CEditNumber& silent = makeField({ .values = { 5, 0, 10 } });
    // Without the alert the number is corrected quietly, and the keyboard goes at the first
    // attempt.
    silent.setNoRangeAlert(true);
    type(u"700");
    EXPECT_TRUE(other.takeTarget(Resign::Ask));
    EXPECT_EQ(textOf(silent), "10");
}

TEST_F(EditNumbers, KeepWhatWasTypedWhenTheyGo)
{
    // type() has taken the messages of typing, so what is heard after the deletion comes from the
    // deletion. 70 is brought to 10 without an alert.
    for (const auto& [text, value] : { std::pair { u"7", "5: 7 7 7" }, { u"70", "5: 10 10 10" } }) {
        CEditNumber* const field = &makeField({ .values = { 5, 2, 10 } });
        type(text);
        delete field;
        EXPECT_THAT(takeHeard(), ElementsAre(value));
    }
    EXPECT_THAT(WindowsDriver::takeShownMessageBoxes(), IsEmpty());

    CEditNumber& field = makeField({ .values = { 5, 2, 10 } });
    type(u"8");
    // Stopping the window settles the typed number as well.
    window->stop();
    EXPECT_EQ(field.getValue(), 8);
    // It has given its panes back.
    window->appendChild(&listener);
}

TEST_F(EditNumbers, AskNothingWhenTheUserLeavesTheWindow)
{
    makeField({ .values = { 5, 2, 10 } });
    type(u"70");
    // 70 is above the limit of 10, but starting another window must not raise the alert that a
    // move to another pane would.
    CWindow other(&process, { .features = kWin_CanTabStop });
    other.start();
    EXPECT_THAT(WindowsDriver::takeShownMessageBoxes(), IsEmpty());
}

TEST_F(EditNumbers, ShowNothingWhileTheyStandForSeveral)
{
    CEditNumber& field = makeField({ .values = { 7, 0, 10 } });
    // Only the text is emptied. The value 7 stays underneath, and a click on the field brings it
    // back.
    field.setMixed(true);
    EXPECT_EQ(textOf(field), "");
    // Nor when the user comes back to the window.
    SetActiveWindow(nullptr);
    SetActiveWindow(window->getHandle());
    listener.disable();
    listener.enable();
    EXPECT_EQ(textOf(field), "");
    EXPECT_FALSE(field.isTabStop() || field.isTarget());
    EXPECT_EQ(field.getValue(), 7);
    takeHeard();
    EXPECT_THAT(clickAt({ 40, 10 }), testing::Contains("2: 7 7 7"));
    EXPECT_EQ(textOf(field), "7");
}

}
}
