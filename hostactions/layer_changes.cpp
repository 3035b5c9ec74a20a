#include "hostactions/layer_changes.h"

#include "hostactions/borrowed_descriptor.h"
#include "hostactions/events.h"
#include "hostactions/host_reference.h"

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

}

// Scripts go through many layers and change one after the other. The events for that leave each in its place,
// so they do not count. Only the background layer may become another one by anything that is done to it.
void LayerChanges::addEvent(HostID event, const CLxHostDescriptor& arguments) noexcept
{
    try {
        if (event == 'Shw ' || event == 'Hd  ')
            return;
        if (event != 'slct' && event != 'setd')
            return addUnknown();
        CLxHostReference target;
        arguments.getReference('null', target);
        if (target.getForm() != HostReferenceSuite::kIdentifier || target.getDesiredClass() != 'Lyr '
            || target.getIdentifier() == kBackgroundLayerID)
            return addUnknown();
        if (event == 'setd' && renames(arguments))
            renamed.push_back(target.getIdentifier());
    } catch (...) {
        addUnknown();
    }
}

namespace {

void onEvent(HostID event, CLxHostDescriptorHandle arguments, uint32_t, void*)
{
    layerChanges().addEvent(event, *BorrowedDescriptor(arguments));
}

}

void countLayerChangesOfOthers()
{
    addHostNotifier(getPluginRef(), 'All ', onEvent);
}
