#pragma once

#include "framework/views/native_pane.h"
#include <functional>

namespace Zalmo {

// Makes room in a window for something that the framework neither owns nor draws, such as controls of another
// toolkit. The pane has a host, a window of the system that follows it and shows only what can be seen of it;
// the owner of the pane calls `createHost` when the framework's window is open, and puts the other toolkit's
// windows into the host. The callbacks bring the keyboard into them and out again.
class CSystemPane : public CNativePane
{
public:
    CSystemPane(CView& parent, const ViewParameters& parameters);
    CSystemPane(CView& parent, const CBuildContext& context);

    // Nothing before the window is open.
    virtual void createHost();
    // Null until then.
    HWND getHostWindow() const { return getNativeWindow(); }
    static bool isSystemPaneHost(HWND window);
    // Null when it is none.
    static CSystemPane* systemPaneOfHost(HWND window);

    // The pane's window has become active, or is no longer.
    void setActivationCallback(std::function<void(bool isActive)> callback)
    {
        m_onActivation = std::move(callback);
    }
    // Whether Tab stops here, for a pane without that option.
    void setTabStopCallback(std::function<bool()> callback) { m_isTabStop = std::move(callback); }
    // Tab has come to the pane: puts the keyboard into what the host contains, and answers whether it did.
    void setFocusCallback(std::function<bool(TabDirection direction)> callback)
    {
        m_takeFocus = std::move(callback);
    }
    // The keyboard has gone to another part of the framework's window.
    void setResignCallback(std::function<void()> callback) { m_onResign = std::move(callback); }

    // Tab leaves the host: on to the next one that it stops at.
    bool tabInto(TabDirection direction) override;
    bool isTabStop() const override;
    bool takeTabFocus(TabDirection direction) override;

    void draw(const CPaintRecord& record) override;
    void adjustCursor(const CPointerEvent& event) override;
    void onActivate() override;
    void onDeactivate() override;

    // The windows in the host take the keyboard themselves.
    HWND getOwnFocusWindowHandle() override { return nullptr; }
    void onResignedTarget() override;
    // Edits are up to the windows in the host.
    bool handleCommand(const CCommandMessage& message) override;
    bool handleMenu(const CMenuMessage& message) override;

private:
    static LRESULT hostProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    std::function<void(bool)> m_onActivation;
    std::function<bool()> m_isTabStop;
    std::function<bool(TabDirection)> m_takeFocus;
    std::function<void()> m_onResign;
    // The pane itself moves the keyboard on.
    bool m_isMovingFocus = false;
};

}
