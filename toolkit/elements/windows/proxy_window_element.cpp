/*
 * Gives a control of the host an element that scripts can reach. findOrMakeProxyWindow looks for
 * one among the children of the Window prototype, and otherwise makes one, attaches a widget and
 * lets it hold a reference to itself, which invalidate() drops. The constructor settles which
 * properties are read-only, hidden or supplied by the widget.
 */
#include "toolkit/elements/windows/proxy_window_element.h"

#include "toolkit/elements/windows/workspace.h"
#include "toolkit/peers/ui_widget.h"

namespace Vantix {

namespace {

constexpr uint32_t kReadOnly[] = { 'actv', 'bnds', 'cncl', 'dflt', 'enbl', 'fbnd', 'floc', 'fsiz', 'htip',
    'locn', 'mxmz', 'mnmz', 'mxsz', 'mnsz', 'psiz', 'size', 'text', 'titl', 'vsbl' };
constexpr uint32_t kHidden[] = { 'cntr', 'clos', 'hide', 'laot', 'show', 'updt' };
// Each of these is in kReadOnly too: the widget supplies the value, and scripts can't write it.
constexpr uint32_t kFromWidget[] = { 'actv', 'enbl', 'floc', 'fsiz', 'locn', 'mxmz', 'mnmz', 'size', 'text',
    'vsbl' };

}

ProxyWindowElement::ProxyWindowElement(UIWorkspace* workspace)
    : WindowElement("application")
    , m_workspace(workspace)
    , m_className(workspace ? "Workspace" : "Window")
{
    if (workspace) {
        // m_workspace is a plain pointer, so the deletion has to be heard: notify() then nulls it,
        // and getAs() gives no dangling workspace.
        workspace->getBroadcaster().addListener(*this, VxCore::kObjectDeleted);
        storePropertyValue(kVnProperty_Name, workspace->getName(), From::Widget);
    }
    const auto properties = newObject<LiveObject>("CreationProperties");
    properties->createProperty("_proxyWindow_", true,
        VxCore::kJavaScriptNames | VxCore::kReadWriteProperty | VxCore::kNotEnumerated);
    writeProperty(kVnProperty_CreationProps, properties);

    setReadOnlyProperties(kReadOnly);
    setHiddenProperties(kHidden);
    markPropertiesFromWidget(kFromWidget);
}

void* ProxyWindowElement::getAs(uint32_t number) const
{
    if (number == UIWorkspace::kInterfaceID)
        return m_workspace;
    return number == kProxyID ? const_cast<ProxyWindowElement*>(this) : WindowElement::getAs(number);
}

void ProxyWindowElement::invalidate()
{
    // Held until the end of the scope: this may be the last reference, and the base still needs a
    // living object.
    const Ref<ProxyWindowElement> self = std::exchange(m_self, nullptr);
    WindowElement::invalidate();
}

bool ProxyWindowElement::notify(VxCore::Broadcaster* sender, VxCore::Message& message)
{
    if (message.code == VxCore::kObjectDeleted)
        m_workspace = nullptr;
    return LiveObject::notify(sender, message);
}

bool ProxyWindowElement::isTypeRegisteredAnywhere(const String& type) const
{
    return isTypeRegistered(type, getClassName());
}

Ref<ProxyWindowElement> ProxyWindowElement::findOrMakeProxyWindow(
    UIWorkspace* workspace, void* hostControl, AttachWidget attach, Error* error)
{
    Ref<ProxyWindowElement> window;
    answerCode(error, [&] {
        ElementBase* prototype = ElementRegistry::get().find(kClass.name);
        if (!hostControl || !prototype)
            throw RuntimeError(VxCore::kInternalError);
        // Asking for kProxyID first is what makes the static_cast valid, as other kinds of windows
        // can be children here too.
        for (ElementBase* each : prototype->getChildren())
            if (each->getAs(kProxyID) && each->getAs(kFrameworkControlID) == hostControl)
                window = static_cast<ProxyWindowElement*>(each);
        if (window)
            return;

        const auto made = newObject<ProxyWindowElement>(workspace);
        std::unique_ptr<UIWidget> widget = attach(*made, hostControl);
        if (!widget)
            throw RuntimeError(VxCore::kInternalError);
        made->setWidget(std::move(widget));
        made->markUnsetPropertiesFromWidget();
        // Set only once the widget is attached, so that a failure before it leaves no element that
        // keeps itself alive.
        made->m_self = made;
        window = made;
    });
    return window;
}

}
