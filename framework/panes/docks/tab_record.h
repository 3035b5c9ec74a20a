#pragma once

#include "framework/core/alive_guard.h"
#include "framework/core/text/string.h"
#include "framework/panes/docks/tab_model.h"

namespace Zalmo {

class CMenu;
class CTabDock;
class CTabPane;

// How large something is, and how small and how large it can become.
struct SizeLimits
{
    CPoint size;
    CPoint minimum;
    CPoint maximum;

    CPoint clamp(CPoint wanted) const;
    bool canChangeHeight() const { return maximum.y > minimum.y; }
};

// One panel, as the program knows it: its tab, its size and where it stands. A record outlives the panes that
// show it one after the other, and takes the last one with it.
//
// The docks tell it each change. A program that keeps its panels' places overrides those operations, and
// calls the base.
class CTabRecord : public Guarded
{
public:
    explicit CTabRecord(const TabAddress& address = {}, const SizeLimits& limits = {})
        : m_address(address)
        , m_limits(limits)
    {
    }
    CTabRecord(const CTabRecord&) = delete;
    CTabRecord& operator=(const CTabRecord&) = delete;
    virtual ~CTabRecord();

    virtual CStr getTabText() const = 0;
    // What the tab has room for, when its text changes.
    virtual CStr getTabWidthText() const { return getTabText(); }
    // Null for none; it is opened by a button beside the tabs.
    virtual CMenu* getMenu() const { return nullptr; }
    // A new one that shows the panel in the dock. See CTabPane.
    virtual CTabPane* createPane(CTabDock& dock) = 0;

    // Null when nothing shows the panel. It is in no dock while it is on its way to another one.
    CTabPane* getPane() const;
    const TabAddress& getAddress() const { return m_address; }
    const SizeLimits& getLimits() const { return m_limits; }
    // Whether its tab is the one in front.
    bool isSelected() const { return m_isSelected; }

    virtual void attachPane(CTabPane* pane);
    // The pane was taken out of its dock and waits for another one; null when it has come there.
    virtual void holdDetachedPane(CTabPane* pane) { }
    // To another dock. The two after it are for tabs that move because another one was inserted or removed.
    virtual void moveTo(const TabAddress& address) { m_address = address; }
    virtual void setDockIndex(uint32_t index) { m_address.dock = index; }
    virtual void setTabIndex(uint32_t index) { m_address.tab = index; }
    virtual void setSelected(bool isSelected) { m_isSelected = isSelected; }
    virtual void setSize(CPoint size) { m_limits.size = size; }
    virtual void setGeometry(const SizeLimits& limits) { m_limits = limits; }

private:
    AliveGuard<CTabPane> m_pane;
    TabAddress m_address;
    SizeLimits m_limits;
    bool m_isSelected = false;
};

}
