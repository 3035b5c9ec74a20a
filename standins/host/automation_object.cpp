/*
 * Lets other programs read and set one bool through late-bound automation. AutomationOffer
 * registers a single EditorWindow as a class object, and CreateInstance hands out that same object
 * as IDispatch. A client then turns the property's name into an id with GetIDsOfNames and passes
 * the id to Invoke, which works directly on the caller's bool. That bool has to outlive the offer
 * and whatever references clients still hold.
 */
#include "standins/host/automation_object.h"

#include "standins/windows/com_servers.h"
#include "standins/windows/counted_object.h"
#include <string_view>

namespace host {

namespace {

constexpr DISPID kVisible = 1;

// Both the class and its one object.
class EditorWindow final : public CountedObject<IClassFactory, IDispatch>
{
public:
    explicit EditorWindow(bool& isVisible)
        : m_isVisible(isVisible)
    {
    }

    // IUnknown is answered through IDispatch, so that a client gets the same pointer for it each
    // time, as COM demands of an object's identity.
    HRESULT QueryInterface(const GUID& interface, void** object) override
    {
        *object = interface == IID_IClassFactory ? static_cast<IClassFactory*>(this)
            : interface == IID_IDispatch || interface == IID_IUnknown
            ? static_cast<void*>(static_cast<IDispatch*>(this))
            : nullptr;
        if (!*object)
            return E_NOINTERFACE;
        AddRef();
        return S_OK;
    }

    HRESULT CreateInstance(IUnknown*, const GUID& interface, void** object) override
    {
        return QueryInterface(interface, object);
    }
    HRESULT LockServer(BOOL) override { return S_OK; }

    HRESULT GetTypeInfoCount(UINT* count) override
    {
        *count = 0;
        return S_OK;
    }
    HRESULT GetTypeInfo(UINT, LCID, ITypeInfo**) override { return DISP_E_BADINDEX; }
    HRESULT GetIDsOfNames(const GUID&, WCHAR** names, UINT, LCID, DISPID* ids) override
    {
        const bool isKnown = std::u16string_view(names[0]) == u"Visible";
        ids[0] = isKnown ? kVisible : DISPID_UNKNOWN;
        return isKnown ? S_OK : DISP_E_UNKNOWNNAME;
    }
    HRESULT Invoke(DISPID id, const GUID&, LCID, WORD flags, DISPPARAMS* parameters, VARIANT* result,
        EXCEPINFO*, UINT*) override
    {
        if (id != kVisible)
            return DISP_E_MEMBERNOTFOUND;
        if (flags & DISPATCH_PROPERTYPUT) {
            m_isVisible = parameters->rgvarg[0].lVal != 0;
            return S_OK;
        }
        // Calls without the put flag are taken as a read. VARIANT_TRUE is -1, not 1.
        result->vt = VT_BOOL;
        result->boolVal = m_isVisible ? VARIANT_TRUE : VARIANT_FALSE;
        return S_OK;
    }

private:
    bool& m_isVisible;
};

}

AutomationOffer::AutomationOffer(bool& isVisible)
{
    auto* window = new EditorWindow(isVisible);
    CoRegisterClassObject(kAutomationClass, static_cast<IClassFactory*>(window), CLSCTX_LOCAL_SERVER,
        REGCLS_MULTIPLEUSE, &m_cookie);
    // The registration holds a reference of its own, so the one from new is given up here.
    window->Release();
}

AutomationOffer::~AutomationOffer()
{
    CoRevokeClassObject(m_cookie);
}

}
