#pragma once

#include "standins/windows/controls/control.h"

// "SCROLLBAR": keeps its numbers and shows where they stand. Its owner handles the mouse.
class ScrollBarControl : public Control
{
public:
    using Control::Control;

    LRESULT handle(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    LRESULT change(const SCROLLINFO* info, bool redraws);
    LRESULT read(SCROLLINFO* info) const;
    void paint() override;

    ScrollRange m_range;
};
