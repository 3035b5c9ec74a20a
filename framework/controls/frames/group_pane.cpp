/*
 * Keeps the radio buttons among the direct children exclusive and moves the keyboard target
 * between buttons with the arrow keys. A command from a child arrives in handleCommand and goes on
 * to selectButton, which switches the buttons and then reports the change. setSelectedId switches
 * them too but reports nothing. The arrow keys only hand over the target and switch no button
 * here.
 */
#include "framework/controls/frames/group_pane.h"

#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/input.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CGroupPane> builder("CGroupPane");

// Null for a null messenger, for one that is no button, and for a button of another kind.
CButtonControl* radioButtonOf(CMessenger* messenger)
{
    auto* button = dynamic_cast<CButtonControl*>(messenger);
    return button && button->isRadioKind() ? button : nullptr;
}

}

template <class Visit> void CGroupPane::forEachRadioButton(Visit visit)
{
    forEachChild([&](CPane& child) {
        if (CButtonControl* button = radioButtonOf(&child))
            visit(*button);
    });
}

CObjID CGroupPane::getSelectedId() const
{
    // Should several be on, the first in child order counts.
    for (uint32_t index = 0; index < getChildCount(); ++index)
        if (const CButtonControl* button = radioButtonOf(getChildAt(index)); button && button->isOn())
            return getChildAt(index)->getID();
    return {};
}

void CGroupPane::setSelectedId(CObjID id)
{
    // An id that no radio button has turns all of them off.
    forEachRadioButton([id](CButtonControl& button) {
        const bool isChosen = button.getPane().getID() == id;
        // Comes before the button is switched off. The answer is not looked at, so a button that
        // keeps the target is still turned off.
        if (!isChosen)
            button.getPane().resignIfTarget(Resign::Ask);
        button.setOn(isChosen);
    });
}

void CGroupPane::selectButton(CButtonControl& button)
{
    const CViewKeeper keeper;
    CObjID previous;
    CObjID chosen;
    forEachRadioButton([&](CButtonControl& each) {
        // Has to be read before setOn below, which may overwrite this very state.
        if (each.isOn())
            previous = each.getPane().getID();
        if (&each == &button)
            chosen = each.getPane().getID();
        each.setOn(&each == &button);
    });
    invalidateAll();
    // Sent once all buttons are set, so a receiver that asks for the selected id gets the new one.
    // Going from A to B sends { B, A, A }. A first choice with nothing on before sends nothing,
    // nor does a click on the button that is on.
    if (previous != CObjID() && chosen != previous)
        passValue(CValMsg<CObjID>(this, getID(), CValueMessage::kChanged, { chosen, previous, previous }));
}

CButtonControl* CGroupPane::nextButton(const CPane* from, TabDirection direction) const
{
    if (!isActiveInChain())
        return nullptr;
    // The children in a circle, with a place that is none of them between the last one and the first.
    const uint32_t places = getChildCount() + 1;
    // Backward is a step of places - 1, which keeps the unsigned sum from going below 0. With 3
    // children there are 4 places: from 0 the step of 3 leads to 3, the empty place, and then to
    // 2, the last child.
    const uint32_t step = direction == TabDirection::Forward ? 1 : places - 1;
    uint32_t place = indexOfChild(from);
    // As many steps as places, so the start itself is tried last and a lone button finds itself.
    for (uint32_t count = 0; count < places; ++count) {
        place = (place + step) % places;
        CPane* child = place < getChildCount() ? getChildAt(place) : nullptr;
        auto* button = dynamic_cast<CButtonControl*>(child);
        if (button && child->isActiveAndVisible())
            return button;
    }
    return nullptr;
}

bool CGroupPane::handleCommand(const CCommandMessage& message)
{
    // For disposePane the source is not even cast. Any other command counts only if it carries the
    // button's own id.
    CButtonControl* button =
        message.id() == frameworkIDs().disposePane ? nullptr : radioButtonOf(message.source());
    // A button further down belongs to whatever it is in.
    if (button && button->getPane().getParent() == this && button->getPane().getID() == message.id())
        selectButton(*button);
    // The command is never claimed, even when it has switched a button.
    return false;
}

bool CGroupPane::handleKey(const CKeyboardMessage& message)
{
    // Key messages other than keyDown give 0, which is no arrow, and so go to the base class.
    const uint32_t key = message.id() == frameworkIDs().keyDown ? message.keyStroke().virtualKey : 0;
    const bool isBackward = key == VK_LEFT || key == VK_UP;
    const bool isForward = key == VK_RIGHT || key == VK_DOWN;
    if (!isVisible() || !isActive() || !isEnabled() || (!isBackward && !isForward))
        return CFramePane::handleKey(message);
    const auto* focused = dynamic_cast<const CPane*>(getSubTarget());
    if (CButtonControl* next =
            nextButton(focused, isForward ? TabDirection::Forward : TabDirection::Backward))
        next->getPane().takeTarget(Resign::Ask);
    // An arrow key is used up even when no button can take the target.
    return true;
}

}
