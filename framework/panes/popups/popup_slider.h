/*
 * Joins a button that holds a number with the slider popup that changes it, in one object that is
 * pane and slider control at once. The look and the position of the popup stay here between
 * presses, while an opener owns the popup itself.
 */
#pragma once

#include "framework/controls/buttons/icon_button.h"
#include "framework/panes/popups/slider_popup.h"
#include "framework/views/popup_position.h"

namespace Zalmo {

// A button that holds a number: pressing it opens a slider for it.
class CPopupSlider : public CIconButton, public CSliderControl
{
public:
    CPopupSlider(CView& parent, const ViewParameters& parameters, const Icon& icon, int32_t style,
        const CSliderPopup::Look& popup, const SliderValues& values);
    CPopupSlider(CView& parent, const CBuildContext& context);

    using CSliderControl::getValue;
    using CSliderControl::setValue;
    CPane& getPane() override { return *this; }
    void setValues(const SliderValues& values) override;
    // Only stored, so a popup that is already open does not move.
    void setPopupPosition(const PopupPosition& position) { m_position = position; }

    void primaryMouseDown(const CMouseEvent& event) override;
    bool handleCommand(const CCommandMessage& message) override;
    bool handleValue(const CValueMessage& message) override;

    // Only the mouse opens the slider.
    bool press() override { return false; }

protected:
    CPoint getFaceSize() const override;

private:
    void showOpen(bool isOpen);

    CSliderPopup::Look m_look;
    PopupPosition m_position;
    // Makes the popup at the first press and keeps it for later ones.
    SliderPopupOpener m_popup;
};

}
