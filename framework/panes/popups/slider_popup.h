#pragma once

#include "framework/controls/sliders/oxbel_slider.h"
#include "framework/panes/values/edit_number.h"
#include "framework/views/popup.h"

namespace Zalmo {

// A popup with a slider in it and nothing else. What the slider says goes to the owner under the popup's id.
class CSliderPopup : public CPopup
{
public:
    struct Look
    {
        // The slider has a pixel for each.
        int32_t positions = 101;
        CCustomSlider::Shape shape = {};
        int32_t ticks = kTicks_None;
        CNumber tickLocation = 0;
        ValueSteps steps = {};

        static Look read(const CBuildContext& context);
    };

    CSliderPopup(CView& owner, CObjID id, const Look& look);

    // Before it opens, too.
    void setValues(const SliderValues& values);

    void createContents() override;
    void destroyContents() override;
    CView* getTrackedView(const CMouseEvent&) override { return m_slider; }
    CPoint getPopupSize() override;
    void draw(const CPaintRecord& record) override;
    bool handleValue(const CValueMessage& message) override;
    bool handleKey(const CKeyboardMessage& message) override;

private:
    CRect getSliderRect() const;

    Look m_look;
    SliderValues m_values;
    COxbelSlider* m_slider = nullptr;
};

// Opens a slider popup for a press on the view that it belongs to, and closes it for the next one.
class SliderPopupOpener
{
public:
    // Null before the first press.
    CSliderPopup* get() const { return m_popup.get(); }
    bool owns(const CMessenger* messenger) const { return messenger && messenger == m_popup.get(); }
    void setValues(const SliderValues& values);

    struct Opening
    {
        CObjID id;
        const CSliderPopup::Look& look;
        SliderValues values;
        // In the view's coordinates.
        CView::Anchor anchor;
    };
    // The view shows meanwhile that it is pressed. What it is told may delete it.
    void press(CView& view, const CMouseEvent& event, const Opening& opening,
        const std::function<void(bool isOpen)>& show);
    // A press that is not for the popup.
    static void closeOthers(const CView& view);

private:
    std::unique_ptr<CSliderPopup> m_popup;
};

}
