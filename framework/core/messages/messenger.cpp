#include "framework/core/messages/messenger.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/process/process.h"

namespace Zalmo {

namespace {

CMessenger* currentTarget = nullptr;

CMessenger* sourceOf(const CMessage& message)
{
    return message.source();
}

// Keys come from the system.
CMessenger* sourceOf(const CKeyboardMessage&)
{
    return nullptr;
}

}

CMessenger::~CMessenger()
{
    if (currentTarget == this)
        currentTarget = nullptr;
    setSupervisor(nullptr);
    if (CProcess* process = CProcess::getCurrent())
        process->forgetMessenger(*this);
}

void CMessenger::initState(MessengerState state)
{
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
    m_isActive = isActive;
    const AliveGuard self(*this);
    if (isActive) {
        onActivated();
        if (self && isActiveAndVisible())
            onShownActive();
        return;
    }
    passTargetUp(Resign::Force);
    if (self && m_isVisible)
        onHiddenActive();
    if (self)
        onDeactivated();
}

void CMessenger::setVisibleInChain(bool isVisible)
{
    if (isVisible == m_isVisible)
        return;
    m_isVisible = isVisible;
    const AliveGuard self(*this);
    if (!isVisible)
        resignIfTarget(Resign::Force);
    if (!self || !m_isActive)
        return;
    isVisible ? onShownActive() : onHiddenActive();
}

CMessenger* CMessenger::findDeepestActiveTarget()
{
    CMessenger* deepest = nullptr;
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
    if (m_isInTargetChain)
        return true;
    CMessenger* target = findDeepestActiveTarget();
    return target && target->becomeTarget(resign);
}

bool CMessenger::becomeTarget(Resign resign)
{
    if (!isActiveAndVisible())
        return requestTargetFromChain(resign);
    if (m_isTarget)
        return true;
    const AliveGuard self(*this);
    if (m_subTarget && !m_subTarget->resignTarget(resign))
        return false;
    if (self && m_supervisor && !m_supervisor->setSubTarget(this, resign))
        return false;
    if (!self)
        return false;
    setTarget(true);
    return true;
}

bool CMessenger::passTargetUp(Resign resign)
{
    if (!m_isInTargetChain)
        return true;
    CMessenger* next = nullptr;
    if (m_supervisor) {
        next = m_supervisor->findActiveVisibleAncestor();
        if (!next || next == this)
            next = m_supervisor->findActiveVisibleSupervisor();
    }
    if (!next)
        next = CProcess::getCurrent();
    return next ? next->becomeTarget(resign) : resignTarget(resign);
}

bool CMessenger::resignIfTarget(Resign resign)
{
    return !m_isTarget || passTargetUp(resign);
}

void CMessenger::onBecameTarget()
{
    const AliveGuard self(*this);
    if (const HWND window = getOwnFocusWindowHandle(); window && window != GetFocus())
        SetFocus(window);
    if (self)
        onTargetChainHook1();
    if (self)
        notifyChainUp();
}

bool CMessenger::takeTarget(Resign resign)
{
    const AliveGuard self(*this);
    const bool taken = becomeTarget(resign);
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
    const HWND window = m_supervisor ? m_supervisor->getWindowHandle() : nullptr;
    return window ? window : GetActiveWindow();
}

CExecutable* CMessenger::getExecutable()
{
    return m_supervisor ? m_supervisor->getExecutable() : nullptr;
}

void CMessenger::notifyUp(CMenu* menu, bool onlyKeyItems)
{
    const AliveGuard self(*this);
    onNotifyUp(menu, onlyKeyItems);
    if (self && m_supervisor)
        m_supervisor->notifyUp(menu, onlyKeyItems);
}

template <class Message>
bool CMessenger::pass(const Message& message, bool (CMessenger::*dispatch)(const Message&))
{
    return m_supervisor && (m_supervisor.get()->*dispatch)(message);
}

// A message whose source is gone goes no further: those above would ask it.
template <class Message>
bool CMessenger::route(const Message& message, bool (CMessenger::*handle)(const Message&),
    bool (CMessenger::*dispatch)(const Message&))
{
    const AliveGuard self(*this);
    const AliveGuard source(sourceOf(message));
    if ((this->*handle)(message))
        return true;
    return self && source.get() == sourceOf(message) && pass(message, dispatch);
}

bool CMessenger::sendToSupervisor(const CMessage& message)
{
    return pass(message, &CMessenger::dispatchMessage);
}

bool CMessenger::dispatchMessage(const CMessage& message)
{
    return message.dispatchTo(*this);
}

bool CMessenger::passCommand(const CCommandMessage& message)
{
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
    if (!isInTargetChain)
        setTarget(false);
    if (!self || isInTargetChain == m_isInTargetChain)
        return;
    m_isInTargetChain = isInTargetChain;
    isInTargetChain ? onEnterTargetChain() : onLeaveTargetChain();
}

void CMessenger::setTarget(bool isTarget)
{
    if (!isTarget) {
        if (currentTarget == this)
            currentTarget = nullptr;
        if (std::exchange(m_isTarget, false))
            targetResigned();
        return;
    }

    const AliveGuard self(*this);
    m_subTarget = nullptr;
    setInTargetChain(true);
    if (!self)
        return;
    currentTarget = this;
    if (!std::exchange(m_isTarget, true))
        onBecameTarget();
}

bool CMessenger::resignTarget(Resign resign)
{
    if (!m_isInTargetChain)
        return true;
    const AliveGuard self(*this);
    if (!allowResignTarget(resign) && resign == Resign::Ask)
        return false;
    if (self && m_subTarget && !m_subTarget->resignTarget(resign))
        return false;
    if (self)
        setInTargetChain(false);
    return true;
}

bool CMessenger::setSubTarget(CMessenger* child, Resign resign)
{
    if (!m_isActive)
        return false;
    const AliveGuard self(*this);
    const AliveGuard newTarget(child);
    if (m_supervisor && !m_supervisor->setSubTarget(this, resign))
        return false;
    if (self && m_subTarget && m_subTarget != child && !m_subTarget->resignTarget(resign))
        return false;
    if (!self || !newTarget)
        return false;
    m_subTarget = child;
    setTarget(false);
    if (self)
        setInTargetChain(true);
    return self && newTarget;
}

void CMessenger::notifyChainUp()
{
    const AliveGuard self(*this);
    onNotifyHook2();
    if (self)
        onNotifyHook1();
    if (self && m_supervisor)
        m_supervisor->notifyChainUp();
}

void CMessenger::setSupervisor(CMessenger* supervisor)
{
    if (m_supervisor && m_supervisor.get() != supervisor)
        m_supervisor->forgetSubTarget(this);
    m_supervisor = supervisor;
}

void CMessenger::forgetSubTarget(const CMessenger* messenger)
{
    if (messenger && m_subTarget == messenger)
        m_subTarget = nullptr;
}

CMessenger* CMessenger::getCurrentTarget()
{
    return currentTarget ? currentTarget : CProcess::getCurrent();
}

bool CMessenger::currentTargetAllowsResign(Resign resign)
{
    return !currentTarget || currentTarget->allowResignTarget(resign);
}

}
