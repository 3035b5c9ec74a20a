/*
 * Drives an Editor with played events and direct calls to its model, then looks at the documents
 * that result: their layers, size, resolution, file and parts. The fixture builds a document with
 * nested and hidden layers, which three of the tests merge, flatten or copy, and writes a layer
 * stack as one line of text, so that order and nesting compare in one step. Tests that save or
 * open use files below C:\Temp, which toHostPath maps to the real file system, and remove them at
 * the end.
 */
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/windows/files.h"
#include "tests/standins/host/suites.h"
#include <fstream>

using namespace host;

namespace {

// A new fixture is made for each test, so documents, ids and history start afresh; files on the
// disk do not.
class DocumentsTest : public SuiteTest
{
protected:
    // From the top; a group holds what stands in its parentheses.
    static std::string layersOf(Document& document)
    {
        std::string text;
        // Index 0 is the bottom, so the loop runs down. The position is unsigned: testing it
        // before the decrement lets the body see size - 1 down to 0 and stops without wrapping
        // round, even for an empty list.
        for (std::size_t position = document.layers().size(); position-- > 0;) {
            const Layer& layer = document.layers()[position];
            // A group takes two entries: its start lies above the content and carries the name,
            // its end lies below and is written as a bracket only.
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
        // Background is at 0, Layer 1 at 1, and the group adds its end at 2 and its start at 3. A
        // layer moved to 3 lands just above the end and pushes the start to 4.
        constexpr std::size_t kEndOfGroup = 3;
        layers.move(layers.addLayer(LayerList::Place::Above), kEndOfGroup);
        // Goes above Layer 2, so it is inside the group as well, and stays the current layer.
        layers.addLayer(LayerList::Place::Above).write('Vsbl', false);
        // These layers were made without events, so the step is closed by hand. One step back from
        // a later event then ends at this stack.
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
    // The first event keeps the hidden Layer 3 with its group and melts Layer 2 and Layer 1 into
    // Background. The second drops the hidden layer, too.
    const std::pair<HostID, const char*> cases[] = {
        { 'MrgV', "Group 1(Layer 3 ) Background " },
        { 'FltI', "Background " },
    };
    for (const auto& [event, expected] : cases) {
        EXPECT_EQ(editor.play(event).result, 0);
        EXPECT_EQ(layersOf(document), expected);
        // Going back also prepares the next case, which starts from the same stack.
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
    // The first case pairs an acceptable resolution with a width that is too large: the resolution
    // must not stick when the width is refused.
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
    // A new document of that width must not join the list, so the one from above stays alone.
    EXPECT_EQ(editor.play('Mk  ', { { 'Nw  ', Object { 'Dcmn', { { 'Wdth', tooWide } } } } }).result,
        kBadParameter);
    EXPECT_EQ(editor.model.documents.size(), 1u);
}

TEST_F(DocumentsTest, AreOpenOnce)
{
    // The second spelling differs in upper and lower case and takes a detour through "..", so
    // comparing the strings would not find the match.
    const Alias file { u"C:\\Temp\\one.lmx" }, sameFile { u"C:\\Temp\\..\\Temp\\ONE.LMX" },
        folder { u"C:\\Temp" }, missing { u"C:\\Temp\\missing.lmx" };
    // The address is compared below, which relies on documents staying where they are when others
    // are added.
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
    // The page makes it a document of its own although the file is open already, so 2 become 3.
    EXPECT_EQ(editor.model.documents.size(), 3u);
    std::remove(toHostPath(file.path).c_str());
}

TEST_F(DocumentsTest, HaveTheSizeOfTheirPictures)
{
    // Each picture is little more than a header in hexadecimal, with what opening it has to give.
    // Upright cameras swap 415 and 294. The resolution is rounded: 11811 * 0.0254 is 299.9994, and
    // 300 is expected exactly. The last one begins like a BMP but is plain text, and has to open
    // all the same.
    const struct
    {
        std::string file;
        double width;
        double height;
        double resolution;
    } pictures[] = {
        // PNG, 300 per inch as 11811 per metre
        { "89504e470d0a1a0a0000000d494844520000019f00000126080200000000000000000000097048597300002e2300"
          "002e2301000000000000000049444154",
            415, 294, 300 },
        // The same of a camera that was held upright, which is told behind the pixels
        { "89504e470d0a1a0a0000000d494844520000019f00000126080200000000000000000000024944415478010000"
          "00000000002e655849664d4d002a000000080002011200030000000100060000011a000500000001000000260000"
          "0000000000fa00000001000000000000000049454e44",
            294, 415, 250 },
        // JPEG
        { "ffd8ffe000104a46494600010101006000600000ffc400040000ffc20011080126019f03", 415, 294, 96 },
        // JPEG of a camera that was held upright
        { "ffd8ffe1004e4578696600004d4d002a0000000800040100000300000001019f0000010100040000000100000126"
          "011200030000000100060000011a0005000000010000003e00000000000000fa00000001ffffc00011080126019f"
          "03",
            294, 415, 250 },
        // GIF
        { "4749463839619f012601", 415, 294, 72 },
        // BMP, its rows from the top
        { "424d000000000000000000000000280000009f010000dafeffff010018000000000000000000130b0000130b0000", 415,
            294, 72 },
        // TIFF, 118.11 per centimetre
        { "49492a0008000000040000010300010000009f0100000101040001000000260100001a010500010000003e000000"
          "28010300010000000300000000000000232e000064000000",
            415, 294, 300 },
        // "BMW is a car"
        { "424d57206973206120636172", 504, 360, 72 },
    };
    const Alias path { u"C:\\Temp\\picture" };
    for (const auto& [file, width, height, resolution] : pictures) {
        // The stream is a temporary that closes at the end of this statement, so the bytes are in
        // the file before it is opened.
        std::ofstream(toHostPath(path.path)) << fromHexadecimal(file);
        EXPECT_EQ(editor.play('Opn ', { { 'null', path } }).result, 0);
        const Document& document = editor.model.activeDocument();
        EXPECT_EQ(document.canvas(), (Rectangle { 0, 0, width, height })) << file;
        EXPECT_EQ(document.read('Rslt'), Value(UnitDouble { '#Rsl', resolution })) << file;
        // All rounds share one path. If the document stayed open, the next round would only bring
        // it to the front and not read the new bytes.
        editor.play('Cls ');
    }
    std::remove(toHostPath(path.path).c_str());
}

// What is left is what was visible.
TEST_F(DocumentsTest, AreVisibleWhenTheyAreFlat)
{
    const Reference active { ReferenceItem::target('Dcmn') };
    const std::pair<HostID, Descriptor> events[] = {
        { 'Dplc', { { 'null', active }, { 'Mrgd', true } } },
        { 'CnvM', { { 'T   ', ClassID { 'MltC' } } } },
        { 'FltI', {} },
    };
    for (const auto& [event, arguments] : events) {
        // Hides Background besides Layer 3. Each round adds a document, so none starts from the
        // result of another.
        addLayeredDocument().layers()[0].write('Vsbl', false);
        EXPECT_EQ(editor.play(event, arguments).result, 0);
        // Looked up after the event, because duplicating leaves the new document active while the
        // other two events change the document itself.
        const LayerList& layers = editor.model.activeDocument().layers();
        EXPECT_EQ(layers.size(), 1u);
        EXPECT_TRUE(layers[0].isVisible());
    }
}

TEST_F(DocumentsTest, AreSavedWhereTheyWereFound)
{
    // Z: leads to the root of the host's file system, so this is the real path of the folder
    // behind C:\Temp.
    const std::u16string folder = u"Z:" + toUtf16(toHostPath(u"C:\\Temp"));
    const Alias file { folder + u"/Own.lmx" }, sameInOtherLetters { folder + u"/OWN.lmx" };
    editor.model.documents.add({});
    EXPECT_EQ(editor.play('save', { { 'In  ', file } }).result, 0);
    EXPECT_EQ(editor.play('Cls ', {}).result, 0);
    EXPECT_EQ(editor.play('Opn ', { { 'null', sameInOtherLetters } }).result, 0);
    // No place is given, so the document goes back to its file as it is spelled on the disk, not
    // as it was spelled when opening.
    EXPECT_EQ(editor.play('save', {}).result, 0);
    // The exact path keeps the letters as they are. Removing fails for the spelling that must not
    // have been created and succeeds for the true one, which also cleans up. This needs a file
    // system that tells upper from lower case.
    EXPECT_NE(std::remove(toExactHostPath(sameInOtherLetters.path).c_str()), 0);
    EXPECT_EQ(std::remove(toExactHostPath(file.path).c_str()), 0);
}

TEST_F(DocumentsTest, AreCopiedWithTheirParts)
{
    Document& source = addLayeredDocument();
    source.channels().add({ 'Chnl', { { 'Nm  ', u"Mask" } } });
    // Named like the text of a layer, and none.
    source.layers()[1].write('Txt ', u"note");
    // Layer 3 is current and was added last. Its id has to survive the copying, and the next id in
    // the copy has to be larger.
    const uint32_t current = source.layers().current()->id();
    EXPECT_EQ(editor.play('Dplc', { { 'null', Reference { ReferenceItem::target('Dcmn') } } }).result, 0);

    Document& copy = editor.model.activeDocument();
    EXPECT_NE(&copy, &source);
    EXPECT_EQ(layersOf(copy), layersOf(source));
    EXPECT_EQ(copy.layers().current()->id(), current);
    // The mask comes fourth, behind the three channels that the document has from the start.
    EXPECT_EQ(copy.channels()[3].name(), u"Mask");
    // A new layer gets an id that none of the copied ones has.
    EXPECT_GT(copy.layers().addLayer(LayerList::Place::Above).id(), current);
}
