#pragma once

#include "standins/windows/types.h"

// The window class of menus that are open.
inline constexpr const WCHAR* kMenuClass = u"#32768";
