#pragma once

#include "standins/engine/variant.h"
#include <unordered_map>
#include <vector>

namespace VxCore {

class Error;

// A list of values to read; an index beyond the end gives undefined.
class STANDIN_API BasicArray
{
public:
    BasicArray() = default;
    BasicArray(std::initializer_list<Variant> items)
        : m_items(items)
    {
    }

    std::size_t length() const { return m_items.size(); }
    bool isEmpty() const { return m_items.empty(); }
    const Variant& operator[](std::size_t index) const;
    auto begin() const { return m_items.begin(); }
    auto end() const { return m_items.end(); }
    // The items with commas between them; missing ones are empty.
    String toString() const;
    friend bool operator==(const BasicArray& left, const BasicArray& right)
    {
        return left.m_items == right.m_items;
    }

protected:
    std::vector<Variant> m_items;
};

class STANDIN_API Array : public BasicArray
{
public:
    using BasicArray::BasicArray;
    Array(const BasicArray& items)
        : BasicArray(items)
    {
    }

    void setLength(std::size_t length) { m_items.resize(length); }
    void append(Variant value) { m_items.push_back(std::move(value)); }

    // Writing beyond the end makes the array longer.
    void put(std::size_t index, Variant value);
    void erase(std::size_t index);
    void clear() { m_items.clear(); }

    // Reads the array notation of scripts; 0 or the engine's error code.
    int parse(const String& text, Error* error = nullptr, uint32_t flags = 0x10000);
};

template <class T> using SimpleArray = std::vector<T>;
template <class T> using HashTable = std::unordered_map<String, T>;
// By number, or by the address of an object.
template <class T> using SparseArray = std::unordered_map<uint64_t, T>;

}
