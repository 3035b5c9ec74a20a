/*
 * Plays events on a document and moves between the states that its history keeps. The document is
 * written out as text after each step, and going to a state has to bring back the very same text.
 * State 1 is the oldest one kept, a recorded step adds one state, a step after going back replaces
 * those that were ahead, and the number of states is limited. One test does this with random
 * steps; others cover changes that are no step, lost layers, preferences and the release of
 * deleted layers.
 */
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "tests/standins/host/suites.h"
#include <random>
#include <sstream>

using namespace host;

namespace {

struct HistoryTest : SuiteTest
{
    // Everything that an event may change.
    std::string look()
    {
        std::ostringstream text;
        // Writes the id of the current element first, or 0 for none, so that a state that returns
        // with another selection differs, too. It is generic because the four lists have different
        // types.
        const auto tell = [&text](const auto& elements) {
            text << (elements.current() ? elements.current()->id() : 0) << '\n';
            for (std::size_t i = 0; i < elements.size(); ++i)
                text << elements[i].readAll() << '\n';
        };
        Descriptor properties = document.readAll();
        // Left out of the comparison; KeepsWhatIsNoStep looks at this property by itself.
        properties.erase('IsDr');
        text << properties << '\n';
        tell(document.layers());
        tell(document.channels());
        tell(document.paths());
        tell(document.guides());
        return text.str();
    }

    // Counting by index starts at 1 here, so entry n of the looks kept by a test is state n + 1.
    HostResult goTo(ReferenceItem state)
    {
        return editor.play('slct', { { 'null', Reference { std::move(state) } } }).result;
    }

    // The order of these members matters: the document comes from the editor and the history from
    // the document, each initialised by the one before.
    Editor editor;
    Document& document = editor.model.documents.add({});
    History& history = document.history();
};

}

TEST_F(HistoryTest, GoesBackAndForward)
{
    const Reference layer { ReferenceItem::target('Lyr ') },
        selection { ReferenceItem::property('fsel', 'Chnl') };
    const Object opacity { 'Lyr ', { { 'Opct', UnitDouble { '#Prc', 30 } } } };
    // The order matters: the border and the path start from the selection made before them, and
    // moving and deleting need the layers made so far.
    const std::pair<HostID, Descriptor> steps[] = {
        { 'setd', { { 'null', layer }, { 'T   ', opacity } } }, // The background becomes a layer.
        { 'Mk  ', { { 'null', Reference { ReferenceItem::ofClass('Lyr ') } } } },
        { 'Mk  ', { { 'null', Reference { ReferenceItem::ofClass(typeID("layerSection")) } } } },
        { 'setd', { { 'null', selection }, { 'T   ', Enumerated { 'Ordn', 'Al  ' } } } },
        { 'Dplc', { { 'null', selection }, { 'Nm  ', u"Kept" } } },
        { 'Brdr', { { 'Wdth', UnitDouble { '#Pxl', 10 } } } },
        { 'Mk  ',
            { { 'null', Reference { ReferenceItem::ofClass('Path') } },
                { 'From', Reference { ReferenceItem::property('fsel', 'csel') } } } },
        { 'Fl  ', {} },
        { 'Dplc', { { 'null', layer } } },
        { 'move', { { 'null', layer }, { 'T   ', Reference { ReferenceItem::byIndex('Lyr ', 1) } } } },
        { 'Dlt ', { { 'null', layer } } },
        { 'CnvM', { { 'T   ', ClassID { 'CMYM' } } } },
        { 'Rtte',
            { { 'null', Reference { ReferenceItem::target('Dcmn') } },
                { 'Angl', UnitDouble { '#Ang', 90 } } } },
        { 'FltI', {} },
    };
    // Entry 0 is the new document, entry n the document after n steps.
    std::vector<std::string> looks { look() };
    for (const auto& [event, arguments] : steps) {
        const Outcome outcome = editor.play(event, arguments);
        EXPECT_EQ(outcome.result, 0) << displayName(event) << ' ' << outcome.answer;
        looks.push_back(look());
        // Each event has to add exactly one state, however many things it changes.
        EXPECT_EQ(history.size(), looks.size()) << displayName(event);
    }

    // Runs from 14 down to 0. The first round goes to the state that is current already, which has
    // to work as well.
    for (std::size_t state = looks.size(); state-- > 0;) {
        goTo(ReferenceItem::byIndex('HstS', state + 1));
        EXPECT_EQ(look(), looks[state]) << "back to " << state;
    }
    // Jumps over several steps at once: from 0 on to 4, on to 14, then back to 8.
    for (std::size_t state : { std::size_t { 4 }, looks.size() - 1, std::size_t { 8 } }) {
        goTo(ReferenceItem::byIndex('HstS', state + 1));
        EXPECT_EQ(look(), looks[state]) << "on to " << state;
    }

    // Another step in place of those that were taken back.
    editor.play('Fl  ');
    // Looks 0 to 8 are nine states. The six that were ahead are gone, and the new step makes ten.
    EXPECT_EQ(history.size(), 10u);
    EXPECT_EQ(goTo(ReferenceItem::byEnum('HstS', 'Ordn', 'Prvs')), 0);
    EXPECT_EQ(look(), looks[8]);
}

