/*
 * Tests the registry that reads installed programs from Targets.xml, from parsing and grouping to
 * launching real processes. A test composes the XML with the small text helpers, writes it with
 * configure, and then asks the registry through getRegistry. Drive C: of the registry is the
 * folder in DIRIVO_HOME, so C:\apps\x.exe is a file that addProgram can create there. The registry
 * and the folders outlive a single test unless the fixture's destructor clears them.
 */
#include "scriptobjects/linkora/message.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/targets/irx_connector.h"
#include "scriptobjects/linkora/transport/inter_app_stream.h"
#include "tests/scriptobjects/linkora/messaging_fixture.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using VxObjects::LKConnectorAppInfo;
using Specifier = Linkora::Specifier;

// Programs that are installed in the test's home.
class ConnectorTest : public MessagingTest
{
protected:
    // The registry is dropped as well as its files, so the next test does not start with programs
    // remembered from this one.
    ~ConnectorTest() override
    {
        VxObjects::setTargetRegistry(nullptr);
        std::filesystem::remove_all(m_home / "Program Files");
        std::filesystem::remove_all(m_home / "apps");
    }

    // Replaces the whole file, so a second call must list again what should stay installed.
    void configure(const std::string& elements)
    {
        const auto folder = m_home / "Program Files" / "Common Files" / "Oxbel" / "Linkora";
        std::filesystem::create_directories(folder);
        // The unnamed stream is flushed and closed at the end of this statement; a later write
        // would undo the time set below.
        std::ofstream(folder / "Targets.xml") << "<Configuration>" << elements << "</Configuration>";
        // Two files of one moment would look the same.
        std::filesystem::last_write_time(folder / "Targets.xml", m_time += std::chrono::seconds(1));
    }
    static std::string entry(const std::string& code, const std::string& data)
    {
        return "<Other oxbelCode='/oxbel/linkora/" + code + "'>" + data + "</Other>";
    }
    // The value goes in unescaped, so a caller must write & as &amp; itself.
    static std::string data(const std::string& key, const std::string& value)
    {
        return "<Data key='" + key + "'>" + value + "</Data>";
    }
    // All paths get the same key, Group000, so a reader that kept one value per key would lose
    // groups.
    static std::string groups(const std::vector<std::string>& paths)
    {
        std::string all;
        for (const std::string& path : paths)
            all += data("Group000", "/oxbel/linkora/groups/" + path);
        return entry("groups", all);
    }
    static std::string installed(const std::vector<std::string>& programs)
    {
        std::string all;
        for (const std::string& program : programs)
            all += entry(program, data("Path", "C:\\apps\\" + program + ".exe"));
        return all;
    }

    // The file is a shell script in spite of its .exe name. It needs the execute permission to be
    // launched, and its commands see the launch arguments as $1 and so on.
    void addProgram(const char* name, const std::string& commands)
    {
        std::filesystem::create_directories(m_home / "apps");
        std::ofstream(m_home / "apps" / name) << "#!/bin/sh\n" << commands << "\n";
        std::filesystem::permissions(m_home / "apps" / name, std::filesystem::perms::owner_all);
    }

    // Choosing the default registry again keeps what it knows, and tests rely on this when they
    // launch in one call and look up the process id in the next. The cast throws if another kind
    // of registry is in place.
    VxObjects::IRXConnector& getRegistry()
    {
        VxObjects::selectRegistry("default");
        return dynamic_cast<VxObjects::IRXConnector&>(*VxObjects::getTargetRegistry());
    }
    // A program that is not found gives an empty path, just like a record without one.
    std::string pathOf(const char* specifier)
    {
        return getRegistry().find(Specifier(specifier)).value_or(LKConnectorAppInfo()).path;
    }

    std::filesystem::file_time_type m_time = std::filesystem::file_time_type::clock::now();
    // DIRIVO_HOME must name an existing folder, since canonical throws otherwise.
    const std::filesystem::path m_home = std::filesystem::canonical(std::getenv("DIRIVO_HOME"));
};

