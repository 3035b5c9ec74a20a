#pragma once

#include "framework/controls/frames/frame_insert.h"
#include "framework/controls/text/static_text.h"
#include "toolkit/elements/panel_element.h"
#include "toolkit_backend/widgets/group_widget.h"

namespace Vantix {

// A frame with a title on its upper edge. What is in the panel lies in a pane of its own, which begins in the
// middle of the title.
class ZalmoPanelCtrl : public WidgetControl<ChildrenPane>
{
public:
    ZalmoPanelCtrl(ZalmoWidget& widget, Zalmo::CView& parent, const Zalmo::ViewParameters& parameters,
        uint32_t frameStyle, const Zalmo::CFont& font);

    // Without a width or a height it is a line.
    void setBounds(Zalmo::CRect bounds);
    // What the frame takes, with a title or without one.
    Size getFrameAllowance(bool hasTitle) const;

    const Zalmo::CStr& getTitle() const { return m_title; }
    void setTitle(const Zalmo::CStr& title);
    int32_t getTitleWidth() const;
    void setFont(const Zalmo::CFont& font);

    // Depends on the bounds and the title.
    void placeContent(bool beginsAtCorner);
    Zalmo::CPane& getContentPane() const { return m_content; }

private:
    int32_t measureTitleHeight() const;
    void placeTitle();

    Zalmo::CStr m_title;
    Zalmo::CFont m_font;
    Zalmo::CPoint m_frameWidth;
    int32_t m_titleHeight;
    // Children.
    Zalmo::CFrameInsert& m_titleInsert;
    Zalmo::CStaticText& m_titleText;
    ChildrenPane& m_content;
};

class ZalmoPanelWidget : public ZalmoWidget
{
public:
    explicit ZalmoPanelWidget(ElementBase& element);

    // Of a panel element: a page where it is in a tabbed panel, or whatever its type says.
    static std::unique_ptr<UIWidget> make(ElementBase& element, int);

    Zalmo::CView* getContentView() const override;
    void fontChanged(const Zalmo::CFont& font) override;

    Size getMinimumSize() const override;
    Size getPreferredSize() const override;
    Size getFrameSize(Size content) override;
    void setBounds(const VxCore::Rect& bounds) override;

    String getText() override;
    void setText(const String& text) override;
    // The title has its place.
    String getTextJustify() override { return {}; }
    void setTextJustify(const String&) override { }

private:
    void placeContent() { panel().placeContent(element().usesPanelCoordinates()); }

    ZalmoPanelCtrl& panel() const { return controlAs<ZalmoPanelCtrl>(); }
    PanelElement& element() const { return static_cast<PanelElement&>(getElement()); }
};

}
