#pragma once

#include <cstddef>
#include <new>

namespace Zalmo {

// One object for the whole process, made by its first use, which may come before main. Destructors that run
// while the process ends may still use it: it is never destroyed, only told to clear() when its time has
// come.
//
//     CObjectBlock& block = lasting<[] { return CObjectBlock(4, 256); }>();
template <auto make> auto& lasting()
{
    using Object = decltype(make());
    alignas(Object) static std::byte storage[sizeof(Object)];
    static Object& object = *new (storage) Object(make());
    static const struct AtExit
    {
        ~AtExit()
        {
            try {
                object.clear();
            } catch (...) {
                // Without memory for it, the process ends all the same.
            }
        }
    } atExit;
    return object;
}

}
