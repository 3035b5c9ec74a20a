#include "framework/panes/values/edit_slider.h"

#include "framework/controls/text/static_text.h"
#include "framework/core/values/rect_math.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CEditSlider> builder("CEditSlider");

constexpr int32_t kSliderSize = kControlSize_Small;

CPoint measureField(const CBuildContext& context, const CFont& font)
{
    const CRect whiteSpace = readWhiteSpace(context, CEditString::unitMargins());
    const CRect pad = CEditString::defaultMargins();
    return { CEditString::measureWidth(context, font, whiteSpace, pad),
        CEditString::measureHeight(context, font, whiteSpace, pad) };
}

int32_t readIndent(const CBuildContext& context)
{
    return context.getIntOr("edit_indent", 0);
}

}

CEditSlider::CEditSlider(CView& parent, const CBuildContext& context)
    : CNumberCompound(parent, context)
{
    setMultiOnMouseUp(true);
    const int32_t style = readSliderStyle(context, kSlider_Standard);
    const CFont font = readControlFont(context);
    const CPoint field = measureField(context, font);
    const CRect frame = getContentRect();
    m_halfThumb = COxbelSlider::thumbWidth(style, kSliderSize) / 2;

    const int32_t fieldRight = frame.right - m_halfThumb - readIndent(context);
    makeField({ .frame = { fieldRight - field.x, frame.top, fieldRight, frame.top + field.y },
                  .binding = kBind_FixedTopRight,
                  .id = "zalmo/editSlider/edit" },
        font,
        { .alignment = readTextAlignX(context, kAlign_Default),
            .margins = readWhiteSpace(context, CEditString::unitMargins()),
            .maxCharacters = readMaxCharacters(context, 0) },
        CEditNumber::readFormat(context));

    // The thumb may stand out into the room between the two.
    constexpr int32_t kMostOverlap = 4;
    const int32_t sliderTop = frame.bottom - COxbelSlider::thumbHeight(style, kSliderSize);
    const int32_t gap = std::clamp(sliderTop - (frame.top + field.y), 0, kMostOverlap);
    m_slider = new COxbelSlider(*this,
        { .frame = { frame.left, sliderTop - gap, frame.right, frame.bottom },
            .binding = kBind_XSizeable | kBind_Bottom,
            .id = "zalmo/editSlider/slider" },
        { .style = style,
            .shape = { kSliderSize, kControlOrient_Horizontal },
            .ticks = readSliderTicks(context, kTicks_None),
            .tickLocation = readSliderTickLoc(context, 0) },
        getValues());
    m_slider->setFill({ .kind = readSliderFill(context, kSliderFill_None),
                          .first = readColor1(context, TrackFill().first),
                          .second = readColor2(context, TrackFill().second) },
        Paint::Later);
    if (context.find("slider_default"))
        m_slider->setDefaultValue(context.getDoubleOr("slider_default", 0));
}

void CEditSlider::fillDefaults(CBuildContext& context)
{
    const CLayoutAttributes& attributes = context.attributes;
    if (attributes.width != kKelUndefined && attributes.height != kKelUndefined)
        return;
    const int32_t style = readSliderStyle(context, kSlider_Standard);
    const CPoint field = measureField(context, readControlFont(context));
    const int32_t halfThumb = COxbelSlider::thumbWidth(style, kSliderSize) / 2;
    const int32_t gap = context.getIntOr("edit_gap", 2);
    context.attributes.setDefaultSize(std::max(COxbelSlider::naturalLength(context, style, kSliderSize),
                                          readIndent(context) + field.x + 2 * halfThumb),
        COxbelSlider::thumbHeight(style, kSliderSize) + gap + field.y);
}

CPoint CEditSlider::getSizeFor(CPoint (CView::*sizeOf)() const) const
{
    const CPoint slider = m_slider ? (m_slider.get()->*sizeOf)() : CPoint();
    const CPoint field = getField() ? (getField()->*sizeOf)() : CPoint();
    return { std::max(slider.x, field.x), field.y + 2 + slider.y };
}

CRect CEditSlider::getInteriorRect(int32_t part) const
{
    constexpr int32_t kSpace = 4;
    const CRect frame = getContentRect();
    const CRect field = getField() ? getField()->getFrame() : rectAt({ frame.right, frame.top }, {});
    const bool isRight = part == kRight || part == kRightAboveSlider;
    const bool endsAtField = part == kLeft || part == kRight;
    return { isRight ? field.right + kSpace : frame.left + m_halfThumb, frame.top,
        isRight ? frame.right - m_halfThumb : field.left - kSpace,
        endsAtField || !m_slider ? field.bottom : m_slider->getFrame().top };
}

// Labels.

CStaticText* CEditSlider::findLabel() const
{
    for (uint32_t index = 0; index < getChildCount(); ++index)
        if (auto* label = dynamic_cast<CStaticText*>(getChildAt(index)))
            return label;
    return nullptr;
}

void CEditSlider::initialize()
{
    CNumberCompound::initialize();
    CStaticText* label = findLabel();
    if (!label)
        return;
    if (!label->findHotkeyTarget())
        label->setHotkeyId(getID(), Paint::Later);
    if (!label->findScrubTarget())
        label->setScrubId(getID(), Paint::Later);
}

void CEditSlider::setTrackingFlag()
{
    CNumberCompound::setTrackingFlag();
    for (CPane* part : { static_cast<CPane*>(getField()), static_cast<CPane*>(m_slider.get()) })
        if (part)
            part->setTrackingFlag();
    if (CStaticText* label = findLabel(); label && label->findScrubTarget() == this)
        label->setTrackingFlag();
}

// Changes.

void CEditSlider::showInPart(const SliderValues& values)
{
    if (m_slider)
        m_slider->setValues(values);
}

void CEditSlider::step(double delta)
{
    if (m_slider)
        delta > 0 ? m_slider->stepUp(delta) : m_slider->stepDown(delta);
}

void CEditSlider::numberChanged(ChangedBy part)
{
    if (part == ChangedBy::Part)
        focusField();
    else if (m_slider)
        m_slider->refresh();
}

}
