#pragma once

#include "standins/windows/automation.h"

// What programs can know of another program's objects before they use them. A library here is the resource
// "TYPELIB" 1 of a module, a text with a line for each thing:
//
//     library {id} 1.0 Name
//     interface {id} Document
//     member 1148150607 read double Height
//     help the height of the document
//     parameter LxDirection Direction
//     option boolean Merge = false
//     enum LxDirection
//     value 1 lxHorizontal
struct ITypeLib : IUnknown
{
    virtual UINT GetTypeInfoCount() = 0;
    virtual HRESULT GetTypeInfoOfGuid(const GUID& interface, ITypeInfo** information) = 0;

protected:
    ~ITypeLib() = default;
};

// From the module with that path.
STANDIN_API HRESULT LoadTypeLib(const WCHAR* path, ITypeLib** library);
// Makes it known to other programs by its id.
STANDIN_API HRESULT RegisterTypeLib(ITypeLib* library, const WCHAR* path, const WCHAR* helpFolder);
STANDIN_API HRESULT LoadRegTypeLib(const GUID& id, WORD major, WORD minor, LCID locale, ITypeLib** library);
