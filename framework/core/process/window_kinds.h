#pragma once

#include <cstddef>
#include <cstdint>

namespace Zalmo {

// A row of a table by the kind of window. An unknown kind is a plain window, which comes first.
template <class Row, std::size_t count> Row rowOfKind(const Row (&rows)[count], int32_t kind)
{
    return rows[kind >= 0 && kind < static_cast<int32_t>(count) ? kind : 0];
}

// The classes of the framework's own windows by their kind.
inline constexpr const char* kDefaultWindowClassNames[] = {
    "Zalmo_WindowClass",
    "Zalmo_WindowClass",
    "Zalmo_ModalClass",
    "Zalmo_FloatingClass",
    "Zalmo_PopupClass",
    "Zalmo_LayeredClass",
    "Zalmo_MDIFrameClass",
    "Zalmo_MDIChildClass",
};

}
