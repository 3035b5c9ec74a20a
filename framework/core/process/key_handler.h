#pragma once

struct MSG;

namespace Zalmo {

// Sees the keys of a process before its windows do.
class CKeyHandler
{
public:
    virtual ~CKeyHandler() = default;
    // A key comes next; or the application or its modal state has changed.
    virtual void notify(bool isKey, bool isStateChange) = 0;
    // True keeps the key from the windows.
    virtual bool handleKey(const MSG& message) = 0;
};

}
