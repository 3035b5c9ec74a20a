/*
 * Checks the XMP metadata of documents and layers: where a write is sent, what is read back, and
 * how the file info appears in metadata that no script has written. Each owner has its own
 * metadata, reached through a reference that names the layer, if there is one, and then the
 * document. Writing needs the active document, reading does not.
 */
#include "tests/objectmodel/document_part_fixture.h"

using XMPMetadata = DocumentPartTest;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

TEST_F(XMPMetadata, BelongsToADocumentOrALayer)
{
    run("front.artLayers.add()");
    // An added layer is addressed by its id, the background layer by a property of the document
    // instead.
    const std::pair<const char*, const char*> owners[] = {
        { "front", R"(["id","Dcmn",102])" },
        { "front.artLayers[0]", R"(["id","Lyr ",2],["id","Dcmn",102])" },
        { "front.backgroundLayer", R"(["property","BckL","Bckg"],["id","Dcmn",102])" },
    };
    for (const auto& [owner, reference] : owners) {
        const std::string metadata = std::string(owner) + ".xmpMetadata", text = std::string("<x>") + owner;
        EXPECT_THAT(eventsOf(metadata + ".rawData = '" + text + "'"),
            ElementsAre(R"(setd [["null","reference",[["property","Prpr","XMPMetadataAsUTF8"],)"
                + std::string(reference)
                + R"(]],["T   ","object",["XMPMetadataAsUTF8",[["XMPMetadataAsUTF8","text",")" + text
                + R"("]]]]])"));
    }
    // Reading starts only after all three writes. Each text holds the name of its owner, so a
    // write that reached the wrong one would show up here.
    for (const auto& [owner, reference] : owners) {
        const std::string metadata = std::string(owner) + ".xmpMetadata";
        EXPECT_EQ(run(metadata + ".rawData"), std::string("<x>") + owner);
        EXPECT_EQ(run(metadata + ".parent === " + owner), "true") << owner;
    }
    EXPECT_EQ(run("front.xmpMetadata.typename"), "XMP Metadata");
}

TEST_F(XMPMetadata, TellsWhatTheFileInfoSays)
{
    // The doubled backslashes leave the escapes to the script. The control character 1 vanishes,
    // the line end becomes &#13;, and the unpaired surrogate is replaced by U+FFFD, since none of
    // them could stand in XML as they are.
    run("front.info.title = 'a ]]> <b> & \\x01c\\rd \\uD800'; front.info.keywords = ['sea', 'sun & sand']");
    EXPECT_THAT(run("front.xmpMetadata.rawData"),
        AllOf(
            HasSubstr("\"x-default\">a ]]&gt; &lt;b&gt; &amp; c&#13;d \uFFFD</rdf:li></rdf:Alt></dc:title>"),
            HasSubstr("<dc:subject><rdf:Bag><rdf:li>sea</rdf:li><rdf:li>sun &amp; sand</rdf:li></rdf:Bag>")));
}

TEST_F(XMPMetadata, ChangesInTheActiveDocumentOnly)
{
    EXPECT_THAT(errorOf("back.xmpMetadata.rawData = ''"), StartsWith("8100: "));
    EXPECT_THAT(run("back.xmpMetadata.rawData"), StartsWith("<?xpacket"));
    // A new layer has no metadata, and reading it is an error, whereas a document without any
    // gives a packet.
    EXPECT_THAT(errorOf("front.artLayers.add().xmpMetadata.rawData"), StartsWith("8603: "));
}
