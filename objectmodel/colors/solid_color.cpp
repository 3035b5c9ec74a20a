/*
 * Implements the colour object that can be read and written in several models while it stores one
 * record in one model. Reading a member such as rgb makes a new colour object, converted from the
 * record and tied to this one by autostore; writing a member passes the colour to assign(). The
 * first model that is set stays: later colours are converted into it, and setting another model
 * directly is an error. An object that belongs to an owner itself can fetch its record from there
 * again through readAgain().
 */
#include "objectmodel/colors/solid_color.h"

#include "exposure/property_binding.h"
#include "hostactions/errors.h"
#include "objectmodel/binding/class_factory.h"
#include "objectmodel/colors/color.h"

using namespace Plexa;
using VxCore::String;
using VxCore::Variant;

using Solid = CLxSolidColor;

namespace {

// What a script changes in the colour of one model goes to the whole colour.
void readInModel(
    Solid& solid, FourCharID member, FourCharID colorClass, const ColorRecord& color, Variant& value)
{
    const auto result = createInstance(colorClass);
    // The new object already has the model of its class, so assign() converts the colour into that
    // model instead of adopting the one it comes with.
    liveCast<CLxBaseColor>(result.get())->assign(color);
    // The member is kept apart from the class because 'WbCl' and 'cRGv' both give an RGB colour.
    // setComponent() tells by the member whether the object shows the whole colour.
    attachAutostore(solid, *result, member);
    value = result;
}

// The member has the code of the class.
template <int colorClass> constexpr PropertyRow<Solid> inModel(const char* name, const char* help = nullptr)
{
    // The code is a template argument, so the two functions capture nothing and fit the plain
    // pointers of a row.
    return { property(name, colorClass, Kind::ReadWrite, 'objD', colorClass).help(help),
        [](Solid& solid, Variant& value) {
            readInModel(solid, colorClass, colorClass, solid.getRecord(), value);
        },
        [](Solid& solid, const Variant& value) {
            VxCore::LiveObject* const object = convertObject(value, kNoArgument, kRequired);
            if (!object)
                throwError(Fault::NullPointer);
            // The class must match exactly: an HSBColor given to rgb is refused, not converted.
            const auto* color = liveCast<CLxColor>(object);
            if (!color || color->getObjectID() != colorClass)
                throwError(Fault::Internal, String(findClassDescription(colorClass)->name) + " expected");
            // Without a model the colour takes the one assigned. If it is CMYK already, an RGB
            // colour is converted and the model stays CMYK.
            solid.assign(color->getRecord());
        } };
}

constexpr PropertyRow<Solid> kProperties[] = {
    { property("model", 'pCMd', Kind::ReadWrite, 'enum', 'e935')
            .help("with NONE the color cannot be used, though it reads as white: set one of the next five"),
        reading<&Solid::getModel>, writingOrTypeError<&Solid::setModel> },
    inModel<'cRGv'>("rgb", "write color.rgb.red = 9: color.red = 9 does nothing, and no error tells"),
    inModel<'cGrv'>("gray"),
    inModel<'cCMv'>("cmyk",
        "the color keeps the model that was set first and converts others, which changes their values: begin "
        "with new SolidColor()"),
    inModel<'cLbv'>("lab"),
    inModel<'cHBv'>("hsb"),
    { property("nearestWebColor", 'WbCl', Kind::ReadOnly, 'objD', 'cRGv'),
        [](Solid& solid, Variant& value) {
            readInModel(solid, 'WbCl', 'cRGv', solid.getNearestWebColor(), value);
        } },
};
constexpr ParameterDescription kColor[] = { parameter("Color", 0, 'objD', Solid::classID) };
constexpr MethodRow<Solid> kMethods[] = {
    { method("isEqual", 'CQal', kColor).returns('bool').help("== does not compare colors"),
        bind<&Solid::isEqual> },
};
const TScriptClass<Solid> kClass({ "SolidColor", "A color value" }, { kUndescribed, kListed, kListed },
    kProperties, kValueMembers<Solid::classID>, kMethods);

}

CLxSolidColor::CLxSolidColor()
    : CLxSolidColor(ColorRecord { ColorModel::NONE })
{
}

CLxSolidColor::CLxSolidColor(const ColorRecord& color)
    : CLxBaseColor(kClass, ColorModel::NONE)
{
    // The base constructor can only make the white of a model, so it is called with NONE and the
    // given record is put in afterwards.
    m_record = color;
}

void CLxSolidColor::setModel(ColorModel model)
{
    // Setting the present model again must leave the components alone, since going on would raise
    // an error or reset the colour.
    if (model == m_record.model)
        return;
    if (m_record.model != ColorModel::NONE)
        throwPluginError(Fault::ColorCannotChangeColorModel);
    // Reached only from NONE, so no components that were set under a model are lost when the
    // colour becomes white.
    setColorToWhite(m_record, model);
}

bool CLxSolidColor::isEqual(CLxSolidColor* other) const
{
    return colorsAreEqual(m_record, requireObject(other).m_record);
}

const ColorRecord& CLxSolidColor::readAgain()
{
    // Without an owner, or if the owner does not give a SolidColor, the record stays as it is. The
    // answer refers to this object's own record, so it changes with later writes and must not
    // outlive the object.
    const auto [owner, member] = getAutostore();
    Variant present;
    // What cannot be read can perhaps be written.
    if (owner && owner->get(member, present, nullptr) == VxCore::kDone) {
        if (const auto* color = liveCast<CLxSolidColor>(present.getLiveObject()))
            m_record = color->m_record;
    }
    return m_record;
}

LiveRef<CLxSolidColor> createSolidColorFromDescriptor(const CLxHostDescriptor& values, HostID colorClass)
{
    // The record is read first, so a class that is not supported raises its error before an object
    // is made.
    return newProxy<CLxSolidColor>(readHostColor(values, colorClass));
}
