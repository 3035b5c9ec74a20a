/*
 * Moves a document back and forth through its steps. A state holds the change log of its own step,
 * so going to another state means undoing or redoing the logs in between, one after the other.
 * Adding a state cuts off those after the current one, and steps are joined by appending their
 * logs, oldest first. suspend() and resume() come in pairs and may be nested.
 */
#include "standins/host/model/history.h"

namespace host {

HistoryState::HistoryState(const History& history, uint32_t id, std::u16string name, ChangeLog changes)
    : Element(id)
    , m_history(history)
    , m_changes(std::move(changes))
{
    keep('Nm  ', std::move(name));
    // Snapshots are no steps.
    keep('Auto', true);
}

std::span<const Element::Rule> HistoryState::rules() const
{
    static constexpr Rule rules[] = {
        { 'ItmI', reading<&HistoryState::readPosition> },
        { 'Idnt', reading<&HistoryState::readID> },
        { 'Cnt ', reading<&HistoryState::readCount> },
        { 'CrnH', reading<&HistoryState::readIsCurrent> },
        { 'HstB', reading<&HistoryState::readIsBrushSource> },
    };
    return rules;
}

Value HistoryState::readPosition() const
{
    return static_cast<int32_t>(m_history.positionOf(*this) + 1);
}

Value HistoryState::readCount() const
{
    return static_cast<int32_t>(m_history.size());
}

Value HistoryState::readIsCurrent() const
{
    return m_history.current() == this;
}

Value HistoryState::readIsBrushSource() const
{
    return m_history.brushSource() == id();
}

void HistoryState::replace(HistoryState& former)
{
    // The logs are joined in the former state and then taken back, because absorb() appends: the
    // older changes have to come first.
    former.absorb(*this);
    m_changes = std::move(former.m_changes);
}

History::History(const HistoryPreferences& preferences)
    : ElementList(1)
    , m_preferences(preferences)
{
    setCurrent(&insert(0, std::make_shared<HistoryState>(*this, takeID(), u"New", ChangeLog())));
    current()->write('Auto', !m_preferences.hasFirstSnapshot);
    setBrushSource(*current());
}

HistoryState& History::find(const ReferenceItem& item) const
{
    const bool isPrevious = item.form == HostReferenceSuite::kEnumerated && item.value == 'Prvs';
    // Before the first state, the position wraps round to a huge one, for which the list finds
    // nothing, so the reference is refused.
    return ElementList::find(isPrevious ? ReferenceItem::byOffset(item.classID, -1) : item);
}

void History::add(std::u16string name, ChangeLog changes)
{
    erase(positionOf(*current()) + 1, size());
    setCurrent(&insert(
        size(), std::make_shared<HistoryState>(*this, takeID(), std::move(name), std::move(changes))));
    dropOldStates();
}

void History::dropOldStates()
{
    const std::size_t oldest = (*this)[0].isSnapshot() ? 1 : 0;
    const std::size_t most = std::max(m_preferences.mostStates, oldest + 1);
    while (size() > most && !m_suspensions) {
        // With a first snapshot and at most 50 states, the 51st makes state 2 take over the
        // changes of state 1, so that undoing it still leads to the snapshot. Without a snapshot
        // the oldest log can go, as goTo() does not undo the state at position 0.
        if (oldest)
            (*this)[oldest + 1].replace((*this)[oldest]);
        erase(oldest, oldest + 1);
    }
}

void History::goTo(const HistoryState& state)
{
    const std::size_t wanted = positionOf(state);
    std::size_t position = positionOf(*current());
    // The wanted state keeps its own step: from 4 to 2 the states 4 and 3 are undone, and back
    // again 3 and 4 are redone.
    while (position > wanted)
        (*this)[position--].undo();
    while (position < wanted)
        (*this)[++position].redo();
    setCurrent(&(*this)[wanted]);
}

uint32_t History::suspend()
{
    ++m_suspensions;
    return current()->id();
}

void History::resume(uint32_t lastStateBefore, std::u16string name)
{
    --m_suspensions;
    const HistoryState* before = findByID(lastStateBefore);
    const std::size_t first = before ? positionOf(*before) + 1 : size();
    const std::size_t last = positionOf(*current());
    // Nothing has been added since suspend(), or the state from before is gone, in which case
    // first is size().
    if (first > last)
        return;
    // Where the last event leads when the same events are played one by one.
    const uint32_t id = current()->id();
    HistoryState& step = (*this)[first];
    for (std::size_t position = first + 1; position <= last; ++position)
        step.absorb((*this)[position]);
    step.setName(std::move(name));
    // Comes before the erasing, which removes the state that was current. The id changes after it:
    // while two states had the same id, erasing one would remove the other from the look-up by id.
    // If 6, 7 and 8 were added, 6 takes in the others and is then called 8.
    setCurrent(&step);
    erase(first + 1, size());
    changeID(step, id);
    dropOldStates();
}

}
