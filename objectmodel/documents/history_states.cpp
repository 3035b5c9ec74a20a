/*
 * Lists the history states of one document and finds single ones by position, name or flag. The
 * free functions and StateAt work on whichever document is active, so the collection's methods
 * call requireFrontmostDocument with the stored ID before using them. Each state found becomes a
 * CLxHistoryState keyed by its state ID and that document ID.
 */
#include "objectmodel/documents/history_states.h"

#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/documents/history_state.h"

using namespace Plexa;

namespace {

const TScriptClass<CLxHistoryStates> kClass(
    { "HistoryStates", "The history states of a document" }, kCollectionMembers<'cHst', 'docu'>);

}

namespace {

// The editor counts from 1 on.
class StateAt : public CLxTargetGenerator
{
public:
    explicit StateAt(uint32_t position)
        : m_position(position)
    {
    }
    // Position 0 becomes index 1; callers on this side count from 0 throughout.
    void addTarget(CLxHostReference& reference) const override { reference.putIndex('HstS', m_position + 1); }

private:
    uint32_t m_position;
};

}

uint32_t countHistoryStates()
{
    // The total is a property read from the current state, not from the document.
    return static_cast<uint32_t>(CLxActionUtils().getInteger(CurrentTarget('HstS'), 'Cnt '));
}

uint32_t getHistoryStateID(uint32_t position)
{
    return static_cast<uint32_t>(CLxActionUtils().getInteger(StateAt(position), 'Idnt'));
}

LiveRef<CLxHistoryStates> CLxHistoryStates::create(CLxDocument& document)
{
    return newProxy<CLxHistoryStates>(document);
}

CLxHistoryStates::CLxHistoryStates(CLxDocument& document)
    : LiveCollectionBase(kClass, ElementNames::Yes)
    , m_documentID(document.getDocumentID())
{
    // The ID is copied into m_documentID above, so later requests need not go through the parent.
    setParent(&document);
}

uint32_t CLxHistoryStates::getCount()
{
    requireFrontmostDocument(m_documentID);
    return countHistoryStates();
}

LiveRef<VxCore::LiveObject> CLxHistoryStates::getElement(uint32_t position)
{
    // getCount also makes the demand for the active document, so it has to run before
    // getHistoryStateID.
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    return CLxHistoryState::getOrCreate({ getHistoryStateID(position), m_documentID });
}

// Fetches each state's whole descriptor with one request, so the predicate can test any property
// and the ID is at hand without asking again. The first match from the earliest state on is
// returned, which decides between states of equal name. With no match it throws, so callers never
// get an empty reference.
template <class Predicate> LiveRef<CLxHistoryState> CLxHistoryStates::findState(Predicate isMeant) const
{
    requireFrontmostDocument(m_documentID);
    const uint32_t count = countHistoryStates();
    for (uint32_t position = 0; position < count; ++position) {
        // Declared inside the loop so that each state starts from an empty descriptor.
        CLxHostDescriptor state;
        getHostObject(referenceTo(StateAt(position)), state);
        if (isMeant(state))
            return CLxHistoryState::getOrCreate(
                { static_cast<uint32_t>(state.getInteger('Idnt')), m_documentID });
    }
    throwError(Fault::NoSuchElement);
}

LiveRef<VxCore::LiveObject> CLxHistoryStates::getByName(const VxCore::String& name)
{
    return findState([&](const CLxHostDescriptor& state) { return state.getString('Nm  ') == name; });
}

LiveRef<CLxHistoryState> CLxHistoryStates::getCurrentState()
{
    return findState([](const CLxHostDescriptor& state) { return state.getBoolean('CrnH'); });
}

LiveRef<CLxHistoryState> CLxHistoryStates::getBrushSource()
{
    return findState([](const CLxHostDescriptor& state) { return state.getBoolean('HstB'); });
}
