/*
 * Tests how a combo box is opened, chosen from by mouse and keys, edited as text and changed while
 * its list is open. The fixture builds a box with six known items and selects the second; gestures
 * go through WindowsDriver and pump(), and result() turns the messages heard, the selection and
 * the open state into one string to compare. Reading that string empties the record, so each
 * comparison covers only what happened since the last one.
 */
#include "framework/controls/lists/combo_box.h"

#include "framework/controls/lists/combo_popdown.h"
#include "framework/controls/text/edit_string.h"
#include "standins/windows/input.h"
#include "tests/framework/controls/text/message_listener.h"

namespace Zalmo {
namespace {

// Items "Normal", "Dissolve", a line, "Darken", "Multiply" (disabled), "Lighten", in rows 15 high.
class ComboBoxes : public WindowFixture
{
protected:
    ComboBoxes() { makeCombo(kCombo_NoOptions); }
    // A hook set by a test refers to locals of its body, which are gone by now, while the window
    // of the base fixture is still to be torn down.
    ~ComboBoxes() override { listener.onMessage = {}; }

    void makeCombo(uint32_t options)
    {
        // The guard is empty on the first call and after a test has deleted the box itself;
        // deleting null does nothing.
        delete combo.get();
        combo = new CComboBox(
            listener, { .frame = { 10, 10, 90, 31 }, .id = "test/combo" }, CFont(), { .options = options });
        // The first letter decides the kind: M makes "Multiply" disabled and a dash makes the
        // line. That leaves 1, 2, 4 and 6 to be chosen.
        for (const char* title : { "Normal", "Dissolve", "-", "Darken", "Multiply", "Lighten" })
            combo->appendItem(std::make_unique<CComboItem>(*combo.get(),
                CComboItem::Content {
                    .title = title, .isEnabled = *title != 'M', .isSeparator = *title == '-' }));
        combo->setSelectedIndex(2);
    }
    void press(const std::vector<INT>& keys)
    {
        WindowsDriver::pressKeys(keys);
        pump();
    }
    // In the window; rows count from 1.
    static CPoint row(int position) { return { 20, 32 + 15 * position - 8 }; }
    void drag(const std::vector<CPoint>& way)
    {
        std::vector<POINT> places;
        for (const CPoint place : way)
            places.push_back(onScreen(place.x, place.y));
        WindowsDriver::drag(places);
        pump();
    }
    void openList() { click(kField.x, kField.y); }
    // What was heard, and the selection.
    std::string result()
    {
        std::string text = listener.takeHeard();
        text += text.empty() ? "" : "; ";
        if (combo)
            text += std::to_string(combo->getSelectedIndex());
        return text + (CPopup::anyPopupOpen() ? " open" : "");
    }

