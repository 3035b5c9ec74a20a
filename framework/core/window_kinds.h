#pragma once

#include <cstddef>
#include <cstdint>

namespace Zalmo {

// A row of a table by the kind of window. An unknown kind is a plain window, which comes first.
template <class Row, std::size_t count> Row rowOfKind(const Row (&rows)[count], int32_t kind)
{
    return rows[kind >= 0 && kind < static_cast<int32_t>(count) ? kind : 0];
}

}
