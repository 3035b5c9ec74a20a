/*
 * Plays the other side of OLE drag and drop and of class registration for tests. Object supplies
 * the IUnknown part, and the classes built on it stand for a drop target, a drop source, a data
 * object and a class factory. They record what they are told or give back what the test has set,
 * mostly through public fields. Two helpers move bytes into and out of global memory. Whatever an
 * object refers to must outlive it.
 */
#pragma once

#include "standins/windows/com_servers.h"
#include "standins/windows/drag_drop.h"
#include "standins/windows/memory.h"
#include "standins/windows/window_messages.h"
#include <cstring>
#include <functional>
#include <string>
#include <vector>

// Another program that takes part in a drag, as a test plays it. Its objects stand on the stack: when all
// others are released, one reference is left.
namespace ForeignProgram {

template <class Interface, const GUID& interfaceID> class Object : public Interface
{
public:
    HRESULT QueryInterface(const GUID& interface, void** object) override
    {
        const bool isKnown = interface == IID_IUnknown || interface == interfaceID;
        *object = isKnown ? this : nullptr;
        // A successful query hands out a reference that the caller must release; a failed one
        // leaves the count alone.
        references += isKnown;
        return isKnown ? S_OK : E_NOINTERFACE;
    }
    ULONG AddRef() override { return ++references; }
    // Nothing is deleted at zero, since the object belongs to its scope. A test can compare the
    // count with 1 to find a leaked or surplus reference.
    ULONG Release() override { return --references; }

    ULONG references = 1;
};

inline HGLOBAL globalCopy(const void* data, std::size_t size)
{
    // Movable memory is known by a handle, which has to be locked to get an address. The caller
    // owns the result.
    HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, size);
    std::memcpy(GlobalLock(memory), data, size);
    GlobalUnlock(memory);
    return memory;
}

inline std::string textIn(const STGMEDIUM& medium)
{
    if (medium.tymed != TYMED_HGLOBAL || !medium.hGlobal)
        return {};
    // Takes the whole block, so a closing zero or any padding counted by GlobalSize is part of the
    // text. The medium still belongs to the caller.
    const std::string text(static_cast<const char*>(GlobalLock(medium.hGlobal)), GlobalSize(medium.hGlobal));
    GlobalUnlock(medium.hGlobal);
    return text;
}

// Writes down what is dragged over its window: "enter 2" with the effects that the source allows.
class Target : public Object<IDropTarget, IID_IDropTarget>
{
public:
    Target(std::string name, std::vector<std::string>& log, DWORD answer)
        : answer(answer)
        , m_name(std::move(name))
        , m_log(log)
    {
    }

    HRESULT DragEnter(IDataObject*, DWORD, POINTL, DWORD* effect) override { return note("enter", *effect); }
    HRESULT DragOver(DWORD, POINTL, DWORD* effect) override { return note("over", *effect); }
    HRESULT DragLeave() override
    {
        m_log.push_back(m_name + " leave");
        return S_OK;
    }
    HRESULT Drop(IDataObject* data, DWORD, POINTL, DWORD* effect) override
    {
        // Runs before the note, so whatever the callback logs stands ahead of "drop".
        if (onDrop)
            onDrop(*data);
        return note("drop", *effect);
    }

    DWORD answer;
    std::function<void(IDataObject& data)> onDrop;

private:
    HRESULT note(const std::string& step, DWORD& effect)
    {
        // The incoming effect is logged before the answer replaces it: with answer 1, an incoming
        // 3 is logged as 3 and returned as 1.
        m_log.push_back(m_name + " " + step + " " + std::to_string(effect));
        effect = answer;
        return S_OK;
    }

    std::string m_name;
    std::vector<std::string>& m_log;
};

// Drags as long as the left button is held.
class Source : public Object<IDropSource, IID_IDropSource>
{
public:
    HRESULT QueryContinueDrag(BOOL isEscapePressed, DWORD keys) override
    {
        // Escape wins even while the button is held.
        return isEscapePressed ? DRAGDROP_S_CANCEL : keys & MK_LBUTTON ? S_OK : DRAGDROP_S_DROP;
    }
    HRESULT GiveFeedback(DWORD effect) override
    {
        lastEffect = effect;
        return DRAGDROP_S_USEDEFAULTCURSORS;
    }

