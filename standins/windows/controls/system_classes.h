#pragma once

#include "standins/windows/window_class.h"
#include <span>

// The window classes that the system brings along.
struct SystemClass
{
    const WCHAR* name;
    UINT style;
    WNDPROC procedure;
    INT extraBytes;
};

std::span<const SystemClass> systemClasses();
