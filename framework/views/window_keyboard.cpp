#include "framework/core/messages/message.h"
#include "framework/core/process/input_turn.h"
#include "framework/core/process/mouse.h"
#include "framework/core/process/pointer_event.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/pane.h"
#include "framework/views/tracking/tracker.h"
#include "framework/views/window.h"
#include "framework/views/window_button.h"
#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

// The key that went down last, for all windows.
constinit struct
{
    WPARAM key = 0;
    // The characters that belong to it are not offered to any other view.
    bool isHandled = false;
} lastKey;

// One press of Return presses one button, once. Its character still waits when the button is pressed, and it
// repeats itself while it is held: both would reach the dialog that the button has opened, or press the
// button again.
enum class Return : uint8_t { Up, Down, HasPressedButton };
constinit Return returnKey = Return::Up;

bool isKeyDown(UINT message)
{
    return message == WM_KEYDOWN || message == WM_SYSKEYDOWN;
}

bool isKeyUp(UINT message)
{
    return message == WM_KEYUP || message == WM_SYSKEYUP;
}

// These answer questions and close windows. One that is held a little too long would do the same to what has
// come to the front meanwhile.
bool isHeldAnswer(const CKeyboardMessage& key)
{
    const CKeyStroke& stroke = key.keyStroke();
    return key.isRepeat()
        && (stroke.isEnter() || stroke.isEscape() || stroke.virtualKey == uint32_t { VK_F4 });
}

bool isUsable(const CView& view)
{
    return view.isVisible() && view.isEnabled() && view.isActive();
}

}

void CWindow::resetKeyRepeat()
{
    lastKey.key = 0;
}

void CWindow::spendReturn()
{
    if (returnKey == Return::Down)
        returnKey = Return::HasPressedButton;
}

bool CWindow::isLeftOfReturn(const CNativeMessage& record)
{
    const CKeyboardMessage key(record.message, record.wParam, record.lParam);
    if (record.wParam == VK_RETURN && isKeyUp(record.message))
        returnKey = Return::Up;
    else if (record.wParam == VK_RETURN && isKeyDown(record.message) && !key.isRepeat())
        returnKey = Return::Down;
    else if (record.wParam == VK_RETURN && isKeyDown(record.message) && returnKey == Return::Up)
        // It went down in a window that does not tell of its keys, such as a message box.
        returnKey = Return::HasPressedButton;
    return returnKey == Return::HasPressedButton && key.isEnterChar();
}

bool CWindow::dispatchKeyMessage(const CNativeMessage& record, KeySource source)
{
    const UINT message = record.message;
    const bool isLeft = isLeftOfReturn(record);
    if (isKeyDown(message)) {
        lastKey.key = record.wParam;
        lastKey.isHandled = false;
    } else if (isKeyUp(message)) {
        resetKeyRepeat();
        lastKey.isHandled = false;
    }
    const CKeyboardMessage key(message, record.wParam, record.lParam);
    if (CTracker* tracker = CTracker::getCurrentIn(*this); tracker && tracker->isRunning()) {
        if (!tracker->wantsKeys())
            return false;
        tracker->dispatchKey(key);
        return true;
    }
    if (isLeft || isHeldAnswer(key))
        return true;
    const bool isCharacter = !isKeyDown(message) && !isKeyUp(message);
    if (isCharacter && lastKey.isHandled && source == KeySource::Window)
        return true;
    CMessenger* target = findKeyTarget();
    const bool isHandled = target && target->dispatchKey(key);
    // Unless other keys came in a loop meanwhile.
    if (isKeyDown(message) && record.wParam == lastKey.key)
        lastKey.isHandled = isHandled;
    return isHandled;
}

// What the user has left for this window gets none of its keys. Palettes and popups that cannot have the
// keyboard leave it where he types.
CMessenger* CWindow::findKeyTarget()
{
    const auto windowOfUser = [](HWND window) { return ViewHooks::current().getWindowOfUser(window); };
    CMessenger* target = getCurrentTarget();
    const HWND window = target ? target->getWindowHandle() : nullptr;
    const bool isHere = window && windowOfUser(window) == windowOfUser(m_handle);
    return isHere || !(acceptsFocus() || canBullseye()) ? target : this;
}

