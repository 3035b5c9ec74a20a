#pragma once

#include "framework/views/menus/menu.h"
#include "framework/views/pane.h"

namespace Zalmo {

class CSystemProgress;

// Whether a control stands beside a scroll bar, and is as thick as that.
enum class InScrollGap : bool { No, Yes };

// Two buttons and a field that shows a zoom; a click on the field opens a menu above it. The panel only
// shows: its owner handles the buttons and the menu, and tells it the zoom.
class CZoomPanel : public CPane
{
public:
    CZoomPanel(CView& parent, const ViewParameters& parameters, InScrollGap gap);
    CZoomPanel(CView& parent, const CBuildContext& context);
    static void declareConstants(CBuildContext& context);
    static void fillDefaults(CBuildContext& context);
    static CPoint getDefaultSize(InScrollGap gap);

    // 1 is 100 %.
    double getZoom() const { return m_zoom; }
    void setZoom(double zoom);
    // The menu is not the panel's own.
    void setMenu(CMenu* menu);

    CPoint getMinimumSize() const override { return getDefaultSize(m_gap); }
    Background getBackgroundBrush() const override;
    void draw(const CPaintRecord& record) override;
    void primaryMouseDown(const CMouseEvent& event) override;

private:
    void makeButtons();
    CRect getFieldRect() const;
    CStr getZoomText() const;
    void showPressed(bool isPressed);

    InScrollGap m_gap;
    double m_zoom = 1;
    AliveGuard<CMenu> m_menu;
    bool m_isPressed = false;
};

// A zoom panel with a progress bar beside it.
class CZoomProgressCombo : public CPane
{
public:
    CZoomProgressCombo(CView& parent, const ViewParameters& parameters, InScrollGap gap);
    CZoomProgressCombo(CView& parent, const CBuildContext& context);
    static void declareConstants(CBuildContext& context);
    static void fillDefaults(CBuildContext& context);
    static CPoint getDefaultSize(InScrollGap gap);

    // Null when a handler has deleted them.
    CZoomPanel* getZoomPanel() const { return m_zoom.get(); }
    CSystemProgress* getProgress() const { return m_progress.get(); }

    CPoint getMinimumSize() const override { return getDefaultSize(m_gap); }
    Background getBackgroundBrush() const override;
    void draw(const CPaintRecord& record) override;

private:
    void makeControls();

    InScrollGap m_gap;
    AliveGuard<CZoomPanel> m_zoom;
    AliveGuard<CSystemProgress> m_progress;
};

}
