#pragma once

#include "standins/windows/windowing/window_list.h"

// What a user does with the frame of a window: its boxes, its caption, its edges. Each runs until the button
// is released. They are default answers to the messages of that name.
LRESULT pressFrame(const WindowHold& window, UINT message, WPARAM hit, LPARAM place);
LRESULT doubleClickFrame(const WindowHold& window, UINT message, WPARAM hit, LPARAM place);
LRESULT carryOutSystemCommand(const WindowHold& window, UINT message, WPARAM command, LPARAM place);
