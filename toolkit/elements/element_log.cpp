#include "toolkit/elements/element_log.h"

#include "toolkit/elements/vantix_base.h"
#include "toolkit/events/event_objects.h"
#include "toolkit/peers/player_call.h"
#include "toolkit/peers/ui_widget.h"
#include <cstdio>

namespace Vantix {

namespace {

// The text is made only when it is wanted.
template <class Make> void logLine(int kind, Make make)
{
    VantixBase* toolkit = VantixBase::getInstance();
    if (toolkit && toolkit->isLoggingEnabled(kind))
        toolkit->log(kind, make());
}

String addressOf(const void* object)
{
    char digits[17];
    std::snprintf(digits, sizeof digits, "%lX", reinterpret_cast<unsigned long>(object));
    return digits;
}

String shorten(const String& text)
{
    constexpr std::size_t kLongest = 100;
    if (text.length() <= kLongest)
        return text;
    return text.view().substr(0, 30) + String(" ... ") + text.view().substr(text.length() - 60);
}

}

String describe(const ElementBase& element)
{
    String text = "[" + element.getClassName() + ":" + addressOf(&element);
    if (!element.getName().isEmpty())
        text += " '" + element.getName() + "'";
    if (const UIWidget* widget = element.getValidWidget())
        text += " W:" + addressOf(widget) + "->" + addressOf(widget->getFrameworkControl());
    return text + "]";
}

void logLifecycle(const ElementBase& element, const char* text)
{
    logLine(kLogLifecycle, [&] { return describe(element) + " " + text; });
}

void logProblem(const ElementBase& element, const String& text, Problem problem)
{
    const bool isError = problem == Problem::Error;
    logLine(isError ? kLogErrors : kLogWarnings,
        [&] { return (isError ? "Error: " : "Warning: ") + describe(element) + " " + text; });
}

void logFrameworkEvent(const ElementBase& element, const String& name)
{
    logLine(kLogFrameworkEvents, [&] { return describe(element) + " framework event " + name; });
}

void logEvent(const ElementBase& element, const String& name, const char* detail)
{
    logLine(kLogScriptEvents, [&] { return describe(element) + " " + name + " event " + detail; });
}

void logDispatch(const ElementBase& element, LiveObject& event, const char* detail)
{
    logLine(kLogScriptEvents, [&] {
        const auto* known = dynamic_cast<VnEventObject*>(&event);
        const String text = known ? known->getLogInfo() : event.getClassName();
        return describe(element) + " " + text + (detail ? String(": event ") + detail : String());
    });
}

void logPlayerCall(const ElementBase& element, const MoviraPlayerCall& call, const Variant& result)
{
    logLine(kLogFrameworkEvents, [&] {
        return describe(element) + " player: " + call.getDisplayText() + " = " + getDisplayText(result);
    });
}

void logPropertyChange(const ElementBase& element, uint32_t id, const Variant& value)
{
    logLine(kLogProperties, [&] {
        String name;
        element.getNameForID(id, name, VxCore::kJavaScriptNames);
        return describe(element) + " property '" + name + "' = " + shorten(value.toString());
    });
}

}
