#pragma once

#include "framework/controls/scrolling/scroll_pane.h"

namespace Zalmo {

class CEditString;
class CFont;
class CMenu;
class CMenuMessage;

// A scroll pane that holds items, as lists do. It can open a field over one of them to edit its text in
// place.
class CSheet : public CScrollPane
{
public:
    CSheet(CView& parent, const ViewParameters& parameters);
    CSheet(CView& parent, const CBuildContext& context);
    CSheet(CView& parent, const CBuildContext& context, const ViewParameters& parameters);
    ~CSheet() override;
    void dispose() override;
    // With what sheets have by default: they scroll, and grow with their parent.
    static ViewParameters readSheetParameters(
        const CBuildContext& context, CView& parent, uint32_t binding = kDefaultBinding);

    // Not owned.
    CMenu* getContextMenu() const { return m_contextMenu; }
    void setContextMenu(CMenu* menu) { m_contextMenu = menu; }

    // The field, while a text is being edited.
    CEditString* getActiveEditField() const;
    bool isEditingItem() const { return getActiveEditField(); }
    enum class TakeFocus : bool { No, Yes };
    // Null when the sheet makes none.
    CEditString* beginEdit(
        const CRect& rect, const CFont& font, const CStr& text, TextAlignment alignment, TakeFocus takeFocus);
    virtual void endEdit();
    virtual CEditString* createEditField(const CRect& rect, const CFont& font, TextAlignment alignment);

    // Before the sheet looks at a message itself; true takes it.
    virtual bool handleSheetMenu(const CMenuMessage& message) { return false; }
    virtual bool handleSheetCommand(const CCommandMessage& message) { return false; }
    virtual bool handleSheetValue(const CValueMessage& message) { return false; }
    // Enter ends the editing.
    virtual bool handleSheetKey(const CKeyboardMessage& message);

    void frameChanged(const CRect& delta) override;
    void scrolledBy(int32_t dx, int32_t dy) override;
    void onDeactivate() override;
    void onLeaveTargetChain() override;

private:
    static constexpr uint32_t kDefaultBinding =
        kBind_Sizeable | kBind_Scrollable | kBind_LimitLeft | kBind_LimitTop;

    CMenu* m_contextMenu = nullptr;
    AliveGuard<CEditString> m_editField;
};

}
