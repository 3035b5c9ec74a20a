#include "objectmodel/colors/color.h"

#include "exposure/arguments.h"
#include "exposure/class_dictionary.h"
#include "exposure/lookup.h"
#include "hostactions/errors.h"
#include <charconv>
#include <cstdio>

using namespace Plexa;
using VxCore::String;
using VxCore::Variant;

// The components come first, in the order of the record.

namespace {

constexpr MemberDescription component(const char* name, int id)
{
    return property(name, id, Kind::ReadWrite, 'doub');
}

constexpr MemberDescription kGrayMembers[] = { component("gray", 'pGrv').range(0, 100), kApplicationMember,
    kTypenameMember, objectValueMember('cGrv') };
constexpr MemberDescription kRGBMembers[] = {
    component("red", 'pRRv').range(0, 255),
    component("green", 'pRGv').range(0, 255),
    component("blue", 'pRBv').range(0, 255),
    property("hexValue", 'pRHx', Kind::ReadWrite, 'utxt'),
    kApplicationMember,
    kTypenameMember,
    objectValueMember('cRGv'),
};
constexpr MemberDescription kCMYKMembers[] = { component("cyan", 'pCCv'), component("magenta", 'pCMv'),
    component("yellow", 'pCYv'), component("black", 'pCKv'), kApplicationMember, kTypenameMember,
    objectValueMember('cCMv') };
constexpr MemberDescription kLabMembers[] = { component("l", 'pLbL'), component("a", 'pLba'),
    component("b", 'pLbb'), kApplicationMember, kTypenameMember, objectValueMember('cLbv') };
constexpr MemberDescription kHSBMembers[] = { component("hue", 'pHue'), component("saturation", 'pSat'),
    component("brightness", 'Bhtn'), kApplicationMember, kTypenameMember, objectValueMember('cHBv') };
constexpr MemberDescription kNoColorMembers[] = { kApplicationMember, kTypenameMember,
    objectValueMember('cNCl') };

constexpr ClassDescription kGray { "GrayColor", 'cGrv', CLxGrayColor::kClassNumber, kGrayMembers };
constexpr ClassDescription kRGB { "RGBColor", 'cRGv', CLxRGBColor::kClassNumber, kRGBMembers };
constexpr ClassDescription kCMYK { "CMYKColor", 'cCMv', CLxCMYKColor::kClassNumber, kCMYKMembers };
constexpr ClassDescription kLab { "LabColor", 'cLbv', CLxLabColor::kClassNumber, kLabMembers };
constexpr ClassDescription kHSB { "HSBColor", 'cHBv', CLxHSBColor::kClassNumber, kHSBMembers };
constexpr ClassDescription kNoColor { "NoColor", 'cNCl', CLxNoColor::kClassNumber, kNoColorMembers };

const ClassEntry kEntries[] = {
    ClassEntry(kGray, create<CLxGrayColor>),
    ClassEntry(kRGB, create<CLxRGBColor>),
    ClassEntry(kCMYK, create<CLxCMYKColor>),
    ClassEntry(kLab, create<CLxLabColor>),
    ClassEntry(kHSB, create<CLxHSBColor>),
    ClassEntry(kNoColor, create<CLxNoColor>),
};

// Known by name only.
constexpr MemberDescription kHexMembers[] = {
    property("", 'pHxv', Kind::ReadWrite, 'utxt').available(1, 2, 2)
};
constexpr ClassDescription kHexColor { "MacRGBHexColor", 'cRHv', 25077, kHexMembers, nullptr,
    { kListed, kAbsent, kAbsent } };
const ClassEntry kHexEntry(kHexColor);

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

void* CLxColor::castTo(ClassNumber number)
{
    return number == kClassNumber ? static_cast<CLxColor*>(this) : CLxBaseColor::castTo(number);
}

namespace {

std::size_t positionOf(const ClassDescription& description, const MemberDescription& member)
{
    return &member - description.members.data();
}

}

bool CLxColor::getProperty(FourCharID id, Variant& value)
{
    const MemberDescription* member = findMemberByID(*getClassDescription(), id);
    if (!member || member->valueType != 'doub')
        return false;
    value = m_record.components[positionOf(*getClassDescription(), *member)];
    return true;
}

bool CLxColor::putProperty(FourCharID id, const Variant& value)
{
    const MemberDescription* member = findMemberByID(*getClassDescription(), id);
    if (!member || member->valueType != 'doub')
        return CLxBaseColor::putProperty(id, value);
    // Components with a range have an error of their own for this.
    if (member->hasMaximum && value.isMissing())
        throwError(1200);
    const double number = DoubleArg(value).value();
    requireRangeOf(*member, number);
    m_record.components[positionOf(*getClassDescription(), *member)] = number;
    return true;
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

bool CLxRGBColor::getProperty(FourCharID id, Variant& value)
{
    if (id != 'pRHx')
        return CLxColor::getProperty(id, value);
    value = getHexValue();
    return true;
}

bool CLxRGBColor::putProperty(FourCharID id, const Variant& value)
{
    if (id != 'pRHx')
        return CLxColor::putProperty(id, value);
    setHexValue(StringArg(value).value());
    return true;
}
