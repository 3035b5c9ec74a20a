#include "standins/host/session.h"

#include "standins/engine/dialogs.h"
#include "standins/engine/engine.h"
#include "standins/engine/memory.h"
#include "standins/host/console_screen.h"
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/user_screen.h"
#include "standins/windows/files.h"
#include "standins/windows/mailslots.h"
#include "standins/windows/messages.h"
#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace host {

namespace {

// What the plug-in answers when a script ends with "cancel".
constexpr int32_t kStopped = 'STOP';

// As a shell's <(command) is one. What comes through it comes once.
bool isPipe(const std::string& file)
{
    std::error_code unreadable;
    return std::filesystem::is_fifo(file, unreadable);
}

std::string readAll(const std::string& file)
{
    std::ifstream in(file, std::ios::binary);
    return { std::istreambuf_iterator<char>(in), {} };
}

// Why the file cannot be read; empty when it can.
std::string readingErrorOf(const std::string& file)
{
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> in(std::fopen(file.c_str(), "rb"), std::fclose);
    if (!in)
        return std::strerror(errno);
    if (!isPipe(file))
        std::fgetc(in.get());
    return std::ferror(in.get()) ? std::strerror(errno) : "";
}

bool isReadable(const char* kind, const std::string& file, std::ostream& errors)
{
    const std::string error = readingErrorOf(file);
    if (!error.empty())
        errors << "Cannot read the " << kind << ' ' << file << ": " << error << '\n';
    return error.empty();
}

// A file that cannot be read is named before any script runs.
bool areFilesReadable(const CommandLine& line, std::ostream& errors)
{
    return (line.stepsFile.empty() || isReadable("steps", line.stepsFile, errors))
        && std::ranges::all_of(line.scripts, [&](const CommandLine::Script& script) {
               return script.kind == CommandLine::Script::Text
                   || isReadable("script", script.content, errors);
           });
}

Descriptor jobOf(const CommandLine::Script& script)
{
    if (script.kind == CommandLine::Script::Text)
        return { { 'jsTx', toUtf16(script.content) } };
    if (isPipe(script.content))
        return { { 'jsTx', toUtf16(readAll(script.content)) } };
    return { { 'jsCt', Alias { toWindowsPath(std::filesystem::absolute(script.content).native()) } } };
}

// The script's own text, or why the event could not be played at all.
std::string messageOf(const Descriptor& answer)
{
    for (HostID key : { 'jsMs', 'Msge' }) {
        if (const auto* text = answer.getIf<std::u16string>(key))
            return toUtf8(*text);
    }
    return {};
}

ExitStatus run(Editor& editor, const CommandLine::Script& script, DialogMode dialogMode, std::ostream& out,
    std::ostream& errors)
{
    const Outcome outcome = editor.play(typeID("OxbelScriptAutomation Scripts"), jobOf(script), dialogMode);
    if (outcome.pluginResult == kStopped)
        return ExitStatus::Cancelled;

    std::string message = messageOf(outcome.answer);
    if (outcome.result == 0) {
        if (message.empty() || out << message + '\n' << std::flush)
            return ExitStatus::Succeeded;
        errors << "Cannot write the result: " << std::strerror(errno) << std::endl;
        return ExitStatus::Failed;
    }
    if (message.empty())
        message = "The script failed with result " + std::to_string(outcome.pluginResult) + '.';
    if (script.kind == CommandLine::Script::File)
        errors << script.content << ": ";
    errors << toConsole(message) + '\n' << std::flush;
    return ExitStatus::Failed;
}

// Other programs can talk to the editor while it has time, until that is over or its screen is closed.
template <class Condition> void attendWhile(Condition goesOn, Editor& editor, UserScreen* user)
{
    // A user's screen has to be looked at; what else wakes the editor is mail.
    const DWORD longestPause = user ? 10 : 100;
    constexpr DWORD kShortestPause = 1;
    constexpr DWORD kTimeBetweenCollections = 200;

    DWORD pause = kShortestPause;
    DWORD waited = 0;
    while (goesOn() && !editor.isQuitting && !(user && user->isClosed())) {
        VxCore::Dialogs::handleMessages(VxCore::Dialogs::Messages::TakeAll);
        editor.idle();
        if (waited >= kTimeBetweenCollections) {
            VxScript::collectWhenQuiet();
            waited = 0;
        }
        // What has come may set off more within the editor.
        const bool hasMail = waitForMail(pause);
        waited += hasMail ? 0 : pause;
        pause = hasMail ? kShortestPause : std::min(2 * pause, longestPause);
    }
}

// The plug-in keeps a script's engine for them, and tells how long they are worth waiting for.
bool areAnswersExpected()
{
    return std::ranges::any_of(VxScript::Engine::getAll(), &VxScript::Engine::isAwaitingAnswers);
}

volatile std::sig_atomic_t isInterrupted = 0;

// So that an editor that has messages can tell what it leaves undone. One that does not end can still be
// killed with a second Ctrl+C.
void catchInterrupt()
{
    struct sigaction action = {};
    action.sa_handler = [](int) { isInterrupted = 1; };
    action.sa_flags = static_cast<int>(SA_RESETHAND);
    sigaction(SIGINT, &action, nullptr);
    sigaction(SIGTERM, &action, nullptr);
}

// The user is told why the run does not end.
void waitForAnswers(Editor& editor, UserScreen* user, std::ostream& errors)
{
    constexpr std::chrono::seconds kPatience(1);

    const auto start = std::chrono::steady_clock::now();
    bool isTold = false;
    const auto goesOn = [&] {
        if (isInterrupted || !areAnswersExpected())
            return false;
        if (!isTold && std::chrono::steady_clock::now() - start >= kPatience) {
            errors << "Waiting for answers to the messages of a script. Ctrl+C ends it." << std::endl;
            isTold = true;
        }
        return true;
    };
    attendWhile(goesOn, editor, user);
}

}

