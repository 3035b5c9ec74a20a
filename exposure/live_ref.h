#pragma once

#include "standins/engine/refcountable.h"

// How native code holds script objects.
template <class T> using LiveRef = VxCore::Ref<T>;

// Makes a script object that no registry keeps; the reference holds it alone.
template <class T, class... Arguments> LiveRef<T> newProxy(Arguments&&... arguments)
{
    return LiveRef<T>::adopt(new T(std::forward<Arguments>(arguments)...));
}
