#include "objectmodel/notifiers/notifier_record.h"

#include "hostactions/host_descriptor.h"
#include "hostactions/host_reference.h"

namespace {

HostID textToID(const VxCore::String& text)
{
    const std::string bytes = text.toUtf8();
    if (bytes.empty())
        return 0;
    return bytes.size() == 4 ? Plexa::fourCharStringToID(bytes) : hostStringIDToTypeID(bytes.c_str());
}

bool says(const CLxHostDescriptor& arguments, TypeID key, TypeID type, HostID value)
{
    if (!arguments.hasKey(key) || arguments.getType(key) != 'enum')
        return false;
    const HostEnumerated said = arguments.getEnumerated(key);
    return said.type == type && said.value == value;
}

// Names the class by itself, or in an object of it or about it.
bool namesClass(const CLxHostDescriptor& arguments, HostID key, HostID classID)
{
    if (!arguments.hasKey(key))
        return false;
    switch (arguments.getType(key)) {
    case 'type':
    case 'GlbC':
        return arguments.getClass(key) == classID;
    case 'Objc':
    case 'GlbO': {
        CLxHostDescriptor object;
        return arguments.getObject(key, object) == classID || namesClass(object, 'Type', classID);
    }
    default:
        return false;
    }
}

bool isAimedAt(const CLxHostDescriptor& arguments, HostID classID)
{
    if (!arguments.hasKey('null') || arguments.getType('null') != 'obj ')
        return false;
    CLxHostReference target;
    arguments.getReference('null', target);
    return target.getDesiredClass() == classID;
}

bool isAbout(HostID event, const CLxHostDescriptor& arguments, HostID classID)
{
    if (arguments.isEmpty())
        return true;
    // The editor reports each stage of saving. A notifier that names none is for saved files.
    if (event == 'save') {
        if (!classID)
            classID = TypeID("saveSucceeded");
        if (says(arguments, "saveStage", "saveStageType", classID))
            return true;
    }
    if (!classID || isAimedAt(arguments, classID))
        return true;
    return event == 'Mk  '
        && (namesClass(arguments, 'Nw  ', classID) || namesClass(arguments, 'Usng', classID));
}

}

bool NotifierRecord::isFor(HostID playedEvent, const CLxHostDescriptor& arguments) const
{
    const HostID wanted = textToID(event);
    if (wanted == 'All ')
        return true;
    // The editor gives notices of several kinds, and notifiers hear of one.
    return wanted == playedEvent && isAbout(wanted, arguments, textToID(eventClass))
        && (wanted != 'Ntfy' || says(arguments, 'What', 'Ntfy', 'FrId'));
}
