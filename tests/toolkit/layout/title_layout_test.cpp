/*
 * Checks the title layout of an icon button from three sides: setting its properties one by one,
 * the widget's being told of each change, and assigning a whole layout as an object. The fixture
 * leaves two script variables behind, b for the button and l for its layout, and the tests build
 * on them. Within a test the scripts run in order on the same button, so a row can depend on the
 * ones before it.
 */
#include "tests/toolkit/control_test.h"
#include "toolkit/layout/title_layout.h"

using testing::ElementsAre;

namespace {

class Titles : public ControlTest
{
protected:
    Titles()
    {
        run("var b = root.add('iconbutton', undefined, undefined, { name: 'b' }), l = b.titleLayout");
    }
};

TEST_F(Titles, TakeWhatTheirLayoutAllows)
{
    // A refused alignment does not undo what was already taken: after 4,2, the pair left and fill
    // fails at its second part, yet leaves 3,2. Where the first part is refused, both numbers
    // stay. Unknown words for justify and truncate raise no error but fall back to beginning and
    // none.
    expectAnswers({
        { "[l.alignment, l.characters, l.justify, l.margins, l.spacing, l.truncate].join(';')",
            "7,6;0;left;6,6,6,6;0;none" },
        { "l.alignment = ['left', 'top']; l.alignment", "3,1" },
        { "l.alignment = [4, 'Bottom']; l.alignment", "4,2" },
        { "l.alignment = [3.5, 1]", "19: Bad argument: 3.5" },
        { "l.alignment = ['fill', 'top']", "19: Bad argument: fill" },
        { "l.alignment = 'left'", "19: Bad argument: left" },
        { "l.alignment", "4,2" },
        { "l.alignment = ['left', 'fill']", "19: Bad argument: fill" },
        { "l.alignment", "3,2" },
        { "l.justify = 'middle'; l.justify", "beginning" },
        { "l.justify = 'RIGHT'; l.justify", "right" },
        { "l.truncate = 'Middle'; l.truncate", "middle" },
        { "l.truncate = 'some'; l.truncate", "none" },
        { "l.margins = 5; l.margins", "5,5,5,5" },
        { "l.margins = [1, 2, 3, 4]; l.margins", "1,2,3,4" },
        { "l.margins.left = l.margins.top = 9; l.margins", "9,9,3,4" },
        { "l.margins = [1, 2, 3]", "19" },
        { "l.spacing = -1", "41" },
        { "l.characters = 1.5", "41" },
    });
}

// The element's layout is its own, and a change of it reaches the widget.
TEST_F(Titles, AreLaidOutAnew)
{
    run("var other = root.add('iconbutton')");
    makeWidgets();
    // Text and title end in the same title of the widget, but the key G taken from &Go outlives
    // the plain text Stop. Each change of the layout sends characters and spacing together, hence
    // 7,0 before 7,3.
    EXPECT_THAT(
        logOf("b.title = '&Go'; b.text = 'Stop'; b.titleLayout.characters = 7; b.titleLayout.spacing = 3;"
              "[b.title, b.shortcutKey, b.titleLayout.characters, other.titleLayout.characters].join()"),
        ElementsAre("b: title &Go", "b: title Stop", "b: title layout 7,0", "b: title layout 7,3"));
    EXPECT_EQ(result, "Stop,G,7,0");
    // What is not set stays so.
    run("other.titleLayout.characters = 2");
    // Read from the layout object itself, because a script would show an unset spacing as 0, just
    // like one set to 0.
    const auto& layout = *Vantix::titleLayoutOf(childAt(1).readProperty('ttll'));
    EXPECT_EQ(layout.getFields().spacing, Vantix::TitleLayout::kNoSpacing);
}

TEST_F(Titles, AreLaidOutByObjects)
{
    // An object changes just the properties it names, so spacing 4 survives the second assignment,
    // and an empty object changes nothing. Assigning another button's layout copies its values: t
    // keeps 4 when b goes on to 9.
    expectAnswers({
        { "b.titleLayout = { spacing: 4 }; [b.titleLayout.alignment, b.titleLayout.spacing].join()",
            "7,6,4" },
        { "b.titleLayout = { alignment: ['after', 'top'] };"
          "[b.titleLayout.alignment, b.titleLayout.spacing].join()",
            "8,1,4" },
        { "b.titleLayout = 5", "19: Bad argument: 5" },
        { "b.titleLayout = { spacing: 'wide' }", "47" },
        { "var t = root.add('iconbutton', undefined, undefined, { truncate: 'end' });"
          "t.titleLayout = {}; t.titleLayout.truncate",
            "end" },
        { "t.titleLayout = b.titleLayout; b.titleLayout.spacing = 9; t.titleLayout.spacing", "4" },
    });
}

}
