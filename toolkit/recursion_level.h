#pragma once

namespace Vantix {

// Counts how often a piece of work is on the stack, one within the other: scripts can bring that about
// without end.
class RecursionLevel
{
public:
    explicit RecursionLevel(int& depth)
        : m_depth(depth)
    {
        ++m_depth;
    }
    RecursionLevel(const RecursionLevel&) = delete;
    RecursionLevel& operator=(const RecursionLevel&) = delete;
    ~RecursionLevel() { --m_depth; }

private:
    int& m_depth;
};

}
