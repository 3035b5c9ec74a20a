/*
 * Reports clicks to the pane's supervisor and draws button labels. Both reporting methods hold a
 * view keeper and an input listener for the whole call, bring the picture of the pane up to date,
 * and pass the message last.
 */
#include "framework/controls/buttons/button_control.h"

#include "framework/core/messages/message.h"
#include "framework/core/process/input_turn.h"
#include "framework/drawing/draw_tools.h"
#include "framework/views/window.h"

namespace Zalmo {

void CButtonControl::tellCommand(CKeyModifiers modifiers, CTime time)
{
    const CViewKeeper keeper;
    const InputTurn::Listener listener;
    CPane& pane = getPane();
    pane.updateClipped();
    pane.passCommand(CCommandMessage(&pane, modifiers, time, pane.getID()));
}

void CButtonControl::toggleAndTell(CKeyModifiers modifiers, CTime time)
{
    const CViewKeeper keeper;
    const InputTurn::Listener listener;
    CPane& pane = getPane();
    // The old value goes into the message as well, so it must be read before toggle() replaces it.
    // A mixed button is not on, so toggling turns it on.
    const EButtonValue before = getValue();
    toggle();
    pane.updateClipped();
    pane.passValue(CValMsg<EButtonValue>(
        &pane, modifiers, time, pane.getID(), CValueMessage::kChanged, { getValue(), before, before }));
}

void CButtonControl::drawLabel(CSystemPort& port, const CStr& label, const CRect& rect, const CFont& font,
    HorizontalAlignment alignment, const CPen& pen)
{
    const CWindow* window = getPane().getWindow();
    uint32_t flags = kTextInPenColor | kTextHasMnemonic;
    // A pane without a window hides the mnemonic too.
    if (!window || !window->areAcceleratorsShown())
        flags |= kTextHidesMnemonic;
    port.setPen(pen);
    port.drawAlignedText(label, rect, font, alignment, VerticalAlignment::Center, flags);
}

CPen CButtonControl::getLabelPen(ColorKind themeColor)
{
    const CPane& pane = getPane();
    // The pane's own pen counts only if it has one for its present enabled state.
    return pane.hasFramePen(ForState { pane.isEnabledSelf() })
        ? pane.getFramePen()
        : CPen(CDrawTools::instance(true)->getColor(themeColor));
}

}
