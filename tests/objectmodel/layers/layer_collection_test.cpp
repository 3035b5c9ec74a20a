/*
 * Checks the collections of layers that a document and a layer set offer: looking up by position
 * and name, adding, and removing one or all. Most tests go through scripts. The last two call the
 * object model directly, to reach the removal that collections offer to COM clients and the
 * functions that find the editor's layers. The tree A S(C D) B Background is the starting point,
 * and a collection lists only the direct children of its owner, filtered by their type.
 */
#include "objectmodel/layers/layer_collection.h"

#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layers.h"
#include "objectmodel/layers/layer.h"
#include "objectmodel/layers/layer_walkers.h"
#include "tests/objectmodel/layers/layer_fixture.h"

using LayerCollection = LayerTest;
using host::Reference;
using host::ReferenceItem;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(LayerCollection, ListsTheDirectChildren)
{
    // The four layers of the document are three art layers, the background among them, and one
    // set. C and D count only in S. When two have the same name, the upper one is found.
    const std::pair<const char*, const char*> cases[] = {
        { "[front.layers.length, front.artLayers.length, front.layerSets.length]", "4,3,1" },
        { "[S.layers.length, S.artLayers.length, S.layerSets.length]", "2,2,0" },
        { "[front.artLayers[1].name, front.artLayers[2].name, front.layerSets[0].name]", "B,Background,S" },
        { "[front.layers.getByName('B') === B, front.artLayers.B === B, S.artLayers.getByName('D') === D]",
            "true,true,true" },
        { "[front.layers.parent === front, S.artLayers.parent === S, front.layers.typename]",
            "true,true,Layers" },
        // The upper one of two.
        { "B.name = 'A'; front.layers.getByName('A') === A", "true" },
    };
    for (const auto& [script, expected] : cases) {
        EXPECT_EQ(run(script), expected) << script;
        // The last row renames B, so the document is put back before the lookups below.
        goBack();
    }

    // None of these exists: position 4 is one past the end, C lies within S, names are compared
    // with their case, A is no set, and S holds no sets.
    for (const char* script : { "front.layers[4]", "front.layers.getByName('C')",
             "front.layers.getByName('b')", "front.layerSets.getByName('A')", "S.layerSets[0]" })
        EXPECT_THAT(errorOf(script), StartsWith("1302: ")) << script;
    EXPECT_EQ(errorOf("front.layers.add()"),
        "1302: No such element\n- artLayers.add() makes a layer, and layerSets.add() a group");
}

TEST_F(LayerCollection, MakesElementsAtTheTop)
{
    // A layer is made first and then moved into the set by a second event, which gives the place
    // as an index in the document.
    EXPECT_THAT(eventsOf("S.artLayers.add()"),
        ElementsAre(
            R"({"play":"Mk  ","dialogs":"errors","arguments":[["null","reference",[["class","Lyr "]]],["below","boolean",false]],"result":0})",
            R"({"play":"move","dialogs":"errors","arguments":[["null","reference",[["id","Lyr ",8],["id","Dcmn",102]]],["T   ","reference",[["index","Lyr ",5],["id","Dcmn",102]]]],"result":0})"));
    // Although D within S is active, the new set goes to the top of the document, whose collection
    // made it. Layer 5 is from the script before and stands first in S.
    EXPECT_EQ(run("front.activeLayer = D; var layer = front.layerSets.add();"
                  "[tree(front), layer === front.activeLayer].join()"),
        "Group 2() A S(Layer 5 C D) B Background,true");
    log();
    EXPECT_THAT(errorOf("back.artLayers.add()"), StartsWith("8100: "));
    EXPECT_THAT(log(), IsEmpty());

    editor.prepare('Mk  ', {}); // Nothing is made, and the current layer is an art layer.
    // The layer that is current after the event is B, which is no set, so add() gives null and not
    // an object for B.
    EXPECT_EQ(run("front.activeLayer = B; front.layerSets.add()"), "null");
}

TEST_F(LayerCollection, RemovesAll)
{
    // All layers of a document cannot be removed at once, and this is refused before any event is
    // sent.
    EXPECT_THAT(errorOf("front.layers.removeAll()"), StartsWith("8189: "));
    EXPECT_THAT(log(), IsEmpty());
    // An emptied set stays in the document.
    EXPECT_EQ(run("S.layers.removeAll(); tree(front)"), "A S() B Background");
    // The filter by type protects S here, while the background goes with the other art layers.
    EXPECT_EQ(run("front.artLayers.removeAll(); tree(front)"), "S()");
}

// COM clients remove an element through its collection.
TEST_F(LayerCollection, RemovesOne)
{
    const LiveRef<CLxDocument> front = CLxDocument::getOrCreate(102);
    const LiveRef<CLxLayerCollection> artLayers = CLxArtLayers::forDocument(*front);
    // Returns the error number of the call, 0 for success, since no script is there to catch an
    // error.
    const auto remove = [&](const VxCore::Variant& item) {
        VxCore::Variant result;
        return artLayers->call('delo', { item }, result, nullptr);
    };
    EXPECT_EQ(remove({}), 1242);
    EXPECT_EQ(remove(nullptr), 1220);
    // S is a layer but no art layer, and gets the same number as a missing argument.
    EXPECT_EQ(remove(CLxLayer::proxyForLayer(102, false, layer("S").id())), 1242);
    // D is removed although it lies within S and is no direct child of the document.
    EXPECT_EQ(remove(CLxLayer::proxyForLayer(102, false, layer("D").id())), 0);
    EXPECT_EQ(run("tree(front)"), "A S(C) B Background");
}

// The list of layers is read anew when it has changed, whatever changed it.
TEST_F(LayerCollection, SeesWhatOthersChange)
{
    // Only the document is given, so this stands for its top level and not for a set.
    const CLxLayerCollectionInfo top { 102 };
    const auto nameAt = [&](uint32_t position) {
        return CLxActionUtils().getString(*getHostLayerAt(top, LayerFilter::Any, position), 'Nm  ').toUtf8();
    };
    const auto play = [&](HostID event, host::Descriptor arguments) {
        EXPECT_EQ(editor.play(event, std::move(arguments)).result, 0);
    };
    const Reference current { ReferenceItem::target('Lyr ') };

    // Reading before each change matters: it makes sure that a list exists which the change has to
    // outdate.
    EXPECT_EQ(nameAt(0), "A");
    // A is the current layer and moves down by one, which leaves S on top. The script objects take
    // no part in this.
    play('move', { { 'null', current }, { 'T   ', Reference { ReferenceItem::byIndex('Lyr ', 1) } } });
    EXPECT_EQ(nameAt(0), "S");
    play('Dlt ', { { 'null', current } });
    // Deleting the current layer A leaves S, B and Background.
    EXPECT_EQ(countHostLayers(top, LayerFilter::Any), 3u);

    EXPECT_TRUE(getHostLayerByName(top, LayerFilter::Any, "B"));
    play('setd',
        { { 'null', Reference { ReferenceItem::byID('Lyr ', layer("B").id()) } },
            { 'T   ', host::Object { 'Lyr ', { { 'Nm  ', u"New" } } } } });
    // A name that was found a moment ago must not be found from an old list after the renaming.
    EXPECT_THROW(getHostLayerByName(top, LayerFilter::Any, "B"), VxCore::Error);
    EXPECT_TRUE(getHostLayerByName(top, LayerFilter::Any, "New"));
}
