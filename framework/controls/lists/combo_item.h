#pragma once

#include "framework/core/text/string.h"
#include "framework/drawing/picture.h"
#include "framework/platform/brush.h"
#include "framework/views/view.h"

namespace Zalmo {

class CComboBox;
class CSystemPort;

// A choice of a combo box, or a line between two. The box owns its items, and hears of what changes in them.
class CComboItem
{
public:
    struct Content
    {
        // Localized.
        CStr title;
        CPicture picture = {};
        bool isEnabled = true;
        bool isSeparator = false;
        // These two in the list only: how far the row begins from the left, and how much room the picture
        // has; less than 1 is as wide as the picture.
        int32_t indent = 0;
        int32_t pictureWidth = 0;
        // Whatever the caller wants to have there.
        uint64_t data = 0;

        // Brings it into the form that is kept.
        void settle();
    };

    CComboItem(CComboBox& owner, Content content);
    virtual ~CComboItem() = default;
    CComboItem(const CComboItem&) = delete;
    CComboItem& operator=(const CComboItem&) = delete;

    CStr getText() const { return m_content.title; }
    const CPicture& getPicture() const { return m_content.picture; }
    bool isEnabled() const { return m_content.isEnabled; }
    bool isSeparator() const { return m_content.isSeparator; }
    bool isSelectable() const { return isEnabled() && !isSeparator(); }
    uint64_t getData() const { return m_content.data; }
    void setTitle(const CStr& title, Paint paint = Paint::Later);
    void setEnabled(bool isEnabled, Paint paint = Paint::Later);
    void setPicture(const CPicture& picture, Paint paint = Paint::Later);
    void setPictureWidth(int32_t width, Paint paint = Paint::Later);
    void setIndent(int32_t indent, Paint paint = Paint::Later);
    void setData(uint64_t data) { m_content.data = data; }

    // In the box, or in a row of its list.
    int32_t getWidth(CSystemPort& port, const CFont& font) const;
    struct Place
    {
        CSystemPort& port;
        CRect rect;
        const CBrush& background;
        // The list; null in the box.
        const CView* list = nullptr;
        bool isHighlighted = false;
        bool isHovered = false;
        // In the box, too.
        bool showsPicture = false;
        // In place of the theme's.
        std::optional<CColor> textColor = {};
    };
    virtual void draw(const Place& place) const { drawContent(m_content, place, getOwner(), getFont()); }
    // Behind the rows of an open list: white, but not where all around it is dark.
    static CBrush listBackground();
    // For lists that show such items without a combo box.
    static void drawContent(
        const Content& content, const Place& place, const CView& owner, const CFont& ownerFont);

private:
    const CView& getOwner() const;
    const CFont& getFont() const;
    void changed(Paint paint);

    CComboBox& m_owner;
    Content m_content;
};

}
