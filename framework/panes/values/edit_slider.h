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

    COxbelSlider& getSlider() const { return *m_slider; }

    void initialize() override;
    CPoint getMinimumSize() const override;
    CPoint getPreferredSize() const override;
    CRect getInteriorRect(int32_t part) const override;
    // For the parts, too, and for the label while it is dragged.
    void setTrackingFlag() override;

protected:
    CObjID getPartID() const override { return m_slider ? m_slider->getID() : CObjID(); }
    void showInPart(const SliderValues& values) override { m_slider->setValues(values); }
    void step(double delta) override;
    void numberChanged(ChangedBy part) override;

private:
    CStaticText* findLabel() const;

    COxbelSlider* m_slider = nullptr;
    int32_t m_halfThumb = 0;
};

}
