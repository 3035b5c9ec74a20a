#include "objectmodel/application/preferences.h"

#include "exposure/script_enums.h"
#include "standins/engine/file_spec.h"
#include "tests/objectmodel/script_fixture.h"

using Preferences = ScriptTest;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

TEST_F(Preferences, ReadWhatTheyHaveWritten)
{
    // The right side is what reads back, which often differs from what was assigned. Some members
    // accept a value and keep their own: savePaletteLocations stays true and
    // useAdditionalPluginFolder stays false. The colour picker APPLE reads back as WINDOWS, and
    // 55.9 for maxRAMuse is cut to 55, not rounded to 56.
    const std::pair<const char*, const char*> cases[] = {
        { "colorPicker = ColorPicker.PLUGIN", "ColorPicker.PLUGIN" },
        { "colorPicker = ColorPicker.APPLE", "ColorPicker.WINDOWS" },
        { "interpolation = ResampleMethod.BICUBICSHARPER", "ResampleMethod.BICUBICSHARPER" },
        { "exportClipboard = false", "false" },
        { "showToolTips = false", "false" },
        { "keyboardZoomResizesWindows = true", "true" },
        { "autoUpdateOpenDocuments = true", "true" },
        { "showAsianTextOptions = true", "true" },
        { "beepWhenDone = true", "true" },
        { "dynamicColorSliders = false", "false" },
        { "savePaletteLocations = false", "true" },
        { "showEnglishFontNames = false", "false" },
        { "useShiftKeyForToolSwitch = false", "false" },
        { "textFontSize = FontSize.LARGE", "FontSize.LARGE" },
        { "numberOfHistoryStates = 1000", "1000" },
        { "createFirstSnapshot = false", "false" },
        { "nonLinearHistory = true", "true" },
        { "smartQuotes = false", "false" },
        { "imagePreviews = SaveBehavior.NEVERSAVE", "SaveBehavior.NEVERSAVE" },
        { "iconPreview = true", "true" },
        { "fullSizePreview = true", "true" },
        { "macOSThumbnail = true", "true" },
        { "windowsThumbnail = false", "true" },
        { "appendExtension = SaveBehavior.ASKWHENSAVING", "SaveBehavior.ASKWHENSAVING" },
        { "useLowerCaseExtension = false", "false" },
        { "askBeforeSavingLayeredTIFF = false", "false" },
        { "maximizeCompatibility = QueryStateType.NEVER", "QueryStateType.NEVER" },
        { "recentFileListLength = 5", "5" },
        { "colorChannelsInColor = true", "true" },
        { "useDiffusionDither = false", "true" },
        { "pixelDoubling = false", "true" },
        { "paintingCursors = PaintingCursors.PRECISE", "PaintingCursors.PRECISE" },
        { "otherCursors = OtherPaintingCursors.PRECISEOTHER", "OtherPaintingCursors.PRECISEOTHER" },
        { "gridSize = GridSize.LARGE", "GridSize.LARGE" },
        { "useVideoAlpha = false", "true" },
        { "gamutWarningOpacity = 12.5", "12.5" },
        { "rulerUnits = Units.MM", "Units.MM" },
        { "typeUnits = TypeUnits.MM", "TypeUnits.MM" },
        { "columnWidth = 20", "20" },
        { "columnGutter = 5", "5" },
        { "pointSize = PointType.TRADITIONAL", "PointType.TRADITIONAL" },
        { "guideStyle = GuideLineStyle.DASHED", "GuideLineStyle.DASHED" },
        { "gridStyle = GridLineStyle.DOTTED", "GridLineStyle.DOTTED" },
        { "gridSubDivisions = 8", "8" },
        { "showSliceNumber = false", "false" },
        { "useAdditionalPluginFolder = true", "false" },
        { "imageCacheLevels = 6", "6" },
        { "imageCacheForHistograms = true", "false" },
        { "maxRAMuse = 55.9", "55" },
        { "useHistoryLog = true", "true" },
        { "saveLogItems = SaveLogItemsType.LOGFILE", "SaveLogItemsType.LOGFILE" },
        { "editLogItems = EditLogItemsType.DETAILED", "EditLogItemsType.DETAILED" },
        { "fontPreviewSize = FontPreviewType.HUGE", "FontPreviewType.HUGE" },
        { "fontPreviewSize = FontPreviewType.NONE", "FontPreviewType.NONE" },
    };
    for (const auto& [assignment, expected] : cases) {
        // The name is the text before the first space: "columnWidth = 20" gives columnWidth. A row
        // without that space would leave strchr with a null pointer.
        const std::string name = std::string(assignment, strchr(assignment, ' '));
        // Assigning and reading happen in one script, through two separate uses of preferences.
        EXPECT_EQ(run("preferences." + std::string(assignment) + "; preferences." + name), expected)
            << assignment;
    }
}

