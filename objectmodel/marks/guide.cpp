/*
 * Shows scripts one guide, which can be read, moved, turned and removed through its ID instead of
 * its position. addTarget() builds the reference from guide ID and document ID, and reads and
 * events alike start from it, so no method here asks for the document to be frontmost. Nothing
 * about the guide is kept: each read fetches a fresh descriptor, and its position is converted
 * along the axis across the guide.
 */
#include "objectmodel/marks/guide.h"

#include "exposure/property_binding.h"
#include "hostactions/events.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/documents/document.h"

using namespace Plexa;
using Guide = CLxGuide;

namespace {

// The incoming value tells which unit is wanted. It is copied first because getCoordinate()
// converts into the unit that the length already carries.
void readCoordinate(Guide& guide, VxCore::Variant& value)
{
    VxCore::UnitValue length;
    copyUnitOf(value, length);
    guide.getCoordinate(length);
    value = length;
}

constexpr PropertyRow<Guide> kProperties[] = {
    { property("direction", 'cGhv', Kind::ReadWrite, 'enum', 'e140'), reading<&Guide::getDirection>,
        writingOrTypeError<&Guide::setDirection> },
    { property("coordinate", 'cGxy', Kind::ReadWrite, 'Ulen'), readCoordinate,
        writingOrTypeError<&Guide::setCoordinate> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').names("container"),
        reading<lookupDocumentOfTarget> },
};
constexpr MethodRow<Guide> kMethods[] = {
    { method("remove", 'delo').names(nullptr, "Delete"), bind<&Guide::remove> },
};
const TScriptClass<Guide> kClass({ "Guide", "A line to which things can be aligned" }, kOnlyInScripts,
    kProperties, kMethods, kUsualMembers);

constexpr HostEnumValue kDirections[] = { { Direction::HORIZONTAL, 'Hrzn' },
    { Direction::VERTICAL, 'Vrtc' } };

}

UnitAxis axisAcross(Direction direction)
{
    // A horizontal guide is placed by its distance from the upper edge, hence the vertical axis; a
    // vertical one by its distance from the left.
    return direction == Direction::HORIZONTAL ? UnitAxis::Vertical : UnitAxis::Horizontal;
}

CLxGuide::CLxGuide(const Key& key)
    : TElementProxy(kClass, key)
{
}

void CLxGuide::addTarget(CLxHostReference& reference) const
{
    reference.putIdentifier('Gd  ', m_key.guideID);
    reference.putIdentifier('Dcmn', m_key.documentID);
}

CLxHostDescriptor CLxGuide::getDescriptor() const
{
    CLxHostDescriptor guide;
    // An answer counts only if it bears the ID asked for; the descriptor of another guide is
    // treated like a failed request.
    if (getHostObjectUnchecked(referenceTo(*this), guide) != 0
        || static_cast<uint32_t>(guide.getInteger('Idnt')) != m_key.guideID)
        throwError(Fault::NoSuchElement);
    return guide;
}

namespace {

Direction directionOf(const CLxHostDescriptor& guide)
{
    return static_cast<Direction>(fromHostValue(kDirections, guide.getEnumeratedOfType('Ornt', 'Ornt')));
}

}

Direction CLxGuide::getDirection() const
{
    return directionOf(getDescriptor());
}

void CLxGuide::setDirection(Direction direction)
{
    CLxHostDescriptor arguments = argumentsFor(*this);
    arguments.putEnumerated('Ornt', 'Ornt', toHostValue(kDirections, direction));
    playEvent('setd', arguments);
}

void CLxGuide::getCoordinate(VxCore::UnitValue& length) const
{
    // Fetched once, because both the position and the direction that picks its axis come from the
    // same descriptor.
    const CLxHostDescriptor guide = getDescriptor();
    hostDoubleToUnitValue(
        guide.getUnitDouble('Pstn'), axisAcross(directionOf(guide)), getDocumentID(), length);
}

void CLxGuide::setCoordinate(const VxCore::UnitValue& length)
{
    const HostUnitDouble place = toHostUnitDouble(length);
    CLxHostDescriptor arguments = argumentsFor(*this);
    arguments.putUnitDouble('Pstn', place.unit, place.value);
    playEvent('setd', arguments);
}

void CLxGuide::remove()
{
    playEvent('Dlt ', argumentsFor(*this));
}
