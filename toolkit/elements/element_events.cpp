// Events of elements, and the handlers that scripts set for them.
#include "exposure/events/event_target.h"
#include "standins/engine/context.h"
#include "toolkit/elements/element_base.h"
#include "toolkit/elements/element_log.h"
#include "toolkit/elements/handler_failures.h"
#include "toolkit/elements/running_handler.h"
#include "toolkit/events/event_objects.h"
#include "toolkit/recursion_level.h"
#include <optional>

namespace Vantix {

void ElementBase::attachEventTarget()
{
    // Events climb through "parent". Listeners do not keep an element alive.
    addComponent(newObject<VxObjects::EventTarget>('prnt', VxObjects::EventTarget::Owner::Free).get());
}

int ElementBase::notify(const String& eventName)
{
    const Ref<ElementBase> keep(this);
    Variant result;
    Error error;
    const int code = notifyWithArgs(eventName, {}, result, &error);
    if (!hasFailed(code))
        return code;
    tellFailure(*this, eventName.isEmpty() ? getDefaultEventName() : eventName, error);
    return VxCore::kDone;
}

namespace {

// A script that calls what is no function fails with the code of a missing handler.
int codeOfScript(int code)
{
    return code == VxCore::kUnknownMethod ? VxCore::kFailed : code;
}

}

int ElementBase::notifyWithArgs(
    const String& eventName, const BasicArray& arguments, Variant& result, Error* error)
{
    // A handler may cause its own event, even twice each time. Once that has gone too far, no handler of the
    // element runs until the first one is back: the user reads of it once, and it comes to an end.
    constexpr int kDeepest = 50;
    const Ref<ElementBase> keep(this);
    const String handler = eventName.isEmpty() ? getDefaultEventName() : eventName;
    const RecursionLevel level(m_notificationDepth);
    m_isTooDeep = m_isTooDeep && m_notificationDepth > 1;
    if (m_isTooDeep)
        return VxCore::kDone;
    if (m_notificationDepth > kDeepest) {
        m_isTooDeep = true;
        // The event that was one too many need not have a handler itself.
        const String* running = RunningHandler::nameOf(*this);
        if (error) {
            error->push(VxCore::kFailed, (running ? *running : handler) + ": too much recursion");
            VxCore::Context::locate(*error);
        }
        return VxCore::kFailed;
    }

    // Listeners come before the script's own handler, and may keep it from being called.
    if (String type; findEventTypeForHandler(eventName, type)) {
        const bool wasAlive = isAlive();
        const auto event = newObject<VnUIEventObject>(
            type, VxObjects::EventObject::Flags { true, true, true }, Variant(this), 0);
        Error failure;
        const int code = dispatchEvent(*event, result, &failure);
        event->invalidate();
        if (event->isDefaultPrevented()) {
            if (code && error)
                error->push(failure);
            return codeOfScript(code);
        }
        // The answer is the handler's.
        if (code)
            tellFailure(*this, eventName, failure);
        result.clear();
        // A listener has removed the element.
        if (wasAlive && !isAlive())
            return VxCore::kDone;
    }
    logEvent(*this, handler);
    const bool hasHandler = canInvoke(handler);
    std::optional<RunningHandler> running;
    if (hasHandler)
        running.emplace(*this, &handler);
    const int answer = invoke(handler, arguments, result, error);
    running.reset();
    const int code = hasHandler ? codeOfScript(answer) : answer;
    logEvent(*this, handler, code == VxCore::kDone ? "handled" : "not handled");
    return code;
}

int ElementBase::dispatchEvent(LiveObject& event, Variant& result, Error* error)
{
    const Ref<ElementBase> keep(this);
    logDispatch(*this, event);
    const RunningHandler running(*this);
    const int code = call("dispatchEvent", { &event }, result, error);
    const auto* dispatched =
        static_cast<VxObjects::EventObject*>(event.getAs(VxObjects::EventObject::kInterfaceID));
    if (dispatched && dispatched->isDefaultPrevented())
        logDispatch(*this, event, "default handling prevented by EventHandler");
    return code;
}

}
