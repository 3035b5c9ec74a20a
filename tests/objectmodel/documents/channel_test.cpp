/*
 * Runs scripts on channels and checks their answers, the events they play and the errors they
 * raise. The channel at index 3 is one that the tests add behind the three components, because a
 * component refuses a new name and has neither opacity nor color to read. Adding, renaming and
 * duplicating are refused in a document that is not active, so a test that needs an added channel
 * in both switches activeDocument in between. The documents keep their state from script to script
 * within a test, so the order of the statements matters.
 */
#include "tests/objectmodel/document_part_fixture.h"

using Channel = DocumentPartTest;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(Channel, TellsWhatItIs)
{
    // The new channel comes fourth and becomes the only active one of its document, while the
    // three components of the other document stay active.
    run("front.channels.add()");
    const std::pair<const char*, const char*> cases[] = {
        { "front.channels.length", "4" },
        { "back.channels.length", "3" },
        { "front.channels[0].name", "Red" },
        { "front.channels[0].kind", "ChannelType.COMPONENT" },
        { "front.channels[3].kind", "ChannelType.MASKEDAREA" },
        { "front.channels[3].opacity", "50" },
        { "front.channels[3].color.rgb.hexValue", "FF0000" },
        { "front.channels[3].histogram.length", "256" },
        { "front.channels['Alpha 1'] === front.channels[3]", "true" },
        { "front.channels[3].parent === front", "true" },
        { "String(front.channels[2])", "[Channel Blue]" },
        { "front.activeChannels.join()", "[Channel Alpha 1]" },
        { "back.activeChannels.length", "3" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;

    // In a document that is not active as well.
    run("front.channels[3].name = 'Mask'; activeDocument = back; back.channels.add()");
    EXPECT_EQ(
        run("[front.channels[3].name, back.channels[3].name, front.channels[3] == back.channels[3]].join()"),
        "Mask,Alpha 1,false");
}

TEST_F(Channel, IsCurrentWhileItChanges)
{
    // The two active channels leave out the one to be changed, so a change has to select its
    // channel first and restore both others afterwards.
    run("front.channels.add(); front.activeChannels = [front.channels[0], front.channels[2]]");
    // Events count channels from 1: channels[3] is 4 here, and the channels 0 and 2 are restored
    // as 1 and 3. The second of them needs Extd, or it would replace the first instead of joining
    // it.
    const auto select = [](int index, const char* more = "") {
        return R"(slct [["null","reference",[["index","Chnl",)" + std::to_string(index) + "]]]" + more + "]";
    };
    const auto set = [](const std::string& channelClass, const std::string& values) {
        return R"(setd [["null","reference",[["enum","Chnl","Ordn","Trgt"]]],["T   ","object",[")"
            + channelClass + R"(",[)" + values + "]]]]";
    };
    // A case starts from what the one before it left. The kind turns to SPOTCOLOR before the color
    // is set, so that event has the class SCch too, and it repeats red 255 and blue 0 from the
    // color FF0000 of a new channel.
    const struct
    {
        const char* script;
        const char* channelClass;
        const char* values;
    } cases[] = {
        { "name = 'Mask'", "Chnl", R"(["Nm  ","text","Mask"])" },
        { "opacity = 25", "Chnl", R"(["Opct","unit",["#Prc",25]])" },
        { "kind = ChannelType.SELECTEDAREA", "Chnl", R"(["ClrI","enum",["MskI","SlcA"]])" },
        { "kind = ChannelType.SPOTCOLOR", "SCch", "" },
        { "color.rgb.green = 40", "SCch",
            R"(["Clr ","object",["RGBC",[["Rd  ","double",255],["Grn ","double",40],["Bl  ","double",0]]]])" },
    };
    for (const auto& [script, channelClass, values] : cases) {
        EXPECT_THAT(eventsOf("front.channels[3]." + std::string(script)),
            ElementsAre(
                select(4), set(channelClass, values), select(1), select(3, R"(,["Extd","boolean",true])")))
            << script;
    }
    EXPECT_EQ(run("var c = front.channels[3]; [c.name, c.opacity, c.kind].join()"),
        "Mask,25,ChannelType.SPOTCOLOR");

    // This event names its channel itself, so nothing is selected before or after it. The kind
    // below is the one that the channel has already, which plays nothing.
    EXPECT_THAT(eventsOf("front.channels[3].visible = false"),
        ElementsAre(R"(Hd   [["null","list",[["reference",[["index","Chnl",4]]]]]])"));
    EXPECT_THAT(eventsOf("front.channels[3].kind = ChannelType.SPOTCOLOR"), IsEmpty());

    // The failure comes when the channel has already been selected, so this shows that the former
    // channels are restored on the way out of an error as well.
    editor.prepareFailure('setd', 5);
    EXPECT_THAT(errorOf("front.channels[3].name = 'Other'"), StartsWith("8800: "));
    EXPECT_EQ(run("front.activeChannels.join()"), "[Channel Red],[Channel Blue]");
}

TEST_F(Channel, RefusesWhatItCannotDo)
{
    run("front.channels.add(); activeDocument = back; back.channels.add(); activeDocument = front");
    const std::pair<const char*, const char*> cases[] = {
        { "front.channels[0].name = 'Rouge'", "8450" },
        { "front.channels[0].opacity", "8450" },
        { "front.channels[0].color", "8450" },
        { "front.channels[3].merge()", "8452" },
        { "front.channels[3].visible = false; front.channels[3].histogram", "8453" },
        { "back.channels[3].name = 'Mask'", "8100" },
        { "back.channels[3].duplicate()", "8100" },
        { "back.channels.add()", "8100" },
        { "front.channels[3].name = undefined", "1238" },
        { "front.channels[3].opacity = undefined", "1224" },
        { "front.channels[3].visible = 'no'", "1228" },
        { "front.channels[3].kind = 1", "1226" },
        { "front.channels[3].kind = SelectionType.EXTEND", "1227" },
        { "front.channels[3].color = 'red'", "1225" },
        { "front.channels[3].color = front", "1200" },
        { "front.channels[4]", "1302" },
        { "front.channels.getByName('red')", "1302" },
    };
    for (const auto& [script, code] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
}

TEST_F(Channel, GoesAwayAndComesAnew)
{
    EXPECT_THAT(eventsOf("front.channels.removeAll()"), IsEmpty());
    EXPECT_EQ(run(R"(
        var first = front.channels.add(), copy = first.duplicate(null), elsewhere = first.duplicate(back);
        var names = [first.name, copy.name, elsewhere.name, copy.parent.name, elsewhere.parent.name].join();
        copy.remove();
        names + ',' + copy.kind + ',' + front.channels.length;
    )"),
        "Alpha 1,Alpha 2,Alpha 1,Front,Back,ChannelType.COMPONENT,4");
    // A removed channel is treated like a component: above, its kind is COMPONENT, and here a new
    // name gets the same 8450 as renaming Red does.
    EXPECT_THAT(errorOf("var c = front.channels[3]; c.remove(); c.name = 'Gone'"), StartsWith("8450: "));
    EXPECT_EQ(run(R"(
        var spot = front.channels.add(); spot.kind = ChannelType.SPOTCOLOR; spot.merge();
        front.channels.add(); front.channels.add(); front.channels.removeAll(); front.channels.length
    )"),
        "3");
    // The loop has no other end than the error, so removing the components one after the other
    // must be refused at some point.
    EXPECT_THAT(errorOf("while (true) front.channels[0].remove()"), StartsWith("8454: "));
}
