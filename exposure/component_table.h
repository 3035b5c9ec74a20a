#pragma once

#include "exposure/id_index.h"
#include "exposure/property_binding.h"
#include "standins/engine/live_component.h"
#include "standins/engine/live_property_manager.h"
#include <new>
#include <optional>

// Members of script objects and components that the engine knows by name, id, flags and signature, as a table
// with the functions that answer for them. A class is its table and those functions:
//
//     constexpr ComponentRow<Socket> kMembers[] = {
//         { "timeout", 3, kReadWriteMember, "number", readTimeout, writeTimeout },
//         { "connected", 4, kReadOnlyMember, "boolean", readConnected },
//         { "open", 101, kMethodMember, "boolean,host:string,encoding:string", open },
//     };
//     const ComponentTable kTable(kMembers);
//
//     class Socket : public TableObject<Socket> // made with TableObject("Socket", kTable)
//
// A component, which brings its members to every object that it is attached to, derives from TableComponent.
// The functions of its rows work on that object, or on the component itself where the rows name it:
//
//     constexpr ComponentRow<ElementBase> kMembers[] = {
//         { "show", 'show', kSharedMethod, "any", show },
//     };
//     const ComponentTable kTable(kMembers);
//
//     class DisplayProperties : public TableComponent<ElementBase> // made with TableComponent(kTable)
//
// What is thrown becomes the result code and the entry in the engine's error. An unknown property is 2, a
// property without a function for writing 46, an unknown method 24, a missing argument 20.
//
// Where a member takes more than these functions, the rows are of a type of their own that begins with the
// same four fields as "member". ComponentTable finds them by id, and the component's get, put and call use
// them:
//
//     struct ElementRow
//     {
//         VxCore::LivePropertyInfo member;
//         void (*adjust)(ElementBase&, Variant& value); // before it is stored
//         void (*readView)(UIWidget&, Variant& value);
//         void (*writeView)(UIWidget&, const Variant& value);
//     };
//     constexpr ElementRow kMembers[] = {
//         { { "enabled", 'enbl', kSharedReadWrite, "boolean;;;true" }, toBoolean, ask, tell },
//     };
//     const ComponentTable kTable(kMembers);
//     ...
//     kTable.find(id)->adjust(element, value);
namespace Plexa {

// A function of each kind, or none. Names for the flags, such as kReadWriteMember, are in live_base.h.
template <class Object> struct ComponentRow
{
    using Read = void (*)(Object&, VxCore::Variant&);
    using Write = void (*)(Object&, const VxCore::Variant&);
    using Call = void (*)(Object&, const VxCore::BasicArray&, VxCore::Variant&);

    constexpr ComponentRow(const char* name, int id, uint32_t flags, const char* signature,
        Read read = nullptr, Write write = nullptr)
        : member { name, id, flags, signature }
        , read(read)
        , write(write)
    {
    }
    constexpr ComponentRow(const char* name, int id, uint32_t flags, const char* signature, Call call)
        : member { name, id, flags, signature }
        , call(call)
    {
    }

    VxCore::LivePropertyInfo member;
    Read read = nullptr;
    Write write = nullptr;
    Call call = nullptr;
};

// The members for the engine, and the row for each id. One table serves all objects or components of a class;
// it is set up when the first of them is made.
template <class Row> class ComponentTable
{
public:
    template <std::size_t Count>
    constexpr explicit ComponentTable(const Row (&rows)[Count])
        : m_rows(rows)
    {
    }
    // For a table that has a part of the rows.
    constexpr explicit ComponentTable(std::span<const Row> rows)
        : m_rows(rows)
    {
    }

    // The one that all share. An instance that gets members of its own works with a copy.
    VxCore::LivePropertyManager& members() const
    {
        prepare();
        return m_ready->members;
    }

    // Null for an unknown id. A second name of a member has its id, and the first row answers for both.
    const Row* find(uint32_t id) const
    {
        prepare();
        const std::size_t place = m_ready->places[id];
        return place == IdIndex::kNone ? nullptr : &m_rows[place];
    }

private:
    struct Ready
    {
        Ready(IdIndex places, VxCore::LivePropertyManager members)
            : places(std::move(places))
            , members(std::move(members))
        {
        }
        IdIndex places;
        VxCore::LivePropertyManager members;
    };
    void prepare() const
    {
        if (m_ready)
            return;
        IdIndex places(m_rows.size());
        std::vector<VxCore::LivePropertyInfo> members;
        for (const Row& row : m_rows) {
            places.add(static_cast<uint32_t>(row.member.id), members.size());
            members.push_back(row.member);
        }
        members.push_back({});
        m_ready.emplace(std::move(places), VxCore::LivePropertyManager(members.data()));
    }

    std::span<const Row> m_rows;
    mutable std::optional<Ready> m_ready;
};

// Runs what answers for a member, and turns what it throws into the result code and the entry in the engine's
// error.
template <class Work>
int answerMember(const VxCore::LiveBase& owner, const VxCore::LiveObject& object, uint32_t id,
    VxCore::Error* error, Work work)
{
    int code = VxCore::kDone;
    try {
        work();
    } catch (const VxCore::Error& thrown) {
        code = thrown.getCode();
        if (error)
            error->push(thrown);
    } catch (const std::bad_alloc&) {
        code = VxCore::kOutOfMemory;
    } catch (...) {
        code = VxCore::kFailed;
    }
    return owner.setError(object, code, id, error);
}

// A script object that is its table.
template <class Object> class TableObject : public VxCore::LiveObject
{
public:
    using Table = ComponentTable<ComponentRow<Object>>;

    TableObject(const char* className, const Table& table)
        : LiveObject(className)
        , m_table(table)
    {
        setPropertyManager(&table.members());
        setVocabulary(&table);
    }

    using LiveObject::call;
    using LiveObject::get;
    using LiveObject::put;
    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override
    {
        const auto* row = m_table.find(id);
        if (!row || !row->read)
            return LiveObject::get(id, value, error);
        return answerMember(*this, *this, id, error, [&] { row->read(self(), value); });
    }
    int put(uint32_t id, const VxCore::Variant& value, VxCore::Error* error) override
    {
        const auto* row = m_table.find(id);
        if (!row || !row->write)
            return LiveObject::put(id, value, error);
        return answerMember(*this, *this, id, error, [&] { row->write(self(), value); });
    }
    int call(uint32_t id, const VxCore::BasicArray& arguments, VxCore::Variant& result,
        VxCore::Error* error) override
    {
        const auto* row = m_table.find(id);
        if (!row || !row->call)
            return LiveObject::call(id, arguments, result, error);
        return answerMember(*this, *this, id, error, [&] { row->call(self(), arguments, result); });
    }

private:
    Object& self() { return static_cast<Object&>(*this); }

    const Table& m_table;
};

// Members that objects get by having the component attached.
template <class Target> class TableComponent : public VxCore::LiveComponent
{
public:
    using Table = ComponentTable<ComponentRow<Target>>;

    explicit TableComponent(const Table& table)
        : m_table(table)
    {
        setPropertyManager(&table.members());
    }

    int get(VxCore::LiveObject& object, uint32_t id, VxCore::Variant& value, VxCore::Error* error) override
    {
        const auto* row = m_table.find(id);
        if (!row || !row->read)
            return LiveComponent::get(object, id, value, error);
        return answerMember(*this, object, id, error, [&] { row->read(targetOf(object), value); });
    }
    int put(
        VxCore::LiveObject& object, uint32_t id, const VxCore::Variant& value, VxCore::Error* error) override
    {
        const auto* row = m_table.find(id);
        if (!row || !row->write)
            return LiveComponent::put(object, id, value, error);
        return answerMember(*this, object, id, error, [&] { row->write(targetOf(object), value); });
    }
    int call(VxCore::LiveObject& object, uint32_t id, const VxCore::BasicArray& arguments,
        VxCore::Variant& result, VxCore::Error* error) override
    {
        const auto* row = m_table.find(id);
        if (!row || !row->call)
            return LiveComponent::call(object, id, arguments, result, error);
        return answerMember(
            *this, object, id, error, [&] { row->call(targetOf(object), arguments, result); });
    }

private:
    Target& targetOf(VxCore::LiveObject& object)
    {
        if constexpr (std::is_base_of_v<LiveComponent, Target>)
            return static_cast<Target&>(*this);
        else
            return RowTarget<Target>::of(object);
    }

    const Table& m_table;
};

// A script's value as one of C++, by the engine's conversions, which take anything. A std::optional is an
// argument that may be missing.
template <class T> struct ConvertedValue
{
    ConvertedValue(const VxCore::BasicArray& arguments, uint32_t index)
        : value(arguments[index])
    {
        if (value.isUndefined())
            throw VxCore::Error(VxCore::kMissingArgument);
    }
    explicit ConvertedValue(VxCore::Variant value)
        : value(std::move(value))
    {
    }
    T get() const
    {
        if constexpr (std::is_same_v<T, bool>)
            return value.toBoolean();
        else if constexpr (std::is_integral_v<T>)
            return static_cast<T>(value.toInteger());
        else if constexpr (std::is_floating_point_v<T>)
            return value.toNumber();
        else if constexpr (std::is_same_v<T, VxCore::String>)
            return value.toString();
        else if constexpr (std::is_same_v<T, VxCore::LiveObject*>)
            return value.getLiveObject();
        else
            return value;
    }

    VxCore::Variant value;
};
template <class T> struct ConvertedValue<std::optional<T>>
{
    ConvertedValue(const VxCore::BasicArray& arguments, uint32_t index)
        : value(arguments[index])
    {
    }
    std::optional<T> get() const
    {
        return value.isUndefined() ? std::nullopt : std::optional<T>(ConvertedValue<T>(value).get());
    }

    VxCore::Variant value;
};

// The functions of a row. reading<&Socket::getTimeout> is that of property_binding.h.
template <auto Setter, class Object> void setting(Object& object, const VxCore::Variant& value)
{
    std::invoke(Setter, object, ConvertedValue<decltype(parameterOf(Setter))>(value).get());
}
template <auto Function, class Object>
void calling(Object& object, const VxCore::BasicArray& arguments, VxCore::Variant& result)
{
    decltype(typedCallOf<ConvertedValue>(Function))::run(Function, object, arguments, result);
}

}
