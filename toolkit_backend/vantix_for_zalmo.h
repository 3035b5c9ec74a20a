#pragma once

#include "toolkit/elements/vantix_base.h"

namespace Zalmo {

class CExecutable;
class CPane;
class CWindow;

}

namespace Vantix {

class ZalmoEventDispatcher;
class ZalmoResourceNameService;
class ZalmoVantixFactory;

// The toolkit object over the framework. It owns what all widgets share.
class VantixForZalmo : public VantixBase
{
public:
    // With what the toolkit calls methods of the scripts' own objects.
    explicit VantixForZalmo(InvokeScriptObjectMethod invoke);
    ~VantixForZalmo() override;

    // Null without one; the widgets can rely on it.
    static VantixForZalmo* instance();
    static VantixForZalmo& get() { return *instance(); }

    // These answer codes. The host is the parent of the toolkit's windows.
    int init(Zalmo::CExecutable& host);
    // For a host that wants its messages to be passed on, and no elements.
    int initDispatcherOnly(Zalmo::CExecutable& host);
    int exit(Error* error);
    bool isInitialized() const override { return m_isReady; }
    // The framework's host has no menus for scripts: always error -36.
    int allowMenuAccess(const String&, Error* error) override;

    // What the toolkit object was made with.
    InvokeScriptObjectMethod getInvokeRecord() const { return m_invoke; }
    ZalmoEventDispatcher* getEventDispatcher() const { return m_dispatcher.get(); }
    ZalmoResourceNameService* getResourceNameService() const { return m_resourceNames.get(); }

    // An element for a window that the host has already; null when there can be none.
    Ref<LiveObject> createWindowForHost(const String& type, Zalmo::CWindow& window);
    // There is no way to put elements into a pane of the host: always null.
    Ref<LiveObject> createGroupInHostPane(LiveObject&, Zalmo::CPane&, const String&) { return nullptr; }

private:
    void start(Zalmo::CExecutable& host);
    void startDispatcher(Zalmo::CExecutable& host);
    void endServices();

    InvokeScriptObjectMethod m_invoke;
    bool m_isReady = false;
    std::unique_ptr<ZalmoEventDispatcher> m_dispatcher;
    std::unique_ptr<ZalmoResourceNameService> m_resourceNames;
    std::unique_ptr<ZalmoVantixFactory> m_factory;
};

}
