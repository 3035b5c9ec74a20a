/*
 * Runs scripts against the info object of two open documents, front, which is active, and back,
 * which is not. The fixture's run() gives the result of a script as text, eventsOf() the events
 * that it sent, and errorOf() its error as a number and a message. Changes go through script
 * assignments and are read back in a separate run, while the camera's text is put straight into
 * the document's model.
 */
#include "tests/objectmodel/document_part_fixture.h"

using DocumentInfo = DocumentPartTest;
using testing::ElementsAre;
using testing::StartsWith;

TEST_F(DocumentInfo, IsEmptyInANewDocument)
{
    // The comparison with === '' tells an empty text from undefined. Two reads of back.info must
    // give the same object, and front.info another one.
    EXPECT_EQ(run(R"(
        var info = back.info, texts = [];
        for (var name of ['title', 'author', 'caption', 'jobName', 'ownerUrl', 'creationDate'])
            texts.push(info[name] === '');
        [texts.join(), info.keywords.length, info.copyrighted, info.urgency, info.parent === back,
            info === back.info, info === front.info].join(' ');
    )"),
        "true,true,true,true,true,true 0 CopyrightedType.UNMARKED Urgency.NONE true true false");
}

TEST_F(DocumentInfo, ChangesOneFieldAtATime)
{
    // Each row holds an assignment, the text read back and the field as sent. The number 12 goes
    // out as the text "12", an empty list as a list with one empty text, and Urgency as an integer
    // for TWO but as an enum for HIGH.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        { "title = 'Harbour'", "Harbour", R"(["ObjN","text","Harbour"])" },
        { "jobName = 12", "12", R"(["jobName","text","12"])" },
        { "keywords = ['a', 3]", "a,3", R"(["Kywd","list",[["text","a"],["text","3"]]])" },
        { "supplementalCategories = []", "", R"(["SplC","list",[["text",""]]])" },
        { "copyrighted = CopyrightedType.PUBLICDOMAIN", "CopyrightedType.PUBLICDOMAIN",
            R"(["copyrightStatus","enum",["copyrightStatus","publicDomain"]])" },
        { "urgency = Urgency.TWO", "Urgency.TWO", R"(["Urgn","integer",2])" },
        { "urgency = Urgency.HIGH", "Urgency.HIGH", R"(["Urgn","enum",["Urgn","High"]])" },
    };
    for (const auto& [change, value, sent] : cases) {
        const std::string script = std::string("front.info.") + change;
        // Exactly one event is expected, and it carries the changed field alone, even though
        // earlier rows have filled others.
        EXPECT_THAT(eventsOf(script),
            ElementsAre(R"(setd [["null","reference",[["property","Prpr","FlIn"],["id","Dcmn",102]]],)"
                        R"(["T   ","object",["FlIn",[)"
                + std::string(sent) + "]]]]"));
        // Cutting at the first space leaves the property: "front.info.jobName = 12" becomes
        // "front.info.jobName".
        EXPECT_EQ(run(script.substr(0, script.find(' ')) + ".toString()"), value);
    }
    // The title from the first row must outlast the changes of the other fields.
    EXPECT_EQ(run("front.info.title"), "Harbour");
}

TEST_F(DocumentInfo, RefusesWhatIsNoValue)
{
    // A plain number and a member of another enumeration are refused with different codes, 1226
    // and 1227. A text is not split into keywords.
    const std::pair<const char*, const char*> cases[] = {
        { "back.info.title = 'Harbour'", "8100" },
        { "front.info.title = undefined", "1200" },
        { "front.info.keywords = 'a, b'", "1229" },
        { "front.info.urgency = 2", "1226" },
        { "front.info.urgency = CopyrightedType.UNMARKED", "1227" },
        { "front.info.exif = []", "1282" },
    };
    for (const auto& [script, code] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
}

TEST_F(DocumentInfo, SplitsWhatTheCameraWrote)
{
    // The first digit after "EXIF " does not count: 100271 is tag 271, 137510 is 37510, and the
    // cut-off 1002 is 2. An entry begins at the start or after a line end, so "EXIF" within a
    // value and a line end without it both stay in the value. Text ahead of the first entry is
    // dropped.
    const std::pair<const char16_t*, const char*> cases[] = {
        { u"EXIF 100271 Nikon\rEXIF 100272 D70", "Make=Nikon=271; Model=D70=272" },
        { u"EXIF 199999 x", "EXIF tag 99999=x=99999" },
        { u"EXIF 137510 No EXIF, and EXIF again\rEXIF 100000 2",
            "User Comment=No EXIF, and EXIF again=37510; GPS Version=2=0" },
        { u"EXIF 100270 Two\rlines\rEXIF 100271 Nikon", "Image Description=Two\rlines=270; Make=Nikon=271" },
        { u"Camera\rEXIF 100271 Nikon", "Make=Nikon=271" },
        { u"EXIF 1002", "GPS Latitude==2" },
        { u"EXIF", "GPS Version==0" },
        { u"Nothing", "" },
        { u"", "" },
    };
    for (const auto& [text, tags] : cases) {
        // A script cannot assign exif, which ends in 1282, so the text is written to the model.
        editor.model.activeDocument().write(host::typeID("EXIF"), text);
        EXPECT_EQ(run("front.info.exif.map(tag => tag.join('=')).join('; ')"), tags);
    }
}
