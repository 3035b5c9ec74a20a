#pragma once

#include "standins/host/types.h"
#include <functional>
#include <memory>
#include <optional>
#include <unordered_set>
#include <utility>
#include <vector>

namespace host {

// The undo log of a document: what its parts were like before an event changed them. Elements and recorded
// lists write to it by themselves; any other field is remembered in one line before it changes:
//     changes.remember(m_selection);
//     m_selection = selection;
class ChangeLog
{
public:
    // What was changed: a field, or the value under one of its keys.
    struct Subject
    {
        const void* place = nullptr;
        HostID key = 0;

        friend bool operator==(const Subject&, const Subject&) = default;
    };

    struct Change
    {
        // Swaps the present value with the remembered one, which is the undo and the redo.
        std::function<void()> exchange;
        Subject subject = {};
        // Whether the undo restores all of the subject, so that later changes of it need not be remembered.
        bool isWhole = true;
        // The element that the subject is part of. When that is deleted for good, the change has no effect.
        std::optional<std::weak_ptr<const void>> element = {};

        bool hasNoSubject() const { return element && element->expired(); }
    };

    void add(Change change) { m_changes.push_back(std::move(change)); }
    template <class T>
    void remember(T& field, std::optional<std::weak_ptr<const void>> element = std::nullopt)
    {
        add({ [&field, other = field]() mutable { std::swap(field, other); }, { &field }, true,
            std::move(element) });
    }

    bool isEmpty() const { return m_changes.empty(); }
    ChangeLog take() { return std::exchange(*this, {}); }

    void undo();
    void redo();
    // Adds the changes of the next step, so that both are undone together. Of each subject only its first
    // value is kept. Neither step may be undone at the moment.
    void append(ChangeLog next);

private:
    struct SubjectHash
    {
        std::size_t operator()(const Subject& subject) const
        {
            return std::hash<const void*>()(subject.place) ^ std::size_t { subject.key } << 32;
        }
    };

    void appendAll(std::vector<Change> changes);
    void dropChangesWithoutSubject();

    std::vector<Change> m_changes;
    // The subjects of whole changes; empty until the first append().
    std::unordered_set<Subject, SubjectHash> m_known;
    std::size_t m_sizeToClean = 0;
};

}
