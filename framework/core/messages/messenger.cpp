/*
 * Moves the keyboard target through a tree of messengers and sends messages up it. The chain runs
 * from the top down through m_subTarget to currentTarget, and m_isInTargetChain marks its members.
 * To take the target, a messenger lets the branch below it resign, has its supervisors link the
 * way down to it, and then becomes current. Hooks run in between and may delete messengers or move
 * the target again, so guards and TargetMove are checked after them. Messages go to a handler
 * first and climb to the supervisor while handlers return false.
 */
#include "framework/core/messages/messenger.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/process/process.h"
#include "framework/core/view_keeper.h"

namespace Zalmo {

namespace {

// A plain pointer, null while the target moves. The destructor clears it through
// dropFromTargetChain.
CMessenger* currentTarget = nullptr;

// Knows whether another messenger has become the target since. Code that moves the target asks it after each
// call out, which may delete the views that take part.
class TargetMove
{
public:
    // A move made at count 7 stays newest until setTarget makes some messenger current and the
    // count becomes 8. Resigning alone does not raise it.
    bool isNewest() const { return m_number == s_count; }
    static void finish() { ++s_count; }

private:
    static inline uint32_t s_count = 0;
    const uint32_t m_number = s_count;
    const CViewKeeper m_keeper;
};

// Takes over from another one in a window that the user has left. The focus follows when the user comes back.
const CMessenger* targetInTheBack = nullptr;

bool isInTheBack(HWND window)
{
    const HWND active = GetActiveWindow();
    // Compares top-level windows, so a child of the active window is not in the back. Without a
    // window, or without an active one, the answer is false.
    return window && active && GetAncestor(window, GA_ROOT) != active;
}

bool hasSource(const CMessage& message)
{
    return message.source();
}

// Keys come from the system.
bool hasSource(const CKeyboardMessage&)
{
    return false;
}

}

CMessenger::~CMessenger()
{
    // Makes the supervisor forget this one first. The call after it is still needed, because
    // setSupervisor returns early where there is no supervisor.
    setSupervisor(nullptr);
    dropFromTargetChain();
    if (CProcess* process = CProcess::getCurrent())
        process->forgetMessenger(*this);
}

void CMessenger::initState(MessengerState state)
{
    // Sets both flags without running hooks, unlike the two setters below.
    m_isActive = state.isActive;
    m_isVisible = state.isVisible;
}

CMessenger* CMessenger::findByID(CObjID id)
{
    return getID() == id ? this : findChildByID(id);
}

void CMessenger::setActiveInChain(bool isActive)
{
    if (isActive == m_isActive)
        return;
    const CViewKeeper keeper;
    // Changed before any hook runs, so hooks and the search for a new target see the new state.
    m_isActive = isActive;
    const AliveGuard self(*this);
    if (isActive) {
        onActivated();
        if (self && isActiveAndVisible())
            onShownActive();
        return;
    }
    // Done for any member of the chain, not just the target, because an inactive messenger can't
    // keep a sub-target.
    passTargetUp(Resign::Force);
    if (self && !m_isActive && m_isVisible)
        onHiddenActive();
    if (self && !m_isActive)
        onDeactivated();
}

void CMessenger::setVisibleInChain(bool isVisible)
{
    if (isVisible == m_isVisible)
        return;
    const CViewKeeper keeper;
    m_isVisible = isVisible;
    const AliveGuard self(*this);
    if (!isVisible)
        resignIfTarget(Resign::Force);
    // If a hook has switched the visibility back, the nested call has already told of it.
    if (!self || !m_isActive || m_isVisible != isVisible)
        return;
    isVisible ? onShownActive() : onHiddenActive();
}

CMessenger* CMessenger::findDeepestActiveTarget()
{
    CMessenger* deepest = nullptr;
    // Does not stop at a hidden messenger: with A over B over C and B hidden, C is still found.
    // The links outlast resigning, so this finds the earlier target again.
    for (CMessenger* messenger = m_subTarget; messenger; messenger = messenger->m_subTarget)
        if (messenger->isActiveAndVisible())
            deepest = messenger;
    return deepest ? deepest : getSelfIfActiveVisible();
}

CMessenger* CMessenger::getSelfIfActiveVisible()
{
    return isActiveAndVisible() ? this : nullptr;
}

CMessenger* CMessenger::findActiveVisibleSupervisor()
{
    // Begins with this messenger itself, so a caller who wants another one starts at the
    // supervisor.
    if (isActiveAndVisible())
        return this;
    return m_supervisor ? m_supervisor->findActiveVisibleSupervisor() : nullptr;
}

CMessenger* CMessenger::findActiveVisibleAncestor()
{
    if (isActiveAndVisible())
        return this;
    return m_supervisor ? m_supervisor->findActiveVisibleAncestor() : nullptr;
}

bool CMessenger::requestTargetFromChain(Resign resign)
{
    if (!m_isActive)
        return false;
    // Being in the chain is enough for true, even when the target is further down.
    if (m_isInTargetChain)
        return true;
    CMessenger* target = findDeepestActiveTarget();
    return target && target->becomeTarget(resign);
}

bool CMessenger::isTarget() const
{
    return currentTarget == this;
}

bool CMessenger::becomeTarget(Resign resign)
{
    if (!isActiveAndVisible())
        return requestTargetFromChain(resign);
    if (currentTarget == this)
        return true;
    const AliveGuard self(*this);
    // Guarded too, since the hooks of the move may delete the previous target.
    const AliveGuard previous(currentTarget);
    takeTargetOver(resign);
    // A handler may have disabled the previous one for a while. That gives the keyboard to what is around it,
    // and keeps it from moving on.
    const CMessenger* around = self ? m_supervisor.get() : nullptr;
    while (around && !around->isTarget())
        around = around->m_supervisor.get();
    // Tried once more when the target ended up above this one. If that is the previous target, it
    // has kept the keyboard or got it back, and there is no second try.
    if (around && around != previous.get() && isActiveAndVisible())
        takeTargetOver(resign);
    if (self && currentTarget == this)
        return true;

    // Where a hook kept this one from following, the keyboard goes back.
    if (CMessenger* next = previous && !currentTarget ? previous->findActiveVisibleSupervisor() : nullptr)
        next->becomeTarget(Resign::Force);
    return false;
}

// Returns nothing: a refusal or a hook can end it at each step, so callers look at currentTarget
// afterwards.
void CMessenger::takeTargetOver(Resign resign)
{
    const AliveGuard self(*this);
    const TargetMove move;
    if (m_subTarget && !m_subTarget->resignTarget(resign))
        return;
    if (self && m_supervisor && !m_supervisor->setSubTarget(this, resign))
        return;
    if (self && move.isNewest() && isActiveAndVisible())
        setTarget(true);
}

bool CMessenger::passTargetUp(Resign resign)
{
    if (!m_isInTargetChain)
        return true;
    CMessenger* next = nullptr;
    if (m_supervisor) {
        next = m_supervisor->findActiveVisibleAncestor();
        // The first search may come back to this messenger, which is the one giving the target up.
        if (!next || next == this)
            next = m_supervisor->findActiveVisibleSupervisor();
    }
    if (!next)
        next = CProcess::getCurrent();
    // Nobody can take over, so the chain is just left without a target.
    if (!next)
        return resignTarget(resign);
    const bool hasUserLeft = isInTheBack(getWindowHandle()) && isInTheBack(next->getWindowHandle());
    // Sets targetInTheBack for the time of this move and puts the outer value back on return, so
    // nested moves don't disturb each other.
    const struct Restoration
    {
        const CMessenger* const outer;
        ~Restoration() { targetInTheBack = outer; }
    } restoration { std::exchange(targetInTheBack, hasUserLeft ? next : nullptr) };
    return next->becomeTarget(resign);
}

bool CMessenger::resignIfTarget(Resign resign)
{
    // Also true for a member of the chain with the target below it, which stays where it is.
    return !isTarget() || passTargetUp(resign);
}

void CMessenger::onBecameTarget()
{
    const AliveGuard self(*this);
    const TargetMove move;
    const HWND window = getOwnFocusWindowHandle();
    // SetFocus sends window messages before it returns, and their handlers may move the target or
    // delete this messenger. Hence the checks after it.
    if (window && window != GetFocus() && this != targetInTheBack)
        SetFocus(window);
    if (self && move.isNewest())
        onTargetChainHook1();
    if (self && move.isNewest())
        notifyChainUp();
}

bool CMessenger::takeTarget(Resign resign)
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    const bool taken = becomeTarget(resign);
    // Runs even when this one was the target already, because becomeTarget returns true then.
    if (taken && self)
        onTargetTaken();
    return taken;
}

