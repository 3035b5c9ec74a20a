#include "objectmodel/application/host_window.h"

#include "hostactions/errors.h"
#include "standins/host/automation_object.h"
#include "standins/windows/com_servers.h"
#include <memory>

namespace {

constexpr LCID kSystemLanguage = 2048;

struct Releaser
{
    void operator()(IUnknown* object) const { object->Release(); }
};

std::unique_ptr<IDispatch, Releaser> hostAutomationObject()
{
    void* object = nullptr;
    if (!SUCCEEDED(
            CoCreateInstance(host::kAutomationClass, nullptr, CLSCTX_LOCAL_SERVER, IID_IDispatch, &object)))
        Plexa::throwError(Fault::Internal);
    return std::unique_ptr<IDispatch, Releaser>(static_cast<IDispatch*>(object));
}

void access(WORD flags, DISPPARAMS parameters, VARIANT* result)
{
    const auto host = hostAutomationObject();
    WCHAR name[] = u"Visible";
    WCHAR* names[] = { name };
    DISPID id = DISPID_UNKNOWN;
    if (!SUCCEEDED(host->GetIDsOfNames(IID_NULL, names, 1, kSystemLanguage, &id))
        || !SUCCEEDED(
            host->Invoke(id, IID_NULL, kSystemLanguage, flags, &parameters, result, nullptr, nullptr)))
        Plexa::throwError(Fault::Internal);
}

}

bool isHostWindowVisible()
{
    VARIANT value;
    access(DISPATCH_PROPERTYGET, {}, &value);
    return value.vt == VT_BOOL ? value.boolVal != VARIANT_FALSE : value.lVal != 0;
}

void setHostWindowVisible(bool isVisible)
{
    VARIANT value;
    value.vt = VT_I4;
    value.lVal = isVisible;
    DISPID put = DISPID_PROPERTYPUT;
    access(DISPATCH_PROPERTYPUT, { &value, &put, 1, 1 }, nullptr);
}
