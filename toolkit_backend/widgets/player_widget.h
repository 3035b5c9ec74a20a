#pragma once

#include "toolkit/peers/control_interfaces.h"
#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Vantix {

// There is no player, and a text in its place says so. Scripts can use it all the same.
class ZalmoMoviraPlayerWidget : public ZalmoWidget, public UIWidgetMoviraPlayerInterface
{
public:
    explicit ZalmoMoviraPlayerWidget(ElementBase& element);

    void* getInterface(UIWidgetInterfaceID id) const override;

    // The text looks the same in every state.
    bool getActive() const override { return m_isActive; }
    void setActive(bool isActive) override { m_isActive = isActive; }
    bool getEnabled() const override { return m_isEnabled; }
    void setEnabled(bool isEnabled) override { m_isEnabled = isEnabled; }
    String getTitle() override { return {}; }
    void setTitle(const String&) override { }

    void loadMovie(const String&) override { }
    String invokeFunction(const String&) override { return {}; }

private:
    bool m_isActive = true;
    bool m_isEnabled = true;
};

}
