/*
 * Runs a tree of executables. Starting goes from a parent down to its children, while stopping
 * takes the children first, the newest before the oldest. execute starts, loops and stops; each
 * turn of runLoop handles an event and then calls continueRunning, which settles a request to quit
 * with the executable and those below it. Hooks may delete executables, so walks use guarded
 * copies of the child list and test the guards after calling out. A parent deletes a child through
 * discard, which waits while the use count is above 0.
 */
#include "framework/core/process/executable.h"

#include "framework/core/errors/all_steps.h"
#include "framework/core/process/process.h"
#include "framework/core/process/process_event.h"
#include "framework/core/view_keeper.h"
#include "standins/windows/messages.h"
#include <algorithm>
#include <optional>

namespace Zalmo {

// Deletes an executable with itself, when the process gets to it or ends.
class CExecutable::Deletion : public CProcessEvent
{
public:
    explicit Deletion(CExecutable& executable)
        : m_executable(executable)
    {
    }
    ~Deletion() override
    {
        // Goes through discard again because a new loop or stop may have begun since the event was
        // posted. The executable is then only marked, and the end of that use posts another
        // Deletion.
        if (m_executable)
            discard(*m_executable.get());
    }
    void execute() override { }

private:
    AliveGuard<CExecutable> m_executable;
};

// Keeps an executable from being deleted by its parent meanwhile.
class CExecutable::InUse
{
public:
    explicit InUse(CExecutable& executable)
        : m_executable(executable)
    {
        ++executable.m_useCount;
    }
    ~InUse()
    {
        // The guard is tested first, since the executable may have died during its use. For a stop
        // inside a loop the count goes from 2 to 1 to 0, and only the last step posts the
        // deletion.
        if (!m_executable || --m_executable->m_useCount > 0 || !m_executable->m_isDiscarded)
            return;
        // Later, since the caller may still ask for the outcome.
        auto deletion = std::make_unique<Deletion>(*m_executable.get());
        // Without a process the event is destroyed at the end of this scope, which deletes the
        // executable at once.
        if (CProcess* process = CProcess::getCurrent())
            process->postEvent(std::move(deletion));
    }
    InUse(const InUse&) = delete;
    InUse& operator=(const InUse&) = delete;

    CExecutable* executable() const { return m_executable.get(); }

private:
    AliveGuard<CExecutable> m_executable;
};

// Makes an executable the current one while its loop is on the stack.
class CExecutable::Loop
{
public:
    explicit Loop(CExecutable& executable)
        : m_inUse(executable)
    {
        s_innermost = this;
    }
    ~Loop()
    {
        s_innermost = m_previous;
        if (m_exitCode)
            PostQuitMessage(*m_exitCode);
    }
    Loop(const Loop&) = delete;
    Loop& operator=(const Loop&) = delete;

    static Loop* innermost() { return s_innermost; }

    CExecutable* executable() const { return m_inUse.executable(); }
    void end(int32_t exitCode)
    {
        // Kept in the loop and not in the executable, so the code is still posted if the
        // executable is deleted or refuses to quit for now.
        m_exitCode = exitCode;
        if (executable())
            executable()->requestQuit(true);
    }

private:
    static inline Loop* s_innermost = nullptr;

