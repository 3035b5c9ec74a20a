#include "objectmodel/colors/solid_color.h"

#include "exposure/class_dictionary.h"
#include "hostactions/errors.h"
#include "objectmodel/binding/class_factory.h"
#include "objectmodel/binding/method_binding.h"
#include "objectmodel/colors/color.h"

using namespace Plexa;
using VxCore::Variant;

namespace {

// The colour in one model: the member has the code of the class.
constexpr MemberDescription inModel(const char* name, int colorClass)
{
    return property(name, colorClass, Kind::ReadWrite, 'objD', colorClass);
}

constexpr MemberDescription kProperties[] = {
    property("model", 'pCMd', Kind::ReadWrite, 'enum', 'e935'),
    inModel("rgb", 'cRGv'),
    inModel("gray", 'cGrv'),
    inModel("cmyk", 'cCMv'),
    inModel("lab", 'cLbv'),
    inModel("hsb", 'cHBv'),
    property("nearestWebColor", 'WbCl', Kind::ReadOnly, 'objD', 'cRGv'),
    kApplicationMember,
    kTypenameMember,
    objectValueMember(CLxSolidColor::classID),
};
constexpr ParameterDescription kColor[] = { parameter("Color", 0, 'objD', CLxSolidColor::classID) };
constexpr MethodRow<CLxSolidColor> kMethods[] = {
    { method("isEqual", 'CQal', kColor).returns('bool'), bind<&CLxSolidColor::isEqual> },
};
constexpr auto kMembers = membersOf(kProperties, kMethods);
constexpr ClassDescription kClass { "SolidColor", CLxSolidColor::classID, CLxSolidColor::kClassNumber,
    kMembers, nullptr, { kUnlistedToo, kListed, kListed } };
const ClassEntry kEntry(kClass, create<CLxSolidColor>);

}

CLxSolidColor::CLxSolidColor()
    : CLxSolidColor(ColorRecord { ColorModel::NONE })
{
}

CLxSolidColor::CLxSolidColor(const ColorRecord& color)
    : CLxBaseColor(kClass, ColorModel::NONE)
{
    m_record = color;
}

void CLxSolidColor::setModel(ColorModel model)
{
    if (model == m_record.model)
        return;
    if (m_record.model != ColorModel::NONE)
        throwPluginError(8367);
    setColorToWhite(m_record, model);
}

bool CLxSolidColor::isEqual(CLxSolidColor* other) const
{
    if (!other)
        throwError(1220);
    return colorsAreEqual(m_record, other->m_record);
}

bool CLxSolidColor::getProperty(FourCharID id, Variant& value)
{
    if (id == 'pCMd') {
        setEnumValue(m_record.model, value);
        return true;
    }
    const bool isWebColor = id == 'WbCl';
    const auto color = createInstance(isWebColor ? 'cRGv' : id);
    if (!color)
        return false;
    liveCast<CLxBaseColor>(color.get())->assign(isWebColor ? getNearestWebColor() : m_record);
    attachAutostore(*this, *color, id);
    value = color;
    return true;
}

bool CLxSolidColor::putProperty(FourCharID id, const Variant& value)
{
    if (id == 'pCMd') {
        setModel(EnumArg<ColorModel>(value).value());
        return true;
    }
    if (id == 0)
        return CLxBaseColor::putProperty(id, value);
    const ObjectArg<CLxColor> color(value);
    if (!color)
        throwError(1208);
    if (color->getObjectID() != id)
        throwError(1200);
    assign(color->getRecord());
    return true;
}

bool CLxSolidColor::callMethod(FourCharID id, const VxCore::BasicArray& arguments, Variant& result)
{
    return callMethodOf(kMethods, *this, id, arguments, result);
}

LiveRef<CLxSolidColor> createSolidColorFromDescriptor(const CLxHostDescriptor& values, HostID colorClass)
{
    return newProxy<CLxSolidColor>(readHostColor(values, colorClass));
}
