#pragma once

#include "standins/host/model/reference.h"
#include <initializer_list>
#include <iosfwd>
#include <variant>

// What the editor and its plug-ins tell each other: descriptors and lists of typed values, which nest.

namespace host {

struct Entry;
struct Value;

// Values by key, in the order in which the keys were first put.
class Descriptor
{
public:
    Descriptor();
    Descriptor(std::initializer_list<Entry> entries);
    Descriptor(const Descriptor&);
    Descriptor(Descriptor&&) noexcept;
    ~Descriptor();
    Descriptor& operator=(const Descriptor&);
    Descriptor& operator=(Descriptor&&) noexcept;

    void put(HostID key, Value value);
    void erase(HostID key);
    void clear();
    // Puts every value of the other one; keys that it lacks stay.
    void merge(const Descriptor& other);

    bool isEmpty() const { return m_entries.empty(); }
    const std::vector<Entry>& entries() const { return m_entries; }
    bool has(HostID key) const { return find(key); }
    const Value* find(HostID key) const;

    // A missing key, or one of another type, is refused.
    const Value& at(HostID key) const;
    template <class T> const T& get(HostID key) const;
    // Null when there is no value of that type.
    template <class T> const T* getIf(HostID key) const;

    friend bool operator==(const Descriptor&, const Descriptor&);
    // As the log writes it.
    friend std::ostream& operator<<(std::ostream&, const Descriptor&);

private:
    std::vector<Entry> m_entries;
};

struct List
{
    std::vector<Value> items;

    friend bool operator==(const List&, const List&);
};

struct UnitDouble
{
    HostID unit;
    double value;

    friend bool operator==(const UnitDouble&, const UnitDouble&) = default;
};

struct Enumerated
{
    HostID type;
    HostID value;

    friend bool operator==(const Enumerated&, const Enumerated&) = default;
};

struct ClassID
{
    HostID id;

    friend bool operator==(const ClassID&, const ClassID&) = default;
};

// A file, by its Windows path.
struct Alias
{
    std::u16string path;

    friend bool operator==(const Alias&, const Alias&) = default;
};

struct Data
{
    std::string bytes;

    friend bool operator==(const Data&, const Data&) = default;
};

// A descriptor that describes a thing of a class.
struct Object
{
    HostID classID;
    Descriptor descriptor;

    friend bool operator==(const Object&, const Object&) = default;
};

using ValueKinds = std::variant<int32_t, int64_t, double, bool, std::u16string, UnitDouble, Enumerated,
    ClassID, Alias, Data, Reference, List, Object>;

struct Value : ValueKinds
{
    using ValueKinds::ValueKinds;
    // Ids and counts are signed at this border; an unsigned number would become a large integer unseen.
    Value(uint32_t) = delete;

    // The type id that scripts see, such as 'long'.
    HostID type() const;
    // A value of another type is refused.
    template <class T> const T& as() const;

    friend std::ostream& operator<<(std::ostream&, const Value&);
};

struct Entry
{
    HostID key;
    Value value;

    friend bool operator==(const Entry&, const Entry&) = default;
};

inline void Descriptor::clear()
{
    m_entries.clear();
}

[[noreturn]] void refuseType();
[[noreturn]] void refuseTypeOf(HostID key);

template <class T> const T& Value::as() const
{
    if (const T* value = std::get_if<T>(this))
        return *value;
    refuseType();
}

template <class T> const T& Descriptor::get(HostID key) const
{
    if (const T* value = std::get_if<T>(&at(key)))
        return *value;
    refuseTypeOf(key);
}

template <class T> const T* Descriptor::getIf(HostID key) const
{
    const Value* value = find(key);
    return value ? std::get_if<T>(value) : nullptr;
}

// Changes what a list or an object holds, one by one.
template <class Change> void changeParts(Value& value, Change change)
{
    if (auto* list = std::get_if<List>(&value)) {
        for (Value& item : list->items)
            change(item);
    }
    if (auto* object = std::get_if<Object>(&value)) {
        const Descriptor former = object->descriptor;
        for (const Entry& entry : former.entries()) {
            Value part = entry.value;
            change(part);
            object->descriptor.put(entry.key, std::move(part));
        }
    }
}

}
