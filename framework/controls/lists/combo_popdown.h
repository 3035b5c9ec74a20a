#pragma once

#include "framework/controls/lists/cell_sheet.h"
#include "framework/core/messages/message.h"
#include "framework/views/popup.h"

namespace Zalmo {

class CComboBox;
class CComboSheet;
class CScroller;

// The list of a combo box while it is open. One presses on the box, drags to a row and releases; or one
// clicks, and the list stays open for another click or for the keyboard.
//
// What is highlighted is selected in the box at once. A list that closes without a choice puts the selection
// back.
class CComboPopdown : public CPopup
{
public:
    explicit CComboPopdown(CComboBox& combo);
    ~CComboPopdown() override;
    void dispose() override;

    // With its corner at the point, and goes on with the press; both are on the screen.
    void openFor(const CMouseEvent& press, CPoint corner);
    // Those of the box, while the list is open or not.
    void itemsChanged();

    void createContents() override;
    void destroyContents() override;
    CView* getTrackedView(const CMouseEvent& event) override;
    CPoint getPopupSize() override;
    void onStopHook() override;

private:
    CComboBox& m_combo;
    CScroller* m_scroller = nullptr;
    CComboSheet* m_sheet = nullptr;
};

// The rows of the list: one for each item of the box.
class CComboSheet : public CCellSheet
{
public:
    CComboSheet(CComboBox& combo, CComboPopdown& popdown, CView& parent, const CRect& frame);

    void itemsChanged();

    void initialize() override;
    int32_t getSourceCount() override;
    void drawCell(const CellPaint& cell) override;
    // Dragging scrolls the list only after the pointer has been in it.
    bool isOutside(CDoublePoint point) const override;
    void primaryMouseDown(const CMouseEvent& event) override;
    bool primaryMultiClick(const CMouseEvent&, uint32_t) override { return false; }
    bool trackBegin(CTracker& tracker) override;
    bool trackMove(CTracker& tracker, bool hasMoved, bool haveModifiersChanged) override;
    bool trackKey(CTracker& tracker, const CKeyboardMessage& message) override;
    void trackEnd(CTracker& tracker, bool isCancelled) override;
    bool handleKey(const CKeyboardMessage& message) override;

private:
    // Each answers whether the sheet is still there.
    enum class Show : bool { AsItIs, Row };
    bool highlight(uint32_t position, Show show);
    bool hoverAt(const CPointerEvent& event);
    void choose();
    void cancel();

    CComboBox& m_combo;
    CComboPopdown& m_popdown;
    // Position of the item that is highlighted while the pointer is over none.
    uint32_t m_fallback;
    // By the press that goes on.
    bool m_isPressedHere = false;
    bool m_hasEntered = false;
};

}
