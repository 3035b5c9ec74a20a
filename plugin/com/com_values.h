#pragma once

#include "exposure/class_description.h"
#include "standins/engine/variant.h"
#include "standins/windows/automation.h"

namespace Plexa {

// Thrown within the COM layer: the answer of the call that fails.
struct ComError
{
    HRESULT result;
};
void throwOnFailure(HRESULT result);

// What a member's or parameter's description says of its value.
struct ValueForm
{
    ValueForm(const MemberDescription& member)
        : type(member.valueType)
        , enumType(member.valueClass)
        , isList(member.isList)
    {
    }
    ValueForm(const ParameterDescription& parameter)
        : type(parameter.valueType)
        , enumType(parameter.valueClass)
        , isList(parameter.isList)
        , isOptional(parameter.isOptional)
    {
    }
    explicit ValueForm(FourCharID type, FourCharID enumType = 0)
        : type(type)
        , enumType(enumType)
    {
    }

    ValueForm element() const { return ValueForm(type, enumType); }

    FourCharID type;
    FourCharID enumType;
    bool isList = false;
    bool isOptional = false;
};

// Values of scripts as those of COM. The caller clears them.
VARIANT variantToComVariant(const VxCore::Variant& value, const ValueForm& form);
// And back: what has not the form is an error that says which was expected.
VxCore::Variant comVariantToVariant(const VARIANT& value, const ValueForm& form, int depth = 0);

BSTR toBstr(const VxCore::String& text);
VxCore::String fromBstr(BSTR text);

}
