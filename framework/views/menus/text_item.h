#pragma once

#include "framework/core/text/string.h"
#include "framework/platform/key_command.h"
#include "framework/views/menus/solo_item.h"

namespace Zalmo {

struct MenuItemParameters
{
    CObjID id;
    // Localized.
    CStr title;
    CKeyCommand keyCommand = {};
    // MenuItemOption bits.
    uint32_t options = kItem_Enabled | kItem_EnabledByDefault;
};

// An entry with a title, behind which the keys stand that invoke it.
class CTextItem : public CSoloItem
{
public:
    explicit CTextItem(const MenuItemParameters& parameters);
    CTextItem(CGroupItem& parent, const MenuItemParameters& parameters);

    void setEnabled(bool isEnabled) override;
    void setChecked(bool isChecked) override;
    CStr getTitle() const override { return m_title; }
    void setTitle(const CStr& title) override;
    const CStr& getDefaultTitle() const { return m_defaultTitle; }
    // What is shown stays until the next update.
    void setDefaultTitle(const CStr& title) { m_defaultTitle = CStr(title).localize(); }
    const CKeyCommand& getKeyCommand() const { return m_keyCommand; }
    void setKeyCommand(const CKeyCommand& keyCommand);
    MenuShortcut getShortcut() const override { return { m_keyCommand.keyCode, m_keyCommand.modifiers }; }
    void setShortcut(MenuShortcut keys) override { setKeyCommand({ keys.keyCode, keys.modifiers }); }

    bool handleKeyCommand(const CKeyboardMessage& message) override;

protected:
    void attachToMenu() override;
    void updateEntries(const AliveGuard<CMessenger>& target, bool onlyKeyItems) override;
    void applyDefaults() override;

private:
    // What no handler has set in this update.
    void fillInDefaults();
    // The title with the keys.
    CStr getShownText() const;
    void showText();
    void showState();
    uint32_t getEntryState() const;

    CStr m_defaultTitle;
    CStr m_title;
    CKeyCommand m_keyCommand;
};

}
