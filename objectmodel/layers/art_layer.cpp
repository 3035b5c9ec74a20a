/*
 * Carries out what scripts read and set on a layer with content: fill opacity, masks, grouping,
 * the background state and locks. A numeric setter checks its range first, then holds a
 * LayerChange while it talks to the host, and sends its value with playSet. The three kinds of
 * mask share one set of methods, told apart by a LayerMask that names the host's properties and
 * the error for a missing mask. The lock getters look at the layer's own lock and then at the
 * layer set around it.
 */
#include "objectmodel/layers/art_layer.h"

#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/units.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layer_methods.h"
#include "objectmodel/layers/layer_binding.h"
#include "objectmodel/layers/layer_change.h"
#include "objectmodel/layers/layer_set.h"
#include "objectmodel/text/text_item.h"

using namespace Plexa;
using VxCore::BasicArray;
using VxCore::Variant;
using ArtLayer = CLxArtLayer;

namespace {

// The masks are template arguments by reference below, so they need static storage; as plain
// locals they would not compile.
constexpr LayerMask kLayerMask = { "hasUserMask", "userMaskDensity", "userMaskFeather",
    Fault::CannotChangeLayerMaskParams };
constexpr LayerMask kVectorMask = { "hasVectorMask", "vectorMaskDensity", "vectorMaskFeather",
    Fault::CannotChangeVectorMaskParams };
constexpr LayerMask kFilterMask = { "hasFilterMask", "filterMaskDensity", "filterMaskFeather",
    Fault::CannotChangeFilterMaskParrams };

// The mask is a template argument and not a parameter, so the lambdas need no capture and each
// mask gets its own pair.
template <const LayerMask& mask>
constexpr PropertyRow<ArtLayer> maskDensity(const char* name, int id, const char* help)
{
    return { property(name, id, Kind::ReadWrite, 'doub').onlyInScripts().help(help),
        [](ArtLayer& layer, Variant& value) { value = layer.getMaskDensity(mask); },
        [](ArtLayer& layer, const Variant& value) { layer.setMaskDensity(mask, DoubleArg(value).value()); } };
}

template <const LayerMask& mask>
constexpr PropertyRow<ArtLayer> maskFeather(const char* name, int id, const char* help)
{
    return { property(name, id, Kind::ReadWrite, 'doub').onlyInScripts().help(help),
        [](ArtLayer& layer, Variant& value) { value = layer.getMaskFeather(mask); },
        [](ArtLayer& layer, const Variant& value) { layer.setMaskFeather(mask, DoubleArg(value).value()); } };
}

// The ranges in the help texts repeat the limits that the setters pass to requireWithin; change
// both together.
constexpr PropertyRow<ArtLayer> kProperties[] = {
    { property("fillOpacity", 'FOpc', Kind::ReadWrite, 'doub')
            .names("fill opacity")
            .help("the interior opacity of the layer (between 0.0 and 100.0)"),
        reading<&ArtLayer::getFillOpacity>, writingOrInternalError<&ArtLayer::setFillOpacity> },
    maskDensity<kLayerMask>(
        "layerMaskDensity", 'LMds', "the density of the layer mask (between 0.0 and 100.0)"),
    maskFeather<kLayerMask>(
        "layerMaskFeather", 'LMft', "the feather of the layer mask (between 0.0 and 250.0)"),
    maskDensity<kVectorMask>(
        "vectorMaskDensity", 'VMds', "the density of the vector mask (between 0.0 and 100.0)"),
    maskFeather<kVectorMask>(
        "vectorMaskFeather", 'VMft', "the feather of the vector mask (between 0.0 and 250.0)"),
    maskDensity<kFilterMask>(
        "filterMaskDensity", 'FMds', "the density of the filter mask (between 0.0 and 100.0)"),
    maskFeather<kFilterMask>(
        "filterMaskFeather", 'FMft', "the feather of the filter mask (between 0.0 and 250.0)"),
    { property("grouped", 'pGwP', Kind::ReadWrite, 'bool').host('Grup'), nullptr,
        writingOrTypeError<&ArtLayer::setGrouped> },
    { property("isBackgroundLayer", 'DbLr', Kind::ReadWrite, 'bool')
            .names("background layer")
            .help("is the layer a background layer?"),
        reading<&ArtLayer::isBackgroundLayer>, writingOrTypeError<&ArtLayer::setIsBackgroundLayer> },
    { property("pixelsLocked", 'PxLc', Kind::ReadWrite, 'bool').names("pixels locked"),
        reading<&ArtLayer::getPixelsLocked>, writingOrTypeError<&ArtLayer::setPixelsLocked> },
    { property("positionLocked", 'PtLc', Kind::ReadWrite, 'bool').names("position locked"),
        reading<&ArtLayer::getPositionLocked>, writingOrTypeError<&ArtLayer::setPositionLocked> },
    { property("transparentPixelsLocked", 'TpLc', Kind::ReadWrite, 'bool').names("transparent pixels locked"),
        reading<&ArtLayer::getTransparentPixelsLocked>,
        writingOrTypeError<&ArtLayer::setTransparentPixelsLocked> },
    { property("kind", 'Kind', Kind::ReadWrite, 'enum', 'e950')
            .help("to create a text layer set this property to 'text layer' on an empty art layer of type "
                  "'normal'"),
        reading<&ArtLayer::getKind>, writingOrTypeError<&ArtLayer::setKind> },
    { property("textItem", 'pLrT', Kind::ReadOnly, 'obj ', 'cTxt')
            .names("text object")
            .help("the text that is associated with the art layer. Only valid for art layers whose 'kind' is "
                  "a text layer"),
        reading<&ArtLayer::getTextItem> },
    { kTypenameMember },
    { kAsLayerMember, readAsLayer },
};

const TScriptClass<ArtLayer> kClass({ "ArtLayer", "any layer that can contain data" }, layerProperties(),
    layerMethods(), kProperties, artLayerFilters(), artLayerAdjustments(), artLayerCommands());

}

