#pragma once

#include "framework/core/messages/menu_message.h"

namespace Zalmo {

class CGroupItem;
class CInvocation;
class CKeyboardMessage;
class CMessenger;

// What an item or a menu is made with.
enum MenuItemOption : uint32_t {
    kItem_NoOptions = 0,
    // It does not ask for its state before the menu is shown.
    kItem_SendsNoMessages = 1,
    // What no handler sets then stays as it is.
    kItem_KeepsState = 2,
    kItem_Enabled = 4,
    kItem_Checked = 8,
    kItem_EnabledByDefault = 16,
    kItem_CheckedByDefault = 32,
    // Every "&" of the title is shown; else it marks the mnemonic.
    kItem_ShowsAmpersands = 64,
    kItem_BoldTitle = 0x80000000,
};

// A node in the tree of a menu: the menu itself, a group of items, or one entry that the user sees. The tree
// mirrors itself into one menu of the system, which lists the entries in its order.
//
// Before the menu is shown, its items ask its target for their state. What the target leaves alone gets its
// default. Any handler may insert, remove or delete any item, and the menu.
//
// A group owns its items. `delete item` takes it out of its group, and its entries out of the menu.
class CMenuItem : public MenuMessageItem
{
public:
    CMenuItem(const CMenuItem&) = delete;
    CMenuItem& operator=(const CMenuItem&) = delete;
    virtual ~CMenuItem() = default;

    // By its id a chosen entry finds its item.
    CObjID getID() const override { return m_id; }

    // The tree. Outside of a menu an item has neither a target nor entries.
    CGroupItem* getParent() const { return m_parent; }
    uint32_t getIndex() const;
    CMenu* getMenu() override;
    // Who hears what the item asks for and what is chosen.
    virtual CMessenger* getTarget();
    // Where the item's first entry is.
    virtual uint32_t getMenuPosition() const;
    virtual uint32_t getEntryCount() const { return 0; }
    virtual uint32_t getItemCount() const { return 0; }
    virtual CMenuItem* getItem(uint32_t index) { return nullptr; }
    // The item is the caller's then.
    void detachFromParent();

    // The item itself or one in it; null when there is none.
    virtual CMenu* findMenu(CObjID id) { return nullptr; }
    virtual CMenuItem* findItem(CObjID id) { return id == m_id ? this : nullptr; }
    virtual CMenuItem* findItemAtPosition(uint32_t position) { return nullptr; }

    bool isEnabled() const { return has(kItem_Enabled); }
    bool isChecked() const { return has(kItem_Checked); }
    // The default state, and whether the item asks for its state and falls back on the default.
    bool isEnabledByDefault() const { return has(kItem_EnabledByDefault); }
    void setEnabledByDefault(bool isOn) { set(kItem_EnabledByDefault, isOn); }
    bool isCheckedByDefault() const { return has(kItem_CheckedByDefault); }
    void setCheckedByDefault(bool isOn) { set(kItem_CheckedByDefault, isOn); }
    bool sendsMenuMessages() const { return !has(kItem_SendsNoMessages); }
    void setSendsMenuMessages(bool isOn) { set(kItem_SendsNoMessages, !isOn); }
    bool appliesDefaults() const { return !has(kItem_KeepsState); }
    void setAppliesDefaults(bool isOn) { set(kItem_KeepsState, !isOn); }

    // Asks the target, or goes back to the defaults when there is none. Only items that have keys of their
    // own may be meant. `skip` leaves out all but the menu itself.
    virtual void update(bool onlyKeyItems, bool skip);
    void resetToDefaults();

    // A key goes down. True for that of an item, which it invokes.
    virtual bool handleKeyCommand(const CKeyboardMessage& message) { return false; }
    // The item is chosen. True when the command was handled.
    virtual bool invoke(const CInvocation& invocation) { return false; }

protected:
    explicit CMenuItem(CObjID id, uint32_t options = kItem_Enabled)
        : m_id(id)
        , m_options(options)
    {
    }

    bool has(uint32_t option) const { return m_options & option; }
    void set(uint32_t option, bool isOn) { m_options = isOn ? m_options | option : m_options & ~option; }

    // What was set during an update, so that its default does not count.
    enum SetNow : uint32_t { kEnabledWasSet = 0x100, kCheckedWasSet = 0x200, kTitleWasSet = 0x400 };
    static constexpr uint32_t kAllWereSet = kEnabledWasSet | kCheckedWasSet | kTitleWasSet;
    // False when the item is gone after it.
    bool askForState(CMessenger& target, bool onlyKeyItems);

private:
    // The group moves its items into and out of the menu, and through an update.
    friend CGroupItem;
    virtual void attachToMenu() { }
    virtual void detachFromMenu() { }
    virtual void updateEntries(const AliveGuard<CMessenger>& target, bool onlyKeyItems) { }
    virtual void applyDefaults() { }

    CGroupItem* m_parent = nullptr;
    CObjID m_id;
    uint32_t m_options;
};

}
