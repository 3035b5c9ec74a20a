#pragma once

#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Vantix {

class CVNIconButton;

// A button with a picture. With the creation property "toggle" each click turns it on or off.
class ZalmoIconButtonWidget : public ZalmoWidget
{
public:
    explicit ZalmoIconButtonWidget(ElementBase& element);

    Size getMinimumSize() const override;
    void setImage(const UIImage& image) override;
    bool getState() const override;
    void setState(bool isOn) override;

    bool handleCommand(const Zalmo::CCommandMessage& message) override;

private:
    CVNIconButton& button() const;

    const bool m_isToggle;
};

}
