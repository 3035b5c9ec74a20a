#include "framework/controls/text/edit_string.h"

#include "framework/controls/sliders/slider_control.h"
#include "framework/core/messages/message.h"
#include "framework/core/process/process.h"
#include "framework/drawing/cursor.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/controls.h"
#include "standins/windows/device_context.h"
#include "standins/windows/gdi_objects.h"
#include "standins/windows/messages.h"
#include "standins/windows/scroll.h"
#include "standins/windows/window.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CEditString> builder("CEditString");

constexpr uint32_t kFieldOptions = kView_InvalidOnActivate | kView_TabStop;

CEditString::Look readLook(const CBuildContext& context)
{
    return { .options = readTextOptions(context),
        .alignment = readTextAlignX(context, kAlign_Default),
        .margins = readWhiteSpace(context, CEditString::unitMargins()),
        .maxCharacters = readMaxCharacters(context, 0) };
}

CEditString::GrowLimits readGrowLimits(const CBuildContext& context)
{
    const CEditString::GrowLimits limits;
    return { .anchor = readGrowAnchor(context, limits.anchor),
        .minWidth = readMinGrowWidth(context, limits.minWidth),
        .maxWidth = readMaxGrowWidth(context, limits.maxWidth),
        .minLines = readMinGrowLines(context, limits.minLines),
        .maxLines = readMaxGrowLines(context, limits.maxLines) };
}

DWORD alignmentStyle(int32_t alignment)
{
    return alignment == kAlign_Center ? ES_CENTER : alignment == kAlign_Right ? ES_RIGHT : 0;
}

}

// What happens to the text meanwhile is not the user's doing.
class CEditString::Quiet
{
public:
    explicit Quiet(CEditString& field)
        : m_field(field)
        , m_wasQuiet(std::exchange(field.m_isQuiet, true))
    {
    }
    Quiet(const Quiet&) = delete;
    Quiet& operator=(const Quiet&) = delete;
    ~Quiet()
    {
        if (m_field)
            m_field->m_isQuiet = m_wasQuiet;
    }

private:
    const AliveGuard<CEditString> m_field;
    const bool m_wasQuiet;
};

CEditString::CEditString(CView& parent, const ViewParameters& parameters, const CFont& font, const Look& look)
    : CSystemControl(parent, parameters.with(kFieldOptions), font)
    , m_look(look)
{
    createField();
}

CEditString::CEditString(CView& parent, const CBuildContext& context)
    : CSystemControl(parent, context, readViewParameters(context, &parent, { .options = kFieldOptions }),
        readTextFont(context))
    , m_look(readLook(context))
{
    m_look.grow = readGrowLimits(context);
    createField();
}

CEditString::CEditString(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
    const CFont& font, const Look& look)
    : CSystemControl(parent, context, parameters.with(kFieldOptions), font)
    , m_look(look)
{
    m_look.grow = readGrowLimits(context);
    createField();
}

void CEditString::fillDefaults(CBuildContext& context)
{
    const CLayoutAttributes& attributes = context.attributes;
    if (attributes.width != kKelUndefined && attributes.height != kKelUndefined)
        return;
    const CFont font = readTextFont(context);
    const CRect whiteSpace = readWhiteSpace(context, unitMargins());
    const CRect pad = readTextOptions(context) & kEdit_NoFrame ? CRect() : CRect(2, 2, 2, 2);
    context.attributes.setDefaultSize(
        measureWidth(context, font, whiteSpace, pad), measureHeight(context, font, whiteSpace, pad));
}

int32_t CEditString::measureWidth(
    const CBuildContext& context, const CFont& font, const CRect& whiteSpace, const CRect& pad)
{
    CDesktopPort port;
    const int32_t digit = port.getTextWidth("0", font);
    const int32_t text = std::max({ readTextWidth(context, 0), digit, digit * readTextDigits(context, 0),
        port.getFontMetrics(font).maximumWidth * readTextCharacters(context, 0) });
    return text + whiteSpace.left + whiteSpace.right + pad.left + pad.right + 2 + readPadWidth(context, 0);
}

