#include "framework/controls/lists/combo_box.h"

#include "framework/controls/lists/combo_popdown.h"
#include "framework/controls/text/edit_string.h"
#include "framework/core/messages/message_event.h"
#include "framework/core/process/mouse.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/cursor.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/platform/key_codes.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CComboBox> builder("CComboBox");

constexpr uint32_t kDefaultOptions = kView_Target | kView_Bullseye | kView_TabStop;

bool isInside(const CRect& rect, const CPointerEvent& event)
{
    return CRegion(rect).containsPoint(event.position.floorToPoint());
}

}

// What is typed into an editable box. All that it has to say the box says.
class CComboBox::Edit : public CEditString
{
public:
    explicit Edit(CComboBox& owner)
        : CEditString(owner,
            { .frame = owner.getTextRect(),
                .options = kView_TabStop,
                .binding = kBind_Sizeable,
                .id = frameworkIDs().comboBoxEdit },
            owner.getFont(),
            { .options = kEdit_NoFrame,
                .margins = unitMargins(),
                .maxCharacters = owner.m_look.maxCharacters })
        , m_owner(owner)
    {
        setPassVerticalArrows(true);
    }

protected:
    void editBegan() override
    {
        if (m_owner.getID())
            m_owner.passValue(CValueMessage(&m_owner, m_owner.getID(), CValueMessage::kEditingBegan));
    }
    void textChanged() override
    {
        if (!isQuiet())
            m_owner.editTextChanged();
    }
    bool acceptText() override
    {
        m_owner.acceptEditText();
        return true;
    }
    bool sendEnterCommand() override
    {
        return m_owner.getID() && m_owner.passCommand(CCommandMessage(&m_owner, m_owner.getID()));
    }
    bool isKeyCharMessage(const CKeyboardMessage& message) const override
    {
        return m_owner.isKeyCharMessage(message);
    }

private:
    CComboBox& m_owner;
};

CComboBox::CComboBox(CView& parent, const ViewParameters& parameters, const CFont& font, const Look& look)
    : CSystemControl(parent, parameters.with(kDefaultOptions), font)
    , m_look(look)
{
    makeParts();
}

CComboBox::CComboBox(CView& parent, const CBuildContext& context)
    : CSystemControl(parent, context, readViewParameters(context, &parent, { .options = kDefaultOptions }),
        readControlFont(context))
    , m_look { .options = readComboOptions(context),
        .maxItems = readMaxItems(context, Look().maxItems),
        .maxCharacters = readMaxCharacters(context, 0) }
{
    makeParts();
}

CComboBox::~CComboBox()
{
    CComboBox::dispose();
}

void CComboBox::dispose()
{
    m_popdown.reset();
    m_edit = nullptr;
    CSystemControl::dispose();
    m_items.clear();
    m_selected = m_settled = 0;
}

void CComboBox::makeParts()
{
    if (m_look.maxItems < 1)
        m_look.maxItems = Look().maxItems;
    if (isEditable())
        m_edit = new Edit(*this);
    // Tab goes to the text, where there is one.
    setTargetOptions(canTarget(), canBullseye(), isTabStop() && !isEditable());
    setNoFocusOnClick(true);
}

void CComboBox::fillDefaults(CBuildContext& context)
{
    const bool isEditable = readComboOptions(context) & kCombo_Editable;
    const FontMetrics metrics = CDesktopPort().getFontMetrics(readControlFont(context));
    context.attributes.setDefaultSize(kExtraWidth + 32 + readPadWidth(context, 0),
        heightForFont(metrics, isEditable) + readPadHeight(context, 0));
}

int32_t CComboBox::heightForFont(const FontMetrics& metrics, bool isEditable)
{
    return metrics.lineHeight() + (isEditable ? 6 : 8);
}

// Items.

CComboItem* CComboBox::getItemAtPosition(uint32_t position) const
{
    return position > 0 && position <= getItemCount() ? m_items[position - 1].get() : nullptr;
}

