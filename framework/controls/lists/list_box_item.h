#pragma once

#include "framework/controls/lists/cell_sheet_item.h"
#include "framework/core/text/string.h"
#include "framework/drawing/picture.h"

namespace Zalmo {

class CListBox;

struct ListBoxRow
{
    enum Flag : uint32_t {
        kNormal = 0,
        kDisabled = 1,
        // A line between other rows. It is disabled, too.
        kSeparator = 2,
    };

    // Localized.
    CStr title = {};
    // An empty one is none.
    CPicture picture = {};
    uint32_t flags = kNormal;
    // Free before the picture.
    int32_t indent = 0;
    // How much room the picture has; less than 1 is what it needs.
    int32_t iconWidth = 0;
    // For the code that makes the row.
    uint64_t value = 0;
};

// A row of a list box: a title with a picture before it.
class CListBoxItem : public CCellSheetItem
{
public:
    CListBoxItem(CListBox& list, ListBoxRow row);

    const CStr& getTitle() const { return m_row.title; }
    const CPicture& getPicture() const { return m_row.picture; }
    int32_t getIconWidth() const { return m_row.iconWidth < 1 ? m_row.picture.getSize().x : m_row.iconWidth; }
    uint64_t getValue() const { return m_row.value; }
    bool isSeparator() const { return m_row.flags & ListBoxRow::kSeparator; }
    bool isEnabled() const { return !(m_row.flags & ListBoxRow::kDisabled); }

    void setTitle(const CStr& title, Paint paint);
    void setPicture(const CPicture& picture, Paint paint);
    void clearPicture(Paint paint) { setPicture({}, paint); }
    void setIconWidth(int32_t width, Paint paint);
    void setIndent(int32_t indent, Paint paint);
    // Draws nothing, and answers what it was before.
    bool setEnabled(bool isEnabled);

    // What the list goes by: the width of the row, and the height of its picture.
    CPoint getExtent() { return { getSize().x, m_row.picture.getSize().y }; }
    void draw(const CellPaint& cell) override;

protected:
    CPoint measureSize(CPoint available) override;

private:
    CListBox& getList() const;
    bool hasPicture() const { return !m_row.picture.getNormalImage().isEmpty(); }
    template <class Value> void change(Value& member, Value value, Paint paint);

    ListBoxRow m_row;
};

}
