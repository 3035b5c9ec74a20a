#include "toolkit/properties/text_properties.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/text_utilities.h"
#include <algorithm>

namespace Vantix {

Variant asLabel(ElementBase& element, const Variant& value)
{
    const String text = value.toString().localize();
    const String mnemonic = element.has(kHasMnemonic) ? getAcceleratorChar(text) : String();
    // One that no key has leaves the element as it was.
    if (!mnemonic.isEmpty())
        element.put(kVnProperty_ShortcutKey, mnemonic, nullptr);
    return text;
}

namespace {

constexpr PropertyRow kTextMembers[] = {
    { .member = { "characters", 'chrs', kSharedReadWrite, "number;0;;0" }, .accept = asUnsigned },
    { .member = { "justify", 'jsfy', kSharedReadWrite, "string" },
        .initial = "left",
        .accept = asText,
        .ask = asking<&UIWidget::getTextJustify>,
        .tell = telling<&UIWidget::setTextJustify> },
    { .member = { "text", 'text', kSharedReadWrite, "string" },
        .initial = "",
        .accept = asLabel,
        .ask = askingLines<&UIWidget::getText>,
        .tell = telling<&UIWidget::setText> },
};
constinit const PropertyTable kTextTable(kTextMembers);

void writeSelection(ElementBase& element, const Variant& value)
{
    const String typed = value.toString().convertLF(3);
    UIWidget* widget = element.getValidWidget();
    if (!widget) {
        const String rest = element.readProperty(kVnProperty_Text).toString();
        return element.storeProperty(kVnProperty_Text, typed + rest);
    }

    const auto [start, end] = widget->getTextSelection();
    const String text = widget->getText();
    if (end < start || start > text.length())
        return;
    const std::u16string_view before = text.view().substr(0, start);
    const std::u16string_view after = text.view().substr(std::min<std::size_t>(end, text.length()));
    widget->setText(String(before) + typed + String(after));
    const unsigned place = start + static_cast<unsigned>(typed.length());
    widget->setTextSelection({ place, place });
    element.refreshPropertyFromWidget(kVnProperty_Text);
}

Variant askSelection(ElementBase&, UIWidget& widget)
{
    const auto [start, end] = widget.getTextSelection();
    const String text = widget.getText();
    if (end <= start || start >= text.length())
        return "";
    return String(text.view().substr(start, end - start)).convertLF(3);
}

constexpr PropertyRow kSelectionMembers[] = {
    { .member = { "textselection", 'tslc', kSharedReadWrite, "string" },
        .initial = "",
        .write = writeSelection,
        .ask = askSelection },
};
constinit const PropertyTable kSelectionTable(kSelectionMembers);

}

TextProperties::TextProperties()
    : UIElementProperties(kTextTable)
{
}

TextSelectProperties::TextSelectProperties()
    : UIElementProperties(kSelectionTable)
{
}

void TextSelectProperties::initialize(ElementBase& element)
{
    const uint32_t ids[] = { kVnProperty_TextSelection };
    element.markPropertiesFromWidget(ids);
}

}
