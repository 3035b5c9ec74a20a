#pragma once

namespace VxScript {
class Engine;
}

// Messages from other programs and to them. They cost a thread and an engine, and are set up when a script
// first names one of their classes, or when the editor has nothing to do but wait.
void offerMessaging(VxScript::Engine& engine);
void setUpMessagingEndpoint();
// Only the part that others need to reach this editor while its own scripts run. Start-up scripts might
// change what those work with, and wait for the end of the last one.
void openMessagingEndpoint();
// At the end of the session.
void freeMessagingEndpoint();

// Before an editor ends that is not to stay, the messages of its scripts leave, and those that it has got are
// run. For its idle time.
void letMessagesLeave();

// Whether a message waits for its handler, and may have it now.
bool hasPendingMessages();

// Whether the editor was started for a message, so that it has no user who would end it, and nothing would be
// lost with it: neither unsaved changes nor an answer that it waits for.
bool isLeftAlone();
// Whether it still stands in for one that has a user.
bool isStandingIn();
// Before it ends. False when a message has come meanwhile.
bool stopStandingIn();
