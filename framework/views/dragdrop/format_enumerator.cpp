/*
 * Hands out a fixed list of formats piece by piece, with m_position as the only state that
 * changes.
 */
#include "framework/views/dragdrop/format_enumerator.h"

#include "framework/views/dragdrop/system_answer.h"
#include <algorithm>

namespace Zalmo {

HRESULT CEnumFormatEtc::Next(ULONG count, FORMATETC* formats, ULONG* fetched)
{
    if (fetched)
        *fetched = 0;
    if (!formats || !countLeft())
        return S_FALSE;
    // Without `fetched` the caller could not learn how many came, so only single steps may omit
    // it.
    if (!fetched && count != 1)
        return E_POINTER;
    // With 3 formats and position 2, a request for 5 copies one, reports 1 and returns S_FALSE.
    const std::size_t taken = std::min<std::size_t>(count, countLeft());
    std::copy_n(m_formats.begin() + static_cast<std::ptrdiff_t>(m_position), taken, formats);
    m_position += taken;
    if (fetched)
        *fetched = static_cast<ULONG>(taken);
    return taken == count ? S_OK : S_FALSE;
}

HRESULT CEnumFormatEtc::Skip(ULONG count)
{
    // A skip past the end moves nothing.
    if (count > countLeft())
        return S_FALSE;
    m_position += count;
    return S_OK;
}

HRESULT CEnumFormatEtc::Reset()
{
    m_position = 0;
    return S_OK;
}

HRESULT CEnumFormatEtc::Clone(IEnumFORMATETC** copy)
{
    if (!copy)
        return E_POINTER;
    *copy = nullptr;
    return answerSystem(E_FAIL, [&] {
        *copy = new CEnumFormatEtc(m_formats, m_position);
        return S_OK;
    });
}

}