bool CWindow::pressButtonFor(const CKeyboardMessage& message)
{
    if (message.isEscapeChar()) {
        WindowButton* cancel = getCancelButton();
        return cancel && cancel->press();
    }
    WindowButton* button = message.isEnterChar() ? getEnterButton() : nullptr;
    if (!button)
        return false;
    const Return before = returnKey;
    if (before == Return::Down)
        returnKey = Return::HasPressedButton;
    if (button->press())
        return true;
    returnKey = before;
    return false;
}

bool CWindow::takesAnswers() const
{
    // It may be a document or a child in the active one.
    const HWND active = ViewHooks::current().getWindowOfUser(GetActiveWindow());
    return active && active == GetAncestor(m_handle, GA_ROOT) && isEnabled() && !isBusy();
}

Hear CWindow::whenToHear(const MSG& input)
{
    const auto isKey = [&](int32_t key) {
        return input.message == WM_KEYDOWN && input.wParam == static_cast<WPARAM>(key);
    };
    const bool isCloseKey = input.message == WM_SYSKEYDOWN && input.wParam == VK_F4;
    // They are for the palette that shows how far the handler is, and that one has no use for them. A new
    // line is text as letters are.
    if ((isKey(VK_RETURN) || isKey(VK_ESCAPE) || isCloseKey) && isBusy()) {
        const CView* typed = getChosenTarget();
        const bool isText = typed && typed->isNewLine({ input.message, input.wParam, input.lParam });
        return isText ? Hear::Later : Hear::Never;
    }
    const bool isEscapeChar = input.message == WM_CHAR && input.wParam == VK_ESCAPE;
    const bool isCloseBox = input.message == WM_NCLBUTTONDOWN && input.wParam == HTCLOSE;
    if (isKey(VK_ESCAPE) || isEscapeChar || isCloseKey || isCloseBox)
        return Hear::Now;
    if (!isMousePress(input.message))
        return Hear::Later;
    // A handler that still looks then waits for it. Before a window is quite active its controls are not
    // ready, and letters that come while the keyboard is on its way would be nobody's.
    const CView* pressed = findViewAt(screenToLocal(CPointerEvent(input).position));
    const bool isReady = pressed->isActive() || GetActiveWindow() != m_handle;
    const CWindow* typed = findWindowOfUser(GetActiveWindow());
    const bool isTyping = typed && !typed->getOwnTarget() && InputTurn::isGoingOnIn(typed->m_handle)
        && InputTurn::isTypingAhead();
    // Behind letters, a click into a field goes on with filling in the dialog, and is not meant to stop the
    // handler.
    const bool hasWaitedLong = isReady && !(isTyping && pressed->isTextControl())
        && InputTurn::isOverdue(input, isTyping ? InputTurn::kLongWithLetters : InputTurn::kLong);
    WindowButton* const cancel = getCancelButton();
    return hasWaitedLong || (cancel && pressed == &cancel->getPane()) ? Hear::Now : Hear::Later;
}

bool CWindow::handleKey(const CKeyboardMessage& message)
{
    const AliveGuard self(*this);
    if (takesAnswers() ? answerKey(message) || !self : message.isEnterChar() || message.isEscapeChar())
        return true;
    return CView::handleKey(message);
}

bool CWindow::answerKey(const CKeyboardMessage& message)
{
    if (!isUsable(*this))
        return false;
    const AliveGuard self(*this);
    if (pressButtonFor(message) || (self && !isFloating() && handleMnemonic(message)) || !self)
        return true;
    constexpr int32_t kF4 = 103;
    CKeyModifiers modifiers;
    m_parentHandle ? modifiers.setCommand(true) : modifiers.setAlt(true);
    if (!hasFlag(kClosable) || !message.isKeyDownWith(kF4, modifiers, Repeats::Reject))
        return false;
    dispatchCommand(CCommandMessage(this, frameworkIDs().windowCloseBox));
    return true;
}

bool CWindow::handleCommand(const CCommandMessage& message)
{
    if (message.id() != frameworkIDs().windowCloseBox)
        return false;
    setQuitRequested(true);
    return true;
}

bool CWindow::handleMnemonic(const CKeyboardMessage& message)
{
    if (!areAcceleratorsShown() || isBusy())
        return false;
    // The pane that is asked may remove further ones.
    const std::vector<CPane*> panes = m_mnemonicPanes;
    const AliveGuard self(*this);
    for (CPane* pane : panes)
        if (self && std::ranges::count(m_mnemonicPanes, pane) && isUsable(*pane)
            && message.isCharWithoutControl(pane->getMnemonic()) && pane->canTakeFocus(message))
            return true;
    return false;
}

