#include "framework/platform/files/path.h"

#include "framework/core/text/string.h"
#include "standins/windows/files.h"
#include <algorithm>

namespace Zalmo {

namespace {

std::size_t rootLength(std::u16string_view path)
{
    if (path.starts_with(u"\\\\")) {
        const std::size_t share = path.find(u'\\', 2);
        const std::size_t end = share == path.npos ? path.npos : path.find(u'\\', share + 1);
        return end == path.npos ? path.size() : end + 1;
    }
    if (path.size() < 2 || path[1] != u':')
        return 0;
    return path.substr(2).starts_with(u'\\') ? 3 : 2;
}

}

CPathParts splitPath(std::u16string_view path)
{
    const std::u16string_view root = path.substr(0, rootLength(path));
    path.remove_prefix(root.size());
    const std::u16string_view directory = path.substr(0, path.rfind(u'\\') + 1);
    path.remove_prefix(directory.size());
    const std::size_t dot = path.rfind(u'.');
    const std::size_t extension = dot == path.npos || dot == 0 ? path.size() : dot;
    return { root, directory, path.substr(0, extension), path.substr(extension) };
}

std::optional<std::u16string> parentPath(std::u16string_view path)
{
    const CPathParts parts = splitPath(path);
    std::u16string_view directory = parts.directory;
    if (parts.name().empty()) {
        if (directory.empty())
            return std::nullopt;
        directory.remove_suffix(1);
        directory = directory.substr(0, directory.rfind(u'\\') + 1);
    }
    std::u16string parent(parts.root);
    parent += directory;
    appendPathSeparator(parent);
    return parent;
}

uint32_t parentPathLevels(std::u16string& path, uint32_t levels)
{
    uint32_t gone = 0;
    for (; gone < levels; ++gone) {
        std::optional<std::u16string> parent = parentPath(path);
        if (!parent)
            break;
        path = std::move(*parent);
    }
    return gone;
}

void appendPathSeparator(std::u16string& path)
{
    if (!path.empty() && !path.ends_with(u'\\'))
        path += u'\\';
}

void removePathSeparator(std::u16string& path)
{
    if (path.ends_with(u'\\'))
        path.pop_back();
}

void slashesToBackslashes(std::u16string& path)
{
    std::ranges::replace(path, u'/', u'\\');
}

std::u16string pathFromText(const CStr& text)
{
    std::u16string path = CStr(text).localize().wstring();
    slashesToBackslashes(path);
    return path;
}

EntryKind entryKindAt(const std::u16string& path)
{
    const DWORD attributes = GetFileAttributesW(path.c_str());
    if (attributes == INVALID_FILE_ATTRIBUTES)
        return EntryKind::None;
    return attributes & FILE_ATTRIBUTE_DIRECTORY ? EntryKind::Directory : EntryKind::File;
}

}
