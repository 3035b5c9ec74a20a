#include "hostactions/file_save_preferences_saver.h"
#include "hostactions/selection_saver.h"
#include "hostactions/target_state.h"
#include "tests/hostactions/host_actions_test.h"

using host::LayerList;
using testing::ElementsAre;

namespace {

// A document (101) with its background layer and a layer (2) above it, which is the current one.
class SaversTest : public HostActionsTest
{
protected:
    SaversTest()
        : layers(editor.model.documents.add({}).layers())
        , layer(layers.addLayer(LayerList::Place::Above))
    {
    }

    LayerList& layers;
    host::Layer& layer;
};

std::string playing(
    const std::string& event, const std::string& dialogs, const std::string& arguments, int result = 0)
{
    return R"({"play":")" + event + R"(","dialogs":")" + dialogs + R"(","arguments":[)" + arguments
        + R"(],"result":)" + std::to_string(result) + "}";
}

host::Value channels(std::initializer_list<uint32_t> indices)
{
    host::List list;
    for (const uint32_t index : indices)
        list.items.push_back(host::Reference { host::ReferenceItem::byIndex('Chnl', index) });
    return list;
}

}

TEST_F(SaversTest, TheCurrentLayerComesBack)
{
    layer.write('Vsbl', false);
    {
        const CLxTargetStateSaver saver;
        layers.setCurrent(&layers.background());
    }
    EXPECT_EQ(layers.current(), &layer);
    {
        const CLxTargetStateSaver saver;
        editor.model.documents.add({});
    }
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
    {
        const CLxTargetStateSaver saver;
        layers.setCurrent(&layer);
    }
    {
        const CLxTargetStateSaver saver;
        layers.releaseBackground(layers.background());
        layers.setCurrent(&layer);
    }
    EXPECT_THAT(played,
        ElementsAre(
            playing("slct", "none", R"(["null","reference",[["property","BckL","Bckg"],["id","Dcmn",101]]])"),
            playing("slct", "none", R"(["null","reference",[["id","Lyr ",2],["id","Dcmn",101]]])")));
}

TEST_F(SaversTest, ChannelsComeBack)
{
    layer.write(host::typeID("targetChannels"), channels({ 2, 4 }));
    layer.write(host::typeID("visibleChannels"), channels({ 1, 3 }));
    editor.model.documents.current()->write('NmbO', 4);
    for (const HostID event : { 'slct', 'slct', 'Shw ', 'Shw ', 'Hd  ', 'Hd  ' })
        editor.prepare(event, {});
    {
        const CLxTargetStateSaver saver;
    }
    {
        const CLxTargetVisibilitySaver saver;
    }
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
    const auto nextName = [] { return "\"ScriptingTempSelectionSave-" + std::to_string(++number) + '"'; };
    const std::string selection = R"(["null","reference",[["property","Chnl","fsel"]]])";
    const std::string selectDocument =
        playing("slct", "errors", R"(["null","reference",[["id","Dcmn",101]]])");

    editor.prepareFailure('Dplc', 5);
    editor.prepare('setd', {});
    {
        const CLxSelectionSaver saver;
    }
    EXPECT_THAT(played,
        ElementsAre(playing("Dplc", "none", selection + R"(,["Nm  ","text",)" + nextName() + "]", 5),
            selectDocument, playing("setd", "none", selection + R"(,["T   ","enum",["Ordn","None"]])")));

    played.clear();
    for (const HostID event : { 'Dplc', 'setd', 'Dlt ' })
        editor.prepare(event, {});
    {
        const CLxSelectionSaver saver;
    }
    const std::string name = nextName();
    const std::string channel = R"("reference",[["name","Chnl",)" + name + "]]]";
    EXPECT_THAT(played,
        ElementsAre(playing("Dplc", "none", selection + R"(,["Nm  ","text",)" + name + "]"), selectDocument,
            playing("setd", "errors", selection + R"(,["T   ",)" + channel),
            playing("Dlt ", "errors", R"(["null",)" + channel)));
}

TEST_F(SaversTest, FilePreferencesComeBack)
{
    host::Application& application = editor.model.application;
    const auto before = application.read('FlSP');
    {
        const CLxFileSavePrefsSaver saver;
        application.write('FlSP',
            host::Object { 'FlSv', { { 'PrvQ', host::Enumerated { 'QurS', 'QurN' } }, { 'LwCs', false } } });
        EXPECT_NE(application.read('FlSP'), before);
    }
    EXPECT_EQ(application.read('FlSP'), before);
}
