#pragma once

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string>
#include <sys/wait.h>
#include <utility>

// The release build when the tests run for that one; otherwise the editor was built with them.
inline const char* const kRelease = std::getenv("DIRIVO_RELEASE");
inline const std::string kEditor = kRelease ? kRelease : EDITOR;

// What a shell takes as this one word, whatever is in it.
inline std::string shellWord(std::string_view text)
{
    std::string word = "'";
    for (const char character : text)
        word += character == '\'' ? std::string("'\\''") : std::string(1, character);
    return word + '\'';
}

// An editor as people start it in a terminal. What it says on its two outputs comes line by line.
class RunningEditor
{
public:
    struct Place
    {
        std::string folder = ".";
        std::string home = std::getenv("DIRIVO_HOME");
    };
    RunningEditor(const std::string& arguments, const Place& place)
        : m_output(
            popen(("cd " + shellWord(place.folder) + " && echo $$ && DIRIVO_HOME=" + shellWord(place.home)
                      + " exec env --default-signal=INT setpriv --pdeathsig KILL " + shellWord(kEditor)
                      + " 2>&1 " + arguments)
                      .c_str(),
                "r"))
        , m_process(std::stoi(readLine()))
    {
    }
    explicit RunningEditor(const std::string& arguments)
        : RunningEditor(arguments, Place())
    {
    }
    RunningEditor(const RunningEditor&) = delete;
    RunningEditor& operator=(const RunningEditor&) = delete;
    ~RunningEditor()
    {
        if (m_output)
            kill(m_process, SIGKILL);
        finish();
    }

    std::string readLine()
    {
        std::string line;
        for (int character; (character = std::fgetc(m_output)) != EOF && character != '\n';)
            line += static_cast<char>(character);
        return line;
    }
    std::string readAll()
    {
        std::string text;
        for (int character; (character = std::fgetc(m_output)) != EOF;)
            text += static_cast<char>(character);
        return text;
    }

    // How often its main thread has gone to sleep.
    int countSleeps() const
    {
        std::ifstream status("/proc/" + std::to_string(m_process) + "/status");
        std::string word;
        while (status >> word && word != "voluntary_ctxt_switches:") { }
        int count = 0;
        status >> count;
        return count;
    }

    void interrupt() const { kill(m_process, SIGINT); }
    // Answers the exit status, as a shell does.
    int finish()
    {
        std::FILE* output = std::exchange(m_output, nullptr);
        const int status = output ? pclose(output) : 0;
        return WIFSIGNALED(status) ? 128 + WTERMSIG(status) : WEXITSTATUS(status);
    }

private:
    std::FILE* m_output;
    pid_t m_process;
};
