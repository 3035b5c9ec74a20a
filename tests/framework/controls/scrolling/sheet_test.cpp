/*
 * Opens a text field over a spot in a sheet and checks its place, what closes it, and who has the
 * keyboard afterwards. The sheet has one field at a time: a new edit replaces the old field, and
 * Enter, scrolling, resizing or deactivating the window ends the editing.
 */
#include "framework/controls/scrolling/sheet.h"

#include "framework/controls/text/edit_string.h"
#include "framework/platform/keyboard_message.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

class Sheets : public WindowFixture
{
protected:
    CEditString* edit(const CRect& rect)
    {
        return sheet.beginEdit(rect, sheet.getTextFont(), "Layer 1", kAlign_Left, CSheet::TakeFocus::Yes);
    }

    CSheet& sheet = *new CSheet(*window,
        { .frame = { 0, 0, 100, 80 },
            .options = kView_TabStop,
            .binding = kBind_Scrollable,
            .contentSize = CPoint(100, 400) });
};

TEST_F(Sheets, EditATextInPlace)
{
    // The field is one pixel larger than the item at the left, right and bottom, and is cut off at
    // the sheet's edge: 151 becomes 100 and 96 becomes 80.
    for (const auto& [item, field] : {
             std::pair { CRect(10, 10, 60, 25), CRect(9, 10, 61, 26) },
             std::pair { CRect(50, 70, 150, 95), CRect(49, 70, 100, 80) },
         }) {
        const CEditString* editField = edit(item);
        EXPECT_EQ(editField->getFrame(), field);
        EXPECT_EQ(editField->getText(), CStr("Layer 1"));
        EXPECT_TRUE(editField->isTarget());
        EXPECT_EQ(sheet.getActiveEditField(), editField);
        // The second item is edited while the first field is still open, so a count of 1 shows
        // that the old one is gone.
        EXPECT_EQ(sheet.getChildCount(), 1u);
    }
}

TEST_F(Sheets, EndTheEditing)
{
    struct Case
    {
        const char* what;
        Hook act;
        bool ends;
    };
    const auto press = [&](UINT message, WPARAM key) {
        sheet.handleSheetKey(CKeyboardMessage(message, key, 0));
    };
    for (const Case& each : std::initializer_list<Case> {
             { "Enter", [&] { press(WM_CHAR, 13); }, true },
             { "another key", [&] { press(WM_CHAR, 'a'); }, false },
             { "scrolling",
                 [&] {
                     sheet.scrollTo({ 0, 20 });
                 },
                 true },
             { "another size",
                 [&] {
                     sheet.changeFrameBy({ 0, 0, 1, 0 });
                 },
                 true },
             { "the window goes to the back", [&] { window->deactivate(); }, true },
         }) {
        ASSERT_TRUE(edit({ 10, 10, 60, 25 }));
        each.act();
        EXPECT_EQ(sheet.isEditingItem(), !each.ends) << each.what;
    }
    window->activate();
    // Editing works again once the window is back, and the sheet is then deleted with its field
    // still open.
    EXPECT_TRUE(edit({ 10, 10, 60, 25 }));
    delete &sheet;
}

// The field is gone, and the user goes on in the list.
TEST_F(Sheets, HaveTheKeyboardBackAfterAnEditing)
{
    const auto disable = [&] {
        sheet.disable();
        sheet.enable();
    };
    const auto leave = [&] {
        CWindow other(&process, { .features = kWin_CanTabStop });
        other.start();
        other.takeTarget(Resign::Ask);
        // Making the window active again has to give the target back to the sheet, not just to the
        // window.
        SetActiveWindow(window->getHandle());
    };
    for (const Hook& each : { Hook(disable), Hook(leave) }) {
        ASSERT_TRUE(edit({ 10, 10, 60, 25 }));
        sheet.endEdit();
        EXPECT_TRUE(sheet.isTarget());
        each();
        EXPECT_TRUE(sheet.isTarget());
    }
}

}
}
