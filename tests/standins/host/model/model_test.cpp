/*
 * Plays events on an Editor and reads properties back through references, to pin down what the
 * model answers. One helper builds the reference for a reading, another wraps a target and its
 * arguments into an event. The tests go through the application, documents, layers, guides, texts
 * and comps, with values that change form between writing and reading, and events that have to be
 * refused. State carries over within a test: what one event leaves current or active is the target
 * of the next.
 */
#include "standins/host/editor.h"
#include "standins/host/model/type_ids.h"
#include "tests/standins/host/suites.h"

using namespace host;
using testing::ElementsAre;

namespace {

class ModelTest : public SuiteTest
{
protected:
    // The value that a plug-in reads, or an integer 0 when there is none.
    Value read(HostID key, ReferenceItem thing, std::optional<ReferenceItem> container = {})
    {
        // Goes from the inside out: the property, the thing that has it, then its container. A
        // layer without a container is looked for in the active document.
        Reference reference { ReferenceItem::property(key), std::move(thing) };
        if (container)
            reference.push_back(*std::move(container));
        const Outcome outcome = editor.get(reference);
        // A thing that does not exist fails the test here, while a property that the thing lacks
        // merely leaves its key out of a good answer.
        EXPECT_EQ(outcome.result, 0);
        const Value* value = outcome.answer.find(key);
        return value ? *value : Value(0);
    }

    HostResult play(HostID event, Reference target, Descriptor others = {})
    {
        // Events look under this key for what they act on; the rest of the arguments is put beside
        // it.
        Descriptor arguments { { 'null', std::move(target) } };
        arguments.merge(others);
        return editor.play(event, std::move(arguments)).result;
    }

    HostResult setLayer(Descriptor properties)
    {
        return play('setd', { ReferenceItem::target('Lyr ') },
            { { 'T   ', Object { 'Lyr ', std::move(properties) } } });
    }

    // From the bottom, as plug-ins walk them.
    std::vector<std::u16string> layerNames()
    {
        std::vector<std::u16string> names;
        // The count leaves out the background, and index 1 is the first layer above it. Background
        // and Layer 1 therefore give just Layer 1. Without a background the lowest layer has index
        // 1.
        const int count = read('NmbL', ReferenceItem::target('Dcmn')).as<int32_t>();
        for (int index = 1; index <= count; ++index)
            names.push_back(read('Nm  ', ReferenceItem::byIndex('Lyr ', index)).as<std::u16string>());
        return names;
    }

    Editor editor;
};

// Stands for whichever layer is current at the time of use, so it means different layers in the
// course of a test.
const ReferenceItem kCurrentLayer = ReferenceItem::target('Lyr ');
const ReferenceItem kBackground = ReferenceItem::property('Bckg', 'BckL');

}

TEST_F(ModelTest, AnswersForTheApplication)
{
    const ReferenceItem application = ReferenceItem::target('capp');
    EXPECT_EQ(read(typeID("limited"), application), Value(false));
    EXPECT_EQ(read('HstV', application).as<Object>().classID, 'Vrsn');
    EXPECT_EQ(read('NmbD', ReferenceItem::ofClass('capp')), Value(0));
    EXPECT_TRUE(read('Path', application).as<Alias>().path.starts_with(u"Z:\\"));
    // An unknown property is no failure of the event; the answer simply lacks it.
    EXPECT_FALSE(editor.get({ ReferenceItem::property('none'), application }).answer.has('none'));

    const Descriptor fonts = read(typeID("fontList"), application).as<Object>().descriptor;
    const auto& names = fonts.get<List>(typeID("fontPostScriptName")).items;
    // The lists run side by side: the same place in each is about the same font. If the name is
    // not found, this is the size of the list, and at() throws below.
    const auto bold = std::ranges::find(names, Value(u"DejaVuSans-Bold")) - names.begin();
    EXPECT_EQ(fonts.get<List>(typeID("fontStyleName")).items.at(bold), Value(u"Bold"));

    play('slct', { ReferenceItem::ofClass(typeID("pencilTool")) });
    // The selected tool is told by the type of the enumeration, not by its value.
    EXPECT_EQ(read('Tool', application).as<Enumerated>().type, typeID("pencilTool"));
    EXPECT_EQ(read(typeID("toolSupportsBrushes"), application), Value(true));
}

