#pragma once

namespace VxScript {
class Engine;
}

// Messages from other programs and to them. They cost a thread and an engine, and are set up when a script
// first names one of their classes, or when the editor has nothing to do but wait.
void offerMessaging(VxScript::Engine& engine);
void setUpMessagingEndpoint();
// At the end of the session.
void freeMessagingEndpoint();

// Whether a message waits for its handler.
bool hasPendingMessages();
