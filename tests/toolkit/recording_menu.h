/*
 * Plays the host's native menus for tests: title, enabled and checked state live in plain fields,
 * and other calls leave a line in a shared log. A widget made for an existing host menu takes the
 * host's id as its title, and from then on the title alone decides its index and its parent menu.
 * The setters of those three fields write nothing to the log.
 */
#pragma once

#include "toolkit/elements/menu_element.h"
#include "toolkit/events/key_state.h"

// The host has a menu "edit" with the command "copy" at its fourth place.
class RecordingMenu : public Vantix::UIWidgetMenu
{
public:
    using Log = std::vector<std::string>;

    RecordingMenu(Vantix::ElementBase& element, Log& log)
        : UIWidgetMenu(element)
        , m_log(log)
    {
        // note() begins each line with the element's name, so an element without one logs no
        // creation.
        if (!element.getName().isEmpty())
            note("made");
    }

    bool findMenuForStandardName(const Vantix::String& id, Vantix::String& name, MenuType& type) override
    {
        // Name and type are filled in even for an unknown id, and only the result tells whether
        // they count: "paste" gives "host's paste" and TopMenu, but false.
        name = "host's " + id;
        type = id == "copy" ? MenuType::Command : MenuType::TopMenu;
        return id == "copy" || id == "edit";
    }
    std::unique_ptr<UIWidgetMenu> newExistingMenuWidget(
        Vantix::ElementBase& element, const Vantix::String& id) override
    {
        // The new widget writes to the same log as this one. Its title is set after construction,
        // so the constructor cannot depend on it.
        auto widget = std::make_unique<RecordingMenu>(element, m_log);
        widget->m_title = id;
        return widget;
    }
    // Looks at the title and not at the element's name, so setTitle("copy") also changes the place
    // and the parent.
    int getIndex() const override { return m_title == "copy" ? 3 : 1; }
    Vantix::String getParentMenuName() override { return m_title == "copy" ? "edit" : "menubar"; }

    bool getEnabled() const override { return m_isEnabled; }
    void setEnabled(bool isEnabled) override { m_isEnabled = isEnabled; }
    Vantix::String getTitle() override { return m_title; }
    void setTitle(const Vantix::String& title) override { m_title = title; }
    bool getChecked() const override { return m_isChecked; }
    void setChecked(bool isChecked) override { m_isChecked = isChecked; }
    void setShortcutKey(const Vantix::KeyState& key) override
    {
        note("key " + key.getFullName(Vantix::KeyState::Names::English).toUtf8());
    }
    void removeShortcutKey() override { note("no key"); }
    void doNotifyWithDetails(const Vantix::String& event, const Vantix::BasicArray&) override
    {
        uiElementNotifyEvent(event);
    }

    void showPopup(int x, int y) override { note("at " + std::to_string(x) + "," + std::to_string(y)); }
    void removeFromMenu(const std::function<void(UIWidgetMenu&)>& removed) override
    {
        // Walks over a copy of the children, so the callback may change the real list. Each direct
        // child must have a valid widget that is a menu. Children are handed over before the menu
        // itself, and their own children are not visited.
        for (const Vantix::Ref<Vantix::ElementBase>& child : getElement().copyOfChildren())
            removed(static_cast<UIWidgetMenu&>(*child->getValidWidget()));
        removed(*this);
    }

private:
    void note(const std::string& what) { m_log.push_back(getElement().getName().toUtf8() + ": " + what); }

    Log& m_log;
    Vantix::String m_title;
    bool m_isEnabled = true;
    bool m_isChecked = false;
};
