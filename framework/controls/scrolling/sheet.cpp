#include "framework/controls/scrolling/sheet.h"

#include "framework/controls/text/edit_string.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CSheet> builder("CSheet");

}

CSheet::CSheet(CView& parent, const ViewParameters& parameters)
    : CScrollPane(parent, parameters.with(kView_InvalidOnActivate).without(kView_DrawParts))
{
}

CSheet::CSheet(CView& parent, const CBuildContext& context)
    : CSheet(parent, context, readSheetParameters(context, parent))
{
}

CSheet::CSheet(CView& parent, const CBuildContext& context, const ViewParameters& parameters)
    : CScrollPane(parent, context, parameters.with(kView_InvalidOnActivate).without(kView_DrawParts))
{
}

CSheet::~CSheet()
{
    CSheet::dispose();
}

void CSheet::dispose()
{
    delete m_editField.get();
    CScrollPane::dispose();
}

ViewParameters CSheet::readSheetParameters(const CBuildContext& context, CView& parent, uint32_t binding)
{
    return readViewParameters(context, &parent, { .options = kView_ContextClick, .binding = binding });
}

CEditString* CSheet::getActiveEditField() const
{
    CEditString* field = m_editField.get();
    return field && field->isVisible() && field->isEnabled() ? field : nullptr;
}

CEditString* CSheet::beginEdit(
    const CRect& rect, const CFont& font, const CStr& text, TextAlignment alignment, TakeFocus takeFocus)
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    endEdit();
    if (self)
        delete m_editField.get();
    if (!self)
        return nullptr;
    m_editField = createEditField(rect, font, alignment);
    const AliveGuard<CEditString> field = m_editField;
    if (!field)
        return nullptr;
    field->enable();
    field->setText(text);
    field->show();
    update();
    if (takeFocus == TakeFocus::Yes && field)
        field->becomeTarget(Resign::Ask);
    if (takeFocus == TakeFocus::Yes && field)
        field->selectAll();
    return field.get();
}

// Hidden, so that the keyboard goes back to the sheet. The next editing deletes the field.
void CSheet::endEdit()
{
    const AliveGuard<CEditString> field = m_editField;
    if (field)
        field->hide();
    if (field)
        field->disable();
}

CEditString* CSheet::createEditField(const CRect& rect, const CFont& font, TextAlignment alignment)
{
    const CRect bounds = getBounds();
    const auto withinX = [&](int32_t x) {
        return std::clamp(x, bounds.left, std::max(bounds.left, bounds.right));
    };
    const auto withinY = [&](int32_t y) {
        return std::clamp(y, bounds.top, std::max(bounds.top, bounds.bottom));
    };
    return new CEditString(*this,
        { .frame = { withinX(rect.left - 1), withinY(rect.top), withinX(rect.right + 1),
              withinY(rect.bottom + 1) },
            .options = kView_Invisible | kView_Disabled,
            .binding = kBind_FixedTopLeft,
            .id = frameworkIDs().sheetEditField },
        font, { .options = kEdit_NoFrame, .alignment = alignment, .margins = { 1, 0, 1, 1 } });
}

bool CSheet::handleSheetKey(const CKeyboardMessage& message)
{
    CEditString* field = getActiveEditField();
    const bool isEnter =
        message.isEnterChar() || (message.id() == frameworkIDs().keyDown && message.keyStroke().isEnter());
    if (!isEnter || !field || !field->isActive() || !field->isInTargetChain())
        return false;
    field->passTargetUp(Resign::Ask);
    endEdit();
    return true;
}

void CSheet::frameChanged(const CRect& delta)
{
    CScrollPane::frameChanged(delta);
    endEdit();
}

void CSheet::scrolledBy(int32_t dx, int32_t dy)
{
    CScrollPane::scrolledBy(dx, dy);
    endEdit();
}

void CSheet::onDeactivate()
{
    CScrollPane::onDeactivate();
    endEdit();
}

void CSheet::onLeaveTargetChain()
{
    CScrollPane::onLeaveTargetChain();
    endEdit();
}

}
