#pragma once

#include "framework/controls/sliders/slider_control.h"
#include "framework/controls/text/edit_string.h"

namespace Zalmo {

// How far the arrow keys go, and how far they go with Shift.
struct ValueSteps
{
    double minor = 1;
    double major = 10;

    double choose(CKeyModifiers modifiers) const
    {
        return modifiers.has(CKeyModifiers::kShift) ? major : minor;
    }
    static ValueSteps read(const CBuildContext& context);
};

// A field for a number within limits. Only what can be part of one can be typed. Up and Down step the number,
// a label that belongs to the field can be dragged to change it, and a number outside the limits becomes the
// nearest one inside when the text is accepted.
//
// All changes are CValMsg<CNumber>; those of the user's typing only when the field has an id.
class CEditNumber : public CEditString
{
public:
    struct Format
    {
        // NumberFormat bits.
        uint32_t flags = kNumber_Default;
        // Digits behind the point, or how many an integer is filled up to.
        int32_t digits = 2;

        friend bool operator==(const Format&, const Format&) = default;
    };
    struct Number
    {
        SliderValues values;
        ValueSteps steps = {};
        Format format = {};
    };

    CEditNumber(CView& parent, const ViewParameters& parameters, const CFont& font, const Look& look,
        const Number& number);
    CEditNumber(CView& parent, const CBuildContext& context);
    static Format readFormat(const CBuildContext& context);

    // Takes over what the user has typed so far.
    double getValue();
    void setValue(double value);
    double getMinimum() const { return m_values.minimum; }
    double getMaximum() const { return m_values.maximum; }
    void setMinimum(double minimum) { setRange(minimum, getMaximum()); }
    void setMaximum(double maximum) { setRange(getMinimum(), maximum); }
    void setRange(double minimum, double maximum);
    void setValues(const SliderValues& values);

    const Format& getFormat() const { return m_format; }
    void setFormat(const Format& format);
    // One of the NumberFormat bits; the others stay.
    void setFormatBit(uint32_t bit, bool isOn);
    void setDecimalDigits(int32_t digits) { setFormat({ m_format.flags, digits }); }
    const ValueSteps& getSteps() const { return m_steps; }
    void setSteps(const ValueSteps& steps) { m_steps = steps; }

    // Several numbers are meant, and none is shown. A click shows one.
    bool isMixed() const { return m_isMixed; }
    void setMixed(bool isMixed);

    // Other texts for numbers; nothing leaves it to the format.
    using Formatter = std::function<std::optional<CStr>(double value)>;
    using Parser = std::function<std::optional<double>(const CStr& text)>;
    const Formatter& getFormatter() const { return m_formatter; }
    void setFormatter(Formatter formatter) { m_formatter = std::move(formatter); }
    const Parser& getParser() const { return m_parser; }
    void setParser(Parser parser) { m_parser = std::move(parser); }
    CStr valueToText(double value) const;
    static double textToValue(const CStr& text);

    // Within the limits, or around them.
    double stepValue(double value, double delta) const;
    void stepBy(double delta);
    // By dragging a label; phases are those of value messages.
    enum class Focus : bool { Leave, Take };
    void scrub(const CPointerEvent& event, double delta, uint32_t phase, Focus focus);

    // True when the alert was shown.
    bool alertOutOfRange();

    bool isEditing() const override { return isVisible() && isActive() && isEnabled(); }
    void commitEdit(const CMouseEvent& event, double delta, uint32_t phase) override
    {
        scrub(event, delta, phase, Focus::Take);
    }
    void primaryMouseDown(const CMouseEvent& event) override;
    bool allowResignTarget(Resign resign) override;
    void onTargetTaken() override;
    void onTargetChainHook1() override;

protected:
    void textChanged() override;
    bool acceptText() override;
    bool isKeyCharMessage(const CKeyboardMessage& message) const override;
    KeyUse handleEditKey(const CKeyboardMessage& message) override;

private:
    // Layouts may give the limits the other way round.
    double getLowest() const { return std::min(m_values.minimum, m_values.maximum); }
    double getHighest() const { return std::max(m_values.minimum, m_values.maximum); }
    double clamped(double value) const { return clampDouble(value, getLowest(), getHighest()); }
    double parseText() const;
    bool isInRange() const;
    void showMixedValue();
    void show(double value);
    void sendNumber(uint32_t change, const ValueChange<CNumber>& values);

    SliderValues m_values;
    ValueSteps m_steps;
    Format m_format;
    Formatter m_formatter;
    Parser m_parser;
    bool m_isMixed = false;
    bool m_isAlerting = false;
    double m_scrubStart = 0;
};

}
