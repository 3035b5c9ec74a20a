/*
 * Puts a framework edit field behind a script's text element and translates between the two. The
 * field's key handler offers Return to the script first, then function keys to the window, and
 * leaves the rest to the base class. Changes come back as value messages: kChanged marks a change
 * as pending, and settling or Return tells "onChange" and clears the mark. Selections are
 * converted on the way in and out, because the field and scripts count line ends differently.
 */
#include "toolkit_backend/widgets/edit_text_widget.h"

#include "framework/controls/text/edit_string.h"
#include "framework/core/text/utf8.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/screen_port.h"
#include "framework/platform/keyboard_message.h"
#include "standins/windows/controls.h"
#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "standins/windows/window_messages.h"
#include "toolkit/elements/controls/text_elements.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/widgets/system_keys.h"
#include <algorithm>

namespace Vantix {

using namespace Zalmo;

namespace {

// The & binds tighter than the ||, so the style bit is the whole left side: either that style or
// an "onEnterKey" handler is enough.
bool waitsForReturn(ElementBase& element)
{
    return element.getStyle() & EditTextElement::kEnterKeySignalsOnChange || element.canInvoke("onEnterKey");
}

// Return is the script's before it is the field's.
class ReturnField : public WidgetControl<CEditString>
{
public:
    using WidgetControl::WidgetControl;