namespace {

// One value of a group as the editor hears it.
std::string setting(const std::string& group, const std::string& writtenClass, const std::string& value)
{
    // The group is the property being set, and writtenClass is the class of the object sent for
    // it. They are separate parameters because they can differ, as HstP and CHsP do for the
    // history states.
    return R"({"play":"setd","dialogs":"errors","arguments":[["null","reference",[["property","Prpr",")"
        + group + R"("],["enum","capp","Ordn","Trgt"]]],["T   ","object",[")" + writtenClass + R"(",[)"
        + value + R"(]]]],"result":0})";
}

}

TEST_F(Preferences, TellTheEditorOnlyWhatChanges)
{
    // The editor gets the changed value alone, not the rest of its group. Numbers may carry a
    // unit: a column width of 20 goes out as "#Rlt" and a memory share of 100 as "#Prc". The
    // colour picker sits one object deeper than the others.
    const std::pair<const char*, std::string> cases[] = {
        { "colorPicker = ColorPicker.APPLE",
            setting("GnrP", "GnrP", R"(["Clrr","object",["Clrk",[["Pckr","enum",["PckK","SysP"]]]]])") },
        { "numberOfHistoryStates = 7", setting("HstP", "CHsP", R"(["MxmS","integer",7])") },
        { "rulerUnits = Units.MM", setting("UntP", "UntP", R"(["RlrU","enum",["RlrU","rulerMm"]])") },
        { "columnWidth = 20", setting("UntP", "UntP", R"(["ClmW","unit",["#Rlt",20]])") },
        { "maxRAMuse = 100", setting("CchP", "CchP", R"(["MmrU","unit",["#Prc",100]])") },
        { "fontPreviewSize = FontPreviewType.NONE",
            setting("typePreferences", "typePreferences", R"(["showFontPreviews","boolean",false])") },
    };
    // ElementsAre with one event also fails if an assignment plays a second one.
    for (const auto& [assignment, event] : cases) {
        run("preferences." + std::string(assignment));
        EXPECT_THAT(log(), ElementsAre(event)) << assignment;
    }
    // This relies on the last row, which turned the font previews off. Choosing a size from that
    // state takes two events, where turning them off took one.
    run("preferences.fontPreviewSize = FontPreviewType.LARGE");
    EXPECT_EQ(log().size(), 2);
}

TEST_F(Preferences, RefuseWrongValuesWithoutAnEvent)
{
    // The memory share has a lower and an upper bound with different numbers: 4 is too small, 101
    // too large, while 100 is accepted in the test above. An enumeration value of the wrong type
    // (1227) is told apart from one of the right type that does not fit here (1220).
    const std::pair<const char*, const char*> cases[] = {
        { "interpolation = ResampleMethod.NONE", "1220: " },
        { "interpolation = Units.CM", "1227: " },
        { "maxRAMuse = 4", "1240: " },
        { "maxRAMuse = 101", "1239: " },
        { "maxRAMuse = undefined", "1224: " },
        { "savePaletteLocations = undefined", "1238: " },
        { "additionalPluginFolder = 'C:/'", "1230: " },
        { "saveLogItemsFile = File('/c/log.txt')", "1200: " },
    };
    for (const auto& [assignment, code] : cases)
        EXPECT_THAT(errorOf("preferences." + std::string(assignment)), StartsWith(code)) << assignment;
    // Checked before the read below, so it covers the refused assignments alone. A value has to be
    // rejected before an event is played.
    EXPECT_THAT(log(), IsEmpty());
    // While no log file is in use, reading its name is an error of its own and does not give null.
    EXPECT_THAT(errorOf("preferences.saveLogItemsFile"), StartsWith("8503: "));
}

TEST_F(Preferences, NameTheFileOfTheLogOnceThereIsOne)
{
    // Both settings come first, because the test above shows the same assignment of the file
    // failing without them.
    run("preferences.useHistoryLog = true; preferences.saveLogItems = SaveLogItemsType.LOGFILEANDMETADATA");
    // Drops the events of the preparation, so that the comparison below sees the one for the file.
    log();
    EXPECT_EQ(run("preferences.saveLogItemsFile = File('/c/log.txt'); preferences.saveLogItemsFile.name"),
        "log.txt");
    // The file is not sent by itself: the event repeats that the log is on and where it is saved,
    // and adds the path at the end.
    EXPECT_THAT(log(),
        ElementsAre(setting("GnrP", "GnrP",
            R"(["historyLog","boolean",true],["Log ","boolean",true],["saveHistoryTo","enum",["saveHistoryToType","both"]],["File","path","C:\\log.txt"])")));
}

// There is one object, which scripts come by again.
TEST_F(Preferences, KeepWhatScriptsAddToThem)
{
    // The loop allocates 40 buffers of 1 << 24 bytes, 640 MiB together, to push the engine into
    // collecting garbage. Were the script object collected and made again, the note would be lost.
    EXPECT_EQ(run("preferences.note = 'mine'; for (var i = 0; i < 40; i++) new ArrayBuffer(1 << 24);"
                  "preferences.note"),
        "mine");
}
