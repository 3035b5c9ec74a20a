#pragma once

#include "framework/core/values/time.h"
#include "framework/views/pane.h"

namespace Zalmo {

// How much of something is done, from 0 to 1. Below 0 it is unknown: the bar is busy, and each new value
// below 0 moves its stripes a little.
class CProgressBar : public CPane
{
public:
    // One that hides itself does so when all is done.
    enum class AutoHide : bool { No, Yes };

    CProgressBar(CView& parent, const ViewParameters& parameters, AutoHide autoHide = AutoHide::No);
    CProgressBar(CView& parent, const CBuildContext& context);

    double getValue() const { return m_value; }
    virtual void setValue(double value, Paint paint);
    virtual void valueChanged(double previous, double value, Paint paint);

    // The bar itself; the rest is a border.
    virtual CRect getBarRect() const { return getContentRect(); }
    virtual void drawBar(const CPaintRecord& record);
    virtual void drawOutsideBar(const CPaintRecord& record) { paint(record); }
    void draw(const CPaintRecord& record) override;

private:
    // What is still to be done: the view's own background, or else one that shows where the bar ends.
    CBrush getRestBrush() const;
    bool isGone(double value) const { return m_autoHide == AutoHide::Yes && value >= 1; }

    double m_value = 0;
    AutoHide m_autoHide;
    uint32_t m_phase = 0;
    CTime m_lastStep = CTime::now();
};

// As dialogs have it: with a border in the colour of what is behind it.
class CSystemProgress : public CProgressBar
{
public:
    static constexpr int32_t kDefaultWidth = 100;
    static constexpr int32_t kDefaultHeight = 14;

    using CProgressBar::CProgressBar;
    static void fillDefaults(CBuildContext& context);

    CPoint getMinimumSize() const override { return { 16, kDefaultHeight }; }
    CPoint getPreferredSize() const override { return { kDefaultWidth, kDefaultHeight }; }
    CRect getBarRect() const override;
    void drawOutsideBar(const CPaintRecord& record) override;
};

}