uint32_t CComboBox::positionOfItem(const CComboItem* item) const
{
    const auto found = std::ranges::find(m_items, item, [](const auto& owned) { return owned.get(); });
    return found == m_items.end() ? 0 : static_cast<uint32_t>(found - m_items.begin() + 1);
}

uint32_t CComboBox::findItemByText(const CStr& text) const
{
    for (const CStr::Case letters : { CStr::Case::Match, CStr::Case::Ignore })
        for (const auto& item : m_items)
            if (item->isSelectable()
                && item->getText().compare(text, letters, CStr::Marks::Match, CStr::Locale::System) == 0)
                return positionOfItem(item.get());
    return 0;
}

void CComboBox::measureItem(const CComboItem& item)
{
    if (CWindowPort* port = getWindowPort())
        m_widestItem = std::max(m_widestItem, item.getWidth(*port, getFont()));
}

void CComboBox::insertItem(std::unique_ptr<CComboItem> item, uint32_t position)
{
    if (!item)
        return;
    position = std::clamp(position, 1u, getItemCount() + 1);
    measureItem(*item);
    m_items.insert(m_items.begin() + (position - 1), std::move(item));
    itemsMoved(position, 1, Paint::Later);
}

CComboItem& CComboBox::appendItem(const CStr& title)
{
    appendItem(std::make_unique<CComboItem>(*this, CComboItem::Content { .title = title }));
    return *m_items.back();
}

void CComboBox::removeItem(uint32_t position, Paint paint)
{
    if (m_items.empty())
        return;
    position = std::clamp(position, 1u, getItemCount());
    m_items.erase(m_items.begin() + (position - 1));
    itemsMoved(position, -1, paint);
}

void CComboBox::removeAllItems(Paint paint)
{
    m_items.clear();
    m_selected = m_settled = 0;
    refreshDisplay(paint);
    if (m_popdown)
        m_popdown->itemsChanged();
}

void CComboBox::itemsMoved(uint32_t position, int32_t by, Paint paint)
{
    const bool isSelectedGone = by < 0 && m_selected == position;
    for (uint32_t* held : { &m_selected, &m_settled })
        if (*held >= position)
            *held += static_cast<uint32_t>(by);
    if (isSelectedGone)
        refreshDisplay(paint);
    if (m_popdown)
        m_popdown->itemsChanged();
}

void CComboBox::itemChanged(const CComboItem& item, Paint paint)
{
    measureItem(item);
    if (&item == getSelectedItem())
        refreshDisplay(paint);
    if (m_popdown)
        m_popdown->itemsChanged();
}

void CComboBox::refreshDisplay(Paint paint)
{
    if (!isEditable())
        redrawSelf(paint);
    else if (const CComboItem* item = getSelectedItem())
        setEditText(item->getText());
}

// The selection.

void CComboBox::setSelectedIndex(uint32_t position, Paint paint)
{
    m_settled = std::min(position, getItemCount());
    highlight(m_settled, paint);
}

void CComboBox::highlight(uint32_t position, Paint paint)
{
    if (std::exchange(m_selected, position) != position)
        refreshDisplay(paint);
}

uint32_t CComboBox::findSelectable(uint32_t position, Direction direction) const
{
    position = std::clamp(position, 1u, std::max(getItemCount(), 1u));
    while (const CComboItem* item = getItemAtPosition(position)) {
        if (item->isSelectable())
            return position;
        position += static_cast<uint32_t>(direction);
    }
    return 0;
}

void CComboBox::notifySelection(const ValueChange<uint32_t>& change, uint32_t code, Delivery delivery)
{
    if (!getSupervisor() || change.now == change.previous || !getID())
        return;
    const CValMsg<uint32_t> message(this, getID(), code, change);
    if (delivery == Delivery::AfterThisEvent)
        postMessageEvent(message, getSupervisor());
    else
        passValue(message);
}

// The text.

bool CComboBox::isMultiLine() const
{
    return m_edit && m_edit->isMultiLine();
}