// This hides the base's method of the same name, so a call through CLxArtLayer goes through the
// check. Keys of other layers are passed on unchecked.
LiveRef<CLxArtLayer> CLxArtLayer::getOrCreate(const CLxLayerKey& key)
{
    if (key.isBackground && !documentHasBackgroundLayer(key.documentId))
        throwError(Fault::NoSuchElement);
    return TElementProxy::getOrCreate(key);
}

CLxArtLayer::CLxArtLayer(const Key& key)
    : TElementProxy(kClass, key)
{
}

UnitRect CLxArtLayer::getBounds(TypeID hostKey) const
{
    CLxHostDescriptor bounds;
    CLxActionUtils().getObject(*this, hostKey, bounds);
    return UnitRect::get(hostDoublesToUnitRect(bounds.getUnitDouble('Left'), bounds.getUnitDouble('Top '),
        bounds.getUnitDouble('Rght'), bounds.getUnitDouble('Btom'), getDocumentID()));
}

// Fill and masks.

namespace {

// Both ends are allowed. The condition is negated as a whole so that NaN, for which each
// comparison is false, is refused too.
void requireWithin(double value, double maximum)
{
    if (!(value >= 0 && value <= maximum))
        throwError(
            Fault::IllegalArgument, "Number from 0 to " + VxCore::String::fromNumber(maximum) + " expected");
}

}

// The host counts from 0 to 255 and scripts in percent: 255 gives 100, and 128 gives about 50.2.
// The setter sends percent, so a value read back can differ a little from the one written.
double CLxArtLayer::getFillOpacity() const
{
    return CLxActionUtils().getInteger(*this, "fillOpacity") / 2.55;
}

void CLxArtLayer::setFillOpacity(double opacity)
{
    requireWithin(opacity, 100);
    // The range is checked before this, so a bad value leaves the layer untouched. The change
    // lasts to the end of the method and spans both the opacity and the fill opacity.
    const LayerChange change(*this);
    // The editor has no fill opacity for the background layer; its opacity, set anew, makes it a normal one.
    if (isBackgroundLayer())
        setOpacity(getOpacity());
    CLxHostDescriptor values;
    values.putUnitDouble("fillOpacity", '#Prc', opacity);
    playSet(values);
}

double CLxArtLayer::getMaskDensity(const LayerMask& mask) const
{
    // Density comes as 0 to 255 like the fill opacity, though it is sent in percent.
    return getMaskProperty(mask, mask.density).getInteger(mask.density) / 2.55;
}

void CLxArtLayer::setMaskDensity(const LayerMask& mask, double density)
{
    requireWithin(density, 100);
    setMaskProperty(mask, mask.density, '#Prc', density);
}

double CLxArtLayer::getMaskFeather(const LayerMask& mask) const
{
    return getMaskProperty(mask, mask.feather).getUnitDouble(mask.feather).value;
}

