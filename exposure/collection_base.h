#pragma once

#include "exposure/live_ref.h"
#include "exposure/memory_holder.h"
#include "exposure/proxy_base.h"
#include "standins/engine/string.h"
#include <algorithm>
#include <array>
#include <map>

namespace Plexa {

// Reached through typed access with the number 'm  !' when the elements have names.
class CollectionByNameServices
{
public:
    // Null when no element has the name.
    virtual LiveRef<VxCore::LiveObject> getByName(const VxCore::String& name) = 0;

protected:
    virtual ~CollectionByNameServices() = default;
};

// Reached through typed access with the number 'm  "'.
class CollectionByIDServices
{
public:
    virtual LiveRef<VxCore::LiveObject> getByID(int32_t id) = 0;

protected:
    virtual ~CollectionByIDServices() = default;
};

enum class ElementNames { No, Yes };

// What all collections of the object model share: the count, the parent, elements by index and by name. A
// collection adds how many elements there are and how to get one.
class LiveCollectionBase : public TMemoryHolder<TProxyBase<VxCore::LiveCollection>>,
                           public CollectionByNameServices,
                           public CollectionByIDServices
{
public:
    explicit LiveCollectionBase(const ScriptClass& scriptClass, ElementNames names = ElementNames::No);

    virtual uint32_t getCount() = 0;
    // Positions count from 0; null when there is no such element.
    virtual LiveRef<VxCore::LiveObject> getElement(uint32_t position) = 0;
    virtual LiveRef<VxCore::LiveObject> getParent() { return m_parent; }
    void setParent(LiveRef<VxCore::LiveObject> parent) { m_parent = std::move(parent); }

    // Both refuse: 1304 and 1306.
    LiveRef<VxCore::LiveObject> getByName(const VxCore::String& name) override;
    LiveRef<VxCore::LiveObject> getByID(int32_t id) override;

    using TProxyBase::getAs;
    void* getAs(uint32_t number) const override;
    void visitReferences(VxCore::ReferenceVisitor& visitor) override;
    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override;
    using TProxyBase::call;
    using TProxyBase::get;
    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    int call(uint32_t id, const VxCore::BasicArray& arguments, VxCore::Variant& result,
        VxCore::Error* error) override;
    int getLength(uint32_t& length, VxCore::Error* error) override;
    int putLength(uint32_t length, VxCore::Error* error) override;
    int getByIndex(uint32_t index, VxCore::Variant& value, VxCore::Error* error) override;
    int putByIndex(uint32_t index, const VxCore::Variant& value, VxCore::Error* error) override;

private:
    void requireNames() const;
    LiveRef<VxCore::LiveObject> getItem(const VxCore::BasicArray& arguments);
    uint32_t getIndexOf(const VxCore::BasicArray& arguments);

    ElementNames m_names;
    // "layers.Background" is looked up as a name first and read by id then.
    std::map<uint32_t, VxCore::String> m_namesByID;
    LiveRef<VxCore::LiveObject> m_parent;
};

// What the tables of collections have in common, for the class of the elements and that of the container:
//     const TScriptClass<CLxGuides> kClass("Guides", kMethods, kCollectionMembers<'cGid', 'docu'>);
inline constexpr ParameterDescription kItemParameters[] = { parameter("ItemKey", 0, '****') };
inline constexpr ParameterDescription kNameParameters[] = { parameter("Name", 0, 'utxt') };
template <int element>
inline constexpr ParameterDescription kElementParameters[] = { parameter("ItemPtr", 0, 'obj ', element) };

template <int element, int container>
inline constexpr MemberDescription kNamelessCollectionMembers[] = {
    method(".index", 0, kItemParameters).returns('obj ', element).names(nullptr, "Item").notInTerminology(),
    method("", 'pidx', kElementParameters<element>).returns('long').names(nullptr, "Index").onlyInCom(),
    kApplicationMember,
    property("parent", 'ctnr', Kind::ReadOnly, 'obj ', container).notInTerminology(),
    property("length", 'cnte', Kind::ReadOnly, 'long').names("count", "Count"),
    // Programs know it by its name in scripts, too.
    property("", 'cnte', Kind::ReadOnly, 'long')
        .names(nullptr, "Length")
        .available(kAbsent, kUnlisted, kAbsent),
    kTypenameMember,
};
template <int element, int container>
inline constexpr auto kCollectionMembers = [] {
    std::array<MemberDescription, std::size(kNamelessCollectionMembers<element, container>) + 1> members;
    std::ranges::copy(kNamelessCollectionMembers<element, container>, members.begin());
    members.back() = method("getByName", 'mByN', kNameParameters).returns('obj ', element).onlyInScripts();
    return members;
}();

}
