#include "toolkit/events/mouse_state.h"
#include <cstdio>
#include <iterator>

namespace Vantix {

namespace {

constexpr const char* kEventNames[] = { "", "mousedown", "mouseup", "click", "mousemove", "mouseover",
    "mouseout" };

}

String MouseState::getEventTypeName() const
{
    const auto index = static_cast<std::size_t>(type);
    return index < std::size(kEventNames) ? kEventNames[index] : "";
}

MouseState::EventType MouseState::findEventType(const String& name)
{
    for (std::size_t i = 1; i < std::size(kEventNames); ++i)
        if (name == kEventNames[i])
            return static_cast<EventType>(i);
    return EventType::None;
}

String MouseState::getLogInfo() const
{
    char text[200];
    std::snprintf(text, sizeof text, "btn:%d screenXY:%d/%d clientXY:%d/%d target:%lX relTarget:%lX", button,
        screenX, screenY, clientX, clientY, reinterpret_cast<unsigned long>(target.get()),
        reinterpret_cast<unsigned long>(relatedTarget.get()));
    return text;
}

String MouseButtonsState::getLogInfo() const
{
    String text = "MouseButtons:";
    for (int number = 1; number <= 5; ++number)
        if (buttonIsPressed(1u << (number - 1)))
            text += String::fromNumber(number);
    return text + ": ";
}

}
