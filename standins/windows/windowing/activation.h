#pragma once

#include "standins/windows/windowing/window_list.h"

// Who is active, has the focus and gets the mouse. Every change tells those concerned before it returns, and
// any of them may change it again.

enum class ActivatedBy { Program, Mouse };

// Null leaves no window active. Answers whether it is the active one now.
bool activate(HWND window, ActivatedBy by = ActivatedBy::Program);
// For a window that cannot stay active, now or when this program comes to the front again: its owner takes
// its place, or else the front window that can.
void leaveActivation(const Window& window);
void moveFocus(HWND window);
void moveCapture(HWND window);
// Another program comes to the front, or this one again.
void tellApplication(bool isInFront);
