/*
 * Describes to scripts what art layers and layer sets have in common, and manages the identity of
 * a layer object. The tables bind script names to methods of CLxLayer, partly through small
 * adapters that convert the arguments, and layerProperties and layerMethods hand the tables out.
 * Script reads, writes and calls pass through access, which reports an invalid object if the layer
 * has gone from the editor. The key is the only link to the editor's layer, so proxyForKey asks
 * the editor for the class to create, and rekeyIfBackgroundGone renews a key that has gone stale.
 */
#include "objectmodel/layers/layer.h"

#include "hostactions/events.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/information/xmp_metadata.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/layer_binding.h"
#include "objectmodel/layers/layer_set.h"
#include "objectmodel/layers/layer_walkers.h"

using namespace Plexa;
using VxCore::BasicArray;
using VxCore::Variant;
using Layer = CLxLayer;

namespace {

// Serves both bounds rows, which differ only in the host key. getBounds is virtual, so art layers
// and layer sets each bring their own rectangle.
void readBounds(const Layer& layer, TypeID hostKey, Variant& value)
{
    UnitRectResult result(value);
    result.rect = layer.getBounds(hostKey);
    result.commit();
}

// The rows for name, id and itemIndex give a host key instead of a reader function; name has a
// null reader only to reach the place of its writer. Opacity shows why the help advises rounding:
// 50 percent lies between 127/255 and 128/255, so it comes back as about 49.8 or 50.2, and both
// round to 50.
constexpr PropertyRow<Layer> kProperties[] = {
    { property("name", 'pnam', Kind::ReadWrite, 'utxt').host('Nm  '), nullptr,
        writingOrTypeError<&Layer::setName> },
    { property("allLocked", 'AlLc', Kind::ReadWrite, 'bool').names("all locked"),
        reading<&Layer::getAllLocked>, writingOrTypeError<&Layer::setAllLocked> },
    { property("blendMode", 'BlMd', Kind::ReadWrite, 'enum', 'e470').names("blend mode"),
        reading<&Layer::getBlendMode>, writingOrTypeError<&Layer::setBlendMode> },
    { property("linkedLayers", 'Lked', Kind::ReadOnly, 'obj ', 'cLyr').names("linked layers").list(),
        reading<&Layer::getLinkedLayers> },
    { property("opacity", 'Opct', Kind::ReadWrite, 'doub')
            .range(0, 100)
            .help("comes back in steps of 1/255, as fillOpacity does: compare Math.round(opacity)"),
        reading<&Layer::getOpacity>, writingOrInternalError<&Layer::setOpacity> },
    { property("visible", 'pVSb', Kind::ReadWrite, 'bool')
            .help("false also for a layer that lies directly in a hidden group, but not for groups in it and "
                  "their layers"),
        reading<&Layer::getVisible>, writingOrTypeError<&Layer::setVisible> },
    { property("id", 'ID  ', Kind::ReadOnly, 'long')
            .names("id", "id")
            .host('LyrI')
            .help("the unique ID of this layer") },
    { property("itemIndex", 'lxIx', Kind::ReadOnly, 'long')
            .host('ItmI')
            .help("counts from the bottom, while layers[0] is the topmost layer") },
    { property("bounds", 'Bnds', Kind::ReadOnly, 'URct').help("Bounding rectangle of the Layer"),
        [](Layer& layer, Variant& value) { readBounds(layer, "bounds", value); } },
    { property("boundsNoEffects", 'BnNe', Kind::ReadOnly, 'URct')
            .onlyInScripts()
            .help("Bounding rectangle of the Layer not including effects"),
        [](Layer& layer, Variant& value) { readBounds(layer, "boundsNoEffects", value); } },
    { property("xmpMetadata", 'cXMd', Kind::ReadOnly, 'obj ', 'cXMd')
            .onlyInScripts()
            .help("XMP metadata associated with the Layer"),
        [](Layer& layer, Variant& value) { value = CLxXMPMetadata::getOrCreate(layer.getLayerKey()); } },
    { kApplicationMember },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ').names("container", "Parent"),
        reading<&Layer::getParent> },
    { kBestTypeMember },
    { kDefaultTypeMember },
    { kClassMember },
    { kIndexMember, reading<&Layer::getIndex> },
    { property("", 'type', Kind::ReadOnly, 'enum', 'e970')
            .names(nullptr, "LayerType")
            .available(kAbsent, kUnlisted, kAbsent),
        reading<&Layer::getLayerType> },
    { property("", 'LAtL', Kind::ReadOnly, 'obj ', 'cCLr')
            .names(nullptr, "ArtLayer")
            .available(kAbsent, kUnlisted, kAbsent),
        reading<&Layer::asArtLayer> },
    { property("", 'LAtZ', Kind::ReadOnly, 'obj ', 'cLZt')
            .names(nullptr, "LayerSet")
            .available(kAbsent, kUnlisted, kAbsent),
        reading<&Layer::asLayerSet> },
};

constexpr ParameterDescription kWith[] = { parameter("With", 'with', 'obj ', 'cLyr') };
constexpr ParameterDescription kOffset[] = { parameter("DeltaX", 'OfZX', 'Ulen').optional(),
    parameter("DeltaY", 'OfZY', 'Ulen').optional() };
