// Elements and their widgets: how they are made, let go of, and asked for their geometry.
#include "toolkit/elements/element_base.h"
#include "toolkit/elements/element_log.h"
#include "toolkit/graphics/ui_graphics.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/factory.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/peers/ui_widget_gstate.h"
#include "toolkit/runtime_error.h"
#include <ranges>

namespace Vantix {

UIWidget* ElementBase::getValidWidget() const
{
    return m_widget && m_widget->isValid() ? m_widget.get() : nullptr;
}

UIWidget* ElementBase::getPresentWidget() const
{
    return m_widget && m_widget->hasControl() ? m_widget.get() : nullptr;
}

int ElementBase::createWidgets(Error* error)
{
    int code = answerCode(error, [&] { createWidget(); });
    for (const Ref<ElementBase>& child : copyOfChildren())
        if (code == VxCore::kDone)
            code = child->createWidgets(error);
    if (code)
        return code;
    return answerCode(error, [&] { pushPropertiesToWidget(Push::Pending); });
}

void ElementBase::createWidget()
{
    if (hasValidWidget())
        return;
    // Null is a direction that comes from the container.
    for (uint32_t direction : { 'ldir', 'tdir' })
        if (!hasPropertyValue(direction))
            put(direction, nullptr, nullptr);

    const ElementBase* window = getWindow();
    const Variant theme = (window ? *window : *this).getCreationProperty("theme");
    WidgetCreator creator = theme.isUndefined() ? nullptr : getClassValue(theme.toString());
    if (!creator)
        creator = getClassValue({});
    if (!creator)
        throw RuntimeError(VxCore::kInternalError, getClassName());
    if (auto widget = creator(*this, 0))
        setWidget(std::move(widget));
}

void ElementBase::setWidget(std::unique_ptr<UIWidget> widget)
{
    if (m_widget) {
        if (has(kHasGraphics))
            widget->getGState().takeOver(m_widget->getGState());
        m_formerWidgets.push_back(std::move(m_widget));
    }
    std::erase_if(m_formerWidgets, [](const auto& former) { return !former->isReporting(); });
    m_widget = std::move(widget);
    if (has(kHasGraphics) && !m_store.find(kVnProperty_Graphics))
        m_store.put(kVnProperty_Graphics, newObject<UIGraphics>(*this));

    // The widget knows nothing yet, whatever the one before it was told.
    for (uint32_t id : m_store.getIDs())
        if (isValueStored(id)) {
            m_store.set(id, PropertyStore::Restored, isViewInSync(id));
            setViewInSync(id, false);
        }
}

void ElementBase::adoptBossWidget(UIWidget& boss)
{
    if (m_widget.get() == &boss)
        return;
    static_cast<void>(m_widget.release());
    m_widget.reset(&boss);
}

void ElementBase::releaseWidget()
{
    if (m_widget)
        m_widget->invalidate();
}

void ElementBase::releaseWidgets()
{
    // Long lists are emptied from their end.
    const auto children = copyOfChildren();
    for (const Ref<ElementBase>& child : children | std::views::reverse)
        child->releaseWidgets();
    try {
        releaseWidget();
    } catch (const Error& error) {
        logProblem(*this, "Error detaching widget: " + error.getFullText(), Problem::Error);
    }
}

// On the screen and off it.

int ElementBase::show()
{
    setVisible(true);
    return 0;
}

void ElementBase::hide()
{
    setVisible(false);
}

void ElementBase::setVisible(bool isVisible)
{
    UIWidget* widget = getValidWidget();
    if (!widget)
        return storeProperty(kVnProperty_Visible, isVisible);
    widget->show(isVisible);
    storePropertyValue(kVnProperty_Visible, isVisible, From::Widget);
}

// Geometry.

VxCore::Rect ElementBase::getBoundsRect()
{
    const Variant value = getPropertyValue(kVnProperty_Bounds);
    if (const Bounds* bounds = valueAs<Bounds>(value))
        return bounds->getEdges();
    const Variant preferred = readProperty(kVnProperty_PreferredSize);
    const Dimension* size = valueAs<Dimension>(preferred);
    return size
        ? VxCore::Rect { 0, 0, static_cast<double>(size->width()), static_cast<double>(size->height()) }
        : VxCore::Rect();
}

VxCore::Rect ElementBase::getWindowBounds()
{
    try {
        if (const UIWidget* widget = getValidWidget())
            return widget->getWindowBounds();
    } catch (const RuntimeError& error) {
        if (error.getError() != VxCore::kNotAvailable)
            throw;
    }

    const VxCore::Rect own = getBoundsRect();
    VxCore::Point origin;
    if (getParent())
        origin = { own.left, own.top };
    // The window's own place does not count.
    for (ElementBase* parent = getParent(); parent && parent->getParent(); parent = parent->getParent()) {
        const VxCore::Rect around = parent->getBoundsRect();
        origin = { origin.x + around.left, origin.y + around.top };
    }
    return { origin.x, origin.y, origin.x + own.right - own.left, origin.y + own.bottom - own.top };
}

Size ElementBase::getPreferredSize()
{
    const UIWidget* widget = getValidWidget();
    return toScriptUnits(
        widget ? widget->getPreferredSize() : frameworkInfo().getElementPreferredSize(*this));
}

void ElementBase::workOutProperty(uint32_t id, const Variant& value)
{
    const bool isOurs = !m_store.find(id) || m_store.has(id, PropertyStore::WorkedOut);
    writeProperty(id, value);
    m_store.set(id, PropertyStore::WorkedOut, isOurs);
}

bool ElementBase::hasOwnBounds() const
{
    return hasPropertyValue(kVnProperty_Bounds)
        && !m_store.has(kVnProperty_Location, PropertyStore::WorkedOut)
        && !m_store.has(kVnProperty_Size, PropertyStore::WorkedOut);
}

void ElementBase::forgetLayout()
{
    for (uint32_t id : { kVnProperty_Size, kVnProperty_PreferredSize })
        if (m_store.has(id, PropertyStore::WorkedOut))
            m_store.put(id, {});
}

Size ElementBase::getFrameSize(Size content)
{
    return content;
}

VxCore::Rect ElementBase::getOutset() const
{
    const UIWidget* widget = getValidWidget();
    return widget ? toScriptUnits(widget->getOutset()) : VxCore::Rect();
}

}
