#pragma once

#include "framework/controls/sliders/oxbel_slider.h"
#include "framework/panes/values/number_compound.h"

namespace Zalmo {

class CStaticText;

// A number field above a slider. A label in one of the interior parts beside the field belongs to it.
class CEditSlider : public CNumberCompound
{
public:
    // Beside getInteriorRect's own: left and right of the field, down to its bottom or to the slider.
    enum Part : int32_t { kLeftAboveSlider, kLeft, kRightAboveSlider, kRight };

    CEditSlider(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    // For its fill, ticks, default values and uneven tracks. Null when a handler has deleted it.
    COxbelSlider* getSlider() const { return m_slider.get(); }

    void initialize() override;
    CPoint getMinimumSize() const override { return getSizeFor(&CView::getMinimumSize); }
    CPoint getPreferredSize() const override { return getSizeFor(&CView::getPreferredSize); }
    CRect getInteriorRect(int32_t part) const override;
    // For the parts, too, and for the label while it is dragged.
    void setTrackingFlag() override;

protected:
    CObjID getPartID() const override { return m_slider ? m_slider->getID() : CObjID(); }
    void showInPart(const SliderValues& values) override;
    void step(double delta) override;
    void numberChanged(ChangedBy part) override;

private:
    CPoint getSizeFor(CPoint (CView::*sizeOf)() const) const;
    CStaticText* findLabel() const;

    AliveGuard<COxbelSlider> m_slider;
    int32_t m_halfThumb = 0;
};

}