ExitStatus runSession(const CommandLine& line, Plugin plugin, std::ostream& out, std::ostream& errors)
{
    if (!areFilesReadable(line, errors))
        return ExitStatus::Failed;

    if (const std::string error = homeFolderError(); !error.empty())
        errors << "Nothing can be kept, and there is no drive C: " << error
               << ". DIRIVO_HOME can name another folder." << std::endl;

    std::ofstream logFile;
    if (!line.logFile.empty() && line.logFile != "-") {
        logFile.open(line.logFile, std::ios::app);
        if (!logFile) {
            errors << "Cannot write the log " << line.logFile << ": " << std::strerror(errno) << '\n';
            return ExitStatus::Failed;
        }
    }

    Editor editor;
    ConsoleScreen screen(editor, errors);
    std::optional<UserScreen> user;
    if (!line.stepsFile.empty() || line.wantsDisplay)
        user.emplace(editor, line, errors, [&screen] { screen.takeOverFromUser(); });
    auto& properties = editor.settings.properties;
    properties['stay'] = line.waitsForMessages;
    properties['scrs'] = !line.scripts.empty();
    for (const auto& [key, value] : line.hostProperties)
        properties[key] = value;
    for (const Descriptor& document : line.documents)
        editor.model.documents.add(document);
    if (!line.logFile.empty()) {
        std::ostream& log = logFile.is_open() ? logFile : errors;
        editor.log.tell(
            [&](const std::string& event) {
                // Several editors may share the file.
                if (log && !(log << event + '\n' << std::flush))
                    errors << "Cannot write the log " << line.logFile << ": " << std::strerror(errno)
                           << std::endl;
            },
            line.logsReads ? EventLog::Reads::Tell : EventLog::Reads::LeaveOut);
    }

    if (const int32_t refusal = editor.start(plugin)) {
        errors << "The plug-in did not start: "
               << (refusal == kMemoryFull ? "out of memory" : displayName(static_cast<HostID>(refusal)))
               << '\n';
        return ExitStatus::Failed;
    }
    isInterrupted = 0;
    if (line.waitsForMessages && line.scripts.empty())
        catchInterrupt();
    editor.idle();
    editor.hasStarted = true;
    for (const CommandLine::Script& script : line.scripts) {
        const ExitStatus status = run(editor, script, line.dialogMode, out, errors);
        if (status != ExitStatus::Succeeded)
            return status;
        properties['scrs'] = &script != &line.scripts.back();
        if (line.waitsForMessages && &script == &line.scripts.back())
            catchInterrupt();
        editor.idle();
        if (editor.isQuitting)
            break;
    }
    if (user)
        user->waitForUser();
    UserScreen* const screenOfUser = user ? &*user : nullptr;
    waitForAnswers(editor, screenOfUser, errors);
    if (line.waitsForMessages)
        attendWhile([] { return !isInterrupted; }, editor, screenOfUser);
    return logFile && !editor.hasHandlerFailed ? ExitStatus::Succeeded : ExitStatus::Failed;
}

}
