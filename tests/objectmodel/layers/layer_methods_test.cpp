/*
 * Runs scripts that move, copy, remove and transform layers, then compares the resulting tree, the
 * events that were played or the error number. The tables pair a script with its expected outcome.
 * The fixture puts its lookup of A, S, B, C and D in front of every script, so these variables are
 * found anew in each run, and goBack() between cases returns to the first history state with A
 * current. Tables whose scripts are refused or play nothing go without goBack(), since nothing has
 * changed. Near the end, failures are prepared in the editor to check that the selection, the
 * current layer and the tree survive them.
 */
#include "tests/objectmodel/layers/layer_fixture.h"

using LayerMethods = LayerTest;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(LayerMethods, Move)
{
    // The place is relative to the second layer or container. PLACEBEFORE means above it and
    // PLACEAFTER below it, while INSIDE and PLACEATEND take a container and mean its top and its
    // bottom. The bottom of the document is still above the background, so A ends in "B A
    // Background". The last two cases depend on their order: new groups go on being numbered after
    // goBack(), which is why the first makes "Group 2" and the second "Group 3".
    const std::pair<const char*, const char*> cases[] = {
        { "A.move(front, ElementPlacement.PLACEATEND)", "S(C D) B A Background" },
        { "B.move(front, ElementPlacement.INSIDE)", "B A S(C D) Background" },
        { "A.move(S, ElementPlacement.INSIDE)", "S(A C D) B Background" },
        { "A.move(S, ElementPlacement.PLACEATEND)", "S(C D A) B Background" },
        { "B.move(S, ElementPlacement.PLACEATBEGINNING)", "A S(B C D) Background" },
        { "B.move(S, ElementPlacement.PLACEATEND)", "A S(C D B) Background" },
        { "C.move(A, ElementPlacement.PLACEBEFORE)", "C A S(D) B Background" },
        { "C.move(A, ElementPlacement.PLACEAFTER)", "A C S(D) B Background" },
        { "C.move(S, ElementPlacement.PLACEAFTER)", "A S(D) C B Background" },
        { "A.move(D, ElementPlacement.PLACEAFTER)", "S(C D A) B Background" },
        { "A.move(C, ElementPlacement.PLACEAFTER)", "S(C A D) B Background" },
        { "A.move(B, ElementPlacement.PLACEAFTER)", "S(C D) B A Background" },
        { "A.move(front.backgroundLayer, ElementPlacement.PLACEBEFORE)", "S(C D) B A Background" },
        // Nothing lies below the background.
        { "A.move(front.backgroundLayer, ElementPlacement.PLACEAFTER)", "S(C D) B A Background" },
        { "S.move(A, ElementPlacement.PLACEBEFORE)", "S(C D) A B Background" },
        { "S.move(B, ElementPlacement.PLACEAFTER)", "A B S(C D) Background" },
        { "S.move(front, ElementPlacement.PLACEATEND)", "A B S(C D) Background" },
        { "S.move(front, ElementPlacement.INSIDE)", "S(C D) A B Background" },
        { "A.move(S.layerSets.add(), ElementPlacement.PLACEAFTER)", "S(Group 2() A C D) B Background" },
        { "var T = S.layerSets.add(); T.move(D, ElementPlacement.PLACEAFTER);"
          "A.move(T, ElementPlacement.PLACEAFTER)",
            "S(C D Group 3() A) B Background" },
    };
    // tree(front) is the last expression of the script and so becomes the result of run(). Without
    // goBack() the next case would start from the tree that this one left.
    for (const auto& [script, expected] : cases) {
        EXPECT_EQ(run(std::string(script) + "; tree(front)"), expected) << script;
        goBack();
    }
}

TEST_F(LayerMethods, MoveOnlyWhereItIsNeeded)
{
    // In each of these the layer is already where it is to go, for example D at the end of S(C D).
    // eventsOf() also expects that no error is thrown, so an empty log means that the move was
    // accepted and found unnecessary, not that it was refused.
    for (const char* script : {
             "A.move(S, ElementPlacement.PLACEBEFORE)",
             "A.move(front, ElementPlacement.PLACEATBEGINNING)",
             "D.move(C, ElementPlacement.PLACEAFTER)",
             "D.move(S, ElementPlacement.PLACEATEND)",
             "S.move(A, ElementPlacement.PLACEAFTER)",
             "S.move(B, ElementPlacement.PLACEBEFORE)",
             "B.move(front, ElementPlacement.PLACEATEND)",
         })
        EXPECT_THAT(eventsOf(script), IsEmpty()) << script;

    // Any open document will do, so the events name theirs.
    EXPECT_THAT(eventsOf("back.layers[2].move(back, ElementPlacement.INSIDE)"),
        ElementsAre(
            R"({"play":"move","dialogs":"errors","arguments":[["null","reference",[["id","Lyr ",2],["id","Dcmn",101]]],["T   ","reference",[["index","Lyr ",6],["id","Dcmn",101]]]],"result":0})"));
    // Shows two things at once: B went to the top of the back document although the front one is
    // active, and the front tree is still the first one after the seven moves above.
    EXPECT_EQ(run("[tree(back), tree(front)].join('; ')"), "B A S(C D) Background; A S(C D) B Background");
}

