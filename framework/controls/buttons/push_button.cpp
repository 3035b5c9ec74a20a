/*
 * Builds a system push button, enters it in its window's list of buttons and paints it by its
 * role. The window must know the button for as long as it lives there: create() and
 * onEnterWindow() add it, dispose() takes it out. Sizes come from the measured label plus a fixed
 * margin. The default and cancel roles are assigned through the window, and drawFace() looks at
 * the roles of the siblings to choose between two styles.
 */
#include "framework/controls/buttons/push_button.h"

#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/controls.h"
#include "standins/windows/messages.h"
#include <algorithm>

namespace Zalmo {

namespace {

const CPaneBuilder<CPushButton> builder("CPushButton");

constexpr int32_t kPreferredWidth = 80;

}

CPushButton::CPushButton(
    CView& parent, const ViewParameters& parameters, const CFont& font, const CStr& title, Role role)
    : CSystemButton(parent, parameters, font, kPushButton)
    , m_role(role)
    , m_hasDefaultLook(role.isDefault)
{
    create(title);
}

CPushButton::CPushButton(CView& parent, const CBuildContext& context)
    : CSystemButton(parent, context, readPushButtonFont(context),
        static_cast<uint32_t>(readButtonKind(context, kPushButton)))
    , m_role { readDefaultButton(context, false), readCancelButton(context, false) }
    , m_hasDefaultLook(m_role.isDefault)
{
    create(readButtonLabel(context));
}

CPushButton::~CPushButton()
{
    // The window holds a pointer to the button, so it has to be removed before the object is gone.
    // The qualified call names the version that runs in a destructor anyway.
    CPushButton::dispose();
}

void CPushButton::dispose()
{
    // Comes before the base class's dispose(), while the button can still find its window.
    if (CWindow* window = getWindow())
        window->removeButtonPane(this);
    CSystemButton::dispose();
}

void CPushButton::create(const CStr& title)
{
    // The native button is made first, so the window gets to know only a button that has one.
    createButton(title);
    if (CWindow* window = getWindow())
        window->addButtonPane(this);
}

void CPushButton::onEnterWindow(CWindow& window)
{
    CSystemButton::onEnterWindow(window);
    window.addButtonPane(this);
}

void CPushButton::fillDefaults(CBuildContext& context)
{
    // There is no button to measure with yet, so the desktop's port is used. With the usual
    // padding, a label of 40 by 16 gives 66 by 28.
    CDesktopPort port;
    const CPoint label = measureLabel(port, readButtonLabel(context).localize(), readPushButtonFont(context));
    context.attributes.setDefaultSize(
        label.x + readPadWidth(context, kLabelSpace.x), label.y + readPadHeight(context, kLabelSpace.y));
}

void CPushButton::makeDefault()
{
    if (CWindow* window = getWindow())
        window->setDefaultButton(this);
}

void CPushButton::makeCancel()
{
    if (CWindow* window = getWindow())
        window->setCancelButton(this);
}

// For programs that read the screen; the face goes by the role.
void CPushButton::setDefaultLook(bool isOn)
{
    // Without a native window the flag stays as it was, so a later call with the same value still
    // takes effect.
    if (isOn == m_hasDefaultLook || !getNativeWindow())
        return;
    m_hasDefaultLook = isOn;
    // BM_SETSTYLE replaces the button styles, so multiline and notify are named again. The last
    // argument asks for a redraw only if the button is visible.
    SendMessageW(getNativeWindow(), BM_SETSTYLE,
        (isOn ? BS_DEFPUSHBUTTON : BS_PUSHBUTTON) | BS_MULTILINE | BS_NOTIFY, isVisible());
}

CPoint CPushButton::getMinimumSize() const
{
    if (!getWindowPort())
        return {};
    const CPoint label = measureOwnLabel();
    return { label.x + kLabelSpace.x, label.y + kLabelSpace.y };
}

CPoint CPushButton::getPreferredSize() const
{
    const CPoint size = getMinimumSize();
    // Only the width has a floor: a minimum of 66 by 28 becomes 80 by 28, while 120 by 28 stays.
    return { std::max(size.x, kPreferredWidth), size.y };
}

bool CPushButton::isInDialog() const
{
    if (getKind() == kCTAGroupButton)
        return true;
    const CView* parent = getParent();
    // Looks at direct children of the parent only, this button among them. One with a role is
    // enough to give all its sibling push buttons the dialog style.
    for (uint32_t index = 0; parent && index < parent->getChildCount(); ++index) {
        const auto* button = dynamic_cast<const CPushButton*>(parent->getChildAt(index));
        if (button && (button->isDefault() || button->isCancel()))
            return true;
    }
    return false;
}

void CPushButton::drawFace(CSystemPort& port, const CRect& rect, WidgetState state)
{
    const CBrush background = getBackgroundBrush().brush;
    CWidgetSkin skin(port, rect, &background);
    const bool isDialogButton = isInDialog();
    if (isDialogButton)
        skin.paintPushButton(rect, isDefault(), state);
    else
        skin.paintButtonBody(rect, state);
    ColorKind color = state.isEnabled ? kColor_ContentText : kColor_DisabledText;
    // The pressed text colour belongs to the dialog style; elsewhere a pressed button keeps its
    // normal text.
    if (state.isEnabled && state.isPressed && isDialogButton)
        color = kColor_PushPressedText;
    drawLabel(port, getText(), rect, getFont(), HorizontalAlignment::Center,
        CPen(CDrawTools::instance(true)->getColor(color)));
}

}
