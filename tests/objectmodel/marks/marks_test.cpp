/*
 * Lets scripts put colour samplers, count items and guides into a document, then edits, resizes,
 * crops, rotates or turns back the document and reads the positions again. The script's variables
 * and the documents live on from one run() to the next within a test, so tables here are
 * sequences: a row's expected numbers build on the rows before it, and rows cannot be reordered or
 * dropped alone. Positions are mostly compared in pixels, while paths and font sizes are compared
 * in points and so depend on the resolution.
 */
#include "tests/objectmodel/document_part_fixture.h"

using MarksTest = DocumentPartTest;

TEST_F(MarksTest, ColorSamplersAreMadeMovedAndRemoved)
{
    // The steps share the variable s and the samplers. In the step with "second", removing the
    // first of two samplers leaves one, so the object for index 1 points past the end and reading
    // it gives 1302.
    const struct
    {
        const char* script;
        const char* result;
    } steps[] = {
        { "front.colorSamplers.length", "0" },
        { "var s = front.colorSamplers; s.add(['10 px', '20 px']); s.add(['30 px', '40 px']); s.length",
            "2" },
        { "front.colorSamplers[1].position.map(x => Math.round(x.as('px'))).join()", "30,40" },
        { "front.colorSamplers[0].color.rgb.hexValue", "FFFFFF" },
        { "front.colorSamplers[0].move(['50 %', '50 %']);"
          "front.colorSamplers[0].position[0].as('px') == front.width.as('px') / 2",
            "true" },
        // The script's object stands for the position, not for what was there once.
        { "var second = front.colorSamplers[1]; front.colorSamplers[0].remove();"
          "try { second.position } catch (e) { e.number + ' ' + front.colorSamplers.length }",
            "1302 1" },
        { "front.colorSamplers.removeAll(); front.colorSamplers.length", "0" },
    };
    for (const auto& [script, result] : steps)
        EXPECT_EQ(run(script), result) << script;
}

TEST_F(MarksTest, CountItemsArePixelsWhateverTheyWereGivenIn)
{
    EXPECT_EQ(eventsOf("front.countItems.add(['10 px', '20 px'])")[0],
        R"(countAdd [["x","double",10],["y","double",20]])");
    // At 72 pixels per inch '1 in' becomes 72 px, and '50 %' of the second coordinate is taken
    // from the height. The index is 1 because the item of the first check is still there.
    EXPECT_EQ(run("front.resizeImage(undefined, undefined, 72); front.countItems.add(['1 in', '50 %']);"
                  "var p = front.countItems[1].position; String(p[0]) + ' ' + (p[1].as('px') * 2 == "
                  "front.height.as('px'))"),
        "72 px true");
    EXPECT_EQ(eventsOf("front.countItems[0].remove()")[0], R"(countDelete [["itemIndex","integer",0]])");
    EXPECT_EQ(run("front.countItems.removeAll(); front.countItems.length"), "0");
}

TEST_F(MarksTest, GuidesAreMeasuredAcrossTheirDirection)
{
    // A horizontal guide is placed by its height: '50 %' of 200 px gives 100. Taken from the width
    // it would be 200.
    EXPECT_EQ(run("front.resizeImage('400 px', '200 px', 72);"
                  "var g = front.guides.add(Direction.HORIZONTAL, '50 %');"
                  "[g.coordinate.as('px'), g.direction, front.guides.length, g == front.guides[0]].join()"),
        "100,Direction.HORIZONTAL,1,true");
    EXPECT_EQ(run("var g = front.guides[0]; g.direction = Direction.VERTICAL; g.coordinate = '30 px';"
                  "g.direction + ' ' + g.coordinate.as('px')"),
        "Direction.VERTICAL 30");
    // The guide from above is still at index 0, so the two new ones get 1 and 2. An object kept
    // from before removeAll() must fail when used instead of showing old values.
    EXPECT_EQ(run("front.guides.add(Direction.VERTICAL, 5); front.guides.add(Direction.VERTICAL, 9);"
                  "var last = front.guides[2]; front.guides.removeAll();"
                  "try { last.direction } catch (e) { e.number + ' ' + front.guides.length }"),
        "1302 0");
}

