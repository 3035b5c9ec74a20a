/*
 * Converts paths and passes them to the global functions of the same names; the file written to
 * takes toExactHostPath, a copy's source toHostPath.
 */
#include "framework/core/whole_file.h"

#include "standins/windows/files.h"
#include "standins/windows/whole_files.h"

namespace Zalmo {

bool writeWholeFile(std::u16string_view path, std::string_view content)
{
    return ::writeWholeFile(toExactHostPath(path), content);
}

bool copyWholeFile(std::u16string_view from, std::u16string_view to)
{
    return ::copyWholeFile(toHostPath(from), toExactHostPath(to));
}

}
