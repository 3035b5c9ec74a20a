#pragma once

#include "framework/views/window.h"
#include "toolkit/peers/window_interface.h"
#include "toolkit_backend/framework_widget.h"
#include "toolkit_backend/keys.h"

namespace Vantix {

// The widget of a script's window: a dialog, a palette or a plain window of the framework. It exists, hidden,
// from the beginning, so that the controls have a place.
class ZalmoWindowWidget : public FrameworkWidget, public UIWidgetWindowInterface
{
public:
    explicit ZalmoWindowWidget(ElementBase& element);
    // Over a window of the host, which the widget owns from now on.
    ZalmoWindowWidget(ElementBase& element, Zalmo::CWindow& window);
    ~ZalmoWindowWidget() override;

    // Deletes the window.
    void invalidate() override;
    // Not any more when the window has agreed to close, though a dialog's loop has yet to end.
    bool isValid() const override { return m_window && m_phase != Phase::Closed; }
    bool hasControl() const override { return static_cast<bool>(m_window); }
    bool isVantixCreated() const override { return m_isVantixCreated; }
    Zalmo::CWindow* getFrameworkView() const override { return m_window.get(); }
    void* getFrameworkControl() const override { return m_window ? m_window->getHandle() : nullptr; }
    void* getInterface(UIWidgetInterfaceID id) const override;

    // The content, on the screen.
    Size getPreferredSize() const override;
    VxCore::Rect getOutset() const override { return {}; }
    VxCore::Rect getWindowBounds() const override { return getBounds(); }
    VxCore::Rect getBounds() const override;
    void setBounds(const VxCore::Rect& bounds) override;
    Place getLocation() const override;
    void setLocation(Place location) override;
    Size getSize() const override;
    void setSize(Size size) override;
    // What a script has set as "minimumSize" or "maximumSize"; else the usual size.
    Zalmo::CPoint getSizeLimit(PropertyID id, Zalmo::CPoint usual) const;
    // The whole window.
    VxCore::Rect getFrameBounds() const override;
    void setFrameBounds(const VxCore::Rect& bounds) override;
    Place getFrameLocation() const override;
    void setFrameLocation(Place location) override;

    bool getActive() const override { return m_window->isActive(); }
    void setActive(bool isActive) override;
    bool getEnabled() const override { return m_window->isEnabledSelf(); }
    void setEnabled(bool isEnabled) override { m_window->setEnabled(isEnabled); }
    bool getVisible() const override { return m_window->isVisible() || m_window->isHiddenWithApp(); }
    void setVisible(bool isVisible) override { m_window->setShown(isVisible); }
    bool getMaximized() const override { return hasState(Zalmo::kWinState_Maximized); }
    void setMaximized(bool isMaximized) override;
    bool getMinimized() const override { return hasState(Zalmo::kWinState_Minimized); }
    void setMinimized(bool isMinimized) override;
    double getOpacity() const override { return m_opacity; }
    void setOpacity(double opacity) override;
    void update() override;

    String getText() override { return getTitle(); }
    void setText(const String& text) override { setTitle(text); }
    String getTitle() override;
    void setTitle(const String& title) override;
    String getHelpTip() override { return {}; }
    void setHelpTip(const String&) override { }
    String getTextJustify() override { return {}; }
    void setTextJustify(const String&) override { }

    // Only dialogs have them.
    void setCancelWidget(const UIWidget* widget) override;
    void setDefaultWidget(const UIWidget* widget) override;

    // A dialog comes back when it is closed.
    void show(bool isVisible) override;
    int runModal() override;
    void exitModal(int result) override;
    // Asks the script first. A dialog's loop then ends; other windows are hidden.
    void close() override;

    void doNotifyWithDetails(const String& event, const BasicArray& details) override;
    // The user moves or sizes the window.
    bool handleValue(const Zalmo::CValueMessage& message) override;

    // What the window tells.
    void activationChanged(bool isActive);
    // One of its controls has got the keyboard, or lost it.
    void keyboardMoved(FrameworkWidget& control, bool hasKeyboard);
    void endModality();
    // While the window shows how far a handler is, listeners hear its keys where the user was before.
    bool tellKey(const Zalmo::CKeyboardMessage& message);
    // A key that the control with the keyboard had no use for.
    bool pressShortcut(const Zalmo::CKeyboardMessage& message);
    bool closeForKey(const Zalmo::CKeyboardMessage& message);

private:
    class ModalRun;
    // A dialog runs from its beginning to the request to end. A closed one does not run again.
    enum class Phase : uint8_t { Idle, Running, Closed };

    void take(Zalmo::CWindow& window);
    void letGo();
    Zalmo::CWindow* makeWindow();
    uint32_t readFeatures() const;
    bool isDialog() const;
    bool mayClose();
    void stopRunning();
    void place();
    void bringUp();
    bool hasState(int32_t state) const;
    void setState(int32_t state);
    void hideWindow();
    Zalmo::WindowButton* dialogButtonOf(const UIWidget* widget) const;

    Zalmo::AliveGuard<Zalmo::CWindow> m_window;
    bool m_isVantixCreated = true;
    // A script has chosen its place.
    bool m_isPlaced = false;
    Phase m_phase = Phase::Idle;
    bool m_isPlacedByUser = false;
    // The control that has the keyboard, as scripts know it.
    Zalmo::AliveGuard<FrameworkWidget> m_keyboardHolder;
    // The window in which the user worked when this one took the keyboard; for a dialog only another dialog.
    Zalmo::AliveGuard<Zalmo::CWindow> m_former;
    // While its "onActivate" handler runs.
    Zalmo::AliveGuard<FrameworkWidget> m_toldHolder;
    double m_opacity = 1;
    ShortcutKey m_closeKey;
};

}
