/*
 * Lends one live object's members under a filter: a name, a reverse lookup or a member kind is
 * answered only if the object's class description knows it. Reads, writes and calls then go
 * straight to the object by the ID that a lookup gave.
 */
#include "exposure/component_wrapper.h"

#include "exposure/lookup.h"
#include "exposure/proxy_base.h"
#include "hostactions/errors.h"

namespace Plexa {

// The class is looked up through m_object, since the parameter is already moved from. This relies
// on m_object being declared before m_class.
LOComponentWrapper::LOComponentWrapper(LiveRef<VxCore::LiveObject> object)
    : m_object(std::move(object))
    , m_class(findClassOf(m_object.get()))
{
    // The other methods use m_class without a test, so no wrapper may exist without one.
    if (!m_class)
        throwError(Fault::ObjectNotCreated);
}

int LOComponentWrapper::getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    // The class lookup takes only the naming bits of the flags; the object gets them all.
    if (!findMemberByName(*m_class, name, flags & VxCore::kNamingMask))
        return VxCore::kUnknownMember;
    return m_object->getIDForName(name, id, kind, flags);
}

int LOComponentWrapper::getNameForID(uint32_t id, VxCore::String& name, uint32_t flags) const
{
    return m_class->find(id) ? m_object->getNameForID(id, name, flags) : int { VxCore::kUnknownMember };
}

uint32_t LOComponentWrapper::getType(uint32_t id) const
{
    return m_class->find(id) ? m_object->getType(id) : VxCore::kUnknownMemberKind;
}

int LOComponentWrapper::get(VxCore::LiveObject&, uint32_t id, VxCore::Variant& value, VxCore::Error* error)
{
    return m_object->get(id, value, error);
}

int LOComponentWrapper::put(
    VxCore::LiveObject&, uint32_t id, const VxCore::Variant& value, VxCore::Error* error)
{
    return m_object->put(id, value, error);
}

int LOComponentWrapper::call(VxCore::LiveObject&, uint32_t id, const VxCore::BasicArray& arguments,
    VxCore::Variant& result, VxCore::Error* error)
{
    return m_object->call(id, arguments, result, error);
}

}
