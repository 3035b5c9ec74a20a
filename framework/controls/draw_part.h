#pragma once

#include "framework/drawing/paint_record.h"
#include "framework/drawing/system_port.h"

namespace Zalmo {

// Draws what of the record lies in a part of the control, and nothing beside it.
template <class Draw> void drawPart(const CPaintRecord& record, const CRegion& part, Draw draw)
{
    CRegion region;
    if (!CRegion::intersect(record.region, part, region))
        return;
    const CPortStateSaver saver(record.port);
    record.port.setClip(region);
    draw(CPaintRecord { record.port, region });
}

// The rest.
template <class Draw> void drawOutside(const CPaintRecord& record, const CRegion& part, Draw draw)
{
    CRegion region;
    CRegion::subtract(record.region, part, region);
    drawPart(record, region, draw);
}

}
