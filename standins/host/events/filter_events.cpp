#include "standins/host/events/events.h"
#include "standins/host/model/type_ids.h"
#include <vector>

namespace host {

namespace {

// A smart object keeps its pixels: the filter lies above them, with a mask.
void filter(Model& model, Event& event)
{
    Layer& layer = *model.activeDocument().layers().current();
    if (layer.isSmartObject() && !layer.hasMask(Layer::Mask::Filter))
        layer.addMask(Layer::Mask::Filter);
    changePixels(model, event);
}

}

// Filters, adjustments and styles only change pixels, so their arguments are taken as they are.
std::span<const EventRow> filterEvents()
{
    static const auto rows = [] {
        std::vector<EventRow> rows;
        for (const HostID event : { // Blur, distort, noise.
                 'Avrg', 'GsnB', 'Bokh', 'Blr ', 'BlrM', 'MtnB', 'RdlB', 'SmrB', 'DfsG', 'Dspl', 'Gls ',
                 'OcnR', 'Pnch', 'Plr ', 'Rple', 'Shr ', 'Sphr', 'Twrl', 'Wave', 'ZgZg', 'AdNs', 'Dspc',
                 'DstS', 'Mdn ',
                 // Render, sharpen, video, other.
                 'Clds', 'DfrC', 'LnsF', 'TxtF', 'Shrp', 'ShrE', 'ShrM', 'UnsM', 'Dntr', 'NTSC', 'Cstm',
                 'HghP', 'Mxm ', 'Mnm ', 'Ofst',
                 // Adjustments.
                 'Lvls', 'Crvs', 'BrgC', 'ClrB', 'Dstt', 'SlcC', 'ChnM', 'Invr', 'Eqlz', 'Thrs', 'Pstr' })
            rows.push_back({ static_cast<HostID>(event), 0, filter });
        for (const char* event : { "photoFilter", "adaptCorrect" })
            rows.push_back({ typeID(event), 0, filter });
        rows.push_back({ 'ASty', 0, changePixels });
        return rows;
    }();
    return rows;
}

}
