#pragma once

#include "framework/controls/own_colors.h"
#include "framework/controls/system_control.h"
#include "framework/platform/gdi_handle.h"
#include <functional>

namespace Zalmo {

class CMenuMessage;
struct FontMetrics;

// A field to type a text into. The system's own field does the typing; this class draws the frame, decides
// which keys the field keeps and which the window gets, and tells its supervisor when editing begins (1 of
// CValueMessage), when the text changes by the user's hand (4), and when the text was accepted (5).
//
// Editing lasts as long as the field has the keyboard. Return accepts the text too, and then is a command
// with the field's id; when no handler takes it, it presses the window's default button.
class CEditString : public CSystemControl
{
public:
    // A field that grows with its text, in pixels and lines.
    struct GrowLimits
    {
        // The part of the field that stays where it is (kPos_TopLeft and so on).
        int32_t anchor = kPos_TopLeft;
        int32_t minWidth = 3;
        int32_t maxWidth = 128;
        int32_t minLines = 1;
        int32_t maxLines = 3;
    };
    struct Look
    {
        // kEdit bits.
        uint32_t options = kEdit_NoOptions;
        int32_t alignment = kAlign_Default;
        CRect margins = {};
        // What can be typed; 0 is no limit.
        int32_t maxCharacters = 0;
        GrowLimits grow = {};
    };

    CEditString(CView& parent, const ViewParameters& parameters, const CFont& font, const Look& look);
    CEditString(CView& parent, const CBuildContext& context);
    // Limits of growth are read, also for a look that has limits of its own.
    CEditString(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
        const CFont& font, const Look& look);
    static void fillDefaults(CBuildContext& context);

    // The text. What the program sets is accepted as it is, and no message is sent.
    virtual CStr getEditText() const { return getText(); }
    enum class Localize : bool { No, Yes };
    virtual void setEditText(const CStr& text, Localize localize = Localize::No);
    void setText(const CStr& text) override { setEditText(text, Localize::Yes); }
    uint32_t getTextLength() const { return getEditText().length(); }
    virtual bool canInsertCharacter() const;
    // Asked before a text is accepted. It may tell the user why not, when that is allowed.
    using Validator = std::function<bool(CEditString& field, bool mayAlert)>;
    void setValidator(Validator validator) { m_validator = std::move(validator); }
    void clearValidator() { m_validator = nullptr; }

    // The selection, in units of UTF-16.
    struct Selection
    {
        int32_t start = 0;
        int32_t end = 0;
        friend bool operator==(const Selection&, const Selection&) = default;
    };
    Selection getSelection() const;
    bool hasSelection() const;
    void setSelection(Selection selection);
    void selectAll() { setSelection({ 0, -1 }); }

    virtual bool isMultiLine() const { return hasOption(kEdit_MultiLine); }
    bool isReadOnly() const { return hasOption(kEdit_ReadOnly); }
    int32_t getLineCount() const;
    bool isAutoGrow() const { return hasOption(kEdit_AutoGrow); }
    void setAutoGrow(bool isOn);
    void setGrowLimits(const GrowLimits& limits);

    // Which keys the window gets in place of the field: Tab and Escape, unless told otherwise.
    void setReturnIsEnter(bool isOn) { setOption(kEdit_ReturnIsEnter, isOn); }
    void setIgnoreFKeys(bool isOn) { setOption(kEdit_IgnoreFKeys, isOn); }
    void setNoRangeAlert(bool isOn) { setOption(kEdit_NoRangeAlert, isOn); }
    void setPassTab(bool isOn) { setPassed(kPass_Tab, isOn); }
    void setPassEnter(bool isOn) { setPassed(kPass_Enter, isOn); }
    void setPassReturn(bool isOn) { setPassed(kPass_Return, isOn); }
    void setPassEscape(bool isOn) { setPassed(kPass_Escape, isOn); }
    void setPassHorizontalArrows(bool isOn) { setPassed(kPass_HorizontalArrows, isOn); }
    void setPassVerticalArrows(bool isOn) { setPassed(kPass_VerticalArrows, isOn); }
    void setPassRejectedChars(bool isOn) { setPassed(kPass_RejectedChars, isOn); }
    virtual void setTextAlign(int32_t alignment);

    // Commands of the Edit menu.
    virtual bool handlesUndo() const { return false; }
    bool canPaste() const;
    void undo();
    void cut();
    void copy();
    void paste();
    void clear();

