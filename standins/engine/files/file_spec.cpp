/*
 * Turns paths in Windows, script and home notation into one absolute form with backslashes, and
 * answers questions about them. The constructor and changePath send text through located, which
 * decodes it if needed and lets absolutePath join it to a base, split off the root and drop "."
 * and "..". The methods for names and parents work on that form alone. The disk is asked for links
 * and attributes, and where a plain name may or may not be encoded.
 */
#include "standins/engine/file_spec.h"

#include "standins/windows/files.h"
#include <algorithm>
#include <filesystem>
#include <vector>

namespace VxCore {

namespace {

bool isSeparator(char16_t unit)
{
    return unit == u'\\' || unit == u'/';
}

bool isLetter(char16_t unit)
{
    return (unit >= u'a' && unit <= u'z') || (unit >= u'A' && unit <= u'Z');
}

bool hasDrive(std::u16string_view path)
{
    return path.size() >= 2 && isLetter(path[0]) && path[1] == u':';
}

std::u16string currentFolder()
{
    // The first call gives the size with the terminator, the second the length without it, so
    // resizing cuts the terminator off.
    std::u16string folder(GetCurrentDirectoryW(0, nullptr), u'\0');
    folder.resize(GetCurrentDirectoryW(static_cast<DWORD>(folder.size()), folder.data()));
    return folder;
}

std::u16string homeFolder()
{
    char16_t folder[MAX_PATH] = {};
    SHGetSpecialFolderPathW(nullptr, folder, CSIDL_PROFILE, TRUE);
    return folder;
}

int hexadecimalDigit(char16_t unit)
{
    if (unit >= u'0' && unit <= u'9')
        return unit - u'0';
    if (unit >= u'a' && unit <= u'f')
        return unit - u'a' + 10;
    return unit >= u'A' && unit <= u'F' ? unit - u'A' + 10 : -1;
}

// Works on bytes, because one character beyond ASCII may take several escapes. "%20" becomes 2 *
// 16 + 0 = 32, a space; a percent sign without two hexadecimal digits after it, as in "100%",
// stays.
std::u16string decoded(std::u16string_view text)
{
    const std::string bytes = narrowName(text);
    std::string result;
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        int high = bytes[i] == '%' && i + 2 < bytes.size() ? hexadecimalDigit(bytes[i + 1]) : -1;
        int low = high >= 0 ? hexadecimalDigit(bytes[i + 2]) : -1;
        if (low < 0) {
            result += bytes[i];
            continue;
        }
        result += static_cast<char>(high * 16 + low);
        i += 2;
    }
    return widenRealName(result);
}

// The start of an absolute path, up to and with the separator before its first folder: "C:\" or
// "\\server\". What follows it is left in the path.
std::u16string takeRoot(std::u16string_view& path, std::u16string_view base)
{
    // "c:\x" gives "C:\" and leaves "\x". The separator left in front does no harm, since
    // absolutePath skips empty names.
    if (hasDrive(path)) {
        std::u16string root = String(path.substr(0, 2)).toUpper().data();
        path.remove_prefix(2);
        return root + u"\\";
    }
    if (path.size() >= 2 && isSeparator(path[0]) && isSeparator(path[1])) {
        // "\\server\share\f" gives "\\server\" and leaves "\share\f", so the share counts as the
        // first folder.
        std::size_t end = std::min(path.find_first_of(u"\\/", 2), path.size());
        std::u16string root = u"\\\\" + std::u16string(path.substr(2, end - 2)) + u"\\";
        path.remove_prefix(end);
        return root;
    }
    // A single letter between slashes is a drive: "/c/Users" gives "C:\" and leaves "/Users",
    // while "/cd/x" falls through.
    if (path.starts_with(u'/') && path.size() >= 2 && isLetter(path[1])
        && (path.size() == 2 || path[2] == u'/')) {
        std::u16string root = String(path.substr(1, 1)).toUpper().data();
        path.remove_prefix(2);
        return root + u":\\";
    }
    // A path without a root of its own takes the drive of the base, or C: if that has none. The
    // base is a view held by value, so the caller's is not shortened.
    return hasDrive(base) ? takeRoot(base, {}) : std::u16string(u"C:\\");
}

std::u16string absolutePath(std::u16string_view path, std::u16string_view base)
{
    bool isAbsolute = hasDrive(path) || (!path.empty() && isSeparator(path[0]));
    std::u16string whole(path);
    // Only "~" alone or before a slash means the home folder; "~x" is an ordinary name.
    if (path == u"~" || path.starts_with(u"~/"))
        whole = homeFolder() + std::u16string(path.substr(1));
    else if (!isAbsolute)
        whole = std::u16string(base) + u"\\" + whole;

    // A view into whole, as are the names collected below, so whole must not change from here on.
    std::u16string_view rest = whole;
    std::u16string root = takeRoot(rest, base);
    std::vector<std::u16string_view> names;
    while (!rest.empty()) {
        std::size_t end = std::min(rest.find_first_of(u"\\/"), rest.size());
        std::u16string_view name = rest.substr(0, end);
        rest.remove_prefix(std::min(end + 1, rest.size()));
        // ".." removes the name before it: "../b.txt" on C:\a\x gives C:\a\b.txt. At the root
        // there is nothing to remove, and it is dropped.
        if (name == u".." && !names.empty())
            names.pop_back();
        else if (!name.empty() && name != u"." && name != u"..")
            names.push_back(name);
    }

    std::u16string result = root;
    for (std::u16string_view name : names) {
        // The root already ends in a separator, so the first name gets none.
        if (result.size() > root.size())
            result += u'\\';
        result += name;
    }
    return result;
}

bool isThere(const std::u16string& path)
{
    return GetFileAttributesW(path.c_str()) != INVALID_FILE_ATTRIBUTES;
}

// Names in the notation of scripts are encoded. A full one always means the same file, whatever other names
// there are; a plain name of a folder's listing that only looks encoded stays.
String located(const String& path, std::u16string_view base)
{
    std::u16string literal = absolutePath(path, base);
    // A drive or a backslash shows Windows notation, in which a percent sign is just a character.
    bool mayBeEncoded = !hasDrive(path) && path.view().find(u'\\') == std::u16string_view::npos
        && path.view().find(u'%') != std::u16string_view::npos;
    bool isFull = path.view().starts_with(u'/') || path.view().starts_with(u'~');
    // "/c/a%20b" is decoded without a look at the disk. A plain "a%20b" stays if such an entry
    // exists in the base, and otherwise becomes "a b".
    if (!mayBeEncoded || (!isFull && isThere(literal)))
        return literal;
    return absolutePath(decoded(path), base);
}

}

