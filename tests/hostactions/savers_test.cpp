/*
 * Captures targets, visibility, the selection or the file preferences, disturbs them through the
 * model and checks that the savers put them back. Changes made straight on the model are not
 * logged, so the log holds only the events that the savers play. Savers work by scope: they
 * capture on construction and restore on destruction, while CLxTargetState is restored by an
 * explicit call and can be restored repeatedly.
 */
#include "hostactions/file_save_preferences_saver.h"
#include "hostactions/selection_saver.h"
#include "hostactions/target_state.h"
#include "tests/hostactions/host_actions_test.h"

using host::LayerList;
using testing::ElementsAre;

namespace {

// A document (101) with its background layer and a layer (2) above it, which is the current one, and with a
// channel behind the three colours.
class SaversTest : public HostActionsTest
{
protected:
    // Members are initialised in the order of their declaration, and the layer is added through
    // the reference to the layers, so that one has to come first.
    SaversTest()
        : document(editor.model.documents.add({}))
        , layers(document.layers())
        , channels(document.channels())
        , layer(layers.addLayer(LayerList::Place::Above))
    {
        channels.add({ 'Chnl', {} });
    }

    host::Document& document;
    LayerList& layers;
    host::ChannelList& channels;
    host::Layer& layer;
};

// Builds the log line of one event. The arguments are ready-made JSON, placed between the brackets
// as they are.
std::string playing(
    const std::string& event, const std::string& dialogs, const std::string& arguments, int result = 0)
{
    return R"({"play":")" + event + R"(","dialogs":")" + dialogs + R"(","arguments":[)" + arguments
        + R"(],"result":)" + std::to_string(result) + "}";
}

}

TEST_F(SaversTest, TheCurrentLayerComesBack)
{
    // The layer is hidden before the capture, so a restore has to select it and then hide it
    // again.
    layer.write('Vsbl', false);
    const CLxTargetState state = CLxTargetState::capture();
    layers.setCurrent(&layers.background());
    state.restore();
    EXPECT_EQ(layers.current(), &layer);
    // The new document becomes the active one. The state must therefore name document 101 along
    // with the layer.
    editor.model.documents.add({});
    state.restore();
    EXPECT_THAT(played,
        ElementsAre(playing("slct", "none", R"(["null","reference",[["id","Lyr ",2],["id","Dcmn",101]]])"),
            testing::StartsWith(
                R"({"play":"Hd  ","dialogs":"errors","arguments":[["null","list",[["reference",[["id","Lyr ",2]]]]]])"),
            // Another document has a layer of that id as well.
            testing::HasSubstr(R"([["id","Lyr ",2],["id","Dcmn",101]])")));
}

TEST_F(SaversTest, TheCurrentLayerStandsForABackgroundThatIsGone)
{
    layers.setCurrent(&layers.background());
    const CLxTargetState state = CLxTargetState::capture();
    layers.setCurrent(&layer);
    // While the background exists it is selected as such, by property and not by id.
    state.restore();
    // The captured background no longer exists from here on, so the second restore selects the
    // current layer, 2, by its id.
    layers.releaseBackground(layers.background());
    layers.setCurrent(&layer);
    state.restore();
    EXPECT_THAT(played,
        ElementsAre(
            playing("slct", "none", R"(["null","reference",[["property","BckL","Bckg"],["id","Dcmn",101]]])"),
            playing("slct", "none", R"(["null","reference",[["id","Lyr ",2],["id","Dcmn",101]]])")));
}

