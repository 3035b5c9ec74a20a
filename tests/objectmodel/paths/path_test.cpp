/*
 * Checks the paths of a document as scripts see them: making them from descriptions, reading their
 * shape back, finding and changing them, and the events that this plays in the editor. The fixture
 * puts the same helper functions before each script, so that a test writes only what it is about.
 * Paths made by one run stay in the editor for the later runs of that test, which is why several
 * tests first add "One" and then go through a table whose order matters. Two tests hold on to
 * script objects while the work path or the active document changes under them.
 */
#include "objectmodel/paths/path_items.h"

#include "objectmodel/documents/document.h"
#include "objectmodel/paths/path_item.h"
#include "tests/objectmodel/script_fixture.h"

using host::typeID;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

// "paths" are those of the active document, "others" those of the other one.
struct Paths : ScriptTest
{
    // The helpers are evaluated anew in each run, so "paths" belongs to the document that is
    // active when the script starts, even if the script then activates another one.
    std::string run(const std::string& script) { return ScriptTest::run(kHelpers + script); }
    // Repeats the inherited version because that one would call ScriptTest::run, which is not
    // virtual, and the script would miss the helpers.
    std::string errorOf(const std::string& script)
    {
        return run("try { " + script + "; 'no error' } catch (e) { e.number + ': ' + e.message }");
    }

    // The last event that the script plays, without its frame.
    std::string eventOf(const std::string& script)
    {
        // A script that fails is reported here by its own text, before an event is compared. The
        // script has to play at least one event, since the next line takes the last one.
        EXPECT_EQ(errorOf(script), "no error") << script;
        // log() also empties the log, so each call sees only events played since the one before.
        std::string event = log().back();
        // What is left is the event and its arguments: {"play":"Rnm
        // ","dialogs":"errors","arguments":[...],"result":0} becomes "Rnm ",[...].
        for (const std::string_view part :
            { "{\"play\":", "\"dialogs\":\"errors\",\"arguments\":", ",\"result\":0}" }) {
            // A part that is not found stays in the text. An event with another dialog mode or a
            // result other than 0 therefore fails the comparison.
            if (const auto place = event.find(part); place != std::string::npos)
                event.erase(place, part.size());
        }
        return event;
    }

    // Scripts cannot make these two.
    void makeMasks()
    {
        // Both get an empty shape, put directly into the editor's model of the active document.
        for (const char* kind : { "vectorMask", "textShape" })
            editor.model.activeDocument().paths().setShape(
                host::ReferenceItem::byEnum('Path', 'Ordn', typeID(kind)), {});
    }

    // point() lets a missing direction fall on the anchor, so point([1, 2]) has all three places
    // at 1,2. part() closes a line of more than two points: square with its four corners is
    // closed, a single point stays open. makeWorkPath() selects everything first because the work
    // path is made from the selection.
    static constexpr char kHelpers[] = R"(
        var paths = activeDocument.pathItems, others = documents[0].pathItems;
        function point(anchor, left, right) {
            var info = new PathPointInfo();
            info.anchor = anchor;
            info.leftDirection = left || anchor;
            info.rightDirection = right || anchor;
            return info;
        }
        function part(operation, points) {
            var info = new SubPathInfo();
            info.operation = operation;
            info.closed = points.length > 2;
            info.entireSubPath = points;
            return info;
        }
        function makeWorkPath() {
            activeDocument.selection.selectAll();
            activeDocument.selection.makeWorkPath();
            return paths.getByName('Work Path');
        }
        var square = part(ShapeOperation.SHAPEADD, [point([10, 10]), point([30, 10]), point([30, 30]), point([10, 30])]);
    )";
};

}