TEST_F(ModelTest, ChangesOnlyTheKeysSent)
{
    const ReferenceItem application = ReferenceItem::target('capp');
    // Sends one key of the preferences. The other one looked at below was not sent and has to be
    // there still, so the object is merged into the stored one.
    play('setd', { ReferenceItem::property('FlSP'), application },
        { { 'T   ', Object { 'FlSv', { { 'LwCs', false } } } } });
    const Value preferences = read('FlSP', application);
    EXPECT_EQ(preferences.as<Object>().descriptor.at('LwCs'), Value(false));
    EXPECT_TRUE(preferences.as<Object>().descriptor.has('PrvQ'));

    // A colour of another model replaces the former one, keys and all.
    const Object gray { 'Grsc', { { 'Gry ', 50.0 } } };
    play('setd', { ReferenceItem::property('FrgC', 'Clr ') }, { { 'T   ', gray } });
    EXPECT_EQ(read('FrgC', application), Value(gray));
}

TEST_F(ModelTest, OpensDocuments)
{
    const ReferenceItem active = ReferenceItem::target('Dcmn');
    // No document is open yet, so there is no active one to ask.
    EXPECT_NE(editor.get({ ReferenceItem::property('DocI'), active }).result, 0);

    // The mode is sent as a class and comes back as an enumeration with a different value.
    editor.play(
        'Mk  ', { { 'Nw  ', Object { 'Dcmn', { { 'Nm  ', u"First" }, { 'Md  ', ClassID { 'CMYM' } } } } } });
    // A transparent filling gives a document whose only layer is no background.
    editor.play('Mk  ', { { 'Nw  ', Object { 'Dcmn', { { 'Fl  ', Enumerated { 'Fl  ', 'Trns' } } } } } });
    EXPECT_EQ(read('NmbD', ReferenceItem::ofClass('capp')), Value(2));
    EXPECT_EQ(read(typeID("hasBackgroundLayer"), active), Value(false));

    // Documents count from 1 in the order in which they were made. The newest one is active until
    // the first is selected below.
    const ReferenceItem first = ReferenceItem::byIndex('Dcmn', 1);
    EXPECT_EQ(read('Ttl ', first), Value(u"First"));
    EXPECT_EQ(read('Md  ', first), Value(Enumerated { 'ClrS', 'ECMY' }));
    EXPECT_EQ(play('slct', { first }), 0);
    EXPECT_EQ(read('DocI', active), read('DocI', first));
    EXPECT_NE(play('slct', { ReferenceItem::byID('Dcmn', 999) }), 0);
}

TEST_F(ModelTest, MakesLayersAboveTheCurrentOne)
{
    editor.model.documents.add({});
    const Reference newGroup { ReferenceItem::ofClass(typeID("layerSection")) };
    const Reference newLayer { ReferenceItem::ofClass('Lyr ') };
    play('Mk  ', newLayer);
    play('Mk  ', newGroup);
    // Group 1 is current, and below means below the whole group: the layer goes under the end of
    // the group, not between its end and its start.
    play('Mk  ', newLayer, { { typeID("below"), true } });
    EXPECT_THAT(layerNames(), ElementsAre(u"Layer 1", u"Layer 2", u"Group end", u"Group 1"));
    EXPECT_EQ(read('Nm  ', kCurrentLayer), Value(u"Layer 2"));
    // This number includes the background: Background is 1, Layer 1 is 2 and Layer 2 is 3,
    // although a reference finds Layer 2 at index 2.
    EXPECT_EQ(read('ItmI', kCurrentLayer), Value(3));
    EXPECT_EQ(read('Nm  ', kBackground), Value(u"Background"));

    const auto section = [&](int index) {
        return read(typeID("layerSection"), ReferenceItem::byIndex('Lyr ', index)).as<Enumerated>().value;
    };
    EXPECT_EQ(section(1), typeID("layerSectionContent"));
    EXPECT_EQ(section(3), typeID("layerSectionEnd"));
    EXPECT_EQ(section(4), typeID("layerSectionStart"));
    // The end of a group has an index and a name like a layer, but it cannot be selected.
    EXPECT_NE(play('slct', { ReferenceItem::byIndex('Lyr ', 3) }), 0);
}

