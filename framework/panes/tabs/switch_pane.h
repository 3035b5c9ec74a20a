#pragma once

#include "framework/panes/tabs/case_pane.h"

namespace Zalmo {

// Shows one of its pages at a time. Its other children are no pages and stay as they are.
//
// Pages are known by their ids, and counted from 1 in the order of the children; 0 and the null id are none.
class CSwitchPane : public CPane
{
public:
    CSwitchPane(CView& parent, const ViewParameters& parameters, CObjID caseId = {});
    CSwitchPane(CView& parent, const CBuildContext& context);

    CObjID getCaseId() const { return m_caseId; }
    void setCaseId(CObjID id);
    uint32_t getCaseIndex() const { return indexOfCase(m_caseId); }
    void setCaseIndex(uint32_t index);
    CCasePane* getCurrentCase() const { return findCase(m_caseId); }

    uint32_t countCases() const { return static_cast<uint32_t>(getCases().size()); }
    CCasePane* findCase(CObjID id) const { return caseAtPosition(positionOf(id)); }
    CCasePane* caseAt(uint32_t index) const { return caseAtPosition(index ? indexToPosition(index) : 0); }
    CCasePane* caseAtPosition(uint32_t position) const;
    uint32_t indexOfCase(CObjID id) const;
    CObjID getCaseIdAt(uint32_t index) const;

    // The pages that were made meanwhile are shown or hidden.
    void initialize() override;
    // A page that goes is no longer the chosen one.
    bool handleCommand(const CCommandMessage& message) override;

protected:
    // For classes that count their pages in another order than that of the children.
    virtual uint32_t positionToIndex(uint32_t position) const { return position; }
    virtual uint32_t indexToPosition(uint32_t index) const { return index; }

    std::vector<CCasePane*> getCases() const;
    virtual void caseRemoved() { }

private:
    uint32_t positionOf(CObjID id) const;
    template <class IsChosen> void showCases(CObjID id, IsChosen isChosen);

    CObjID m_caseId;
    uint32_t m_changeCount = 0;
};

}
