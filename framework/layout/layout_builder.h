#pragma once

#include "framework/core/text/string.h"
#include "framework/core/values/point.h"
#include <optional>

namespace Zalmo {

class CBuildContext;
class CExecutable;
class CPane;
class CView;
class CWindow;

// Windows and panes from descriptions in the language of parser.h. Errors in the text are CKelError.

// A description: a text, or a resource "KELf" of the plug-in.
class LayoutText
{
public:
    LayoutText(const char* text)
        : m_text(text)
    {
    }
    LayoutText(const CStr& text)
        : m_text(text.utf8())
    {
    }
    static LayoutText fromResource(uint16_t id);
    static LayoutText fromResource(const CStr& name);

    // Nothing when there is no such resource: then nothing is built.
    const std::optional<std::string>& get() const { return m_text; }

private:
    LayoutText() = default;

    std::optional<std::string> m_text;
};

// Null when the description is none of a pane. The client pointer is for the builders.
CPane* buildPaneFromText(const LayoutText& text, CView& parent, void* clientPointer = nullptr);
// The size that a pane of that description would have. Never fails: what is wrong has no size.
CPoint measureFromText(const LayoutText& text, CView& view, void* clientPointer = nullptr);
// An open window, or null when the description is none of a window. Without an owner it is the process's.
CWindow* buildWindowFromText(const LayoutText& text, CExecutable* owner = nullptr);
// Shows the window until it is closed.
void runWindowFromText(const LayoutText& text, CExecutable* owner = nullptr);
void fillWindowFromText(const LayoutText& text, CWindow& window);

// The names of layout_constants.h and its like.
void declareLayoutConstants(CBuildContext& context);

}
