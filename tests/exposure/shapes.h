/*
 * Declares the member tables, script classes and C++ objects of three small script types for
 * tests. The constexpr tables give each member its name, four-character code and type, a class
 * object is built from each table, and every C++ object hands its class object to its base
 * constructor. Calls then reach a Shape by code, and its handlers return false for a property they
 * don't know. A Shape holds one Paint for its whole life, and a Shapes collection makes its shapes
 * from a list of names and finds them by position or name.
 */
#pragma once

#include "exposure/arguments.h"
#include "exposure/collection_base.h"
#include "exposure/creatable.h"
#include "exposure/script_class.h"
#include <vector>

// A small object model: shapes with a name, the collection of them, and a paint that scripts make with "new".

inline constexpr Plexa::ParameterDescription kScaleParameters[] = {
    Plexa::parameter("Factor", 'Fctr', 'doub'),
    Plexa::parameter("FromCenter", 'FrmC', 'bool').optional("true"),
};
// The codes tie this table to the branches in Shape, so a changed code has to change in both.
// 'Scrt' and 'Hddn' have no branch there: getProperty and putProperty return false for them.
inline constexpr Plexa::MemberDescription kShapeMembers[] = {
    Plexa::kApplicationMember,
    Plexa::kTypenameMember,
    Plexa::property("name", 'pnam', Plexa::Kind::ReadWrite, 'utxt'),
    Plexa::property("corners", 'Crnr', Plexa::Kind::ReadOnly, 'long').names("corner count", "CornerCount"),
    Plexa::property("secret", 'Scrt', Plexa::Kind::WriteOnly, 'utxt'),
    Plexa::property("hidden", 'Hddn', Plexa::Kind::ReadWrite, 'utxt')
        .available(Plexa::kListed, Plexa::kUnlisted, Plexa::kAbsent),
    Plexa::property("paint", 'Pant', Plexa::Kind::ReadWrite, 'objD', 'cPnt'),
    Plexa::method("scale", 'Scal', kScaleParameters).returns('doub'),
};
inline const Plexa::ScriptClass kShapeClass("Shape", 'cShp', 25901, kShapeMembers);

inline constexpr Plexa::MemberDescription kPaintMembers[] = {
    Plexa::kTypenameMember,
    Plexa::property("opacity", 'Opct', Plexa::Kind::ReadWrite, 'doub').range(0, 100),
    Plexa::property("pattern", 'Pttn', Plexa::Kind::ReadWrite, 'utxt'),
    Plexa::objectValueMember('cPnt'),
};
class Paint : public Plexa::CreatableCached
{
public:
    static constexpr ClassNumber kClassNumber = 25903;
    static constexpr FourCharID classID = 'cPnt';
    using CreatableCached::CreatableCached;
    // Only declared here, because the definition needs kPaintClass, which in turn takes Paint as
    // its template argument.
    Paint();

    void* castTo(ClassNumber number) override { return number == kClassNumber ? this : nullptr; }
    LiveRef<VxCore::LiveObject> cloneObject() override
    {
        // The copy starts as a fresh Paint and then takes over the cached property values of this
        // one.
        const auto copy = newProxy<Paint>();
        copy->copyPropertyCache(*this);
        return copy;
    }
    void getDefault(FourCharID id, VxCore::Variant& value) override
    {
        // Opacity alone has a default, 50, in the middle of its range of 0 to 100. Other codes go
        // to throwArgumentError.
        if (id != 'Opct')
            Plexa::throwArgumentError(Plexa::kNoArgument, 1280);
        value = 50;
    }
};
inline const Plexa::TScriptClass<Paint> kPaintClass("Paint", kPaintMembers);
inline Paint::Paint()
    : CreatableCached(kPaintClass)
{
}

class Shape : public Plexa::TProxyBase<VxCore::LiveObject>
{
public:
    static constexpr ClassNumber kClassNumber = 25901;
    explicit Shape(VxCore::String name)
        : TProxyBase(kShapeClass)
        , name(std::move(name))
        , m_paint(newProxy<Paint>())
    {
        // Done in the body because m_paint must exist before it is dereferenced. The hold on the
        // parent is weak, as the shape itself holds the paint.
        Plexa::attachAutostore(*this, *m_paint, 'Pant', ParentHold::Weak);
    }

    void* castTo(ClassNumber number) override { return number == kClassNumber ? this : nullptr; }
    bool getProperty(FourCharID id, VxCore::Variant& value) override
    {
        if (id == 'pnam')
            value = name;
        else if (id == 'Crnr')
            throw "no host error";
        else if (id == 'Pant')
            value = m_paint;
        else
            return false;
        return true;
    }
    // Putting a paint only raises timesPainted: m_paint stays the same object.
    bool putProperty(FourCharID id, const VxCore::Variant& value) override
    {
        if (id == 'pnam')
            name = Plexa::StringArg(value).value();
        else if (id == 'Pant')
            ++timesPainted;
        else
            return false;
        return true;
    }
    // The code is ignored, since "scale" is the one method in the table. A factor of 1.5 alone
    // gives 3, because a missing FromCenter counts as true and doubles it; with false the result
    // stays 1.5.
    bool callMethod(FourCharID, const VxCore::BasicArray& arguments, VxCore::Variant& result) override
    {
        result = Plexa::DoubleArg(arguments, 0).value()
            * (Plexa::BoolArg(arguments, 1, Plexa::kOptional).valueOr(true) ? 2 : 1);
        return true;
    }

    VxCore::String name;
    int timesPainted = 0;

private:
    LiveRef<Paint> m_paint;
};

class Shapes : public Plexa::LiveCollectionBase
{
public:
    inline static const Plexa::ScriptClass kClass { "Shapes", 'cShs', 25902,
        Plexa::kCollectionMembers<'cShp', 0> };

    explicit Shapes(std::vector<const char*> names, Plexa::ElementNames byName = Plexa::ElementNames::Yes)
        : LiveCollectionBase(kClass, byName)
    {
        for (const char* name : names)
            m_shapes.push_back(newProxy<Shape>(name));
    }

    uint32_t getCount() override { return static_cast<uint32_t>(m_shapes.size()); }
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override
    {
        // Positions start at 0, and one past the end gives an empty reference. It is spelled
        // LiveRef<Shape> so that both branches have one type.
        return position < m_shapes.size() ? m_shapes[position] : LiveRef<Shape>();
    }
    // Compares current names, so a renamed shape is found by its new name. Of two equal names the
    // first one wins, and no match gives an empty reference.
    LiveRef<VxCore::LiveObject> getByName(const VxCore::String& name) override
    {
        for (const auto& shape : m_shapes)
            if (shape->name == name)
                return shape;
        return {};
    }

private:
    std::vector<LiveRef<Shape>> m_shapes;
};
