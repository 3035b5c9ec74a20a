#pragma once

#include "standins/engine/string.h"
#include <deque>
#include <string>
#include <vector>

namespace VxScript {

// The texts that an engine runs, or has run lately. An error is reported with the text in which it happened.
class ScriptSources
{
public:
    // Keeps a text at least as long as it runs, however many others it runs itself.
    class Run
    {
    public:
        Run(ScriptSources& sources, const std::string& name, const VxCore::String& text)
            : m_sources(sources)
        {
            sources.keep(name, text);
            sources.m_running.push_back(name);
        }
        Run(const Run&) = delete;
        Run& operator=(const Run&) = delete;
        ~Run() { m_sources.m_running.pop_back(); }

    private:
        ScriptSources& m_sources;
    };

    // The name under which a script runs: that of its file, or a made-up one that no other engine uses.
    static std::string makeName(const VxCore::String& fileName);
    void keep(const std::string& name, const VxCore::String& text);
    // Those that do not run any more, while all together take too much memory.
    void dropLargeOnes();
    // The name of what the script gives to "eval" in its first line.
    static std::string evaluatedIn(const std::string& name) { return name + " line 1 > eval"; }

    // Null for a text that is not kept any more.
    const VxCore::String* find(std::string_view name) const;
    // Empty for a made-up name.
    static VxCore::String fileNameOf(std::string_view name);
    // The name of a text that a file holds, or that still runs; empty for any other.
    std::string nameOf(const VxCore::String& fileName, const VxCore::String& text) const;

private:
    struct Source
    {
        std::string name;
        VxCore::String text;
    };
    bool isRunning(const Source& source) const;

    std::deque<Source> m_sources;
    std::vector<std::string> m_running;
};

}
