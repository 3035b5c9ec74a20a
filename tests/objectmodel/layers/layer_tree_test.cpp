/*
 * Compares two ways to get the layers of a document: the tree that LayerTree::of() keeps up to
 * date by following events, and one that is built afresh. Random events are played on two open
 * documents, and now and then both trees are written out as text by describe() and have to be
 * equal. Besides building the text, describe() checks that a tree agrees with itself.
 */
#include "objectmodel/layers/layer_tree.h"

#include "hostactions/layer_changes.h"
#include "objectmodel/layers/layer_target.h"
#include "tests/objectmodel/layers/layer_fixture.h"
#include <random>
#include <sstream>

namespace {

// Each layer with its place, which one is found by its name, and what is in it.
std::string describe(LayerTree& tree, uint32_t layerSetID = 0)
{
    std::ostringstream text;
    // Counts come first, art layers and then sets: for S(C D) the text begins with "2+0(".
    text << tree.countChildren(layerSetID, LayerFilter::ArtLayers) << '+'
         << tree.countChildren(layerSetID, LayerFilter::LayerSets) << '(';
    for (uint32_t place = 0; place < tree.countChildren(layerSetID, LayerFilter::Any); ++place) {
        const LayerTree::Entry& layer = *tree.childAt(place, layerSetID, LayerFilter::Any);
        // Looking up the key has to lead to this very entry, not to an equal one, so the addresses
        // are compared.
        EXPECT_EQ(tree.find(layer.key), &layer);
        EXPECT_EQ(layer.layerSetID, layerSetID);
        // The name is asked from the editor and not taken from the tree. Looking it up again may
        // lead to another place, as several layers can have the same name; which one is found
        // belongs to the text, with 0 for none.
        const VxCore::String name = CLxActionUtils().getString(LayerTarget(layer.key), 'Nm  ');
        const LayerTree::Entry* const named = tree.childNamed(name, layerSetID, LayerFilter::Any);
        text << layer.key.layerId << ' ' << tree.positionOf(layer) << '-' << tree.bottomOf(layer) << " #"
             << tree.indexOf(layer) << ' ' << name.toUtf8() << '=' << (named ? tree.positionOf(*named) : 0);
        // Goes down into the set, whose id is the parent id of its layers. The default 0 stands
        // for the top level.
        if (layer.section == LayerTree::Section::SetStart)
            text << describe(tree, layer.key.layerId);
        text << ", ";
    }
    return text.str() + ")";
}

}

TEST_F(LayerTest, BackgroundOfAFlattenedImageHasItsOwnName)
{
    // The background is renamed while the image is flattened, and getByName('Sky') is there just
    // to fail the script if that name is not found. After a colour channel is removed, the layer
    // has to be found as "Background" again.
    EXPECT_EQ(run("front.flatten(); front.backgroundLayer.name = 'Sky'; front.layers.getByName('Sky');"
                  "front.channels[0].remove(); front.layers.getByName('Background').name"),
        "Background");
}

