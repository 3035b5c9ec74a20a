#include "standins/host/model/change_log.h"

#include <algorithm>
#include <ranges>

namespace host {

void ChangeLog::undo()
{
    for (Change& change : m_changes | std::views::reverse) {
        if (!change.hasNoSubject())
            change.exchange();
    }
}

void ChangeLog::redo()
{
    for (Change& change : m_changes) {
        if (!change.hasNoSubject())
            change.exchange();
    }
}

void ChangeLog::append(ChangeLog next)
{
    if (m_known.empty())
        appendAll(std::exchange(m_changes, {}));
    appendAll(std::move(next.m_changes));
}

void ChangeLog::appendAll(std::vector<Change> changes)
{
    for (Change& change : changes) {
        if (m_known.contains(change.subject))
            continue;
        if (change.isWhole)
            m_known.insert(change.subject);
        m_changes.push_back(std::move(change));
    }
    if (m_changes.size() > m_sizeToClean)
        dropChangesWithoutSubject();
}

// Called only when the log has doubled, so that it costs next to nothing for each change.
void ChangeLog::dropChangesWithoutSubject()
{
    std::erase_if(m_changes, [](const Change& change) { return change.hasNoSubject(); });
    m_known.clear();
    for (const Change& change : m_changes) {
        if (change.isWhole)
            m_known.insert(change.subject);
    }
    constexpr std::size_t kFew = 1000;
    m_sizeToClean = std::max(2 * m_changes.size(), kFew);
}

}
