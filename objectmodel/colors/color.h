#pragma once

#include "objectmodel/colors/base_color.h"

// A colour of one model, whose components are its properties. It begins as white.
class CLxColor : public CLxBaseColor
{
public:
    static constexpr ClassNumber kClassNumber = 25070;

    double getComponent(int index) const { return m_record.components[index]; }
    // The other components are those that the colour has by now, if this one was read from a SolidColor.
    void setComponent(int index, double value);
    void* castTo(ClassNumber number) override;

protected:
    using CLxBaseColor::CLxBaseColor;
};

class CLxGrayColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25072;
    static constexpr FourCharID classID = 'cGrv';
    CLxGrayColor();
};

class CLxRGBColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25073;
    static constexpr FourCharID classID = 'cRGv';
    CLxRGBColor();

    // "FF8000"
    VxCore::String getHexValue() const;
    void setHexValue(const VxCore::String& digits);
    double getRed() const { return m_record.components[0]; }
    double getGreen() const { return m_record.components[1]; }
    double getBlue() const { return m_record.components[2]; }
};

class CLxCMYKColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25074;
    static constexpr FourCharID classID = 'cCMv';
    CLxCMYKColor();
};

class CLxLabColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25075;
    static constexpr FourCharID classID = 'cLbv';
    CLxLabColor();
};

class CLxHSBColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25076;
    static constexpr FourCharID classID = 'cHBv';
    CLxHSBColor();
};

class CLxNoColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25078;
    static constexpr FourCharID classID = 'cNCl';
    CLxNoColor();
};
