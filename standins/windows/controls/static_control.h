#pragma once

#include "standins/windows/controls/control.h"

// "STATIC": a text that cannot be pressed.
class StaticControl : public Control
{
public:
    using Control::Control;

    LRESULT handle(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    void paint() override;
};
