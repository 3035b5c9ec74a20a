/*
 * Queues promise jobs for the engine and runs them first in, first out. attach() registers the
 * object both as job queue and as tracer of garbage collection roots, since the queued objects are
 * held in native memory. The counts in m_depth decide whether runJobs() may begin; saveJobQueue()
 * sets jobs and counts aside until the object it returns is destroyed.
 */
#include "standins/engine/scripts/promise_jobs.h"

#include "standins/engine/scripts/script_errors.h"
#include <js/CallAndConstruct.h>
#include <js/GCAPI.h>
#include <jsapi.h>
#include <utility>

namespace VxScript {

void PromiseJobs::attach(JSContext* context)
{
    JS_AddExtraGCRootsTracer(context, trace, this);
    JS::SetJobQueue(context, this);
}

PromiseJobs::DuringDialog::DuringDialog(PromiseJobs& jobs)
    : m_jobs(jobs.isBusy() ? &jobs : nullptr)
{
    // One running job gives 1 > 0, busy. Its dialog makes that 1 > 1, so runJobs() may enter; a
    // job begun there makes it 2 > 1, busy again.
    if (m_jobs)
        ++m_jobs->m_depth.waiting;
}

PromiseJobs::DuringDialog::~DuringDialog()
{
    if (m_jobs)
        --m_jobs->m_depth.waiting;
}

void PromiseJobs::trace(JSTracer* tracer, void* jobs)
{
    auto& self = *static_cast<PromiseJobs*>(jobs);
    for (JS::Heap<JSObject*>& job : self.m_jobs)
        JS::TraceEdge(tracer, &job, "promise job");
    for (Jobs& saved : self.m_saved)
        for (JS::Heap<JSObject*>& job : saved)
            JS::TraceEdge(tracer, &job, "saved promise job");
}

JSObject* PromiseJobs::getIncumbentGlobal(JSContext* context)
{
    return JS::CurrentGlobalOrNull(context);
}

bool PromiseJobs::enqueuePromiseJob(
    JSContext* context, JS::HandleObject, JS::HandleObject job, JS::HandleObject, JS::HandleObject)
{
    return guard(context, [&] {
        m_jobs.emplace_back(job);
        JS::JobQueueMayNotBeEmpty(context);
        return true;
    });
}

void PromiseJobs::runJobs(JSContext* context)
{
    if (isBusy())
        return;
    ++m_depth.running;
    JS::RootedObject job(context);
    JS::RootedValue ignored(context);
    while (!m_jobs.empty()) {
        // The rooted variable must hold the job before it leaves the deque, where trace() no
        // longer reaches it.
        job = m_jobs.front();
        m_jobs.pop_front();
        // The library may then go on with an "await" at once.
        if (m_jobs.empty())
            JS::JobQueueIsEmpty(context);
        JSAutoRealm realm(context, job);
        // One that fails has run out of stack or memory. Its promise stays as it is, and there is no caller
        // to report it to.
        if (!JS::Call(context, JS::UndefinedHandleValue, job, JS::HandleValueArray::empty(), &ignored))
            JS_ClearPendingException(context);
    }
    --m_depth.running;
}

class PromiseJobs::Saved final : public SavedJobQueue
{
public:
    // The last place among the saved ones is for this.
    explicit Saved(PromiseJobs& jobs)
        : m_jobs(jobs)
        , m_depth(std::exchange(jobs.m_depth, {}))
    {
        jobs.m_saved.back().swap(jobs.m_jobs);
    }
    ~Saved() override
    {
        // The jobs go back before their place is removed. Saved queues must end in reverse order,
        // since each takes the last place.
        m_jobs.m_jobs.swap(m_jobs.m_saved.back());
        m_jobs.m_saved.pop_back();
        m_jobs.m_depth = m_depth;
    }

private:
    PromiseJobs& m_jobs;
    const Depth m_depth;
};

js::UniquePtr<JS::JobQueue::SavedJobQueue> PromiseJobs::saveJobQueue(JSContext* context)
{
    // The place comes first: adding it may throw, which guard() turns into a script error, and the
    // constructor of Saved swaps into it.
    const auto addPlace = [&] {
        m_saved.emplace_back();
        return true;
    };
    if (!guard(context, addPlace))
        return nullptr;
    auto saved = js::MakeUnique<Saved>(*this);
    if (!saved) {
        m_saved.pop_back();
        JS_ReportOutOfMemory(context);
    }
    return saved;
}

}