TEST_F(ModelTest, MakesLayersAsDescribed)
{
    editor.model.documents.add({});
    const Descriptor wanted { { 'Nm  ', u"Shade" }, { 'Opct', UnitDouble { '#Prc', 40 } } };
    play('Mk  ', { ReferenceItem::ofClass('Lyr ') }, { { 'Usng', Object { 'Lyr ', wanted } } });
    EXPECT_EQ(read('Nm  ', kCurrentLayer), Value(u"Shade"));
    // Opacity goes in as percent and comes out as a byte: 40 * 255 / 100 is 102.
    EXPECT_EQ(read('Opct', kCurrentLayer), Value(102));

    // A background has nothing below that could show.
    play('Dlt ', { kBackground });
    // The layer that is left turns into the background, and its opacity rises from 102 to 255.
    play('Mk  ', { ReferenceItem::ofClass('BckL') }, { { 'Usng', Reference { kCurrentLayer } } });
    EXPECT_EQ(read('Opct', kBackground), Value(255));
}

TEST_F(ModelTest, KeepsGuidesAndOtherMarks)
{
    Document& document = editor.model.documents.add({});
    const ReferenceItem active = ReferenceItem::target('Dcmn');
    // Some scripts give the direction a type of their own.
    const auto guide = [](double place) {
        return Object { 'Gd  ',
            { { 'Pstn', UnitDouble { '#Rlt', place } }, { 'Ornt', Enumerated { 'Drct', 'Hrzn' } } } };
    };
    for (const double place : { 10.0, 20.0, 30.0 })
        play(typeID("newGuide"), { ReferenceItem::ofClass('Gd  ') }, { { 'Nw  ', guide(place) } });
    const ReferenceItem second = ReferenceItem::byIndex('Gd  ', 2);
    // Deleting the first guide moves this one from index 2 to index 1, so only the id still finds
    // it afterwards.
    const Value id = read('Idnt', second);
    play('Dlt ', { ReferenceItem::byIndex('Gd  ', 1) });
    // The new direction stands directly among the arguments here, without an object around it, and
    // has to be understood all the same.
    play('setd',
        { ReferenceItem::byID('Gd  ', id.as<int32_t>()), ReferenceItem::byID('Dcmn', document.id()) },
        { { 'Ornt', Enumerated { 'Ornt', 'Vrtc' } } });
    EXPECT_EQ(read(typeID("numberOfGuides"), active), Value(2));
    // The place was sent in another unit and is answered in pixels.
    EXPECT_EQ(read('Pstn', ReferenceItem::byIndex('Gd  ', 1)), Value(UnitDouble { '#Pxl', 20 }));
    EXPECT_EQ(read('Ornt', ReferenceItem::byIndex('Gd  ', 1)), Value(Enumerated { 'Ornt', 'Vrtc' }));

    const auto lengthOf = [&](const char* list) {
        return read(typeID(list), active).as<List>().items.size();
    };
    const Object corner { 'Pnt ',
        { { 'Hrzn', UnitDouble { '#Rlt', 0 } }, { 'Vrtc', UnitDouble { '#Rlt', 0 } } } };
    play('Mk  ', { ReferenceItem::ofClass('ClSm') }, { { 'Pstn', corner } });
    EXPECT_EQ(play('move', { ReferenceItem::byIndex('ClSm', 1) }, { { 'T   ', corner } }), 0);
    EXPECT_EQ(lengthOf("colorSamplerList"), 1u);
    // Samplers count from 1 and there is one, so index 2 names nothing.
    EXPECT_EQ(play('Dlt ', { ReferenceItem::byIndex('ClSm', 2) }), kNoSuchObject);

    for (const double place : { 1.0, 2.0 })
        editor.play(typeID("countAdd"), { { typeID("x"), place }, { typeID("y"), place } });
    // This index counts from 0, unlike those of guides and samplers, so it takes the first of two
    // marks.
    editor.play(typeID("countDelete"), { { typeID("itemIndex"), 0 } });
    EXPECT_EQ(lengthOf("countClass"), 1u);
}

TEST_F(ModelTest, DeletesLayersButNotTheLast)
{
    editor.model.documents.add({});
    play('Mk  ', { ReferenceItem::ofClass('Lyr ') });
    play('Mk  ', { ReferenceItem::ofClass(typeID("layerSection")) });
    // A group is two entries, and both have to go. Otherwise the names below would still contain
    // the group's end.
    EXPECT_EQ(play('Dlt ', { kCurrentLayer }), 0);
    EXPECT_THAT(layerNames(), ElementsAre(u"Layer 1"));
    EXPECT_EQ(read('Nm  ', kCurrentLayer), Value(u"Layer 1"));
    // The background may be deleted while Layer 1 remains. Then Layer 1 is the last layer, and
    // deleting it is refused.
    EXPECT_EQ(play('Dlt ', { kBackground }), 0);
    EXPECT_NE(play('Dlt ', { kCurrentLayer }), 0);
    EXPECT_THAT(layerNames(), ElementsAre(u"Layer 1"));
}

