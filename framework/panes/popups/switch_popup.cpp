/*
 * Keeps a list of titles and the pages of a switch pane in step, both ways. A choice by the user
 * goes to the pane in valueChanged; a change made by the program goes to the pane first and is
 * then read back from it. The pane is looked up by its id at each use, so no pointer can outlive
 * it.
 */
#include "framework/panes/popups/switch_popup.h"

#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CSwitchPopup> builder("CSwitchPopup");

}

CSwitchPopup::CSwitchPopup(CView& parent, const CBuildContext& context)
    : CRadioPopup(parent, context)
    , m_switchId(context.getObjIDOr("switch_id", {}))
{
}

CSwitchPane* CSwitchPopup::findSwitchPane() const
{
    const CWindow* window = getWindow();
    return window && m_switchId
        ? dynamic_cast<CSwitchPane*>(window->findChildById(m_switchId, Search::AllLevels))
        : nullptr;
}

void CSwitchPopup::setSwitchCaseId(CObjID id)
{
    if (CSwitchPane* pages = findSwitchPane())
        pages->setCaseId(id);
    syncToSwitchPane();
}

void CSwitchPopup::setSwitchCaseIndex(uint32_t index)
{
    if (CSwitchPane* pages = findSwitchPane())
        pages->setCaseIndex(index);
    syncToSwitchPane();
}

void CSwitchPopup::syncToSwitchPane()
{
    const CSwitchPane* pages = findSwitchPane();
    // Sends no message, so this does not lead back into valueChanged.
    setValue(pages ? pages->getCaseIndex() : 0, Paint::Later);
}

void CSwitchPopup::loadCases()
{
    removeAllItems(Paint::Later);
    const CSwitchPane* pages = findSwitchPane();
    for (uint32_t index = 1; pages && index <= pages->countCases(); ++index) {
        const CCasePane* page = pages->caseAt(index);
        // A missing page still gets an item, without a title, so that item numbers and page
        // indexes stay equal.
        appendItem({ .title = page ? page->getCaseText() : CStr() }, Paint::Later);
    }
}

// All panes are there now, wherever the pages stand.
void CSwitchPopup::initialize()
{
    CRadioPopup::initialize();
    loadCases();
    syncToSwitchPane();
}

void CSwitchPopup::valueChanged(uint32_t before)
{
    if (getValue() == before)
        return;
    // Showing another page can run code that deletes this popup.
    const AliveGuard self(*this);
    if (CSwitchPane* pages = findSwitchPane())
        pages->setCaseIndex(getValue());
    if (self)
        CRadioPopup::valueChanged(before);
}

}
