#include "plugin/com/com_server.h"

#include "exposure/live_ref.h"
#include "framework/core/com_object.h"
#include "framework/core/com_pointer.h"
#include "framework/core/process/environment.h"
#include "objectmodel/application/application.h"
#include "plugin/com/class_registry.h"
#include "plugin/com/com_dispatcher.h"
#include "plugin/com/com_ids.h"
#include "plugin/script_lx.h"
#include "standins/windows/com_servers.h"
#include "standins/windows/modules.h"
#include "standins/windows/type_library.h"

namespace Plexa {

using VxCore::LiveObject;
using VxCore::String;

namespace {

// Makes objects of one class; there is one Application, and all callers get that.
class ComClassFactory final : public Zalmo::ComObject<IClassFactory, IID_IClassFactory>
{
public:
    explicit ComClassFactory(FourCharID classCode)
        : m_classCode(classCode)
    {
    }

    HRESULT CreateInstance(IUnknown* outer, const GUID& interface, void** object) override
    {
        if (!object)
            return E_POINTER;
        *object = nullptr;
        if (outer)
            return CLASS_E_NOAGGREGATION;
        // The Application can be had at any time.
        if (m_classCode != CLxApplication::classID && CScriptLx::isHostModal())
            return RPC_E_SERVERCALL_RETRYLATER;
        try {
            const auto made = make();
            if (!made)
                return E_FAIL;
            IDispatch* const dispatcher = getDispatcherFor(*made);
            const HRESULT result = dispatcher->QueryInterface(interface, object);
            dispatcher->Release();
            return result;
        } catch (...) {
            // Nothing is thrown into other programs.
            return E_FAIL;
        }
    }
    HRESULT LockServer(BOOL) override { return S_OK; }

private:
    VxCore::Ref<LiveObject> make() const
    {
        if (m_classCode == CLxApplication::classID)
            return getApplicationObject();
        return VxCore::Ref<LiveObject>::adopt(LiveObject::create(m_classCode, kCom));
    }

    FourCharID m_classCode;
};

struct Registration
{
    std::vector<DWORD> classes;
    DWORD application = 0;
};
std::unique_ptr<Registration> registration;

// The running Application, for those who do not start one.
DWORD registerApplication()
{
    IDispatch* const application = getDispatcherFor(*getApplicationObject());
    DWORD cookie = 0;
    RegisterActiveObject(
        application, getComClassGuids(CLxApplication::classID).classID, ACTIVEOBJECT_STRONG, &cookie);
    application->Release();
    return cookie;
}

}

bool initializeCom()
{
    if (registration)
        return true;
    registration = std::make_unique<Registration>();
    bool isDone = true;
    for (const FourCharID classCode : getComClassTable()) {
        DWORD cookie = 0;
        const auto factory = Zalmo::ComPointer<IClassFactory>::adopt(new ComClassFactory(classCode));
        const HRESULT result = CoRegisterClassObject(getComClassGuids(classCode).classID, factory.get(),
            CLSCTX_LOCAL_SERVER, REGCLS_MULTIPLEUSE | REGCLS_SUSPENDED, &cookie);
        isDone = SUCCEEDED(result) && isDone;
        if (SUCCEEDED(result))
            registration->classes.push_back(cookie);
    }
    registration->application = registerApplication();
    return SUCCEEDED(CoResumeClassObjects()) && isDone;
}

void terminateCom()
{
    const auto ended = std::exchange(registration, nullptr);
    if (!ended)
        return;
    CoSuspendClassObjects();
    if (ended->application)
        RevokeActiveObject(ended->application, nullptr);
    for (const DWORD cookie : ended->classes)
        CoRevokeClassObject(cookie);
    disconnectAll();
}

// The registry.

namespace {

String pathOf(HMODULE module)
{
    WCHAR path[1024] = {};
    return String(std::u16string_view(path, GetModuleFileNameW(module, path, std::size(path))));
}

String textOf(const GUID& id)
{
    WCHAR text[kGuidTextSize];
    StringFromGUID2(id, text, kGuidTextSize);
    return text;
}

}

void registerComServer()
{
    const String plugin = pathOf(Zalmo::getInstanceHandle());
    const String library = "TypeLib\\" + textOf(kTypeLibraryID) + "\\1.0\\";
    // The last thing that is written: when it is there, so is the rest.
    const String folder = plugin.view().substr(0, plugin.view().rfind(u'\\'));
    if (plugin.isEmpty()
        || (readDefault(library + "HELPDIR") == folder && readDefault(library + "0\\win32") == plugin))
        return;

    const String program = "\"" + pathOf(nullptr) + "\" /Automation";
    for (const FourCharID classCode : getComClassTable())
        writeDefault("CLSID\\" + textOf(getComClassGuids(classCode).classID) + "\\LocalServer32", program);
    ITypeLib* types = nullptr;
    if (!SUCCEEDED(LoadTypeLib(plugin.data(), &types)))
        return;
    RegisterTypeLib(types, plugin.data(), nullptr);
    types->Release();
    writeDefault(library + "0\\win32", plugin);
    writeDefault(library + "HELPDIR", folder);
}

}
