#pragma once

#include "framework/core/link.h"
#include "framework/core/values/object_id.h"
#include <vector>

namespace Zalmo {

class CPicture;
class CMouseEvent;
class CToolButton;
class CToolSet;
class CToolGroup;

// What a program gives its tools to a palette with: the tools themselves, and groups of those that take the
// place of one another. They are the program's own.
class CTool
{
public:
    virtual CToolGroup* getGroup() = 0;
    virtual const CPicture& getPicture() = 0;
    // The user presses a button of the tool, or clicks there several times.
    virtual void buttonPressed(CToolButton&, const CMouseEvent&) { }
    virtual bool buttonClicked(uint32_t count) { return false; }

protected:
    ~CTool() = default;
};

class CToolGroup
{
public:
    virtual CObjID getID() const = 0;
    // Null when the group has none of the id.
    virtual CTool* findTool(CObjID id) = 0;
    virtual CTool* getCurrentTool() = 0;
    virtual void setCurrentTool(CTool& tool) = 0;
    // The set is gone.
    virtual void forgetToolSet(CToolSet&) { }

protected:
    ~CToolGroup() = default;
};

// The tools of a palette, of which one is the current one, and the buttons that show which. Sets are found by
// their ids.
class CToolSet : public CLink<CToolSet>
{
public:
    explicit CToolSet(CObjID id);
    virtual ~CToolSet();

    // The oldest one; null when there is none.
    static CToolSet* findToolSet(CObjID id);
    static CObjID getDefaultID() { return "zalmo/tool/set/default"; }

    void addGroup(CToolGroup& group) { m_groups.push_back(&group); }
    void removeGroup(CToolGroup& group);
    void addButton(CToolButton& button) { m_buttons.push_back(&button); }
    void removeButton(CToolButton& button);

    // A group alone, or a tool and its group.
    struct Choice
    {
        CToolGroup* group = nullptr;
        CTool* tool = nullptr;

        friend bool operator==(const Choice&, const Choice&) = default;
    };
    Choice find(CObjID id) const;
    // At first the one of the first group.
    Choice getCurrent() const;
    void selectTool(CTool* tool);
    void selectTool(CObjID id);
    // After the program has given a group another tool itself.
    virtual void updateButtons();

protected:
    virtual void toolChanged(const Choice& now, const Choice& before) { }

private:
    const CObjID m_id;
    std::vector<CToolGroup*> m_groups;
    std::vector<CToolButton*> m_buttons;
    CToolGroup* m_current = nullptr;
};

}
