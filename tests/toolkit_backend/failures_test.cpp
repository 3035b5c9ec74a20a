/*
 * Checks what the user gets to read when script handlers fail, and that a dialog still ends
 * properly. A table gives handlers and the messages expected from them, and one test goes through
 * it with the same user steps for each row. These steps are lined up first and take place while
 * `d.show()` runs. The message boxes are collected meanwhile and taken afterwards.
 */
#include "framework/platform/desktop.h"
#include "standins/engine/dialogs.h"
#include "tests/toolkit_backend/dialog_fixture.h"

using namespace WindowsDriver;

namespace {

struct Case
{
    const char* name;
    // On a dialog "Ask" with the field "e", the group "g" and the buttons "OK" and "Cancel".
    const char* handlers;
    // What the user reads while he types into the field, clicks "OK" twice and then "Cancel".
    std::vector<std::u16string> messages;
};

// Every row gives "OK" a handler that does not close the dialog, so that it can be clicked twice.
// A failing click is told both times, but the change of the field happens once, at the first
// click. Listeners run from the capturing one on the dialog to the field and back up, and one that
// throws does not stop the others. Drawing and activation come again and again, yet each failure
// is told once. Error 8007 is not told at all.
const Case kCases[] = {
    { "Nothing fails", "d.ok.onClick = function () { }", {} },
    { "A click", "d.ok.onClick = function () { nothing(); }",
        { u"Error 2: nothing is not defined.", u"Error 2: nothing is not defined." } },
    { "A call of what is no function", "d.ok.onClick = function () { this.nothing(); }",
        { u"Error 24: this.nothing is not a function.", u"Error 24: this.nothing is not a function." } },
    { "A listener",
        "d.ok.onClick = function () { }; d.e.addEventListener('change', function () { throw 'no'; })",
        { u"Error 1: no." } },
    { "Listeners around it",
        "d.ok.onClick = function () { };"
        "d.e.addEventListener('change', function () { throw 'first' });"
        "d.e.addEventListener('change', function () { });"
        "d.addEventListener('change', function () { throw 'above' });"
        "d.addEventListener('change', function () { throw 'before' }, true)",
        { u"Error 1: before.", u"Error 1: first.", u"Error 1: above." } },
    { "What comes again by itself",
        "d.ok.onClick = function () { }; d.g.onDraw = function () { throw 'drawing'; };"
        "d.onActivate = function () { throw 'waking'; };",
        { u"Error 1: waking.", u"Error 1: drawing." } },
    { "Cancelled by the user",
        "d.ok.onClick = function () { var e = new Error('x'); e.number = 8007; throw e; }", {} },
    { "Closing", "d.ok.onClick = function () { }; d.onClose = function () { throw 'closing'; }",
        { u"Error 1: closing." } },
};

}

TEST_F(DialogTest, EndsItsModalStateAfterAFailure)
{
    // The dialog has to come up, take Escape and give 2 although each change of state throws.
    process.onStateChange = [] { throw std::bad_alloc(); };
    waitForWindow(u"Ask");
    pressKeys({ VK_ESCAPE });
    EXPECT_EQ(run("d = new Window('dialog', 'Ask'); d.add('button'); d.show()"), "2");
    // Taken away before the checks, so that nothing throws beyond the dialog that is tested.
    process.onStateChange = {};
    EXPECT_FALSE(VxCore::Dialogs::isModal());
    EXPECT_FALSE(Zalmo::CDesktop::get(true)->isModal());
}

TEST_F(DialogTest, TellsTheUserWhatFails)
{
    for (const Case& each : kCases) {
        SCOPED_TRACE(each.name);
        run("d = new Window(\"dialog { text: 'Ask', e: EditText { characters: 6 }, g: Group { preferredSize: "
            "[40, 20] "
            "}, ok: Button { text: 'OK' }, cancel: Button { text: 'Cancel' } }\")");
        run(each.handlers);
        // Taking the boxes empties the list, so those of the row before do not count.
        takeShownMessageBoxes();
        waitForWindow(u"Ask");
        // Without a change to the text, the listeners for "change" would have nothing to hear.
        type(u"a");
        clickText(u"OK");
        clickText(u"OK");
        clickText(u"Cancel");
        EXPECT_EQ(run("d.show()"), "2");
        std::vector<std::u16string> messages;
        // Behind the first '\r' come the line and its source, which the test below compares. A
        // text without one is taken whole.
        for (const ShownMessageBox& box : takeShownMessageBoxes())
            messages.push_back(box.text.substr(0, box.text.find(u'\r')));
        EXPECT_EQ(messages, each.messages);
    }
}

TEST_F(DialogTest, TellsTheLineThatCallsItsHandlerAgain)
{
    // Selecting the new item calls the handler again, without end. The selection is in the fourth
    // line of this script.
    run("d = new Window('dialog', 'Ask'); list = d.add('listbox', undefined, ['a', 'b']);\n"
        "list.onChange = function () {\n"
        "  list.removeAll(); list.add('item', 'a');\n"
        "  list.selection = 0;\n"
        "}");
    takeShownMessageBoxes();
    waitForWindow(u"Ask");
    clickText(u"b");
    pressKeys({ VK_ESCAPE });
    run("d.show()");
    const auto messages = takeShownMessageBoxes();
    // One box for the whole chain of calls, not one for each level.
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(
        messages[0].text, u"Error 1: onChange: too much recursion.\rLine: 4\r->    list.selection = 0;");
}
