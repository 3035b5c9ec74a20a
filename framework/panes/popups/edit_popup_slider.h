/*
 * Declares a number field with a popup slider as its second part. The base class holds the number,
 * while this class adds the layout, the arrow's state and the opener, and overrides the hooks
 * through which a value reaches the popup.
 */
#pragma once

#include "framework/panes/popups/slider_popup.h"
#include "framework/panes/values/number_compound.h"

namespace Zalmo {

// A number field with an arrow at its end that opens a slider below.
class CEditPopupSlider : public CNumberCompound
{
public:
    CEditPopupSlider(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    CPoint getMinimumSize() const override { return getSizeFor(&CView::getMinimumSize); }
    CPoint getPreferredSize() const override { return getSizeFor(&CView::getPreferredSize); }
    void draw(const CPaintRecord& record) override;
    void primaryMouseDown(const CMouseEvent& event) override;
    bool handleCommand(const CCommandMessage& message) override;
    // The keyboard goes to the field.
    CMessenger* getSelfIfActiveVisible() override;
    CMessenger* findActiveVisibleAncestor() override;

protected:
    CObjID getPartID() const override;
    // Goes through the opener, so a value that changes elsewhere can reach the slider as well.
    void showInPart(const SliderValues& values) override { m_popup.setValues(values); }
    void step(double delta) override;

private:
    CPoint getSizeFor(CPoint (CView::*sizeOf)() const) const;
    bool isForField() const;
    CRect getArrowRect() const;
    void showOpen(bool isOpen);

    CSliderPopup::Look m_look;
    SliderPopupOpener m_popup;
    // Affects just how the arrow is drawn; change it through showOpen, which also redraws.
    bool m_isOpen = false;
};

}
