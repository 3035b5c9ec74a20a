#pragma once

#include "framework/controls/lists/combo_item.h"
#include "framework/controls/own_colors.h"
#include "framework/controls/system_control.h"
#include "framework/core/messages/message.h"
#include <vector>

namespace Zalmo {

class CComboPopdown;
class CEditString;
struct FontMetrics;

// A field that shows one choice of a list, which drops down at a press. An editable one also takes any text;
// one that is the title of an item selects that item.
//
// The supervisor hears of a new selection by CValMsg<uint32_t> with the code 2, and with 7 of each row that
// is highlighted on the way there. Of the text of an editable box it hears by the codes of an edit string, in
// plain value messages.
class CComboBox : public CSystemControl
{
public:
    struct Look
    {
        // kCombo bits.
        uint32_t options = kCombo_NoOptions;
        // Rows that the list shows at once.
        int32_t maxItems = 32;
        // What can be typed; 0 is no limit.
        int32_t maxCharacters = 0;
    };
    static constexpr int32_t kScrollBarWidth = 16;
    // Beside the text of an item.
    static constexpr int32_t kExtraWidth = kScrollBarWidth + 22;

    CComboBox(CView& parent, const ViewParameters& parameters, const CFont& font, const Look& look);
    CComboBox(CView& parent, const CBuildContext& context);
    ~CComboBox() override;
    void dispose() override;
    static void fillDefaults(CBuildContext& context);
    static int32_t heightForFont(const FontMetrics& metrics, bool isEditable);

    // Items. Positions count from 1, and 0 is none.
    uint32_t getItemCount() const { return static_cast<uint32_t>(m_items.size()); }
    CComboItem* getItemAtPosition(uint32_t position) const;
    uint32_t positionOfItem(const CComboItem* item) const;
    // The same characters come before the same letters in another case. Items that cannot be selected do not
    // count.
    uint32_t findItemByText(const CStr& text) const;
    // Places behind the end are the end.
    void insertItem(std::unique_ptr<CComboItem> item, uint32_t position);
    void appendItem(std::unique_ptr<CComboItem> item) { insertItem(std::move(item), getItemCount() + 1); }
    CComboItem& appendItem(const CStr& title);
    // The one before the selected item is selected when that goes.
    void removeItem(uint32_t position, Paint paint = Paint::Later);
    void removeAllItems(Paint paint = Paint::Later);
    void itemChanged(const CComboItem& item, Paint paint);
    // Never less than it was.
    int32_t getWidestItemWidth() const { return m_widestItem; }
    int32_t getMaxItems() const { return m_look.maxItems; }
    // In the list. As high as in the box, unless more is asked for.
    int32_t getRowHeight() const { return std::max(m_rowHeight, heightOf(getTextRect())); }
    void setRowHeight(int32_t height) { m_rowHeight = height; }

    // The selection. Setting it sends no message.
    uint32_t getSelectedIndex() const { return m_selected; }
    CComboItem* getSelectedItem() const { return getItemAtPosition(m_selected); }
    void setSelectedIndex(uint32_t position, Paint paint = Paint::Later);
    // For the open list: what it highlights is selected in the meantime, until the user has chosen or it goes
    // back to what was settled.
    uint32_t getSettledIndex() const { return m_settled; }
    void highlight(uint32_t position, Paint paint);
    // The nearest item that can be selected, beginning with the position itself; 0 when there is none up to
    // the end.
    enum class Direction : int8_t { Backward = -1, Forward = 1 };
    uint32_t findSelectable(uint32_t position, Direction direction) const;
    // Subclasses select an item by its letters. 0 for a key that names none.
    virtual uint32_t findTypedItem(const CKeyboardMessage& message) const { return 0; }
    enum class Delivery : uint8_t { Now, AfterThisEvent };
    void notifySelection(const ValueChange<uint32_t>& change, uint32_t code, Delivery delivery);

    // The text of an editable box; others have none.
    bool isEditable() const { return m_look.options & kCombo_Editable; }
    bool isMultiLine() const;
    CStr getEditText() const;
    void setEditText(const CStr& text);

    CRect getBodyRect() const;
    CRect getTextRect() const;
    CRect getArrowRect() const;
    bool isPressed() const { return m_isPressed; }

    bool isTextControl() const override { return true; }
    CPoint getMinimumSize() const override;
    CPoint getPreferredSize() const override;
    void setFont(const CFont& font) override;
    void draw(const CPaintRecord& record) override;
    void adjustCursor(const CPointerEvent& event) override;
    void primaryMouseDown(const CMouseEvent& event) override;
    void onHide() override;
    void onDisable() override;
    void onEnterTargetChain() override;
    void onLeaveTargetChain() override;
    // The text of an editable box has the keyboard for it.
    bool becomeTarget(Resign resign) override;
    void onTargetTaken() override;
    CMessenger* getSelfIfActiveVisible() override;
    CMessenger* findActiveVisibleAncestor() override;
    using NativeControl::handleCommand;
    bool handleCommand(const CCommandMessage& message) override;
    bool handleKey(const CKeyboardMessage& message) override;

protected:
    // Subclasses take only the characters that make sense in them.
    virtual bool isKeyCharMessage(const CKeyboardMessage& message) const;
    virtual void editTextChanged();
    virtual void acceptEditText();
    // Of the box. Its list looks like all others.
    virtual OwnColors getOwnColors() const { return {}; }

private:
    class Edit;

    void makeParts();
    void measureItem(const CComboItem& item);
    // An item has come to the position (1) or has gone from there (-1).
    void itemsMoved(uint32_t position, int32_t by, Paint paint);
    void refreshDisplay(Paint paint);
    // Goes by the text, and tells of it with the code.
    void selectByText(uint32_t code);
    void closeList();
    void setPressed(bool isPressed);
    void setFocused(bool isFocused);
    CPoint getSizeFor(int32_t textWidth) const;

    Look m_look;
    std::vector<std::unique_ptr<CComboItem>> m_items;
    uint32_t m_selected = 0;
    uint32_t m_settled = 0;
    int32_t m_widestItem = 0;
    int32_t m_rowHeight = 0;
    // A child.
    CEditString* m_edit = nullptr;
    std::unique_ptr<CComboPopdown> m_popdown;
    bool m_isPressed = false;
    bool m_isFocused = false;
};

// Whether the keyboard goes to a text that can have several lines.
bool isTargetEditingText();

}
