// Events of elements, and the handlers that scripts set for them.
#include "toolkit/elements/element_base.h"
#include "toolkit/elements/element_log.h"

namespace Vantix {

void ElementBase::attachEventTarget() { }

int ElementBase::notify(const String& eventName)
{
    Variant result;
    return notifyWithArgs(eventName, {}, result, nullptr);
}

int ElementBase::notifyWithArgs(
    const String& eventName, const BasicArray& arguments, Variant& result, Error* error)
{
    const Ref<ElementBase> keep(this);
    const String handler = eventName.isEmpty() ? getDefaultEventName() : eventName;
    logEvent(*this, handler);
    const int code = invoke(handler, arguments, result, error);
    logEvent(*this, handler, code == VxCore::kDone ? "handled" : "not handled");
    return code;
}

int ElementBase::dispatchEvent(LiveObject& event, Variant& result, Error* error)
{
    logDispatch(*this, event);
    return call("dispatchEvent", { &event }, result, error);
}

}
