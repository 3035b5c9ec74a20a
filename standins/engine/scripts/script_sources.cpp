/*
 * Stores script texts by name, for finding a text by its name or the name by its text. A Run
 * stores its text through keep() and then lists the name as running until it ends. Both limits
 * remove only sources that are not in that list.
 */
#include "standins/engine/scripts/script_sources.h"

#include <algorithm>

namespace VxScript {

namespace {

// No hard limit: while all stored sources run, none can go and the list grows further.
constexpr std::size_t kMostSources = 50;
// Of all that do not run, in characters.
constexpr std::size_t kMostText = 4 << 20;

}

std::string ScriptSources::makeName(const VxCore::String& fileName)
{
    static int unnamed = 0;
    return fileName.isEmpty() ? "(script " + std::to_string(++unnamed) + ")" : fileName.toUtf8();
}

void ScriptSources::keep(const std::string& name, const VxCore::String& text)
{
    // Erasing first puts a repeated name at the end again, so the front stays the oldest.
    std::erase_if(m_sources, [&](const Source& source) { return source.name == name; });
    const auto oldest =
        std::ranges::find_if(m_sources, [this](const Source& source) { return !isRunning(source); });
    if (m_sources.size() >= kMostSources && oldest != m_sources.end())
        m_sources.erase(oldest);
    // Must come before the new text is added. Run lists the name only after this method, so a text
    // above the limit would be dropped before it runs.
    dropLargeOnes();
    m_sources.push_back({ name, text });
}

// Drops the longest first. Of 3, 2 and 1 million characters, the 3 million go and the rest fits.
// Running texts count as 0, so the longest is never one of them while the sum is too large.
void ScriptSources::dropLargeOnes()
{
    const auto lengthToDrop = [this](const Source& source) {
        return isRunning(source) ? 0 : source.text.length();
    };
    const auto isTooMuch = [&] {
        std::size_t length = 0;
        for (const Source& source : m_sources)
            length += lengthToDrop(source);
        return length > kMostText;
    };
    while (isTooMuch())
        m_sources.erase(std::ranges::max_element(m_sources, {}, lengthToDrop));
}

bool ScriptSources::isRunning(const Source& source) const
{
    return std::ranges::find(m_running, source.name) != m_running.end();
}

// The pointer holds only until sources are next added or dropped.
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

// Without a file name, only running texts are compared, the outermost first.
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
