#pragma once

#include "hostactions/host_descriptor.h"

class CLxHostReference;
class CLxTargetGenerator;

// What the editor may show while it plays an event.
enum HostDialogMode : uint32_t { kErrorDialogs = 0, kAllDialogs = 1, kNoDialogs = 2 };

// The mode under which scripts play events; they see it as the application's "displayDialogs".
extern uint32_t applicationDialogMode;

// The arguments of an event that is aimed at something; the caller may add further ones.
CLxHostDescriptor argumentsFor(const CLxHostReference& target);
CLxHostDescriptor argumentsFor(const CLxTargetGenerator& target);

// These throw what the editor refuses, with the text of its answer, and 8007 when the user cancelled.
void playEvent(TypeID event, const CLxHostDescriptor& arguments);
void playEventInto(CLxHostDescriptor& result, TypeID event, const CLxHostDescriptor& arguments);
void playEventNoArgs(TypeID event);
void playEventNoArgsInto(CLxHostDescriptor& result, TypeID event);
void playEventWithDialogMode(TypeID event, uint32_t dialogMode);

// These leave it to the caller what a failure means. "Silently" is without any dialog.
HostResult tryPlayEvent(TypeID event, const CLxHostDescriptor& arguments);
HostResult tryPlayEventSilently(TypeID event, const CLxHostDescriptor& arguments);
HostResult playEventUnchecked(CLxHostDescriptor& result, TypeID event, const CLxHostDescriptor& arguments);
HostResult playEventSilentlyUnchecked(
    CLxHostDescriptor& result, TypeID event, const CLxHostDescriptor& arguments);

// Whether what the editor reports comes of an event that was played here, by a script or another program, and
// not by the user.
bool isPlayingEvent();

// The property or object that the reference names.
void getHostObject(const CLxHostReference& reference, CLxHostDescriptor& result);
HostResult getHostObjectUnchecked(const CLxHostReference& reference, CLxHostDescriptor& result);

void checkPlayResult(HostResult hostResult, const CLxHostDescriptor& result);
// Throws what the editor has refused, with the text of its answer if there is one.
[[noreturn]] void throwRefusal(HostResult hostResult, const CLxHostDescriptor& result);

// The callback is called with the data for every event of that id, also for those of the user and of other
// plug-ins.
void addHostNotifier(HostPluginRef pluginRef, TypeID event, HostActionControlSuite::Notification callback,
    void* data = nullptr);
void removeHostNotifier(HostPluginRef pluginRef, TypeID event, HostActionControlSuite::Notification callback,
    void* data = nullptr);