HWND CMessenger::getFocusWindowHandle()
{
    return getSupervisorFocusWindowHandle();
}

HWND CMessenger::getWindowHandle()
{
    return m_supervisor ? m_supervisor->getWindowHandle() : nullptr;
}

HWND CMessenger::getSupervisorFocusWindowHandle()
{
    return m_supervisor ? m_supervisor->getFocusWindowHandle() : nullptr;
}

HWND CMessenger::getOwnerWindowHandle()
{
    // Asks the supervisor rather than this messenger, whose own window can't be its owner.
    const HWND window = m_supervisor ? m_supervisor->getWindowHandle() : nullptr;
    return window ? window : GetActiveWindow();
}

CExecutable* CMessenger::getExecutable()
{
    return m_supervisor ? m_supervisor->getExecutable() : nullptr;
}

void CMessenger::notifyUp(CMenu* menu, bool onlyKeyItems)
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    onNotifyUp(menu, onlyKeyItems);
    // The supervisor is read after the hook, so a change made there counts.
    if (self && m_supervisor)
        m_supervisor->notifyUp(menu, onlyKeyItems);
}

template <class Message>
bool CMessenger::pass(const Message& message, bool (CMessenger::*dispatch)(const Message&))
{
    // False at the top means that nobody handled the message.
    return m_supervisor && (m_supervisor.get()->*dispatch)(message);
}

