#include "objectmodel/binding/class_factory.h"

#include "exposure/class_dictionary.h"

LiveRef<VxCore::LiveObject> createInstance(FourCharID classCode)
{
    for (const Plexa::ClassEntry* entry : Plexa::classDictionary()) {
        if (entry->description.code == classCode && entry->factory)
            return entry->factory();
    }
    return {};
}