TEST_F(ModelTest, StoresOpacityAsAByteAndFreesTheBackground)
{
    editor.model.documents.add({});
    EXPECT_EQ(read('LyrI', kCurrentLayer), Value(1));
    // Changing the opacity of the background makes it an ordinary layer, with a new id and the
    // name Layer 1. Half of 255 is 127.5, which is rounded up to 128.
    EXPECT_EQ(setLayer({ { 'Opct', UnitDouble { '#Prc', 50 } } }), 0);
    EXPECT_EQ(read('Opct', kCurrentLayer), Value(128));
    EXPECT_NE(read('LyrI', kCurrentLayer), Value(1));
    EXPECT_EQ(read(typeID("hasBackgroundLayer"), ReferenceItem::target('Dcmn')), Value(false));
    EXPECT_THAT(layerNames(), ElementsAre(u"Layer 1"));
    // The type of the value counts: a text is refused as an opacity.
    EXPECT_NE(setLayer({ { 'Opct', u"half" } }), 0);
}

TEST_F(ModelTest, KeepsTheLayersOfTwoDocumentsApart)
{
    Document& first = editor.model.documents.add({});
    editor.model.documents.add({});
    const ReferenceItem inactive = ReferenceItem::byID('Dcmn', first.id());
    play('Mk  ', { ReferenceItem::ofClass('Lyr ') });
    const Value id = read('LyrI', kCurrentLayer);

    // The target is the current layer of the document named beside it. That is the first
    // document's background, and Layer 1 of the active document keeps its name.
    EXPECT_EQ(play('setd', { ReferenceItem::target('Lyr '), inactive },
                  { { 'T   ', Object { 'Lyr ', { { 'Nm  ', u"Far away" } } } } }),
        0);
    EXPECT_EQ(read('Nm  ', kCurrentLayer), Value(u"Layer 1"));
    EXPECT_EQ(read('Nm  ', kCurrentLayer, inactive), Value(u"Far away"));

    // Ids repeat in each document, which shows code that forgets the document.
    editor.play('slct', { { 'null', Reference { inactive } } });
    play('Mk  ', { ReferenceItem::ofClass('Lyr ') });
    // Both documents began alike and got one layer each, so equal ids show that each document
    // counts for itself.
    EXPECT_EQ(read('LyrI', kCurrentLayer), id);
}

TEST_F(ModelTest, JoinsWhatIsWrittenAndReadUnderTwoNames)
{
    editor.model.documents.add({});
    const ReferenceItem active = ReferenceItem::target('Dcmn');
    const HostID copies = typeID("printCopies"), scale = typeID("measurementScale"),
                 options = typeID("printOutputOptions"), xmp = typeID("XMPMetadataAsUTF8"),
                 position = typeID("pagePosition"), to = typeID("to");
    // Writes an object of values to a property of the active document. The class differs from the
    // key for some properties, so both are given.
    const auto set = [&](HostID key, HostID classID, Descriptor values) {
        EXPECT_EQ(play('setd', { ReferenceItem::property(key), active },
                      { { 'T   ', Object { classID, std::move(values) } } }),
            0);
    };
    const auto part = [&](HostID key, HostID inner) {
        return read(key, active).as<Object>().descriptor.at(inner);
    };

    set(copies, copies, { { copies, 3 } });
    // Written as an object with a single entry, read as the bare number.
    EXPECT_EQ(read(copies, active), Value(3));
    set(xmp, xmp, { { xmp, u"<x/>" } });
    EXPECT_EQ(read(xmp, active), Value(u"<x/>"));
    set(scale, scale, { { typeID("pixelLength"), 20 } });
    // Written flat, read one level deeper. The missing entries are filled in: the units were not
    // sent.
    EXPECT_EQ(part(scale, to).as<Object>().descriptor.at(typeID("pixelLength")), Value(20));
    EXPECT_EQ(part(scale, to).as<Object>().descriptor.at(typeID("logicalUnits")), Value(u"pixels"));
    set(options, 'PgSt', { { 'PgPs', Enumerated { 'PgPs', 'StrF' } }, { 'RgsM', true } });
    // The property, the key inside it and the type of the enumeration all have other names when
    // read than when written.
    EXPECT_EQ(part(options, position), Value(Enumerated { position, 'StrF' }));
    // Two properties in a row reach for one entry inside an object. The answer has that entry
    // alone, without the position that was written with it.
    EXPECT_EQ(editor.get({ ReferenceItem::property('RgsM'), ReferenceItem::property('PgSt'), active }).answer,
        (Descriptor { { 'RgsM', true } }));
    set('FlIn', 'FlIn', { { 'ObjN', u"Sea" } });
    set('FlIn', 'FlIn', { { 'Byln', u"Ann" } });
    // The second writing did not mention this entry, so it has to survive.
    EXPECT_EQ(part('FlIn', 'ObjN'), Value(u"Sea"));
}