TEST_F(MarksTest, StayOnTheirPartOfTheImage)
{
    run("front.resizeImage('400 px', '200 px', 72); front.guides.add(Direction.VERTICAL, '100 px');"
        "front.colorSamplers.add(['100 px', '50 px']); front.countItems.add(['100 px', '50 px'])");
    // Appended to each change below, so one run makes the change and reads the guide, the sampler
    // and the count item in that order.
    const char* places = "; [front.guides[0].direction, front.guides[0].coordinate.as('px')].concat("
                         "front.colorSamplers[0].position.map(x => x.as('px')),"
                         "front.countItems[0].position.map(x => x.as('px'))).join()";
    // The changes add up. Changing only the resolution moves nothing. Halving the width turns
    // 100,50 into 50,25, and cropping 10 px and 5 px away gives 40,20 in an image of 100 by 80 px.
    // Turned by 90 degrees, the point lands at x = 80 - 20 = 60 and y = 40, and the vertical guide
    // at 40 becomes a horizontal one at 40.
    const std::pair<const char*, const char*> changes[] = {
        { "front.resizeImage(undefined, undefined, 144, ResampleMethod.NONE)",
            "Direction.VERTICAL,100,100,50,100,50" },
        { "front.resizeImage('200 px')", "Direction.VERTICAL,50,50,25,50,25" },
        { "front.crop(['10 px', '5 px', '110 px', '85 px'])", "Direction.VERTICAL,40,40,20,40,20" },
        { "front.rotateCanvas(90)", "Direction.HORIZONTAL,40,60,40,60,40" },
    };
    for (const auto& [change, result] : changes)
        EXPECT_EQ(run(std::string(change) + places), result) << change;
}

TEST_F(MarksTest, StayThereWithPathsSavedSelectionsCompsAndText)
{
    // One rectangle from 100,50 to 200,100 is kept as a saved selection, a work path and a filled
    // layer, so the same corner can be followed through each of them. The layer comp is made while
    // the box is in place.
    run(R"(
        front.resizeImage('400 px', '200 px', 72);
        front.selection.select([[100, 50], [200, 50], [200, 100], [100, 100]]);
        front.selection.store(front.channels.add());
        front.selection.makeWorkPath();
        front.artLayers.add().name = 'Box';
        front.selection.fill(app.foregroundColor);
        front.layerComps.add('Here', '', false, true);
        var text = front.artLayers.add();
        text.kind = LayerKind.TEXT;
        text.textItem.size = '20 pt')");
    // The box is pushed away by 7 px before the comp is applied. It is back at its corner only if
    // the comp's remembered position went along with the change.
    const char* look = R"(;
        front.selection.load(front.channels[3]);
        var box = front.artLayers.getByName('Box'), corner = area => area.slice(0, 2).map(side => side.as('px'));
        box.translate('7 px', '7 px');
        front.layerComps[0].apply();
        [corner(front.selection.bounds), corner(box.bounds),
            front.pathItems[0].subPathItems[0].pathPoints[0].anchor.map(Math.round),
            Math.round(front.layers[0].textItem.size.as('pt'))].join(' '))";
    // The changes add up here, too. After doubling and the first crop the image is 400 by 300 px
    // and the box reaches from 180,90 to 380,190, so turning it by 180 degrees puts the corner at
    // 20,110. The path's first point goes to 220,210 px, which is 110,105 pt at 144 pixels per
    // inch. The last crop cuts through the box, whose left edge then reads 0.
    const std::pair<const char*, const char*> changes[] = {
        { "front.resizeCanvas('400 px', '200 px')", "100,50 100,50 100,50 20" },
        // The same pixels are half as large on paper, where paths and font sizes are measured.
        { "front.resizeImage(undefined, undefined, 144, ResampleMethod.NONE)", "100,50 100,50 50,25 10" },
        { "front.resizeImage('800 px')", "200,100 200,100 100,50 20" },
        { "front.crop(['20 px', '10 px', '420 px', '310 px'])", "180,90 180,90 90,45 20" },
        { "front.rotateCanvas(180)", "20,110 20,110 110,105 20" },
        { "front.crop(['70 px', '0 px', '400 px', '300 px'])", "0,110 0,110 75,105 20" },
    };
    for (const auto& [change, result] : changes)
        EXPECT_EQ(run(std::string(change) + look), result) << change;
    // Its letters have as many pixels in the other document, which has half the resolution.
    EXPECT_EQ(run("front.layers[0].duplicate(back); activeDocument = back;"
                  "Math.round(back.layers[0].textItem.size.as('pt'))"),
        "40");
}

