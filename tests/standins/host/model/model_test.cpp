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
        Reference reference { ReferenceItem::property(key), std::move(thing) };
        if (container)
            reference.push_back(*std::move(container));
        const Outcome outcome = editor.get(reference);
        EXPECT_EQ(outcome.result, 0);
        const Value* value = outcome.answer.find(key);
        return value ? *value : Value(0);
    }

    HostResult play(HostID event, Reference target, Descriptor others = {})
    {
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
        const int count = read('NmbL', ReferenceItem::target('Dcmn')).as<int32_t>();
        for (int index = 1; index <= count; ++index)
            names.push_back(read('Nm  ', ReferenceItem::byIndex('Lyr ', index)).as<std::u16string>());
        return names;
    }

    Editor editor;
};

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
    EXPECT_FALSE(editor.get({ ReferenceItem::property('none'), application }).answer.has('none'));

    play('slct', { ReferenceItem::ofClass(typeID("pencilTool")) });
    EXPECT_EQ(read('Tool', application).as<Enumerated>().type, typeID("pencilTool"));
    EXPECT_EQ(read(typeID("toolSupportsBrushes"), application), Value(true));
}

TEST_F(ModelTest, ChangesOnlyTheKeysSent)
{
    const ReferenceItem application = ReferenceItem::target('capp');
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
    EXPECT_NE(editor.get({ ReferenceItem::property('DocI'), active }).result, 0);

    editor.play(
        'Mk  ', { { 'Nw  ', Object { 'Dcmn', { { 'Nm  ', u"First" }, { 'Md  ', ClassID { 'CMYM' } } } } } });
    editor.play('Mk  ', { { 'Nw  ', Object { 'Dcmn', { { 'Fl  ', Enumerated { 'Fl  ', 'Trns' } } } } } });
    EXPECT_EQ(read('NmbD', ReferenceItem::ofClass('capp')), Value(2));
    EXPECT_EQ(read(typeID("hasBackgroundLayer"), active), Value(false));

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
    play('Mk  ', newLayer, { { typeID("below"), true } });
    EXPECT_THAT(layerNames(), ElementsAre(u"Layer 1", u"Layer 2", u"Group end", u"Group 1"));
    EXPECT_EQ(read('Nm  ', kCurrentLayer), Value(u"Layer 2"));
    EXPECT_EQ(read('ItmI', kCurrentLayer), Value(3));
    EXPECT_EQ(read('Nm  ', kBackground), Value(u"Background"));

    const auto section = [&](int index) {
        return read(typeID("layerSection"), ReferenceItem::byIndex('Lyr ', index)).as<Enumerated>().value;
    };
    EXPECT_EQ(section(1), typeID("layerSectionContent"));
    EXPECT_EQ(section(3), typeID("layerSectionEnd"));
    EXPECT_EQ(section(4), typeID("layerSectionStart"));
    EXPECT_NE(play('slct', { ReferenceItem::byIndex('Lyr ', 3) }), 0);
}

TEST_F(ModelTest, MakesLayersAsDescribed)
{
    editor.model.documents.add({});
    const Descriptor wanted { { 'Nm  ', u"Shade" }, { 'Opct', UnitDouble { '#Prc', 40 } } };
    play('Mk  ', { ReferenceItem::ofClass('Lyr ') }, { { 'Usng', Object { 'Lyr ', wanted } } });
    EXPECT_EQ(read('Nm  ', kCurrentLayer), Value(u"Shade"));
    EXPECT_EQ(read('Opct', kCurrentLayer), Value(102));

    // A background has nothing below that could show.
    play('Dlt ', { kBackground });
    play('Mk  ', { ReferenceItem::ofClass('BckL') }, { { 'Usng', Reference { kCurrentLayer } } });
    EXPECT_EQ(read('Opct', kBackground), Value(255));
}

