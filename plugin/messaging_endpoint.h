#pragma once

namespace VxScript {
class Engine;
}

// Messages from other programs and to them. They cost a thread and an engine, and are set up when a script
// first names one of their classes, or when the editor has nothing to do but wait.
void offerMessaging(VxScript::Engine& engine);
void setUpMessagingEndpoint();
// Only the part that others need to reach this editor, while a script runs that has not asked for messages.
// Start-up scripts might change what it works with, and wait for the first message.
void openMessagingEndpoint();
// At the end of the session.
void freeMessagingEndpoint();

// Whether a message waits for its handler.
bool hasPendingMessages();
