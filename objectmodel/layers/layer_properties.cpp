/*
 * Reads and writes the properties of a layer: name, visibility, opacity, blend mode, locks, links
 * and index. Getters ask the editor at each call and keep nothing in the object. Most setters
 * check their argument, open a LayerChange, fill a descriptor and send it through playSet();
 * visibility has events of its own.
 */
#include "exposure/arguments.h"
#include "exposure/script_enums.h"
#include "hostactions/active_document.h"
#include "hostactions/enum_ids.h"
#include "hostactions/events.h"
#include "hostactions/host_list.h"
#include "hostactions/layer_changes.h"
#include "hostactions/set_event.h"
#include "objectmodel/layers/layer_change.h"
#include "objectmodel/layers/layer_set.h"
#include "objectmodel/layers/layer_walkers.h"
#include "standins/engine/array.h"
#include <algorithm>

void CLxLayer::playSet(const CLxHostDescriptor& values) const
{
    playSetEvent(referenceTo(*this), 'Lyr ', values);
}

void CLxLayer::setName(const String& name)
{
    const LayerChange change(*this);
    CLxHostDescriptor values;
    values.putString('Nm  ', name);
    playSet(values);
}

// An art layer counts as hidden when the set it lies in is hidden, even if its own flag says
// shown. For a set its own flag decides.
bool CLxLayer::getVisible() const
{
    const auto isShown = [](const CLxLayer& layer) { return CLxActionUtils().getBoolean(layer, 'Vsbl'); };
    if (!isShown(*this))
        return false;
    const LiveRef<CLxLayerSet> layerSet = isArtLayer() ? getContainingLayerSet() : nullptr;
    return !layerSet || isShown(*layerSet);
}

// The event takes a list of layers, so the one layer is wrapped in a list and named explicitly.
void CLxLayer::setVisible(bool isVisible)
{
    requireFrontmostDocumentOf(*this);
    CLxHostReference layer;
    addLayerTarget(layer);
    CLxHostList layers;
    layers.putReference(layer);
    CLxHostDescriptor arguments;
    arguments.putList('null', layers);
    playEvent(isVisible ? 'Shw ' : 'Hd  ', arguments);
}

double CLxLayer::getOpacity() const
{
    // The editor answers in steps from 0 to 255 while scripts use percent: 255 gives 100 and 51
    // gives 20. Writing, in contrast, sends percent as it is.
    return CLxActionUtils().getInteger(*this, 'Opct') / 2.55;
}

void CLxLayer::setOpacity(double opacity)
{
    // Checked ahead of the LayerChange, so a value out of range leaves the editor untouched.
    Plexa::requireRange(opacity, 0, 100);
    const LayerChange change(*this);
    CLxHostDescriptor values;
    values.putUnitDouble('Opct', '#Prc', opacity);
    playSet(values);
}

namespace {

// Pass-through is translated here and not handed to blendModeToID(). Reading and writing share
// this function, so both agree on the ids.
HostID toHostBlendMode(BlendMode mode)
{
    return mode == BlendMode::PASSTHROUGH ? hostStringIDToTypeID("passThrough") : blendModeToID(mode);
}

}

BlendMode CLxLayer::getBlendMode() const
{
    const HostID hostMode = CLxActionUtils().getEnumerated(*this, 'Md  ', 'BlnM');
    // Searches by translating each mode in turn, which needs the enum to run without gaps from
    // PASSTHROUGH to DIVIDE. An editor mode with no counterpart ends in the internal error below.
    for (int mode = static_cast<int>(BlendMode::PASSTHROUGH); mode <= static_cast<int>(BlendMode::DIVIDE);
         ++mode) {
        if (toHostBlendMode(BlendMode(mode)) == hostMode)
            return BlendMode(mode);
    }
    Plexa::throwError(Fault::Internal);
}

void CLxLayer::setBlendMode(BlendMode mode)
{
    requireFrontmostDocumentOf(*this);
    if (mode == BlendMode::PASSTHROUGH && !isLayerSetKey(m_key))
        throwPluginError(Fault::PassThroughOnlyAvailableForLayerSets);
    const LayerChange change(*this);
    CLxHostDescriptor values;
    values.putEnumerated('Md  ', 'BlnM', toHostBlendMode(mode));
    playSet(values);
}

TypeID CLxLayer::lockKey(Lock lock)
{
    // The value of Lock is the index, so the order here has to follow the enum.
    static const TypeID keys[] = { "protectComposite", "protectTransparency", "protectPosition",
        "protectAll" };
    return keys[static_cast<int>(lock)];
}

bool CLxLayer::getLock(Lock lock) const
{
    CLxHostDescriptor locks;
    CLxActionUtils().getObject(*this, "layerLocking", locks);
    const auto isSet = [&](Lock lock) { return locks.getBoolean(lockKey(lock)); };
    // Locked pixels are locked when they are transparent, too.
    return isSet(lock) || isSet(Lock::All) || (lock == Lock::TransparentPixels && isSet(Lock::Pixels));
}

void CLxLayer::setLock(Lock lock, bool isLocked)
{
    const LayerChange change(*this);
    CLxHostDescriptor locks;
    // The present locks are read first and sent back with one changed, so the others keep their
    // state.
    CLxActionUtils().getObject(*this, "layerLocking", locks);
    locks.putBoolean(lockKey(lock), isLocked);
    CLxHostDescriptor values;
    values.putObject("layerLocking", "layerLocking", locks);
    playSet(values);
}

std::vector<CLxLayerKey> CLxLayer::getLinkedLayerKeys() const
{
    CLxHostDescriptor answer;
    CLxActionUtils().getObjectDescriptor(*this, 'LnkL', answer);
    // A layer without links may have no such entry, which is an empty result and not an error.
    if (!answer.hasKey('LnkL'))
        return {};
    CLxHostList ids;
    answer.getList('LnkL', ids);
    std::vector<CLxLayerKey> keys(ids.getCount());
    for (uint32_t i = 0; i < keys.size(); ++i) {
        const uint32_t id = ids.getInteger(i);
        // The background layer comes under a special id. Its key carries the flag and the id 0
        // instead, as CLxLayerKey expects.
        const bool isBackground = id == kBackgroundLayerID;
        keys[i] = { getDocumentID(), isBackground ? 0 : id, isBackground };
    }
    return keys;
}

VxCore::Array CLxLayer::getLinkedLayers() const
{
    std::vector<LiveRef<CLxLayer>> layers;
    for (const CLxLayerKey& key : getLinkedLayerKeys())
        layers.push_back(proxyForKey(key));
    // Scripts get the layers by ascending index, whatever order the editor listed them in.
    std::ranges::stable_sort(layers, {}, [](const auto& layer) { return layer->getIndex(); });
    VxCore::Array result;
    for (const auto& layer : layers)
        result.append(layer);
    return result;
}

int32_t CLxLayer::getIndex() const
{
    return getHostLayerIndex(m_key);
}
