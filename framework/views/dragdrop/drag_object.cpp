/*
 * Answers the receiver of a system drag. Requests to get, query, set or list data go to the drag
 * while it lives, and to the stored entries when it does not deliver. Entries come from addFormat,
 * without data, or from SetData, with data. GetData hands out a stored handle with this object as
 * its owner, so the receiver's release drops a reference and does not free the handle. When such a
 * medium is stored again, takeOver recognises it by what handOut noted in m_handedOut.
 */
#include "framework/views/dragdrop/drag_object.h"

#include "framework/views/dragdrop/format_enumerator.h"
#include "framework/views/dragdrop/system_answer.h"
#include <algorithm>

namespace Zalmo {

namespace {

// These media hold a counted pointer and not a handle, so each further user needs a reference of
// its own.
bool isInterface(const STGMEDIUM& medium)
{
    return medium.tymed == TYMED_ISTREAM || medium.tymed == TYMED_ISTORAGE;
}

// COM knows an object by this interface.
bool isSameObject(IUnknown* object, IUnknown& other)
{
    void* identity = nullptr;
    if (!object || !SUCCEEDED(object->QueryInterface(IID_IUnknown, &identity)))
        return false;
    // The temporary gives back the reference from QueryInterface at once. The address is only
    // compared afterwards, not followed.
    ComPointer<IUnknown>::adopt(static_cast<IUnknown*>(identity));
    return identity == &other;
}

}

// Data are never made for one target device, so none is kept.
void CWinDragObject::addFormat(FORMATETC format)
{
    format.ptd = nullptr;
    m_entries.push_back({ format, nullptr });
}

// The medium type is left out of the match, so that lookUp can tell a wrong type from an unknown
// format. The pointer leads into m_entries and holds only until an entry is added.
CWinDragObject::Entry* CWinDragObject::find(const FORMATETC& format)
{
    const auto found = std::ranges::find_if(m_entries, [&](const Entry& entry) {
        return entry.format.cfFormat == format.cfFormat && entry.format.dwAspect == format.dwAspect
            && entry.format.lindex == format.lindex;
    });
    return found == m_entries.end() ? nullptr : &*found;
}

HRESULT CWinDragObject::lookUp(const FORMATETC& format, Entry*& entry)
{
    if (format.ptd)
        return DV_E_DVTARGETDEVICE;
    entry = find(format);
    if (!entry)
        return DV_E_FORMATETC;
    // One common type is enough: an entry with TYMED_HGLOBAL (1) answers a request for 5, HGLOBAL
    // or ISTREAM, while a request for 4 alone gets DV_E_TYMED.
    return entry->format.tymed & format.tymed ? S_OK : DV_E_TYMED;
}

HRESULT CWinDragObject::GetData(FORMATETC* format, STGMEDIUM* medium)
{
    if (!format || !medium)
        return E_POINTER;
    *medium = {};
    return answerSystem(E_FAIL, [&]() -> HRESULT {
        // Anything but S_OK, even another success code, leads on to the stored data.
        if (m_drag && m_drag->getData(*format, *medium) == S_OK)
            return S_OK;
        Entry* entry = nullptr;
        const HRESULT result = lookUp(*format, entry);
        return result == S_OK ? handOut(*entry, *medium) : result;
    });
}

// The data stay those of this object, which lives as long as they are in use.
HRESULT CWinDragObject::handOut(const Entry& entry, STGMEDIUM& medium)
{
    // Other programs store data here, too: a handle may be missing.
    if (!entry.medium || !entry.medium->hGlobal)
        return DV_E_FORMATETC;
    medium = *entry.medium;
    if (isInterface(medium)) {
        // ReleaseStgMedium at the receiver releases the interface. pstm serves for a storage too,
        // for both pointers share a union and AddRef comes from IUnknown.
        medium.pstm->AddRef();
    } else if (!medium.pUnkForRelease) {
        m_handedOut.insert(entry.medium);
        medium.pUnkForRelease = this;
    }
    if (medium.pUnkForRelease)
        medium.pUnkForRelease->AddRef();
    return S_OK;
}

HRESULT CWinDragObject::GetDataHere(FORMATETC* format, STGMEDIUM* medium)
{
    if (!format || !medium)
        return E_POINTER;
    // Stored data are not copied into a medium of the receiver, so without the drag there is no
    // answer.
    return answerSystem(E_FAIL, [&] { return m_drag ? m_drag->getDataHere(*format, *medium) : E_NOTIMPL; });
}

HRESULT CWinDragObject::QueryGetData(FORMATETC* format)
{
    if (!format)
        return E_POINTER;
    return answerSystem(E_FAIL, [&] {
        const HRESULT answer = m_drag ? m_drag->queryGetData(*format) : DV_E_FORMATETC;
        Entry* entry = nullptr;
        return SUCCEEDED(answer) ? answer : lookUp(*format, entry);
    });
}

HRESULT CWinDragObject::GetCanonicalFormatEtc(FORMATETC* format, FORMATETC* canonical)
{
    if (!format || !canonical)
        return E_POINTER;
    return answerSystem(E_FAIL,
        [&] { return m_drag ? m_drag->getCanonicalFormat(*format, *canonical) : DATA_S_SAMEFORMATETC; });
}

HRESULT CWinDragObject::SetData(FORMATETC* format, STGMEDIUM* medium, BOOL releases)
{
    if (!format || !medium)
        return E_POINTER;
    return answerSystem(E_FAIL, [&]() -> HRESULT {
        const HRESULT answer = m_drag ? m_drag->setData(*format, *medium, releases) : DV_E_FORMATETC;
        if (SUCCEEDED(answer))
            return answer;
        // A medium that is not passed on stays the caller's, who may free it after the call, so it
        // cannot be kept.
        return releases ? store(*format, *medium) : E_NOTIMPL;
    });
}

HRESULT CWinDragObject::store(const FORMATETC& format, const STGMEDIUM& medium)
{
    // Refused before takeOver, so that the medium still belongs to the caller on failure.
    if (format.ptd)
        return DV_E_DVTARGETDEVICE;
    // Owners of data are asked before and told afterwards, for they may store something else meanwhile.
    Medium stored = takeOver(medium);
    Entry* entry = find(format);
    if (!entry)
        entry = &m_entries.emplace_back(format, nullptr);
    // The new medium alone decides the type: an entry added with 5 that now gets an HGLOBAL
    // answers requests for 1 only.
    entry->format.tymed = medium.tymed;
    entry->medium.swap(stored);
    return S_OK;
}

// What was handed out here and comes back has its owner already.
CWinDragObject::Medium CWinDragObject::takeOver(STGMEDIUM medium)
{
    const bool isOurs = isSameObject(medium.pUnkForRelease, *this);
    const auto known = std::ranges::find_if(
        m_handedOut, [&](const Medium& ours) { return isOurs && ours->hGlobal == medium.hGlobal; });
    if (isOurs) {
        medium.pUnkForRelease = nullptr;
        // Gives back the reference that handOut added for the receiver.
        Release();
    }
    // Sharing the known pointer leaves one deleter for the handle. A second STGMEDIUM around it
    // would free it twice.
    if (known != m_handedOut.end())
        return *known;
    return { new STGMEDIUM(medium), [](STGMEDIUM* released) {
                ReleaseStgMedium(released);
                delete released;
            } };
}

HRESULT CWinDragObject::EnumFormatEtc(DWORD direction, IEnumFORMATETC** formats)
{
    if (!formats)
        return E_POINTER;
    *formats = nullptr;
    if (direction != DATADIR_GET)
        return E_NOTIMPL;
    return answerSystem(E_FAIL, [&] {
        if (m_drag && SUCCEEDED(m_drag->enumFormats(*formats)))
            return S_OK;
        // The enumerator gets a copy, so data stored later do not disturb a receiver that is still
        // reading the list.
        std::vector<FORMATETC> stored;
        for (const Entry& entry : m_entries)
            stored.push_back(entry.format);
        *formats = new CEnumFormatEtc(std::move(stored));
        return S_OK;
    });
}

}