int32_t CEditString::measureHeight(
    const CBuildContext& context, const CFont& font, const CRect& whiteSpace, const CRect& pad)
{
    const int32_t lines = std::max(readTextLines(context, 1), 1);
    return CDesktopPort().getFontMetrics(font).lineHeight() * lines + whiteSpace.top + whiteSpace.bottom
        + pad.top + pad.bottom + readPadHeight(context, 0);
}

int32_t CEditString::heightForLines(const FontMetrics& metrics, int32_t lines, bool isFramed)
{
    return metrics.lineHeight() * lines + (isFramed ? 6 : 2);
}

void CEditString::createField()
{
    if (!hasOption(kEdit_NoFrame)) {
        CRect& margins = m_look.margins;
        margins = { margins.left + 2, margins.top + 2, margins.right + 2, margins.bottom + 2 };
    }
    DWORD style = ES_AUTOHSCROLL;
    if (hasOption(kEdit_MultiLine))
        style = ES_MULTILINE | ES_AUTOVSCROLL | (hasOption(kEdit_CanScroll) ? WS_VSCROLL : 0);
    style |= alignmentStyle(m_look.alignment);
    if (isReadOnly())
        style |= ES_READONLY;
    if (hasOption(kEdit_Password))
        style |= ES_PASSWORD;
    createNativeWindow({ u"EDIT", style });
    const INT margin = ZalmoSDKWrapper::instance().windowValueToDevice(getNativeWindow(), 1);
    send(EM_SETMARGINS, EC_LEFTMARGIN | EC_RIGHTMARGIN, MAKELPARAM(margin, margin));
    updateAutoGrow();
}

void CEditString::setTextAlign(int32_t alignment)
{
    m_look.alignment = alignment;
    const HWND native = getNativeWindow();
    const LONG_PTR others = GetWindowLongPtrW(native, GWL_STYLE) & ~LONG_PTR { ES_CENTER | ES_RIGHT };
    SetWindowLongPtrW(native, GWL_STYLE, others | alignmentStyle(alignment));
}

// Editing ends while there is a text to accept, and without a question to the user.
void CEditString::dispose()
{
    deactivate();
    CSystemControl::dispose();
}

LRESULT CEditString::send(UINT message, WPARAM wParam, LPARAM lParam) const
{
    const HWND native = getNativeWindow();
    return native ? SendMessageW(native, message, wParam, lParam) : 0;
}

void CEditString::setOption(uint32_t option, bool isOn)
{
    m_look.options = isOn ? m_look.options | option : m_look.options & ~option;
}

// Text and selection.

void CEditString::setEditText(const CStr& text, Localize localize)
{
    const CStr newText = localize == Localize::Yes ? CStr(text).localize() : text;
    if (!getNativeWindow() || newText == getEditText())
        return;
    const AliveGuard self(*this);
    const Quiet quiet(*this);
    const std::u16string units = newText.wstring();
    send(WM_SETTEXT, 0, reinterpret_cast<LPARAM>(units.c_str()));
    if (self)
        updateAutoGrow();
}

bool CEditString::canInsertCharacter() const
{
    if (m_look.maxCharacters < 1)
        return true;
    // The first half of a pair does not count, or its second half could be refused.
    const auto isWhole = [](char16_t unit) { return (unit & 0xFC00) != 0xD800; };
    const std::u16string text = getEditText().wstring();
    const auto [start, end] = getSelection();
    const auto place = [&](int32_t index) {
        return text.begin() + std::min<std::ptrdiff_t>(index, std::ssize(text));
    };
    const std::ptrdiff_t left =
        std::count_if(text.begin(), place(start), isWhole) + std::count_if(place(end), text.end(), isWhole);
    return left < m_look.maxCharacters;
}

CEditString::Selection CEditString::getSelection() const
{
    DWORD start = 0;
    DWORD end = 0;
    send(EM_GETSEL, reinterpret_cast<WPARAM>(&start), reinterpret_cast<LPARAM>(&end));
    return { static_cast<int32_t>(start), static_cast<int32_t>(end) };
}

