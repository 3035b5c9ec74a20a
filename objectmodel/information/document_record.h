#pragma once

#include "exposure/arguments.h"
#include "hostactions/host_list.h"
#include "objectmodel/binding/host_values.h"

// A property of the editor's documents that holds several values, such as 'FlIn'. Only the values that a
// script changes are sent. A property that is a single value is a record of that value under its own key.
struct DocumentRecord
{
    enum class Changes { InActiveDocument, InAnyDocument };

    Plexa::HostKey property;
    // What is sent is an object of this class.
    Plexa::HostKey classID;
    Changes changes = Changes::InActiveDocument;

    // Empty when the document has no such record.
    CLxHostDescriptor read(uint32_t documentID) const;
    void change(uint32_t documentID, const CLxHostDescriptor& values) const;
};

// How a value of a record goes to scripts and comes back. The member's description names its key.
struct RecordValue
{
    void (*read)(const CLxHostDescriptor& record, const Plexa::MemberDescription& member, uint32_t documentID,
        VxCore::Variant& value);
    void (*write)(CLxHostDescriptor& values, const Plexa::MemberDescription& member, uint32_t documentID,
        const VxCore::Variant& value);
};

// A member that is one value of a record of the object's document:
//     { property("caption", 'Di01', Kind::ReadWrite, 'utxt').host('Cptn'), kFileInfo, kText },
template <class Object> struct RecordMember
{
    Plexa::MemberDescription description;
    DocumentRecord record;
    RecordValue value;

    static constexpr bool isAnswered() { return true; }
};

template <class Object>
inline constexpr Plexa::RowFunctions Plexa::kRowFunctions<RecordMember<Object>> = {
    .read =
        [](const void* row, VxCore::LiveObject& object, VxCore::Variant& value) {
            const auto& [member, record, codec] = *static_cast<const RecordMember<Object>*>(row);
            const uint32_t documentID = static_cast<Object&>(object).getDocumentID();
            codec.read(record.read(documentID), member, documentID, value);
            return true;
        },
    .write =
        [](const void* row, VxCore::LiveObject& object, const VxCore::Variant& value) {
            const auto& [member, record, codec] = *static_cast<const RecordMember<Object>*>(row);
            const uint32_t documentID = static_cast<Object&>(object).getDocumentID();
            if (value.isMissing())
                throwMissingValue();
            CLxHostDescriptor values;
            codec.write(values, member, documentID, value);
            record.change(documentID, values);
            return true;
        },
};

inline TypeID keyOf(const Plexa::MemberDescription& member)
{
    return toTypeID(member.hostKey);
}

// A missing text is empty.
inline constexpr RecordValue kText = {
    [](const CLxHostDescriptor& record, const Plexa::MemberDescription& member, uint32_t,
        VxCore::Variant& value) { value = record.getString(keyOf(member), IfMissing::Ignore); },
    [](CLxHostDescriptor& values, const Plexa::MemberDescription& member, uint32_t,
        const VxCore::Variant& value) { values.putString(keyOf(member), Plexa::StringArg(value).value()); },
};

// A missing list is empty, but an empty one is sent as one empty text.
inline constexpr RecordValue kTexts = {
    [](const CLxHostDescriptor& record, const Plexa::MemberDescription& member, uint32_t,
        VxCore::Variant& value) {
        CLxHostList list;
        record.getList(keyOf(member), list, IfMissing::Ignore);
        VxCore::Array texts;
        list.toScriptArray(texts);
        value = texts;
    },
    [](CLxHostDescriptor& values, const Plexa::MemberDescription& member, uint32_t,
        const VxCore::Variant& value) {
        const Plexa::ArrayArg texts(value);
        CLxHostList list;
        for (const VxCore::Variant& text : texts.value())
            list.putString(text.toString());
        if (list.isEmpty())
            list.putString({});
        values.putList(keyOf(member), list);
    },
};

// The values of an enumeration, and which one a document has that says nothing.
struct RecordChoices
{
    constexpr RecordChoices(Plexa::HostKey type, std::span<const HostEnumValue> values, auto ifMissing)
        : type(type)
        , values(values)
        , ifMissing(static_cast<int32_t>(ifMissing))
    {
    }

    Plexa::HostKey type;
    std::span<const HostEnumValue> values;
    int32_t ifMissing;
};

template <const RecordChoices& choices>
inline constexpr RecordValue kChoice = {
    [](const CLxHostDescriptor& record, const Plexa::MemberDescription& member, uint32_t,
        VxCore::Variant& value) {
        const TypeID key = keyOf(member);
        const int32_t number = record.hasKey(key)
            ? fromHostValue(choices.values, record.getEnumeratedOfType(key, toTypeID(choices.type)))
            : choices.ifMissing;
        Plexa::setEnumValue(member.valueClass, number, value);
    },
    [](CLxHostDescriptor& values, const Plexa::MemberDescription& member, uint32_t,
        const VxCore::Variant& value) {
        values.putEnumerated(keyOf(member), toTypeID(choices.type),
            toHostValue(choices.values, readEnumNumber(value, member.valueClass)));
    },
};
