#pragma once

#include "exposure/collection_base.h"

class CLxDocument;
class CLxHistoryState;

// Of the active document.
uint32_t countHistoryStates();
uint32_t getHistoryStateID(uint32_t position);

// The history of a document, from its earliest state on. Everything asks for the document to be active.
class CLxHistoryStates : public Plexa::LiveCollectionBase
{
public:
    static constexpr ClassNumber kClassNumber = 25030;
    static constexpr FourCharID classID = 'cHsC';

    static LiveRef<CLxHistoryStates> create(CLxDocument& document);
    explicit CLxHistoryStates(CLxDocument& document);

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;
    LiveRef<VxCore::LiveObject> getByName(const VxCore::String& name) override;

    // The state that the document is in, and the one that the history brush paints with. Error 1302 when
    // there is none.
    LiveRef<CLxHistoryState> getCurrentState();
    LiveRef<CLxHistoryState> getBrushSource();

private:
    template <class Predicate> LiveRef<CLxHistoryState> findState(Predicate isMeant) const;

    uint32_t m_documentID;
};
