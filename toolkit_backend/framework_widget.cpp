/*
 * Ties an element of the toolkit to a view of the framework. The constructor gives the widget its
 * font, key messages of the view go to the script's listeners through notifyKey, and message
 * sources are entered with the toolkit's dispatcher so that the widget can be found by its source
 * again. Leaving the dispatcher and searching it also work when the toolkit has already ended;
 * entering asks for a toolkit that is there.
 */
#include "toolkit_backend/framework_widget.h"

#include "framework/core/process/key_modifiers.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "toolkit/elements/element_log.h"
#include "toolkit/events/event_objects.h"
#include "toolkit/runtime_error.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/event_dispatcher.h"
#include "toolkit_backend/graphics/zalmo_font.h"
#include "toolkit_backend/keys.h"
#include "toolkit_backend/vantix_for_zalmo.h"
#include <algorithm>

namespace Vantix {

using namespace Zalmo;

namespace {

// The keys that listeners hear of, by the system's codes: from the first to the last of each range.
constexpr std::pair<uint32_t, uint32_t> kToldKeys[] = { { VK_BACK, VK_TAB }, { VK_RETURN, VK_RETURN },
    { VK_PAUSE, VK_PAUSE }, { VK_ESCAPE, VK_ESCAPE }, { VK_SPACE, VK_DOWN }, { VK_SNAPSHOT, VK_DELETE },
    { '0', '9' }, { 'A', 'Z' }, { VK_NUMPAD0, VK_ADD }, { VK_SUBTRACT, VK_F12 }, { VK_NUMLOCK, VK_SCROLL },
    // Punctuation.
    { 0xBA, 0xC0 }, { VK_OEM_4, 0xDE } };

// Both ends of a range belong to it. Shift, Ctrl and Alt have codes between VK_RETURN and VK_PAUSE
// and are in no range, so pressed alone they are not told.
bool isToldKey(uint32_t key)
{
    return std::ranges::any_of(
        kToldKeys, [key](const auto& range) { return range.first <= key && key <= range.second; });
}

// Messages other than these two give None, at which notifyKey stops.
KeyState::EventID eventOf(const CKeyboardMessage& message)
{
    if (message.id() == frameworkIDs().keyDown)
        return KeyState::EventID::KeyDown;
    return message.id() == frameworkIDs().keyUp ? KeyState::EventID::KeyUp : KeyState::EventID::None;
}

}

FrameworkWidget::FrameworkWidget(
    ElementBase& element, const char* objectID, const String& fontName, const FrameworkGState::Theme& theme)
    : UIWidget(element)
    , m_objectID(objectID)
    , m_gstate(*this, theme)
    , m_graphics(*this)
{
    UIFont* font = VantixForZalmo::get().getApplicationFont(fontName);
    if (!font)
        throw RuntimeError(VxCore::kFailed, "no font was registered for Vantix to use");
    // The qualified name calls the base class's setFont and passes over the override in
    // FrameworkGState. The widget is still under construction here: virtual calls to it would not
    // reach its derived class, and getFrameworkView has no body in this one.
    m_gstate.UIWidgetGState::setFont(*font);
}

// Sources are not taken back here; whoever entered one with registerSource calls unregisterSource
// for it.
FrameworkWidget::~FrameworkWidget() = default;

FrameworkWidget* FrameworkWidget::of(const ElementBase* element)
{
    // Null also when the element has no valid widget or one that is not of the framework.
    return element ? dynamic_cast<FrameworkWidget*>(element->getValidWidget()) : nullptr;
}

void* FrameworkWidget::getInterface(UIWidgetInterfaceID id) const
{
    // The cast comes before the pointer turns into void*, since no address can be adjusted after
    // that. Callers have to cast back to this same interface type.
    if (id == kGraphics)
        return static_cast<UIWidgetGraphicsInterface*>(&m_graphics);
    return UIWidget::getInterface(id);
}

Zalmo::CFont FrameworkWidget::getFrameworkFont() const
{
    // A font that is not a ZalmoUIFont has no framework font to offer, so the view's own text font
    // is used.
    if (const auto* font = dynamic_cast<const ZalmoUIFont*>(m_gstate.getFont()))
        return font->getFrameworkFont();
    return getFrameworkView()->getTextFont();
}

bool FrameworkWidget::notifyKey(const Zalmo::CKeyboardMessage& message)
{
    // A listener that asks for messages itself hears of no other key meanwhile.
    static constinit bool isNotifying = false;
    const KeyState::EventID event = eventOf(message);
    const CKeyStroke& stroke = message.keyStroke();
    const CView* view = getFrameworkView();
    // The flag is static and so holds for all widgets, not just for this one. False here means
    // that no listener was asked and the view handles the key as usual.
    if (isNotifying || event == KeyState::EventID::None || !view || !view->isTarget()
        || !isToldKey(stroke.virtualKey))
        return false;
    logFrameworkEvent(getElement(), toVxString(message.id().getName()));
    // The destructor lowers the flag on every way out, also when a listener throws; otherwise no
    // key would be told again.
    const struct Notifying
    {
        Notifying() { isNotifying = true; }
        ~Notifying() { isNotifying = false; }
    } notifying;
    const CKeyModifiers keys = message.modifiers();
    const KeyState key(static_cast<int>(stroke.virtualKey), static_cast<char16_t>(stroke.character),
        toolkitModifiers(keys), toolkitLocks(keys), event);
    if (!KeyboardEventNotifier(key, &getElement()).isDefaultPrevented())
        return false;
    // Nor is the character typed. The end of the program comes whatever one asks for.
    MSG character;
    // A WM_CHAR that TranslateMessage posted for this key would still reach the view, so it is
    // removed from the queue. PeekMessageW hands out WM_QUIT whatever the filter says, and
    // PM_REMOVE then takes it away; hence it is posted again with its exit code.
    if (event == KeyState::EventID::KeyDown && PeekMessageW(&character, nullptr, WM_CHAR, WM_CHAR, PM_REMOVE)
        && character.message == WM_QUIT)
        PostQuitMessage(static_cast<INT>(character.wParam));
    return true;
}

void FrameworkWidget::registerSource(Zalmo::CMessenger& source)
{
    if (ZalmoEventDispatcher* dispatcher = VantixForZalmo::get().getEventDispatcher())
        dispatcher->setHandler(source, *this);
}

namespace {

// Null once the toolkit has ended.
ZalmoEventDispatcher* getDispatcher()
{
    VantixForZalmo* toolkit = VantixForZalmo::instance();
    return toolkit ? toolkit->getEventDispatcher() : nullptr;
}

}

void FrameworkWidget::unregisterSource(const CMessenger& source)
{
    if (ZalmoEventDispatcher* dispatcher = getDispatcher())
        dispatcher->removeHandler(source);
}

FrameworkWidget* FrameworkWidget::findWidget(const CMessenger* source)
{
    const ZalmoEventDispatcher* dispatcher = getDispatcher();
    return dispatcher ? dispatcher->findHandler(source) : nullptr;
}

}
