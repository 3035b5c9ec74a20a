/*
 * Builds one descriptor from the target and the values, then plays it as a single event.
 */
#include "hostactions/set_event.h"

#include "hostactions/events.h"
#include "hostactions/host_reference.h"

void playSetEvent(const CLxHostReference& target, TypeID classID, const CLxHostDescriptor& values)
{
    CLxHostDescriptor arguments = argumentsFor(target);
    arguments.putObject('T   ', classID, values);
    playEvent('setd', arguments);
}
