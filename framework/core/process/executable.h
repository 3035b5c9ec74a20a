#pragma once

#include "framework/core/messages/messenger.h"
#include <vector>

namespace Zalmo {

struct ExecutableOptions
{
    bool startsWithParent = false;
    // The parent then owns it, and deletes it when it has stopped.
    bool deletesWhenStopped = false;
};

// A node in the tree of running things: the process, windows, dialogs. It starts and stops with its parent,
// and can run a loop of its own over the process's events, which is how a dialog waits for its answer while
// the host waits for the plug-in. Quitting is asked for: every executable in the tree may refuse.
//
// It is one side of a messenger: a window's other side is a view, the process has no other (see
// CExecutableMessenger). The destructor of a subclass that overrides hooks, or sends messages, begins with
// stopForGood().
class CExecutable
{
public:
    // The messenger is a base of the same object, made before this one. Its supervisor is that of the parent.
    explicit CExecutable(
        CMessenger& messenger, CExecutable* parent = nullptr, ExecutableOptions options = {});
    CExecutable(const CExecutable&) = delete;
    CExecutable& operator=(const CExecutable&) = delete;
    virtual ~CExecutable();

    CMessenger& messenger() const { return m_messenger; }
    // Among the executables below.
    CMessenger* findExecutableByID(CObjID id) const;

    virtual CExecutable* selfExecutable() { return this; }
    virtual bool isRunning() const { return m_isRunning; }
    virtual bool isStopped() const { return !m_isRunning; }
    virtual bool isQuitting() const { return m_isRunning && m_isQuitRequested; }
    virtual bool startsWithParent() const { return m_startsWithParent; }
    virtual bool deletesWhenStopped() const { return m_deletesWhenStopped; }
    virtual void setQuitRequested(bool isRequested) { m_isQuitRequested = isRequested; }
    // For this executable and all above. One that refuses takes the request back from all above it.
    virtual void requestQuit(bool isRequested);
    virtual void setStartsWithParent(bool starts) { m_startsWithParent = starts; }
    virtual void setDeletesWhenStopped(bool deletes) { m_deletesWhenStopped = deletes; }

    virtual void start();
    virtual void stop();
    virtual void setRunning(bool isRunning);
    virtual void toggleRunning() { setRunning(!isRunning()); }
    virtual bool canQuit() { return true; }
    // Gives every child its turn. A child that refuses to quit clears the flag.
    virtual void stepChildren(bool& quit);
    virtual void onChildStopped(CExecutable& child) { }
    // One turn between two events. False ends the loop.
    virtual bool continueRunning(bool& quitting);
    // The application goes to the back or comes to the front.
    virtual void deactivateTree();
    virtual void activateTree(bool flag);

    virtual bool canRun() { return true; }
    virtual void runLoop();
    virtual void afterRunLoop() { }
    // Starts, runs the loop until something stops it, and stops.
    virtual void execute();
    virtual void onStartHook() { }
    virtual void onStopHook() { }
    // The application goes to the back, and the children know.
    virtual void onChildrenNotifiedHook() { }
    // The application comes to the front; the children are told next.
    virtual void onBroadcastHook(bool flag) { }

    CExecutable* getParentExecutable() const { return m_parent; }
    // The one whose loop is the innermost; null when no loop runs.
    static CExecutable* getCurrentExecutable();
    // The system's message that ends the program came (WM_QUIT). The loops end one after the other, and then
    // the message is posted again for the loop outside.
    static void endLoops(int32_t exitCode);

protected:
    // For destructors: stops, lets the children go and leaves the parent, so that no handler that the rest of
    // the destructor calls deletes this a second time. What a hook throws is reported.
    void stopForGood();

private:
    using Children = std::vector<AliveGuard<CExecutable>>;

    class Deletion;
    class InUse;
    class Loop;

    // For a walk during which children may come and go.
    Children childrenNow() const;
    // Deletes it, but not while it is in use.
    static void discard(CExecutable& child);

    CMessenger& m_messenger;
    CExecutable* m_parent;
    std::vector<CExecutable*> m_children;
    // Loops, stops and destructors of it that are on the stack.
    uint32_t m_useCount = 0;
    bool m_isRunning = false;
    bool m_isStopping = false;
    bool m_isDiscarded = false;
    bool m_isQuitRequested = false;
    bool m_startsWithParent;
    bool m_deletesWhenStopped;
};

inline const Guarded* lifeOf(const CExecutable* executable)
{
    return executable ? &executable->messenger() : nullptr;
}

// A messenger that runs and does nothing else.
class CExecutableMessenger : public CMessenger, public CExecutable
{
public:
    explicit CExecutableMessenger(CExecutable* parent = nullptr, CObjID id = {}, MessengerState state = {},
        ExecutableOptions options = {})
        : CExecutable(*this, parent, options)
    {
        CMessenger::setID(id);
        initState(state);
    }

    CMessenger* findChildByID(CObjID id) override { return findExecutableByID(id); }
    CExecutable* getExecutable() override { return this; }
};

}
