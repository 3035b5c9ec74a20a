#pragma once

#include "standins/host/model/document.h"
#include <map>

namespace host {

// An image on disk. There are no pixels: it is a few lines of text that say what was saved and how.
class ImageFile
{
public:
    explicit ImageFile(const std::u16string& path);

    // The arguments of the event say how; without any it is done as the last time. A file that holds
    // something else is not overwritten.
    void write(Document& document, Descriptor arguments) const;

    // Gives a new document what the file says. A file that holds something else says nothing.
    void read(Document& document) const;

private:
    std::string line(const char* name) const;
    bool isCutShort() const;

    std::u16string m_path;
    bool m_beginsLikeOurs = false;
    std::map<std::string, std::string> m_lines;
};

}
