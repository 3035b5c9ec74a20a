#pragma once

#include "objectmodel/colors/base_color.h"

// A colour of one model, whose components are its properties. It begins as white.
class CLxColor : public CLxBaseColor
{
public:
    static constexpr ClassNumber kClassNumber = 25070;

    bool getProperty(FourCharID id, VxCore::Variant& value) override;
    bool putProperty(FourCharID id, const VxCore::Variant& value) override;
    void* castTo(ClassNumber number) override;

protected:
    using CLxBaseColor::CLxBaseColor;
};

class CLxGrayColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25072;
    CLxGrayColor();
};

class CLxRGBColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25073;
    CLxRGBColor();

    // "FF8000"
    VxCore::String getHexValue() const;
    void setHexValue(const VxCore::String& digits);
    double getRed() const { return m_record.components[0]; }
    double getGreen() const { return m_record.components[1]; }
    double getBlue() const { return m_record.components[2]; }

    bool getProperty(FourCharID id, VxCore::Variant& value) override;
    bool putProperty(FourCharID id, const VxCore::Variant& value) override;
};

class CLxCMYKColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25074;
    CLxCMYKColor();
};

class CLxLabColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25075;
    CLxLabColor();
};

class CLxHSBColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25076;
    CLxHSBColor();
};

class CLxNoColor : public CLxColor
{
public:
    static constexpr ClassNumber kClassNumber = 25078;
    CLxNoColor();
};