// Steps remember what they changed, even when it has gone without one.
TEST_F(HistoryTest, TakesBackWhatWasDoneToLostLayers)
{
    const Reference layer { ReferenceItem::target('Lyr ') };
    editor.play('Mk  ', { { 'null', Reference { ReferenceItem::ofClass('Lyr ') } } });
    editor.play('setd', { { 'null', layer }, { 'T   ', Object { 'Lyr ', { { 'Nm  ', u"Lost" } } } } });
    // Calls the model directly, so the recorded renaming now belongs to a layer that is no longer
    // in the list.
    document.layers().remove(*document.layers().current());
    editor.play('Fl  ');
    // The way back leads over the renaming and the making of the lost layer. Both have to cope
    // with its absence, and Background alone is left.
    EXPECT_EQ(goTo(ReferenceItem::byIndex('HstS', 1)), 0);
    EXPECT_EQ(document.layers().size(), 1u);
}

TEST_F(HistoryTest, KeepsWhatIsNoStep)
{
    editor.play('Fl  ');
    const Reference background { ReferenceItem::property('Bckg', 'BckL') };
    // Hiding adds no state, so the single step back below undoes the filling and leaves the layer
    // hidden.
    editor.play('Hd  ', { { 'null', List { { background } } } });
    EXPECT_EQ(document.read('IsDr'), Value(true));
    EXPECT_EQ(goTo(ReferenceItem::byEnum('HstS', 'Ordn', 'Prvs')), 0);
    EXPECT_EQ(document.layers()[0].read('Vsbl'), Value(false));
    EXPECT_EQ(document.read('IsDr'), Value(false));
    // Nothing comes before the first state, so going further back is refused.
    EXPECT_NE(goTo(ReferenceItem::byEnum('HstS', 'Ordn', 'Prvs')), 0);

    for (int i = 0; i < 100; ++i)
        editor.play('Fl  ');
    // The first state and 100 fillings would be 101 states; the limit without other preferences is
    // 50.
    EXPECT_EQ(history.size(), 50u);
}

TEST_F(HistoryTest, FollowsItsPreferences)
{
    const auto prefer = [&](Descriptor preferences) {
        const Reference group { ReferenceItem::property('HstP'), ReferenceItem::target('capp') };
        editor.play('setd', { { 'null', group }, { 'T   ', Object { 'CHsP', std::move(preferences) } } });
    };
    // The limit of 4 applies to the document that is open already. The other preference matters
    // when a document is made: the fixture's document is older and has its snapshot, the one added
    // below gets none.
    prefer({ { 'MxmS', 4 }, { 'SnpI', false } });
    const std::string before = look();
    for (int i = 0; i < 9; ++i)
        editor.play('Mk  ', { { 'null', Reference { ReferenceItem::ofClass('Lyr ') } } });
    // Nine layers make ten states, of which the snapshot and the last three stay.
    EXPECT_EQ(history.size(), 4u);
    // The snapshot at the beginning stays, and brings everything back.
    EXPECT_EQ(history[0].read('Auto'), Value(false));
    EXPECT_EQ(goTo(ReferenceItem::byIndex('HstS', 1)), 0);
    EXPECT_EQ(look(), before);
    EXPECT_EQ(goTo(ReferenceItem::byIndex('HstS', 2)), 0);
    // The oldest state behind the snapshot is the one after the seventh new layer, so there are
    // Background and 7 others.
    EXPECT_EQ(document.layers().size(), 8u);

    Document& other = editor.model.documents.add({});
    EXPECT_EQ(other.history()[0].read('Auto'), Value(true));
    for (int i = 0; i < 9; ++i)
        editor.play('Mk  ', { { 'null', Reference { ReferenceItem::ofClass('Lyr ') } } });
    EXPECT_EQ(goTo(ReferenceItem::byIndex('HstS', 1)), 0);
    // Without a snapshot the beginning is dropped like other states. The last four are those after
    // the sixth to the ninth layer, so the first of them has Background and 6 others.
    EXPECT_EQ(other.layers().size(), 7u);
}

