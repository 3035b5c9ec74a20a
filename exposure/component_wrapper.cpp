#include "exposure/component_wrapper.h"

#include "hostactions/errors.h"
#include "standins/engine/live_object.h"

namespace Plexa {

LOComponentWrapper::LOComponentWrapper(LiveRef<VxCore::LiveObject> object)
    : m_object(std::move(object))
{
    if (!m_object)
        throwError(1268);
}

int LOComponentWrapper::getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    return m_object->getIDForName(name, id, kind, flags);
}

int LOComponentWrapper::getNameForID(uint32_t id, VxCore::String& name, uint32_t flags) const
{
    return m_object->getNameForID(id, name, flags);
}

uint32_t LOComponentWrapper::getType(uint32_t id) const
{
    return m_object->getType(id);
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
