#include "exposure/factories.h"

#include "exposure/class_dictionary.h"
#include "hostactions/errors.h"

namespace {

uint32_t namingModesOf(const Plexa::ClassDescription& description)
{
    const Plexa::Availability& available = description.availability;
    return (available.javaScript != Plexa::kAbsent ? Plexa::kJavaScript : 0)
        | (available.terminology != Plexa::kAbsent ? Plexa::kTerminology : 0)
        | (available.com != Plexa::kAbsent ? Plexa::kCom : 0);
}

}

void registerScriptClassFactories()
{
    for (const Plexa::ClassEntry* entry : Plexa::classDictionary()) {
        if (!entry->factory)
            continue;
        if (int result =
                VxCore::LiveObject::addFactory(entry->factory().get(), namingModesOf(entry->description)))
            Plexa::throwError(result);
    }
}

void unregisterScriptClassFactories()
{
    for (const Plexa::ClassEntry* entry : Plexa::classDictionary()) {
        if (entry->factory)
            VxCore::LiveObject::removeFactory(entry->description.name);
    }
}
