/*
 * Checks how command line arguments become scripts, new documents, settings and waiting modes, and
 * how wrong ones are refused. The tests go through parse(), which passes on the arguments without
 * a program name. Good input comes back as a CommandLine to look into; bad input throws WrongUsage
 * with a message of one line.
 */
#include "standins/host/command_line.h"
#include "standins/host/model/type_ids.h"
#include <gmock/gmock.h>

using namespace host;
using testing::HasSubstr;

namespace {

CommandLine parse(std::vector<const char*> arguments)
{
    return CommandLine::parse(arguments);
}

}

TEST(CommandLine, TakesScriptsInTheirOrder)
{
    // After the first "--" nothing is an option any more, so the last "-e" and "--" are file
    // names. With a.jsx, the text 1+1 and b.jsx that makes five scripts.
    const CommandLine line =
        parse({ "a.jsx", "-e", "1+1", "--dialogs", "errors", "b.jsx", "--host", "UIBR=3", "--", "-e", "--" });
    ASSERT_EQ(line.scripts.size(), 5u);
    EXPECT_EQ(line.scripts[1].kind, CommandLine::Script::Text);
    EXPECT_EQ(line.scripts[1].content, "1+1");
    EXPECT_EQ(line.scripts[2].content, "b.jsx");
    EXPECT_EQ(line.scripts[3].kind, CommandLine::Script::File);
    EXPECT_EQ(line.dialogMode, DialogMode::ErrorsOnly);
    EXPECT_EQ(line.hostProperties.at('UIBR'), 3);
}

// The registry has the first one for COM, and programs start each other with the rest.
TEST(CommandLine, WaitsForOtherPrograms)
{
    for (std::vector<const char*> arguments : std::initializer_list<std::vector<const char*>> {
             { "/Automation" }, { "--serve" }, { "-specifier", "lumivorex-110.064" } }) {
        const CommandLine line = parse(arguments);
        // Having no script is no error here, while an empty command line is refused with "nothing
        // to run".
        EXPECT_TRUE(line.waitsForMessages && line.scripts.empty()) << arguments[0];
    }
}

TEST(CommandLine, DescribesNewDocuments)
{
    // The size is given in pixels but stored at 72 to the inch: 600 pixels at 300 an inch are 2
    // inches, so 144. Without a resolution 400 stays 400. The name starts behind the second part's
    // colon and may hold colons itself.
    const CommandLine line = parse({ "--new", "400x300", "--new", "600x300@300:Map: north", "a.jsx" });
    ASSERT_EQ(line.documents.size(), 2u);
    EXPECT_EQ(line.documents[0].get<UnitDouble>('Wdth'), (UnitDouble { '#Rlt', 400 }));
    EXPECT_FALSE(line.documents[0].has('Nm  '));
    EXPECT_EQ(line.documents[1].get<UnitDouble>('Wdth'), (UnitDouble { '#Rlt', 144 }));
    EXPECT_EQ(line.documents[1].get<std::u16string>('Nm  '), u"Map: north");
}

TEST(CommandLine, SaysInOneLineWhatIsWrong)
{
    // A new document alone gives nothing to run. For most bad values the expected text is the
    // value in quotes, so that the user sees which argument was meant.
    const std::pair<std::vector<const char*>, const char*> cases[] = {
        { {}, "nothing to run" },
        { { "--new", "400x300" }, "nothing to run" },
        { { "--frob", "a.jsx" }, "--frob" },
        { { "a.jsx", "-e" }, "followed by TEXT" },
        { { "--new", "400", "a.jsx" }, "\"400\"" },
        { { "--new", "0x300", "a.jsx" }, "\"0x300\"" },
        { { "--new", "30001x300", "a.jsx" }, "\"30001x300\"" },
        { { "--new", "400x300@", "a.jsx" }, "\"400x300@\"" },
        { { "--new", "400x300@inf", "a.jsx" }, "\"400x300@inf\"" },
        { { "--new", "400x300:", "a.jsx" }, "\"400x300:\"" },
        { { "--new", "400x300cm", "a.jsx" }, "\"400x300cm\"" },
        { { "--dialogs", "some", "a.jsx" }, "\"some\"" },
        { { "--host", "UIBR", "a.jsx" }, "\"UIBR\"" },
        { { "--host", "UIBR=dark", "a.jsx" }, "\"UIBR=dark\"" },
        { { "--log-reads", "a.jsx" }, "--log FILE" },
        { { "a.jsx", "--ui" }, "followed by FILE" },
        { { "--serve", "--ui", "steps" }, "--serve" },
    };
    for (const auto& [arguments, expected] : cases) {
        try {
            parse(arguments);
            // Reached only if parse() accepted the arguments; without it such a row would pass
            // unnoticed.
            ADD_FAILURE() << expected;
        } catch (const CommandLine::WrongUsage& usage) {
            EXPECT_THAT(usage.what(), HasSubstr(expected));
            EXPECT_THAT(usage.what(), Not(HasSubstr("\n")));
        }
    }
}

TEST(CommandLine, HelpsWithWhatThereIs)
{
    // Help is returned as text in the answer and not thrown as wrong usage.
    const std::string help = parse({ "--help" }).answer;
    EXPECT_THAT(help, HasSubstr("--dialogs none|errors|all"));
    EXPECT_THAT(help, HasSubstr("wait \"TITLE\""));
}
