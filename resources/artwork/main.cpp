/*
 * Command line tool that either writes the pictures as C++ source or paints them on sheets. Both
 * ways start from the same list of index pictures and add the numbered pictures and cursors, as
 * resources of their own or as further rows. Errors travel as exceptions to main, which turns them
 * into a message and an exit code.
 */
#include "resources/artwork/icon_index.h"
#include "resources/artwork/module_pictures.h"
#include "resources/artwork/sheet.h"
#include "resources/resource_source.h"
#include <fstream>
#include <iostream>

// Draws the plug-in's pictures.
//   draw_artwork FILE.cpp                the source that carries them in the library
//   draw_artwork --sheets FOLDER [SCALE] all of them for people to look at

namespace {

template <class Row> void append(std::vector<Row>& rows, const auto& others)
{
    rows.insert(rows.end(), others.begin(), others.end());
}

std::vector<Picture> indexPictures()
{
    std::vector<Picture> pictures;
    for (const auto part : { controlPictures(), tabPictures(), iconPictures(), cursorPictures() })
        append(pictures, part);
    return pictures;
}

void writeSource(const std::string& path)
{
    std::vector<Resource> resources = makeIconIndex(indexPictures());
    append(resources, makeModulePictures(numberedPictures()));
    append(resources, makeModulePictures(numberedCursors()));

    std::ofstream file;
    // Set before opening, so that a file that can't be opened throws as well as a failed write.
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file.open(path);
    writeResourceSource(file, resources, "resources/artwork.h", "artworkResources");
    // Closed by hand because the last bytes may be written only now, and the destructor would
    // swallow a failure.
    file.close();
}

void drawSheets(const std::string& folder, int scale)
{
    std::vector<Picture> pictures = indexPictures();
    for (const auto part : { numberedPictures(), numberedCursors() })
        for (const NumberedPicture& row : part)
            pictures.push_back(row.picture);
    writeSheets(folder, pictures, scale);
}

}

// The result is 0 on success, 64 for wrong usage and 1 for an exception, which includes a SCALE
// that std::stoi can't read. Without SCALE the sheets are drawn at 2.
int main(int count, char** arguments)
try {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.size() == 1 && words[0].ends_with(".cpp"))
        writeSource(words[0]);
    else if ((words.size() == 2 || words.size() == 3) && words[0] == "--sheets")
        drawSheets(words[1], words.size() == 3 ? std::stoi(words[2]) : 2);
    else {
        std::cerr << "usage: draw_artwork FILE.cpp | --sheets FOLDER [SCALE]\n";
        return 64;
    }
    return 0;
} catch (const std::exception& error) {
    std::cerr << "draw_artwork: " << error.what() << '\n';
    return 1;
}