constexpr ParameterDescription kAnchor = parameter("Anchor", 'Achr', 'enum', 'e160').optional("MiddleCenter");
constexpr ParameterDescription kRotation[] = { parameter("Angle", 'Angl', 'doub'), kAnchor };
constexpr ParameterDescription kScale[] = { parameter("Horizontal", 'HrSc', 'doub').optional("100"),
    parameter("Vertical", 'VtSc', 'doub').optional("100"), kAnchor };
constexpr ParameterDescription kContainer[] = { parameter("Container", 0, 'obj ') };
constexpr ParameterDescription kRelative[] = { parameter("RelativeObject", 0, 'obj ') };
constexpr ParameterDescription kPlace[] = { parameter("RelativeObject", 0, 'obj '),
    parameter("InsertionLocation", 0, 'enum', 'PlLc') };
// The same two parameters as in kPlace, but both may be left out, because a copy needs no relative
// object while a move does.
constexpr ParameterDescription kOptionalPlace[] = { parameter("RelativeObject", 0, 'obj ').optional(),
    parameter("InsertionLocation", 0, 'enum', 'PlLc').optional() };

// Both arguments are required. The local reference holds the relative object until the move is
// over.
void move(Layer& layer, const BasicArray& arguments, Variant&)
{
    LiveRef<VxCore::LiveObject> relative = convertObject(arguments[0], 0, kRequired);
    layer.move(relative.get(), EnumArg<ElementPlacement>(arguments, 1).value());
}

// The place is fixed at compile time, so that a method with one parameter ends in the same call as
// move: moveBefore(x) does what move(x, PLACEBEFORE) does.
template <ElementPlacement placement> void moveTo(Layer& layer, const BasicArray& arguments, Variant&)
{
    LiveRef<VxCore::LiveObject> relative = convertObject(arguments[0], 0, kRequired);
    layer.move(relative.get(), placement);
}

// Without a first argument the layer gets a null relative object. Without a second one the place
// is INSIDE, which suits a document, so duplicate(document) needs no more; it does not suit a
// layer, hence the remark in the help.
void duplicate(Layer& layer, const BasicArray& arguments, Variant& result)
{
    LiveRef<VxCore::LiveObject> relative = convertObject(arguments[0], 0, kOptional);
    const EnumArg<ElementPlacement> placement(arguments, 1, kOptional);
    result = layer.duplicate(relative.get(), placement.valueOr(ElementPlacement::INSIDE));
}

// Only for terminology and COM, under one name for each place.
constexpr MemberDescription moveMethod(
    const char* name, int id, std::span<const ParameterDescription> parameters)
{
    return method(name, id, parameters).available(kAbsent, kUnlisted, kUnlisted);
}

// The merge row has no function here and only describes the method for terminology. Rows with bind
// call the member directly, while duplicate and the moves use the adapters above for their
// relative object and place.
constexpr MethodRow<Layer> kMethods[] = {
    { method("unlink", 'Ulnk'), bind<&Layer::unlink> },
    { method("link", 'lkTo', kWith), bind<&Layer::link> },
    { method("", 'MgLZ').names("merge").onlyInTerminology().returns('****') },
    { method("translate", 'MvPs', kOffset), bind<&Layer::translate> },
    { method("rotate", 'Rota', kRotation), bind<&Layer::rotate> },
    { method("resize", 'Scle', kScale).names("scale"), bind<&Layer::resize> },
    { method("duplicate", 'clon', kOptionalPlace)
            .unlistedInTerminology()
            .returns('obj ', 'cLyr')
            .help("duplicate(document) copies into another document, which no move does; a layer as the "
                  "first argument needs an insertionLocation"),
        duplicate },
    { method("move", 'move', kPlace).unlistedInTerminology(), move },
    { method("remove", 'delo').names(nullptr, "Delete").unlistedInTerminology(), bind<&Layer::remove> },
    { moveMethod("moveToBeginning", 'MvEf', kContainer), moveTo<ElementPlacement::PLACEATBEGINNING> },
    { moveMethod("moveToEnd", 'MvEe', kContainer), moveTo<ElementPlacement::PLACEATEND> },
    { moveMethod("moveBefore", 'MvEb', kRelative), moveTo<ElementPlacement::PLACEBEFORE> },
    { moveMethod("moveAfter", 'MvEa', kRelative), moveTo<ElementPlacement::PLACEAFTER> },
};

const TScriptClass<Layer> kClass({ "Layer", "A layer object" }, kProperties, kMethods);

}

// The span points into a constant table of static storage, so callers may keep it.
std::span<const PropertyRow<Layer>> layerProperties()
{
    return kProperties;
}

std::span<const MethodRow<Layer>> layerMethods()
{
    return kMethods;
}

// The derived class passes its own script class, so an object never presents itself under kClass
// of this file.
CLxLayer::CLxLayer(const ScriptClass& scriptClass, const CLxLayerKey& key)
    : TKeyedProxy(scriptClass, key)
{
}

