#include "framework/core/text/string.h"
#include <algorithm>

// A string as a path. Both '\' and '/' separate its parts.

namespace Zalmo {

namespace {

constexpr std::string_view kSeparators = "\\/";

bool isSeparator(char byte)
{
    return kSeparators.find(byte) != std::string_view::npos;
}

bool beginsWithTwoSeparators(std::string_view path)
{
    return path.size() >= 2 && isSeparator(path[0]) && isSeparator(path[1]);
}

}

char32_t CStr::pathSeparator() const
{
    return view().find('/') != std::string_view::npos ? '/' : '\\';
}

bool CStr::isNotPathRoot() const
{
    const std::string_view path = view();
    if (length() < 2 || (length() == 2 && beginsWithTwoSeparators(path)))
        return false;
    return length() != 3 || *CStrIterator(*this, 1) != ':';
}

void CStr::stripTrailingSeparator()
{
    if (isNotPathRoot() && isSeparator(view().back()))
        truncate(length() - 1);
}

void CStr::ensureTrailingSeparator()
{
    if (isNotEmpty() && !isSeparator(view().back()))
        appendChar(pathSeparator());
}

void CStr::fileName(CStr& name) const
{
    CStr path(*this);
    path.stripTrailingSeparator();
    CStrIterator start = path.end();
    if (start.findPrevious(path.pathSeparator()))
        ++start;
    name = path.substringFrom(start);
}

void CStr::extension(CStr& extension) const
{
    CStr name;
    splitExtension(name, extension);
}

void CStr::splitExtension(CStr& name, CStr& extension, ExtensionOf part) const
{
    CStr text(*this);
    if (part == ExtensionOf::FileName)
        fileName(text);
    CStrIterator dot = text.end();
    const bool hasExtension = dot.findPrevious('.');
    name = hasExtension ? text.substringTo(dot) : text;
    extension = hasExtension ? text.substringFrom(++dot) : CStr();
}

void CStr::toParentFolder()
{
    if (!isNotPathRoot())
        return;
    stripTrailingSeparator();
    const std::size_t separator = view().find_last_of(kSeparators);
    if (separator == std::string_view::npos)
        return;
    // The server of a network path has no parent.
    const uint32_t kept = static_cast<uint32_t>(separator) + 1;
    if (kept < 3 && beginsWithTwoSeparators(view()))
        return;
    replaceBytes(kept, byteLength() - kept, {});
}

void CStr::splitPath(CStr& server, CStr& share, CStr& drive, std::vector<CStr>& folders, CStr& fileName) const
{
    std::vector<CStr> pieces;
    split(pieces, '\\');
    server = share = drive = fileName = CStr();

    auto piece = pieces.begin();
    const auto nextText = [&] {
        piece = std::find_if(piece, pieces.end(), [](const CStr& text) { return text.isNotEmpty(); });
        return piece == pieces.end() ? CStr() : *piece++;
    };
    if (pieces.size() >= 2 && pieces[0].isEmpty() && pieces[1].isEmpty()) {
        server = nextText();
        share = nextText();
    } else if (!pieces.empty() && pieces[0].length() == 2 && *pieces[0].last() == ':') {
        drive = CStr(*piece++, 0u, 1u);
    }
    if (piece == pieces.end())
        return;
    fileName = pieces.back();
    std::copy_if(piece, pieces.end() - 1, std::back_inserter(folders),
        [](const CStr& text) { return text.isNotEmpty(); });
}

void CStr::composePath(const CStr& server, const CStr& share, const CStr& drive,
    const std::vector<CStr>& folders, const CStr& fileName)
{
    std::vector<CStr> pieces;
    if (server.isNotEmpty())
        pieces = { CStr(), CStr(), server, share };
    else if (drive.isNotEmpty())
        pieces = { drive + ":" };
    pieces.insert(pieces.end(), folders.begin(), folders.end());
    pieces.push_back(fileName);
    join(pieces, '\\');
}

}
