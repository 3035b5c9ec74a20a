#pragma once

#include "toolkit/elements/windows/window_element.h"

namespace Vantix {

class UIWorkspace;

// A window that belongs to the host or to a workspace. Scripts read its geometry, title and state and add
// elements to it; they can't move, show, hide, close or center it.
class ProxyWindowElement : public WindowElement
{
public:
    static constexpr uint32_t kProxyID = 'M  8';

    // Null for a window of the host.
    explicit ProxyWindowElement(UIWorkspace* workspace);

    void* getAs(uint32_t number) const override;
    using WindowElement::getAs;
    const String& getClassName() const override { return m_className; }
    void invalidate() override;
    bool notify(VxCore::Broadcaster* sender, VxCore::Message& message) override;
    using WindowElement::notify;

    bool isTypeRegisteredAnywhere(const String& type) const override;
    // The host tells its own handlers.
    int notifyWithArgs(const String&, const BasicArray&, Variant&, Error*) override { return VxCore::kDone; }

    // The one that stands for the host's control, or a new one, whose widget the function makes. Null, and an
    // entry of the error, when that fails.
    using AttachWidget = std::unique_ptr<UIWidget> (*)(ProxyWindowElement& window, void* hostControl);
    static Ref<ProxyWindowElement> findOrMakeProxyWindow(
        UIWorkspace* workspace, void* hostControl, AttachWidget attach, Error* error);

private:
    UIWorkspace* m_workspace;
    String m_className;
    // It lives until the toolkit's exit, whatever references come and go.
    Ref<ProxyWindowElement> m_self;
};

}
