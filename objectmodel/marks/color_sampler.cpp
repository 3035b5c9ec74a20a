/*
 * Shows scripts one color sampler, reading its place and colour from the document's list of marks
 * and changing it by playing events. The key is a position and a document ID, so a held object
 * follows whatever sampler stands at that position. Reading goes through getMark() by document ID,
 * while move() and remove() name the sampler by its index alone and therefore first ask for the
 * document to be frontmost.
 */
#include "objectmodel/marks/color_sampler.h"

#include "exposure/property_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/units.h"
#include "objectmodel/colors/solid_color.h"
#include "objectmodel/documents/document.h"

using namespace Plexa;
using Sampler = CLxColorSampler;

namespace {

constexpr PropertyRow<Sampler> kProperties[] = {
    { property("position", 'Orgn', Kind::ReadOnly, 'UPt '), reading<&Sampler::getPosition> },
    { property("color", 'pCCC', Kind::ReadOnly, 'obj ', 'Cvlu'), reading<&Sampler::getColor> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').names("container"),
        reading<lookupDocumentOfTarget> },
    { kIndexMember, reading<&Sampler::getIndex> },
    { property("", 'CSS2', Kind::ReadOnly, 'obj ', 'Cvlu').names("color sampler color").onlyInTerminology() },
};
constexpr ParameterDescription kMove[] = { parameter("Position", 'Orgn', 'UPt ') };
constexpr MethodRow<Sampler> kMethods[] = {
    { method("move", 'CSS5', kMove), bind<&Sampler::move> },
    { method("remove", 'delo').names(nullptr, "Delete"), bind<&Sampler::remove> },
};
const TScriptClass<Sampler> kClass(
    { "ColorSampler", "A point of a document whose color is watched" }, kProperties, kMethods, kUsualMembers);

}

namespace {

class SamplerAt : public CLxTargetGenerator
{
public:
    // Takes the position as the key has it, from 0: position 2 is sent as index 3.
    explicit SamplerAt(uint32_t position)
        : m_position(position)
    {
    }
    // The editor looks in the active document, and counts from 1.
    void addTarget(CLxHostReference& reference) const override { reference.putIndex('ClSm', m_position + 1); }

private:
    uint32_t m_position;
};

}

CLxColorSampler::CLxColorSampler(const Key& key)
    : TElementProxy(kClass, key)
{
}

UnitPoint CLxColorSampler::getPosition() const
{
    CLxHostDescriptor place;
    getMark(m_key, kColorSamplerList).getObject('Pstn', place);
    return UnitPoint::get(
        hostDoublesToUnitPoint(place.getUnitDouble('Hrzn'), place.getUnitDouble('Vrtc'), getDocumentID()));
}

LiveRef<CLxSolidColor> CLxColorSampler::getColor()
{
    CLxHostDescriptor components;
    // getObject() answers the class of the nested descriptor besides filling it, and
    // createSolidColorFromDescriptor() takes both to build the colour.
    const HostID colorClass = getMark(m_key, kColorSamplerList).getObject('Clr ', components);
    LiveRef<CLxSolidColor> color = createSolidColorFromDescriptor(components, colorClass);
    attachAutostore(*this, *color, 'pCCC');
    return color;
}

void CLxColorSampler::move(const UnitPoint& position)
{
    // Must come before the event, since the reference built below names no document.
    requireFrontmostDocumentOf(*this);
    CLxHostDescriptor arguments = argumentsFor(SamplerAt(m_key.position));
    arguments.putObject('T   ', 'Pnt ', describePlace(position, getDocumentID()));
    // The event runs inside changeMark() so that this position is noted as changed and the next
    // getMark() for it reads the list again.
    changeMark(m_key, kColorSamplerList, [&] { playEvent('move', arguments); });
}

void CLxColorSampler::remove()
{
    requireFrontmostDocumentOf(*this);
    removeMark(m_key, kColorSamplerList, 'Dlt ', argumentsFor(SamplerAt(m_key.position)));
}
