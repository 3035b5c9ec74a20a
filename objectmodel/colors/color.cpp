/*
 * Gives scripts the colour classes of the single models, mostly as tables of properties over the
 * inherited record. The index in a row is the component's place in that record, so the rows must
 * keep the order of the component tables that the conversion uses. Writing a component goes
 * through setComponent(), which may first fetch the present state of the SolidColor from which the
 * object was read. The hexadecimal text is another view of the three RGB numbers and is not
 * stored. The constructors hand their class description and model to the base, which sets the
 * initial colour.
 */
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

// The index is a template argument so that each component gets a plain function, which is what the
// pointers in a row can hold.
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
        throwMissingValue();
    const double number = DoubleArg(value).value();
    // The range is checked before anything is stored, so a refused number leaves the colour as it
    // was.
    requireRange(number, 0, maximum);
    color.setComponent(index, number);
}

// In the order of the record.
template <int index> constexpr PropertyRow<CLxColor> component(const char* name, int id, const char* help)
{
    return { property(name, id, Kind::ReadWrite, 'doub').help(help), readComponent<index>,
        writeComponent<index> };
}
// Two template arguments choose this form, which puts the range into the description and also
// enforces it when writing.
template <int index, int maximum>
constexpr PropertyRow<CLxColor> component(const char* name, int id, const char* help)
{
    return { property(name, id, Kind::ReadWrite, 'doub').range(0, maximum).help(help), readComponent<index>,
        writeComponentWithin<index, maximum> };
}

constexpr PropertyRow<CLxColor> kGrayComponents[] = { component<0, 100>(
    "gray", 'pGrv', "the gray value ( 0.0 - 100.0; default: 0.0 )") };
constexpr PropertyRow<CLxColor> kRGBComponents[] = {
    component<0, 255>("red", 'pRRv', "the red color value ( 0.0 - 255.0; default: 255.0 )"),
    component<1, 255>("green", 'pRGv', "the green color value ( 0.0 - 255.0; default: 255.0 )"),
    component<2, 255>("blue", 'pRBv', "the blue color value ( 0.0 - 255.0; default: 255.0 )")
};
// A table of its own, because these functions need a CLxRGBColor while the rows of the components
// work on any CLxColor.
constexpr PropertyRow<CLxRGBColor> kHexValue[] = {
    { property("hexValue", 'pRHx', Kind::ReadWrite, 'utxt').help("six digits without #"),
        reading<&CLxRGBColor::getHexValue>, writingOrTypeError<&CLxRGBColor::setHexValue> },
};
// The CMYK, Lab and HSB rows check no range. A number beyond the limits in the help texts is
// stored as it is; the conversion to another model later clamps it, or wraps it if it is a hue.
constexpr PropertyRow<CLxColor> kCMYKComponents[] = { component<0>("cyan", 'pCCv',
                                                          "the cyan color value (between 0.0 and 100.0)"),
    component<1>("magenta", 'pCMv', "the magenta color value (between 0.0 and 100.0)"),
    component<2>("yellow", 'pCYv', "the yellow color value (between 0.0 and 100.0)"),
    component<3>("black", 'pCKv', "the black color value (between 0.0 and 100.0)") };
constexpr PropertyRow<CLxColor> kLabComponents[] = { component<0>(
                                                         "l", 'pLbL', "the L-value (between 0.0 and 100.0)"),
    component<1>("a", 'pLba', "the a-value (between -128.0 and 127.0)"),
    component<2>("b", 'pLbb', "the b-value (between -128.0 and 127.0)") };
constexpr PropertyRow<CLxColor> kHSBComponents[] = { component<0>("hue", 'pHue',
                                                         "the hue value (between 0.0 and 360.0)"),
    component<1>("saturation", 'pSat', "the saturation value (between 0.0 and 100.0)"),
    component<2>("brightness", 'Bhtn', "the brightness value (between 0.0 and 100.0)") };

// Scripts make none, but methods take colours of any model.
const ScriptClass kColor(
    { "Color", "A color value of any model" }, 'BsCl', CLxColor::kClassNumber, kUsualMembers);
const TScriptClass<CLxGrayColor> kGray(
    { "GrayColor", "A gray color value" }, kGrayComponents, kValueMembers<'cGrv'>);
