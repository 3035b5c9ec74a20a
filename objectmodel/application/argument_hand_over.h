#pragma once

#include <cstdint>

class CLxHostDescriptor;
namespace VxCore {
class Array;
}

// Hands an argument list to a script job of the same process. The job descriptor carries only a number, which
// any program could write into one, so it counts for nothing unless a hand-over of that number is under way.
class ArgumentHandOver
{
public:
    explicit ArgumentHandOver(const VxCore::Array& arguments);
    ArgumentHandOver(const ArgumentHandOver&) = delete;
    ArgumentHandOver& operator=(const ArgumentHandOver&) = delete;
    ~ArgumentHandOver();

    void putInto(CLxHostDescriptor& job) const;
    // The list that a job is given; null for a job without one.
    static const VxCore::Array* find(const CLxHostDescriptor& job);

private:
    uint64_t m_number;
};
