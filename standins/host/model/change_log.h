#pragma once

#include "standins/host/types.h"
#include <functional>
#include <memory>
#include <optional>
#include <unordered_set>
#include <utility>
#include <vector>

namespace host {

// Keeps what the parts of a document were like before an event changed them, so that the history can go back.
// Whatever is not held in the properties of an element or in a recorded list is remembered by one line:
//     changes.remember(m_selection);
//     m_selection = selection;
class ChangeLog
{
public:
    // A field, or what it holds under a key.
    struct Subject
    {
        const void* place = nullptr;
        HostID key = 0;

        friend bool operator==(const Subject&, const Subject&) = default;
    };

    struct Change
    {
        // Exchanges what there is with what there was: once to go back, and once more to go forward again.
        std::function<void()> exchange;
        Subject subject = {};
        // Whether the subject is as it was before, whatever else has changed it in the meantime.
        bool isWhole = true;
        // The element that the subject is part of. It may be gone for good, and the change with it.
        std::optional<std::weak_ptr<const void>> element = {};

        bool isMoot() const { return element && element->expired(); }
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

    void takeBack();
    void doAgain();
    // Goes on with what was changed next. Of each subject, only what it was like at first is kept. None of it
    // may be taken back at the moment.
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
    void dropMoot();

    std::vector<Change> m_changes;
    // Those of whole changes, once there is something to append.
    std::unordered_set<Subject, SubjectHash> m_known;
    std::size_t m_sizeToClean = 0;
};

}
