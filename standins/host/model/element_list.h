#pragma once

#include "standins/host/model/change_log.h"
#include "standins/host/model/host_error.h"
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
        if (m_changes)
            m_changes->remember(m_current);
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
        const auto element = m_byID.find(id);
        return element != m_byID.end() ? element->second : nullptr;
    }

    std::size_t positionOf(const T& element) const
    {
        return std::ranges::find(m_elements, &element, &std::shared_ptr<T>::get) - m_elements.begin();
    }

    // Whatever changes from now on, in the list and in its elements, can be taken back.
    void recordIn(ChangeLog& changes)
    {
        m_changes = &changes;
        for (const auto& element : m_elements)
            element->recordIn(changes);
    }

protected:
    // Shared with the history, which may bring elements back that have left the list.
    using Elements = std::vector<std::shared_ptr<T>>;

    // An id is never given out twice.
    uint32_t takeID() { return m_nextID++; }

    // Comes before every change of m_elements that does not go through insert and erase.
    void rememberOrder()
    {
        if (!m_changes)
            return;
        m_changes->add([this, elements = m_elements, current = m_current]() mutable {
            std::swap(m_elements, elements);
            std::swap(m_current, current);
            m_byID.clear();
            for (const auto& element : m_elements)
                m_byID[element->id()] = element.get();
        });
    }

    T& insert(std::size_t position, std::shared_ptr<T> element)
    {
        rememberOrder();
        if (m_changes)
            element->recordIn(*m_changes);
        m_byID[element->id()] = element.get();
        m_nextID = std::max(m_nextID, element->id() + 1);
        return **m_elements.insert(m_elements.begin() + position, std::move(element));
    }

    void erase(std::size_t first, std::size_t end)
    {
        rememberOrder();
        for (std::size_t position = first; position < end; ++position) {
            m_byID.erase(m_elements[position]->id());
            // What earlier events have changed in it may still be taken back.
            if (m_changes)
                m_removed.push_back(m_elements[position]);
        }
        m_elements.erase(m_elements.begin() + first, m_elements.begin() + end);
    }

    void changeID(T& element, uint32_t id)
    {
        const uint32_t former = element.id();
        exchangeID(element, id);
        if (m_changes)
            m_changes->add(
                [this, &element, other = former]() mutable { other = exchangeID(element, other); });
    }

    Elements m_elements;

private:
    uint32_t exchangeID(T& element, uint32_t id)
    {
        const uint32_t former = element.id();
        m_byID.erase(former);
        element.setID(id);
        m_byID[id] = &element;
        return former;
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

    Elements m_removed;
    std::unordered_map<uint32_t, T*> m_byID;
    T* m_current = nullptr;
    uint32_t m_nextID;
    ChangeLog* m_changes = nullptr;
};

}
