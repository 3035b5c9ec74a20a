#pragma once

#include "toolkit/elements/windows/proxy_window_element.h"
#include "toolkit/graphics/graphics_object.h"

namespace Vantix {

// The host's own window area, to which scripts add panels. What is in it belongs to a window element that
// stands for the host's window; a host derives a class that makes one.
class UIWorkspace : public NativeObject<UIWorkspace>
{
public:
    static constexpr uint32_t kInterfaceID = 'WsID';

    explicit UIWorkspace(const String& name);

    // Empty after the toolkit's exit.
    const String& getName() const { return m_name; }
    virtual VxCore::Rect getBounds() const;
    // Made when it is first asked for. Null while there can be none.
    ProxyWindowElement* getProxyWindow();

    // Without a window these two are error -36, and the other functions -33. The arguments are those of "add"
    // without the bounds.
    virtual LiveObject* addElement(const BasicArray& arguments);
    virtual void removeElement(const Variant& element);

    // Null when there is none.
    virtual LiveObject* findElementForName(const String& name);
    virtual LiveObject* findElementForControl(const void* frameworkControl);
    // Of that type, or of all types for the empty text.
    struct ElementStatus
    {
        LiveObject* element;
        String name;
        int status = 1;
    };
    virtual std::vector<ElementStatus> getStatusForElements(const String& type);

    // Empty for an object that is not in the workspace.
    virtual String getElementType(LiveObject& object);
    virtual String getElementTitle(LiveObject& object);
    virtual void setElementConfiguration(LiveObject& element, const String& configuration);
    // For a host that docks elements to each other.
    virtual std::pair<void*, void*> getDockingLocation(const String&, const String&) { return {}; }

protected:
    void cleanup() override;
    virtual Ref<ProxyWindowElement> createProxyWindow() { return nullptr; }
    virtual bool elementExists(const LiveObject& object);

private:
    ProxyWindowElement& requireProxyWindow(int code);
    String readText(LiveObject& object, uint32_t id);

    String m_name;
    Ref<ProxyWindowElement> m_proxyWindow;
};

}