// A message whose source goes on its way goes no further: those above would ask it.
template <class Message>
bool CMessenger::route(const Message& message, bool (CMessenger::*handle)(const Message&),
    bool (CMessenger::*dispatch)(const Message&))
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    const bool hadSource = hasSource(message);
    if ((this->*handle)(message))
        return true;
    // If the handler deletes the source, true becomes false and the message stops, reported as not
    // handled. Without a source from the start, both are false and it goes on.
    return self && hadSource == hasSource(message) && pass(message, dispatch);
}

bool CMessenger::sendToSupervisor(const CMessage& message)
{
    // Goes through dispatchMessage, so the message picks the function for its kind at the
    // supervisor.
    return pass(message, &CMessenger::dispatchMessage);
}

bool CMessenger::dispatchMessage(const CMessage& message)
{
    return message.dispatchTo(*this);
}

bool CMessenger::passCommand(const CCommandMessage& message)
{
    // Skips this messenger's own handler. A handler that calls this and then returns false sends
    // the command up twice, since route goes on after false.
    return pass(message, &CMessenger::dispatchCommand);
}

bool CMessenger::dispatchCommand(const CCommandMessage& message)
{
    return route(message, &CMessenger::handleCommand, &CMessenger::dispatchCommand);
}

bool CMessenger::passValue(const CValueMessage& message)
{
    return pass(message, &CMessenger::dispatchValue);
}

bool CMessenger::dispatchValue(const CValueMessage& message)
{
    return route(message, &CMessenger::handleValue, &CMessenger::dispatchValue);
}

bool CMessenger::passKey(const CKeyboardMessage& message)
{
    return pass(message, &CMessenger::dispatchKey);
}

bool CMessenger::dispatchKey(const CKeyboardMessage& message)
{
    return route(message, &CMessenger::handleKey, &CMessenger::dispatchKey);
}

bool CMessenger::passMenu(const CMenuMessage& message)
{
    return pass(message, &CMessenger::dispatchMenu);
}

bool CMessenger::dispatchMenu(const CMenuMessage& message)
{
    return route(message, &CMessenger::handleMenu, &CMessenger::dispatchMenu);
}

bool CMessenger::passMessage(const CMessage& message)
{
    return pass(message, &CMessenger::dispatchOther);
}

bool CMessenger::dispatchOther(const CMessage& message)
{
    return route(message, &CMessenger::handleMessage, &CMessenger::dispatchOther);
}

void CMessenger::setInTargetChain(bool isInTargetChain)
{
    const AliveGuard self(*this);
    const TargetMove move;
    // The target has to resign before its messenger leaves the chain. That runs a hook, so the
    // flag is compared only afterwards.
    if (!isInTargetChain)
        setTarget(false);
    if (!self || !move.isNewest() || isInTargetChain == m_isInTargetChain)
        return;
    if (!isInTargetChain) {
        // Clears the marks first, so the hook finds this messenger and those below already out.
        dropFromTargetChain();
        onLeaveTargetChain();
        return;
    }
    // A hook may have broken the way down to here.
    if (m_supervisor && !(m_supervisor->m_isInTargetChain && m_supervisor->m_subTarget == this))
        return;
    m_isInTargetChain = true;
    onEnterTargetChain();
}

