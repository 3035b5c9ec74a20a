#include "plugin/arguments_object.h"

namespace Plexa {

ArgumentsObject::ArgumentsObject(const VxCore::BasicArray& arguments)
    : LiveCollection("ScriptArguments", static_cast<uint32_t>(arguments.length()), true)
    , m_arguments(arguments)
{
}

int ArgumentsObject::put(uint32_t, const VxCore::Variant&, VxCore::Error*)
{
    return VxCore::kReadOnly;
}

int ArgumentsObject::getLength(uint32_t& length, VxCore::Error*)
{
    length = static_cast<uint32_t>(m_arguments.length());
    return VxCore::kDone;
}

int ArgumentsObject::putLength(uint32_t, VxCore::Error*)
{
    return VxCore::kUnknownMember;
}

int ArgumentsObject::getByIndex(uint32_t index, VxCore::Variant& value, VxCore::Error*)
{
    if (index >= m_arguments.length())
        return VxCore::kOutOfRange;
    value = m_arguments[index];
    return VxCore::kDone;
}

int ArgumentsObject::putByIndex(uint32_t, const VxCore::Variant&, VxCore::Error*)
{
    return VxCore::kUnknownMember;
}

}
