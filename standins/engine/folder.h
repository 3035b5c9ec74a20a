#pragma once

#include "standins/engine/error.h"
#include "standins/engine/file_spec.h"
#include <vector>

namespace VxCore {

// Is given the files of a folder whose names match its pattern ("*.js*"), and then the folders in it, of any
// name. An answer other than 0 ends the walk.
class STANDIN_API FileFilter
{
public:
    explicit FileFilter(const String& pattern)
        : m_pattern(pattern)
    {
    }
    virtual ~FileFilter();
    const String& getPattern() const { return m_pattern; }

    virtual int onFile(const FileSpec& file) = 0;
    virtual int onFolder(const FileSpec& folder) = 0;

private:
    String m_pattern;
};

struct STANDIN_API Folder
{
    // Files and folders whose names match, in the order of the names.
    static std::vector<FileSpec> list(const FileSpec& folder, const String& pattern);
    // Answers what ended the walk, or the error code for a folder that is not there.
    static int iterate(const FileSpec& folder, FileFilter& filter);
};

}
