#pragma once

#include "framework/core/errors/exception.h"
#include "standins/windows/files.h"
#include <string>

namespace Zalmo {

// For the calls that write a path into a buffer of a given size. They answer its length, or the size to ask
// with when the buffer is too small.
template <class Ask> std::u16string askForPath(Ask ask)
{
    std::u16string path(MAX_PATH, 0);
    for (;;) {
        const std::size_t room = path.size();
        const DWORD length = ask(path.data(), static_cast<DWORD>(room));
        OSThrowLastZero(length);
        path.resize(length);
        if (length < room)
            return path;
    }
}

}
