/*
 * Joins a pane with the button interface and keeps the state that the drawing needs. The value
 * says whether the button is on, while the draw-state bits say how the mouse acts on it;
 * setDrawState() changes both in one repaint, setValue() only the first. Subclasses replace
 * drawButton() to show something other than the label and sendClick() to act differently, and the
 * body around it is still painted by draw().
 */
#pragma once

#include "framework/controls/buttons/button_control.h"
#include "framework/drawing/picture.h"

namespace Zalmo {

// A button that the framework draws itself, with a label.
class CCustomButton : public CPane, public CButtonControl
{
public:
    // What it looks like beside its value.
    enum DrawState : uint32_t {
        kArmed = 0x1, // the mouse was pressed on it and is held
        kPressed = 0x2,
        kRollover = 0x4,
    };

    CCustomButton(CView& parent, const ViewParameters& parameters, uint32_t kind, EButtonValue value = kOff);
    CCustomButton(CView& parent, const CBuildContext& context);
    CCustomButton(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
        uint32_t kind, EButtonValue value = kOff);
    static void fillDefaults(CBuildContext& context);

    CPane& getPane() override { return *this; }
    bool press() override;
    EButtonValue getValue() const override { return m_value; }
    void setValue(EButtonValue value) override;

    uint32_t getDrawState() const { return m_drawState; }
    // Bits outside DrawState are dropped. Pass getValue() to change the look alone.
    void setDrawState(EButtonValue value, uint32_t drawState, Paint paint);
    // The position is rounded down first, so 17.9 counts as 17.
    virtual bool hitTest(const CPointerEvent& event) const;
    // Tells the supervisor.
    virtual void sendClick(CKeyModifiers modifiers, CTime time);
    PictureState getGraphicState() const;
    // The label, or whatever is on the button.
    virtual void drawButton(const CPaintRecord& record, const CRect& rect);

    void draw(const CPaintRecord& record) override;
    void mouseEnter(const CPointerEvent& event) override;
    // Moves set the bit again if it was cleared while the mouse stayed over the button, as after a
    // menu closes.
    void mouseMoved(const CPointerEvent& event) override { setRollover(true); }
    void mouseHover(const CPointerEvent& event) override { setRollover(true); }
    void mouseLeave() override;
    void primaryMouseDown(const CMouseEvent& event) override;
    // The secondary mouse button presses it just like the primary one.
    void contextMouseDown(const CMouseEvent& event) override { primaryMouseDown(event); }
    void onTargetChainHook1() override;
    void onResignedTarget() override;

protected:
    const CStr& getLabel() const { return m_label; }
    bool isFocused() const { return m_isFocused; }

private:
    void setRollover(bool isOver);
    void setFocused(bool isFocused);
    void paintAtOnce();

    EButtonValue m_value;
    uint32_t m_drawState = 0;
    CStr m_label;
    // Follows the target hooks; draw() shows it only while the pane is active.
    bool m_isFocused = false;
};

}
