/*
 * Gives scripts the measurement scale of a document one field at a time, though the host passes it
 * as a whole. Each read fetches the scale from the host and picks a field; each write fetches it,
 * replaces one field and sends all four back through writeScale. No copy is kept between calls, so
 * two fields read in turn come from two requests.
 */
#include "objectmodel/information/measurement_scale.h"

#include "exposure/property_binding.h"
#include "hostactions/set_event.h"
#include "hostactions/targets.h"
#include "objectmodel/documents/document.h"

using namespace Plexa;
using VxCore::Variant;
using Scale = CLxMeasurementScale::Scale;

namespace {

template <auto field> void read(CLxMeasurementScale& object, Variant& value)
{
    value = object.readScale().*field;
}

// The editor takes a scale only as a whole.
template <auto field> void write(CLxMeasurementScale& object, const Variant& value)
{
    using Value = std::remove_cvref_t<decltype(Scale().*field)>;
    const Argument<Value> written(value);
    // The other three fields must be read first, or the write would lose them. They are checked
    // again, too: a pixelLength cannot be set while logicalUnits is empty.
    Scale scale = object.readScale();
    scale.*field = written.value();
    object.writeScale(scale);
}

constexpr PropertyRow<CLxMeasurementScale> kProperties[] = {
    { property("name", 'pnam', Kind::ReadWrite, 'utxt'), read<&Scale::name>, write<&Scale::name> },
    { property("pixelLength", 'mspl', Kind::ReadWrite, 'long').names("pixel length"),
        read<&Scale::pixelLength>, write<&Scale::pixelLength> },
    { property("logicalLength", 'msll', Kind::ReadWrite, 'doub').names("logical length"),
        read<&Scale::logicalLength>, write<&Scale::logicalLength> },
    { property("logicalUnits", 'mslu', Kind::ReadWrite, 'utxt').names("logical units"),
        read<&Scale::logicalUnits>, write<&Scale::logicalUnits> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').names("container"),
        reading<lookupDocumentOfTarget> },
};
const TScriptClass<CLxMeasurementScale> kClass(
    { "MeasurementScale", "How many pixels of a document stand for a length" }, kProperties, kUsualMembers);

}

CLxMeasurementScale::CLxMeasurementScale(Key documentID)
    : TElementProxy(kClass, documentID)
{
}

// The host wraps the scale in a second object under "to". The braces fill Scale by position, so
// they must follow the order of its members.
Scale CLxMeasurementScale::readScale() const
{
    CLxHostDescriptor property, scale;
    CLxActionUtils().getObject(DocumentTarget(getDocumentID()), "measurementScale", property);
    property.getObject("to", scale);
    return { scale.getString("name", IfMissing::Ignore), scale.getInteger("pixelLength"),
        scale.getDouble("logicalLength"), scale.getString("logicalUnits") };
}

// The check comes before the event, so a refused scale changes nothing. Lengths of zero and an
// empty name pass.
void CLxMeasurementScale::writeScale(const Scale& scale)
{
    if (scale.pixelLength < 0 || scale.logicalLength < 0 || scale.logicalUnits.isEmpty())
        throwError(Fault::PropertyOutOfRange);
    CLxHostDescriptor values;
    values.putString("name", scale.name);
    values.putInteger("pixelLength", scale.pixelLength);
    values.putDouble("logicalLength", scale.logicalLength);
    values.putString("logicalUnits", scale.logicalUnits);
    playSetEvent(
        referenceTo(DocumentTarget(getDocumentID()), "measurementScale"), "measurementScale", values);
}
