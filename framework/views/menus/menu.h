#pragma once

#include "framework/core/text/string.h"
#include "framework/views/menus/group_item.h"
#include "framework/views/window_menu.h"
#include <optional>

namespace Zalmo {

class CMouseEvent;

// A menu that opens at a point of the screen, or at the top of a window: the root of its items, and owner of
// the menu of the system that lists them. It does not stand in another one.
//
//     CMenu menu({ .id = kMyMenu });
//     new CCommandItem(menu, { .id = kOpenCommand, .title = "Open" });
//     menu.popUp(this, event, 0, 0);
class CMenu : public CGroupItem, public WindowMenu
{
public:
    struct Parameters
    {
        CObjID id;
        // Localized.
        CStr title = {};
        // MenuItemOption bits.
        uint32_t options = kItem_Enabled | kItem_EnabledByDefault;
        CMessenger* target = nullptr;
    };
    explicit CMenu(const Parameters& parameters);
    ~CMenu() override;

    HMENU getMenuHandle() const override { return m_handle; }

    // Without a target of its own, the menu has the one that has the keyboard. Answers the one before.
    CMessenger* setTarget(CMessenger* target);

    // Opens the menu at the event's place, which is on the screen, until the user has chosen; the command
    // goes to the target, or to the one that has the keyboard. The fractions say which part of the menu comes
    // to the place: 0 is its left or top, 1 its right or bottom. Nothing without a window for the target.
    void popUp(CMessenger* target, const CMouseEvent& event, double fx, double fy);
    // Whether the menu was closed at that time or later. The press that closes a menu does not open it again.
    bool closedSince(CTime time) const;

    bool chooseEntry(CObjID id, CKeyModifiers modifiers, CTime time) override;
    void update(bool onlyKeyItems, bool skip) override;

    void setEnabled(bool isEnabled) override;
    CStr getTitle() const override { return m_title; }
    void setTitle(const CStr& title) override { m_title = CStr(title).localize(); }

    CMenu* getMenu() override { return this; }
    CMessenger* getTarget() override;
    uint32_t getMenuPosition() const override { return 0; }
    CMenu* findMenu(CObjID id) override { return id == getID() ? this : CGroupItem::findMenu(id); }

protected:
    void applyDefaults() override;

private:
    class TargetForNow;

    void fillInDefault();

    HMENU m_handle;
    AliveGuard<CMessenger> m_target;
    CStr m_title;
    std::optional<CTime> m_closeTime;
};

}
