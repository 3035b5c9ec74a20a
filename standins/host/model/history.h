#pragma once

#include "standins/host/model/element.h"
#include "standins/host/model/element_list.h"

namespace host {

class History;

struct HistoryPreferences
{
    std::size_t mostStates = 50;
    // Whether a new document begins with a snapshot, which stays when old states go.
    bool hasFirstSnapshot = true;
};

// What a document was like after a step, kept as the undo log of that step.
class HistoryState : public Element
{
public:
    HistoryState(const History& history, uint32_t id, std::u16string name, ChangeLog changes);

    const std::u16string& name() const { return kept().get<std::u16string>('Nm  '); }
    void setName(std::u16string name) { keep('Nm  ', std::move(name)); }

    void undo() { m_changes.undo(); }
    void redo() { m_changes.redo(); }
    // Takes in the next state: this one then stands for both steps.
    void absorb(HistoryState& next) { m_changes.append(next.m_changes.take()); }
    // Takes the place of the former state, and undoes its step as well.
    void replace(HistoryState& former);

    bool isSnapshot() const { return !kept().get<bool>('Auto'); }

private:
    std::span<const Rule> rules() const override;

    Value readID() const { return static_cast<int32_t>(id()); }
    Value readPosition() const;
    Value readCount() const;
    Value readIsCurrent() const;
    Value readIsBrushSource() const;

    const History& m_history;
    ChangeLog m_changes;
};

// The undo history of a document. The current state is the one that the document is in.
class History : public ElementList<HistoryState>
{
public:
    explicit History(const HistoryPreferences& preferences);

    // The state before the current one can be meant too.
    HistoryState& find(const ReferenceItem& item) const;

    // The new state follows the current one; what could be redone is gone. The oldest states are dropped when
    // there are too many.
    void add(std::u16string name, ChangeLog changes);
    void goTo(const HistoryState& state);

    // All events between the two calls become one step. The second one takes the result of the first.
    uint32_t suspend();
    void resume(uint32_t lastStateBefore, std::u16string name);

    // What the history brush paints with.
    uint32_t brushSource() const { return m_brushSource; }
    void setBrushSource(const HistoryState& state) { m_brushSource = state.id(); }

private:
    void dropOldStates();

    const HistoryPreferences& m_preferences;
    uint32_t m_brushSource;
    int m_suspensions = 0;
};

}
