/*
 * Checks the measurement log of the application and the measurement scale of a document by the
 * events that scripts send. Log calls become one event each, holding only the arguments that were
 * given. The scale can also be changed in an inactive document, whereas recording and counting
 * need the active one. Refused calls and values must send no event.
 */
#include "tests/objectmodel/document_part_fixture.h"

using Measurement = DocumentPartTest;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(Measurement, LogIsExportedAndCleared)
{
    // The script path /c/a.txt is sent as a Windows path, its backslash doubled by the notation of
    // the log. Of the data points 'angle', 5 and 'area' the number is left out, and the other two
    // are sent in their order.
    const std::pair<const char*, const char*> cases[] = {
        { "exportMeasurements(File('/c/a.txt'))", R"(exportMeasurements [["file","path","C:\\a.txt"]])" },
        { "exportMeasurements(File('/c/a.txt'), MeasurementRange.ACTIVEMEASUREMENTS, ['angle', 5, 'area'])",
            R"(exportMeasurements [["file","path","C:\\a.txt"],["range","enum",["measurementRange","selectedMeasurements"]],["dataPoints","list",[["enum",["measurementDataPoint","angle"]],["enum",["measurementDataPoint","area"]]]]])" },
        { "deleteMeasurements()", "deleteMeasurements []" },
        { "deleteMeasurements(MeasurementRange.ALLMEASUREMENTS)",
            R"(deleteMeasurements [["range","enum",["measurementRange","allMeasurements"]]])" },
    };
    for (const auto& [call, event] : cases)
        EXPECT_THAT(eventsOf(std::string("app.measurementLog.") + call), ElementsAre(event));
    EXPECT_EQ(
        run("[app.measurementLog === measurementLog, measurementLog.parent === app].join()"), "true,true");
}

// The editor measures the active document, whichever one a script names.
TEST_F(Measurement, NeedsTheActiveDocument)
{
    // This drops the events so far, so that the last log() shows only what the refused calls have
    // sent.
    log();
    for (const char* call : { "back.recordMeasurements()", "back.autoCount(back.channels[0], 100)" })
        EXPECT_THAT(errorOf(call), StartsWith("8100: ")) << call;
    EXPECT_THAT(log(), IsEmpty());
}

// A change of one field sends all four, the others with their present values. The document is
// named by its id, 101, as it is not the active one.
TEST_F(Measurement, ScaleIsSentAsAWhole)
{
    // An inactive document keeps its own scale.
    EXPECT_THAT(eventsOf("back.measurementScale.pixelLength = 50"),
        ElementsAre(
            R"(setd [["null","reference",[["property","Prpr","measurementScale"],["id","Dcmn",101]]],["T   ","object",["measurementScale",[["name","text","Default"],["pixelLength","integer",50],["logicalLength","double",1],["logicalUnits","text","pixels"]]]]])"));
    // The pixel length of 50 from the first change must survive the later ones. An empty name is
    // allowed, hence the leading comma, and front keeps its unit.
    EXPECT_EQ(run(R"(
        var scale = back.measurementScale;
        scale.name = '';
        scale.logicalLength = 2.5;
        scale.logicalUnits = 'mm';
        [scale.name, scale.pixelLength, scale.logicalLength, scale.logicalUnits, front.measurementScale.logicalUnits,
            scale.parent === back].join();
    )"),
        ",50,2.5,mm,pixels,true");

    log();
    // Unlike the name, the unit must not be empty. Negative lengths get the same code, and
    // undefined is refused with another.
    const std::pair<const char*, const char*> errors[] = {
        { "logicalUnits = ''", "1281: " },
        { "pixelLength = -1", "1281: " },
        { "logicalLength = -0.5", "1281: " },
        { "name = undefined", "1238: " },
    };
    for (const auto& [change, code] : errors)
        EXPECT_THAT(errorOf(std::string("front.measurementScale.") + change), StartsWith(code)) << change;
    EXPECT_THAT(log(), IsEmpty());
}