TEST_F(ConnectorTest, ReadsWhatIsInstalled)
{
    EXPECT_THAT(getRegistry().getSpecifiers(), ElementsAre());
    // The cases are a full entry with an unknown key, Colour, two programs whose path comes from a
    // Payload, one without a path, and redirections, one of which leads to itself.
    configure(
        entry("app-1.0",
            data("Specifier", "App-1.0") + data("Path", "C:\\apps\\app.exe") + data("IsShellTool", "true")
                + data("MessageDigest", "false") + data("LinkoraVersion", "2.5") + data("Colour", "red"))
        + entry("launched-1.0", "") + entry("beside-1.0", data("ExecutableBasename", "tool"))
        + entry("pathless-1.0", data("DisplayName", "Nowhere"))
        + entry("other-1.0", data("RedirectTo", "another-1.0"))
        + entry("another-1.0", data("RedirectTo", "app-1.0") + data("Path", "C:\\old.exe"))
        + entry("circle-1.0", data("RedirectTo", "circle-1.0")) + "<Payload>"
        + data("LinkoraCode", "/oxbel/linkora/launched-1.0") + data("LaunchPath", "C:\\p\\l.exe")
        + "</Payload><Payload>" + data("LinkoraCode", "/oxbel/linkora/none-1.0")
        + data("LinkoraCode1", "/oxbel/linkora/Beside-1.0") + data("ConfigurationPath", "C:\\p\\cfg\\app.xml")
        + "</Payload>");
    // The registry was already asked while there was no file, so it is told to read again.
    getRegistry().refresh();

    // Instance and endpoint play no part in the lookup. The specifier is put in lower case, and
    // the window class, which the file does not give, is the program's name.
    EXPECT_EQ(getRegistry().find(Specifier("app_2-1.0#ping")),
        (LKConnectorAppInfo { .specifier = "app-1.0",
            .path = "C:\\apps\\app.exe",
            .windowClass = "app",
            .messagingVersion = 2.5,
            .isShellTool = true,
            .messageDigest = false }));
    // The path of beside-1.0 is built from its configuration file: C:\p\cfg\app.xml leads to the
    // folder above cfg, and the basename gives C:\p\tool.exe. A redirection goes before the
    // entry's own path, so other-1.0 passes through another-1.0 and ends at app-1.0. The circle
    // ends without a path.
    for (const auto& [specifier, path] : {
             std::pair { "launched-1.0", "C:\\p\\l.exe" },
             { "beside-1.0", "C:\\p\\tool.exe" },
             { "other-1.0", "C:\\apps\\app.exe" },
             { "another-1.0", "C:\\apps\\app.exe" },
             { "circle-1.0", "" },
             { "pathless-1.0", "" },
         })
        EXPECT_EQ(pathOf(specifier), path) << specifier;
    EXPECT_FALSE(getRegistry().find(Specifier("pathless-1.0")));
}

TEST_F(ConnectorTest, SaysWhatIsWrongWithItsFile)
{
    // The element is not closed, so the file cannot be parsed. The registry then lists nothing and
    // reports the error in its diagnostics.
    configure("<Other>");
    EXPECT_THAT(getRegistry().getSpecifiers(), ElementsAre());
    std::string diagnostics;
    getRegistry().writeDiagnostics(diagnostics, "");
    EXPECT_THAT(diagnostics, HasSubstr("/targets/error;0;Error;C:\\Program Files\\Common Files\\Oxbel"));

    configure(installed({ "app-1.0" }));
    // The word refresh rereads the current registry, while an unknown name is refused with false.
    EXPECT_TRUE(VxObjects::selectRegistry("refresh"));
    EXPECT_THAT(getRegistry().getSpecifiers(), ElementsAre("app-1.0"));
    EXPECT_FALSE(VxObjects::selectRegistry("other"));
}

TEST_F(ConnectorTest, KnowsWhichProgramsBelongTogether)
{
    // A group path holds group, version and program, in that order. The pattern app-9.* puts both
    // 9.0 and 9.5 in suite 2, and 9.5 is also named in suite 3. The path named cut has too few
    // parts and is ignored.
    configure(installed({ "app-9.0", "app-9.5", "app-10.0", "pad-2.0", "pad-3.0" })
        + groups({ "Suite/2/app-9.*", "suite/2/pad-2.0", "suite/3/app-9.5", "suite/3/pad-3.0",
            "suite/3/ghost-1.0", "cut" }));
    VxObjects::IRXConnector& registry = getRegistry();
    // A program in several group versions belongs to the highest, so app-9.5 answers suite3. An
    // incomplete pad-3 is completed first, and ghost has a group although it is not installed.
    for (const auto& [program, group] : { std::pair { "app-9.5", "suite3" }, { "app-9.0", "suite2" },
             { "pad-3", "suite3" }, { "app-10.0", "" }, { "ghost", "suite3" } })
        EXPECT_EQ(registry.getGroup(Specifier(program)) + registry.getGroupVersion(Specifier(program)), group)
            << program;

    // Where the group version does not exist, as with 4, the highest installed version is the
    // answer. A member that is not installed gives an empty text.
    for (const auto& [program, version, found] : {
             std::tuple { "app", "3", "app-9.5" },
             { "pad", "2", "pad-2.0" },
             { "app", "4", "app-10.0" },
             { "ghost", "3", "" },
         })
        EXPECT_EQ(registry.getSpecifierForGroup(program, "suite", version), found) << program << version;

    // The sender's group decides: pad-3.0 gets app-9.5 from suite 3 although 10.0 is installed. A
    // sender without a group, or none at all, gets the highest version.
    for (const auto& [sender, target, found] : {
             std::tuple { "pad-3.0", "app", "app-9.5" },
             { "app-9.5", "pad", "pad-3.0" },
             { "app-9.0", "pad", "pad-2.0" },
             { "stranger-1.0", "app", "app-10.0" },
             { "", "pad", "pad-3.0" },
         })
        EXPECT_EQ(registry.getPreferredApplication(sender, target), found) << sender << " " << target;
}

