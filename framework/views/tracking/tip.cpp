/*
 * Shows one tip at a time in a tooltip window of the system, made by `show` and destroyed by
 * `hide`. `setCurrent` switches between tips; mouse moves then reach the window through
 * `relayToCurrent`, and a tip without a text of its own is asked for one in `onGetDisplayInfo`.
 * The tips share one static record of the current tip, the help tip, the switch and the time when
 * one was last seen. A tip that is destroyed takes itself out of that record. Help text goes
 * another way, through the process to the window.
 */
#include "framework/views/tracking/tip.h"

#include "framework/core/process/environment.h"
#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/core/process/tip_hooks.h"
#include "framework/core/text/localize.h"
#include "framework/core/values/numbers.h"
#include "framework/core/values/rect_math.h"
#include "framework/platform/font.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/context.h"
#include "standins/windows/controls.h"
#include "standins/windows/threads.h"
#include "standins/windows/window.h"
#include <algorithm>
#include <optional>

namespace Zalmo {

namespace {

constexpr LPARAM kGreatestWidth = 300;
constexpr double kQuickTime = 1;
constexpr double kLeastAutoPopTime = 0.5;

// Views may go after the services, so this is none.
constinit struct
{
    // Neither pointer owns its tip; the destructor of the tip clears them.
    CTip* current = nullptr;
    CTip* helpTip = nullptr;
    bool areTipsEnabled = true;
    // When a tip that could be seen made way for another one.
    std::optional<CTime> lastSeen;
} tips;

// The assignment runs as part of initializing this constant; the comma then gives the constant its
// value.
[[maybe_unused]] const bool isConnected =
    (tipHooks = { .relay = &CTip::relayToCurrent, .setEnabled = &CTip::setTipsEnabled }, true);

class TipFont : public CFont
{
public:
    TipFont()
        : CFont(defaultFace(), minimumFontSizeForLanguage(10))
    {
    }

