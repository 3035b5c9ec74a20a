#include "toolkit/elements/controls/list_box_columns.h"

#include "toolkit/elements/controls/list_elements.h"
#include "toolkit/peers/list_interfaces.h"

namespace Vantix {

namespace {

void tellTitle(UIWidgetListInterface& list, unsigned column, const Variant& title)
{
    list.setColumnTitle(column, title.toString().localize());
}

void tellWidth(UIWidgetListInterface& list, unsigned column, const Variant& width)
{
    if (width.isNumber())
        list.setColumnWidth(column, static_cast<unsigned>(std::max(width.toInteger(), 0)));
}

void tellVisible(UIWidgetListInterface& list, unsigned column, const Variant& isVisible)
{
    if (isVisible.isBoolean())
        list.setColumnVisible(column, isVisible.toBoolean());
}

// Its length is that of the list box for good.
class ColumnArray : public VxCore::LiveArray
{
public:
    using Tell = void (*)(UIWidgetListInterface& list, unsigned column, const Variant& value);

    ColumnArray(ListBoxElement& list, unsigned count, const Variant& initial, Tell tell)
        : LiveArray("Array", 'lnth')
        , m_list(list)
        , m_tell(tell)
    {
        for (unsigned i = 0; i < count; ++i)
            items().append(initial);
    }

    int putLength(uint32_t, Error*) override { return VxCore::kDone; }
    int putByIndex(uint32_t index, const Variant& value, Error* error) override
    {
        if (index >= items().length())
            return setError(*this, VxCore::kUnknownMember, index, error);
        items().put(index, value);
        UIWidgetListInterface* list = m_list ? listInterfaceOf(m_list.get()->getValidWidget()) : nullptr;
        return list ? answerCode(error, [&] { m_tell(*list, index, value); }) : VxCore::kDone;
    }
    int deleteByIndex(uint32_t index, Error* error) override { return putByIndex(index, {}, error); }

private:
    const Zalmo::AliveGuard<ListBoxElement> m_list;
    const Tell m_tell;
};

constexpr Plexa::ComponentRow<ListBoxColumns> kColumnMembers[] = {
    { "titles", 'ttls', kSharedReadOnly, "Array", Plexa::reading<&ListBoxColumns::getTitles> },
    { "preferredWidths", 'pfws', kSharedReadOnly, "Array",
        Plexa::reading<&ListBoxColumns::getPreferredWidths> },
    { "visible", 'vsbl', kSharedReadOnly, "Array", Plexa::reading<&ListBoxColumns::getVisible> },
};
constinit const ListBoxColumns::Table kTable(kColumnMembers);

}

ListBoxColumns::ListBoxColumns(ListBoxElement& list, unsigned count)
    : TableObject("", kTable)
    , m_arrays { newObject<ColumnArray>(list, count, "", tellTitle),
        newObject<ColumnArray>(list, count, Variant(), tellWidth),
        newObject<ColumnArray>(list, count, Variant(), tellVisible) }
{
}

void ListBoxColumns::set(Member member, const BasicArray& values)
{
    for (uint32_t i = 0; i < values.length(); ++i)
        m_arrays[member]->putByIndex(i, values[i], nullptr);
}

}
