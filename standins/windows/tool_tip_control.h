#pragma once

#include "standins/windows/control.h"

// "tooltips_class32": shows a text next to the cursor while that rests on a tool. It sees the mouse only
// through the messages relayed to it.
class ToolTipControl : public Control
{
public:
    explicit ToolTipControl(Window& window);

    LRESULT handle(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    struct Tool
    {
        UINT flags;
        HWND window;
        UINT_PTR id;
        RECT area;
        std::u16string text;
        // The text is asked for when it is shown.
        bool hasNoText;
    };

    void addTool(const TOOLINFOW& info);
    void setDelay(WPARAM which, INT milliseconds);
    void follow(const struct MSG& message);
    Tool* toolAt(const MSG& message);
    std::u16string textOf(Tool& tool);
    void handleTimer(UINT_PTR timer);
    void show();
    void hide();
    void paint() override;

    std::vector<Tool> tools_;
    // The tool that the cursor is on.
    std::size_t current_;
    std::u16string shown_;
    INT initialDelay_ = 500;
    INT showTime_ = 5000;
    INT widest_ = -1;
};
