/*
 * Checks layer comps, which record the state of layers and give it back, through scripts on the
 * front and back documents. A comp gives back only the aspects it was told to keep: visibility,
 * position or appearance. The collection puts a new comp first, so positions shift with each
 * addition, while script objects stay with their own comp. State carries over between the runs of
 * one test.
 */
#include "tests/objectmodel/document_part_fixture.h"

using LayerCompTest = DocumentPartTest;

TEST_F(LayerCompTest, KeepsAndGivesBackWhatItWasToldTo)
{
    // 'Shown' keeps the visibility alone, which is what add() does without further arguments.
    // Applying it shows the layer again, but the opacity stays at 40.
    EXPECT_EQ(
        run("var layer = front.artLayers.add(), comp = front.layerComps.add('Shown');"
            "layer.visible = false; layer.opacity = 40; front.layerComps.add('Hidden', 'With opacity', true);"
            "comp.apply();"
            "[layer.visible, layer.opacity, comp.selected, comp.comment, comp.appearance, comp.position,"
            " comp.visibility].join()"),
        "true,40,true,,false,false,true");
    // 'Hidden' was told to keep the appearance and recorded an invisible layer at 40, so applying
    // it replaces 90 by 40. Recapturing stores 70, which the reset brings back after the change to
    // 10.
    EXPECT_EQ(run("var layer = front.artLayers[0], hidden = front.layerComps.getByName('Hidden');"
                  "layer.opacity = 90; hidden.apply();"
                  "var first = [layer.visible, Math.round(layer.opacity)];"
                  "layer.opacity = 70; hidden.recapture(); layer.opacity = 10; hidden.resetFromComp();"
                  "first.concat(Math.round(layer.opacity)).join()"),
        "false,40,70");
}

TEST_F(LayerCompTest, PropertiesAreWritten)
{
    // The number 5 given as a comment is kept as a text, which typeof proves, as the joined result
    // alone would not.
    EXPECT_EQ(run("var comp = front.layerComps.add('One'); comp.name = 'Two'; comp.comment = 5;"
                  "comp.position = true; comp.visibility = false;"
                  "[comp.name, comp.comment, typeof comp.comment, comp.position, comp.visibility,"
                  " front.layerComps[0] == comp].join()"),
        "Two,5,string,true,false,true");
    // For the comment null means an empty text, whereas undefined is refused as a name.
    EXPECT_EQ(run("front.layerComps[0].comment = null; front.layerComps[0].comment"), "");
    EXPECT_EQ(errorOf("front.layerComps[0].name = undefined").substr(0, 4), "1238");
}

// The others are not read again after a change; whatever else happens to them is noticed.
TEST_F(LayerCompTest, AreUpToDateBetweenChanges)
{
    // The names are added as C, B, A and read as ABC, because the newest comes first. Setting the
    // history to the state before the last change takes back 'V', so ZXY appears a second time.
    // Then Z becomes W, X is removed and N is put in front: NWY.
    EXPECT_EQ(
        run("var comps = front.layerComps, names = () => [0, 1, 2].map(i => comps[i].name).join('');"
            "for (const name of 'CBA') comps.add(name); const seen = [names()];"
            "comps[1].name = 'X'; comps[2].name = 'Y'; seen.push(names());"
            "comps[0].name = 'Z'; comps[2].apply(); seen.push(names(), comps[2].selected);"
            "comps[1].name = 'V'; front.activeHistoryState = front.historyStates[front.historyStates.length "
            "- 2];"
            "seen.push(names()); comps[0].name = 'W'; comps[1].remove(); comps.add('N'); seen.push(names());"
            "seen.join()"),
        "ABC,AXY,ZXY,true,ZXY,NWY");
}

// The editor knows comps by numbers that another document may have, too.
TEST_F(LayerCompTest, ChangesReachTheirOwnDocument)
{
    // The comp of back is renamed, applied and removed while front stays active. Were only its
    // number used, the changes could hit 'Mine', so both names and both lengths are compared.
    EXPECT_EQ(run("var mine = front.layerComps.add('Mine'), other = back.layerComps.add('Other');"
                  "other.name = 'Changed'; other.apply();"
                  "var state = [mine.name, other.name, app.activeDocument == front]; other.remove();"
                  "state.concat(front.layerComps.length, back.layerComps.length).join()"),
        "Mine,Changed,true,1,0");
}

TEST_F(LayerCompTest, AreFoundWhileOthersComeAndGo)
{
    // At the end the order is Four, the second 'Two', the first 'Two'. The name finds the upper
    // one, while the variable two still refers to the comp it was given, now at position 2.
    EXPECT_EQ(run("var comps = front.layerComps, one = comps.add('One'), two = comps.add('Two');"
                  "var three = comps.add('Two'); one.remove(); comps.add('Four');"
                  "[two.name, comps.getByName('Two') === three, comps[2] === two].join()"),
        "Two,true,true");
}

TEST_F(LayerCompTest, RemovedOnesAreGone)
{
    // If a comp were left, the script would throw 'left' and not reach the name, so the expected
    // number can only come from using the removed comp.
    EXPECT_EQ(errorOf("var comp = front.layerComps.add('One'); front.layerComps.add('Two');"
                      "front.layerComps.removeAll(); if (front.layerComps.length) throw 'left'; comp.name")
                  .substr(0, 4),
        "1302");
}
