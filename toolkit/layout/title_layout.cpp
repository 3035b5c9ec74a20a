/*
 * Keeps how a title stands to its content in one set of fields, which scripts read and write
 * through a member table. The constructor for script objects starts from defaults and passes what
 * it finds to the same setters that the table uses, so both ways obey the same checks. Words
 * become numbers and back through small tables of names. A write by id goes through put, which
 * calls the autostore after the setter has succeeded.
 */
#include "toolkit/layout/title_layout.h"

#include "toolkit/layout/geometry_values.h"
#include "toolkit/script_values.h"

namespace Vantix {

using VxCore::kBadArgument;

namespace {

constexpr int kMostWhole = std::numeric_limits<int32_t>::max();
constexpr uint32_t kMargins = 'mrgn';

using Row = Plexa::ComponentRow<TitleLayout>;

constexpr Row kMembers[] = {
    { "alignment", 'alin', kSharedReadWrite, "string;;;center", Plexa::reading<&TitleLayout::getAlignment>,
        Plexa::setting<&TitleLayout::setAlignment> },
    { "characters", 'chrs', kSharedReadWrite, "number", Plexa::reading<&TitleLayout::getCharacters>,
        Plexa::setting<&TitleLayout::setCharacters> },
    { "justify", 'jsfy', kSharedReadWrite, "string", Plexa::reading<&TitleLayout::getJustify>,
        Plexa::setting<&TitleLayout::setJustify> },
    { "margins", kMargins, kSharedReadWrite, nullptr, Plexa::reading<&TitleLayout::getMargins>,
        Plexa::setting<&TitleLayout::setMargins> },
    { "spacing", 'spcg', kSharedReadWrite, "number", Plexa::reading<&TitleLayout::getSpacing>,
        Plexa::setting<&TitleLayout::setSpacing> },
    { "truncate", 'trnc', kSharedReadWrite, "string", Plexa::reading<&TitleLayout::getTruncate>,
        Plexa::setting<&TitleLayout::setTruncate> },
};
constinit const TitleLayout::Table kTable(kMembers);

// Words of scripts; the first one stands for all other numbers, the last one for all other words.
constexpr NamedNumber kJustify[] = { { "left", kLeft }, { "center", kCenter }, { "right", kRight },
    { "end", kAfter }, { "beginning", kBefore } };
// "none" stands at both ends because both fallbacks have to give it: a field of 0 matches no row
// and reads as "none", and an unknown word is stored as kNone.
constexpr NamedNumber kTruncations[] = { { "none", TitleLayout::kNone }, { "middle", TitleLayout::kMiddle },
    { "end", TitleLayout::kEnd }, { "none", TitleLayout::kNone } };

template <std::size_t Count> String wordFor(const NamedNumber (&words)[Count], int number)
{
    for (const NamedNumber& word : words)
        if (word.number == number)
            return word.name;
    return words[0].name;
}

template <std::size_t Count> int numberFor(const NamedNumber (&words)[Count], const Variant& value)
{
    const String text = value.toString();
    for (const NamedNumber& word : words)
        if (text.ucmp(word.name) == 0)
            return word.number;
    return words[Count - 1].number;
}

int requireAlignment(const Variant& value)
{
    if (const NamedNumber* known = findNamed(kAlignments, value))
        return known->number;
    throw RuntimeError(kBadArgument, value);
}

}

TitleLayout::TitleLayout(const Fields& fields)
    : TableObject("TitleLayout", kTable)
    , m_fields(fields)
{
}

TitleLayout::TitleLayout(const Variant& value, ElementBase& element, const TitleLayout* defaults)
    : TitleLayout(defaults ? defaults->m_fields
                           : Fields { .hAlign = kLeft, .justify = kBefore, .spacing = 10, .truncate = kNone })
{
    // The members of another one do not tell that a field is not set.
    if (const TitleLayout* other = titleLayoutOf(value)) {
        m_fields = other->m_fields;
        return;
    }
    const Ref<LiveObject> given = variantToLiveObject(value);
    if (!given)
        throw RuntimeError(kBadArgument, value);

    // An element with a text of its own does not lend its values to the title; what the script
    // leaves out then keeps its default.
    const bool hasOwnText = element.has(kHasText);
    const auto take = [&](const char* name, void (TitleLayout::*set)(const Variant&), const Variant& own) {
        Variant member;
        getPropertyByName(*given, name, member);
        if (member.isUndefined() && !hasOwnText)
            member = own;
        // Undefined keeps the value that the delegated constructor put there: an object with only
        // a spacing of 4, and no defaults given, still has hAlign at kLeft. A setter that throws
        // ends the construction, so no half-read layout comes out.
        if (!member.isUndefined())
            (this->*set)(member);
    };
    // No value of the element backs the alignment, the margins or the spacing, so these fall back
    // to the defaults alone.
    take("alignment", &TitleLayout::setAlignment, {});
    take("characters", &TitleLayout::setCharacters, element.getPropertyValue(kVnProperty_Characters));
    take("justify", &TitleLayout::setJustify, element.getPropertyValue(kVnProperty_Justify));
    take("margins", &TitleLayout::setMargins, {});
    take("spacing", &TitleLayout::setSpacing, {});
    take("truncate", &TitleLayout::setTruncate, element.getCreationProperty("truncate"));
}

Variant TitleLayout::getAlignment() const
{
    return Array { m_fields.hAlign, m_fields.vAlign };
}

void TitleLayout::setAlignment(const Variant& value)
{
    const auto pair = variantToArray(value);
    if (!pair || pair->length() != 2)
        throw RuntimeError(kBadArgument, value);
    // Both parts are looked up before a field changes, so an unknown word in either leaves the
    // layout as it was.
    const int horizontal = requireAlignment((*pair)[0]);
    const int vertical = requireAlignment((*pair)[1]);
    // This relies on the order of the alignment numbers: whatever is below kLeft does not count as
    // horizontal. Filling is known as an alignment, but is refused for a title.
    if (horizontal < kLeft || horizontal == kFill)
        throw RuntimeError(kBadArgument, (*pair)[0]);
    m_fields.hAlign = horizontal;
    if (vertical != kTop && vertical != kBottom && vertical != kCenter)
        throw RuntimeError(kBadArgument, (*pair)[1]);
    m_fields.vAlign = vertical;
}

void TitleLayout::setCharacters(const Variant& value)
{
    // The lower limit of 0 is what lets the cast to unsigned keep the value.
    m_fields.characters = static_cast<unsigned>(getIntegerInRange(value.toNumber(), 0, kMostWhole));
}

String TitleLayout::getJustify() const
{
    return wordFor(kJustify, m_fields.justify);
}

void TitleLayout::setJustify(const Variant& value)
{
    m_fields.justify = numberFor(kJustify, value);
}

Variant TitleLayout::getMargins()
{
    // Scripts get a separate object, not the field itself. Its autostore names this layout and the
    // id of the "margins" row, whose setter is setMargins, so the two ids must stay the same.
    const auto margins = newObject<Margins>(m_fields.margins);
    margins->setAutostore(this, kMargins);
    return margins;
}

void TitleLayout::setMargins(const Variant& value)
{
    const auto edges = variantToArray(value);
    // Four numbers go in as left, top, right and bottom: [1, 2, 3, 4] gives a top of 2 and a right
    // of 3. An array of another length has to pass the next test or is a bad argument.
    if (edges && edges->length() == 4)
        m_fields.margins = { getNumberArgument((*edges)[0]), getNumberArgument((*edges)[1]),
            getNumberArgument((*edges)[2]), getNumberArgument((*edges)[3]) };
    else if (value.isNumber() || value.isRect() || valueAs<Margins>(value))
        m_fields.margins = newObject<Margins>(value)->getEdges();
    else
        throw RuntimeError(kBadArgument, value);
}

void TitleLayout::setSpacing(const Variant& value)
{
    // With 0 as the lower limit a script cannot write kNoSpacing, which getSpacing would show as
    // 0.
    m_fields.spacing = getIntegerInRange(value, 0, kMostWhole);
}

String TitleLayout::getTruncate() const
{
    return wordFor(kTruncations, m_fields.truncate);
}

void TitleLayout::setTruncate(const Variant& value)
{
    m_fields.truncate = numberFor(kTruncations, value);
}

void* TitleLayout::getAs(uint32_t number) const
{
    // titleLayoutOf casts the void pointer straight back to TitleLayout, so it has to be made from
    // exactly that type.
    return number == kInterfaceID ? const_cast<TitleLayout*>(this) : TableObject::getAs(number);
}

bool TitleLayout::operator==(const LiveObject& other) const
{
    // Asked for first, because the cast below holds only for a title layout.
    const void* same = other.getAs(kInterfaceID);
    return same && getObjectID() == other.getObjectID()
        && m_fields == static_cast<const TitleLayout*>(same)->m_fields;
}

int TitleLayout::put(uint32_t id, const Variant& value, Error* error)
{
    const int code = TableObject::put(id, value, error);
    // A failed write returns its own code and starts no autostore. Setters called directly from
    // C++ do not come through here, so they start none either.
    return code ? code : invokeAutostore(error);
}

}
