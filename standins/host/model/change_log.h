#pragma once

#include <functional>
#include <utility>
#include <vector>

namespace host {

// Keeps what the parts of a document were like before an event changed them, so that the history can go back.
// Whatever is not held in the properties of an element or in an element list is remembered by one line:
//     changes.remember(m_selection);
//     m_selection = selection;
class ChangeLog
{
public:
    // Exchanges what there is with what there was: once to go back, and once more to go forward again.
    using Change = std::function<void()>;

    void add(Change change) { m_changes.push_back(std::move(change)); }
    template <class T> void remember(T& field)
    {
        add([&field, other = field]() mutable { std::swap(field, other); });
    }

    bool isEmpty() const { return m_changes.empty(); }
    std::vector<Change> take() { return std::exchange(m_changes, {}); }

private:
    std::vector<Change> m_changes;
};

}
