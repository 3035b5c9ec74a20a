/*
 * Checks art layers through scripts and through events played directly: their kind, locks, masks,
 * clipping, merging and rasterizing, and what becomes of script objects whose layer is gone. The
 * front document holds A, the set S with C and D, then B and Background, and A is active at the
 * start. Tests prepare states that scripts cannot easily make by writing to the model with
 * layer(), and tables of cases call goBack() so that each row starts from the same document. Much
 * of the checking is that a refused or finished change leaves the active layer as it was.
 */
#include "tests/objectmodel/layers/layer_fixture.h"

using ArtLayer = LayerTest;
using host::typeID;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(ArtLayer, TellsItsKind)
{
    // The kind of an adjustment layer follows from the class of the object in its list, so the
    // object needs no settings.
    const auto adjustment = [](HostID classID) { return host::List { { host::Object { classID, {} } } }; };
    // Each row is a key of the layer, its value and the kind that follows. An empty adjustment
    // list leaves the layer NORMAL.
    const std::tuple<HostID, host::Value, const char*> cases[] = {
        { 'Adjs', adjustment('Lvls'), "LayerKind.LEVELS" },
        { 'Adjs', adjustment(typeID("solidColorLayer")), "LayerKind.SOLIDFILL" },
        { 'Adjs', adjustment(typeID("colorLookup")), "LayerKind.COLORLOOKUP" },
        { 'Adjs', host::List {}, "LayerKind.NORMAL" },
        { typeID("smartObject"), host::Object { 'Objc', {} }, "LayerKind.SMARTOBJECT" },
        { typeID("videoLayer"), true, "LayerKind.VIDEO" },
    };
    EXPECT_EQ(run("[B.kind, front.backgroundLayer.kind]"), "LayerKind.NORMAL,LayerKind.NORMAL");
    for (const auto& [key, value, kind] : cases) {
        layer("B").write(key, value);
        // Finishing the step puts the change into the history, so that goBack() can take it away.
        // Without that, B would keep the key of one row in the next.
        editor.model.activeDocument().finishStep(u"Adjustment");
        EXPECT_EQ(run("B.kind"), kind);
        goBack();
    }
}

