#include "framework/panes/tabs/switch_pane.h"

#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CSwitchPane> builder("CSwitchPane");

}

CSwitchPane::CSwitchPane(CView& parent, const ViewParameters& parameters, CObjID caseId)
    : CPane(parent, parameters.with(kView_Target))
    , m_caseId(caseId)
{
}

CSwitchPane::CSwitchPane(CView& parent, const CBuildContext& context)
    : CPane(parent, context, readViewParameters(context, &parent).with(kView_Target))
    , m_caseId(context.getObjIDOr("case_id", {}))
{
}

void CSwitchPane::initialize()
{
    CPane::initialize();
    setCaseId(m_caseId);
}

// The pages.

std::vector<CCasePane*> CSwitchPane::getCases() const
{
    std::vector<CCasePane*> cases;
    for (uint32_t index = 0; index < getChildCount(); ++index)
        if (auto* page = dynamic_cast<CCasePane*>(getChildAt(index)))
            cases.push_back(page);
    return cases;
}

CCasePane* CSwitchPane::caseAtPosition(uint32_t position) const
{
    const std::vector<CCasePane*> cases = getCases();
    return position > 0 && position <= cases.size() ? cases[position - 1] : nullptr;
}

uint32_t CSwitchPane::positionOf(CObjID id) const
{
    const std::vector<CCasePane*> cases = getCases();
    const auto found = std::ranges::find(cases, id, [](const CCasePane* page) { return page->getID(); });
    return id && found != cases.end() ? static_cast<uint32_t>(found - cases.begin()) + 1 : 0;
}

uint32_t CSwitchPane::indexOfCase(CObjID id) const
{
    const uint32_t position = positionOf(id);
    return position ? positionToIndex(position) : 0;
}

CObjID CSwitchPane::getCaseIdAt(uint32_t index) const
{
    const CCasePane* page = caseAt(index);
    return page ? page->getID() : CObjID();
}

// Switching.

template <class IsChosen> void CSwitchPane::showCases(CObjID id, IsChosen isChosen)
{
    m_caseId = id;
    const uint32_t change = ++m_changeCount;
    forEachChild([&](CPane& child) {
        auto* page = dynamic_cast<CCasePane*>(&child);
        // A handler of a page that comes or goes may switch again. Then its choice counts.
        if (page && change == m_changeCount)
            page->setShown(isChosen(*page));
    });
}

void CSwitchPane::setCaseId(CObjID id)
{
    showCases(findCase(id) ? id : CObjID(), [id](const CCasePane& page) { return id && page.getID() == id; });
}

void CSwitchPane::setCaseIndex(uint32_t index)
{
    const CCasePane* chosen = caseAt(index);
    showCases(
        chosen ? chosen->getID() : CObjID(), [chosen](const CCasePane& page) { return &page == chosen; });
}

bool CSwitchPane::handleCommand(const CCommandMessage& message)
{
    const auto* page = dynamic_cast<const CCasePane*>(message.source());
    if (message.id() != frameworkIDs().disposePane || !page || page->getParent() != this)
        return CPane::handleCommand(message);
    if (page->getID() == m_caseId)
        m_caseId = {};
    caseRemoved();
    return false;
}

}
