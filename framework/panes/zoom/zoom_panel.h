#pragma once

#include "framework/views/menus/menu.h"
#include "framework/views/pane.h"

namespace Zalmo {

class CIconButton;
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
    // For all panels that are made from then on.
    static void setDefaultWidth(int32_t width) { s_defaultWidth = width; }

    // 1 is 100 %.
    double getZoom() const { return m_zoom; }
    void setZoom(double zoom);
    // The menu is not the panel's own.
    CMenu* getMenu() const { return m_menu.get(); }
    void setMenu(CMenu* menu);
    // The program's own; the panel does not look at it.
    bool getClientFlag() const { return m_clientFlag; }
    void setClientFlag(bool flag) { m_clientFlag = flag; }

    // Null when a handler has deleted them.
    CIconButton* getDecButton() const;
    CIconButton* getIncButton() const;
    CRect getButtonsRect() const;
    // The field, and the arrow at its end.
    CRect getTextRect() const;
    CRect getArrowRect() const;
    // While the menu is open, and while the mouse is over the arrow.
    bool isPressed() const { return m_isPressed; }
    bool isRollover() const { return m_isRollover; }

    CPoint getMinimumSize() const override { return getDefaultSize(m_gap); }
    Background getBackgroundBrush() const override;
    void draw(const CPaintRecord& record) override;
    void mouseEnter(const CPointerEvent& event) override { updateHover(event); }
    void mouseMoved(const CPointerEvent& event) override { updateHover(event); }
    void mouseHover(const CPointerEvent& event) override { updateHover(event); }
    void mouseLeave() override { setState(m_isPressed, false); }
    void primaryMouseDown(const CMouseEvent& event) override;

private:
    void makeButtons();
    CStr getZoomText() const;
    void updateHover(const CPointerEvent& event);
    void setState(bool isPressed, bool isRollover);

    static inline int32_t s_defaultWidth = 112;
    InScrollGap m_gap;
    double m_zoom = 1;
    AliveGuard<CMenu> m_menu;
    bool m_clientFlag = false;
    bool m_isPressed = false;
    bool m_isRollover = false;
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
    static void setProgressWidth(int32_t width) { s_progressWidth = width; }

    // Null when a handler has deleted them.
    CZoomPanel* getZoomPanel() const { return m_zoom.get(); }
    CSystemProgress* getProgress() const { return m_progress.get(); }

    CPoint getMinimumSize() const override { return getDefaultSize(m_gap); }
    Background getBackgroundBrush() const override;
    void draw(const CPaintRecord& record) override;

private:
    void makeControls();

    static inline int32_t s_progressWidth = 120;
    InScrollGap m_gap;
    AliveGuard<CZoomPanel> m_zoom;
    AliveGuard<CSystemProgress> m_progress;
};

}
