#include "toolkit/elements/menu_element.h"

#include "framework/core/lasting.h"
#include "toolkit/properties/menu_element_properties.h"
#include "toolkit/runtime_error.h"
#include "toolkit/text_utilities.h"
#include <cstring>

namespace Vantix {

constinit const ElementClass MenuElement::kClass {
    .name = "MenuElement",
    .types = { { "menu", "MenuElement" }, { "popupmenu", "MenuElement" } },
    .interfaceID = 'M  .',
    .attributes = kHasText,
    .defaultEvent = "onSelect",
    .components = { shared<MenuElementProperties> },
};

namespace {

// All menu elements by their ids, and whether scripts may look for them.
struct Menus
{
    HashTable<Ref<MenuElement>> elements;
    bool isOpen = false;
    String idPrefix;
    int nextNumber = 0;

    MenuElement* find(const String& id) const
    {
        const auto found = elements.find(id);
        return found == elements.end() ? nullptr : found->second.get();
    }
    void clear() { std::exchange(elements, {}).clear(); }
};

Menus& menus()
{
    return Zalmo::lasting<[] { return Menus(); }>();
}

}

// Life.

MenuElement::MenuElement(WidgetCreator creator)
    : ElementBase(kClass, creator)
    , m_menuType(MenuType::MenuBar)
{
    registerAs("menubar");
    // A host without menus may refuse.
    answerCode(nullptr, [this] { createWidget(); });
    refreshFromWidget();
}

MenuElement::MenuElement(const String& type, MenuType menuType)
    : ElementBase(kClass, type, nullptr)
    , m_menuType(menuType)
{
}

int MenuElement::clone(LiveObject*& copy)
{
    copy = new MenuElement("menu", MenuType::NotPlaced);
    return VxCore::kDone;
}

void MenuElement::invalidate()
{
    const Ref<MenuElement> self(this);
    // Another element may have the id by now.
    if (menus().find(getName()) == this)
        menus().elements.erase(getName());
    ElementBase::invalidate();
}

UIWidgetMenu* MenuElement::getMenuWidget() const
{
    return dynamic_cast<UIWidgetMenu*>(getValidWidget());
}

void MenuElement::releaseWidget()
{
    if (UIWidgetMenu* widget = getMenuWidget())
        widget->removeShortcutKey();
    ElementBase::releaseWidget();
}

void MenuElement::refreshFromWidget()
{
    // The host need not know all of them.
    for (PropertyID id : { kVnProperty_Checked, kVnProperty_Enabled, kVnProperty_Text })
        answerCode(nullptr, [&] { refreshPropertyFromWidget(id); });
}

// Ids.

void MenuElement::registerAs(const String& id)
{
    storePropertyValue(kVnProperty_Name, id, From::Widget);
    menus().elements[id] = this;
}

String MenuElement::chooseId(const Variant& wanted)
{
    if (!wanted.isUndefined()) {
        const String id = wanted.toString();
        if (findMenuElement(id) || menus().find(id))
            throw RuntimeError(VxCore::kMissingArgument, id);
        return id;
    }
    String id;
    do
        id = "__ID__" + String::fromNumber(menus().nextNumber++);
    while (menus().find(id));
    return id;
}

String MenuElement::getQualifiedId() const
{
    return menus().idPrefix + getName();
}

String MenuElement::hostNameToMenuId(const String& hostName)
{
    const String& prefix = menus().idPrefix;
    if (!prefix.isEmpty() && hostName.view().starts_with(prefix.view()))
        return hostName.view().substr(prefix.length());
    UIWidgetMenu* factory = UIWidgetMenu::getMenuFactoryWidget();
    return factory ? factory->getStandardName(hostName) : hostName;
}

Ref<MenuElement> MenuElement::findMenuElement(const String& id)
{
    if (!menus().isOpen)
        return nullptr;
    if (MenuElement* known = menus().find(id))
        return known;
    Ref<MenuElement> found;
    // An item that cannot be reached is as good as none.
    answerCode(nullptr, [&] { found = findHostItem(id); });
    return found;
}

Ref<MenuElement> MenuElement::findHostItem(const String& id)
{
    String hostName;
    MenuType type {};
    UIWidgetMenu* factory = UIWidgetMenu::getMenuFactoryWidget();
    if (!factory || !factory->findMenuForStandardName(id, hostName, type))
        return nullptr;
    const auto element =
        Ref<MenuElement>::adopt(new MenuElement(type == MenuType::Command ? "command" : "menu", type));
    std::unique_ptr<UIWidgetMenu> widget = factory->newExistingMenuWidget(*element, id);
    if (!widget)
        return nullptr;
    element->m_menuIndex = kWasThere;
    element->setWidget(std::move(widget));
    element->refreshFromWidget();
    element->registerAs(id);
    return element;
}

void MenuElement::enableMenuAccess(const String& idPrefix)
{
    if (std::exchange(menus().isOpen, true))
        return;
    menus().idPrefix = idPrefix;
}

void MenuElement::closeMenuAccess()
{
    menus().isOpen = false;
    for (const auto& [id, element] : std::exchange(menus().elements, {}))
        element->invalidate();
}

// New entries.

namespace {

// Out of its menu, or off the host's list.
void dismiss(ElementBase& element)
{
    const Ref<ElementBase> keep(&element);
    if (ElementBase* menu = element.getParent())
        menu->removeChild(element);
    else
        element.invalidate();
}

}

int MenuElement::initialize(const BasicArray& arguments, Error* error)
{
    const int code = answerCode(error, [&] { applyArguments(arguments); });
    if (code)
        dismiss(*this);
    return code;
}

void MenuElement::applyArguments(const BasicArray& arguments)
{
    const String type = arguments[0].toString();
    const bool isPopup = type == "popupmenu";
    if (arguments.length() < (isPopup ? 2 : 3))
        throw RuntimeError(VxCore::kMissingArgument);
    registerAs(chooseId(arguments[3]));
    writeProperty(kVnProperty_Text, arguments[1].toString().localize());

    // Dashes around the place stand for separators.
    const String given = arguments[2].isUndefined() ? String() : arguments[2].toString();
    const std::size_t begin = std::min(given.view().find_first_not_of(u'-'), given.length());
    const std::u16string_view rest = given.view().substr(begin);
    const std::size_t end = rest.find_last_not_of(u'-') + 1;
    const String location = String(rest.substr(0, end)).trimmed();

    if (isPopup && !location.isEmpty())
        throw RuntimeError(VxCore::kBadArgument, location);
    const Ref<MenuElement> menu = isPopup ? nullptr : chooseMenu(location);
    const bool isInMenuBar = menu && menu->getMenuType() == MenuType::MenuBar;
    if (type == "command" && isInMenuBar)
        throw RuntimeError(VxCore::kBadArgument, location);
    m_menuType = isPopup    ? MenuType::PopupMenu
        : type == "command" ? MenuType::Command
        : isInMenuBar       ? MenuType::TopMenu
                            : MenuType::Submenu;
    storePropertyValue(kVnProperty_Type, type, From::Widget);
    storePropertyValue(kVnProperty_SeparatorBefore, begin > 0 && !isInMenuBar, From::Widget);
    storePropertyValue(kVnProperty_SeparatorAfter, end < rest.length() && !isInMenuBar, From::Widget);

    if (menu) {
        setParent(*menu);
        menu->insertChild(*this, m_menuIndex);
    }
    Error error;
    if (createWidgets(&error))
        throw RuntimeError(error);
}

Ref<MenuElement> MenuElement::chooseMenu(const String& location)
{
    // Each is followed by the id of a menu, or of an entry of it.
    struct Place
    {
        const char* words;
        bool isInMenu;
        // In the menu, or from the entry on.
        int index;
    };
    constexpr Place kPlaces[] = { { "before ", false, 0 }, { "after ", false, 1 },
        { "at the end of ", true, -1 }, { "at the beginning of ", true, 0 } };
    const auto* place =
        std::ranges::find_if(kPlaces, [&](const Place& each) { return startsWith(location, each.words); });
    if (place == std::end(kPlaces))
        throw RuntimeError(VxCore::kBadArgument, location);

    const String id = String(location.view().substr(std::strlen(place->words))).trimmed();
    const Ref<MenuElement> entry = findMenuElement(id);
    const Ref<MenuElement> menu = entry && !place->isInMenu ? entry->findMenuAround() : entry;
    const UIWidgetMenu* widget = entry ? entry->getMenuWidget() : nullptr;
    if (!menu || !widget || menu->getMenuType() == MenuType::Command)
        throw RuntimeError(VxCore::kBadArgument, location);
    m_menuIndex = place->isInMenu ? place->index : widget->getIndex() + place->index;
    storePropertyValue(kVnProperty_Location, id, From::Widget);
    return menu;
}

Ref<MenuElement> MenuElement::findMenuAround() const
{
    if (ElementBase* menu = getParent())
        return static_cast<MenuElement*>(menu);
    UIWidgetMenu* widget = getMenuWidget();
    if (!widget)
        return nullptr;
    if (const Ref<MenuElement> menu = findMenuElement(widget->getParentMenuName()))
        return menu;
    for (const auto& [id, element] : menus().elements)
        if (widget->matchesParentName(id))
            return element;
    return nullptr;
}

void MenuElement::removeFromHostMenu()
{
    const Ref<MenuElement> self(this);
    if (UIWidgetMenu* widget = m_menuType == MenuType::MenuBar ? nullptr : getMenuWidget())
        widget->removeFromMenu([](UIWidgetMenu& removed) { dismiss(removed.getElement()); });
}

}
