/*
 * An edit field whose text stands for a number within limits. The number lives twice, as text and
 * in m_values.value: setValue clamps it and writes both, getValue reads the text and stores the
 * clamped result. Typing, arrow keys and scrubbing change it and send messages that carry the new,
 * the previous and the starting value. When the field is settled or left, a number outside the
 * limits is replaced by the nearest one, and the user may be told so. In the mixed state the field
 * is empty and the stored number counts, until a click or the keyboard ends that state.
 */
#include "framework/panes/values/edit_number.h"

#include "framework/core/errors/alert.h"
#include "framework/core/process/process.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/numbers.h"
#include "framework/core/work_mark.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/window.h"
#include "standins/windows/input.h"
#include <cmath>

namespace Zalmo {

namespace {

const CPaneBuilder<CEditNumber> builder("CEditNumber");

// Limits for a description that names none; they hold for decimal numbers too.
constexpr double kLeast = INT32_MIN;
constexpr double kMost = INT32_MAX;

CEditNumber::Number readNumber(const CBuildContext& context)
{
    return { .values = { readNumberValue(context, 0), readNumberMinimum(context, kLeast),
                 readNumberMaximum(context, kMost) },
        .steps = ValueSteps::read(context),
        .format = CEditNumber::readFormat(context) };
}

}

ValueSteps ValueSteps::read(const CBuildContext& context)
{
    return { readMinorIncrement(context, 1), readMajorIncrement(context) };
}

CEditNumber::Format CEditNumber::readFormat(const CBuildContext& context)
{
    const Format defaults;
    return { readNumberFormat(context, defaults.flags), readDecimalDigits(context, defaults.digits) };
}

CEditNumber::CEditNumber(CView& parent, const ViewParameters& parameters, const CFont& font, const Look& look,
    const Number& number)
    : CEditString(parent, parameters, font, look)
    , m_values(number.values)
    , m_steps(number.steps)
    , m_format(number.format)
{
    setValue(m_values.value);
}

CEditNumber::CEditNumber(CView& parent, const CBuildContext& context)
    : CEditString(parent, context)
{
    const Number number = readNumber(context);
    m_values = number.values;
    m_steps = number.steps;
    m_format = number.format;
    setValue(m_values.value);
}

// Numbers and texts.

CStr CEditNumber::valueToText(double value) const
{
    constexpr int32_t kMostDigits = 40;
    // With kNumber_Decimal these are the digits behind the point, else the least length that
    // kNumber_PadInteger fills up to.
    const auto digits = static_cast<uint32_t>(std::clamp(m_format.digits, 0, kMostDigits));
    std::string text;
    if (m_format.flags & kNumber_Decimal) {
        const bool isFixed = m_format.flags & kNumber_FixedDecimal;
        text =
            CStr::fromDoubleLocalized(value, digits, isFixed ? CStr::Digits::Fixed : CStr::Digits::AsNeeded)
                .utf8();
    } else {
        // The sign is taken from the rounded number and put on after the padding. With 3 digits -7
        // becomes "-007", and -0.3 becomes "0" without a minus when it is not padded.
        const double whole = roundToNearest(value);
        text = CStr::fromDoubleRounded(std::abs(whole), 0, CStr::Digits::Fixed).utf8();
        if (m_format.flags & kNumber_PadInteger && text.size() < digits)
            text.insert(0, digits - text.size(), '0');
        if (whole < 0)
            text.insert(0, "-");
    }
    if (m_format.flags & kNumber_ShowPlus && value > 0)
        text.insert(0, "+");
    return CStr().assignUtf8(text.c_str());
}

// What is no number, such as "nan" from the clipboard, counts as 0.
double CEditNumber::textToValue(const CStr& text)
{
    const double value = text.toDoubleLocalized();
    return std::isfinite(value) ? value : 0;
}

double CEditNumber::parseText() const
{
    // In a window that has closed there is no text.
    if (m_isMixed || !getNativeWindow())
        return m_values.value;
    // A parser that returns nothing leaves the text to textToValue. One that returns a number has
    // the last word, except that a number that is not finite counts as 0.
    const CStr text = getText();
    if (m_parser)
        if (const std::optional<double> value = m_parser(text))
            return std::isfinite(*value) ? *value : 0;
    return textToValue(text);
}

double CEditNumber::getValue()
{
    // The field itself is not rewritten: with a maximum of 100 a typed 150 gives 100 but stays to
    // be read. What the text does not show is lost as well: 1.234 shown as 1.23 comes back as
    // 1.23.
    return m_values.value = clamped(parseText());
}

void CEditNumber::setValue(double value)
{
    m_values.value = clamped(value);
    // The number is stored all the same, so it is there when the mixed state ends.
    if (m_isMixed)
        return setEditText({});
    const std::optional<CStr> text = m_formatter ? m_formatter(m_values.value) : std::nullopt;
    setEditText(text ? *text : valueToText(m_values.value));
}

void CEditNumber::setRange(double minimum, double maximum)
{
    if (minimum != m_values.minimum || maximum != m_values.maximum)
        setValues({ m_values.value, minimum, maximum });
}

void CEditNumber::setValues(const SliderValues& values)
{
    m_values = values;
    setValue(values.value);
}

void CEditNumber::setFormat(const Format& format)
{
    if (format == m_format)
        return;
    // Read before the format changes, so that a number just typed is kept and then written in the
    // new format.
    const double value = getValue();
    m_format = format;
    setValue(value);
}

void CEditNumber::setFormatBit(uint32_t bit, bool isOn)
{
    setFormat({ isOn ? m_format.flags | bit : m_format.flags & ~bit, m_format.digits });
}

// Several numbers at once.

void CEditNumber::setMixed(bool isMixed)
{
    if (std::exchange(m_isMixed, isMixed) == isMixed)
        return;
    const CViewKeeper keeper;
    // It would take one value for all when it had the keyboard again.
    if (isMixed && isTarget())
        leaveTarget();
    setTargetOptions(true, true, !isMixed);
    // The number stays the same; the call empties the field or fills it again, according to the
    // new state.
    setValue(m_values.value);
}

void CEditNumber::showMixedValue()
{
    // Ends the mixed state before sending, so that the receiver finds a field with one number. The
    // three values are equal because the number itself has not changed; the message says that it
    // now counts for all.
    setMixed(false);
    refresh();
    sendNumber(CValueMessage::kChanged, { m_values.value, m_values.value, m_values.value });
}

void CEditNumber::primaryMouseDown(const CMouseEvent& event)
{
    if (m_isMixed && isUsable())
        showMixedValue();
    else
        CEditString::primaryMouseDown(event);
}

void CEditNumber::onTargetChainHook1()
{
    CEditString::onTargetChainHook1();
    if (m_isMixed)
        showMixedValue();
}

void CEditNumber::onTargetTaken()
{
    // Writes a number typed or pasted in another form in the field's own format. Then all is
    // selected, so that typing replaces it.
    setValue(getValue());
    selectAll();
}

// Typing.

void CEditNumber::sendNumber(uint32_t change, const ValueChange<CNumber>& values)
{
    // A field without an ID keeps its changes to itself here.
    if (getID())
        passValue(CValMsg<CNumber>(this, getID(), change, values));
}

void CEditNumber::textChanged()
{
    if (isQuiet() || m_isAlerting)
        return;
    // Has to be read first, since getValue overwrites it. Text that is clamped to the same number
    // sends nothing: with a maximum of 100, going on from 100 to 1000 is no change.
    const double before = m_values.value;
    const double now = getValue();
    if (now != before)
        sendNumber(CValueMessage::kTextChanged, { now, before, before });
}

bool CEditNumber::isKeyCharMessage(const CKeyboardMessage& message) const
{
    if (!CEditString::isKeyCharMessage(message))
        return false;
    const CKeyStroke& key = message.keyStroke();
    const uint32_t character = key.character;
    if (key.isControlCharacter() || (character >= '0' && character <= '9') || key.isArrow())
        return true;
    // A sign is accepted only where the limits leave a use for it: from 0 to 100 there is no
    // minus.
    if (character == '-')
        return getLowest() < 0;
    if (character == '+')
        return m_format.flags & kNumber_ShowPlus && getHighest() >= 0;
    if (!(m_format.flags & kNumber_Decimal))
        return false;
    CStr point(".");
    point.localizeDecimalPoint();
    // Both the plain point and that of the user's locale are accepted.
    return character == '.' || CStr(char32_t { character }) == point;
}

CEditNumber::KeyUse CEditNumber::handleEditKey(const CKeyboardMessage& message)
{
    const CKeyStroke& key = message.keyStroke();
    // Only the press of an up or down arrow makes a step; all else is left to the base class.
    if (message.id() != frameworkIDs().keyDown || !key.isVerticalArrow())
        return CEditString::handleEditKey(message);
    const double step = m_steps.choose(message.modifiers());
    stepBy(key.virtualKey == VK_UP ? step : -step);
    return KeyUse::Used;
}

// Steps.

double CEditNumber::stepValue(double value, double delta) const
{
    const double low = getLowest();
    const double range = getHighest() - low;
    if (!(m_format.flags & kNumber_WrapAround))
        return clamped(value + delta);
    // Equal limits leave one number, and std::fmod by 0 would give none. The negated test catches
    // a range that is not a number as well.
    if (!(range > 0))
        return low;
    // With limits of 0 and 360, 350 and a step of 20 give 10, and 10 and a step of -20 give 350. A
    // step onto 360 gives 0, as both are the same place.
    const double rest = std::fmod(value + delta - low, range);
    return low + (rest < 0 ? rest + range : rest);
}

// The user sees the number change.
void CEditNumber::show(double value)
{
    setValue(value);
    if (!isVisible())
        return;
    selectAll();
    refresh();
}

void CEditNumber::stepBy(double delta)
{
    const double before = m_values.value;
    const double now = stepValue(before, delta);
    // At a limit the step changes nothing, so no message is sent.
    if (now == before)
        return;
    const CViewKeeper keeper;
    show(now);
    passValue(CValMsg<CNumber>(this, getID(), CValueMessage::kStepped, { m_values.value, before, before }));
}

void CEditNumber::scrub(const CPointerEvent& event, double delta, uint32_t phase, Focus focus)
{
    const CViewKeeper keeper;
    const bool goesOn = phase == CValueMessage::kTracked || phase == CValueMessage::kTrackingEnded;
    // Each phase but the two of a running scrub starts a new one. The start is kept in a member
    // because the later phases come in calls of their own.
    if (!goesOn)
        m_scrubStart = m_values.value;
    // If another field will not give up the keyboard, the phase ends here without a change or a
    // message.
    if (focus == Focus::Take && isActiveAndVisible() && !isTarget() && !takeTarget(Resign::Ask))
        return;

    const double before = m_values.value;
    const auto send = [&](uint32_t change, double previous) {
        passValue(CValMsg<CNumber>(
            this, event.modifiers, event.time, getID(), change, { m_values.value, previous, m_scrubStart }));
    };
    // From 10 with steps of 1, deltas of 2 and 3 send 12 and 15 with 10 and 12 as previous values.
    // The end sends 15 with 10 as both previous and start, then the same once more as kChanged. A
    // scrub that ends where it began sends no kChanged.
    if (phase == CValueMessage::kTrackingEnded) {
        send(phase, m_scrubStart);
        if (m_values.value != m_scrubStart)
            send(CValueMessage::kChanged, m_scrubStart);
        return;
    }
    if (phase == CValueMessage::kTracked) {
        const double now = stepValue(before, m_steps.choose(event.modifiers) * delta);
        if (now != before)
            show(now);
    }
    send(phase, before);
}

// Limits.

// What looks like a limit is one: only the digits that are shown count.
bool CEditNumber::isInRange() const
{
    const double value = parseText();
    if (m_format.digits <= 0)
        return value == clamped(value);
    const double scale = std::pow(10.0, m_format.digits);
    // With a highest value of 2/3 and two digits, the limit is shown as 0.67. A typed 0.67 is
    // above it, but both give 67 here, so it passes.
    const auto shown = [scale](double number) { return std::trunc(scale * number + 0.5); };
    return shown(value) == shown(clamped(value));
}

bool CEditNumber::acceptText()
{
    // Asked before setValue, which replaces the text and with it the evidence.
    const bool wasInRange = isInRange();
    setValue(clamped(parseText()));
    // While the alert is open the text may be put right, but neither a second alert nor a message
    // follows.
    if (m_isAlerting)
        return true;
    // The message is sent after the alert and with the corrected number. False is returned only if
    // an alert was really shown; where alerts are off, the correction is silent and the text
    // counts as accepted.
    const bool hasAlerted = !wasInRange && alertOutOfRange();
    sendNumber(CValueMessage::kSettled, { m_values.value, m_values.value, m_values.value });
    return !hasAlerted;
}

bool CEditNumber::allowResignTarget(Resign resign)
{
    if (isInRange())
        return true;
    // The nearest number is put in even if the field must let go. With Resign::Force there is no
    // alert; otherwise an alert that was shown keeps the keyboard here.
    setValue(clamped(parseText()));
    return resign == Resign::Force || !alertOutOfRange();
}

namespace {

// Popups and palettes may close while the message is there.
CWindow* findLastingWindow(CWindow* window)
{
    while (window) {
        const int32_t kind = window->getKind();
        CWindow* owner = window->getOwnerWindow();
        // A window of these kinds that has no owner is taken after all, as there is nothing
        // further up.
        if ((kind != kWin_Popup && kind != kWin_Palette && kind != kWin_Toolbar) || !owner)
            break;
        window = owner;
    }
    return window;
}

}

bool CEditNumber::alertOutOfRange()
{
    CProcess* process = CProcess::getCurrent();
    const bool isInUse = isVisible() && isActive() && isUsable();
    // False means that nothing was shown, and the callers then go on as if the number had been in
    // range.
    if (hasOption(kEdit_NoRangeAlert) || !process || !process->isAppActive() || !isInUse)
        return false;

    CStr message("$$$/Zalmo/Alert/OutOfRange/Message=A value between ^0 and ^1 is^rrequired. Closest value "
                 "inserted.");
    // Comes before the numbers are put in, so that they go into the text in the user's language.
    message.localize();
    message.replaceArgument(1, valueToText(getHighest()));
    message.replaceArgument(0, valueToText(getLowest()));
    CStr title = process->getProcessName();
    if (title.isEmpty())
        title = "$$$/Zalmo/Alert/OutOfRange/Title=Out of Range";
    title.localize();

    // Set for as long as the alert is open; textChanged and acceptText look at it.
    const WorkMark mark(*this, &CEditNumber::m_isAlerting);
    const CWindow* owner = findLastingWindow(getWindow());
    showNativeAlert(AlertButtons::Ok, AlertIcon::Error, AlertModality::Application, message, {}, title,
        frameworkIDs().alertOk, owner ? owner->getHandle() : nullptr);
    return true;
}

}
