#pragma once

#include "toolkit/engine_types.h"
#include "toolkit/peers/graphics_values.h"

namespace Vantix {

// What brushes and pens have in common: a color of their own, or one of the theme that the back end knows.
template <class Value> class ColorSource : public LiveObject
{
public:
    // False, and the color as it was, without a color.
    bool getColor(Color& color) const
    {
        if (m_value.hasColor)
            color = m_value.color;
        return m_value.hasColor;
    }
    void setColor(const Color& color)
    {
        m_value.color = color;
        m_value.hasColor = true;
    }
    // False for a color that is no theme's.
    bool getThemeID(int& themeID) const
    {
        if (m_isTheme)
            themeID = m_value.themeID;
        return m_isTheme;
    }

protected:
    ColorSource(const char* className, const Color& color)
        : LiveObject(className)
    {
        setColor(color);
    }
    ColorSource(const char* className, int themeID)
        : LiveObject(className)
        , m_isTheme(true)
    {
        m_value.hasColor = false;
        m_value.themeID = themeID;
    }

    bool m_isTheme = false;
    Value m_value;
};

}
