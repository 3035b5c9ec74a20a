#pragma once

#include "framework/panes/docks/tab_record.h"
#include "framework/panes/tabs/tab_row.h"
#include "framework/views/pane.h"

namespace Zalmo {

// Shows a panel in a dock, which has a tab for it. Programs make one when the panel's record is asked for it
// (CTabRecord::createPane), best from a description of a layout:
//
//     CTabRecord* record = this;
//     return dynamic_cast<CTabPane*>(buildPaneFromText("CTabPane (panel_max_y: 400) { ... }", dock, record));
class CTabPane : public CPane
{
public:
    static constexpr int32_t kDefaultWidth = 206;
    static constexpr int32_t kDefaultHeight = 96;

    // As large as the record says.
    CTabPane(CTabDock& dock, CTabRecord& record, uint32_t options = kView_NoOptions);
    // The record is told the size and its limits. Without one it is the description's client pointer.
    CTabPane(CView& parent, const CBuildContext& context, CTabRecord* record);
    CTabPane(CView& parent, const CBuildContext& context);
    static void declareConstants(CBuildContext& context);
    ~CTabPane() override;
    // The dock selects another tab.
    void dispose() override;

    // Both null outside the docks; a pane in a dock has a record.
    CTabDock* getDock() const { return m_dock; }
    CTabRecord* getRecord() const { return m_record; }
    virtual void setDock(CTabDock* dock);
    uint32_t getTabIndex() const { return m_index; }
    virtual void setTabIndex(uint32_t index);
    bool isOnlyTab() const;
    bool isOnlyTabOfOnlyDock() const;

    // Brings it to the front, and opens the dock.
    virtual void select();
    // Tells the record how large the panel is.
    virtual void updateSize();

    // In the dock, which says so.
    const CRect& getTabRect() const { return m_place.rect; }
    const CRegion& getHitRegion() const { return m_place.hitRegion; }
    void setTabPlace(const TabPlace& place) { m_place = place; }

    void frameChanged(const CRect& delta) override;

private:
    static ViewParameters readParameters(const CBuildContext& context, CView& parent);

    CTabDock* m_dock;
    CTabRecord* m_record;
    uint32_t m_index = 0;
    TabPlace m_place;
};

}
