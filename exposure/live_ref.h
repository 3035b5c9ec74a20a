#pragma once

#include "standins/engine/refcountable.h"

// How native code holds script objects.
template <typename T> using LiveRef = VxCore::Ref<T>;

// Makes a script object that no registry keeps; the reference holds it alone.
template <typename T, typename... Arguments> LiveRef<T> newProxy(Arguments&&... arguments)
{
    return LiveRef<T>::adopt(new T(std::forward<Arguments>(arguments)...));
}
