/*
 * Writes the editor's own text files and checks that files can be read. Before writing, the
 * beginning of an existing file is compared with the known first lines, so that only a missing,
 * empty or recognized file is replaced.
 */
#include "standins/host/model/own_file.h"

#include "standins/host/model/host_error.h"
#include "standins/host/model/thumbnail.h"
#include "standins/windows/files.h"
#include "standins/windows/whole_files.h"
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace host {

namespace {

// In the order of OwnFile, whose values are used as positions here.
constexpr std::string_view kFirstLines[] = { "Lumivorex image\n", "Lumivorex style\n", "Lumivorex brush\n",
    "Lumivorex thumbnail\n" };

// An empty file is free to take.
bool isForeign(const std::string& file)
{
    std::error_code isMissing;
    if (std::filesystem::file_size(file, isMissing) == 0 || isMissing)
        return false;
    // Long enough for the longest first line behind the picture data of a thumbnail. Where the
    // file is shorter the zeros stay, and they match no first line.
    std::string begin(
        kTextInThumbnail + std::ranges::max(kFirstLines, {}, &std::string_view::size).size(), '\0');
    std::ifstream(file).read(begin.data(), static_cast<std::streamsize>(begin.size()));
    if (begin.substr(kTextInThumbnail).starts_with(firstLineOf(OwnFile::Thumbnail)))
        return false;
    return std::ranges::none_of(kFirstLines, [&](std::string_view line) { return begin.starts_with(line); });
}

}

std::string_view firstLineOf(OwnFile kind)
{
    return kFirstLines[static_cast<int>(kind)];
}

void writeOwnFile(const std::u16string& path, std::string_view text)
{
    const std::string file = toExactHostPath(path);
    if (isForeign(file))
        throw Refusal { kNotAvailable,
            u"The file " + path + u" was not made by this editor and is left alone." };
    if (!writeWholeFile(file, text))
        throw Refusal { kFileNotFound, u"The file " + path + u" cannot be written." };
}

void requireReadable(const std::u16string& path)
{
    std::ifstream in(toHostPath(path));
    // Opening alone does not reveal a folder; trying to read does. An empty file only reaches its
    // end and passes.
    in.peek();
    if (!in.is_open() || in.bad())
        throw Refusal { kFileNotFound, u"The file " + path + u" cannot be read." };
}

}
