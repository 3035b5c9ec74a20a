#pragma once

#include "standins/host/host_error.h"
#include "standins/host/reference.h"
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
    void setCurrent(T* element) { m_current = element; }

    // Refuses an element that is not there.
    T& find(const ReferenceItem& item) const
    {
        T* element = lookUp(item);
        if (!element)
            throw Refusal { kNoSuchObject, u"The object does not exist." };
        return *element;
    }

    std::size_t positionOf(const T& element) const
    {
        return std::ranges::find(m_elements, &element, &std::unique_ptr<T>::get) - m_elements.begin();
    }

protected:
    using Elements = std::vector<std::unique_ptr<T>>;

    // An id is never given out twice.
    uint32_t takeID() { return m_nextID++; }

    T& insert(std::size_t position, std::unique_ptr<T> element)
    {
        m_byID[element->id()] = element.get();
        return **m_elements.insert(m_elements.begin() + position, std::move(element));
    }

    void erase(std::size_t first, std::size_t end)
    {
        for (std::size_t position = first; position < end; ++position)
            m_byID.erase(m_elements[position]->id());
        m_elements.erase(m_elements.begin() + first, m_elements.begin() + end);
    }

    Elements m_elements;
    std::unordered_map<uint32_t, T*> m_byID;

private:
    T* at(std::size_t position) const
    {
        return position < m_elements.size() ? m_elements[position].get() : nullptr;
    }

    T* lookUp(const ReferenceItem& item) const
    {
        switch (item.form) {
        case HostReferenceSuite::kIndex:
            return at(std::size_t { item.value } - 1);
        case HostReferenceSuite::kIdentifier: {
            const auto element = m_byID.find(item.value);
            return element != m_byID.end() ? element->second : nullptr;
        }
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

    T* m_current = nullptr;
    uint32_t m_nextID;
};

}
