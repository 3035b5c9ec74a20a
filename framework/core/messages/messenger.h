#pragma once

#include "framework/core/alive_guard.h"
#include "framework/core/values/object_id.h"
#include "standins/windows/types.h"

namespace Zalmo {

class CCommandMessage;
class CExecutable;
class CKeyboardMessage;
class CMenu;
class CMenuMessage;
class CMessage;
class CValueMessage;

struct MessengerState
{
    bool isActive = false;
    bool isVisible = false;
};

// Whether a messenger may keep the keyboard target when another one wants it.
enum class Resign : bool { Ask, Force };

// The virtual base of everything that takes messages and can have the keyboard: the process, executables,
// windows, views and controls.
//
// Each messenger has a supervisor, the next one up; a message that no messenger handles ends at the process.
// The way down to the messenger that has the keyboard, the current target, is the target chain: each
// messenger of it points to the next one down, its sub-target.
//
// Hooks may move the target while it is being moved. The newest move counts: an older one stops and answers
// false.
//
// Any handler and any hook may delete any messenger. Main thread only.
class CMessenger : public Guarded
{
public:
    CMessenger() = default;
    CMessenger(const CMessenger&) = delete;
    CMessenger& operator=(const CMessenger&) = delete;
    virtual ~CMessenger();

    virtual void setID(CObjID id) { m_id = id; }
    virtual CObjID getID() const { return m_id; }
    virtual CMessenger* findByID(CObjID id);
    virtual CMessenger* findChildByID(CObjID) { return nullptr; }

    // Whether it may be in the target chain: it has to be active and visible there, whatever a view calls so.
    virtual bool isActiveInChain() const { return m_isActive; }
    virtual bool isActiveAndVisible() const { return m_isActive && m_isVisible; }
    virtual bool isInTargetChain() const { return m_isInTargetChain; }
    virtual bool isTarget() const;
    virtual void setActiveInChain(bool isActive);
    virtual void setVisibleInChain(bool isVisible);

    virtual CMessenger* findDeepestActiveTarget();
    virtual CMessenger* getSelfIfActiveVisible();
    virtual CMessenger* findActiveVisibleSupervisor();
    virtual CMessenger* findActiveVisibleAncestor();
    // These answer whether the messenger has the target afterwards, or has given it up.
    virtual bool requestTargetFromChain(Resign resign);
    virtual bool becomeTarget(Resign resign);
    virtual bool passTargetUp(Resign resign);
    virtual bool resignIfTarget(Resign resign);
    virtual bool allowResignTarget(Resign) { return true; }
    virtual void onBecameTarget();
    virtual void targetResigned() { onResignedTarget(); }
    virtual void onTargetTaken() { }
    virtual bool takeTarget(Resign resign);

    // The system's windows that belong to the messenger. The focus window takes the keyboard for it.
    virtual HWND getFocusWindowHandle();
    virtual HWND getOwnFocusWindowHandle() { return getFocusWindowHandle(); }
    virtual HWND getWindowHandle();
    virtual HWND getSupervisorFocusWindowHandle();
    virtual HWND getOwnerWindowHandle();
    virtual CExecutable* getExecutable();

    // A menu is about to ask for the state of its items.
    virtual void notifyUp(CMenu* menu, bool onlyKeyItems);

    // Sending answers whether a messenger handled the message. Dispatching offers it to this messenger and
    // then to those above; passing it begins with the supervisor. A handler answers true for what it took.
    virtual bool sendToSupervisor(const CMessage& message);
    virtual bool dispatchMessage(const CMessage& message);
    virtual bool passCommand(const CCommandMessage& message);
    virtual bool dispatchCommand(const CCommandMessage& message);
    virtual bool handleCommand(const CCommandMessage&) { return false; }
    virtual bool passValue(const CValueMessage& message);
    virtual bool dispatchValue(const CValueMessage& message);
    virtual bool handleValue(const CValueMessage&) { return false; }
    virtual bool passKey(const CKeyboardMessage& message);
    virtual bool dispatchKey(const CKeyboardMessage& message);
    virtual bool handleKey(const CKeyboardMessage&) { return false; }
    virtual bool passMenu(const CMenuMessage& message);
    virtual bool dispatchMenu(const CMenuMessage& message);
    virtual bool handleMenu(const CMenuMessage&) { return false; }
    virtual bool passMessage(const CMessage& message);
    virtual bool dispatchOther(const CMessage& message);
    virtual bool handleMessage(const CMessage&) { return false; }

    // The steps by which the target moves.
    virtual void setInTargetChain(bool isInTargetChain);
    virtual void setTarget(bool isTarget);
    virtual bool resignTarget(Resign resign);
    virtual bool setSubTarget(CMessenger* child, Resign resign);
    virtual void notifyChainUp();

    // Hooks; each runs on a real change only.
    virtual void onActivated() { }
    virtual void onDeactivated() { }
    virtual void onShownActive() { }
    virtual void onHiddenActive() { }
    virtual void onEnterTargetChain() { }
    virtual void onLeaveTargetChain() { }
    // It has become the target and has the keyboard.
    virtual void onTargetChainHook1() { }
    virtual void onResignedTarget() { }
    // It, or a messenger below it, has become the target. The second runs before the first.
    virtual void onNotifyHook1() { }
    virtual void onNotifyHook2() { }
    virtual void onNotifyUp(CMenu*, bool) { }

    CMessenger* getSupervisor() const { return m_supervisor.get(); }
    void setSupervisor(CMessenger* supervisor);
    CMessenger* getSubTarget() const { return m_subTarget; }
    void forgetSubTarget(const CMessenger* messenger);

    // The messenger that has the keyboard; else the process, or null without one.
    static CMessenger* getCurrentTarget();
    static bool currentTargetAllowsResign(Resign resign);

protected:
    // For constructors: runs no hooks.
    void initState(MessengerState state);

private:
    void takeTargetOver(Resign resign);
    void replaceSubTarget(CMessenger* child);
    void dropFromTargetChain();

    template <class Message> bool pass(const Message& message, bool (CMessenger::*dispatch)(const Message&));
    template <class Message>
    bool route(const Message& message, bool (CMessenger::*handle)(const Message&),
        bool (CMessenger::*dispatch)(const Message&));

    AliveGuard<CMessenger> m_supervisor;
    CMessenger* m_subTarget = nullptr;
    CObjID m_id;
    bool m_isActive = false;
    bool m_isVisible = false;
    bool m_isInTargetChain = false;
};

}
