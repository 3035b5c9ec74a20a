#pragma once

#include "standins/engine/live/live_wrappers.h"
#include "standins/engine/memory.h"

namespace VxScript {

// Which live objects and which objects of scripts that they hold a collection has to keep. Live objects are
// counted and hold each other, so the collector asks them for their references: an object with more
// references than all of them account for is held by native code, which may use it at any time. All others
// live as long as a script can reach them.
class ReferenceGraph
{
public:
    using Engines = mozilla::LinkedList<LiveWrappers>;

    explicit ReferenceGraph(Engines& engines)
        : m_engines(engines)
    {
    }

    // The beginning of a collection: marks what native code uses. Without the memory to find that out, the
    // collection keeps everything.
    void markUsed(JSTracer* tracer);
    // What scripts reach through an object that they reach themselves.
    void markBehind(JSTracer* tracer, VxCore::LiveObject& object);

    // Takes away what a dead object holds.
    static void empty(VxCore::LiveObject& object, std::vector<VxCore::Variant>& references);

private:
    class Counter;
    class Marker;
    struct Node
    {
        int references = 0;
        bool isMarked = false;
    };

    template <class Work> void orKeepAll(JSTracer* tracer, Work work);
    void count(VxCore::LiveObject& object);
    void mark(JSTracer* tracer, VxCore::LiveObject& object);

    Engines& m_engines;
    bool m_keepsAll = false;
    // The objects with several references, in the order in which they were found.
    std::unordered_map<const VxCore::LiveObject*, Node> m_nodes;
    std::vector<VxCore::LiveObject*> m_found;
};

}
