#include "framework/views/menus/menu.h"

#include "framework/core/errors/exception.h"
#include "framework/core/messages/messenger.h"
#include "framework/core/process/invocation.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/numbers.h"
#include "framework/platform/mouse_event.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/menu.h"

namespace Zalmo {

CMenu::CMenu(const Parameters& parameters)
    : CGroupItem(parameters.id, parameters.options)
    , m_handle(CreatePopupMenu())
    , m_target(parameters.target)
    , m_title(CStr(parameters.title).localize())
{
    OSThrowNull(m_handle);
}

CMenu::~CMenu()
{
    removeAllItems();
    DestroyMenu(m_handle);
}

CMessenger* CMenu::setTarget(CMessenger* target)
{
    CMessenger* previous = m_target.get();
    m_target = target;
    return previous;
}

CMessenger* CMenu::getTarget()
{
    return m_target ? m_target.get() : CMessenger::getCurrentTarget();
}

void CMenu::setEnabled(bool isEnabled)
{
    set(kItem_Enabled, isEnabled);
    set(kEnabledWasSet, true);
}

void CMenu::update(bool onlyKeyItems, bool skip)
{
    const AliveGuard self(*this);
    const AliveGuard target(getTarget());
    if (!target)
        return applyDefaults();
    if (!skip)
        target->notifyUp(this, onlyKeyItems);
    if (!self || !target)
        return;
    if (sendsMenuMessages() && !askForState(*target.get(), onlyKeyItems))
        return;
    fillInDefault();
    if (!skip)
        updateEntries(target, onlyKeyItems);
}

void CMenu::applyDefaults()
{
    set(kEnabledWasSet, false);
    fillInDefault();
    CGroupItem::applyDefaults();
}

void CMenu::fillInDefault()
{
    if (appliesDefaults() && !has(kEnabledWasSet))
        setEnabled(isEnabledByDefault());
}

bool CMenu::chooseEntry(CObjID id, CKeyModifiers modifiers, CTime time)
{
    CMenuItem* item = findItem(id);
    return item && item->invoke(CInvocation(item, modifiers, time));
}

// While the menu is open, its commands go to the messenger that opened it.
class CMenu::TargetForNow
{
public:
    TargetForNow(CMenu& menu, CMessenger* target)
        : m_menu(menu)
        , m_previous(menu.setTarget(target))
    {
    }
    TargetForNow(const TargetForNow&) = delete;
    TargetForNow& operator=(const TargetForNow&) = delete;
    ~TargetForNow()
    {
        if (m_menu)
            m_menu->setTarget(m_previous.get());
    }

private:
    AliveGuard<CMenu> m_menu;
    AliveGuard<CMessenger> m_previous;
};

void CMenu::popUp(CMessenger* target, const CMouseEvent& event, double fx, double fy)
{
    if (!target)
        target = CMessenger::getCurrentTarget();
    const HWND window = target ? target->getWindowHandle() : nullptr;
    if (!window)
        return;

    const auto alignment = [](double fraction, UINT middle, UINT end) {
        return fraction > 2 / 3.0 ? end : fraction > 1 / 3.0 ? middle : 0;
    };
    const bool isContextMenu = event.button == frameworkIDs().contextButton;
    const UINT flags = TPM_NONOTIFY | TPM_RETURNCMD | (isContextMenu ? TPM_RIGHTBUTTON : 0)
        | alignment(fx, TPM_CENTERALIGN, TPM_RIGHTALIGN) | alignment(fy, TPM_VCENTERALIGN, TPM_BOTTOMALIGN);

    const AliveGuard self(*this);
    const TargetForNow targetForNow(*this, target);
    update(false, false);
    if (!self)
        return;
    const auto chosen = static_cast<uint32_t>(ZalmoSDKWrapper::instance().TrackPopupMenuEx(m_handle, flags,
        truncateToInt32(event.position.x), truncateToInt32(event.position.y) - 1, window, nullptr));
    if (self && chosen && chosen != UINT32_MAX)
        chooseEntry(CObjID::fromNumber(chosen), event.modifiers, event.time);
    if (self)
        m_closeTime = CTime::now();
}

bool CMenu::closedSince(CTime time) const
{
    return m_closeTime && !time.isAfter(*m_closeTime);
}

}
