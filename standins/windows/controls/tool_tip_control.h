#pragma once

#include "standins/windows/controls/control.h"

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

    std::vector<Tool> m_tools;
    // The tool that the cursor is on.
    std::size_t m_current;
    std::u16string m_shown;
    INT m_initialDelay = 500;
    INT m_showTime = 5000;
    INT m_widest = -1;
};
