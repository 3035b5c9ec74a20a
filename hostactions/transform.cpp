/*
 * Plays a single transform event on the selection or the current layer. Width and height are sent
 * each time, and 100 percent keeps the size; offset and angle are sent only when given. The
 * document id serves to convert the offsets and does not choose the target, so that document has
 * to be the active one.
 */
#include "hostactions/transform.h"

#include "hostactions/enum_ids.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "hostactions/units.h"

namespace {

double offsetInPoints(const std::optional<VxCore::UnitValue>& offset, UnitAxis axis, uint32_t documentID)
{
    return offset ? unitValueToHost(*offset, axis, '#Rlt', documentID) : 0;
}

}

void transformTarget(TransformTarget target, const Transform& transform, uint32_t documentID)
{
    CLxHostDescriptor arguments = target == TransformTarget::Selection ? argumentsFor(SelectionTarget())
                                                                       : argumentsFor(CurrentTarget('Lyr '));
    arguments.putEnumerated(
        'FTcs', 'QCSt', transform.anchor ? anchorPositionToID(*transform.anchor) : 'Qcsa');
    // Both directions travel in one object, so a missing one is sent as 0: 10 points across alone
    // gives 'Hrzn' 10 and 'Vrtc' 0.
    if (transform.horizontalOffset || transform.verticalOffset) {
        CLxHostDescriptor offset;
        offset.putUnitDouble(
            'Hrzn', '#Rlt', offsetInPoints(transform.horizontalOffset, UnitAxis::Horizontal, documentID));
        offset.putUnitDouble(
            'Vrtc', '#Rlt', offsetInPoints(transform.verticalOffset, UnitAxis::Vertical, documentID));
        arguments.putObject('Ofst', 'Ofst', offset);
    }
    arguments.putUnitDouble('Wdth', '#Prc', transform.width);
    arguments.putUnitDouble('Hght', '#Prc', transform.height);
    if (transform.angle)
        arguments.putUnitDouble('Angl', '#Ang', *transform.angle);
    playEvent('Trnf', arguments);
}
