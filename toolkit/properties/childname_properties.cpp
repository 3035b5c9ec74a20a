/*
 * Makes the named children of a container readable as its members. A lookup takes two steps:
 * m_names turns the name into an id, and m_children turns the id into the element. add() and
 * forget() change both lists together, and they must stay in step, since an id without its entry
 * in m_children is reported as an unknown member.
 */
#include "toolkit/properties/childname_properties.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/script_values.h"

namespace Vantix {

namespace {

Variant addNamedChild(ElementBase& container, const BasicArray& arguments)
{
    if (ElementBase* child = elementOf(arguments[1]))
        container.addNamedChild(arguments[0].toString(), *child);
    return {};
}

Variant removeNamedChild(ElementBase& container, const BasicArray& arguments)
{
    // The name serves just to find the child; what is then removed is given by the element, not by
    // the name.
    const ElementBase* child = container.getNamedChildren()->find(arguments[0].toString());
    if (!child)
        throw RuntimeError(VxCore::kUnknownMethod, arguments[0]);
    container.removeNamedChild(*child);
    return {};
}

constexpr PropertyRow kMembers[] = {
    { .member = { "", 'adnm', VxCore::kMethod | VxCore::kReservedMark, nullptr }, .call = addNamedChild },
    { .member = { "", 'rmnm', VxCore::kMethod | VxCore::kReservedMark, nullptr }, .call = removeNamedChild },
};
constinit const PropertyTable kTable(kMembers);

}

ChildnameProperties::ChildnameProperties()
    : UIElementProperties(kTable)
    , m_names(kTable.members())
{
    // The manager starts with the two methods from kTable, so they stay reachable beside the
    // names. It is set here in the body because the base is constructed before m_names.
    setPropertyManager(&m_names);
}

void ChildnameProperties::add(const String& name, ElementBase& child, Label label)
{
    // A new own name replaces the former one, while given names stay. With the own name "a" and
    // the given name "b", add("c", child) leaves "b" and "c". An empty name just drops the own
    // one.
    if (label == Label::Own)
        forgetAll([&](const NamedChild& each) { return each.child == &child && each.label == Label::Own; });
    if (name.isEmpty())
        return;
    // An empty name must not get this far, as the methods in kTable have empty names too.
    if (const auto* known = m_names.findByName(name))
        forget(known->id);
    const uint32_t id = getNextID();
    m_names.registerProperty(name, id, VxCore::kNamingMask | VxCore::kReadOnlyProperty);
    m_children.push_back({ id, &child, label });
}

void ChildnameProperties::remove(const ElementBase& child)
{
    forgetAll([&](const NamedChild& each) { return each.child == &child; });
}

template <class Test> void ChildnameProperties::forgetAll(Test test)
{
    // The search starts anew after each hit, because forget() erases from m_children and so
    // invalidates the iterator.
    for (auto found = m_children.begin();
         (found = std::ranges::find_if(m_children, test)) != m_children.end();)
        forget(found->id);
}

void ChildnameProperties::forget(uint32_t id)
{
    std::erase_if(m_children, [id](const NamedChild& each) { return each.id == id; });
    // The manager removes by position, which is the distance of the found entry from the first
    // one. The id must therefore still be registered.
    m_names.unregisterAt(static_cast<std::size_t>(m_names.findByID(id) - m_names.getMembers().data()));
}

ElementBase* ChildnameProperties::find(const String& name) const
{
    const auto* member = m_names.findByName(name);
    return member ? find(member->id) : nullptr;
}

ElementBase* ChildnameProperties::find(uint32_t id) const
{
    for (const NamedChild& each : m_children)
        if (each.id == id)
            return each.child;
    return nullptr;
}

int ChildnameProperties::get(LiveObject& object, uint32_t id, Variant& value, Error* error)
{
    ElementBase* child = find(id);
    if (!child)
        return setError(object, VxCore::kUnknownMember, id, error);
    value = child;
    return VxCore::kDone;
}

// A resource text gives a child to the container under its name once more.
int ChildnameProperties::put(LiveObject& object, uint32_t id, const Variant& value, Error* error)
{
    ElementBase* child = find(id);
    // Without the test for a known child, a null child would equal a value that is no element, and
    // the write would pass as done.
    const bool isSame = child && elementOf(value) == child;
    return setError(object, isSame ? VxCore::kDone : VxCore::kReadOnly, id, error);
}

}
