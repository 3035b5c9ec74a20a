/*
 * Looks up rows of names and numbers, and wraps such a table in a script object of read-only
 * constants. The object registers each name with its number as the id, and get finds the row again
 * by that id. The rows are not copied, so the table must outlive the object and the pointers that
 * the lookup returns.
 */
#include "toolkit/named_numbers.h"

#include "standins/engine/live_property_manager.h"

namespace Vantix {

const NamedNumber* findNamed(std::span<const NamedNumber> names, const Variant& value)
{
    const String* text = value.getString();
    // Only the given text is made upper case, so the names in the rows must be upper case already.
    // A text "3" is compared with names, not with numbers.
    for (const NamedNumber& each : names)
        if (text ? text->toUpper() == each.name : value.isNumber() && value.toNumber() == each.number)
            return &each;
    return nullptr;
}

namespace {

// Each constant has its number as its id.
class Constants : public LiveObject
{
public:
    explicit Constants(std::span<const NamedNumber> names)
        : LiveObject(nullptr, false)
        , m_names(names)
    {
        for (const auto& [name, number] : names)
            m_members.registerProperty(
                name, static_cast<uint32_t>(number), VxCore::kNamingMask | VxCore::kReadOnlyProperty);
        setPropertyManager(&m_members);
    }

    using LiveObject::get;
    int get(uint32_t id, Variant& value, Error* error) override
    {
        const NamedNumber* known = findNamed(m_names, id);
        if (!known)
            return setError(*this, VxCore::kUnknownMember, id, error);
        value = known->number;
        return VxCore::kDone;
    }

private:
    std::span<const NamedNumber> m_names;
    VxCore::LivePropertyManager m_members;
};

}

Ref<LiveObject> newConstants(std::span<const NamedNumber> names)
{
    return newObject<Constants>(names);
}

}