TEST_F(LayerMethods, RefuseWrongPlaces)
{
    // A place is wrong for several reasons: the argument is missing or is no layer, INSIDE or
    // PLACEATEND is used with an art layer, PLACEBEFORE with a document, or the target belongs to
    // another document. S.layerSets[0] fails earlier, with 1302, because S has no sets and the
    // lookup itself throws. front.layerSets[0] is S, so that case would put the set into itself.
    const std::pair<const char*, const char*> cases[] = {
        { "A.move()", "1242" },
        { "A.move(null, ElementPlacement.INSIDE)", "1220" },
        { "A.move(app, ElementPlacement.INSIDE)", "1220" },
        { "A.move(B, ElementPlacement.INSIDE)", "1220" },
        { "A.move(B, ElementPlacement.PLACEATEND)", "1220" },
        { "A.move(front, ElementPlacement.PLACEBEFORE)", "1220" },
        { "S.move(S.layerSets[0], ElementPlacement.INSIDE)", "1302" },
        { "S.move(front.layerSets[0], ElementPlacement.INSIDE)", "1220" },
        { "A.move(back, ElementPlacement.INSIDE)", "8179" },
        { "front.backgroundLayer.move(front, ElementPlacement.PLACEATEND)", "8178" },
        { "A.duplicate(undefined, ElementPlacement.PLACEBEFORE)", "1351" },
        { "A.duplicate(front, ElementPlacement.PLACEBEFORE)", "8185" },
        { "A.duplicate(B, ElementPlacement.PLACEATEND)", "8187" },
        { "A.duplicate(B)", "1220" },
        { "S.duplicate(S)", "8186" },
    };
    // The colon is part of the prefix, so that the whole number has to match and not just its
    // first digits.
    for (const auto& [script, code] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
    // The whole message is compared here, with the reason that follows the line break.
    EXPECT_EQ(errorOf("S.moveToEnd(S)"),
        "1220: Illegal Argument\n- A group gets into another one only beside a layer that is in it");
    // None of the calls above may have played an event: the arguments have to be checked before
    // the editor is asked for anything.
    EXPECT_THAT(log(), IsEmpty());
}

TEST_F(LayerMethods, Duplicate)
{
    // With no target the copy goes directly above its original, and with a document alone it goes
    // to the top. The copy of a set gets the new name, but the layers in it keep theirs, as in "S
    // copy(C D)".
    const std::pair<const char*, const char*> cases[] = {
        { "B.duplicate()", "A S(C D) B copy B Background" },
        { "C.duplicate()", "A S(C copy C D) B Background" },
        { "S.duplicate()", "A S copy(C D) S(C D) B Background" },
        { "B.duplicate(front)", "B copy A S(C D) B Background" },
        { "B.duplicate(S, ElementPlacement.PLACEATEND)", "A S(C D B copy) B Background" },
        { "B.duplicate(D, ElementPlacement.PLACEBEFORE)", "A S(C B copy D) B Background" },
        { "front.backgroundLayer.duplicate()", "A S(C D) B Background copy Background" },
    };
    for (const auto& [script, expected] : cases) {
        // The name of the current layer is joined to the tree, hence the ",A" after each expected
        // text: making a copy must not leave the copy or its original current.
        EXPECT_EQ(run("var copy = " + std::string(script) + "; [tree(front), front.activeLayer.name].join()"),
            std::string(expected) + ",A")
            << script;
        goBack();
    }

    // A copy can go to a document that is not active. It lands on top there and is returned as a
    // layer of that document, while the front document stays active and keeps its tree and its
    // current layer.
    EXPECT_EQ(run("var copy = S.duplicate(back); [tree(back), tree(front), copy.parent.name, copy.typename,"
                  "activeDocument.name, front.activeLayer.name].join()"),
        "S copy(C D) A S(C D) B Background,A S(C D) B Background,Back,LayerSet,Front,A");
}

TEST_F(LayerMethods, DuplicateLeavesTheOriginalHidden)
{
    // C reads as hidden while its set is, whatever its own state, so S has to be shown again
    // before C.visible can tell that duplicating left C itself visible. B was hidden on its own
    // account and has to stay so.
    EXPECT_EQ(run("B.visible = false; S.visible = false; B.duplicate(); C.duplicate(); S.visible = true;"
                  "[B.visible, C.visible].join()"),
        "false,true");
}

TEST_F(LayerMethods, Remove)
{
    // If the removed layer was current, the next one below takes over: S after A, and B after S.
    // The same holds when the current layer is inside the removed set, even two levels down, as in
    // the fifth case. A current layer elsewhere stays current, as B does in the third.
    const std::pair<const char*, const char*> cases[] = {
        { "B.remove()", "A S(C D) Background,A" },
        { "A.remove()", "S(C D) B Background,S" },
        { "front.activeLayer = B; S.remove()", "A B Background,B" },
        { "front.activeLayer = C; S.remove()", "A B Background,B" },
        { "front.activeLayer = S.layerSets.add().artLayers.add(); S.remove()", "A B Background,B" },
        { "front.backgroundLayer.remove()", "A S(C D) B,A" },
    };
    for (const auto& [script, expected] : cases) {
        EXPECT_EQ(run(std::string(script) + "; [tree(front), front.activeLayer.name].join()"), expected)
            << script;
        goBack();
    }
    // The script still holds its object for A after the layer is gone. Using it has to give an
    // error and not the data of another layer.
    EXPECT_THAT(errorOf("A.remove(); A.name"), StartsWith("45: "));
}

TEST_F(LayerMethods, TransformTheWholeLayer)
{
    // The events have the same start up to the anchor, so the table below holds just the rest,
    // beginning with the value of "QCSt". Without an anchor argument this is "Qcsa", with TOPLEFT
    // it is "Qcs0".
    const std::string begin =
        R"({"play":"Trnf","dialogs":"errors","arguments":[["null","reference",[["enum","Lyr ","Ordn","Trgt"]]],["FTcs","enum",["QCSt",)";
    // Arguments left out get neutral values: a translation by 10 px has 0 as its vertical offset,
    // and resize(50) keeps the height at 100 percent.
    const std::pair<const char*, const char*> cases[] = {
        { "A.translate(new UnitValue(10, 'px'))",
            R"("Qcsa"]],["Ofst","object",["Ofst",[["Hrzn","unit",["#Rlt",10]],["Vrtc","unit",["#Rlt",0]]]]],["Wdth","unit",["#Prc",100]],["Hght","unit",["#Prc",100]]],"result":0})" },
        { "A.rotate(30, AnchorPosition.TOPLEFT)",
            R"("Qcs0"]],["Wdth","unit",["#Prc",100]],["Hght","unit",["#Prc",100]],["Angl","unit",["#Ang",30]]],"result":0})" },
        { "A.resize(50)",
            R"("Qcsa"]],["Wdth","unit",["#Prc",50]],["Hght","unit",["#Prc",100]]],"result":0})" },
    };
    for (const auto& [script, end] : cases)
        EXPECT_EQ(eventsOf(script).back(), begin + end) << script;

    // The whole layer has to move even though part of the image is selected. Afterwards the
    // selection has its old bounds, and the count of 3 channels (red, green, blue) shows that no
    // extra one is left behind.
    EXPECT_EQ(run("front.selection.select([[10, 10], [20, 10], [20, 20], [10, 20]]); B.translate(5, 5);"
                  "[front.selection.bounds.join(' '), front.channels.length].join()"),
        "10 px 10 px 20 px 20 px,3");
    // A channel that was active before the translation has to be active again after it.
    EXPECT_EQ(run("front.channels.add(); B.translate(5, 5); front.activeChannels"), "[Channel Alpha 2]");
}

TEST_F(LayerMethods, MoveTheBounds)
{
    // Units are pixels, so the bare numbers in the steps below are pixels too. The new document
    // becomes the active one, which the script further down relies on.
    run(R"(
        preferences.rulerUnits = Units.PIXELS;
        var image = documents.add(400, 300, 150);
        image.backgroundLayer.duplicate();
        image.artLayers.add();
    )");
    // The steps build on one another, so a new one in the middle changes all the bounds after it.
    // For example, resize(20, 50) works around the centre: 5 10 50 50 is 45 by 40 around 27.5, 30
    // and becomes 9 by 20, thus 23 20 32 40. Turning that by 90 degrees gives 17.5 25.5 37.5 34.5,
    // rounded to 18 26 38 35. Pasting centres the 9 by 12 pixels on the canvas of 50 by 60, or
    // later on the selection, with the half pixel dropped: 20 24 and 15 24.
    const std::pair<const char*, const char*> steps[] = {
        { "", "0 0 400 300" },
        { "copy.resize(50, 50, AnchorPosition.TOPLEFT)", "0 0 200 150" },
        { "copy.translate(10, 20)", "10 20 210 170" },
        { "image.resizeImage(200, 150)", "5 10 105 85" },
        { "image.crop([0, 0, 50, 50])", "5 10 50 50" },
        { "copy.resize(20, 50)", "23 20 32 40" },
        { "copy.rotate(90)", "18 26 38 35" },
        { "image.resizeCanvas(60, 50, AnchorPosition.MIDDLERIGHT)", "28 26 48 35" },
        { "image.flipCanvas(Direction.HORIZONTAL)", "12 26 32 35" },
        { "image.rotateCanvas(90)", "15 12 24 32" },
        // What is selected moves away from the rest.
        { "image.selection.select([[15, 12], [24, 12], [24, 22], [15, 22]]); image.selection.translate(0, "
          "-2)",
            "15 10 24 32" },
        { "image.selection.clear(); image.selection.deselect()", "15 20 24 32" },
        { "image.selection.selectAll(); image.selection.copy(); image.selection.deselect(); copy = "
          "image.paste()",
            "20 24 29 36" },
        { "copy = image.artLayers.add()", "0 0 0 0" },
        { "image.selection.select([[1, 2], [9, 2], [9, 8], [1, 8]]); "
          "image.selection.fill(app.foregroundColor)",
            "1 2 9 8" },
        { "image.resizeCanvas(60, 80, AnchorPosition.TOPCENTER)", "6 2 14 8" },
        { "image.selection.select([[10, 20], [30, 20], [30, 40], [10, 40]]); copy = image.paste()",
            "15 24 24 36" },
        { "image.crop([10, 20, 30, 40], 0, 40, 40)", "10 8 28 32" },
        { "copy.translate(-20, 0); image.revealAll()", "0 8 18 32" },
        { "for (const layer of image.layers) layer.visible = layer == copy; copy.translate(3, 0);"
          "image.trim(TrimType.TRANSPARENT, true, false)",
            "3 0 21 24" },
    };
    // Index 1 is the copy of the background, as the bounds of the first, empty step show; a new
    // layer would have 0 0 0 0. The variable copy is replaced in some steps, and bounds() reads
    // whichever layer it holds at that time.
    std::string script =
        "var image = activeDocument, copy = image.artLayers[1];"
        "function bounds() {"
        "    return [0, 1, 2, 3].map(function (i) { return copy.bounds[i].as('px') }).join(' ')"
        "}"
        "image.activeLayer = copy; var read = [];";
    std::string expected;
    // Everything is joined into a single script because variables such as copy have to live from
    // one step to the next.
    for (const auto& [step, bounds] : steps) {
        script += std::string(step) + "; read.push(bounds());";
        expected += std::string(expected.empty() ? "" : ", ") + bounds;
    }
    EXPECT_EQ(run(script + "read.join(', ')"), expected);
}

TEST_F(LayerMethods, LoseNothingWhenTheEditorRefuses)
{
    const std::string select = "front.selection.select([[10, 10], [20, 10], [20, 20], [10, 20]]);";
    // Both calls need 'Dplc' while there is a selection, and B is not the current layer. So when
    // that event fails, the selection and A as the current layer have to be brought back: 10 is
    // the left edge of the selection.
    for (const char* script : { "B.translate(5, 5)", "B.copy()" }) {
        run(select);
        editor.prepareFailure('Dplc', 5);
        EXPECT_THAT(errorOf(script), StartsWith("8800: ")) << script;
        EXPECT_EQ(run("[front.selection.bounds[0].as('px'), front.activeLayer.name].join()"), "10,A")
            << script;
    }
    // Failures are prepared for both events, so that each of the four calls meets one whichever
    // event it plays. C is made current first, which lies inside S, and has to be current again
    // afterwards. The expected text is its name directly followed by the tree.
    for (const char* script : { "B.remove()", "B.merge()", "S.remove()", "S.merge()" }) {
        for (const HostID event : { 'Dlt ', 'Mrg2' })
            editor.prepareFailure(event, 5);
        EXPECT_NE(errorOf("front.activeLayer = C;" + std::string(script)), "no error");
        EXPECT_EQ(run("front.activeLayer.name + tree(front)"), "CA S(C D) B Background") << script;
    }
}

// Scripts for large images keep none.
TEST_F(LayerMethods, NeedNoHistory)
{
    // With a single history state there is no earlier one to return to, so none of these methods
    // may depend on stepping back. An error in any of them would keep the script from reaching
    // tree(front).
    EXPECT_EQ(
        run("preferences.numberOfHistoryStates = 1; front.artLayers.add();"
            "front.selection.select([[0, 0], [50, 0], [50, 50]]); A.translate(5, 5); B.rotate(5);"
            "S.resize(50); front.selection.translate(5, 5); front.selection.makeWorkPath(); tree(front)"),
        "Layer 5 A S(C D) B Background");
}
