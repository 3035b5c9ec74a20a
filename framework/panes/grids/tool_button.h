#pragma once

#include "framework/controls/buttons/custom_button.h"
#include "framework/panes/grids/tool_set.h"

namespace Zalmo {

// Stands for a tool, or for all of a group, which shows its current one; the button's own id is that of
// either. A press selects the tool at once, and the buttons of a set are on and off together.
class CToolButton : public CCustomButton
{
public:
    CToolButton(CView& parent, const ViewParameters& parameters, CObjID toolSet = CToolSet::getDefaultID());
    CToolButton(CView& parent, const CBuildContext& context);
    ~CToolButton() override;
    static void fillDefaults(CBuildContext& context);
    void dispose() override;

    // Null without one, and when its set is gone.
    CToolSet* getToolSet() const { return m_set; }
    CToolGroup* getGroup() const { return m_choice.group; }
    CTool* getTool() const;
    bool isGroupButton() const { return m_choice.group && !m_choice.tool; }
    bool isToolButton() const { return m_choice.tool; }
    // The set calls the first one when another tool is current.
    virtual void updateForToolSet(Paint paint);
    virtual void showChoice(const CToolSet::Choice& choice, Paint paint);
    void forgetToolSet();
    void forgetGroup(const CToolGroup& group);

    void sendClick(CKeyModifiers modifiers, CTime time) override;
    void primaryMouseDown(const CMouseEvent& event) override;
    bool primaryMultiClick(const CMouseEvent& event, uint32_t count) override;
    void draw(const CPaintRecord& record) override;

private:
    void joinToolSet(CObjID id);

    CToolSet* m_set = nullptr;
    CToolSet::Choice m_choice;
    // By its picture.
    const CTool* m_shownTool = nullptr;
};

}
