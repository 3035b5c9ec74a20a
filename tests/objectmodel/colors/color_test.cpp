/*
 * Checks colours at three levels: as script objects, as plain records that are converted and
 * compared, and as descriptors exchanged with the editor. A solid colour stores one model and
 * shows the others by conversion, while parts such as c.rgb write their changes back to the colour
 * they came from. The tests cover that path back, the refusal of wrong values, the tolerance of
 * conversions, and the copying of colour objects.
 */
#include "objectmodel/colors/color.h"

#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/colors/solid_color.h"
#include "tests/objectmodel/script_fixture.h"

using Colors = ScriptTest;
using testing::StartsWith;

TEST_F(Colors, TakeOneModelAndShowAll)
{
    // Reading a part does not change the model: it is NONE before and after. Once the colour is
    // grey, assigning HSB converts the value and keeps GRAYSCALE. For the web colour each
    // component goes to the nearest multiple of 51, so 25 becomes 0, 26 becomes 51 and 230 becomes
    // 255.
    const std::pair<const char*, const char*> cases[] = {
        { "var c = new SolidColor(); [c.model, c.rgb.hexValue, c.cmyk.black, c.model]",
            "ColorModel.NONE,FFFFFF,0,ColorModel.NONE" },
        { "var c = new SolidColor(), g = new GrayColor(); g.gray = 100; c.gray = g; c.hsb = new HSBColor();"
          "[c.model, c.gray.gray, c.rgb.red]",
            "ColorModel.GRAYSCALE,0,255" },
        { "var c = new SolidColor(); c.model = ColorModel.CMYK; [c.cmyk.cyan, c.cmyk.black]", "0,0" },
        // What a script changes in a part reaches the whole.
        { "var c = new SolidColor(); c.rgb.hexValue = 'ff0080'; c.rgb.blue = 16; [c.rgb.hexValue, c.hsb.hue]",
            "FF0010,356.2" },
        { "var c = new RGBColor(); c.red = 25; c.green = 26; c.blue = 230; var s = new SolidColor(); s.rgb = "
          "c;"
          "var w = s.nearestWebColor; [w.red, w.green, w.blue]",
            "0,51,255" },
        { "var c = new CMYKColor(); c.cyan = 150; c.cyan", "150" },
    };
    // Just the beginning is compared, so 356.2 stands for a hue with more decimals.
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script).substr(0, strlen(expected)), expected) << script;
}

