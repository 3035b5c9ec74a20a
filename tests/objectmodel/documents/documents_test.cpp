/*
 * Runs scripts against the application's collection of documents and compares the text they
 * return, the start of the error they raise or the events they play. One fixture starts with the
 * documents Back and Front, the other with none, and GoogleTest builds a new fixture for each
 * test. Within a test, changes last from one script to the next, so a script that alters the
 * documents has to follow those that count on the old state. One test goes past the scripts and
 * asks the C++ collection itself.
 */
#include "objectmodel/documents/documents.h"

#include "tests/objectmodel/script_fixture.h"

using testing::ElementsAre;
using testing::StartsWith;

namespace {

struct Documents : ScriptTest
{
};

struct NoDocuments : ScriptTest
{
    // The empty list replaces the documents that a ScriptTest otherwise starts with.
    NoDocuments()
        : ScriptTest({})
    {
    }
};

}

TEST_F(Documents, AreFoundInSeveralWays)
{
    // The last two entries change the active document and add a third one, so they stay at the
    // end. Duplicating Back as Front gives two documents of one name, and getByName must still
    // return the one at position 1.
    const std::pair<const char*, const char*> cases[] = {
        { "documents.length", "2" },
        { "documents[0].name", "Back" },
        { "documents.getByName('Front').name", "Front" },
        { "documents.Back.name", "Back" },
        { "documents.parent == app", "true" },
        { "documents.typename + documents[0].typename", "DocumentsDocument" },
        { "activeDocument.name", "Front" },
        { "activeDocument === documents[1]", "true" },
        { "activeDocument = documents[0]; activeDocument.name", "Back" },
        { "documents[0].duplicate('Front'); documents.getByName('Front') == documents[1]", "true" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;
    // Names are matched by case: Front is open, yet 'front' fails just as position 9 does.
    for (const char* script : { "documents[9]", "documents.getByName('front')" })
        EXPECT_THAT(errorOf(script), StartsWith("1302: ")) << script;
    EXPECT_THAT(errorOf("activeDocument = null"), StartsWith("1208: "));
}

TEST_F(Documents, AreFoundByTheirIDs)
{
    const auto documents = CLxDocuments::create(nullptr);
    // static_cast checks nothing at run time, so the code given to getAs and the type named here
    // must belong together.
    auto* byID = static_cast<Plexa::CollectionByIDServices*>(documents->getAs('m  "'));
    for (const uint32_t position : { 0, 1 })
        EXPECT_EQ(byID->getByID(static_cast<int32_t>(getDocumentIDAtIndex(position))),
            documents->getElement(position));
}

TEST_F(NoDocuments, AreNoElements)
{
    EXPECT_EQ(run("documents.length"), "0");
    for (const char* script : { "documents[0]", "documents.getByName('Front')", "activeDocument" })
        EXPECT_THAT(errorOf(script), StartsWith("1302: ")) << script;
}

TEST_F(NoDocuments, AreMade)
{
    EXPECT_EQ(run("var d = documents.add(); [d === activeDocument, d.width, d.mode, d.saved].join()"),
        "true,504 px,DocumentMode.RGB,true");
    // The height of 300 has no unit and counts as pixels: 300 / 150 * 72 gives the 144 in the
    // event, the same as 2 inches * 72.
    EXPECT_EQ(run("documents.add(UnitValue(2, 'in'), 300, 150, 'Small', NewDocumentMode.CMYK,"
                  "DocumentFill.TRANSPARENT, 2, BitsPerChannelType.SIXTEEN, 'Press').name"),
        "Small");
    EXPECT_THAT(log(),
        ElementsAre(
            R"({"play":"Mk  ","dialogs":"errors","arguments":[["Nw  ","object",["Dcmn",[["Rslt","unit",["#Rsl",72]],["Wdth","unit",["#Rlt",504]],["Hght","unit",["#Rlt",360]],["Md  ","class","RGBM"],["Fl  ","enum",["Fl  ","Wht "]],["pixelScaleFactor","double",1],["Dpth","integer",8]]]]],"result":0})",
            R"({"play":"Mk  ","dialogs":"errors","arguments":[["Nw  ","object",["Dcmn",[["Rslt","unit",["#Rsl",150]],["Wdth","unit",["#Rlt",144]],["Hght","unit",["#Rlt",144]],["Nm  ","text","Small"],["Md  ","class","CMYM"],["Fl  ","enum",["Fl  ","Trns"]],["pixelScaleFactor","double",2],["Dpth","integer",16],["profile","text","Press"]]]]],"result":0})"));
    // The fifth argument is the mode, so a constant of another enumeration is refused.
    EXPECT_THAT(errorOf("documents.add(1, 1, 72, 'x', DocumentFill.WHITE)"), StartsWith("1246: "));
    // A length of pixels at no resolution is infinite, and so is one that is too long in another unit.
    for (const char* script : { "documents.add(10, 10, 0)", "documents.add(UnitValue(1e308, 'in'))" })
        EXPECT_THAT(errorOf(script), StartsWith("1220: ")) << script;
    // Refused arguments must be caught before an event is played.
    EXPECT_EQ(log().size(), 0u);
}

TEST_F(NoDocuments, HaveWholePixelsAtEveryResolution)
{
    // Lengths are sent in 72nds of an inch: 11 pixels at 150 become 11 * 72 / 150 = 5.28 and must
    // come back as 5.28 * 150 / 72 = 11. The comparison is of text, so even a tiny remainder would
    // fail it.
    EXPECT_EQ(run(R"(
        var widths = [];
        for (var units of [Units.PIXELS, Units.INCHES, Units.CM])
            for (var resolution of [72, 150, 300]) {
                preferences.rulerUnits = units;
                documents.add(UnitValue(11, 'px'), UnitValue(11, 'px'), resolution);
                widths.push(activeDocument.width.as('px'));
            }
        widths.join();
    )"),
        "11,11,11,11,11,11,11,11,11");
}
