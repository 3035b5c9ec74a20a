#pragma once

#include "framework/core/messages/message.h"
#include <utility>

namespace Zalmo {

class CBuildContext;
class CPane;
class CPointerEvent;
struct CRect;

struct SliderValues
{
    CNumber value = 0;
    CNumber minimum = 0;
    CNumber maximum = 0;

    // The maximum is not below the minimum, and the value lies between them.
    SliderValues normalized() const;
    double range() const { return maximum - minimum; }

    friend bool operator==(const SliderValues&, const SliderValues&) = default;
};

SliderValues readSliderValues(const CBuildContext& context);

// What a part of the view says of its number, the view says to its supervisor.
void relayNumber(CMessenger& view, const CValMsg<CNumber>& message);

// What all controls for a number have in common, however they are drawn: a value within a range. It is a base
// beside CPane.
class CSliderControl
{
public:
    explicit CSliderControl(const SliderValues& values)
        : m_values(values.normalized())
    {
    }

    virtual CPane& getPane() = 0;

    const SliderValues& getValues() const { return m_values; }
    CNumber getValue() const { return m_values.value; }
    CNumber getMinimum() const { return m_values.minimum; }
    CNumber getMaximum() const { return m_values.maximum; }
    // Brings them in order and shows them.
    virtual void setValues(const SliderValues& values) = 0;
    void setValue(CNumber value) { setValues({ value, getMinimum(), getMaximum() }); }
    void setMinimum(CNumber minimum) { setValues({ getValue(), minimum, getMaximum() }); }
    void setMaximum(CNumber maximum) { setValues({ getValue(), getMinimum(), maximum }); }
    void setRange(CNumber minimum, CNumber maximum) { setValues({ getValue(), minimum, maximum }); }

    // As the user does it: the supervisor hears of it.
    enum class Report : bool { Changes, Always };
    void setValueAndNotify(CNumber value, Report report = Report::Changes);

    // Tells the supervisor; the change is one of CValueMessage's. With an event its modifiers and time.
    void sendValue(uint32_t change, const ValueChange<CNumber>& values);
    void sendValue(uint32_t change, const ValueChange<CNumber>& values, const CPointerEvent& event);

protected:
    ~CSliderControl() = default;
    // True when that changes anything.
    bool storeValues(const SliderValues& values) { return storeAsTheyAre(values.normalized()); }
    bool storeAsTheyAre(const SliderValues& values) { return std::exchange(m_values, values) != values; }

private:
    SliderValues m_values;
};

// How far an arrow goes, and a press beside the thumb.
struct ScrollbarSteps
{
    CNumber line = 1;
    CNumber page = 10;
};

// The same for controls that scroll: the value is how far, and the page how much of the whole is seen.
class CScrollbarControl : public CSliderControl
{
public:
    static constexpr int32_t kDefaultLength = 64;
    static constexpr int32_t kDefaultThickness = 16;
    // Horizontal, vertical, or along the longer side.
    static bool isVerticalBar(int32_t orientation, const CRect& frame);

    explicit CScrollbarControl(const CBuildContext& context);
    CScrollbarControl(const SliderValues& values, CNumber pageSize, const ScrollbarSteps& steps = {})
        : CSliderControl(values)
        , m_pageSize(pageSize)
        , m_steps(steps)
    {
    }

    CNumber getPageSize() const { return m_pageSize; }
    void setPageSize(CNumber size) { setAll(getValues(), size); }
    CNumber getLineStep() const { return m_steps.line; }
    CNumber getPageStep() const { return m_steps.page; }
    void setLineStep(CNumber step) { m_steps.line = step; }
    void setPageStep(CNumber step) { m_steps.page = step; }

    // Brings them in order and shows them.
    virtual void setAll(const SliderValues& values, CNumber pageSize) = 0;
    void setValues(const SliderValues& values) override { setAll(values, m_pageSize); }

protected:
    ~CScrollbarControl() = default;
    bool storeAll(const SliderValues& values, CNumber pageSize)
    {
        const bool isNewPage = std::exchange(m_pageSize, pageSize) != pageSize;
        return storeValues(values) || isNewPage;
    }

private:
    CNumber m_pageSize;
    ScrollbarSteps m_steps;
};

}
