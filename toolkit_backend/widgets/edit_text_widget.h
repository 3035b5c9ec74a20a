#pragma once

#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Vantix {

class CVNEditString;

// A field. The script hears "onChanging" for each change of the text, and "onChange" once when the user is
// done with it: when the field is left, or at Return.
class ZalmoEditTextWidget : public ZalmoWidget
{
public:
    explicit ZalmoEditTextWidget(ElementBase& element);

    void fontChanged(const Zalmo::CFont& font) override;
    Size getMinimumSize() const override;
    Size getPreferredSize() const override;
    String getText() override;
    void setText(const String& text) override;
    void setTextJustify(const String& justify) override;
    TextRange getTextSelection() const override;
    void setTextSelection(TextRange range) override;
    void doNotifyWithDetails(const String& event, const BasicArray& details) override;

    bool handleValue(const Zalmo::CValueMessage& message) override;
    // True when the script has used it; it then presses no button.
    bool returnPressed();

private:
    CVNEditString& field() const;
    bool tellChange();

    // "onChange" has not been told yet.
    bool m_isChangePending = false;
};

}
