#pragma once

#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Vantix {

// A label, or a text that scrolls in a field that cannot be changed.
class ZalmoStaticTextWidget : public ZalmoWidget
{
public:
    explicit ZalmoStaticTextWidget(ElementBase& element);

    void fontChanged(const Zalmo::CFont& font) override;
    Size getPreferredSize() const override;
    String getText() override;
    void setText(const String& text) override;
    void setTextJustify(const String& justify) override;

private:
    bool isScrolling() const { return getElement().has(kIsScrollingText); }
    Zalmo::CPane* makeLabel();
    Zalmo::CPane* makeField();
};

}
