/*
 * Shows how much is done as a filled part of a bar, or as moving stripes while the value is below
 * 0. setValue() limits the value and decides whether anything has to be shown anew, valueChanged()
 * redraws, and draw() splits the pane along getBarRect() into the bar and what surrounds it. A
 * subclass that overrides getBarRect() therefore moves both the painting and the redrawn region.
 */
#include "framework/controls/progress_bar.h"

#include "framework/controls/draw_part.h"
#include "framework/core/values/numbers.h"
#include "framework/drawing/draw_tools.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include <bit>
#include <cmath>

namespace Zalmo {

namespace {

constexpr double kStepTime = 0.05;
constexpr int32_t kBorder = 2;

const CPaneBuilder<CProgressBar> builder("CProgressBar");
const CPaneBuilder<CSystemProgress> systemBuilder("CSystemProgress");

// Stripes that lean to the right, four pixels wide. Each phase moves them by one.
Pattern busyPattern(uint32_t phase)
{
    constexpr uint64_t kRows = 0x87C3E1F0783C1E0F;
    // Each phase rotates by one byte, so phase 8 looks like phase 0. The counter may overflow
    // without a jump, because 2^32 is a multiple of 8.
    const uint64_t rows = std::rotl(kRows, static_cast<int>(phase % 8 * 8));
    return { static_cast<uint32_t>(rows >> 32), static_cast<uint32_t>(rows) };
}

}

CProgressBar::CProgressBar(CView& parent, const ViewParameters& parameters, AutoHide autoHide)
    : CPane(parent, parameters.with(kView_InvalidOnActivate))
    , m_autoHide(autoHide)
{
}

CProgressBar::CProgressBar(CView& parent, const CBuildContext& context)
    : CPane(parent, context)
    , m_autoHide(AutoHide { readProgressAutoHide(context, false) })
{
}

void CProgressBar::setValue(double value, Paint paint)
{
    const double previous = m_value;
    // What is 0 of 0 has not begun.
    m_value = std::isnan(value) ? 0 : std::min(value, 1.0);
    bool hasStepped = false;
    // Stripes move at most once in kStepTime, however often a busy caller reports. Going from 0.5
    // to -1 redraws without a step, because the value itself differs.
    if (previous < 0 && m_value < 0) {
        const CTime now = CTime::now();
        hasStepped = now.since(m_lastStep) > kStepTime;
        if (hasStepped) {
            ++m_phase;
            m_lastStep = now;
        }
    }
    if (m_value != previous || hasStepped)
        valueChanged(previous, m_value, paint);
}

void CProgressBar::valueChanged(double previous, double value, Paint paint)
{
    const CViewKeeper keeper;
    const bool isWhole = isGone(previous) || isGone(value);
    isWhole ? onHide() : onShow();
    // A bar that is gone is painted as background, border included, so the bar's rectangle alone
    // would not be enough.
    isWhole ? redrawSelf(paint) : redrawSelfRegion(CRegion(getBarRect()), paint);
}

void CProgressBar::draw(const CPaintRecord& record)
{
    if (isGone(m_value))
        return paint(record);
    const CRegion bar(getBarRect());
    drawOutside(record, bar, [this](const CPaintRecord& part) { drawOutsideBar(part); });
    drawPart(record, bar, [this](const CPaintRecord& part) { drawBar(part); });
}

void CProgressBar::drawBar(const CPaintRecord& record)
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const CRect bar = getBarRect();
    if (m_value < 0)
        return record.port.fillRect(bar, CBrush(busyPattern(m_phase), tools.getColor(kColor_Selection)));
    // A bar from 2 to 98 at 0.25 is done up to 2 + 24 = 26. Both fills share this edge, which
    // leaves no gap between them.
    const int32_t done = bar.left + truncateToInt32(roundToNearest(widthOf(bar) * m_value));
    record.port.fillRect({ bar.left, bar.top, done, bar.bottom }, tools.getBrush(kBrush_Selection));
    record.port.fillRect({ done, bar.top, bar.right, bar.bottom }, getRestBrush());
}

CBrush CProgressBar::getRestBrush() const
{
    const CBrush own = getBackgroundBrush().brush;
    // A brush equal to the parent's does not count as the view's own.
    const bool isOwn = getParent() && own != getParent()->getBackgroundBrush().brush;
    return isOwn ? own : CBrush(CDrawTools::instance(true)->getColor(kColor_SliderGroove));
}

void CSystemProgress::fillDefaults(CBuildContext& context)
{
    context.attributes.setDefaultSize(kDefaultWidth, kDefaultHeight);
}

CRect CSystemProgress::getBarRect() const
{
    const CRect content = getContentRect();
    // The default size of 100 by 14 leaves a bar of 96 by 10.
    return { content.left + kBorder, content.top + kBorder, content.right - kBorder,
        content.bottom - kBorder };
}

void CSystemProgress::drawOutsideBar(const CPaintRecord& record)
{
    record.port.fillFrame(
        getContentRect(), { kBorder, kBorder, kBorder, kBorder }, getBackgroundBrush().brush);
}

}
