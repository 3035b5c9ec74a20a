#include "hostactions/layer_changes.h"

#include "hostactions/borrowed_descriptor.h"
#include "hostactions/events.h"
#include "hostactions/host_reference.h"
#include <algorithm>

LayerChanges& layerChanges()
{
    static auto& changes = *new LayerChanges;
    return changes;
}

namespace {

bool renames(const CLxHostDescriptor& arguments)
{
    CLxHostDescriptor values;
    arguments.getObject('T   ', values);
    return values.hasKey('Nm  ');
}

bool mayBeEdit(HostID event, const CLxHostDescriptor& arguments)
{
    constexpr HostID kEdits[] = { 'Mk  ', 'Dplc', 'Dlt ', 'move' };
    return std::ranges::find(kEdits, event) != std::end(kEdits) && arguments.hasKey('null');
}

// Of a layer that is moved as the current one it is not known later which it was.
std::optional<LayerEdit> editOf(HostID event, const CLxHostReference& target)
{
    const HostID classID = target.getDesiredClass();
    if (event == 'Mk  ' && (classID == 'Lyr ' || classID == TypeID("layerSection")))
        return LayerEdit { event, classID };
    if (event == 'Mk  ' || classID != 'Lyr ')
        return std::nullopt;
    if (event != 'move')
        return LayerEdit { event };
    return target.getForm() == HostReferenceSuite::kIdentifier
        ? std::optional(LayerEdit { event, 0, target.getIdentifier() })
        : std::nullopt;
}

}

// Scripts go through many layers and change one after the other. The events for that leave each in its place,
// so they do not count. Only the background layer may become another one by anything that is done to it.
void LayerChanges::addEvent(HostID event, const CLxHostDescriptor& arguments, Played played) noexcept
{
    ++events;
    try {
        if (event == 'Shw ' || event == 'Hd  ')
            return;
        const bool isEdit = mayBeEdit(event, arguments);
        if (!isEdit && event != 'slct' && event != 'setd')
            return forgetOrder();
        CLxHostReference target;
        arguments.getReference('null', target);
        if (isEdit)
            return addEdit(editOf(event, target), played);
        if (target.getForm() != HostReferenceSuite::kIdentifier || target.getDesiredClass() != 'Lyr '
            || target.getIdentifier() == kBackgroundLayerID)
            return forgetOrder();
        if (event == 'setd' && renames(arguments))
            renamed.push_back(target.getIdentifier());
    } catch (...) {
        forgetOrder();
    }
}

void LayerChanges::addEdit(const std::optional<LayerEdit>& next, Played played)
{
    if (next && edit && played == Played::Next && lookNow)
        lookNow();
    if (!next || (edit && edit != next))
        return forgetOrder();
    edit = next;
}

namespace {

void onEvent(HostID event, CLxHostDescriptorHandle arguments, uint32_t, void*)
{
    layerChanges().addEvent(event, *BorrowedDescriptor(arguments), LayerChanges::Played::Already);
}

}

void countLayerChangesOfOthers()
{
    addHostNotifier(getPluginRef(), 'All ', onEvent);
}
