#include "exposure/arguments.h"
#include "exposure/conversions.h"
#include "hostactions/descriptor_registry.h"
#include "hostactions/events.h"
#include "hostactions/host_suites.h"
#include "objectmodel/actions/action_descriptor.h"
#include "objectmodel/actions/action_reference.h"
#include "objectmodel/application/application.h"
#include "objectmodel/application/dialog_modes.h"

using VxCore::String;

LiveRef<CLxActionDescriptor> CLxApplication::executeAction(
    HostID event, std::optional<CLxActionDescriptor*> arguments, std::optional<DialogModes> dialogs)
{
    std::optional<DialogModeScope> scope;
    if (dialogs)
        scope.emplace(toHostDialogMode(*dialogs));

    auto result = newProxy<CLxActionDescriptor>();
    if (!arguments)
        playEventNoArgsInto(result->getHostDescriptor(), event);
    else if (!*arguments)
        Plexa::throwError(Fault::NullPointer);
    else
        playEventInto(result->getHostDescriptor(), event, (*arguments)->makeHostValue());
    return result;
}

LiveRef<CLxActionDescriptor> CLxApplication::executeActionGet(CLxActionReference* reference)
{
    Plexa::requireObject(reference);
    auto result = newProxy<CLxActionDescriptor>();
    getHostObject(reference->makeHostValue(), result->getHostDescriptor());
    return result;
}

HostID CLxApplication::stringIDToTypeID(const String& stringID)
{
    return hostStringIDToTypeIDFromString(stringID);
}

String CLxApplication::typeIDToStringID(HostID typeID)
{
    String stringID;
    hostTypeIDToStringID(typeID, stringID);
    return stringID;
}

HostID CLxApplication::charIDToTypeID(const String& charID)
{
    return fourCharStringToTypeID(charID);
}

String CLxApplication::typeIDToCharID(HostID typeID)
{
    return Plexa::swapFourCharID(typeID).c_str();
}

void CLxApplication::putCustomOptions(
    const String& key, CLxActionDescriptor* options, std::optional<bool> isPersistent)
{
    if (!options)
        Plexa::throwError(Fault::NullPointer);
    registerHostDescriptor({ key, isPersistent.value_or(true) }, options->getHostDescriptor());
}

LiveRef<CLxActionDescriptor> CLxApplication::getCustomOptions(const String& key)
{
    CLxHostDescriptorHandle handle = nullptr;
    checkHostResult(hostSuites().descriptorRegistry->get(key.toUtf8().c_str(), &handle));
    if (!handle)
        Plexa::throwError(Fault::NoSuchElement);
    auto options = newProxy<CLxActionDescriptor>();
    options->getHostDescriptor().adopt(handle);
    return options;
}

void CLxApplication::eraseCustomOptions(const String& key)
{
    eraseRegisteredHostDescriptor(key);
}
