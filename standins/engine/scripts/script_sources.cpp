#include "standins/engine/scripts/script_sources.h"

namespace VxScript {

namespace {

constexpr std::size_t kMostSources = 50;

}

std::string ScriptSources::makeName(const VxCore::String& fileName)
{
    static int unnamed = 0;
    return fileName.isEmpty() ? "(script " + std::to_string(++unnamed) + ")" : fileName.toUtf8();
}

void ScriptSources::keep(const std::string& name, const VxCore::String& text)
{
    std::erase_if(m_sources, [&](const Source& source) { return source.name == name; });
    m_sources.push_back({ name, text });
    if (m_sources.size() > kMostSources)
        m_sources.pop_front();
}

const VxCore::String* ScriptSources::find(std::string_view name) const
{
    for (const Source& source : m_sources)
        if (source.name == name)
            return &source.text;
    return nullptr;
}

VxCore::String ScriptSources::fileNameOf(std::string_view name)
{
    return name.starts_with('(') ? VxCore::String() : VxCore::String(name);
}

}
