#pragma once

#include "toolkit/elements/element_base.h"
#include "toolkit/peers/menu_widget.h"

namespace Vantix {

// An entry of the host's menus, under an id: a command, a menu, or a menu that a script pops up. Scripts find
// those of the host and add their own:
//
//     var menu = new MenuElement("menu", "Prints", "after file");
//     var command = new MenuElement("command", "Contact Sheet...", "--at the end of " + menu.id);
//     command.onSelect = function () { ... };
//
// They do so once the host has allowed it, and where it has widgets for menus.
class MenuElement : public ElementBase
{
public:
    static const ElementClass kClass;
    using MenuType = UIWidgetMenu::MenuType;

    // The prototype, which stands for the menu bar.
    explicit MenuElement(WidgetCreator creator);

    int clone(LiveObject*& copy) override;
    int initialize(const BasicArray& arguments, Error* error) override;
    // Its id is free from then on.
    void invalidate() override;
    void releaseWidget() override;
    // Containers have no menus.
    Ref<ElementBase> newInstance(ElementBase&, const String&, const BasicArray&) override { return nullptr; }

    MenuType getMenuType() const { return m_menuType; }
    // Where it was inserted: -1 for the end.
    static constexpr int kWasThere = -2;
    int getMenuIndex() const { return m_menuIndex; }
    // As the host knows it.
    String getQualifiedId() const;
    void removeFromHostMenu();

    // Null for an unknown id, and while scripts have no access.
    static Ref<MenuElement> findMenuElement(const String& id);
    static String hostNameToMenuId(const String& hostName);
    static void enableMenuAccess(const String& idPrefix);
    static void closeMenuAccess();

private:
    MenuElement(const String& type, MenuType menuType);

    void applyArguments(const BasicArray& arguments) override;
    static String chooseId(const Variant& wanted);
    // For a place such as "after copy". Notes it, and gives the menu.
    Ref<MenuElement> chooseMenu(const String& location);
    Ref<MenuElement> findMenuAround() const;
    static Ref<MenuElement> findHostItem(const String& id);
    void registerAs(const String& id);
    void refreshFromWidget();
    UIWidgetMenu* getMenuWidget() const;

    MenuType m_menuType;
    int m_menuIndex = 0;
};

}
