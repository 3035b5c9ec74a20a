#pragma once

#include "standins/windows/types.h"
#include <memory>
#include <type_traits>

namespace Zalmo {

struct GdiObjectDeleter
{
    void operator()(HGDIOBJ object) const;
};

// Owns a brush, a pen, a font, a bitmap or a region of the system.
using GdiHandle = std::unique_ptr<std::remove_pointer_t<HGDIOBJ>, GdiObjectDeleter>;

}