    static HFONT forScreen()
    {
        CFont& font = *CServiceT<TipFont>::get(true);
        // A scale of 1 takes the plain font, one of 1.5 already the font of double size.
        if (ZalmoSDKWrapper::instance().getWindowScale(nullptr) <= 1.01)
            return font.getGdiFont();
        font.prepareDoubleSize();
        return font.getDoubleSizeGdiFont();
    }

private:
    static CStr defaultFace()
    {
        CStr face;
        defaultDialogFontName(face);
        return face;
    }
};

bool isKeyOrClick(UINT message)
{
    // WM_MOUSEMOVE is the first of the mouse messages, so the strict comparison leaves moves out
    // and keeps buttons and wheels.
    return (message >= WM_KEYFIRST && message <= WM_KEYLAST)
        || (message > WM_MOUSEMOVE && message <= WM_MOUSELAST);
}

// As the system counts.
LPARAM delay(double seconds)
{
    // Milliseconds: 0.75 becomes 750.
    return truncateToInt32(seconds * 1000);
}

}

CTip::CTip(CView* owner, const CStr& text, const CRect& rect, uint32_t tool, uint32_t kind)
    : m_kind(kind)
    , m_owner(owner)
    , m_text(text)
    , m_rect(rect)
    , m_tool(tool)
{
}

CTip::~CTip()
{
    // Within this destructor the virtual `hide` is the one of this class, even for a subclass that
    // overrides it.
    if (tips.current == this)
        hideCurrent();
    releaseHelpTip(*this);
}

void CTip::Deleter::operator()(HWND window) const
{
    DestroyWindow(window);
}

void CTip::setCurrent(CTip* tip)
{
    // While tips are off, a request for a tip still hides the current one.
    if (!tips.areTipsEnabled)
        tip = nullptr;
    // Going on would build the window anew and start the delay again each time the view names the
    // same tip.
    if (tip == tips.current)
        return;
    if (tips.current) {
        // Must be asked before `hide`, which destroys the window.
        const bool wasVisible = tips.current->isVisible();
        tips.current->hide();
        // Hiding forgets it, for most tips do not make way for another one.
        if (wasVisible)
            tips.lastSeen = CTime::now();
    }
    tips.current = tip;
    // A tip that made way 0.4 seconds ago lets a quick one come at once; after 1.5 seconds the new
    // one waits for its own delay. The time is read before `show` clears it.
    if (tip)
        tip->show(tip->m_isQuick && tips.lastSeen && CTime::now().since(*tips.lastSeen) <= kQuickTime);
}

CTip* CTip::getCurrent()
{
    return tips.current;
}

void CTip::setTipsEnabled(bool areEnabled)
{
    if (!areEnabled)
        hideCurrent();
    tips.areTipsEnabled = areEnabled;
}

bool CTip::areTipsEnabled()
{
    return tips.areTipsEnabled;
}

void CTip::setHelpTip(CTip* tip)
{
    if (tip == tips.helpTip)
        return;
    tips.helpTip = tip;
    CProcess* process = CProcess::getCurrent();
    if (!process)
        return;
    CStr text = tip ? tip->m_text : CStr();
    text.localize();
    CView* owner = tip ? tip->m_owner : nullptr;
    // Only the tip's own text is localized; what the owner answers is passed on as it is.
    if (owner && text.isEmpty())
        text = owner->getHelpText(*tip);
    process->forwardToWindow(text, owner);
}

void CTip::clearHelpText()
{
    setHelpTip(nullptr);
}

void CTip::releaseHelpTip(const CTip& tip)
{
    // The help text of another tip must stay.
    if (tips.helpTip == &tip)
        clearHelpText();
}

CTip* CTip::getHelpTip()
{
    return tips.helpTip;
}

void CTip::relayToCurrent(const MSG& message)
{
    if (tips.current)
        tips.current->relayEvent(message);
    // It may be gone: its owner was asked for the text.
    if (tips.current && isKeyOrClick(message.message))
        tips.current->dismiss();
}

void CTip::onGetDisplayInfo(NMTTDISPINFOW& info)
{
    if (!tips.current || !tips.current->m_owner)
        return;
    const CStr text = tips.current->m_owner->getTipText(*tips.current);
    // The owner's code has just run and may have made another tip current, or none, so the pointer
    // is checked again before its window is used.
    if (text.isEmpty() || !tips.current)
        return;
    SendMessageW(tips.current->m_window.get(), TTM_SETMAXTIPWIDTH, 0, kGreatestWidth);
    // The system copies it when this has returned.
    static std::u16string answer;
    answer = text.wstring();
    info.lpszText = answer.data();
    // Makes the tooltip keep the text, so that it does not ask again for this tool.
    info.uFlags |= TTF_DI_SETITEM;
}

bool CTip::isVisible() const
{
    return m_window && IsWindowVisible(m_window.get());
}

void CTip::show(bool immediate)
{
    tips.lastSeen.reset();
    // The old window goes first, so a tip that cannot be shown now leaves none behind.
    m_window.reset();
    if (!m_owner)
        return;
    // An empty rectangle is asked for at each `show`, so it fits the view as it is then.
    const CRect rect = m_owner->localToWindow(isEmptyRect(m_rect) ? m_owner->getTipRect(*this) : m_rect);
    const CContext* context = m_owner->getContext();
    const HWND window = context ? context->getHandle() : nullptr;
    // The tip stays the current one without a window. Another tip, or none, must become current
    // before `setCurrent` tries this one again.
    if (!window || isEmptyRect(rect))
        return;

    const ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    m_window.reset(wrapper.CreateWindowExW(0, u"tooltips_class32", nullptr, TTS_ALWAYSTIP, CW_USEDEFAULT,
        CW_USEDEFAULT, CW_USEDEFAULT, CW_USEDEFAULT, nullptr, nullptr, getProcessModuleHandle(), nullptr));
    if (!m_window)
        return;
    const HWND tip = m_window.get();
    wrapper.SetWindowPos(tip, HWND_TOPMOST, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOMOVE | SWP_NOACTIVATE);
    SendMessageW(tip, WM_SETFONT, reinterpret_cast<WPARAM>(TipFont::forScreen()), FALSE);
    // With a greatest width set, the tooltip also breaks long texts into lines.
    SendMessageW(tip, TTM_SETMAXTIPWIDTH, 0, kGreatestWidth);
    addTool(window, rect, CStr(m_text).localize());
    if (m_autoPopTime > kLeastAutoPopTime)
        SendMessageW(tip, TTM_SETDELAYTIME, TTDT_AUTOPOP, delay(m_autoPopTime));
    // The default of -1 becomes 0 here, for the system would take a negative delay as a wish for
    // its own default.
    const double initialDelay = immediate ? 0 : std::max(m_initialDelay, 0.0);
    SendMessageW(tip, TTM_SETDELAYTIME, TTDT_INITIAL, delay(initialDelay));
}

void CTip::addTool(HWND window, const CRect& rect, const CStr& text)
{
    // A native control takes the mouse for itself.
    const HWND focusWindow = m_owner->getFocusWindowHandle();
    // For such a control the tool is the whole window, named by its handle; otherwise it is the
    // rectangle, with the kind as its number.
    const bool isWindow = focusWindow && focusWindow != window;
    std::u16string ownText = text.wstring();
    TOOLINFOW tool {
        .cbSize = sizeof tool,
        .uFlags = isWindow ? TTF_IDISHWND | TTF_TRANSPARENT : TTF_TRANSPARENT,
        .hwnd = window,
        .uId = isWindow ? reinterpret_cast<UINT_PTR>(focusWindow) : m_kind,
        .rect = toSystem(rect),
        .lpszText = ownText.empty() ? LPSTR_TEXTCALLBACKW : ownText.data(),
    };
    // Converts the rectangle in place, so it has to come before the tool is added. The text and
    // the structure live until the message has been handled.
    ZalmoSDKWrapper::instance().windowRectToDevice(window, tool.rect);
    SendMessageW(m_window.get(), TTM_ADDTOOLW, 0, reinterpret_cast<LPARAM>(&tool));
}

void CTip::hide()
{
    tips.lastSeen.reset();
    if (!m_window)
        return;
    SendMessageW(m_window.get(), TTM_POP, 0, 0);
    m_window.reset();
}

void CTip::dismiss()
{
    // A tip that was seen loses its window but stays current, so `setCurrent` ignores it while the
    // pointer remains there. The next key or click finds nothing visible and drops it; a tip that
    // is still waiting for its delay is dropped at the first.
    if (isVisible())
        hide();
    else if (tips.current == this)
        hideCurrent();
}

void CTip::relayEvent(const MSG& message)
{
    DWORD process = 0;
    if (!m_window || message.message != WM_MOUSEMOVE)
        return;
    GetWindowThreadProcessId(message.hwnd, &process);
    // For a message without a window the process stays 0, and nothing is relayed.
    if (process == GetCurrentProcessId())
        SendMessageW(m_window.get(), TTM_RELAYEVENT, 0, reinterpret_cast<LPARAM>(&message));
}

}
