#include "toolkit/layout/alignment.h"

#include "toolkit/elements/vantix_base.h"

namespace Vantix {

const NamedNumber* findNamed(std::span<const NamedNumber> names, const Variant& value)
{
    const String* text = value.getString();
    for (const NamedNumber& each : names)
        if (text ? text->toUpper() == each.name : value.isNumber() && value.toNumber() == each.number)
            return &each;
    return nullptr;
}

namespace {

// The numbers as constants; each has itself as its id.
class NamedNumbers : public LiveObject
{
public:
    explicit NamedNumbers(std::span<const NamedNumber> names)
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

template <const auto& names> void readNumbers(VantixBase&, Variant& value)
{
    value = newObject<NamedNumbers>(names);
}

constexpr uint32_t kFirstID = VantixBase::kPropertyIDStartRange_Layout;
constexpr Plexa::ComponentRow<VantixBase> kMembers[] = {
    { "Alignment", kFirstID, 0xff0001, "Object", readNumbers<kAlignments> },
    { "WritingDirection", kFirstID + 1, 0xff0001, "Object", readNumbers<kWritingDirections> },
};
constinit const Plexa::TableComponent<VantixBase>::Table kTable(kMembers);

}

void registerLayoutProperties(VantixBase& toolkit)
{
    toolkit.addComponent(newObject<Plexa::TableComponent<VantixBase>>(kTable).get());
}

}
