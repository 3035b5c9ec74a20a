/*
 * Runs the layout manager that an element holds, be it a live object or a script object, by
 * calling its method by name. Both entry points go through callManager, which turns a failing code
 * into an exception. The question whether the layout is settled goes to the manager's C++ class
 * instead.
 */
#include "toolkit/layout/auto_layout_manager.h"

#include "toolkit/script_values.h"

namespace Vantix {

Ref<LiveObject> newAutoLayoutManager(ElementBase& container)
{
    return newObject<AutoLayoutManager>(container);
}

namespace {

// Managers that scripts write know of no strictness.
void callManager(ElementBase& element, const char* method, Array arguments, BadWords badWords)
{
    Variant manager = element.readProperty(kVnProperty_Layout);
    if (manager.isNull())
        return;
    Error error;
    Variant result;
    int code = VxCore::kDone;
    if (LiveObject* object = manager.getLiveObject()) {
        // Goes last, after the caller's own arguments: "layout" gets the mode and then this flag,
        // "resize" the flag alone.
        arguments.append(badWords == BadWords::Refuse);
        code = object->call(method, arguments, result, &error);
    } else if (manager.isScriptObject()) {
        code = invokeScriptObjectMethod(manager, method, arguments, result, &error);
    } else {
        throw RuntimeError(VxCore::kNotSupported, method);
    }
    if (code)
        throw error.isEmpty() ? RuntimeError(code) : RuntimeError(error);
}

}

void layoutElement(ElementBase& element, LayoutMode mode, BadWords badWords)
{
    callManager(element, "layout", { static_cast<int>(mode) }, badWords);
}

void resizeElement(ElementBase& element, BadWords badWords)
{
    callManager(element, "resize", {}, badWords);
}

bool isLayoutSettled(ElementBase& element)
{
    const Variant layout = element.getPropertyValue(kVnProperty_Layout);
    // The cast passes a null pointer through, so an element without a live object as its layout
    // gives false too.
    const auto* manager = dynamic_cast<const LayoutManagerBase*>(layout.getLiveObject());
    return manager && manager->isSettledFor(element);
}

}
