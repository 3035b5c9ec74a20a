/*
 * Makes the factory that was built last reachable from the whole process, and shows its message
 * boxes through the engine's dialogs unless a back end overrides them. The constructor also
 * registers the toolkit's error texts and event classes, and the destructor removes them.
 * frameworkInfo works without a factory too.
 */
#include "toolkit/peers/factory.h"

#include "standins/engine/dialogs.h"
#include "toolkit/events/event_objects.h"

namespace Vantix {

namespace {

constinit Factory* theFactory = nullptr;

// What the toolkit's own errors say.
constexpr std::pair<int, const char*> kErrorTexts[] = {
    { 501, "Vantix is not initialized" },
    { 502, "UI element type '%1' is unknown or invalid in this context" },
    { 503, "UI element type is required" },
    { 504, "List item type is required" },
    { 505, "selection target '%1' is not a list index or ListItem" },
    { 506, "Error creating UI framework control for '%1'" },
    { 507, "Error setting initial bounds for '%1'" },
    { 508, "Error setting initial text for '%1'" },
    { 509, "Invalid image data" },
    { 510, "Invalid font name '%1'" },
    { 511, "Invalid font style '%1'" },
    { 512, "Element type '%1' is not supported by this application" },
    { 513, "Unknown alignment '%1'" },
    { 514, "Invalid alignment combination: offending value is '%1'" },
    { 515, "Cannot set %1 property for this element type" },
    { 516, "Cannot change registration of existing type '%1'" },
};

}

Factory::Factory(ResourceNameService& names, FrameworkInfo& info)
    : m_names(names)
    , m_info(info)
{
    // The derived part of the object does not exist yet, so nothing called from here may use the
    // pure virtual methods.
    theFactory = this;
    for (const auto& [code, text] : kErrorTexts)
        Error::defineError(code, text);
    registerEventClasses();
}

Factory::~Factory()
{
    removeEventClasses();
    for (const auto& [code, text] : kErrorTexts)
        Error::undefineError(code);
    // An older factory that dies after a newer one was made must leave the newer one in place.
    if (theFactory == this)
        theFactory = nullptr;
}

Factory* Factory::getFactory()
{
    return theFactory;
}

namespace {

String titleOr(const String& title, const char* general)
{
    return title.isEmpty() ? general : title;
}

}

void Factory::alert(const String& message, const String& title, bool hasErrorIcon)
{
    VxCore::Dialogs::alert(titleOr(title, "Script Alert"), message, hasErrorIcon);
}

bool Factory::confirm(const String& message, const String& title, bool isYesDefault)
{
    // The last argument of the dialog has the opposite sense, so a default of yes is passed as
    // false.
    return VxCore::Dialogs::confirm(titleOr(title, "Script Alert"), message, !isYesDefault);
}

bool Factory::prompt(const String& message, String& text, const String& title)
{
    // The dialog gets a copy, so the caller's text changes only after the user has agreed.
    String answer = text;
    if (!VxCore::Dialogs::prompt(titleOr(title, "Script Prompt"), message, answer))
        return false;
    text = answer;
    return true;
}

FrameworkInfo& frameworkInfo()
{
    // Being static, the defaults outlive the call that returns a reference to them.
    static FrameworkInfo defaults;
    return theFactory ? theFactory->getFrameworkInfo() : defaults;
}

}
