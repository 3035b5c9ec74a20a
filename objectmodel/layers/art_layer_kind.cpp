/*
 * Works out the kind of an art layer by probing the properties the editor reports for it, and
 * turns a normal layer into a text layer or back. getKind asks afresh at each call and keeps
 * nothing. setKind compares the wanted kind with that answer and hands over to becomeText or to
 * rasterize. becomeText notes the layer's place, plays a make event and rekeys this object to the
 * layer now at that place, so that a script holding the object goes on with the text layer.
 */
#include "exposure/script_enums.h"
#include "hostactions/active_document.h"
#include "hostactions/event_count.h"
#include "hostactions/events.h"
#include "hostactions/host_list.h"
#include "hostactions/layer_changes.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/layer_change.h"
#include "objectmodel/text/text_item.h"

namespace {

// Pairs a kind with the class of the first object in the layer's 'Adjs' list: a first object of
// class 'Lvls' makes the layer LEVELS.
constexpr HostEnumValue kAdjustments[] = {
    { LayerKind::SOLIDFILL, "solidColorLayer" },
    { LayerKind::GRADIENTFILL, "gradientLayer" },
    { LayerKind::PATTERNFILL, "patternLayer" },
    { LayerKind::LEVELS, 'Lvls' },
    { LayerKind::CURVES, 'Crvs' },
    { LayerKind::COLORBALANCE, 'ClrB' },
    { LayerKind::BRIGHTNESSCONTRAST, 'BrgC' },
    { LayerKind::HUESATURATION, 'HStr' },
    { LayerKind::SELECTIVECOLOR, 'SlcC' },
    { LayerKind::CHANNELMIXER, 'ChnM' },
    { LayerKind::GRADIENTMAP, 'GdMp' },
    { LayerKind::INVERSION, 'Invr' },
    { LayerKind::THRESHOLD, 'Thrs' },
    { LayerKind::POSTERIZE, 'Pstr' },
    { LayerKind::PHOTOFILTER, "photoFilter" },
    { LayerKind::EXPOSURE, 'Exps' },
    { LayerKind::BLACKANDWHITE, 'BanW' },
    { LayerKind::VIBRANCE, "vibrance" },
    { LayerKind::COLORLOOKUP, "colorLookup" },
};

// Layers with one of these properties are of the kind.
constexpr HostEnumValue kSpecialLayers[] = {
    { LayerKind::SMARTOBJECT, "smartObject" },
    { LayerKind::LAYER3D, "layer3D" },
    { LayerKind::VIDEO, "videoLayer" },
};

}

LayerKind CLxArtLayer::getKind() const
{
    // Decided from the key alone, without a question to the editor.
    if (isBackgroundLayer())
        return LayerKind::NORMAL;
    // Having 'Adjs' settles the matter: an empty list gives NORMAL, and the text and special tests
    // below are not reached.
    if (const auto answer = findProperty('Adjs')) {
        CLxHostList adjustments;
        answer->getList('Adjs', adjustments);
        if (adjustments.getCount() == 0)
            return LayerKind::NORMAL;
        CLxHostDescriptor settings;
        // The class that getObject returns is what counts; the settings it fills in are dropped.
        return LayerKind(fromHostValue(kAdjustments, adjustments.getObject(0, settings)));
    }
    if (isTextLayer())
        return LayerKind::TEXT;
    // The first property found wins, so the order of the table matters. Presence is enough, and
    // the value is not read.
    for (const HostEnumValue& special : kSpecialLayers) {
        if (findProperty(toTypeID(special.id)))
            return LayerKind(special.number);
    }
    return LayerKind::NORMAL;
}

bool CLxArtLayer::isTextLayer() const
{
    if (isBackgroundLayer())
        return false;
    const auto answer = findProperty('Txt ');
    CLxHostDescriptor text;
    // Having 'Txt ' is not enough: the object in it must be of class 'TxLr'.
    return answer && answer->getObject('Txt ', text) == 'TxLr';
}

