/*
 * Lets scripts look at one state of a document's history, known by a key of document ID and state
 * ID. Objects come from getOrCreate(), which asks the registry, and the destructor has the
 * registry forget them. getProperty() leads member IDs to the getters, and those that ask the
 * editor need the document to be in front.
 */
#include "objectmodel/history_state.h"

#include "exposure/class_dictionary.h"
#include "hostactions/active_document.h"
#include "objectmodel/document.h"
#include "objectmodel/history_states.h"
#include "objectmodel/instance_registry.h"

using namespace Plexa;
using State = CLxHistoryState;

static constexpr MemberDescription kMembers[] = {
    property("name", 'pnam', Kind::ReadOnly, 'utxt'),
    property("snapshot", 'HSht', Kind::ReadOnly, 'bool'),
    property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').available(2, 1, 1),
    kIndexMember,
    kTypenameMember,
    kApplicationMember,
    kBestTypeMember,
    kDefaultTypeMember,
    kClassMember,
};
static constexpr ClassDescription kDescription = { "HistoryState", State::classID, State::kClassNumber,
    kMembers };
static const ClassEntry kEntry(kDescription);

LiveRef<State> CLxHistoryState::getOrCreate(const Key& key)
{
    return InstanceRegistry<State>::instance().getOrCreate(key);
}

CLxHistoryState::CLxHistoryState(const Key& key)
    : TProxyBase(kDescription)
    , m_key(key)
{
    setObjectID(classID);
}

CLxHistoryState::~CLxHistoryState()
{
    InstanceRegistry<State>::instance().forget(m_key, this);
}

void* CLxHistoryState::castTo(ClassNumber number)
{
    return number == kClassNumber ? this : nullptr;
}

bool CLxHistoryState::getProperty(FourCharID id, VxCore::Variant& value)
{
    switch (id) {
    case 'pnam':
        value = getName();
        return true;
    case 'HSht':
        value = isSnapshot();
        return true;
    // Taken from the key alone, with no check that the document is in front.
    case 'ctnr':
        value = CLxDocument::getOrCreate(m_key.documentID);
        return true;
    case 'pidx':
        value = getIndex();
        return true;
    default:
        return false;
    }
}

// Names the state by its ID with no document beside it, so the getters that use this reference
// first check which document is in front.
void CLxHistoryState::addTarget(CLxHostReference& reference) const
{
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
    // 'Auto' is the opposite of what scripts ask for: false there means a snapshot.
    return !CLxActionUtils().getBoolean(*this, 'Auto');
}

int32_t CLxHistoryState::getIndex() const
{
    requireFrontmostDocumentOf(*this);
    const uint32_t count = countHistoryStates();
    // Positions start at 0, so an ID found at the third one gives 2. A state that is no longer in
    // the history ends the loop and raises 1302.
    for (uint32_t position = 0; position < count; ++position) {
        if (getHistoryStateID(position) == m_key.stateID)
            return int32_t(position);
    }
    throwError(1302);
}
