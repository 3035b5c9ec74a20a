/*
 * Settles which view holds the keyboard and finds the next one on Tab. A view's options and state
 * decide whether it counts in the chains, and the context records the chosen view. becomeTarget
 * records the choice first and takes it back on refusal. The Tab search goes depth first, skips
 * branches inactive in the chain and wraps around once.
 */
#include "framework/core/process/input_turn.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/context.h"
#include "framework/views/pane.h"
#include <ranges>

namespace Zalmo {

// Each option brings in the weaker ones: a tab stop alone, (false, false, true), sets all three
// flags, while (true, false, false) sets only kCanTarget.
void CView::setTargetOptions(bool isTarget, bool isBullseye, bool isTabStop)
{
    set(kTabStop, isTabStop);
    set(kCanBullseye, isBullseye || isTabStop);
    set(kCanTarget, isTarget || isBullseye || isTabStop);
    checkTarget();
}

void CView::checkTarget()
{
    const CViewKeeper keeper;
    setActiveInChain(isVisible() && isEnabled() && canTarget());
    setVisibleInChain(isVisible() && isEnabled() && canBullseye());
}

bool CView::becomeTarget(Resign resign)
{
    if (!m_context || !isActiveAndVisible())
        return CMessenger::becomeTarget(resign);
    const CViewKeeper keeper;
    const InputTurn turn(m_context->getHandle());
    const AliveGuard self(*this);
    const AliveGuard former(m_context->getChosenTarget());
    m_context->chooseTarget(this);
    const bool isTaken = CMessenger::becomeTarget(resign);
    // The former one may have kept the keyboard. A handler that has disabled this one may enable it again.
    if (!isTaken && self && m_context && isActiveAndVisible() && m_context->getChosenTarget() == this)
        m_context->chooseTarget(former.get());
    return isTaken;
}

void CView::takeTargetSoon()
{
    // In a hidden or disabled context becomeTarget may not get as far as recording the choice, so
    // it is recorded here.
    if (m_context && !(m_context->isEnabled() && m_context->isVisible()))
        m_context->chooseTarget(this);
    takeTarget(Resign::Ask);
}

void CView::leaveTarget()
{
    if (!m_context)
        return;
    m_context->chooseTarget(nullptr);
    m_context->becomeTarget(Resign::Force);
}

bool CView::letFieldGo()
{
    auto* const field = dynamic_cast<CView*>(getCurrentTarget());
    if (!m_context || !field || !field->isTextControl() || isInTargetChain())
        return true;
    const InputTurn turn(m_context->getHandle());
    const AliveGuard self(*this);
    const AliveGuard left(*field);
    m_context->chooseTarget(this);
    field->passTargetUp(Resign::Force);
    // Handlers may have deleted either view: without this one the answer is false, without the
    // field or the context it is true, for nothing is left to let go.
    if (!self || !m_context || !left)
        return static_cast<bool>(self);
    return !left->isTarget() && (m_context->getChosenTarget() == this || isInTargetChain());
}

bool CView::acceptsTabFocus() const
{
    return isTabStop() && isActiveAndVisible();
}

CView* CView::findFirstTabStop()
{
    if (!isActiveInChain())
        return nullptr;
    if (acceptsTabFocus())
        return isVisible() ? this : nullptr;
    for (CPane* child : m_children)
        if (CView* found = child->findFirstTabStop())
            return found;
    return nullptr;
}

CView* CView::findLastTabStop()
{
    if (!isActiveInChain())
        return nullptr;
    // Children come before the view itself, the reverse of findFirstTabStop, so that Shift+Tab
    // retraces the way of Tab.
    for (CPane* child : m_children | std::views::reverse)
        if (CView* found = child->findLastTabStop())
            return found;
    return acceptsTabFocus() && isVisible() ? this : nullptr;
}

CView* CView::findTabStopBeside(const CView* fromChild, TabDirection direction) const
{
    const uint32_t place = indexOfChild(fromChild);
    if (direction == TabDirection::Forward) {
        for (uint32_t index = fromChild ? place + 1 : 0; index < getChildCount(); ++index)
            if (CView* found = m_children[index]->findFirstTabStop())
                return found;
        return nullptr;
    }
    // From place 2 this tries 1, then 0; from place 0, or one out of range, it tries nothing.
    for (uint32_t index = place < getChildCount() ? place : 0; index-- > 0;)
        if (CView* found = m_children[index]->findLastTabStop())
            return found;
    return nullptr;
}

CView* CView::findAdjacentTabStop(const CView* fromChild, TabDirection direction)
{
    if (!isActiveInChain())
        return nullptr;
    if (CView* found = findTabStopBeside(fromChild, direction))
        return found;
    // Once around.
    if (direction == TabDirection::Forward)
        return findFirstTabStop();
    // Going back from a child, the view itself is the next stop, since it precedes its children;
    // only then does the search wrap to the last one.
    return fromChild && acceptsTabFocus() ? this : findLastTabStop();
}

bool CView::takeTabFocus(TabDirection)
{
    return takeTarget(Resign::Ask);
}

bool CView::tabInto(TabDirection direction)
{
    CView* next = findAdjacentTabStop(nullptr, direction);
    return next && next->takeTarget(Resign::Ask);
}

bool CView::handleKey(const CKeyboardMessage& message)
{
    constexpr uint32_t kOthers = CKeyModifiers::kControl | CKeyModifiers::kAlt | CKeyModifiers::kCommand;
    if (!isVisible() || !isActive() || !isEnabled() || !message.isChar(U'\t') || isNoTabNavigate()
        || message.modifiers().bits() & kOthers)
        return CMessenger::handleKey(message);
    const CViewKeeper keeper;
    const TabDirection direction { !message.modifiers().has(CKeyModifiers::kShift) };
    const AliveGuard next(findAdjacentTabStop(nullptr, direction));
    // Permission is asked before the next view is revealed, so a refusal changes nothing there.
    // Either step may delete that view, hence the repeated tests.
    if (next && allowResignTarget(Resign::Ask)) {
        if (next)
            next->revealInAncestors();
        if (next)
            next->takeTabFocus(direction);
    }
    // The Tab counts as handled even when there is no stop or the current target refuses.
    return true;
}

}
