#pragma once

#include "standins/host/model/change_log.h"
#include <algorithm>
#include <iterator>

namespace host {

// A list with undo. Its undo log holds the items that were added, removed and moved, not copies of the list.
template <class T> class RecordedList
{
public:
    using Items = std::vector<T>;

    const Items& items() const { return m_items; }
    auto begin() const { return m_items.begin(); }
    auto end() const { return m_items.end(); }
    auto rbegin() const { return m_items.rbegin(); }
    auto rend() const { return m_items.rend(); }
    bool empty() const { return m_items.empty(); }
    std::size_t size() const { return m_items.size(); }
    const T& front() const { return m_items.front(); }
    const T& operator[](std::size_t position) const { return m_items[position]; }

    void recordIn(ChangeLog& changes) { m_changes = &changes; }

    // Replaces the items from `first` up to `end`.
    void replace(std::size_t first, std::size_t end, Items newItems)
    {
        const std::size_t count = newItems.size();
        if (rememberAll()) {
            exchange(first, end - first, std::move(newItems));
            return;
        }
        // The log knows of it before it happens. Until then there is nothing to undo.
        struct Difference
        {
            std::size_t present = 0;
            Items other;
        };
        const auto difference = std::make_shared<Difference>();
        addDifference([this, first, difference] {
            auto& [present, other] = *difference;
            const std::size_t next = other.size();
            other = exchange(first, std::exchange(present, next), std::move(other));
        });
        difference->other = exchange(first, end - first, std::move(newItems));
        difference->present = count;
    }
    void insert(std::size_t position, T item)
    {
        Items items;
        items.push_back(std::move(item));
        replace(position, position, std::move(items));
    }
    void erase(std::size_t first, std::size_t end) { replace(first, end, {}); }

    // The item in the middle becomes the first one; those before it move to the end.
    void rotate(std::size_t first, std::size_t middle, std::size_t end)
    {
        if (!rememberAll())
            addDifference([this, first, middle = first + end - middle, end]() mutable {
                turn(first, middle, end);
                middle = first + end - middle;
            });
        turn(first, middle, end);
    }

private:
    // The oldest change in the log remembers the whole list, so that the log can drop the later ones when it
    // joins steps. Answers whether this change needs no entry of its own.
    bool rememberAll()
    {
        if (!m_changes)
            return true;
        if (!m_oldest.expired())
            return false;
        const auto all = std::make_shared<Items>(m_items);
        m_oldest = all;
        m_changes->add({ [this, all] { std::swap(m_items, *all); }, { &m_items } });
        return true;
    }
    template <class Exchange> void addDifference(Exchange exchange)
    {
        m_changes->add({ std::move(exchange), { &m_items }, false });
    }

    // The list may be shorter than when the change was logged, since not every event can be undone.
    auto at(std::size_t position) { return m_items.begin() + std::min(position, m_items.size()); }
    // Takes what memory it needs before it changes anything.
    Items exchange(std::size_t first, std::size_t count, Items newItems)
    {
        const auto length = at(first + count) - at(first);
        Items former;
        former.reserve(static_cast<std::size_t>(length));
        m_items.insert(at(first + count), std::make_move_iterator(newItems.begin()),
            std::make_move_iterator(newItems.end()));
        const auto begin = at(first), end = begin + length;
        former.assign(std::make_move_iterator(begin), std::make_move_iterator(end));
        m_items.erase(begin, end);
        return former;
    }
    void turn(std::size_t first, std::size_t middle, std::size_t end)
    {
        std::rotate(at(first), at(middle), at(end));
    }

    Items m_items;
    std::weak_ptr<Items> m_oldest;
    ChangeLog* m_changes = nullptr;
};

}