// The trees that are kept by following the events are the editor's own, whatever plays them, in whatever
// number and for whichever document.
TEST_F(LayerTest, TreesFollowEvents)
{
    constexpr uint32_t kDocuments[] = { 101, 102 };
    // A fixed seed gives the same sequence in every run, so a failing round can be repeated.
    // Adding or reordering events changes what all later rounds do.
    std::minstd_rand random(1);
    const auto below = [&](std::size_t end) { return static_cast<uint32_t>(random() % end); };
    // Picks a layer from either document, so events also concern the one that is not active.
    const auto layer = [&] {
        const uint32_t document = below(std::size(kDocuments));
        const host::LayerList& layers = editor.model.documents[document].layers();
        return LayerTarget({ kDocuments[document], layers[below(layers.size())].id() });
    };
    // Half of the events name a layer by its ids and half mean the current one, as both forms have
    // to be followed.
    const auto aimedAtLayer = [&] {
        return below(2) ? argumentsFor(layer()) : argumentsFor(CurrentTarget('Lyr '));
    };
    // Many of these cannot work in every state, for example merging when there is just one layer.
    // That is intended: a refused event must leave the kept tree right as well. Entries listed
    // with the same event differ in their arguments, which decide what the event does to the
    // layers.
    const std::pair<HostID, std::function<CLxHostDescriptor()>> events[] = {
        { 'Mk  ', [] { return argumentsFor(ClassTarget('Lyr ')); } },
        { 'Mk  ', [] { return argumentsFor(ClassTarget(TypeID("layerSection"))); } },
        { 'Dplc', aimedAtLayer },
        { 'Dlt ', aimedAtLayer },
        { 'slct', [&] { return argumentsFor(layer()); } },
        { 'move',
            [&] {
                CLxHostReference place;
                // One more than the number of layers, so that the place above the topmost one can
                // come up too.
                place.putIndex('Lyr ', below(editor.model.activeDocument().layers().size() + 1));
                CLxHostDescriptor arguments = aimedAtLayer();
                arguments.putReference('T   ', place);
                return arguments;
            } },
        { 'Mrg2', [] { return CLxHostDescriptor(); } },
        { 'GsnB', [] { return CLxHostDescriptor(); } },
        { 'GrpL', [] { return CLxHostDescriptor(); } },
        { 'Dlt ', [] { return CLxHostDescriptor(); } },
        { 'Trnf', [] { return argumentsFor(CurrentTarget('Lyr ')); } },
        { 'setd',
            [] {
                CLxHostDescriptor everything = argumentsFor(SelectionTarget());
                everything.putEnumerated('T   ', 'Ordn', 'Al  ');
                return everything;
            } },
        { 'slct',
            [] {
                // Goes one step back in the history, which can bring back removed layers or undo
                // several kinds of change at once.
                CLxHostReference stepBefore;
                stepBefore.putOffset('HstS', -1);
                CLxHostDescriptor arguments;
                arguments.putReference('null', stepBefore);
                return arguments;
            } },
        { 'Mk  ',
            [] {
                CLxHostDescriptor arguments = argumentsFor(ClassTarget('TxLr'));
                arguments.putObject('Usng', 'TxLr', {});
                return arguments;
            } },
        { 'Mk  ',
            [] {
                CLxHostDescriptor arguments = argumentsFor(ClassTarget('BckL'));
                arguments.putReference('Usng', referenceTo(CurrentTarget('Lyr ')));
                return arguments;
            } },
        { 'setd',
            [&] {
                CLxHostDescriptor values, arguments = aimedAtLayer();
                // Two names for all layers make sure that equal names come up often, which is what
                // the lookup by name in describe() needs.
                values.putString('Nm  ', below(2) ? "Sky" : "Sea");
                arguments.putObject('T   ', 'Lyr ', values);
                return arguments;
            } },
        { 'slct', [&] { return argumentsFor(DocumentTarget(kDocuments[below(2)])); } },
        // So that a flattened image can have layers again.
        { 'CnvM',
            [] {
                CLxHostDescriptor arguments;
                arguments.putClass('T   ', 'RGBM');
                return arguments;
            } },
    };
    // Three ways to lose the layers. They are kept apart from the other events and chosen once in
    // 20 times, since a flattened image leaves little for the next events to change.
    const std::pair<HostID, std::function<CLxHostDescriptor()>> flattening[] = {
        { 'Dlt ',
            [] {
                CLxHostReference channel;
                channel.putIndex('Chnl', 1);
                return argumentsFor(channel);
            } },
        { 'setd',
            [] {
                CLxHostDescriptor values, arguments = argumentsFor(CurrentTarget('Dcmn'));
                values.putClass('Md  ', 'MltC');
                arguments.putObject('T   ', 'Dcmn', values);
                return arguments;
            } },
        { 'FltI', [] { return CLxHostDescriptor(); } },
    };
    layerChanges().addPixelEvent('GsnB');
    for (int round = 0; round < 1000; ++round) {
        // Four rounds in five play one event, the fifth plays three in a row, so that the tree
        // also has to catch up with several changes at once.
        for (uint32_t count = below(5) ? 1 : 3; count > 0; --count) {
            const auto& [event, argumentsOf] =
                below(20) ? events[below(std::size(events))] : flattening[below(std::size(flattening))];
            const CLxHostDescriptor arguments = argumentsOf();
            // Half of the events go straight to the editor, as if something other than this
            // program's own code had played them. The kept tree must not depend on who plays an
            // event.
            if (below(2))
                tryPlayEvent(event, arguments);
            else
                editor.play(
                    event, arguments.isEmpty() ? host::Descriptor() : host::valueOf(arguments.getHandle()));
        }
        // In one round of five a script changes the layer as well. errorOf() catches the error if
        // the current layer does not allow it.
        if (!below(5))
            errorOf("activeDocument.activeLayer.kind = LayerKind.TEXT");
        // Checks no, one or two documents, so a kept tree may go unread for some rounds and then
        // has to be right after all that happened in between.
        for (uint32_t count = below(3); count > 0; --count) {
            const uint32_t document = kDocuments[below(std::size(kDocuments))];
            LayerTree present(document);
            // Stops at the first difference, since later rounds would merely repeat it, and names
            // the round in which it was found.
            ASSERT_EQ(describe(LayerTree::of(document)), describe(present)) << "round " << round;
        }
    }
}