    // Counts a Return claimed by beginsLine() as text too, so that handleKeyMessage() does not
    // offer it to returnPressed().
    bool isNewLine(const CKeyboardMessage& message) const override
    {
        return WidgetControl::isNewLine(message) || beginsLine(message);
    }

protected:
    OwnColors getOwnColors() const override { return getWidgetColors(); }
    LRESULT handleKeyMessage(const CNativeMessage& message) override
    {
        const CKeyboardMessage key(message.message, message.wParam, message.lParam);
        const bool isReturn = message.message == WM_KEYDOWN && message.wParam == VK_RETURN && !key.isRepeat();
        // The script run by returnPressed() may destroy this field, so the guard is asked before
        // the window or the base class is used again.
        const AliveGuard self(*this);
        ZalmoWidget* widget = getWidget();
        // Repeats of a held key are not offered to the script. The cast holds because the
        // constructor of ZalmoEditTextWidget creates this field and passes itself as the widget.
        if (widget && isReturn && !isNewLine(key) && !CWindow::isLeftOfReturn(message)
            && static_cast<ZalmoEditTextWidget*>(widget)->returnPressed()) {
            CWindow::spendReturn();
            return 0;
        }
        // Function keys may be an element's shortcut, which comes before editing.
        CWindow* window = self ? getWindow() : nullptr;
        if (window && message.message == WM_KEYDOWN && key.keyStroke().isFunctionKey()
            && window->dispatchKeyMessage(message, CWindow::KeySource::Control))
            return 0;
        return self ? WidgetControl::handleKeyMessage(message) : 0;
    }
    KeyUse handleEditKey(const CKeyboardMessage& message) override
    {
        if (!beginsLine(message))
            return WidgetControl::handleEditKey(message);
        // Only the character message inserts the line end, in place of any selection, and TRUE
        // lets the user undo it. Other messages of the same key press are just reported as used;
        // inserting on those as well would give several line ends for one Return.
        if (message.id() == frameworkIDs().keyChar)
            SendMessageW(getNativeWindow(), EM_REPLACESEL, TRUE, reinterpret_cast<LPARAM>(u"\r\n"));
        return KeyUse::Used;
    }

private:
    // Return is the dialog's, but Control keeps it in the text, and so it stays where nothing waits for it.
    bool beginsLine(const CKeyboardMessage& message) const
    {
        if (message.keyStroke().virtualKey != VK_RETURN || !isMultiLine() || isReadOnly()
            || !hasOption(kEdit_ReturnIsEnter))
            return false;
        const CWindow* window = getWindow();
        const ZalmoWidget* widget = getWidget();
        // Command always gives a new line here. A plain Return does so only if the window has no
        // enter button and the element does not wait for Return; with an enter button it is left
        // to that button.
        return message.modifiers().has(CKeyModifiers::kCommand)
            || !((window && window->getEnterButton()) || (widget && waitsForReturn(widget->getElement())));
    }
};

}

class CVNEditString : public SystemKeys<ReturnField>
{
public:
    using SystemKeys::SystemKeys;
};

namespace {

// Options build on each other: kEdit_ReturnIsEnter is only ever set along with kEdit_MultiLine. A
// multiline field with kWantReturn does without it, unless kEnterKeySignalsOnChange is set too.
uint32_t editOptionsOf(const ElementBase& element)
{
    const uint32_t style = element.getStyle();
    uint32_t options = 0;
    if (style & EditTextElement::kMultiline)
        options |= kEdit_MultiLine | kEdit_CanScroll;
    // A script that waits for Return to send the text gets it in any case.
    if (style & EditTextElement::kMultiline
        && (!(style & EditTextElement::kWantReturn) || style & EditTextElement::kEnterKeySignalsOnChange))
        options |= kEdit_ReturnIsEnter;
    if (style & EditTextElement::kReadOnly)
        options |= kEdit_ReadOnly;
    if (style & EditTextElement::kNoEcho)
        options |= kEdit_Password;
    return options;
}

// The field counts a line end as two units, scripts as one.

std::size_t stepAt(std::u16string_view text, std::size_t place)
{
    // The place must not lie beyond the end, or substr() throws; both callers stay below the size.
    // At the last unit substr() yields one unit, so the step is 1.
    return text.substr(place, 2) == u"\r\n" ? 2 : 1;
}

// In "ab\r\ncd" field place 4 is script place 3: i goes 0, 1, 2, 4 while place counts to 3. Place
// 3, between the two units of the line end, also gives 3. Places past the end are cut to the size
// of the text.
unsigned toScriptPlace(std::u16string_view text, int32_t fieldPlace)
{
    unsigned place = 0;
    for (std::size_t i = 0; i < std::min(text.size(), static_cast<std::size_t>(fieldPlace)); ++place)
        i += stepAt(text, i);
    return place;
}

// The way back: script place 3 in "ab\r\ncd" steps through 1, 2, 4 and gives 4. A place that is
// too large stops at the end of the text, and one inside a surrogate pair moves behind the pair.
int32_t toFieldPlace(std::u16string_view text, unsigned scriptPlace)
{
    std::size_t place = 0;
    for (; scriptPlace > 0 && place < text.size(); --scriptPlace)
        place += stepAt(text, place);
    // Not between the halves of a character.
    const bool isInside =
        place > 0 && place < text.size() && isHighSurrogate(text[place - 1]) && isLowSurrogate(text[place]);
    return static_cast<int32_t>(isInside ? place + 1 : place);
}

}

ZalmoEditTextWidget::ZalmoEditTextWidget(ElementBase& element)
    : ZalmoWidget(element, "Vantix/ObjIDs/EditText")
{
    const CEditString::Look look { .options = editOptionsOf(element),
        .alignment = alignmentOf(element.readProperty(kVnProperty_Justify).toString()) };
    setFrameworkControl(
        new CVNEditString(*this, getParentView(), parametersWith(kFocusable), getFrameworkFont(), look));
}

CVNEditString& ZalmoEditTextWidget::field() const
{
    return controlAs<CVNEditString>();
}

void ZalmoEditTextWidget::fontChanged(const CFont& font)
{
    field().setFont(font);
}

Size ZalmoEditTextWidget::getMinimumSize() const
{
    constexpr int kUsualCharacters = 3;
    constexpr int kCharacterWidth = 10;
    constexpr int kFrame = 7;
    const Variant characters = getElement().readProperty(kVnProperty_Characters);
    // Without the property the width is 3 * 10 = 30; with 20 characters it is 200. Clamping
    // happens in 64 bits, before the cast to int, so a huge count ends at the maximum width and a
    // negative one at 0.
    const int64_t count = characters.isUndefined() ? kUsualCharacters : characters.toInteger();
    return { static_cast<int>(std::clamp<int64_t>(kCharacterWidth * count, 0, getMaximumSize().width)),
        CDesktopPort().getFontMetrics(getFrameworkFont()).lineHeight() + kFrame };
}

Size ZalmoEditTextWidget::getPreferredSize() const
{
    const Size usual = ZalmoWidget::getPreferredSize();
    const Size minimum = getMinimumSize();
    return { std::max(usual.width, minimum.width), std::max(usual.height, minimum.height) };
}

String ZalmoEditTextWidget::getText()
{
    return toVxString(field().getEditText());
}

void ZalmoEditTextWidget::setText(const String& text)
{
    // A script that corrects what is being typed leaves the caret where it is.
    const unsigned caret = getTextSelection().end;
    // The caret had to be read before this line replaces the text. It is kept as a script place,
    // and if the new text is shorter it lands at the end. A selected range shrinks to its end.
    field().setEditText(toFrameworkString(text));
    setTextSelection({ caret, caret });
}

void ZalmoEditTextWidget::setTextJustify(const String& justify)
{
    ZalmoWidget::setTextJustify(justify);
    field().setTextAlign(alignmentOf(justify));
}

TextRange ZalmoEditTextWidget::getTextSelection() const
{
    const auto [start, end] = field().getSelection();
    const std::u16string text = field().getEditText().wstring();
    return { toScriptPlace(text, start), toScriptPlace(text, end) };
}

void ZalmoEditTextWidget::setTextSelection(TextRange range)
{
    const std::u16string text = field().getEditText().wstring();
    field().setSelection({ toFieldPlace(text, range.start), toFieldPlace(text, range.end) });
}

// Events.

void ZalmoEditTextWidget::doNotifyWithDetails(const String& event, const BasicArray& details)
{
    if (event != getElement().getDefaultEventName())
        return ZalmoWidget::doNotifyWithDetails(event, details);
    const AliveGuard self(*this);
    // The element's default event is played through as if the user had edited the field and
    // finished, using the ID that handleValue() checks for. A handler may destroy the widget after
    // the first message, hence the test before each one.
    for (uint32_t change : { CValueMessage::kChanged, CValueMessage::kSettled })
        if (self && isValid())
            field().dispatchValue(CValueMessage(&field(), getObjectID(), change));
}

bool ZalmoEditTextWidget::handleValue(const CValueMessage& message)
{
    const uint32_t change = message.value();
    if (message.id() != getObjectID() || change < CValueMessage::kChanged || change > CValueMessage::kSettled)
        return false;
    // With kEnterKeySignalsOnChange, settling tells nothing and the change stays pending until
    // returnPressed() tells it.
    if (change == CValueMessage::kSettled)
        return !(getElement().getStyle() & EditTextElement::kEnterKeySignalsOnChange) && tellChange();
    // The mark and both properties are brought up to date before the event, so that an
    // "onChanging" handler reads the new text and selection.
    m_isChangePending = true;
    uiElementUpdatePropertyFromWidget(kVnProperty_Text);
    uiElementUpdatePropertyFromWidget(kVnProperty_TextSelection);
    uiElementNotifyEvent("onChanging");
    return true;
}

bool ZalmoEditTextWidget::tellChange()
{
    // The mark is cleared before the script runs, so a handler that makes the field settle again
    // does not hear "onChange" twice for one change. Without a pending change no event is sent and
    // the result is false.
    return std::exchange(m_isChangePending, false) && uiElementNotifyEvent("onChange") == VxCore::kDone;
}

bool ZalmoEditTextWidget::returnPressed()
{
    const AliveGuard self(*this);
    bool isUsed = getElement().canInvoke("onEnterKey") && uiElementNotifyEvent("onEnterKey") == VxCore::kDone;
    // The "onEnterKey" handler may have destroyed the widget. The |= calls tellChange() even when
    // isUsed is already true, where || would skip it and leave the change untold.
    if (self && isValid())
        isUsed |= tellChange();
    return isUsed;
}

}