// The result is a void pointer to the CLxLayer part. As the class has several bases, a caller must
// cast it back to exactly the class whose number it asked for.
void* CLxLayer::castTo(ClassNumber number)
{
    return number == kClassNumber ? this : TProxyBase::castTo(number);
}

// What scripts do with it.

bool CLxLayer::isInEditor() const
{
    // The unchecked call reports a missing layer as a nonzero result instead of throwing, which
    // matters because access asks this while it is handling another error.
    CLxHostDescriptor answer;
    return getHostObjectUnchecked(referenceTo(*this, 'LyrI'), answer) == 0;
}

// Many things end a layer behind its object's back, and an undo brings it back: a merge of all layers, the
// end of the set around it. Scripts hear that the layer is gone, not what the editor then says to one event
// or another.
template <class Access> bool CLxLayer::access(Access access) const
{
    try {
        return access();
    } catch (const VxCore::Error&) {
        // As long as the layer exists, the first error goes on unchanged. The editor is asked only
        // after a failure, so successful access costs no extra question.
        if (isInEditor())
            throw;
        VxCore::Error error;
        error.pushWithArgument(VxCore::kInvalidObject, getClassName());
        throw error;
    }
}

bool CLxLayer::getProperty(FourCharID id, Variant& value)
{
    return access([&] { return TKeyedProxy::getProperty(id, value); });
}

// A value of the wrong type written to an existing layer thus still gives its own error, and the
// same write to a vanished layer gives the invalid object error.
bool CLxLayer::putProperty(FourCharID id, const Variant& value)
{
    return access([&] { return TKeyedProxy::putProperty(id, value); });
}

// This holds for methods that end the layer, too: if one fails after the layer has gone, the
// script hears of an invalid object and not of the later failure.
bool CLxLayer::callMethod(FourCharID id, const BasicArray& arguments, Variant& result)
{
    return access([&] { return TKeyedProxy::callMethod(id, arguments, result); });
}

// Identity.

bool CLxLayer::isLayerSetKey(const CLxLayerKey& key)
{
    constexpr int32_t kGroup = 7;
    // The background layer is ruled out first, without a question to the editor; proxyForLayer
    // gives its key the ID 0, which names no layer to ask about.
    return !key.isBackground && CLxActionUtils().getInteger(LayerTarget(key), "layerKind") == kGroup;
}

// The class is chosen from the editor's present answer, and getOrCreate of that class then finds
// the object already made for the key or makes it.
LiveRef<CLxLayer> CLxLayer::proxyForKey(const CLxLayerKey& key)
{
    if (isLayerSetKey(key))
        return CLxLayerSet::getOrCreate(key);
    return CLxArtLayer::getOrCreate(key);
}

LiveRef<CLxLayer> CLxLayer::proxyForLayer(uint32_t documentID, bool isBackground, uint32_t layerID)
{
    // The ID is dropped for the background layer, so that one layer cannot have two keys. Document
    // 5 with ID 12 gives { 5, 12, false } for a normal layer and { 5, 0, true } for the
    // background.
    return proxyForKey({ documentID, isBackground ? 0 : layerID, isBackground });
}

void CLxLayer::unregister()
{
    detach();
    invalidate();
}

void CLxLayer::rekeyIfBackgroundGone()
{
    // Does nothing for a normal layer, or while the document still has its background, so it can
    // be called after any change. Otherwise the old key, which says background, would name a layer
    // that no longer exists.
    if (!isBackgroundLayer() || documentHasBackgroundLayer(getDocumentID()))
        return;
    // It is the lowest layer still.
    rekey({ getDocumentID(), LayerAtIndex(1, getDocumentID()).readID() });
}

bool CLxLayer::isCurrent() const
{
    // Comparing addresses is enough, because a layer has only one script object. A second object
    // for the same key would break this.
    return lookupDocumentOfTarget(*this)->getActiveLayer() == this;
}

void CLxLayer::makeCurrent()
{
    lookupDocumentOfTarget(*this)->setActiveLayer(this);
}

LiveRef<CLxLayerSet> CLxLayer::getContainingLayerSet() const
{
    return getHostLayerSetAround(m_key);
}

LiveRef<VxCore::LiveObject> CLxLayer::getParent() const
{
    return getHostLayerParent(m_key);
}

LayerType CLxLayer::getLayerType() const
{
    // Rests on the virtual isArtLayer, so whatever is not an art layer counts as a layer set.
    return isArtLayer() ? LayerType::ArtLayer : LayerType::LayerSet;
}

namespace {

// Returns the same object under its derived class, not a copy. The cast is checked, so asking an
// art layer for its layer set throws instead of giving null.
template <class T> LiveRef<T> as(CLxLayer* layer)
{
    if (T* found = liveCast<T>(layer))
        return found;
    throwError(Fault::NoSuchElement);
}

}

LiveRef<CLxArtLayer> CLxLayer::asArtLayer()
{
    return as<CLxArtLayer>(this);
}

LiveRef<CLxLayerSet> CLxLayer::asLayerSet()
{
    return as<CLxLayerSet>(this);
}
