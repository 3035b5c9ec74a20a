/*
 * Reads each writable member of the info's class from an existing part and stores it; a failed
 * read throws and ends the copy.
 */
#include "objectmodel/paths/path_info.h"

#include "standins/engine/error.h"

void PathInfo::copyFrom(VxCore::LiveObject& part)
{
    for (const Plexa::MemberDescription& member : getClassDescription()->members) {
        if (member.kind != Plexa::Kind::ReadWrite)
            continue;
        VxCore::Variant value;
        VxCore::Error error;
        Plexa::throwOnEngineResult(part.get(member.id, value, &error), error);
        putProperty(member.id, value);
    }
}
