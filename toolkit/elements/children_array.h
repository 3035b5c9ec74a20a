#pragma once

#include "exposure/memory_holder.h"
#include "standins/engine/live_collection.h"
#include "toolkit/elements/element_base.h"

namespace Vantix {

// A container's "children" as they were when a script read them: by index, and by the names of named
// children. Those that are gone since then have left it.
//
// Scripts read it anew for each element of a loop, so it holds no copy until the container has more children
// than it had, or the script writes.
class ChildrenArray : public Plexa::TMemoryHolder<VxCore::LiveArray>
{
public:
    explicit ChildrenArray(ElementBase& owner);
    ~ChildrenArray() override;

    void visitReferences(VxCore::ReferenceVisitor& visitor) override;
    int getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override;
    int getNameForID(uint32_t id, String& name, uint32_t flags) const override;
    uint32_t getType(uint32_t id) const override;
    using LiveArray::get;
    int get(uint32_t id, Variant& value, Error* error) override;
    void toString(String& text) override;
    int getLength(uint32_t& length, Error* error) override;
    int putLength(uint32_t length, Error* error) override;
    int getByIndex(uint32_t index, Variant& value, Error* error) override;
    int putByIndex(uint32_t index, const Variant& value, Error* error) override;
    int deleteByIndex(uint32_t index, Error* error) override;

    // The container has become invalid.
    void endWithOwner();

private:
    void leaveOwner();
    // The container's own, as long as they are the same; else null, and the copy is up to date.
    const std::vector<ElementBase*>* findChildren();
    void copy();

    Zalmo::AliveGuard<ElementBase> m_owner;
    std::list<ChildrenArray*>::iterator m_place;
    const std::size_t m_insertions;
    bool m_isCopied = false;
};

}
