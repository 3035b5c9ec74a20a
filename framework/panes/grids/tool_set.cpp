/*
 * Keeps track of the current tool among several groups and passes each change on to the buttons.
 * The set remembers just the current group, and the group remembers its tool, so getCurrent asks
 * the group anew each time. Groups and buttons are borrowed, and the destructor tells both that
 * the set is gone.
 */
#include "framework/panes/grids/tool_set.h"

#include "framework/panes/grids/tool_button.h"
#include <algorithm>

namespace Zalmo {

CToolSet::CToolSet(CObjID id)
    : m_id(id)
{
    linkBefore(nullptr);
}

CToolSet::~CToolSet()
{
    // Taken off the list first, so that findToolSet cannot return a set that is being destroyed.
    unlink();
    for (CToolGroup* group : m_groups)
        group->forgetToolSet(*this);
    for (CToolButton* button : m_buttons)
        button->forgetToolSet();
}

CToolSet* CToolSet::findToolSet(CObjID id)
{
    CToolSet* set = first();
    while (set && set->m_id != id)
        set = set->next();
    return set;
}

void CToolSet::removeGroup(CToolGroup& group)
{
    // Without this m_current would point to a group that has left; getCurrent now falls back to
    // the first group that remains.
    if (m_current == &group)
        m_current = nullptr;
    std::erase(m_groups, &group);
    for (CToolButton* button : m_buttons)
        button->forgetGroup(group);
}

void CToolSet::removeButton(CToolButton& button)
{
    std::erase(m_buttons, &button);
}

CToolSet::Choice CToolSet::find(CObjID id) const
{
    for (CToolGroup* group : m_groups) {
        // A group's own id is tried before those of its tools, and with duplicate ids the earlier
        // group wins.
        if (group->getID() == id)
            return { group };
        if (CTool* tool = group->findTool(id))
            return { tool->getGroup(), tool };
    }
    return {};
}

CToolSet::Choice CToolSet::getCurrent() const
{
    CToolGroup* group = m_current ? m_current : m_groups.empty() ? nullptr : m_groups.front();
    return { group, group ? group->getCurrentTool() : nullptr };
}

void CToolSet::selectTool(CTool* tool)
{
    if (!tool || !tool->getGroup())
        return;
    // The old choice has to be read before the group is changed. With a1 current, selecting b2
    // reports { B, b2 } after { A, a1 }.
    const Choice before = getCurrent(), now { tool->getGroup(), tool };
    m_current = now.group;
    now.group->setCurrentTool(*tool);
    if (now == before)
        return;
    updateButtons();
    toolChanged(now, before);
}

// A button that is painted may go, or choose another tool.
void CToolSet::updateButtons()
{
    // An index is used, and the size read again in each round, because a change to the list would
    // invalidate iterators.
    for (std::size_t index = 0; index < m_buttons.size(); ++index)
        m_buttons[index]->updateForToolSet(Paint::Now);
}

void CToolSet::selectTool(CObjID id)
{
    selectTool(find(id).tool);
}

}
