/*
 * Checks the properties that art layers and sets have in common: reading them, changing them,
 * refusing wrong values, visibility, links and the turning of a background into a normal layer.
 * Reading plays no events. Changing a property such as the name or opacity of a layer that is not
 * current takes three: select it, set the value, select the former layer again. Ids help to read
 * the expected events: the front document is 102, and in both documents A is 7, S is 4 and B is 2.
 */
#include "objectmodel/layers/layer.h"

#include "exposure/enum_objects.h"
#include "tests/objectmodel/layers/layer_fixture.h"

using Layer = LayerTest;
using host::typeID;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

TEST(LayerKey, NamesALayerByItsIDOrTheBackground)
{
    // A key names either a layer id or the background, so setting one resets the other: after
    // setBackground(true) the id 7 is 0, and after setLayerID(7) the background flag is off. The
    // document 101 stays until clear().
    CLxLayerKey key { 101 };
    key.setLayerID(7);
    EXPECT_EQ(key, (CLxLayerKey { 101, 7 }));
    key.setBackground(true);
    EXPECT_EQ(key, (CLxLayerKey { 101, 0, true }));
    key.setLayerID(7);
    EXPECT_EQ(key, (CLxLayerKey { 101, 7 }));
    key.clear();
    EXPECT_EQ(key, CLxLayerKey());
}

