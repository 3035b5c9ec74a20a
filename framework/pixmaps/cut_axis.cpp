#include "framework/pixmaps/cut_axis.h"
#include <algorithm>

namespace Zalmo {

CutAxis::CutAxis(int32_t start, int32_t length, int32_t origin, int32_t step)
    : m_start(start)
    , m_length(std::max(length, 0))
    , m_step(std::max(step, 1))
{
    if (m_length == 0)
        return;
    const int64_t toOrigin = (int64_t { origin } - start) % m_step;
    m_first = static_cast<int32_t>(std::min<int64_t>(toOrigin > 0 ? toOrigin : toOrigin + m_step, m_length));
    m_count = 1 + (m_length - m_first) / m_step + ((m_length - m_first) % m_step != 0);
}

int32_t CutAxis::startOf(int32_t part) const
{
    return part == 0 ? m_start : m_start + m_first + (part - 1) * m_step;
}

int32_t CutAxis::endOf(int32_t part) const
{
    return part == m_count - 1 ? getEnd() : startOf(part + 1);
}

int32_t CutAxis::partAt(int32_t position) const
{
    if (position < m_start || position >= getEnd())
        return -1;
    const int32_t behindFirst = position - m_start - m_first;
    return behindFirst < 0 ? 0 : 1 + behindFirst / m_step;
}

bool CutAxis::isCutLike(const CutAxis& other) const
{
    return m_length == other.m_length && m_count == other.m_count && m_first == other.m_first
        && (m_step == other.m_step || m_count < 3);
}

}
