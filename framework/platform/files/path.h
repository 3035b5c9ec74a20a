#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Zalmo {

class CStr;

// Absolute paths as the system takes them: "C:\..." or "\\server\share\...". A folder ends in '\'.

// Pieces that make up the path when put together again.
struct CPathParts
{
    // "C:\" or "\\server\share\".
    std::u16string_view root;
    // From there to behind the last '\'.
    std::u16string_view directory;
    std::u16string_view baseName;
    // With its dot. A name that begins with its only dot has none.
    std::u16string_view extension;

    std::u16string_view name() const { return { baseName.data(), baseName.size() + extension.size() }; }
};
CPathParts splitPath(std::u16string_view path);

// The folder that holds what the path names; a root is in none.
std::optional<std::u16string> parentPath(std::u16string_view path);
// Moves the path up by that many levels, or to its root. The answer is the number of levels gone.
uint32_t parentPathLevels(std::u16string& path, uint32_t levels);

// An empty path stays empty.
void appendPathSeparator(std::u16string& path);
void removePathSeparator(std::u16string& path);
void slashesToBackslashes(std::u16string& path);

// The path that a text of the framework means; the text may be a localization key.
std::u16string pathFromText(const CStr& text);

enum class EntryKind : uint8_t { None, File, Directory };
EntryKind entryKindAt(const std::u16string& path);

}