bool isTargetEditingText()
{
    const CMessenger* target = CMessenger::getCurrentTarget();
    const auto* combo = dynamic_cast<const CComboBox*>(target);
    const auto* field = dynamic_cast<const CEditString*>(target);
    return combo ? combo->isMultiLine() : field && field->isMultiLine();
}

CStr CComboBox::getEditText() const
{
    return m_edit ? m_edit->getEditText() : CStr();
}

void CComboBox::setEditText(const CStr& text)
{
    if (m_edit)
        m_edit->setEditText(text);
}

bool CComboBox::isKeyCharMessage(const CKeyboardMessage& message) const
{
    return message.id() == frameworkIDs().keyChar;
}

void CComboBox::editTextChanged()
{
    selectByText(CValueMessage::kChanged);
}

void CComboBox::acceptEditText()
{
    selectByText(CValueMessage::kSettled);
}

void CComboBox::selectByText(uint32_t code)
{
    const uint32_t previous = std::exchange(m_selected, findItemByText(getEditText()));
    const uint32_t selected = m_settled = m_selected;
    const AliveGuard self(*this);
    if (getID())
        passValue(CValueMessage(this, getID(), code));
    if (self)
        notifySelection({ selected, previous, previous }, CValueMessage::kChanged, Delivery::Now);
}

// Looks.

CRect CComboBox::getArrowRect() const
{
    const CRect rect = getContentRect();
    return { rect.right - comboArrowWidth(heightOf(rect)), rect.top, rect.right, rect.bottom };
}

CRect CComboBox::getBodyRect() const
{
    const CRect rect = getContentRect();
    return { rect.left, rect.top, getArrowRect().left, rect.bottom };
}

CRect CComboBox::getTextRect() const
{
    const CRect body = getBodyRect();
    return { body.left + 3, body.top + 3, body.right - 3, body.bottom - 3 };
}

CPoint CComboBox::getSizeFor(int32_t textWidth) const
{
    CWindowPort* port = getWindowPort();
    return port ? CPoint(textWidth, heightForFont(port->getFontMetrics(getFont()), isEditable())) : CPoint();
}

CPoint CComboBox::getMinimumSize() const
{
    int32_t width = 0;
    if (CWindowPort* port = getWindowPort())
        for (const auto& item : m_items)
            width = std::max(width, kExtraWidth + port->getTextWidth(item->getText(), getFont()));
    return getSizeFor(width);
}

CPoint CComboBox::getPreferredSize() const
{
    CWindowPort* port = getWindowPort();
    return getSizeFor(port ? kExtraWidth + port->getTextWidth("To Do", getFont()) : 0);
}

void CComboBox::setFont(const CFont& font)
{
    CSystemControl::setFont(font);
    if (m_edit)
        m_edit->setFont(font);
    if (isVisible())
        invalidateAll();
}

void CComboBox::draw(const CPaintRecord& record)
{
    paint(record);
    const bool canBeUsed = isUsable();
    const CRect rect = getContentRect();
    CWidgetSkin(record.port, rect)
        .paintPopupField(rect,
            { .isPressed = m_isPressed, .isEnabled = canBeUsed, .isFocused = isActive() && m_isFocused });
    const OwnColors own = getOwnColors();
    if (own.ground)
        record.port.fillRect(shrunkRect(getBodyRect(), { 2, 2, 0, 2 }), CBrush(*own.ground));
    const CComboItem* item = getSelectedItem();
    if (isEditable() || !item)
        return;
    const ColorKind color = !canBeUsed ? kColor_ButtonDisabled
        : m_isPressed                  ? kColor_ButtonPressed
                                       : kColor_Button;
    const CBrush background(own.ground.value_or(CDrawTools::instance(true)->getColor(color)));
    item->draw(
        { .port = record.port, .rect = getTextRect(), .background = background, .textColor = own.text });
}

void CComboBox::adjustCursor(const CPointerEvent& event)
{
    if (isEditable() && isUsable() && isInside(getTextRect(), event))
        CIconCursor::textCursor().set();
    else
        CIconCursor::defaultCursor().set();
}