void CLxArtLayer::setMaskFeather(const LayerMask& mask, double feather)
{
    requireWithin(feather, 250);
    setMaskProperty(mask, mask.feather, '#Pxl', feather);
}

// A failed request and an answer without the key both end in the mask's own error.
CLxHostDescriptor CLxArtLayer::getMaskProperty(const LayerMask& mask, TypeID key) const
{
    std::optional<CLxHostDescriptor> answer = findProperty(key);
    if (!answer)
        throwPluginError(mask.errorWithout);
    return *std::move(answer);
}

void CLxArtLayer::setMaskProperty(const LayerMask& mask, TypeID key, TypeID unit, double value)
{
    const LayerChange change(*this);
    // Setting asks for the mask's flag and not for the value itself: a missing or false flag
    // throws before playSet.
    const auto presence = findProperty(mask.presence);
    if (!presence || !presence->getBoolean(TypeID(mask.presence)))
        throwPluginError(mask.errorWithout);
    CLxHostDescriptor values;
    values.putUnitDouble(key, unit, value);
    playSet(values);
}

// Gives nothing instead of throwing, so each caller can choose its error. The key is looked for
// even after a successful request, since callers read it from the answer without a further test.
std::optional<CLxHostDescriptor> CLxArtLayer::findProperty(TypeID key) const
{
    CLxHostDescriptor answer;
    if (getHostObjectUnchecked(referenceTo(*this, key), answer) != 0 || !answer.hasKey(key))
        return std::nullopt;
    return answer;
}

// The layer's place in the list.

void CLxArtLayer::setGrouped(bool isGrouped)
{
    // Neither event names a layer, so both rely on the change for the right one.
    const LayerChange change(*this);
    playEventNoArgs(isGrouped ? 'GrpL' : 'Ungr');
}

void CLxArtLayer::setIsBackgroundLayer(bool isBackground)
{
    // Without this, setting true on the background layer again would fail below with
    // DocumentAlreadyHasBgLayer.
    if (isBackground == isBackgroundLayer())
        return;
    // The editor makes the background layer a normal one whenever its blend mode is set.
    if (!isBackground)
        return setBlendMode(getBlendMode());

    requireFrontmostDocumentOf(*this);
    if (documentHasBackgroundLayer(getDocumentID()))
        throwPluginError(Fault::DocumentAlreadyHasBgLayer);
    // The current layer stays the current one under its new identity.
    std::optional<LayerChange> change;
    // The optional lets the change be made only when needed and still live until the method ends,
    // after rekey.
    if (!isCurrent())
        change.emplace(*this);
    CLxHostReference layer;
    layer.putIdentifier('Lyr ', m_key.layerId);
    CLxHostDescriptor arguments = argumentsFor(ClassTarget('BckL'));
    arguments.putReference('Usng', layer);
    playEvent('Mk  ', arguments);
    // This comes last because the event above still names the layer by its old ID. From here on
    // the object goes by the background key, with the flag set and the layer ID 0.
    rekey({ getDocumentID(), 0, true });
}

// Locks.

bool CLxArtLayer::isLocked(Lock lock) const
{
    // The layer's own lock is asked first, which spares the search for the set. A set counts only
    // when it is locked entirely, and then each lock of the layer reads true; without a set the
    // reference is null and must not be followed.
    if (getLock(lock))
        return true;
    const LiveRef<CLxLayerSet> layerSet = getContainingLayerSet();
    return layerSet && layerSet->getAllLocked();
}

// Text cannot be painted on, so its pixels count as locked and stay so.
bool CLxArtLayer::getPixelsLocked() const
{
    return isTextLayer() || isLocked(Lock::Pixels);
}

bool CLxArtLayer::getTransparentPixelsLocked() const
{
    return isTextLayer() || isLocked(Lock::TransparentPixels);
}

void CLxArtLayer::setPixelsLocked(bool isLocked)
{
    setPixelLock(Lock::Pixels, isLocked);
}

void CLxArtLayer::setTransparentPixelsLocked(bool isLocked)
{
    setPixelLock(Lock::TransparentPixels, isLocked);
}

// Text layers refuse true as well as false, so even a request that matches what the getters say
// throws. The position lock does not pass through here.
void CLxArtLayer::setPixelLock(Lock lock, bool isLocked)
{
    if (isTextLayer())
        throwPluginError(Fault::CannotUnlockPixelsOnTextLayers);
    setLock(lock, isLocked);
}
