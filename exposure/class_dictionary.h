#pragma once

#include "exposure/class_description.h"
#include "exposure/live_ref.h"
#include "standins/engine/live_object.h"
#include <vector>

namespace Plexa {

// Makes a class known to whoever goes through all of them: the factories for "new", and COM. Each class does
// it in its own source file:
//     const Plexa::ClassEntry kEntry(kGuideClass);                                  a part of the host's
//     model const Plexa::ClassEntry kEntry(kRGBColorClass, Plexa::create<CLxRGBColor>);    a class for "new"
class ClassEntry
{
public:
    using Factory = LiveRef<VxCore::LiveObject> (*)();

    explicit ClassEntry(const ClassDescription& description, Factory factory = nullptr);
    ClassEntry(const ClassEntry&) = delete;
    ClassEntry& operator=(const ClassEntry&) = delete;
    ~ClassEntry();

    const ClassDescription& description;
    // Null for classes that scripts cannot make.
    const Factory factory;
};

template <class T> LiveRef<VxCore::LiveObject> create()
{
    return newProxy<T>();
}

// In the order of the class numbers.
const std::vector<const ClassEntry*>& classDictionary();

const ClassDescription* findClassDescription(FourCharID classCode);

}