TEST_F(ModelTest, KeepsGuidesAndOtherMarks)
{
    Document& document = editor.model.documents.add({});
    const ReferenceItem active = ReferenceItem::target('Dcmn');
    const auto guide = [](double place) {
        return Object { 'Gd  ',
            { { 'Pstn', UnitDouble { '#Rlt', place } }, { 'Ornt', Enumerated { 'Ornt', 'Hrzn' } } } };
    };
    for (const double place : { 10.0, 20.0, 30.0 })
        play(typeID("newGuide"), { ReferenceItem::ofClass('Gd  ') }, { { 'Nw  ', guide(place) } });
    const ReferenceItem second = ReferenceItem::byIndex('Gd  ', 2);
    const Value id = read('Idnt', second);
    play('Dlt ', { ReferenceItem::byIndex('Gd  ', 1) });
    play('setd',
        { ReferenceItem::byID('Gd  ', id.as<int32_t>()), ReferenceItem::byID('Dcmn', document.id()) },
        { { 'Ornt', Enumerated { 'Ornt', 'Vrtc' } } });
    EXPECT_EQ(read(typeID("numberOfGuides"), active), Value(2));
    EXPECT_EQ(read('Pstn', ReferenceItem::byIndex('Gd  ', 1)), Value(UnitDouble { '#Rlt', 20 }));
    EXPECT_EQ(read('Ornt', ReferenceItem::byIndex('Gd  ', 1)), Value(Enumerated { 'Ornt', 'Vrtc' }));

    const auto lengthOf = [&](const char* list) {
        return read(typeID(list), active).as<List>().items.size();
    };
    const Object corner { 'Pnt ',
        { { 'Hrzn', UnitDouble { '#Rlt', 0 } }, { 'Vrtc', UnitDouble { '#Rlt', 0 } } } };
    play('Mk  ', { ReferenceItem::ofClass('ClSm') }, { { 'Pstn', corner } });
    EXPECT_EQ(play('move', { ReferenceItem::byIndex('ClSm', 1) }, { { 'T   ', corner } }), 0);
    EXPECT_EQ(lengthOf("colorSamplerList"), 1u);
    EXPECT_EQ(play('Dlt ', { ReferenceItem::byIndex('ClSm', 2) }), kNoSuchObject);

    for (const double place : { 1.0, 2.0 })
        editor.play(typeID("countAdd"), { { typeID("x"), place }, { typeID("y"), place } });
    editor.play(typeID("countDelete"), { { typeID("itemIndex"), 0 } });
    EXPECT_EQ(lengthOf("countClass"), 1u);
}

TEST_F(ModelTest, DeletesLayersButNotTheLast)
{
    editor.model.documents.add({});
    play('Mk  ', { ReferenceItem::ofClass('Lyr ') });
    play('Mk  ', { ReferenceItem::ofClass(typeID("layerSection")) });
    EXPECT_EQ(play('Dlt ', { kCurrentLayer }), 0);
    EXPECT_THAT(layerNames(), ElementsAre(u"Layer 1"));
    EXPECT_EQ(read('Nm  ', kCurrentLayer), Value(u"Layer 1"));
    EXPECT_EQ(play('Dlt ', { kBackground }), 0);
    EXPECT_NE(play('Dlt ', { kCurrentLayer }), 0);
    EXPECT_THAT(layerNames(), ElementsAre(u"Layer 1"));
}

TEST_F(ModelTest, StoresOpacityAsAByteAndFreesTheBackground)
{
    editor.model.documents.add({});
    EXPECT_EQ(read('LyrI', kCurrentLayer), Value(1));
    EXPECT_EQ(setLayer({ { 'Opct', UnitDouble { '#Prc', 50 } } }), 0);
    EXPECT_EQ(read('Opct', kCurrentLayer), Value(128));
    EXPECT_NE(read('LyrI', kCurrentLayer), Value(1));
    EXPECT_EQ(read(typeID("hasBackgroundLayer"), ReferenceItem::target('Dcmn')), Value(false));
    EXPECT_THAT(layerNames(), ElementsAre(u"Layer 1"));
    EXPECT_NE(setLayer({ { 'Opct', u"half" } }), 0);
}

TEST_F(ModelTest, KeepsTheLayersOfTwoDocumentsApart)
{
    Document& first = editor.model.documents.add({});
    editor.model.documents.add({});
    const ReferenceItem inactive = ReferenceItem::byID('Dcmn', first.id());
    play('Mk  ', { ReferenceItem::ofClass('Lyr ') });
    const Value id = read('LyrI', kCurrentLayer);

    EXPECT_EQ(play('setd', { ReferenceItem::target('Lyr '), inactive },
                  { { 'T   ', Object { 'Lyr ', { { 'Nm  ', u"Far away" } } } } }),
        0);
    EXPECT_EQ(read('Nm  ', kCurrentLayer), Value(u"Layer 1"));
    EXPECT_EQ(read('Nm  ', kCurrentLayer, inactive), Value(u"Far away"));

    // Ids repeat, which shows whoever forgets the document.
    editor.play('slct', { { 'null', Reference { inactive } } });
    play('Mk  ', { ReferenceItem::ofClass('Lyr ') });
    EXPECT_EQ(read('LyrI', kCurrentLayer), id);
}
