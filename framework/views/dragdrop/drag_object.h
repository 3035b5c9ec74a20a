#pragma once

#include "framework/core/alive_guard.h"
#include "framework/core/com_object.h"
#include "framework/views/dragdrop/drag.h"
#include <memory>
#include <set>
#include <vector>

namespace Zalmo {

// What other programs get of a drag through the system: whatever the drag itself answers, or else the data
// that are stored here. They may keep it for longer than the drag lives.
class CWinDragObject final : public ComObject<IDataObject, IID_IDataObject>
{
public:
    explicit CWinDragObject(CDrag& drag)
        : m_drag(drag)
    {
    }

    // There are data in this format; the drag makes them when the target asks.
    void addFormat(FORMATETC format);

    HRESULT GetData(FORMATETC* format, STGMEDIUM* medium) override;
    HRESULT GetDataHere(FORMATETC* format, STGMEDIUM* medium) override;
    HRESULT QueryGetData(FORMATETC* format) override;
    HRESULT GetCanonicalFormatEtc(FORMATETC* format, FORMATETC* canonical) override;
    HRESULT SetData(FORMATETC* format, STGMEDIUM* medium, BOOL releases) override;
    HRESULT EnumFormatEtc(DWORD direction, IEnumFORMATETC** formats) override;
    HRESULT DAdvise(FORMATETC*, DWORD, IAdviseSink*, DWORD*) override { return E_NOTIMPL; }
    HRESULT DUnadvise(DWORD) override { return E_NOTIMPL; }
    HRESULT EnumDAdvise(IEnumSTATDATA**) override { return E_NOTIMPL; }

private:
    using Medium = std::shared_ptr<STGMEDIUM>;
    struct Entry
    {
        FORMATETC format;
        // Null for data that only the drag has.
        Medium medium;
    };

    Entry* find(const FORMATETC& format);
    HRESULT lookUp(const FORMATETC& format, Entry*& entry);
    HRESULT handOut(const Entry& entry, STGMEDIUM& medium);
    HRESULT store(const FORMATETC& format, const STGMEDIUM& medium);
    Medium takeOver(STGMEDIUM medium);

    AliveGuard<CDrag> m_drag;
    std::vector<Entry> m_entries;
    // Targets may still use these after something else was stored in their place.
    std::set<Medium> m_handedOut;
};

}
