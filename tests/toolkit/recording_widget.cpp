/*
 * Carries out the setters and user actions that need more than storing one value. Each setter
 * changes its public field or calls the base class, then writes one line through note(), so a test
 * can check both the state and the order of calls. User actions go the other way: they change the
 * field first and then report to the element.
 */
#include "tests/toolkit/recording_widget.h"

using VxCore::String;
using VxCore::Variant;

namespace {

std::string join(const VxCore::BasicArray& numbers)
{
    return numbers.toString().toUtf8();
}

}

RecordingWidget::RecordingWidget(Vantix::ElementBase& element, Log& log)
    : UIWidget(element)
    , m_log(log)
{
    note("made");
}

void RecordingWidget::note(const std::string& what)
{
    const Vantix::ElementBase& element = getElement();
    // An element without a name is logged by its type, so unnamed elements of one type cannot be
    // told apart in the log.
    const String& name = element.getName().isEmpty() ? element.getElementType() : element.getName();
    m_log.push_back(name.toUtf8() + ": " + what);
}

void RecordingWidget::type(const char* typed)
{
    // The field is written directly, so typing leaves no "text" line of its own. It must change
    // before the two reports, or the element and its handler would find the old text.
    text = typed;
    uiElementUpdatePropertyFromWidget(Vantix::kVnProperty_Text);
    uiElementNotifyEvent("onChanging");
}

void RecordingWidget::invalidate()
{
    // Asked before the base class invalidates the widget; one that is already invalid adds no
    // further "gone".
    if (isValid())
        note("gone");
    UIWidget::invalidate();
}

void RecordingWidget::setBounds(const VxCore::Rect& value)
{
    bounds = value;
    note("bounds " + join({ value.left, value.top, value.right, value.bottom }));
}

void RecordingWidget::setLayoutDirection(bool isLTR)
{
    UIWidget::setLayoutDirection(isLTR);
    note(isLTR ? "layout ltr" : "layout rtl");
}

void RecordingWidget::setTextDirection(bool isLTR)
{
    UIWidget::setTextDirection(isLTR);
    note(isLTR ? "text ltr" : "text rtl");
}

void RecordingWidget::setTitleLayout(Vantix::LiveObject& layout)
{
    Variant spacing;
    Variant characters;
    layout.get("spacing", spacing);
    layout.get("characters", characters);
    // Logged with the characters first, although the spacing is read first.
    note("title layout " + join({ characters, spacing }));
}

void RecordingWidget::setTextSelection(Vantix::TextRange range)
{
    selection = range;
    note("selection " + join({ range.start, range.end }));
}

void RecordingWidget::setValueAndLimits(const Vantix::ValueAndLimits& given)
{
    value = given;
    // The order is value, minimum, maximum, so 5 within 0 to 100 is logged as 5, 0, 100.
    note("value " + join({ given.value, given.minimum, given.maximum }));
}

void RecordingWidget::setScrollDeltas(Vantix::ScrollDeltas given)
{
    deltas = given;
    note("deltas " + join({ given.step, given.jump }));
}

void RecordingWidget::doNotifyWithDetails(const String& event, const VxCore::BasicArray& details)
{
    Variant result;
    // The handler's result and the returned code are both dropped here.
    uiElementNotifyEvent(event, details, result, nullptr);
}