FileSpec::FileSpec(const String& path)
{
    // A relative path is fixed to the folder current at this moment; later changes of that folder
    // do not affect it. Empty text leaves the object empty.
    if (!path.isEmpty())
        m_path = located(path, currentFolder());
}

FileSpec& FileSpec::changePath(const String& path)
{
    if (path.isEmpty())
        return *this;
    // The present path serves as the folder, even if it names a file; to reach a neighbour, start
    // from getParent.
    m_path = located(path, isEmpty() ? currentFolder() : std::u16string(m_path.view()));
    m_isMeantAsFolder = false;
    return *this;
}

// C:\My Files\a.txt becomes "/c/My%20Files/a.txt". The constructor reads this form back to the
// same path.
String FileSpec::getAbsoluteURI(bool encoded) const
{
    constexpr std::string_view kPlain = "-_.!~*'()/";

    String uri;
    std::u16string_view rest = m_path;
    if (hasDrive(rest)) {
        uri = u"/" + String(rest.substr(0, 1)).toLower();
        rest.remove_prefix(2);
    }
    std::u16string names(rest);
    std::ranges::replace(names, u'\\', u'/');
    // Each byte is escaped on its own, the counterpart of decoded. A percent sign in a name
    // becomes "%25" and so survives decoding.
    for (const char byte : narrowName(names)) {
        bool isPlain = isLetter(static_cast<uint8_t>(byte)) || (byte >= '0' && byte <= '9')
            || kPlain.find(byte) != kPlain.npos;
        if (isPlain) {
            uri += static_cast<char16_t>(byte);
            continue;
        }
        auto value = static_cast<uint8_t>(byte);
        uri += u'%';
        uri += static_cast<char16_t>("0123456789ABCDEF"[value >> 4]);
        uri += static_cast<char16_t>("0123456789ABCDEF"[value & 15]);
    }
    return encoded ? uri : String(decoded(uri));
}