bool CEditString::hasSelection() const
{
    const auto [start, end] = getSelection();
    return end > start;
}

void CEditString::setSelection(Selection selection)
{
    send(EM_SETSEL, static_cast<WPARAM>(selection.start), selection.end);
}

int32_t CEditString::getLineCount() const
{
    return hasOption(kEdit_MultiLine) ? std::max(static_cast<int32_t>(send(EM_GETLINECOUNT)), 1) : 1;
}

// Editing.

void CEditString::setEditActive(bool isActive)
{
    if (std::exchange(m_isEditActive, isActive) != isActive)
        isActive ? editBegan() : editEnded();
}

void CEditString::sendValue(uint32_t change)
{
    if (getID())
        passValue(CValueMessage(this, getID(), change));
}

void CEditString::editBegan()
{
    sendValue(CValueMessage::kEditingBegan);
}

void CEditString::textChanged()
{
    if (!m_isQuiet)
        sendValue(CValueMessage::kTextChanged);
}

bool CEditString::commitText()
{
    // A field that is being deleted has no text any more.
    if (m_isQuiet || !getNativeWindow())
        return true;
    const CViewKeeper keeper;
    const Quiet quiet(*this);
    return acceptText();
}

bool CEditString::acceptText()
{
    // The validator may take itself away.
    if (const Validator validator = m_validator) {
        const CProcess* process = CProcess::getCurrent();
        const bool isInUse = isVisible() && isActive() && isUsable();
        if (!validator(*this, process && process->isAppActive() && isInUse))
            return false;
    }
    sendValue(CValueMessage::kSettled);
    return true;
}

// Looks.

CPoint CEditString::getSizeFor(const CStr& text) const
{
    CWindowPort* port = getWindowPort();
    if (!port)
        return {};
    const bool isFramed = !hasOption(kEdit_NoFrame);
    return { port->getTextWidth(text, getFont()) + (isFramed ? 8 : 4),
        heightForLines(port->getFontMetrics(getFont()), 1, isFramed) };
}

CStr CEditString::getShownText() const
{
    const CStr text = getEditText();
    const auto sign = static_cast<char16_t>(send(EM_GETPASSWORDCHAR));
    return sign ? CStr(std::u16string(text.wstring().size(), sign)) : text;
}

struct CEditString::Colors
{
    CColor ground;
    CColor outline;
    CColor text;
};

CEditString::Colors CEditString::getColors() const
{
    const CDrawTools& tools = *CDrawTools::instance(true);
    const OwnColors own = getOwnColors();
    const auto choose = [&](ColorKind ground, ColorKind outline, ColorKind text) {
        return Colors { own.ground.value_or(tools.getColor(ground)), tools.getColor(outline),
            own.text.value_or(tools.getColor(text)) };
    };
    if (!isUsable())
        return choose(kColor_ButtonDisabled, kColor_ButtonDisabledOutline, kColor_DisabledText);
    const ColorKind outline = isActive() && isTarget() ? kColor_Selection : kColor_ButtonOutline;
    // What can only be read looks like the labels around it.
    if (isReadOnly())
        return choose(kColor_Face, outline, kColor_Text);
    return choose(kColor_Button, outline, kColor_ContentText);
}

Background CEditString::getBackgroundBrush() const
{
    return { CDrawTools::instance(true)->getBrush(kBrush_Field), {} };
}

CRect CEditString::getNativeInsets() const
{
    return hasOption(kEdit_NoFrame) ? CRect() : CRect(3, 3, 3, 3);
}

void CEditString::draw(const CPaintRecord& record)
{
    CSystemControl::draw(record);
    // The system paints it when it moves, not when it becomes grey.
    if (hasOption(kEdit_CanScroll))
        drawScrollBar();
    if (hasOption(kEdit_NoFrame))
        return;
    const CRect rect = getContentRect();
    const Colors colors = getColors();
    record.port.fillFrame(rect, getNativeInsets(), CBrush(colors.ground));
    record.port.fillFrame(rect, { 1, 1, 1, 1 }, CBrush(colors.outline));
}

