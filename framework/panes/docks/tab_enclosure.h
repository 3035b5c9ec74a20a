#pragma once

#include "framework/views/pane.h"

namespace Zalmo {

class CTabModel;
class CTabStack;

// What holds a stack of docks: a part of a window, or a window of its own. The stack tells it what happens.
class CTabEnclosure
{
public:
    virtual ~CTabEnclosure() = default;

    virtual CTabModel& getTabModel() = 0;
    // Null while there are no docks.
    virtual CTabStack* getTabStack() = 0;
    virtual CPane& getEnclosurePane() = 0;
    virtual uint32_t getEnclosureIndex() = 0;
    virtual CWindow* getEnclosureWindow() { return getEnclosurePane().getWindow(); }
    virtual CPoint getEnclosureSize();
    // True when the panels have the heights that they want, and the enclosure grows and shrinks with them;
    // else they share its height.
    virtual bool usesPanelSizes() { return false; }

    // Tabs or docks have come or gone, have another order, or were opened or closed.
    virtual void tabsChanged() { }
    virtual void refreshEnclosure() { }
    // The user has made the docks so much higher together.
    virtual void enclosureResized(int32_t dx, int32_t dy) { }
    // Its last tab has gone to another enclosure.
    virtual void enclosureEmptied() { }
    // Its only tab was dropped there on the screen, outside all docks.
    virtual void moveEnclosureTo(CPoint screenPoint) { }
};

// A pane with docks in it. A program derives from it and gives it the model:
//
//     PanelArea::PanelArea(CView& parent, const CBuildContext& context)
//         : CTabEnclosurePane(parent, context, panels())
class CTabEnclosurePane : public CPane, public CTabEnclosure
{
public:
    // Without docks.
    CTabEnclosurePane(CView& parent, const CBuildContext& context);
    CTabEnclosurePane(CView& parent, const CBuildContext& context, CTabModel& model);
    static void fillDefaults(CBuildContext& context);

    CTabModel& getTabModel() override { return *m_model; }
    CTabStack* getTabStack() override { return m_stack.get(); }
    CPane& getEnclosurePane() override { return *this; }
    uint32_t getEnclosureIndex() override { return m_index; }
    void refreshEnclosure() override { refresh(); }

    void frameChanged(const CRect& delta) override;
    void draw(const CPaintRecord& record) override;

protected:
    // Makes the docks. For classes with operations of their own for CTabEnclosure, which the constructor with
    // a model would not know yet.
    void createDocks(CTabModel& model);

private:
    CTabModel* m_model = nullptr;
    AliveGuard<CTabStack> m_stack;
    uint32_t m_index;
};

}
