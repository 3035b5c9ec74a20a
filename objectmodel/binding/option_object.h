#pragma once

#include "exposure/arguments.h"
#include "exposure/creatable.h"
#include "objectmodel/binding/host_values.h"
#include <variant>

class CLxHostDescriptor;

// The value of an option that the script has not written: a boolean, a number, a text, a value of the
// option's enumeration, or an object that a function makes. Without one, reading the option is error 1280.
class OptionDefault
{
public:
    using Maker = LiveRef<VxCore::LiveObject> (*)(const Plexa::MemberDescription& option);

    constexpr OptionDefault() = default;
    constexpr OptionDefault(Maker make)
        : m_value(make)
    {
    }
    constexpr OptionDefault(const char* text)
        : m_value(text)
    {
    }
    constexpr OptionDefault(std::same_as<bool> auto value)
        : m_value(value)
    {
    }
    constexpr OptionDefault(auto number) requires(!std::same_as<decltype(number), bool>)
        : m_value(static_cast<double>(number))
    {
    }

    constexpr bool isMissing() const { return m_value.index() == 0; }
    VxCore::Variant get(const Plexa::MemberDescription& option) const;

private:
    std::variant<std::monostate, bool, double, const char*, Maker> m_value;
};

// The default of an option that holds other options.
LiveRef<VxCore::LiveObject> newObject(const Plexa::MemberDescription& option);

// What scripts see of an option, and its default.
struct OptionMember
{
    Plexa::MemberDescription description;
    OptionDefault defaultValue = {};

    constexpr bool isAnswered() const { return !defaultValue.isMissing(); }
    constexpr OptionMember help(const char* text) const { return { description.help(text), defaultValue }; }
};

template <>
inline constexpr Plexa::RowFunctions Plexa::kRowFunctions<OptionMember> = {
    .read =
        [](const void* row, VxCore::LiveObject&, VxCore::Variant& value) {
            const auto& option = *static_cast<const OptionMember*>(row);
            value = option.defaultValue.get(option.description);
            return true;
        },
};

// What all option classes have beside their options.
template <int classCode>
inline constexpr Plexa::MemberDescription kOptionMembers[] = {
    Plexa::kApplicationMember,
    Plexa::kBestTypeMember.available(Plexa::kUndescribed, Plexa::kAbsent, Plexa::kAbsent),
    Plexa::kDefaultTypeMember.available(Plexa::kUndescribed, Plexa::kAbsent, Plexa::kAbsent),
    Plexa::kClassMember.available(Plexa::kUndescribed, Plexa::kAbsent, Plexa::kAbsent),
    Plexa::kTypenameMember,
    Plexa::objectValueMember(classCode),
};

// How an option reaches the editor: the key, the enumeration type of its value or the unit of a number, and
// how to find the value where the editor has another one. Without a type that value is a whole number.
struct OptionKey
{
    FourCharID option;
    Plexa::HostKey key;
    Plexa::HostKey type = {};
    // Answers 0 for an enumerated value of which the editor is told nothing.
    HostID (*toHostValue)(int32_t number) = nullptr;
};

// These make the last entry of a row, of a table and of a function.
template <const auto& Values> HostID valueIn(int32_t number)
{
    return toHostValue(Values, number);
}
inline HostID valueAsNumber(int32_t number)
{
    return static_cast<HostID>(number);
}
template <class E, HostID (*Convert)(E)> HostID valueBy(int32_t number)
{
    return Convert(static_cast<E>(number));
}

// Options that scripts make, fill in and hand to a method, which then tells them to the editor. Nothing is
// checked before. A class is mostly tables:
//     constexpr OptionMember kOptions[] = { { property("depth", 'DBsm', ...), BMPDepthType::TWENTYFOUR } };
//     constexpr OptionKey kKeys[] = { { 'DBsm', 'BtDp', 'BtDp', valueIn<kDepths> } };
//     const TScriptClass<CLxBMPSaveOptions> kClass({ "BMPSaveOptions", "Settings related to saving a BMP
//     document" }, kOptions, kOptionMembers<'cSBP'>);
class OptionObject : public Plexa::CreatableCached
{
public:
    using CreatableCached::CreatableCached;

    LiveRef<VxCore::LiveObject> cloneObject() override;

protected:
    // In the order of the rows; leaves out what a script has not written and what has no default either.
    void putOptions(std::span<const OptionKey> keys, CLxHostDescriptor& values);

    // An option that has to hold an object: null is error 1208.
    template <class T> LiveRef<T> readObject(FourCharID option)
    {
        LiveRef<T> object = read<Plexa::ObjectArg<T>>(option);
        if (!object)
            Plexa::throwError(Fault::NullPointer);
        return object;
    }
};
