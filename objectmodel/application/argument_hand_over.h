#pragma once

#include <cstdint>

namespace VxCore {
class Array;
}

// Hands an argument list to a script job of the same process. The job descriptor carries only a number, which
// anybody could write into one, so it counts for nothing unless a hand-over of that number is under way.
class ArgumentHandOver
{
public:
    explicit ArgumentHandOver(const VxCore::Array& arguments);
    ArgumentHandOver(const ArgumentHandOver&) = delete;
    ArgumentHandOver& operator=(const ArgumentHandOver&) = delete;
    ~ArgumentHandOver();

    uint64_t number() const { return m_number; }

    static const VxCore::Array* find(uint64_t number);

private:
    uint64_t m_number;
};
