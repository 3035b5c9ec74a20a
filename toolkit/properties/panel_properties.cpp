#include "toolkit/properties/panel_properties.h"

#include "toolkit/elements/menu_element.h"
#include "toolkit/elements/panel_element.h"
#include "toolkit/peers/panel_interfaces.h"
#include "toolkit/properties/container_properties.h"
#include "toolkit/script_values.h"

namespace Vantix {

namespace {

// The components of panels are attached to nothing else.
PanelElement& panelOf(ElementBase& element)
{
    return static_cast<PanelElement&>(element);
}

Variant filled()
{
    return Array { "fill", "fill" };
}

// Whatever a script wants: a page is as large as its panel.
Variant asFilled(ElementBase&, const Variant&)
{
    return filled();
}

Variant asStack(ElementBase&, const Variant&)
{
    return "stack";
}

// The widget's side. Reading needs the interface, writing waits for it.

template <class Interface> constexpr UIWidget::UIWidgetInterfaceID kInterface = UIWidget::kTab;
template <>
constexpr UIWidget::UIWidgetInterfaceID kInterface<UIWidgetSelectionInterface> = UIWidget::kSelection;
template <>
constexpr UIWidget::UIWidgetInterfaceID kInterface<UIWidgetDocumentInterface> = UIWidget::kDocument;

template <class Interface> Interface* find(const UIWidget& widget)
{
    return static_cast<Interface*>(widget.getInterface(kInterface<Interface>));
}

template <class Interface> Interface& require(const UIWidget* widget)
{
    Interface* found = widget ? find<Interface>(*widget) : nullptr;
    if (!found)
        throw RuntimeError(VxCore::kInternalError);
    return *found;
}

template <class Interface, auto Getter> Variant askingPart(ElementBase&, UIWidget& widget)
{
    return (require<Interface>(&widget).*Getter)();
}

template <class Interface, class Parameter>
std::remove_cvref_t<Parameter> valueTypeOf(void (Interface::*)(Parameter));

template <class Interface, auto Setter> bool tellingPart(ElementBase&, UIWidget& widget, const Variant& value)
{
    Interface* found = find<Interface>(widget);
    if (found)
        (found->*Setter)(widgetValue<decltype(valueTypeOf(Setter))>(value));
    return found;
}

// Tabbed panels.

void writeSelection(ElementBase& panel, const Variant& value)
{
    if (value.isNull())
        return panel.storeProperty(kVnProperty_Selection, nullptr);
    ElementBase* page = panelOf(panel).findPage(value);
    if (!page)
        throw RuntimeError(VxCore::kBadArgument, value);
    panel.storeProperty(kVnProperty_Selection, page);
}

Variant askSelection(ElementBase&, UIWidget& widget)
{
    LiveObject* page = require<UIWidgetSelectionInterface>(&widget).getSelection();
    return page ? Variant(page) : Variant(nullptr);
}

bool tellSelection(ElementBase& panel, UIWidget& widget, const Variant& value)
{
    auto* pages = find<UIWidgetSelectionInterface>(widget);
    if (pages && !pages->setSelection(value.getLiveObject()))
        panel.refreshPropertyFromWidget(kVnProperty_Selection);
    return pages;
}

constexpr PropertyRow kTabbedMembers[] = {
    { .member = { "alignChildren", 'alch', kSharedReadWrite, "array;;;fill" }, .accept = asFilled },
    { .member = { "find", 'find', kSharedMethod, "Object,text:string" }, .call = findChildByText },
    { .member = { "orientation", 'ornt', kSharedReadWrite, "string" },
        .initial = "stack",
        .accept = asStack },
    { .member = { "selection", 'slct', kSharedReadWrite, "Object" },
        .initial = nullptr,
        .write = writeSelection,
        .ask = askSelection,
        .tell = tellSelection },
};
constinit const PropertyTable kTabbedTable(kTabbedMembers);

// Pages.

bool tellActive(ElementBase&, UIWidget& widget, const Variant& value)
{
    const bool isTab = find<UIWidgetTabInterface>(widget);
    if (isTab)
        widget.setActive(value.toBoolean());
    return isTab;
}

Variant show(ElementBase& element, const BasicArray&)
{
    const Ref<ElementBase> keep(&element);
    panelOf(element).layoutOnce();
    element.notify("onShow");
    UIWidget* widget = element.getValidWidget();
    if (!widget)
        throw RuntimeError(VxCore::kInternalError);
    widget->show(true);
    element.refreshPropertyFromWidget(kVnProperty_Visible);
    return 0;
}

Variant close(ElementBase& element, const BasicArray&)
{
    require<UIWidgetTabInterface>(element.getValidWidget()).close();
    return {};
}

constexpr PropertyRow kTabMembers[] = {
    { .member = { "active", 'actv', kSharedReadWrite, "boolean;;;false" },
        .initial = false,
        .accept = asBoolean,
        .ask = asking<&UIWidget::getActive>,
        .tell = tellActive },
    { .member = { "alignment", 'alin', kSharedReadWrite, "string;;;center" }, .accept = asFilled },
    { .member = { "close", 'clos', kSharedMethod, "undefined,return:any" }, .call = close },
    { .member = { "show", 'show', kSharedMethod, "any" }, .call = show },
};
constinit const PropertyTable kTabTable(kTabMembers);

// Tabs of workspaces.

Variant asMenu(ElementBase&, const Variant& value)
{
    if (!value.isNull() && !elementAs<MenuElement>(value))
        throw RuntimeError(VxCore::kWrongType, value);
    return value;
}

bool tellMenu(ElementBase&, UIWidget& widget, const Variant& value)
{
    auto* tab = find<UIWidgetTabInterface>(widget);
    if (tab)
        tab->setMenu(value.getLiveObject());
    return tab;
}

constexpr PropertyRow kWorkspaceTabMembers[] = {
    { .member = { "menu", 'menu', kSharedReadWrite, "Object" }, .accept = asMenu, .tell = tellMenu },
    { .member = { "minimized", 'mnmz', kSharedReadWrite, "boolean;;;false" },
        .initial = false,
        .accept = asBoolean,
        .ask = askingPart<UIWidgetTabInterface, &UIWidgetTabInterface::getMinimized>,
        .tell = tellingPart<UIWidgetTabInterface, &UIWidgetTabInterface::setMinimized> },
};
constinit const PropertyTable kWorkspaceTabTable(kWorkspaceTabMembers);

// Documents of workspaces.

using Document = UIWidgetDocumentInterface;

Variant asFile(ElementBase&, const Variant& value)
{
    if (value.isMissing())
        return {};
    VxCore::FileSpec file;
    if (value.isString())
        file = VxCore::FileSpec(value.toString()).resolve();
    else if (const VxCore::FileSpec* given = value.getFileSpec())
        file = *given;
    if (file.isEmpty())
        throw RuntimeError(VxCore::kBadArgument, value);
    if (!file.exists())
        throw RuntimeError(VxCore::kFileNotFound, value);
    if (!file.isFile())
        throw RuntimeError(VxCore::kBadArgument, value);
    return file;
}

bool tellProxy(ElementBase&, UIWidget& widget, const Variant& value)
{
    auto* document = find<Document>(widget);
    if (document)
        document->setProxy(value.getFileSpec());
    return document;
}

Variant asVisible(ElementBase&, const Variant&)
{
    return true;
}

bool tellVisible(ElementBase&, UIWidget& widget, const Variant& value)
{
    const bool isDocument = find<Document>(widget);
    if (isDocument)
        widget.setVisible(value.toBoolean());
    return isDocument;
}

Variant stay(ElementBase&, const BasicArray&)
{
    return {};
}

constexpr PropertyRow kDocumentMembers[] = {
    { .member = { "extendedTitle", 'xttl', kSharedReadWrite, "string" },
        .accept = asText,
        .ask = askingPart<Document, &Document::getExtendedTitle>,
        .tell = tellingPart<Document, &Document::setExtendedTitle> },
    { .member = { "filePath", 'dcph', kSharedReadWrite, "string" },
        .accept = asText,
        .ask = askingPart<Document, &Document::getFilePath>,
        .tell = tellingPart<Document, &Document::setFilePath> },
    // Documents stay, where other elements have a method that works.
    { .member = { "hide", 'hide', VxCore::kReadOnlyProperty | VxCore::kNotEnumerated, nullptr },
        .call = stay },
    { .member = { "modified", 'mdfy', kSharedReadWrite, "boolean;;;false" },
        .initial = false,
        .accept = asBoolean,
        .ask = askingPart<Document, &Document::getModified>,
        .tell = tellingPart<Document, &Document::setModified> },
    { .member = { "proxy", 'prxy', kSharedReadWrite, "File" }, .accept = asFile, .tell = tellProxy },
    { .member = { "statusbar", 'stbr', kSharedReadOnly, "Object" } },
    { .member = { "visible", 'vsbl', kSharedReadWrite, "boolean;;;true" },
        .initial = true,
        .accept = asVisible,
        .ask = asking<&UIWidget::getVisible>,
        .tell = tellVisible },
};
constinit const PropertyTable kDocumentTable(kDocumentMembers);

}

TabbedPanelProperties::TabbedPanelProperties()
    : UIElementProperties(kTabbedTable)
{
    setDefaultValue(kVnProperty_AlignChildren, filled());
}

TabCommonProperties::TabCommonProperties()
    : UIElementProperties(kTabTable)
{
    setDefaultValue(kVnProperty_Alignment, filled());
}

WorkspaceTabProperties::WorkspaceTabProperties()
    : UIElementProperties(kWorkspaceTabTable)
{
}

WorkspaceDocumentProperties::WorkspaceDocumentProperties()
    : UIElementProperties(kDocumentTable)
{
}

}