// The list.

void CComboBox::primaryMouseDown(const CMouseEvent& event)
{
    const CRect hotArea = isEditable() ? getArrowRect() : getContentRect();
    if (!isUsable() || !isInside(hotArea, event)) {
        CPopup::closePopupsAbove(dynamic_cast<CPopup*>(getWindow()), CPopup::UpdateWindows::No);
        return;
    }
    if (!m_popdown)
        m_popdown = std::make_unique<CComboPopdown>(*this);
    if (m_popdown->isRunning())
        return closeList();
    // A field may fill the list when it tells its change.
    const AliveGuard self(*this);
    if (!letFieldGo() || !self || !isUsable())
        return;
    if (m_items.empty())
        return static_cast<void>(becomeTarget(Resign::Ask));
    setPressed(true);
    const CRect rect = getContentRect();
    CMouseEvent press = event;
    if (isReleaseTaken())
        press.time = CTime::now();
    press.position = localToScreen(event.position);
    m_popdown->openFor(press, localToScreen(CPoint(rect.left, rect.bottom + 1)));
}

void CComboBox::closeList()
{
    if (m_popdown && m_popdown->isRunning())
        CPopup::closePopupsDownTo(m_popdown.get(), CPopup::UpdateWindows::No);
}

void CComboBox::onHide()
{
    CSystemControl::onHide();
    closeList();
}

void CComboBox::onDisable()
{
    CSystemControl::onDisable();
    closeList();
}

void CComboBox::setPressed(bool isPressed)
{
    if (std::exchange(m_isPressed, isPressed) != isPressed)
        redrawSelf(Paint::Now);
}

bool CComboBox::handleCommand(const CCommandMessage& message)
{
    if (message.id() != frameworkIDs().popupClosed || !m_popdown || message.source() != m_popdown.get())
        return CSystemControl::CPane::handleCommand(message);
    setPressed(false);
    return true;
}

// The keyboard.

void CComboBox::setFocused(bool isFocused)
{
    if (std::exchange(m_isFocused, isFocused) != isFocused)
        redraw(Paint::Now);
}

void CComboBox::onEnterTargetChain()
{
    CSystemControl::onEnterTargetChain();
    setFocused(true);
}

void CComboBox::onLeaveTargetChain()
{
    CSystemControl::onLeaveTargetChain();
    setFocused(false);
}

bool CComboBox::becomeTarget(Resign resign)
{
    return m_edit && m_edit->isActiveAndVisible() ? m_edit->becomeTarget(resign)
                                                  : CSystemControl::becomeTarget(resign);
}

void CComboBox::onTargetTaken()
{
    if (m_edit)
        m_edit->selectAll();
}

CMessenger* CComboBox::getSelfIfActiveVisible()
{
    return m_edit && m_edit->isActiveAndVisible() ? m_edit : CSystemControl::getSelfIfActiveVisible();
}

CMessenger* CComboBox::findActiveVisibleAncestor()
{
    return m_edit && m_edit->isActiveAndVisible() ? m_edit : CSystemControl::findActiveVisibleAncestor();
}

bool CComboBox::handleKey(const CKeyboardMessage& message)
{
    const bool isUp = message.isKeyDown(kKey_Up);
    const bool isArrow = isUp || message.isKeyDown(kKey_Down);
    const uint32_t typed = isArrow ? 0 : findTypedItem(message);
    if (!isVisible() || !isUsable() || m_isPressed || (!isArrow && !typed))
        return CSystemControl::handleKey(message);
    const uint32_t previous = m_selected;
    const uint32_t found = typed ? typed
        : isUp                   ? findSelectable(std::max(previous, 2u) - 1, Direction::Backward)
                                 : findSelectable(previous + 1, Direction::Forward);
    if (!found)
        return true;
    const AliveGuard self(*this);
    setSelectedIndex(found, Paint::Now);
    if (self)
        notifySelection({ found, previous, previous }, CValueMessage::kChanged, Delivery::Now);
    return true;
}

}
