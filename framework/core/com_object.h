#pragma once

#include "standins/windows/com.h"

namespace Zalmo {

// Base of the objects of ours that other programs hold: they are counted, and known by one interface. A new
// one has one reference, which is its maker's.
template <class Interface, const GUID& interfaceID> class ComObject : public Interface
{
public:
    ComObject(const ComObject&) = delete;
    ComObject& operator=(const ComObject&) = delete;

    HRESULT QueryInterface(const GUID& interface, void** object) override
    {
        if (!object)
            return E_POINTER;
        *object =
            interface == IID_IUnknown || interface == interfaceID ? static_cast<Interface*>(this) : nullptr;
        if (!*object)
            return E_NOINTERFACE;
        AddRef();
        return S_OK;
    }
    ULONG AddRef() override { return ++m_references; }
    ULONG Release() override
    {
        const ULONG left = --m_references;
        if (left == 0)
            delete this;
        return left;
    }

protected:
    ComObject() = default;
    virtual ~ComObject() = default;

private:
    ULONG m_references = 1;
};

}