// Empty for a root such as C:\, by which getParent recognizes it.
String FileSpec::getName() const
{
    std::size_t separator = m_path.view().rfind(u'\\');
    return separator == std::u16string_view::npos ? m_path : String(m_path.view().substr(separator + 1));
}

namespace {

// A leading dot belongs to the name.
std::size_t extensionStart(const String& name)
{
    std::size_t dot = name.view().rfind(u'.');
    // Without an extension the answer is the length of the name: ".profile" has none, and
    // "a.tar.gz" is split before "gz".
    return dot == 0 || dot == std::u16string_view::npos ? name.length() : dot;
}

}

String FileSpec::getRootName() const
{
    String name = getName();
    return name.view().substr(0, extensionStart(name));
}

String FileSpec::getExtension() const
{
    String name = getName();
    // The minimum keeps the start within the name when there is no dot to step over.
    return name.view().substr(std::min(extensionStart(name) + 1, name.length()));
}

FileSpec FileSpec::getParent() const
{
    FileSpec parent;
    // A root has no parent, so the answer is empty; loops that climb upwards end here.
    if (getName().isEmpty())
        return parent;
    std::size_t separator = m_path.view().rfind(u'\\');
    std::u16string_view folder = m_path.view().substr(0, separator);
    // A root keeps its separator.
    bool isRoot = folder.rfind(u'\\') == folder.npos || folder.rfind(u'\\') == 1;
    parent.m_path = m_path.view().substr(0, isRoot ? separator + 1 : separator);
    parent.m_isMeantAsFolder = true;
    return parent;
}

FileSpec FileSpec::asFolder() const
{
    FileSpec folder = *this;
    // Only a mark on the copy; whether a folder exists there is not checked.
    folder.m_isMeantAsFolder = true;
    return folder;
}

namespace {

std::filesystem::path hostPath(const String& path)
{
    return toHostPath(path);
}

}

FileSpec& FileSpec::resolve()
{
    std::error_code failure;
    // Only a path that is itself a link changes. canonical then follows all links in it, and if
    // that fails, as with a missing target, the path stays.
    if (isEmpty() || !std::filesystem::is_symlink(hostPath(m_path), failure))
        return *this;
    std::filesystem::path target = std::filesystem::canonical(hostPath(m_path), failure);
    if (!failure)
        m_path = toWindowsPath(target.native());
    return *this;
}

String FileSpec::getResolvedPath() const
{
    // Resolves a copy, so this object keeps the path of the link.
    return FileSpec(*this).resolve().getPath();
}

uint32_t FileSpec::getAttributes() const
{
    DWORD found = isEmpty() ? INVALID_FILE_ATTRIBUTES : GetFileAttributesW(m_path.data());
    // Zero means that nothing was found; for an existing entry the Exists bit makes the answer
    // differ from zero.
    if (found == INVALID_FILE_ATTRIBUTES)
        return 0;
    uint32_t attributes = Exists;
    if (found & FILE_ATTRIBUTE_DIRECTORY)
        attributes |= IsFolder;
    if (found & FILE_ATTRIBUTE_HIDDEN)
        attributes |= Hidden;
    if (found & FILE_ATTRIBUTE_READONLY)
        attributes |= ReadOnly;
    std::error_code failure;
    // Asked of the link itself rather than its target, so IsAlias can stand beside IsFolder.
    if (std::filesystem::is_symlink(hostPath(m_path), failure))
        attributes |= IsAlias;
    return attributes;
}

}
