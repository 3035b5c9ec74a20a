/*
 * Lets scripts read, change and apply the layer comps of a document. A comp object holds the IDs
 * of its document and comp, and getCompDescriptor looks the comp up by them in the document's list
 * of marks each time. Property writers fetch that descriptor, alter one value and send the whole
 * back through setCompDescriptor. The look-up also remembers where the comp was found, and
 * setCompDescriptor relies on that place, so a look-up has to come first.
 */
#include "objectmodel/layers/layer_comp.h"

#include "exposure/property_binding.h"
#include "framework/core/values/find_near.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/marks/marks.h"

using namespace Plexa;
using VxCore::String;
using VxCore::Variant;
using Comp = CLxLayerComp;

namespace {

// The editor takes a comp as a whole only.
template <auto put, class Value> void change(Comp& comp, TypeID key, const Value& value)
{
    // Besides the values that must not be lost, this call brings the remembered place up to date
    // for setCompDescriptor.
    CLxHostDescriptor descriptor = comp.getCompDescriptor();
    (descriptor.*put)(key, value);
    comp.setCompDescriptor(descriptor);
}

void readName(Comp& comp, Variant& value)
{
    value = comp.getCompDescriptor().getString('Ttl ');
}

void writeName(Comp& comp, const Variant& value)
{
    change<&CLxHostDescriptor::putString>(comp, 'Ttl ', StringArg(value).value());
}

void readComment(Comp& comp, Variant& value)
{
    const CLxHostDescriptor descriptor = comp.getCompDescriptor();
    // A comp without a comment reads as null, not as an empty string.
    if (descriptor.hasKey("comment"))
        value = descriptor.getString("comment");
    else
        value = nullptr;
}

void writeComment(Comp& comp, const Variant& value)
{
    // A change that leaves the comment out would keep it.
    change<&CLxHostDescriptor::putString>(comp, "comment", value.isMissing() ? String() : value.toString());
}

// What a comp keeps of the layers.
constexpr char kAppearance[] = "useAppearance", kPosition[] = "usePosition", kVisibility[] = "useVisibility";

// The key is a template argument, so one function serves three properties. This needs arrays with
// static storage like those above; a string literal cannot be passed here.
template <const char* key> void readFlag(Comp& comp, Variant& value)
{
    value = comp.getCompDescriptor().getBoolean(key);
}

template <const char* key> void writeFlag(Comp& comp, const Variant& value)
{
    change<&CLxHostDescriptor::putBoolean>(comp, key, BoolArg(value).value());
}

constexpr PropertyRow<Comp> kProperties[] = {
    { property("name", 'pnam', Kind::ReadWrite, 'utxt'), readName, writeName },
    { property("comment", 'LC02', Kind::ReadWrite, '****'), readComment, writeComment },
    { property("appearance", 'LC03', Kind::ReadWrite, 'bool'), readFlag<kAppearance>,
        writeFlag<kAppearance> },
    { property("position", 'Orgn', Kind::ReadWrite, 'bool'), readFlag<kPosition>, writeFlag<kPosition> },
    { property("visibility", 'LC05', Kind::ReadWrite, 'bool'), readFlag<kVisibility>,
        writeFlag<kVisibility> },
    { property("selected", 'LC06', Kind::ReadOnly, 'bool'),
        [](Comp& comp, Variant& value) { value = comp.getCompDescriptor().getBoolean('fsel'); } },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').names("container"),
        reading<lookupDocumentOfTarget> },
    { kIndexMember, reading<&Comp::getIndex> },
};
constexpr MethodRow<Comp> kMethods[] = {
    { method("apply", 'PG01'), bind<&Comp::apply> },
    { method("recapture", 'PG02'), bind<&Comp::recapture> },
    { method("resetFromComp", 'PG62')
            .names("reset from comp")
            .help("brings the document back to the comp, as apply does; recapture changes the comp"),
        bind<&Comp::resetFromComp> },
    { method("remove", 'delo').names(nullptr, "Delete"), bind<&Comp::remove> },
};
const TScriptClass<Comp> kClass(
    { "LayerComp", "A snapshot of which layers are visible, where they are and how they look" }, kProperties,
    kMethods, kUsualMembers);

}