TEST_F(SaversTest, ChannelsComeBack)
{
    using Select = host::ChannelList::Select;
    // The model counts channels from 0 and the events from 1, so channels[1] is logged as 2 and
    // channels[3] as 4.
    channels.select(channels[1], Select::Only);
    channels.select(channels[3], Select::Too);
    const host::Value targets = channels.targets();
    {
        // Restoring selects the first channel alone, which drops the one chosen meanwhile, and
        // then extends the selection by the other.
        const CLxTargetStateSaver saver;
        channels.select(channels[0], Select::Only);
    }
    EXPECT_EQ(channels.targets(), targets);

    channels[1].write('Vsbl', false);
    channels[3].write('Vsbl', false);
    const host::Value visible = channels.visible();
    {
        // Restoring plays one event for each of the four channels, even for those that did not
        // change: first the ones to show, then the ones to hide.
        const CLxTargetVisibilitySaver saver;
        channels[0].write('Vsbl', false);
        channels[1].write('Vsbl', true);
    }
    EXPECT_EQ(channels.visible(), visible);
    EXPECT_THAT(played,
        ElementsAre(playing("slct", "errors", R"(["null","reference",[["index","Chnl",2]]])"),
            playing("slct", "errors", R"(["null","reference",[["index","Chnl",4]]],["Extd","boolean",true])"),
            playing("Shw ", "errors", R"(["null","reference",[["index","Chnl",1]]])"),
            playing("Shw ", "errors", R"(["null","reference",[["index","Chnl",3]]])"),
            playing("Hd  ", "errors", R"(["null","reference",[["index","Chnl",2]]])"),
            playing("Hd  ", "errors", R"(["null","reference",[["index","Chnl",4]]])")));
}

TEST_F(SaversTest, TheSelectionIsKeptInAChannel)
{
    // The channels are numbered from the start of the process on.
    static int number = 0;
    // Has to be called once for each saver made, also for one that fails, or the expected names
    // fall behind the real ones. The counter is static so that it stays in step when the test is
    // repeated in one process.
    const auto nextName = [] { return "\"ScriptingTempSelectionSave-" + std::to_string(++number) + '"'; };
    const std::string selection = R"(["null","reference",[["property","Chnl","fsel"]]])";
    const std::string selectDocument =
        playing("slct", "errors", R"(["null","reference",[["id","Dcmn",101]]])");

    const host::Region wanted({ 10, 20, 30, 40 });
    {
        // Nothing is selected yet, so the duplication ends with 5. The saver takes this as "no
        // selection" and clears the selection at the end instead of loading a channel.
        const CLxSelectionSaver saver;
        document.select(wanted);
    }
    EXPECT_TRUE(document.selection().isEmpty());
    EXPECT_THAT(played,
        ElementsAre(playing("Dplc", "none", selection + R"(,["Nm  ","text",)" + nextName() + "]", 5),
            selectDocument, playing("setd", "none", selection + R"(,["T   ","enum",["Ordn","None"]])")));

    played.clear();
    document.select(wanted);
    {
        const CLxSelectionSaver saver;
        document.select({});
    }
    EXPECT_EQ(document.selection(), wanted);
    // The three colours and the extra channel; the temporary one has been deleted again.
    EXPECT_EQ(channels.size(), 4u);
    // Kept in a variable because the name is expected in three events and each call would advance
    // the number.
    const std::string name = nextName();
    const std::string channel = R"("reference",[["name","Chnl",)" + name + "]]]";
    EXPECT_THAT(played,
        ElementsAre(playing("Dplc", "none", selection + R"(,["Nm  ","text",)" + name + "]"), selectDocument,
            playing("setd", "errors", selection + R"(,["T   ",)" + channel),
            playing("Dlt ", "errors", R"(["null",)" + channel)));

    // It is never lost, whatever the editor refuses.
    editor.prepareFailure('Dplc', 5);
    nextName();
    // The same result 5 is an error here, since there is a selection that would be lost.
    EXPECT_THAT(codesOf([] { const CLxSelectionSaver saver; }), ElementsAre(5, 8800));
    nextName();
    {
        const CLxSelectionSaver saver;
        // Prepared only after the saver has been built, so it hits the restore. The saver then
        // leaves its channel in place, as the fifth, with the selection in it.
        editor.prepareFailure('setd', 5);
    }
    EXPECT_EQ(channels[4].mask(), wanted);
}

TEST_F(SaversTest, FilePreferencesComeBack)
{
    host::Application& application = editor.model.application;
    const auto before = application.read('FlSP');
    {
        const CLxFileSavePrefsSaver saver;
        application.write('FlSP',
            host::Object { 'FlSv', { { 'PrvQ', host::Enumerated { 'QurS', 'QurN' } }, { 'LwCs', false } } });
        // Makes sure that the preferences really changed; otherwise the last check would pass
        // without any restore.
        EXPECT_NE(application.read('FlSP'), before);
    }
    EXPECT_EQ(application.read('FlSP'), before);
}