// Whatever was done, and however often it was undone and redone, each state is what it was.
TEST_F(HistoryTest, KeepsEachStateAsItWas)
{
    // The seed is fixed, so a failure returns in the same round of the next run.
    std::minstd_rand random(1);
    // Gives 0 to end - 1, so end must not be 0.
    const auto below = [&](std::size_t end) { return static_cast<uint32_t>(random() % end); };
    const auto layer = [&] {
        return Value(Reference {
            ReferenceItem::byID('Lyr ', document.layers()[below(document.layers().size())].id()) });
    };
    const auto setLayer = [&](Descriptor values) {
        return Descriptor { { 'null', layer() }, { 'T   ', Object { 'Lyr ', std::move(values) } } };
    };
    const auto make = [](HostID classID) {
        return Descriptor { { 'null', Reference { ReferenceItem::ofClass(classID) } } };
    };
    // Functions and not finished events, because a layer or a place has to be drawn from what
    // exists at the moment of the call.
    const std::function<Outcome()> steps[] = {
        [&] { return editor.play('Mk  ', make('Lyr ')); },
        [&] { return editor.play('Mk  ', make(typeID("layerSection"))); },
        [&] {
            return editor.play('Dplc', { { 'null', layer() } });
        },
        [&] {
            return editor.play('Dlt ', { { 'null', layer() } });
        },
        [&] {
            // The size plus one lets the place be anything from 0 to the size itself, both ends
            // included.
            const auto place = ReferenceItem::byIndex('Lyr ', below(document.layers().size() + 1));
            return editor.play('move', { { 'null', layer() }, { 'T   ', Reference { place } } });
        },
        [&] {
            return editor.play('setd', setLayer({ { 'Nm  ', toUtf16(std::to_string(random())) } }));
        },
        [&] {
            return editor.play('setd', setLayer({ { 'Opct', UnitDouble { '#Prc', 1.0 * below(100) } } }));
        },
        [&] {
            return editor.play(
                'Mk  ', { { 'null', Reference { ReferenceItem::ofClass('BckL') } }, { 'Usng', layer() } });
        },
        [&] { return editor.play('Mrg2'); },
        [&] {
            return editor.play(typeID("countAdd"), { { typeID("x"), 1.0 * below(9) }, { typeID("y"), 2.0 } });
        },
        [&] {
            // The index runs from 0 to 8 whether or not there are that many, so refusals are part
            // of the game.
            return editor.play(
                typeID("countDelete"), { { typeID("itemIndex"), static_cast<int32_t>(below(9)) } });
        },
        [&] {
            return editor.play(
                'Dlt ', { { 'null', Reference { ReferenceItem::byIndex('Gd  ', below(9)) } } });
        },
        [&] {
            const Object guide { 'Gd  ',
                { { 'Pstn', UnitDouble { '#Pxl', 1.0 * below(99) } },
                    { 'Ornt', Enumerated { 'Ornt', 'Vrtc' } } } };
            Descriptor arguments = make('Gd  ');
            arguments.put('Nw  ', guide);
            return editor.play(typeID("newGuide"), std::move(arguments));
        },
    };

    std::vector<std::string> looks { look() };
    // The looks mirror the history in length and order, and this is the index of the state that
    // the document is in.
    std::size_t current = 0;
    for (int round = 0; round < 1500; ++round) {
        // About one round in eight goes to a random state, back or ahead. A difference ends the
        // test at once, because later rounds would build on it.
        if (below(8) == 0) {
            current = below(looks.size());
            EXPECT_EQ(goTo(ReferenceItem::byIndex('HstS', current + 1)), 0);
            ASSERT_EQ(look(), looks[current]) << "round " << round << ", state " << current;
            continue;
        }
        // Several steps may become one.
        const uint32_t before = history.suspend();
        // One round in ten, on average, plays five steps, which are to end up as a single state;
        // the others play one.
        const std::size_t wanted = below(10) ? 1 : 5;
        for (std::size_t step = 0; step < wanted; ++step) {
            const std::string former = look();
            // A refused event must leave the document as it was, also while the history is
            // suspended.
            if (steps[below(std::size(steps))]().result != 0) {
                ASSERT_EQ(look(), former) << "round " << round;
            }
        }
        // The events that go back to the step end there, too, when they are played without it.
        const uint32_t last = history.current()->id();
        // Turns what was recorded since that id into one state. Its id has to be that of the last
        // step, so that an id read before stays good.
        history.resume(before, u"Step");
        ASSERT_EQ(history.current()->id(), last);
        // No step came about, so there is nothing to add, and the states ahead stay within reach.
        if (last == before)
            continue;
        // Drops the looks ahead of the current state, as the history does with its states when a
        // new step is made.
        looks.resize(current + 1);
        looks.push_back(look());
        // The snapshot at the beginning stays.
        if (looks.size() > 50)
            looks.erase(looks.begin() + 1);
        current = looks.size() - 1;
        ASSERT_EQ(history.size(), looks.size());
    }
}

TEST_F(HistoryTest, LetsGoOfWhatCannotComeBack)
{
    editor.play('Mk  ', { { 'null', Reference { ReferenceItem::ofClass('Lyr ') } } });
    // A weak pointer does not keep the layer alive, so it shows whether something else does.
    const auto layer = document.layers().current()->weak_from_this();
    editor.play('Dlt ', { { 'null', Reference { ReferenceItem::target('Lyr ') } } });
    // Deleted from the document, the layer lives on in the history, which may have to bring it
    // back.
    EXPECT_FALSE(layer.expired());
    // The beginning, the making, the deletion and 50 fillings are 53 states. The limit of 50 drops
    // the three behind the snapshot, among them the only one in which the layer exists.
    for (int i = 0; i < 50; ++i)
        editor.play('Fl  ');
    EXPECT_TRUE(layer.expired());
}
