#pragma once

#include "exposure/property_binding.h"
#include "objectmodel/text/text_item.h"

// Where a text keeps a value: in itself, its warp, or the styles of its letters or paragraphs.
struct TextPart
{
    CLxHostDescriptor (CLxTextItem::*get)() const;
    void (CLxTextItem::*change)(const CLxStyleChanger& changer);
};

struct TextMember;

// How a value goes to scripts and comes back.
struct TextValue
{
    void (*read)(CLxTextItem& item, const TextMember& member, VxCore::Variant& value);
    void (*write)(CLxTextItem& item, const TextMember& member, const VxCore::Variant& value);
};

// A member that is one value of the editor, with the key that its description names:
//     { property("tracking", 'Trkn', Kind::ReadWrite, 'doub').host('Trck'), kCharacters, kWholeNumber },
struct TextMember
{
    Plexa::MemberDescription description;
    TextPart part;
    TextValue value;

    static constexpr bool isAnswered() { return true; }
};

template <>
inline constexpr Plexa::RowFunctions Plexa::kRowFunctions<TextMember> = {
    .read =
        [](const void* row, VxCore::LiveObject& object, VxCore::Variant& value) {
            const auto& member = *static_cast<const TextMember*>(row);
            member.value.read(static_cast<CLxTextItem&>(object), member, value);
            return true;
        },
    .write =
        [](const void* row, VxCore::LiveObject& object, const VxCore::Variant& value) {
            const auto& member = *static_cast<const TextMember*>(row);
            member.value.write(static_cast<CLxTextItem&>(object), member, value);
            return true;
        },
};

std::span<const TextMember> textMembers();
