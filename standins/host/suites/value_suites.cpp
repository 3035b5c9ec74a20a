/*
 * Lets plug-ins build and read descriptors and lists through handles. Small structs describe the
 * kinds of value: make() builds a Value from the arguments of a call, and read() writes one to the
 * caller's outputs. The templates put(), append() and get() join a kind with a container, and the
 * two suite tables are filled with their instances. Handles are resolved through the shared
 * tables, and answer() turns what is thrown into result codes.
 */
#include "standins/host/model/descriptor_stream.h"
#include "standins/host/suites/handles.h"
#include "standins/host/suites/suite_calls.h"
#include "standins/host/suites/suite_table.h"
#include <algorithm>
#include <cstring>

namespace host {

namespace {

// How each kind of value crosses the border: made from the arguments of a put, read into those of a get.

template <class T> struct Plain
{
    static Value make(T value) { return value; }
    static void read(const Value& value, T* out) { *out = value.as<T>(); }
};

struct Unit
{
    static Value make(HostID unit, double value) { return UnitDouble { unit, value }; }
    static void read(const Value& value, HostID* unit, double* out)
    {
        // Fetched before either output is written, so a failure here leaves both alone.
        const auto& content = value.as<UnitDouble>();
        *unit = content.unit;
        *out = content.value;
    }
};

struct Enum
{
    static Value make(HostID type, HostID value) { return Enumerated { type, value }; }
    static void read(const Value& value, HostID* type, HostID* out)
    {
        const auto& content = value.as<Enumerated>();
        *type = content.type;
        *out = content.value;
    }
};

struct Class
{
    static Value make(HostID classID) { return ClassID { classID }; }
    static void read(const Value& value, HostID* out) { *out = value.as<ClassID>().id; }
};

// Copied behind a handle of its own in both directions.
template <class T, class Handle> struct Held
{
    // The value is copied out of the table, so the caller still owns the handle and has to free
    // it. Later changes through it don't reach the container.
    static Value make(Handle handle) { return valueOf(handle); }
    // Handle() only selects the table by its type. Reading a list out of a list adds to the very
    // table being read, which works because add() leaves existing values in their place.
    static void read(const Value& value, Handle* out) { *out = handles().of(Handle()).add(value.as<T>()); }
};

using Text = Held<std::u16string, HostGlossaHandle>;
using File = Held<Alias, HostAliasHandle>;
using Sequence = Held<List, CLxHostListHandle>;
using Address = Held<Reference, CLxHostReferenceHandle>;

// Works like Held, but the class travels beside the descriptor.
struct Nested
{
    static Value make(HostID classID, CLxHostDescriptorHandle handle)
    {
        // Copying also means that a descriptor put into itself holds its former state and no
        // cycle.
        return Object { classID, valueOf(handle) };
    }
    static void read(const Value& value, HostID* classID, CLxHostDescriptorHandle* out)
    {
        const auto& object = value.as<Object>();
        *classID = object.classID;
        *out = handles().descriptors.add(object.descriptor);
    }
};

struct Bytes
{
    static Value make(int32_t length, const void* data)
    {
        // Null is accepted only for a length of 0. A negative length has to stop here, before it
        // is converted to an unsigned size and becomes huge.
        if (length < 0 || (length > 0 && !data))
            throw Refusal { kBadParameter };
        return Data { std::string(static_cast<const char*>(data), length) };
    }
    // Takes no capacity and writes all the bytes, so the caller must ask for the length first,
    // which ByteCount answers, and provide that much room.
    static void read(const Value& value, void* out)
    {
        const std::string& bytes = value.as<Data>().bytes;
        std::ranges::copy(bytes, static_cast<char*>(out));
    }
};

struct ByteCount
{
    static void read(const Value& value, int32_t* length)
    {
        *length = static_cast<int32_t>(value.as<Data>().bytes.size());
    }
};

// An array of integers is a list that holds nothing else.
struct Integers
{
    // The caller's array is copied item by item into a new list, so it needn't outlive the call.
    static Value make(uint32_t count, const int32_t* values) { return List { { values, values + count } }; }
    static void read(const Value& value, uint32_t count, int32_t* out)
    {
        const auto& items = value.as<List>().items;
        // The count must match exactly, neither more nor less, and is checked before anything is
        // written.
        if (items.size() != count)
            throw Refusal { kBadParameter };
        std::ranges::transform(items, out, [](const Value& item) { return item.as<int32_t>(); });
    }
};

// Looks only at the type and not the content, so a caller can use it to choose the right getter.
struct Type
{
    static void read(const Value& value, HostID* type) { *type = value.type(); }
};

// This and the overload for lists let get() treat a key and an index alike; the container's type
// decides which one is called.
const Value& at(const Descriptor& descriptor, HostID key)
{
    return descriptor.at(key);
}

const Value& at(const List& list, uint32_t index)
{
    if (index >= list.items.size())
        throw Refusal { kNoSuchValue };
    return list.items[index];
}

template <class Kind, class... Arguments>
HostResult put(CLxHostDescriptorHandle descriptor, HostID key, Arguments... arguments)
{
    // The value is complete before the descriptor's put() runs, so a refused argument leaves the
    // descriptor unchanged. Argument types are deduced from the suite's field.
    return answer([&] { valueOf(descriptor).put(key, Kind::make(arguments...)); });
}

// Lists grow only at the end; an item's index is the number of items that were there before it.
template <class Kind, class... Arguments> HostResult append(CLxHostListHandle list, Arguments... arguments)
{
    return answer([&] { valueOf(list).items.push_back(Kind::make(arguments...)); });
}

template <class Kind, class Handle, class... Out>
HostResult get(Handle container, uint32_t position, Out... out)
{
    // Works from the inside out: resolve the handle, find the value, then let the kind write the
    // outputs. A bad handle or index throws before any output is touched.
    return answer([&] { Kind::read(at(valueOf(container), position), out...); });
}

HostResult getKey(CLxHostDescriptorHandle descriptor, uint32_t index, HostID* key)
{
    return answer([&] {
        const auto& entries = valueOf(descriptor).entries();
        // Keys are numbered from 0 to one less than the count from countKeys(), which is how a
        // caller walks through a descriptor whose keys it doesn't know.
        if (index >= entries.size())
            throw Refusal { kNoSuchValue };
        *key = entries[index].key;
    });
}

HostResult hasKey(CLxHostDescriptorHandle descriptor, HostID key, bool* has)
{
    return answer([&] { *has = valueOf(descriptor).has(key); });
}

HostResult countKeys(CLxHostDescriptorHandle descriptor, uint32_t* count)
{
    return answer([&] { *count = static_cast<uint32_t>(valueOf(descriptor).entries().size()); });
}

HostResult countItems(CLxHostListHandle list, uint32_t* count)
{
    return answer([&] { *count = static_cast<uint32_t>(valueOf(list).items.size()); });
}

HostResult isEqual(CLxHostDescriptorHandle descriptor, CLxHostDescriptorHandle other, bool* equal)
{
    // Compares the contents, so two different handles can be equal.
    return answer([&] { *equal = valueOf(descriptor) == valueOf(other); });
}

HostResult erase(CLxHostDescriptorHandle descriptor, HostID key)
{
    return answer([&] { valueOf(descriptor).erase(key); });
}

HostResult clear(CLxHostDescriptorHandle descriptor)
{
    // Only the content goes; the handle stays live and has to be freed as before.
    return answer([&] { valueOf(descriptor).clear(); });
}

HostResult toHandle(CLxHostDescriptorHandle descriptor, HostMemoryHandle* out)
{
    // The stream becomes a memory block of its own, read and disposed of through the handle suite.
    // It doesn't follow later changes to the descriptor.
    return answer([&] { *out = handles().memory.add(toStream(valueOf(descriptor))); });
}

HostResult fromHandle(HostMemoryHandle memory, CLxHostDescriptorHandle* out)
{
    // Makes a new descriptor and leaves the memory block live, so the caller has two handles to
    // free.
    return answer([&] { *out = handles().descriptors.add(fromStream(valueOf(memory))); });
}

constexpr HostDescriptorSuite kDescriptorSuite = {
    .make = makeHandle,
    .free = freeHandle,
    .getType = get<Type>,
    .getKey = getKey,
    .hasKey = hasKey,
    .getCount = countKeys,
    .isEqual = isEqual,
    .erase = erase,
    .clear = clear,

    .putInteger = put<Plain<int32_t>>,
    .putLargeInteger = put<Plain<int64_t>>,
    .putDouble = put<Plain<double>>,
    .putUnitDouble = put<Unit>,
    .putString = put<Text>,
    .putBoolean = put<Plain<bool>>,
    .putList = put<Sequence>,
    .putObject = put<Nested>,
    .putEnumerated = put<Enum>,
    .putReference = put<Address>,
    .putClass = put<Class>,
    .putAlias = put<File>,
    .putIntegers = put<Integers>,
    .putData = put<Bytes>,

    .getInteger = get<Plain<int32_t>>,
    .getLargeInteger = get<Plain<int64_t>>,
    .getDouble = get<Plain<double>>,
    .getUnitDouble = get<Unit>,
    .getString = get<Text>,
    .getBoolean = get<Plain<bool>>,
    .getList = get<Sequence>,
    .getObject = get<Nested>,
    .getEnumerated = get<Enum>,
    .getReference = get<Address>,
    .getClass = get<Class>,
    .getAlias = get<File>,
    .getIntegers = get<Integers>,
    .getDataLength = get<ByteCount>,
    .getData = get<Bytes>,

    .toHandle = toHandle,
    .fromHandle = fromHandle,
};

// Built from the same kinds as the descriptor suite, with append() in place of put() and positions
// in place of keys.
constexpr HostListSuite kListSuite = {
    .make = makeHandle,
    .free = freeHandle,
    .getType = get<Type>,
    .getCount = countItems,

    .putInteger = append<Plain<int32_t>>,
    .putLargeInteger = append<Plain<int64_t>>,
    .putDouble = append<Plain<double>>,
    .putUnitDouble = append<Unit>,
    .putString = append<Text>,
    .putBoolean = append<Plain<bool>>,
    .putList = append<Sequence>,
    .putObject = append<Nested>,
    .putEnumerated = append<Enum>,
    .putReference = append<Address>,
    .putClass = append<Class>,
    .putAlias = append<File>,
    .putData = append<Bytes>,

    .getInteger = get<Plain<int32_t>>,
    .getLargeInteger = get<Plain<int64_t>>,
    .getDouble = get<Plain<double>>,
    .getUnitDouble = get<Unit>,
    .getString = get<Text>,
    .getBoolean = get<Plain<bool>>,
    .getList = get<Sequence>,
    .getObject = get<Nested>,
    .getEnumerated = get<Enum>,
    .getReference = get<Address>,
    .getClass = get<Class>,
    .getAlias = get<File>,
    .getDataLength = get<ByteCount>,
    .getData = get<Bytes>,
};

}

std::span<const SuiteRow> valueSuites()
{
    // The rows are static because the returned span only points to them.
    static constexpr SuiteRow rows[] = {
        { HostDescriptorSuite::kName, 5, &kDescriptorSuite },
        { HostListSuite::kName, 3, &kListSuite },
    };
    return rows;
}

}