// Each "color.rgb" is a colour of its own, and people write all of them in one line.
TEST_F(Colors, ChangeByOneComponentAtATime)
{
    // The text layer and the extra channel have to exist before the list below is used. The
    // document's own channels take indices 0 to 2, so the added one is channels[3].
    run("activeDocument.artLayers.add().kind = LayerKind.TEXT; activeDocument.channels.add()");
    for (const std::string color : {
             "app.solid",
             "app.backgroundColor",
             "activeDocument.printSettings.backgroundColor",
             "activeDocument.channels[3].color",
             "activeDocument.activeLayer.textItem.color",
         }) {
        // The chain assigns from right to left: blue, green, then red, each through a fresh rgb
        // object. If one of them wrote to a copy, its component would keep its old value. As 51 is
        // 33 in hexadecimal, the result is 333333.
        EXPECT_EQ(run("app.solid = new SolidColor();" + color + ".rgb.red = " + color
                      + ".rgb.green = " + color + ".rgb.blue = 51;" + color + ".rgb.hexValue"),
            "333333")
            << color;
    }

    // In the second row the colour is CMYK, yet the rgb part still returns exactly 10.123. In the
    // last row the part was fetched before the foreground colour was replaced, and it follows the
    // new colour: 102030 with red 255 is FF2030.
    const std::pair<const char*, const char*> cases[] = {
        { "var c = new SolidColor(); c.lab.l = c.lab.a = c.lab.b = 20; [c.lab.l, c.lab.a, c.lab.b]",
            "20,20,20" },
        // A value of one model loses nothing on its way through the model of the colour itself.
        { "var c = new SolidColor(); c.model = ColorModel.CMYK; var rgb = c.rgb; rgb.red = 10.123;"
          "rgb.green = 5; [rgb.red, rgb.green, rgb.blue]",
            "10.123,5,255" },
        { "var c = new SolidColor(); c.rgb.blue = 20; var web = c.nearestWebColor;"
          "try { web.red = 0; } catch (e) { } web.blue",
            "0" },
        { "var rgb = app.foregroundColor.rgb, c = new SolidColor(); c.rgb.hexValue = '102030';"
          "app.foregroundColor = c; rgb.red = 255; [rgb.hexValue, app.foregroundColor.rgb.hexValue]",
            "FF2030,FF2030" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;
}

TEST_F(Colors, RefuseWrongValues)
{
    // The same mistake has different numbers in different places: undefined gives 1200 for a
    // component of RGB and 1224 for one of Lab. A model can be changed, but not back to NONE.
    const std::pair<const char*, const char*> cases[] = {
        { "new GrayColor().gray = 100.5", "1239: " },
        { "new RGBColor().red = -1", "1240: " },
        { "new RGBColor().red = undefined", "1200: Internal error\n- Required value is missing" },
        { "new RGBColor().red = 'red'", "1224: " },
        { "new LabColor().a = undefined", "1224: " },
        { "new RGBColor().hexValue = 'FF008'", "1220: " },
        { "new RGBColor().hexValue = null", "1238: " },
        { "new SolidColor().rgb = null", "1208: " },
        { "new SolidColor().rgb = new LabColor()", "1200: " },
        { "new SolidColor().rgb = new SolidColor()", "1200: Internal error\n- RGBColor expected" },
        { "new SolidColor().rgb = 5", "1225: " },
        { "new SolidColor().model = 2", "1226: " },
        { "var c = new SolidColor(); c.model = ColorModel.CMYK; c.model = ColorModel.NONE", "8367: " },
        { "new SolidColor().isEqual(null)", "1220: " },
        { "new SolidColor().isEqual(new SolidColor())", "1200: " },
    };
    for (const auto& [script, code] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(code)) << script;
    // The text has the right length and one bad digit near its end. The colour stays white, so no
    // component is taken over before the whole text is understood.
    EXPECT_EQ(run("var c = new RGBColor(); try { c.hexValue = '0000G0' } catch (e) {} c.hexValue"), "FFFFFF");
}

namespace {

ColorRecord rgb(double red, double green, double blue)
{
    return { ColorModel::RGB, { red, green, blue } };
}

}

TEST_F(Colors, AreEqualWhenTheyLookTheSame)
{
    // Neither ink record matches the other in a single component, but both give the same grey.
    const ColorRecord grayInks { ColorModel::CMYK, { 50, 50, 50, 0 } };
    const ColorRecord black50 { ColorModel::CMYK, { 0, 0, 0, 50 } };
    const ColorRecord hue1 { ColorModel::HSB, { 1, 50, 50 } }, hue359 { ColorModel::HSB, { 359, 50, 50 } };
    EXPECT_TRUE(colorsAreEqual(grayInks, black50));
    // Hues of 1 and 359 degrees count as different, although a full turn of 360 equals red in the
    // check below.
    EXPECT_FALSE(colorsAreEqual(hue1, hue359));
    // A colour without a model counts as white.
    EXPECT_TRUE(colorsAreEqual(rgb(255, 255, 255), { ColorModel::NONE }));
    EXPECT_TRUE(colorsAreEqual(rgb(255, 0, 0), { ColorModel::HSB, { 360, 100, 100 } }));
    EXPECT_FALSE(colorsAreEqual(rgb(255, 0, 0), rgb(254, 0, 0)));
}

TEST_F(Colors, SurviveTheWayThroughAnotherModel)
{
    const ColorRecord color = rgb(200, 100, 50);
    for (ColorModel model : { ColorModel::CMYK, ColorModel::LAB, ColorModel::HSB }) {
        // There and back again may cost up to 0.1 per component, so the comparison allows for
        // rounding.
        const ColorRecord back = convertColor(convertColor(color, model), ColorModel::RGB);
        for (int component : { 0, 1, 2 })
            EXPECT_NEAR(back.components[component], color.components[component], 0.1)
                << static_cast<int>(model);
    }
    // Too much ink is full ink.
    const ColorRecord cyan = convertColor({ ColorModel::CMYK, { 250, -20, 0, 0 } }, ColorModel::RGB);
    // The inks are limited to 0 to 100 first: 250 becomes 100 and -20 becomes 0, which is pure
    // cyan.
    EXPECT_EQ(cyan.components, rgb(0, 255, 255).components);
}

TEST_F(Colors, GoToTheEditorAndBack)
{
    const std::pair<HostID, host::Descriptor> colors[] = {
        { 'CMYC', { { 'Cyn ', 1.5 }, { 'Mgnt', 2.0 }, { 'Ylw ', 3.0 }, { 'Blck', 4.0 } } },
        { 'Grsc', { { 'Gry ', 50.0 } } },
        { 'HSBC', { { 'H   ', 1.0 }, { 'Strt', 2.0 }, { 'Brgh', 3.0 } } },
        { 'LbCl', { { 'Lmnc', 1.0 }, { 'A   ', -2.0 }, { 'B   ', 3.0 } } },
        { 'RGBC', { { 'Rd  ', 1.0 }, { 'Grn ', 2.0 }, { 'Bl  ', 3.0 } } },
    };
    // Each class is read from a descriptor and written to a new one. Both the class and the
    // entries must be unchanged, including their order and a negative Lab value.
    for (const auto& [colorClass, values] : colors) {
        CLxHostDescriptor source;
        for (const host::Entry& entry : values.entries())
            source.putDouble(entry.key, entry.value.as<double>());
        const auto color = createSolidColorFromDescriptor(source, colorClass);
        CLxHostDescriptor target;
        EXPECT_EQ(liveCast<CLxBaseColor>(color.get())->putToDescriptor(target), colorClass);
        EXPECT_EQ(host::valueOf(target.getHandle()), values);
    }
    // A class without an entry in the list above is refused even though the descriptor is empty.
    EXPECT_THROW(createSolidColorFromDescriptor({}, 'BkCl'), VxCore::Error);
}

TEST_F(Colors, AreThoseOfTheEditor)
{
    // The foreground starts as black, so a green of 51 gives 003300. One changed component sends
    // the complete colour to the editor.
    EXPECT_EQ(run("foregroundColor.rgb.green = 51; foregroundColor.rgb.hexValue"), "003300");
    EXPECT_THAT(log(),
        testing::ElementsAre(
            R"({"play":"setd","dialogs":"errors","arguments":[["null","reference",[["property","Clr ","FrgC"]]],["T   ","object",["RGBC",[["Rd  ","double",0],["Grn ","double",51],["Bl  ","double",0]]]]],"result":0})"));
    EXPECT_EQ(
        run("var c = new SolidColor(); c.gray.gray = 50; app.backgroundColor = c; backgroundColor.model"),
        "ColorModel.GRAYSCALE");
    // Null is refused with 1220 here, whereas a part of a SolidColor refuses it with 1208.
    EXPECT_THAT(errorOf("app.foregroundColor = null"), StartsWith("1220: "));
    EXPECT_THAT(errorOf("app.foregroundColor = new RGBColor()"),
        StartsWith("1200: Internal error\n- SolidColor expected"));
}

TEST_F(Colors, TakeOverTheComponentsOfAnother)
{
    const auto source = newProxy<CLxRGBColor>(), target = newProxy<CLxRGBColor>();
    source->setHexValue("010203");
    target->copyProperties(source.get());
    EXPECT_EQ(target->getHexValue(), u"010203");
    EXPECT_THROW(target->copyProperties(nullptr), VxCore::Error);
}

TEST_F(Colors, AreCopiedAsTheyAre)
{
    for (const ColorRecord& record : { ColorRecord { ColorModel::NONE }, rgb(1, 2, 3) }) {
        const auto color = newProxy<CLxSolidColor>(record);
        VxCore::LiveObject* clone = nullptr;
        ASSERT_EQ(color->clone(clone), 0);
        // The clone arrives with a reference for the caller, and adopt takes that one over without
        // adding another, so it is released when the scope ends.
        const auto copy = LiveRef<VxCore::LiveObject>::adopt(clone);
        // Model and components are both compared, since a colour without a model looks like white
        // and could otherwise be copied as such.
        EXPECT_EQ(liveCast<CLxSolidColor>(clone)->getRecord().model, record.model);
        EXPECT_EQ(liveCast<CLxSolidColor>(clone)->getRecord().components, record.components);
        // Member 0 takes a whole object, and its type has to fit: a SolidColor accepts the copy,
        // an RGBColor returns 1220.
        EXPECT_EQ(newProxy<CLxSolidColor>()->put(0, copy, nullptr), 0);
        EXPECT_EQ(newProxy<CLxRGBColor>()->put(0, copy, nullptr), 1220);
    }
}