LiveRef<CLxTextItem> CLxArtLayer::getTextItem() const
{
    if (!isTextLayer())
        throwPluginError(Fault::LayerNotTextLayer);
    return CLxTextItem::getOrCreate(m_key);
}

void CLxArtLayer::setKind(LayerKind kind)
{
    // Comes before the comparison, so even setting the present kind fails for a document that is
    // not in front.
    requireFrontmostDocumentOf(*this);
    const LayerKind former = getKind();
    // Any kind may be set to itself, such as LEVELS on a levels layer, although no other change to
    // or from LEVELS is possible.
    if (kind == former)
        return;
    if (former == LayerKind::NORMAL && kind == LayerKind::TEXT)
        becomeText();
    else if (former == LayerKind::TEXT && kind == LayerKind::NORMAL)
        rasterize(RasterizeType::TEXTCONTENTS);
    else
        throwPluginError(Fault::CanOnlyChangeBetweenNormalAndTextLayer);
}

namespace {

// One space in black at a tenth of the document's size.
CLxHostDescriptor emptyText()
{
    CLxHostDescriptor position;
    position.putUnitDouble('Hrzn', '#Prc', 10);
    position.putUnitDouble('Vrtc', '#Prc', 10);

    CLxHostDescriptor pointText;
    pointText.putEnumerated('TEXT', 'TEXT', 'Pnt ');
    CLxHostList shapes;
    shapes.putObject("textShape", pointText);

    CLxHostDescriptor black;
    for (const HostID part : { 'Rd  ', 'Grn ', 'Bl  ' })
        black.putDouble(part, 0);
    CLxHostDescriptor style;
    style.putObject('Clr ', 'RGBC', black);
    style.putBoolean('Fl  ', true);
    style.putBoolean('Strk', false);
    CLxHostDescriptor range;
    // The range from 0 to 1 covers the single space put under 'Txt ' below; a longer text needs a
    // larger end.
    range.putInteger('From', 0);
    range.putInteger('T   ', 1);
    range.putObject('TxtS', 'TxtS', style);
    CLxHostList ranges;
    ranges.putObject('Txtt', range);

    CLxHostDescriptor text;
    text.putString('Txt ', " ");
    text.putObject('TxtC', 'Pnt ', position);
    text.putEnumerated('Ornt', 'Ornt', 'Hrzn');
    text.putEnumerated('AntA', 'Annt', 'AnCr');
    text.putEnumerated("textGridding", "textGridding", 'None');
    text.putList("textShape", shapes);
    text.putList('Txtt', ranges);
    text.putList("paragraphStyleRange", {});
    return text;
}

}

void CLxArtLayer::becomeText()
{
    // getKind calls the background layer NORMAL, so setKind lets it through to here.
    if (isBackgroundLayer())
        throwPluginError(Fault::BgLayerCannotContainText);
    // The current layer stays the current one under its new identity.
    std::optional<LayerChange> change;
    if (!isCurrent())
        change.emplace(*this);

    // Read before the event, since the ID may change while the place does not. With 'ItmI' 3 the
    // place is 2 in a document with a background layer and 3 in one without.
    const uint32_t documentID = getDocumentID();
    const LayerAtIndex place(
        CLxActionUtils().getInteger(*this, 'ItmI') - documentHasBackgroundLayer(documentID), documentID);
    CLxHostDescriptor arguments = argumentsFor(ClassTarget('TxLr'));
    arguments.putObject('Usng', 'TxLr', emptyText());
    // The former ID is reported as replaced when at most one event ended meanwhile. This must
    // precede rekey, as m_key still holds the former ID.
    const uint32_t ended = EventCount::get().getEnded();
    playEvent('Mk  ', arguments);
    if (EventCount::get().getEnded() - ended <= 1)
        layerChanges().setReplaced(m_key.layerId);

    // isTextLayer asks by the key, so the new key has to be in place first.
    rekey({ documentID, place.readID() });
    if (isTextLayer())
        return;
    // The editor did not convert the layer but put a new one above it.
    playEvent('Dlt ', argumentsFor(CurrentTarget('Lyr ')));
    throwPluginError(Fault::LayerCannotBeConvertedToText);
}
