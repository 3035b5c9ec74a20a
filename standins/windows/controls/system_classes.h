#pragma once

#include "standins/windows/cursor.h"
#include "standins/windows/window_class.h"
#include <span>

// The window classes that the system brings along.
struct SystemClass
{
    const WCHAR* name;
    UINT style;
    WNDPROC procedure;
    INT extraBytes;
    const WCHAR* cursor = IDC_ARROW;
};

std::span<const SystemClass> systemClasses();