    static constexpr CPoint kField { 20, 20 };
    MessageListener& listener = *new MessageListener(*window);
    AliveGuard<CComboBox> combo;
};

TEST_F(ComboBoxes, ChooseByDragging)
{
    drag({ kField, row(4) });
    EXPECT_EQ(result(), "7: 4 2 2, 2: 4 2 2; 4");
    // Over a row that cannot be selected, or beside the list, the old selection shows.
    drag({ kField, row(6), row(5) });
    // Row 6 is highlighted first, then the disabled row 5 brings back 4. No code 2 follows, as
    // letting go there chooses nothing.
    EXPECT_EQ(result(), "7: 6 4 4, 7: 4 6 4; 4");
}

TEST_F(ComboBoxes, StayOpenAfterAClick)
{
    openList();
    EXPECT_EQ(result(), "2 open");
    EXPECT_TRUE(combo->isPressed());
    click(row(1).x, row(1).y);
    EXPECT_EQ(result(), "7: 1 2 2, 2: 1 2 2; 1");
    EXPECT_FALSE(combo->isPressed());
    EXPECT_TRUE(combo->isTarget());
    openList();
    // The second click on the field closes the list again, with no message and no change.
    openList();
    EXPECT_EQ(result(), "1");
}

TEST_F(ComboBoxes, ChooseNothingByAClickUnderTheList)
{
    // There is no room below.
    window->moveInnerTo({ 200, 1000 });
    // In the window this is the field at 20, 20. The list opens over that very point, so the
    // button comes up above a row after a move of only 1 by 2; this must count as a click that
    // leaves the list open, not as a choice.
    WindowsDriver::drag({ { 220, 1020 }, { 221, 1022 } });
    pump();
    EXPECT_TRUE(CRegion(CPopup::topPopup()->getInnerFrame()).containsPoint({ 220, 1020 }));
    EXPECT_EQ(result(), "2 open");
}

TEST_F(ComboBoxes, OpenOnTheScreenThatThereIsNow)
{
    for (int i = 0; i < 100; ++i)
        combo->appendItem("More");
    // Set after the box was built, so the size of the screen has to be looked up at opening. The
    // 106 rows of 15 would need 1590.
    WindowsDriver::setMonitors({ { .area = { 0, 0, 800, 400 }, .workArea = { 0, 0, 800, 400 } } });
    openList();
    EXPECT_LT(CPopup::topPopup()->getInnerSize().y, 400);
}

TEST_F(ComboBoxes, TakeKeysInTheList)
{
    struct Case
    {
        std::vector<INT> keys;
        const char* result;
    };
    // Down from 2 passes the line to 4, then the disabled item to 6. Escape goes back to 2 with a
    // code 7 and no 2. Home and End alone leave the list open.
    for (const Case& given : std::initializer_list<Case> {
             { { VK_DOWN, VK_RETURN }, "7: 4 2 2, 2: 4 2 2; 4" },
             { { VK_DOWN, VK_DOWN, VK_ESCAPE }, "7: 4 2 2, 7: 6 4 2, 7: 2 6 2; 2" },
             { { VK_HOME }, "7: 1 2 2; 1 open" },
             { { VK_END, VK_UP }, "7: 6 2 2, 7: 4 6 2; 4 open" },
         }) {
        makeCombo(kCombo_NoOptions);
        openList();
        for (const INT key : given.keys)
            press({ key });
        EXPECT_EQ(result(), given.result) << testing::PrintToString(given.keys);
    }
    // Without a choice the selection goes back.
    click(95, 5);
    // The last case left the list open at 4, and 95, 5 is outside both field and list.
    EXPECT_EQ(result(), "7: 2 4 2; 2");
}

TEST_F(ComboBoxes, TakeKeysWithoutTheList)
{
    combo->takeTarget(Resign::Ask);
    press({ VK_DOWN });
    press({ VK_DOWN });
    press({ VK_DOWN });
    // Every step is final here, so the last two numbers agree. The third key finds nothing below 6
    // and sends nothing.
    EXPECT_EQ(result(), "2: 4 2 2, 2: 6 4 4; 6");
    combo->setSelectedIndex(1);
    press({ VK_UP });
    EXPECT_EQ(result(), "1");
}

TEST_F(ComboBoxes, GoBackWhenThePressIsCancelled)
{
    WindowsDriver::moveMouse(onScreen(kField.x, kField.y));
    WindowsDriver::pressButton(VK_LBUTTON);
    // Both steps are queued before the pump and the button is released only after it, so the move
    // and the cancelling happen while it is still down.
    WindowsDriver::afterThat([&] { WindowsDriver::moveMouse(onScreen(row(4).x, row(4).y)); });
    WindowsDriver::afterThat([] { SendMessageW(GetCapture(), WM_CANCELMODE, 0, 0); });
    pump();
    WindowsDriver::releaseButton(VK_LBUTTON);
    pump();
    EXPECT_EQ(result(), "7: 4 2 2, 7: 2 4 2; 2 open");
}

TEST_F(ComboBoxes, KeepTheirSelectionWhileItemsChange)
{
    combo->insertItem(std::make_unique<CComboItem>(*combo.get(), CComboItem::Content { .title = "New" }), 1);
    EXPECT_EQ(combo->getSelectedItem()->getText(), CStr("Dissolve"));
    const int32_t widest = combo->getWidestItemWidth();
    combo->removeItem(3);
    // "New" came in at the front, so item 3 was "Dissolve", the selected one. When it goes, the
    // selection passes to the item before it.
    EXPECT_EQ(combo->getSelectedItem()->getText(), CStr("Normal"));
    EXPECT_EQ(combo->getWidestItemWidth(), widest);
    combo->setSelectedIndex(99);
    EXPECT_EQ(combo->getSelectedIndex(), 6u);
    combo->removeAllItems();
    // Nothing has been read from the record before, so the bare "0" also shows that none of these
    // calls sent a message.
    EXPECT_EQ(result(), "0");
}

TEST_F(ComboBoxes, GoBackToTheSameItemWhateverChangesMeanwhile)
{
    const auto insert = [this] {
        combo->insertItem(
            std::make_unique<CComboItem>(*combo.get(), CComboItem::Content { .title = "New" }), 1);
    };
    struct Case
    {
        const char* what;
        std::function<void()> change;
        // Of the open list; 0 when the change closes it.
        int32_t rows;
        const char* result;
    };
    // Each list is opened at 2 with 4 highlighted, and both must follow their items. An item put
    // in front makes them 3 and 5, so Escape reports "7: 3 5 3"; removing item 1 makes them 1 and
    // 3. If one of the two goes itself, the item before it takes its place.
    for (const Case& each : std::initializer_list<Case> {
             { "an item comes", insert, 7, "7: 3 5 3; 3" },
             { "one goes", [this] { combo->removeItem(1); }, 5, "7: 1 3 1; 1" },
             { "the highlighted one goes", [this] { combo->removeItem(4); }, 5, "7: 2 3 2; 2" },
             { "the old one goes", [this] { combo->removeItem(2); }, 5, "7: 1 3 1; 1" },
             { "another one is selected", [this] { combo->setSelectedIndex(6); }, 6, "6" },
             { "all go", [this] { combo->removeAllItems(); }, 0, "0" },
             { "the box is hidden", [this] { combo->hide(); }, 0, "7: 2 4 2; 2" },
             { "what is around it is disabled", [this] { listener.disable(); }, 0, "7: 2 4 2; 2" },
         }) {
        listener.enable();
        makeCombo(kCombo_NoOptions);
        openList();
        press({ VK_DOWN });
        EXPECT_EQ(result(), "7: 4 2 2; 4 open") << each.what;
        each.change();
        const CPopup* list = CPopup::topPopup();
        EXPECT_EQ(list ? list->getInnerSize().y / 15 : 0, each.rows) << each.what;
        press({ VK_ESCAPE });
        EXPECT_EQ(result(), each.result) << each.what;
    }
}

TEST_F(ComboBoxes, HaveOneLine)
{
    makeCombo(kCombo_Editable);
    combo->takeTarget(Resign::Ask);
    // The box has the keyboard but counts as no text editor here, as its field has a single line.
    // The multi-line field below shows that the check can also say yes.
    EXPECT_FALSE(isTargetEditingText());
    auto& field =
        *new CEditString(listener, { .frame = { 10, 40, 90, 70 } }, CFont(), { .options = kEdit_MultiLine });
    field.takeTarget(Resign::Ask);
    EXPECT_TRUE(isTargetEditingText());
}

TEST_F(ComboBoxes, FollowTheTextThatIsTyped)
{
    makeCombo(kCombo_Editable);
    EXPECT_EQ(combo->getEditText(), CStr("Dissolve"));
    combo->takeTarget(Resign::Ask);
    auto& edit = dynamic_cast<CEditString&>(*combo->getChildAt(0));
    EXPECT_TRUE(edit.isTarget());
    EXPECT_TRUE(edit.hasSelection());
    EXPECT_EQ(result(), "1; 2");
    struct Case
    {
        std::u16string_view text;
        uint32_t selected;
    };
    combo->appendItem("normal");
    // Letter case is ignored unless an item matches exactly: "DARKEN" finds 4, but "normal" finds
    // the added item 7 and not "Normal" at 1. A disabled item is never found.
    for (const auto& [text, selected] : std::initializer_list<Case> {
             { u"Darken", 4 }, { u"DARKEN", 4 }, { u"normal", 7 }, { u"Multiply", 0 }, { u"Nothing", 0 } }) {
        edit.selectAll();
        WindowsDriver::type(text);
        pump();
        EXPECT_EQ(combo->getSelectedIndex(), selected) << CStr(std::u16string(text)).utf8();
    }
    edit.selectAll();
    listener.takeHeard();
    press({ VK_DOWN });
    // Typing "Nothing" left no selection, so Down starts from 0 and takes the first item.
    EXPECT_EQ(result(), "2: 1 0 0; 1");
    EXPECT_EQ(combo->getEditText(), CStr("Normal"));
    press({ VK_RETURN });
    EXPECT_EQ(result(), "5, command; 1");
    // At 80 the press is on the right end of the box, beside the text; a press on the text itself
    // would belong to the edit field.
    drag({ { 80, 20 }, row(6) });
    EXPECT_EQ(combo->getEditText(), CStr("Lighten"));
    // The Return that chooses from the list is none for the text.
    click(80, 20);
    press({ VK_UP });
    listener.takeHeard();
    press({ VK_RETURN });
    EXPECT_EQ(result(), "1, 2: 4 6 6; 4");
}

TEST_F(ComboBoxes, SurviveWhatTheirMessagesDo)
{
    for (const uint32_t options : { kCombo_NoOptions, kCombo_Editable })
        for (const int message : { 1, 2, 3 }) {
            makeCombo(options);
            // Deletes the box during its first, second or third message. Without a text field
            // these are codes 7 and 2 from the drag to row 4, then code 2 from the first Down, so
            // the run is long enough for all three. The gestures left over must do no harm with
            // the box gone.
            int heard = 0;
            listener.onMessage = [&] {
                if (++heard == message)
                    delete combo.get();
            };
            combo->takeTarget(Resign::Ask);
            drag({ { 80, 20 }, row(4) });
            press({ VK_DOWN });
            press({ VK_DOWN });
            EXPECT_FALSE(combo) << message;
            listener.onMessage = {};
        }
}

}
}
