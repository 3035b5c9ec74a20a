#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

// A list of items, with one column or several.
class ListBoxElement : public TElement<ListBoxElement>
{
public:
    static const ElementClass kClass;

    explicit ListBoxElement(WidgetCreator creator);
    ListBoxElement(ElementBase* parent, const String& type);

    // The bits of the style word: which creation properties were given.
    enum ListStyle : uint32_t {
        kHasCreationItems = 0x10,
        kSelectsSeveral = 0x20,
        kHasColumns = 0x40,
        kShowsHeaders = 0x80,
        kHasColumnTitles = 0x100,
        kHasColumnWidths = 0x200,
        kHasColumnVisible = 0x400,
    };

    unsigned getNumberOfColumns() const { return m_columns; }

    void applyArguments(const BasicArray& arguments) override;
    void applyCreationProperties() override;
    Size getPreferredSize() override;

private:
    void createColumns();

    unsigned m_columns = 1;
};

// A list whose nodes hold further items.
class TreeViewElement : public TElement<TreeViewElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    void applyArguments(const BasicArray& arguments) override;
    void applyCreationProperties() override;
    Size getPreferredSize() override;
};

}
