#pragma once

#include "framework/controls/buttons/button_control.h"
#include "framework/controls/frames/frame_pane.h"

namespace Zalmo {

// Makes the radio buttons among its children one group, of which the user's last click is on, and tells the
// supervisor when that changes (CValMsg<CObjID>). The arrow keys go around all of its buttons.
class CGroupPane : public CFramePane
{
public:
    using CFramePane::CFramePane;

    // The button that is on; 0 when there is none.
    CObjID getSelectedId() const;
    // Sends nothing.
    void setSelectedId(CObjID id);
    // As a click on it.
    void selectButton(CButtonControl& button);

    // Buttons that can have the keyboard, of any kind; null when there is none.
    CButtonControl* firstButton() const { return nextButton(nullptr, TabDirection::Forward); }
    CButtonControl* lastButton() const { return nextButton(nullptr, TabDirection::Backward); }
    // After the last one comes the first.
    CButtonControl* nextButton(const CPane* from, TabDirection direction) const;

    bool handleCommand(const CCommandMessage& message) override;
    bool handleKey(const CKeyboardMessage& message) override;

private:
    template <class Visit> void forEachRadioButton(Visit visit);
};

}
