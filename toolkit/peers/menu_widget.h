#pragma once

#include "toolkit/peers/ui_widget.h"
#include <functional>

namespace Vantix {

// The widget of an item of the host's menus. A host with menus makes one of its own class before any menu
// element and keeps it: that one makes the widgets of the items that the host has already.
class UIWidgetMenu : public UIWidget
{
public:
    enum class MenuType : int { MenuBar = 1, TopMenu, Submenu, Command, NotPlaced, PopupMenu };

    ~UIWidgetMenu() override;

    // The first one made while there was none; null without any.
    static UIWidgetMenu* getMenuFactoryWidget() { return mFactoryWidget; }

    virtual std::unique_ptr<UIWidgetMenu> newExistingMenuWidget(ElementBase& element, const String& id);
    virtual int getIndex() const;
    virtual MenuType getMenuType();
    virtual String getStandardName(const String& name) { return name; }
    virtual bool findMenuForStandardName(const String& standardName, String& name, MenuType& type)
    {
        return false;
    }
    virtual String getParentMenuName() { return {}; }
    virtual bool matchesParentName(const String& name) const { return false; }
    virtual bool getChecked() const;
    virtual void setChecked(bool isChecked);
    virtual void setShortcutKey(const KeyState& key) { }
    virtual void removeShortcutKey() { }

    virtual void showPopup(int x, int y) = 0;
    // Takes the item out of the host's menu, and tells of each widget that goes with it, what is in a menu
    // before the menu. They may be gone afterwards.
    virtual void removeFromMenu(const std::function<void(UIWidgetMenu&)>& removed) = 0;

protected:
    explicit UIWidgetMenu(ElementBase& element);

private:
    static inline int mWidgetCount = 0;
    static inline UIWidgetMenu* mFactoryWidget = nullptr;
};

}
