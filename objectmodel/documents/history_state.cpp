/*
 * Makes one history state readable from a script: its name, its index, its document and whether it
 * is a snapshot. A state is known by its own ID together with that of its document, but the
 * reference sent to the editor holds the state's ID alone. Each getter that asks the editor
 * therefore calls requireFrontmostDocumentOf first.
 */
#include "objectmodel/documents/history_state.h"

#include "exposure/property_binding.h"
#include "hostactions/active_document.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/documents/history_states.h"

using namespace Plexa;
using State = CLxHistoryState;

namespace {

constexpr PropertyRow<CLxHistoryState> kProperties[] = {
    { property("name", 'pnam', Kind::ReadOnly, 'utxt'), reading<&State::getName> },
    { property("snapshot", 'HSht', Kind::ReadOnly, 'bool'), reading<&State::isSnapshot> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').notInTerminology(),
        reading<lookupDocumentOfTarget> },
    { kIndexMember, reading<&State::getIndex> },
};
const TScriptClass<State> kClass(
    { "HistoryState", "A state of the document to which the user can go back" }, kProperties, kUsualMembers);

}

CLxHistoryState::CLxHistoryState(const Key& key)
    : TElementProxy(kClass, key)
{
}

void CLxHistoryState::addTarget(CLxHostReference& reference) const
{
    // The document's ID from the key is not added, so the reference is resolved in the document
    // that is active.
    reference.putIdentifier('HstS', m_key.stateID);
}

VxCore::String CLxHistoryState::getName() const
{
    requireFrontmostDocumentOf(*this);
    return CLxActionUtils().getString(*this, 'Nm  ');
}

bool CLxHistoryState::isSnapshot() const
{
    requireFrontmostDocumentOf(*this);
    // A snapshot is a state whose 'Auto' flag is false, hence the negation.
    return !CLxActionUtils().getBoolean(*this, 'Auto');
}

// The index counts from 0 and is found by comparing IDs, with one request per state passed. A
// state that has dropped out of the history matches nothing and ends in NoSuchElement.
int32_t CLxHistoryState::getIndex() const
{
    requireFrontmostDocumentOf(*this);
    const uint32_t count = countHistoryStates();
    for (uint32_t position = 0; position < count; ++position) {
        if (getHistoryStateID(position) == m_key.stateID)
            return static_cast<int32_t>(position);
    }
    throwError(Fault::NoSuchElement);
}
