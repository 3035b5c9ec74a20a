#pragma once

#include "hostactions/host_descriptor.h"
#include <functional>
#include <tuple>

// One change of a character style. A text item reads the style, lets the changer write into it, and plays the
// result, so that everything else of the style stays. Changers live for one property write.
class CLxStyleChanger
{
public:
    virtual ~CLxStyleChanger() = default;
    virtual void apply(CLxHostDescriptor& style) const = 0;
};

// A change that puts one value under a key:
//     CLxStyleChanger_Integer tracking('Trck', value);
template <auto put, class... Values> class StyleValueChanger : public CLxStyleChanger
{
public:
    StyleValueChanger(TypeID key, Values... values)
        : m_key(key)
        , m_values(values...)
    {
    }
    void apply(CLxHostDescriptor& style) const override
    {
        std::apply([&](Values... values) { std::invoke(put, style, m_key, values...); }, m_values);
    }

private:
    TypeID m_key;
    std::tuple<Values...> m_values;
};

using CLxStyleChanger_Integer = StyleValueChanger<&CLxHostDescriptor::putInteger, int32_t>;
using CLxStyleChanger_Boolean = StyleValueChanger<&CLxHostDescriptor::putBoolean, bool>;
using CLxStyleChanger_Float = StyleValueChanger<&CLxHostDescriptor::putDouble, double>;
// The unit, then the number.
using CLxStyleChanger_UnitFloat = StyleValueChanger<&CLxHostDescriptor::putUnitDouble, TypeID, double>;
// The enumeration type, then the value.
using CLxStyleChanger_Enumerated = StyleValueChanger<&CLxHostDescriptor::putEnumerated, TypeID, TypeID>;

// A font by its PostScript name. The other names of the old font would win over it.
class CLxStyleChanger_String : public CLxStyleChanger
{
public:
    // An empty name is error 1220.
    CLxStyleChanger_String(TypeID key, const VxCore::String& text);
    void apply(CLxHostDescriptor& style) const override;

private:
    TypeID m_key;
    const VxCore::String& m_text;
};

// A kerning of one's own ends the automatic one.
class CLxStyleChanger_Kerning : public CLxStyleChanger_Integer
{
public:
    explicit CLxStyleChanger_Kerning(int32_t value)
        : StyleValueChanger('Krng', value)
    {
    }
    void apply(CLxHostDescriptor& style) const override;
};

// In points; ends the automatic leading.
class CLxStyleChanger_Leading : public CLxStyleChanger_UnitFloat
{
public:
    explicit CLxStyleChanger_Leading(double points)
        : StyleValueChanger('Ldng', "pointsUnit", points)
    {
    }
    void apply(CLxHostDescriptor& style) const override;
};

// A value whose key is its enumeration type too, or the end of it.
class CLxStyleChanger_Position : public CLxStyleChanger
{
public:
    CLxStyleChanger_Position(bool removes, TypeID key, TypeID value)
        : m_removes(removes)
        , m_key(key)
        , m_value(value)
    {
    }
    void apply(CLxHostDescriptor& style) const override;

private:
    bool m_removes;
    TypeID m_key;
    TypeID m_value;
};

class CLxStyleChanger_Color : public CLxStyleChanger
{
public:
    CLxStyleChanger_Color(const CLxHostDescriptor& color, TypeID colorClass)
        : m_color(color)
        , m_colorClass(colorClass)
    {
    }
    void apply(CLxHostDescriptor& style) const override { style.putObject('Clr ', m_colorClass, m_color); }

private:
    const CLxHostDescriptor& m_color;
    TypeID m_colorClass;
};
