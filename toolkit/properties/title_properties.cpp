#include "toolkit/properties/title_properties.h"

#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/properties/text_properties.h"

namespace Vantix {

namespace {

constexpr PropertyID kTitle = 'titl';
constexpr PropertyID kTitleLayout = 'ttll';

// An element's own layout begins as a copy of the one that all elements of its class share.
void readLayout(ElementBase& element, Variant& value)
{
    const TitleLayout* shared = element.hasPropertyValue(kTitleLayout) ? nullptr : titleLayoutOf(value);
    if (!shared)
        return;
    value = newObject<TitleLayout>(shared->getFields());
    element.storePropertyValue(kTitleLayout, value, ElementBase::From::Widget);
}

Variant asLayout(ElementBase& element, const Variant& value)
{
    const Variant present = element.readProperty(kTitleLayout);
    return renewed(element, kTitleLayout, newObject<TitleLayout>(value, element, titleLayoutOf(present)));
}

bool tellLayout(ElementBase&, UIWidget& widget, const Variant& value)
{
    if (TitleLayout* layout = titleLayoutOf(value))
        widget.setTitleLayout(*layout);
    return true;
}

// The title under its old name.
void readText(ElementBase& element, Variant& value)
{
    value = element.readProperty(kTitle);
}

void writeText(ElementBase& element, const Variant& value)
{
    element.writeProperty(kTitle, value);
}

constexpr PropertyRow kMembers[] = {
    { .member = { "text", 'text', kSharedReadWrite | kSecondName, "string" },
        .write = writeText,
        .read = readText },
    { .member = { "title", 'titl', kSharedReadWrite, "string" },
        .initial = "",
        .accept = asLabel,
        .ask = askingLines<&UIWidget::getTitle>,
        .tell = telling<&UIWidget::setTitle> },
    { .member = { "titleLayout", 'ttll', kSharedReadWrite, "Object" },
        .accept = asLayout,
        .read = readLayout,
        .isBound = true,
        .tell = tellLayout },
    { .member = { "justify", 'jsfy', kSharedReadWrite, "string" },
        .initial = "left",
        .accept = asText,
        .ask = asking<&UIWidget::getTextJustify>,
        .tell = telling<&UIWidget::setTextJustify> },
};
constexpr std::span<const PropertyRow> kAll(kMembers);
constinit const PropertyTable kPlainTable(kAll.first(2));
constinit const PropertyTable kPlacedTable(kAll.first(3));
constinit const PropertyTable kJustifiedTable(kAll);

}

TitleProperties::TitleProperties()
    : UIElementProperties(kPlainTable)
{
}

TitleProperties::TitleProperties(const TitleLayout::Fields& usual)
    : UIElementProperties(usual.justify ? kJustifiedTable : kPlacedTable)
{
    setDefaultValue(kTitleLayout, newObject<TitleLayout>(usual));
    const char* justify = usual.justify == kCenter ? "center" : usual.justify == kRight ? "right" : "left";
    if (usual.justify)
        setDefaultValue(kVnProperty_Justify, justify);
}

}
