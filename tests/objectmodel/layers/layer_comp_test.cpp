#include "tests/objectmodel/document_part_fixture.h"

using LayerCompTest = DocumentPartTest;

TEST_F(LayerCompTest, KeepsAndGivesBackWhatItWasToldTo)
{
    EXPECT_EQ(
        run("var layer = front.artLayers.add(), comp = front.layerComps.add('Shown');"
            "layer.visible = false; layer.opacity = 40; front.layerComps.add('Hidden', 'With opacity', true);"
            "comp.apply();"
            "[layer.visible, layer.opacity, comp.selected, comp.comment, comp.appearance, comp.position,"
            " comp.visibility].join()"),
        "true,40,true,,false,false,true");
    EXPECT_EQ(run("var layer = front.artLayers[0], hidden = front.layerComps.getByName('Hidden');"
                  "layer.opacity = 90; hidden.apply();"
                  "var first = [layer.visible, Math.round(layer.opacity)];"
                  "layer.opacity = 70; hidden.recapture(); layer.opacity = 10; hidden.resetFromComp();"
                  "first.concat(Math.round(layer.opacity)).join()"),
        "false,40,70");
}

TEST_F(LayerCompTest, PropertiesAreWritten)
{
    EXPECT_EQ(run("var comp = front.layerComps.add('One'); comp.name = 'Two'; comp.comment = 5;"
                  "comp.position = true; comp.visibility = false;"
                  "[comp.name, comp.comment, typeof comp.comment, comp.position, comp.visibility,"
                  " front.layerComps[0] == comp].join()"),
        "Two,5,string,true,false,true");
    EXPECT_EQ(run("front.layerComps[0].comment = null; front.layerComps[0].comment"), "");
    EXPECT_EQ(errorOf("front.layerComps[0].name = undefined").substr(0, 4), "1238");
}

// The editor knows comps by numbers that another document may have, too.
TEST_F(LayerCompTest, ChangesReachTheirOwnDocument)
{
    EXPECT_EQ(run("var mine = front.layerComps.add('Mine'), other = back.layerComps.add('Other');"
                  "other.name = 'Changed'; other.apply();"
                  "var state = [mine.name, other.name, app.activeDocument == front]; other.remove();"
                  "state.concat(front.layerComps.length, back.layerComps.length).join()"),
        "Mine,Changed,true,1,0");
}

TEST_F(LayerCompTest, AreFoundWhileOthersComeAndGo)
{
    EXPECT_EQ(run("var comps = front.layerComps, one = comps.add('One'), two = comps.add('Two');"
                  "var three = comps.add('Two'); one.remove(); comps.add('Four');"
                  "[two.name, comps.getByName('Two') === three, comps[2] === two].join()"),
        "Two,true,true");
}

TEST_F(LayerCompTest, RemovedOnesAreGone)
{
    EXPECT_EQ(errorOf("var comp = front.layerComps.add('One'); front.layerComps.add('Two');"
                      "front.layerComps.removeAll(); if (front.layerComps.length) throw 'left'; comp.name")
                  .substr(0, 4),
        "1302");
}
