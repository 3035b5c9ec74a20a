#pragma once

// The editor's window. Only its own automation object shows and hides it; without that, error 1200.
bool isHostWindowVisible();
void setHostWindowVisible(bool isVisible);
