#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace Zalmo {

class CSwapFile;

// Makes the swap files of this process, at most 16: on the drives with these numbers (1 is A:), or on all
// fixed ones. Those with the most free space come first, and have several files when one is too small for it.
std::vector<std::unique_ptr<CSwapFile>> makeSwapFiles(const std::vector<uint32_t>& drives);

}