TEST_F(Paths, AreMadeFromDescriptions)
{
    // A named path takes two events: the shape is set as the work path, then that is renamed. The
    // left direction 3,4 is sent as 'Fwd ', and the missing right one as 'Bwd ' with the anchor's
    // 1,2. One point is not enough to close the line, so 'Clsp' is false.
    EXPECT_EQ(run("paths.add('Dot', [part(ShapeOperation.SHAPEXOR, [point([1, 2], [3, 4])])]).name"), "Dot");
    EXPECT_THAT(log(),
        ElementsAre(
            R"({"play":"setd","dialogs":"errors","arguments":[["null","reference",[["property","Path","WrPt"]]],["T   ","list",[["object",["PaCm",[["shapeOperation","enum",["shapeOperation","xor"]],["SbpL","list",[["object",["Sbpl",[["Clsp","boolean",false],["Pts ","list",[["object",["Pthp",[["Anch","object",["Pnt ",[["Hrzn","unit",["#Rlt",1]],["Vrtc","unit",["#Rlt",2]]]]],["Fwd ","object",["Pnt ",[["Hrzn","unit",["#Rlt",3]],["Vrtc","unit",["#Rlt",4]]]]],["Bwd ","object",["Pnt ",[["Hrzn","unit",["#Rlt",1]],["Vrtc","unit",["#Rlt",2]]]]]]]]]]]]]]]]]]]]],"result":0})",
            R"({"play":"Rnm ","dialogs":"errors","arguments":[["null","reference",[["property","Path","WrPt"]]],["T   ","text","Dot"]],"result":0})"));
}

TEST_F(Paths, TellTheirShape)
{
    // Scripts never set the kind of a point; it follows from the directions. The point at 3,4 has
    // only its left direction elsewhere, at 5,4, and that is enough for a smooth point, while 1,2
    // with both directions on the anchor is a corner. The first part has three points and is
    // closed, the second has one and is open.
    EXPECT_EQ(run(R"(
        paths.add('Leaf', [
            part(ShapeOperation.SHAPEADD, [point([1, 2]), point([3, 4], [5, 4]), point([6, 7])]),
            part(ShapeOperation.SHAPESUBTRACT, [point([8, 9], [8, 8], [8, 10])])]);
        var lines = [], parts = paths[0].subPathItems;
        for (var i = 0; i < parts.length; ++i) {
            lines.push([parts[i].operation, parts[i].closed].join());
            for (var j = 0; j < parts[i].pathPoints.length; ++j) {
                var p = parts[i].pathPoints[j];
                lines.push([p.kind, p.anchor, p.leftDirection, p.rightDirection].join());
            }
        }
        lines.join('; ');
    )"),
        "ShapeOperation.SHAPEADD,true; PointKind.CORNERPOINT,1,2,1,2,1,2; "
        "PointKind.SMOOTHPOINT,3,4,5,4,3,4; PointKind.CORNERPOINT,6,7,6,7,6,7; "
        "ShapeOperation.SHAPESUBTRACT,false; PointKind.SMOOTHPOINT,8,9,8,8,8,10");
}