    DWORD lastEffect = 0;
};

// Offers formats without their data.
class Data : public Object<IDataObject, IID_IDataObject>
{
public:
    explicit Data(std::vector<WORD> formats = {})
        : m_formats(std::move(formats))
    {
    }

    HRESULT GetData(FORMATETC*, STGMEDIUM*) override { return DV_E_FORMATETC; }
    HRESULT GetDataHere(FORMATETC*, STGMEDIUM*) override { return E_NOTIMPL; }
    HRESULT QueryGetData(FORMATETC*) override { return DV_E_FORMATETC; }
    HRESULT GetCanonicalFormatEtc(FORMATETC*, FORMATETC*) override { return E_NOTIMPL; }
    HRESULT SetData(FORMATETC*, STGMEDIUM*, BOOL) override { return E_NOTIMPL; }
    HRESULT EnumFormatEtc(DWORD, IEnumFORMATETC** formats) override
    {
        // There is one enumerator for all calls, so each call starts the list again, also for a
        // caller still reading it. isEndless is copied here and must be set before.
        m_enumerator.left = m_formats;
        m_enumerator.isEndless = isEndless;
        m_enumerator.AddRef();
        *formats = &m_enumerator;
        return S_OK;
    }
    HRESULT DAdvise(FORMATETC*, DWORD, IAdviseSink*, DWORD*) override { return E_NOTIMPL; }
    HRESULT DUnadvise(DWORD) override { return E_NOTIMPL; }
    HRESULT EnumDAdvise(IEnumSTATDATA**) override { return E_NOTIMPL; }

    // The last format comes again and again.
    bool isEndless = false;

private:
    struct Enumerator : Object<IEnumFORMATETC, IID_IEnumFORMATETC>
    {
        // Gives one format per call, whatever number is asked for, and does not report the count.
        HRESULT Next(ULONG, FORMATETC* format, ULONG*) override
        {
            if (left.empty())
                return S_FALSE;
            *format = { .cfFormat = left.front(), .tymed = TYMED_HGLOBAL };
            // Endless, the formats 1 and 2 come as 1, 2, 2, 2 and so on. An empty list ends at
            // once all the same.
            if (!isEndless || left.size() > 1)
                left.erase(left.begin());
            return S_OK;
        }
        HRESULT Skip(ULONG) override { return E_NOTIMPL; }
        HRESULT Reset() override { return E_NOTIMPL; }
        HRESULT Clone(IEnumFORMATETC**) override { return E_NOTIMPL; }

        std::vector<WORD> left;
        bool isEndless = false;
    };

    std::vector<WORD> m_formats;
    Enumerator m_enumerator;
};

// Offers one object as a class, as long as it lives.
class OfferedClass : public Object<IClassFactory, IID_IClassFactory>
{
public:
    OfferedClass(const GUID& classID, IUnknown& object)
        : m_object(object)
    {
        // The cookie has already been set to 0 by its initializer, so the value stored here lasts
        // until the destructor revokes the class.
        CoRegisterClassObject(classID, this, CLSCTX_INPROC_SERVER, REGCLS_MULTIPLEUSE, &m_cookie);
    }
    ~OfferedClass() { CoRevokeClassObject(m_cookie); }
    // A copy would revoke the same cookie a second time.
    OfferedClass(const OfferedClass&) = delete;
    OfferedClass& operator=(const OfferedClass&) = delete;

    HRESULT CreateInstance(IUnknown*, const GUID& interface, void** object) override
    {
        // Each "new" instance is the same object with one more reference.
        return m_object.QueryInterface(interface, object);
    }
    HRESULT LockServer(BOOL) override { return S_OK; }

private:
    IUnknown& m_object;
    DWORD m_cookie = 0;
};

}
