/*
 * Looks up the class code and lets the description found there build the object.
 */
#include "objectmodel/binding/class_factory.h"

#include "exposure/script_class.h"

LiveRef<VxCore::LiveObject> createInstance(FourCharID classCode)
{
    const Plexa::ScriptClass* scriptClass = Plexa::findClassDescription(classCode);
    return scriptClass ? scriptClass->create() : nullptr;
}