bool CWindow::areAcceleratorsShown() const
{
    return m_handle && !(SendMessageW(m_handle, WM_QUERYUISTATE, 0, 0) & UISF_HIDEACCEL);
}

bool CWindow::areFocusRectsShown() const
{
    return m_handle && !(SendMessageW(m_handle, WM_QUERYUISTATE, 0, 0) & UISF_HIDEFOCUS);
}

namespace {

void changeUIState(HWND window, WORD bit, bool isShown)
{
    SendMessageW(
        window, WM_CHANGEUISTATE, static_cast<WPARAM>(bit) << 16 | (isShown ? UIS_CLEAR : UIS_SET), 0);
}

}

void CWindow::showAccelerators(bool areShown)
{
    if (!m_handle)
        return;
    changeUIState(m_handle, UISF_HIDEACCEL, areShown);
    if (!isFloating())
        forEachFloater([&](CWindow& floater) { floater.showAccelerators(areShown); });
}

void CWindow::showFocusRects(bool areShown)
{
    if (m_handle)
        changeUIState(m_handle, UISF_HIDEFOCUS, areShown);
}

// Panes.

void CWindow::addMnemonicPane(CPane* pane)
{
    m_mnemonicPanes.push_back(pane);
}

void CWindow::removeMnemonicPane(CPane* pane)
{
    std::erase(m_mnemonicPanes, pane);
}

void CWindow::addNativePane(CPane* pane)
{
    m_nativePanes.push_back(pane);
}

void CWindow::removeNativePane(CPane* pane)
{
    std::erase(m_nativePanes, pane);
}

void CWindow::addButtonPane(WindowButton* button)
{
    m_buttonPanes.push_back(button);
    if (isVisible())
        updateDefaultHighlight();
}

void CWindow::removeButtonPane(WindowButton* button)
{
    std::erase(m_buttonPanes, button);
    if (isVisible())
        updateDefaultHighlight();
}

void CWindow::forgetPane(const CPane& pane)
{
    std::erase(m_mnemonicPanes, &pane);
    std::erase(m_nativePanes, &pane);
    std::erase_if(m_buttonPanes, [&](WindowButton* button) { return &button->getPane() == &pane; });
}

WindowButton* CWindow::findButton(bool (WindowButton::*is)() const) const
{
    for (WindowButton* button : m_buttonPanes)
        if (isUsable(button->getPane()) && (button->*is)())
            return button;
    return nullptr;
}

WindowButton* CWindow::getDefaultButton() const
{
    return findButton(&WindowButton::isDefault);
}

WindowButton* CWindow::getCancelButton() const
{
    return findButton(&WindowButton::isCancel);
}

WindowButton* CWindow::getEnterButton() const
{
    return findDefaultCandidate(Candidates::Usable);
}

WindowButton* CWindow::findDefaultCandidate(Candidates candidates) const
{
    WindowButton* candidate = getDefaultButton();
    for (WindowButton* button : m_buttonPanes) {
        if (candidates == Candidates::Usable && !isUsable(button->getPane()))
            continue;
        if (button->getPane().isTarget())
            return button;
        if (!candidate && button->isDefault())
            candidate = button;
    }
    return candidate;
}

void CWindow::setDefaultButton(WindowButton* button)
{
    for (WindowButton* each : m_buttonPanes)
        each->setDefault(each == button);
    updateDefaultHighlight();
}

void CWindow::setCancelButton(WindowButton* button)
{
    for (WindowButton* each : m_buttonPanes)
        each->setCancel(each == button);
}

void CWindow::highlightDefault(WindowButton* button)
{
    if (!button)
        button = findDefaultCandidate(Candidates::All);
    for (WindowButton* each : m_buttonPanes)
        each->setDefaultLook(each == button);
}

void CWindow::swapDefaultAndCancel()
{
    WindowButton* defaultButton = nullptr;
    WindowButton* cancelButton = nullptr;
    for (WindowButton* button : m_buttonPanes) {
        if (button->isDefault())
            defaultButton = button;
        if (button->isCancel())
            cancelButton = button;
        if (defaultButton && cancelButton)
            break;
    }
    if (!defaultButton || !cancelButton || defaultButton == cancelButton)
        return;
    const CRect frame = defaultButton->getPane().getFrame();
    defaultButton->getPane().setFrame(cancelButton->getPane().getFrame());
    cancelButton->getPane().setFrame(frame);
}

}
