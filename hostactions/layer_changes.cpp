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

template <std::size_t count> bool isOneOf(const HostID (&ids)[count], HostID id)
{
    return std::ranges::find(ids, id) != std::end(ids);
}

// Things beside the layers of a document. Making, changing and deleting them leaves the layers as they are.
bool isBesideLayers(HostID classID)
{
    static const HostID classes[] = { 'Gd  ', 'Path', 'Clr ', TypeID("compsClass"), TypeID("colorSampler"),
        TypeID("countClass") };
    return isOneOf(classes, classID);
}

// Events that are aimed at a layer, the selection, a channel or a document, and leave the layers in their
// order, unless they flatten the image: without one of its colors, or in another mode, it has a single layer.
bool keepsOrder(HostID event, HostID classID)
{
    static const HostID events[] = { 'slct', 'setd', 'Trnf', 'Lnk ', 'Unlk', 'ASty',
        TypeID("rasterizeLayer") };
    constexpr HostID kClasses[] = { 'Lyr ', 'BckL', 'TxLr', 'Dcmn', 'Styl' };
    return classID == 'Chnl' || (isOneOf(events, event) && isOneOf(kClasses, classID));
}

// The same of events that are for the current layer, for what is selected of it, or for the whole document.
bool keepsOrder(HostID event)
{
    static const HostID events[] = { 'copy', 'CpyM', 'cut ', 'Fl  ', 'Strk', 'GrpL', 'Ungr', 'Invs', 'Brdr',
        'Cntc', 'Expn', 'Fthr', 'Smth', 'Grow', 'Smlr', 'save', 'Expr', TypeID("rasterizeLinked") };
    return isOneOf(events, event);
}

bool mayBeEdit(HostID event)
{
    constexpr HostID kEdits[] = { 'Mk  ', 'Dplc', 'Dlt ', 'move' };
    return isOneOf(kEdits, event);
}

// Of a layer that is moved as the current one it is not known later which it was.
std::optional<LayerEdit> editOf(HostID event, const CLxHostReference& target)
{
    const HostID classID = target.getDesiredClass();
    if (event == 'Mk  ' && (classID == 'Lyr ' || classID == 'TxLr' || classID == TypeID("layerSection")))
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
            return addWithoutTarget(event, played);
        CLxHostReference target;
        arguments.getReference('null', target);
        const HostID classID = target.getDesiredClass();
        if (isBesideLayers(classID))
            return;
        if (mayBeEdit(event) && classID != 'Chnl')
            return addEdit(editOf(event, target), played);
        if (!keepsOrder(event, classID))
            return forgetOrder();
        const bool isKnown = classID == 'Lyr ' && target.getForm() == HostReferenceSuite::kIdentifier
            && target.getIdentifier() != kBackgroundLayerID;
        const bool isRenamed = event == 'setd' && classID != 'Chnl' && renames(arguments);
        if (isRenamed && !isKnown)
            return forgetOrder();
        if (isRenamed)
            m_renamed.push_back(target.getIdentifier());
        if (!isKnown)
            ++m_doubts;
    } catch (...) {
        forgetOrder();
    }
}

void LayerChanges::addWithoutTarget(HostID event, Played played)
{
    // What is selected of a layer, or the layer.
    if (event == 'Dlt ')
        return addEdit(LayerEdit { event }, played);
    if (!keepsOrder(event) && !m_pixelEvents.contains(event))
        return forgetOrder();
    ++m_doubts;
}

void LayerChanges::addEdit(const std::optional<LayerEdit>& next, Played played)
{
    if (next && m_edit && played == Played::Next && m_catchUp)
        m_catchUp();
    if (!next || (m_edit && m_edit != next))
        return forgetOrder();
    m_edit = next;
}

void LayerChanges::setReplaced(uint32_t layerID)
{
    if (m_edit && m_edit->classID == 'TxLr')
        m_edit->layerID = layerID;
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
