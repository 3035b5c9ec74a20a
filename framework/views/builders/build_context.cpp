/*
 * Looks up layout attributes by name and turns them into the types that builders ask for. The
 * getters go through find, which tries the values put in by hand first and then the scope of the
 * view being made. The caller's default stands in for a name that neither has, while a value that
 * is there gets converted even if its number is unknown. The define functions write into the
 * context's own map, or into a scope when one is set.
 */
#include "framework/views/builders/build_context.h"

#include "framework/drawing/picture.h"
#include <cmath>
#include <cstdlib>

namespace Zalmo {

namespace {

// Text goes before the number, and intern decides which kind of ID it becomes. A value with
// neither gives a default-constructed ID, not defaultValue.
CObjID toID(const LayoutValue* value, CObjID defaultValue, CObjID (*intern)(const char* name))
{
    if (!value)
        return defaultValue;
    if (!value->text.isEmpty())
        return intern(value->text.utf8());
    return value->number == kKelUndefined ? CObjID()
                                          : CObjID::fromNumber(static_cast<uint32_t>(value->number));
}

template <class Picture> Picture toPicture(const LayoutValue* value, const Picture& defaultValue)
{
    if (!value)
        return defaultValue;
    if (!value->text.isEmpty())
        return Picture(value->text);
    // A picture's number keeps its low 16 bits: 70000 would become 4464.
    return value->number == kKelUndefined ? Picture() : Picture(static_cast<uint16_t>(value->number));
}

}

CBuildContext& CBuildContext::define(const std::string& name, const LayoutValue& value)
{
    m_own.insert_or_assign(name, value);
    return *this;
}

void CBuildContext::defineConstant(const char* name, int32_t value)
{
    if (topScope)
        topScope->defineInt(name, value);
}

void CBuildContext::defineNodeVariable(const char* name, int32_t value)
{
    if (nodeScope)
        nodeScope->defineInt(name, value);
}

const LayoutValue* CBuildContext::find(const char* name) const
{
    const auto own = m_own.find(name);
    if (own != m_own.end())
        return &own->second;
    return viewScope ? viewScope->find(name) : nullptr;
}

int32_t CBuildContext::getIntOr(const char* name, int32_t defaultValue) const
{
    const LayoutValue* value = find(name);
    // A value made from text has kKelUndefined as its number, and that comes back here instead of
    // the default.
    return value ? value->number : defaultValue;
}

bool CBuildContext::getBoolOr(const char* name, bool defaultValue) const
{
    return getIntOr(name, defaultValue) != 0;
}

double CBuildContext::getDoubleOr(const char* name, double defaultValue) const
{
    const LayoutValue* value = find(name);
    if (!value)
        return defaultValue;
    // An unknown number counts as 0. Text is read from its start, so "2.5" gives 2.5, and text
    // that begins with no number gives 0.
    if (value->text.isEmpty())
        return value->number == kKelUndefined ? 0 : value->number;
    // "nan" and "1e999" are no numbers to work with.
    const double number = std::strtod(value->text.utf8(), nullptr);
    return std::isfinite(number) ? number : defaultValue;
}

CStr CBuildContext::getStringOr(const char* name, const CStr& defaultValue) const
{
    const LayoutValue* value = find(name);
    return value ? value->text : defaultValue;
}

CObjID CBuildContext::getObjIDOr(const char* name, CObjID defaultValue) const
{
    return toID(find(name), defaultValue, [](const char* text) { return CObjID(text); });
}

CObjID CBuildContext::getCommandIDOr(const char* name, CObjID defaultValue) const
{
    return toID(find(name), defaultValue, [](const char* text) { return CObjID::commandID(text); });
}

CObjID CBuildContext::getMenuIDOr(const char* name, CObjID defaultValue) const
{
    return toID(find(name), defaultValue, [](const char* text) { return CObjID::menuID(text); });
}

CPicture CBuildContext::getPictureOr(const char* name, const CPicture& defaultValue) const
{
    return toPicture(find(name), defaultValue);
}

CPictureImage CBuildContext::getImageOr(const char* name, const CPictureImage& defaultValue) const
{
    return toPicture(find(name), defaultValue);
}

}
