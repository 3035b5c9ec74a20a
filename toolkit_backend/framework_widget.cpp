#include "toolkit_backend/framework_widget.h"

#include "toolkit/runtime_error.h"
#include "toolkit_backend/event_dispatcher.h"
#include "toolkit_backend/graphics/zalmo_font.h"
#include "toolkit_backend/vantix_for_zalmo.h"

namespace Vantix {

FrameworkWidget::FrameworkWidget(
    ElementBase& element, const char* objectID, const String& fontName, const FrameworkGState::Theme& theme)
    : UIWidget(element)
    , m_objectID(objectID)
    , m_gstate(*this, theme)
    , m_graphics(*this)
{
    UIFont* font = VantixForZalmo::get().getApplicationFont(fontName);
    if (!font)
        throw RuntimeError(VxCore::kFailed, "no font was registered for Vantix to use");
    m_gstate.UIWidgetGState::setFont(*font);
}

FrameworkWidget::~FrameworkWidget() = default;

FrameworkWidget* FrameworkWidget::of(const ElementBase* element)
{
    return element ? dynamic_cast<FrameworkWidget*>(element->getValidWidget()) : nullptr;
}

void* FrameworkWidget::getInterface(UIWidgetInterfaceID id) const
{
    if (id == kGraphics)
        return static_cast<UIWidgetGraphicsInterface*>(&m_graphics);
    return UIWidget::getInterface(id);
}

Zalmo::CFont FrameworkWidget::getFrameworkFont() const
{
    if (const auto* font = dynamic_cast<const ZalmoUIFont*>(m_gstate.getFont()))
        return font->getFrameworkFont();
    return getFrameworkView()->getTextFont();
}

void FrameworkWidget::registerSource(Zalmo::CMessenger& source)
{
    if (ZalmoEventDispatcher* dispatcher = VantixForZalmo::get().getEventDispatcher())
        dispatcher->setHandler(source, *this);
}

void FrameworkWidget::unregisterSource(const Zalmo::CMessenger& source)
{
    VantixForZalmo* toolkit = VantixForZalmo::instance();
    if (ZalmoEventDispatcher* dispatcher = toolkit ? toolkit->getEventDispatcher() : nullptr)
        dispatcher->removeHandler(source);
}

}
