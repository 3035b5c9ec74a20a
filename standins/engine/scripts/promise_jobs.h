#pragma once

#include <deque>
#include <js/Promise.h>
#include <js/RootingAPI.h>

namespace VxScript {

// What scripts have left to be done later, by way of promises, in its order. One such job does not begin
// within another, unless that one has opened a dialog: its user may take long, so the other jobs go on
// meanwhile.
class PromiseJobs final : public JS::JobQueue
{
public:
    // Of the context, which it must outlive.
    void attach(JSContext* context);

    // While one of these lives, a dialog is open.
    class DuringDialog
    {
    public:
        explicit DuringDialog(PromiseJobs& jobs);
        DuringDialog(const DuringDialog&) = delete;
        DuringDialog& operator=(const DuringDialog&) = delete;
        ~DuringDialog();

    private:
        // Null for one that no job has opened.
        PromiseJobs* m_jobs;
    };

    JSObject* getIncumbentGlobal(JSContext* context) override;
    bool enqueuePromiseJob(JSContext* context, JS::HandleObject promise, JS::HandleObject job,
        JS::HandleObject allocationSite, JS::HandleObject incumbentGlobal) override;
    void runJobs(JSContext* context) override;
    bool empty() const override { return m_jobs.empty(); }

private:
    using Jobs = std::deque<JS::Heap<JSObject*>>;
    class Saved;

    // A debugger's own jobs leave those of the script that stands still alone.
    js::UniquePtr<SavedJobQueue> saveJobQueue(JSContext* context) override;
    static void trace(JSTracer* tracer, void* jobs);

    Jobs m_jobs;
    // Those that a debugger has put aside, the outermost first.
    std::deque<Jobs> m_saved;
    // How many jobs have begun and not ended, and how many of them wait for a dialog.
    struct Depth
    {
        int running = 0;
        int waiting = 0;
    } m_depth;

    bool isBusy() const { return m_depth.running > m_depth.waiting; }
};

}