TEST_F(ConnectorTest, WritesHowAProgramIsRegistered)
{
    configure(entry("app-1.0",
                  data("DisplayName", "Cut &amp; \"Paste\" &lt;1>") + data("Path", "C:\\a.exe")
                      + data("SupportsCVST", "true") + data("MessageDigest", "false"))
        + groups({ "suite/3/app-1.0" }));
    // Window class and version are filled in although the entry lacks them, and the path is left
    // out. In text only & and < are escaped here; quotes and > stay as they are.
    EXPECT_EQ(getRegistry().configurationXml("app-1.0"),
        "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n"
        "<Configuration>\n"
        "\t<Payload>\n"
        "\t\t<Data key=\"LinkoraCode\">/oxbel/linkora/app-1.0</Data>\n"
        "\t</Payload>\n"
        "\n"
        "\t<Other oxbelCode=\"/oxbel/linkora/app-1.0\">\n"
        "\t\t<Data key=\"Specifier\">app-1.0</Data>\n"
        "\t\t<Data key=\"WindowClassName\">app</Data>\n"
        "\t\t<Data key=\"DisplayName\">Cut &amp; \"Paste\" &lt;1></Data>\n"
        "\t\t<Data key=\"LinkoraVersion\">2</Data>\n"
        "\t\t<Data key=\"MessageDigest\">false</Data>\n"
        "\t\t<Data key=\"SupportsCVST\">true</Data>\n"
        "\t</Other>\n"
        "</Configuration>\n");
    EXPECT_THAT(getRegistry().configurationXml("groups"),
        HasSubstr("\t<Other oxbelCode=\"/oxbel/linkora/groups\">\n"
                  "\t\t<Data key=\"Group000\">/oxbel/linkora/groups/suite/3/app-1.0</Data>\n"));
    EXPECT_EQ(getRegistry().configurationXml("nobody-1.0"), "");
}

TEST_F(ConnectorTest, LaunchesWhatDevelopersPutBesideAProgram)
{
    // The old log is removed first, so a program that writes nothing cannot pass with the line of
    // the run before. Waiting for the process to end ensures that the line is complete when it is
    // read.
    const auto launch = [&] {
        std::filesystem::remove(m_home / "apps" / "log");
        EXPECT_TRUE(getRegistry().launch(Specifier("app_2-1.0"), "two", Linkora::Activate::No));
        const uint32_t process = getRegistry().find(Specifier("app_2-1.0"))->processId;
        while (VxObjects::isProcessAlive(process))
            usleep(1000);
        std::string line;
        std::getline(std::ifstream(m_home / "apps" / "log"), line);
        return line;
    };

    configure(installed({ "app-1.0", "missing-1.0" }));
    addProgram("app-1.0.exe", "echo installed $1 > log");
    addProgram("mine.exe", "echo mine $1 > log");
    EXPECT_EQ(launch(), "installed two");
    // Process ids are kept for each instance: app_2-1.0 was launched, so the one without a number
    // still has 0.
    EXPECT_EQ(getRegistry().find(Specifier("app-1.0"))->processId, 0u);
    // One program is listed but has no file, the other is not listed; both launches fail.
    EXPECT_FALSE(getRegistry().launch(Specifier("missing-1.0"), "", Linkora::Activate::No));
    EXPECT_FALSE(getRegistry().launch(Specifier("nobody-1.0"), "", Linkora::Activate::No));

    // The path is read from behind the first 36 bytes and ends at a zero byte. It replaces the
    // program of the entry, but the arguments are passed on unchanged.
    std::ofstream(m_home / "apps" / "DeveloperApp.pif")
        << std::string(36, 'x') << "C:\\apps\\mine.exe" << std::string(400, '\0');
    EXPECT_EQ(launch(), "mine two");
    // With both files present the link goes before the pif, so the installed program runs again.
    std::filesystem::create_symlink("app-1.0.exe", m_home / "apps" / "DeveloperApp.lnk");
    EXPECT_EQ(launch(), "installed two");
}

