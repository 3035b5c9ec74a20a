#pragma once

#include <cstdint>

namespace Zalmo {

// A stretch cut at every multiple of a step, counted from anywhere: all parts are whole but the first and the
// last one.
class CutAxis
{
public:
    // No parts.
    CutAxis() = default;
    CutAxis(int32_t start, int32_t length, int32_t origin, int32_t step);

    int32_t getStart() const { return m_start; }
    int32_t getEnd() const { return m_start + m_length; }
    int32_t getCount() const { return m_count; }
    int32_t startOf(int32_t part) const;
    int32_t endOf(int32_t part) const;
    // -1 outside.
    int32_t partAt(int32_t position) const;

    void moveTo(int32_t start) { m_start = start; }
    // Whether the parts have the same lengths.
    bool isCutLike(const CutAxis& other) const;

private:
    int32_t m_start = 0;
    int32_t m_length = 0;
    int32_t m_count = 0;
    int32_t m_first = 0;
    int32_t m_step = 1;
};

}
