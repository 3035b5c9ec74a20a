/*
 * Checks how a player element turns script calls into XML requests for a movie, reads the XML
 * answers back into script values, and finds the movie to load. A recording widget logs each
 * request and returns an answer set by the test, so both directions can be seen without a real
 * player. The requests need a widget, so makeWidgets comes before them. The last test converts a
 * call to text and back without any element.
 */
#include "toolkit/elements/controls/player_element.h"

#include "standins/engine/file.h"
#include "tests/toolkit/control_test.h"
#include "toolkit/peers/control_interfaces.h"
#include "toolkit/peers/player_call.h"

using namespace Vantix;
using testing::ElementsAre;
using testing::StartsWith;

namespace {

// Its movies answer what the test says.
class RecordingPlayer : public RecordingWidget, public UIWidgetMoviraPlayerInterface
{
public:
    using RecordingWidget::RecordingWidget;

    // The cast to the interface comes before the pointer loses its type. With two base classes the
    // interface can lie at another address than the object, and a caller that casts the void
    // pointer back would otherwise get the wrong one.
    void* getInterface(UIWidgetInterfaceID id) const override
    {
        auto* self = const_cast<RecordingPlayer*>(this);
        return id == kMoviraPlayer ? static_cast<UIWidgetMoviraPlayerInterface*>(self) : nullptr;
    }
    void loadMovie(const String& location) override { note("movie " + location.toUtf8()); }
    String invokeFunction(const String& request) override
    {
        note(request.toUtf8());
        return answer;
    }

    // Stays the same from call to call until a test sets another.
    String answer;
};

class Players : public ControlTest
{
protected:
    // Pairs the element with the recording widget before a script can add a player.
    Players() { backEnd.addClass<MoviraPlayerElement, RecordingPlayer>(); }

    // What the movie is asked when a script calls its function "f".
    std::string requestOf(const char* arguments)
    {
        // The arguments bring their own leading comma, so an empty string makes a call without
        // any. If nothing was logged, the call failed before it reached the movie, and the error
        // text is returned. Otherwise the name of the widget before the first '<' is cut off.
        const auto log = logOf((std::string("p.invokePlayerFunction('f'") + arguments + ")").c_str());
        return log.empty() ? result : log.front().substr(log.front().find('<'));
    }
    // Needs a player with a widget as first child, since the answer is put there before the script
    // asks.
    std::string answerOf(const char* text)
    {
        static_cast<RecordingPlayer&>(*childAt(0).getValidWidget()).answer = text;
        return run("show(p.invokePlayerFunction('f'))");
    }
};

TEST_F(Players, CallFunctionsOfTheMovie)
{
    run("var p = root.add('moviraplayer'); function show(x) { return JSON.stringify(x); }");
    // There is no widget yet, so there is nothing that could play.
    EXPECT_THAT(run("p.playMovie()"), StartsWith("-33"));
    makeWidgets();

    const std::string start = "<invoke name=\"f\" returntype=\"xml\">";
    // Whole numbers are written without decimals, even 3000000000, which is beyond a signed 32-bit
    // integer, and others with six. Names of properties are escaped like texts, with quotes as
    // well because they stand in an attribute.
    for (auto [arguments, values] : std::initializer_list<std::pair<const char*, const char*>> {
             { ", 1, 2.5, 'a<b&c', true",
                 "<number>1</number><number>2.500000</number><string>a&lt;b&amp;c</string><true/>" },
             { ", [1, 'x']",
                 "<array><property id=\"0\"><number>1</number></property>"
                 "<property id=\"1\"><string>x</string></property></array>" },
             { ", { 'a\"b': null }, [[]], undefined",
                 "<object><property id=\"a&quot;b\"><null/></property></object>"
                 "<array><property id=\"0\"><array></array></property></array><undefined/>" },
             { ", 3000000000, ''", "<number>3000000000</number><string></string>" },
         })
        EXPECT_EQ(requestOf(arguments), start + "<arguments>" + values + "</arguments></invoke>");
    EXPECT_EQ(requestOf(""), start + "</invoke>");
    // An object that contains itself through an array must end in an error and not in endless
    // nesting.
    EXPECT_THAT(requestOf(", (function () { var o = {}; o.o = [o]; return o; })()"), StartsWith("19"));

    // An array may leave out places: with id 1 alone, place 0 is empty and JSON shows null. An id
    // of 2000000000 is refused, so an answer cannot ask for an array of that length.
    for (auto [text, answer] : std::initializer_list<std::pair<const char*, const char*>> {
             { "", "undefined" },
             { "<string/>", "\"\"" },
             { "<string>a&lt;b</string>", "\"a<b\"" },
             { "<array><property id=\"1\"><number>2.5</number></property></array>", "[null,2.5]" },
             { "<array><property id=\"2000000000\"><null/></property></array>", "41" },
             { "<date/>", "-36" },
             { "<colour/>", "25: Syntax error: data type" },
             { "<object><property><null/></property></object>", "25: Syntax error: property node" },
             { "<object>", "25" },
         })
        EXPECT_THAT(answerOf(text), StartsWith(answer)) << text;
    // Called to set the answer. The next line asks again and reads a property of the object.
    answerOf("<object><property id=\"w\"><number>3</number></property></object>");
    EXPECT_EQ(run("p.invokePlayerFunction('f').w"), "3");
}

TEST_F(Players, FindTheirMovies)
{
    const VxCore::FileSpec file("C:\\Temp\\film.swf");
    // Opening for writing creates the file, which loadMovie has to find below.
    VxCore::File(file).open("w");
    define("film", file);
    run("var p = root.add('moviraplayer', undefined, 'HTTP://example.com/film.swf')");
    makeWidgets();
    EXPECT_THAT(backEnd.takeLog(), testing::Contains("moviraplayer: movie HTTP://example.com/film.swf"));
    // A file URL, a path in the script's notation and a file object must all reach the widget as
    // the same native path. The web address above went through unchanged.
    for (const char* movie : { "'FILE:///c/Temp/film.swf'", "'/c/Temp/film.swf'", "film" })
        EXPECT_THAT(logOf((std::string("p.loadMovie(") + movie + ")").c_str()),
            ElementsAre("moviraplayer: movie C:\\Temp\\film.swf"))
            << movie << result;
    EXPECT_THAT(run("p.loadMovie('/c/Temp/none.swf')"), StartsWith("48"));
    EXPECT_THAT(run("p.loadMovie()"), StartsWith("20"));
    // One that cannot be loaded is not added.
    EXPECT_THAT(run("root.add('moviraplayer', undefined, '/c/Temp/none.swf')"), StartsWith("48"));
    // The one child is p, so the failed add left nothing behind.
    EXPECT_EQ(run("root.children.length"), "1");
}

TEST(PlayerCalls, AreReadByPlayers)
{
    const MoviraPlayerCall call { "zoom", { 1, "say \"x\"", nullptr } };
    const MoviraPlayerCall read = MoviraPlayerCall::parse(call.serialize());
    // The text shows that the three kinds of value survived the way to XML and back, the quotes in
    // the string included.
    EXPECT_EQ(read.getDisplayText(), "zoom (1,\"say \\\"x\\\"\",null)");
    EXPECT_EQ(read.returnType, "xml");
    // A name alone does not make a call either.
    for (const char* text : { "<call/>", "<invoke/>", "<invoke name=\"f\"/>" })
        EXPECT_THROW(MoviraPlayerCall::parse(text), RuntimeError) << text;
}

}