    InUse m_inUse;
    // Initialized before the constructor's body replaces s_innermost, so it holds the next loop
    // outside.
    Loop* m_previous = s_innermost;
    std::optional<int32_t> m_exitCode;
};

CExecutable::CExecutable(CMessenger& messenger, CExecutable* parent, ExecutableOptions options)
    : m_messenger(messenger)
    , m_parent(parent)
    , m_startsWithParent(options.startsWithParent)
    , m_deletesWhenStopped(options.deletesWhenStopped)
{
    if (!parent)
        return;
    messenger.setSupervisor(&parent->messenger());
    // A plain pointer, which stopForGood takes out again before this one is gone.
    parent->m_children.push_back(this);
}

CExecutable::~CExecutable()
{
    // A child may have deleted this while it was being stopped.
    m_isStopping = false;
    stopForGood();
}

void CExecutable::stopForGood()
{
    // Never lowered again: a discard during the hooks only marks this, and the InUse in stop()
    // ends at a count of at least 1, so it posts no deletion for an object that is already being
    // destroyed.
    ++m_useCount;
    try {
        stop();
    } catch (...) {
        reportCurrentException();
    }
    // One by one, which needs no memory. Each may take others along.
    while (!m_children.empty()) {
        // The child is unlinked before it is deleted, so its destructor finds no parent and leaves
        // this list alone. A child that isn't deleted when stopped lives on without a parent.
        CExecutable& child = *m_children.front();
        m_children.erase(m_children.begin());
        child.m_parent = nullptr;
        if (child.m_deletesWhenStopped)
            discard(child);
    }
    if (m_parent)
        std::erase(m_parent->m_children, this);
    m_parent = nullptr;
}

CExecutable::Children CExecutable::childrenNow() const
{
    return { m_children.begin(), m_children.end() };
}

void CExecutable::discard(CExecutable& child)
{
    if (child.m_useCount > 0)
        child.m_isDiscarded = true;
    else
        delete &child;
}

CMessenger* CExecutable::findExecutableByID(CObjID id) const
{
    for (const CExecutable* child : m_children)
        if (CMessenger* found = child->messenger().findByID(id))
            return found;
    return nullptr;
}

void CExecutable::requestQuit(bool isRequested)
{
    setQuitRequested(isRequested);
    if (m_parent)
        m_parent->requestQuit(isRequested);
}

void CExecutable::start()
{
    // Starting one that already runs does nothing but withdraw its request to quit.
    m_isQuitRequested = false;
    // Set before the hook runs, so a second start from inside the hook returns here.
    if (std::exchange(m_isRunning, true))
        return;
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    try {
        onStartHook();
    } catch (...) {
        // A failed start leaves it stopped, so it can be started again and onStopHook doesn't run
        // for it.
        if (self)
            m_isRunning = m_isQuitRequested = false;
        throw;
    }
    if (!self || isQuitting())
        return;
    for (const AliveGuard<CExecutable>& child : childrenNow()) {
        if (!self || isStopped())
            return;
        if (child && child->startsWithParent())
            child->start();
    }
}

void CExecutable::stop()
{
    // A hook or child that calls stop() again during the stop returns here.
    if (m_isStopping)
        return;
    const CViewKeeper keeper;
    const InUse inUse(*this);
    const AliveGuard self(*this);
    // Resets the flags on every way out, also after an exception. It is declared after inUse and
    // so destroyed before it, while the executable can't have been deleted by that use's end.
    const struct Stopped
    {
        const AliveGuard<CExecutable>& executable;
        ~Stopped()
        {
            if (executable)
                executable->m_isRunning = executable->m_isQuitRequested = executable->m_isStopping = false;
        }
    } stopped { self };
    if (!m_isRunning)
        return;

    // m_isRunning stays true until the end, so the hooks still see a running executable.
    m_isStopping = true;
    AllSteps steps;
    const Children children = childrenNow();
    for (auto child = children.rbegin(); child != children.rend() && self; ++child) {
        if (!*child)
            continue;
        // Asked now because the child may be gone after its stop. A child that never ran is not
        // reported as stopped, but is discarded here too.
        const bool deletes = (*child)->deletesWhenStopped();
        steps.take([&] {
            if (!(*child)->isRunning())
                return;
            (*child)->stop();
            if (self && *child)
                onChildStopped(*child->get());
        });
        if (*child && deletes)
            discard(*child->get());
    }
    if (self)
        steps.take([&] { onStopHook(); });
    steps.end();
}

void CExecutable::setRunning(bool isRunning)
{
    isRunning ? start() : stop();
}

void CExecutable::stepChildren(bool& quit)
{
    const AliveGuard self(*this);
    const Children children = childrenNow();
    for (auto child = children.rbegin(); child != children.rend() && self; ++child) {
        if (!*child)
            continue;
        const bool wasRunning = (*child)->isRunning();
        const bool deletes = (*child)->deletesWhenStopped();
        // Only a child that was running and ended in this turn is reported and perhaps discarded.
        // One that has not been started is passed over and kept.
        if ((*child)->continueRunning(quit) || !wasRunning)
            continue;
        if (self && *child)
            onChildStopped(*child->get());
        if (*child && deletes)
            discard(*child->get());
    }
}

bool CExecutable::continueRunning(bool& quitting)
{
    if (isStopped())
        return false;
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    const bool isAsked = quitting || isQuitting();
    // Children are asked only if this one agrees, and a refusal below clears quit for the rest. If
    // the newest child agrees and an older one then refuses, the newest has already stopped while
    // this one runs on.
    bool quit = isAsked && canQuit();
    if (self)
        stepChildren(quit);
    if (!self || isStopped())
        return false;
    if (quit) {
        stop();
        return false;
    }
    // Only what was refused: another request may have come during this turn.
    if (isAsked)
        requestQuit(false);
    // Carries the refusal back to the parent's stepChildren, whose own quit flag this is.
    quitting = false;
    return true;
}

void CExecutable::deactivateTree()
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    for (const AliveGuard<CExecutable>& child : childrenNow())
        if (child)
            child->deactivateTree();
    if (self)
        onChildrenNotifiedHook();
}

void CExecutable::activateTree(bool flag)
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    onBroadcastHook(flag);
    if (!self)
        return;
    for (const AliveGuard<CExecutable>& child : childrenNow())
        if (child)
            child->activateTree(flag);
}

void CExecutable::runLoop()
{
    const AliveGuard self(*this);
    const Loop loop(*this);
    while (CProcess* process = CProcess::getCurrent()) {
        // A handler of its start may have ended it: then there is nothing to wait for.
        const bool isOver = !m_isRunning || m_isQuitRequested;
        // A request to quit may still be refused in this turn; the next one then waits for events
        // as usual.
        process->processOneEvent(isOver ? uint32_t { CProcess::kNeverWait } : 0);
        // A loop that a hook of stop() runs ends by itself, for nothing can stop this again.
        if (!self || m_isStopping)
            return;
        bool quitting = isQuitting();
        if (!continueRunning(quitting))
            return;
    }
}

void CExecutable::execute()
{
    const AliveGuard self(*this);
    start();
    try {
        // If canRun refuses, the loop is skipped, but the executable has been started and is
        // stopped below.
        if (self && canRun()) {
            runLoop();
            if (self)
                afterRunLoop();
        }
    } catch (...) {
        if (self)
            stop();
        throw;
    }
    // After a loop that ended by stopping, this finds nothing running and only clears the flags.
    if (self)
        stop();
}

CExecutable* CExecutable::getCurrentExecutable()
{
    // Also null while the innermost loop is still on the stack but its executable has been
    // deleted.
    return Loop::innermost() ? Loop::innermost()->executable() : nullptr;
}

void CExecutable::endLoops(int32_t exitCode)
{
    if (Loop* loop = Loop::innermost())
        loop->end(exitCode);
    else
        PostQuitMessage(exitCode);
}

}
