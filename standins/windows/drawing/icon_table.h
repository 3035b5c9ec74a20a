#pragma once

#include "standins/windows/drawing/gdi_object.h"

// What an icon or a cursor consists of. The mask of one without colours holds both, one above the other.
struct Icon
{
    bool isCursor;
    POINT hotSpot;
    std::unique_ptr<GdiObject> mask;
    std::unique_ptr<GdiObject> colors;
};

// Null, with ERROR_INVALID_CURSOR_HANDLE, for a handle that is none; the system's own cursors have no
// picture either.
std::shared_ptr<const Icon> findIcon(HICON icon);
std::size_t countIcons();
