/*
 * Keeps its own copy of a format list and a position in it, so the data object may change or go
 * while a receiver reads; a clone starts at the same position and then moves alone.
 */
#pragma once

#include "framework/core/com_object.h"
#include "standins/windows/data_object.h"
#include <vector>

namespace Zalmo {

// Counts up the formats of a data object for its receiver.
class CEnumFormatEtc final : public ComObject<IEnumFORMATETC, IID_IEnumFORMATETC>
{
public:
    explicit CEnumFormatEtc(std::vector<FORMATETC> formats, std::size_t position = 0)
        : m_formats(std::move(formats))
        , m_position(position)
    {
    }

    HRESULT Next(ULONG count, FORMATETC* formats, ULONG* fetched) override;
    HRESULT Skip(ULONG count) override;
    HRESULT Reset() override;
    HRESULT Clone(IEnumFORMATETC** copy) override;

private:
    // The position must not exceed the size, or this unsigned difference would wrap.
    std::size_t countLeft() const { return m_formats.size() - m_position; }

    const std::vector<FORMATETC> m_formats;
    std::size_t m_position;
};

}
