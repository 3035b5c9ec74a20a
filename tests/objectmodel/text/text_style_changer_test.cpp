/*
 * Applies one style change at a time to a fresh descriptor of three keys, plays an event with it
 * and compares the arguments in the log. The expected text is the whole list, so it also shows
 * what a change removes or adds beside its own key: a new name drops the font name and the script
 * position.
 */
#include "objectmodel/text/text_style_changer.h"

#include "standins/engine/error.h"
#include "tests/objectmodel/script_fixture.h"

using TextStyle = ScriptTest;

TEST_F(TextStyle, ChangesOneValueAndWhatDependsOnIt)
{
    const VxCore::String font(u"Sans-Bold");
    CLxHostDescriptor red;
    red.putDouble('Rd  ', 255);
    const struct
    {
        // Bound to temporaries in the braces below. Aggregate initialisation keeps them alive as
        // long as the array, which a constructor taking a reference would not do.
        const CLxStyleChanger& changer;
        const char* style;
    } cases[] = {
        { CLxStyleChanger_String('Name', font), R"([["AtKr","boolean",true],["Name","text","Sans-Bold"]])" },
        { CLxStyleChanger_Kerning(50),
            R"([["AtKr","boolean",false],["FntN","text","Serif"],["Scrp","integer",0],["Krng","integer",50]])" },
        { CLxStyleChanger_Leading(12),
            R"([["AtKr","boolean",true],["FntN","text","Serif"],["Scrp","integer",0],["Ldng","unit",["pointsUnit",12]],["autoLeading","boolean",false]])" },
        { CLxStyleChanger_Position(true, 'Scrp', 'Sprs'),
            R"([["AtKr","boolean",true],["FntN","text","Serif"]])" },
        { CLxStyleChanger_Position(false, 'Scrp', 'Sprs'),
            R"([["AtKr","boolean",true],["FntN","text","Serif"],["Scrp","enum",["Scrp","Sprs"]]])" },
        { CLxStyleChanger_Color(red, 'RGBC'),
            R"([["AtKr","boolean",true],["FntN","text","Serif"],["Scrp","integer",0],["Clr ","object",["RGBC",[["Rd  ","double",255]]]]])" },
    };
    for (const auto& [changer, expected] : cases) {
        CLxHostDescriptor style;
        style.putBoolean('AtKr', true);
        style.putString('FntN', u"Serif");
        style.putInteger('Scrp', 0);
        changer.apply(style);
        tryPlayEvent('Test', style);
        EXPECT_THAT(log().at(0), testing::HasSubstr("\"arguments\":" + std::string(expected)));
    }
    // The empty text is refused on construction, before there is a style to change.
    EXPECT_THROW(CLxStyleChanger_String('Name', VxCore::String()), VxCore::Error);
}