const TScriptClass<CLxRGBColor> kRGB(
    { "RGBColor", "An RGB color value" }, kRGBComponents, kHexValue, kValueMembers<'cRGv'>);
const TScriptClass<CLxCMYKColor> kCMYK(
    { "CMYKColor", "A CMYK color value" }, kCMYKComponents, kValueMembers<'cCMv'>);
const TScriptClass<CLxLabColor> kLab(
    { "LabColor", "A Lab color value" }, kLabComponents, kValueMembers<'cLbv'>);
const TScriptClass<CLxHSBColor> kHSB(
    { "HSBColor", "An HSB color value" }, kHSBComponents, kValueMembers<'cHBv'>);
const TScriptClass<CLxNoColor> kNoColor({ "NoColor", "The absence of a color" }, kValueMembers<'cNCl'>);

// Known by name only.
struct MacRGBHexColor
{
    static constexpr ClassNumber kClassNumber = 25077;
    static constexpr FourCharID classID = 'cRHv';
};
constexpr MemberDescription kHexMembers[] = {
    property("", 'pHxv', Kind::ReadWrite, 'utxt').onlyInTerminology()
};
const TScriptClass<MacRGBHexColor> kHexColor(
    { "MacRGBHexColor", "An RGB color as a hexadecimal text" }, kOnlyInTerminology, kHexMembers);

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
// Without a model the record holds zeros, and assign() would adopt the model of the other colour
// instead of converting.
CLxNoColor::CLxNoColor()
    : CLxColor(kNoColor, ColorModel::NONE)
{
}

void CLxColor::setComponent(int index, double value)
{
    // A colour read from a SolidColor knows its parent and the member it came from. For the
    // members of the models that code equals the class code, as with 'cRGv'; the nearest web
    // colour comes from 'WbCl' and so finds no whole colour here.
    const auto [parent, member] = getAutostore();
    // The nearest web colour is not the whole one in another form.
    auto* const whole = member == getObjectID() ? liveCast<CLxSolidColor>(parent.get()) : nullptr;
    if (whole) {
        // The comparison is made in the model of the whole colour. If that is CMYK and this one is
        // RGB, this one is converted to CMYK and compared exactly; when both agree, the RGB
        // numbers stay and take no rounding from a conversion back.
        const ColorRecord& present = whole->readAgain();
        // The way through another model loses a little. What this colour has made of the whole one stays.
        const bool isChanged =
            present.model != ColorModel::NONE && convertColor(m_record, present.model) != present;
        if (isChanged)
            assign(present);
    }
    // Comes after assign(), which replaces the whole record and would otherwise undo the new
    // value.
    m_record.components[index] = value;
}

void* CLxColor::castTo(ClassNumber number)
{
    // The model classes have numbers of their own, so the number of their common base has to be
    // answered here. The cast to CLxColor comes before the pointer loses its type.
    return number == kClassNumber ? static_cast<CLxColor*>(this) : CLxBaseColor::castTo(number);
}

String CLxRGBColor::getHexValue() const
{
    // Six digits and the closing zero. toByte() stays within 0 to 255, so no component needs more
    // than two digits.
    char digits[7];
    std::snprintf(
        digits, sizeof digits, "%02X%02X%02X", toByte(getRed()), toByte(getGreen()), toByte(getBlue()));
    return digits;
}

void CLxRGBColor::setHexValue(const String& text)
{
    const std::string digits = text.toUtf8();
    uint32_t color = 0;
    // Reading stops at the first character that is no hexadecimal digit, so the end must be
    // compared as well: "12G456" has six characters but stops after two. Small letters are
    // accepted; "#FF8000" fails by its length.
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), color, 16);
    if (digits.size() != 6 || error != std::errc() || end != digits.data() + digits.size())
        throwError(Fault::IllegalArgument, "Six digits from 0 to F expected");
    // "FF8000" gives 255, 128 and 0. The three components are replaced together, so none of the
    // earlier ones has to be fetched first.
    m_record.components = { static_cast<double>(color >> 16), static_cast<double>(color >> 8 & 0xFF),
        static_cast<double>(color & 0xFF) };
}