void CMessenger::setTarget(bool isTarget)
{
    if (!isTarget) {
        if (currentTarget != this)
            return;
        // Cleared before the hook, which therefore finds no target and may choose one.
        currentTarget = nullptr;
        targetResigned();
        return;
    }

    const AliveGuard self(*this);
    const TargetMove move;
    // The target is the end of the chain, so nothing may hang below it.
    replaceSubTarget(nullptr);
    setInTargetChain(true);
    if (!self || !move.isNewest() || !m_isInTargetChain || currentTarget == this)
        return;
    currentTarget = this;
    // Counted before onBecameTarget, so that the moves begun earlier stop and the one made there
    // is the newest.
    TargetMove::finish();
    onBecameTarget();
}

bool CMessenger::resignTarget(Resign resign)
{
    if (!m_isInTargetChain)
        return true;
    const AliveGuard self(*this);
    const TargetMove move;
    // The hook is called for a forced resignation too; only its refusal is ignored.
    if (!allowResignTarget(resign) && resign == Resign::Ask)
        return false;
    // Asks from here downwards but leaves from the bottom up, so a refusal further down comes
    // before anyone has left.
    if (self && move.isNewest() && m_subTarget && !m_subTarget->resignTarget(resign))
        return false;
    if (self && move.isNewest())
        setInTargetChain(false);
    // False when another messenger became the target meanwhile. This one may be gone by now, so no
    // member is read.
    return move.isNewest();
}

bool CMessenger::setSubTarget(CMessenger* child, Resign resign)
{
    const AliveGuard self(*this);
    const AliveGuard newTarget(child);
    const TargetMove move;
    const auto canGoOn = [&] { return self && newTarget && move.isNewest() && m_isActive; };
    // Climbs to the top before changing anything here, so the chain is linked from the top down.
    if (!canGoOn() || (m_supervisor && !m_supervisor->setSubTarget(this, resign)))
        return false;
    if (canGoOn() && m_subTarget && m_subTarget != child && !m_subTarget->resignTarget(resign))
        return false;
    if (!canGoOn())
        return false;
    // Linked before the child enters, because setInTargetChain checks that its supervisor is in
    // the chain and points to it.
    replaceSubTarget(child);
    setTarget(false);
    if (canGoOn())
        setInTargetChain(true);
    return canGoOn();
}

void CMessenger::notifyChainUp()
{
    const AliveGuard self(*this);
    // Runs from the new target up to the top, and stops if a hook deletes the messenger at hand.
    onNotifyHook2();
    if (self)
        onNotifyHook1();
    if (self && m_supervisor)
        m_supervisor->notifyChainUp();
}

void CMessenger::setSupervisor(CMessenger* supervisor)
{
    if (m_supervisor.get() == supervisor)
        return;
    if (m_supervisor) {
        // Leaves the old chain without hooks and without choosing a new target; the new supervisor
        // does not get this one as its sub-target.
        m_supervisor->forgetSubTarget(this);
        dropFromTargetChain();
    }
    m_supervisor = supervisor;
}

// The old one has resigned, but what a hook began and could not finish may still hang there.
void CMessenger::replaceSubTarget(CMessenger* child)
{
    if (m_subTarget && m_subTarget != child)
        m_subTarget->dropFromTargetChain();
    m_subTarget = child;
}

// With all below it, for no move reaches them any more. Runs no hooks.
void CMessenger::dropFromTargetChain()
{
    // Clears the marks but keeps the links, by which findDeepestActiveTarget can find the way down
    // later.
    for (CMessenger* messenger = this; messenger && messenger->m_isInTargetChain;
         messenger = messenger->m_subTarget) {
        messenger->m_isInTargetChain = false;
        if (currentTarget == messenger)
            currentTarget = nullptr;
    }
}

void CMessenger::forgetSubTarget(const CMessenger* messenger)
{
    if (messenger && m_subTarget == messenger)
        m_subTarget = nullptr;
}

CMessenger* CMessenger::getCurrentTarget()
{
    // The process stands in when there is no target, so isTarget can be false for the messenger
    // returned here.
    return currentTarget ? currentTarget : CProcess::getCurrent();
}

bool CMessenger::currentTargetAllowsResign(Resign resign)
{
    const CViewKeeper keeper;
    // Just asks; nothing resigns here.
    return !currentTarget || currentTarget->allowResignTarget(resign);
}

}
