#include "framework/views/menus/text_item.h"

#include "framework/core/process/invocation.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/menus/menu.h"
#include "standins/windows/menu.h"

namespace Zalmo {

CTextItem::CTextItem(const MenuItemParameters& parameters)
    : CSoloItem(parameters.id, parameters.options)
    , m_defaultTitle(CStr(parameters.title).localize())
    , m_title(m_defaultTitle)
    , m_keyCommand(parameters.keyCommand)
{
}

CTextItem::CTextItem(CGroupItem& parent, const MenuItemParameters& parameters)
    : CTextItem(parameters)
{
    parent.appendItem(this);
}

void CTextItem::setEnabled(bool isEnabled)
{
    const bool isChange = isEnabled != this->isEnabled();
    set(kItem_Enabled, isEnabled);
    set(kEnabledWasSet, true);
    if (isChange)
        showState();
}

void CTextItem::setChecked(bool isChecked)
{
    const bool isChange = isChecked != this->isChecked();
    set(kItem_Checked, isChecked);
    set(kCheckedWasSet, true);
    if (isChange)
        showState();
}

void CTextItem::setTitle(const CStr& title)
{
    const CStr localized = CStr(title).localize();
    set(kTitleWasSet, true);
    if (localized == m_title)
        return;
    m_title = localized;
    showText();
}

void CTextItem::setKeyCommand(const CKeyCommand& keyCommand)
{
    if (keyCommand == m_keyCommand)
        return;
    m_keyCommand = keyCommand;
    showText();
}

CStr CTextItem::getShownText() const
{
    CStr text = m_title;
    if (CStr keys; m_keyCommand.getDisplayText(keys))
        text += "\t" + keys;
    if (has(kItem_ShowsAmpersands))
        text.escapeAmpersands();
    return text;
}

// An entry that draws itself goes on doing so.
void CTextItem::showText()
{
    std::u16string text = getShownText().wstring();
    changeEntry({ .cbSize = sizeof(MENUITEMINFOW),
        .fMask = MIIM_STRING,
        .dwTypeData = text.data(),
        .cch = static_cast<UINT>(text.size()) });
}

uint32_t CTextItem::getEntryState() const
{
    return (isEnabled() ? MFS_ENABLED : MFS_DISABLED) | (isChecked() ? MFS_CHECKED : 0);
}

void CTextItem::showState()
{
    changeEntry({ .cbSize = sizeof(MENUITEMINFOW), .fMask = MIIM_STATE, .fState = getEntryState() });
}

void CTextItem::attachToMenu()
{
    std::u16string text = getShownText().wstring();
    insertEntry({ .cbSize = sizeof(MENUITEMINFOW),
        .fMask = MIIM_STATE | MIIM_ID | MIIM_TYPE,
        .fType = MFT_STRING,
        .fState = getEntryState(),
        .wID = getID().number(),
        .dwTypeData = text.data(),
        .cch = static_cast<UINT>(text.size()) });
}

void CTextItem::updateEntries(const AliveGuard<CMessenger>& target, bool onlyKeyItems)
{
    if (!sendsMenuMessages() || (onlyKeyItems && !m_keyCommand.keyCode))
        return;
    if (askForState(*target.get(), onlyKeyItems))
        fillInDefaults();
}

void CTextItem::applyDefaults()
{
    set(kAllWereSet, false);
    fillInDefaults();
}

void CTextItem::fillInDefaults()
{
    if (!appliesDefaults())
        return;
    if (!has(kEnabledWasSet))
        setEnabled(isEnabledByDefault());
    if (!has(kCheckedWasSet))
        setChecked(isCheckedByDefault());
    if (!has(kTitleWasSet))
        setTitle(m_defaultTitle);
}

bool CTextItem::handleKeyCommand(const CKeyboardMessage& message)
{
    if (!isEnabled() || !m_keyCommand.keyCode || !m_keyCommand.matches(message, Repeats::Reject))
        return false;
    const uint32_t flags =
        CInvocation::kFromKeyCommand | (message.isRepeat() ? uint32_t { CInvocation::kIsRepeat } : 0);
    invoke(CInvocation(this, message.modifiers(), message.time(), flags));
    return true;
}

}
