#pragma once

#include "framework/views/pane.h"

namespace Zalmo {

// The corner by which a window is made larger or smaller: at the window's own lower right, or between the
// bars of a scroller.
class CSizeBox : public CPane
{
public:
    static constexpr int32_t kWidth = 16;
    static constexpr int32_t kHeight = 16;

    // A filler only covers the corner.
    enum class Role : bool { Resizes, Fills };

    CSizeBox(CView& parent, const ViewParameters& parameters, Role role = Role::Resizes);
    CSizeBox(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    // The window always follows the mouse; the box only remembers what was asked for.
    bool isLive() const { return m_isLive; }
    void setLive(bool isLive) { m_isLive = isLive; }
    bool isFiller() const { return m_isFiller; }
    void setFiller(bool isFiller);
    // Not in a window that fills the screen, nor while it is minimised or maximised.
    bool canResize() const;

    CPoint getMinimumSize() const override { return { kWidth, kHeight }; }
    void draw(const CPaintRecord& record) override;
    void adjustCursor(const CPointerEvent& event) override;
    // Those above hear of the beginning and the end (sizeBoxBegin and sizeBoxEnd of the framework's ids).
    void primaryMouseDown(const CMouseEvent& event) override;

private:
    bool m_isLive = false;
    bool m_isFiller;
};

}
