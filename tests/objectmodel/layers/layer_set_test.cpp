/*
 * Checks what is particular to layer sets: merging one into an art layer, bounds taken from the
 * layers inside, the enabled channels and the style files. Scripts run on the front document,
 * where A is current and S holds C and D. Where a played event is checked with at(1), the event
 * before it makes S current.
 */
#include "tests/objectmodel/layers/layer_fixture.h"

using LayerSet = LayerTest;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(LayerSet, Merges)
{
    // Merging makes the result current just when the current layer was S or inside it, at whatever
    // depth. Otherwise the layer that was current, here A, stays so.
    const std::pair<const char*, const char*> cases[] = {
        { "", "A" },
        { "front.activeLayer = S;", "S" },
        { "front.activeLayer = D;", "S" },
        { "front.activeLayer = S.layerSets.add().artLayers.add();", "S" },
    };
    for (const auto& [before, active] : cases) {
        // The result takes the place and the name of the set, and the object that merge() returns
        // is the very one that front.layers gives for this place.
        EXPECT_EQ(run(std::string(before)
                      + "var merged = S.merge(); [tree(front), merged.typename, merged === front.layers[1], "
                        "front.activeLayer.name].join()"),
            "A S B Background,ArtLayer,true," + std::string(active))
            << before;
        goBack();
    }
}

TEST_F(LayerSet, StaysHiddenWhenItIsMerged)
{
    // The new layer takes over the visibility of the set, so merging does not make hidden content
    // appear.
    EXPECT_EQ(run("S.visible = false; S.merge().visible"), "false");
}

TEST_F(LayerSet, StaysWhenMergingFails)
{
    // When the merge event fails, the set has to keep its layers and A has to be current again.
    editor.prepareFailure('Mrg2', 5);
    EXPECT_THAT(errorOf("S.merge()"), StartsWith("1200: "));
    EXPECT_EQ(run("[tree(front), front.activeLayer.name].join()"), "A S(C D) B Background,A");
}

TEST_F(LayerSet, IsAsLargeAsItsLayers)
{
    // Writes the bounds straight into the editor's model, in pixels, without playing an event.
    const auto setBounds = [&](const char* name, double left, double top, double right, double bottom) {
        const auto pixels = [](double value) { return host::UnitDouble { '#Pxl', value }; };
        layer(name).write(host::typeID("bounds"),
            host::Object { 'Rctn',
                { { 'Left', pixels(left) }, { 'Top ', pixels(top) }, { 'Rght', pixels(right) },
                    { 'Btom', pixels(bottom) } } });
    };
    EXPECT_EQ(run("S.bounds"), "0 px,0 px,0 px,0 px");
    setBounds("C", 10, 20, 30, 40);
    setBounds("D", 5, 25, 15, 60);
    // The bounds enclose both layers: left is the smaller of 10 and 5, top of 20 and 25, right the
    // larger of 30 and 15, bottom of 40 and 60.
    EXPECT_EQ(run("S.bounds"), "5 px,20 px,30 px,60 px");
}

TEST_F(LayerSet, ChangesOnlyTheEnabledChannels)
{
    EXPECT_EQ(run("S.enabledChannels"), "[Channel Red],[Channel Green],[Channel Blue]");
    // The channels are kept in the order in which the script gives them, blue before red, and are
    // read back in that order below.
    EXPECT_THAT(eventsOf("S.enabledChannels = [front.channels[2], front.channels[0]]").at(1),
        R"({"play":"setd","dialogs":"errors","arguments":[["null","reference",[["enum","Lyr ","Ordn","Trgt"]]],["T   ","object",["Lyr ",[["channelRestrictions","list",[["enum",["Chnl","Bl  "]],["enum",["Chnl","Rd  "]]]]]]]],"result":0})");
    EXPECT_EQ(run("S.enabledChannels"), "[Channel Blue],[Channel Red]");

    // The case that changes the mode has to be the last, since nothing is undone between the cases
    // and the front document stays grayscale after it.
    const std::pair<const char*, const char*> cases[] = {
        { "S.enabledChannels = [front.channels.add()]", "8191" },
        { "S.enabledChannels = [A]", "1220" },
        { "S.enabledChannels = 5", "1229" },
        { "S.enabledChannels = null", "1238" },
        { "back.layerSets[0].enabledChannels = []", "8100" },
        { "front.changeMode(ChangeMode.GRAYSCALE); front.layerSets.add().enabledChannels", "8190" },
    };
    for (const auto& [script, code] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
}

TEST_F(LayerSet, HasStyleFiles)
{
    EXPECT_THAT(errorOf("S.applyStyleFile(File('/c/missing.asl'))"), HasSubstr("cannot be read"));
    EXPECT_EQ(errorOf("S.saveStyleFile(File('/c/a.asl'))"), "no error");
    // Drops the events of the save, so that the next check sees those of applyStyleFile alone. The
    // save itself has to come first, since a file that cannot be read is refused.
    log();
    EXPECT_THAT(eventsOf("S.applyStyleFile(File('/c/a.asl'))"),
        ElementsAre(
            R"({"play":"applyStyleFile","dialogs":"errors","arguments":[["From","path","C:\\a.asl"],["null","reference",[["enum","Lyr ","Ordn","Trgt"]]]],"result":0})"));
    // A thumbnail size without a thumbnail file is left out of the event; with both, as below,
    // both are passed on.
    EXPECT_THAT(eventsOf("S.saveStyleFile(File('/c/a.asl'), undefined, 64)").at(1),
        R"({"play":"saveStyleFile","dialogs":"errors","arguments":[["T   ","path","C:\\a.asl"],["null","reference",[["enum","Lyr ","Ordn","Trgt"]]]],"result":0})");
    EXPECT_THAT(eventsOf("S.saveStyleFile(File('/c/a.asl'), File('/c/a.png'), 64)").at(1),
        HasSubstr(R"(["thumbnail","path","C:\\a.png"],["thumbnailSize","integer",64]])"));
}
