#pragma once

#include "toolkit/elements/element_base.h"

// What elements tell the toolkit's log. Nothing happens while there is no listener for the kind.
namespace Vantix {

void logLifecycle(const ElementBase& element, const char* text);
enum class Problem { Warning, Error };
void logProblem(const ElementBase& element, const String& text, Problem problem);
void logFrameworkEvent(const ElementBase& element, const String& name);
void logEvent(const ElementBase& element, const String& name, const char* detail = "handler called");
void logDispatch(const ElementBase& element, LiveObject& event, const char* detail = nullptr);
void logPropertyChange(const ElementBase& element, uint32_t id, const Variant& value);

struct MoviraPlayerCall;
void logPlayerCall(const ElementBase& element, const MoviraPlayerCall& call, const Variant& result);

// Class and address, the name, and the widget with its control.
String describe(const ElementBase& element);

}
