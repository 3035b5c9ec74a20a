#pragma once

#include "standins/engine/array.h"
#include "standins/engine/error.h"
#include "standins/engine/live_object.h"

// The engine's values, as the whole toolkit uses them.
namespace Vantix {

using VxCore::Array;
using VxCore::BasicArray;
using VxCore::Error;
using VxCore::HashTable;
using VxCore::LiveObject;
using VxCore::Ref;
using VxCore::String;
using VxCore::Variant;

// For tables of members.
using VxCore::kMethodMember;
using VxCore::kReadOnlyMember;
using VxCore::kReadWriteMember;
using VxCore::kSecondName;
using VxCore::kSharedMethod;
using VxCore::kSharedReadOnly;
using VxCore::kSharedReadWrite;

// Makes a script object; the reference holds it alone.
template <class T, class... Arguments> Ref<T> newObject(Arguments&&... arguments)
{
    return Ref<T>::adopt(new T(std::forward<Arguments>(arguments)...));
}

}
