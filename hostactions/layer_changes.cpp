#include "hostactions/layer_changes.h"

#include "hostactions/borrowed_descriptor.h"
#include "hostactions/event_count.h"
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

// Things of a document beside its layers. Making, changing and deleting them leaves the layers as they are.
bool isBesideLayers(HostID classID)
{
    static const HostID classes[] = { 'Gd  ', 'Path', TypeID("compsClass"), TypeID("colorSampler"),
        TypeID("countClass") };
    return std::ranges::find(classes, classID) != std::end(classes);
}

bool mayBeEdit(HostID event)
{
    constexpr HostID kEdits[] = { 'Mk  ', 'Dplc', 'Dlt ', 'move' };
    return std::ranges::find(kEdits, event) != std::end(kEdits);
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
// so the lists stay. Only the background layer may become another one by anything that is done to it.
void LayerChanges::addEvent(HostID event, const CLxHostDescriptor& arguments, Played played) noexcept
{
    (played == Played::Next) ? EventCount::get().addBeginning() : EventCount::get().addEnd();
    try {
        if (event == 'Shw ' || event == 'Hd  ')
            return;
        // Looked at first, since an error takes its time: filters name no target, and a file is no reference.
        if (!arguments.hasKey('null') || arguments.getType('null') != 'obj ')
            return forgetOrder();
        CLxHostReference target;
        arguments.getReference('null', target);
        if (isBesideLayers(target.getDesiredClass()))
            return;
        const bool isEdit = mayBeEdit(event);
        if (!isEdit && event != 'slct' && event != 'setd')
            return forgetOrder();
        if (isEdit)
            return addEdit(editOf(event, target), played);
        if (target.getForm() != HostReferenceSuite::kIdentifier || target.getDesiredClass() != 'Lyr '
            || target.getIdentifier() == kBackgroundLayerID)
            return forgetOrder();
        if (event == 'setd' && renames(arguments))
            m_renamed.push_back(target.getIdentifier());
    } catch (...) {
        forgetOrder();
    }
}

void LayerChanges::addEdit(const std::optional<LayerEdit>& next, Played played)
{
    if (next && m_edit && played == Played::Next && m_catchUp)
        m_catchUp();
    if (!next || (m_edit && m_edit != next))
        return forgetOrder();
    m_edit = next;
}

void LayerChanges::forgetOrder()
{
    ++m_order;
    m_edit.reset();
    m_renamed.clear();
}

namespace {

void onEvent(HostID event, CLxHostDescriptorHandle arguments, uint32_t, void*)
{
    layerChanges().addEvent(event, *BorrowedDescriptor(arguments), LayerChanges::Played::Already);
}

}

void countAllEvents()
{
    addHostNotifier(getPluginRef(), 'All ', onEvent);
}
