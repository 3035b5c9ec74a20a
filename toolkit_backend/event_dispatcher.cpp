/*
 * Routes messages from the framework to the toolkit's widgets and to the menu elements of scripts.
 * Widgets are found by the address of the sender in a table whose entries guard both ends, so
 * neither has to sign off before it goes. Commands try the widget first and then a menu element
 * with the command's name; values go to widgets alone, and menu updates to menu elements alone.
 */
#include "toolkit_backend/event_dispatcher.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "toolkit/elements/element_log.h"
#include "toolkit/elements/menu_element.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/framework_widget.h"

namespace Vantix {

using Zalmo::CMessenger;

ZalmoEventDispatcher::ZalmoEventDispatcher(Zalmo::CExecutable& host)
    : CExecutableMessenger(&host, {}, { .isActive = true, .isVisible = true })
{
}

ZalmoEventDispatcher::~ZalmoEventDispatcher()
{
    // Done in this body because the table of handlers still exists here; members are destroyed
    // after it.
    stopForGood();
}

void ZalmoEventDispatcher::setHandler(CMessenger& source, FrameworkWidget& handler)
{
    // A second handler for the same source replaces the first.
    m_handlers[&source] = { Zalmo::AliveGuard(source), Zalmo::AliveGuard(handler) };
}

void ZalmoEventDispatcher::removeHandler(const CMessenger& source)
{
    m_handlers.erase(&source);
}

FrameworkWidget* ZalmoEventDispatcher::findHandler(const CMessenger* source) const
{
    const auto found = m_handlers.find(source);
    // The address alone proves nothing: a new sender may have been created where a dead one was.
    // The source's guard rules out such a stale entry.
    return found != m_handlers.end() && found->second.source ? found->second.handler.get() : nullptr;
}

FrameworkWidget* ZalmoEventDispatcher::findHandlerOf(const Zalmo::CMessage& message) const
{
    FrameworkWidget* handler = findHandler(message.source());
    if (handler)
        logFrameworkEvent(handler->getElement(), toVxString(message.id().getName()));
    return handler;
}

namespace {

// The entry that a script may have for a command of the host.
Ref<MenuElement> findMenu(Zalmo::CObjID command)
{
    const String name = toVxString(command.getName());
    return name.isEmpty() ? nullptr : MenuElement::findMenuElement(MenuElement::hostNameToMenuId(name));
}

}

bool ZalmoEventDispatcher::handleCommand(const Zalmo::CCommandMessage& message)
{
    FrameworkWidget* handler = findHandlerOf(message);
    if (handler && handler->handleCommand(message))
        return true;
    const Ref<MenuElement> menu = findMenu(message.id());
    // A script handler that fails leaves the command unhandled.
    return menu && menu->notify("onSelect") == VxCore::kDone;
}

bool ZalmoEventDispatcher::handleValue(const Zalmo::CValueMessage& message)
{
    FrameworkWidget* handler = findHandlerOf(message);
    return handler && handler->handleValue(message);
}

bool ZalmoEventDispatcher::handleMenu(const Zalmo::CMenuMessage& message)
{
    const Ref<MenuElement> menu = findMenu(message.id());
    if (!menu)
        return false;
    // Undefined means that the script has no say, so the item keeps the state it has.
    if (const Variant isChecked = menu->getPropertyValue(kVnProperty_Checked); !isChecked.isUndefined())
        message.checkItem(isChecked.toBoolean());
    if (const Variant isEnabled = menu->getPropertyValue(kVnProperty_Enabled); !isEnabled.isUndefined())
        message.enableItem(isEnabled.toBoolean());
    return menu->notify("onDisplay") == VxCore::kDone;
}

void ZalmoEventDispatcher::onChildStopped(Zalmo::CExecutable& child)
{
    // The widget may delete the child while it handles the command. The guard then turns empty,
    // and a second delete is avoided.
    const Zalmo::AliveGuard stopped(child);
    handleCommand(Zalmo::CCommandMessage(&child.messenger(), Zalmo::frameworkIDs().disposePane));
    if (stopped)
        delete &child;
}

}
