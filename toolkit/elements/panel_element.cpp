#include "toolkit/elements/panel_element.h"

#include "toolkit/elements/vantix_base.h"
#include "toolkit/layout/auto_layout_manager.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/panel_interfaces.h"
#include "toolkit/properties/childname_properties.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/container_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/image_properties.h"
#include "toolkit/properties/panel_properties.h"
#include "toolkit/properties/text_properties.h"
#include "toolkit/properties/title_properties.h"
#include <algorithm>
#include <cmath>

namespace Vantix {

constinit const ElementClass PanelElement::kClass {
    .name = "Panel",
    .types = { { "panel" }, { "tabbedpanel" }, { "tab", "Panel" } },
    .interfaceID = 'M  $',
    .attributes = kIsContainer | kHasText | kHasGraphics | kHasBackgroundColors,
    .arguments = { kVnProperty_Text },
    .components = { own<ChildnameProperties>, shared<ComponentProperties>, shared<ContainerProperties>,
        shared<GeometryProperties>, shared<DisplayProperties>, shared<TextProperties> },
    .help = { .text = "A frame with a title around other elements. A `\"tabbedpanel\"` holds elements of the "
                      "type `\"tab\"` and shows one at a time, its `selection`, which takes an index, too. "
                      "Another choice calls `onChange`, and `find(text)` gives the tab with that title.",
        .creationProperties = "borderStyle:\"black\"|\"etched\"|\"gray\"|\"raised\"|\"sunken\"" },
};

namespace {

// What a type brings beside that. Where it matters whether the panel is in a workspace, the later row counts
// there.
struct PanelType
{
    const char* name;
    bool isInWorkspace;
    uint32_t attributes;
    const char* defaultEvent;
    ComponentMaker components[3];
};
constexpr PanelType kPanelTypes[] = {
    { "tabbedpanel", false, kIsControl, "onChange",
        { shared<ControlProperties>, placedTitle<0>, shared<TabbedPanelProperties> } },
    { "tab", false, 0, "", { shared<TabCommonProperties> } },
    { "tab", true, kCyclesFocus, "",
        { shared<TabCommonProperties>, shared<ImageProperties>, shared<WorkspaceTabProperties> } },
    { "document", true, kCyclesFocus, "",
        { shared<TabCommonProperties>, shared<WorkspaceDocumentProperties> } },
};

const PanelType* findPanelType(const String& name, bool isInWorkspace)
{
    const PanelType* found = nullptr;
    for (const PanelType& type : kPanelTypes)
        if (name == type.name && (isInWorkspace || !type.isInWorkspace))
            found = &type;
    return found;
}

constexpr NamedNumber kBorderStyles[] = { { "etched", 11 }, { "black", 3 }, { "gray", 5 }, { "sunken", 9 },
    { "raised", 8 } };
constexpr int kUsualBorder = 6;
constexpr int kNoBorder = 0;

}

PanelElement::PanelElement(WidgetCreator creator)
    : TElement(creator)
{
}

PanelElement::PanelElement(ElementBase* parent, const String& type)
    : TElement(parent, type)
{
    PanelElement::typeChanged(type);
}

void PanelElement::invalidate()
{
    releaseStatusBar();
    ElementBase::invalidate();
}

void PanelElement::visitReferences(VxCore::ReferenceVisitor& visitor)
{
    ElementBase::visitReferences(visitor);
    if (m_statusBar)
        visitor.visit(*m_statusBar);
}

// The type.

bool PanelElement::isTabbedPanel() const
{
    return getElementType() == "tabbedpanel";
}

bool PanelElement::isInWorkspace() const
{
    const ElementBase* parent = getParent();
    return parent && parent->getClassName() == "Workspace";
}

void PanelElement::typeChanged(const String& name)
{
    for (UIElementProperties* properties : std::exchange(m_typeProperties, {}))
        removeComponent(properties);
    releaseStatusBar();

    const PanelType* type = findPanelType(name, isInWorkspace());
    setAttributes(kClass.attributes | (type ? type->attributes : 0));
    setDefaultEventName(type ? type->defaultEvent : "");
    if (!type)
        return;
    for (const ComponentMaker& maker : type->components)
        if (maker.make)
            m_typeProperties.push_back(&attach(maker));
    const uint32_t ids[] = { kVnProperty_Visible };
    if (type->isInWorkspace)
        markPropertiesFromWidget(ids);
}

void PanelElement::applyArguments(const BasicArray& arguments)
{
    ElementBase::applyArguments(arguments);
    readPanelCoordinatesMode();
}

void PanelElement::applyCreationProperties()
{
    ElementBase::applyCreationProperties();
    if (!getCreationProperty("borderStyle").isUndefined())
        addStyle(kHasBorderStyle);
    readPanelCoordinatesMode();
}

int PanelElement::getBorderStyle() const
{
    const Variant wanted = getCreationProperty("borderStyle");
    if (wanted.isUndefined())
        return kUsualBorder;
    for (const NamedNumber& style : kBorderStyles)
        if (wanted.toString() == style.name)
            return style.number;
    return kNoBorder;
}

// Children and pages.

bool PanelElement::isTypeRegisteredAnywhere(const String& type) const
{
    return isTabbedPanel() ? type == "panel" || type == "tab" : ElementBase::isTypeRegisteredAnywhere(type);
}

void PanelElement::insertChild(ElementBase& child, int index)
{
    ElementBase::insertChild(child, index);
    if (isTabbedPanel())
        return selectDefaultTab();
    // Their places depend on what is now known.
    UIWidget* widget = getValidWidget();
    if (widget && m_knowsPanelCoordinates && m_coordinates == Coordinates::Undecided
        && usesPanelCoordinates())
        widget->setBounds(widget->getBounds());
}

void PanelElement::removeChild(ElementBase& child)
{
    const bool wasSelected = isTabbedPanel() && elementOf(getPropertyValue(kVnProperty_Selection)) == &child;
    ElementBase::removeChild(child);
    if (!wasSelected || !isAlive())
        return;
    // The widget may have brought another page forward.
    storePropertyValue(kVnProperty_Selection, nullptr, From::Widget);
    refreshPropertyFromWidget(kVnProperty_Selection);
    selectDefaultTab();
}

ElementBase* PanelElement::findPage(const Variant& value) const
{
    const auto& children = getChildren();
    ElementBase* page = nullptr;
    if (value.isLiveObject()) {
        const auto found = std::find(children.begin(), children.end(), elementOf(value));
        page = found == children.end() ? nullptr : *found;
    } else {
        const double index = std::trunc(value.toNumber());
        const bool isInside = index >= 0 && index < static_cast<double>(children.size());
        page = isInside ? children[static_cast<std::size_t>(index)] : nullptr;
    }
    return page && page->readProperty(kVnProperty_Enabled).toBoolean() ? page : nullptr;
}

void PanelElement::selectDefaultTab()
{
    if (getPropertyValue(kVnProperty_Selection).getLiveObject())
        return;
    for (const Ref<ElementBase>& page : copyOfChildren())
        if (findPage(page))
            return writeProperty(kVnProperty_Selection, page);
}

// Widgets and layout.

int PanelElement::createWidgets(Error* error)
{
    const bool isWaiting = isInWorkspace() && getCreationProperty("locator").toString() == "deferred";
    const int code = isWaiting ? VxCore::kDone : ElementBase::createWidgets(error);
    if (code || !isInWorkspace() || getElementType() != "document")
        return code;
    return answerCode(error, [this] { attachStatusBar(); });
}

Size PanelElement::getFrameSize(Size content)
{
    m_hasFrameSize = true;
    UIWidget* widget = getValidWidget();
    return toScriptUnits(
        widget ? widget->getFrameSize(toDeviceUnits(content)) : ElementBase::getFrameSize(content));
}

void PanelElement::layoutOnce()
{
    if (std::exchange(m_isLaidOut, true))
        return;
    try {
        layoutElement(*this);
    } catch (...) {
        m_isLaidOut = false;
        throw;
    }
    if (!hasPropertyValue(kVnProperty_Bounds))
        workOutProperty(kVnProperty_Size, newObject<Dimension>(readProperty(kVnProperty_PreferredSize)));
    pushPropertiesToWidget(Push::Pending);
}

// The status bar of a document belongs to its widget.

void PanelElement::attachStatusBar()
{
    constexpr uint32_t kFixed[] = { kVnProperty_Bounds, kVnProperty_Enabled, kVnProperty_HelpTip,
        kVnProperty_Location, kVnProperty_MaximumSize, kVnProperty_MinimumSize, kVnProperty_Size,
        kVnProperty_Visible };
    constexpr uint32_t kHidden[] = { kVnProperty_Hide, kVnProperty_Show };

    const UIWidget* widget = getValidWidget();
    ElementBase* bar = widget ? widget->getDocumentInterface().getStatusbarElement() : nullptr;
    if (!bar)
        throw RuntimeError(VxCore::kInternalError);
    m_statusBar = bar;
    bar->setFocusCycle();
    bar->setReadOnlyProperties(kFixed);
    bar->setHiddenProperties(kHidden);
    storePropertyValue('stbr', bar, From::Widget);
}

void PanelElement::releaseStatusBar()
{
    const Ref<ElementBase> bar = std::exchange(m_statusBar, nullptr);
    if (!bar)
        return;
    if (ElementBase* parent = bar->getParent())
        parent->removeChild(*bar);
    else
        bar->invalidate();
}

// The places of the first version. Dialogs that were written for it say so, or their measures do.

void PanelElement::readPanelCoordinatesMode()
{
    const char* mode = VantixBase::compatibilityModeVn1PanelCoordinates;
    const VantixBase* toolkit = VantixBase::getInstance();
    m_knowsPanelCoordinates = toolkit && toolkit->isCompatibilityModeSet(mode);
    if (!m_knowsPanelCoordinates)
        return;
    for (ElementBase* element : { static_cast<ElementBase*>(this), getWindow() }) {
        const Ref<LiveObject> properties =
            element ? element->getPropertyValue(kVnProperty_CreationProps).getLiveObject() : nullptr;
        Variant isWanted;
        if (!properties || properties->get(mode, isWanted) || isWanted.isUndefined())
            continue;
        m_coordinates = isWanted.toBoolean() ? Coordinates::Panel : Coordinates::Content;
        return;
    }
}

bool PanelElement::usesPanelCoordinates()
{
    if (m_knowsPanelCoordinates && hasPropertyValue(kVnProperty_Size)
        && m_coordinates == Coordinates::Undecided && detectPanelCoordinates())
        m_coordinates = Coordinates::Panel;
    return m_coordinates == Coordinates::Panel;
}

// Children that keep clear of the title, and reach to the lower edge or nearly so, were placed from the outer
// edge.
bool PanelElement::detectPanelCoordinates()
{
    constexpr double kTitleHeight = 15;
    constexpr double kClearOfTitle = 20;
    constexpr double kSmallGap = 5;

    const UIWidget* widget = getValidWidget();
    if (!widget || m_hasFrameSize || getChildren().empty())
        return false;
    double top = 1 << 30;
    double bottom = -1;
    for (ElementBase* child : getChildren()) {
        const Variant value = child->getPropertyValue(kVnProperty_Bounds);
        if (const Bounds* bounds = valueAs<Bounds>(value)) {
            top = std::min(top, bounds->getEdges().top);
            bottom = std::max(bottom, bounds->getEdges().bottom);
        }
    }
    const int height = toScriptUnits(widget->getPreferredSize()).height;
    const double gap = height - bottom;
    if (height == 0 || top < kTitleHeight || top == gap)
        return false;
    return gap <= 0 || (top >= kClearOfTitle && gap <= kSmallGap);
}

}
