#pragma once

#include "framework/core/process/key_modifiers.h"
#include "framework/core/values/point.h"
#include "standins/windows/types.h"

namespace Zalmo {

// Mouse buttons by what they are for: the user may have swapped the left and the right one.
int32_t primaryButtonVirtualKey();
int32_t secondaryButtonVirtualKey();
int32_t middleButtonVirtualKey();
int32_t backwardButtonVirtualKey();
int32_t forwardButtonVirtualKey();

bool isPrimaryButtonDown(KeyState state);
bool isSecondaryButtonDown(KeyState state);
bool isMiddleButtonDown(KeyState state);

// While a press of the primary button is being handled: the release has gone to a question that the user has
// answered meanwhile, or to another window, and there is nothing to wait for.
bool isReleaseTaken();
// The eight messages of buttons that go down, of a window's content and of its frame.
bool isMousePress(UINT message);

// In logical units, as all places on the screen are.
CPoint getCursorPosition();
CPoint screenPointFromPixel(POINT pixel);
// Answers how many pixels a logical unit covers. The platform layer installs it; until then it is one.
using ScreenScaleFunction = double (*)();
void setScreenScale(ScreenScaleFunction function);

void beep();

}
