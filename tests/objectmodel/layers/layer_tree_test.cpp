#include "objectmodel/layers/layer_tree.h"

#include "hostactions/layer_changes.h"
#include "objectmodel/layers/layer_target.h"
#include "tests/objectmodel/layers/layer_fixture.h"
#include <random>
#include <sstream>

namespace {

// Each layer with its place, and what is in it.
std::string describe(LayerTree& tree, uint32_t layerSetID = 0)
{
    std::ostringstream text;
    text << tree.countChildren(layerSetID, LayerFilter::ArtLayers) << '+'
         << tree.countChildren(layerSetID, LayerFilter::LayerSets) << '(';
    for (uint32_t place = 0; place < tree.countChildren(layerSetID, LayerFilter::Any); ++place) {
        const LayerTree::Entry& layer = *tree.childAt(place, layerSetID, LayerFilter::Any);
        EXPECT_EQ(tree.find(layer.key), &layer);
        EXPECT_EQ(layer.layerSetID, layerSetID);
        text << layer.key.layerId << ' ' << tree.positionOf(layer) << '-' << tree.bottomOf(layer) << " #"
             << tree.indexOf(layer);
        if (layer.section == LayerTree::Section::SetStart)
            text << describe(tree, layer.key.layerId);
        text << ", ";
    }
    return text.str() + ")";
}

}

// The tree that is kept by following the events is the editor's own, whatever plays them and in whatever
// number.
TEST_F(LayerTest, TreeFollowsEvents)
{
    constexpr uint32_t kFront = 102;
    std::minstd_rand random(1);
    const auto below = [&](std::size_t end) { return static_cast<uint32_t>(random() % end); };
    const host::LayerList& layers = editor.model.documents[1].layers();
    const auto layer = [&] { return LayerTarget({ kFront, layers[below(layers.size())].id() }); };
    const auto aimedAtLayer = [&] {
        return below(2) ? argumentsFor(layer()) : argumentsFor(CurrentTarget('Lyr '));
    };
    const std::pair<HostID, std::function<CLxHostDescriptor()>> events[] = {
        { 'Mk  ', [] { return argumentsFor(ClassTarget('Lyr ')); } },
        { 'Mk  ', [] { return argumentsFor(ClassTarget(TypeID("layerSection"))); } },
        { 'Dplc', aimedAtLayer },
        { 'Dlt ', aimedAtLayer },
        { 'slct', [&] { return argumentsFor(layer()); } },
        { 'move',
            [&] {
                CLxHostReference place;
                place.putIndex('Lyr ', below(layers.size() + 1));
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
    };
    layerChanges().addPixelEvent('GsnB');
    for (int round = 0; round < 1000; ++round) {
        for (uint32_t count = below(5) ? 1 : 3; count > 0; --count) {
            const auto& [event, argumentsOf] = events[below(std::size(events))];
            const CLxHostDescriptor arguments = argumentsOf();
            if (below(2))
                tryPlayEvent(event, arguments);
            else
                editor.play(
                    event, arguments.isEmpty() ? host::Descriptor() : host::valueOf(arguments.getHandle()));
        }
        if (!below(5))
            errorOf("activeDocument.activeLayer.kind = LayerKind.TEXT");
        LayerTree present(kFront);
        ASSERT_EQ(describe(LayerTree::of(kFront)), describe(present)) << "round " << round;
    }
}