TEST_F(ConnectorTest, RemembersWhatItLaunchedWhenItsFileChanges)
{
    configure(installed({ "app-1.0" }));
    // With exec the sleep takes over the shell's process, so the id that is noted is the one to
    // kill at the end and no sleep is left behind.
    addProgram("app-1.0.exe", "exec sleep 20");
    Linkora main("pad-1.0", nullptr, Linkora::Role::Main);
    EXPECT_TRUE(Linkora::launch("app", "", Linkora::Activate::Yes));
    const uint32_t process = getRegistry().find(Specifier("app-1.0"))->processId;
    // The program moves from first to second place, so its process id must be carried over by
    // specifier and not by position.
    configure(installed({ "tool-1.0", "app-1.0" }));
    getRegistry().refresh();
    EXPECT_THAT(getRegistry().getSpecifiers(), ElementsAre("tool-1.0", "app-1.0"));
    EXPECT_TRUE(Linkora::isRunning("app-1.0"));
    EXPECT_FALSE(Linkora::isRunning("app_1-1.0"));
    kill(static_cast<pid_t>(process), SIGKILL);
}

TEST_F(ConnectorTest, SaysWhetherDigestsAreChecked)
{
    configure(entry("app-1.0", data("Path", "C:\\a.exe") + data("MessageAuthentication", "false")));
    const Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    // The entry of the main program sets these globals. Turning authentication off stops the
    // checking of digests, but they are still added to what is sent.
    EXPECT_FALSE(VxObjects::MessageGlobals::instance().checkDigest);
    EXPECT_TRUE(VxObjects::MessageGlobals::instance().addDigest);
}

// Two programs that asked each other before they answer would both wait.
TEST_F(ConnectorTest, DescribesOtherProgramsWithoutAskingThem)
{
    configure(installed({ "app-1.0", "other-1.0" }));
    const Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    // An open stream is enough to count as running; no process is launched here. The second stream
    // would receive a question sent to the other program, so it must stay empty, and the status of
    // that program is left blank.
    const VxObjects::InterAppStream other("other-1.0");
    VxObjects::InterAppStream questions("other-1.0#thread");
    std::string diagnostics;
    getRegistry().writeDiagnostics(diagnostics, "");
    for (const char* line : {
             "/targets/running;1;Running;2;\n",
             "/targets/running/app-1.0/status;0;Status;IDLE;\n",
             "/targets/running/app-1.0/thread;1;Thread;app-1.0#thread;\n",
             "/targets/running/other-1.0/status;0;Status;;\n",
         })
        EXPECT_THAT(diagnostics, HasSubstr(line));
    EXPECT_FALSE(questions.hasPending());
}

class InstalledProgramTest : public ConnectorTest
{
protected:
    // As a member of the derived class it is destroyed before the base destructor removes the
    // program's folder.
    OtherProgram server;
};

TEST_F(InstalledProgramTest, IsLaunchedForItsMessage)
{
    configure(installed({ "server-1.0" }));
    addProgram("server-1.0.exe", server.getStartCommand());
    Linkora main("app-1.0", nullptr, Linkora::Role::Main);
    // The server is not running yet, so the message itself causes the launch. The short name
    // server is completed to server-1.0.
    EXPECT_EQ(ask(main, request("server", "6*7"), Linkora::Launch::Yes), "Received() Result(42) ");
    const std::string diagnostics = Linkora::diagnostics(Linkora::Form::Entries);
    for (const char* line : {
             "/targets/running;1;Running;1;\n",
             "/targets/running/server-1.0;1;server-1.0;",
             "/targets/running/server-1.0/path;0;Path;C:\\apps\\server-1.0.exe;\n",
             "/targets/running/server-1.0/thread;1;Thread;server-1.0#thread;\n",
             "/targets/groups;0;Groups;(no groups defined);\n",
         })
        EXPECT_THAT(diagnostics, HasSubstr(line));
}
