#pragma once

#include "framework/panes/popups/radio_popup.h"
#include "framework/panes/tabs/switch_pane.h"

namespace Zalmo {

// Lists the pages of a switch pane in the same window, and shows the one that is chosen.
class CSwitchPopup : public CRadioPopup
{
public:
    CSwitchPopup(CView& parent, const ViewParameters& parameters, const CFont& font, CObjID switchId)
        : CRadioPopup(parent, parameters, font)
        , m_switchId(switchId)
    {
    }
    CSwitchPopup(CView& parent, const CBuildContext& context);

    // Null when there is none of the id.
    CSwitchPane* findSwitchPane() const;
    void setSwitchCaseId(CObjID id);
    void setSwitchCaseIndex(uint32_t index);
    // After the pages have changed, and after another one was shown.
    void loadCases();
    void syncToSwitchPane();

    void initialize() override;

protected:
    void valueChanged(uint32_t before) override;

private:
    CObjID m_switchId;
};

}