TEST_F(ArtLayer, BecomesText)
{
    // An empty layer is turned into text by making a text layer with a single space, 10 percent in
    // from the left and the top. No event to delete the old layer is expected.
    EXPECT_THAT(eventsOf("A.kind = LayerKind.TEXT"),
        ElementsAre(
            R"({"play":"Mk  ","dialogs":"errors","arguments":[["null","reference",[["class","TxLr"]]],["Usng","object",["TxLr",[["Txt ","text"," "],["TxtC","object",["Pnt ",[["Hrzn","unit",["#Prc",10]],["Vrtc","unit",["#Prc",10]]]]],["Ornt","enum",["Ornt","Hrzn"]],["AntA","enum",["Annt","AnCr"]],["textGridding","enum",["textGridding","None"]],["textShape","list",[["object",["textShape",[["TEXT","enum",["TEXT","Pnt "]]]]]]],["Txtt","list",[["object",["Txtt",[["From","integer",0],["T   ","integer",1],["TxtS","object",["TxtS",[["Clr ","object",["RGBC",[["Rd  ","double",0],["Grn ","double",0],["Bl  ","double",0]]]],["Fl  ","boolean",true],["Strk","boolean",false]]]]]]]]],["paragraphStyleRange","list",[]]]]]],"result":0})"));
    // The editor gives it another id.
    EXPECT_EQ(
        run("B.kind = LayerKind.TEXT; [B === front.artLayers[1], B.kind, front.activeLayer.name].join()"),
        "true,LayerKind.TEXT,A");
    // Being text locks the pixels and the transparency without any lock having been set, but not
    // the position.
    EXPECT_EQ(run("[B.pixelsLocked, B.transparentPixelsLocked, B.positionLocked].join()"), "true,true,false");

    log();
    // A is text already, so setting the same kind again must send nothing.
    EXPECT_THAT(eventsOf("A.kind = LayerKind.TEXT"), IsEmpty());
    // The way back to pixels is rasterizing. The expected text stops before the layer's id,
    // because A got a new one when it became text.
    EXPECT_THAT(eventsOf("A.kind = LayerKind.NORMAL"),
        ElementsAre(HasSubstr(
            R"("rasterizeLayer","dialogs":"errors","arguments":[["null","reference",[["id","Lyr ",)")));
    EXPECT_EQ(run("A.kind"), "LayerKind.NORMAL");
}

// The editor puts a new layer above one that is not empty.
TEST_F(ArtLayer, StaysWhenItCannotBecomeText)
{
    // With the bounds of the background B counts as not empty, so the new text layer would not
    // take its place.
    layer("B").write(typeID("bounds"), *layer("Background").read(typeID("bounds")));
    EXPECT_THAT(errorOf("B.kind = LayerKind.TEXT"), StartsWith("8182: "));
    // After the failure no extra layer is left in the tree, B is still made of pixels, and A is
    // active again.
    EXPECT_EQ(run("[tree(front), front.activeLayer.name, B.kind].join()"),
        "A S(C D) B Background,A,LayerKind.NORMAL");
}

TEST_F(ArtLayer, RefusesWhatItCannotBe)
{
    // The range is checked before the mask: A has no layer mask, yet a density of 101 gives 1220
    // and only 50 gives 8197. A feather of 250 is within the range, 250.5 is not. The rows with
    // back fail because that document is not active.
    const std::pair<const char*, const char*> cases[] = {
        { "A.kind = LayerKind.CURVES", "8193" },
        { "front.backgroundLayer.kind = LayerKind.TEXT", "8181" },
        { "A.isBackgroundLayer = true", "8184" },
        { "A.fillOpacity = 100.5", "1220" },
        { "A.layerMaskDensity = 101", "1220" },
        { "A.layerMaskDensity = 50", "8197" },
        { "A.layerMaskDensity", "8197" },
        { "A.vectorMaskFeather", "8198" },
        { "A.vectorMaskFeather = 250", "8198" },
        { "A.filterMaskFeather = 250.5", "1220" },
        { "A.rasterize()", "1242" },
        { "front.backgroundLayer.rasterize(RasterizeType.SHAPE)", "1200" },
        { "back.artLayers[0].kind = LayerKind.TEXT", "8100" },
        { "back.artLayers[0].merge()", "8100" },
        { "A.textItem", "8177" },
    };
    for (const auto& [script, code] : cases) {
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
        // A refused change must not leave another layer selected, also where the script names the
        // background.
        EXPECT_EQ(run("front.activeLayer.name"), "A") << script;
    }
    // The table compares only the number, so the explanation on the second line of the message is
    // checked here.
    EXPECT_EQ(errorOf("front.backgroundLayer.rasterize(RasterizeType.SHAPE)"),
        "1200: Internal error\n- The background layer is made of pixels already");
}

TEST_F(ArtLayer, HasMasks)
{
    // The mask is made by writing its keys to the model: the flag says that there is one, and the
    // feather is given in pixels.
    layer("B").write(typeID("hasUserMask"), true);
    layer("B").write(typeID("userMaskFeather"), host::UnitDouble { '#Pxl', 2.5 });
    EXPECT_EQ(run("B.layerMaskDensity = 100; [B.layerMaskDensity, B.layerMaskFeather].join()"), "100,2.5");
    log();
    // Another event comes before the change, since A and not B is active, hence the second one is
    // examined.
    EXPECT_THAT(eventsOf("B.layerMaskFeather = 250").at(1),
        HasSubstr(R"([["userMaskFeather","unit",["#Pxl",250]]])"));
}

TEST_F(ArtLayer, IsLockedWithItsSet)
{
    // The four locks are listed in the order all, pixels, transparency, position, which the
    // expected texts below follow.
    const std::string locks =
        "[C.allLocked, C.pixelsLocked, C.transparentPixelsLocked, C.positionLocked].join()";
    // Locking the pixels locks the transparency too, but not the other way round. Locking
    // everything sets all four, and a lock on the set S shows on C inside it.
    const std::pair<std::string, const char*> cases[] = {
        { "", "false,false,false,false" },
        { "C.pixelsLocked = true;", "false,true,true,false" },
        { "C.transparentPixelsLocked = true;", "false,false,true,false" },
        { "C.positionLocked = true;", "false,false,false,true" },
        { "C.allLocked = true;", "true,true,true,true" },
        { "S.allLocked = true;", "true,true,true,true" },
    };
    for (const auto& [script, expected] : cases) {
        EXPECT_EQ(run(script + locks), expected) << script;
        // Locks would otherwise add up from row to row.
        goBack();
    }
    // The pixels of a text layer count as locked already, and setting that lock is refused.
    EXPECT_THAT(errorOf("A.kind = LayerKind.TEXT; A.pixelsLocked = true"), StartsWith("8188: "));
}

TEST_F(ArtLayer, IsClippedToTheLayerBelow)
{
    // Clipping B must not touch A, the layer above it.
    EXPECT_EQ(run("B.grouped = true; [B.grouped, A.grouped].join()"), "true,false");
    // The event has no arguments that name a layer, so it depends on the current one. It is the
    // second in the log, as A was active before.
    EXPECT_EQ(log().at(1), R"({"play":"GrpL","dialogs":"errors","arguments":[],"result":0})");
    EXPECT_EQ(run("B.grouped = false; B.grouped"), "false");
}

TEST_F(ArtLayer, Merges)
{
    // Merging C goes into D, the next layer in the set, and returns the very object that scripts
    // already have for D. The active layer A is not involved and stays active.
    EXPECT_EQ(run("var merged = C.merge(); [merged === D, tree(front), front.activeLayer.name].join()"),
        "true,A S(D) B Background,A");
    // Here the merged layer was itself active, so the one that took it in becomes active.
    EXPECT_EQ(run("front.activeLayer = B; [B.merge().name, front.activeLayer.name].join()"),
        "Background,Background");
    // D is now the only layer of S. The layer B below the set does not count as one to merge with.
    EXPECT_THAT(errorOf("D.merge()"), StartsWith("8800: "));
}

// Whatever has ended a layer: scripts that hold it hear that, and not what the editor says to the next event.
TEST_F(ArtLayer, IsNoLongerValidWhenItIsGone)
{
    // Each pair is the layer that a script holds and the statement that ends it. C also ends with
    // its set, and through changes to the whole document.
    const std::pair<const char*, const char*> cases[] = { { "C", "C.remove()" }, { "C", "C.merge()" },
        { "C", "S.remove()" }, { "C", "S.merge()" }, { "S", "S.remove()" }, { "S", "S.merge()" },
        { "S", "front.flatten()" }, { "C", "front.mergeVisibleLayers()" },
        { "C", "front.channels[0].remove()" } };
    for (const auto& [layer, end] : cases) {
        // The message names the class of the held object, which only S has as LayerSet.
        const std::string message =
            std::string("45: ") + (*layer == 'S' ? "LayerSet" : "ArtLayer") + " is no longer valid";
        // The variable takes the layer before it ends. Reading, writing two properties and calling
        // a method are each caught on their own, so that one failure does not hide the next, and
        // all four must give the same message.
        EXPECT_EQ(run(std::string("var gone = ") + layer + "; " + end + R"(;
            [() => gone.name, () => gone.name = 'X', () => gone.opacity = 50, () => gone.merge()].map(use => {
                try { use(); return 'no error' } catch (e) { return e.number + ': ' + e.message }
            }).join())"),
            message + ',' + message + ',' + message + ',' + message)
            << end;
        goBack();
    }
}

TEST_F(ArtLayer, ComesBackWithAnUndo)
{
    // The script object is not lost for good: once the first history state is back, C refers to
    // its layer again and can be renamed, which the tree shows as S(X D).
    EXPECT_EQ(
        run("front.flatten(); var error; try { C.name } catch (e) { error = e.number }"
            "front.activeHistoryState = front.historyStates[0]; C.name = 'X'; [error, tree(front)].join()"),
        "45,A S(X D) B Background");
}

TEST_F(ArtLayer, HasOnlyPixelsAsTheBackground)
{
    // The old background goes first, because A cannot become the background while there is one
    // (8184 above). Becoming the background turns the text into pixels, and a copy of it is made
    // of pixels as well.
    EXPECT_EQ(run("A.kind = LayerKind.TEXT; front.backgroundLayer.remove(); A.isBackgroundLayer = true;"
                  "var copy = A.duplicate(); [A.kind, copy.kind].join()"),
        "LayerKind.NORMAL,LayerKind.NORMAL");
}

TEST_F(ArtLayer, TurnsIntoPixels)
{
    // Each row is a target and the event for it. ENTIRELAYER names only the layer, FILLCONTENT
    // adds what to rasterize, the vector mask has an event of its own, and LINKEDLAYERS names no
    // layer at all.
    const std::pair<const char*, const char*> cases[] = {
        { "ENTIRELAYER",
            R"("rasterizeLayer","dialogs":"errors","arguments":[["null","reference",[["id","Lyr ",7]]]])" },
        { "FILLCONTENT",
            R"("rasterizeLayer","dialogs":"errors","arguments":[["null","reference",[["id","Lyr ",7]]],["What","enum",["rasterizeItem","content"]]])" },
        { "LAYERCLIPPINGPATH",
            R"("Rstr","dialogs":"errors","arguments":[["null","reference",[["enum","Path","Path","vectorMask"],["id","Lyr ",7]]]])" },
        { "LINKEDLAYERS", R"("rasterizeLinked","dialogs":"errors","arguments":[])" },
    };
    for (const auto& [target, event] : cases)
        EXPECT_THAT(eventsOf("A.rasterize(RasterizeType." + std::string(target) + ")"),
            ElementsAre("{\"play\":" + std::string(event) + ",\"result\":0}"));
}

TEST_F(ArtLayer, IsWhatAnEventMakes)
{
    const HostID fill = typeID("contentLayer");
    // Each row is the class of the layer to make, the class of its content and the kind that
    // scripts then read. Both layer classes must lead to the same kind of result.
    const std::tuple<HostID, HostID, const char*> cases[] = {
        { fill, typeID("solidColorLayer"), "SOLIDFILL" },
        { fill, typeID("gradientLayer"), "GRADIENTFILL" },
        { 'AdjL', 'Crvs', "CURVES" },
        { 'AdjL', typeID("vibrance"), "VIBRANCE" },
    };
    for (const auto& [layerClass, content, kind] : cases) {
        const host::Reference place { host::ReferenceItem::ofClass(layerClass) };
        // Without settings, a class is enough.
        const host::Value types[] = { host::ClassID { content }, host::Object { content, {} } };
        for (const host::Value& type : types) {
            // The same event is played with the content as a bare class and as an object without
            // values. The new layer becomes the active one, which is how the script finds it.
            const host::Object wanted { layerClass, { { 'Type', type }, { 'Nm  ', u"New" } } };
            EXPECT_EQ(editor.play('Mk  ', { { 'null', place }, { 'Usng', wanted } }).result, 0);
            EXPECT_EQ(
                run("front.activeLayer.name + front.activeLayer.kind"), std::string("NewLayerKind.") + kind);
        }
    }
}

TEST_F(ArtLayer, GetsMasks)
{
    const auto place = [](HostID classID, HostID mask) {
        return host::Reference { host::ReferenceItem::byEnum(classID, classID, mask) };
    };
    const host::Reference layerMask = place('Chnl', 'Msk '), vectorMask = place('Path', typeID("vectorMask"));
    // The two masks are made by events of different form: the layer mask names its class under 'Nw
    // ', the vector mask by a reference under 'null'.
    const host::Descriptor events[] = {
        { { 'Nw  ', host::ClassID { 'Chnl' } }, { 'At  ', layerMask } },
        { { 'null', host::Reference { host::ReferenceItem::ofClass('Path') } }, { 'At  ', vectorMask } },
    };
    for (const host::Descriptor& event : events) {
        EXPECT_EQ(editor.play('Mk  ', event).result, 0);
        // The same event fails the second time, as the layer has that mask by now.
        EXPECT_NE(editor.play('Mk  ', event).result, 0);
    }
    // New masks have a density of 100 and a feather of 0. These are read before the changes, so
    // the text shows both the old pair and the new one: 100,0 and then 0,5.
    EXPECT_EQ(run("var read = [A.layerMaskDensity, A.vectorMaskFeather]; A.layerMaskDensity = 0;"
                  "A.vectorMaskFeather = 5; read.concat(A.layerMaskDensity, A.vectorMaskFeather).join()"),
        "100,0,0,5");
    EXPECT_EQ(editor.play('Dlt ', { { 'null', layerMask } }).result, 0);
    EXPECT_THAT(errorOf("A.layerMaskDensity = 50"), StartsWith("8197: "));
    // The layer mask has just been deleted, yet its density can be set again: rasterizing the
    // vector mask has turned it into a layer mask.
    EXPECT_EQ(errorOf("A.rasterize(RasterizeType.LAYERCLIPPINGPATH); A.layerMaskDensity = 50"), "no error");
    // This succeeds only because rasterizing used up the first vector mask. Deleting the new one
    // leaves none, so the change below ends in 8198.
    EXPECT_EQ(editor.play('Mk  ', events[1]).result, 0);
    EXPECT_EQ(editor.play('Dlt ', { { 'null', vectorMask } }).result, 0);
    EXPECT_THAT(errorOf("A.vectorMaskDensity = 50"), StartsWith("8198: "));
}
