#pragma once

#include "standins/host/model/value.h"
#include <span>

namespace host {

// A format of image files, as the editor lists it for plug-ins.
struct FileFormat
{
    std::string_view name;
    // New files get the first extension.
    std::string_view patterns;
    HostID macintoshType;
    // What save events call it, for formats that they do not call by their name.
    HostID savedAs = 0;
};
std::span<const FileFormat> fileFormats();

// The format that a save or an export event asks for.
std::string formatIn(const Descriptor& arguments);

// The path, with the extension of the format that the save event asks for unless it has one already.
std::u16string withExtension(const std::u16string& path, const Descriptor& arguments, bool isLowerCase);

}
