#pragma once

#include <cstdint>
#include <utility>
#include <vector>

namespace Zalmo {

// The source samples that make one destination sample along an axis: the first and the last with a weight,
// those between them whole. When both are the same, the first one is all.
struct ResampleWeight
{
    float firstWeight;
    float lastWeight;
    int32_t first;
    int32_t last;

    friend bool operator==(const ResampleWeight&, const ResampleWeight&) = default;
};

// How the samples along one axis are made.
struct ResampleAxis
{
    enum class Mode : uint8_t { Keep, Shrink, Enlarge };

    Mode mode = Mode::Keep;
    // One for each destination sample; null when they are kept.
    const ResampleWeight* weights = nullptr;
    // Makes an average of the sum of weighted samples, when shrinking.
    float scale = 1;
};

// The weights for all samples of an axis. Those of the destination are counted from 0, those of the source
// from where its part begins.
class ResampleTable
{
public:
    ResampleTable() = default;
    ResampleTable(int32_t count, int32_t sourceCount, int32_t sourceStart);

    ResampleAxis startingAt(int32_t index) const;
    // The source samples that a stretch of the destination is made of, up to the second number.
    std::pair<int32_t, int32_t> sourceOf(int32_t start, int32_t end) const;

private:
    ResampleAxis m_axis;
    std::vector<ResampleWeight> m_weights;
    int32_t m_sourceStart = 0;
};

// Each destination sample covers a stretch of the source. The answer is the scale.
float buildShrinkWeights(
    std::vector<ResampleWeight>& weights, int32_t count, int32_t sourceCount, int32_t sourceStart);
// Each lies between two neighbours, and the outermost ones on those of the source. The count is 2 at least.
void buildEnlargeWeights(
    std::vector<ResampleWeight>& weights, int32_t count, int32_t sourceCount, int32_t sourceStart);

}
