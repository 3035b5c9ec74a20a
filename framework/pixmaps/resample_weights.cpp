/*
 * Works out once, for a whole axis, which source samples make each destination sample and with
 * what weights. The constructor chooses the mode by comparing the two counts; equal counts leave
 * the table empty, and samples are then only shifted by the start of the source. Pieces of the
 * work take their weights from startingAt and their source range from sourceOf.
 */
#include "framework/pixmaps/resample_weights.h"

namespace Zalmo {

ResampleTable::ResampleTable(int32_t count, int32_t sourceCount, int32_t sourceStart)
    : m_sourceStart(sourceStart)
{
    if (count < sourceCount) {
        m_axis.mode = ResampleAxis::Mode::Shrink;
        m_axis.scale = buildShrinkWeights(m_weights, count, sourceCount, sourceStart);
    } else if (count > sourceCount) {
        m_axis.mode = ResampleAxis::Mode::Enlarge;
        buildEnlargeWeights(m_weights, count, sourceCount, sourceStart);
    }
}

ResampleAxis ResampleTable::startingAt(int32_t index) const
{
    // The answer points into this table, which has to outlive it.
    return { m_axis.mode, m_weights.empty() ? nullptr : &m_weights[index], m_axis.scale };
}

std::pair<int32_t, int32_t> ResampleTable::sourceOf(int32_t start, int32_t end) const
{
    if (m_weights.empty())
        return { start + m_sourceStart, end + m_sourceStart };
    // Neither end of the source ever moves back along the axis, so the outermost weights bound the
    // stretch. It must not be empty, as its last sample is read.
    return { m_weights[start].first, m_weights[end - 1].last + 1 };
}

// Positions are multiplied before they are divided. With a ratio computed once, some of them would end a
// little behind the last sample.

float buildShrinkWeights(
    std::vector<ResampleWeight>& weights, int32_t count, int32_t sourceCount, int32_t sourceStart)
{
    weights.resize(count);
    int32_t index = sourceStart;
    double before = 0;
    // What the last destination sample has left of its last source sample.
    double leftover = 0;
    float carry = 0;
    for (int32_t i = 0; i < count; ++i) {
        ResampleWeight& weight = weights[i];
        // The index is that of the next untouched source sample; with a carry, the one before it
        // still has that part to give. Five samples made into two give weights 1, 1, 0.5 on
        // samples 0 to 2, then 0.5, 1, 1 on samples 2 to 4. Each sum of weights is 2.5, which the
        // scale of 0.4 brings to 1.
        weight.firstWeight = carry > 0 ? carry : 1;
        weight.first = carry > 0 ? index - 1 : index;

        const double position = (i + 1.0) * sourceCount / count;
        double span = position - before - leftover;
        before = position;
        for (; span > 1; --span)
            ++index;
        leftover = 1 - span;
        const float part = static_cast<float>(span);
        weight.lastWeight = part > 0 ? part : 1;
        weight.last = part > 0 ? index : index - 1;
        carry = 1 - part;
        ++index;
    }
    return static_cast<float>(static_cast<double>(count) / sourceCount);
}

void buildEnlargeWeights(
    std::vector<ResampleWeight>& weights, int32_t count, int32_t sourceCount, int32_t sourceStart)
{
    weights.resize(count);
    for (int32_t i = 0; i < count; ++i) {
        const double position = static_cast<double>(i) * (sourceCount - 1) / (count - 1);
        const int32_t index = static_cast<int32_t>(position);
        // Three samples made into five lie at 0, 0.5, 1, 1.5 and 2. A part just below 1 may become
        // 1 as a float, and then the next sample is taken whole.
        const float part = static_cast<float>(position - index);
        const int32_t first = sourceStart + index;
        if (part <= 0)
            weights[i] = { 1, 0, first, first };
        else if (part < 1)
            weights[i] = { 1 - part, part, first, first + 1 };
        else
            weights[i] = { 1, 0, first + 1, first + 1 };
    }
}

}
