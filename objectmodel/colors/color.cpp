#include "objectmodel/colors/color.h"

#include "exposure/property_binding.h"
#include "hostactions/errors.h"
#include "objectmodel/colors/solid_color.h"
#include <charconv>
#include <cstdio>

using namespace Plexa;
using VxCore::String;
using VxCore::Variant;

namespace {

template <int index> void readComponent(CLxColor& color, Variant& value)
{
    value = color.getComponent(index);
}

template <int index> void writeComponent(CLxColor& color, const Variant& value)
{
    color.setComponent(index, DoubleArg(value).value());
}

// Components with a range have an error of their own for a missing value.
template <int index, int maximum> void writeComponentWithin(CLxColor& color, const Variant& value)
{
    if (value.isMissing())
        throwError(1200);
    const double number = DoubleArg(value).value();
    requireRange(number, 0, maximum);
    color.setComponent(index, number);
}

// In the order of the record.
template <int index> constexpr PropertyRow<CLxColor> component(const char* name, int id)
{
    return { property(name, id, Kind::ReadWrite, 'doub'), readComponent<index>, writeComponent<index> };
}
template <int index, int maximum> constexpr PropertyRow<CLxColor> component(const char* name, int id)
{
    return { property(name, id, Kind::ReadWrite, 'doub').range(0, maximum), readComponent<index>,
        writeComponentWithin<index, maximum> };
}

constexpr PropertyRow<CLxColor> kGrayComponents[] = { component<0, 100>("gray", 'pGrv') };
constexpr PropertyRow<CLxColor> kRGBComponents[] = { component<0, 255>("red", 'pRRv'),
    component<1, 255>("green", 'pRGv'), component<2, 255>("blue", 'pRBv') };
constexpr PropertyRow<CLxRGBColor> kHexValue[] = {
    { property("hexValue", 'pRHx', Kind::ReadWrite, 'utxt'), reading<&CLxRGBColor::getHexValue>,
        writingOrTypeError<&CLxRGBColor::setHexValue> },
};
constexpr PropertyRow<CLxColor> kCMYKComponents[] = { component<0>("cyan", 'pCCv'),
    component<1>("magenta", 'pCMv'), component<2>("yellow", 'pCYv'), component<3>("black", 'pCKv') };
constexpr PropertyRow<CLxColor> kLabComponents[] = { component<0>("l", 'pLbL'), component<1>("a", 'pLba'),
    component<2>("b", 'pLbb') };
constexpr PropertyRow<CLxColor> kHSBComponents[] = { component<0>("hue", 'pHue'),
    component<1>("saturation", 'pSat'), component<2>("brightness", 'Bhtn') };

const TScriptClass<CLxGrayColor> kGray("GrayColor", kGrayComponents, kValueMembers<'cGrv'>);
const TScriptClass<CLxRGBColor> kRGB("RGBColor", kRGBComponents, kHexValue, kValueMembers<'cRGv'>);
const TScriptClass<CLxCMYKColor> kCMYK("CMYKColor", kCMYKComponents, kValueMembers<'cCMv'>);
const TScriptClass<CLxLabColor> kLab("LabColor", kLabComponents, kValueMembers<'cLbv'>);
const TScriptClass<CLxHSBColor> kHSB("HSBColor", kHSBComponents, kValueMembers<'cHBv'>);
const TScriptClass<CLxNoColor> kNoColor("NoColor", kValueMembers<'cNCl'>);

// Known by name only.
struct MacRGBHexColor
{
    static constexpr ClassNumber kClassNumber = 25077;
    static constexpr FourCharID classID = 'cRHv';
};
constexpr MemberDescription kHexMembers[] = {
    property("", 'pHxv', Kind::ReadWrite, 'utxt').available(1, 2, 2)
};
const TScriptClass<MacRGBHexColor> kHexColor("MacRGBHexColor", { kListed, kAbsent, kAbsent }, kHexMembers);

}

CLxGrayColor::CLxGrayColor()
    : CLxColor(kGray, ColorModel::GRAYSCALE)
{
}
CLxRGBColor::CLxRGBColor()
    : CLxColor(kRGB, ColorModel::RGB)
{
}
CLxCMYKColor::CLxCMYKColor()
    : CLxColor(kCMYK, ColorModel::CMYK)
{
}
CLxLabColor::CLxLabColor()
    : CLxColor(kLab, ColorModel::LAB)
{
}
CLxHSBColor::CLxHSBColor()
    : CLxColor(kHSB, ColorModel::HSB)
{
}
CLxNoColor::CLxNoColor()
    : CLxColor(kNoColor, ColorModel::NONE)
{
}

void CLxColor::setComponent(int index, double value)
{
    if (auto* whole = liveCast<CLxSolidColor>(getAutostore().parent.get())) {
        const ColorRecord& present = whole->readAgain();
        // The way through another model loses a little. What this colour has made of the whole one stays.
        const bool isChanged =
            present.model != ColorModel::NONE && convertColor(m_record, present.model) != present;
        if (isChanged)
            assign(present);
    }
    m_record.components[index] = value;
}

void* CLxColor::castTo(ClassNumber number)
{
    return number == kClassNumber ? static_cast<CLxColor*>(this) : CLxBaseColor::castTo(number);
}

String CLxRGBColor::getHexValue() const
{
    char digits[7];
    std::snprintf(
        digits, sizeof digits, "%02X%02X%02X", toByte(getRed()), toByte(getGreen()), toByte(getBlue()));
    return digits;
}

void CLxRGBColor::setHexValue(const String& text)
{
    const std::string digits = text.toUtf8();
    uint32_t color = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), color, 16);
    if (digits.size() != 6 || error != std::errc() || end != digits.data() + digits.size())
        throwError(1220);
    m_record.components = { static_cast<double>(color >> 16), static_cast<double>(color >> 8 & 0xFF),
        static_cast<double>(color & 0xFF) };
}