LRESULT CEditString::handleCtlColor(const CNativeMessage& message)
{
    const Colors colors = getColors();
    if (!m_background || colors.ground != m_backgroundColor) {
        m_background.reset(CreateSolidBrush(colorToCOLORREF(colors.ground)));
        m_backgroundColor = colors.ground;
    }
    const auto context = reinterpret_cast<HDC>(message.wParam);
    SetTextColor(context, colorToCOLORREF(colors.text));
    SetBkColor(context, colorToCOLORREF(colors.ground));
    return reinterpret_cast<LRESULT>(m_background.get());
}

// The system's own bar knows nothing of the theme.
LRESULT CEditString::onOtherMessage(const CNativeMessage& message)
{
    if (message.message != WM_NCPAINT || !hasOption(kEdit_CanScroll))
        return CSystemControl::onOtherMessage(message);
    drawScrollBar();
    return 0;
}

void CEditString::drawScrollBar() const
{
    const HWND native = getNativeWindow();
    SCROLLBARINFO info { .cbSize = sizeof(SCROLLBARINFO) };
    RECT field;
    if (!GetScrollBarInfo(native, OBJID_VSCROLL, &info) || !GetWindowRect(native, &field))
        return;
    const RECT& bar = info.rcScrollBar;
    const auto part = [&](INT from, INT to) {
        RECT rect { bar.left - field.left, bar.top - field.top + from, bar.right - field.left,
            bar.top - field.top + to };
        ZalmoSDKWrapper::instance().windowRectToLogical(native, rect, rect);
        return fromSystem(rect);
    };
    const INT length = bar.bottom - bar.top;
    const ScrollBarParts parts { .bar = part(0, length),
        .thumb = part(info.xyThumbTop, info.xyThumbBottom),
        .lessArrow = part(0, info.dxyLineButton),
        .moreArrow = part(length - info.dxyLineButton, length),
        .isVertical = true };
    const HDC context = GetWindowDC(native);
    {
        const stSetTemporaryGDIMatrix matrix(context, ZalmoSDKWrapper::instance().getWindowScale(native));
        CWrapperPort port(context);
        CWidgetSkin(port, parts.bar).paintScrollBar(parts, isUsable());
    }
    ReleaseDC(native, context);
}

void CEditString::adjustCursor(const CPointerEvent& event)
{
    const bool isOnBar = hasOption(kEdit_CanScroll)
        && event.position.x >= getContentRect().right - CScrollbarControl::kDefaultThickness;
    if (isUsable() && !isOnBar)
        CIconCursor::textCursor().set();
    else
        CIconCursor::defaultCursor().set();
}

// State.

void CEditString::onEnable()
{
    CSystemControl::onEnable();
    if (isActive() && isTarget())
        setEditActive(true);
}

void CEditString::onDisable()
{
    setEditActive(false);
    CSystemControl::onDisable();
}

void CEditString::onActivate()
{
    CSystemControl::onActivate();
    if (isEnabled() && isTarget())
        setEditActive(true);
}

void CEditString::onDeactivate()
{
    setEditActive(false);
    CSystemControl::onDeactivate();
}

void CEditString::onTargetChainHook1()
{
    CSystemControl::onTargetChainHook1();
    if (!isActive())
        return;
    setEditActive(true);
    selectAll();
}

void CEditString::onResignedTarget()
{
    setEditActive(false);
    CSystemControl::onResignedTarget();
}

bool CEditString::handleCommand(WORD notification)
{
    const AliveGuard self(*this);
    switch (notification) {
    case EN_SETFOCUS:
        becomeTarget(Resign::Force);
        if (self)
            invalidateAllClipped();
        break;
    case EN_KILLFOCUS:
        invalidateAllClipped();
        break;
    case EN_CHANGE:
        updateAutoGrow();
        if (self && !m_isHalfTyped)
            textChanged();
        break;
    }
    return false;
}

}
