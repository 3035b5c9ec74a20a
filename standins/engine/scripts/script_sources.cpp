#include "standins/engine/scripts/script_sources.h"

#include <algorithm>

namespace VxScript {

namespace {

constexpr std::size_t kMostSources = 50;
// Of all of them, in characters.
constexpr std::size_t kMostText = 4 << 20;

}

std::string ScriptSources::makeName(const VxCore::String& fileName)
{
    static int unnamed = 0;
    return fileName.isEmpty() ? "(script " + std::to_string(++unnamed) + ")" : fileName.toUtf8();
}

void ScriptSources::keep(const std::string& name, const VxCore::String& text)
{
    const auto former = std::ranges::find(m_sources, name, &Source::name);
    if (former != m_sources.end())
        drop(former);
    const auto oldest =
        std::ranges::find_if(m_sources, [this](const Source& source) { return !isRunning(source); });
    if (m_sources.size() >= kMostSources && oldest != m_sources.end())
        drop(oldest);
    dropLargeOnes();
    m_sources.push_back({ name, text });
    m_length += text.length();
}

void ScriptSources::dropLargeOnes()
{
    const auto lengthToDrop = [this](const Source& source) {
        return isRunning(source) ? 0 : source.text.length();
    };
    while (m_length > kMostText) {
        const auto longest = std::ranges::max_element(m_sources, {}, lengthToDrop);
        if (lengthToDrop(*longest) == 0)
            return;
        drop(longest);
    }
}

bool ScriptSources::isRunning(const Source& source) const
{
    return std::ranges::find(m_running, source.name) != m_running.end();
}

void ScriptSources::drop(std::deque<Source>::iterator source)
{
    m_length -= source->text.length();
    m_sources.erase(source);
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

std::string ScriptSources::nameOf(const VxCore::String& fileName, const VxCore::String& text) const
{
    if (!fileName.isEmpty())
        return fileName.toUtf8();
    const auto running = std::ranges::find_if(m_running, [&](const std::string& name) {
        const VxCore::String* source = find(name);
        return source && *source == text;
    });
    return running != m_running.end() ? *running : std::string();
}

}