TEST_F(Paths, AreFoundByPositionAndByName)
{
    // "Two" has no sub-paths and still counts as a path with a position of its own.
    run("paths.add('One', [square]); paths.add('Two', []); makeWorkPath()");
    // The masks come last in the list: saved paths take 0 and 1, the work path 2, the vector mask
    // 3 and the text shape 4.
    makeMasks();
    // The comparisons with == show that position, name and parent lead to the same script object
    // each time. The renaming has to stay last: it gives the first saved path the name "Work
    // Path", and from then on that name finds position 0 and no longer position 2.
    const std::pair<const char*, const char*> cases[] = {
        { "paths.length", "5" },
        { "others.length", "0" },
        { "var names = []; for (var i = 0; i < 5; ++i) names.push(paths[i].name); names.join()",
            "One,Two,Work Path,Vector Mask,Text Shape" },
        { "[paths[0].kind, paths[2].kind, paths[3].kind, paths[4].kind].join()",
            "PathKind.NORMALPATH,PathKind.WORKPATH,PathKind.VECTORMASK,PathKind.TEXTMASK" },
        { "paths.getByName('Two') == paths[1] && paths.Two == paths[1]", "true" },
        { "paths.getByName('Work Path') == paths[2]", "true" },
        { "paths[0].parent == activeDocument && paths.parent == activeDocument", "true" },
        { "var line = paths[0].subPathItems[0]; line.parent == paths[0] && line.pathPoints[2].parent == line",
            "true" },
        { "paths[0].name = 'Work Path'; paths.getByName('Work Path') == paths[0]", "true" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;
    // Each index is one past the end at its level: five paths, one sub-path, four points. They
    // raise the same error as an unknown name.
    for (const char* script : { "paths[5].name", "paths.getByName('Three')",
             "paths[0].subPathItems[1].closed", "paths[0].subPathItems[0].pathPoints[4].kind" })
        EXPECT_THAT(errorOf(script), StartsWith("1302: ")) << script;

    // The work path and the two masks go as well, not only the saved paths.
    EXPECT_EQ(run("paths.removeAll(); paths.length"), "0");
}

TEST_F(Paths, PlayEvents)
{
    // The editor gives this path the number 501, by which most of the events below name it.
    run("paths.add('One', [square])");
    // The cases share one path, so their order counts: it has to be the clipping path before
    // NORMALPATH can play 'Cler', and its removal comes last. Arguments that a script leaves out
    // are mostly left out of the event too, but fillPath() alone asks for white and strokePath()
    // alone names a tool. makeSelection changes the event itself with the type of selection:
    // 'setd' by default, 'SbtF' for DIMINISH. The red of 255 is what a new RGBColor starts with,
    // as the script sets only green and blue.
    const std::pair<const char*, const char*> cases[] = {
        { "paths[0].name = 5", R"("Rnm ",[["null","reference",[["id","Path",501]]],["T   ","text","5"]])" },
        { "paths[0].kind = PathKind.CLIPPINGPATH",
            R"("setd",[["null","reference",[["property","Path","ClPt"]]],["T   ","object",["ClpP",[["Path","reference",[["id","Path",501]]]]]]])" },
        { "paths[0].makeClippingPath(0.5)",
            R"("setd",[["null","reference",[["property","Path","ClPt"]]],["T   ","object",["ClpP",[["Path","reference",[["id","Path",501]]],["Fltn","double",0.5]]]]])" },
        { "paths[0].kind = PathKind.NORMALPATH", R"("Cler",[["null","reference",[["id","Path",501]]]])" },
        { "paths[0].select()", R"("slct",[["null","reference",[["id","Path",501]]]])" },
        { "paths[0].deselect()", R"("Dslc",[["null","reference",[["class","Path"]]]])" },
        { "paths[0].makeSelection()",
            R"("setd",[["null","reference",[["property","Chnl","fsel"]]],["T   ","reference",[["id","Path",501]]]])" },
        { "paths[0].makeSelection(2, true, SelectionType.DIMINISH)",
            R"("SbtF",[["null","reference",[["property","Chnl","fsel"]]],["T   ","reference",[["id","Path",501]]],["Fthr","unit",["#Pxl",2]],["AntA","boolean",true]])" },
        { "paths[0].fillPath()",
            R"("Fl  ",[["null","reference",[["id","Path",501]]],["WhPt","boolean",true]])" },
        { "var red = new RGBColor(); red.green = red.blue = 0; paths[0].fillPath(red, "
          "ColorBlendMode.MULTIPLY, 50, true, 1, false, false)",
            R"("Fl  ",[["null","reference",[["id","Path",501]]],["WhPt","boolean",false],["Usng","enum",["FlCn","Clr "]],["Clr ","object",["RGBC",[["Rd  ","double",255],["Grn ","double",0],["Bl  ","double",0]]]],["Opct","unit",["#Prc",50]],["Md  ","enum",["BlnM","Mltp"]],["PrsT","boolean",true],["Rds ","unit",["#Pxl",1]],["AntA","boolean",false]])" },
        { "paths[0].strokePath()",
            R"("Strk",[["null","reference",[["id","Path",501]]],["Usng","class","PcTl"],["Prs ","boolean",false]])" },
        { "paths[0].strokePath(ToolType.HEALINGBRUSH, true)",
            R"("Strk",[["null","reference",[["id","Path",501]]],["Usng","class","magicStampTool"],["Prs ","boolean",true]])" },
        { "paths[0].duplicate()", R"("Dplc",[["null","reference",[["id","Path",501]]]])" },
        { "paths[0].duplicate('Twin')",
            R"("Dplc",[["null","reference",[["id","Path",501]]],["Nm  ","text","Twin"]])" },
        { "paths[0].remove()", R"("Dlt ",[["null","reference",[["id","Path",501]]]])" },
    };
    for (const auto& [script, event] : cases)
        EXPECT_EQ(eventOf(script), event) << script;
}

TEST_F(Paths, ChangeTheDocument)
{
    // Each case works on what the ones before it have left. A document has one clipping path, so
    // making the second path it turns the first back into a normal one. The pattern strips the
    // units from the bounds and leaves 10,10,30,30, the corners of square. In the last case the
    // work path starts at position 2, and the copy pushes it to 3.
    const std::pair<const char*, const char*> cases[] = {
        { "paths.add('One', [square]); paths.add('Two', []); paths[0].kind = PathKind.CLIPPINGPATH; "
          "paths[1].makeClippingPath(); [paths[0].kind, paths[1].kind].join()",
            "PathKind.NORMALPATH,PathKind.CLIPPINGPATH" },
        { "paths[1].kind = PathKind.NORMALPATH; paths[1].kind", "PathKind.NORMALPATH" },
        { "paths[0].makeSelection(); activeDocument.selection.bounds.join().replace(/[^0-9,]/g, '')",
            "10,10,30,30" },
        // The copy is the last of the saved paths; the work path comes behind it.
        { "makeWorkPath(); var copy = paths[0].duplicate(); [copy.name, copy == paths[2], "
          "paths[3].kind].join()",
            "One copy,true,PathKind.WORKPATH" },
    };
    for (const auto& [script, expected] : cases)
        EXPECT_EQ(run(script), expected) << script;
}

// A work path is known by its kind alone, and there may soon be another one.
TEST_F(Paths, StayWhatTheyWereWhenTheWorkPathChanges)
{
    // Naming the work path makes it a saved one, so the second makeWorkPath() adds a path and does
    // not replace it. The script's path object moves along with the name. Its sub-path and point
    // objects do not: the path hands out new ones afterwards, and those taken earlier are no
    // longer equal to them.
    EXPECT_EQ(run(R"(
        var path = makeWorkPath(), line = path.subPathItems[0], corner = line.pathPoints[0];
        path.name = 'Frame';
        var next = makeWorkPath();
        [path.name, path == paths.getByName('Frame'), path != next, path.subPathItems[0] != line,
            path.subPathItems[0].pathPoints[0] != corner, path.subPathItems[0].closed].join();
    )"),
        "Frame,true,true,true,true,true");
    // The old object must not slip over to the new work path, or the last remove() would delete a
    // path that the script never got hold of through it.
    EXPECT_THAT(errorOf("var path = makeWorkPath(); path.remove(); makeWorkPath(); path.remove()"),
        StartsWith("8800: "));
}

TEST_F(Paths, AreLeftAloneWhileAnotherDocumentIsActive)
{
    // The path, its line and its corner are all fetched while their document is active. What fails
    // later therefore fails because of the switch to documents[1], not because the objects could
    // not be had.
    const std::string away = "activeDocument = documents[0]; var away = others.add('Away', [square]), "
                             "line = away.subPathItems[0], corner = line.pathPoints[0]; "
                             "activeDocument = documents[1]; ";
    // Reading is refused as well as writing, down to a single point. A script that raises no error
    // would end with its own value in place of the number.
    for (const char* script :
        { "others[0]", "others.getByName('Away')", "others.add('More', [])", "away.name",
            "away.name = 'Near'", "away.kind", "away.kind = PathKind.NORMALPATH", "away.makeClippingPath()",
            "away.select()", "away.makeSelection()", "away.fillPath()", "away.strokePath()",
            "away.duplicate()", "away.remove()", "away.subPathItems.length", "line.closed", "corner.anchor" })
        EXPECT_THAT(run(away + "try { " + script + " } catch (e) { e.number }"), "8100") << script;
    // deselect() is let through: its event names the class of paths and no single one. The parent
    // can be told from any document.
    EXPECT_EQ(run(away + "away.deselect(); away.parent == documents[0]"), "true");
}

TEST_F(Paths, RefuseWhatIsNoPath)
{
    run("paths.add('One', [square])");
    // Drops the events of the path just added, so that the empty log at the end speaks for the
    // refused scripts alone.
    log();
    // The mistakes go deeper from case to case: no argument, no array, an array of the wrong
    // things, then wrong or missing values inside a sub-path and inside a point. In the second
    // case square is itself a SubPathInfo and would have to stand in an array. point([1]) lacks
    // its second coordinate.
    const std::pair<const char*, const char*> cases[] = {
        { "paths.add('Two')", "1243: Illegal argument - argument 2\n- Required value is missing" },
        { "paths.add('Two', square)", "1243: Illegal argument - argument 2\n- Array expected" },
        { "paths.add('Two', [point([1, 2])])", "1220: Illegal Argument\n- SubPathInfo expected" },
        { "paths.add('Two', [part(ShapeOperation.SHAPEADD, [square])])", "1220: " },
        { "paths.add('Two', [new SubPathInfo()])",
            "1280: The property was not initialized\n- SubPathInfo.operation" },
        { "paths.add('Two', [part(ShapeOperation.SHAPEADD, [new PathPointInfo()])])", "1280: " },
        { "paths.add('Two', [part(ShapeOperation.SHAPEADD, [point([1])])])", "1231: " },
        { "new PathPointInfo().kind", "1280: " },
        { "paths[0].kind = PathKind.WORKPATH", "1220: " },
        { "paths[0].fillPath('red')", "1220: " },
    };
    for (const auto& [script, error] : cases)
        EXPECT_THAT(errorOf(script), StartsWith(error)) << script;
    // A description is checked to its last point before the first event is played, so a refused
    // add leaves no half-made path behind.
    EXPECT_THAT(log(), IsEmpty());
}

TEST_F(Paths, AreDescribedAsTheyAreMade)
{
    run("paths.add('One', [square])");
    // Path 501 of document 102, fetched without a script; it is the same path that the line above
    // has added.
    const auto path = CLxPathItem::getOrCreate({ 501, 102 });
    VxCore::Variant infos;
    // 'PT52' gives the shape as an array of descriptions, one for each sub-path, in the form that
    // add() takes. Square is one sub-path, hence the length of 1.
    ASSERT_EQ(path->get('PT52', infos, nullptr), VxCore::kDone);
    ASSERT_EQ(infos.getArray()->length(), 1u);

    VxCore::LiveObject* copy = nullptr;
    // The clone comes with a reference that belongs to this test. It is given back below only
    // after add() has used the object.
    ASSERT_EQ((*infos.getArray())[0].getLiveObject()->clone(copy), VxCore::kDone);
    CLxPathItems::create(*path->getParent())->add("Two", { copy });
    copy->release();
    // The third corner of square: the points have come through both the description and its clone.
    EXPECT_EQ(run("paths[1].subPathItems[0].pathPoints[2].anchor"), "30,30");
}

TEST_F(Paths, AreReadAgainWhenTheyHaveChanged)
{
    // The work path is replaced in each round but stays at position 0. A shape remembered from the
    // first round would give 10,10,10.
    EXPECT_EQ(run(R"(
        var selection = activeDocument.selection, looks = [];
        for (var edge = 10; edge <= 30; edge += 10) {
            selection.select([[edge, edge], [90, edge], [90, 90], [edge, 90]]);
            selection.makeWorkPath();
            looks.push(paths[0].subPathItems[0].pathPoints[0].anchor[0]);
        }
        looks.join())"),
        "10,20,30");
}