CLxLayerComp::CLxLayerComp(const Key& key)
    : TElementProxy(kClass, key)
{
}

void CLxLayerComp::addTarget(CLxHostReference& reference) const
{
    // Names the document's list of comps, not this comp; events aimed at the comp itself use
    // compWithID.
    reference.putPropertyKey(kCompList);
    reference.putIdentifier('Dcmn', m_key.documentID);
}

CLxHostDescriptor CLxLayerComp::getCompDescriptor() const
{
    // Counted at each look-up, because comps may have been added or removed since the last one.
    const std::size_t count = countMarks(m_key.documentID, kCompList);
    const auto at = [&](std::size_t placeFromEnd) {
        // Places count from the end: of 5 comps, place 0 is position 4 and place 1 is position 3.
        // Comps added in front of this one leave its place unchanged.
        return getMark({ static_cast<uint32_t>(count - 1 - placeFromEnd), m_key.documentID }, kCompList);
    };
    const auto isThere = [&](std::size_t placeFromEnd) {
        return static_cast<uint32_t>(at(placeFromEnd).getInteger('Idnt')) == m_key.compID;
    };
    // The search starts from the remembered place, so a comp that has not moved is found quickly.
    // A result equal to the count means that no mark has this ID.
    const std::size_t found = Zalmo::findNear(m_placeFromEnd, count, isThere);
    if (found == count)
        throwError(Fault::NoSuchElement);
    // Kept as the start of the next search and for setCompDescriptor.
    m_placeFromEnd = found;
    return at(found);
}

int32_t CLxLayerComp::getIndex() const
{
    // The editor counts from 1 and scripts from 0, so 'ItmI' 3 becomes index 2.
    return getCompDescriptor().getInteger('ItmI') - 1;
}

// Changes.

void playCompEvent(uint32_t documentID, TypeID event, const CLxHostDescriptor& arguments)
{
    // The comp's document need not be the active one: stepInto receives both IDs, and the event is
    // played inside its callback.
    stepInto(documentID, getActiveDocumentID(), [&] { playEvent(event, arguments); });
}

namespace {

CLxHostReference compWithID(uint32_t id)
{
    CLxHostReference comp;
    comp.putIdentifier("compsClass", id);
    return comp;
}

}

void CLxLayerComp::setCompDescriptor(const CLxHostDescriptor& comp)
{
    CLxHostDescriptor arguments = argumentsFor(compWithID(m_key.compID));
    arguments.putObject('T   ', "compsClass", comp);
    // Turns the place from the end back into a position: with 5 comps and place 1 it is 3. An
    // outdated place would name another comp's mark, although the event itself goes by ID.
    const auto position = static_cast<uint32_t>(countMarks(m_key.documentID, kCompList) - 1 - m_placeFromEnd);
    changeMark({ position, m_key.documentID }, kCompList,
        [&] { playCompEvent(m_key.documentID, 'setd', arguments); });
}

// Needs no look-up beforehand, since the event names the comp by ID and not by position.
void CLxLayerComp::playAtComp(TypeID event)
{
    playCompEvent(m_key.documentID, event, argumentsFor(compWithID(m_key.compID)));
}

void CLxLayerComp::apply()
{
    playAtComp("applyComp");
}

void CLxLayerComp::recapture()
{
    playAtComp("recapture");
}

void CLxLayerComp::resetFromComp()
{
    playCompEvent(m_key.documentID, "resetFromComp", {});
}

void CLxLayerComp::remove()
{
    // Called only for its error: a comp that is already gone gives NoSuchElement here, before any
    // delete event is played.
    getCompDescriptor();
    playAtComp('Dlt ');
}
