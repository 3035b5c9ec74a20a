#pragma once

#include "standins/engine/live/member_names.h"
#include "standins/engine/live/reference_graph.h"
#include "standins/engine/live_object.h"
#include "standins/engine/scripts/helper_threads.h"
#include "standins/engine/scripts/promise_jobs.h"
#include <jsapi.h>
#include <unordered_map>
#include <vector>

namespace VxScript {

// The process' one JavaScript context. Its library starts only once in a process, so the context stays when
// the engine library ends and serves it again at the next start.
class ScriptRuntime
{
public:
    static void start();
    static void stop();
    // Null while the engine library is not started.
    static ScriptRuntime* get();

    ScriptRuntime(const ScriptRuntime&) = delete;
    ScriptRuntime& operator=(const ScriptRuntime&) = delete;

    JSContext* context() const { return m_context; }
    PromiseJobs& promiseJobs() { return m_promiseJobs; }

    MemberNames& namesOf(const void* vocabulary);

    // Names that every script object has. The engine answers them, whatever names an object may make up.
    bool isCommonName(JS::PropertyKey name) const;
    JS::PropertyKey lengthName() const { return m_lengthName; }
    JS::PropertyKey prototypeName() const { return m_prototypeName; }

    // Makes room for an object that will be released: when that comes, there may be no memory left.
    void expectRelease()
    {
        if (m_toRelease >= m_released.capacity())
            m_released.reserve(2 * m_toRelease + 1);
        ++m_toRelease;
    }

    // Destructors of live objects call the editor, so no collection can run them: it leaves the references
    // here, and they go at the next safe place. What a dead object holds is taken from it then, since that
    // may be the object itself.
    enum class Leaves { Alive, Dead };
    void releaseLater(VxCore::Ref<VxCore::LiveObject> object, Leaves state)
    {
        m_released.push_back({ std::move(object), state });
    }
    void releaseNow()
    {
        if (!m_released.empty())
            releaseAll();
    }

    // Frees what no script holds any more, and closes its files. Answers whether native objects went: what
    // they held may be garbage by now.
    bool collect();
    void collectWhenQuiet();
    void noteRun() { m_hasRun = true; }

    // Live objects may keep the texts that scripts give them, and the library does not count those.
    void noteText(std::size_t size);

    // Collections ask these which of their wrappers are in use, and tell them which are dead.
    void addWrappers(LiveWrappers& wrappers) { m_wrappers.insertBack(&wrappers); }
    ReferenceGraph& references() { return m_references; }

private:
    ScriptRuntime();
    ~ScriptRuntime() = delete;

    void finish();
    void forgetLastSession();
    void releaseAll();
    static void traceUsed(JSTracer* tracer, void* runtime);
    static void sweep(JSTracer* tracer, void* runtime);

    HelperThreads m_helpers;
    PromiseJobs m_promiseJobs;
    JSContext* m_context;
    mozilla::LinkedList<LiveWrappers> m_wrappers;
    ReferenceGraph m_references { m_wrappers };
    std::vector<JS::PropertyKey> m_commonNames;
    JS::PropertyKey m_lengthName;
    JS::PropertyKey m_prototypeName;
    std::unordered_map<const void*, MemberNames> m_vocabularies;
    std::size_t m_toRelease = 0;
    struct Released
    {
        VxCore::Ref<VxCore::LiveObject> object;
        Leaves state;
    };
    std::vector<Released> m_released;
    // Since the last question whether it is quiet, and before.
    bool m_hasRun = false;
    bool m_hasLeftovers = false;
};

}