TEST_F(Layer, TellsWhatItIs)
{
    layer("A").write('Opct', host::UnitDouble { '#Prc', 50 });
    // Opacity is held in 255 steps: 50 percent is 127.5, rounded to 128, and 128 / 255 gives
    // 50.196 percent. itemIndex counts from 1 at the bottom and includes the end of a set as an
    // entry of its own: Background 1, B 2, end of S 3, D 4, C 5, S 6, A 7.
    const std::pair<const char*, const char*> cases[] = {
        { "tree(front)", "A S(C D) B Background" },
        { "[A, S, front.backgroundLayer]", "[ArtLayer A],[LayerSet S],[ArtLayer Background]" },
        { "[A.id, A.itemIndex, front.backgroundLayer.itemIndex]", "7,7,1" },
        { "A.opacity.toFixed(3)", "50.196" },
        { "[A.blendMode, S.blendMode]", "BlendMode.NORMAL,BlendMode.PASSTHROUGH" },
        { "[A.visible, A.allLocked, A.linkedLayers.length]", "true,false,0" },
        { "[A.parent === front, C.parent === S, C === S.layers[0], front.activeLayer === A]",
            "true,true,true,true" },
        { "front.backgroundLayer.bounds.join(' ')", "0 px 0 px 504 px 360 px" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;
    EXPECT_THAT(log(), IsEmpty());
}

TEST_F(Layer, AnswersForItsOwnDocument)
{
    // The layers A of both documents have the same id, so an answer taken from the active document
    // would go unnoticed without these changes. From here on the layer has to be looked up by its
    // new name.
    layer("A", 0).setName(u"Other");
    layer("Other", 0).writeText(host::Object { 'TxLr', {} });
    EXPECT_EQ(run("var other = back.layers[0]; [other.id == A.id, other.name, other.kind, A.kind, "
                  "other.pixelsLocked, "
                  "A.pixelsLocked].join()"),
        "true,Other,LayerKind.TEXT,LayerKind.NORMAL,true,false");
}

TEST_F(Layer, IsCurrentWhileItChanges)
{
    // Selecting the layer may show errors, but going back to the former one is done with dialogs
    // "none".
    const auto select = [](const char* dialogs, int id) {
        return R"({"play":"slct","dialogs":")" + std::string(dialogs)
            + R"(","arguments":[["null","reference",[["id","Lyr ",)" + std::to_string(id)
            + R"(],["id","Dcmn",102]]]],"result":0})";
    };
    const auto set = [](const std::string& value) {
        return R"({"play":"setd","dialogs":"errors","arguments":[["null","reference",[["id","Lyr ",2],["id","Dcmn",102]]],["T   ","object",["Lyr ",[)"
            + value + R"(]]]],"result":0})";
    };
    // Values are converted before they are sent: the number 12 becomes the text "12" and the text
    // '50' a number. Setting one lock sends all four, the others with the values they have.
    const std::pair<const char*, const char*> cases[] = {
        { "B.name = 12", R"(["Nm  ","text","12"])" },
        { "B.opacity = '50'", R"(["Opct","unit",["#Prc",50]])" },
        { "B.blendMode = BlendMode.HARDMIX", R"(["Md  ","enum",["BlnM","hardMix"]])" },
        { "B.allLocked = true",
            R"(["layerLocking","object",["layerLocking",[["protectTransparency","boolean",false],["protectComposite","boolean",false],["protectPosition","boolean",false],["protectAll","boolean",true]]]])" },
    };
    for (const auto& [script, value] : cases) {
        EXPECT_THAT(eventsOf(script), ElementsAre(select("errors", 2), set(value), select("none", 7)))
            << script;
        goBack();
    }

    // A failing change must not leave B current: the last event still selects A, and the editor's
    // own message reaches the script.
    editor.prepareFailure('setd', 5, u"The layer is locked.");
    EXPECT_THAT(errorOf("B.name = 'New'"), testing::HasSubstr("The layer is locked."));
    EXPECT_EQ(log().back(), select("none", 7));
}

TEST_F(Layer, RefusesWrongValues)
{
    // The kind of error depends on the property and the value: opacity has one number for below 0
    // and another for above 100, and undefined gives 1224 for opacity but 1238 for visible. Layers
    // of the back document can be read, but changing them gives 8100 as long as that document is
    // not active.
    const std::pair<const char*, const char*> cases[] = {
        { "A.opacity = -0.5", "1240" },
        { "A.opacity = 100.5", "1239" },
        { "A.opacity = undefined", "1224" },
        { "A.name = null", "1238" },
        { "A.visible = 'yes'", "1228" },
        { "A.visible = undefined", "1238" },
        { "A.blendMode = 2", "1226" },
        { "A.blendMode = LayerKind.TEXT", "1227" },
        { "A.blendMode = BlendMode.PASSTHROUGH", "8175" },
        { "A.id = 5", "1282" },
        { "back.layers[0].name = 'New'", "8100" },
        { "back.layers[0].visible = false", "8100" },
        { "back.layers[0].remove()", "8100" },
        { "back.layers[0].translate(1, 1)", "8100" },
        { "back.layers[0].duplicate()", "8192" },
        { "A.link(back.layers[0])", "8176" },
        { "A.rasterize(1)", "1242" },
    };
    for (const auto& [script, code] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
    EXPECT_THAT(log(), IsEmpty());
    // What is refused for the art layer A above is accepted for a set.
    EXPECT_EQ(run("S.blendMode = BlendMode.NORMAL; S.blendMode = BlendMode.PASSTHROUGH; S.blendMode"),
        "BlendMode.PASSTHROUGH");
}

// One level only: what is around the layer's own set does not count.
TEST_F(Layer, IsHiddenInAHiddenSet)
{
    // Hiding names the layer by its id, so it does not have to be current and no select events
    // surround it.
    EXPECT_THAT(eventsOf("S.visible = false"),
        ElementsAre(
            R"({"play":"Hd  ","dialogs":"errors","arguments":[["null","list",[["reference",[["id","Lyr ",4]]]]]],"result":0})"));
    EXPECT_EQ(run("[S.visible, C.visible, front.activeLayer.name]"), "false,false,A");
    // The dependence goes one way: a hidden layer affects neither its set nor its neighbour.
    EXPECT_EQ(
        run("S.visible = true; C.visible = false; [S.visible, C.visible, D.visible]"), "true,false,true");
}

TEST_F(Layer, StaysTheSameWhenTheBackgroundBecomesNormal)
{
    // Each of these turns the background into a normal layer, even where the value set is the one
    // it has already, such as an opacity of 100.
    for (const char* change : { "layer.opacity = 100", "layer.blendMode = BlendMode.NORMAL",
             "layer.fillOpacity = 50", "layer.isBackgroundLayer = false" }) {
        // The background is known by a flag and a normal layer by its id, so the key changes here.
        // The object the script holds has to follow, and has to be the same one that front.layers
        // gives, at index 3 below A, S and B.
        EXPECT_EQ(run("var layer = front.backgroundLayer;" + std::string(change)
                      + "; [layer.isBackgroundLayer, layer === front.layers[3], layer.bounds[2], "
                        "front.activeLayer.name].join()"),
            "false,true,504 px,A")
            << change;
        // Makes the layer the background again for the next round, which starts from
        // front.backgroundLayer.
        EXPECT_EQ(run("front.layers[3].isBackgroundLayer = true; front.backgroundLayer.name"), "Background");
    }
}

TEST_F(Layer, IsLinkedWithOthers)
{
    // The other layer, B, is made current, linked with A by id, and then A is selected again.
    EXPECT_THAT(eventsOf("A.link(B)"),
        ElementsAre(
            R"({"play":"slct","dialogs":"errors","arguments":[["null","reference",[["id","Lyr ",2],["id","Dcmn",102]]]],"result":0})",
            R"({"play":"Lnk ","dialogs":"errors","arguments":[["null","reference",[["enum","Lyr ","Ordn","Trgt"],["id","Dcmn",102]]],["T   ","list",[["reference",[["id","Lyr ",7]]]]]],"result":0})",
            R"({"play":"slct","dialogs":"none","arguments":[["null","reference",[["id","Lyr ",7],["id","Dcmn",102]]]],"result":0})"));
    // Links work as a group: the background is linked with A alone, yet B lists it too. A layer
    // does not list itself.
    EXPECT_EQ(run("front.backgroundLayer.link(A); [A.linkedLayers, B.linkedLayers].join('; ')"),
        "[ArtLayer B],[ArtLayer Background]; [ArtLayer A],[ArtLayer Background]");
    EXPECT_EQ(
        run("A.unlink(); [A.linkedLayers.length, B.linkedLayers].join('; ')"), "0; [ArtLayer Background]");
    log();
    // The first unlink has been done already, so there is nothing left to part and no event is
    // played.
    EXPECT_THAT(eventsOf("A.unlink(); A.link(null)"), IsEmpty());

    // One more does not part those that are linked already.
    EXPECT_EQ(run("A.link(B); A.link(C); [A, B, C].map(layer => layer.linkedLayers.length).join()"), "3,3,3");
}

// Members that only COM clients know by name.
TEST_F(Layer, AnswersForItsClass)
{
    // Gives any answer as text: the error code if there is one, the number of an enum value, or
    // else the value as a string. So "1302" in the table is an error, not a value.
    const auto read = [](CLxLayer& layer, FourCharID id) {
        VxCore::Variant value;
        const int code = layer.get(id, value, nullptr);
        const auto* enumValue = Plexa::asEnumValue(value);
        if (code || enumValue)
            return std::to_string(code ? code : enumValue->getNumber());
        return value.toString().toUtf8();
    };
    const auto artLayer = CLxLayer::proxyForLayer(102, false, layer("B").id());
    const auto layerSet = CLxLayer::proxyForLayer(102, false, layer("S").id());
    // 'LAtL' and 'LAtZ' give the layer itself if it is of the right class and fail otherwise,
    // while 'SCls' answers for both. 'pidx' counts from 0 among the neighbours of the same class:
    // B is 1 because just A comes before it, and S is 0 as the first set.
    const std::tuple<FourCharID, const char*, const char*> cases[] = {
        { 'type', "1", "2" },
        { 'LAtL', "[ArtLayer B]", "1302" },
        { 'LAtZ', "1302", "[LayerSet S]" },
        { 'SCls', "[ArtLayer B]", "[LayerSet S]" },
        { 'pidx', "1", "0" },
    };
    for (const auto& [id, ofArtLayer, ofLayerSet] : cases) {
        EXPECT_EQ(read(*artLayer, id), ofArtLayer);
        EXPECT_EQ(read(*layerSet, id), ofLayerSet);
    }
}