TEST_F(MarksTest, AreReadAgainWhenTheyHaveChanged)
{
    // After the first removal the items 2 and 3 are left, so items[1] is the one at 3 and a single
    // item at 2 remains. Going back in history brings three items again, and the next one added is
    // the fourth. The same collection object is asked throughout.
    for (const char* list : { "countItems", "colorSamplers" })
        EXPECT_EQ(run("var items = front." + std::string(list) + R"(, looks = [];
        function look() {
            looks.push(items.length + ':' + Math.round(items[items.length - 1].position[0].as('px')));
        }
        for (var x = 1; x <= 3; x++)
            items.add([x + ' px', '1 px']);
        look();
        var state = front.activeHistoryState;
        items[0].remove(), items[1].remove();
        look();
        front.activeHistoryState = state;
        look();
        items.add(['9 px', '1 px']);
        look();
        looks.join())"),
            "3:3,1:2,3:3,4:9")
            << list;
    // Starts with the samplers that the loop's second round left at 1, 2, 3 and 9. The move of
    // samplers[0] is not read before history goes back, and must not show up afterwards either.
    EXPECT_EQ(run(R"(
        var samplers = front.colorSamplers, state = front.activeHistoryState;
        function look() { return [0, 1, 2, 3].map(i => Math.round(samplers[i].position[0].as('px'))).join('') }
        var looks = [look()];
        samplers[1].move(['7 px', '1 px']), samplers[3].move(['8 px', '1 px']);
        looks.push(look());
        samplers[0].move(['6 px', '1 px']);
        front.activeHistoryState = state;
        looks.push(look());
        looks.join())"),
        "1239,1738,1239");
    // Going back removes the guides that were added since, so the new one is alone at index 0. It
    // must not be the same object as the undone fourth guide.
    EXPECT_EQ(run(R"(
        var guides = front.guides, state = front.activeHistoryState;
        for (var x = 1; x <= 3; x++)
            guides.add(Direction.VERTICAL, x + ' px');
        guides[1].remove();
        var fourth = guides.add(Direction.VERTICAL, '4 px');
        front.activeHistoryState = state;
        var first = guides.add(Direction.VERTICAL, '5 px');
        [guides.length, first === guides[0], first === fourth, first.coordinate.as('px')].join())"),
        "1,true,false,5");
}

TEST_F(MarksTest, OnlyTheActiveDocumentIsChanged)
{
    run("front.colorSamplers.add([1, 1]); front.countItems.add([1, 1]); front.guides.add(Direction.VERTICAL, "
        "1)");
    // For guides even reading the length needs the active document, which is why a row without a
    // change is among them.
    for (const char* change : { "colorSamplers.add([1, 1])", "colorSamplers.removeAll()",
             "countItems.add([1, 1])", "countItems.removeAll()", "guides.add(Direction.VERTICAL, 1)",
             "guides.removeAll()", "guides.length" })
        EXPECT_EQ(errorOf(std::string("back.") + change).substr(0, 4), "8100") << change;
    EXPECT_EQ(
        run("[front.colorSamplers.length, front.countItems.length, front.guides.length].join()"), "1,1,1");
}
