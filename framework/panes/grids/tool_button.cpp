/*
 * Ties a button to a tool or group of a tool set and shows whether that is the current choice.
 * Construction joins the set and looks up the button's own id there. A press goes to the tool
 * first and then to the set, which calls updateForToolSet on its buttons when the choice changes.
 * Button and set point at each other without owning, so whichever goes first has to tell the
 * other.
 */
#include "framework/panes/grids/tool_button.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/widget_skin.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CToolButton> builder("CToolButton");

}

CToolButton::CToolButton(CView& parent, const ViewParameters& parameters, CObjID toolSet)
    : CCustomButton(parent, parameters, kRadioButton)
{
    joinToolSet(toolSet);
}

CToolButton::CToolButton(CView& parent, const CBuildContext& context)
    : CCustomButton(parent, context, readViewParameters(context, &parent), kRadioButton)
{
    joinToolSet(readToolSet(context, CToolSet::getDefaultID()));
}

CToolButton::~CToolButton()
{
    CToolButton::dispose();
}

void CToolButton::dispose()
{
    // m_set is cleared as it is read, so when dispose runs again from the destructor it finds null
    // and does not touch the set a second time.
    if (CToolSet* set = std::exchange(m_set, nullptr))
        set->removeButton(*this);
    CCustomButton::dispose();
}

void CToolButton::fillDefaults(CBuildContext& context)
{
    context.attributes.setDefaultSize(26, 22);
}

void CToolButton::joinToolSet(CObjID id)
{
    m_set = CToolSet::findToolSet(id);
    if (!m_set)
        return;
    m_set->addButton(*this);
    // The id is looked up just this once, so the set and the group must exist before the button.
    // Otherwise m_choice stays empty and showChoice keeps the button off.
    m_choice = m_set->find(getID());
    updateForToolSet(Paint::Later);
}

void CToolButton::updateForToolSet(Paint paint)
{
    if (m_set)
        showChoice(m_set->getCurrent(), paint);
}

void CToolButton::forgetToolSet()
{
    // The set's destructor calls this while it walks its list of buttons, so the list must not be
    // changed from here.
    m_set = nullptr;
    m_choice = {};
    setValue(kOff);
}

void CToolButton::forgetGroup(const CToolGroup& group)
{
    if (m_choice.group != &group)
        return;
    m_choice = {};
    setValue(kOff);
}

CTool* CToolButton::getTool() const
{
    // A button that matched nothing gives null, which selectTool ignores.
    return m_choice.tool || !m_choice.group ? m_choice.tool : m_choice.group->getCurrentTool();
}

void CToolButton::showChoice(const CToolSet::Choice& choice, Paint paint)
{
    // With { A, a2 } as the current choice, a button for group A is on, one for a2 is on and one
    // for a1 is off.
    const bool isMeant =
        m_choice.group && choice.group == m_choice.group && (!m_choice.tool || choice.tool == m_choice.tool);
    // A group button can stay on while its group goes from a1 to a2. Its picture differs then, so
    // the tool last shown is compared as well.
    const CTool* shownBefore = std::exchange(m_shownTool, getTool());
    if (isMeant == isOn() && m_shownTool == shownBefore)
        return;
    setValue(isMeant ? kOn : kOff);
    redrawSelf(paint);
}

void CToolButton::sendClick(CKeyModifiers, CTime)
{
    if (m_set)
        m_set->selectTool(getTool());
}

void CToolButton::primaryMouseDown(const CMouseEvent& event)
{
    if (!isActive() || !isEnabled())
        return;
    if (CTool* tool = getTool())
        tool->buttonPressed(*this, event);
    sendClick(event.modifiers, event.time);
}

bool CToolButton::primaryMultiClick(const CMouseEvent&, uint32_t count)
{
    CTool* tool = getTool();
    return tool && tool->buttonClicked(count);
}

void CToolButton::draw(const CPaintRecord& record)
{
    paint(record);
    const CRect rect = getContentRect();
    const bool canBeUsed = isReachable() && isEnabled(), isRollover = (getDrawState() & kRollover) != 0;
    const bool looksPressed = isOn() || (getDrawState() & kPressed);
    if (looksPressed || isRollover)
        CWidgetSkin(record.port, rect)
            .paintButtonBody(
                rect, { .isPressed = looksPressed, .isEnabled = canBeUsed, .isFocused = isRollover });
    // A rect from 10 to 36 puts the middle of the picture at 10 + 26 / 2 = 23.
    if (CTool* tool = getTool())
        record.port.drawPictureImage(
            tool->getPicture().getImageFor({ .isEnabled = canBeUsed, .isRollover = isRollover }),
            PictureAnchor { { rect.left + widthOf(rect) / 2, rect.top + heightOf(rect) / 2 }, 0.5, 0.5 });
}

}
