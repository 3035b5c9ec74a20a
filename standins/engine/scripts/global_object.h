#pragma once

#include "standins/engine/live/member_names.h"
#include "standins/engine/live_object.h"
#include <vector>

namespace VxScript {

// The names that native code gives to all scripts of an engine: what it creates here, the members of the
// components that it adds, and the classes that scripts make objects of.
class GlobalObject final : public VxCore::LiveObject
{
public:
    // A class of this engine alone.
    void addClass(VxCore::LiveObject* prototype);
    // The object that stands for a class of this engine or of all; null without one.
    VxCore::LiveObject* findClass(const VxCore::String& name) const;

    // Whether the object is the value of a name that was created with kSharedByEngines.
    bool isShared(const VxCore::LiveObject& object);

    MemberNames& knownNames() { return m_knownNames; }

    int addComponent(VxCore::LiveComponent* component) override;
    int removeComponent(VxCore::LiveComponent* component) override;
    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override;
    int defineIDForName(const VxCore::String& name, uint32_t id, uint32_t flags) override;
    void deleteDynamicProperties() override;
    int deleteID(uint32_t id) override;
    using LiveObject::get;
    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    void toString(VxCore::String& text) override;

    // Lets go of all that native code has put here.
    void clear();

private:
    // Classes come and go without a word, so their names are looked up each time. These ids are beyond those
    // that are given out one by one.
    static constexpr uint32_t kFirstClassID = 0x1F800000;

    std::vector<VxCore::Ref<VxCore::LiveObject>> m_classes;
    std::vector<VxCore::String> m_classNames;
    std::vector<uint32_t> m_sharedIDs;
    MemberNames m_knownNames { kFirstClassID };
};

}
