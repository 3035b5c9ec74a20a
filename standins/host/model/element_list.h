#pragma once

#include "standins/host/model/host_error.h"
#include "standins/host/model/recorded_list.h"
#include "standins/host/model/reference.h"
#include "standins/host/suites.h"
#include <algorithm>
#include <memory>
#include <unordered_map>
#include <vector>

namespace host {

// The elements of one kind in one container, in their order, and which of them is the current one. An element
// is found by every form of reference. T has an id() and a name().
template <class T> class ElementList
{
public:
    explicit ElementList(uint32_t firstID)
        : m_nextID(firstID)
    {
    }

    std::size_t size() const { return m_elements.size(); }
    T& operator[](std::size_t position) const { return *m_elements[position]; }

    T* current() const { return m_current; }
    void setCurrent(T* element)
    {
        rememberCurrent();
        m_current = element;
    }

    // Refuses an element that is not there.
    T& find(const ReferenceItem& item) const
    {
        T* element = lookUp(item);
        if (!element)
            throw Refusal { kNoSuchObject, u"The object does not exist." };
        return *element;
    }

    // Null when there is none.
    T* findByID(uint32_t id) const
    {
        const auto element = byID().find(id);
        return element != byID().end() ? element->second.element : nullptr;
    }

    std::size_t positionOf(const T& element) const
    {
        // Rarely far from where it was at the last look-up.
        std::size_t unknown = 0;
        const auto found = byID().find(element.id());
        std::size_t& known = found != byID().end() ? found->second.position : unknown;
        std::size_t below = std::min(known, size());
        for (std::size_t above = below; below > 0 || above < size(); ++above) {
            if (above < size() && m_elements[above].get() == &element)
                return known = above;
            if (below > 0 && m_elements[--below].get() == &element)
                return known = below;
        }
        return size();
    }

    // Whatever changes from now on, in the list and in its elements, can be taken back.
    void recordIn(ChangeLog& changes)
    {
        m_changes = &changes;
        m_elements.recordIn(changes);
        for (const auto& element : m_elements)
            element->recordIn(changes);
    }

protected:
    // An id is never given out twice.
    uint32_t takeID() { return m_nextID++; }

    T& insert(std::size_t position, std::shared_ptr<T> element)
    {
        rememberCurrent();
        if (m_changes)
            element->recordIn(*m_changes);
        T& inserted = *element;
        byID()[inserted.id()] = { &inserted, position };
        m_nextID = std::max(m_nextID, inserted.id() + 1);
        m_elements.insert(position, std::move(element));
        return inserted;
    }

    void erase(std::size_t first, std::size_t end)
    {
        rememberCurrent();
        for (std::size_t position = first; position < end; ++position)
            byID().erase(m_elements[position]->id());
        m_elements.erase(first, end);
    }

    // The element in the middle becomes the first one; those before it move to the end.
    void rotate(std::size_t first, std::size_t middle, std::size_t end)
    {
        rememberCurrent();
        m_elements.rotate(first, middle, end);
    }

    void changeID(T& element, uint32_t id)
    {
        const uint32_t former = element.id();
        if (m_changes) {
            m_changes->add({ [this, &element, other = former]() mutable {
                                const uint32_t present = element.id();
                                element.setID(std::exchange(other, present));
                                m_byID.clear();
                            },
                { &element }, true, element.weak_from_this() });
        }
        const std::size_t position = positionOf(element);
        byID().erase(former);
        element.setID(id);
        byID()[id] = { &element, position };
    }

    // Shared with the history, which may bring elements back that have left the list.
    RecordedList<std::shared_ptr<T>> m_elements;

private:
    struct Known
    {
        T* element;
        // Where it was once.
        std::size_t position;
    };

    // Comes before every change of the list, too. After a deletion, another one is the current element.
    void rememberCurrent()
    {
        if (!m_changes)
            return;
        m_changes->add({ [this, other = m_current]() mutable {
                            std::swap(m_current, other);
                            m_byID.clear();
                        },
            { &m_current } });
    }

    // Made anew when the history has changed the list.
    std::unordered_map<uint32_t, Known>& byID() const
    {
        if (m_byID.empty()) {
            // All of them or none.
            std::unordered_map<uint32_t, Known> known;
            for (std::size_t position = 0; position < size(); ++position)
                known[m_elements[position]->id()] = { m_elements[position].get(), position };
            m_byID.swap(known);
        }
        return m_byID;
    }

    T* at(std::size_t position) const
    {
        return position < m_elements.size() ? m_elements[position].get() : nullptr;
    }

    T* lookUp(const ReferenceItem& item) const
    {
        switch (item.form) {
        case HostReferenceSuite::kIndex:
            return at(std::size_t { item.value } - 1);
        case HostReferenceSuite::kIdentifier:
            return findByID(item.value);
        case HostReferenceSuite::kNamed: {
            const auto hasName = [&](const auto& element) { return element->name() == item.name; };
            const auto element = std::ranges::find_if(m_elements, hasName);
            return element != m_elements.end() ? element->get() : nullptr;
        }
        case HostReferenceSuite::kOffset:
            return m_current ? at(positionOf(*m_current) + static_cast<int32_t>(item.value)) : nullptr;
        case HostReferenceSuite::kEnumerated:
            return item.value == 'Trgt' ? m_current : nullptr;
        default:
            return nullptr;
        }
    }

    mutable std::unordered_map<uint32_t, Known> m_byID;
    T* m_current = nullptr;
    uint32_t m_nextID;
    ChangeLog* m_changes = nullptr;
};

}
