#pragma once

#include "toolkit/graphics/graphics_object.h"
#include "toolkit/named_numbers.h"
#include "toolkit/peers/graphics_values.h"
#include "toolkit/runtime_error.h"

namespace Vantix {

enum ColorType : uint32_t { kSolidColor, kThemeColor };
constexpr NamedNumber kColorTypes[] = { { "SOLID_COLOR", kSolidColor }, { "THEME_COLOR", kThemeColor } };

// Red, green, blue and maybe alpha, each from 0 to 1.
Color variantToColor(const Variant& value);
Variant colorToVariant(const Color& color);

// Brushes and pens: a color of their own, or one of the theme. The theme's entry is a color itself, or an id
// that the back end knows.
template <class Source, class Value> class ColorSource : public GraphicsObject<Source>
{
public:
    using Table = typename GraphicsObject<Source>::Table;

    bool operator==(const LiveObject& other) const override
    {
        const auto* source = static_cast<const Source*>(other.getAs(Source::kInterfaceID));
        return source && source->m_type == m_type && source->m_value == m_value;
    }

    // False, and the color as it was, without a color.
    bool getColor(Color& color) const
    {
        if (m_value.hasColor)
            color = m_value.color;
        return m_value.hasColor;
    }
    // Leaves the type alone.
    void setColor(const Color& color)
    {
        m_value.color = color;
        m_value.hasColor = true;
    }
    // False for a color that is no theme's.
    bool getThemeID(int& themeID) const
    {
        if (m_type == kThemeColor)
            themeID = m_value.themeID;
        return m_type == kThemeColor;
    }

    // For scripts, which read nothing where there is none.
    virtual Variant getColorValue() const
    {
        if (!m_value.hasColor)
            throw RuntimeError(VxCore::kUnknownMember, "color");
        return colorToVariant(m_value.color);
    }
    String getTheme() const
    {
        if (m_themeName.isEmpty())
            throw RuntimeError(VxCore::kUnknownMember, "theme");
        return m_themeName;
    }

protected:
    ColorSource(const char* className, const Table& table, const Color& color)
        : GraphicsObject<Source>(className, table)
    {
        setColor(color);
    }
    ColorSource(const char* className, const Table& table, int themeID)
        : GraphicsObject<Source>(className, table)
        , m_type(kThemeColor)
    {
        m_value.hasColor = false;
        m_value.themeID = themeID;
    }
    // From the type, and a color or the name of the theme's entry of that kind.
    ColorSource(
        const char* className, const Table& table, const char* themeKind, const BasicArray& arguments);
    ColorSource(const char* className, const Table& table, const ColorSource& source)
        : GraphicsObject<Source>(className, table)
        , m_type(source.m_type)
        , m_themeName(source.m_themeName)
        , m_value(source.m_value)
    {
    }

    ColorType m_type = kSolidColor;
    String m_themeName;
    Value m_value;
};

ColorType readColorSource(
    const BasicArray& arguments, const char* themeKind, String& themeName, Brush& value);

template <class Source, class Value>
ColorSource<Source, Value>::ColorSource(
    const char* className, const Table& table, const char* themeKind, const BasicArray& arguments)
    : GraphicsObject<Source>(className, table)
{
    m_type = readColorSource(arguments, themeKind, m_themeName, m_value);
}

}
