#pragma once

#include "framework/controls/lists/combo_item.h"
#include "framework/controls/system_control.h"

namespace Zalmo {

class CRadioPopup;

// For an item that draws itself in another way than all do.
class CRadioPopupItem
{
public:
    using Content = CComboItem::Content;

    explicit CRadioPopupItem(Content content) { setContent(std::move(content)); }
    virtual ~CRadioPopupItem() = default;
    CRadioPopupItem(const CRadioPopupItem&) = delete;
    CRadioPopupItem& operator=(const CRadioPopupItem&) = delete;

    const Content& getContent() const { return m_content; }
    void setContent(Content content);

    // In the closed field, or in a row of the list.
    virtual void draw(const CRadioPopup& popup, const CComboItem::Place& place) const;

private:
    Content m_content;
};

// One of many in a list of the system that drops down. The pane keeps the items and draws them; the system's
// control opens the list and follows the mouse and the keys in it.
//
// The value is the number of the chosen item, from 1 on; 0 is none. What the user changes is told as a
// CValMsg<uint32_t>, after the list has closed.
class CRadioPopup : public CSystemControl
{
public:
    using Item = CRadioPopupItem::Content;
    struct Look
    {
        // RadioOption bits.
        uint32_t options = kRadio_NoOptions;
        // In the open list; less than 1 is the usual number.
        int32_t visibleItems = 0;
    };

    CRadioPopup(CView& parent, const ViewParameters& parameters, const CFont& font)
        : CRadioPopup(parent, parameters, font, Look())
    {
    }
    CRadioPopup(CView& parent, const ViewParameters& parameters, const CFont& font, const Look& look);
    CRadioPopup(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    uint32_t getValue() const { return m_value; }
    // Sends no message.
    void setValue(uint32_t value, Paint paint);

    uint32_t getItemCount() const { return static_cast<uint32_t>(m_items.size()); }
    // Null when there is no such item.
    const Item* getItem(uint32_t value) const;
    const Item* getSelectedItem() const { return getItem(m_value); }
    void setItem(uint32_t value, Item item, Paint paint);
    // The chosen item stays chosen, whatever its number is then. Titles are localized.
    void insertItem(uint32_t value, Item item, Paint paint)
    {
        insertItem(value, std::make_unique<CRadioPopupItem>(std::move(item)), paint);
    }
    void insertItem(uint32_t value, std::unique_ptr<CRadioPopupItem> item, Paint paint);
    void appendItem(Item item, Paint paint) { insertItem(getItemCount() + 1, std::move(item), paint); }
    void removeItem(uint32_t value, Paint paint);
    void removeAllItems(Paint paint);
    void setDropdownWidth(int32_t width);
    bool isDroppedDown() const;

    CPoint getMinimumSize() const override;
    void draw(const CPaintRecord& record) override;
    LRESULT handleDrawItem(const DRAWITEMSTRUCT& item) override;
    bool handleCommand(WORD notification) override;

protected:
    virtual void valueChanged(uint32_t before);
    LRESULT handleNativeMessage(const CNativeMessage& message) override;
    LRESULT handleKeyMessage(const CNativeMessage& message) override;

private:
    void createList();
    LRESULT send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const;
    CRadioPopupItem* findItem(uint32_t value) const;
    bool isSelectable(uint32_t value) const;
    uint32_t getHighlighted() const;
    void highlight(uint32_t value, Paint paint);
    uint32_t findSelectable(uint32_t value, uint32_t from) const;
    void choose(uint32_t value);
    void keepListOnMonitor(HWND list) const;
    CBrush drawField(CSystemPort& port, const CRect& rect, bool isFocused) const;

    Look m_look;
    std::vector<std::unique_ptr<CRadioPopupItem>> m_items;
    uint32_t m_value = 0;
    // While the list is open: the value that it had before, and the last item that could be chosen.
    uint32_t m_valueBefore = 0;
    uint32_t m_highlighted = 0;
    bool m_isCancelled = false;
    bool m_wasOpenAtKeyDown = false;
};

}
