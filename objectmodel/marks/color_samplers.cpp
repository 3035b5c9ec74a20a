/*
 * Gives scripts the color samplers of one document as a collection. Counting and the bounds check
 * rest on the document's mark list, and elements are proxies looked up by position and document
 * ID. add() and removeAll() play events, so they ask for the document to be frontmost first.
 */
#include "objectmodel/marks/color_samplers.h"

#include "exposure/method_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/marks/color_sampler.h"

using namespace Plexa;

namespace {

constexpr ParameterDescription kAdd[] = { parameter("Position", 'Orgn', 'UPt ') };
constexpr MethodRow<CLxColorSamplers> kMethods[] = {
    { method("add", 'CSS0', kAdd).returns('obj ', 'CSS0'), bind<&CLxColorSamplers::add> },
    { method("removeAll", 'RAEl'), bind<&CLxColorSamplers::removeAll> },
};
const TScriptClass<CLxColorSamplers> kClass({ "ColorSamplers", "The color samplers of a document" }, kMethods,
    kNamelessCollectionMembers<'CSS0', 'docu'>);

}

LiveRef<CLxColorSamplers> CLxColorSamplers::create(CLxDocument& document)
{
    return newProxy<CLxColorSamplers>(document);
}

CLxColorSamplers::CLxColorSamplers(CLxDocument& document)
    : LiveCollectionBase(kClass)
    , m_documentID(document.getDocumentID())
{
    setParent(&document);
}

uint32_t CLxColorSamplers::getCount()
{
    return countMarks(m_documentID, kColorSamplerList);
}

LiveRef<VxCore::LiveObject> CLxColorSamplers::getElement(uint32_t position)
{
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    // The key takes the position before the document ID. Both are uint32_t, so a swap would
    // compile.
    return CLxColorSampler::getOrCreate({ position, m_documentID });
}

LiveRef<CLxColorSampler> CLxColorSamplers::add(const UnitPoint& position)
{
    requireFrontmostDocument(m_documentID);
    CLxHostDescriptor arguments = argumentsFor(ClassTarget('ClSm'));
    arguments.putObject('Pstn', 'Pnt ', describePlace(position, m_documentID));
    // addMark() answers the count from before the event, which is the new sampler's position: with
    // 2 samplers present, the new one is at 2.
    return CLxColorSampler::getOrCreate(
        { addMark(m_documentID, kColorSamplerList, 'Mk  ', arguments), m_documentID });
}

void CLxColorSamplers::removeAll()
{
    requireFrontmostDocument(m_documentID);
    // Goes from the end so that the positions still to be removed do not shift: 3 samplers go as
    // 2, 1, 0.
    for (uint32_t left = getCount(); left > 0; --left)
        CLxColorSampler::getOrCreate({ left - 1, m_documentID })->remove();
}
