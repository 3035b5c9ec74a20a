#include "framework/platform/key_stroke.h"

#include "framework/core/text/localize.h"
#include "standins/windows/input.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

CKeyStroke CKeyStroke::fromMessage(UINT message, WPARAM wParam, LPARAM lParam)
{
    const auto given = static_cast<uint32_t>(wParam);
    switch (message) {
    case WM_KEYDOWN:
    case WM_KEYUP:
    case WM_SYSKEYDOWN:
    case WM_SYSKEYUP:
        return { given, MapVirtualKeyW(given, MAPVK_VK_TO_CHAR) };
    case WM_CHAR:
    case WM_DEADCHAR:
    case WM_SYSCHAR:
    case WM_SYSDEADCHAR:
        return { MapVirtualKeyW(lParam >> 16 & 0xFF, MAPVK_VSC_TO_VK), given };
    default:
        return {};
    }
}

bool CKeyStroke::isDecimalPoint() const
{
    return character == '.' || character == getDecimalSeparator();
}

}
