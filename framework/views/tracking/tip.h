#pragma once

#include "framework/core/text/string.h"
#include "framework/core/values/rect.h"
#include "standins/windows/types.h"
#include <memory>
#include <type_traits>

struct MSG;
struct NMTTDISPINFOW;

namespace Zalmo {

class CView;

// A short text about a view, or about a part of it. The current tip is shown while the pointer rests there;
// the help tip gives the window its help text. A view keeps its tips, and makes them current when the pointer
// comes.
class CTip
{
public:
    // The kind tells the view for which of its states the tip is. It does not matter here, and neither does
    // the tool, a number of the owner's. An empty text or rectangle is asked of the owner when it is needed.
    CTip() = default;
    CTip(CView* owner, const CStr& text, uint32_t kind)
        : CTip(owner, text, {}, kind)
    {
    }
    CTip(CView* owner, const CStr& text, const CRect& rect, uint32_t kind)
        : CTip(owner, text, rect, 0, kind)
    {
    }
    CTip(CView* owner, const CStr& text, const CRect& rect, uint32_t tool, uint32_t kind);
    CTip(const CTip&) = delete;
    CTip& operator=(const CTip&) = delete;
    virtual ~CTip();

    uint32_t getKind() const { return m_kind; }
    uint32_t getTool() const { return m_tool; }

    // Null hides the tip. Who goes on to another tip soon after one was seen need not wait for it.
    static void setCurrent(CTip* tip);
    static void hideCurrent() { setCurrent(nullptr); }
    static CTip* getCurrent();
    // Without tips nothing can be made current.
    static void setTipsEnabled(bool areEnabled);
    static bool areTipsEnabled();

    static void setHelpTip(CTip* tip);
    static void clearHelpText();
    static void releaseHelpTip(const CTip& tip);
    static CTip* getHelpTip();

    // For every message before its window gets it.
    static void relayToCurrent(const MSG& message);
    // The system asks a window with TTN_GETDISPINFOW for the text of a tip.
    static void onGetDisplayInfo(NMTTDISPINFOW& info);

    bool isVisible() const;
    // Gets the tip ready for the pointer to rest; `immediate` takes away the delay.
    virtual void show(bool immediate);
    virtual void hide();
    // For keys and clicks: hides a tip that can be seen, and the next time it is no longer the current one.
    virtual void dismiss();
    virtual void relayEvent(const MSG& message);

protected:
    // Whether the tip can come without delay after another one.
    bool m_isQuick = true;
    // Seconds. Without an initial delay the tip comes at once; up to half a second for it to stay is no time,
    // and the system's own is taken.
    double m_initialDelay = -1;
    double m_autoPopTime = -1;

private:
    struct Deleter
    {
        void operator()(HWND window) const;
    };

    void addTool(HWND window, const CRect& rect, const CStr& text);

    uint32_t m_kind = 1;
    CView* m_owner = nullptr;
    CStr m_text;
    CRect m_rect;
    uint32_t m_tool = 0;
    std::unique_ptr<std::remove_pointer_t<HWND>, Deleter> m_window;
};

}
