/*
 * Makes the one shared desktop on first use, and stamps each posted message before queueing it and
 * waking the waiting threads.
 */
#include "standins/windows/windowing/desktop.h"

#include "standins/windows/threads.h"

Desktop& Desktop::instance()
{
    static auto& desktop = *new Desktop;
    return desktop;
}

MSG Desktop::stamped(MSG message) const
{
    message.time = GetTickCount();
    message.pt = cursor;
    return message;
}

void Desktop::post(const MSG& message)
{
    queue.post(stamped(message));
    wake();
}

void Desktop::wake()
{
    ++changes;
    changed.notify_all();
}
