/*
 * Plays events in the editor and reads its objects through the action control suite. The playing
 * functions all end in play, which reports the event to layerChanges, counts it while it runs and
 * adopts the answer. The try and Unchecked functions return the editor's result to the caller, and
 * the others give it to checkPlayResult, which throws unless it is zero.
 */
#include "hostactions/events.h"

#include "hostactions/action_utils.h"
#include "hostactions/layer_changes.h"

// Read afresh for each event that playEventUnchecked plays, so a change takes effect from the next
// one.
uint32_t applicationDialogMode = kErrorDialogs;

CLxHostDescriptor argumentsFor(const CLxHostReference& target)
{
    CLxHostDescriptor arguments;
    arguments.putReference('null', target);
    return arguments;
}

CLxHostDescriptor argumentsFor(const CLxTargetGenerator& target)
{
    return argumentsFor(referenceTo(target));
}

namespace {

// A count and not a flag, because an event may lead to another before it ends. It then goes 1, 2,
// 1, 0, and isPlayingEvent stays true until the outermost one is done.
int eventsBeingPlayed = 0;

HostResult play(
    CLxHostDescriptor& result, HostID event, const CLxHostDescriptor& arguments, uint32_t dialogMode)
{
    layerChanges().addEvent(event, arguments, LayerChanges::Played::Next);
    CLxHostDescriptorHandle answer = nullptr;
    ++eventsBeingPlayed;
    const HostResult hostResult =
        hostSuites().actionControl->play(&answer, event, arguments.getHandle(), dialogMode);
    --eventsBeingPlayed;
    // Adopted after a failure too, since throwRefusal looks in this answer for the editor's
    // message.
    result.adopt(answer);
    return hostResult;
}

}

bool isPlayingEvent()
{
    return eventsBeingPlayed > 0;
}

void playEvent(TypeID event, const CLxHostDescriptor& arguments)
{
    CLxHostDescriptor result;
    playEventInto(result, event, arguments);
}

void playEventInto(CLxHostDescriptor& result, TypeID event, const CLxHostDescriptor& arguments)
{
    // The event is played while the arguments are evaluated. checkPlayResult takes result by
    // reference and so sees the answer already filled in.
    checkPlayResult(playEventUnchecked(result, event, arguments), result);
}

void playEventNoArgs(TypeID event)
{
    playEvent(event, {});
}

void playEventNoArgsInto(CLxHostDescriptor& result, TypeID event)
{
    playEventInto(result, event, {});
}

void playEventWithDialogMode(TypeID event, uint32_t dialogMode)
{
    CLxHostDescriptor result;
    // Goes to play directly, so the given mode holds for this one event and applicationDialogMode
    // is left alone.
    checkPlayResult(play(result, event, {}, dialogMode), result);
}

HostResult tryPlayEvent(TypeID event, const CLxHostDescriptor& arguments)
{
    CLxHostDescriptor result;
    return playEventUnchecked(result, event, arguments);
}

HostResult tryPlayEventSilently(TypeID event, const CLxHostDescriptor& arguments)
{
    CLxHostDescriptor result;
    return playEventSilentlyUnchecked(result, event, arguments);
}

HostResult playEventUnchecked(CLxHostDescriptor& result, TypeID event, const CLxHostDescriptor& arguments)
{
    return play(result, event, arguments, applicationDialogMode);
}

HostResult playEventSilentlyUnchecked(
    CLxHostDescriptor& result, TypeID event, const CLxHostDescriptor& arguments)
{
    return play(result, event, arguments, kNoDialogs);
}

void getHostObject(const CLxHostReference& reference, CLxHostDescriptor& result)
{
    checkPlayResult(getHostObjectUnchecked(reference, result), result);
}

HostResult getHostObjectUnchecked(const CLxHostReference& reference, CLxHostDescriptor& result)
{
    CLxHostDescriptorHandle answer = nullptr;
    // Reading does not go through play: it is not reported to layerChanges and does not make
    // isPlayingEvent true.
    const HostResult hostResult = hostSuites().actionControl->get(&answer, reference.getHandle());
    result.adopt(answer);
    return hostResult;
}

void checkPlayResult(HostResult hostResult, const CLxHostDescriptor& result)
{
    constexpr HostResult kCancelled = -128;
    if (hostResult == 0)
        return;
    // Cancelling by the user gets the plug-in's own error, without the general error that
    // throwHostError would put on top.
    if (hostResult == kCancelled)
        throwPluginError(Fault::UserCancelled);
    throwRefusal(hostResult, result);
}

void throwRefusal(HostResult hostResult, const CLxHostDescriptor& result)
{
    // Without a message in the answer, throwHostError falls back to its standard text.
    if (!result.hasKey('Msge'))
        throwHostError(hostResult);

    std::u16string message(result.getString('Msge').view());
    // Curly double quotes become straight ones, one unit for one, so the length stays the same.
    for (char16_t& unit : message) {
        if (unit == u'\u201C' || unit == u'\u201D')
            unit = u'"';
    }
    const VxCore::String text = message;
    throwHostError(hostResult, &text);
}

void addHostNotifier(
    HostPluginRef pluginRef, TypeID event, HostActionControlSuite::Notification callback, void* data)
{
    checkHostResult(hostSuites().actionControl->addNotifier(pluginRef, event, callback, data));
}

void removeHostNotifier(
    HostPluginRef pluginRef, TypeID event, HostActionControlSuite::Notification callback, void* data)
{
    // A refusal throws here as well, so a destructor that removes its notifier needs
    // ignoringErrors around the call.
    checkHostResult(hostSuites().actionControl->removeNotifier(pluginRef, event, callback, data));
}
