/*
 * Checks how a document's history is listed to scripts and how making a state active restores the
 * document. States are read from the document in front, since those of a document that is not
 * active raise an error. Scripts first build up a known history, and the checks then count on its
 * exact length and order.
 */
#include "tests/objectmodel/document_part_fixture.h"

using HistoryState = DocumentPartTest;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(HistoryState, TellsWhatWasDone)
{
    // Turning asks for a selection, which takes a step back on the way.
    run(R"(
        front.suspendHistory('Two layers', 'front.artLayers.add(); front.artLayers.add();'
            + 'selection.selectAll(); selection.rotate(10)');
        selection.deselect();
    )");
    // Changes the first state in the model itself, after the script has run. The snapshot entry
    // below still expects true for this state and false for the next.
    editor.model.activeDocument().history()[0].write('Auto', false);
    // Three states are the one there at the start, the suspended block as a single step, and the
    // deselection. The three layers are the background and the two added in the block.
    const std::pair<const char*, const char*> cases[] = {
        { "front.historyStates.length", "3" },
        { "front.artLayers.length", "3" },
        { "front.historyStates[1].name", "Two layers" },
        { "front.historyStates.getByName('Two layers') === front.historyStates[1]", "true" },
        { "[front.historyStates[0].snapshot, front.historyStates[1].snapshot].join()", "true,false" },
        { "front.historyStates[2] === front.activeHistoryState", "true" },
        { "front.historyStates[0] === front.activeHistoryBrushSource", "true" },
        { "front.historyStates[2].parent === front", "true" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;

    // The last entry leaves the other document active, which makes the states of front
    // unreachable, so an entry that needs front cannot follow it.
    const std::pair<const char*, const char*> errors[] = {
        { "front.historyStates[3]", "1302" },
        { "front.historyStates.getByName('two layers')", "1302" },
        { "back.historyStates.length", "8100" },
        { "var state = front.historyStates[0]; activeDocument = back; state.name", "8100" },
    };
    for (const auto& [script, code] : errors)
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
}

TEST_F(HistoryState, BringsTheDocumentBack)
{
    // The first state is taken after the naming, so it holds two layers, Kept on top, and three
    // channels. Flattening and adding a channel then give one layer and four channels. Nothing is
    // edited between the two moves, so the later state can still be reached.
    EXPECT_EQ(run(R"(
        front.artLayers.add().name = 'Kept';
        var before = front.activeHistoryState;
        front.activeLayer.name = 'Changed';
        front.flatten();
        front.channels.add();
        var after = front.activeHistoryState;

        function look() { return front.artLayers.length + front.activeLayer.name + front.channels.length; }
        var looks = [look()];
        front.activeHistoryState = before; looks.push(look());
        front.activeHistoryState = after; looks.push(look());
        looks.join();
    )"),
        "1Background4,2Kept3,1Background4");
}