TEST_F(ModelTest, CompletesTexts)
{
    editor.model.documents.add({});
    // The answer is a temporary. The lambda returns a copy of the entry, so nothing refers to the
    // answer once it is gone.
    const auto text = [&](const char* key) {
        return read('Txt ', kCurrentLayer).as<Object>().descriptor.at(typeID(key));
    };
    const auto style = [&](const char* key) {
        // Looks at the first range, which is the only one sent here.
        const Object range = text("Txtt").as<List>().items.front().as<Object>();
        return range.descriptor.get<Object>('TxtS').descriptor.at(typeID(key));
    };
    const auto change = [&](Descriptor values) {
        EXPECT_EQ(play('setd', { kCurrentLayer, ReferenceItem::target('Dcmn') },
                      { { 'T   ', Object { 'TxLr', std::move(values) } } }),
            0);
    };
    // Family and style are given, but neither the PostScript name nor the size. The name has to be
    // found from the two, and the size becomes 12 points.
    const Object bold { 'TxtS', { { 'FntN', u"DejaVu Sans" }, { 'FntS', u"Bold" } } };
    const Object range { 'Txtt', { { 'From', 0 }, { 'T   ', 1 }, { 'TxtS', bold } } };
    EXPECT_EQ(play('Mk  ', { ReferenceItem::ofClass('TxLr') },
                  { { 'Usng', Object { 'TxLr', { { 'Txt ', u" " }, { 'Txtt', List { { range } } } } } } }),
        0);
    EXPECT_EQ(style("fontPostScriptName"), Value(u"DejaVuSans-Bold"));
    EXPECT_EQ(style("Sz  "), Value(UnitDouble { typeID("pointsUnit"), 12 }));
    const auto bounds = [&](HostID side) {
        return read(typeID("bounds"), kCurrentLayer).as<Object>().descriptor.get<UnitDouble>(side).value;
    };
    // A lone space leaves nothing to see, so the bounds stay at 0.
    EXPECT_EQ(bounds('Rght'), 0);

    // The place is a share of the image of 504 x 360 pixels.
    const UnitDouble half { '#Prc', 50 };
    change({ { 'Txt ', u"Sea" }, { 'TxtC', Object { 'Pnt ', { { 'Hrzn', half }, { 'Vrtc', half } } } } });
    // The range was sent for one character and grows with the text to the three of the new one.
    EXPECT_EQ(text("Txtt").as<List>().items.front().as<Object>().descriptor.at('T   '), Value(3));
    // Half of 504 is 252 and half of 360 is 180. The text begins at its point and stands on it, as
    // none of its letters reaches below the baseline. The tolerances leave room for the shapes of
    // the letters.
    EXPECT_NEAR(bounds('Left'), 252, 2);
    EXPECT_NEAR(bounds('Btom'), 180, 1);
    EXPECT_NEAR(bounds('Rght') - bounds('Left'), 24, 3);
    play('Trnf', { kCurrentLayer },
        { { 'Wdth', UnitDouble { '#Prc', 200 } }, { 'Hght', UnitDouble { '#Prc', 200 } } });
    // Scaling to 200 percent is kept as a larger font, 12 points becoming 24.
    EXPECT_EQ(style("Sz  "), Value(UnitDouble { typeID("pointsUnit"), 24 }));

    const ReferenceItem target = ReferenceItem::target('TxLr');
    // Turns a text at a point into one in a box. The shape must then have bounds, although the
    // event brings none.
    EXPECT_EQ(play('setd', { ReferenceItem::property('TEXT'), target },
                  { { 'T   ', Enumerated { 'TEXT', typeID("box") } } }),
        0);
    EXPECT_TRUE(text("textShape").as<List>().items.front().as<Object>().descriptor.has(typeID("bounds")));

    EXPECT_EQ(play('Mk  ', { ReferenceItem::ofClass(typeID("contentLayer")) },
                  { { 'Usng', Reference { target } } }),
        0);
    // The text layer itself was turned into another kind of layer, so the text reads as missing,
    // which the helper reports as 0. The next change to the kind of text then has no text to work
    // on and is refused.
    EXPECT_EQ(read('Txt ', kCurrentLayer), Value(0));
    EXPECT_EQ(read('Adjs', kCurrentLayer).as<List>().items.size(), 1u);
    EXPECT_NE(play('setd', { ReferenceItem::property('TEXT'), target },
                  { { 'T   ', Enumerated { 'TEXT', 'Pnt ' } } }),
        0);
}

