#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/windows/files.h"
#include "tests/standins/host/suites.h"

using namespace host;

namespace {

class DocumentsTest : public SuiteTest
{
protected:
    // From the top; a group holds what stands in its parentheses.
    static std::string layersOf(Document& document)
    {
        std::string text;
        for (std::size_t position = document.layers().size(); position-- > 0;) {
            const Layer& layer = document.layers()[position];
            const bool isEnd = layer.section() == Layer::Section::End;
            text += isEnd ? ")" : toUtf8(layer.name());
            text += layer.section() == Layer::Section::Start ? "(" : " ";
        }
        return text;
    }

    // With a hidden layer in a group.
    Document& addLayeredDocument()
    {
        Document& document = editor.model.documents.add({ { 'Nm  ', u"Layered" } });
        LayerList& layers = document.layers();
        layers.addLayer(LayerList::Place::Above);
        layers.addGroup();
        constexpr std::size_t kEndOfGroup = 3;
        layers.move(layers.addLayer(LayerList::Place::Above), kEndOfGroup);
        layers.addLayer(LayerList::Place::Above).write('Vsbl', false);
        document.finishStep(u"Layers");
        return document;
    }

    Editor editor;
};

}

TEST_F(DocumentsTest, MergeTheirLayersAndTakeItBack)
{
    Document& document = addLayeredDocument();
    const std::string layered = "Group 1(Layer 3 Layer 2 ) Layer 1 Background ";
    EXPECT_EQ(layersOf(document), layered);
    const std::pair<HostID, const char*> cases[] = {
        { 'MrgV', "Group 1(Layer 3 ) Background " },
        { 'FltI', "Background " },
    };
    for (const auto& [event, expected] : cases) {
        EXPECT_EQ(editor.play(event).result, 0);
        EXPECT_EQ(layersOf(document), expected);
        editor.play('slct', { { 'null', Reference { ReferenceItem::byEnum('HstS', 'Ordn', 'Prvs') } } });
        EXPECT_EQ(layersOf(document), layered);
        EXPECT_EQ(document.layers().current()->name(), u"Layer 3");
    }
}

TEST_F(DocumentsTest, StayAsTheyAreWhenAnEventIsRefused)
{
    Document& document = editor.model.documents.add({});
    const Descriptor before = document.readAll();
    const UnitDouble resolution { '#Rsl', 600 }, tooWide { '#Pxl', 50000 };
    const std::pair<HostID, Descriptor> impossible[] = {
        { 'ImgS',
            { { 'Rslt', resolution }, { 'Wdth', tooWide }, { 'Intr', Enumerated { 'Intp', 'Bcbc' } } } },
        { 'ImgS', { { 'Rslt', UnitDouble { '#Rsl', 0 } } } },
        { 'setd',
            { { 'null', Reference { ReferenceItem::target('Dcmn') } },
                { 'T   ', Object { 'Dcmn', { { 'Wdth', tooWide } } } } } },
    };
    for (const auto& [event, arguments] : impossible) {
        EXPECT_EQ(editor.play(event, arguments).result, kBadParameter);
        EXPECT_EQ(document.readAll(), before);
    }
    EXPECT_EQ(editor.play('Mk  ', { { 'Nw  ', Object { 'Dcmn', { { 'Wdth', tooWide } } } } }).result,
        kBadParameter);
    EXPECT_EQ(editor.model.documents.size(), 1u);
}

TEST_F(DocumentsTest, AreOpenOnce)
{
    const Alias file { u"C:\\Temp\\one.lmx" }, sameFile { u"C:\\Temp\\..\\Temp\\ONE.LMX" },
        folder { u"C:\\Temp" }, missing { u"C:\\Temp\\missing.lmx" };
    const Document& one = editor.model.documents.add({});
    EXPECT_EQ(editor.play('save', { { 'In  ', file } }).result, 0);
    const Document& other = editor.model.documents.add({});
    for (const Alias& unreadable : { folder, missing }) {
        EXPECT_EQ(editor.play('Opn ', { { 'null', unreadable } }).result, kFileNotFound);
        EXPECT_EQ(&editor.model.activeDocument(), &other);
    }
    EXPECT_EQ(editor.play('Opn ', { { 'null', sameFile } }).result, 0);
    EXPECT_EQ(&editor.model.activeDocument(), &one);
    EXPECT_EQ(editor.model.documents.size(), 2u);

    // Another page of it.
    EXPECT_EQ(
        editor.play('Opn ', { { 'null', file }, { 'As  ', Object { 'PDFG', { { 'PgNm', 2 } } } } }).result,
        0);
    EXPECT_EQ(editor.model.documents.size(), 3u);
    std::remove(toHostPath(file.path).c_str());
}

TEST_F(DocumentsTest, AreSavedWhereTheyWereFound)
{
    const std::u16string folder = u"Z:" + toUtf16(toHostPath(u"C:\\Temp"));
    const Alias file { folder + u"/Own.lmx" }, sameInOtherLetters { folder + u"/OWN.lmx" };
    editor.model.documents.add({});
    EXPECT_EQ(editor.play('save', { { 'In  ', file } }).result, 0);
    EXPECT_EQ(editor.play('Cls ', {}).result, 0);
    EXPECT_EQ(editor.play('Opn ', { { 'null', sameInOtherLetters } }).result, 0);
    EXPECT_EQ(editor.play('save', {}).result, 0);
    EXPECT_NE(std::remove(toExactHostPath(sameInOtherLetters.path).c_str()), 0);
    EXPECT_EQ(std::remove(toExactHostPath(file.path).c_str()), 0);
}

TEST_F(DocumentsTest, AreCopiedWithTheirParts)
{
    Document& source = addLayeredDocument();
    source.channels().add({ 'Chnl', { { 'Nm  ', u"Mask" } } });
    // Named like the text of a layer, and none.
    source.layers()[1].write('Txt ', u"note");
    const uint32_t current = source.layers().current()->id();
    EXPECT_EQ(editor.play('Dplc', { { 'null', Reference { ReferenceItem::target('Dcmn') } } }).result, 0);

    Document& copy = editor.model.activeDocument();
    EXPECT_NE(&copy, &source);
    EXPECT_EQ(layersOf(copy), layersOf(source));
    EXPECT_EQ(copy.layers().current()->id(), current);
    EXPECT_EQ(copy.channels()[3].name(), u"Mask");
    // A new layer gets an id that none of the copied ones has.
    EXPECT_GT(copy.layers().addLayer(LayerList::Place::Above).id(), current);
}
