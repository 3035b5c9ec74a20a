#pragma once

#include "framework/panes/docks/tab_enclosure.h"
#include "framework/panes/docks/tab_record.h"

namespace Zalmo {

class CTabDock;

// The docks of an enclosure, one below the other; they are its children in that order, counted from 0. It
// gives them their heights.
//
// The records hear what becomes of their panels meanwhile, and may do away with docks or all of the stack.
class CTabStack : public CPane
{
public:
    // In the enclosure's pane.
    CTabStack(CTabEnclosure& enclosure, const CRect& bounds, uint32_t options);

    CTabEnclosure& getEnclosure() const { return m_enclosure; }
    uint32_t countDocks() const { return getChildCount(); }
    // Null when there is none.
    CTabDock* getDockAt(uint32_t index) const;
    std::vector<CTabDock*> getDocks() const;

    // With the tabs that the model has for it. Null when a handler has removed it at once.
    virtual CTabDock* insertDock(uint32_t position);
    CTabDock* appendDock() { return insertDock(countDocks()); }
    CTabDock* insertFirstDock() { return insertDock(0); }
    virtual void removeDock(uint32_t index);
    // After one has come or gone.
    void renumberDocks();

    virtual SizeLimits getSizeLimits() const;
    CPoint getPreferredSize() const override { return getSizeLimits().size; }
    // Whether the height of a dock can change, among those down to the index, or those below it.
    virtual bool hasResizableAbove(uint32_t index) const { return hasResizable(0, index + 1); }
    virtual bool hasResizableBelow(uint32_t index) const { return hasResizable(index + 1, countDocks()); }

    // Gives the docks their places after something has changed; the second tells the enclosure, too.
    virtual void arrangeDocks();
    void rearrange();
    // Shares the height of the enclosure among them.
    virtual void layoutDocks();
    // From now on they share it as they do now.
    virtual void distributeShares();
    // Off while docks get places that are not the user's wish, so that no record remembers them.
    virtual bool isLayoutEnabled() const { return !m_isLayoutDisabled; }
    virtual void setLayoutEnabled(bool isEnabled) { m_isLayoutDisabled = !isEnabled; }
    // From the top down, with these heights. False when a handler has changed the docks or their places.
    bool placeDocks(int32_t width, const std::vector<int32_t>& heights);

    // One dock grows and shrinks with the stack: the lowest that can, unless another one is chosen.
    virtual void chooseFlexibleDock();
    virtual void setFlexibleDock(uint32_t index);
    virtual void pinDocksToTop();

protected:
    virtual CTabDock& createDock(uint32_t index);

private:
    bool hasResizable(uint32_t from, uint32_t to) const;
    void arrangeByPanelSizes();
    // The stack is as large as they are then.
    void fitDocks(int32_t width, const std::vector<int32_t>& heights);

    CTabEnclosure& m_enclosure;
    bool m_isLayoutDisabled = false;
    uint32_t m_placingCount = 0;
};

}