    bool isEditActive() const { return m_isEditActive; }
    void setEditActive(bool isActive);
    // Accepts the text, as the end of editing does. False when it is refused.
    bool commitText();

    // Sizes for those who put a field together with other things.
    static int32_t heightForLines(const FontMetrics& metrics, int32_t lines, bool isFramed);
    static constexpr int32_t frameInset(bool isFramed) { return isFramed ? 6 : 2; }
    static constexpr CRect defaultMargins() { return { 2, 2, 2, 2 }; }
    static constexpr CRect unitMargins() { return { 1, 1, 1, 1 }; }
    // What a field needs, as a layout describes it.
    static int32_t measureWidth(
        const CBuildContext& context, const CFont& font, const CRect& whiteSpace, const CRect& pad);
    static int32_t measureHeight(
        const CBuildContext& context, const CFont& font, const CRect& whiteSpace, const CRect& pad);

    void dispose() override;
    bool isTextControl() const override { return true; }
    bool isNewLine(const CKeyboardMessage& message) const override;
    CPoint getMinimumSize() const override { return getSizeFor("00"); }
    CPoint getPreferredSize() const override { return getSizeFor(getShownText()); }
    Background getBackgroundBrush() const override;
    CRect getNativeInsets() const override;
    void draw(const CPaintRecord& record) override;
    void adjustCursor(const CPointerEvent& event) override;
    void onEnable() override;
    void onDisable() override;
    void onActivate() override;
    void onDeactivate() override;
    void onTargetTaken() override { selectAll(); }
    void onTargetChainHook1() override;
    void onResignedTarget() override;
    bool handleCommand(WORD notification) override;
    LRESULT handleCtlColor(const CNativeMessage& message) override;
    bool handleCommand(const CCommandMessage& message) override;
    bool handleMenu(const CMenuMessage& message) override;
    bool handleKey(const CKeyboardMessage& message) override { return CView::handleKey(message); }

protected:
    // Hooks.
    virtual void editBegan();
    virtual void editEnded() { commitText(); }
    virtual void textChanged();
    // For commitText, which never comes here a second time meanwhile.
    virtual bool acceptText();
    // Whether a handler took Return as a command.
    virtual bool sendEnterCommand();
    // Subclasses take only the characters that make sense in them.
    virtual bool isKeyCharMessage(const CKeyboardMessage& message) const;
    virtual OwnColors getOwnColors() const { return {}; }
    // What becomes of a key that the field got.
    enum class KeyUse : uint8_t { Unused, Used, ForWindow, ForWindowFirst };
    virtual KeyUse handleEditKey(const CKeyboardMessage& message);
    LRESULT handleKeyMessage(const CNativeMessage& message) override;
    LRESULT onOtherMessage(const CNativeMessage& message) override;

    // While the program sets the text or accepts it.
    bool isQuiet() const { return m_isQuiet; }
    bool hasOption(uint32_t option) const { return m_look.options & option; }

private:
    enum PassedKey : uint32_t {
        kPass_Tab = 0x01,
        kPass_Enter = 0x02,
        kPass_Return = 0x04,
        kPass_Escape = 0x08,
        kPass_HorizontalArrows = 0x10,
        kPass_VerticalArrows = 0x20,
        kPass_RejectedChars = 0x40,
    };
    class Quiet;

    void createField();
    void drawScrollBar() const;
    void setOption(uint32_t option, bool isOn);
    void setPassed(uint32_t keys, bool isOn);
    bool passKeyToWindow(const CKeyboardMessage& message) const;
    KeyUse judgeKey(const CKeyboardMessage& message) const;
    KeyUse enter();
    LRESULT send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const;
    void sendValue(uint32_t change);
    CPoint getSizeFor(const CStr& text) const;
    // A password is shown as signs that are all the same.
    CStr getShownText() const;
    struct Colors;
    Colors getColors() const;

    void updateAutoGrow();
    void resizeWithin(CPoint size);
    void growWidth(CSystemPort& port);
    void growHeight(CSystemPort& port);

    Look m_look;
    uint32_t m_passedKeys = kPass_Tab | kPass_Escape;
    Validator m_validator;
    // What the system's field fills itself with.
    GdiHandle m_background;
    CColor m_backgroundColor;
    bool m_isEditActive = false;
    bool m_isQuiet = false;
    // The other half of the character follows, and only then is there something to tell.
    bool m_isHalfTyped = false;
};

}
