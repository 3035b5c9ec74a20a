#pragma once

#include "framework/platform/font.h"
#include "framework/views/menus/menu.h"
#include "framework/views/pane.h"

namespace Zalmo {

// A menu bar inside a window: the titles of its menus.
class CMenuBarPane : public CPane
{
public:
    CMenuBarPane(
        CView& parent, const ViewParameters& parameters, const CFont& font, std::vector<CMenu*> menus = {});
    CMenuBarPane(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    // Not the pane's own, and there as long as the pane has them.
    void setMenuBar(std::vector<CMenu*> menus, Paint paint);
    // The titles have changed.
    void invalidateCells(Paint paint);
    // What belongs to a title; cells touch each other. Nothing behind the last one.
    CRect getCellFrame(uint32_t index);
    // The messenger that gets the menus' commands; null for the one that has the keyboard.
    virtual CMessenger* getMenuTarget() { return nullptr; }

    Background getBackgroundBrush() const override;
    void draw(const CPaintRecord& record) override;
    void mouseEnter(const CPointerEvent& event) override { setCells(cellAt(event), m_openCell); }
    void mouseMoved(const CPointerEvent& event) override { setCells(cellAt(event), m_openCell); }
    void mouseHover(const CPointerEvent& event) override { setCells(cellAt(event), m_openCell); }
    void mouseLeave() override { setCells({}, m_openCell); }
    void primaryMouseDown(const CMouseEvent& event) override;
    void contextMouseDown(const CMouseEvent& event) override { primaryMouseDown(event); }

private:
    using Cell = std::optional<uint32_t>;

    void layOut();
    Cell cellAt(const CPointerEvent& event);
    void setCells(Cell hot, Cell open);
    void redrawCell(Cell cell);

    std::vector<CMenu*> m_menus;
    CFont m_font;
    // The widths of the titles, and what is free beside them.
    std::vector<int32_t> m_widths;
    int32_t m_margin = 0;
    bool m_isLaidOut = false;
    Cell m_hotCell;
    Cell m_openCell;
};

}