// What makes no sense is an error, and the editor goes on.
TEST_F(ModelTest, RefusesWhatMakesNoSense)
{
    Document& document = editor.model.documents.add({});
    const Object noShape { 'TxLr', { { typeID("textShape"), List {} } } };
    // Makes a text layer the current one, so that the case with the missing shape reaches a text.
    play('Mk  ', { ReferenceItem::ofClass('TxLr') }, { { 'Usng', Object { 'TxLr', {} } } });
    const auto set = [](ReferenceItem thing, Object values) {
        return std::pair<HostID, Descriptor> { 'setd',
            { { 'null', Reference { std::move(thing) } }, { 'T   ', std::move(values) } } };
    };
    // Values of the wrong type, unknown enumeration values, objects without their entries, and
    // references that name nothing. Each has to come back as a result other than 0; an exception
    // that left the editor would fail the test.
    const std::pair<HostID, Descriptor> events[] = {
        set(kCurrentLayer, { 'Lyr ', { { 'Nm  ', 5 } } }),
        set(kCurrentLayer, { 'Lyr ', { { 'Md  ', Enumerated { 'BlnM', 'none' } } } }),
        set(kCurrentLayer, { 'Lyr ', { { 'Md  ', Enumerated { 'none', 'Nrml' } } } }),
        set(kCurrentLayer, { 'Lyr ', { { typeID("bounds"), Object { 'Rctn', {} } } } }),
        set(ReferenceItem::target('Dcmn'), { 'Dcmn', { { 'FilR', u"a" } } }),
        set(ReferenceItem::target('Dcmn'), { 'Dcmn', { { typeID("EXIF"), 5 } } }),
        set(ReferenceItem::target('capp'), { 'capp', { { 'UntP', Object { 'GnrP', {} } } } }),
        set(ReferenceItem::property('UntP', 'capp'), { 'UntP', { { 'RlrU', 1 } } }),
        { 'Hd  ', { { 'null', Reference {} } } },
        { 'Shw ', { { 'null', Reference {} } } },
        { typeID("applyComp"), { { 'null', Reference {} } } },
        { typeID("recapture"), { { 'null', Reference {} } } },
        { 'setd',
            { { 'null', Reference { ReferenceItem::property('TEXT') } },
                { 'T   ', Enumerated { 'TEXT', typeID("box") } } } },
        { 'setd', { { 'null', Reference { kCurrentLayer } }, { 'T   ', noShape } } },
        { 'move', { { 'null', Reference { kCurrentLayer } }, { 'T   ', Reference {} } } },
        { typeID("0B71D221-F8CE-11d2-B21B-0008C75B322C"),
            { { 'Cols', 1 }, { 'Rows', 1 }, { 'Md  ', Enumerated { 'ClrS', 'RGBC' } },
                { 'Wdth', UnitDouble { '#Pxl', 9 } }, { 'Hght', UnitDouble { '#Pxl', 9 } },
                { 'flst', List { { Alias { u"C:\\a" } } } } } },
    };
    for (const auto& [event, arguments] : events)
        EXPECT_NE(editor.play(event, arguments).result, 0) << arguments;

    // Takes a description that the list gave itself and spoils it piece by piece. The last layer
    // in it is the topmost, the text made above.
    Descriptor layers = document.layers().describe();
    const Object whole = layers.get<List>('Lyr ').items.back().as<Object>();
    Object text = whole.descriptor.get<Object>('Txt ');
    text.descriptor.merge(noShape.descriptor);
    // Five copies with one fault each: a text without a shape, a number in place of a truth value,
    // and a missing name, opacity or locking.
    std::vector<Object> damaged(5, whole);
    damaged[0].descriptor.put('Txt ', text);
    damaged[1].descriptor.put('Vsbl', 1);
    damaged[2].descriptor.erase('Nm  ');
    damaged[3].descriptor.erase('Opct');
    damaged[4].descriptor.erase(typeID("layerLocking"));
    for (const Object& layer : damaged) {
        layers.put('Lyr ', List { { layer } });
        // The list is called without an event in between, so the exception itself arrives here and
        // not a result.
        EXPECT_THROW(document.layers().restore(layers), Refusal) << layer.descriptor;
    }
    // This guide has a place but no direction.
    EXPECT_THROW(document.guides().add({ { 'Pstn', UnitDouble { '#Pxl', 5 } } }), Refusal);
    // The rectangle has no sides, so the comp around it cannot be restored.
    const Object layer { 'Lyr ', { { typeID("bounds"), Object { 'Rctn', {} } } } };
    const Object comp { typeID("compsClass"),
        { { 'Idnt', 1 }, { 'fsel', false }, { 'Lyr ', List { { layer } } } } };
    EXPECT_THROW(document.comps().restore({ { comp } }), Refusal);
}

