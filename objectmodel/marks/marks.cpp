#include "objectmodel/marks/marks.h"

#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "hostactions/units.h"

namespace {

// Empty when the document has none.
CLxHostList getMarks(uint32_t documentID, const char* list)
{
    CLxHostDescriptor answer;
    getHostObject(referenceTo(DocumentTarget(documentID), list), answer);
    CLxHostList marks;
    answer.getList(list, marks, IfMissing::Ignore);
    return marks;
}

}

uint32_t countMarks(uint32_t documentID, const char* list)
{
    const CLxHostList marks = getMarks(documentID, list);
    return marks.isEmpty() ? 0 : marks.getCount();
}

CLxHostDescriptor getMark(const CLxMarkKey& key, const char* list)
{
    const CLxHostList marks = getMarks(key.documentID, list);
    if (marks.isEmpty() || key.position >= marks.getCount())
        Plexa::throwError(1302);
    CLxHostDescriptor mark;
    marks.getObject(key.position, mark);
    return mark;
}

CLxHostDescriptor describePlace(const Plexa::UnitPoint& place, uint32_t documentID)
{
    CLxHostDescriptor point;
    point.putUnitDouble('Hrzn', '#Rlt', unitValueToHost(place.x, UnitAxis::Horizontal, '#Rlt', documentID));
    point.putUnitDouble('Vrtc', '#Rlt', unitValueToHost(place.y, UnitAxis::Vertical, '#Rlt', documentID));
    return point;
}
