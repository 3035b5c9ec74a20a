#include "standins/windows/control.h"

#include "standins/windows/painting.h"

void Control::tellParent(WORD notification) const
{
    if (window_.isDestroyed)
        return;
    SendMessageW(window_.parent->handle, WM_COMMAND, MAKEWPARAM(static_cast<INT>(window_.id), notification),
        reinterpret_cast<LPARAM>(window_.handle));
}

void Control::redraw() const
{
    InvalidateRect(window_.handle, nullptr, TRUE);
}
