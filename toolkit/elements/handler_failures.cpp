#include "toolkit/elements/handler_failures.h"

#include "exposure/script_error_text.h"
#include "framework/core/lasting.h"
#include "hostactions/error_codes.h"
#include "toolkit/elements/element_log.h"
#include "toolkit/peers/factory.h"
#include <algorithm>

namespace Vantix {

namespace {

// The end of a script or of its engine, and what the user has cancelled, are no news.
bool isNews(const Error& error)
{
    const int code = error.getCode();
    const bool isEngineGone = code == VxCore::kInvalidObject && error.getTop().line < 0;
    return code != VxCore::kScriptStopped && code != Fault::UserCancelled && !isEngineGone;
}

// They come again as soon as the user has closed the box.
constexpr const char* kRecurring[] = { "onDraw", "onActivate", "onDeactivate", "mousemove", "mouseover",
    "mouseout", "keyup" };

struct Told
{
    Zalmo::AliveGuard<ElementBase> window;
    String text;
};

bool isToldAlready(ElementBase& element, const String& text)
{
    auto& all = Zalmo::lasting<[] { return std::vector<Told>(); }>();
    std::erase_if(all, [](const Told& each) { return !each.window; });
    ElementBase* window = element.getWindow(ElementBase::Ancestors::Any);
    ElementBase* place = window ? window : &element;
    const auto isSame = [&](const Told& each) { return each.window.get() == place && each.text == text; };
    if (std::ranges::any_of(all, isSame))
        return true;
    all.push_back({ Zalmo::AliveGuard(place), text });
    return false;
}

}

void tellFailure(ElementBase& element, const String& event, const Error& error)
{
    logProblem(element, "Error in " + event + ": " + error.getFullText(), Problem::Error);
    Factory* factory = Factory::getFactory();
    if (!factory || error.isEmpty() || !isNews(error))
        return;
    const String text = Plexa::describeScriptError(error);
    const bool isRecurring = std::ranges::any_of(kRecurring, [&](const char* each) { return event == each; });
    if (!isRecurring || !isToldAlready(element, text))
        factory->alert(text, "Script Error", true);
}

}
