/*
 * Tells the collector which live objects native code still holds, by comparing each object's
 * reference count with the references that can be explained. markUsed starts a collection: it
 * counts through Counter, then marks through Marker whatever has references left over. markBehind
 * later follows what a reached object holds. Both visitors get their references from
 * showReferences and feed the same node table, which is valid for one collection.
 */
#include "standins/engine/live/reference_graph.h"

#include "standins/engine/live/live_object_extras.h"
#include "standins/engine/live_collection.h"
#include "standins/engine/scripts/script_reference.h"

namespace VxScript {

using VxCore::LiveObject;
using VxCore::MemoryHolder;
using VxCore::Variant;

namespace {

// The first getAs is the base class's own and the second the virtual one, so extras and the
// object's own holder are both asked.
void showReferences(LiveObject& object, VxCore::ReferenceVisitor& visitor)
{
    for (void* holder : { object.LiveObject::getAs(VxCore::LiveObjectExtras::kInterfaceID),
             object.getAs(MemoryHolder::kInterfaceID) })
        if (holder)
            static_cast<MemoryHolder*>(holder)->visitReferences(visitor);
    if (const auto* array = dynamic_cast<const VxCore::LiveArray*>(&object))
        for (const Variant& item : array->items())
            if (item.isLiveObject() || item.isScriptObject()) {
                // The items are const and a visitor may change what it is given, so it gets a
                // copy.
                Variant held = item;
                visitor.visit(held);
            }
}

ScriptReference* referenceOf(const Variant& value)
{
    return static_cast<ScriptReference*>(value.getScriptObject());
}

}

// Leaves neighbours out, as they account for no counted reference; Marker does follow them.
class ReferenceGraph::Counter : public VxCore::ReferenceVisitor
{
public:
    explicit Counter(ReferenceGraph& graph)
        : m_graph(graph)
    {
    }
    void visit(Variant& value) override
    {
        if (ScriptReference* reference = referenceOf(value))
            reference->count();
        else if (LiveObject* object = value.getLiveObject())
            visit(*object);
    }
    void visit(LiveObject& object) override { m_graph.count(object); }
    void visitNeighbour(LiveObject&) override { }

private:
    ReferenceGraph& m_graph;
};

class ReferenceGraph::Marker : public VxCore::ReferenceVisitor
{
public:
    Marker(ReferenceGraph& graph, JSTracer* tracer)
        : m_graph(graph)
        , m_tracer(tracer)
    {
    }
    void visit(Variant& value) override
    {
        if (ScriptReference* reference = referenceOf(value))
            reference->trace(m_tracer);
        else if (LiveObject* object = value.getLiveObject())
            visit(*object);
    }
    void visit(LiveObject& object) override { m_graph.mark(m_tracer, object); }
    void visitNeighbour(LiveObject& object) override { visit(object); }

private:
    ReferenceGraph& m_graph;
    JSTracer* m_tracer;
};

// Adds one explained reference. The object enters m_found only at the first, so its own references
// are shown once however many hold it.
void ReferenceGraph::count(LiveObject& object)
{
    if (m_nodes[&object].references++ == 0)
        m_found.push_back(&object);
}

void ReferenceGraph::mark(JSTracer* tracer, LiveObject& object)
{
    bool isWrapped = false;
    // trace stands before the or, so that the wrappers of all engines are marked and not just the
    // first one found.
    for (LiveWrappers* wrappers : m_engines)
        isWrapped = wrappers->trace(tracer, object) || isWrapped;
    // A wrapper comes back for what is behind its object.
    if (isWrapped || std::exchange(m_nodes[&object].isMarked, true))
        return;
    Marker marker(*this, tracer);
    showReferences(object, marker);
}

// When memory runs out the counts cannot be relied on, so everything is marked. m_keepsAll then
// holds until the next markUsed, and markBehind has nothing left to do.
template <class Work> void ReferenceGraph::orKeepAll(JSTracer* tracer, Work work)
{
    try {
        work();
    } catch (const std::bad_alloc&) {
        m_keepsAll = true;
        for (LiveWrappers* wrappers : m_engines)
            wrappers->traceUsed(tracer, LiveWrappers::Use::Unknown);
    }
}

void ReferenceGraph::markBehind(JSTracer* tracer, LiveObject& object)
{
    if (m_keepsAll)
        return;
    orKeepAll(tracer, [&] {
        // Further references may belong to wrappers in other engines, and these must live as long
        // as this one.
        if (object.referenceCount() > 1)
            for (LiveWrappers* wrappers : m_engines)
                wrappers->trace(tracer, object);
        Marker marker(*this, tracer);
        showReferences(object, marker);
    });
}

void ReferenceGraph::markUsed(JSTracer* tracer)
{
    m_keepsAll = false;
    m_nodes.clear();
    m_found.clear();
    orKeepAll(tracer, [&] {
        Counter counter(*this);
        for (LiveWrappers* wrappers : m_engines)
            wrappers->forEach([&](LiveObject& object) {
                // Most belong to their wrapper alone.
                if (object.referenceCount() > 1)
                    count(object);
                else
                    showReferences(object, counter);
            });
        // Showing an object's references can append to m_found, which would invalidate iterators,
        // so this goes by index.
        for (std::size_t i = 0; i < m_found.size(); ++i)
            showReferences(*m_found[i], counter);

        // With 3 references, of which a wrapper and an array explain 2, one is left for native
        // code and the object is marked. With 2 it is not marked here. This needs the finished
        // counts, as a missing one would look like a native holder.
        for (LiveObject* object : m_found)
            if (object->referenceCount() > m_nodes[object].references)
                mark(tracer, *object);
        for (LiveWrappers* wrappers : m_engines)
            wrappers->traceUsed(tracer);
    });
}

// Swaps each visited value that holds an object for an empty one. The caller's list takes over the
// references, so that the swap itself releases nothing during the visit.
void ReferenceGraph::empty(LiveObject& object, std::vector<Variant>& references)
{
    struct Taker : VxCore::ReferenceVisitor
    {
        explicit Taker(std::vector<Variant>& taken)
            : taken(taken)
        {
        }
        void visit(Variant& value) override
        {
            if (value.isLiveObject() || value.isScriptObject())
                std::swap(taken.emplace_back(), value);
        }
        void visit(LiveObject&) override { }
        void visitNeighbour(LiveObject&) override { }
        std::vector<Variant>& taken;
    } taker(references);
    showReferences(object, taker);
}

}
