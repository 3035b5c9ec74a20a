#pragma once

#include "standins/engine/string.h"
#include <deque>

namespace VxScript {

// The texts that an engine has run lately. An error is reported with the text in which it happened.
class ScriptSources
{
public:
    // The name under which a script runs: that of its file, or a made-up one that no other engine uses.
    static std::string makeName(const VxCore::String& fileName);
    void keep(const std::string& name, const VxCore::String& text);
    // What the script gives to "eval" in its first line.
    void keepForEval(const std::string& name, const VxCore::String& text)
    {
        keep(name + " line 1 > eval", text);
    }

    // Null for a text that is not kept any more.
    const VxCore::String* find(std::string_view name) const;
    // Empty for a made-up name.
    static VxCore::String fileNameOf(std::string_view name);

private:
    struct Source
    {
        std::string name;
        VxCore::String text;
    };
    std::deque<Source> m_sources;
};

}
