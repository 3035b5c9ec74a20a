/*
 * Keeps a copy of a message in the event queue and dispatches it when the event is executed. The
 * copy is needed because messages are made on the stack. A fixed target is stored as a plain
 * pointer, so forget has to be called before that messenger is gone; the other routes look up
 * their receiver at execution.
 */
#include "framework/core/messages/message_event.h"

#include "framework/core/messages/message.h"
#include "framework/core/process/input_turn.h"
#include "framework/core/process/process.h"

namespace Zalmo {

namespace {

// Sets the mark after cloning, because copying a message clears it.
std::unique_ptr<CMessage> postedCopy(const CMessage& message)
{
    std::unique_ptr<CMessage> copy = message.clone();
    copy->setPosted(true);
    return copy;
}

}

CMessageEvent::CMessageEvent(const CMessage& message, CMessenger* target, Route route, int8_t priority)
    : CProcessEvent(priority)
    , m_message(postedCopy(message))
    , m_target(target)
    , m_route(route)
{
}

CMessageEvent::CMessageEvent(const CMessageEvent& other)
    : CProcessEvent(other)
    , m_message(other.m_message ? postedCopy(*other.m_message) : nullptr)
    , m_target(other.m_target)
    , m_route(other.m_route)
{
}

CMessageEvent& CMessageEvent::operator=(const CMessageEvent& other)
{
    // Copied before anything changes, so assigning an event to itself works and a failed copy
    // leaves this one as it was.
    std::unique_ptr<CMessage> message = other.m_message ? postedCopy(*other.m_message) : nullptr;
    CProcessEvent::operator=(other);
    m_message = std::move(message);
    m_target = other.m_target;
    m_route = other.m_route;
    return *this;
}

CMessageEvent::~CMessageEvent() = default;

bool CMessageEvent::isValid() const
{
    // Once forget has cleared its target, a ToTarget event is invalid. The other routes need no
    // stored target.
    return m_message && (m_route != Route::ToTarget || m_target);
}

void CMessageEvent::forget(const CMessenger& messenger)
{
    if (m_message)
        m_message->forgetSource(messenger);
    if (m_target == &messenger)
        m_target = nullptr;
}

void CMessageEvent::execute()
{
    CMessenger* messenger = receiver();
    // Checked again here, since the receiver of the other routes can be missing at this moment.
    if (!m_message || !messenger)
        return;
    // A drop-down list tells what was chosen only after it has closed. That still belongs to the press.
    const InputTurn turn(messenger->getWindowHandle());
    messenger->dispatchMessage(*m_message);
}

CMessenger* CMessageEvent::receiver() const
{
    switch (m_route) {
    case Route::ToTarget:
        return m_target;
    case Route::ToProcess:
        return CProcess::getCurrent();
    case Route::ToCurrentTarget:
        return CMessenger::getCurrentTarget();
    }
    // Reached only with a value outside the enumeration.
    return nullptr;
}

bool postMessageEvent(const CMessage& message, CMessenger* target, Route route, int8_t priority)
{
    CProcess* process = CProcess::getCurrent();
    // A null target is refused for ToTarget alone; the other routes ignore it.
    if (!process || (route == Route::ToTarget && !target))
        return false;
    process->postEvent(std::make_unique<CMessageEvent>(message, target, route, priority));
    return true;
}

}
