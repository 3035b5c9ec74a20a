#pragma once

#include "exposure/class_description.h"
#include "exposure/id_index.h"
#include "exposure/live_ref.h"
#include "standins/engine/live_object.h"
#include <span>
#include <vector>

namespace Plexa {

// How the rows of one type answer for an object: what a row does not know is left to the engine. Rows that
// only describe have none of the functions.
struct RowFunctions
{
    bool (*read)(const void* row, VxCore::LiveObject& object, VxCore::Variant& value) = nullptr;
    bool (*write)(const void* row, VxCore::LiveObject& object, const VxCore::Variant& value) = nullptr;
    bool (*call)(const void* row, VxCore::LiveObject& object, const VxCore::BasicArray& arguments,
        VxCore::Variant& result) = nullptr;
};
template <class Row> inline constexpr RowFunctions kRowFunctions = {};

// What the functions of a table are called with: the script object, or what a class names in its place.
template <class Object> struct RowTarget
{
    static Object& of(VxCore::LiveObject& object) { return static_cast<Object&>(object); }
};

// A script class, as the tables that describe it and answer for its objects:
//
//     constexpr PropertyRow<CLxGuide> kProperties[] = {
//         { property("coordinate", 'GdCo', Kind::ReadWrite, 'Ulen'), reading<&CLxGuide::getCoordinate>,
//             writingOrTypeError<&CLxGuide::setCoordinate> },
//         { property("index", 'pidx', Kind::ReadOnly, 'long'), reading<&CLxGuide::getIndex> },
//     };
//     constexpr MethodRow<CLxGuide> kMethods[] = { { method("remove", 'delo'), bind<&CLxGuide::remove> } };
//     const TScriptClass<CLxGuide> kClass({ "Guide", "A line to align things to" }, kProperties, kMethods,
//     kUsualMembers);
//
//     CLxGuide::CLxGuide(const Key& key) : TElementProxy(kClass, key) { }
//
// That is all there is to write: the hooks of the proxy base ask the tables. Where several rows have one id,
// the first one describes the member, and the first one with a function answers.
class ScriptClass : public ClassDescription
{
public:
    using Factory = LiveRef<VxCore::LiveObject> (*)(const ScriptClass& scriptClass);

    // A class without objects of its own, or one whose objects answer by hooks alone. Tables are arrays or
    // spans of rows, which have to last.
    template <class... Tables>
    ScriptClass(const ClassTitle& title, FourCharID code, ClassNumber number, const Tables&... tables)
        : ClassDescription { title.name, code, number, {} }
    {
        helpText = title.helpText;
        reserve((std::size(tables) + ... + 0));
        (add(std::span(tables)), ...);
        members = m_members;
    }
    ScriptClass(const ScriptClass&) = delete;
    ScriptClass& operator=(const ScriptClass&) = delete;
    ~ScriptClass();

    const MemberDescription* find(FourCharID id) const
    {
        const std::size_t place = m_places[id];
        return place == IdIndex::kNone ? nullptr : &m_members[place];
    }

    // Each is false for a member that the tables do not answer.
    bool read(VxCore::LiveObject& object, FourCharID id, VxCore::Variant& value) const
    {
        const Answer& answer = answerFor(id);
        return answer.functions->read && answer.functions->read(answer.row, object, value);
    }
    bool write(VxCore::LiveObject& object, FourCharID id, const VxCore::Variant& value) const
    {
        const Answer& answer = answerFor(id);
        return answer.functions->write && answer.functions->write(answer.row, object, value);
    }
    bool call(VxCore::LiveObject& object, FourCharID id, const VxCore::BasicArray& arguments,
        VxCore::Variant& result) const
    {
        const Answer& answer = answerFor(id);
        return answer.functions->call && answer.functions->call(answer.row, object, arguments, result);
    }

    bool canCreate() const { return m_factory; }
    // A new object, or null for a class that scripts cannot make.
    LiveRef<VxCore::LiveObject> create() const
    {
        return m_factory ? m_factory(*this) : LiveRef<VxCore::LiveObject>();
    }

protected:
    Factory m_factory = nullptr;

private:
    struct Answer
    {
        const void* row = nullptr;
        const RowFunctions* functions = &kRowFunctions<void>;
    };

    template <class Row, std::size_t Count> void add(std::span<const Row, Count> rows)
    {
        for (const Row& row : rows) {
            if constexpr (std::is_same_v<Row, MemberDescription>)
                add(row, {});
            else
                add(row.description, row.isAnswered() ? Answer { &row, &kRowFunctions<Row> } : Answer());
        }
    }
    void add(const MemberDescription& member, const Answer& answer);
    void reserve(std::size_t count);
    const Answer& answerFor(FourCharID id) const
    {
        static constexpr Answer kNoAnswer;
        const std::size_t place = m_places[id];
        return place == IdIndex::kNone ? kNoAnswer : m_answers[place];
    }

    IdIndex m_places;
    std::vector<MemberDescription> m_members;
    std::vector<Answer> m_answers;
};

// A class that says itself which code and number it has. Scripts can make the objects of creatable classes.
template <class Object> class TScriptClass : public ScriptClass
{
public:
    template <class... Tables>
    explicit TScriptClass(const ClassTitle& title, const Tables&... tables)
        : ScriptClass(title, Object::classID, Object::kClassNumber, tables...)
    {
        if constexpr (requires { Object::isCreatable; })
            m_factory = make;
    }
    template <class... Tables>
    TScriptClass(const ClassTitle& title, const Availability& available, const Tables&... tables)
        : TScriptClass(title, tables...)
    {
        availability = available;
    }

private:
    static LiveRef<VxCore::LiveObject> make(const ScriptClass& scriptClass)
    {
        if constexpr (std::is_constructible_v<Object, const ScriptClass&>)
            return newProxy<Object>(scriptClass);
        else
            return newProxy<Object>();
    }
};

// All classes, in the order of their numbers. A class is there as long as its ScriptClass is.
const std::vector<const ScriptClass*>& classDictionary();

// Null for an unknown code.
const ScriptClass* findClassDescription(FourCharID classCode);

}
