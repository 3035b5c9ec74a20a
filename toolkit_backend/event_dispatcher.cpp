#include "toolkit_backend/event_dispatcher.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"

namespace Vantix {

using Zalmo::CMessenger;

ZalmoEventDispatcher::ZalmoEventDispatcher(Zalmo::CExecutable& host)
    : CExecutable(&host, {}, { .isActive = true, .isVisible = true })
{
}

ZalmoEventDispatcher::~ZalmoEventDispatcher()
{
    stopForGood();
}

void ZalmoEventDispatcher::setHandler(CMessenger& source, CMessenger& handler)
{
    m_handlers[&source] = { Zalmo::AliveGuard(source), Zalmo::AliveGuard(handler) };
}

void ZalmoEventDispatcher::removeHandler(const CMessenger& source)
{
    m_handlers.erase(&source);
}

CMessenger* ZalmoEventDispatcher::findHandler(const CMessenger* source) const
{
    const auto found = m_handlers.find(source);
    return found != m_handlers.end() && found->second.source ? found->second.handler.get() : nullptr;
}

template <class Message>
bool ZalmoEventDispatcher::route(const Message& message, bool (CMessenger::*handle)(const Message&))
{
    CMessenger* handler = findHandler(message.source());
    return handler && (handler->*handle)(message);
}

bool ZalmoEventDispatcher::handleCommand(const Zalmo::CCommandMessage& message)
{
    return route(message, &CMessenger::handleCommand);
}

bool ZalmoEventDispatcher::handleValue(const Zalmo::CValueMessage& message)
{
    return route(message, &CMessenger::handleValue);
}

bool ZalmoEventDispatcher::handleKey(const Zalmo::CKeyboardMessage& message)
{
    return route(message, &CMessenger::handleKey);
}

bool ZalmoEventDispatcher::handleMenu(const Zalmo::CMenuMessage& message)
{
    return route(message, &CMessenger::handleMenu);
}

void ZalmoEventDispatcher::onChildStopped(Zalmo::CExecutable& child)
{
    const Zalmo::AliveGuard stopped(child);
    handleCommand(Zalmo::CCommandMessage(&child, Zalmo::frameworkIDs().disposePane));
    if (stopped)
        delete &child;
}

}