TEST_F(ModelTest, RemembersLayersInComps)
{
    Document& document = editor.model.documents.add({});
    const HostID comps = typeID("compsClass");
    play('Mk  ', { ReferenceItem::ofClass('Lyr ') });
    // Kept for the whole test, to change the layer and look at it without events, which would
    // bring in the handling of references.
    Layer& layer = *document.layers().current();
    layer.setBounds({ 10, 10, 20, 20 });
    const auto make = [&](const char16_t* name, bool usesPosition) {
        const Object wanted { comps, { { 'Ttl ', name }, { typeID("usePosition"), usesPosition } } };
        play('Mk  ', { ReferenceItem::ofClass(comps) }, { { 'Usng', wanted } });
        // The newest comp stands first in the list, so the front is the one that was just made.
        return read(typeID("compsList"), ReferenceItem::target('Dcmn'))
            .as<List>()
            .items.front()
            .as<Object>()
            .descriptor;
    };
    const Descriptor visible = make(u"Visible", true);
    layer.write('Vsbl', false);
    const Descriptor hidden = make(u"Hidden", false);
    EXPECT_EQ(hidden.at('Ttl '), Value(u"Hidden"));
    EXPECT_EQ(hidden.at('ItmI'), Value(1));
    EXPECT_EQ(hidden.at('fsel'), Value(true));

    // Moves the layer while it is hidden, so the first comp has both to bring back: that it is
    // visible, and its place from 10 to 20.
    layer.setBounds({ 50, 50, 60, 60 });
    const ReferenceItem first = ReferenceItem::byID(comps, visible.get<int32_t>('Idnt'));
    EXPECT_EQ(play(typeID("applyComp"), { first }), 0);
    EXPECT_TRUE(layer.isVisible());
    EXPECT_EQ(layer.bounds(), (Rectangle { 10, 10, 20, 20 }));
    // This comp was made without a position, so it is asked for nothing but the visibility.
    EXPECT_EQ(play(typeID("applyComp"), { ReferenceItem::byID(comps, hidden.get<int32_t>('Idnt')) }), 0);
    EXPECT_FALSE(layer.isVisible());

    // Sent back as a whole, only the name is new.
    Descriptor renamed = hidden;
    // The description also holds the id, the index and whether the comp is selected. Sending those
    // along unchanged must neither be refused nor alter them.
    renamed.put('Ttl ', u"Away");
    EXPECT_EQ(play('setd', { ReferenceItem::byID(comps, hidden.get<int32_t>('Idnt')) },
                  { { 'T   ', Object { comps, renamed } } }),
        0);
    EXPECT_EQ(document.comps()[0].readAll(), renamed);
    EXPECT_EQ(play('Dlt ', { first }), 0);
    // The id of a deleted comp does not pass to the one that is left, so the same reference finds
    // nothing.
    EXPECT_EQ(play('Dlt ', { first }), kNoSuchObject);
}
